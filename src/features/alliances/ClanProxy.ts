import { ask } from '../../core/ask';
import { clock } from '../../core/clock';
import { hub, on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { itemInfo } from '../../game/items';
import { ShopType } from '../../game/shop';
import type { GlobalLeague, UserLeague } from '../../net/protocol/messages';
import type { UIID } from '../../ui/registry';
import { ClanInfo, type ClanMemberInfo } from './ClanInfo';
import { NewsLog } from './news';
import { goodsFor, MembershipEvent, may, Normal } from './rules';
import { allianceSettings, type Construction } from './tables';

declare module '../../core/services' {
  interface Services {
    ClanProxy: ClanProxy;
  }
}

declare module '../../core/events' {
  interface AppEvents {
    /** Something about the own alliance, its members or its news has changed, or about the own applications. */
    ClanChange: [];
  }
}

/** What only members see. */
const memberScreens: readonly UIID[] = [
  'UI_QVActivityClanTimeReward',
  'UI_QVClanDungeonRank',
  'UI_QVClanDungeonHeroSelect',
  'UI_QVClanDungeonKill',
  'UI_QVClanDungeonProcess',
  'UI_QVClanDungeon',
  'UI_QVClanDungeonOpen',
  'UI_QVClanDungeonList',
  'UI_QVClanRename',
  'UI_QVClanSetInfo',
  'UI_QVClanApply',
  'UI_QVClanChangeMaster',
  'UI_QVClanManager',
  'UI_QVClanSetMember',
  'UI_QVClanMember',
  'UI_ClanShop',
  'UI_QVClanDayCreate',
  'UI_QVClanInfo',
  'UI_QVClanRanking',
  'UI_QVClan',
];

export function closeAllianceScreens(): void {
  for (const id of memberScreens) if (ports.isOpen(id)) ports.close(id);
}

/** The player's alliance, and all others that he has seen. */
export class ClanProxy extends Service {
  /** 0 without an alliance. */
  clanID = 0;
  private readonly clans = new Map<number, ClanInfo>();
  /** When the player last left an alliance; 0 for never. */
  leaveTime = 0;
  /** The alliances that the player would like to join. */
  applyClans: readonly number[] = [];
  /** Who would like to join the own alliance, since when. */
  applications = new Map<number, number>();
  readonly news = new NewsLog((page) => ask('C2S_LEAGUE_HISTORY_REQ', page, { isQuiet: true }));
  /** The next record of the player is read for what has happened to the membership. */
  private isChecking = false;
  private isTold = false;

  override readonly initialRequests = { C2S_GLOBAL_LEAGUE_REQ: {} };
  protected override on = on({
    EnterGameForHasRole: () => void (this.clanID !== 0 ? this.resync(true) : this.requestInfos()),
    S2C_GLOBAL_LEAGUE_RET: ({ data }) => {
      this.takeOwn(data);
      // A new record means that somebody has done something.
      this.followNews();
    },
    S2C_USER_LEAGUE_RET: ({ data }) => data && this.takeMembership(data),
    S2C_LEAGUE_MEMBER_RET: ({ members }) => {
      const own = this.getMyClan();
      own.takeMembers(
        members.map((member) => ({
          rid: member.rid,
          name: member.name,
          type: member.job,
          lv: member.lv,
          battleValue: member.combat,
          maxContribution: member.contribution,
          contribution: member.total_contribution,
          login: member.login_time,
          logout: member.logout_time,
          building: member.build_type,
          builtAt: member.build_time,
          member_id: member.member_id,
          title_id: member.title,
        })),
      );
      own.battleValue = members.reduce((sum, { combat }) => sum + combat, 0);
      hub.send('ClanChange');
    },
    S2C_LEAGUE_INFO_RET: (told) => {
      const clan = this.getClan(told.league_id);
      const { name, exp, money: wealth, combat: battleValue, declaration, lv } = told;
      Object.assign(clan, { name, exp, wealth, battleValue, declaration, lv, masterName: told.leader_name });
      clan.takeMembers(
        Object.entries(told.map_jobs).flatMap(([rank, { members }]) =>
          members.map(({ rid, name }) => ({ rid, name, type: Number(rank) })),
        ),
      );
    },
    S2C_LEAGUE_HISTORY_RET: ({ data }) => {
      this.news.take(data);
      hub.send('ClanChange');
    },
    // Perhaps the player isn't a member any more.
    S2C_BUY_RET: ({ code, type }) => {
      if (code !== 0 && type === ShopType.Clan) void this.resync();
    },
    NEW_DAY_COME: () => {
      this.getMyClan().built = 0;
      this.news.clear();
      this.followNews();
      hub.send('ClanChange');
    },
  });

  override start(): void {
    const hasGifts = () => this.clanID !== 0 && GameData.ActivityClanTimeProxy.reminderCnt > 0;
    GameData.ReminderProxy.registerCommand('Clan', hasGifts, ['ClanChange', 'ActivityChange']);
    GameData.ShopProxy.shelves.set(ShopType.Clan, () => goodsFor(this.getMyClan().lv));
    GameData.ReminderProxy.registerCommand('ClanShopBuyItem', ({ id }) =>
      GameData.ShopProxy.canBuyCount(ShopType.Clan, id),
    );
    GameData.ItemProxy.receivers.alliance = {
      exist: () => this.clanID !== 0,
      take: ({ wealth }) => {
        this.getMyClan().wealth += wealth;
        hub.send('ClanChange');
      },
      reload: () => this.requestInfos(),
    };
  }

  // What the server tells

  /** Asks for the record of the own alliance. */
  requestInfos(isQuiet = true): Promise<unknown> {
    return ask('C2S_GLOBAL_LEAGUE_REQ', {}, { isQuiet });
  }

  /** Asks how things stand with the membership. What has happened to it is told to the player. */
  readonly resync = async (isQuiet = false): Promise<void> => {
    this.isChecking = true;
    await ask('C2S_USER_LEAGUE_REQ', {}, { isQuiet });
    if (this.clanID !== 0) await Promise.all([this.requestInfos(isQuiet), this.requestMembers(isQuiet)]);
  };

  /** The player has founded an alliance. */
  enter(told: GlobalLeague): void {
    this.clanID = told.id;
    this.keep(told);
    hub.send('ClanChange');
  }

  /** The record of the own alliance. Without one the player may still have applied somewhere. */
  private takeOwn(told: GlobalLeague | null): void {
    const isNews = this.isTold && this.clanID === 0;
    this.isTold = true;
    if (!told?.id && this.clanID !== 0) void this.resync(true);
    this.clanID = told?.id ?? 0;
    if (told?.id) {
      this.keep(told);
      if (isNews) ports.toast('clan_33', { name: told.name });
    }
    hub.send('ClanChange');
  }

  private keep(told: GlobalLeague): void {
    const { name, lv, exp, money: wealth, notice, declaration, build_count: built } = told;
    const clan = this.getClan(told.id);
    this.applyClans = [];
    Object.assign(clan, {
      name,
      lv,
      exp,
      wealth,
      notice,
      declaration,
      built,
      isOpen: told.is_auto_join !== 0,
    });
    clan.takeMembers(
      told.jobs.flatMap(({ members }, type) =>
        Object.keys(members).map((rid) => ({ rid: Number(rid), type })),
      ),
    );
    // Whoever has come just now is only known by his number, among others who are known.
    const known = [...clan.members.values()].filter(({ lv }) => lv > 0).length;
    if (known > 0 && known < clan.memberNumber) void this.requestMembers(true);
    this.applications = new Map(Object.entries(told.join_req_list).map(([rid, time]) => [Number(rid), time]));
  }

  private takeMembership(told: UserLeague): void {
    if (told.league_id === 0) this.forget();
    if (told.league_id === 0 && ports.isOpen('UI_QVClan')) closeAllianceScreens();
    this.clanID = told.league_id;
    this.leaveTime = told.exit_time;
    this.applyClans = Object.keys(told.join_req_list).map(Number);
    if (this.isChecking) this.tellEvent(told.extra_msg);
    this.isChecking = false;
    hub.send('ClanChange');
  }

  /** The hall shows what was done last. */
  private followNews(): void {
    if (ports.isOpen('UI_QVClan')) this.news.requestNewest();
  }

  private tellEvent([code, ...names]: readonly string[]): void {
    const event = Number(code);
    if (event === MembershipEvent.BecameChief) ports.open('UI_QVClanLvUp', { type: 'master' });
    if (event !== MembershipEvent.Dissolved && event !== MembershipEvent.Expelled) return;
    void ports.alert(event === MembershipEvent.Dissolved ? 'clanChat_2' : 'clanChat_1', { values: names });
  }

  // What is known

  /** An alliance; an empty record for one that was never seen. */
  getClan(id: number): ClanInfo {
    const clan = this.clans.get(id) ?? new ClanInfo(id);
    if (id !== 0) this.clans.set(id, clan);
    return clan;
  }

  getMyClan(): ClanInfo {
    return this.getClan(this.clanID);
  }

  getMember(rid: number, clanID = this.clanID): ClanMemberInfo | undefined {
    return this.clans.get(clanID)?.members.get(rid);
  }

  /** The player's rank in his alliance, by `ClanMemberType`. */
  getMyMemberType(): number {
    return this.getMember(GameData.UserProxy.userInfo.roleID)?.type ?? Normal;
  }

  may(right: Parameters<typeof may>[1], over?: number): boolean {
    return this.clanID !== 0 && may(this.getMyMemberType(), right, over);
  }

  /** Milliseconds until the player may join another alliance. */
  getFreezeCountDown(): number {
    return this.leaveTime === 0 ? 0 : Math.max(0, this.leaveTime + allianceSettings().pause - clock.now());
  }

  /** The player has no alliance any more, by his own doing. */
  hasLeft(): void {
    this.forget();
    this.leaveTime = clock.now();
    hub.send('ClanChange');
  }

  private forget(): void {
    this.clanID = 0;
    this.news.clear();
  }

  // Within the alliance

  /** Asks who belongs to it; false when the player doesn't any more. */
  async requestMembers(isQuiet = false): Promise<boolean> {
    const reply = await ask('C2S_LEAGUE_MEMBER_REQ', {}, { isQuiet });
    if (reply?.members.length === 0 && this.clanID !== 0) void this.resync();
    return (reply?.members.length ?? 0) > 0;
  }

  /** What the player has built today; 0 for nothing yet. */
  get builtToday(): number {
    const { building = 0, builtAt = 0 } = this.getMember(GameData.UserProxy.userInfo.roleID) ?? {};
    return builtAt && clock.deltaDay(0, builtAt) === 0 ? building : 0;
  }

  /** Helps to build, once a day. */
  async requestCreate({
    type,
    cost,
    clan_exp,
    clan_money,
    personal_contribution,
  }: Construction): Promise<boolean> {
    const isResource = typeof cost.id === 'string';
    const { amount } = itemInfo(cost.id, cost.amount);
    if (!GameData.ItemProxy.hasEnoughItem(cost.id, amount, isResource ? 'clanCreate_1' : 'clanCreate_2'))
      return false;
    if (!(await ask('C2S_LEAGUE_BUILD_REQ', { build_type: type }, { reload: this.resync }))) return false;
    const own = this.getMember(GameData.UserProxy.userInfo.roleID);
    if (own) {
      own.building = type;
      own.builtAt = clock.now();
      own.maxContribution += personal_contribution;
    }
    this.getMyClan().wealth += clan_money;
    this.gain(clan_exp);
    return true;
  }

  /** The alliance gains experience by what the player has done. What others have done meanwhile is asked for. */
  gain(exp: number): void {
    if (this.getMyClan().gain(exp)) ports.open('UI_QVClanLvUp', { type: 'lvup' });
    hub.send('ClanChange');
    void this.requestInfos();
  }
}
