import { ask } from '../../core/ask';
import { Batch } from '../../core/batch';
import { clock } from '../../core/clock';
import { hub, on } from '../../core/hub';
import { ports } from '../../core/ports';
import { RefillingCount } from '../../core/refillingCount';
import { GameData, Service } from '../../core/services';
import { storage } from '../../core/storage';
import { FeatureUnlockID } from '../../game/featureIds';
import { type ItemInfo, itemInfo } from '../../game/items';
import { vipLimits } from '../../game/vip';
import type { Messages } from '../../net/protocol/messages';
import { pay } from '../../parts/cost';
import { type Meeting, meetingOf } from './meetings';
import {
  luckAfter,
  luckRule,
  type Means,
  offeringOf,
  planOfferings,
  priceOf,
  staminaRule,
  strongBoots,
  visitCost,
} from './rules';
import { OfferingType } from './tables';

declare module '../../core/services' {
  interface Services {
    FindProxy: FindProxy;
  }
}

const resources = { [OfferingType.Rice]: 'rice', [OfferingType.Money]: 'money' } as const;

/** Visits in the city, and the luck that they need. */
export class FindProxy extends Service {
  readonly stamina = new RefillingCount(() => staminaRule(GameData.UserProxy.userInfo.vipLevel));
  private readonly fate = new RefillingCount(luckRule);
  /** Number of today's offerings, and of the free ones among them. */
  private offeringCount = 0;
  private freeCount = 0;
  /** Hearts won from beauties, by their ids. */
  readonly hearts = new Map<number, number>();
  /** The count is part of the batch's key: each offering is a request of its own, in order. */
  private readonly offers = new Batch(this.scope, {
    send: (_, type: OfferingType, _at: number) =>
      ask('C2S_FIND_FATE_RECOVER_REQ', { fate_type: type }, { isQuiet: true }),
    reload: () => this.requestInfos(),
    snapshotEvent: 'S2C_FIND_RET',
    isEager: true,
  });

  override readonly initialRequests = { C2S_FIND_REQ: {} };
  protected override on = on({
    S2C_FIND_RET: (state) => this.take(state),
    // The VIP level raises the stamina limit.
    VipChange: () => this.requestInfos(),
    NEW_DAY_COME: () => {
      this.offeringCount = 0;
      this.freeCount = 0;
      hub.send('FindChange');
      // Offerings from before midnight that are sent now count for the new day.
      this.requestInfos();
    },
  });

  override start(): void {
    const { FeatureUnlockProxy, ItemProxy, ReminderProxy } = GameData;
    ReminderProxy.registerCommand(
      'Find',
      () => (FeatureUnlockProxy.hasUnlocked(FeatureUnlockID.Find) ? this.stamina.value : 0),
      ['FindChange'],
    );
    ItemProxy.special.set(strongBoots, { limit: () => 1, use: () => void this.recover() });
  }

  /** Refetches the state after a visit, including the intimacy of the player's beauties. */
  private readonly reload = () => {
    this.requestInfos();
    GameData.BeautyProxy.requestInfos();
  };

  requestInfos(): void {
    this.refetch({ isQuiet: true });
  }

  private take({ data, energy, last_energy_time, fate, last_fate_time }: Messages['S2C_FIND_RET']): void {
    this.stamina.state = { value: energy, since: last_energy_time };
    this.fate.state = { value: fate, since: last_fate_time };
    this.offeringCount = data?.help_count ?? 0;
    this.freeCount = data?.free_count ?? 0;
    for (const [id, hearts] of Object.entries(data?.beauty_advanced ?? {})) {
      this.hearts.set(Number(id), hearts);
    }
    hub.send('FindChange');
  }

  get luck(): number {
    return this.fate.value;
  }

  /** Whether an offering of gems is still free today. */
  private get hasFree(): boolean {
    return this.freeCount < vipLimits.luckRefills(GameData.UserProxy.userInfo.vipLevel);
  }

  // Settings for automatic offerings

  get autoRice(): boolean {
    return storage.ofRole.get('FindAutoRice', false);
  }
  set autoRice(isOn: boolean) {
    storage.ofRole.set('FindAutoRice', isOn);
  }
  get autoMoney(): boolean {
    return storage.ofRole.get('FindAutoMoney', false);
  }
  set autoMoney(isOn: boolean) {
    storage.ofRole.set('FindAutoMoney', isOn);
  }
  /** The luck to maintain with rice and money. */
  get autoLimit(): number {
    return storage.ofRole.get('FindAutoLimit', this.luck);
  }
  set autoLimit(luck: number) {
    storage.ofRole.set('FindAutoLimit', luck);
  }
  /** One tap uses all stamina. */
  get isQuick(): boolean {
    return this.canBeQuick && storage.ofRole.get('FindQuick', false);
  }
  set isQuick(isOn: boolean) {
    storage.ofRole.set('FindQuick', isOn);
  }
  get canBeQuick(): boolean {
    return GameData.UserProxy.userInfo.vipLevel >= GameData.VipProxy.getOnceFindOpenLv();
  }

  // Luck

