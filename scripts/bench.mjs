// Prints ratios and counts, which hardly depend on the machine's load, and marks those beyond their limit.
import { createServer, createServerModuleRunner } from 'vite';

const vite = await createServer({
  server: { middlewareMode: true, hmr: false, ws: false, watch: null },
  logLevel: 'error',
});
const runner = createServerModuleRunner(vite.environments.ssr, { hmr: false });
await runner.import('/test/globals.ts');
const { measure } = await runner.import('/test/bench/index.ts');
const { measureInBrowser } = await runner.import('/test/bench/inBrowser.ts');
const results = [...(await measureInBrowser()), ...(await measure())];
for (const [name, value, most] of results) {
  const mark = value > most ? '   MISSED' : '';
  console.log(`${name.padEnd(74)} ${value.toFixed(2).padStart(8)}   at most ${most}${mark}`);
}
const missed = results.filter(([, value, most]) => value > most).length;
console.log(missed > 0 ? `${missed} of ${results.length} miss their goal.` : 'All reach their goal.');
await vite.close();
process.exit();
