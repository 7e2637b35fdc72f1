/*
 * Connects players to an event that everyone shares. Requests are checked first, then charged to
 * the player or hero, and then applied to the event, whose monsters and scores bots change too.
 * What a single player has used up lives in the player's own state and starts afresh each day,
 * except for the monsters already met. A job at midnight clears out old kills, announces the ranks
 * when the event ends and puts a new event in place once the claims are over. Playing needs a
 * running event, while looking at it and claiming prizes also work after its end.
 */
import { changeRefillRule, type Refill, refill, spend } from '../../../src/core/refill';
import {
  allianceTiers,
  applyInspiration,
  beatenCode,
  EventShop,
  eventSettings,
  personalTiers,
  searchPrice,
  searchRule,
} from '../../../src/features/demonQueen/rules';
import { inspirations } from '../../../src/features/demonQueen/tables';
import { tierOfPlace } from '../../../src/game/activities/tiers';
import { itemInfo, itemNumber } from '../../../src/game/items';
import type { Goods } from '../../../src/game/shop';
import type { DemonQueenMonster } from '../../../src/net/protocol/messages';
import { isRunning, prizeOf, standings, type TimedFamily } from '../../activities';
import { feature } from '../../feature';
import { attackWith, revive } from '../../heroAttacks';
import type { Player } from '../../player';
import type { Random } from '../../random';
import { codes, refuse } from '../../refusal';
import type { World } from '../../world';
import { heroOf } from '../heroes/heroes';
import { fightingOf } from '../heroes/strength';
import { letBotsBegin, weaken } from './audience';
import {
  addMonster,
  allianceScore,
  draw,
  isBox,
  kindOf,
  leftOf,
  type Monster,
  newEvent,
  open,
  poolOf,
  type QueenEvent,
  queen,
  removeBeaten,
  strike,
  ticket,
} from './event';
import goods from './goods.json';

declare module '../../player' {
  interface PlayerState {
    demonQueen: {
      /**
       * Holds a count and the time it was valid, so it has to go through refill before anyone
       * reads the value.
       */
      searches: Refill;
      /** Searches and drums bought today. */
      bought: number;
      /**
       * Also serves as the index of the next row in inspirations, and strengthens attacks through
       * applyInspiration.
       */
      drums: number;
      /** Time of each hero's last fight and last revival. */
      heroes: Map<number, { fought: number; revived: number }>;
      /** Monsters that the player has found and may attack. */
      met: Set<number>;
    };
  }
}
declare module '../../world' {
  interface Moments {
    /** Sends the latest kills to a player who has loaded the event. */
    demonQueenNews: { rid: number };
  }
}

/**
 * Also sent when the player's rank is too low or when no monsters are left to find.
 */
const eventOverCode = 4801;
/**
 * Also sent for a prize that was already claimed.
 */
const noPrizeCode = 4803;

/**
 * One argument picks both the ranking and its prize table, so the two can't be mixed up.
 */
const contest = (wins: 'place' | 'alliancePlace'): TimedFamily => ({
  family: 'PERSONAL_RANK_ACTIVITY',
  tiers: wins === 'place' ? personalTiers : allianceTiers,
  wins,
  rounds: [],
});
/** Claims refer to them by index. */
const contests = [contest('place'), contest('alliancePlace')];

const toMonsterInfo = (monster: Monster, world: World): DemonQueenMonster => ({
  monster_id: monster.id,
  cfg_id: monster.kind,
  hp: monster.hp,
  dead: monster.dead,
  killer: monster.killer,
  killer_name: world.personOf(monster.killer)?.name ?? '',
  drop: monster.drop ? { id: itemNumber(monster.drop.id), num: monster.drop.amount } : null,
});

/** Returns the state at the start of a day. */
const freshDay = ({ person, world }: Player) => ({
  searches: { value: person.lv >= eventSettings().openLv ? eventSettings().searches : 0, since: world.now },
  bought: 0,
  drums: 0,
  heroes: new Map(),
});

/**
 * The rule changes with the rank, so a stored count must be converted when the rank rises; the
 * rank handler below does that.
 */
const ruleOf = ({ person }: Player) => searchRule(person.lv);

/** Returns the event, or refuses if the player can't take part now. */
function eventFor({ person, world }: Player): QueenEvent {
  const { demonQueen } = world.shared;
  if (!isRunning(demonQueen, world.now) || person.lv < eventSettings().openLv) refuse(eventOverCode);
  return demonQueen;
}

