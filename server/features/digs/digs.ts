/*
 * Runs the timed dig events as two contests over the same run, one between persons and one between
 * alliances, and connects them to shops, rankings, requests and bots. While a run is open, a
 * player buys tools and uses them; each use adds to the scores in digUp and hands out points and a
 * find. After the run is over, the same scores decide the places, and a prize can be claimed once
 * for each contest. The run carries the shared state: scores, alliance totals and the claims
 * already made.
 */
import {
  digIds,
  digTiers,
  pointsOf,
  prizeShop,
  prizesOf,
  rankingsOf,
  soldAtMall,
  soldOnSpot,
  toolShop,
  toolsOf,
} from '../../../src/features/digs/rules';
import type { Tool } from '../../../src/features/digs/tables';
import { forGroups, tierOfPlace } from '../../../src/game/activities/tiers';
import { itemInfo } from '../../../src/game/items';
import { type Goods, ShopType } from '../../../src/game/shop';
import {
  isClosed,
  isOver,
  isRunning,
  keepTeams,
  notEarned,
  openRun,
  prizeOf,
  progressOf,
  type Run,
  standings,
  type TimedFamily,
  timedFamily,
} from '../../activities';
import type { Player } from '../../player';
import { codes, refuse } from '../../refusal';
import type { World } from '../../world';
import { digUp, historyOf, letBotDig } from './finds';

const family = 'WABAOZANG_ACTIVITY';

/**
 * The contests have no rounds of their own. They only tell helpers such as prizeOf and standings
 * which tiers and which kind of place to apply to a run of `events`.
 */
const contest = (wins: 'place' | 'alliancePlace', ...groups: number[]): TimedFamily => ({
  family,
  tiers: forGroups(digTiers, ...groups),
  wins,
  rounds: [],
});
/** Claims refer to them by index. */
const contests = [contest('place', 0), contest('alliancePlace', 1, 2)] as const;
const [alone, together] = contests;

const events: TimedFamily = {
  family,
  tiers: digTiers,
  wins: 'place',
  hasOneSet: true,
  rounds: [{ ids: digIds, days: 5, claimDays: 2, every: 14 }],
  // Before the end of the run there is no prize, so the league fields hold 0 and -1. The type is
  // shifted by one to keep 0 free for "none", and the rank counts from zero: a prize of type 0 for
  // place 3 is sent as type 1 and rank 2.
  extraFields(run, player) {
    const { person, world, rid } = player;
    const taken = run.taken.get(rid) ?? [];
    const prize = isOver(run, world.now) ? prizeOf(run, together, person, world) : undefined;
    return {
      personal_progress: progressOf(run, alone, player),
      got_personal_reward: taken.includes(0),
      league_progress: progressOf(run, together, player),
      got_league_reward: taken.includes(1),
      league_reward_type: prize ? prize.type + 1 : 0,
      league_reward_rank: prize ? prize.place - 1 : -1,
    };
  },
  end(run, world) {
    keepTeams(run, world);
    const { id } = run;
    for (const { person, push } of world.players.values()) {
      // The result keeps the order of `contests`, so the personal prize comes first. A player who
      // won in both contests gets both messages.
      const [own, shared] = contests.map((each) => prizeOf(run, each, person, world));
      if (own) push('S2C_WABAOZANG_ACTIVITY_PERSONAL_END', { id, rank: own.place - 1 });
      if (shared) push('S2C_WABAOZANG_ACTIVITY_LEAGUE_END', { id, rank: shared.place - 1 });
    }
  },
};

const runOf = (id: number, { shared }: World): Run | undefined => shared.runs.get(id);
/**
 * Unlike runOf, which returns a run in whatever phase it is, this one returns only a run that is
 * open for digging.
 */
const digOf = (id: number, { world }: Player): Run | undefined => {
  const run = runOf(id, world);
  return run && isRunning(run, world.now) ? run : undefined;
};

