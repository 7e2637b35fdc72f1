/*
 * Runs the activities against a simulated world with its own server and clock. Tests set scores or
 * deeds on the server side, move time forward, and then check the proxies, the screens or the
 * texts on display. Time has to be stepped after each action, since replies and screens need it to
 * come through.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { command } from '../../../server/console';
import { TestWorld } from '../../../test/world';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import type { Node } from '../../engine/node';
import { stage } from '../../engine/stage';
import { ActivityRewardState } from '../../game/activities/ClaimBook';
import type { UIID } from '../../ui/registry';
import { screens } from '../../ui/screens';

/**
 * In seconds, as pass expects. Times of the server's runs are in milliseconds.
 */
const day = 86_400;
/**
 * Made anew for each test, so no scores, claims or open screens carry over.
 */
let world: TestWorld;

beforeEach(async () => {
  world = await TestWorld.enter({
    player: (player) => {
      player.person.name = 'Rowan Vale';
    },
  });
});
afterEach(() => world.end());

const runs = () => [...world.server.world.shared.runs.values()];
/**
 * The work has already started when it is passed in. Stepping the world gives the server time to
 * reply before the result is awaited.
 */
const answer = async <T>(work: Promise<T>): Promise<T> => {
  await world.step(0.5);
  return work;
};
/**
 * The step after the jump lets timers that have fallen due do their work, so one more second
 * passes than was asked for.
 */
const pass = async (seconds: number) => {
  world.jump(seconds);
  await world.step(1);
};
/**
 * Finds the first live node with exactly this text. If several match, such as the buttons of a
 * list, the first in the tree is taken.
 */
const nodeWith = (id: UIID, text: string): Node => {
  const tree = [...(screens.get(id)?.tree() ?? [])];
  return tree.find((node) => 'text' in node && node.text === text && node.isLive)!;
};

/** Returns the current activity of a family. */
function running(family: string) {
  // The start belongs to the run and the end doesn't, so of two runs that follow each other
  // directly only one matches.
  const { now } = world.server.world;
  return runs().find((run) => run.family === family && run.startsAt <= now && now < run.endsAt)!;
}
/**
 * Records a deed on the server, by default for the player.
 */
const did = (deed: 'vipExp' | 'yamenScore', amount: number, who = world.player.person) =>
  world.server.world.act(() => world.server.world.did(who, deed, amount));

// The amount is enough for the first two tiers but not for the third.
it('gives a gift once and exactly as shown, even if the reply is lost', async () => {
  did('vipExp', 400_000);
  const fly = vi.spyOn(ports, 'flyItems');
  ports.open('UI_ActivityRechageReward');
  await world.step(1);
  const { claims, tiers } = GameData.ActivityBaseProxy.getActivity(1001)!;
  const states = () => tiers.slice(0, 3).map(({ limit }) => claims.getState(limit));
  // The badge must agree with the states: two claimable gifts, count 2.
  expect([states(), GameData.ReminderProxy.getReminderCount('RehageReward', { activityID: 1001 })]).toEqual([
    [ActivityRewardState.canGet, ActivityRewardState.canGet, ActivityRewardState.inProcess],
    2,
  ]);
  const [gift] = tiers[0]!.gifts;
  // Counts are compared as differences, because the player may own some of these items already.
  const before = gift!.map(({ id }) => GameData.ItemProxy.getItemCount(id));

  // Takes the first live button, which belongs to the first tier.
  await world.tap(nodeWith('UI_ActivityRechageReward', 'Receive'));
  await world.step(0.5);
  expect(gift!.map(({ id }, at) => GameData.ItemProxy.getItemCount(id) - before[at]!)).toEqual(
    gift!.map(({ amount }) => amount),
  );
  expect(fly.mock.calls.map(([items]) => items)).toEqual([gift]);

  // From here on, this request gets no reply. The second tier must still end up as claimed, but
  // without a second flight of items.
  world.server.faults.never('C2S_DAILY_TARGET_ACTIVITY_GET_REWARD');
  await world.tap(nodeWith('UI_ActivityRechageReward', 'Receive'));
  await world.step(16);
  expect(states()).toEqual([ActivityRewardState.got, ActivityRewardState.got, ActivityRewardState.inProcess]);
  expect(fly).toHaveBeenCalledTimes(1);
});

