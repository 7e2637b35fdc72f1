/*
 * Gives bots random amounts for the deeds they do each turn, one function per deed. Some draw
 * evenly up to a limit, others scale a random share by the bot's power and round down, so weak
 * bots often get 0. Deeds without an entry get nothing from here.
 */
import type { Person } from '../../people';
import type { Random } from '../../random';
import type { Deeds, World } from '../../world';

type Habit = (who: Person, random: Random, world: World) => number;

const upTo =
  (most: number): Habit =>
  (_, random) =>
    random.int(0, most);
/** Stronger bots do more. */
const byPower =
  (most: number): Habit =>
  (who, random, world) =>
    Math.floor(world.powerOf(who) * random.next() * most);

/** What bots do per turn, as far as no feature simulates it. */
export const habits: Partial<Record<keyof Deeds, Habit>> = {
  moneySpent: byPower(8),
  riceSpent: byPower(4),
  soldiersSpent: byPower(4),
  riceGained: byPower(5),
  soldiersGained: byPower(5),
  emoneySpent: upTo(400),
  answers: upTo(5),
  moneyCollects: upTo(8),
  riceCollects: upTo(8),
  soldierCollects: upTo(8),
  heroSkills: upTo(2),
  bookLevels: upTo(2),
  charm: upTo(4),
  presents: upTo(4),
  fosterings: upTo(6),
  studiesDone: upTo(2),
  prisonPlays: upTo(20),
};
