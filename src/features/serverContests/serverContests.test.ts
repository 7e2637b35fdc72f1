/*
 * Plays server contests from start to end against a test server, through the real screens and
 * services. The tests start the events and move the clock with console commands, then step the
 * world so that messages and screens catch up before each check. They cover claiming the rewards
 * of a duel, the choice of winner when client and server disagree for a moment, and servers that
 * are absent from the ranking.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { command } from '../../../server/console';
import { read } from '../../../test/words/faults';
import { TestWorld } from '../../../test/world';
import { clock } from '../../core/clock';
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { screens } from '../../ui/screens';
import type { QVUIActivityServerDetail } from './rewards';

const duel = 30_003;
const ticket = 106_073;
const day = 86_400;
let world: TestWorld;

beforeEach(async () => {
  world = await TestWorld.enter({
    player(player) {
      player.person.name = 'Rowan Vale';
    },
  });
  command(world.server, `event ${duel}`);
  await world.step(0.5);
});
afterEach(() => world.end());

const score = (amount: number) =>
  world.server.world.act(() => world.server.world.did(world.player, 'yamenScore', amount));

it('shows the current leader and the winner while all screens are open', async () => {
  // Gathers whatever is logged as an error from here on; the last line of the test requires that
  // there was nothing.
  const errors = vi.spyOn(console, 'error');
  ports.open('UI_ActivityServerList', { type: 1 });
  await world.step(1);
  const cards = [...screens.get('UI_ActivityServerList')!.tree()].filter(({ name }) => name === 'btn_enter');
  await world.tap(cards.at(-1)!);
  await world.step(1);
  expect(world.texts).toEqual(expect.arrayContaining(['1 District', '2 District', '999+']));
  expect(world.texts.some((text) => text.startsWith("You can't compete yourself"))).toBe(true);

  // These 5 points come before the ticket. The progress expected below is 7, not 12, so they must
  // not be added.
  score(5);
  command(world.server, `give ${ticket} 1`);
  score(7);
  const above = [
    'UI_ActivityServerDetail',
    'UI_ActivityServerRule',
    'UI_ActivityServerRank',
    'UI_ActivityServerMainRank',
  ] as const;
  // All four screens stay open while the contest ends, so each has to cope with the change of
  // state.
  for (const screen of above) ports.open(screen, { id: duel });
  await world.step(1);
  expect(GameData.ActivityServerProxy.getActivity(duel)!.personal.progress).toBe(7);
  world.jump(3 * day);
  await world.step(2);
  // The congratulation is looked for only once the covering screens are gone.
  for (const screen of above) ports.close(screen);
  await world.step(1);
  expect(world.texts.some((text) => text.includes('Congratulations to 1 District'))).toBe(true);

  // Both rewards are available, and each can be claimed once.
  const { ActivityServerProxy } = GameData;
  const contest = ActivityServerProxy.getActivity(duel)!;
  // One reminder for the personal reward and one for the team's; claiming the team's brings the
  // count from 2 to 1.
  expect(contest.reminderCnt).toBe(2);
  void contest.team.requestGet();
  await world.step(1);
  expect(world.texts).toContain('Congratulations! You got 1 place in your server.');
  ActivityServerProxy.requestInfos();
  await world.step(1);
  expect(contest.reminderCnt).toBe(1);
  ports.close('UI_ActivityGetReward');
  ports.open('UI_ActivityServerDetail', { id: duel });
  await world.step(1);
  const gifts = screens.get('UI_ActivityServerDetail') as InstanceType<typeof QVUIActivityServerDetail>;
  await world.tap(gifts.ui.tab_reward.tabs[1]!);
  expect(read(gifts).faults).toEqual([]);
  ports.close('UI_ActivityServerDetail');
  // The personal reward is left unclaimed on purpose: two days later it no longer counts, and the
  // countdown has gone.
  command(world.server, 'clock 2d');
  await world.step(1);
  expect(contest.reminderCnt).toBe(0);
  expect(world.texts).toContain('Event End');
  expect(world.texts.some((text) => text.startsWith('Award countdown'))).toBe(false);
  expect(errors).not.toHaveBeenCalled();
});

it('honours the winner at the end, not an earlier leader', async () => {
  command(world.server, `give ${ticket} 1`);
  score(50);
  const { ActivityServerProxy } = GameData;
  // Loads a ranking in which the player leads with 50, before the rival overtakes.
  await Promise.all([ActivityServerProxy.requestRanks(duel), world.step(0.5)]);
  ports.open('UI_ActivityServer', { id: duel });
  await world.step(1);
  const { people, players, shared } = world.server.world;
  const rival = [...people.values()].find(({ serverId, rid }) => serverId === 2 && !players.has(rid))!;
  // Written straight into the server's scores, so the client still holds the old ranking: 60 beats
  // 50, and server 2 must win.
  shared.runs.get(duel)!.scores.set(rival.rid, { value: 60, since: 1, allianceId: 0 });
  const winner = [...screens.get('UI_ActivityServer')!.tree()].find(({ name }) => name === 'img_winner')!;
  const seen = new Set<number>();
  // The client's clock may be ahead of the server's messages.
  const { endTime } = ActivityServerProxy.getActivity(duel)!.personal;
  // Puts only the client past the end, while the server has not ended the contest yet. An outdated
  // leader could be honoured in this gap.
  clock.set(endTime + 1000, 8);
  hub.send('ActivityChange');
  await world.step(0.5);
  if (winner.active) seen.add(Math.sign(winner.x));
  command(world.server, 'clock 3d');
  // Looks 20 times, 0.1 apart, because a mark that stood on the wrong side for a moment would be
  // missed by one look at the end.
  for (let frames = 0; frames < 20; frames++) {
    await world.step(0.1);
    if (winner.active) seen.add(Math.sign(winner.x));
  }
  // The sign of x tells the side of the mark. Only server 2's side may turn up; an empty set, from
  // a mark that was never shown, fails as well.
  expect([...seen]).toEqual([1]);
  expect(world.texts.some((text) => text.includes('Congratulations to 2 District'))).toBe(true);
});

it('lists servers without a score', async () => {
  const { ActivityServerProxy } = GameData;
  command(world.server, 'event 40003');
  await world.step(0.5);
  const { message, team } = ActivityServerProxy.getActivity(40_003)!;
  await Promise.all([team.requestRank(), world.step(0.5)]);
  // Keeps two ranked servers, so that the others can come only from the contest's own list of
  // servers.
  team.ranking!.objs.splice(2);
  expect(
    ActivityServerProxy.standingsOf(40_003)
      .map(({ server }) => server)
      .toSorted(),
  ).toEqual(message.server_ids);
  // The last tier ends at the number of servers, even if the configured limit is higher.
  expect(team.tiers.at(-1)?.limit).toBe(message.server_ids.length);
});
