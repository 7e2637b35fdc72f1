/*
 * Holds the feasts and the rules that players' requests and bots share. startFeast puts a feast
 * into world.shared.feasts, sit fills its places, isOver tells when it stops taking guests, and
 * settle credits the host and removes it. The functions that change feasts don't check whether the
 * change is allowed, so callers must do that first. feastData and feastSummary turn a feast into
 * messages, and firstFeasts supplies feasts when the map is empty.
 */
import { hour, minute } from '../../../src/core/spans';
import { FeastKind, isSameWeek } from '../../../src/features/banquets/rules';
import { type FeastType, feastTypes, giftsOf } from '../../../src/features/banquets/tables';
import { type ItemInfo, itemInfo } from '../../../src/game/items';
import type { DinnerBrief, DinnerData, DinnerSeat } from '../../../src/net/protocol/messages';
import type { Person } from '../../people';
import { Random, seedOf } from '../../random';
import { servers } from '../../servers';
import type { World } from '../../world';
import type { OwnedHero } from '../heroes/records';
import { attributesOf, heroesOf } from '../heroes/strength';

/**
 * The place isn't stored here, since it is the key in the feast's seats.
 */
export interface Seat {
  rid: number;
  heroId: number;
  /** Sum of the hero's attributes on arrival. */
  worth: number;
  time: number;
}

/** Kept until the host has claimed the score. */
export interface Feast {
  host: number;
  type: number;
  /**
   * The latest end, in world time. A feast that fills up is over sooner.
   */
  endsAt: number;
  /** Not listed: guests need the host's id. */
  isHidden: boolean;
  /**
   * By place, counted from 0. The size is the number of guests, which decides both the score and
   * whether the feast is full.
   */
  seats: Map<number, Seat>;
}

declare module '../../world' {
  interface Shared {
    /** By host. */
    feasts: Map<number, Feast>;
  }
  interface Deeds {
    /** Feasts visited. */
    banquets: number;
  }
}
declare module '../../people' {
  interface Person {
    feasts: {
      /** Total score as a host. */
      score: number;
      /**
       * When the score last rose. The ranking reads it next to the score.
       */
      since: number;
      /** Last visit of each hero. */
      sent: Map<number, number>;
    };
  }
}

/**
 * Relies on the type being a key of feastTypes, which C2S_DINNER_OPEN checks before it starts a
 * feast.
 */
export const typeOf = ({ type }: Pick<Feast, 'type'>): FeastType => feastTypes.get(type)!;
/**
 * The end itself no longer belongs to the feast: with endsAt equal to now it is over.
 */
export const isOver = (feast: Feast, { now }: World): boolean =>
  feast.endsAt <= now || feast.seats.size >= typeOf(feast).people_number;
export const scoreOf = (feast: Feast): number => feast.seats.size * typeOf(feast).party_integral;

/**
 * In ascending order: with 4 places and place 1 taken, the result is 0, 2, 3.
 */
export const freeSeats = (feast: Feast): number[] =>
  Array.from({ length: typeOf(feast).people_number }, (_, place) => place).filter(
    (place) => !feast.seats.has(place),
  );

/** Returns the feasts that are running on a server. */
export function feastsOn(serverId: number, world: World): Feast[] {
  const { feasts } = world.shared;
  // The map is filled on demand, for the hosts of all servers at once and not just for the server
  // asked about.
  if (feasts.size === 0) for (const feast of firstFeasts(world)) feasts.set(feast.host, feast);
  return [...feasts.values()].filter(
    (feast) => world.personOf(feast.host)?.serverId === serverId && !isOver(feast, world),
  );
}

/**
 * The caller must make sure that the host has no feast, because the new one would replace it. The
 * price is also up to the caller.
 */
export function startFeast(host: Person, type: number, isHidden: boolean, world: World): Feast {
  const endsAt = world.now + feastTypes.get(type)!.time;
  const feast: Feast = { host: host.rid, type, endsAt, isHidden, seats: new Map() };
  world.shared.feasts.set(host.rid, feast);
  return feast;
}

/** Credits the host's score and deletes the feast. */
export function settle(host: Person, feast: Feast, world: World): number {
  const score = scoreOf(feast);
  const { feasts } = host;
  // A feast without guests leaves the time alone, so it doesn't alter when the host's score was
  // reached.
  if (score > 0) Object.assign(feasts, { score: feasts.score + score, since: world.now });
  world.shared.feasts.delete(host.rid);
  return score;
}

/**
 * Adds up the values of all attributes, whatever their kind.
 */
const worthOf = (who: Person, hero: OwnedHero, world: World): number =>
  Object.values(attributesOf(who, hero, world)).reduce((sum, value) => sum + value, 0);