// A set that differs each day would hide a claim carried over from the day before, so the test
// needs equal ones.
it('allows claiming the same daily gift again on the next day', async () => {
  // While this runs, the daily gifts are always the same.
  command(world.server, 'event 62001');
  // Looked up at each use, because a new day may bring a new activity object.
  const gift = () => GameData.ActivityDailyProxy.getActivity(1001)!;
  const { limit } = gift().tiers[0]!;
  // Collects the data_id of both days. One entry at the end proves that the gifts really were the
  // same.
  const sets = new Set<number>();
  for (let date = 0; date < 2; date++) {
    did('vipExp', limit);
    await world.step(0.5);
    await answer(gift().requestGet(limit));
    expect(gift().claims.getState(limit)).toBe(ActivityRewardState.got);
    sets.add(gift().message.data_id);
    await pass(day);
    // The new day starts without progress, so the gift isn't claimable until the limit is reached
    // again.
    expect(gift().claims.getState(limit)).toBe(ActivityRewardState.inProcess);
  }
  expect(sets.size).toBe(1);
});

it('ranks the player above an overtaken rival, and rewards the final place once', async () => {
  const run = running('PERSONAL_RANK_ACTIVITY');
  // Has to be on the player's server, but must not be the player.
  const rival = [...world.server.world.people.values()].find(
    ({ serverId, rid }) => serverId === world.player.person.serverId && rid !== world.player.rid,
  )!;
  // With all others removed, a score of 999,999 against 1,000,000 puts the player in second place.
  run.scores.clear();
  run.scores.set(rival.rid, { value: 1e6, since: 1, allianceId: 0 });
  run.scores.set(world.player.rid, { value: 1e6 - 1, since: 2, allianceId: 0 });
  const contest = GameData.ActivityProxy.getActivity(run.id)!;
  await answer(contest.requestRank());
  expect(contest.place).toBe(2);
  // Overtakes the rival after the ranking was loaded, so the right order appears only if it is
  // fetched again.
  run.scores.get(world.player.rid)!.value = 1e6 + 1;
  ports.open('UI_ActivityPersonalDetail', { id: run.id });
  await world.step(1);
  await world.tap(nodeWith('UI_ActivityPersonalDetail', 'Ranking List'));
  await world.step(1);
  const names = world.texts.filter((text) => [rival.name, 'Rowan Vale'].includes(text));
  // Only the last two matches count, since either name may also appear elsewhere on the screens.
  expect(names.slice(-2)).toEqual(['Rowan Vale', rival.name]);
  ports.close('UI_ActivityPersonalRank');

  // Contests have a single gift, claimed under key 0. It is refused while the contest runs.
  expect(contest.obstacleTo(0)).toBe('activity_21');
  await pass(3 * day);
  // The contest is over but still listed, with its one gift waiting.
  expect([contest.isAvailable, contest.isShow, GameData.ActivityProxy.reminderCnt]).toEqual([false, true, 1]);
  // Refetching and reloading give the same result.
  GameData.ActivityProxy.requestInfos();
  await world.step(0.1);
  expect(GameData.ActivityProxy.reminderCnt).toBe(1);
  await world.reload();
  await world.step(1);
  expect(GameData.ActivityProxy.reminderCnt).toBe(1);

  // The world has been reloaded, so the activity is looked up again.
  const again = GameData.ActivityProxy.getActivity(run.id)!;
  // A former member of an alliance has no place in its ranking, but keeps the gift.
  again.place = 0;
  ports.open('UI_ActivityPersonalDetail', { id: run.id });
  await world.step(1);
  // Searches the texts on display for the refusal. It must be absent both before and after the
  // claim, although the local place is 0.
  const isRefused = () => world.texts.includes("Don't meet the receiving conditions.");
  expect(isRefused()).toBe(false);
  const [gift] = again.tiers[0]!.gifts;
  const before = world.player.count(gift![0]!.id);
  await answer(again.requestGet());
  await world.step(1);
  // The place in this text can't come from the activity, where it was set to 0.
  expect(world.texts).toContain('Congratulations! You got 1 place.');
  expect(isRefused()).toBe(false);
  again.place = 1;
  ports.close('UI_ActivityPersonalDetail');
  expect(world.player.count(gift![0]!.id) - before).toBe(gift![0]!.amount);
  // The message about the end arrives after the claim. It must not make the gift claimable again
  // or bring back the badge.
  world.server.world.push(world.player.rid, 'S2C_PERSONAL_RANK_ACTIVITY_END', { id: run.id, rank: 1 });
  await world.step(0.5);
  expect([again.claims.getState(0), GameData.ActivityProxy.reminderCnt]).toEqual([
    ActivityRewardState.got,
    0,
  ]);
});

