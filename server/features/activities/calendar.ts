/*
 * Plans, runs and ends the timed activities that other features describe as families with rounds.
 * The runs lie in the shared state under their activity id, so an id can have only one run at a
 * time. At midnight finished runs are settled, closed ones removed, daily ones reset and new ones
 * planned, in that order. In between, reported deeds reach the runs that measure them, change a
 * person's score there and are pushed as progress. Rankings and the opening of seasons read the
 * same runs.
 */
import { day } from '../../../src/core/spans';
import { rankTypes } from '../../../src/game/activities/rankTypes';
import {
  isRunning,
  keepTeams,
  measures,
  prizeOf,
  progressOf,
  type Round,
  type Run,
  sendList,
  standings,
  type TimedFamily,
} from '../../activities';
import { feature } from '../../feature';
import { features } from '../../features';
import type { Person } from '../../people';
import type { Deeds, World } from '../../world';
import { seasons } from '../player/seasons';
import { habits } from './habits';

declare module '../../world' {
  interface Deeds {
    /** Days with top-ups. */
    rechargeDays: number;
  }
}

declare module '../../player' {
  interface PlayerState {
    /**
     * Number of the world's day with the last top-up.
     */
    lastTopUp: number;
  }
}

/**
 * A function and not a constant: `features` imports this module in turn, so the list may not be
 * ready while this module loads.
 */
const families = (): TimedFamily[] => features.flatMap(({ timed }) => timed ?? []);
const familyOf = (run: Run): TimedFamily =>
  features.find(({ timed }) => timed?.family === run.family)!.timed!;

/** The gifts grow with the age of the world, after each such period. */
const daysPerAge = 180;
/** The daily gifts repeat after this many days. */
const dailySets = 14;

/** While one of these runs, the daily gifts are items that it needs. */
const itemActivities = [62_001, 62_002, 62_003, 62_004, 61_001, 61_002, 61_003];

/**
 * Sets 1 to 14 rotate by day, so day 30 gives 3. While an item activity runs, its position selects
 * a later set: the second one gives 16. If several run, the first in the list decides. `runs` is
 * passed while the shared state is still being created.
 */
function dailySet({ shared, now, day }: World, runs = shared.runs): number {
  const at = itemActivities.findIndex((id) => {
    const run = runs.get(id);
    return run && isRunning(run, now);
  });
  return at < 0 ? 1 + (day % dailySets) : 1 + dailySets + at;
}

function setOf(id: number, family: TimedFamily, world: World, runs?: Map<number, Run>): number {
  const { tiers, isDaily, hasOneSet } = family;
  // Activity 1001 in version 3 has the set 10,010,301. Versions must stay below 100, or they would
  // run into the id.
  const set = (version: number) => id * 10_000 + version * 100 + 1;
  if (hasOneSet) return id;
  if (isDaily) return set(dailySet(world, runs));
  let age = 1 + Math.floor(world.age / daysPerAge);
  // An age without gifts of its own falls back to the latest earlier one that has some. Age 1 is
  // used without a check.
  while (age > 1 && tiers(set(age)).length === 0) age--;
  return set(age);
}

function newRun(
  id: number,
  family: TimedFamily,
  { days, claimDays }: Round,
  [startsAt, firstDay]: [number, number],
  world: World,
  runs?: Map<number, Run>,
): Run {
  // Midnight in the world's time zone. An activity started by hand in the middle of a day
  // therefore still ends at a day's boundary.
  const endsAt = (firstDay + days) * day - world.zone;
  // Between `endsAt` and `closesAt` nothing more is counted, but the run still exists so that
  // rewards can be claimed.
  return {
    id,
    family: family.family,
    set: setOf(id, family, world, runs),
    startDay: firstDay - world.dayOf(world.record.openedAt),
    startsAt,
    endsAt,
    closesAt: endsAt + claimDays * day,
    scores: new Map(),
    taken: new Map(),
    peaks: new Map(),
  };
}

