import { rankTypes } from '../../../src/core/activities/rankTypes';
import {
  isRunning,
  measures,
  prizeOf,
  progressOf,
  type Round,
  type Run,
  standings,
  type TimedFamily,
  tellList,
} from '../../activities';
import { day } from '../../calendar';
import { canBeDone } from '../../deeds';
import { feature } from '../../feature';
import { features } from '../../features';
import type { Person } from '../../people';
import type { Deeds, World } from '../../world';
import { seasons } from '../player/seasons';
import { habits } from './habits';

declare module '../../world' {
  interface Deeds {
    /** Days on which something was topped up. */
    rechargeDays: number;
  }
}

declare module '../../player' {
  interface PlayerState {
    lastTopUp: number;
  }
}

const families = (): TimedFamily[] => features.flatMap(({ timed }) => timed ?? []);
const familyOf = (run: Run): TimedFamily => families().find(({ family }) => family === run.family)!;

/** The gifts become larger as the world grows older. */
const daysPerAge = 180;
/** Daily gifts come round after two weeks. */
const dailySets = 14;

function setOf(id: number, { tiers, isDaily }: TimedFamily, world: World): number {
  const set = (version: number) => id * 10_000 + version * 100 + 1;
  if (isDaily) return set(1 + (world.day % dailySets));
  let age = 1 + Math.floor(world.age / daysPerAge);
  while (age > 1 && tiers(set(age)).length === 0) age--;
  return set(age);
}

/** Lets a round have its activity for the time that holds this day. */
function announce(
  family: TimedFamily,
  { ids, days, claimDays }: Round,
  date: number,
  world: World,
  runs: Map<number, Run>,
): void {
  const turn = Math.floor(date / days);
  const startsAt = turn * days * day - world.zone;
  if (ids.some((id) => runs.get(id)?.startsAt === startsAt)) return;
  const free = ids.filter((id) => !runs.has(id) && canBeDone(measures.get(id)?.deed ?? ''));
  const id = free[turn % free.length];
  if (id === undefined) return;
  const endsAt = startsAt + days * day;
  runs.set(id, {
    id,
    family: family.family,
    set: setOf(id, family, world),
    startDay: world.dayOf(startsAt) - world.dayOf(world.record.openedAt),
    startsAt,
    endsAt,
    closesAt: endsAt + claimDays * day,
    scores: new Map(),
    taken: new Map(),
    peaks: new Map(),
  });
}

/** What runs today and what begins tomorrow. */
function turnPage(world: World, runs = world.shared.runs): Map<number, Run> {
  for (const family of families()) {
    for (const round of family.rounds) {
      for (const date of [world.day, world.day + 1]) announce(family, round, date, world, runs);
    }
  }
  return runs;
}

function end(run: Run, world: World): void {
  const family = familyOf(run);
  if (family.wins === 'threshold') return;
  if (family.wins === 'alliancePlace') {
    run.teams = [...world.shared.alliances.values()].map(({ id, name, lv, leader, members }) => {
      return { id, name, lv, leader, members: [...members] };
    });
  }
  for (const { person } of world.players.values()) {
    const prize = prizeOf(run, family, person, world);
    const name = `S2C_${run.family}_END` as 'S2C_PERSONAL_RANK_ACTIVITY_END';
    if (prize) world.push(person.rid, name, { id: run.id, rank: prize.place });
  }
}

/** What counts isn't always how much was done: how far somebody is, or how much stronger than ever before. */
function valueAfter(run: Run, who: Person, deed: string, amount: number, world: World): number {
  const before = run.scores.get(who.rid)?.value ?? 0;
  if (deed === 'campaign') return who.fightsWon;
  if (deed !== 'powerGained' || !world.players.has(who.rid)) return before + amount;
  const power = world.powerOf(who);
  const peak = run.peaks.get(who.rid) ?? power - amount;
  run.peaks.set(who.rid, Math.max(power, peak));
  return before + Math.max(0, power - peak);
}

function count(run: Run, who: Person, deed: string, amount: number, world: World): void {
  const before = run.scores.get(who.rid);
  const value = valueAfter(run, who, deed, amount, world);
  if (value === (before?.value ?? 0)) return;
  const { allianceId } = who;
  run.scores.set(who.rid, { value, since: world.now, allianceId });
  tellProgress(run, who, world);
}

function tellProgress(run: Run, who: Person, world: World): void {
  for (const player of world.present) {
    const family = familyOf(run);
    const isShared = family.wins === 'alliancePlace';
    const concerns = isShared
      ? who.allianceId && player.person.allianceId === who.allianceId
      : player.rid === who.rid;
    if (!concerns) continue;
    const name = `S2C_${run.family}_PROGRESS` as 'S2C_PERSONAL_REWARD_ACTIVITY_PROGRESS';
    player.push(name, { id: run.id, progress: progressOf(run, family, player) });
  }
}

/** Deeds that count under another name. */
const causes: Partial<Record<string, string>> = { battles: 'campaign', chapters: 'campaign' };

seasons.isOpen = (ids, { shared, now }) =>
  ids.some((id) => {
    const run = shared.runs.get(id);
    return run !== undefined && run.startsAt <= now && now < run.closesAt;
  });

export default feature({
  shared: (world) => ({ runs: turnPage(world, new Map()) }),
  fresh: () => ({ lastTopUp: 0 }),
  daily: {
    '00:00': (world) => {
      const { runs } = world.shared;
      for (const run of runs.values()) {
        if (run.endsAt === world.now) end(run, world);
        if (run.closesAt <= world.now) runs.delete(run.id);
        else if (familyOf(run).isDaily && run.startsAt < world.now) {
          Object.assign(run, {
            scores: new Map(),
            taken: new Map(),
            set: setOf(run.id, familyOf(run), world),
          });
        }
      }
      turnPage(world);
      for (const run of runs.values()) {
        if (run.startsAt !== world.now || measures.get(run.id)?.deed !== 'powerGained') continue;
        for (const { person } of world.players.values()) run.peaks.set(person.rid, world.powerOf(person));
      }
      for (const family of families()) {
        for (const player of world.present) tellList(family, player);
      }
    },
  },
  hears: {
    vipExp({ rid }, _, world) {
      const player = world.players.get(rid);
      if (!player || player.state.lastTopUp === world.day) return;
      player.state.lastTopUp = world.day;
      world.did(player, 'rechargeDays');
    },
    all(who, amount, world, deed: keyof Deeds) {
      for (const run of world.shared.runs.values()) {
        const wanted = measures.get(run.id)?.deed;
        if (!wanted || !isRunning(run, world.now) || ![deed, causes[deed]].includes(wanted)) continue;
        count(run, who, wanted, amount, world);
      }
    },
  },
  visit(person, world, random) {
    const running = [...world.shared.runs.values()].filter((run) => isRunning(run, world.now));
    for (const deed of new Set(running.map(({ id }) => measures.get(id)?.deed as keyof Deeds))) {
      world.did(person, deed, habits[deed]?.(person, random, world) ?? 0);
    }
  },
  rankings: Object.fromEntries(
    [...rankTypes].map(([id, type]) => [
      type,
      (world: World, serverId: number) => {
        const run = world.shared.runs.get(id);
        return run ? standings(run, familyOf(run).wins, world, serverId) : [];
      },
    ]),
  ),
});
