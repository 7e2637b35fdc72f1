import { ask } from '../../core/ask';
import { pickRandom } from '../../core/chance';
import { clock } from '../../core/clock';
import { on } from '../../core/hub';
import { GameData, Service } from '../../core/services';
import type { GlobalRankObj, Messages } from '../../net/protocol/messages';
import { shouts, worshipRewards } from './tables';

declare module '../../core/services' {
  interface Services {
    RankingProxy: RankingProxy;
  }
}

export type Ranking = Messages['S2C_RANK_RET'];

/** Leaderboards of this server, then those of all servers. */
export const RankingType = {
  Fighting: 5,
  Chapter: 6,
  Intimacy: 7,
  WorldFighting: 8,
  Clan: 9,
  Hero: 10,
} as const;
export type RankingType = (typeof RankingType)[keyof typeof RankingType];

interface RankingRequest {
  /** First place to load, from 0. */
  from?: number;
  count?: number;
  /** The id whose own place to include: a role, an alliance or a server, depending on the ranking. */
  self?: number;
  isQuiet?: boolean;
}

const leaderboards: readonly number[] = [RankingType.Fighting, RankingType.Chapter, RankingType.Intimacy];

/** Loads rankings, caches the three leaderboards, and handles the worship of their leaders. */
export class RankingProxy extends Service {
  private readonly cached = new Map<number, Ranking>();
  /** Number of worships by leaderboard, and the time of the data. */
  private worships: { time: number; counts: Map<number, number> } | undefined;

  override readonly initialRequests = { C2S_RANK_DATA_REQ: {} };
  protected override on = on({
    MainSceneLoaded: () => {
      for (const type of Object.values(RankingType)) {
        void this.requestRanking(type, { count: 1, isQuiet: true });
      }
    },
    S2C_RANK_RET: (ranking) => {
      if (ranking.code === 0 && leaderboards.includes(ranking.rank_type)) {
        this.cached.set(ranking.rank_type, ranking);
      }
    },
    S2C_RANK_DATA_RET: ({ data }) => {
      const counts = Object.entries(data?.map_worship_count ?? {});
      this.worships = {
        time: data?.time ?? 0,
        counts: new Map(counts.map(([type, count]) => [Number(type), count])),
      };
    },
    S2C_RANK_WORSHIP_RET: ({ code, rank_type }) => {
      if (code !== 0 || !this.worships) return;
      if (!this.isOfToday) this.worships = { time: clock.now(), counts: new Map() };
      const { counts } = this.worships;
      counts.set(rank_type, (counts.get(rank_type) ?? 0) + 1);
    },
    NEW_DAY_COME: () => this.worships?.counts.clear(),
  });

  override start(): void {
    GameData.ReminderProxy.registerCommand(
      'Ranking',
      () => leaderboards.filter((type) => this.canWorship(type)).length,
      ['S2C_RANK_RET', 'S2C_RANK_DATA_RET', 'S2C_RANK_WORSHIP_RET', 'NEW_DAY_COME'],
    );
  }

  requestInfos(): void {
    this.refetch();
  }

  /** Loads a part of a ranking, and the player's place. Returns undefined on failure. */
  requestRanking(
    type: number,
    {
      from = 0,
      count = 100,
      self = GameData.UserProxy.userInfo.roleID,
      isQuiet = false,
    }: RankingRequest = {},
  ): Promise<Ranking | undefined> {
    const request = { begin_idx: from, count, rank_type: type, self_id: self };
    return ask('C2S_RANK_REQ', request, { isQuiet });
  }

  /** The cached leaderboard. */
  getRanking(type: number): Ranking | undefined {
    return this.cached.get(type);
  }

  /** The player's place, from 0; -1 means none. */
  getOwnGrade(type: number): number {
    return this.cached.get(type)?.self_rank ?? -1;
  }

  getOwnGradeData(type: number): GlobalRankObj | undefined {
    return this.cached.get(type)?.self_obj ?? undefined;
  }

  /** The item paid for worship. */
  get worshipReward(): number {
    return worshipRewards.all.at(-1)?.item ?? 0;
  }

  /** Returns the key of a random text. */
  getShout(type: number): string {
    const { shout1 = '', shout2 = '', shout3 = '' } = shouts.get(type - RankingType.Fighting + 1) ?? {};
    const said = [shout1, shout2, shout3].filter((shout) => shout && shout !== '0');
    return pickRandom(said) ?? '';
  }

  /** Once a day per leaderboard, unless it is empty. */
  canWorship(type: number): boolean {
    if (!this.worships || !this.cached.get(type)?.objs.length) return false;
    return !this.isOfToday || !this.worships.counts.get(type);
  }

  requestWorship(type: number): Promise<Messages['S2C_RANK_WORSHIP_RET'] | undefined> {
    return ask('C2S_RANK_WORSHIP_REQ', { rank_type: type });
  }

  private get isOfToday(): boolean {
    const { time = 0 } = this.worships ?? {};
    return time !== 0 && clock.deltaDay(0, time) < 1;
  }
}
