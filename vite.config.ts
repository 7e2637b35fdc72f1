import { existsSync } from 'node:fs';
import { defineConfig } from 'vitest/config';
import type { Vite } from 'vitest/node';
import { dataPlugin } from './scripts/dataPlugin.ts';
import { fontsPlugin, notices } from './scripts/fontsPlugin.ts';
import { preloadPlugin } from './scripts/preloadPlugin.ts';
import './scripts/protocol.mjs';

/** Tests cache transformed files, but the cache key of a file doesn't include the results of its globs. */
const noGlobCache: Vite.Plugin = {
  name: 'no-glob-cache',
  configureVitest(context) {
    context.experimental_defineCacheKeyGenerator(({ sourceCode }) =>
      sourceCode.includes('import.meta.glob') ? false : undefined,
    );
  },
};

const skeletons = '@esotericsoftware/spine-pixi-v8';

export default defineConfig({
  plugins: [dataPlugin(), fontsPlugin(), preloadPlugin(), noGlobCache],
  base: './',
  build: {
    target: ['safari16.4', 'chrome110', 'edge110', 'firefox115'],
    license: { fileName: notices },
    // The Content-Security-Policy in README.md blocks sounds and videos in `data:` URLs.
    assetsInlineLimit: 0,
    // In kB. The game itself is one script, which loads after the login.
    chunkSizeWarningLimit: 1000,
    // Ship the skeleton runtime only if there are skeletons.
    rollupOptions: { external: existsSync('data/skeleton') ? [] : [skeletons] },
  },
  // If Vite found it later, it would bundle a second copy of PixiJS with it.
  optimizeDeps: { include: [skeletons] },
  test: {
    include: ['{src,server,test,scripts}/**/*.test.ts'],
    setupFiles: ['test/globals.ts', 'test/clean.ts'],
    isolate: false,
    maxWorkers: '50%',
    restoreMocks: true,
    // In ms. Ends only tests that hang: some take a minute on a slow or busy machine.
    testTimeout: 600_000,
    hookTimeout: 600_000,
    experimental: { fsModuleCache: true },
  },
});
