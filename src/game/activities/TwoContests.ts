import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { Activity, type ToldActivity } from './Activity';
import { ActivityRewardState } from './ClaimBook';
import { type TierReader, tierOfPlace } from './tiers';

/** The player's own contest, and that of his alliance or server. */
export const sides = ['personal', 'team'] as const;
export type Side = (typeof sides)[number];

interface SideSettings<T> {
  tiers: (told: T) => TierReader;
  progress: (told: T) => number;
  isTaken: (told: T) => boolean;
  /** The place at the end, from 1, where the event tells it: who joins a team later hasn't won with it. */
  won?: (told: T) => number;
  /** Says which place was reached: {rank}. */
  congratulation: string;
  /** Brings the ranked list, and the own place. */
  rank: (contest: Activity, isQuiet: boolean) => Promise<boolean>;
}

export type TwoSettings<T> = Readonly<Record<Side, SideSettings<T>>> & {
  /** Asks for the gift of a side: 0 for the own one, 1 for the team's. */
  claim: (id: number, type: number) => Promise<{ rank: number; type: number } | undefined>;
};

/** Whether an answer brings the gift of this side: the chief of a team has one kind, its members another. */
export const isGiftOf =
  (side: number) =>
  ({ type }: { type: number }): boolean =>
    Math.min(1, type) === side;

type Told = Omit<ToldActivity, 'progress' | 'got_reward'>;

/** An event at which everybody competes twice: alone, and with his alliance or server. */
export class TwoContests<T extends Told> {
  readonly personal: Activity;
  readonly team: Activity;

  constructor(
    public told: T,
    private readonly settings: TwoSettings<T>,
  ) {
    const contestOf = (side: Side) =>
      new Activity(this.toldOf(side, told), {
        claim: (contest) => this.claim(side, contest),
        rank: (contest, isQuiet) => this.rank(side, contest, isQuiet),
      });
    this.personal = contestOf('personal');
    this.team = contestOf('team');
    GameData.ActivityBaseProxy.add(this.personal);
    this.update(told);
  }

  get id(): number {
    return this.told.id;
  }

  get reminderCnt(): number {
    return this.personal.reminderCnt + this.team.reminderCnt;
  }

  private toldOf(side: Side, told: T): ToldActivity {
    return { ...told, progress: this.settings[side].progress(told) };
  }

  update(told: T): void {
    this.told = told;
    for (const side of sides) {
      this[side].update(this.toldOf(side, told), this.settings[side].tiers(told));
      this[side].isOld = false;
      if (this.settings[side].isTaken(told)) this[side].claims.take(0);
    }
  }

  /** The server tells the place at the end, from 1. */
  win(side: Side, place: number): void {
    this[side].place = place;
    this[side].claims.earn(0);
    hub.send('ActivityChange');
  }

  /** Who comes back after the end must be told the places anew. */
  settle(): void {
    // Nobody has a place before his name is known.
    if (!GameData.UserProxy.userInfo.roleID) return;
    for (const side of sides) {
      const { isShow, isAvailable, claims } = this[side];
      const isOpen = claims.getState(0) === ActivityRewardState.inProcess;
      if (isShow && !isAvailable && isOpen) void this[side].requestRank(true);
    }
  }

  /** What is told after the end decides what is won: by the event, or else by the list. */
  private async rank(side: Side, contest: Activity, isQuiet: boolean): Promise<boolean> {
    const { rank, won } = this.settings[side];
    if (!(await rank(contest, isQuiet))) return false;
    const { isShow, isAvailable, tiers } = contest;
    if (!isAvailable) {
      const place = won?.(this.told) ?? contest.place;
      contest.place = place || contest.place;
      if (isShow && place > 0 && tierOfPlace(tiers, place)) contest.claims.earn(0);
    }
    hub.send('ActivityChange');
    return true;
  }

  private async claim(side: Side, contest: Activity): Promise<void> {
    const obstacle = contest.obstacleTo(0);
    if (obstacle) return ports.toast(obstacle);
    const reply = await this.settings.claim(this.id, sides.indexOf(side));
    if (!reply) return;
    contest.claims.take(0);
    hub.send('ActivityChange');
    // A title may be among them.
    GameData.TitleProxy.requestInfos();
    const { rank, type } = reply;
    const tier = tierOfPlace(contest.tiers, rank) ?? contest.tiers.at(-1);
    const rewards = tier?.gifts[Math.max(0, type - 1)] ?? [];
    ports.open('UI_ActivityGetReward', {
      rewards,
      desc: this.settings[side].congratulation,
      values: { rank },
    });
  }
}