/** Schedules the round's activity for the period that includes `date`, if any. */
function announce(
  family: TimedFamily,
  round: Round,
  date: number,
  world: World,
  runs: Map<number, Run>,
): void {
  const { ids, days, every = days, from = 0 } = round;
  // With `from` 2, `every` 7 and `days` 3, date 17 belongs to turn 2, which covers days 16 to 18.
  // Date 19 falls into the pause and plans nothing.
  const turn = Math.floor((date - from) / every);
  const firstDay = turn * every + from;
  if (date >= firstDay + days) return;
  const startsAt = firstDay * day - world.zone;
  // Already planned. Each date is looked at both as tomorrow and as today, so this must not add a
  // second run.
  if (ids.some((id) => runs.get(id)?.startsAt === startsAt)) return;
  // An id stays occupied until its run is closed and removed, which keeps unclaimed rewards from
  // being overwritten.
  const free = ids.filter((id) => !runs.has(id));
  // Without a free id the index is `NaN`, the result `undefined`, and the turn is skipped.
  const id = free[turn % free.length];
  if (id !== undefined) runs.set(id, newRun(id, family, round, [startsAt, firstDay], world, runs));
}

/** Schedules the activities of today and tomorrow. */
function schedule(world: World, runs = world.shared.runs): Map<number, Run> {
  for (const family of families()) {
    for (const round of family.rounds) {
      for (const date of [world.day, world.day + 1]) announce(family, round, date, world, runs);
    }
  }
  return runs;
}

/** Records every player's power at the start. */
function recordPower(run: Run, world: World): void {
  if (measures.get(run.id)?.deed !== 'powerGained') return;
  // Only players get a peak; for bots the reported amounts are added up instead.
  for (const { person } of world.players.values()) run.peaks.set(person.rid, world.powerOf(person));
}

/** Starts an activity at once, outside its schedule. */
function startNow(id: number, world: World): void {
  const { runs } = world.shared;
  if (runs.get(id)?.startsAt === world.now) return;
  for (const family of families()) {
    const round = family.rounds.find(({ ids }) => ids.includes(id));
    if (!round) continue;
    const run = newRun(id, family, round, [world.now, world.day], world);
    // Replaces a run of the same id together with its scores and the gifts taken.
    runs.set(id, run);
    recordPower(run, world);
    // The new run may be one that decides the daily gifts, so those are chosen again, after it has
    // been stored.
    for (const daily of runs.values()) {
      if (familyOf(daily).isDaily) daily.set = setOf(daily.id, familyOf(daily), world);
    }
    pushLists(world);
    return;
  }
  throw new Error(`Unknown activity ${id}`);
}

function pushLists(world: World): void {
  for (const family of families()) {
    for (const player of world.online) sendList(family, player);
  }
}

function end(run: Run, world: World): void {
  const family = familyOf(run);
  family.end?.(run, world);
  // Families with an `end` of their own have finished here, and those with thresholds have no
  // places to announce.
  if (family.end || family.wins === 'threshold') return;
  // Fixes the members at the end of the contest, before prizes are determined, so that later
  // joining or leaving does not matter.
  if (family.wins === 'alliancePlace') keepTeams(run, world);
  for (const { person } of world.players.values()) {
    const prize = prizeOf(run, family, person, world);
    const name = `S2C_${run.family}_END` as 'S2C_PERSONAL_RANK_ACTIVITY_END';
    if (prize) world.push(person.rid, name, { id: run.id, rank: prize.place });
  }
}

/**
 * Returns the new score: the progress in the campaign, the power gained above the last peak, or the sum of
 * all amounts.
 */
function valueAfter(run: Run, who: Person, deed: string, amount: number, world: World): number {
  const before = run.scores.get(who.rid)?.value ?? 0;
  // The total is taken over as it is, so fights won before the start count as well.
  if (deed === 'campaign') return who.fightsWon;
  if (deed !== 'powerGained' || !world.players.has(who.rid)) return before + amount;
  const power = world.powerOf(who);
  // With a peak of 1000, a power of 1200 adds 200. Falling to 900 and returning to 1100 adds
  // nothing, as the peak is now 1200. Without a recorded peak, as for somebody who came after the
  // start, the reported amount counts in full.
  const peak = run.peaks.get(who.rid) ?? power - amount;
  run.peaks.set(who.rid, Math.max(power, peak));
  return before + Math.max(0, power - peak);
}

function count(run: Run, who: Person, deed: string, amount: number, world: World): void {
  const before = run.scores.get(who.rid);
  const value = valueAfter(run, who, deed, amount, world);
  const { admits } = familyOf(run);
  // An unchanged value must not be stored again, because `since` would become later and cost the
  // place in a tie.
  if (value === (before?.value ?? 0) || admits?.(who, run, world) === false) return;
  const { allianceId } = who;
  run.scores.set(who.rid, { value, since: world.now, allianceId });
  pushProgress(run, who, world);
}