/** Returns a monster found by the player or the alliance, or refuses. */
function monsterFor({ person, state, world }: Player, id: number): Monster {
  // An unknown id gets the same code as a monster that the player may not see.
  const monster = world.shared.demonQueen.monsters.get(id) ?? refuse(codes.wrongAmount);
  // Alliance 0 means none. Without the first test, all players without an alliance would share
  // their finds.
  const isShared = person.allianceId !== 0 && monster.allianceId === person.allianceId;
  if (id !== queen && !isShared && !state.demonQueen.met.has(id)) refuse(codes.wrongAmount);
  return monster;
}

/**
 * The 1 covers a player without heroes, for whom Math.max would otherwise return -Infinity.
 */
const strongest = ({ person, state, world }: Player): number =>
  Math.max(1, ...[...state.heroes.values()].map((hero) => fightingOf(person, hero, world)));

/** Finds a monster: sometimes the queen, often one that bots have weakened for a new player. */
function search(player: Player, event: QueenEvent, random: Random): Monster {
  const { person, world } = player;
  const her = event.monsters.get(queen);
  // Returning the queen takes nothing from the stock and adds no monster.
  if (her && !her.dead && random.next() < 0.08) return her;
  const kind = draw(event, random) ?? refuse(eventOverCode);
  const monster = addMonster(event, kind, person.rid, person.allianceId);
  const own = strongest(player);
  // For a strongest hero of 1000, a demon with more than 5000 health is weakened in 70% of cases,
  // to a target between 500 and 2000. It may keep more if the chosen bots are too weak. As own is
  // at least 1, the target never rounds to 0, so the bots can't take the kill.
  if (!isBox(monster) && monster.hp > own * 5 && random.next() < 0.7) {
    weaken(monster, Math.round(own * (0.5 + 1.5 * random.next())), world, random);
  }
  return monster;
}

