import { afterEach, beforeEach, expect, it, test, vi } from 'vitest';
import { TestWorld } from '../../../test/world';
import { ask } from '../../core/ask';
import { clock } from '../../core/clock';
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { MemoryStore, storage } from '../../core/storage';
import type { Box } from '../../engine/geometry';
import type { Node } from '../../engine/node';
import { stage } from '../../engine/stage';
import { time } from '../../engine/time';
import { nodeAt } from '../../engine/touch';
import { features } from '../../features';
import { MiracleType } from '../../game/miracleTypes';
import { activityRows } from '../../parts/ActivityMenu';
import { Building } from '../../parts/Building';
import { loginSteps } from '../../parts/entrances';
import { floating } from '../../ui/frames';
import { findNode } from '../../ui/nodes';
import type { UIID } from '../../ui/registry';
import { screens } from '../../ui/screens';
import { view } from '../../ui/view';
import { Tappable } from '../../widgets/tappable';
import { Typewriter } from '../../widgets/typewriter';

/** A screen that sends a request before it opens. */
class Palace extends view('UI_Imperial', floating('Palace', {})) {
  static async prepare(): Promise<boolean> {
    return (await ask('C2S_GLOBAL_PALACE_REQ', {})) !== undefined;
  }
}

let world: TestWorld;
const ownGreetings = [...loginSteps];

async function enter({ lv = 1, isNew = false } = {}): Promise<void> {
  world = await TestWorld.enter({
    also: [{ Palace }],
    player: ({ person }) => Object.assign(person, { name: 'Wen', memberId: 1001, lv }),
  });
  GameData.LoginProxy.isNewRole = isNew;
  ports.open('UI_MAINSCENE');
  await world.step(0.5);
}

const home = 'Canvas/wrapper/QVUIMainHome/scene3/view/content/QV_home_brn';
const city = 'Canvas/wrapper/QVUImainCity/node_scenes/scene3/view/content/QV_city_btn';

function at(path: string): Node {
  const node = findNode(path);
  if (!node) throw new Error(`nothing at ${path}`);
  return node;
}
/** Taps a node, even if it isn't on the screen. */
function press(path: string): void {
  const node = at(path);
  if (!(node instanceof Tappable) || !node.onTap) throw new Error(`${path} can't be tapped`);
  node.onTap();
}
const overlap = (a: Box, b: Box): boolean =>
  a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
const turn = () => world.tap(at('Canvas/wrapper/btn_turn'));
const spyOnToasts = () => vi.spyOn(ports, 'toast').mockImplementation(() => {});

beforeEach(() => {
  storage.store = new MemoryStore();
  loginSteps.length = 0;
});
afterEach(() => {
  vi.restoreAllMocks();
  world.end();
  loginSteps.splice(0, loginSteps.length, ...ownGreetings);
});

it('opens the right screen from every node that lessons and pointers use', async () => {
  await enter();
  const opened = vi.spyOn(ports, 'open').mockImplementation(() => {});
  vi.spyOn(GameData.FeatureUnlockProxy, 'hasUnlocked').mockReturnValue(true);
  hub.send('FeatureUnlock', 0);
  const follow = (paths: Record<string, string>) => {
    for (const [path, target] of Object.entries(paths)) {
      opened.mockClear();
      press(path);
      expect([path, opened.mock.calls[0]?.[0]]).toEqual([path, target]);
    }
  };
  follow({
    [`${home}/home_3/btn_3`]: 'UI_Manage',
    [`${home}/home_4/btn_4`]: 'UI_BeautyList',
    [`${home}/home_5/btn_5`]: 'UI_Child',
    [`${home}/home_6/btn_6`]: 'UI_Marriage',
    'Canvas/wrapper/QVUIMainMenu/New Node/New Layout/New Node': 'UI_HEROLIST',
    'Canvas/wrapper/QVUIMainUser/New Node/mask/New Node': 'UI_USERMAIN',
  });
  expect(findNode(`${city}/city_btn_1`)).toBeUndefined();
  await turn();
  expect(findNode('Canvas/wrapper/QVUIMainHome')).toBeUndefined();
  follow({
    [`${city}/city_btn_1`]: 'UI_Chapter',
    [`${city}/city_btn_5`]: 'UI_QVClan',
    [`${city}/city_btn_7`]: 'UI_BarMain',
    [`${city}/city_btn_9`]: 'UI_ImperialAcademy',
    [`${city}/city_btn_13`]: 'UI_YaMen',
    [`${city}/city_btn_15`]: 'UI_Prison',
    [`${city}/city_btn_16`]: 'UI_Find',
    [`${city}/city_btn_17`]: 'UI_Cabinet',
  });
});

