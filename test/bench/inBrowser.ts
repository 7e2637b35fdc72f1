import { launchBrowser } from '../chromium';
import type { Result } from '.';
import { withBuilt } from './client';
import { benchCourt } from './court';
import { benchVisits } from './visits';

/** Measures the shipped client in a browser. */
export async function measureInBrowser(): Promise<Result[]> {
  const browser = await launchBrowser();
  const page = await browser.newPage({ viewport: { width: 720, height: 1280 } });
  const parts = await withBuilt('test/bench/page.html', async ({ address }) => {
    await page.goto(`${address}/test/bench/page.html`);
    await page.waitForFunction('globalThis.measure');
    return page.evaluate<Result[]>('measure()');
  });
  await page.close();
  const client = await withBuilt('index.html', async (served) => [
    ...(await benchVisits(browser, served)),
    ...(await benchCourt(browser, served)),
  ]);
  await browser.close();
  return [...parts, ...client];
}
