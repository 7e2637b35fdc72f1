/*
 * Keeps the alliance contests and, for each contest, the member progress of the player's own
 * alliance. requestMembers only sends the question and hands back the answer; storing is left to
 * the message handler, which then sends ActivityChange so that open screens can redraw from
 * getMembers.
 */
import { ask } from '../../core/ask';
import { hub, on } from '../../core/hub';
import { GameData } from '../../core/services';
import { descending, sortBy } from '../../core/sort';
import { contestService } from '../../game/activities/contestService';
import type { LeagueRankActivityMemberProgress, Messages } from '../../net/protocol/messages';
import { clanTiers } from './tables';

declare module '../../core/services' {
  interface Services {
    ActivityClanProxy: ActivityClanProxy;
  }
}

export type Member = LeagueRankActivityMemberProgress;

/** Sorts by progress; equal ones by time. */
export const sortMembers = (members: readonly Member[]): Member[] =>
  sortBy(
    members,
    descending(({ progress }) => progress),
    ({ update_time }) => update_time,
  );

/** Contests between alliances. */
export class ActivityClanProxy extends contestService({
  family: 'LEAGUE_RANK_ACTIVITY',
  tiers: clanTiers,
  congratulation: 'activity_128',
  // The contestant is the alliance, not the player. As a function it reads the ID anew, so a
  // change of alliance takes effect.
  self: () => GameData.UserProxy.userInfo.guildID,
  hasWon: ({ message }) => message.reward_rank > 0,
}) {
  /** Progress of the members of the player's alliance, by contest. */
  private readonly members = new Map<number, Member[]>();

  protected override on = on({
    S2C_LEAGUE_RANK_ACTIVITY_MEMBER_PROGRESS: ({ id, league_id, member_progress }) => {
      // Answers about other alliances come as the same message when their members are looked up.
      // Without this check they would replace the player's own list.
      if (league_id !== GameData.UserProxy.userInfo.guildID) return;
      this.members.set(id, sortMembers(member_progress));
      hub.send('ActivityChange');
    },
  });

  /**
   * Gives an empty list until the first answer for this contest has been stored.
   */
  getMembers(id: number): readonly Member[] {
    return this.members.get(id) ?? [];
  }

  /** Loads the progress of an alliance's members in a contest. */
  requestMembers(
    id: number,
    league_id = GameData.UserProxy.userInfo.guildID,
  ): Promise<Messages['S2C_LEAGUE_RANK_ACTIVITY_MEMBER_PROGRESS'] | undefined> {
    return ask('C2S_LEAGUE_RANK_ACTIVITY_MEMBER_PROGRESS', { id, league_id });
  }
}
