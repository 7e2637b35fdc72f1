import { existsSync } from 'node:fs';
import { defineConfig } from 'vitest/config';
import type { Vite } from 'vitest/node';
import { dataPlugin } from './scripts/dataPlugin.ts';
import { fontsPlugin, notices } from './scripts/fontsPlugin.ts';
import { preloadPlugin } from './scripts/preloadPlugin.ts';
import './scripts/protocol.mjs';

/** Tests keep what was translated, but what a glob finds isn't seen in the file that asks for it. */
const globsAreAskedAnew: Vite.Plugin = {
  name: 'globs-are-asked-anew',
  configureVitest(context) {
    context.experimental_defineCacheKeyGenerator(({ sourceCode }) =>
      sourceCode.includes('import.meta.glob') ? false : undefined,
    );
  },
};

const skeletons = '@esotericsoftware/spine-pixi-v8';

export default defineConfig({
  plugins: [dataPlugin(), fontsPlugin(), preloadPlugin(), globsAreAskedAnew],
  base: './',
  build: {
    target: ['safari16.4', 'chrome110', 'edge110', 'firefox115'],
    license: { fileName: notices },
    // What moves figures with bones is shipped only with such figures.
    rollupOptions: { external: existsSync('data/skeleton') ? [] : [skeletons] },
  },
  // Found late, it would come with a second renderer of its own.
  optimizeDeps: { include: [skeletons] },
  test: {
    include: ['{src,server,test,scripts}/**/*.test.ts'],
    setupFiles: ['test/globals.ts', 'test/clean.ts'],
    isolate: false,
    maxWorkers: '50%',
    restoreMocks: true,
    testTimeout: 30_000,
    experimental: { fsModuleCache: true },
  },
});
