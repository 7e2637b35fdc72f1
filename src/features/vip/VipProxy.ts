/*
 * Keeps the player's VIP level and the record of collected gifts in step with the server. The
 * message handlers write level and experience to `userInfo` and the gift flags to `collected`;
 * reminders, pages and other features read them through the methods here. A gift request is
 * checked against the player's rank first, and its flag changes when the server's reply arrives,
 * not when the request is sent.
 */
import { ask } from '../../core/ask';
import { hub, on } from '../../core/hub';
import type { Text } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import type { Node } from '../../engine/node';
import { type VipInfo, vipLevels, vipLimits } from '../../game/vip';
import { revealGift } from '../../parts/revealGift';

declare module '../../core/services' {
  interface Services {
    VipProxy: VipProxy;
  }
}

/** A level that can't be reached. */
const unreachable = 99;
/** The lowest level with a gift. */
const firstGift = 2;

/**
 * Takes the first match, so the rows must be in ascending order of level; `next` and `maxVipLevel`
 * rely on that too. The fallback of 99 keeps checks like `vipLevel >= lowestLevel(...)` false.
 */
const lowestLevel = (opens: (row: VipInfo) => boolean): number =>
  vipLevels.all.find(opens)?.vip_lv ?? unreachable;

/** The player's VIP level, with its privileges and gifts. */
export class VipProxy extends Service {
  /** Whether each level's gift has been collected; empty until received. */
  private readonly collected = new Map<number, boolean>();

  override readonly initialRequests = { C2S_VIP_GET_GIFT_STATUS: {} };
  protected override on = on({
    S2C_VIP_NOTIFY: ({ vip_lev, vip_exp }) => {
      const { userInfo } = GameData.UserProxy;
      const before = userInfo.vipLevel;
      // Written before 'VipChange' is sent, so listeners that read `userInfo` see the new values.
      // The old level has to be saved first for the comparison below.
      Object.assign(userInfo, { vipLevel: vip_lev, vipExp: vip_exp });
      hub.send('VipChange', vip_lev, before);
      // A notice that changes just the experience sends 'VipChange' with two equal levels and
      // opens no announcement.
      if (vip_lev > before) ports.open('UI_VIPLevelUp');
    },
    S2C_VIP_GET_GIFT_STATUS: ({ code, status }) => {
      if (code !== 0) return;
      // The status replaces the whole record, so a level missing from it doesn't keep an old flag.
      // A failed reply leaves the last record in place.
      this.collected.clear();
      for (const { vip_lev, get_reward } of status) this.collected.set(vip_lev, get_reward);
    },
    S2C_VIP_COLLECT_GIFT: ({ code, gift_lev }) => {
      if (code === 0) this.collected.set(gift_lev, true);
    },
  });

  override start(): void {
    const { ReminderProxy } = GameData;
    ReminderProxy.registerCommand('WelfareVip', ({ vipLevel }) => this.canCollect(vipLevel), [
      'VipChange',
      'S2C_VIP_GET_GIFT_STATUS',
      'S2C_VIP_COLLECT_GIFT',
    ]);
    const gifts = vipLevels.all.filter(({ vip_lv }) => vip_lv >= firstGift);
    // Built from other reminders, with the same type and params as the badges of the gift pages.
    ReminderProxy.registerCommand('Welfare', [
      { type: 'WelfareFirstRecharge' },
      { type: 'WelfareSignin' },
      ...gifts.map(({ vip_lv }) => ({ type: 'WelfareVip', params: { vipLevel: vip_lv } }) as const),
    ]);
  }

  /** Undefined for level 0. */
  getVipInfo(level = GameData.UserProxy.userInfo.vipLevel): VipInfo | undefined {
    return vipLevels.get(level);
  }

  /** The next level that can be reached by experience. The first ones are only granted by cards and gifts. */
  get next(): VipInfo | undefined {
    const { vipLevel, vipExp } = GameData.UserProxy.userInfo;
    // Both conditions matter: a level above the player's own is skipped if its threshold is
    // already met, as with levels whose threshold is 0.
    return vipLevels.all.find(({ vip_lv, vip_exp }) => vip_lv > vipLevel && vip_exp > vipExp);
  }

  getVipInfos(): readonly VipInfo[] {
    return vipLevels.all;
  }

  get maxVipLevel(): number {
    return vipLevels.all.at(-1)?.vip_lv ?? 0;
  }

  /** Lowest VIP level for making all visits at once; below, the same for greetings and duels. */
  getOnceFindOpenLv(): number {
    return lowestLevel(({ once_find }) => once_find);
  }
  getOnceGreetingOpenLv(): number {
    return lowestLevel(({ once_greeting }) => once_greeting);
  }
  getOnceCatchOpenLv(): number {
    return lowestLevel(({ once_catch }) => once_catch);
  }

  /** The privileges of a level, for `label.say`. */
  getDescribe(level: number): Text {
    // The values fill the phrase by position, so their order must match the description.
    // `son_probability` is in hundredths of a percent: 1800 gives 18.
    const info = vipLevels.get(level);
    if (!info) return [''];
    return [
      info.description,
      [
        info.vip_exp,
        info.son_probability / 100,
        vipLimits.visitStamina(level),
        vipLimits.greetingStamina(level),
        vipLimits.luckRefills(level),
        vipLimits.childPower(level),
        vipLimits.miracles(level),
      ],
    ];
  }

  requestVipGiftStatus(): void {
    this.refetch();
  }

  isVipGifted(level: number): boolean {
    return this.collected.get(level) ?? false;
  }

  canCollect(level: number): boolean {
    // Before the first status arrives, `isVipGifted` is false for every level; without the size
    // check, reminders would light up for gifts already taken.
    return (
      this.collected.size > 0 && GameData.UserProxy.userInfo.vipLevel >= level && !this.isVipGifted(level)
    );
  }

  /**
   * Resolves to true once the server has granted the gift. An unknown level, too low a rank or a
   * failed request gives false, and nothing is revealed.
   */
  async requestCollectGift(level: number, from?: Node): Promise<boolean> {
    const info = vipLevels.get(level);
    if (!info) return false;
    if (GameData.UserProxy.userInfo.lv < info.get_lv) {
      ports.toast('welfare_22', [GameData.LevelProxy.getLvConfig(info.get_lv).name]);
      return false;
    }
    const reload = () => this.requestVipGiftStatus();
    if (!(await ask('C2S_VIP_COLLECT_GIFT', { gift_lev: level }, { reload }))) return false;
    revealGift(info, from);
    return true;
  }
}
