import { isRunning } from '../../activities';
import { feature } from '../../feature';
import type { Person } from '../../people';
import { Random, seedOf } from '../../random';
import type { World } from '../../world';
import { fightersOf } from '../raids/fighters';
import { appear, draw, isBox, kindOf, type Monster, open, poolOf, queen, type Show, strike } from './show';

/** How often the others send everybody they have, in a day. */
const visits = 5;
/** How likely one of them looks in when he plays. */
const interest = 0.5;
/** How many have been there before the first player looks. */
const firstGuests = 60;

const strengthOf = (who: Person, world: World): number =>
  Math.round(fightersOf(who, world).reduce((sum, value) => sum + value, 0) / visits);

/** They strike the queen as fast as lets her fall near the end. */
function isQueensTurn(show: Show, world: World): Monster | undefined {
  const her = show.monsters.get(queen);
  if (!her || her.dead) return undefined;
  const passed = (world.now - show.startsAt) / (show.endsAt - show.startsAt);
  const planned = kindOf(her).hp * (1 - passed * 1.03);
  return her.hp > planned ? her : undefined;
}

/** Whom one of the others turns to: the queen, a find of his alliance, or somebody new. */
function choose(show: Show, who: Person, world: World, random: Random): Monster | undefined {
  if (random.next() < 0.4) {
    const her = isQueensTurn(show, world);
    if (her) return her;
  }
  const known = poolOf(show, who.allianceId).filter(({ dead }) => !dead);
  // The more an alliance has found, the less it looks for more.
  if (random.next() < known.length / 10) return random.pick(known);
  const kind = draw(show, random);
  return kind === undefined ? undefined : appear(show, kind, who.rid, who.allianceId);
}

function play(who: Person, world: World, random: Random): void {
  const show = world.shared.demonQueen;
  const monster = choose(show, who, world, random);
  if (!monster) return;
  if (isBox(monster)) {
    if (random.next() < 0.6) open(show, monster, who, world, random);
  } else strike(show, monster, who, strengthOf(who, world), world, random);
}

/** Whoever comes first finds that others have been there. */
export function gather(world: World): void {
  const show = world.shared.demonQueen;
  if (show.scores.size > 0 || !isRunning(show, world.now)) return;
  const random = new Random(seedOf('first guests', show.startsAt));
  const others = [...world.people.values()].filter(({ rid }) => !world.players.has(rid));
  for (const who of random.some(others, firstGuests)) play(who, world, random);
}

/** Others have struck him before, so that somebody who isn't strong yet can finish him. */
export function wearDown(monster: Monster, left: number, world: World, random: Random): void {
  const show = world.shared.demonQueen;
  const others = [...world.people.values()].filter(({ rid }) => !world.players.has(rid));
  for (const who of random.some(others, 12)) {
    const needed = monster.hp - left;
    if (needed <= 0) return;
    strike(show, monster, who, Math.min(needed, strengthOf(who, world)), world, random);
  }
}

export default feature({
  playBot(person, world, random) {
    if (isRunning(world.shared.demonQueen, world.now) && random.next() < interest)
      play(person, world, random);
  },
});
