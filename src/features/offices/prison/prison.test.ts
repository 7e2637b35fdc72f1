/*
 * Tests the prison against a simulated server, from single requests up to taps on the open screen.
 * Each test enters a world with a prepared cell, acts through PrisonProxy or the view, and steps
 * the world's time so that replies and motions can happen. Client and server state are read in the
 * same order, so they can be compared directly.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { TestWorld } from '../../../../test/world';
import { clock } from '../../../core/clock';
import { hub } from '../../../core/hub';
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { day } from '../../../core/spans';
import { FeatureUnlockID } from '../../../game/featureIds';
import { itemInfo } from '../../../game/items';
import { screens } from '../../../ui/screens';
import type { QVPrisonWarn } from './prisonCards';
import type { QVPrison } from './QVPrison';
import { prisoners } from './tables';

let world: TestWorld;
afterEach(() => {
  vi.restoreAllMocks();
  world.end();
});

interface Cell {
  prisoners: number[];
  fame: number;
  taught?: number;
  lessons?: number;
}

/**
 * Prepares the player's state as part of entering, so the client starts with these values.
 */
async function enter({ prisoners, fame, taught = 0, lessons = 0 }: Cell): Promise<void> {
  world = await TestWorld.enter({
    player: (player) => {
      player.state.prison = { prisoners, taught, lessons };
      player.give(itemInfo('fame', fame));
    },
  });
}

/**
 * The 2.5 s leave time for the unlock card, which the screen opens by itself if the current
 * prisoner has had no lesson yet.
 */
const open = async () => {
  const view = (await screens.open('UI_Prison')) as QVPrison;
  await world.step(2.5);
  return view;
};

const client = () => {
  const { curPrisonerIdx, play_count } = GameData.PrisonProxy;
  return [curPrisonerIdx, play_count, GameData.UserProxy.userInfo.fame];
};
const server = () => {
  const { taught, lessons } = world.player.state.prison;
  return [taught, lessons, world.player.count('fame')];
};

// Values are prisoner index, lessons given and fame left. In the first case 6 lessons at 10 fame
// complete the first prisoner; the remaining 35 could pay for more, but quick play doesn't go on
// to the next. In the last case the only prisoner is done, so nothing is spent.
it.each<{ cell: Cell; left: number[] }>([
  { cell: { prisoners: [1, 2], lessons: 4, fame: 95 }, left: [1, 0, 35] },
  { cell: { prisoners: [10], fame: 1050 }, left: [0, 10, 50] },
  { cell: { prisoners: [2], fame: 45 }, left: [0, 4, 5] },
  { cell: { prisoners: [2], fame: 5 }, left: [0, 0, 5] },
  { cell: { prisoners: [2], taught: 1, fame: 500 }, left: [1, 0, 500] },
])('gives one prisoner all affordable lessons: $cell', async ({ cell, left }) => {
  await enter(cell);
  GameData.PrisonProxy.requestQuickPlay();
  // Checked before time moves: the client applies the result without waiting for the server.
  expect(client()).toEqual(left);
  await world.step(1);
  expect([client(), server()]).toEqual([left, left]);
});

it('pays for a lesson, and reverts it when the server refuses', async () => {
  await enter({ prisoners: [1, 2], lessons: 9, fame: 100 });
  const { money, rice, soldier } = GameData.UserProxy.userInfo;
  // Only the first request is refused; the same request succeeds further down.
  world.server.faults.refuse('C2S_PRISON_PLAY_REQ', 2002);
  GameData.PrisonProxy.requestPlay();
  // The tenth lesson completes the first prisoner, so index and count change together, and the
  // refusal has to restore both.
  expect(client()).toEqual([1, 0, 90]);
  await world.step(1);
  expect(client()).toEqual([0, 9, 100]);
  GameData.PrisonProxy.requestPlay();
  await world.step(1);
  expect([client(), server()]).toEqual(Array(2).fill([1, 0, 90]));
  const { userInfo } = GameData.UserProxy;
  // Compares the sum, so a reward in any one of the three will do.
  expect(userInfo.money + userInfo.rice + userInfo.soldier).toBeGreaterThan(money + rice + soldier);
});