  /** Current price of an offering. */
  priceOf(type: OfferingType): ItemInfo {
    const price = priceOf(offeringOf(type, this.luck), this.offeringCount);
    return type === OfferingType.Gems && this.hasFree ? { ...price, amount: 0 } : price;
  }

  /** Makes an offering. Shows a toast and returns false if that isn't possible. */
  offer(type: OfferingType): boolean {
    const { fate_limit } = offeringOf(type, this.luck);
    if (this.luck >= fate_limit) {
      ports.toast(type === OfferingType.Gems ? 'find_32' : 'find_4', { number: fate_limit });
      return false;
    }
    const { id, amount } = this.priceOf(type);
    if (!GameData.ItemProxy.hasEnoughItem(id, amount, 'find_5')) return false;
    this.fate.state = luckAfter(this.fate.state, offeringOf(type, this.luck), clock.now());
    this.offeringCount++;
    if (type === OfferingType.Gems && amount === 0) this.freeCount++;
    this.offers.add(1, type, this.offeringCount).spend(id, amount);
    hub.send('FindChange');
    return true;
  }

  private get means(): Means {
    const { rice, money } = GameData.UserProxy.userInfo;
    return { luck: this.luck, made: this.offeringCount, rice, money };
  }

  private plan(means = this.means, goal = this.autoLimit) {
    return planOfferings(means, goal, { rice: this.autoRice, money: this.autoMoney });
  }

  private offerAll(counts: { rice: number; money: number }): void {
    for (const type of [OfferingType.Rice, OfferingType.Money] as const) {
      for (let n = counts[resources[type]]; n > 0; n--) this.offer(type);
    }
  }

  /**
   * Plans the offerings that keep the luck at the player's limit. Returns undefined, after a toast, if the
   * means are used up.
   */
  private prepare(cost: number): ReturnType<typeof planOfferings> | undefined {
    const before = this.plan();
    const isShort = before.left.luck < this.autoLimit;
    const after = this.plan({ ...before.left, luck: this.autoLimit - cost });
    const phrase = this.autoRice ? 'find_3' : this.autoMoney ? 'find_29' : undefined;
    if (phrase && isShort && (before.total === 0 || after.total === 0)) {
      ports.toast(phrase);
      return undefined;
    }
    return before;
  }

  // Visits

  /** Makes one visit, or as many as the stamina allows. Returns the people met. */
  async visit(): Promise<readonly Meeting[] | undefined> {
    const { isQuick } = this;
    const cost = visitCost();
    const times = isQuick ? Math.floor(this.stamina.value / cost.stamina) : 1;
    const offerings = this.prepare(times * cost.luck);
    if (!offerings) return undefined;
    const { fate_limit } = offeringOf(OfferingType.Rice, this.luck);
    const luck = offerings.total > 0 ? Math.min(offerings.left.luck, fate_limit) : this.luck;
    if (!this.canVisit(times, isQuick, luck)) return undefined;
    this.offerAll(offerings);
    this.stamina.spend(times * cost.stamina);
    this.fate.spend(times * cost.luck);
    hub.send('FindChange');
    const answer = isQuick ? this.askAll() : this.askOne();
    this.offerAll(this.plan());
    const meetings = await answer;
    if (meetings) this.reload();
    return meetings;
  }

  private canVisit(times: number, isQuick: boolean, luck: number): boolean {
    const cost = visitCost();
    const needed = times * cost.luck;
    // Several visits at once need slightly more luck than they cost.
    const obstacle =
      isQuick && needed >= luck
        ? 'find_30'
        : needed > luck
          ? 'find_27'
          : times === 0 || this.stamina.value < cost.stamina
            ? 'find_28'
            : undefined;
    if (obstacle) ports.toast(obstacle, { num: needed });
    return obstacle === undefined;
  }

  private async askOne(): Promise<Meeting[] | undefined> {
    const reply = await ask('C2S_FIND_DISCOVERY_REQ', {}, { reload: this.reload });
    return reply && this.toMeetings([reply]);
  }

  private async askAll(): Promise<Meeting[] | undefined> {
    const reply = await ask('C2S_FIND_DISCOVERY_ONEKEY_REQ', {}, { reload: this.reload });
    return reply && this.toMeetings(reply.arr_ret);
  }

  /** Skips unknown events. */
  private toMeetings(replies: readonly Messages['S2C_FIND_DISCOVERY_RET'][]): Meeting[] {
    return replies.flatMap((reply) => (reply.code === 0 ? (meetingOf(reply, this.hearts) ?? []) : []));
  }

  get canRecoverStamina(): boolean {
    return GameData.ItemProxy.getItemCount(strongBoots) > 0;
  }

  /** Refills the stamina with an item. Asks first, except in the mode for several visits. */
  async requestRecoverStamina(): Promise<void> {
    const item = itemInfo(strongBoots, 1);
    if (this.isQuick || (await pay(item, 'find_1'))) void GameData.ItemProxy.requestUseItem(strongBoots);
  }

  private async recover(): Promise<void> {
    await ask('C2S_FIND_ENERGY_RECOVER_REQ', {});
    this.requestInfos();
  }
}
