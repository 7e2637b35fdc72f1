/*
 * Answers requests for leaderboards and lets a player worship the leader of some of them for a
 * prize. Rankings are not stored here: each request finds the feature that provides the type, has
 * it build the list for a server, and sorts that list. Pages, the player's own place and the
 * worshipped leader are then read from the sorted list. Worship counts live in the player's state
 * and start over every day.
 */
import { worshipRewards } from '../../../src/features/ranking/tables';
import { MiracleType } from '../../../src/game/miracleTypes';
import { feature } from '../../feature';
import { features } from '../../features';
import { byPlace, peopleBy, type Ranked } from '../../rankings';
import { refuse } from '../../refusal';
import type { World } from '../../world';
import { drawMiracle } from '../court/miracles';

declare module '../../player' {
  interface PlayerState {
    /** Today's worships by leaderboard, and the time of the last one. */
    worships: { counts: Map<number, number>; last: number };
  }
}

declare module '../../world' {
  interface Deeds {
    rankWorships: number;
  }
}

/**
 * Only these types can be worshipped. Others can still be listed, but worshipping them is refused.
 */
const leaderboards = [5, 6, 7];
const hasWorshipped = 2003;
const nobodyThere = 2009;

/** Maximum number of rows per request. */
const maxRows = 200;

function ranking(world: World, serverId: number, type: number): Ranked[] {
  // The first feature that offers the type provides it. Its list is copied before sorting, so an
  // array the provider keeps is not reordered, and an unknown type yields an empty list.
  const list = features.find(({ rankings }) => rankings?.[type])?.rankings?.[type];
  return [...(list?.(world, serverId) ?? [])].sort(byPlace);
}

/**
 * A request from 100 for 500 rows gets indexes 100 to 299. A start beyond the end gives an empty
 * page.
 */
const pageOf = (ranked: readonly Ranked[], from: number, count: number) =>
  ranked.slice(from, from + Math.min(count, maxRows));

/**
 * A value of 5 since 30 becomes [5, 30], followed by any extra numbers. A row with its own data
 * sends that instead.
 */
const rowOf = (type: number, { who, value, since, more = [], data }: Ranked) => ({
  rank_type: type,
  ...who,
  data: data ? [...data] : [value, since, ...more],
});

export default feature({
  rankings: {
    5: peopleBy((person, world) => world.powerOf(person)),
  },
  newState: ({ world }) => ({ worships: { counts: new Map(), last: world.now } }),
  newDay: ({ state, world }) => {
    state.worships = { counts: new Map(), last: world.now };
  },
  handlers: {
    C2S_RANK_DATA_REQ: ({ rid, state: { worships } }) => ({
      data: { rid, time: worships.last, map_worship_count: Object.fromEntries(worships.counts) },
    }),
    C2S_RANK_WORSHIP_REQ: (player, { rank_type }) => {
      const { world, state } = player;
      const { serverId } = player.person;
      // An unsuitable type or an empty ranking leaves first undefined. The lookup then uses id 0,
      // and finding nobody is refused.
      const first = leaderboards.includes(rank_type) ? ranking(world, serverId, rank_type)[0] : undefined;
      const person = world.people.get(first?.who.id ?? 0);
      const prize = world.random.weighted(worshipRewards.all);
      if (!person || !prize) refuse(nobodyThere);
      // Checked before anything is counted or given, so a repeated worship changes neither the
      // counts nor the player's items.
      if (state.worships.counts.has(rank_type)) refuse(hasWorshipped);
      state.worships.counts.set(rank_type, 1);
      state.worships.last = world.now;
      world.did(player, 'rankWorships');
      const times = drawMiracle(player, MiracleType.Rank);
      const reward = { item_id: prize.item, item_num: prize.num };
      const extra = { item_id: prize.item, item_num: prize.num * times };
      // The miracle comes on top of the normal prize: 10 items with times at 3 give 10 + 30 = 40.
      // Without a miracle, times is 1 and only the 10 are given.
      player.give({ id: prize.item, amount: prize.num + (times > 1 ? extra.item_num : 0) });
      return {
        rank_type,
        reward,
        rid: person.rid,
        name: person.name,
        lv: person.lv,
        member_id: person.memberId,
        title: person.titleId,
        ...(times > 1 && { miracle_reward: extra }),
      };
    },
    C2S_RANK_REQ: ({ world, person }, { begin_idx, count, rank_type, self_id }) => {
      const ranked = ranking(world, person.serverId, rank_type);
      // The index in the whole ranking, not in the page, so players see their place even when
      // their row is not on it. It is -1 for those not ranked, and self_obj is then left out.
      const place = ranked.findIndex(({ who }) => who.id === self_id);
      return {
        begin_idx,
        count,
        rank_type,
        objs: pageOf(ranked, begin_idx, count).map((each) => rowOf(rank_type, each)),
        self_rank: place,
        ...(place >= 0 && { self_obj: rowOf(rank_type, ranked[place]!) }),
      };
    },
    // Reads the ranking of the requested server instead of the player's own. Its rows differ from
    // rowOf: the level is named lev, and only value and time are sent.
    C2S_GET_OTHER_SERVER_RANK_REQ: ({ world }, { begin_idx, count, rank_type, server_id }) => ({
      begin_idx,
      count,
      rank_type,
      server_id,
      objs: pageOf(ranking(world, server_id, rank_type), begin_idx, count).map(
        ({ who: { lv, ...who }, value, since }) => ({ ...who, lev: lv, data: [value, since], server_id }),
      ),
    }),
  },
});