// The score equals the second tier's limit, so two gifts are claimable.
it('hides badges after the claim period, reports late claims, and shows badges for the next run', async () => {
  const run = running('PERSONAL_REWARD_ACTIVITY');
  const reward = GameData.TimeRewardProxy.getActivity(run.id)!;
  run.scores.set(world.player.rid, { value: reward.tiers[1]!.limit, since: 1, allianceId: 0 });
  GameData.TimeRewardProxy.requestInfos();
  await world.step(0.5);
  expect(reward.reminderCnt).toBe(2);
  // Jumping to 2 seconds before closing and stepping 1 more ends just inside the claim period; the
  // next pass goes beyond it.
  await pass((run.closesAt - world.server.world.now) / 1000 - 2);
  expect(reward.reminderCnt).toBe(2);
  await pass(3);
  expect(reward.reminderCnt).toBe(0);
  const toast = vi.spyOn(ports, 'toast');
  // The claim must be answered with a toast, although the badge is gone.
  await answer(reward.requestGet(reward.tiers[0]!.limit));
  expect(toast).toHaveBeenCalledWith('activity_20');

  // Starts another run under the same id, so the state of the closed run must not hide the new
  // one's badges.
  command(world.server, `event ${run.id}`);
  const next = runs().find(({ id }) => id === run.id)!;
  next.scores.set(world.player.rid, { value: reward.tiers[1]!.limit, since: 1, allianceId: 0 });
  GameData.TimeRewardProxy.requestInfos();
  await world.step(0.5);
  expect(reward.reminderCnt).toBe(2);
});

// Nothing may log an error while activities end beneath the screens that show them.
it('keeps running past midnight and the end of all activities, with any screen open', async () => {
  const personal = running('PERSONAL_RANK_ACTIVITY').id;
  const clan = running('LEAGUE_RANK_ACTIVITY').id;
  const reward = running('PERSONAL_REWARD_ACTIVITY').id;
  await answer(GameData.ActivityBaseProxy.getActivity(clan)!.requestRank());
  // The member screen takes its data as a parameter, so it has to be loaded beforehand.
  const data = (await answer(GameData.ActivityClanProxy.requestMembers(clan, 1)))!;
  const errors = vi.spyOn(console, 'error');
  const open: (() => void)[] = [
    () => ports.open('UI_MAINSCENE'),
    () => ports.open('UI_TimeReward'),
    () => ports.open('UI_TimeRewardDetail', { id: reward }),
    () => ports.open('UI_TimeRewardRanking', { id: reward }),
    () => ports.open('UI_ActivityPersonal'),
    () => ports.open('UI_ActivityPersonalDetail', { id: personal }),
    () => ports.open('UI_ActivityPersonalRank', { id: personal }),
    () => ports.open('UI_ActivityClan'),
    () => ports.open('UI_ActivityClanDetail', { id: clan }),
    () => ports.open('UI_ActivityClanRank', { id: clan }),
    () => ports.open('UI_ActivityClanMemberRank', { id: clan, data, name: 'Night Watch' }),
    () => ports.open('UI_ActivityRechageReward'),
  ];
  for (const show of open) {
    show();
    await world.step(0.6);
  }
  // Day by day, so that each midnight is passed in turn instead of all in a single jump.
  for (let date = 0; date < 7; date++) await pass(day);
  expect(errors).not.toHaveBeenCalled();
  // A long session lists the new activities.
  ports.close('UI_TimeReward');
  // Both sides are sorted because only the ids matter, not their order.
  expect(GameData.TimeRewardProxy.listed.map(({ id }) => id).sort()).toEqual(
    runs()
      .filter(
        ({ family, startsAt }) => family === 'PERSONAL_REWARD_ACTIVITY' && startsAt <= world.server.world.now,
      )
      .map(({ id }) => id)
      .sort(),
  );
});

// Four days are long enough for activities to finish while the list stays open.
it('replaces finished activities in an open list when a new day begins', async () => {
  ports.open('UI_TimeReward');
  for (let date = 0; date < 4; date++) await pass(day);
  expect(world.texts).not.toContain('The event is over.');
});

it('opens running activities from icons in the main scene', async () => {
  ports.open('UI_MAINSCENE');
  await world.step(1);
  ports.close('UI_Notice');
  await world.step(1);
  for (const [sign, id] of [
    ['Individual', 'UI_ActivityPersonal'],
    ['Alliance', 'UI_ActivityClan'],
    ['Time-limited', 'UI_TimeReward'],
    ['Top-up Event', 'UI_ActivityRechageReward'],
  ] as const) {
    await world.tap(nodeWith('UI_MAINSCENE', sign));
    await world.step(1);
    // The screen opened last must be the one that belongs to the icon.
    expect(screens.opened.at(-1)).toBe(id);
    ports.close(id);
    await world.step(0.5);
  }
});

// Compares the whole node tree before and after one second.
it('creates no nodes when countdowns tick', async () => {
  ports.open('UI_TimeReward');
  await world.step(1);
  const before = [...stage.root.tree()];
  const texts = world.texts.join();
  await world.step(1);
  // Proves that a countdown did tick; without this check, a frozen screen would pass too.
  expect(world.texts.join()).not.toBe(texts);
  expect([...stage.root.tree()]).toEqual(before);
});
