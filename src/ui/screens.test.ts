import { afterEach, expect, test, vi } from 'vitest';
import { TestWorld } from '../../test/world';
import { hub } from '../core/hub';
import { ports } from '../core/ports';
import { GameConfig } from '../core/settings';
import { waits } from '../core/waits';
import type { Node } from '../engine/node';
import { pictures } from '../engine/pictures';
import { stage } from '../engine/stage';
import { time } from '../engine/time';
import { group, label } from '../widgets/build';
import { button } from '../widgets/button';
import { list } from '../widgets/list';
import { Tappable } from '../widgets/tappable';
import { dialog, floating, fullScreen, popup } from './frames';
import { findNode, isStraightTo, scrollToTarget, surroundTarget, zoomToReference } from './nodes';
import { sceneQueue } from './sceneQueue';
import { screens } from './screens';
import { lessons } from './taps';
import { type CloseAction, view } from './view';

declare module '../core/ports' {
  interface ScreenParams {
    UI_Demo: { fails?: boolean };
    UI_Unmade: object;
  }
}

class Scene extends view('UI_MAINSCENE', floating('Canvas', { btn_go: button('alert_3') })) {}
class Login extends view('UI_LOGIN', floating('Login', {})) {}

class Row extends Tappable {
  constructor() {
    super();
    this.setSize(600, 100);
    this.add(new Tappable()).name = 'btn_get';
  }
}

const listLayout = fullScreen(
  'Rows',
  { title: 'alert_1' },
  {
    rows: list(Row, { left: 20, right: 20, top: 200, height: 400 }),
    btn_go: button('alert_3', { bottom: 20 }),
  },
);
class Rows extends view('UI_HEROLIST', listLayout) {
  protected override taps = this.onTaps({ btn_go: () => ports.open('UI_Demo', {}) });
  override refresh(): void {
    this.ui.rows.show(
      Array.from({ length: 50 }, (_, at) => at + 1),
      (row, item) => {
        row.children[0]!.setSize(item, item);
      },
    );
  }
}

class Upper extends view('UI_Ranking', fullScreen('Upper', { title: 'alert_1' }, {})) {}

const small = dialog('Small', { title: 'alert_1' }, { lab: label('body', 'alert_2') });
class Small extends view('UI_Demo', small) {
  static prepare = async (params: { fails?: boolean }) => {
    if (params.fails) throw new Error('no data');
    return true;
  };
}

const spread = popup('Spread', {
  node_paper: group({}, { width: 600, height: 800, centerX: 0, centerY: 0 }),
});
class Spread extends view('UI_Bag', spread) {}

let world: TestWorld;
const enter = async () => {
  world = await TestWorld.enter({ also: [{ Scene, Rows, Small, Spread, Upper }] });
  ports.open('UI_MAINSCENE');
  await world.step(0.1);
};
afterEach(() => {
  lessons.length = 0;
  stage.fit(720, 1280);
  world.end();
});

test('blocks touches below a full screen', async () => {
  await enter();
  ports.open('UI_HEROLIST');
  await world.step(0.2);
  const { btn_go } = (screens.get('UI_HEROLIST') as Rows).ui;
  ports.open('UI_Ranking');
  await world.step(0.2);
  await expect(world.tap(btn_go)).rejects.toThrow('covered');
  screens.close('UI_Ranking');
  await world.step(0.2);
  await world.tap(btn_go);
  expect(screens.isOpen('UI_Demo')).toBe(true);
});

test('can open a screen again after a failed attempt', async () => {
  await enter();
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {});
  let next = 0;
  ports.open('UI_Demo', { fails: true, backHandler: () => next++ });
  await world.step(0.1);
  logged.mockRestore();
  expect([screens.isOpen('UI_Demo'), next]).toEqual([false, 1]);
  ports.open('UI_Demo', {});
  await world.step(0.5);
  expect(screens.get('UI_Demo')?.isOpened).toBe(true);
});

test('closes a dialog without paper on a tap beside its parts', async () => {
  await enter();
  ports.open('UI_Bag');
  await world.step(0.5);
  const isOpenAfter = async (start: number, end: number) => {
    stage.touch(1, 'start', { x: 360, y: start });
    stage.touch(1, 'end', { x: 360, y: end });
    await world.step(0.6);
    return screens.isOpen('UI_Bag');
  };
  const answers = [await isOpenAfter(300, 300), await isOpenAfter(300, 100), await isOpenAfter(100, 100)];
  expect(answers).toEqual([true, true, false]);
});

test('never opens a dialog that is closed during its opening motion', async () => {
  await enter();
  ports.open('UI_Demo', {});
  await world.step(0.1);
  const dialog = screens.get('UI_Demo')!;
  ports.close('UI_Demo');
  await world.step(0.6);
  expect([dialog.isOpened, dialog.isValid]).toEqual([false, false]);
  expect(sceneQueue.isFree).toBe(true);
});