it.each([1280, 1480, 1600])(
  'covers no building with signs on a screen %i high, even during many events',
  async (height) => {
    const events = Array.from({ length: 30 }, (_, order) => ({
      order,
      sign: () => ({ title: ['activity_29'] as [string], icon: 'icon/ingot', open: () => {} }),
    }));
    const own = activityRows.home.splice(0, activityRows.home.length, ...events);
    await enter();
    stage.fit(720, height);
    vi.spyOn(GameData.FeatureUnlockProxy, 'hasUnlocked').mockReturnValue(true);
    hub.send('FeatureUnlock', 0);
    await world.step(0.1);
    const houses = [...at(home).tree()].filter((node) => node instanceof Building);
    const signs = at('Canvas/wrapper/node_homeSigns/ActivityMainMenu').children.filter(
      ({ active }) => active,
    );
    const covered = () =>
      houses.filter((house) => signs.some((sign) => overlap(sign.worldBox, house.worldBox)));
    expect([houses.length, signs.length > 8, covered().map(({ name }) => name)]).toEqual([6, true, []]);
    // After scrolling, the scene snaps to a position where no building is covered.
    for (const [phase, x] of [
      ['start', 300],
      ['move', 360],
      ['move', 420],
      ['end', 420],
    ] as const) {
      stage.touch(0, phase, { x, y: height / 2 });
      await world.step();
    }
    await world.step(2);
    expect(covered().map(({ name }) => name)).toEqual([]);
    activityRows.home.splice(0, events.length, ...own);
    stage.fit(720, 1280);
  },
);

it('opens a building by a tap on its name plate, even where others overlap it', async () => {
  await enter();
  vi.spyOn(GameData.FeatureUnlockProxy, 'hasUnlocked').mockReturnValue(true);
  const misled = (street: Node) => {
    const houses = [...street.tree()].filter((node) => node instanceof Building);
    expect(houses.length).toBeGreaterThan(5);
    return houses.filter((house) => {
      const { x, y, width, height } = [...house.tree()].find(({ name }) => name === 'img_plate')!.worldBox;
      const spots = [0.1, 0.5, 0.9].map((part) => ({ x: x + width / 2, y: y + height * part }));
      return spots.some((spot) => nodeAt(street, street.parent!.fromWorld(spot)) !== house);
    });
  };
  hub.send('FeatureUnlock', 0);
  const names = misled(at(home)).map(({ name }) => name);
  await turn();
  expect([...names, ...misled(at(city)).map(({ name }) => name)]).toEqual([]);
});

