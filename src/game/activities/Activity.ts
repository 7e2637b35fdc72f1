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

/** What the messages tell of an activity, as far as its family knows it. */
export interface ToldActivity {
  id: number;
  start_time: number;
  duration: number;
  /** How long gifts can still be taken when it is over. */
  remain?: number;
  data_id: number;
  start_day?: number;
  progress?: number;
  ticket_id?: number;
  got_reward?: boolean | readonly number[];
}

type ActivityRanking = Messages['S2C_RANK_RET'];

/** The service of its family. */
interface Family<T extends ToldActivity> {
  claim(activity: Activity<T>, gift: number, from?: Node): Promise<void>;
  rank(activity: Activity<T>, isQuiet: boolean): Promise<boolean>;
}

/** Something that runs for a time, with gifts for those who take part. */
export class Activity<T extends ToldActivity = ToldActivity> {
  progress = 0;
  tiers: readonly Tier[] = [];
  readonly claims = new ClaimBook();
  /** Its ranked list, as it was last asked for. */
  ranking: ActivityRanking | undefined;
  /** The own place on it, or that of the own alliance, from 1; 0 for none. */
  place = 0;
  /** It was over at midnight: its gifts rest until a list has shown it again, those of a new run too. */
  isOld = false;

  constructor(
    public told: T,
    private readonly family: Family<T>,
  ) {}

  /** Takes a gift, or says why it can't be taken. It flies from the node that showed it. */
  requestGet(gift = 0, from?: Node): Promise<void> {
    return this.family.claim(this, gift, from);
  }

  /** Brings the ranked list; false when it didn't come. */
  requestRank(isQuiet = false): Promise<boolean> {
    return this.family.rank(this, isQuiet);
  }

  /** Takes what the server tells. Gifts that were earned stay so, as long as the run is the same. */
  update(told: T, tiersOf: TierReader): void {
    if (told.start_time !== this.told.start_time || told.data_id !== this.told.data_id) {
      this.claims.clear();
      this.ranking = undefined;
      this.place = 0;
    }
    this.told = told;
    this.progress = told.progress ?? 0;
    this.tiers = tiersOf(told.data_id, told.start_day, told.ticket_id);
  }

  get id(): number {
    return this.told.id;
  }

  get info(): { name: string; description: string; description1: string; icon: string; icon_bg: string } {
    return infos.get(this.id) ?? { name: '', description: '', description1: '', icon: '', icon_bg: '' };
  }

  get startTime(): number {
    return this.told.start_time;
  }
  get endTime(): number {
    return this.told.start_time + this.told.duration;
  }
  /** When its gifts are gone. */
  get closeTime(): number {
    return this.endTime + (this.told.remain ?? 0);
  }

  /** What is done now counts. */
  get isAvailable(): boolean {
    return this.startTime <= clock.now() && clock.now() < this.endTime;
  }
  /** It runs, or its gifts can still be taken. */
  get isShow(): boolean {
    return this.startTime <= clock.now() && clock.now() < this.closeTime;
  }
  /** The moment that matters now: its end, or that of its gifts. */
  get nextTime(): number {
    return this.isAvailable ? this.endTime : this.closeTime;
  }

  /** Why a gift can't be taken, as a phrase. */
  obstacleTo(gift: number): string | undefined {
    if (!this.isShow || this.isOld) return 'activity_20';
    return this.claims.getState(gift) === ActivityRewardState.canGet ? undefined : 'activity_21';
  }

  /** How many gifts wait. */
  get reminderCnt(): number {
    return this.isShow && !this.isOld ? this.claims.count : 0;
  }
}
