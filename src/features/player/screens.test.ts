/*
 * Drives the player's screens as a user would, by opening them, tapping their nodes and reading
 * the texts, against a simulated server. Each test enters its own world and steps it after a tap,
 * so that replies and animations can run before anything is checked. Server faults are set before
 * the tap that they should hit. Spies and world are cleared after each test.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { command } from '../../../server/console';
import { grantHero } from '../../../server/features/heroes/heroes';
import { TestWorld } from '../../../test/world';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { FeatureUnlockID } from '../../game/featureIds';
import { itemInfo } from '../../game/items';
import { pay } from '../../parts/cost';
import { sceneQueue } from '../../ui/sceneQueue';
import { screens } from '../../ui/screens';
import type { ItemUse } from './ItemUse';
import type { QVBag } from './QVBag';
import type { QVBatchUse } from './QVBatchUse';
import type { QVChangeRole } from './QVChangeRole';
import type { QVUIItemCHSuccess } from './QVUIItemCHSuccess';
import type { QVUserUpgrade } from './QVUserUpgrade';

let world: TestWorld;
const enter = async (...items: [id: number, amount: number][]) => {
  world = await TestWorld.enter({
    player: (player) => player.give(...items.map(([id, amount]) => itemInfo(id, amount))),
  });
};

afterEach(() => {
  vi.restoreAllMocks();
  world.end();
});

it('uses a box from the bag, and keeps its place when it is used up', async () => {
  await enter();
  const bag = (await screens.open('UI_Bag')) as QVBag;
  await world.step(0.5);
  // A new player already has one box in this cell, so no items are given on entry.
  const box = bag.ui.list_item.cellAt(12)!;
  await world.tap(box);
  expect(world.texts).toContain('Owned: 1');
  await world.tap(bag.ui.btn_use);
  await world.step(0.5);
  // The box holds several things, so they are shown on a screen of their own instead of flying up.
  expect([screens.isOpen('UI_ActivityGetReward'), GameData.ItemProxy.getItemCount(105003)]).toEqual([
    true,
    15,
  ]);
  await world.tap(screens.get('UI_ActivityGetReward')!.wrapper);
  await world.step(1);
  expect(world.texts).toContain('Owned: 0');
  // The used-up box stays chosen at 0 owned, but can't be used again.
  expect([box.isChosen, bag.ui.btn_use.active]).toEqual([true, false]);
});

it('updates the recipes in an open bag when a day or a season has ended', async () => {
  await enter([106042, 100], [106044, 20]);
  // Starts the activity during which the seasonal recipe is available.
  command(world.server, 'event 61002');
  await world.step(0.2);
  const seasonal = GameData.ItemProxy.getItemName(106022);
  // Uses up the daily limit. The reply arrives while the bag opens, so the button isn't ready at
  // first.
  void GameData.ComposeProxy.requestComposeItem(106022, 10);
  const bag = (await screens.open('UI_Bag')) as QVBag;
  await world.step(0.5);
  await world.tap(bag.ui.tab_type.tabs[1]!);
  const first = () => {
    const { lab_name, btn_compose } = bag.ui.list_compose.cellAt(0)!.ui;
    return [lab_name.text, btn_compose.isReady];
  };
  expect(first()).toEqual([seasonal, false]);
  // The bag stays open. No materials are added, so only the new day can make the button ready.
  world.jump(86_400);
  await world.step(0.5);
  expect(first()).toEqual([seasonal, true]);
  // By now the activity is over, and its recipe has to leave the open list.
  world.jump(5 * 86_400);
  await world.step(0.5);
  expect(first()).not.toContain(seasonal);
});

it.each([
  { limit: 5, most: 5 },
  { limit: 9, most: 7 },
  { limit: 0, most: 7 },
])('offers $most of 7 items with a limit of $limit', async ({ limit, most }) => {
  // A new player holds 5 of these, so 2 more make 7.
  await enter([106026, 2]);
  const use = vi.fn();
  // Takes the place of the real use, so the chosen amount can be read from the call.
  GameData.ItemProxy.special.set(106026, { limit: () => limit, use });
  const dialog = (await screens.open('UI_BatchUse', { id: 106026, manage_type: 3 })) as QVBatchUse;
  await world.step(0.5);
  // Far above the maximum; the slider has to reduce it. A limit of 0 means no limit, so all 7 are
  // offered.
  dialog.ui.slider_num.value = 99;
  await world.tap(dialog.ui.btn_use);
  // The use gets the target from the screen's parameters, without the item's id.
  expect(use.mock.calls).toEqual([[most, { manage_type: 3 }]]);
});

it('confirms payments, and calls back however the dialog closes', async () => {
  await enter();
  const toast = vi.spyOn(ports, 'toast').mockImplementation(() => {});
  const answer = async (end: (dialog: ItemUse) => unknown, amount = 3000) => {
    // Not awaited yet, since the promise settles only when the dialog closes.
    const answered = pay(itemInfo('emoney', amount), 'find_1');
    await world.step(0.5);
    expect(world.texts).toContain(`Use Gems ×${amount} to restore visit stamina?`);
    await end(screens.get('UI_UseItem') as ItemUse);
    await world.step(1);
    return answered;
  };
  expect(await answer((dialog) => world.tap(dialog.ui.btn_confirm))).toBe(true);
  expect(await answer((dialog) => world.tap(dialog.ui.btn_cancel))).toBe(false);
  // Closing the dialog without a tap counts as a no, so the caller doesn't wait forever.
  expect(await answer((dialog) => dialog.destroy())).toBe(false);
  expect(toast).not.toHaveBeenCalled();
  // The price is shown even if the player can't pay it.
  expect(await answer((dialog) => world.tap(dialog.ui.btn_confirm), 3001)).toBe(false);
  // 3,000 gems can just be paid and 3,001 can't. The toast comes after confirming, not when the
  // dialog opens.
  expect(toast.mock.calls).toEqual([['item_1', ['Gems']]]);
});

it('ranks up once for two quick taps, and celebrates it', async () => {
  await enter([6, 400]);
  const upgrade = (await screens.open('UI_USERUPGRADE')) as QVUserUpgrade;
  await world.step(0.5);
  upgrade.ui.btn_up.tap();
  // Comes before any reply. The 340 exp left after the first rank-up would pay the 240 for
  // another, so the cost alone wouldn't stop this tap.
  upgrade.ui.btn_up.tap();
  await world.step(1);
  expect([GameData.UserProxy.userInfo.lv, screens.opened.at(-1)]).toEqual([2, 'UI_USERUPSUCCESS']);
  expect(upgrade.ui.lab_exp.text).toBe('Merit: 340/240');
});

it.each([
  { what: 'a reply', trouble: () => {} },
  { what: 'a lost reply', trouble: () => world.server.faults.never('C2S_ROLE_LVUP_REQ') },
  { what: 'a late reply', trouble: () => world.server.faults.late('C2S_ROLE_LVUP_REQ', 12) },
])('shows a new rank and its privileges after $what, and offers no other before', async ({ trouble }) => {
  // Starts at rank 2 with 500 exp, enough for the 240 that rank 3 costs.
  world = await TestWorld.enter({
    player(player) {
      player.person.lv = 2;
      player.give(itemInfo('exp', 500));
    },
  });
  void screens.open('UI_USERUPGRADE');
  await world.step(0.5);
  // Lets queued screens open at once, so that an offer of the next rank made too early would show
  // up in `open`.
  const isFree = vi.spyOn(sceneQueue, 'isFree', 'get').mockReturnValue(true);
  const open = vi.spyOn(ports, 'open');
  trouble();
  await world.tap((screens.get('UI_USERUPGRADE') as QVUserUpgrade).ui.btn_up);
  // Outlasts both the reply that is 12 s late and the wait for the lost one.
  await world.step(20);
  isFree.mockRestore();
  expect(GameData.UserProxy.userInfo.lv).toBe(3);
  const news = open.mock.calls.map(([id]) => id).filter((id) => /UPSUCCESS|PropBox/.test(id));
  // The success screen opens exactly once, even if the reply comes late, and no offer joins it.
  expect(news).toEqual(['UI_USERUPSUCCESS']);
  // The rank alone isn't enough: what depends on it must be up to date too, even when the reply
  // was lost.
  expect(GameData.FeatureUnlockProxy.hasUnlocked(FeatureUnlockID.Find)).toBe(true);
  expect(GameData.HeroProxy.lightHero).toEqual([900007]);
});

it('changes the figure for a card, unless the server refuses', async () => {
  await enter([106177, 2]);
  const dialog = (await screens.open('UI_ChangeRole', { itemID: 106177 })) as QVChangeRole;
  await world.tap(dialog.ui.tab_type.tabs[1]!);
  await world.step(0.5);
  await world.tap(dialog.ui.list_member.cellAt(1)!);
  // Refuses one request, so the first tap fails and the second goes through.
  world.server.faults.refuse('C2S_USE_PROP', 2002);
  const outcomes = [];
  for (let tap = 0; tap < 2; tap++) {
    await world.tap(dialog.ui.btn_ok);
    await world.step(1);
    outcomes.push([GameData.UserProxy.userInfo.member_id, screens.isOpen('UI_ChangeRole')]);
  }
  // After a refusal the dialog stays open for another try; it closes only once the figure has
  // changed.
  expect(outcomes).toEqual([
    [0, true],
    [3007, false],
  ]);
  // One of two cards is spent, so the refused attempt was free.
  expect(GameData.ItemProxy.getItemCount(106177)).toBe(1);
});

it("celebrates a new title, and can't be closed before the end", async () => {
  await enter();
  world.player.person.titles.set(103003, 0);
  GameData.TitleProxy.requestInfos();
  await world.step(0.2);
  void GameData.TitleProxy.sendTitleUse(103003);
  await world.step(1.5);
  const title = GameData.TitleProxy.getTitleInfo(103003)!.name1;
  const { ui, wrapper } = screens.get('UI_ItemCHSuccess') as unknown as QVUIItemCHSuccess;
  // The screen starts with the name of the player's rank and replaces it with the title later.
  expect(ui.lab_rank.text).toBe(GameData.LevelProxy.getLvConfig(1).name);
  // Comes too early and must not close the screen. Whether the tap itself fails doesn't matter, so
  // its error is ignored.
  await world.tap(wrapper).catch(() => {});
  await world.step(1);
  expect(ui.lab_rank.text).toBe(title);
  await world.step(1);
  // The same tap closes the screen now that the title has been shown.
  await world.tap(wrapper);
  await world.step(0.5);
  expect(screens.isOpen('UI_ItemCHSuccess')).toBe(false);
});

it.each([true, false])('offers the card of a hero only if the player lacks him: %s', async (isMissing) => {
  const card = 106079;
  await enter([card, 1]);
  // Changes only the server's side; the client learns of the hero through the request below.
  if (!isMissing) grantHero(world.player, 900023);
  GameData.HeroProxy.requestInfos();
  await world.step(0.5);
  const bag = (await screens.open('UI_Bag')) as QVBag;
  await world.step(0.5);
  const name = GameData.ItemProxy.getItemName(card);
  const isShown = () => world.texts.includes(name);
  // Taps one cell after another until the card's name appears, so the test doesn't depend on its
  // place in the bag.
  for (const cell of bag.ui.list_item.cells) if (!isShown()) cell.onTap?.();
  // The card is listed in both cases; only its use button depends on whether the hero is missing.
  expect([isShown(), bag.ui.btn_use.active]).toEqual([true, isMissing]);
});
