/*
 * Fills a new world with 300 bots that look as if they had played since they joined. One generator
 * with a fixed seed draws server, age and name, while level, VIP level and heroes are calculated
 * from the bot's id, its age and the game's tables.
 */
import { day } from '../src/core/spans';
import { ChatType, channelRules } from '../src/features/chat/rules';
import { heroTemplates, peerages } from '../src/features/heroes/tables';
import { levels } from '../src/features/player/tables';
import { randomName } from './names';
import { type HeroLevel, newPerson, type PersonBasics } from './people';
import { Random, seedOf } from './random';
import { servers } from './servers';

interface Progress {
  lv: number;
  vip: number;
  heroes: HeroLevel[];
}

const rankOf = (lv: number): number =>
  peerages.all.find(({ hero_lv_max }) => lv <= hero_lv_max)?.peerage_id ?? 1;

/** Half of the bots have the VIP level that the channels require; the others stay far below it. */
function vipOf(generosity: number, share: number): number {
  return generosity < 0.5
    ? Math.floor(generosity * 7 * share)
    : channelRules(ChatType.Nomal).vip + Math.floor((generosity - 0.5) * 6 * share);
}

/** Calculates a bot's progress from its id and its age in days. Each bot has its own pace and limits. */
export function botProgress(rid: number, days: number): Progress {
  // The order of these draws is part of the result: one that is added or moved changes the later
  // values of every bot.
  const random = new Random(seedOf('pace', rid));
  const top = random.int(4, 18);
  const haste = 6 + random.next() * 40;
  const generosity = random.next();
  const charm = random.next() * 25;
  const skill = 0.7 + random.next() * 0.6;
  const favorites = random.some(
    heroTemplates.all.map(({ hero_id }) => hero_id),
    heroTemplates.all.length,
  );

  // Nears 1 with age: at a haste of 20, 20 days give 0.63, so a top of 10 leads to rank 6.7 and lv
  // 6.
  const share = 1 - Math.exp(-days / haste);
  const rank = 1 + (top - 1) * share;
  const lv = Math.floor(rank);
  const strength = Math.min(1, (rank / 18) ** 2.2 * skill);
  const byRank = levels.all.filter((level) => level.lv <= lv).flatMap(({ hero_id }) => hero_id);
  // `slice` cuts off the fraction: charm 20 at rank 9 gives 10 favorites. The set drops heroes
  // that the levels have already brought.
  const court = new Set([...byRank, ...favorites.slice(0, (charm * rank) / 18)]);
  return {
    lv,
    vip: vipOf(generosity, share),
    heroes: [...court].map((id) => {
      // Falls from 1 for the first favorite towards 0.2 for the last, so a bot's heroes differ in
      // level.
      const care = 1 - (0.8 * favorites.indexOf(id)) / favorites.length;
      const heroLv = 1 + Math.floor(strength * 399 * care);
      return { id, lv: heroLv, peerage: rankOf(heroLv) };
    }),
  };
}

const firstRid = 100_001;

/** Creates the bots of a new world, which have joined within `period`. */
export function populate(now: number, period: number): PersonBasics[] {
  const random = new Random(7);
  const taken = new Set<string>();
  return Array.from({ length: 300 }, (_, at) => {
    const createdAt = now - random.int(0, period);
    const person = newPerson(firstRid + at, random.pick(servers).ServId, createdAt);
    // Draws again while the name is taken, so `randomName` must be able to yield at least 300
    // different names.
    do Object.assign(person, randomName(random));
    while (taken.has(person.name));
    taken.add(person.name);
    person.memberId = random.int(1, 2) * 1000 + random.int(1, 10);
    return Object.assign(person, botProgress(person.rid, (now - createdAt) / day));
  });
}
