import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { lessonStep, nextTarget, spotlight } from '../../../test/lessons';
import { TestWorld } from '../../../test/world';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { MemoryStore, storage } from '../../core/storage';
import { centerOf } from '../../engine/geometry';
import { stage } from '../../engine/stage';
import { time } from '../../engine/time';
import { findNode } from '../../ui/nodes';
import { screens } from '../../ui/screens';
import { lessons } from '../../ui/taps';
import { View } from '../../ui/view';
import { sectionReward } from '../campaign/rules';
import type { QVGuide } from './QVGuide';
import { GuideStatus } from './record';

let world: TestWorld;

beforeEach(async () => {
  storage.store = new MemoryStore();
  world = await TestWorld.enter({
    hasLessons: true,
    player: ({ person }) => Object.assign(person, { name: 'Wen', memberId: 1001 }),
  });
  GameData.LoginProxy.isNewRole = true;
  ports.open('UI_MAINSCENE');
  await world.step(0.5);
});
afterEach(() => world.end());

/** Taps through the lessons until a step is reached. Returns the steps taken. */
async function follow(until: string): Promise<string[]> {
  const taken: string[] = [];
  for (let tries = 0; tries < 600; tries++) {
    const now = lessonStep();
    if (now === until) return taken;
    const node = nextTarget();
    if (node) await world.tap(node);
    else await world.step(0.2);
    if (now && lessonStep() !== now) taken.push(now);
  }
  throw new Error(`${until} never comes; it ends at ${lessonStep()} with ${screens.opened}`);
}

it('leads a new player from the empty treasury to the main quest', async () => {
  vi.spyOn(GameData.MiracleProxy, 'causeMiracle').mockReturnValue(false);
  const begin = time.now;
  const { soldier, money } = GameData.UserProxy.userInfo;
  const { intelligence } = world.player.world.strengthOf(world.player.person);
  await follow('1001/2');
  await follow('1001/4');
  expect(time.now - begin).toBeLessThan(120);
  await follow('1003/1');
  // The scripted battle doesn't count as a win, but its reward is real.
  expect([world.player.person.fightsWon, GameData.UserProxy.userInfo.soldier >= soldier]).toEqual([0, true]);
  const [spoils] = sectionReward(intelligence);
  expect(GameData.UserProxy.userInfo.money).toBe(money + intelligence + spoils!.amount);
  const { lv } = world.player.state.heroes.get(900001)!;
  await follow('1006/1');
  expect(world.player.person.fightsWon).toBe(1);
  expect(world.player.state.heroes.get(900001)!.lv).toBeGreaterThan(lv);
  await world.step(0.3);
  // The words of the last step must not come back after a quick double tap.
  const at = centerOf(nextTarget()!.worldBox);
  for (let taps = 0; taps < 2; taps++) {
    for (const phase of ['start', 'end'] as const) stage.touch(0, phase, at);
    await world.step(0.25);
  }
  await world.step(1);
  const { node_reference, node_words } = (screens.get('UI_GUIDE') as QVGuide).ui;
  expect(screens.isOpen('UI_MainTask')).toBe(true);
  expect([node_reference.ui.node_light.active, node_words.active]).toEqual([false, false]);
});

it('continues after an explanation with a tap anywhere, even at the bottom of a tall screen', async () => {
  stage.fit(720, 1600);
  await follow('1004/4');
  await world.step(1);
  expect(world.texts).toContain('Tap to go on');
  for (const phase of ['start', 'end'] as const) stage.touch(0, phase, { x: 360, y: 20 });
  stage.fit(720, 1280);
  expect(lessonStep()).toBe('1004/5');
});

it('explains nothing of a screen before it is visible', async () => {
  await follow('1004/3');
  const hidden = vi.spyOn(View.prototype, 'appear').mockReturnValue();
  await follow('1004/4');
  await world.step(1);
  expect([screens.isOpen('UI_HERODETAIL'), spotlight()!.ui.node_light.active]).toEqual([true, false]);
  hidden.mockRestore();
  screens.get('UI_HERODETAIL')!.appear();
  await world.step(1);
  expect([lessonStep(), spotlight()!.ui.node_light.active]).toEqual(['1004/4', true]);
});

it.each(['1002/6', '1002/8', '1005/6'])('keeps the player in the fight before %s', async (result) => {
  await follow(result);
  for (let taps = 0; taps < 10; taps++) {
    await world.tap(findNode('QVUICheckPoint/wrapper/btn_close')!);
    await world.step(0.3);
  }
  expect([lessonStep(), screens.isOpen('UI_CheckPoint')]).toEqual([result, true]);
});

