import { ask } from '../../../core/ask';
import { clock } from '../../../core/clock';
import { hub, on } from '../../../core/hub';
import { ports } from '../../../core/ports';
import { GameData, Service } from '../../../core/services';
import { descending, sortBy } from '../../../core/sort';
import { day } from '../../../core/spans';
import { type AttributeType, attributeNames } from '../../../game/attributes';
import type { NeigeEventData, NeigePlayerData } from '../../../net/protocol/messages';
import { pay } from '../../../parts/cost';
import type { HeroInfo } from '../../heroes/HeroInfo';
import { phaseAt, phases, seatsPerMatter } from './rules';
import { matters, type PlaceReward, placeRewards, rewardOf, seatCost } from './tables';

declare module '../../../core/services' {
  interface Services {
    CabinetProxy: CabinetProxy;
  }
}

/** A matter of the day, with the player's part in it. */
export class CabinetEventStatusInfo {
  readonly event_id: number;
  is_dispatch: boolean;
  get_reward: boolean;
  idle_seat: number;
  /** The player's place; 0 until the ranking. */
  readonly rank: number;

  constructor(
    data: NeigeEventData,
    /** Participants, as of the last request. */
    public players: readonly NeigePlayerData[] = [],
  ) {
    this.event_id = data.event_id;
    this.is_dispatch = data.is_dispatch;
    this.get_reward = data.get_reward;
    this.idle_seat = data.idle_seat;
    this.rank = data.rank;
  }

  get event() {
    return matters.get(this.event_id)!;
  }
  get reward(): PlaceReward | undefined {
    return rewardOf(this.event_id, this.rank);
  }
  get own(): NeigePlayerData | undefined {
    return this.players.find(({ rid }) => rid === GameData.UserProxy.userInfo.roleID);
  }
  get canClaim(): boolean {
    const isTime = GameData.CabinetProxy.now.phase === 'award';
    return isTime && this.is_dispatch && !this.get_reward && this.reward !== undefined;
  }
}

/** Daily matters to which players send heroes. The strongest teams get the best rewards. */
export class CabinetProxy extends Service {
  private infos: readonly CabinetEventStatusInfo[] = [];
  private readonly dispatchTimes = new Map<number, number>();

  override readonly initialRequests = {
    C2S_NEIGE_GET_EVENT_LIST: {},
    C2S_NEIGE_GET_HERO_DISPATCH_TIME: {},
  };
  protected override on = on({
    S2C_NEIGE_GET_EVENT_LIST: ({ code, event_list }) => {
      if (code !== 0) return;
      this.infos = event_list.map(
        (data) => new CabinetEventStatusInfo(data, this.getEventStatusInfo(data.event_id)?.players),
      );
    },
    S2C_NEIGE_GET_HERO_DISPATCH_TIME: ({ code, data }) => {
      if (code !== 0) return;
      this.dispatchTimes.clear();
      for (const { hero_id, last_dispatch_time } of data) this.dispatchTimes.set(hero_id, last_dispatch_time);
    },
    S2C_NEIGE_GET_EVENT_DATA: ({ code, event_id, data }) => {
      const info = this.getEventStatusInfo(event_id);
      if (code !== 0 || !info) return;
      info.players = data;
      info.idle_seat = seatsPerMatter() - data.length;
    },
  });

  override start(): void {
    const { ReminderProxy } = GameData;
    const changes = ['S2C_NEIGE_GET_EVENT_LIST', 'S2C_NEIGE_GET_REWARD'] as const;
    ReminderProxy.registerCommand(
      'CabinetWillReward',
      ({ event_id }) => this.getEventStatusInfo(event_id)?.canClaim ?? false,
      changes,
    );
    ReminderProxy.registerCommand(
      'Cabinet',
      () => this.infos.filter((info) => info.canClaim).length,
      changes,
    );
    for (const [phase, start] of phases()) {
      clock.daily(start, `cabinet ${phase}`, () => void this.requestEventList(true), this.scope);
    }
  }

