import { afterEach, beforeEach, expect, test } from 'vitest';
import { TestWorld } from '../../../test/world';
import { ports } from '../../core/ports';
import { setTables } from '../../core/table';
import { waits } from '../../core/waits';
import { area, intersection } from '../../engine/geometry';
import { call, run, wait } from '../../engine/motion';
import type { Node } from '../../engine/node';
import { report, setReporter } from '../../engine/report';
import { stage } from '../../engine/stage';
import { nodeAt } from '../../engine/touch';
import { gainText } from '../../game/gains';
import { group, label, picture } from '../../widgets/build';
import { button } from '../../widgets/button';
import { type Darkness, darkness } from '../../widgets/darkness';
import { fillParent } from '../../widgets/part';
import { TextLabel } from '../../widgets/textLabel';
import { announcement } from '../announcement';
import { dialog, floating, fullScreen, scene } from '../frames';
import { screens } from '../screens';
import { view } from '../view';
import { showErrors } from './AlertLog';
import { flyTexts } from './FlyText';
import { addTip } from './Tip';

const layout = fullScreen(
  'Page',
  { title: 'alert_1' },
  { btn_go: button('alert_3', { centerX: 0, centerY: 0 }) },
);
class Page extends view('UI_HEROLIST', layout) {
  protected override taps = this.onTaps({ btn_go: () => {} });
}

let world: TestWorld;
let page: Page;
beforeEach(async () => {
  world = await TestWorld.enter({ also: [{ Page }] });
  ports.open('UI_HEROLIST');
  await world.step(0.2);
  page = screens.get('UI_HEROLIST') as Page;
});
afterEach(() => {
  stage.fit(720, 1280);
  world.end();
});

const middleIsFree = () => nodeAt(stage.root, { x: 360, y: stage.height / 2 }) === page.ui.btn_go;
const shownTexts = (words: string[]) => words.filter((word) => world.texts.includes(word));

test('blocks touches at once while waiting, but shows the indicator only for long waits', async () => {
  const lantern = () => screens.get('UI_LOADINGPROGRESS')?.find('wrapper/node_ground')?.opacity;
  waits.add('a reply');
  await world.step(0.1);
  expect([middleIsFree(), lantern()]).toEqual([false, 0]);
  await world.step(0.4);
  expect(lantern()).toBe(255);
  waits.add('another', { isQuiet: true });
  waits.remove('a reply');
  await world.step(0.3);
  expect([middleIsFree(), lantern()]).toEqual([false, 255]);
  // The indicator is hidden after a refusal, whatever else is pending.
  waits.hideIndicator();
  await world.step(0.3);
  expect([middleIsFree(), lantern(), waits.isEmpty]).toEqual([true, 0, false]);
});

test('blocks touches if a wait begins in the frame in which the indicator has faded', async () => {
  waits.add('a reply');
  await world.step(0.5);
  waits.remove('a reply');
  run(
    world.scope,
    wait(0.2),
    call(() => waits.add('another')),
  );
  await world.step(0.5);
  expect(middleIsFree()).toBe(false);
});

test('shows an error after ten seconds without a reply', async () => {
  waits.add('a reply');
  await world.step(9.9);
  expect(middleIsFree()).toBe(false);
  await world.step(0.4);
  expect(shownTexts(['The network is poor. Please try again.'])).toHaveLength(1);
});

test('collects errors in one log until it is closed', async () => {
  const before = setReporter(() => {});
  showErrors();
  for (let frame = 0; frame < 3; frame++) report('a fault', 'here');
  report('another', 'here');
  await world.step(0.5);
  expect(screens.opened.filter((id) => id === 'UI_AlertLog')).toHaveLength(1);
  expect(world.texts).toContain('3 × ErrorMsg:\na fault\n\nErrorMsg:\nanother');
  await world.tap(screens.get('UI_AlertLog')!.find('wrapper/btn_confirm')!);
  await world.step(0.6);
  report('a fault', 'here');
  await world.step(0.5);
  expect(world.texts).toContain('ErrorMsg:\na fault');
  setReporter(before);
});

