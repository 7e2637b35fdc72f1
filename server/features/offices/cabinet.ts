import { descending, sortBy } from '../../../src/core/sort';
import { day } from '../../../src/core/spans';
import { maxHeroes, phaseAt, seatsPerMatter } from '../../../src/features/offices/cabinet/rules';
import { matters, mattersPerDay, rewardOf, seatCost } from '../../../src/features/offices/cabinet/tables';
import { type AttributeType, attributeNames } from '../../../src/game/attributes';
import { itemInfo } from '../../../src/game/items';
import { feature } from '../../feature';
import type { Person } from '../../people';
import { Random, seedOf } from '../../random';
import { codes, refuse, requireInt } from '../../refusal';
import { servers } from '../../servers';
import type { World } from '../../world';
import { heroOf } from '../heroes/heroes';
import type { OwnedHero } from '../heroes/records';
import { attributesOf, heroesOf } from '../heroes/strength';

/** The heroes that a player or bot has sent to a matter. */
interface Seat {
  rid: number;
  heroes: number[];
  /** Sum of the heroes' attributes, and the place by it. Both are 0 until the ranking. */
  total: number;
  place: number;
  isPaid: boolean;
}
interface Matter {
  id: number;
  /** By position. */
  seats: Map<number, Seat>;
}

declare module '../../world' {
  interface Shared {
    /** Matters of the day, by home server. */
    cabinets: Map<number, Matter[]>;
  }
  interface Deeds {
    /** Number of matters, not of heroes. */
    dispatches: number;
  }
}
declare module '../../people' {
  interface Person {
    /** Time of each hero's last dispatch. */
    dispatched: Map<number, number>;
  }
}

const closed = 3800;
const unknownMatter = 3801;
const seatedAlready = 3802;
const seatTaken = 3803;
const nobodyChosen = 3804;
const heroAway = 3805;
const paidAlready = 3806;

const phaseOf = (world: World) => phaseAt((world.now + world.zone) % day);

/** Weeks start on Monday. */
const weekOf = (time: number, world: World): number => Math.floor((world.dayOf(time) + 3) / 7);
const isAway = (who: Person, hero: number, world: World): boolean => {
  const last = who.dispatched.get(hero);
  return last !== undefined && weekOf(last, world) === weekOf(world.now, world);
};

const mattersOf = ({ serverId }: Person, { shared }: World): Matter[] => shared.cabinets.get(serverId) ?? [];
const seatOf = ({ seats }: Matter, { rid }: Person): Seat | undefined =>
  [...seats.values()].find((seat) => seat.rid === rid);

/** The attribute that the matter asks for, or the sum of all four. */
function worthOf(who: Person, hero: OwnedHero, matter: Matter, world: World): number {
  const attributes = attributesOf(who, hero, world);
  const name = attributeNames[matters.get(matter.id)?.attribute_type as AttributeType];
  const { force, intelligence, politics, charm } = attributes;
  return name ? attributes[name] : force + intelligence + politics + charm;
}

function takeSeat(who: Person, matter: Matter, position: number, heroes: number[], world: World): void {
  matter.seats.set(position, { rid: who.rid, heroes, total: 0, place: 0, isPaid: false });
  for (const hero of heroes) who.dispatched.set(hero, world.now);
  world.did(who, 'dispatches');
}

/** Sends a bot's best free heroes to a random matter. */
function sendBotHeroes(who: Person, world: World, random: Random): void {
  const open = mattersOf(who, world).filter(
    (matter) => matter.seats.size < seatsPerMatter() && !seatOf(matter, who),
  );
  const free = who.heroes.filter(({ id }) => !isAway(who, id, world));
  if (open.length === 0 || free.length === 0) return;
  const matter = random.pick(open);
  const best = sortBy(
    free,
    descending(({ lv }) => lv),
  );
  const positions = Array.from({ length: seatsPerMatter() }, (_, at) => at);
  const position = random.pick(positions.filter((at) => !matter.seats.has(at)));
  const heroes = best.slice(0, random.int(1, maxHeroes)).map(({ id }) => id);
  takeSeat(who, matter, position, heroes, world);
}

/** Draws the day's matters of each size, with as many different attributes as possible. */
function drawMatters(random: Random): Matter[] {
  const kinds = random.some([1, 2, 3, 4, 5], 5);
  const drawn = new Set<number>();
  for (const type of mattersPerDay.all.flatMap(({ event_type, number }) =>
    Array<number>(number).fill(event_type),
  )) {
    const kind = kinds[drawn.size % kinds.length];
    const fitting = matters.with('event_type', type).filter(({ attribute_type }) => attribute_type === kind);
    drawn.add(random.pick(fitting.filter(({ id }) => !drawn.has(id))).id);
  }
  return [...drawn].map((id) => ({ id, seats: new Map() }));
}

