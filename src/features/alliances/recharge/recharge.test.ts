/*
 * Plays the recharge event from end to end against a test server that runs in the same process.
 * Each test starts with the player in the first of two alliances and the event running; server
 * commands then move the clock and add top-ups. World steps let messages and screens catch up
 * before anything is checked. The tests cover claiming and badges, changing alliance, expulsion,
 * and the end and restart of the event.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { command } from '../../../../server/console';
import { type Alliance, alliancesOn } from '../../../../server/features/alliances/alliance';
import { admit, pushRecord, removeMember } from '../../../../server/features/alliances/membership';
import { TestWorld } from '../../../../test/world';
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { screens } from '../../../ui/screens';

const event = 21_002;
const id = 'UI_QVActivityClanTimeReward';
/**
 * In seconds, the unit that `pass` hands to the clock command.
 */
const day = 86_400;
let world: TestWorld;
let alliance: Alliance;
let other: Alliance;

beforeEach(async () => {
  world = await TestWorld.enter({
    player({ person, world }) {
      person.name = 'Rowan Vale';
      // The player joins the first alliance; the second serves as the place to move to.
      [alliance, other] = alliancesOn(1, world) as [Alliance, Alliance];
      admit(alliance, person, world);
    },
  });
  command(world.server, `event ${event}`);
  await world.step(0.5);
});
afterEach(() => world.end());

const here = () => world.server.world;
/**
 * Raises a member's `vipExp` directly on the server, so no client has to pay.
 */
const topUp = (rid: number) => here().act(() => here().did(here().people.get(rid)!, 'vipExp', 60_000));
const pass = async (seconds: number) => {
  command(world.server, `clock ${seconds}s`);
  await world.step(1);
};
const nodes = (screen: Parameters<typeof screens.get>[0]) => [...screens.get(screen)!.tree()];
const tapText = async (text: string) => {
  // Matches the whole text and skips nodes that aren't live, so a covered or inactive button with
  // the same words isn't tapped.
  await world.tap(nodes(id).find((node) => 'text' in node && node.text === text && node.isLive)!);
  await world.step(1);
};
const badges = () => {
  const { ReminderProxy, ActivityClanTimeProxy } = GameData;
  // The first value counts the reminders under the alliance entry, the second is the event's own
  // badge.
  return [ReminderProxy.getReminderCount('Clan'), ActivityClanTimeProxy.hasNews];
};

it('unlocks a gift when enough members have topped up, and shows a badge in the hall', async () => {
  ports.open('UI_QVClan');
  await world.step(1);
  // Nothing can be claimed yet, but there are unfinished tiers and the player hasn't opened the
  // screen.
  expect(badges()).toEqual([0, true]);
  await world.tap(nodes('UI_QVClan').find(({ name }) => name === 'btn_recharge')!);
  await world.step(1);
  // Opening the screen stored the time, so unfinished tiers alone no longer show a badge.
  expect(badges()).toEqual([0, false]);
  expect(world.texts).toContain('No top-up info of alliance members');

  // Four members and the player make five payers, which is the limit of the first tier.
  for (const rid of alliance.members.slice(0, 4)) topUp(rid);
  command(world.server, 'topup 10001');
  await world.step(1);
  // The player's own top-up also raises the VIP level, and the window for that would cover the
  // gifts.
  screens.close('UI_VIPLevelUp');
  await world.step(1);
  // The badge is back although the screen was seen today, because a claimable gift counts
  // regardless of that.
  expect(badges()).toEqual([1, true]);
  expect(world.texts).toEqual(expect.arrayContaining(['Alliance recharge people reach: 5/5', 'Rowan Vale']));

  const [gift] = GameData.ActivityClanTimeProxy.event!.tiers[0]!.gifts[0]!;
  // Counted before the claim, so the check below holds whatever the player already owned.
  const before = world.player.count(gift!.id);
  await tapText('Receive');
  expect(world.texts).toContain("Congratulations! You have got 5 people's top-up rewards.");
  expect(world.player.count(gift!.id) - before).toBe(gift!.amount);
  expect(badges()).toEqual([0, false]);
  await pass(day);
  // A day later the last look no longer counts as today, and the higher tiers are still
  // unfinished.
  expect(badges()).toEqual([0, true]);
});

