import { hour, minute } from '../../../src/core/spans';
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
    /** A bot proposes to a player. */
    suitorComes: { rid: number };
    /** A bot answers the proposal of a player. */
    familyAnswers: { rid: number; childId: number; until: number; isYes: boolean };
  }
}

/** Unmarried children that a bot can have. */
const maxChildren = 2;
const maxCandidates = 6;
/** Bots provide candidates if there are fewer. */
const minCandidates = 3;
/** Bots stop proposing to a player who has this many proposals. */
const maxSuitors = 12;

const randomMatch = (random: Random): Match => ({ sex: random.int(0, 1), identity: random.int(1, 7) });

const counterpart = ({ sex, identity }: Match): Match => ({ sex: 1 - sex, identity });

/** Adds a grown child to a bot's family, if there is room for it. */
function addAdult(world: World, parent: Person, random: Random, { sex, identity }: Match): Adult | undefined {
  const { adults, language, lv } = parent;
  if (adults.length >= maxChildren) return undefined;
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

/** Returns what a bot's children and their marriages add to its strength, by rank. */
const childrenOf = ({ rid, lv }: Person) => drawUpbringing(new Random(seedOf('children', rid)), lv, lv);

/** Returns the people on the same server, starting at a random one. */
function neighbors(world: World, { serverId, rid }: Person, random: Random): Person[] {
  const all = [...world.people.values()].filter((other) => other.serverId === serverId && other.rid !== rid);
  return all.splice(random.int(0, all.length - 1)).concat(all);
}

/** Returns a single child of a bot that matches, or adds a new one. */
function findMatch(
  world: World,
  houses: readonly Person[],
  random: Random,
  wish: Match,
): Relative | undefined {
  const others = houses.filter((house) => world.isBot(house));
  for (const parent of others) {
    const adult = parent.adults.find((each) => each.status === Status.Single && matchesWish(each, wish));
    if (adult) return { parent, adult };
  }
  for (const parent of others) {
    const adult = addAdult(world, parent, random, wish);
    if (adult) return { parent, adult };
  }
  return undefined;
}

const matchesWish = ({ sex, standing }: Adult, wish: Match): boolean =>
  sex === wish.sex && standing === wish.identity;

const proposesToAll = (adult: Adult): boolean => isOpen(adult) && adult.propose_data?.propose_rid === 0;

/** Returns all children on a server who propose to everyone. */
const suitorsAt = (world: World, serverId: number): Relative[] =>
  [...world.people.values()]
    .filter((parent) => parent.serverId === serverId)
    .flatMap((parent) => parent.adults.filter(proposesToAll).map((adult) => ({ parent, adult })));

/** Returns candidates for a grown child. Those from `before` are only used if there are no others. */
export function candidatesFor(
  world: World,
  { parent, adult }: Relative,
  before: readonly { childId: number }[] = [],
): { rid: number; childId: number }[] {
  const { random } = world;
  const wish = counterpart(matchOf(adult));
  const open = suitorsAt(world, parent.serverId).filter(
    (suitor) => suitor.parent !== parent && matchesWish(suitor.adult, wish),
  );
  const isNew = (suitor: Relative) => !before.some(({ childId }) => childId === suitor.adult.child_id);
  const found = random.some(open.filter(isNew), maxCandidates);
  for (let missing = minCandidates - found.length; missing > 0; missing--) {
    const match = findMatch(world, neighbors(world, parent, random), random, wish);
    if (!match) break;
    propose(world, match, 0);
    found.push(match);
  }
  if (found.length < minCandidates) found.push(...open.filter((suitor) => !isNew(suitor)));
  return found.map((suitor) => ({ rid: suitor.parent.rid, childId: suitor.adult.child_id }));
}

/** Plans the answer of bots to a player's proposal. Some never answer. */
export function planAnswer(world: World, { parent, adult }: Relative): void {
  const { propose_rid: to = 0, propose_expire_time: until = 0 } = adult.propose_data ?? {};
  const { random } = world;
  const mood = random.next();
  const isYes = mood < 0.7;
  const isSilent = to === 0 ? !isYes : mood > 0.9;
  if (world.players.has(to) || isSilent) return;
  const answerAt = world.now + 3 * minute * 2 ** (random.next() * 7);
  world.plan(answerAt, 'familyAnswers', { rid: parent.rid, childId: adult.child_id, until, isYes });
}

/** After a player's first exam, bots begin to propose. */
export function awaitSuitors({ world, rid, person }: Player): void {
  if (person.adults.length === 1)
    world.plan(world.now + (1 + 2 * world.random.next()) * minute, 'suitorComes', { rid });
}

/** Lets a bot propose to a player, usually with a matching child. */
function proposeToPlayer(world: World, player: Person, random: Random): void {
  const houses = neighbors(world, player, random);
  const asking = houses
    .flatMap(({ adults }) => adults)
    .filter((adult) => adult.propose_data?.propose_rid === player.rid);
  const free = player.adults.filter(({ status }) => status === Status.Single);
  if (asking.length >= maxSuitors || free.length === 0) return;
  const wish = random.next() < 0.85 ? counterpart(matchOf(random.pick(free))) : randomMatch(random);
  const suitor = findMatch(world, houses, random, wish);
  if (suitor) propose(world, suitor, player.rid);
}

export default feature({
  shared: () => ({ lastChild: 0 }),
  person: () => ({ adults: [] }),
  strength: (who, world) => (world.isBot(who) ? [childrenOf(who)] : []),
  playBot(parent, world, random) {
    if (random.next() < 0.2) addAdult(world, parent, random, randomMatch(random));
    if (parent.adults.length === 0) return;
    const adult = random.pick(parent.adults);
    if (adult.status === Status.Single && random.next() < 0.4) propose(world, { parent, adult }, 0);
    if (!proposesToAll(adult) || random.next() > 0.2) return;
    const wish = counterpart(matchOf(adult));
    const match = suitorsAt(world, parent.serverId).find(
      (other) => other.parent !== parent && world.isBot(other.parent) && matchesWish(other.adult, wish),
    );
    if (match) marry(world, { parent, adult }, match);
  },
  moments: {
    suitorComes({ rid }, world) {
      const player = world.personOf(rid);
      if (!player) return;
      const random = new Random(seedOf('suitor', rid, world.now));
      proposeToPlayer(world, player, random);
      world.plan(world.now + (4 + 5 * random.next()) * hour, 'suitorComes', { rid });
    },
    familyAnswers({ rid, childId, until, isYes }, world) {
      const suitor = relativeOf(world, rid, childId);
      const proposal = suitor?.adult.propose_data;
      if (!suitor || !proposal || !isOpen(suitor.adult) || proposal.propose_expire_time !== until) return;
      const random = new Random(seedOf('answer', childId, until));
      const asked = world.people.get(proposal.propose_rid);
      const houses = asked ? [asked] : neighbors(world, suitor.parent, random);
      const match = isYes && findMatch(world, houses, random, counterpart(matchOf(suitor.adult)));
      if (match) marry(world, match, suitor);
      else endProposal(world, suitor, Status.Rejected);
    },
  },
});
