/*
 * Plays through unlocking in a test world with its own server: progress is changed there, time
 * moves on in steps, and the open screens and touchable nodes are inspected. The cases cover the
 * order of card and pointer, the pointer's return after it was closed, the panel of a locked
 * building, and moments when the building can't be tapped. The table at the end checks firstUnmet
 * alone, without help from the world.
 */
import { afterEach, beforeEach, expect, it, test, vi } from 'vitest';
import { command } from '../../../server/console';
import { raiseVip } from '../../../server/features/vip/vip';
import { TestWorld } from '../../../test/world';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { setDisabled } from '../../engine/grey';
import { Node } from '../../engine/node';
import { stage } from '../../engine/stage';
import { nodeAt } from '../../engine/touch';
import { findNode, scrollToTarget } from '../../ui/nodes';
import { screens } from '../../ui/screens';
import type { FeatureUnlockIndicator } from './FeatureUnlockIndicator';
import { conditions, firstUnmet } from './rules';

let world: TestWorld;
const prison = 'Canvas/wrapper/QVUImainCity/node_scenes/scene3/view/content/QV_city_btn/city_btn_15';

beforeEach(async () => {
  world = await TestWorld.enter();
  ports.open('UI_MAINSCENE');
  await world.step(1);
  // Screens that open by themselves on entering would hold up the card and the pointer, so they
  // are closed first.
  for (const id of screens.opened) if (id !== 'UI_MAINSCENE') ports.close(id);
  await world.step(1);
});
afterEach(() => {
  vi.restoreAllMocks();
  world.end();
});

const isOpen = (id: 'UI_FeatureUnlockDeclaration' | 'UI_FeatureUnlockIndicator' | 'UI_Prison') =>
  screens.isOpen(id);
/**
 * Changes the server's state directly, then requests it, so that the client learns of the prisoner
 * as it would in play.
 */
const addPrisoner = async () => {
  world.player.state.prison.prisoners.push(1);
  GameData.PrisonProxy.requestPrisonInfo();
  await world.step(0.2);
  GameData.MainProxy.announce();
  await world.step(1);
};
const closeCard = async () => {
  ports.close('UI_FeatureUnlockDeclaration');
  await world.step(1);
};
const light = () => (screens.get('UI_FeatureUnlockIndicator') as unknown as FeatureUnlockIndicator).ui;
const isDark = () => light().node_reference.ui.node_light.active;
/**
 * The node that would receive a touch near the corner, away from the building. It shows whether
 * the dark layer is catching touches.
 */
const corner = () => nodeAt(stage.root, { x: 60, y: 60 });

it('announces an unlocked feature, then points at its building', async () => {
  expect(GameData.FeatureUnlockProxy.hasUnlocked(2)).toBe(false);
  await addPrisoner();
  expect([isOpen('UI_FeatureUnlockDeclaration'), isOpen('UI_FeatureUnlockIndicator')]).toEqual([true, false]);
  await closeCard();
  // The prison stands in the city while the player is at home, so its node isn't found and the
  // pointer waits until the scene turns.
  expect(isOpen('UI_FeatureUnlockIndicator')).toBe(false);
  GameData.MainProxy.turn();
  await world.step(1);
  expect([isOpen('UI_FeatureUnlockIndicator'), isDark()]).toEqual([true, true]);
  // While the pointer is dark, everything except the building is covered, even the button that
  // switches the scene.
  await expect(world.tap(findNode('Canvas/wrapper/btn_turn')!)).rejects.toThrow('covered');
  await world.tap(findNode(prison)!);
  await world.step(1);
  expect([isOpen('UI_FeatureUnlockIndicator'), isOpen('UI_Prison')]).toEqual([false, true]);
});

it('shows the building entirely when it points at it again while the scene scrolls back', async () => {
  command(world.server, 'beauties 1');
  await world.step(1);
  GameData.MainProxy.announce();
  await world.step(1);
  ports.close('UI_BeautyUnlock');
  await world.step(1);
  await closeCard();
  // Closing without following the pointer leaves the feature unseen, so it comes back, and the
  // second round checks the same position again.
  for (let round = 0; round < 2; round++) {
    const { x, width } = GameData.FeatureUnlockProxy.getFeatureNode(1)!.worldBox;
    // Both edges of the building have to lie within the width of the stage.
    expect([isDark(), x > 0, x + width < stage.width]).toEqual([true, true, true]);
    screens.get('UI_FeatureUnlockIndicator')?.close('abnormal');
    await world.step(1);
  }
});

