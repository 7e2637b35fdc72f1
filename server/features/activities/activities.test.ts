/*
 * Checks the calendar of timed activities from scheduling to the claiming of gifts, in a world
 * whose clock moves only when a test says so. Helpers send requests by family name, find runs in
 * the shared state and report deeds as the game would. Contest tests write scores straight into a
 * run, which lets them control places and ties. The variables `game` and `player` are replaced
 * when a world is opened, and the helpers read them at each call.
 */
import { deserialize, serialize } from 'node:v8';
import { beforeEach, expect, it } from 'vitest';
import { timeRewardTiers } from '../../../src/features/activities/tables';
import type { ActivityFamily } from '../../../src/game/activities/timedService';
import type { RequestName } from '../../../src/net/protocol/messages';
import { measures, type Run, standings } from '../../activities';
import type { GameServer } from '../../game';
import { openWorld } from '../../play';
import type { Player } from '../../player';
import { Refusal } from '../../refusal';
import type { Deeds } from '../../world';
import { alliancesOn } from '../alliances/alliance';

const start = Date.UTC(2026, 4, 12, 4);
const day = 86_400;
let now: number;
let game: GameServer;
let player: Player;

/**
 * With a record the world continues from saved state, otherwise it starts new. The player is
 * fetched again because the old object belongs to the previous world.
 */
function open(record?: object): void {
  game = openWorld({ now: () => now, after: () => () => {} }, record as never).game;
  game.issueTicket(1);
  player = game.playerOf(1, 1)!;
  game.world.people.set(player.rid, player.person);
}
beforeEach(() => {
  now = start;
  open();
});

/**
 * The `never` result can be assigned to whichever shape a helper declares.
 */
const ask = (name: string, request = {}) => game.handle(player, name as RequestName, request) as never;
const listed = (family: ActivityFamily): Record<string, never>[] =>
  (ask(`C2S_${family}_GET`) as { activity_list: Record<string, never>[] }).activity_list;
/**
 * Contests have no threshold, so their claims leave `progress` at 0.
 */
const claim = (family: ActivityFamily, id: number, progress = 0) =>
  ask(`C2S_${family}_GET_REWARD`, { id, progress }) as { rank: number; type: number };
const pass = (seconds: number) => game.world.moveClock(seconds);
const runs = (family: ActivityFamily): Run[] =>
  [...game.world.shared.runs.values()].filter((run) => run.family === family);
/**
 * The start is included and the end is not, so two runs in direct succession never both match.
 */
const running = (family: ActivityFamily) =>
  runs(family).find(({ startsAt, endsAt }) => startsAt <= game.world.now && game.world.now < endsAt)!;
/**
 * The default is evaluated at each call and so follows a replaced `player`.
 */
const act = (deed: keyof Deeds, amount: number, who = player.person) =>
  game.world.act(() => game.world.did(who, deed, amount));

it('always runs an activity of each family and none twice at once, whether time passes daily or in one step', () => {
  const families: ActivityFamily[] = [
    'DAILY_TARGET_ACTIVITY',
    'PERSONAL_REWARD_ACTIVITY',
    'PERSONAL_RANK_ACTIVITY',
    'LEAGUE_RANK_ACTIVITY',
  ];
  // For each activity id, the closing time of the run seen last.
  const windows = new Map<number, number>();
  for (let date = 0; date < 90; date++) {
    for (const family of families)
      expect([date, family, Boolean(running(family))]).toEqual([date, family, true]);
    for (const { id, startsAt, closesAt } of game.world.shared.runs.values()) {
      const before = windows.get(id) ?? 0;
      // A run either is the one already seen, with the same closing time, or starts no earlier
      // than that time. An id therefore never returns while its gifts can still be claimed.
      expect(startsAt >= before || closesAt === before).toBe(true);
      windows.set(id, closesAt);
    }
    // Tomorrow's activities are listed already.
    const tomorrow = runs('PERSONAL_REWARD_ACTIVITY').filter(({ startsAt }) => startsAt > game.world.now);
    expect(tomorrow.every(({ startsAt }) => startsAt - game.world.now < day * 1000)).toBe(true);
    pass(day);
  }
  // Kept before `open` replaces the world. The second world covers the same 90 days in one step
  // and must arrive at equal runs, so scheduling must not depend on how the clock is moved.
  const dayByDay = game.world.shared.runs;
  now = start;
  open();
  pass(90 * day);
  expect(game.world.shared.runs).toEqual(dayByDay);
});

it('counts deeds, gives each gift once, and continues after a restart', () => {
  const run = runs('PERSONAL_REWARD_ACTIVITY').find(({ startsAt }) => startsAt <= start)!;
  const deed = measures.get(run.id)!.deed as keyof Deeds;
  const [first, second] = timeRewardTiers(run.set);
  // Exactly the first threshold, which must be enough.
  act(deed, first!.limit);
  // The round trip through `node:v8` keeps maps and yields a separate copy, so the reopened world
  // shares no objects with the old one.
  open(deserialize(serialize(game.world.record)));
  expect(listed('PERSONAL_REWARD_ACTIVITY')).toContainEqual(
    expect.objectContaining({ id: run.id, progress: first!.limit, got_reward: [] }),
  );
  const [gift] = first!.gifts[0]!;
  const before = player.count(gift!.id);
  claim('PERSONAL_REWARD_ACTIVITY', run.id, first!.limit);
  expect(player.count(gift!.id) - before).toBe(gift!.amount);
  // One gift already taken, one above the progress, and an arbitrary number.
  for (const threshold of [first!.limit, second!.limit, 7]) {
    expect(() => claim('PERSONAL_REWARD_ACTIVITY', run.id, threshold)).toThrow(Refusal);
  }
  // The id exists, but in another family.
  expect(() => claim('PERSONAL_RANK_ACTIVITY', run.id)).toThrow(Refusal);
});