test('shows gains one after the other, and removes them with the node they come from', async () => {
  const gains = [gainText('force', 25_300), gainText('charm', 2), gainText('beautyCharm', 1)];
  const texts = ['Force +25.3K', 'Diplomacy +2', 'Charm +1'];
  ports.flyTexts(gains);
  await world.step(0.45);
  expect(shownTexts(texts)).toEqual(['Force +25.3K']);
  await world.step(0.3);
  expect(shownTexts(texts)).toEqual(['Force +25.3K', 'Diplomacy +2']);
  await world.step(0.6);
  expect(shownTexts(texts)).toEqual(['Diplomacy +2', 'Charm +1']);
  await world.step(2);
  ports.flyTexts(gains, page.ui.btn_go);
  await world.step(0.2);
  expect(shownTexts(texts)).toEqual(['Force +25.3K']);
  page.ui.btn_go.destroy();
  await world.step(0.8);
  expect(shownTexts(texts)).toEqual([]);
});

test('keeps gains clear of texts, and adds up gains of the same item', async () => {
  const { btn_go: from } = page.ui;
  const words = page.wrapper.add(new TextLabel('title')).pin({ centerX: 0, centerY: 80 });
  words.text = 'What one wants to read';
  ports.flyItems([{ id: 'money', amount: 250 }], from);
  await world.step(0.1);
  const flying = screens.get('UI_FlyItem')!.find('wrapper/container')!;
  for (let frame = 0; frame < 60; frame++) {
    await world.step();
    for (const text of [words, from.caption])
      expect(area(intersection(flying.worldBox, text.worldBox))).toBe(0);
  }
  ports.flyItems([{ id: 'money', amount: 50 }], from);
  await world.step(0.7);
  expect(shownTexts(['+250', '+50', '+300'])).toEqual(['+300']);
  await world.step(0.7);
  expect(screens.isOpen('UI_FlyItem')).toBe(false);
});

test('keeps the power, which rises faster, clear of other gains', async () => {
  void flyTexts([gainText('force', 25_300)], { from: { x: 360, y: 820 } });
  await world.step(0.1);
  ports.open('UI_BattleValueChange', { currValue: 350, prevValue: 250 });
  await world.step(0.1);
  const [gain, power] = [
    screens.get('UI_FlyText')!.find('wrapper/lab_content')!,
    screens.get('UI_BattleValueChange')!.find('wrapper/container')!,
  ];
  for (let frame = 0; frame < 50; frame++) {
    await world.step();
    expect(area(intersection(power.worldBox, gain.worldBox))).toBe(0);
  }
});

test('keeps gains clear of a miracle that opens with them', async () => {
  ports.open('UI_Miracle', { type: 1, bottom: 560 });
  ports.flyItems([{ id: 'money', amount: 250 }], page.ui.btn_go);
  await world.step(0.5);
  const card = screens.get('UI_Miracle')!.find('wrapper/node_card')!;
  const flying = screens.get('UI_FlyItem')!.find('wrapper/container')!;
  for (let frame = 0; frame < 30; frame++) {
    await world.step();
    expect(area(intersection(flying.worldBox, card.worldBox))).toBe(0);
  }
});

test('stacks toasts, and closes each after its time', async () => {
  const boxes = () => screens.opened.flatMap((id) => (id === 'UI_Toast' ? [id] : [])).length;
  ports.toast('alert_2');
  await world.step(0.5);
  ports.toast('alert_3');
  await world.step(0.2);
  const toast = (text: string): Node =>
    [...stage.root.tree()].find(
      (node) => 'text' in node && node.text === text && node.name === 'lab_content',
    )!;
  const [older, newer] = [toast('Cancel').worldBox, toast('Confirm').worldBox];
  expect(older.y).toBeGreaterThan(newer.y + newer.height);
  await world.step(1.5);
  expect(boxes()).toBe(1);
  await world.step(0.6);
  expect(boxes()).toBe(0);
});

test('shows a tooltip while its node is pressed, and closes it when the node is destroyed', async () => {
  const text = 'Force: deal more damage and lose fewer soldiers in battle.';
  const { btn_go: target } = page.ui;
  addTip(target, 'tip_1');
  const at = { x: 360, y: 640 };
  stage.touch(1, 'start', at);
  await world.step(0.1);
  expect(world.texts).toContain(text);
  stage.touch(1, 'end', at);
  await world.step(0.1);
  expect(world.texts).not.toContain(text);
  stage.touch(1, 'start', at);
  await world.step(0.1);
  target.destroy();
  await world.step(0.1);
  expect(world.texts).not.toContain(text);
});