it('scrolls to a locked building and shows its condition', async () => {
  GameData.MainProxy.turn();
  await world.step(1);
  const building = findNode(prison, { includeInactive: true })!;
  const city = findNode('Canvas/wrapper/QVUImainCity/node_scenes')!;
  // The locked building is inactive at first, so it is found with includeInactive and switched on
  // by hand.
  building.active = true;
  scrollToTarget(building, true);
  await world.step();
  await world.tap(building);
  await world.step(1);
  // The city is enlarged to twice its size while the panel is open and returns to 1 after it
  // closes.
  expect([screens.isOpen('UI_FeatureUnlockDetail'), city.scaleX]).toEqual([true, 2]);
  ports.close('UI_FeatureUnlockDetail');
  await world.step(1);
  expect(city.scaleX).toBe(1);
});

// The dark layer takes all other touches, so staying dark over an unreachable building would leave
// the player stuck. Three obstacles are tried in turn: another screen, a disabled building and a
// node that covers the stage.
it("never forces a tap on a node that can't be touched", async () => {
  await addPrisoner();
  await closeCard();
  GameData.MainProxy.turn();
  await world.step(1);
  const building = findNode(prison)!;
  const blocked = corner();
  expect(isDark()).toBe(true);

  raiseVip(world.player, { level: 3 });
  await world.step(2);
  expect([screens.isOpen('UI_VIPLevelUp'), isDark()]).toEqual([true, false]);
  await world.tap(screens.get('UI_VIPLevelUp')!.wrapper);
  await world.step(1);
  expect([screens.isOpen('UI_VIPLevelUp'), isDark()]).toEqual([false, true]);

  setDisabled(building, true);
  await world.step(0.1);
  // The corner has to reach a different node than before: the layer must stop catching touches as
  // well as look bright.
  expect([isDark(), corner() === blocked]).toEqual([false, false]);
  setDisabled(building, false);
  const cover = stage.root.add(new Node('cover')).pin({ left: 0, right: 0, top: 0, bottom: 0 });
  cover.blocksTouches = true;
  cover.z = 9999;
  await world.step(0.1);
  expect(isDark()).toBe(false);
  cover.destroy();
  await world.step(0.1);
  expect(isDark()).toBe(true);

  // The building is in the city, so the pointer disappears at home.
  GameData.MainProxy.turn();
  await world.step(1);
  expect(isOpen('UI_FeatureUnlockIndicator')).toBe(false);
  // The announcement outlasts a lost connection, so the pointer returns once the city is in view.
  world.server.drop();
  await world.step(3);
  GameData.MainProxy.turn();
  await world.step(1);
  expect(isDark()).toBe(true);
  // Reloading starts with nothing unlocked. The prisoner still meets the condition, so the feature
  // unlocks while the main scene loads, which is before anything gets announced.
  await world.reload();
  ports.open('UI_MAINSCENE');
  await world.step(2);
  expect([GameData.FeatureUnlockProxy.hasUnlocked(2), isOpen('UI_FeatureUnlockIndicator')]).toEqual([
    true,
    false,
  ]);
});

test.each([
  ['no conditions', {}, undefined],
  ['all met', { open_lv: 5, days: 30 }, undefined],
  ['the first of two', { hero: 15, beauty: 3 }, 'hero'],
  ['one short', { open_lv: 6 }, 'open_lv'],
  ['an unfinished chapter', { chapter_checkpoint: 4 }, 'chapter_checkpoint'],
] as const)('finds the first unmet condition: %s', (_, required, missing) => {
  // Starts every condition at 0, so each row of the table names only the values that matter to it.
  const nothing = Object.fromEntries(Object.keys(conditions).map((name) => [name, 0])) as Record<
    keyof typeof conditions,
    number
  >;
  // Hero falls one short of 15, and beauty stays at 0, so that row has two unmet conditions and
  // shows which is reported.
  const has = { ...nothing, open_lv: 5, days: 30, hero: 14, chapter_checkpoint: 3 };
  expect(firstUnmet({ ...nothing, ...required }, (condition) => has[condition])).toBe(missing);
});
