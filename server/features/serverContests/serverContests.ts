/*
 * Runs contests between servers and ranks them twice: player against player, and server against
 * server. Both lists are built from the standings of each server in the arena, which is a pair of
 * servers for duels and otherwise all of them. `prizeOf` turns a list into a place with gifts, and
 * serves both the notices at the end of a run and the claims, so the two follow the same
 * calculation. Claims are remembered per player in `run.taken`, where 0 stands for the personal
 * reward and 1 for the server's.
 */
import {
  duels,
  greatContests,
  innerRanking,
  playerTiers,
  serverTiers,
} from '../../../src/features/serverContests/rules';
import { type TierReader, tierOfPlace } from '../../../src/game/activities/tiers';
import {
  isOver,
  measures,
  notEarned,
  openRun,
  type Run,
  standings,
  type TimedFamily,
  timedFamily,
} from '../../activities';
import type { Person } from '../../people';
import type { Player } from '../../player';
import { seedOf } from '../../random';
import { byPlace, type Ranked } from '../../rankings';
import { refuse } from '../../refusal';
import { servers } from '../../servers';
import type { World } from '../../world';

/** One in this many bots has a ticket. */
const ticketShare = 3;
/** Maximum number of rows per request. */
const maxRows = 100;

const ticketOf = ({ id }: Run): number => measures.get(id)?.ticket ?? 0;

/**
 * Someone found in `world.players` needs the ticket item itself. Anyone else is decided by a seed
 * made from the `rid`, so the answer stays the same on each call.
 */
function holdsTicket({ rid }: Person, run: Run, world: World): boolean {
  const player = world.players.get(rid);
  return player ? player.count(ticketOf(run)) > 0 : (seedOf('ticket', rid) >>> 0) % ticketShare === 0;
}

/** The competing servers, including the own one: two neighbors or all. */
function arenaOf({ id }: Run, serverId: number): number[] {
  const all = servers.map(({ ServId }) => ServId as number);
  if (!duels.includes(id)) return all;
  // Clearing the lowest bit gives the first position of the pair: positions 2 and 3 both give 2,
  // so both servers see the same arena. An unknown server gives -2, and `slice(-2, 0)` is empty.
  const at = all.indexOf(serverId) & ~1;
  return all.slice(at, at + 2);
}

/**
 * Sorted again, because joining the lists of several servers leaves them ordered only within each
 * server.
 */
const people = (run: Run, serverId: number, world: World): Ranked[] =>
  arenaOf(run, serverId)
    .flatMap((each) => standings(run, 'place', world, each))
    .sort(byPlace);

/** Includes servers without any score. */
const contenders = (run: Run, serverId: number, world: World): Ranked[] =>
  arenaOf(run, serverId)
    .map((id): Ranked => {
      const own = standings(run, 'place', world, id);
      const value = own.reduce((sum, each) => sum + each.value, 0);
      // The latest `since` of the server's players. The leading 0 keeps `Math.max` from returning
      // -Infinity for a server without scores.
      const since = Math.max(0, ...own.map((each) => each.since));
      // A server poses as a ranked person with its own id, so that `prizeOf` and `rowOf` work on
      // both lists.
      return { who: { id, name: '', lv: 0, server_id: id }, value, since };
    })
    .sort(byPlace);

/** By `rank_type`. */
const lists = [people, contenders] as const;

function prizeOf(run: Run, which: 0 | 1, { rid, serverId }: Person, world: World) {
  const own = which === 0 ? rid : serverId;
  // Places start at 1. Someone who is not in the list gets -1 + 1 = 0, and therefore no tier and
  // no prize.
  const place = lists[which](run, serverId, world).findIndex(({ who }) => who.id === own) + 1;
  const tiers: TierReader = which === 0 ? playerTiers : serverTiers(arenaOf(run, serverId).length);
  const tier = place > 0 ? tierOfPlace(tiers(run.set, 0, ticketOf(run)), place) : undefined;
  // A tier without gifts still gives a prize with an empty list, so its place is announced and can
  // be claimed.
  return tier && { place, gifts: tier.gifts[0] ?? [] };
}

const family = 'MULTI_SERVER_RANK_ACTIVITY';
const days = { days: 3, claimDays: 2, every: 14 };

const contests: TimedFamily = {
  family,
  tiers: playerTiers,
  wins: 'place',
  rounds: [
    { ids: duels, ...days, from: 3 },
    { ids: greatContests, ...days, from: 10 },
  ],
  admits: holdsTicket,
  extraFields(run, { person, rid }) {
    const taken = run.taken.get(rid) ?? [];
    return {
      server_ids: arenaOf(run, person.serverId),
      got_personal_reward: taken.includes(0),
      got_server_reward: taken.includes(1),
    };
  },
  // Announces places only. The gifts are handed over when the player claims them.
  end(run, world) {
    const { id } = run;
    for (const { person, push } of world.players.values()) {
      const own = prizeOf(run, 0, person, world);
      const shared = prizeOf(run, 1, person, world);
      if (own) push('S2C_MULTI_SERVER_RANK_PERSONAL', { id, rank: own.place });
      if (shared) push('S2C_MULTI_SERVER_RANK_SERVER', { id, rank: shared.place });
    }
  },
};

const rowOf = ({ who: { lv, ...who }, value, since }: Ranked) => ({ ...who, lev: lv, data: [value, since] });

export default timedFamily(contests, {
  rankings: Object.fromEntries(
    [...duels, ...greatContests].map((id) => [
      innerRanking(id),
      (world: World, serverId: number) => {
        const run = world.shared.runs.get(id);
        return run ? standings(run, 'place', world, serverId) : [];
      },
    ]),
  ),
  handlers: {
    C2S_MULTI_SERVER_ACTIVITY_RANK_REQ(player: Player, request) {
      const { begin_idx, count, activity_id, rank_type, self_id } = request;
      const { world, person } = player;
      const run = openRun(contests, player, activity_id);
      // Any `rank_type` other than 0 selects the list of servers.
      const ranked = lists[rank_type === 0 ? 0 : 1](run, person.serverId, world);
      // Counted from 0 here, with -1 for someone unranked, while the ranks in the reward messages
      // start at 1.
      const place = ranked.findIndex(({ who }) => who.id === self_id);
      return {
        begin_idx,
        count,
        activity_id,
        rank_type,
        objs: ranked.slice(begin_idx, begin_idx + Math.min(count, maxRows)).map(rowOf),
        self_rank: place,
        ...(place >= 0 && { self_obj: rowOf(ranked[place]!) }),
      };
    },

    C2S_MULTI_SERVER_RANK_ACTIVITY_GET_REWARD(player, { id, type }) {
      const { world, person, rid } = player;
      const run = openRun(contests, player, id);
      const which = type === 0 ? 0 : 1;
      const taken = run.taken.get(rid) ?? [];
      // No prize exists before the run is over, so an early claim is refused with the same code as
      // a missing prize or a second claim.
      const prize = isOver(run, world.now) ? prizeOf(run, which, person, world) : undefined;
      if (!prize || taken.includes(which)) return refuse(notEarned);
      run.taken.set(rid, [...taken, which]);
      player.give(...prize.gifts);
      return { id, rank: prize.place, type: which };
    },
  },
});
