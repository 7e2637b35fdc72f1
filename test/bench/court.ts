/*
 * Plays the built game in a browser and yields measurements of its tasks, texture uploads, draw
 * calls, frames and canvases. Counters are installed before the page's own scripts run; then a
 * guest logs in, and a fixed series of screens is opened and closed. The counters only ever grow,
 * so each measurement is the difference between two readings. Most steps run inside the page and
 * reach the client through `globalThis.insight`.
 */
import type { Browser, Page } from 'playwright-core';
import { command } from '../../server/console';
import { designHeight } from '../../src/engine/stage';
import type { UIID } from '../../src/ui/registry';
import { gatherCourt } from '../court';
import type { Results } from '.';
import type { Client } from './client';
import { tasksDuring } from './processor';

declare global {
  /** Draw calls and uploaded bytes of textures. */
  var asked: { draws: number; bytes: number };
}

/** Runs in the page before its own scripts. */
function watchGraphics(screenHeight: number): void {
  // Playwright sends this function to the page as text, so it can't use imports or constants of
  // this module. That is why the height is passed as an argument.
  const asked = { draws: 0, bytes: 0 };
  Object.assign(globalThis, { asked });
  const graphics = WebGL2RenderingContext.prototype as unknown as Record<
    string,
    (...all: unknown[]) => unknown
  >;
  // Replaces a method on the prototype, which covers every WebGL2 context of the page. The
  // original still runs with the same `this` and arguments.
  const watch = (name: string, listener: (all: unknown[]) => void) => {
    const original = graphics[name]!;
    graphics[name] = function (...all) {
      listener(all);
      return original.apply(this, all);
    };
  };
  for (const name of ['drawElements', 'drawArrays', 'drawElementsInstanced'])
    watch(name, () => asked.draws++);
  // The long forms of both calls have 9 arguments and state the size, from index 3 in `texImage2D`
  // and from 4 in `texSubImage2D`, where two offsets come first. The short forms take it from the
  // source. Without a source that has a size, such as null or a byte array, nothing is counted.
  const sizeOf = (all: unknown[], at: number): { width: number; height: number } | undefined => {
    const last = all.at(-1);
    if (!last || typeof last !== 'object' || !('width' in last) || !('height' in last)) return undefined;
    return all.length >= 9
      ? { width: Number(all[at]), height: Number(all[at + 1]) }
      : { width: Number(last.width), height: Number(last.height) };
  };
  for (const [name, at] of [
    ['texImage2D', 3],
    ['texSubImage2D', 4],
  ] as const) {
    watch(name, (all) => {
      // Each pixel counts as 4 bytes, so an upload of 512 × 256 adds 524,288.
      const { width, height } = sizeOf(all, at) ?? { width: 0, height: 0 };
      // Textures of full-screen scenes don't count: they must be uploaded once.
      if (height <= screenHeight) asked.bytes += width * height * 4;
    });
  }
}

/** Logs in a guest with a larger court and opens the palace. */
async function enter(page: Page, { address, game }: Client): Promise<void> {
  // Must precede `goto`: the script runs at the start of each navigation, before the game creates
  // its context.
  await page.addInitScript(watchGraphics, designHeight);
  await page.goto(address);
  await page.waitForFunction(() => globalThis.insight?.opened.UI_LOGIN, undefined, { timeout: 120_000 });
  const server = await page.evaluate(async () => {
    const { AppProxy, LoginProxy } = globalThis.insight.GameData;
    await AppProxy.loadGame();
    await LoginProxy.logInAsGuest();
    return LoginProxy.serverID;
  });
  // The world is new, and the guest has just been created, so the highest uid is taken as the
  // guest's.
  const uid = Math.max(...[...game.world.shared.accounts.values()].map((account) => account.uid));
  game.issueTicket(uid, server);
  const player = game.playerOf(uid, server)!;
  // The member is chosen and the court filled on the server before the client enters, so its first
  // data already contain them.
  game.handle(player, 'C2S_SELECT_MEMBER', { member_id: 1001, name: 'Wen Zhaoyi' });
  game.world.act(() => gatherCourt(player));
  await page.evaluate(() => globalThis.insight.GameData.LoginProxy.enter());
  await page.waitForFunction(() => globalThis.insight.opened.UI_MAINSCENE, undefined, { timeout: 120_000 });
  for (const line of ['give money 100000000', 'beauties 10']) command(game, line);
  await page.waitForTimeout(2000);
}

/** Opens a screen and waits until its pictures have loaded. */
async function visit(page: Page, id: UIID): Promise<void> {
  // The timer lets `evaluate` return first, so the screen opens in a task of its own. The cast
  // only satisfies the type of `open`.
  await page.evaluate((id) => void setTimeout(() => globalThis.insight.ports.open(id as 'UI_Shop')), id);
  await page.waitForFunction((id) => globalThis.insight.screens.get(id)?.isOpened, id, { timeout: 60_000 });
  await page.waitForTimeout(600);
  await page.evaluate(() => globalThis.insight.pictures.idle());
}

