import type { Browser, Page } from 'playwright-core';

/** The phone that we measure for: its processor is so much slower than this one. */
export const slowness = 4;

interface Task {
  /** Milliseconds since the address was called. */
  at: number;
  /** What it would take on the slow processor, however busy this one is with others. */
  length: number;
}

interface TraceEvent {
  name: string;
  ph: string;
  pid: number;
  tid: number;
  ts: number;
  tdur?: number;
  args: { data?: { isOutermostMainFrame?: boolean; documentLoaderURL?: string } };
}

/** All that the page's main thread does during this work. */
export async function tasksDuring(browser: Browser, page: Page, work: () => Promise<void>): Promise<Task[]> {
  await browser.startTracing(page, { categories: ['toplevel', 'blink.user_timing'] });
  await work();
  await page.evaluate(() => performance.mark('here'));
  const now = await page.evaluate(() => performance.getEntriesByName('here')[0]!.startTime);
  const { traceEvents } = JSON.parse((await browser.stopTracing()).toString()) as {
    traceEvents: TraceEvent[];
  };
  const here = traceEvents.find(({ name }) => name === 'here')!;
  const start = here.ts - now * 1000;
  return traceEvents
    .filter(
      ({ name, ph, pid, tid }) =>
        name === 'ThreadControllerImpl::RunTask' && ph === 'X' && pid === here.pid && tid === here.tid,
    )
    .map(({ ts, tdur = 0 }) => ({ at: (ts - start) / 1000, length: (tdur / 1000) * slowness }));
}