it('counts top-ups per day', () => {
  const topUp = (gems: number) => act('vipExp', gems);
  // Lies between the two thresholds claimed below, 60,000 and 360,000.
  topUp(70_000);
  const before = player.items.length;
  claim('DAILY_TARGET_ACTIVITY', 1001, 60_000);
  expect(player.items.length).toBeGreaterThan(before);
  expect(() => claim('DAILY_TARGET_ACTIVITY', 1001, 60_000)).toThrow(Refusal);
  expect(() => claim('DAILY_TARGET_ACTIVITY', 1001, 360_000)).toThrow(Refusal);
  pass(day);
  // The same activity goes on with an empty count and no gifts taken, instead of a new one taking
  // its place.
  expect(listed('DAILY_TARGET_ACTIVITY')).toMatchObject([{ id: 1001, progress: 0, got_reward: [] }]);
});

it('rewards the final place in a contest once, and only after its end', () => {
  const run = running('PERSONAL_RANK_ACTIVITY');
  const results: object[] = [];
  // Collects only the messages about finished contests, to prove that exactly one arrives.
  player.sendToClient = (name, values) => name.endsWith('RANK_ACTIVITY_END') && results.push(values);
  // Places are counted per home server, so rivals must come from the player's own.
  const neighbors = [...game.world.people.values()].filter(
    ({ serverId, rid }) => serverId === player.person.serverId && rid !== player.rid,
  );
  run.scores.set(neighbors[0]!.rid, { value: 9, since: 1, allianceId: 0 });
  run.scores.set(player.rid, { value: 5, since: 2, allianceId: 0 });
  // Same value as the player but reached later, which leaves the player in second place behind the
  // 9.
  run.scores.set(neighbors[1]!.rid, { value: 5, since: 3, allianceId: 0 });
  expect(() => claim('PERSONAL_RANK_ACTIVITY', run.id)).toThrow(Refusal);
  // Long enough for the contest to end, but not for the time to claim its reward to run out.
  pass(3 * day);
  expect(results).toEqual([{ id: run.id, rank: 2 }]);
  expect(claim('PERSONAL_RANK_ACTIVITY', run.id)).toMatchObject({ id: run.id, rank: 2 });
  expect(() => claim('PERSONAL_RANK_ACTIVITY', run.id)).toThrow(Refusal);
  pass(3 * day);
  expect(() => claim('PERSONAL_RANK_ACTIVITY', run.id)).toThrow(Refusal);
});

it('gives nothing to players who join an alliance after its contest', () => {
  const run = running('LEAGUE_RANK_ACTIVITY');
  const alliance = game.world.shared.alliances.get(1)!;
  const member = game.world.people.get(alliance.members[1]!)!;
  run.scores.set(member.rid, { value: 7, since: 1, allianceId: 1 });
  // Joins before the end without scoring, and shares the alliance's place all the same.
  alliance.members.push(player.rid);
  player.person.allianceId = 1;
  pass(3 * day);
  // Leaving after the end does not cost the reward, since the members were recorded when the
  // contest ended.
  alliance.members.pop();
  expect(claim('LEAGUE_RANK_ACTIVITY', run.id)).toMatchObject({ rank: 1, type: 1 });
  const late = game.world.newPlayer(2, 1);
  alliance.members.push(late.rid);
  // `claim` acts for this variable, so from here on it speaks for the newcomer.
  player = late;
  expect(() => claim('LEAGUE_RANK_ACTIVITY', run.id)).toThrow(Refusal);
});

it('ranks alliances of the same home server only', () => {
  const run = running('LEAGUE_RANK_ACTIVITY');
  const [own, other] = [1, 2].map((serverId) => alliancesOn(serverId, game.world)[0]!);
  // Scores belong to persons, and the ranking adds them up under the alliance stored with them.
  // The other alliance has more points, yet must not appear in the list of server 1.
  run.scores.set(own!.leader, { value: 5, since: 1, allianceId: own!.id });
  run.scores.set(other!.leader, { value: 9, since: 1, allianceId: other!.id });
  expect(standings(run, 'alliancePlace', game.world, 1)).toMatchObject([{ who: { id: own!.id }, value: 5 }]);
});

it('counts only power above the highest value since the start', () => {
  let run = running('PERSONAL_RANK_ACTIVITY');
  // Moves on day by day until the wanted contest is the one running.
  while (run.id !== 10_001) {
    pass(day);
    run = running('PERSONAL_RANK_ACTIVITY');
  }
  const value = () => run.scores.get(player.rid)?.value ?? 0;
  const hero = [...player.state.heroes.values()][0]!;
  // Changes the hero directly, then sends a request so that the game handles a message after each
  // change.
  const drill = (levels: number) => {
    hero.lv += levels;
    ask('C2S_HEROS_REQ');
  };
  drill(5);
  const gained = value();
  expect(gained).toBeGreaterThan(0);
  // Losing five levels and regaining them only returns to the earlier peak and adds nothing. The
  // next level goes beyond it and counts.
  drill(-5);
  drill(5);
  expect(value()).toBe(gained);
  drill(1);
  expect(value()).toBeGreaterThan(gained);
});
