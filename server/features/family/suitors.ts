import { hour } from '../../../src/core/spans';
import {
  type Match,
  randomChildName,
  ChildAdultMarriageStatus as Status,
} from '../../../src/features/family/rules';
import { feature } from '../../feature';
import type { Person } from '../../people';
import type { Player } from '../../player';
import { Random, seedOf } from '../../random';
import type { World } from '../../world';
import { type Adult, matchOf, newAdult, nextChild, type Relative, relativeOf } from './adults';
import { drawUpbringing } from './growth';
import { endProposal, isOpen, marry, propose } from './proposals';

declare module '../../world' {
  interface Moments {
    /** Another house sends a proposal to a player. */
    suitorComes: { rid: number };
    /** Another house answers a player. */
    familyAnswers: { rid: number; childId: number; until: number; isYes: boolean };
  }
}

const minute = 60_000;
/** So many grown children live in one of the other houses until they marry. */
const familySize = 2;
const candidatesAtOnce = 6;
/** The matchmaker always knows some. */
const leastCandidates = 3;
/** A house asks a player no further while so many others do. */
const mostSuitors = 12;

const isOther = (person: Person, { players }: World): boolean =>
  person.memberId !== 0 && !players.has(person.rid);

const randomMatch = (random: Random): Match => ({ sex: random.int(0, 1), identity: random.int(1, 7) });

const counterpart = ({ sex, identity }: Match): Match => ({ sex: 1 - sex, identity });

/** A child of another house has grown up, if there is room for it. */
function growUp(world: World, parent: Person, random: Random, { sex, identity }: Match): Adult | undefined {
  const { adults, language, lv } = parent;
  if (adults.length >= familySize) return undefined;
  const adult = newAdult({
    child_id: nextChild(world),
    standing: identity,
    name: randomChildName(language || 'cn', sex, (names) => random.pick(names)),
    sex,
    attr: drawUpbringing(random, identity, lv),
  });
  adults.push(adult);
  return adult;
}

/** What the children and their marriages add to one of the others, by rank. */
const childrenOf = ({ rid, lv }: Person) => drawUpbringing(new Random(seedOf('children', rid)), lv, lv);

/** Houses of the same server, beginning somewhere else each time. */
function neighbours(world: World, { serverId, rid }: Person, random: Random): Person[] {
  const all = [...world.people.values()].filter((other) => other.serverId === serverId && other.rid !== rid);
  return all.splice(random.int(0, all.length - 1)).concat(all);
}

/** A grown child of one of these houses who would suit and is free, or else one who has just grown up. */
function findMatch(
  world: World,
  houses: readonly Person[],
  random: Random,
  wish: Match,
): Relative | undefined {
  const others = houses.filter((house) => isOther(house, world));
  for (const parent of others) {
    const adult = parent.adults.find((each) => each.status === Status.Single && isSuited(each, wish));
    if (adult) return { parent, adult };
  }
  for (const parent of others) {
    const adult = growUp(world, parent, random, wish);
    if (adult) return { parent, adult };
  }
  return undefined;
}

const isSuited = ({ sex, standing }: Adult, wish: Match): boolean =>
  sex === wish.sex && standing === wish.identity;

const asksEverybody = (adult: Adult): boolean => isOpen(adult) && adult.propose_data?.propose_rid === 0;

/** Everybody on a home server who would marry whoever comes first. */
const suitorsAt = (world: World, serverId: number): Relative[] =>
  [...world.people.values()]
    .filter((parent) => parent.serverId === serverId)
    .flatMap((parent) => parent.adults.filter(asksEverybody).map((adult) => ({ parent, adult })));

