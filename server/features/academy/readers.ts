/*
 * Makes bots take part in the study rooms, so that players find tables to join and rivals for
 * their seats. One function fills the list with rooms that seem to have been open for a while, the
 * other plays a single turn of a bot. Both change seats only through the functions of `rooms`, so
 * bots earn experience by the same rules as players.
 */
import { academySettings, readings } from '../../../src/features/academy/tables';
import type { Person } from '../../people';
import type { Random } from '../../random';
import type { World } from '../../world';
import { addNotice, claim, news, openRoom, protect, sit } from './rooms';

const usualRooms = 30;
/** Per turn of a bot. */
const challengeChance = 0.6;
const shieldChance = 0.4;

const isFree = ({ lv, scholar }: Person, now: number): boolean =>
  lv >= academySettings().openLevel &&
  scholar.room === 0 &&
  scholar.drivenOut + academySettings().rest <= now;

/** If few rooms are open, adds some that opened earlier, with readers. */
export function addPastRooms(world: World): void {
  const { random, shared } = world;
  // Acts only below 24 rooms, but then fills up to 30: with 20 open, 4 are missing and up to 10
  // are added.
  const missing = usualRooms - 6 - shared.studyRooms.size;
  if (missing <= 0) return;
  const people = [...world.people.values()].filter(
    (person) => world.isBot(person) && isFree(person, world.now),
  );
  const waiting = random.some(people, people.length);
  // Hosts are removed from `waiting` before guests are drawn, so nobody gets two seats. At most
  // half of the free bots become hosts, which leaves others as guests.
  for (const host of waiting.splice(0, Math.min(missing + 6, Math.ceil(people.length / 2)))) {
    // At most 90% of the duration has passed, so the room still closes in the future.
    const begin = world.now - random.next() * 0.9 * academySettings().duration;
    const room = openRoom(host, world, Math.round(begin));
    for (const guest of waiting.splice(0, random.int(0, 2))) {
      const since = Math.round(begin + random.next() * (world.now - begin));
      const seat = room.seats.indexOf(0);
      // Calls `sit` directly because `claim` would record the current time instead of `since`.
      sit(guest, room, seat, since);
      addNotice(room, news.seated, since, guest.name);
    }
  }
}

/** Lets a bot read books, then open a room, or take or challenge a seat. */
export function study(who: Person, world: World, random: Random): void {
  const { studyRooms } = world.shared;
  // Reads as many books as the experience allows. After the last book the price is infinite, which
  // ends the loop.
  while (who.scholar.exp > (readings.all[who.scholar.lv]?.national_academy_exp ?? Number.POSITIVE_INFINITY)) {
    who.scholar.exp -= readings.all[who.scholar.lv++]!.national_academy_exp;
  }
  if (!isFree(who, world.now)) return;
  if (studyRooms.size < usualRooms) {
    // Bots pay no fee, as `openRoom` itself charges nothing.
    openRoom(who, world);
    return;
  }
  // Leaves out the host's seat; `at + 1` turns the position in the shortened list back into the
  // seat number.
  const places = [...studyRooms.values()].flatMap((room) =>
    room.seats.slice(1).map((rid, at) => ({ room, seat: at + 1, holder: world.personOf(rid) })),
  );
  const taken = places.filter(({ holder }) => holder && holder.scholar.shield < world.now);
  const free = places.filter(({ holder }) => !holder);
  // Without a challenge only free seats count, so the bot may end its turn with nothing.
  const choices = random.next() < challengeChance && taken.length > 0 ? taken : free;
  if (choices.length === 0) return;
  const { room, seat } = random.pick(choices);
  if (claim(who, room, seat, world) && random.next() < shieldChance)
    protect(who, room, random.int(1, 2), world);
}