test('never opens a dialog that is closed before its pictures have loaded', async () => {
  await enter();
  const opened: string[] = [];
  hub.on('OnViewOpened', (id) => opened.push(id), world.scope);
  pictures.clear();
  pictures.paints = true;
  const answer = ports.alert('alert_1');
  ports.close('UI_Alert');
  await world.step(0.6);
  expect([await answer, opened]).toEqual([false, []]);
});

test('stays at the login if the player has returned to it while the main scene was loading', async () => {
  world = await TestWorld.enter({ also: [{ Scene, Login }] });
  ports.open('UI_MAINSCENE', { after: time.wait(0.2) });
  ports.open('UI_LOGIN');
  await world.step(0.3);
  expect([screens.isOpen('UI_MAINSCENE'), screens.isOpen('UI_LOGIN')]).toEqual([false, true]);
});

test('knows whether only the main scene is open, even after a return to the login', async () => {
  await enter();
  ports.open('UI_HEROLIST');
  await world.step(0.1);
  expect(sceneQueue.isFree).toBe(false);
  screens.clear();
  await world.step(0.1);
  expect(sceneQueue.isFree).toBe(false);
  ports.open('UI_MAINSCENE');
  await world.step(0.1);
  expect(sceneQueue.isFree).toBe(true);
  waits.add('a reply', { isQuiet: true });
  expect(sceneQueue.isFree).toBe(false);
});

test('warns about an unknown screen, and runs its back handler', async () => {
  await enter();
  const logged = vi.spyOn(console, 'warn').mockImplementation(() => {});
  let next = 0;
  ports.open('UI_Unmade', { backHandler: () => next++ });
  await world.step(0.2);
  expect([next, screens.isOpen('UI_Unmade'), logged.mock.calls.length]).toEqual([1, false, 1]);
  expect(world.texts).toContain('Not open yet');
  logged.mockRestore();
});

test('shows a dialog within two frames if its pictures have loaded', async () => {
  await enter();
  ports.open('UI_Demo', {});
  await world.step(0.5);
  ports.close('UI_Demo');
  await world.step(0.5);
  ports.open('UI_Demo', {});
  await world.step(2 / 60);
  expect(world.texts).toContain('Cancel');
  expect(screens.get('UI_Demo')?.isOpened).toBe(false);
});

test('hides screens below a full screen, except on higher layers', async () => {
  await enter();
  const shown = () =>
    [screens.get('UI_MAINSCENE')!, screens.get('UI_Alert')!].map((each) => each.wrapper.visible);
  void ports.alert('alert_1');
  await world.step(0.5);
  ports.open('UI_HEROLIST');
  await world.step(0.1);
  expect(shown()).toEqual([false, true]);
  ports.close('UI_HEROLIST');
  await world.step(0.1);
  expect(shown()).toEqual([true, true]);
});

test('runs the back handler on close, or after `forward` that of the next screen with the same id', async () => {
  await enter();
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {});
  const rows = async (params?: { backHandler: () => unknown }) => {
    ports.open('UI_HEROLIST', params);
    await world.step(0.1);
    return screens.get('UI_HEROLIST') as Rows;
  };
  let backs = 0;
  (await rows({ backHandler: () => backs++ })).close('forward');
  await world.step(0.1);
  expect(backs).toBe(0);
  (await rows()).close();
  await world.step(0.1);
  expect(backs).toBe(1);
  const unknown = 'sideways' as CloseAction;
  (await rows({ backHandler: () => backs++ })).close(unknown);
  await world.step(0.1);
  expect([backs, screens.isOpen('UI_HEROLIST')]).toEqual([2, false]);
  const fails = () => {
    throw new Error('no way back');
  };
  (await rows({ backHandler: fails })).close();
  await world.step(0.1);
  expect([logged.mock.calls.length, screens.isOpen('UI_HEROLIST')]).toEqual([1, false]);
  logged.mockRestore();
});

test.each([
  { isDev: true, guide: 0 },
  { isDev: false, guide: 1 },
])('accepts tap codes only in development: $isDev', async ({ isDev, guide }) => {
  vi.stubEnv('DEV', isDev);
  await enter();
  GameConfig.guideFlag = 1;
  const at = { x: 360, y: 300 };
  for (const letter of ['-', '.-.', '.-', '..', '.-..', '--...']) {
    for (const sign of letter) {
      stage.touch(1, 'start', at);
      await world.step(sign === '-' ? 0.3 : 0.1);
      stage.touch(1, 'end', at);
      await world.step(0.1);
    }
    await world.step(0.5);
  }
  await world.step(3);
  expect(GameConfig.guideFlag).toBe(guide);
  vi.unstubAllEnvs();
});

