import type { Handlers } from '../../core/events';
import { hub } from '../../core/hub';
import { GameData } from '../../core/services';
import type { Messages } from '../../net/protocol/messages';
import type { Activity } from './Activity';
import { showPrize } from './showPrize';
import { type TimedSettings, timedService } from './timedService';

type ContestFamily = 'PERSONAL_RANK_ACTIVITY' | 'LEAGUE_RANK_ACTIVITY';
type Contest<F extends ContestFamily> = Activity<Messages[`S2C_${F}_GET`]['activity_list'][number]>;

interface ContestSettings<F extends ContestFamily>
  extends Pick<TimedSettings<F>, 'family' | 'tiers' | 'self'> {
  /** Phrase for the final place, `{rank}`. */
  congratulation: string;
  /** Whether the player has won a gift, once the contest has ended. */
  hasWon: (contest: Contest<F>) => boolean;
}

/** Creates the base class for a service of contests: at the end, ranked players can claim one gift. */
export function contestService<F extends ContestFamily>({
  congratulation,
  hasWon,
  ...settings
}: ContestSettings<F>) {
  const Timed = timedService<ContestFamily>({
    ...(settings as unknown as TimedSettings<ContestFamily>),
    celebrate({ tiers }, reply) {
      const { rank, type = 0 } = reply as { rank: number; type?: number };
      showPrize(tiers, rank, type, congratulation);
    },
  });

  return class ContestService extends Timed {
    override start(): void {
      super.start();
      const handlers = {
        UserLvInit: () => this.requestFinalRanks(),
        [`S2C_${settings.family}_END`]: ({ id, rank }: { id: number; rank: number }) => {
          const contest = this.activities.get(id);
          if (!contest) return;
          contest.place = rank;
          contest.claims.earn(0);
          hub.send('ActivityChange');
        },
      };
      hub.onAll(handlers as Handlers, this.scope, 'service');
    }

    override list(all: Parameters<InstanceType<typeof Timed>['list']>[0]): void {
      super.list(all);
      this.requestFinalRanks();
    }

    /**
     * Requests the final places in ended contests: the server doesn't repeat them for players who were
     * offline.
     */
    private requestFinalRanks(): void {
      // The player's role hasn't loaded yet, so there is no place to request.
      if (!GameData.UserProxy.userInfo.roleID) return;
      for (const contest of this.listed) if (contest.isUndecided) void this.requestFinalRank(contest);
    }

    private async requestFinalRank(contest: InstanceType<typeof Timed>['listed'][number]): Promise<void> {
      if (!(await contest.requestRank(true))) return;
      if (hasWon(contest as unknown as Contest<F>)) contest.claims.earn(0);
      hub.send('ActivityChange');
    }
  };
}