const leave = (page: Page, stay: readonly UIID[]): Promise<void> =>
  page.evaluate(async (stay) => {
    const { screens } = globalThis.insight;
    // Screens listed in `stay` remain open. The pause afterwards gives the others time to
    // disappear before the next visit.
    for (const id of screens.opened) if (!stay.includes(id)) screens.get(id)?.close('abnormal');
    await new Promise((resolve) => setTimeout(resolve, 400));
  }, stay);

/** Counts the page's canvases, including invisible ones. */
async function canvasesOf(page: Page): Promise<number> {
  const inspector = await page.context().newCDPSession(page);
  // Collecting garbage first leaves only canvases that something still refers to. The query then
  // finds them by prototype, so those outside the document count as well.
  await inspector.send('HeapProfiler.collectGarbage');
  const { result } = await inspector.send('Runtime.evaluate', { expression: 'HTMLCanvasElement.prototype' });
  const { objects } = await inspector.send('Runtime.queryObjects', { prototypeObjectId: result.objectId! });
  const { result: count } = await inspector.send('Runtime.callFunctionOn', {
    objectId: objects.objectId!,
    functionDeclaration: 'function () { return this.length; }',
  });
  await inspector.detach();
  return count.value;
}

/** Draw calls of the current frame. */
const drawCalls = (page: Page): Promise<number> =>
  page.evaluate(() => {
    const { redraw, stage } = globalThis.insight;
    const before = globalThis.asked.draws;
    // Requests a drawing even if nothing has changed; the step of 0 seconds then draws without
    // advancing any animation.
    redraw();
    stage.step(0);
    return globalThis.asked.draws - before;
  });

/** The lowest number of drawn frames in one of 5 idle seconds. */
const framesDrawn = (page: Page): Promise<number> =>
  page.evaluate(() => {
    const { stage } = globalThis.insight;
    const drawnInSecond = () => {
      let drawn = 0;
      for (let frame = 0; frame < 60; frame++) {
        const before = globalThis.asked.draws;
        // The frames are stepped by hand, 60 per simulated second, so the count doesn't depend on
        // the speed of the computer. A frame counts as drawn if it made at least one draw call.
        stage.step(1 / 60);
        if (globalThis.asked.draws > before) drawn++;
      }
      return drawn;
    };
    return Math.min(...Array.from({ length: 5 }, drawnInSecond));
  });

/**
 * The order matters: the task measurement uses the first four screens, which its label names.
 */
const rounds: readonly UIID[] = [
  'UI_HEROLIST',
  'UI_Shop',
  'UI_Chapter',
  'UI_Ranking',
  'UI_Bag',
  'UI_BeautyList',
  'UI_DailyTask',
  'UI_Manage',
  'UI_MailList',
  'UI_USERMAIN',
];

/** Measures the game after the login. */
export async function* benchCourt(browser: Browser, client: Client): Results {
  const page = await browser.newPage({ viewport: { width: 360, height: 640 }, deviceScaleFactor: 2 });
  await enter(page, client);
  // The screens open after the login belong to the main scene and must survive each `leave`.
  const permanent = await page.evaluate(() => globalThis.insight.screens.opened);
  const idleFrames = await framesDrawn(page);
  // Uploads up to this point belong to the login and are subtracted later.
  const before = await page.evaluate(() => globalThis.asked.bytes);
  const longest: number[] = [];
  let calls = 0;
  let coveredFrames = 0;
  for (const id of rounds) {
    const tasks = await tasksDuring(browser, page, () => visit(page, id));
    longest.push(Math.max(...tasks.map(({ length }) => length)));
    // Measured while the list still covers the main scene, so it has to happen before `leave`.
    if (id === 'UI_HEROLIST') {
      calls = await drawCalls(page);
      coveredFrames = await framesDrawn(page);
    }
    await leave(page, permanent);
  }
  const bytes = (await page.evaluate(() => globalThis.asked.bytes)) - before;
  const longestOfFour = Math.max(...longest.slice(0, 4));
  yield ['ms: longest task after a tap (vizier list, shop, chapter, ranking)', longestOfFour, 100];
  yield ['MB: textures uploaded by ten screens, without their scenes', bytes / 1e6, 40];
  yield ['draw calls: vizier list', calls, 16];
  yield ['frames per second: idle main scene', idleFrames, 30];
  yield ['frames per second: idle main scene below a still screen', coveredFrames, 0];
  const canvases: number[] = [];
  for (let round = 0; round < 3; round++) {
    for (const id of rounds) {
      await visit(page, id);
      await leave(page, permanent);
    }
    canvases.push(await canvasesOf(page));
  }
  await page.close();
  // The first round may fill caches that are kept on purpose, so it serves as the baseline. Counts
  // of 12, 13 and 14 would give 2.
  yield ['canvases: leaked by opening ten screens twice', canvases[2]! - canvases[0]!, 0];
}
