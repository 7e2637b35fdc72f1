// Prints ratios and counts, which hardly depend on the machine's load, and marks those beyond their limit.
import { createServer, createServerModuleRunner } from 'vite';

/**
 * Serves only to transform modules for the runner below, so it opens no port and watches no files.
 */
const vite = await createServer({
  server: { middlewareMode: true, hmr: false, ws: false, watch: null },
  logLevel: 'error',
});
const runner = createServerModuleRunner(vite.environments.ssr, { hmr: false });
// Comes first and is awaited, so that it has run before the bench modules are evaluated.
await runner.import('/test/globals.ts');
const { measure } = await runner.import('/test/bench/index.ts');
const { measureInBrowser } = await runner.import('/test/bench/inBrowser.ts');
let count = 0;
let exceeded = 0;
for (const results of [measureInBrowser(), measure()]) {
  for await (const [name, value, limit] of results) {
    // Compares the unrounded value: 1.004 against a limit of 1 is marked, though it prints as
    // 1.00. A value equal to its limit passes.
    const isExceeded = value > limit;
    count++;
    if (isExceeded) exceeded++;
    const mark = isExceeded ? '   EXCEEDED' : '';
    console.log(`${name.padEnd(74)} ${value.toFixed(2).padStart(8)}   limit ${limit}${mark}`);
  }
}
console.log(exceeded > 0 ? `${exceeded} of ${count} exceed their limits.` : 'All are within their limits.');
await vite.close();
// Ends the process even if something still keeps the event loop busy.
process.exit();
