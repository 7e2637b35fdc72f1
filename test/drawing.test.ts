/*
 * Bundles test/drawing.ts, runs it in Chromium and checks that the picture recovers from faults.
 * The function open loads the page and takes a reference screenshot, and most tests disturb the
 * page through probe and then wait until it matches that reference again. The tests share one
 * page, so each must leave the picture as it found it; only the crash tests open a new browser.
 */
import type { Browser, Page } from 'playwright-core';
import { build, type Rolldown } from 'vite';
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { launchBrowser } from './chromium';

let code: string;
let browser: Browser;
let page: Page;
let before: Buffer;
let errors: string[] = [];

async function open(...args: string[]): Promise<void> {
  // On the first call there is no browser to close yet.
  await browser?.close();
  browser = await launchBrowser(...args);
  page = await browser.newPage({ viewport: { width: 450, height: 800 } });
  page.on('pageerror', (error) => errors.push(error.message));
  // Errors that the page catches and merely logs count as well as uncaught ones.
  page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
  await page.setContent('<main style="position: fixed; inset: 0"></main>');
  await page.addScriptTag({ type: 'module', content: code });
  // The module awaits the stage at its top level and sets probe at its very end, so its presence
  // means that the scene is complete.
  await page.waitForFunction(() => 'probe' in globalThis);
  await page.evaluate(() => probe.draw());
  before = await page.screenshot();
}

beforeAll(async () => {
  // Nothing is written to disk. Without code splitting the whole program is in the first output,
  // which can be added to the page as a single script.
  const { output } = (await build({
    configFile: false,
    logLevel: 'error',
    build: {
      write: false,
      minify: false,
      rollupOptions: { input: 'test/drawing.ts', external: /spine/, output: { codeSplitting: false } },
    },
  })) as Rolldown.RolldownOutput;
  code = output[0].code;
  await open();
});

beforeEach(() => {
  errors = [];
});
afterAll(() => browser.close());

/** Waits until the page looks as it did before the first test. */
const looksAsBefore = () =>
  expect.poll(async () => before.equals(await page.screenshot()), { timeout: 60_000 }).toBe(true);

it('draws on when a picture has been replaced and evicted', async () => {
  await page.evaluate(() => probe.replacePicture());
  await looksAsBefore();
  expect(errors).toEqual([]);
});

// The number says which call fails: with 3, two calls of drawElements succeed in the frame before
// the third throws.
it.each([
  ['WebGL2RenderingContext', 'texImage2D', 1],
  ['WebGL2RenderingContext', 'colorMask', 1],
  ['WebGL2RenderingContext', 'drawElements', 3],
  ['Container', 'collectRenderables', 9],
] as const)('draws on after an error in %s.%s, and reports it once', async (owner, name, at) => {
  await page.evaluate((fault) => probe.failOnce(...fault), [owner, name, at] as const);
  await looksAsBefore();
  expect(errors).toEqual([expect.stringContaining(`${name} failed`)]);
});

it('draws on when a hidden picture changes after an error', async () => {
  await page.evaluate(() => probe.changeHiddenPicture());
  await looksAsBefore();
  expect(errors).toEqual([expect.stringContaining('drawElements failed')]);
});

it('keeps a text field in its place when an on-screen keyboard shrinks the page', async () => {
  // The scale is 450 / 720 = 0.625, so the text box at (360, 1200), measured from the bottom of a
  // stage 1280 high, is at x 225 and y (1280 - 1200) * 0.625 = 50.
  await page.mouse.click(225, 50);
  await page.setViewportSize({ width: 450, height: 400 });
  // Half the height at the same proportions gives half the width, 225 of 450, once the stage has
  // adapted.
  await page.waitForFunction(() => document.querySelector('canvas')!.clientWidth === 225);
  expect(await page.evaluate(() => probe.fieldOffset())).toBeLessThan(1);
  await page.setViewportSize({ width: 450, height: 800 });
  await page.keyboard.press('Enter');
  await looksAsBefore();
});

it.each([
  ['all canvases', []],
  [
    'those on the graphics card',
    ['--ignore-gpu-blocklist', '--enable-gpu-rasterization', '--use-angle=swiftshader'],
  ],
])('redraws everything after the graphics process has ended and taken %s with it', async (_, args) => {
  await open(...args);
  // Not awaited yet: the listener has to be in place before the crash, or the event could be
  // missed.
  const restored = page.evaluate(() => {
    const canvas = document.querySelector('canvas')!;
    return new Promise<void>((resolve) =>
      canvas.addEventListener('webglcontextrestored', () => resolve(), { once: true }),
    );
  });
  const session = await browser.newBrowserCDPSession();
  // There is no reply.
  void session.send('Browser.crashGpuProcess').catch(() => {});
  await restored;
  await looksAsBefore();
});

it('reloads the page if the browser does not restore the context', async () => {
  // Starts to listen before the context is lost, since the reload may follow quickly.
  const reload = page.waitForEvent('framenavigated', { timeout: 60_000 });
  await page.evaluate(() => {
    const context = document.querySelector('canvas')!.getContext('webgl2')!;
    // A context lost through this extension comes back only through its restoreContext, which
    // nobody calls here.
    context.getExtension('WEBGL_lose_context')!.loseContext();
  });
  await reload;
});