  /** The current phase, and the ms until the next one. */
  get now() {
    return phaseAt(clock.todayTime());
  }

  private requestInfos(): void {
    void this.requestEventList(true);
    void ask('C2S_NEIGE_GET_HERO_DISPATCH_TIME', {}, { isQuiet: true });
  }

  async requestEventList(isQuiet = false): Promise<boolean> {
    return (await ask('C2S_NEIGE_GET_EVENT_LIST', {}, { isQuiet })) !== undefined;
  }

  getEventStatusInfos(): readonly CabinetEventStatusInfo[] {
    return this.infos;
  }
  getEventStatusInfo(event_id: number): CabinetEventStatusInfo | undefined {
    return this.infos.find((info) => info.event_id === event_id);
  }

  /** Number of rewarded places. */
  getMaxRewardNum(event_id: number): number {
    return placeRewards.with('event_type', matters.get(event_id)?.event_type ?? 0).length;
  }

  /** Whether the hero was sent this week. Weeks start on Monday. */
  hasDispatched(heroID: number): boolean {
    const monday = clock.midnight() - ((clock.weekday() + 6) % 7) * day;
    return (this.dispatchTimes.get(heroID) ?? 0) >= monday;
  }

  /** Type 5 is the sum of all attributes. */
  getHeroAttribute(hero: HeroInfo, attributeType: number): number {
    return attributeType in attributeNames
      ? hero.getAttribute(attributeType as AttributeType)
      : hero.attribute;
  }

  /** Heroes for the picker: free ones first, then by attribute. */
  candidatesFor(attributeType: number): HeroInfo[] {
    return sortBy(
      GameData.HeroProxy.heroInfos,
      ({ heroID }) => this.hasDispatched(heroID),
      descending((hero) => this.getHeroAttribute(hero, attributeType)),
      ({ heroID }) => heroID,
    );
  }

  /** Loads the participants. Returns false on failure, or if the matter is from the day before. */
  async requestEventDetail(event_id: number): Promise<boolean> {
    const reply = await ask('C2S_NEIGE_GET_EVENT_DATA', { event_id });
    return reply !== undefined && this.getEventStatusInfo(event_id) !== undefined;
  }

  /** Shows a toast if heroes can't be sent now. */
  checkOpen(): boolean {
    const isOpen = this.now.phase === 'dispatch';
    if (!isOpen) ports.toast('cabinet_64');
    return isOpen;
  }

  /** Sends heroes to a seat, after the player has confirmed its price. */
  async requestDispatchHero(event_id: number, pos: number, heroes: readonly number[]): Promise<void> {
    const event = matters.get(event_id);
    if (!event || !this.checkOpen() || !(await pay(seatCost(event.event_type), 'cabinet_26'))) return;
    const reload = () => {
      this.requestInfos();
      void this.requestEventDetail(event_id);
    };
    if (!(await ask('C2S_NEIGE_DISPATCH', { event_id, pos, hero_id: [...heroes] }, { reload }))) return;
    for (const hero of heroes) this.dispatchTimes.set(hero, clock.now());
    const info = this.getEventStatusInfo(event_id);
    if (info) info.is_dispatch = true;
    ports.open('UI_CabinetDispatchSuccess');
    void this.requestEventDetail(event_id);
  }

  /** Returns whether the reward was paid. */
  async requestGetReward(info: CabinetEventStatusInfo): Promise<boolean> {
    const { event_id, reward, own } = info;
    const reply = await ask('C2S_NEIGE_GET_REWARD', { event_id }, { reload: () => this.requestInfos() });
    if (!reply) return false;
    info.get_reward = true;
    for (const { hero_id } of own?.hero_brief ?? []) {
      const hero = GameData.HeroProxy.getHero(hero_id);
      if (!hero) continue;
      hero.bookExp += reward?.book_exp ?? 0;
      hub.send('HeroAttributeChange', hero_id);
    }
    return true;
  }
}
