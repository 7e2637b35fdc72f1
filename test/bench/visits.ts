import type { Browser, BrowserContext, Page } from 'playwright-core';
import type { Result } from '.';
import type { Client } from './client';
import { slowness, tasksDuring } from './processor';

/** A line of 1.6 Mbit/s, on which each answer takes its time. */
const slowLine = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 90_000 };
/** What the game behind the login is made of. */
const ofGame = /features|places|art|moreTables|texts_/;

async function open(context: BrowserContext, isSlow = false): Promise<Page> {
  const page = await context.newPage();
  const line = await context.newCDPSession(page);
  await line.send('Network.enable');
  await line.send('Network.emulateNetworkConditions', slowLine);
  if (isSlow) await line.send('Emulation.setCPUThrottlingRate', { rate: slowness });
  return page;
}

/** Ends when the login can be used, and gives the milliseconds since the address was called. */
async function login(page: Page, address: string): Promise<number> {
  await page.goto(address);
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

/** When files were on their way, in milliseconds, the first one first. */
async function loadsOf(page: Page): Promise<Load[]> {
  const loads = await page.evaluate(() =>
    performance.getEntriesByType('resource').map((each) => ({
      name: each.name,
      from: each.startTime,
      until: (each as PerformanceResourceTiming).responseEnd,
    })),
  );
  return loads
    .filter(({ name }) => /^http/.test(name) && !name.includes('/api/'))
    .sort((one, other) => one.from - other.from);
}

/** Seconds in which nothing was on its way. */
function restsOf(files: Load[]): number {
  let rest = 0;
  let busyUntil = files[0]?.from ?? 0;
  for (const { from, until } of files) {
    rest += Math.max(0, from - busyUntil);
    busyUntil = Math.max(busyUntil, until);
  }
  return rest / 1000;
}

/** What a visit costs on a slow phone with a slow line. */
export async function benchVisits(browser: Browser, { address, sent }: Client): Promise<Result[]> {
  const results: Result[] = [];
  for (const locale of ['zh-CN', 'en-US', 'ar']) {
    sent.clear();
    const context = await browser.newContext({ viewport: { width: 360, height: 640 }, locale });
    await login(await context.newPage(), address);
    const files = [...sent];
    const early = files.slice(
      0,
      files.findIndex(([file]) => ofGame.test(file)),
    );
    const bytes = early.reduce((sum, [, size]) => sum + size, 0);
    results.push([`megabytes of the first download, ${locale}`, bytes / 1e6, 0.7]);
    await context.close();
  }

  const slow = await browser.newContext({ viewport: { width: 360, height: 640 }, locale: 'zh-CN' });
  const page = await open(slow, true);
  await login(page, address);
  await page.evaluate(() => globalThis.insight.GameData.AppProxy.bringGame());
  const files = await loadsOf(page);
  const whole = files.slice(0, files.findLastIndex(({ name }) => ofGame.test(name)) + 1);
  results.push(['first visit: seconds that the line rests before the game is here', restsOf(whole), 0.3]);
  await slow.close();

  const context = await browser.newContext({ viewport: { width: 360, height: 640 }, locale: 'zh-CN' });
  for (const visit of ['first', 'second'] as const) {
    const page = await open(context);
    let end = 0;
    const tasks = await tasksDuring(browser, page, async () => {
      end = await login(page, address);
    });
    const files = await loadsOf(page);
    const early = files.slice(
      0,
      files.findIndex(({ name }) => ofGame.test(name)),
    );
    // At first the processor waits for the line.
    const begin = visit === 'first' ? Math.max(...early.map(({ until }) => until)) : 0;
    const work = tasks.filter(({ at }) => at >= begin && at < end);
    const seconds = work.reduce((sum, { length }) => sum + length, 0) / 1000;
    results.push(
      visit === 'first'
        ? ['first visit: seconds of work between the last file and the login', seconds, 0.6]
        : ['second visit: seconds of work before the login', seconds, 1.25],
    );
    await page.close();
  }
  await context.close();
  return results;
}
