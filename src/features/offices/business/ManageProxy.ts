import { ask } from '../../../core/ask';
import { Batch } from '../../../core/batch';
import { clock } from '../../../core/clock';
import { hub, on } from '../../../core/hub';
import { ports } from '../../../core/ports';
import { timeToNext } from '../../../core/refill';
import { GameData, Service } from '../../../core/services';
import { MiracleType } from '../../../game/miracleTypes';
import type { Messages } from '../../../net/protocol/messages';
import {
  addTimes,
  type BusinessType,
  businesses,
  businessTypes,
  capOf,
  collectPeriod,
  levyOrder,
  miracleTimes,
  newLevy,
  refillLevy,
  useTimes,
  yieldOf,
} from './rules';
import { offices } from './tables';

declare module '../../../core/services' {
  interface Services {
    ManageProxy: ManageProxy;
  }
}

/** The amounts of consecutive collects at one office. */
interface Collected {
  readonly type: BusinessType;
  readonly amounts: readonly number[];
  readonly isMiracle: boolean;
}

/** The offices, which produce money, rice and soldiers according to the court's attributes. */
export class ManageProxy extends Service {
  private readonly levy = newLevy();
  /** Not sent to the server yet. */
  private miracles = 0;
  private readonly collects = new Batch(this.scope, {
    send: (times, type: BusinessType) => this.sendCollects(times, type),
    reload: () => {
      this.requestInfos();
      GameData.MiracleProxy.requestMiracleData();
    },
    snapshotEvent: 'S2C_BUSINESS_GET_DATA',
    isEager: true,
  });

  override readonly initialRequests = { C2S_BUSINESS_GET_DATA: {} };
  protected override on = on({
    S2C_BUSINESS_GET_DATA: ({ code, data }) => code === 0 && this.take(data),
    // A new rank adds collects.
    UserLvChange: () => this.requestInfos(),
  });

  override start(): void {
    GameData.ReminderProxy.registerCommand('Manage', () =>
      businessTypes.reduce((sum, type) => sum + this.getTimes(type), 0),
    );
    GameData.ItemProxy.special.set(levyOrder, {
      limit: ({ manage_type = 1 }) => this.getCap(manage_type as BusinessType),
      use: (times, { manage_type = 1 }) => void this.useOrders(manage_type as BusinessType, times),
    });
  }

  requestInfos(): void {
    this.refetch();
  }

  private get court() {
    return GameData.UserProxy.userInfo;
  }

  private changed(): void {
    GameData.ReminderProxy.changeValue('Manage');
    hub.send('ManageChange');
  }

  private take(data: Messages['S2C_BUSINESS_GET_DATA']['data']): void {
    const { levy, court } = this;
    levy.period = collectPeriod(court.brains);
    if (data.length === 0)
      for (const type of businessTypes) levy.counts[type] = { value: this.getCap(type), since: 0 };
    for (const { type: number, remain_times, last_calc_time } of data) {
      const type = number as BusinessType;
      // The server hasn't received the pending taps yet.
      const value = Math.max(0, remain_times - this.collects.pending(type));
      levy.counts[type] = { value, since: last_calc_time };
    }
    this.changed();
  }

  getTimes(type: BusinessType): number {
    refillLevy(this.levy, this.court, clock.now());
    return this.levy.counts[type].value;
  }

  getCap(type: BusinessType): number {
    return capOf(type, this.court.lv);
  }

  /** In ms. */
  untilNext(type: BusinessType): number {
    const { period, counts } = this.levy;
    return timeToNext(counts[type], { period, cap: this.getCap(type) }, clock.now());
  }

  /** Amount of the next collect. */
  getYield(type: BusinessType): number {
    return yieldOf(type, this.court, this.court.rice);
  }

  get canCollectAll(): boolean {
    return offices.get(this.court.lv)?.quick_manage ?? false;
  }

  /** Collects once. Applies the gain without waiting for the server. */
  requestGet(type: BusinessType): Collected | undefined {
    if (this.getTimes(type) === 0) this.buyTimes(type);
    else if (type === 3 && this.court.rice === 0) ports.toast('manage_13');
    else return this.collect(type, 1);
    return undefined;
  }

  /** Collects everything. Recruits come last, so that they can use the new rice. */
  requestAll(): Collected[] {
    const all = businessTypes.map((type) => this.collect(type, this.getTimes(type)));
    this.collects.flush();
    return all.filter(({ amounts }) => amounts.length > 0);
  }

  private collect(type: BusinessType, times: number): Collected {
    const { MiracleProxy } = GameData;
    // Sends pending recruits first: the server must limit them by the same amount of rice.
    if (type === 2 && this.court.rice < this.court.charm) this.collects.flush();
    const isFull = this.getTimes(type) >= this.getCap(type);
    const amounts: number[] = [];
    let miracles = 0;
    for (let n = 0; n < times && (type !== 3 || this.court.rice > 0); n++) {
      const isMiracle = type === 1 && MiracleProxy.causeMiracle(MiracleType.Manager, true);
      if (isMiracle) miracles++;
      const amount = this.getYield(type) * (isMiracle ? miracleTimes : 1);
      amounts.push(amount);
      useTimes(this.levy, type, 1, this.court, clock.now());
      const taps = this.collects.add(1, type).gain(businesses[type], amount);
      if (type === 3) taps.spend('rice', amount);
    }
    this.miracles += miracles;
    // The refill of a full office starts now: the server must start it at the same time.
    if (isFull) this.collects.flush();
    if (miracles > 0) ports.open('UI_Miracle', { type: MiracleType.Manager });
    if (amounts.length > 0) this.changed();
    return { type, amounts, isMiracle: miracles > 0 };
  }

  private sendCollects(times: number, type: BusinessType): Promise<unknown> {
    const miracles = type === 1 ? this.miracles : 0;
    this.miracles -= miracles;
    return ask(
      'C2S_BUSINESS_COLLECT',
      { type, collect_times: times, miracle_times: miracles },
      { isQuiet: true },
    );
  }

  /** Opens the dialog for items that add collects. */
  buyTimes(type: BusinessType): void {
    if (GameData.ItemProxy.getItemCount(levyOrder) === 0) ports.toast('manage_12');
    else ports.open('UI_BatchUse', { id: levyOrder, manage_type: type });
  }

  private async useOrders(type: BusinessType, times: number): Promise<void> {
    const reply = await ask('C2S_BUSINESS_ADD_TIMES', { type, times }, { reload: () => this.requestInfos() });
    if (!reply) return;
    this.getTimes(type);
    addTimes(this.levy, type, times);
    this.changed();
  }
}
