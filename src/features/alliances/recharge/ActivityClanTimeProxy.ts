/*
 * Keeps the client's state of the alliance recharge event: the event itself, the alliance it was
 * last loaded for, and the members who have paid. Server messages fill `payers`, and a change of
 * alliance or a new run empties it. Replies that contradict the known membership make the alliance
 * proxy resync, so that an expulsion comes to light here too. Screens read `event`, `members` and
 * `hasNews`, and call `requestMembers` for a fresh list.
 */
import { ask } from '../../../core/ask';
import { clock } from '../../../core/clock';
import { hub, on } from '../../../core/hub';
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { descending, sortBy } from '../../../core/sort';
import { storage } from '../../../core/storage';
import type { Activity } from '../../../game/activities/Activity';
import { ActivityRewardState } from '../../../game/activities/ClaimBook';
import { timedService } from '../../../game/activities/timedService';
import type {
  LeagueRewardActivity,
  LeagueRewardActivityMemberProgress,
} from '../../../net/protocol/messages';
import { rechargeTiers } from '../tables';

declare module '../../../core/services' {
  interface Services {
    ActivityClanTimeProxy: ActivityClanTimeProxy;
  }
}

export type Payer = LeagueRewardActivityMemberProgress;

/** An event with gifts for all members, unlocked by the number of members who top up. */
export class ActivityClanTimeProxy extends timedService({
  family: 'LEAGUE_REWARD_ACTIVITY',
  tiers: rechargeTiers,
  claimBy: 'progress',
  celebrate({ tiers }, { progress }) {
    // The gifts may include a title.
    GameData.TitleProxy.requestInfos();
    // `progress` is the claimed tier's `limit`, not the current number of payers. Without a
    // matching tier the reward list is empty.
    const rewards = tiers.find(({ limit }) => limit === progress)?.gifts[0] ?? [];
    ports.open('UI_ActivityGetReward', { rewards, desc: 'activityclan_18', values: [progress] });
  },
}) {
  private clanID = 0;
  private readonly payers = new Map<number, Payer>();

  protected override on = on({
    ClanChange: () => {
      // The signal can arrive while the alliance is still the same; the payers are then kept.
      if (this.clanID === GameData.ClanProxy.clanID) return;
      this.clanID = GameData.ClanProxy.clanID;
      this.payers.clear();
      if (this.event) this.requestInfos();
    },
    S2C_LEAGUE_REWARD_ACTIVITY_PROGRESS: ({ id, extra, member_progress }) => {
      const event = this.getActivity(id);
      if (!event?.isAvailable) return;
      // Merges `extra` into a new message object, so the other fields of the event's message stay
      // as they were.
      event.message = { ...event.message, extra };
      // Keyed by player, so a member who pays again replaces the old entry and isn't listed twice.
      if (member_progress) this.payers.set(member_progress.rid, member_progress);
    },
    // The refusal may mean that the membership has ended.
    S2C_LEAGUE_REWARD_ACTIVITY_GET_REWARD: ({ code }) => {
      if (code !== 0 && this.clanID !== 0) void GameData.ClanProxy.resync(true);
    },
    S2C_LEAGUE_REWARD_ACTIVITY_MEMBER_PROGRESS: ({ id, league_id, member_progress }) => {
      // The player may change alliance while a request is under way. A late answer for the former
      // alliance would otherwise mix its payers into the new list.
      if (id !== this.event?.id || league_id !== this.clanID) return;
      // Progress above 0 means that somebody has paid, so an empty list contradicts it and
      // suggests that the server no longer counts the player as a member.
      if (member_progress.length === 0 && this.event.progress > 0) void GameData.ClanProxy.resync(true);
      for (const payer of member_progress) this.payers.set(payer.rid, payer);
      hub.send('ActivityChange');
    },
  });

  /**
   * Takes the first activity of the family, so at most one event is handled. Undefined while none
   * is listed.
   */
  get event(): Activity<LeagueRewardActivity> | undefined {
    return [...this.activities.values()][0];
  }

  /** Members who have topped up, latest first. */
  get members(): Payer[] {
    return sortBy(
      [...this.payers.values()],
      descending(({ update_time }) => update_time),
    );
  }

  /** Whether gifts can be claimed, or tiers are unfinished and the player hasn't looked today. */
  get hasNews(): boolean {
    const { event } = this;
    if (!event?.isShow) return false;
    // The reward screen stores this time when it loads. 0 stands for never opened, which counts as
    // not seen.
    const openedAt = storage.ofRole.get('ActivityClanTimeRewardOpenTime', 0);
    const isSeen = openedAt !== 0 && clock.deltaDay(0, openedAt) === 0;
    const isUnfinished = event.tiers.some(
      ({ limit }) => event.claims.getState(limit) === ActivityRewardState.inProcess,
    );
    return event.reminderCnt > 0 || (!isSeen && isUnfinished);
  }

  /** Claims depend on the player's current alliance, and a new run starts without payers. */
  override list(all: readonly LeagueRewardActivity[]): void {
    for (const { id, start_time } of all) {
      const event = this.getActivity(id);
      // Runs for each known event, even within the same run, and before `super.list` takes in the
      // new data.
      event?.claims.lose();
      // A known event with another start time is a new run under the same id. Only then are the
      // payers of the last run dropped.
      if (!event || event.startTime === start_time) continue;
      event.isOld = false;
      this.payers.clear();
    }
    super.list(all);
  }

  requestMembers(): void {
    const { event, clanID } = this;
    // An alliance id of 0 means no alliance, so there is nobody to ask about.
    if (!event || clanID === 0) return;
    const { id } = event;
    void ask('C2S_LEAGUE_REWARD_ACTIVITY_MEMBER_PROGRESS', { id, league_id: clanID });
  }
}
