import { isRunning } from '../../activities';
import { feature } from '../../feature';
import type { Person } from '../../people';
import { Random, seedOf } from '../../random';
import type { World } from '../../world';
import { fightersOf } from '../raids/fighters';
import {
  addMonster,
  draw,
  isBox,
  kindOf,
  type Monster,
  open,
  poolOf,
  type QueenEvent,
  queen,
  strike,
} from './event';

/** Bots spread their heroes over this many visits a day. */
const visitsPerDay = 5;
/** Probability that a bot takes part when it plays. */
const probability = 0.5;
/** Number of bots that take part before the first player looks. */
const firstBots = 60;

const strengthOf = (who: Person, world: World): number =>
  Math.round(fightersOf(who, world).reduce((sum, value) => sum + value, 0) / visitsPerDay);

/** Returns the queen if she has more health than planned. She should fall near the end of the event. */
function findDueQueen(event: QueenEvent, world: World): Monster | undefined {
  const her = event.monsters.get(queen);
  if (!her || her.dead) return undefined;
  const passed = (world.now - event.startsAt) / (event.endsAt - event.startsAt);
  const planned = kindOf(her).hp * (1 - passed * 1.03);
  return her.hp > planned ? her : undefined;
}

/** Returns the target of a bot: the queen, a find of its alliance, or a new one. */
function choose(event: QueenEvent, who: Person, world: World, random: Random): Monster | undefined {
  if (random.next() < 0.4) {
    const her = findDueQueen(event, world);
    if (her) return her;
  }
  const known = poolOf(event, who.allianceId).filter(({ dead }) => !dead);
  // Alliances with many finds search less.
  if (random.next() < known.length / 10) return random.pick(known);
  const kind = draw(event, random);
  return kind === undefined ? undefined : addMonster(event, kind, who.rid, who.allianceId);
}

function play(who: Person, world: World, random: Random): void {
  const event = world.shared.demonQueen;
  const monster = choose(event, who, world, random);
  if (!monster) return;
  if (isBox(monster)) {
    if (random.next() < 0.6) open(event, monster, who, world, random);
  } else strike(event, monster, who, strengthOf(who, world), world, random);
}

/** Lets bots take part before the first player looks. */
export function letBotsBegin(world: World): void {
  const event = world.shared.demonQueen;
  if (event.scores.size > 0 || !isRunning(event, world.now)) return;
  const random = new Random(seedOf('first guests', event.startsAt));
  const others = [...world.people.values()].filter((who) => world.isBot(who));
  for (const who of random.some(others, firstBots)) play(who, world, random);
}

/** Lets bots damage a demon first, so that a weak player can finish it. */
export function weaken(monster: Monster, left: number, world: World, random: Random): void {
  const event = world.shared.demonQueen;
  const others = [...world.people.values()].filter((who) => world.isBot(who));
  for (const who of random.some(others, 12)) {
    const needed = monster.hp - left;
    if (needed <= 0) return;
    strike(event, monster, who, Math.min(needed, strengthOf(who, world)), world, random);
  }
}

export default feature({
  playBot(person, world, random) {
    if (isRunning(world.shared.demonQueen, world.now) && random.next() < probability)
      play(person, world, random);
  },
});
