// Prints ratios measured in one run, so that a noisy machine does not matter.
import { createServer, createServerModuleRunner } from 'vite';

const vite = await createServer({
  server: {
    middlewareMode: true,
    hmr: false,
    ws: false,
    // A page that keeps to itself gets a finer clock.
    headers: { 'Cross-Origin-Opener-Policy': 'same-origin', 'Cross-Origin-Embedder-Policy': 'require-corp' },
  },
  logLevel: 'error',
});
const runner = createServerModuleRunner(vite.environments.ssr, { hmr: false });
await runner.import('/test/globals.ts');
const { measure } = await runner.import('/test/bench/index.ts');
const { measureInBrowser } = await runner.import('/test/bench/inBrowser.ts');
for (const [name, value, goal] of [...(await measureInBrowser(vite)), ...(await measure())]) {
  console.log(`${name.padEnd(64)} ${value.toFixed(2).padStart(8)}   ${goal}`);
}
await vite.close();
process.exit();
