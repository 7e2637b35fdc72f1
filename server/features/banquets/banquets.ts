/*
 * Answers the client's requests about feasts: browsing them, opening one, sending a hero to one
 * and claiming the host's score. Running feasts live in world.shared.feasts under the host's id,
 * so a host has at most one at a time, while the history and the last score belong to the player's
 * own state. A feast is opened, fills with guests until it is full or its time is up, and stays in
 * the map until C2S_DINNER_GET_REWARD settles it. Handlers refuse before they change anything, so
 * a refused request leaves no trace.
 */
import { day } from '../../../src/core/spans';
import { feastCodes, feastGoods, isSameWeek, minRank } from '../../../src/features/banquets/rules';
import { costOf, feastTypes } from '../../../src/features/banquets/tables';
import { itemNumber } from '../../../src/game/items';
import { ShopType } from '../../../src/game/shop';
import type { DinnerHistory } from '../../../src/net/protocol/messages';
import { feature } from '../../feature';
import { peopleBy } from '../../rankings';
import { codes, refuse } from '../../refusal';
import type { World } from '../../world';
import { heroOf } from '../heroes/heroes';
import {
  drawGifts,
  type Feast,
  feastData,
  feastSummary,
  feastsOn,
  isOver,
  scoreOf,
  settle,
  sit,
  startFeast,
  typeOf,
} from './feasts';
import { planGuests } from './others';

declare module '../../player' {
  interface PlayerState {
    banquets: {
      history: DinnerHistory[];
      /** Score of the last feast. Sent again if the client repeats its request because the reply was lost. */
      lastScore: number | undefined;
    };
  }
}

const maxHistory = 50;

/** Returns a feast that is still running, or refuses. */
function openFeast(host: number, world: World): Feast {
  // Both refusals throw, so callers go on only with a feast that can still take guests.
  const feast = world.shared.feasts.get(host) ?? refuse(feastCodes.unknown);
  return isOver(feast, world) ? refuse(feastCodes.isOver) : feast;
}

export default feature({
  shared: () => ({ feasts: new Map() }),
  person: ({ createdAt, lv }, world) => {
    // Estimates the score of a bot's earlier feasts.
    const days = Math.max(0, world.now - createdAt) / day;
    // A person of level 10 created 16 days ago gets round(16 * 10 / 8) * 50 = 1000. Someone
    // created just now gets 0, which also keeps them out of ranking 44.
    return { feasts: { score: Math.round((days * lv) / 8) * 50, since: createdAt, sent: new Map() } };
  },
  newState: () => ({ banquets: { history: [], lastScore: undefined } }),
  rankings: {
    44: (world, serverId) =>
      peopleBy(
        ({ feasts }) => feasts.score,
        ({ feasts }) => feasts.since,
      )(world, serverId).filter(({ value }) => value > 0),
  },
  shops: { [ShopType.BarShop]: () => feastGoods() },
  handlers: {
    C2S_DINNER_GET_LIST: ({ person, world }) => ({
      list: feastsOn(person.serverId, world)
        .filter(({ host, isHidden }) => host !== person.rid && !isHidden)
        .map((feast) => feastSummary(feast, person, world)),
    }),

    C2S_DINNER_GET_DINNER_BRIEF: ({ person, world }, { rid }) => {
      const feast = world.shared.feasts.get(rid);
      // A feast that is over counts as unknown here, whereas openFeast tells the two cases apart.
      if (!feast || isOver(feast, world)) return refuse(feastCodes.unknown);
      return { brief: feastSummary(feast, person, world) };
    },

    C2S_DINNER_GET_DINNER_DATA({ rid: own, world }, { rid }) {
      // An id of 0 stands for the player's own feast. Without one the reply is empty instead of a
      // refusal.
      if (rid !== 0 && rid !== own) return { data: feastData(openFeast(rid, world), world) };
      // The player's own feast is kept after its end, until the score has been claimed.
      const feast = world.shared.feasts.get(own);
      return feast ? { data: feastData(feast, world), point: scoreOf(feast) } : {};
    },

    C2S_DINNER_GET_DISPATCH_DATA: ({ person }) => ({
      dispatch_data: [...person.feasts.sent].map(([hero_id, last_dispatch_time]) => ({
        hero_id,
        last_dispatch_time,
      })),
    }),

    C2S_DINNER_OPEN(player, { type, hide }) {
      const { world, person, state } = player;
      const row = feastTypes.get(type) ?? refuse(codes.wrongAmount);
      // A finished feast blocks a new one until its score is claimed, because startFeast would
      // overwrite the map entry and the score would be lost.
      if (world.shared.feasts.has(person.rid)) refuse(codes.wrongAmount);
      // Payment comes after the checks and before the feast exists, so a player who can't pay gets
      // no feast.
      player.pay(...costOf(row));
      const feast = startFeast(person, type, hide === true, world);
      state.banquets.lastScore = undefined;
      planGuests(feast, world);
      return { data: feastData(feast, world) };
    },

    C2S_DINNER_JOIN(player, { rid, pos, hero_id }) {
      const { world, person } = player;
      const feast = openFeast(rid, world);
      const hero = heroOf(player, hero_id);
      // Places count from 0: with 10 places, 0 to 9 are accepted, and 10 or 2.5 are refused.
      const isSeat = Number.isInteger(pos) && pos >= 0 && pos < typeOf(feast).people_number;
      // A hero that was never sent falls back to time 0, which is in another week than now.
      const isFree = !isSameWeek(person.feasts.sent.get(hero_id) ?? 0, world.now);
      if (rid === person.rid || !isSeat || hero.peerage_lv < minRank() || !isFree) refuse(codes.wrongAmount);
      // Without this check, sit would replace the earlier guest in the map.
      if (feast.seats.has(pos)) refuse(feastCodes.seatTaken);
      sit(feast, pos, person, hero, world);
      const gifts = drawGifts(feast, world.random);
      player.give(...gifts);
      return {
        rid,
        pos,
        hero_id,
        reward: gifts.map(({ id, amount }) => ({ id: itemNumber(id), num: amount })),
      };
    },

    C2S_DINNER_GET_REWARD(player) {
      const { world, person, state } = player;
      const { banquets } = state;
      const feast = world.shared.feasts.get(person.rid);
      // The first claim deletes the feast, so a repeated request ends here and gets the same score
      // without being paid twice.
      if (!feast) return { score: banquets.lastScore ?? refuse(feastCodes.unknown) };
      if (!isOver(feast, world)) refuse(codes.wrongAmount);
      // The time is the feast's start: startFeast set endsAt to the start plus the type's
      // duration, so subtracting the duration gives it back.
      const entry = {
        type: feast.type,
        hero_num: feast.seats.size,
        total_combat: [...feast.seats.values()].reduce((sum, { worth }) => sum + worth, 0),
        time: feast.endsAt - typeOf(feast).time,
      };
      const score = settle(person, feast, world);
      player.give({ id: 'feastScore', amount: score });
      banquets.lastScore = score;
      // Newest first. With 50 entries present, the new one pushes out the oldest.
      banquets.history = [{ ...entry, score }, ...banquets.history].slice(0, maxHistory);
      return { score };
    },

    C2S_DINNER_GET_HISTORY: ({ state }) => ({ history: state.banquets.history }),
  },
});