function drawDailyMatters({ shared, day: today }: World): void {
  for (const { ServId } of servers) {
    shared.cabinets.set(ServId, drawMatters(new Random(seedOf('cabinet', ServId, today))));
  }
}

function rankSeats(world: World): void {
  for (const matter of [...world.shared.cabinets.values()].flat()) {
    for (const seat of matter.seats.values()) {
      const who = world.people.get(seat.rid);
      const sent = who ? heroesOf(who, world).filter(({ hero_id }) => seat.heroes.includes(hero_id)) : [];
      seat.total = sent.reduce((sum, hero) => sum + worthOf(who!, hero, matter, world), 0);
    }
    const ranked = sortBy(
      matter.seats.values(),
      descending(({ total }) => total),
    );
    for (const [at, seat] of ranked.entries()) seat.place = at + 1;
  }
}

/** Simulates the hours of the current day that a new world has missed. */
function simulateToday(world: World): void {
  const { phase, left } = phaseOf(world);
  const passed = phase === 'dispatch' ? 1 - left / (day / 2) : 1;
  drawDailyMatters(world);
  if (phase === 'over') return;
  for (const person of world.people.values()) {
    const random = new Random(seedOf('cabinet', person.rid, world.now));
    if (world.isBot(person) && random.next() < passed) sendBotHeroes(person, world, random);
  }
  if (phase !== 'dispatch') rankSeats(world);
}

const matterOf = (who: Person, id: number, world: World): Matter =>
  mattersOf(who, world).find((matter) => matter.id === id) ?? refuse(unknownMatter);

/** Chance that a bot sends heroes, per visit. */
const joinChance = 0.4;

export default feature({
  shared: () => ({ cabinets: new Map() }),
  person: () => ({ dispatched: new Map() }),
  begin({ world }) {
    if (world.shared.cabinets.size === 0) simulateToday(world);
  },
  playBot(person, world, random) {
    if (phaseOf(world).phase === 'dispatch' && random.next() < joinChance)
      sendBotHeroes(person, world, random);
  },
  daily: { '12:00': drawDailyMatters, '22:00': rankSeats },
  handlers: {
    C2S_NEIGE_GET_HERO_DISPATCH_TIME: ({ person }) => ({
      data: [...person.dispatched].map(([hero_id, last_dispatch_time]) => ({ hero_id, last_dispatch_time })),
    }),

    C2S_NEIGE_GET_EVENT_LIST: ({ person, world }) => ({
      event_list: mattersOf(person, world).map((matter) => {
        const own = seatOf(matter, person);
        return {
          event_id: matter.id,
          is_dispatch: own !== undefined,
          rank: own?.place ?? 0,
          get_reward: own?.isPaid ?? false,
          idle_seat: seatsPerMatter() - matter.seats.size,
        };
      }),
    }),

    C2S_NEIGE_GET_EVENT_DATA({ person, world }, { event_id }) {
      const { seats } = matterOf(person, event_id, world);
      const data = [...seats].flatMap(([pos, { rid, heroes, total, place }]) => {
        const who = world.people.get(rid);
        if (!who) return [];
        const hero_brief = heroesOf(who, world).filter(({ hero_id }) => heroes.includes(hero_id));
        return {
          rid,
          pos,
          name: who.name,
          head_id: who.memberId,
          total_attr: total,
          rank: place,
          hero_brief,
        };
      });
      return { event_id, data };
    },

    C2S_NEIGE_DISPATCH(player, { event_id, pos, hero_id: heroes }) {
      const { person, world } = player;
      const matter = matterOf(person, event_id, world);
      if (phaseOf(world).phase !== 'dispatch') refuse(closed);
      if (seatOf(matter, person)) refuse(seatedAlready);
      if (matter.seats.has(requireInt(pos, 0, seatsPerMatter() - 1))) refuse(seatTaken);
      if (heroes.length === 0) refuse(nobodyChosen);
      if (heroes.length > maxHeroes || new Set(heroes).size < heroes.length) refuse(codes.wrongAmount);
      if (heroes.some((hero) => isAway(person, heroOf(player, hero).hero_id, world))) refuse(heroAway);
      player.pay(seatCost(matters.get(event_id)!.event_type));
      takeSeat(person, matter, pos, [...heroes], world);
      return { event_id, pos };
    },

    C2S_NEIGE_GET_REWARD(player, { event_id }) {
      const { person, world } = player;
      const seat = seatOf(matterOf(person, event_id, world), person);
      const reward = seat && rewardOf(event_id, seat.place);
      if (phaseOf(world).phase !== 'award' || !reward) refuse(closed);
      if (seat.isPaid) refuse(paidAlready);
      seat.isPaid = true;
      player.give(itemInfo(reward.item_id, reward.number));
      for (const hero of seat.heroes) heroOf(player, hero).book_exp += reward.book_exp;
      return { event_id };
    },
  },
});
