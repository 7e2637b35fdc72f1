/*
 * One browser serves two builds in turn. The first build holds the benchmark page, whose functions
 * are called by index, one at a time, so that no two compete for the processor. The second is the
 * client itself, which the visits and the court then measure.
 */
import { launchBrowser } from '../chromium';
import type { Result, Results } from '.';
import { withBuilt } from './client';
import { benchCourt } from './court';
import { benchVisits } from './visits';

/** Measures the shipped client in a browser. */
export async function* measureInBrowser(): Results {
  const browser = await launchBrowser();
  const page = await browser.newPage({ viewport: { width: 720, height: 1280 } });
  yield* withBuilt('test/bench/page.html', async function* ({ address }) {
    await page.goto(`${address}/test/bench/page.html`);
    await page.waitForFunction('globalThis.benches');
    const count = await page.evaluate<number>('benches.length');
    for (let at = 0; at < count; at++) yield page.evaluate<Result>(`benches[${at}]()`);
  });
  await page.close();
  yield* withBuilt('index.html', async function* (client) {
    yield* benchVisits(browser, client);
    yield* benchCourt(browser, client);
  });
  await browser.close();
}