/** Returns the heroes not sent this week, the best first. */
export const freeHeroes = (who: Person, world: World): OwnedHero[] =>
  heroesOf(who, world)
    .filter(({ hero_id }) => !isSameWeek(who.feasts.sent.get(hero_id) ?? 0, world.now))
    .sort((a, b) => b.lv - a.lv);

/** Seats a hero, and notifies the host. */
export function sit(feast: Feast, place: number, who: Person, hero: OwnedHero, world: World): void {
  const seat: Seat = {
    rid: who.rid,
    heroId: hero.hero_id,
    worth: worthOf(who, hero, world),
    time: world.now,
  };
  // The place must be free and the hero unused this week. Taking the last place ends the feast at
  // once through isOver.
  feast.seats.set(place, seat);
  // From now on freeHeroes leaves this hero out and C2S_DINNER_JOIN refuses it for the rest of the
  // week.
  who.feasts.sent.set(hero.hero_id, world.now);
  world.push(feast.host, 'S2C_DINNER_HERO_JOIN_NOTIFY', { seat: seatData(place, seat, world) });
  world.did(who, 'banquets');
}

/** Draws one or two gifts for a guest. */
export function drawGifts(feast: Feast, random: Random): ItemInfo[] {
  const type = typeOf(feast);
  // The probability is in ten thousandths: 2500 gives a second gift in a quarter of the cases.
  const count = random.next() < type.probability / 10_000 ? 2 : 1;
  return Array.from({ length: count }, () => {
    // Both draws use the type's whole list, so a guest can get the same gift twice.
    const { item_id, number } = random.weighted(giftsOf(type))!;
    return itemInfo(item_id, number);
  });
}

function seatData(pos: number, { rid, heroId, worth, time }: Seat, world: World): DinnerSeat {
  // The defaults keep the seat displayable if its guest is no longer known to the world.
  const { name = '', memberId = 0, lv = 1, titleId = 0 } = world.personOf(rid) ?? {};
  return { rid, pos, time, name, head: memberId, hero_id: heroId, combat: worth, lev: lv, title_id: titleId };
}

export function feastData(feast: Feast, world: World): DinnerData {
  const { name = '', memberId = 0, lv = 1, titleId = 0 } = world.personOf(feast.host) ?? {};
  return {
    rid: feast.host,
    name,
    type: feast.type,
    expire_time: feast.endsAt,
    seats: [...feast.seats].map(([place, seat]) => seatData(place, seat, world)),
    head: memberId,
    lev: lv,
    title_id: titleId,
  };
}

/**
 * An alliance id of 0 means none, so two people without an alliance don't count as being in the
 * same one.
 */
export function feastSummary(feast: Feast, { allianceId }: Person, world: World): DinnerBrief {
  const host = world.personOf(feast.host);
  return {
    rid: feast.host,
    name: host?.name ?? '',
    type: feast.type,
    expire_time: feast.endsAt,
    hero_num: feast.seats.size,
    same_league: allianceId !== 0 && host?.allianceId === allianceId,
  };
}

/** Creates the feasts that are already running in a new world. */
function firstFeasts(world: World): Feast[] {
  const random = new Random(seedOf('first feasts', world.now));
  const people = [...world.people.values()].filter((who) => world.isBot(who));
  const hosts = servers.flatMap(({ ServId }) => {
    const neighbors = people.filter(({ serverId }) => serverId === ServId);
    return random.some(neighbors, random.int(14, 22));
  });
  return hosts.map((host): Feast => {
    const type = random.next() < 0.15 ? FeastKind.Nation : FeastKind.Family;
    const { time, people_number } = feastTypes.get(type)!;
    const seats = new Map<number, Seat>();
    // Guests come from any server. With 10 places the draw is at most 7, because next() stays
    // below 1, so a feast never starts out full.
    for (const guest of random.some(people, Math.floor(random.next() * people_number * 0.8))) {
      const heroes = heroesOf(guest, world);
      if (heroes.length === 0 || guest === host) continue;
      const hero = random.pick(heroes);
      const since = world.now - random.int(1, 300) * minute;
      // The current size serves as the next place, so guests skipped above leave no gaps.
      seats.set(seats.size, {
        rid: guest.rid,
        heroId: hero.hero_id,
        worth: worthOf(guest, hero, world),
        time: since,
      });
    }
    // At least 5 hours of the feast have passed, and guests arrived at most 300 minutes ago, so
    // nobody came before it began.
    const endsAt = world.now + time - random.int(5, 20) * hour;
    return { host: host.rid, type, endsAt, isHidden: false, seats };
  });
}
