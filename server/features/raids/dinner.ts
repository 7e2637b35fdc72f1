/*
 * Runs the nightly boss fight of each home server on the state in world.shared.dinners.
 * startDinners opens the fights and plans the first dinnerCourse; each course plans its successor
 * and lets part of the bots strike. They hit through hitAdmiral, which ends the dinner when the
 * health reaches 0; otherwise the 21:00 entry ends it. The hits outlast the end, so the ranking
 * stays readable until the next start.
 */
import { day, minute } from '../../../src/core/spans';
import { DungeonTimeState, hitScore, raidHours } from '../../../src/features/raids/rules';
import { feature } from '../../feature';
import type { Person } from '../../people';
import { Random, seedOf } from '../../random';
import { byPlace, type Ranked } from '../../rankings';
import { servers } from '../../servers';
import type { World } from '../../world';
import { fightersOf } from './fighters';
import { phaseOf } from './hours';

/** The admiral's dinner: all players and bots of a home server attack the same boss. */
interface Dinner {
  day: number;
  isOpen: boolean;
  whole: number;
  left: number;
  /** Strength of the bots that attend tonight. */
  guests: Map<number, number>;
  /**
   * Summed damage by rid, with the time of the latest hit. Emptied at the start of a dinner,
   * unlike kills, which carry over.
   */
  hits: Map<number, { damage: number; since: number }>;
  /** Players and bots that have defeated the boss, latest last. */
  kills: { rid: number; name: string; time: number }[];
}

declare module '../../world' {
  interface Shared {
    /** By home server. */
    dinners: Map<number, Dinner>;
  }
  interface Deeds {
    /** Number of defeated bosses. */
    admirals: number;
  }
  interface Moments {
    lateDinner: Record<string, never>;
    dinnerCourse: { course: number };
  }
}

const courses = 20;
const hitsPerBot = 5;
/** Health of the boss, relative to the total strength of the attending bots. */
const healthRange = { least: 0.72, most: 1.06 };
const maxKills = 30;
/** In ms. Dinners that were missed longer ago aren't simulated. */
const maxDelay = 2 * day;

const newDinner = (): Dinner => ({
  day: 0,
  isOpen: false,
  whole: 0,
  left: 0,
  guests: new Map(),
  hits: new Map(),
  kills: [],
});

/** Attackers by damage, highest first. */
const attackersOf = ({ hits }: Dinner, world: World): Ranked[] =>
  [...hits]
    .flatMap(([rid, { damage, since }]) => {
      const who = world.personOf(rid);
      return who ? [{ who: rankedAs(who), value: damage, since }] : [];
    })
    .sort(byPlace);

const rankedAs = ({ rid, name, lv, titleId }: Person) => ({ id: rid, name, lv, title_id: titleId });

/**
 * Counts from 0, and gives -1 for someone who hasn't hit the boss.
 */
export const placeOf = (rid: number, dinner: Dinner, world: World): number =>
  attackersOf(dinner, world).findIndex(({ who }) => who.id === rid);

function startDinner(dinner: Dinner, serverId: number, world: World): void {
  const random = new Random(seedOf('dinner', serverId, world.day));
  const hosts = [...world.people.values()].filter((who) => who.serverId === serverId);
  const others = hosts.filter((who) => world.isBot(who) && random.next() < 0.7);
  const strengthOf = (who: Person) => fightersOf(who, world).reduce((sum, value) => sum + value, 0);
  dinner.guests = new Map(others.map((who) => [who.rid, strengthOf(who)]));
  const all = [...dinner.guests.values()].reduce((sum, value) => sum + value, 0);
  const share = healthRange.least + random.next() * (healthRange.most - healthRange.least);
  // With a total strength of 10,000,000 and a draw of 0.5, the share is 0.72 + 0.5 * 0.34 = 0.89
  // and the boss gets 8,900,000. The minimum applies if few or no bots attend.
  dinner.whole = Math.max(1_000_000, Math.round(all * share));
  dinner.left = dinner.whole;
  dinner.day = world.day;
  dinner.isOpen = true;
  dinner.hits = new Map();
}

function startDinners(world: World): void {
  if (world.delay > maxDelay) return;
  for (const [serverId, dinner] of world.shared.dinners) {
    startDinner(dinner, serverId, world);
    pushDinner(serverId, world);
  }
  world.plan(world.now + 2 * minute, 'dinnerCourse', { course: 1 });
}

