import { ask } from '../../core/ask';
import type { EventName } from '../../core/events';
import { hub, on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { storage } from '../../core/storage';
import { getCharLength, sanitizeLine } from '../../core/texts';
import { checkWord } from '../../core/words';
import { time } from '../../engine/time';
import type { AttributeType } from '../../game/attributes';
import { ModuleID, moduleSettings } from '../../game/modules';
import { cachedByStrength, invalidateStrength } from '../../game/strengthCache';
import type { Messages } from '../../net/protocol/messages';
import { UserInfo } from './UserInfo';

declare module '../../core/services' {
  interface Services {
    UserProxy: UserProxy;
  }
}

type Attribute = (kind: AttributeType) => number;

/** Events that change the player's strength, with the cause to report. */
const causes = {
  HeroLevelUp: 'HeroLvUp',
  HeroNumChange: 'HeroNumChange',
  HeroHaloLvUp: undefined,
  HeroAttributeChange: undefined,
  BookLevelUp: 'BookLevelUp',
  HanLinBookUp: 'BookLevelUp',
  BeautySkillUp: 'BeautySkillUp',
  UseMedicine: 'UseMedicine',
  ChildNumChange: 'ChildNumChange',
  ChildLvChange: 'ChildLvChange',
  ChildAdultNumChange: undefined,
  ChildBecomeMarried: 'ChildBecomeMarried',
} satisfies Partial<Record<EventName, string | undefined>>;

const invalidatingEvents = [
  'HeroInit',
  'BeautyInit',
  'BeautyNumChange',
  'ChildInit',
  'ChildAdultInit',
] as const;

export class UserProxy extends Service {
  /** The sources of each attribute. Features set their own. */
  readonly strength: Record<'heroes' | 'children' | 'marriages', Attribute> = {
    heroes: (kind) =>
      [...GameData.HeroProxy.heroInfoDic.values()].reduce((sum, hero) => sum + hero.getAttribute(kind), 0),
    children: () => 0,
    marriages: () => 0,
  };
  readonly isForbidden = checkWord;

  private readonly attributes = cachedByStrength(() =>
    ([1, 2, 3, 4] as const).map((kind) =>
      Object.values(this.strength).reduce((sum, share) => sum + share(kind), 0),
    ),
  );
  readonly userInfo = new UserInfo((kind) => this.attributes()[kind - 1]!);

  private battleValue: number | undefined;
  /** Changes by new heroes, shown together with each hero's reveal. */
  private heroChanges: { value: number; before: number }[] = [];

  override readonly initialRequests = { C2S_ROLE_INFO: {} };
  protected override on = on({
    S2C_ROLE_QUESTS: () => this.requestInfos(),
    S2C_ROLE_INFO: (role) => this.take(role),
    S2C_ROLE_LVUP_RET: ({ lv, code }) => code === 0 && this.setLevel(lv),
    ClanChange: () => {
      this.userInfo.guildID = GameData.ClanProxy.clanID;
      this.userInfo.guildName = GameData.ClanProxy.getMyClan().name;
    },
    MainSceneLoaded: () => {
      this.battleValue = this.userInfo.battlevalue;
    },
    OnGetHeroShow: () => {
      const change = this.heroChanges.shift();
      if (change) this.showBattleValueChange(change.value, change.before);
    },
  });

  override start(): void {
    const first = { rank: 'service', priority: 100 } as const;
    for (const event of invalidatingEvents) hub.on(event, invalidateStrength, this.scope, first);
    for (const [event, cause] of Object.entries(causes) as [keyof typeof causes, string | undefined][]) {
      hub.on(event, invalidateStrength, this.scope, first);
      hub.on(event, () => this.reportStrengthChange(cause), this.scope, { rank: 'service' });
    }
  }

  requestInfos(): void {
    this.refetch();
  }

  /** The reply to a rank-up may arrive late, or the rank only with the next S2C_ROLE_INFO. */
  private setLevel(lv: number): void {
    const { lv: before } = this.userInfo;
    this.userInfo.lv = lv;
    if (lv > before) hub.send('UserLvChange', lv, before);
  }

  private take(role: Messages['S2C_ROLE_INFO']): void {
    const { userInfo } = this;
    const isKnown = userInfo.roleID === role.rid;
    userInfo.uid = role.uid;
    userInfo.roleID = role.rid;
    userInfo.name = role.name || userInfo.name;
    if (!isKnown) userInfo.lv = role.lv;
    userInfo.member_id = role.member_id;
    userInfo.serverID = role.serv_id;
    userInfo.vipLevel = role.vip_lv;
    userInfo.vipExp = role.vip_exp;
    userInfo.title_id = role.title_id;
    userInfo.createTime = role.created_ts;
    userInfo.recharge_amount = role.recharge_amount;
    userInfo.guildID = role.guild_id;
    userInfo.guildName = role.guild_name;
    userInfo.exp = role.exp;
    for (const [id, amount] of Object.entries(role.res)) GameData.ItemProxy.sync(Number(id), amount);
    storage.roleID = role.rid;
    hub.send('UserLvInit');
    this.setLevel(role.lv);
  }

  /** Returns the normalized name, or shows why it can't be used. */
  validateName(wish: string): string | undefined {
    const name = sanitizeLine(wish);
    const maxLength = moduleSettings(ModuleID.User).data2;
    if (!name) ports.toast('createrole_4');
    else if (this.isForbidden(name)) ports.toast('clan_9');
    else if (name !== name.trim()) ports.toast('userinfo_1');
    else if (getCharLength(name) > maxLength) ports.toast('userinfo_2', [maxLength]);
    else return name;
    return undefined;
  }

  /** Creates the role. */
  async selectMember(memberId: number, wish: string): Promise<boolean> {
    const name = this.validateName(wish);
    if (!name || !(await ask('C2S_SELECT_MEMBER', { member_id: memberId, name }))) return false;
    Object.assign(this.userInfo, { member_id: memberId, name });
    hub.send('CreateRole');
    return true;
  }

  /** Changes the figure, for a card. */
  async changeMember(memberId: number, itemID: number): Promise<boolean> {
    if (memberId === this.userInfo.member_id) {
      ports.toast('itemUse_20');
      return false;
    }
    const use = { item_id: itemID, item_num: 1, ext1: memberId };
    if (!(await GameData.ItemProxy.send(use))) return false;
    this.userInfo.member_id = memberId;
    hub.send('ChangeRole');
    ports.toast('itemUse_23');
    return true;
  }

  async rename(wish: string): Promise<boolean> {
    const name = this.validateName(wish);
    if (name && name === this.userInfo.name) {
      ports.toast('itemUse_21');
      return false;
    }
    const reply = name && (await ask('C2S_SET_ROLE_NAME', { name }));
    if (!reply) return false;
    this.userInfo.name = reply.name;
    hub.send('UserRename');
    ports.toast('rename_1');
    return true;
  }

  /** Reports a change of strength. Starts with the main scene, when the first value is known. */
  private reportStrengthChange(cause: string | undefined): void {
    const { battleValue: before, userInfo } = this;
    const value = userInfo.battlevalue;
    if (before === undefined || value === before) return;
    this.battleValue = value;
    if (cause === 'HeroNumChange') {
      this.heroChanges.push({ value, before });
      return;
    }
    this.heroChanges = [];
    hub.send('BattleValueChange', value, before, cause);
    this.showBattleValueChange(value, before);
  }

  showBattleValueChange(currValue: number, prevValue: number): void {
    ports.close('UI_BattleValueChange');
    time.after(0.1, () => ports.open('UI_BattleValueChange', { currValue, prevValue }), this.scope);
  }
}
