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

/** What somebody has done for an activity, and for which alliance. */
export interface Score {
  value: number;
  since: number;
  allianceId: number;
}

/** An alliance at a contest. Who belongs to it at the end wins with it. */
interface Team {
  id: number;
  name: string;
  lv: number;
  leader: number;
  members: number[];
}

/** An activity from its announcement until its gifts are gone: plain data. */
export interface Run {
  id: number;
  family: ActivityFamily;
  /** Its gifts in the reward tables, and the day of the world whose version of them counts. */
  set: number;
  startDay: number;
  startsAt: number;
  endsAt: number;
  closesAt: number;
  scores: Map<number, Score>;
  /** The gifts that each player has taken. */
  taken: Map<number, number[]>;
  /** The highest power of each player since it began. */
  peaks: Map<number, number>;
  /** The alliances as they were at the end. */
  teams?: Team[];
  /** What was done for each alliance, where it stays with the alliance when somebody leaves. */
  treasuries?: Map<number, { value: number; since: number }>;
}

declare module './world' {
  interface Shared {
    /** By the number of the activity: it rests until its last gift is gone. */
    runs: Map<number, Run>;
  }
}

/** Activities that take turns, for ever. */
export interface Round {
  ids: readonly number[];
  days: number;
  /** One begins every so many days, on the day with this number. Without it, one follows the other. */
  every?: number;
  from?: number;
  /** How long gifts can be taken afterwards. */
  claimDays: number;
}

export interface TimedFamily {
  family: ActivityFamily;
  tiers: TierReader;
  rounds: readonly Round[];
  /** Each threshold has a gift, or each place at the end, or the place of the alliance. */
  wins: 'threshold' | 'place' | 'alliancePlace';
  /** Every midnight it begins anew, with other gifts. */
  isDaily?: boolean;
  /** Its gifts have the number of the activity, and stay as they are while the world grows older. */
  hasOneSet?: boolean;
  /** How far a player is, where others help him. */
  progress?: (run: Run, player: Player) => number;
  /** What its clients are told besides. */
  tell?: (run: Run, player: Player) => object;
  /** Whose deeds count; without it, everybody's. */
  admits?: (who: Person, run: Run, world: World) => boolean;
  /** What happens at its end, in place of telling each player his place. */
  end?: (run: Run, world: World) => void;
}

declare module './feature' {
  interface Feature {
    timed?: TimedFamily;
  }
}

/** What counts for an activity, and the item that it awards as its ticket. */
export const measures = table('cfg_activity_list', { activity_type: int, deed: raw, ticket: int });

export const isRunning = ({ startsAt, endsAt }: Run, now: number) => startsAt <= now && now < endsAt;
export const isOver = ({ endsAt }: Run, now: number) => endsAt <= now;

/** What can be won. */
const tiersOf = ({ id, set, startDay }: Run, { tiers }: TimedFamily): Tier[] =>
  tiers(set, startDay, measures.get(id)?.ticket);

/** Who belongs to an alliance now wins with it. */
export function keepTeams(run: Run, { shared }: World): void {
  run.teams = [...shared.alliances.values()].map(({ id, name, lv, leader, members }) => {
    return { id, name, lv, leader, members: [...members] };
  });
}

export const teamsOf = ({ teams }: Run, { shared }: World): readonly Team[] =>
  teams ?? [...shared.alliances.values()];

/** The members of an alliance who have done something for it, the best first. */
export const contributions = ({ scores }: Run, { id, members }: Team) =>
  members
    .flatMap((rid) => {
      const score = scores.get(rid);
      return score?.allianceId === id ? [{ rid, ...score }] : [];
    })
    .sort((a, b) => b.value - a.value || a.since - b.since);

/** What an alliance has reached, and when. */
function resultOf(run: Run, team: Team): { value: number; since: number } {
  if (run.treasuries) return run.treasuries.get(team.id) ?? { value: 0, since: 0 };
  const parts = contributions(run, team);
  const value = parts.reduce((sum, part) => sum + part.value, 0);
  return { value, since: Math.max(0, ...parts.map(({ since }) => since)) };
}

/** Who takes part in an activity of a home server, in order. */
export function standings(run: Run, wins: TimedFamily['wins'], world: World, serverId: number): Ranked[] {
  if (wins === 'alliancePlace') {
    return teamsOf(run, world)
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

/** The place from 1, of a player or the player's alliance, with the group of gifts; nothing without one. */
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

function tell(run: Run, family: TimedFamily, player: Player) {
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
    ...family.tell?.(run, player),
  };
}

/** Everything of a family that runs, gives its gifts or is announced. */
const listOf = (family: TimedFamily, player: Player) => ({
  activity_list: [...player.world.shared.runs.values()]
    .filter((run) => run.family === family.family)
    .map((run) => tell(run, family, player)),
});

type Push = 'S2C_PERSONAL_REWARD_ACTIVITY_GET';

/** Who stays hears of what has come. */
export const tellList = (family: TimedFamily, player: Player): void =>
  player.push(`S2C_${family.family}_GET` as Push, listOf(family, player) as Sendable<Push>);

interface Claim {
  id: number;
  progress?: number;
}

export const isClosed = 300;
export const notEarned = 301;

/** An activity whose gifts can be taken, or that still runs. */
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

/** The server's half of a family of activities; its other half is a `timedService`. What `more` answers goes first. */
export function timedFamily(timed: TimedFamily, more: Feature = {}): Feature {
  const handlers = {
    [`C2S_${timed.family}_GET`]: (player: Player) => listOf(timed, player),
    [`C2S_${timed.family}_GET_REWARD`]: (player: Player, { id, progress = 0 }: Claim) =>
      claim(timed, player, id, progress),
  };
  return { ...more, timed, handlers: { ...(handlers as Feature['handlers']), ...more.handlers } };
}
