import type { Person } from '../../people';
import type { Random } from '../../random';
import type { Deeds, World } from '../../world';

type Habit = (who: Person, random: Random, world: World) => number;

const some =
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
  emoneySpent: some(400),
  answers: some(5),
  moneyCollects: some(8),
  riceCollects: some(8),
  soldierCollects: some(8),
  heroSkills: some(2),
  bookLevels: some(2),
  charm: some(4),
  presents: some(4),
  fosterings: some(6),
  studiesDone: some(2),
  prisonPlays: some(20),
};
