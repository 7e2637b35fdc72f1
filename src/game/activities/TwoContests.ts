import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { Activity, type ActivityMessage } from './Activity';
import { showPrize } from './showPrize';
import { type TierReader, tierOfPlace } from './tiers';

/** The contest between players, and that between their alliances or servers. */
export const sides = ['personal', 'team'] as const;
export type Side = (typeof sides)[number];

interface SideSettings<T> {
  tiers: (message: T) => TierReader;
  progress: (message: T) => number;
  isTaken: (message: T) => boolean;
  /** Final place, from 1, if the event sends it. Players who join a team after the end haven't won with it. */
  won?: (message: T) => number;
  /** Phrase for the final place, `{rank}`. */
  congratulation: string;
  /** Loads the ranked list and the player's place. */
  rank: (contest: Activity, isQuiet: boolean) => Promise<boolean>;
}

export type TwoSettings<T> = Readonly<Record<Side, SideSettings<T>>> & {
  /** Requests the gift of a side: 0 for the personal one, 1 for the team's. */
  claim: (id: number, type: number) => Promise<{ rank: number; type: number } | undefined>;
};

/** Matches a reply to a side. The chief and the members of a team have gifts of different types, 1 and 2. */
export const isGiftOf =
  (side: number) =>
  ({ type }: { type: number }): boolean =>
    Math.min(1, type) === side;

type EventMessage = Omit<ActivityMessage, 'progress' | 'got_reward'>;

/** An event with two contests for each player: a personal one, and that of the alliance or server. */
export class TwoContests<T extends EventMessage> {
  readonly personal: Activity;
  readonly team: Activity;

  constructor(
    public message: T,
    private readonly settings: TwoSettings<T>,
  ) {
    const contestOf = (side: Side) =>
      new Activity(this.sideMessage(side, message), {
        claim: (contest) => this.claim(side, contest),
        rank: (contest, isQuiet) => this.rank(side, contest, isQuiet),
      });
    this.personal = contestOf('personal');
    this.team = contestOf('team');
    GameData.ActivityBaseProxy.add(this.personal);
    this.update(message);
  }

  get id(): number {
    return this.message.id;
  }

  get reminderCnt(): number {
    return this.personal.reminderCnt + this.team.reminderCnt;
  }

  private sideMessage(side: Side, message: T): ActivityMessage {
    return { ...message, progress: this.settings[side].progress(message) };
  }

  update(message: T): void {
    this.message = message;
    for (const side of sides) {
      this[side].update(this.sideMessage(side, message), this.settings[side].tiers(message));
      this[side].isOld = false;
      if (this.settings[side].isTaken(message)) this[side].claims.take(0);
    }
  }

  /** Handles the final place, from 1. */
  win(side: Side, place: number): void {
    this[side].place = place;
    this[side].claims.earn(0);
    hub.send('ActivityChange');
  }

  /**
   * Requests the final places in ended contests: the server doesn't repeat them for players who were offline.
   */
  settle(): void {
    // The player's role hasn't loaded yet, so there is no place to request.
    if (!GameData.UserProxy.userInfo.roleID) return;
    for (const side of sides) if (this[side].isUndecided) void this[side].requestRank(true);
  }

  /**
   * Loads the ranked list. After the end it also decides who has won, unless the event sends the final place.
   */
  private async rank(side: Side, contest: Activity, isQuiet: boolean): Promise<boolean> {
    const { rank, won } = this.settings[side];
    if (!(await rank(contest, isQuiet))) return false;
    const { isShow, isAvailable, tiers } = contest;
    if (!isAvailable) {
      const place = won?.(this.message) ?? contest.place;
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
    const { rank, type } = reply;
    showPrize(contest.tiers, rank, Math.max(0, type - 1), this.settings[side].congratulation);
  }
}