/** Sends the progress to the player, or to all members of the alliance if it counts for them. */
function pushProgress(run: Run, { rid, allianceId }: Person, world: World): void {
  const family = familyOf(run);
  const isShared = family.wins === 'alliancePlace';
  // An alliance that is not found gives an empty list, and nobody is told.
  const concerned = isShared ? (world.shared.alliances.get(allianceId)?.members ?? []) : [rid];
  const name = `S2C_${run.family}_PROGRESS` as 'S2C_PERSONAL_REWARD_ACTIVITY_PROGRESS';
  for (const each of concerned) {
    const player = world.players.get(each);
    if (player?.isOnline) player.push(name, { id: run.id, progress: progressOf(run, family, player) });
  }
}

/** Deeds that count as another one. */
const countsAs: Partial<Record<string, string>> = { battles: 'campaign', chapters: 'campaign' };

// Seasons stay open until the run closes, so the days for claiming are included.
seasons.isOpen = (ids, { shared, now }) =>
  ids.some((id) => {
    const run = shared.runs.get(id);
    return run !== undefined && run.startsAt <= now && now < run.closesAt;
  });

export default feature({
  // The shared state does not exist yet at this point, so the runs are collected in a new map.
  shared: (world) => ({ runs: schedule(world, new Map()) }),
  newState: () => ({ lastTopUp: 0 }),
  commands: {
    event: {
      help: 'event ID             start an activity now',
      run: ({ world }, id) => startNow(id, world),
    },
  },
  daily: {
    '00:00': (world) => {
      const { runs } = world.shared;
      for (const run of runs.values()) {
        // Relies on this step running with the clock exactly at midnight, where runs end. It comes
        // before the removal, since a run without claim days closes at the same moment.
        if (run.endsAt === world.now) end(run, world);
        if (run.closesAt <= world.now) runs.delete(run.id);
        else if (familyOf(run).isDaily && run.startsAt < world.now) {
          // Starts the new day with the same run: scores and taken gifts are emptied and the day's
          // set is chosen.
          Object.assign(run, {
            scores: new Map(),
            taken: new Map(),
            set: setOf(run.id, familyOf(run), world),
          });
        }
      }
      // Comes after the removal, so that ids freed today can be used again at once.
      schedule(world);
      for (const run of runs.values()) if (run.startsAt === world.now) recordPower(run, world);
      pushLists(world);
    },
  },
  onDeeds: {
    vipExp({ rid }, _, world) {
      const player = world.players.get(rid);
      // Only the first top-up of a day counts as a new day. Bots have no player and stop here.
      if (!player || player.state.lastTopUp === world.day) return;
      player.state.lastTopUp = world.day;
      world.did(player, 'rechargeDays');
    },
    all(who, amount, world, deed: keyof Deeds) {
      for (const run of world.shared.runs.values()) {
        const wanted = measures.get(run.id)?.deed;
        // A deed counts under its own name or the one it stands for, so `battles` reaches runs
        // that measure `campaign`.
        if (!wanted || !isRunning(run, world.now) || ![deed, countsAs[deed]].includes(wanted)) continue;
        // Passes on the measured deed and not the reported one, because `valueAfter` chooses its
        // rule by that name.
        count(run, who, wanted, amount, world);
      }
    },
  },
  playBot(person, world, random) {
    const running = [...world.shared.runs.values()].filter((run) => isRunning(run, world.now));
    // The set reports each deed once, even if several runs measure it, because one report reaches
    // all of them.
    for (const deed of new Set(running.map(({ id }) => measures.get(id)?.deed as keyof Deeds))) {
      world.did(person, deed, habits[deed]?.(person, random, world) ?? 0);
    }
  },
  rankings: Object.fromEntries(
    [...rankTypes].map(([id, type]) => [
      type,
      (world: World, serverId: number) => {
        // Looked up at each request, since runs come and go. Outside the activity's time the
        // ranking is empty.
        const run = world.shared.runs.get(id);
        return run ? standings(run, familyOf(run).wins, world, serverId) : [];
      },
    ]),
  ),
});
