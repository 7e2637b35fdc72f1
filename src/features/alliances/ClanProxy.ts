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
    /** The player's alliance, its members or news, or the player's applications have changed. */
    ClanChange: [];
  }
}

/** Closed when the membership ends. */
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

/** The player's alliance, and a cache of others. */
export class ClanProxy extends Service {
  /** 0 without an alliance. */
  clanID = 0;
  private readonly clans = new Map<number, ClanInfo>();
  /** 0 for never. */
  leaveTime = 0;
  /** Ids of alliances that the player has applied to. */
  applyClans: readonly number[] = [];
  /** Applications to the player's alliance: times by player id. */
  applications = new Map<number, number>();
  readonly news = new NewsLog((page) => ask('C2S_LEAGUE_HISTORY_REQ', page, { isQuiet: true }));
  /** The next `S2C_USER_LEAGUE_RET` holds a new event, which has to be shown. */
  private isResyncing = false;
  private hasRecord = false;

  override readonly initialRequests = { C2S_GLOBAL_LEAGUE_REQ: {} };
  protected override on = on({
    EnterGameForHasRole: () => void (this.clanID !== 0 ? this.resync(true) : this.requestInfos()),
    S2C_GLOBAL_LEAGUE_RET: ({ data }) => {
      this.handleRecord(data);
      // A new record means that a member has done something.
      this.loadShownNews();
    },
    S2C_USER_LEAGUE_RET: ({ data }) => data && this.handleMembership(data),
    S2C_LEAGUE_MEMBER_RET: ({ members }) => {
      const own = this.getMyClan();
      own.setMembers(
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
    S2C_LEAGUE_INFO_RET: (record) => {
      const clan = this.getClan(record.league_id);
      const { name, exp, money: wealth, combat: battleValue, declaration, lv } = record;
      Object.assign(clan, {
        name,
        exp,
        wealth,
        battleValue,
        declaration,
        lv,
        masterName: record.leader_name,
      });
      clan.setMembers(
        Object.entries(record.map_jobs).flatMap(([rank, { members }]) =>
          members.map(({ rid, name }) => ({ rid, name, type: Number(rank) })),
        ),
      );
    },
    S2C_LEAGUE_HISTORY_RET: ({ data }) => {
      this.news.take(data);
      hub.send('ClanChange');
    },
    // The refusal may mean that the membership has ended.
    S2C_BUY_RET: ({ code, type }) => {
      if (code !== 0 && type === ShopType.Clan) void this.resync();
    },
    NEW_DAY_COME: () => {
      this.getMyClan().built = 0;
      this.news.clear();
      this.loadShownNews();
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

  // Server data

  requestInfos(isQuiet = true): Promise<unknown> {
    return ask('C2S_GLOBAL_LEAGUE_REQ', {}, { isQuiet });
  }

  /** Refetches the membership, and shows what has happened to it. */
  readonly resync = async (isQuiet = false): Promise<void> => {
    this.isResyncing = true;
    await ask('C2S_USER_LEAGUE_REQ', {}, { isQuiet });
    if (this.clanID !== 0) await Promise.all([this.requestInfos(isQuiet), this.requestMembers(isQuiet)]);
  };

  /** Applies the record of an alliance that the player has founded. */
  enter(record: GlobalLeague): void {
    this.clanID = record.id;
    this.applyRecord(record);
    hub.send('ClanChange');
  }

  /** A record without an alliance keeps the player's applications. */
  private handleRecord(record: GlobalLeague | null): void {
    const isNews = this.hasRecord && this.clanID === 0;
    this.hasRecord = true;
    if (!record?.id && this.clanID !== 0) void this.resync(true);
    this.clanID = record?.id ?? 0;
    if (record?.id) {
      this.applyRecord(record);
      if (isNews) ports.toast('clan_33', { name: record.name });
    }
    hub.send('ClanChange');
  }

  private applyRecord(record: GlobalLeague): void {
    const { name, lv, exp, money: wealth, notice, declaration, build_count: built } = record;
    const clan = this.getClan(record.id);
    this.applyClans = [];
    Object.assign(clan, {
      name,
      lv,
      exp,
      wealth,
      notice,
      declaration,
      built,
      isOpen: record.is_auto_join !== 0,
    });
    clan.setMembers(
      record.jobs.flatMap(({ members }, type) =>
        Object.keys(members).map((rid) => ({ rid: Number(rid), type })),
      ),
    );
    // The record holds only ids: load the details of new members, unless none are loaded yet.
    const known = [...clan.members.values()].filter(({ lv }) => lv > 0).length;
    if (known > 0 && known < clan.memberNumber) void this.requestMembers(true);
    this.applications = new Map(
      Object.entries(record.join_req_list).map(([rid, time]) => [Number(rid), time]),
    );
  }

  private handleMembership(record: UserLeague): void {
    if (record.league_id === 0) this.forget();
    if (record.league_id === 0 && ports.isOpen('UI_QVClan')) closeAllianceScreens();
    this.clanID = record.league_id;
    this.leaveTime = record.exit_time;
    this.applyClans = Object.keys(record.join_req_list).map(Number);
    if (this.isResyncing) this.showMembershipEvent(record.extra_msg);
    this.isResyncing = false;
    hub.send('ClanChange');
  }

  /** Only the hall shows the latest news. */
  private loadShownNews(): void {
    if (ports.isOpen('UI_QVClan')) this.news.requestNewest();
  }

  private showMembershipEvent([code, ...names]: readonly string[]): void {
    const event = Number(code);
    if (event === MembershipEvent.BecameChief) ports.open('UI_QVClanLvUp', { type: 'master' });
    if (event !== MembershipEvent.Dissolved && event !== MembershipEvent.Expelled) return;
    void ports.alert(event === MembershipEvent.Dissolved ? 'clanChat_2' : 'clanChat_1', { values: names });
  }

  // Lookup

  /** Returns an empty record for an unknown id. */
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

  /** A `ClanMemberType`. */
  getMyMemberType(): number {
    return this.getMember(GameData.UserProxy.userInfo.roleID)?.type ?? Normal;
  }

  may(right: Parameters<typeof may>[1], over?: number): boolean {
    return this.clanID !== 0 && may(this.getMyMemberType(), right, over);
  }

  /** In ms, until the player can join another alliance. */
  getFreezeCountDown(): number {
    return this.leaveTime === 0
      ? 0
      : Math.max(0, this.leaveTime + allianceSettings().joinCooldown - clock.now());
  }

  /** Called after the player has left or dissolved the alliance. */
  handleLeave(): void {
    this.forget();
    this.leaveTime = clock.now();
    hub.send('ClanChange');
  }

  private forget(): void {
    this.clanID = 0;
    this.news.clear();
  }

  // Members and constructions

  /** Returns false if the player isn't a member any more. */
  async requestMembers(isQuiet = false): Promise<boolean> {
    const reply = await ask('C2S_LEAGUE_MEMBER_REQ', {}, { isQuiet });
    if (reply?.members.length === 0 && this.clanID !== 0) void this.resync();
    return (reply?.members.length ?? 0) > 0;
  }

  /** Type of the player's construction today; 0 for none. */
  get builtToday(): number {
    const { building = 0, builtAt = 0 } = this.getMember(GameData.UserProxy.userInfo.roleID) ?? {};
    return builtAt && clock.deltaDay(0, builtAt) === 0 ? building : 0;
  }

  /** Possible once a day. */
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

  /** Adds experience earned by the player, and refetches the record for that of others. */
  gain(exp: number): void {
    if (this.getMyClan().gain(exp)) ports.open('UI_QVClanLvUp', { type: 'lvup' });
    hub.send('ClanChange');
    void this.requestInfos();
  }
}