it('clears members and claimable gifts after leaving an alliance', async () => {
  for (const rid of alliance.members.slice(0, 5)) topUp(rid);
  // One payer in the other alliance makes its progress 1, which can't be confused with the 5 of
  // the first.
  topUp(other.members[0]!);
  await world.step(0.5);
  expect(badges()[0]).toBe(1);
  removeMember(alliance, world.player.person, here());
  admit(other, world.player.person, here());
  pushRecord(other, here());
  await world.step(0.5);
  GameData.ActivityClanTimeProxy.requestMembers();
  await world.step(0.5);
  const { event, members } = GameData.ActivityClanTimeProxy;
  // The five former payers and the claimable gift are gone; progress and list now belong to the
  // new alliance.
  expect([event!.progress, members.map(({ rid }) => rid), badges()[0]]).toEqual([1, [other.members[0]], 0]);
});

// The two ways in which the proxy notices an ended membership: a refused claim, and an empty list
// of payers despite progress.
it.each([
  ['claims a gift', () => tapText('Receive')],
  ['loads the payers', () => GameData.ActivityClanTimeProxy.requestMembers()],
])('reports an expulsion when the player %s, and closes all screens for members', async (_, step) => {
  for (const rid of alliance.members.slice(0, 5)) topUp(rid);
  ports.open('UI_QVClan');
  ports.open(id);
  await world.step(1);
  removeMember(alliance, world.player.person, here());
  // The leading '3' is the value of `MembershipEvent.Expelled`; the next one is the name that the
  // message must mention.
  world.player.state.allianceEvent = ['3', 'Emery Stone', 'Tea House'];
  await step();
  await world.step(1);
  expect(world.texts.some((text) => text.includes('by Emery Stone'))).toBe(true);
  expect([screens.isOpen(id), screens.isOpen('UI_QVClan')]).toEqual([false, false]);
});

it('reports its end, allows claims afterwards, and starts the next run without members', async () => {
  for (const rid of alliance.members.slice(0, 5)) topUp(rid);
  ports.open(id);
  await world.step(1);
  // Answers the alert at once, so `finish` goes on to close the screen without a tap.
  const alert = vi.spyOn(ports, 'alert').mockResolvedValue(true);
  // Both times are in ms, while the clock command takes seconds. The extra second below moves past
  // the end.
  const untilEnd = () => (GameData.ActivityClanTimeProxy.event!.endTime - here().now) / 1000;
  await pass(untilEnd() + 1);
  await world.step(1);
  expect([alert.mock.calls, screens.isOpen(id)]).toEqual([[['activity_76']], false]);

  ports.open(id);
  await world.step(1);
  // After the run the rows get no shortcut for paying, but finished tiers can still be claimed.
  expect(world.texts).not.toContain('Top-up');
  await tapText('Receive');
  expect(screens.isOpen('UI_ActivityGetReward')).toBe(true);
  screens.close('UI_ActivityGetReward');
  await pass(2 * day);
  await world.step(1);
  // The second alert marks the end of the claim period. This screen was opened after the run, so
  // it closes because the event is no longer shown.
  expect([alert.mock.calls.length, screens.isOpen(id), badges()]).toEqual([2, false, [0, false]]);

  await pass(day);
  command(world.server, `event ${event}`);
  await world.step(0.5);
  const { event: next, members } = GameData.ActivityClanTimeProxy;
  // The new run has the same id, yet progress and payers start from nothing and the first tier
  // can't be claimed.
  expect([next!.progress, members, next!.obstacleTo(5)]).toEqual([0, [], 'activity_21']);
});
