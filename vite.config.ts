import { defineConfig } from 'vitest/config';
import { dataPlugin } from './scripts/dataPlugin.ts';
import { fontsPlugin } from './scripts/fontsPlugin.ts';

export default defineConfig({
  plugins: [dataPlugin(), fontsPlugin()],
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
