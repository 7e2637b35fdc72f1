/*
 * Keeps the contests between servers in one map and answers the screens' questions about them.
 * Messages from the server fill and update the map, and ActivityChange then tells listeners to
 * read it again. Each contest has a personal and a team side, and both load their ranking through
 * `rank`, which stores the first page and the own place on that side. `requestMore` extends the
 * personal ranking and so needs that first page, while `standingsOf` builds on the team ranking.
 * Rankings within one server go to the caller and are not stored here.
 */
import { ask } from '../../core/ask';
import { hub, on } from '../../core/hub';
import { GameData, Service } from '../../core/services';
import type { Activity } from '../../game/activities/Activity';
import { type Side, TwoContests, type TwoSettings } from '../../game/activities/TwoContests';
import type { Messages, MultiServerRankActivity, MultiServerRankObj } from '../../net/protocol/messages';
import { type ActivityServerType, innerRanking, playerTiers, serverTiers, typeOf } from './rules';

declare module '../../core/services' {
  interface Services {
    ActivityServerProxy: ActivityServerProxy;
  }
}

type ServerContest = TwoContests<MultiServerRankActivity>;
type Page = Messages['S2C_MULTI_SERVER_ACTIVITY_RANK_RET'];

/** A server with its score. */
export interface Standing {
  server: number;
  score: number;
}

/**
 * Also the test for a last page: a list whose length is not a multiple of this ended in a short
 * page, so requests and `held` checks must share the value.
 */
export const pageSize = 10;

/** Contests between servers. Players with a ticket score for their home server. */
export class ActivityServerProxy extends Service {
  readonly activitys = new Map<number, ServerContest>();

  override readonly initialRequests = { C2S_MULTI_SERVER_RANK_ACTIVITY_GET: {} };
  protected override on = on({
    UserLvInit: () => this.settle(),
    S2C_MULTI_SERVER_RANK_ACTIVITY_GET: ({ activity_list }) => {
      for (const message of activity_list) {
        // A known contest is updated in place, because `win` holds on to the object while it waits
        // for a ranking. Contests that the message leaves out stay in the map.
        const contest = this.activitys.get(message.id);
        if (contest) contest.update(message);
        else this.activitys.set(message.id, new TwoContests(message, this.contests));
      }
      // Runs once the whole list is stored and before the event, so listeners see settled
      // contests.
      this.settle();
      hub.send('ActivityChange');
    },
    S2C_MULTI_SERVER_RANK_ACTIVITY_PROGRESS: ({ id, progress }) => {
      const contest = this.activitys.get(id);
      if (contest) contest.personal.progress = progress;
      hub.send('ActivityChange');
    },
    S2C_MULTI_SERVER_RANK_PERSONAL: ({ id, rank }) => void this.win(id, 'personal', rank),
    S2C_MULTI_SERVER_RANK_SERVER: ({ id, rank }) => void this.win(id, 'team', rank),
  });

  requestInfos(): void {
    this.refetch();
  }

  /**
   * Initialised after `on`, which works because the handlers read it only when a message arrives.
   */
  private readonly contests: TwoSettings<MultiServerRankActivity> = {
    personal: {
      tiers: () => playerTiers,
      progress: ({ progress }) => progress,
      isTaken: (message) => message.got_personal_reward,
      congratulation: 'activity_52',
      rank: (contest, isQuiet) => this.rank(contest, 0, isQuiet),
    },
    team: {
      tiers: ({ server_ids }) => serverTiers(server_ids.length),
      // The message's progress belongs to the player; the team's score comes from its ranking
      // instead.
      progress: () => 0,
      isTaken: (message) => message.got_server_reward,
      congratulation: 'activity_53',
      rank: (contest, isQuiet) => this.rank(contest, 1, isQuiet),
    },
    claim: (id, type) =>
      ask(
        'C2S_MULTI_SERVER_RANK_ACTIVITY_GET_REWARD',
        { id, type },
        {
          // Reply types above 1 count as 1, so a reply of type 2 answers a claim of type 1.
          matches: (reply) => reply.id === id && Math.min(1, reply.type) === type,
          reload: () => this.requestInfos(),
        },
      ),
  };

  /** Refetches the rankings first, since they may be older than the end of the contest. */
  private async win(id: number, side: Side, place: number): Promise<void> {
    const contest = this.activitys.get(id);
    // The place comes from the message; the refetch only renews the ranking. With an unknown id
    // both steps are skipped.
    await contest?.[side].requestRank(true);
    contest?.win(side, place);
  }

  private settle(): void {
    for (const contest of this.activitys.values()) contest.settle();
  }

  getActivity(id: number): ServerContest | undefined {
    return this.activitys.get(id);
  }

  /** Contests of a type that are running or can still be claimed. */
  listed(type: ActivityServerType): ServerContest[] {
    return [...this.activitys.values()].filter(({ id, personal }) => typeOf(id) === type && personal.isShow);
  }