it('sends all quick taps', async () => {
  await enter({ prisoners: [10], fame: 5000 });
  const { btn_play } = (await open()).ui;
  for (let tap = 0; tap < 12; tap++) {
    await world.tap(btn_play);
    // A lesson keeps the screen busy for 0.15 s and a tap in that time is dropped, so one tap too
    // early would make the count fall short of 12.
    await world.step(0.07);
  }
  await world.step(2);
  expect([client()[1], server()[1]]).toEqual([12, 12]);
});

it('replaces a prisoner after the last lesson, and starts over at midnight', async () => {
  await enter({ prisoners: [1, 2, 3], lessons: 8, fame: 100 });
  // The name counts only if the portrait is active and fully opaque; otherwise the first entry is
  // false.
  const visibleState = (view: QVPrison) => [
    view.ui.img_prisoner.active && view.ui.img_prisoner.opacity === 255 && view.ui.lab_name.text,
    view.ui.lab_health.text,
  ];
  const [one, two, three] = prisoners.all.map(({ name }) => name);
  const giveLastLesson = async (view: QVPrison, before: number) => {
    // Changes the server's state directly, so the client must fetch it before the tap.
    world.player.state.prison.lessons = before;
    GameData.PrisonProxy.requestPrisonInfo();
    await world.step(0.5);
    await world.tap(view.ui.btn_play);
    await world.step(0.6);
  };
  let view = await open();
  await world.tap(view.ui.btn_play);
  // The prisoner is still speaking.
  await world.step(1.5);
  await world.tap(view.ui.btn_play);
  await world.step(0.5);
  expect(visibleState(view)).toEqual([one, 'Pride: 0%']);
  // Long enough for the whole exit, which takes about 6 s with the unlock card and the fade-in.
  await world.step(7);
  expect(visibleState(view)).toEqual([two, 'Pride: 100%']);

  await giveLastLesson(view, 24);
  // Closes the screen in the middle of the exit. The new view starts from the service's index and
  // so shows the third prisoner at once.
  view.close();
  await world.step(1);
  view = await open();
  expect(visibleState(view)).toEqual([three, 'Pride: 100%']);

  await giveLastLesson(view, 49);
  await world.step(4);
  // Spying starts after the exit's own toast, so only the one for the vain tap is recorded.
  const toast = vi.spyOn(ports, 'toast');
  await world.tap(view.ui.btn_play);
  expect([visibleState(view)[0], toast.mock.calls]).toEqual([false, [['prison_15']]]);

  world.jump(86_400);
  await world.step(1);
  expect(visibleState(view)).toEqual([one, 'Pride: 100%']);
  expect(client()).toEqual(server());
});

it('counts a lesson for the day on which it reaches the server', async () => {
  await enter({ prisoners: [10], fame: 5000 });
  // Jumps to 0.5 s before midnight. After the next step 0.02 s remain, so the request leaves on
  // the old day and arrives on the new one.
  world.jump((day - clock.todayTime()) / 1000 - 0.5);
  await world.step(0.48);
  GameData.PrisonProxy.requestPlay();
  await world.step(1);
  expect([client()[1], server()[1]]).toEqual([1, 1]);
});

it('captures the boss of a chapter, which unlocks the prison', async () => {
  world = await TestWorld.enter();
  const { person } = world.player;
  world.server.world.act(() => {
    person.fightsWon = 1000;
    world.server.world.did(person, 'chapters');
  });
  expect(world.player.state.prison.prisoners.length).toBeGreaterThan(1);
  // A set of the same size means that no prisoner was captured twice.
  expect(new Set(world.player.state.prison.prisoners).size).toBe(world.player.state.prison.prisoners.length);
  GameData.PrisonProxy.requestPrisonInfo();
  await world.step(0.5);
  hub.send('CheckpointEnd', 2, 5, 0);
  expect(GameData.FeatureUnlockProxy.hasUnlocked(FeatureUnlockID.Prison)).toBe(true);
  GameData.ChapterProxy.spoils.arrest(1);
  // Covers the 1.5 s that the capture screen waits before it opens the dialog.
  await world.step(3);
  await world.tap((screens.get('UI_PrisonWarn') as QVPrisonWarn).ui.btn_prison);
  await world.step(1);
  expect(screens.opened).toContain('UI_Prison');
  expect(screens.opened).not.toContain('UI_PrisonerArrest');
});