/** Ends the dinner, and keeps the places for which players can claim a reward. */
function endDinner(dinner: Dinner, world: World): void {
  dinner.isOpen = false;
  dinner.guests.clear();
  // Places are fixed here from the hits, 0 for the most damage, so the last hit has to be recorded
  // before the dinner ends.
  for (const [place, { who }] of attackersOf(dinner, world).entries()) {
    const player = world.players.get(Number(who.id));
    if (player) player.state.raids.place = place;
  }
}

/** Hits the boss. Returns the damage done, and whether it was the last hit. */
export function hitAdmiral(dinner: Dinner, who: Person, strength: number, world: World) {
  // Capping at the remaining health makes left reach exactly 0 and the recorded damage add up to
  // whole: a strength of 50 against the last 10 counts as 10.
  const damage = Math.min(strength, dinner.left);
  const before = dinner.hits.get(who.rid)?.damage ?? 0;
  dinner.hits.set(who.rid, { damage: before + damage, since: world.now });
  dinner.left -= damage;
  who.raidScore += hitScore(damage);
  // Callers must check isOpen first: a hit on a beaten boss would do 0 damage and count as another
  // kill.
  const isKill = dinner.left === 0;
  if (isKill) {
    world.did(who, 'admirals');
    dinner.kills = [...dinner.kills, { rid: who.rid, name: who.name, time: world.now }].slice(-maxKills);
    endDinner(dinner, world);
  }
  return { damage, isKill };
}

export const dinnerMessage = ({ left, whole, isOpen, kills }: Dinner) => ({
  cur_hp: left,
  total_hp: whole,
  state: isOpen ? 1 : 0,
  kill_data: kills,
});

/** Sends the state of the dinner to all players of a home server, except `exceptRid`. */
export function pushDinner(serverId: number, world: World, exceptRid = 0): void {
  const dinner = dinnerMessage(world.shared.dinners.get(serverId)!);
  for (const player of world.online) {
    if (player.person.serverId === serverId && player.rid !== exceptRid)
      player.push('S2C_GLOBAL_GAERDAN_RET', dinner);
  }
}

function runCourse(dinner: Dinner, course: number, serverId: number, world: World): void {
  const random = new Random(seedOf('course', serverId, world.now));
  for (const [rid, strength] of dinner.guests) {
    const who = world.people.get(rid);
    // A hit earlier in this loop may have ended the dinner.
    if (!dinner.isOpen) break;
    // 20 / 5 = 4, so a bot strikes in every fourth course, and the rid spreads the bots over the
    // courses: rid 7 strikes in courses 1, 5, 9, 13 and 17.
    if (!who || (rid + course) % (courses / hitsPerBot) !== 0) continue;
    // Each hit is 70% to 130% of a fifth of the bot's strength, so five hits average its full
    // strength.
    hitAdmiral(dinner, who, Math.round((strength / hitsPerBot) * (0.7 + 0.6 * random.next())), world);
  }
  pushDinner(serverId, world);
}

export default feature({
  shared(world) {
    // The dinners don't exist until this function returns, so the check for a late start is
    // planned instead of run here.
    world.plan(world.now, 'lateDinner', {});
    return { dinners: new Map(servers.map(({ ServId }) => [ServId, newDinner()])) };
  },
  daily: {
    '20:00': startDinners,
    '21:00': (world) => {
      for (const [serverId, dinner] of world.shared.dinners) {
        if (dinner.isOpen) endDinner(dinner, world);
        pushDinner(serverId, world);
      }
    },
  },
  moments: {
    /** A new world may start during the dinner. */
    lateDinner(_, world) {
      // Prevents a second start on the same day, which would discard the hits made so far.
      const isMissed = [...world.shared.dinners.values()].every(({ day }) => day !== world.day);
      if (isMissed && phaseOf(world) === DungeonTimeState.inServer) startDinners(world);
    },
    dinnerCourse({ course }, world) {
      const next = world.now + raidHours().dinner.length / courses;
      // The chain continues through course 20 even if all bosses are beaten; closed dinners are
      // skipped below.
      if (course < courses) world.plan(next, 'dinnerCourse', { course: course + 1 });
      for (const [serverId, dinner] of world.shared.dinners) {
        if (dinner.isOpen) runCourse(dinner, course, serverId, world);
      }
    },
  },
  rankings: {
    1: (world, serverId) => {
      const dinner = world.shared.dinners.get(serverId);
      return dinner ? attackersOf(dinner, world) : [];
    },
  },
});