export default feature({
  shared: (world) => ({ demonQueen: newEvent(world) }),
  // The set of met monsters is kept out of freshDay, so that the daily reset below leaves it
  // alone.
  newState: (player) => ({ demonQueen: { ...freshDay(player), met: new Set() } }),
  newDay: (player) => void Object.assign(player.state.demonQueen, freshDay(player)),
  onDeeds: {
    rank({ rid, lv }, _, world) {
      // People without a loaded player, such as bots, have no searches to convert.
      const player = world.players.get(rid);
      if (!player) return;
      const { demonQueen } = player.state;
      // Reaching the opening rank grants the first searches. At other ranks the current count is
      // carried over from the rule of the rank before, which assumes that ranks rise one at a
      // time.
      if (lv === eventSettings().openLv) Object.assign(demonQueen, freshDay(player));
      else
        demonQueen.searches = changeRefillRule(
          demonQueen.searches,
          searchRule(lv - 1),
          searchRule(lv),
          world.now,
        );
    },
  },
  daily: {
    '00:00': (world) => {
      const { demonQueen } = world.shared;
      removeBeaten(demonQueen, world);
      // The end falls on the start of a day, so this job meets it exactly once and the ranks are
      // announced once.
      if (demonQueen.endsAt === world.now) {
        for (const { person, push } of world.players.values()) {
          const [personal, alliance] = contests.map((each) => prizeOf(demonQueen, each, person, world));
          if (personal) push('S2C_DEMON_QUEEN_ACTIVITY_PERSONAL_END', { rank: personal.place });
          if (alliance) {
            // Types count from 0 here but from 1 in messages, where 0 means that there is no
            // alliance prize.
            const reward_type = alliance.type + 1;
            push('S2C_DEMON_QUEEN_ACTIVITY_LEAGUE_END', { rank: alliance.place, reward_type });
          }
        }
      }
      // Between the end and the close, the old event must stay, since claims read their places
      // from its scores.
      if (demonQueen.closesAt > world.now) return;
      world.shared.demonQueen = newEvent(world);
      // Ids start again at 1 with each event. An old entry would otherwise let a player attack a
      // new monster that they never found.
      for (const { state } of world.players.values()) state.demonQueen.met.clear();
    },
  },
  moments: {
    demonQueenNews({ rid }, world) {
      for (const news of world.shared.demonQueen.news) world.push(rid, 'S2C_DEMON_QUEEN_KILL_NOTIFY', news);
    },
  },
  rankings: {
    // Both rankings read the current event, so they start empty again when it is replaced.
    59: (world, serverId) => standings(world.shared.demonQueen, 'place', world, serverId),
    60: (world, serverId) => standings(world.shared.demonQueen, 'alliancePlace', world, serverId),
  },
  shops: Object.fromEntries(
    Object.values(EventShop).map((shop) => [
      shop,
      ({ world }: Player): Goods[] =>
        world.shared.demonQueen.closesAt <= world.now
          ? []
          : goods
              .filter((each) => each.shop === shop)
              .map(({ id, item, number, priceItem, price, limit }) => ({
                id,
                items: [itemInfo(item, number)],
                price: itemInfo(priceItem, price),
                limit: limit || Infinity,
              })),
    ]),
  ),
  handlers: {
    // Doesn't call eventFor, so it also answers players below the opening rank and during the
    // claims.
    C2S_DEMON_QUEEN_ACTIVITY_GET(player) {
      const { world, person, state, rid } = player;
      const { demonQueen: event } = world.shared;
      const taken = event.taken.get(rid) ?? [];
      const isOver = event.endsAt <= world.now;
      const prize = isOver ? prizeOf(event, contests[1]!, person, world) : undefined;
      const { searches, bought, drums } = state.demonQueen;
      // Only computed for the reply. The stored count stays as it is, because refill can work it
      // out again from the same values.
      const now = refill(searches, ruleOf(player), world.now);
      // Leaves the kills to a moment of their own instead of pushing them while this reply is
      // being built.
      world.plan(world.now, 'demonQueenNews', { rid });
      return {
        activity: {
          id: event.id,
          start_time: event.startsAt,
          duration: event.endsAt - event.startsAt,
          remain: event.closesAt - event.endsAt,
          data_id: event.set,
          start_day: event.startDay,
          personal_progress: event.scores.get(rid)?.value ?? 0,
          got_personal_reward: taken.includes(0),
          league_progress: allianceScore(event, person.allianceId, world),
          got_league_reward: taken.includes(1),
          league_reward_type: prize ? prize.type + 1 : 0,
          league_reward_rank: prize ? prize.place - 1 : -1,
          ticket_id: ticket,
          inspire_times: drums,
          buy_search_times: bought,
          search_times: now.value,
          search_last_calc_time: now.since,
        },
      };
    },

    C2S_DEMON_QUEEN_ACTIVITY_GET_REWARD(player, { type }) {
      const { world, person, rid } = player;
      const { demonQueen: event } = world.shared;
      // Any type other than 0 counts as the alliance prize.
      const which = type === 0 ? 0 : 1;
      const { tiers } = contests[which]!;
      const taken = event.taken.get(rid) ?? [];
      // Claims open at the very moment the event ends and are refused from closesAt on.
      const isOpen = event.endsAt <= world.now && world.now < event.closesAt;
      const prize = isOpen ? prizeOf(event, contests[which]!, person, world) : undefined;
      if (!prize || taken.includes(which)) return refuse(noPrizeCode);
      // Recorded before the gifts are given, and even if no tier matches the place, so each prize
      // can be claimed once.
      event.taken.set(rid, [...taken, which]);
      // The place selects the tier, and the type of the prize selects which of its gifts are
      // given.
      const tier = tierOfPlace(tiers(event.set, event.startDay, ticket), prize.place);
      player.give(...(tier?.gifts[prize.type] ?? []));
      return { rank: prize.place, type: which === 0 ? 0 : prize.type + 1 };
    },

    C2S_DEMON_QUEEN_SEARCH_MONSTER(player) {
      const event = eventFor(player);
      const { state, world } = player;
      const rule = ruleOf(player);
      // Checked before searching, because search changes the stock and the event's monsters.
      if (refill(state.demonQueen.searches, rule, world.now).value < 1) refuse(codes.notEnough);
      const monster = search(player, event, world.random);
      // Spent only after the search succeeded, so a refusal over an empty stock costs nothing.
      state.demonQueen.searches = spend(state.demonQueen.searches, rule, 1, world.now);
      state.demonQueen.met.add(monster.id);
      return { monster: toMonsterInfo(monster, world) };
    },

    C2S_DEMON_QUEEN_BUY_SEARCH_TIMES(player) {
      eventFor(player);
      const { demonQueen } = player.state;
      // The price depends on the number bought before this one, so the counter goes up only after
      // paying.
      player.pay({ id: 'emoney', amount: searchPrice(demonQueen.bought) });
      // Refilling first keeps the searches regained so far. Keeping since preserves the progress
      // towards the next one.
      const { value, since } = refill(demonQueen.searches, ruleOf(player), player.world.now);
      demonQueen.searches = { value: value + 1, since };
      demonQueen.bought++;
      return {};
    },

    C2S_DEMON_QUEEN_INSPIRE(player) {
      eventFor(player);
      const { demonQueen } = player.state;
      // A count past the last row finds nothing and is refused, so the table limits the drums per
      // day.
      const next = inspirations.all[demonQueen.drums] ?? refuse(codes.wrongAmount);
      player.pay({ id: 'emoney', amount: next.emoney_price });
      return { inspire_times: ++demonQueen.drums };
    },

    C2S_DEMON_QUEEN_ATTACK(player, { monster_id, hero_id }) {
      const event = eventFor(player);
      const { world, person, state } = player;
      const monster = monsterFor(player, monster_id);
      const hero = heroOf(player, hero_id);
      // Has to come before attackWith, or a wrong target would use up the hero.
      if (isBox(monster)) refuse(codes.wrongAmount);
      attackWith(hero_id, state.demonQueen.heroes, world);
      // The hero is used up, even if the monster was beaten before.
      if (monster.dead) return { code: beatenCode, monster_id, hero_id };
      const strength = applyInspiration(fightingOf(person, hero, world), state.demonQueen.drums);
      // Damage is capped at the health left: a strength of 5000 against 100 health deals 100,
      // leaves 0 and makes this hit the kill.
      const { damage, points, drop } = strike(event, monster, person, strength, world, world.random);
      // The event's score already includes these points through strike. Here the player receives
      // the same number as items.
      player.give(itemInfo('demon_queen_integral', points), ...(drop ? [drop] : []));
      return {
        monster_id,
        hero_id,
        damage,
        hp_left: monster.hp,
        point: points,
        reward: drop ? [{ id: itemNumber(drop.id), num: drop.amount }] : [],
      };
    },

    C2S_DEMON_QUEEN_USE_BATTLE_TOKEN(player, { hero_id }) {
      // Uses the same map as attackWith, so the revival applies to the fight recorded there.
      revive(player, hero_id, player.state.demonQueen.heroes);
      return { hero_id };
    },

    C2S_DEMON_QUEEN_OPEN_TREASURE(player, { monster_id }) {
      const event = eventFor(player);
      const chest = monsterFor(player, monster_id);
      // A chest can be opened once. Whoever comes second is turned away before paying a key.
      if (!isBox(chest) || chest.dead) refuse(beatenCode);
      // Without the key this refuses, and the chest stays closed for others. Opening can't be
      // undone, so it comes after.
      player.pay({ id: kindOf(chest).need_item, amount: 1 });
      // Opening marks the chest as dead and announces it like a kill, but adds no points to the
      // score.
      const drop = open(event, chest, player.person, player.world, player.world.random);
      if (drop) player.give(drop);
      return { monster_id, reward: drop ? [{ id: itemNumber(drop.id), num: drop.amount }] : [] };
    },

    C2S_DEMON_QUEEN_GET_MONSTER_INFO(player, { monster_id }) {
      const { world } = player;
      const monster = monsterFor(player, monster_id);
      return {
        monster: toMonsterInfo(monster, world),
        damage_list: [...monster.hits].map(([rid, damage]) => ({
          rid,
          name: world.personOf(rid)?.name ?? '',
          damage,
        })),
      };
    },

    // Players without an alliance get an empty list, because poolOf returns nothing for 0.
    C2S_DEMON_QUEEN_GET_LEAGUE_MONSTER: ({ person, world }) => ({
      monster: poolOf(world.shared.demonQueen, person.allianceId).map((monster) => ({
        ...toMonsterInfo(monster, world),
        owner: monster.finder,
        owner_name: world.personOf(monster.finder)?.name ?? '',
      })),
    }),

    C2S_DEMON_QUEEN_MONSTER_NUM({ world }) {
      // Runs before the reply is built, so the queen's health already shows the first strikes.
      // Once anyone has a score, it does nothing.
      letBotsBegin(world);
      const { demonQueen } = world.shared;
      // The queen is always there, since newEvent adds her and removeBeaten spares her even when
      // she is dead.
      return { boss: toMonsterInfo(demonQueen.monsters.get(queen)!, world), num: leftOf(demonQueen) };
    },

    C2S_DEMON_QUEEN_HERO_FIGHT_TIME: ({ state }) => ({
      data: [...state.demonQueen.heroes].map(([hero_id, { fought, revived }]) => ({
        hero_id,
        fight_time: fought,
        use_fight_token_time: revived,
      })),
    }),
  },
});