/** Returns a function that limits goods to what the player can still store. */
const limitToStorage =
  (player: Player, shop: number, tools: readonly Tool[]) =>
  (goods: Goods): Goods => {
    // Tools without a storage limit, or with a limit of 0, and goods that are no tools pass
    // unchanged.
    const storage = tools.find(({ item_id }) => item_id === goods.id)?.limit_storage;
    if (!storage) return goods;
    // The limit of goods includes what was bought before, so past purchases are added to the free
    // room. With a storage of 10, 4 tools held and 7 bought, the room is 6 and the limit at most
    // 13, which leaves 6 more purchases.
    const bought = player.state.bought.get(shop)?.get(goods.id) ?? 0;
    const room = Math.max(0, storage - player.count(goods.id));
    return { ...goods, limit: Math.min(goods.limit, bought + room) };
  };

const shops = Object.fromEntries(
  digIds.flatMap((id) => [
    [
      toolShop(id),
      (player: Player) =>
        digOf(id, player) ? soldOnSpot(id).map(limitToStorage(player, toolShop(id), toolsOf(id))) : [],
    ],
    [
      prizeShop(id),
      (player: Player) => {
        // This shop opens with the start of the run and doesn't ask whether it is still running,
        // so it outlasts the tool shop for as long as the run is kept.
        const run = runOf(id, player.world);
        const isOpen = run && run.startsAt <= player.world.now;
        return isOpen ? prizesOf(id).map(limitToStorage(player, prizeShop(id), toolsOf(id))) : [];
      },
    ],
  ]),
);

export default timedFamily(events, {
  shops: {
    ...shops,
    [ShopType.CommonShop]: (player) => digIds.flatMap((id) => (digOf(id, player) ? soldAtMall(id) : [])),
  },
  rankings: Object.fromEntries(
    digIds.flatMap((id) =>
      (['personal', 'team'] as const).map((side) => [
        rankingsOf(id)[side],
        (world: World, serverId: number) => {
          const run = runOf(id, world);
          return run ? standings(run, side === 'personal' ? 'place' : 'alliancePlace', world, serverId) : [];
        },
      ]),
    ),
  ),
  playBot: letBotDig,
  handlers: {
    C2S_WABAOZANG_ACTIVITY_USE_ITEM(player, { id, item_id }) {
      // Tool and run are checked before anything is paid, and the tool is paid before digUp
      // changes the scores. If paying throws, the run stays as it was.
      const run = digOf(id, player) ?? refuse(isClosed);
      const tool = toolsOf(id).find((each) => each.item_id === item_id) ?? refuse(codes.wrongAmount);
      player.pay(itemInfo(item_id, 1));
      const find = digUp(run, player.person, tool, player.world, player.world.random);
      // The player receives as many points as digUp has just added to the score.
      player.give(itemInfo(pointsOf(id), tool.integral), itemInfo(find.item_id, find.number));
      return { id, item_id, reward_item_id: find.item_id, reward_item_num: find.number };
    },

    C2S_WABAOZANG_ACTIVITY_GET_REWARD(player, { id, type }) {
      const { world, person, rid } = player;
      const run = openRun(events, player, id);
      // A type other than 0 means the alliance contest. The index selects the contest and is also
      // what `taken` stores.
      const which = type === 0 ? 0 : 1;
      const taken = run.taken.get(rid) ?? [];
      const prize = isOver(run, world.now) ? prizeOf(run, contests[which], person, world) : undefined;
      if (!prize || taken.includes(which)) return refuse(notEarned);
      // The claim is noted as a new list, and a second request for the same contest is then
      // refused. The claim for the other contest stays possible.
      run.taken.set(rid, [...taken, which]);
      const tier = tierOfPlace(contests[which].tiers(run.set, run.startDay), prize.place);
      // Each tier holds several sets of gifts, and the type of the prize selects one. Without a
      // matching tier or set nothing is given, but the claim still counts.
      player.give(...(tier?.gifts[prize.type] ?? []));
      return { id, rank: prize.place, type: which === 0 ? 0 : prize.type + 1 };
    },

    C2S_WABAOZANG_ACTIVITY_GET_HISTORY: ({ world }, { id }) => ({ id, history: historyOf(runOf(id, world)) }),
  },
});
