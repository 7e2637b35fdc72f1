import type { Browser, Page } from 'playwright-core';

/** How much slower the processor of the phone is that the benchmarks simulate. */
export const slowness = 4;

interface Task {
  /** In ms since the page was requested. */
  at: number;
  /** In ms on the slow processor. Counts only processor time, so that other processes don't matter. */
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

/** Returns the tasks of the page's main thread during `work`. */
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