/** Nodes that lessons point at in other screens, with the parameters of these screens. */
const lessons: [UIID, params: object, paths: string[]][] = [
  [
    'UI_Manage',
    {},
    ['Manage/wrapper/list_manage/view/content#3#/QVUIManageItem/btn_get', 'Manage/wrapper/btn_close'],
  ],
  ['UI_Chapter', {}, ['QVUIChapter/wrapper/node_layout2/node_enemy1', 'QVUIChapter/wrapper/btn_close']],
  ['UI_CheckPoint', {}, ['QVUICheckPoint/wrapper/btn_start', 'QVUICheckPoint/wrapper/btn_close']],
  ['UI_ChapterDefeat', {}, ['QVUIChapterDefeat/wrapper/btn_close']],
  ['UI_ChapterVictory', {}, ['QVUIChapterVichory/wrapper/btn_close']],
  ['UI_HEROLIST', {}, ['QVUIHeroList/wrapper/heroList/view/content#1#', 'QVUIHeroList/wrapper/btn_close']],
  [
    'UI_HERODETAIL',
    { heroID: 900001 },
    [
      'QVUIHeroDetail/wrapper/list_attribute#1#',
      'QVUIHeroDetail/wrapper/list_attribute#4#',
      'QVUIHeroDetail/wrapper/btn_upgrade',
      'QVUIHeroDetail/wrapper/btn_close',
    ],
  ],
  [
    'UI_BeautyList',
    {},
    [
      'QVUIBeautyList/wrapper/sv_beauty/view/content#1#node_unlock/love',
      'QVUIBeautyList/wrapper/sv_beauty/view/content#1#node_unlock/flower',
      'QVUIBeautyList/wrapper/node_normal/btn_quick',
    ],
  ],
  ['UI_Find', {}, ['QVUIFind']],
  ['UI_USERMAIN', {}, ['QVUIUserMain/wrapper/btn_up']],
  ['UI_USERUPGRADE', {}, ['QVUIUserUpgrade/wrapper/btn_up']],
];
const isThere = (id: UIID) =>
  features.some((module) => Object.values(module).some((each) => (each as { uiId?: UIID })?.uiId === id));

test.each(lessons.filter(([id]) => isThere(id)))(
  'lessons find their nodes in %s',
  async (id, params, paths) => {
    await enter();
    vi.spyOn(GameData.FeatureUnlockProxy, 'checkUIUnlock').mockReturnValue(true);
    hub.send('GetNewBeauty', 910001, { isSilent: true });
    await screens.open(id, params);
    await world.step(0.5);
    expect(paths.filter((path) => !findNode(path, { includeInactive: true }))).toEqual([]);
  },
);

test('unlocks features during the game, and explains their conditions before', async () => {
  await enter({ lv: 2 });
  await turn();
  const opened = vi.spyOn(ports, 'open').mockImplementation(() => {});
  const toasts = spyOnToasts();
  expect(findNode(`${city}/city_btn_16`)).toBeUndefined();
  expect(GameData.FeatureUnlockProxy.checkUIUnlock('UI_Find', true)).toBe(false);
  expect(toasts).toHaveBeenCalledWith('featureunlock_6', [
    GameData.LevelProxy.getLvConfig(3).name,
    expect.any(String),
  ]);

  hub.send('S2C_ROLE_LVUP_RET', { lv: 3, code: 0 });
  press(`${city}/city_btn_16`);
  expect(opened).toHaveBeenCalledWith('UI_Find');
  expect(GameData.FeatureUnlockProxy.checkUIUnlock('UI_Find', false)).toBe(true);

  GameData.FeatureUnlockProxy.progress.prisoner_num = () => 1;
  hub.send('BeautyNumChange');
  press(`${city}/city_btn_15`);
  expect(opened).toHaveBeenCalledWith('UI_Prison');
});

test('opens a building only on the reply to its own request, and not after the player has left', async () => {
  await enter();
  await turn();
  const palace = at(`${city}/city_btn_4`);
  const isThere = () => screens.get('UI_Imperial') !== undefined;

  world.player.push('S2C_GLOBAL_PALACE_RET', {});
  await world.step(0.1);
  expect(isThere()).toBe(false);

  world.server.faults.refuse('C2S_GLOBAL_PALACE_REQ', 1);
  await world.tap(palace);
  await world.step(0.5);
  expect(isThere()).toBe(false);

  world.server.faults.late('C2S_GLOBAL_PALACE_REQ', 2);
  await world.tap(palace);
  GameData.MainProxy.turn();
  await world.step(3);
  expect(isThere()).toBe(false);

  GameData.MainProxy.turn();
  await world.step();
  await world.tap(palace);
  await world.step(0.5);
  expect(isThere()).toBe(true);
});

