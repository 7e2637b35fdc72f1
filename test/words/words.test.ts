/*
 * Opens the screens of the feature modules in a simulated late game, once per locale, and collects
 * text faults. For an opened screen, `look` reads the texts at successive scroll positions, in
 * further tabs and after the tap hint. It puts faults into one set and the written texts into a
 * map, whose contrast is checked after the last screen has closed. Errors sent to the reporter
 * join the same set. The test passes if that set is empty and no screen ID was left unopened.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { command } from '../../server/console';
import { hub } from '../../src/core/hub';
import type { LocaleID } from '../../src/core/language';
import { loader } from '../../src/core/loader';
import { sortBy } from '../../src/core/sort';
import { setReporter } from '../../src/engine/report';
import { ScrollView } from '../../src/engine/scroll';
import { stage } from '../../src/engine/stage';
import { features } from '../../src/features';
import { settingsOf, type UIID } from '../../src/ui/registry';
import { screens } from '../../src/ui/screens';
import { View, type ViewClass } from '../../src/ui/view';
import { Tabs } from '../../src/widgets/tabs';
import { TestWorld } from '../world';
import { read } from './faults';
import { fillRankings, simulateYear } from './lateGame';
import { openings, requestLists } from './openings';
import { isReadable, type Written } from './readable';

let world: TestWorld;
/**
 * `setReporter` hands back the previous reporter, so a dummy is set briefly to get hold of the
 * original, which `afterEach` restores.
 */
const reporter = setReporter(() => {});
setReporter(reporter);
afterEach(() => {
  vi.restoreAllMocks();
  setReporter(reporter);
  world.end();
});

/** One activity of each kind. */
const events = [10_001, 20_001, 30_003, 40_001, 51_001, 61_001, 62_001];
/**
 * `View` itself doesn't match, because its prototype is not an instance of `View`; its subclasses
 * do.
 */
const isView = (value: unknown): value is ViewClass =>
  typeof value === 'function' && value.prototype instanceof View;
const uiIds = new Set(
  features.flatMap((module) => Object.values(module).flatMap((value) => (isView(value) ? value.uiId : []))),
);
/**
 * One entry per opening. A screen without an entry in `openings` is opened once with empty
 * parameters.
 */
const paramsOf = (id: UIID): readonly object[] =>
  (openings as Partial<Record<UIID, () => readonly object[]>>)[id]?.() ?? [{}];
/**
 * Opens last what changes the others: leaving the alliance hides its content, and a scene closes other
 * screens.
 */
const turnOf = (id: UIID): number => (settingsOf(id).isScene ? 2 : Number(id === 'UI_QVClanEnter'));
/** Screens that stay open below others. */
const isBelow = (id: UIID): boolean => id.startsWith('UI_MAIN') || settingsOf(id).isPersist === true;

/** Scrolls through a screen and calls `look` after each step. */
function scrollThrough(view: View, look: () => void): void {
  look();
  // Iterates over a copy, since `look` and scrolling run while the loop is under way. Nodes that
  // have died or been hidden by then are skipped.
  for (const node of [...view.tree()]) {
    if (!(node instanceof ScrollView) || !node.isLive || !node.isVisibleInTree) continue;
    const { maximum, width, height } = node;
    const way = Math.max(maximum.x / width, maximum.y / height);
    // Moves half a view per step, so that content cut off at one edge appears whole in a later
    // step. With a height of 400 and a maximum of 1000, `way` is 2.5, which gives 5 steps at 200,
    // 400, 600, 800 and 1000. Without overflow there are no steps.
    for (let step = 1; step <= Math.min(60, Math.ceil(2 * way)); step++) {
      node.scrollTo({
        x: Math.min((step * width) / 2, maximum.x),
        y: Math.min((step * height) / 2, maximum.y),
      });
      look();
    }
  }
}

async function openTabs(view: View, look: () => void): Promise<void> {
  for (const node of [...view.tree()]) {
    if (!(node instanceof Tabs) || !node.isLive || !node.isVisibleInTree) continue;
    for (const [index, tab] of node.tabs.entries()) {
      // The selected tab was already read by the `scrollThrough` before this call.
      if (index === node.selected || !tab.isEnabled || !tab.active) continue;
      tab.tap();
      await world.step(0.3);
      scrollThrough(view, look);
    }
  }
}

/** In seconds. By then, screens without a button show the hint that a tap continues. */
const tapHintTime = 6;

/** Waits for the tap hint, in few frames. */
function waitForHint(view: View, look: () => void): void {
  if (view.wrapper.find('btn_close')?.isVisibleInTree) return;
  // Takes 24 steps of a quarter second instead of 360 frames.
  for (let passed = 0; passed < tapHintTime; passed += 0.25) stage.step(0.25);
  if (view.isLive) look();
}

it.each<LocaleID>(['en_US', 'zh_CN', 'ar_SD'])(
  'shows all texts completely and readably, %s',
  async (locale) => {
    const faults = new Set<string>();
    // Keyed by screen and place, so a text that is read again replaces the earlier entry.
    const written = new Map<string, Written>();
    setReporter((error, where) => faults.add(`${where}: ${error}`));
    world = await TestWorld.enter({ player: simulateYear, locale });
    for (const id of events) command(world.server, `event ${id}`);
    fillRankings(world.server.world);
    // Messages from before the login are applied after it.
    world.jump(60);
    await world.reload();
    await screens.open('UI_MAINSCENE');
    requestLists();
    await world.step(1);

    // Keeps the loading screens open, which wait for files.
    vi.spyOn(loader, 'load').mockReturnValue(new Promise(() => {}));
    const seen = new Set<UIID>();
    // Some screens close at once.
    hub.on('OnViewOpened', (id) => seen.add(id), world.scope);
    for (const id of sortBy([...uiIds], turnOf)) {
      for (const [at, params] of paramsOf(id).entries()) {
        void screens.open(id, params as never);
        await world.step(0.7);
        const view = screens.get(id);
        // A screen that has closed within the 0.7 seconds can't be read, but the `OnViewOpened`
        // listener has counted it.
        if (!view) continue;
        seen.add(id);
        const look = () => {
          const found = read(view);
          for (const fault of found.faults) faults.add(`${id} ${fault}`);
          for (const [where, words] of found.written) written.set(`${id} ${where}`, words);
        };
        scrollThrough(view, look);
        // Other parameters of the same screen are read without switching tabs, which saves time.
        if (at === 0) await openTabs(view, look);
        waitForHint(view, look);
        for (const other of screens.opened) if (!isBelow(other)) screens.get(other)?.destroy();
        // Runs a single frame, as 0.02 seconds is less than one and a half frames.
        await world.step(0.02);
      }
    }
    for (const [where, words] of written) {
      if (!(await isReadable(words))) faults.add(`${where} has too little contrast: ${words.text}`);
    }
    // Comparing joined text makes a failure list all faults at once.
    expect([...faults].join('\n')).toBe('');
    // Without this, a screen that never opened would pass unread.
    expect([...uiIds].filter((id) => !seen.has(id))).toEqual([]);
  },
);
