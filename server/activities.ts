import { int, raw, table } from '../src/core/table';
import { type Tier, type TierReader, tierOfPlace } from '../src/game/activities/tiers';
import type { ActivityFamily } from '../src/game/activities/timedService';
import type { Sendable } from '../src/net/protocol/messages';
import type { Feature } from './feature';
import type { Person } from './people';
import type { Player } from './player';
import { byPlace, type Ranked } from './rankings';
import { refuse } from './refusal';
import type { World } from './world';

/** A participant's result, and the alliance it counts for. */
export interface Score {
  value: number;
  since: number;
  allianceId: number;
}

/** An alliance in a contest. Its members at the end share the prize. */
interface Team {
  id: number;
  name: string;
  lv: number;
  leader: number;
  members: number[];
}

/** One run of an activity, from its announcement until its gifts expire. It is saved: plain data. */
export interface Run {
  id: number;
  family: ActivityFamily;
  /** Selects the gifts in the reward tables, together with `startDay`: days since the server's opening. */
  set: number;
  startDay: number;
  startsAt: number;
  endsAt: number;
  closesAt: number;
  scores: Map<number, Score>;
  /** Claimed thresholds by player; 0 for the gift of a contest. */
  taken: Map<number, number[]>;
  /** Each player's highest power since the start. */
  peaks: Map<number, number>;
  /** The alliances as they were at the end. */
  teams?: Team[];
  /** Results by alliance, for activities in which they remain when a member leaves. */
  treasuries?: Map<number, { value: number; since: number }>;
}

declare module './world' {
  interface Shared {
    /** By activity id: an activity starts again only after its gifts have expired. */
    runs: Map<number, Run>;
  }
}

/** Activities that repeat in turn. */
export interface Round {
  ids: readonly number[];
  days: number;
  /** Days between two starts, counted from the day number `from`. Default: `days`. */
  every?: number;
  from?: number;
  /** Days after the end during which gifts can be claimed. */
  claimDays: number;
}

export interface TimedFamily {
  family: ActivityFamily;
  tiers: TierReader;
  rounds: readonly Round[];
  /** What the gifts are for: reached thresholds, or the final place of the player or alliance. */
  wins: 'threshold' | 'place' | 'alliancePlace';
  /** Restarts every midnight, with other gifts. */
  isDaily?: boolean;
  /** Uses the activity's id as gift set, independent of the server's age. */
  hasOneSet?: boolean;
  /** Replaces the player's own score, for activities in which others contribute. */
  progress?: (run: Run, player: Player) => number;
  /** Additional fields of the activity for clients. */
  extraFields?: (run: Run, player: Player) => object;
  /** Whether a player's or bot's deeds count. Default: always. */
  admits?: (who: Person, run: Run, world: World) => boolean;
  /** Runs at the end, instead of sending players their places. */
  end?: (run: Run, world: World) => void;
}

declare module './feature' {
  interface Feature {
    timed?: TimedFamily;
  }
}

/** The deed that each activity counts, and the id of its ticket item. */
export const measures = table('cfg_activity_list', { activity_type: int, deed: raw, ticket: int });

export const isRunning = ({ startsAt, endsAt }: Run, now: number) => startsAt <= now && now < endsAt;
export const isOver = ({ endsAt }: Run, now: number) => endsAt <= now;

const tiersOf = ({ id, set, startDay }: Run, { tiers }: TimedFamily): Tier[] =>
  tiers(set, startDay, measures.get(id)?.ticket);

/** Keeps the alliances as they are now: their members share the prize. */
export function keepTeams(run: Run, { shared }: World): void {
  run.teams = [...shared.alliances.values()].map(({ id, name, lv, leader, members }) => {
    return { id, name, lv, leader, members: [...members] };
  });
}

export const teamsOf = ({ teams }: Run, { shared }: World): readonly Team[] =>
  teams ?? [...shared.alliances.values()];

/** The alliance's members with a score for it, best first. */
export const contributions = ({ scores }: Run, { id, members }: Team) =>
  members
    .flatMap((rid) => {
      const score = scores.get(rid);
      return score?.allianceId === id ? [{ rid, ...score }] : [];
    })
    .sort((a, b) => b.value - a.value || a.since - b.since);

export function resultOf(run: Run, team: Team): { value: number; since: number } {
  if (run.treasuries) return run.treasuries.get(team.id) ?? { value: 0, since: 0 };
  const parts = contributions(run, team);
  const value = parts.reduce((sum, part) => sum + part.value, 0);
  return { value, since: Math.max(0, ...parts.map(({ since }) => since)) };
}

