/*
 * Invents the alliances that exist when a world begins, together with a plausible history. On each
 * server it chooses who has joined, picks leaders, spreads the others over their alliances and
 * then derives level, wealth, ranks and news from the members' invented contributions. The draws
 * use fixed seeds, so the same people lead to the same result.
 */
import { day, hour, minute } from '../../../src/core/spans';
import { addExp, memberLimit, NewsType } from '../../../src/features/alliances/rules';
import { constructions } from '../../../src/features/alliances/tables';
import type { Person } from '../../people';
import { Random, seedOf } from '../../random';
import { servers } from '../../servers';
import type { World } from '../../world';
import { type Alliance, newAlliance, rankIn } from './alliance';
import { ranksByContribution } from './ranks';
import talk from './talk.json';

/** Average number of members in a new world. One person in four has no alliance. */
const averageSize = 7;

/** Invents a bot's contributions before the world began. Players start with none. */
export function pastOf({ rid, createdAt }: Person, world: World): Person['membership'] {
  const blank = { earned: 0, building: 0, builtAt: 0, leftAt: 0, seenAt: world.now };
  if (world.players.has(rid)) return blank;
  // Seeding with the rid gives a bot the same past at every call with the same `world.now`, so
  // separate callers agree on it.
  const random = new Random(seedOf('contribution', rid));
  // Squaring makes small contributions common: a draw of 0.5 gives 30 a day, and the upper end is
  // 120.
  const perDay = random.next() ** 2 * 120;
  // The weight falls with the square of the type, so type 2 is four times rarer than type 1.
  const { type } = random.weighted(
    constructions.all.slice(0, 3).map(({ type }) => ({ type, weight: 1 / type ** 2 })),
  )!;
  return {
    ...blank,
    earned: Math.round(((world.now - createdAt) / day) * perDay),
    building: type,
    builtAt: world.now - random.int(1, 30) * hour,
    seenAt: world.now - random.int(0, 300) * minute,
  };
}

/** Strongest first. */
const byStrength = (a: Person, b: Person): number => levelsOf(b) - levelsOf(a);
const levelsOf = ({ heroes }: Person): number => heroes.reduce((sum, { lv }) => sum + lv, 0);

/** Picks a text in the chief's language. */
export const pickText = (kind: keyof typeof talk, { language }: Person, random: Random): string =>
  random.pick(talk[kind][language || 'en']);

/** Returns the names that a bot can give to an alliance. */
export const namesFrom = ({ language, family }: Person): string[] => [
  ...talk.name[language || 'en'],
  { cn: `${family}家`, en: `House ${family}`, ar: `آل ${family}` }[language || 'en'],
];

/** Derives level, wealth, ranks and news of a new alliance from its members' contributions. */
function applyPast(alliance: Alliance, members: readonly Person[], world: World): void {
  const pasts = members.map((person) => ({ person, ...pastOf(person, world) }));
  const contributed = pasts.reduce((sum, { earned }) => sum + earned, 0);
  // Experience is added in steps of 1000, rounded up: contributions of 2500 make three steps, or
  // 3000.
  for (let gained = 0; gained < contributed; gained += 1000) Object.assign(alliance, addExp(alliance, 1000));
  alliance.wealth = Math.round(contributed * 0.6);
  // Must be set before the news below, which stores each member's rank.
  alliance.officers = ranksByContribution(
    alliance,
    pasts.map(({ person: { rid }, earned }) => ({ rid, earned, isPlayer: false })),
  );
  const recent = pasts.filter(({ builtAt }) => world.now - builtAt < day);
  // `recent` goes back 24 hours and can reach into yesterday. Those constructions appear in the
  // news but don't use up today's limit.
  alliance.built = recent.filter(({ builtAt }) => world.dayOf(builtAt) === world.day).length;
  // Sorted from oldest to newest, the order in which `addNews` appends later. Ids start at a
  // thousand times the alliance's id: alliance 3 gets 3000, 3001 and so on, which stay distinct
  // for up to 1000 entries each.
  alliance.news = recent
    .sort((a, b) => a.builtAt - b.builtAt)
    .map(({ person, building, builtAt }, at) => ({
      league_id: alliance.id,
      id: alliance.id * 1000 + at,
      type: NewsType.Built,
      time: builtAt,
      content: [rankIn(alliance, person.rid), person.name, building].map(String),
    }));
}

/** Creates the bots' alliances on all servers. */
export function firstAlliances(world: World): Map<number, Alliance> {
  const random = new Random(11);
  const alliances = new Map<number, Alliance>();
  const names = new Set<string>();
  for (const { ServId } of servers) {
    const people = [...world.people.values()].filter(({ serverId }) => serverId === ServId);
    // Leaves out positions 2, 6, 10 and so on of the sorted list, so that people without an
    // alliance exist at every strength.
    const joined = people.sort(byStrength).filter((_, at) => at % 4 !== 2);
    // Rounded up: 30 joined people make 5 alliances.
    const leaders = random.some(joined, Math.ceil(joined.length / averageSize));
    const own = leaders.map((leader) => {
      const alliance = newAlliance(alliances.size + 1, leader, leader.createdAt);
      // Names are unique across all servers. The loop ends only when it draws an unused one, so
      // each language needs enough names for its leaders.
      do alliance.name = pickText('name', leader, random);
      while (names.has(alliance.name));
      names.add(alliance.name);
      alliance.notice = pickText('notice', leader, random);
      alliance.declaration = pickText('declaration', leader, random);
      // Every second alliance is open, starting with the first, as the map doesn't contain this
      // one yet.
      alliance.isOpen = alliances.size % 2 === 0;
      alliances.set(alliance.id, alliance);
      return alliance;
    });
    for (const person of joined) {
      // Worked out again for each person, because every placement can fill an alliance. The limit
      // of level 1 applies, since levels are raised only afterwards.
      const free = own.filter(({ members }) => members.length < memberLimit(1));
      if (!leaders.includes(person)) random.pick(free).members.push(person.rid);
    }
    // Needs the complete member lists, as the level and wealth come from the sum of all
    // contributions.
    for (const alliance of own) {
      applyPast(
        alliance,
        alliance.members.map((rid) => world.people.get(rid)!),
        world,
      );
    }
  }
  // `person.allianceId` is not set here; only the map tells who belongs where.
  return alliances;
}
