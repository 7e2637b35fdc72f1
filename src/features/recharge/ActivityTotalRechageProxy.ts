/*
 * Works out for each tier of the total amount paid whether its gift can be claimed, and claims it.
 * The state follows from the player's recharge_amount and from the set of claimed tiers, which the
 * status message fills. requestGet checks that state, asks the server and reveals the gift, while
 * the handler of the reply marks the tier as claimed and sends ActivityChange.
 */
import { ask } from '../../core/ask';
import { hub, on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import type { Node } from '../../engine/node';
import { ActivityRewardState } from '../../game/activities/ClaimBook';
import { giftOf } from '../../game/gift';
import { revealGift } from '../../parts/revealGift';
import { totalGifts } from './tables';

declare module '../../core/services' {
  interface Services {
    ActivityTotalRechageProxy: ActivityTotalRechageProxy;
  }
}

/** Gifts for the total amount paid. */
export class ActivityTotalRechageProxy extends Service {
  /** Claimed gifts; undefined until received. */
  private taken: Set<number> | undefined;

  override readonly initialRequests = { C2S_GET_TOTAL_RECHARGE_GIFT_STATUS: {} };
  protected override on = on({
    S2C_GET_TOTAL_RECHARGE_GIFT_STATUS: ({ gift_lev }) => {
      this.taken = new Set(gift_lev);
      hub.send('ActivityChange');
    },
    S2C_GET_TOTAL_RECHARGE_GIFT: ({ code, gift_lev }) => {
      if (code !== 0) return;
      // Records nothing while the status is missing, so that a single claim can't pass for the
      // complete set.
      this.taken?.add(gift_lev);
      hub.send('ActivityChange');
    },
  });

  requestInfos(): void {
    this.refetch();
  }

  get tiers(): number[] {
    // Several rows can share an amount: rows with 6, 6 and 30 give the tiers 6 and 30, in table
    // order.
    return [...new Set(totalGifts.all.map(({ rmb }) => rmb))];
  }

  getCfg(tier: number) {
    return totalGifts.with('rmb', tier);
  }

  getState(tier: number): ActivityRewardState | undefined {
    if (!this.taken) return undefined;
    // Comes before the comparison of amounts, because a claimed tier is normally reached too and
    // would otherwise appear claimable again.
    if (this.taken.has(tier)) return ActivityRewardState.got;
    const isReached = tier <= GameData.UserProxy.userInfo.recharge_amount;
    return isReached ? ActivityRewardState.canGet : ActivityRewardState.inProcess;
  }

  get reminderCnt(): number {
    return this.tiers.filter((tier) => this.canGet(tier)).length;
  }

  /** Number of gifts that haven't been claimed. */
  hasActivityInShow(): number {
    // Counts tiers that aren't reached yet as well: 5 tiers with 2 claimed give 3.
    return this.taken ? this.tiers.length - this.taken.size : 0;
  }

  canGet(tier: number, toast = false): boolean {
    // An unknown state counts as not ready, so nothing can be claimed before the status arrives.
    const isReady = this.getState(tier) === ActivityRewardState.canGet;
    if (!isReady && toast) ports.toast('activity_21');
    return isReady;
  }

  async requestGet(tier: number, from?: Node): Promise<boolean> {
    if (!this.canGet(tier, true)) return false;
    const reload = () => this.requestInfos();
    if (!(await ask('C2S_GET_TOTAL_RECHARGE_GIFT', { gift_lev: tier }, { reload }))) return false;
    revealGift(giftOf(this.getCfg(tier)), from);
    return true;
  }
}