/** Ranks the players and bots of a home server, or its alliances. */
export function standings(run: Run, wins: TimedFamily['wins'], world: World, serverId: number): Ranked[] {
  if (wins === 'alliancePlace') {
    return teamsOf(run, world)
      .filter(({ leader }) => world.personOf(leader)?.serverId === serverId)
      .map((team): Ranked => {
        const { id, name, lv } = team;
        return { who: { id, name, lv }, ...resultOf(run, team) };
      })
      .filter(({ value }) => value > 0)
      .sort(byPlace);
  }
  return [...run.scores]
    .flatMap(([rid, { value, since }]): Ranked[] => {
      const person = world.people.get(rid);
      if (person?.serverId !== serverId) return [];
      const { name, lv, titleId } = person;
      return [{ who: { id: rid, name, lv, title_id: titleId, server_id: serverId }, value, since }];
    })
    .sort(byPlace);
}

/**
 * Returns the place (from 1) of a player or the player's alliance, and the type of gifts: 1 for members of an
 * alliance, 0 for its chief and single players. Undefined without a prize.
 */
export function prizeOf(run: Run, family: TimedFamily, who: Person, world: World) {
  const { wins } = family;
  const team = teamsOf(run, world).find(({ members }) => members.includes(who.rid));
  const own = wins === 'alliancePlace' ? team?.id : who.rid;
  const place = standings(run, wins, world, who.serverId).findIndex((each) => each.who.id === own) + 1;
  const tier = place > 0 ? tierOfPlace(tiersOf(run, family), place) : undefined;
  const type = wins === 'alliancePlace' && team?.leader !== who.rid ? 1 : 0;
  return tier && { place, type };
}

export function progressOf(run: Run, { wins, progress }: TimedFamily, player: Player): number {
  if (progress) return progress(run, player);
  const { person, world } = player;
  const score = run.scores.get(person.rid)?.value ?? 0;
  if (wins !== 'alliancePlace') return score;
  const team = teamsOf(run, world).find(({ members }) => members.includes(person.rid));
  return team ? resultOf(run, team).value : 0;
}

function toMessage(run: Run, family: TimedFamily, player: Player) {
  const { world, person } = player;
  const taken = run.taken.get(person.rid) ?? [];
  const isContest = family.wins !== 'threshold';
  return {
    id: run.id,
    start_time: run.startsAt,
    duration: run.endsAt - run.startsAt,
    remain: run.closesAt - run.endsAt,
    data_id: run.set,
    start_day: run.startDay,
    progress: progressOf(run, family, player),
    got_reward: isContest ? taken.length > 0 : taken,
    ticket_id: measures.get(run.id)?.ticket ?? 0,
    reward_rank: isContest && isOver(run, world.now) ? (prizeOf(run, family, person, world)?.place ?? 0) : 0,
    ...family.extraFields?.(run, player),
  };
}

/** Lists a family's announced, running and claimable activities. */
const listOf = (family: TimedFamily, player: Player) => ({
  activity_list: [...player.world.shared.runs.values()]
    .filter((run) => run.family === family.family)
    .map((run) => toMessage(run, family, player)),
});

type Push = 'S2C_PERSONAL_REWARD_ACTIVITY_GET';

/** Sends the list after activities have changed. */
export const sendList = (family: TimedFamily, player: Player): void =>
  player.push(`S2C_${family.family}_GET` as Push, listOf(family, player) as Sendable<Push>);

interface Claim {
  id: number;
  progress?: number;
}

export const isClosed = 300;
export const notEarned = 301;

/** Returns a running or claimable activity, or refuses the request. */
export function openRun({ family }: TimedFamily, { world }: Player, id: number): Run {
  const run = world.shared.runs.get(id);
  const isOpen = run?.family === family && run.startsAt <= world.now && world.now < run.closesAt;
  return isOpen ? run : refuse(isClosed);
}

function claim(family: TimedFamily, player: Player, id: number, threshold: number) {
  const { world, person } = player;
  const run = openRun(family, player, id);
  const isContest = family.wins !== 'threshold';
  if (isContest && !isOver(run, world.now)) refuse(notEarned);
  const prize = isContest ? prizeOf(run, family, person, world) : { place: threshold, type: 0 };
  if (!prize || (!isContest && progressOf(run, family, player) < threshold)) return refuse(notEarned);
  const all = tiersOf(run, family);
  const tier = isContest ? tierOfPlace(all, prize.place) : all.find(({ limit }) => limit === threshold);
  const gift = isContest ? 0 : threshold;
  const taken = run.taken.get(person.rid) ?? [];
  if (!tier || taken.includes(gift)) return refuse(notEarned);
  run.taken.set(person.rid, [...taken, gift]);
  player.give(...(tier.gifts[prize.type] ?? []));
  return isContest ? { id, rank: prize.place, type: prize.type } : { id, progress: threshold };
}

/**
 * Creates the server side of an activity family; the client side is a `timedService`. Handlers in `more` take
 * precedence.
 */
export function timedFamily(timed: TimedFamily, more: Feature = {}): Feature {
  const handlers = {
    [`C2S_${timed.family}_GET`]: (player: Player) => listOf(timed, player),
    [`C2S_${timed.family}_GET_REWARD`]: (player: Player, { id, progress = 0 }: Claim) =>
      claim(timed, player, id, progress),
  };
  return { ...more, timed, handlers: { ...(handlers as Feature['handlers']), ...more.handlers } };
}
