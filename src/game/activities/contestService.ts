import type { Handlers } from '../../core/events';
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import type { Messages } from '../../net/protocol/messages';
import type { Activity } from './Activity';
import { ActivityRewardState } from './ClaimBook';
import { tierOfPlace } from './tiers';
import { type TimedSettings, timedService } from './timedService';

type ContestFamily = 'PERSONAL_RANK_ACTIVITY' | 'LEAGUE_RANK_ACTIVITY';
type Contest<F extends ContestFamily> = Activity<Messages[`S2C_${F}_GET`]['activity_list'][number]>;

interface ContestSettings<F extends ContestFamily>
  extends Pick<TimedSettings<F>, 'family' | 'tiers' | 'self'> {
  /** Says which place was reached: {rank}. */
  congratulation: string;
  /** Whether something was won, when the contest is over. */
  hasWon: (contest: Contest<F>) => boolean;
}

/** The service of contests: whoever is placed at the end takes one gift. */
export function contestService<F extends ContestFamily>({
  congratulation,
  hasWon,
  ...settings
}: ContestSettings<F>) {
  const Timed = timedService<ContestFamily>({
    ...(settings as unknown as TimedSettings<ContestFamily>),
    celebrate({ tiers }, reply) {
      const { rank, type = 0 } = reply as { rank: number; type?: number };
      const tier = tierOfPlace(tiers, rank) ?? tiers.at(-1);
      const rewards = tier?.gifts[type] ?? [];
      // A title may be among them.
      GameData.TitleProxy.requestInfos();
      ports.open('UI_ActivityGetReward', { rewards, desc: congratulation, values: { rank } });
    },
  });

  return class ContestService extends Timed {
    override start(): void {
      super.start();
      const handlers = {
        UserLvInit: () => this.settle(),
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
      this.settle();
    }

    /** Who comes back after the end must be told the place anew. */
    private settle(): void {
      // Nobody has a place before his name is known.
      if (!GameData.UserProxy.userInfo.roleID) return;
      for (const contest of this.listed) {
        const isOpen = contest.claims.getState(0) === ActivityRewardState.inProcess;
        if (!contest.isAvailable && isOpen) void this.settleOne(contest);
      }
    }

    private async settleOne(contest: InstanceType<typeof Timed>['listed'][number]): Promise<void> {
      if (!(await contest.requestRank(true))) return;
      if (hasWon(contest as unknown as Contest<F>)) contest.claims.earn(0);
      hub.send('ActivityChange');
    }
  };
}
