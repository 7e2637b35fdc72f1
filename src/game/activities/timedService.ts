import { ask } from '../../core/ask';
import type { Handlers } from '../../core/events';
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import type { Node } from '../../engine/node';
import type { Messages, Replies, RequestName, Sendable } from '../../net/protocol/messages';
import { Activity, type ActivityMessage } from './Activity';
import { askRanking } from './askRanking';
import { rankTypes } from './rankTypes';
import type { TierReader } from './tiers';

/** Activity families that name their messages alike: `C2S_<family>_GET`, `..._GET_REWARD`, `..._PROGRESS`. */
export type ActivityFamily = {
  [N in keyof Messages]: N extends `S2C_${infer F}_GET`
    ? Messages[N] extends { activity_list: ActivityMessage[] }
      ? F
      : never
    : never;
}[keyof Messages];

type FamilyMessage<F extends ActivityFamily> = Messages[`S2C_${F}_GET`] extends { activity_list: (infer T)[] }
  ? T & ActivityMessage
  : never;
type Claimed<F extends ActivityFamily> = Messages[`S2C_${F}_GET_REWARD` & keyof Messages];

export interface TimedSettings<F extends ActivityFamily> {
  family: F;
  tiers: TierReader;
  /** Request field that identifies a gift by its threshold. Undefined if there is only one gift. */
  claimBy?: 'progress' | 'type';
  /** Returns the claimed gifts, if `got_reward` doesn't contain them. */
  taken?: (message: FamilyMessage<F>) => readonly number[];
  /** Shows a claimed gift. By default its items fly up. */
  celebrate?: (activity: Activity<FamilyMessage<F>>, reply: Claimed<F>) => void;
  /** The id whose place to request, if not the player's. */
  self?: () => number;
  /** Gifts are renewed every day, so the list is requested at midnight. */
  isDaily?: boolean;
}

const claimedGifts = ({ got_reward = [] }: ActivityMessage): readonly number[] =>
  typeof got_reward === 'boolean' ? (got_reward ? [0] : []) : got_reward;

/**
 * Creates the base class for the service of an activity family: `class TimeRewardProxy extends timedService({
 * family: 'PERSONAL_REWARD_ACTIVITY', tiers, claimBy: 'progress' }) {}`.
 */
export function timedService<F extends ActivityFamily>(settings: TimedSettings<F>) {
  const { family, tiers, claimBy, taken = claimedGifts, celebrate, self, isDaily } = settings;
  type Own = Activity<FamilyMessage<F>>;

  return class TimedService extends Service {
    override readonly initialRequests = { [`C2S_${family}_GET`]: {} };
    readonly activities = new Map<number, Own>();

    override start(): void {
      const handlers = {
        ...(isDaily && { NEW_DAY_COME: () => this.resetClaims() }),
        [`S2C_${family}_GET`]: ({ activity_list }: { activity_list: FamilyMessage<F>[] }) =>
          this.list(activity_list),
        [`S2C_${family}_PROGRESS`]: ({ id, progress = 0 }: ActivityMessage) => {
          const activity = this.activities.get(id);
          if (activity?.isAvailable) this.advance(activity, progress);
        },
      };
      hub.onAll(handlers as Handlers, this.scope, 'service');
    }

    requestInfos(): void {
      this.refetch();
    }

    /** Today's gifts may be the same as yesterday's, and can be claimed again. */
    private resetClaims(): void {
      for (const { claims } of this.activities.values()) claims.clear();
      this.requestInfos();
    }

    getActivity(id: number): Own | undefined {
      return this.activities.get(id);
    }

    /** Activities that are running, or whose gifts can still be claimed. */
    get listed(): Own[] {
      return [...this.activities.values()].filter(({ isShow }) => isShow);
    }

    /** Number of gifts that can be claimed now. */
    get reminderCnt(): number {
      return this.listed.reduce((sum, { reminderCnt }) => sum + reminderCnt, 0);
    }

    list(all: readonly FamilyMessage<F>[]): void {
      for (const message of all) {
        const activity: Own = this.activities.get(message.id) ?? new Activity(message, this);
        this.activities.set(message.id, activity);
        GameData.ActivityBaseProxy.add(activity);
        activity.update(message, tiers);
        // On a device whose clock is fast, the first request of the day came too early: only the latest reply
        // counts.
        if (isDaily) activity.claims.clear();
        for (const gift of taken(message)) activity.claims.take(gift);
        this.advance(activity, message.progress ?? 0);
      }
      hub.send('ActivityChange');
    }

    private advance(activity: Own, progress: number): void {
      activity.progress = progress;
      if (claimBy === 'progress') {
        for (const { limit } of activity.tiers) if (limit <= progress) activity.claims.earn(limit);
      }
      hub.send('ActivityChange');
    }

    rank(activity: Own, isQuiet: boolean): Promise<boolean> {
      return askRanking(activity, rankTypes.get(activity.id) ?? -1, isQuiet, self?.());
    }

    async claim(activity: Own, gift: number, from?: Node): Promise<void> {
      const obstacle = activity.obstacleTo(gift);
      if (obstacle) return ports.toast(obstacle);
      const { claims, id } = activity;
      const { page } = claims;
      const items = activity.tiers.find(({ limit }) => limit === gift)?.gifts[0] ?? [];
      type Claim = 'C2S_PERSONAL_REWARD_ACTIVITY_GET_REWARD';
      const reply = await ask(
        `C2S_${family}_GET_REWARD` as Claim & RequestName & keyof Replies,
        { id, ...(claimBy && { [claimBy]: gift }) } as Sendable<Claim>,
        { reload: () => this.requestInfos() },
      );
      if (!reply) return;
      if (claims.page === page) claims.take(gift);
      else this.requestInfos();
      hub.send('ActivityChange');
      if (celebrate) celebrate(activity, reply as unknown as Claimed<F>);
      else ports.flyItems(items, from?.isValid ? from : undefined);
    }
  };
}
