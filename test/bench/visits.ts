/*
 * Measures what a player waits for: the size of the first download, gaps in which the connection
 * lies idle, and processor time until the login. New browser contexts stand for first visits, and
 * the last part reuses one context so that its second visit finds the cache filled. Times are read
 * from the page's own clock, which starts with the request of the page, so downloads, tasks and
 * the login can be compared directly.
 */
import type { Browser, BrowserContext, Page } from 'playwright-core';
import type { Results } from '.';
import type { Client } from './client';
import { slowness, tasksDuring } from './processor';

/** A connection with 1.6 Mbit/s and a latency of 150 ms. */
const slowConnection = {
  offline: false,
  latency: 150,
  downloadThroughput: 200_000,
  uploadThroughput: 90_000,
};
/** Files that are needed only after the login. */
const afterLogin = /features|places|art|moreTables|texts_/;

/**
 * The limits belong to the page and must be set before it goes anywhere, or its first files would
 * load at full speed. The throughput is in bytes per second: 200,000 are 1.6 Mbit/s.
 */
async function open(context: BrowserContext, isSlow = false): Promise<Page> {
  const page = await context.newPage();
  const line = await context.newCDPSession(page);
  await line.send('Network.enable');
  await line.send('Network.emulateNetworkConditions', slowConnection);
  if (isSlow) await line.send('Emulation.setCPUThrottlingRate', { rate: slowness });
  return page;
}

/** Waits until the login can be used. Returns the time since the page was requested, in ms. */
async function login(page: Page, address: string): Promise<number> {
  await page.goto(address);
  // The page itself notes when the login opened, so the interval of 200 ms doesn't blur the
  // result.
  await page.waitForFunction(() => globalThis.insight?.opened.UI_LOGIN, undefined, {
    timeout: 120_000,
    polling: 200,
  });
  return page.evaluate(() => globalThis.insight.opened.UI_LOGIN!);
}

interface Load {
  name: string;
  from: number;
  until: number;
}

/** Returns the start and end of each download in ms, sorted by start. */
async function loadsOf(page: Page): Promise<Load[]> {
  const loads = await page.evaluate(() =>
    performance.getEntriesByType('resource').map((each) => ({
      name: each.name,
      from: each.startTime,
      until: (each as PerformanceResourceTiming).responseEnd,
    })),
  );
  // Drops resources without a web address, such as `data:` URLs, and calls of the API, which
  // aren't files.
  return loads
    .filter(({ name }) => /^http/.test(name) && !name.includes('/api/'))
    .sort((one, other) => one.from - other.from);
}

/** Seconds without any download. */
function idleTimeOf(files: Load[]): number {
  // Downloads at 0-100, 50-300 and 400-500 ms leave a gap of 100 ms, which gives 0.1. The files
  // must be sorted by start.
  let idle = 0;
  let busyUntil = files[0]?.from ?? 0;
  for (const { from, until } of files) {
    idle += Math.max(0, from - busyUntil);
    // A long download may outlast later ones, so the end of the latest file isn't enough.
    busyUntil = Math.max(busyUntil, until);
  }
  return idle / 1000;
}

/** Measures visits with a slow connection and processor. */
export async function* benchVisits(browser: Browser, { address, sent }: Client): Results {
  for (const locale of ['zh-CN', 'en-US', 'ar']) {
    // Otherwise the files of the previous locale would count again.
    sent.clear();
    const context = await browser.newContext({ viewport: { width: 360, height: 640 }, locale });
    await login(await context.newPage(), address);
    const files = [...sent];
    // Files are in the order in which they were sent, so the first one for the time after the
    // login ends the early part.
    const early = files.slice(
      0,
      files.findIndex(([file]) => afterLogin.test(file)),
    );
    const bytes = early.reduce((sum, [, size]) => sum + size, 0);
    await context.close();
    yield [`MB: first download, ${locale}`, bytes / 1e6, 0.7];
  }

  const slow = await browser.newContext({ viewport: { width: 360, height: 640 }, locale: 'zh-CN' });
  const page = await open(slow, true);
  await login(page, address);
  await page.evaluate(() => globalThis.insight.GameData.AppProxy.loadGame());
  const files = await loadsOf(page);
  // Goes up to the last file that the game needs. Later downloads don't belong to loading and
  // could add idle time.
  const whole = files.slice(0, files.findLastIndex(({ name }) => afterLogin.test(name)) + 1);
  await slow.close();
  yield ['s: idle connection until the game has loaded, first visit', idleTimeOf(whole), 0.3];

  // Both visits share this context, and closing only the page between them keeps the cache.
  const context = await browser.newContext({ viewport: { width: 360, height: 640 }, locale: 'zh-CN' });
  for (const visit of ['first', 'second'] as const) {
    // The processor isn't slowed down here, because `tasksDuring` already multiplies the lengths
    // by `slowness`.
    const page = await open(context);
    let end = 0;
    const tasks = await tasksDuring(browser, page, async () => {
      end = await login(page, address);
    });
    const files = await loadsOf(page);
    const early = files.slice(
      0,
      files.findIndex(({ name }) => afterLogin.test(name)),
    );
    // On the first visit, the processor waits for the downloads.
    const begin = visit === 'first' ? Math.max(...early.map(({ until }) => until)) : 0;
    // If the last early file arrives at 900 ms and the login opens at 1500, tasks that start from
    // 900 up to 1500 count.
    const work = tasks.filter(({ at }) => at >= begin && at < end);
    const seconds = work.reduce((sum, { length }) => sum + length, 0) / 1000;
    await page.close();
    yield visit === 'first'
      ? ['s: processor time from the last file to the login, first visit', seconds, 0.6]
      : ['s: processor time until the login, second visit', seconds, 1.25];
  }
  await context.close();
}