it('points at the node of the step, even while a reply is late', async () => {
  await follow('1001/4');
  await world.step(5);
  world.server.faults.late('C2S_BUSINESS_COLLECT', 5);
  await follow('1001/5');
  await world.step(1);
  const { btn_name } = GameData.GuideProxy.currSubGuideModule!;
  expect(lessons.find((each) => each.target())?.target()).toBe(findNode(btn_name));
});

it('hides the spotlight while a miracle is shown', async () => {
  vi.spyOn(GameData.MiracleProxy, 'causeMiracle').mockReturnValue(true);
  await follow('1001/4');
  await world.step(1.5);
  const lightness = () => [screens.isOpen('UI_Miracle'), spotlight()!.ui.node_light.opacity];
  expect(lightness()).toEqual([true, 0]);
  await world.step(1.5);
  expect(lightness()).toEqual([false, 255]);
});

it('opens nothing behind a story that is tapped through quickly', async () => {
  const menu = { x: stage.width / 2, y: 70 };
  for (let taps = 0; taps < 300; taps++) {
    stage.touch(0, 'start', menu);
    stage.touch(0, 'end', menu);
    await world.step();
  }
  expect([lessonStep(), screens.opened]).toEqual([
    '1001/2',
    ['UI_LOADINGPROGRESS', 'UI_MAINSCENE', 'UI_GUIDE'],
  ]);
});

it('starts the lessons although the server refused the record at first', async () => {
  await follow('1001/3');
  // At the start, and again when the main scene finds no record.
  for (let n = 0; n < 2; n++) world.server.faults.refuse('C2S_GUIDE_REQ', 2009);
  await world.reload();
  ports.open('UI_MAINSCENE');
  await world.step(2);
  ports.close('UI_Notice');
  await world.step(5);
  expect(lessonStep()).toBe('');
  await world.step(30);
  await follow('1001/3');
});

it.each(['1001/3', '1003/1', '1003/2', '1004/2', '1005/2'])(
  'a player who left at %s can afford the remaining steps',
  async (left) => {
    await follow(left);
    await world.reload();
    ports.open('UI_MAINSCENE');
    await world.step(2);
    ports.close('UI_Notice');
    await follow('1006/1');
    expect(world.player.person.fightsWon).toBe(1);
    expect(world.player.state.heroes.get(900001)!.lv).toBeGreaterThan(1);
  },
);

it.each(['1002/10', '1003/1'])(
  'continues at home when the connection is lost during the tap at %s',
  async (last) => {
    await follow(last);
    await world.step(1);
    const node = nextTarget()!;
    world.server.drop();
    await world.tap(node);
    await world.step(15);
    await follow('1004/1');
    expect(GameData.MainProxy.isHome).toBe(true);
  },
);

it('leaves the player in the city when a later lesson continues after a reconnect', async () => {
  const states = [1001, 1002, 1003, 1004, 1005, 1006, 1007, 1008].map((guideID) => ({
    guideID,
    guideStepIndex: 0,
    status: guideID === 1008 ? GuideStatus.Working : GuideStatus.Finish,
  }));
  world.player.person.lv = 3;
  ports.send('C2S_GUIDE_UPDATE', { data: JSON.stringify(states) });
  await world.reload();
  ports.open('UI_MAINSCENE');
  await world.step(2);
  ports.close('UI_Notice');
  GameData.MainProxy.turn();
  world.server.drop();
  await world.step(15);
  expect([lessonStep(), GameData.MainProxy.isHome]).toEqual(['1008/1', false]);
});

it('continues when the first checkpoint was won before the lessons loaded', async () => {
  world.player.person.fightsWon = 9;
  await world.reload();
  ports.open('UI_MAINSCENE');
  await world.step(1);
  ports.close('UI_Notice');
  await follow('1006/1');
  expect(world.player.person.fightsWon).toBe(10);
});

it('ignores a second tap before the next step is shown', async () => {
  await follow('1002/2');
  for (let tries = 0; tries < 20 && nextTarget()?.name !== 'btn_turn'; tries++) await world.step(0.2);
  const { x, y, width, height } = nextTarget()!.worldBox;
  const at = { x: x + width / 2, y: y + height / 2 };
  for (const moment of [0, 0.3]) {
    stage.touch(0, 'start', at, moment);
    stage.touch(0, 'end', at, moment + 0.1);
  }
  await world.step(1);
  expect([lessonStep(), GameData.MainProxy.isHome]).toEqual(['1002/3', false]);

  await follow('1003/1');
  await world.step(1);
  for (let taps = 0; taps < 2; taps++) {
    for (const phase of ['start', 'end'] as const) stage.touch(0, phase, at);
    const slowFrame = 0.25;
    await world.step(slowFrame, slowFrame);
  }
  expect([lessonStep(), GameData.MainProxy.isHome]).toEqual(['1003/2', true]);
});
