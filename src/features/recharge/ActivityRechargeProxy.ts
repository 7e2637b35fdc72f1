/*
 * Holds the running combo activities and counts how often each of their packs was bought.
 * S2C_RUNNING_COMBO builds the activities with counts of zero, S2C_DAILY_RECHARGE overwrites the
 * counts, and S2C_RECHARGE_NOTIFY adds one. Counts can land just on packs that exist already,
 * which is why the combo request stands before the daily one.
 */
import { ask } from '../../core/ask';
import { hub, on } from '../../core/hub';
import { GameData, Service } from '../../core/services';
import type { ItemInfo } from '../../game/items';
import { combos, itemsOf, products } from './tables';

declare module '../../core/services' {
  interface Services {
    ActivityRechargeProxy: ActivityRechargeProxy;
  }
}

interface ComboPack {
  id: number;
  buyTimes: number;
  limit_buy: number;
}

/** Packs that are sold together until `overTime`. */
export class ActivityRechargeInfo {
  /**
   * Keyed by product id; stays empty if no row of the chosen start day has a known product.
   */
  readonly base = new Map<number, ComboPack>();

  constructor(
    readonly comboID: number,
    readonly overTime: number,
    readonly startDay: number,
  ) {
    const rows = combos.with('combo_id', comboID);
    const days = rows.map(({ start_day }) => start_day).sort((a, b) => a - b);
    // Takes the first start day that is not before the given day, or else the last one. With start
    // days 1, 8 and 15, day 5 selects 8 and day 20 selects 15.
    const version = days.find((day) => day >= startDay) ?? days.at(-1);
    for (const { start_day, product_id: id, limit_buy } of rows) {
      if (start_day === version && products.get(id)) this.base.set(id, { id, limit_buy, buyTimes: 0 });
    }
  }

  getCfg(productId: number): ItemInfo[] {
    return itemsOf(productId);
  }
}

/** Item packs for real money, with a daily limit. */
export class ActivityRechargeProxy extends Service {
  readonly activitys = new Map<number, ActivityRechargeInfo>();

  override readonly initialRequests = { C2S_GET_RUNNING_COMBO: {}, C2S_GET_DAILY_RECHARGE: {} };
  protected override on = on({
    NEW_DAY_COME: () => this.requestInfos(),
    S2C_RUNNING_COMBO: ({ data }) => {
      for (const { combo_id, expire_ts } of data) {
        const info = new ActivityRechargeInfo(combo_id, expire_ts, GameData.SevenDayProxy.openDay);
        // Replaces an activity with the same id, so its counts start at zero again until the daily
        // message sets them.
        if (info.base.size > 0) this.activitys.set(combo_id, info);
      }
      hub.send('ActivityChange');
    },
    S2C_DAILY_RECHARGE: ({ data }) => {
      for (const { product_id, times } of data) {
        // Sets the total instead of adding to it, so a repeated message doesn't count twice.
        for (const pack of this.packs(product_id)) pack.buyTimes = times;
      }
    },
    S2C_RECHARGE_NOTIFY: ({ product_id }) => {
      for (const pack of this.packs(product_id)) pack.buyTimes++;
    },
  });

  requestInfos(): void {
    void ask('C2S_GET_RUNNING_COMBO', {});
    void ask('C2S_GET_DAILY_RECHARGE', {});
  }

  getActivity(comboID: number): ActivityRechargeInfo | undefined {
    return this.activitys.get(comboID);
  }

  /**
   * Returns the stored objects, not copies, since the handlers change their counts. Activities
   * without the product add nothing.
   */
  private packs(productId: number): ComboPack[] {
    return [...this.activitys.values()].flatMap(({ base }) => base.get(productId) ?? []);
  }
}