  hasTicket(id: number): boolean {
    const ticket = this.activitys.get(id)?.message.ticket_id ?? 0;
    return GameData.ItemProxy.getItemCount(ticket) > 0;
  }

  // Rankings

  private page(id: number, rank_type: 0 | 1, begin_idx: number, isQuiet: boolean): Promise<Page | undefined> {
    const { roleID } = GameData.UserProxy.userInfo;
    // Asking for as many rows as there are servers brings the whole team ranking in one page, for
    // example 4 rows for 4 servers. Players come in pages of `pageSize`.
    const servers = this.activitys.get(id)?.message.server_ids.length ?? 0;
    return ask(
      'C2S_MULTI_SERVER_ACTIVITY_RANK_REQ',
      {
        begin_idx,
        count: rank_type === 0 ? pageSize : servers,
        activity_id: id,
        rank_type,
        self_id: rank_type === 0 ? roleID : this.ownServer,
      },
      {
        isQuiet,
      },
    );
  }

  private async rank(contest: Activity, type: 0 | 1, isQuiet: boolean): Promise<boolean> {
    const page = await this.page(contest.id, type, 0, isQuiet);
    // Without an answer the earlier ranking and place stay as they were.
    if (!page) return false;
    contest.ranking = rankingOf(page);
    // `self_rank` counts from 0: 4 becomes place 5, and -1 would become 0, which the screens print
    // as no exact place.
    contest.place = page.self_rank + 1;
    hub.send('ActivityChange');
    return true;
  }

  /** Loads the next page of players. */
  async requestMore(id: number, held: number): Promise<void> {
    const contest = this.activitys.get(id)?.personal;
    const last = contest?.tiers.at(-1)?.limit ?? 0;
    // Stops without a first page, at the limit of the last reward tier, or after a short page: 20
    // held rows ask for more, 17 do not.
    if (!contest?.ranking || held >= last || held % pageSize !== 0) return;
    const page = await this.page(id, 0, held, true);
    // While the request ran, the ranking may have been reloaded or extended by another call.
    // Appending then would repeat or misplace rows, so the page is dropped.
    if (!page || contest.ranking.objs.length !== held) return;
    // Only the rows grow; the other fields keep the values of the first page.
    contest.ranking = { ...contest.ranking, objs: [...contest.ranking.objs, ...rankingOf(page).objs] };
    hub.send('ActivityChange');
  }

  /** Loads both rankings. */
  async requestRanks(id: number): Promise<boolean> {
    const contest = this.activitys.get(id);
    if (!contest) return false;
    // Both requests run side by side, and the result is true only if both succeed.
    const answers = await Promise.all([contest.team.requestRank(), contest.personal.requestRank()]);
    return answers.every(Boolean);
  }

  // Servers

  get ownServer(): number {
    return GameData.UserProxy.userInfo.serverID;
  }

  /** Servers by score. Those without a score come last. */
  standingsOf(id: number): Standing[] {
    const contest = this.activitys.get(id);
    // Keeps the order of the loaded ranking. Before it is loaded the list is empty, and every
    // server falls into `missing`.
    const ranked = (contest?.team.ranking?.objs ?? []).map(({ server_id, data: [score = 0] }) => ({
      server: server_id,
      score,
    }));
    // With servers 1, 2 and 3 and a ranking of 3 and 1, the result is 3, 1, 2, the last with score
    // 0.
    const missing = (contest?.message.server_ids ?? []).filter(
      (each) => !ranked.some(({ server }) => server === each),
    );
    return [...ranked, ...missing.map((server) => ({ server, score: 0 }))];
  }

  /** Loads the ranking of the players of one server. */
  async requestInner(id: number, server: number, from = 0): Promise<MultiServerRankObj[] | undefined> {
    const type = innerRanking(id);
    // Only pages after the first are requested quietly.
    const isQuiet = from > 0;
    if (server === this.ownServer) {
      const options = { from, count: pageSize, self: server, isQuiet };
      const reply = await GameData.RankingProxy.requestRanking(type, options);
      // The general ranking calls the level `lv`; renaming it gives callers the same rows from
      // both branches.
      return reply?.objs.map(({ lv, ...each }) => ({ ...each, lev: lv }));
    }
    const reply = await ask(
      'C2S_GET_OTHER_SERVER_RANK_REQ',
      { begin_idx: from, count: pageSize, rank_type: type, server_id: server },
      {
        isQuiet,
      },
    );
    return reply?.objs;
  }
}

/** Converts a page to the format of other rankings. */
const rankingOf = (page: Page) => ({
  code: page.code,
  begin_idx: page.begin_idx,
  count: page.count,
  rank_type: page.rank_type,
  self_rank: page.self_rank,
  self_obj: page.self_obj && rowOf(page.self_obj),
  objs: page.objs.map(rowOf),
});

/**
 * The reverse of the renaming in `requestInner`: contest rows get `lv` and fixed values for the
 * fields they lack, so lists made for general rankings can show them.
 */
const rowOf = ({ lev, ...each }: MultiServerRankObj) => ({ ...each, lv: lev, rank_type: 0, str_data: [] });
