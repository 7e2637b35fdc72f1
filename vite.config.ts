import { defineConfig } from 'vitest/config';
import type { Vite } from 'vitest/node';
import { dataPlugin } from './scripts/dataPlugin.ts';
import { fontsPlugin } from './scripts/fontsPlugin.ts';
import { preloadPlugin } from './scripts/preloadPlugin.ts';

/** Tests keep what was translated, but what a glob finds isn't seen in the file that asks for it. */
const globsAreAskedAnew: Vite.Plugin = {
  name: 'globs-are-asked-anew',
  configureVitest(context) {
    context.experimental_defineCacheKeyGenerator(({ sourceCode }) =>
      sourceCode.includes('import.meta.glob') ? false : undefined,
    );
  },
};

export default defineConfig({
  plugins: [dataPlugin(), fontsPlugin(), preloadPlugin(), globsAreAskedAnew],
  base: './',
  build: { target: 'es2022' },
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
