import { clock } from '../../core/clock';
import { int, raw, table, text } from '../../core/table';
import type { Node } from '../../engine/node';
import type { Messages } from '../../net/protocol/messages';
import { ActivityRewardState, ClaimBook } from './ClaimBook';
import type { Tier, TierReader } from './tiers';

const infos = table('cfg_activity_list', {
  activity_type: int,
  name: text,
  description: text,
  description1: text,
  icon: raw,
  icon_bg: raw,
  icon_name: raw,
});

/** An activity as messages describe it. The optional fields depend on its family. */
export interface ActivityMessage {
  id: number;
  start_time: number;
  duration: number;
  /** How long gifts can be claimed after the end, in ms. */
  remain?: number;
  data_id: number;
  start_day?: number;
  progress?: number;
  ticket_id?: number;
  got_reward?: boolean | readonly number[];
}

type ActivityRanking = Messages['S2C_RANK_RET'];

/** The service that sends the requests of an activity. */
interface Family<T extends ActivityMessage> {
  claim(activity: Activity<T>, gift: number, from?: Node): Promise<void>;
  rank(activity: Activity<T>, isQuiet: boolean): Promise<boolean>;
}

/** An event that runs for a limited time and has gifts for participants. */
export class Activity<T extends ActivityMessage = ActivityMessage> {
  progress = 0;
  tiers: readonly Tier[] = [];
  readonly claims = new ClaimBook();
  /** The ranked list, as last requested. */
  ranking: ActivityRanking | undefined;
  /** Place of the player or the alliance in the ranking, from 1; 0 for none. */
  place = 0;
  /**
   * Set when a day begins after the activity has closed. No gift can be claimed, even of a new run, until its
   * screen or list resets this.
   */
  isOld = false;

  constructor(
    public message: T,
    private readonly family: Family<T>,
  ) {}

  /** Claims a gift, or shows why that isn't possible. Its items fly up from the node. */
  requestGet(gift = 0, from?: Node): Promise<void> {
    return this.family.claim(this, gift, from);
  }

  /** Loads the ranked list. Returns false on failure. */
  requestRank(isQuiet = false): Promise<boolean> {
    return this.family.rank(this, isQuiet);
  }

  /** Applies the server's data. Earned gifts are kept, unless it's another run. */
  update(message: T, tiersOf: TierReader): void {
    if (message.start_time !== this.message.start_time || message.data_id !== this.message.data_id) {
      this.claims.clear();
      this.ranking = undefined;
      this.place = 0;
    }
    this.message = message;
    this.progress = message.progress ?? 0;
    this.tiers = tiersOf(message.data_id, message.start_day, message.ticket_id);
  }

  get id(): number {
    return this.message.id;
  }

  get info(): { name: string; description: string; description1: string; icon: string; icon_bg: string } {
    return infos.get(this.id) ?? { name: '', description: '', description1: '', icon: '', icon_bg: '' };
  }

  get startTime(): number {
    return this.message.start_time;
  }
  get endTime(): number {
    return this.message.start_time + this.message.duration;
  }
  /** The last moment for claiming gifts. */
  get closeTime(): number {
    return this.endTime + (this.message.remain ?? 0);
  }

  /** Whether it is running: what the player does now counts. */
  get isAvailable(): boolean {
    return this.startTime <= clock.now() && clock.now() < this.endTime;
  }
  /** Whether it is running, or its gifts can still be claimed. */
  get isShow(): boolean {
    return this.startTime <= clock.now() && clock.now() < this.closeTime;
  }
  /** Whether a contest has ended, but the player's final place isn't known yet. */
  get isUndecided(): boolean {
    return this.isShow && !this.isAvailable && this.claims.getState(0) === ActivityRewardState.inProcess;
  }
  /** The next deadline: its end, then that of its gifts. */
  get nextTime(): number {
    return this.isAvailable ? this.endTime : this.closeTime;
  }

  /** Returns the phrase why a gift can't be claimed, or undefined if it can. */
  obstacleTo(gift: number): string | undefined {
    if (!this.isShow || this.isOld) return 'activity_20';
    return this.claims.getState(gift) === ActivityRewardState.canGet ? undefined : 'activity_21';
  }

  /** Number of gifts to claim. Ignores `isOld`: the badge leads the player to the screen that resets it. */
  get reminderCnt(): number {
    return this.isShow ? this.claims.count : 0;
  }
}