test('shows reminders of the other half, including new ones after midnight', async () => {
  await enter();
  clock.enterGame();
  const today = clock.now();
  GameData.ReminderProxy.registerCommand('Ranking', () => clock.deltaDay(0, today));
  GameData.ReminderProxy.registerCommand('Prison', () => 3);
  const others = ['Manage', 'Affair', 'Academy', 'Imperial'] as const;
  for (const type of others) GameData.ReminderProxy.registerCommand(type, () => 0);
  // The raids are open.
  GameData.ReminderProxy.registerCommand('CityName', () => 1);
  const dot = () => at('Canvas/wrapper/btn_turn').tree();
  const isLit = () =>
    [...dot()].some((node) => node.name === 'ReminderBadge' && node.width > 0 && isShown(node));
  await world.step(1.1);
  expect(isLit()).toBe(false);

  const newDay = vi.fn();
  hub.on('NEW_DAY_COME', newDay, world.scope);
  time.now += (clock.midnight() + 86_400_000 - clock.now()) / 1000 - 2;
  await world.step(6);
  expect(newDay).toHaveBeenCalledTimes(1);
  expect(isLit()).toBe(true);
  await turn();
  expect(isLit()).toBe(false);
});

const isShown = (badge: Node) => badge.children.some((child) => child.active);

test('plays the opening story to new players, once', async () => {
  const run = vi.fn();
  loginSteps.push({ order: 1, run });
  const begun = vi.fn();
  await enter({ isNew: true });
  hub.on('FirstDrama', begun, world.scope);
  expect(findNode('Canvas/wrapper/QVUIMainHome')).toBeUndefined();
  expect(screens.isOpen('UI_GameDrama')).toBe(true);
  screens.close('UI_GameDrama');
  await world.step(0.1);
  expect(findNode('Canvas/wrapper/QVUIMainHome')).toBeDefined();
  expect([begun.mock.calls.length, run.mock.calls.length, GameData.LoginProxy.isNewRole]).toEqual([
    1,
    0,
    false,
  ]);
});

test('shows returning players the notices before the other login steps', async () => {
  const run = vi.fn();
  loginSteps.push({ order: 2, run }, ...ownGreetings);
  await enter();
  expect([screens.opened.at(-1), run.mock.calls]).toEqual(['UI_Notice', []]);
  screens.close('UI_Notice');
  await world.step(0.5);
  expect(run.mock.calls).toEqual([[{ isFirstToday: true }]]);
});

test('adds the power of a new hero to the bar after the hero was presented', async () => {
  await enter();
  GameData.UserProxy.strength.children = () => 1000;
  hub.send('HeroNumChange', 900006);
  await world.step(1);
  expect(world.texts).toContain('Power: 260');
  hub.send('OnGetHeroShow', 900006);
  await world.step(1);
  expect(world.texts).toContain('Power: 4260');
});

test('completes a line of a story on the first tap, and continues on the next', async () => {
  await enter({ isNew: true });
  const drama = screens.get('UI_GameDrama')!;
  const words = [...drama.tree()].find((node) => node instanceof Typewriter)!;
  const opening = words.text;
  expect(opening).toContain('Wen');
  expect(words.isTyping).toBe(true);
  await world.tap(drama);
  expect([words.isTyping, words.text]).toEqual([false, opening]);
  await world.tap(drama);
  expect(words.text).not.toBe(opening);
});

test('closes banners that would cover a story', async () => {
  await enter();
  ports.open('UI_Miracle', { type: MiracleType.Hero });
  GameData.UserProxy.showBattleValueChange(266, 260);
  await world.step(0.3);
  expect(screens.opened).toEqual(expect.arrayContaining(['UI_Miracle', 'UI_BattleValueChange']));
  ports.open('UI_GameDrama', { dramaGroup: 99999 });
  await world.step(0.4);
  expect(world.texts.filter((text) => /A Miracle!|^Power$/.test(text))).toEqual([]);
});