test('accepts one tap per frame, and none while closing', async () => {
  await enter();
  ports.open('UI_HEROLIST');
  await world.step(0.1);
  const rows = screens.get('UI_HEROLIST') as Rows;
  const seen: string[] = [];
  rows.ui.btn_go.onTap = () => seen.push('go');
  rows.ui.btn_go.tap();
  rows.ui.btn_go.tap();
  await world.step();
  rows.ui.btn_go.tap();
  expect(seen).toEqual(['go', 'go']);
  // In a slow frame, several taps arrive together. Only those within 1/60 s count as one.
  const { x, y, width, height } = rows.ui.btn_go.worldBox;
  const at = { x: x + width / 2, y: y + height / 2 };
  for (const moment of [50, 50.01, 50.1]) {
    stage.touch(1, 'start', at, moment - 0.02);
    stage.touch(1, 'end', at, moment);
  }
  expect(seen.splice(2)).toEqual(['go', 'go']);
  rows.params = { backHandler: () => true };
  rows.close();
  await world.step();
  rows.ui.btn_go.tap();
  expect(seen).toEqual(['go', 'go']);
});

test('allows taps only on the node of a lesson, and on alerts', async () => {
  await enter();
  ports.open('UI_HEROLIST');
  await world.step(0.1);
  const row = findNode('Rows/wrapper/rows/view/content#2#')!;
  let missed = 0;
  lessons.push({ target: () => row, onOtherTap: () => missed++ });
  const { btn_go: go } = (screens.get('UI_HEROLIST') as Rows).ui;
  await world.tap(go);
  expect([missed, screens.isOpen('UI_Demo')]).toEqual([1, false]);
  ports.open('UI_AlertLog', { content: 'a fault' });
  await world.step(0.5);
  await world.tap(screens.get('UI_AlertLog')!.find('wrapper/btn_confirm')!);
  await world.step(0.6);
  expect([missed, screens.isOpen('UI_AlertLog')]).toEqual([1, false]);
});

test('finds nodes by path, and counts the items of a list instead of its cells', async () => {
  await enter();
  ports.open('UI_HEROLIST');
  await world.step(0.1);
  const { rows, btn_go: go } = (screens.get('UI_HEROLIST') as Rows).ui;
  const item = (node: Node | undefined) => node?.width;
  const path = (n: number) => `Rows/wrapper/rows/view/content#${n}#/Row/btn_get`;
  expect(item(findNode(path(3)))).toBe(3);
  rows.scrollToIndex(20);
  expect(item(findNode(path(22)))).toBe(22);
  expect(item(findNode(path(3)))).toBe(3);
  expect(item(findNode('Rows/wrapper/rows/view/content#40#btn_get'))).toBe(40);
  expect(findNode(path(51))).toBeUndefined();
  expect(findNode('Rows/wrapper/nothing/btn_go')).toBeUndefined();
  go.active = false;
  expect(findNode('Rows/wrapper/btn_go')).toBeUndefined();
  expect(findNode('Rows/wrapper/btn_go', { includeInactive: true })).toBe(go);
});

test('knows whether another screen covers a node', async () => {
  await enter();
  ports.open('UI_HEROLIST');
  await world.step(0.1);
  const row = findNode('Rows/wrapper/rows/view/content#2#')!;
  expect(isStraightTo(row)).toBe(true);
  const answer = ports.alert('alert_1');
  await world.step(0.5);
  expect(isStraightTo(row)).toBe(false);
  await world.tap(screens.get('UI_Alert')!.find('wrapper/node_buttons/btn_confirm')!);
  await world.step(0.6);
  expect([await answer, isStraightTo(row)]).toEqual([true, true]);
});

test('scrolls to a target and disables scrolling', async () => {
  await enter();
  ports.open('UI_HEROLIST');
  await world.step(0.1);
  const { rows } = (screens.get('UI_HEROLIST') as Rows).ui;
  scrollToTarget(rows.cellAt(1)!);
  expect([rows.offset.y, rows.isEnabled]).toEqual([0, false]);
  scrollToTarget(rows.cellAt(4)!, true);
  expect([rows.offset.y, rows.isEnabled]).toEqual([250, true]);
});

test.each([false, true])('surrounds a target, mirrored: %s', async (isMirrored) => {
  await enter();
  stage.isMirrored = isMirrored;
  const scene = screens.currentScene!;
  const [left, right, top, bottom, target] = Array.from({ length: 5 }, () => scene.add(new Tappable()));
  target!.setPosition(-250, 0).setSize(100, 50);
  const box = surroundTarget(target!, scene, [left!, right!, top!, bottom!]);
  expect(box).toEqual({ x: 60, y: 615, width: 100, height: 50 });
  const sizes = [left, right, top, bottom].map((node) => [node!.width, node!.height]);
  expect(sizes).toEqual([
    [60, 665],
    [560, 665],
    [160, 615],
    [660, 615],
  ]);
  stage.isMirrored = false;
});

test('zooms a container to a target, and back', async () => {
  await enter();
  const map = screens.currentScene!.add(new Tappable()).setSize(720, 1280);
  const house = map.add(new Tappable()).setPosition(-100, 200);
  let ends = 0;
  const done = () => ends++;
  const before = zoomToReference(map, house, { scale: 2, offset: { y: 140 }, done });
  await world.step(0.6);
  expect(house.toWorld()).toEqual({ x: 360, y: 780 });
  zoomToReference(map, house, { scale: 1, to: before, done });
  await world.step(0.6);
  expect([map.x, map.y, map.scaleX, ends]).toEqual([0, 0, 1, 2]);
});