/** Those who would marry this one, others than those before as far as there are any. */
export function candidatesFor(
  world: World,
  { parent, adult }: Relative,
  before: readonly { childId: number }[] = [],
): { rid: number; childId: number }[] {
  const { random } = world;
  const wish = counterpart(matchOf(adult));
  const open = suitorsAt(world, parent.serverId).filter(
    (suitor) => suitor.parent !== parent && isSuited(suitor.adult, wish),
  );
  const isNew = (suitor: Relative) => !before.some(({ childId }) => childId === suitor.adult.child_id);
  const found = random.some(open.filter(isNew), candidatesAtOnce);
  for (let missing = leastCandidates - found.length; missing > 0; missing--) {
    const match = findMatch(world, neighbours(world, parent, random), random, wish);
    if (!match) break;
    propose(world, match, 0);
    found.push(match);
  }
  if (found.length < leastCandidates) found.push(...open.filter((suitor) => !isNew(suitor)));
  return found.map((suitor) => ({ rid: suitor.parent.rid, childId: suitor.adult.child_id }));
}

/** Other houses think about a player's proposal. Some never answer. */
export function considerProposal(world: World, { parent, adult }: Relative): void {
  const { propose_rid: to = 0, propose_expire_time: until = 0 } = adult.propose_data ?? {};
  const { random } = world;
  const mood = random.next();
  const isYes = mood < 0.7;
  const isSilent = to === 0 ? !isYes : mood > 0.9;
  if (world.players.has(to) || isSilent) return;
  const answerAt = world.now + 3 * minute * 2 ** (random.next() * 7);
  world.plan(answerAt, 'familyAnswers', { rid: parent.rid, childId: adult.child_id, until, isYes });
}

/** Other houses hear of a player's first grown child, and begin to ask. */
export function awaitSuitors({ world, rid, person }: Player): void {
  if (person.adults.length === 1)
    world.plan(world.now + (1 + 2 * world.random.next()) * minute, 'suitorComes', { rid });
}

/** One of the other houses asks a player, mostly for somebody who would suit. */
function court(world: World, player: Person, random: Random): void {
  const houses = neighbours(world, player, random);
  const asking = houses
    .flatMap(({ adults }) => adults)
    .filter((adult) => adult.propose_data?.propose_rid === player.rid);
  const free = player.adults.filter(({ status }) => status === Status.Single);
  if (asking.length >= mostSuitors || free.length === 0) return;
  const wish = random.next() < 0.85 ? counterpart(matchOf(random.pick(free))) : randomMatch(random);
  const suitor = findMatch(world, houses, random, wish);
  if (suitor) propose(world, suitor, player.rid);
}

export default feature({
  shared: () => ({ lastChild: 0 }),
  person: () => ({ adults: [] }),
  strength: (who, world) => (isOther(who, world) ? [childrenOf(who)] : []),
  playBot(parent, world, random) {
    if (random.next() < 0.2) growUp(world, parent, random, randomMatch(random));
    if (parent.adults.length === 0) return;
    const adult = random.pick(parent.adults);
    if (adult.status === Status.Single && random.next() < 0.4) propose(world, { parent, adult }, 0);
    if (!asksEverybody(adult) || random.next() > 0.2) return;
    const wish = counterpart(matchOf(adult));
    const match = suitorsAt(world, parent.serverId).find(
      (other) => other.parent !== parent && isOther(other.parent, world) && isSuited(other.adult, wish),
    );
    if (match) marry(world, { parent, adult }, match);
  },
  moments: {
    suitorComes({ rid }, world) {
      const player = world.personOf(rid);
      if (!player) return;
      const random = new Random(seedOf('suitor', rid, world.now));
      court(world, player, random);
      world.plan(world.now + (4 + 5 * random.next()) * hour, 'suitorComes', { rid });
    },
    familyAnswers({ rid, childId, until, isYes }, world) {
      const suitor = relativeOf(world, rid, childId);
      const proposal = suitor?.adult.propose_data;
      if (!suitor || !proposal || !isOpen(suitor.adult) || proposal.propose_expire_time !== until) return;
      const random = new Random(seedOf('answer', childId, until));
      const asked = world.people.get(proposal.propose_rid);
      const houses = asked ? [asked] : neighbours(world, suitor.parent, random);
      const match = isYes && findMatch(world, houses, random, counterpart(matchOf(suitor.adult)));
      if (match) marry(world, match, suitor);
      else endProposal(world, suitor, Status.Rejected);
    },
  },
});