test.each([
  { at: 400, tip: 'above' },
  { at: 600, tip: 'below' },
])('shows the tooltip of a node at $at $tip it, inside the screen', async ({ at, tip }) => {
  const { btn_go: target } = page.ui;
  target.pin({ centerX: 300, centerY: at });
  ports.open('UI_Tip', { target, content: 'tip_1' });
  await world.step(0.1);
  const { x, y, width, height } = screens.get('UI_Tip')!.find('wrapper/img_bg')!.worldBox;
  expect(y > target.worldBox.y ? 'above' : 'below').toBe(tip);
  expect([x >= 0, x + width <= 720, y + height <= 1280]).toEqual([true, true, true]);
});

test('shows the sections of a help text, with or without titles', async () => {
  setTables({
    cfg_config: { TITLES: ['id', 'help1'], RECORDS: [[6, 'Fame##Spent here.&&Only words&&Last##']] },
  });
  ports.open('UI_RULE', { id: 6 });
  await world.step(0.5);
  const { texts } = world;
  expect(texts.slice(texts.indexOf('Fame'))).toEqual(['Fame', 'Spent here.', 'Only words', 'Last']);
});

test('keeps the height of the content on a tall screen, between two decorations', async () => {
  // Even a moment of another height would scroll lists.
  page.wrapper.onResize = () => expect(page.wrapper.height).toBe(1280);
  stage.fit(1080, 2340);
  await world.step(0.1);
  expect(stage.height).toBe(1560);
  const { worldBox } = page.wrapper;
  expect([worldBox.y, worldBox.height]).toEqual([140, 1280]);
  const top = page.wrapper.find('node_top')!;
  expect([top.worldBox.y, top.height]).toEqual([1420, 140]);
  expect(nodeAt(stage.root, { x: 680, y: 1500 })).toBe(top);
  stage.fit(1536, 2048);
  await world.step(0.1);
  expect(page.wrapper.worldBox.height).toBe(1280);
  expect(nodeAt(stage.root, { x: 360, y: 1270 })).not.toBe(top);
});

test('blocks touches below a short message, and extends background pictures on a tall screen', async () => {
  const card = { lab_news: label('title', 'alert_1', { centerX: 0, centerY: 0 }) };
  const night = () => picture('scene/gala/night', { centerX: 0, top: 0 });
  const nights = {
    img_night: night(),
    node_far: group({ img_far: night() }, fillParent),
    node_dark: darkness(),
  };
  screens.provide({
    Card: class extends view('UI_VIPLevelUp', floating('Card', card)) {},
    Scene: class extends view('UI_Find', scene('Scene', nights)) {},
  });
  stage.fit(720, 1600);
  ports.open('UI_VIPLevelUp');
  await world.step(0.1);
  expect(nodeAt(stage.root, { x: 360, y: 20 })).toBe(screens.get('UI_VIPLevelUp'));
  ports.open('UI_Find');
  await world.step(0.1);
  for (const path of ['wrapper/img_night', 'wrapper/node_far/img_far']) {
    const { y, height } = screens.get('UI_Find')!.find(path)!.worldBox;
    expect([path, y <= 0, y + height >= 1600]).toEqual([path, true, true]);
  }
  const dark = screens.get('UI_Find')!.find('wrapper/node_dark') as Darkness;
  for (const diameter of [250, 200]) {
    dark.show({ x: 0, y: -700 }, diameter);
    expect(dark.children[0]!.worldBox.width).toBe(8 * diameter);
  }
});

test.each([
  { what: 'a card', layout: floating('Card', { lab_news: label('title', 'alert_1') }) },
  { what: 'a dialog', layout: dialog('Card', { title: 'alert_1' }, { lab_news: label('title', 'alert_1') }) },
])('closes $what with a message on a tap after some time, or by itself', async ({ layout }) => {
  screens.provide({ Card: class extends announcement('UI_PropBox', layout, { tapFrom: 1, lasts: 3 }) {} });
  const show = async (seconds: number) => {
    ports.open('UI_PropBox');
    await world.step(seconds);
  };
  const tapBeside = async () => {
    for (const phase of ['start', 'end'] as const) stage.touch(0, phase, { x: 360, y: 100 });
    await world.step(0.6);
    return screens.isOpen('UI_PropBox');
  };
  await show(0.8);
  expect(await tapBeside()).toBe(true);
  expect(await tapBeside()).toBe(false);
  await show(2.9);
  expect(screens.isOpen('UI_PropBox')).toBe(true);
  await world.step(0.8);
  expect(screens.isOpen('UI_PropBox')).toBe(false);
});
