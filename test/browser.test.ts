/*
 * Plays the built client in a real browser against a real server, both in this process. The build
 * is kept in memory and served as two releases, and the request handler can switch between them,
 * withhold a file or cut a reply in half. Tests reach into the canvas through the functions of
 * `probe.ts`, which find nodes by path, and then click with the real mouse. The tests share the
 * server, its world and the variable `page`, which the later ones point to a page of their own, so
 * their order matters.
 */
import { createServer, type RequestListener } from 'node:http';
import type { AddressInfo } from 'node:net';
import { createCanvas, loadImage } from '@napi-rs/canvas';
import type { Browser, Page } from 'playwright-core';
import { build, type Rolldown } from 'vite';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { pagesOf } from '../server/pages';
import { openWorld, serve } from '../server/play';
import { launchBrowser } from './chromium';
import { missingApis, removeApis } from './oldest';
import type { Lesson } from './probe';

/** The Content-Security-Policy that README.md recommends, with `ws:` since the test has no TLS. */
const policy = "default-src 'self'; img-src 'self' data:; connect-src 'self' ws:";
/**
 * The address by which other machines open the game. Without TLS, it isn't a secure context and lacks some
 * APIs.
 */
const networkAddress = () => `http://court.test:${(http.address() as AddressInfo).port}/`;
/**
 * The helpers read `page` at each call, so a test that assigns a new one redirects them all.
 */
let browser: Browser;
let page: Page;
const world = openWorld();
const errors: string[] = [];
/** The next release: its page loads another script, and some files of the old one are gone. */
const release = { isOut: false, visits: 0 };

/** Serve the current release and the next one. */
let releases: RequestListener[];

/** Parts of URLs. The next reply for each stops halfway, but its connection stays open. */
const dyingFiles: string[] = [];

const pages: RequestListener = (request, response) => {
  const dying = dyingFiles.findIndex((part) => request.url?.includes(part));
  // Each entry spoils one reply only, so a repeated request for the same file succeeds.
  if (dying >= 0) {
    dyingFiles.splice(dying, 1);
    const end = (content: Buffer) => response.write(content.subarray(0, content.length / 2));
    // An own `end` hides the method of the response. The handler that runs next believes it has
    // finished, but the client gets half of the content and no end.
    Object.assign(response, { end });
  }
  response.setHeader('Content-Security-Policy', policy);
  // Counts page loads, since only navigations ask for HTML first.
  if (request.headers.accept?.startsWith('text/html')) release.visits++;
  // Only the page that was loaded before the release misses the file. After its reload the count
  // is 2, and the file is found again.
  const isGone = release.isOut && release.visits === 1 && request.url?.endsWith('/moreTables.json');
  if (isGone) response.writeHead(404).end();
  else releases[Number(release.isOut)]?.(request, response);
};
const http = createServer();

/**
 * Runs a function of `probe.ts` in the page. The import is a string, so that the test runner doesn't
 * transform it.
 */
const inPage = <T>(call: string): Promise<T> =>
  page.evaluate<T>(`import('/assets/probe.js').then((probe) => probe.${call})`);
const opened = () => inPage<string[]>('opened()');
const texts = () => inPage<string[]>('texts()');

/** Polls until there is a result. */
async function until<T>(look: () => Promise<T | undefined | false>, what: string, seconds = 60): Promise<T> {
  for (let tries = 0; tries < seconds * 10; tries++) {
    // The page may be reloading, which makes calls into it fail. That counts as no result yet.
    const found = await look().catch(() => undefined);
    if (found) return found;
    await page.waitForTimeout(100);
  }
  // With 60 seconds, this comes after 600 tries and their pauses. The time that `look` itself
  // takes is added to that.
  throw new Error(`Timeout: ${what}. Screens: ${await opened()}; texts: ${await texts()}; errors: ${errors}`);
}

const placeOf = (path: string) => inPage<{ x: number; y: number } | undefined>(`placeOf('${path}')`);

async function click(path: string): Promise<void> {
  // Waits for the node, so callers needn't know when a screen has opened.
  const { x, y } = await until(() => placeOf(path), path);
  await page.mouse.click(x, y);
}

const guest = 'QVLogin/wrapper/node_enter/btn_quicklogin';

async function createGuest(name: string): Promise<void> {
  await click(guest);
  await click('QVLogin/wrapper/node_enter/btn_entergame');
  await click('QVCreateRole/wrapper/node_sheet/node_name/input_name');
  // Selects the text that is already in the field, so that typing replaces it.
  await page.keyboard.press('ControlOrMeta+A');
  await page.keyboard.type(name);
  await page.keyboard.press('Enter');
  await click('QVCreateRole/wrapper/node_sheet/btn_ok');
}

function collectErrors(): void {
  // Empties the shared array, then listens to the current page only. A test that opens another
  // page must call this after assigning it.
  errors.length = 0;
  page.on('pageerror', (error) => errors.push(error.message));
  page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
}

beforeAll(async () => {
  // Nothing is written to disk. The probe is a second entry of the same build, so it shares
  // modules, and thus state, with the running client. Strict signatures keep its exports, and
  // names without a hash let the tests import it by a fixed address.
  const { output } = (await build({
    mode: 'production',
    logLevel: 'error',
    build: {
      write: false,
      minify: false,
      rollupOptions: {
        input: { index: 'index.html', probe: 'test/probe.ts' },
        preserveEntrySignatures: 'strict',
        output: { entryFileNames: 'assets/[name].js' },
      },
    },
  })) as Rolldown.RolldownOutput;
  const files = output.map((file) => ({
    fileName: file.fileName,
    source: file.type === 'chunk' ? file.code : file.source,
  }));
  // Differs only in the address of the script, which starts with a slash. That is enough for a
  // test to recognize the new page.
  const next = files.map(({ fileName, source }) => ({
    fileName,
    source:
      fileName === 'index.html' ? String(source).replace('./assets/index.js', '/assets/index.js') : source,
  }));
  // The order matters: `release.isOut` as a number is the index, 0 for the current release and 1
  // for the next.
  releases = await Promise.all([files, next].map(pagesOf));
  serve(http, pages, world);
  // Port 0 lets the system choose a free port, which `networkAddress` reads afterwards.
  await new Promise<void>((resolve) => http.listen(0, '127.0.0.1', resolve));
  // Resolves the made-up host to this machine. By its IP address, the page would be a secure
  // context.
  browser = await launchBrowser('--host-resolver-rules=MAP court.test 127.0.0.1');
  page = await browser.newPage({ viewport: { width: 450, height: 800 }, locale: 'en-US' });
  // Runs before the scripts of each document that this page loads, so the client only ever sees
  // the counting versions. Pages that tests open themselves lack the counter, so `countScheduled`
  // works only with this one.
  await page.addInitScript(() => {
    let asked = 0;
    for (const name of ['requestAnimationFrame', 'setTimeout'] as const) {
      const ask = window[name] as (...values: unknown[]) => number;
      Object.assign(window, {
        [name]: (...values: unknown[]) => {
          asked++;
          return ask(...values);
        },
      });
    }
    Object.defineProperty(window, 'asked', { get: () => asked });
  });
  await page.addInitScript(removeApis, missingApis);
  collectErrors();
});

afterAll(async () => {
  await browser.close();
  // `close` waits for open connections, and the replies that stopped halfway would hold it up.
  http.closeAllConnections();
  await new Promise((resolve) => http.close(resolve));
});

/** Counts the frames and timers that the page requests in a second. */
async function countScheduled(): Promise<number> {
  const asked = () => page.evaluate(() => (globalThis as unknown as { asked: number }).asked);
  const before = await asked();
  await page.waitForTimeout(1000);
  return (await asked()) - before;
}

const hide = (isHidden: boolean) =>
  page.evaluate((hidden) => {
    // The property on the document itself hides the built-in one. It must be configurable, or the
    // second call couldn't define it again.
    Object.defineProperty(document, 'hidden', { configurable: true, value: hidden });
    document.dispatchEvent(new Event('visibilitychange'));
  }, isHidden);

async function thumbnail(screenshot: Buffer): Promise<Uint8ClampedArray> {
  // A tenth of the viewport of 450 by 800 in each direction. Scaling down evens out small
  // differences such as the edges of letters.
  const pen = createCanvas(45, 80).getContext('2d');
  pen.drawImage(await loadImage(screenshot), 0, 0, 45, 80);
  return pen.getImageData(0, 0, 45, 80).data;
}

/** Returns only a few for a blank screen. */
const countColors = async (screenshot: Buffer): Promise<number> =>
  new Set(new Uint32Array((await thumbnail(screenshot)).buffer)).size;

/** Mean difference of two screenshots per color channel, from 0 to 255. */
async function difference(first: Buffer, second: Buffer): Promise<number> {
  const [a, b] = await Promise.all([first, second].map(thumbnail));
  // Alpha counts as a channel. If red, green and blue each differ by 4 everywhere and alpha
  // doesn't, the result is 3.
  return a!.reduce((sum, value, at) => sum + Math.abs(value - b![at]!), 0) / a!.length;
}

/** Simulates a phone that drops the WebGL context during sleep. */
const loseGraphics = () =>
  page.evaluate(async () => {
    // Asking again for the same kind of context returns the one that the client draws with. The
    // extension must be fetched before the loss, since a lost context gives none.
    const context = document
      .querySelector('canvas')
      ?.getContext('webgl2')
      ?.getExtension('WEBGL_lose_context');
    context?.loseContext();
    // The event of the loss arrives later, and a context can be restored only after a handler has
    // accepted the loss.
    await new Promise((resolve) => setTimeout(resolve, 200));
    context?.restoreContext();
  });

it('logs in as a guest and opens the main scene, despite context loss, going back and a reload', async () => {
  await page.goto(networkAddress());
  await until(() => placeOf(guest), guest);

  const before = await page.screenshot();
  await loseGraphics();
  // Compares with the picture from before the loss. A small difference is allowed, but a blank
  // screen would exceed it.
  await until(async () => (await difference(before, await page.screenshot())) < 3, 'the picture');

  // An idle login must request neither frames nor timers for a whole second.
  await until(async () => (await countScheduled()) === 0, 'an idle page');

  // Going back must bring up the question instead of leaving the page. Canceling it lets the test
  // go on in the same document.
  await page.goBack();
  await until(async () => (await texts()).includes('Leave the court for today?'), 'the question');
  await click('Alert/wrapper/node_buttons/btn_cancel');

  await createGuest('Wen Zhaoyi');
  await until(async () => (await opened()).includes('UI_MAINSCENE'), 'the main scene');
  await hide(true);
  await until(async () => (await countScheduled()) === 0, 'an idle hidden page');
  await hide(false);
  // Shows that the earlier silence came from hiding the page, not from a scene that had stopped
  // for good.
  await until(async () => (await countScheduled()) > 0, 'animations in the main scene');

  await page.reload();
  // Enters at once, since the guest has a role.
  await click(guest);
  await until(async () => (await opened()).includes('UI_MAINSCENE'), 'the main scene again');
  // Exactly one person is online, so the reload has neither left the old session behind nor
  // created another guest.
  expect(world.game.world.online.map(({ person }) => person.name)).toEqual(['Wen Zhaoyi']);
  expect(errors).toEqual([]);
});

it('can load small files, such as the recording of a click', async () => {
  expect(await inPage('loadSmallFile()')).toContain('message');
});

it('preloads the scripts of the game', async () => {
  // The names of the files contain a hash, so only the part before it is compared.
  const named = await page.evaluate(() =>
    Array.from(document.querySelectorAll<HTMLLinkElement>('link[as=script]'), ({ href }) => href),
  );
  for (const part of ['art', 'features']) expect(named).toContainEqual(expect.stringContaining(`/${part}-`));
});

it('reloads the page when a new release has replaced its files', async () => {
  release.visits = 0;
  // Switches the release while the old page is already running, at the moment it asks for this
  // file. An earlier switch would serve the new page from the start.
  await page.route('**/moreTables.json', async (route) => {
    release.isOut = true;
    await route.continue();
  });
  await page.reload();
  await until(
    () => page.evaluate(() => document.querySelector('script[src^="/assets"]') !== null),
    'the new page',
  );
  await until(() => placeOf(guest), 'the login');
  await page.unroute('**/moreTables.json');
  // One visit is the reload by the test and the other the client's own. A third would mean that it
  // reloads repeatedly.
  expect(release.visits).toBe(2);
});

it.each(['client-*.js', 'art-*.js', 'features-*.js', '*.css'])(
  'retries a failed download of %s',
  async (file) => {
    let asked = 0;
    const pattern = `**/assets/${file}`;
    // The first request fails and the later ones pass, whether they come from a retry or a reload.
    await page.route(pattern, (route) => (++asked === 1 ? route.abort() : route.continue()));
    // Repeated reloads wait longer each time.
    const forgetReloads = () => page.evaluate(() => localStorage.removeItem('begunAnew')).then(() => true);
    await until(forgetReloads, 'the page');
    await page.reload();
    // The login alone proves little, since the page from before the reload may still show it.
    await until(async () => asked > 1, 'a second request');
    await until(() => placeOf(guest), 'the login');
    // The login may be visible before the page reloads.
    await until(
      () => page.evaluate(() => document.querySelector('canvas')?.clientHeight === 800),
      'the full stage',
    );
    // The next case uses the same page and must fail only its own file.
    await page.unroute(pattern);
  },
);

it.each([['/moreTables'], ['/features-', '/art-', '/moreTables']])(
  'enters the game although the connection has died that was loading %s',
  async (...files) => {
    // A new context has no cache and no guest, so the files are really requested and the login
    // leads to a new role.
    const context = await browser.newContext({ viewport: { width: 450, height: 800 }, locale: 'en-US' });
    page = await context.newPage();
    dyingFiles.push(...files);
    await page.goto(networkAddress());
    await until(() => placeOf(guest), guest);
    await inPage('speedUp()');
    // Clicks again at each poll while the button is there, since a single click may come to
    // nothing while files are missing.
    const tryToEnter = async () => {
      const place = await placeOf(guest);
      if (place) await page.mouse.click(place.x, place.y);
      return (await opened()).includes('UI_CREATEROLE');
    };
    await until(tryToEnter, 'the new role');
    // An entry that is left would mean that its file was never requested, and the test would have
    // proved nothing.
    expect(dyingFiles).toEqual([]);
    await context.close();
  },
);

it('plays the lessons up to the first victory on a sharp phone that is short of memory', async () => {
  const phone = { viewport: { width: 412, height: 915 }, deviceScaleFactor: 2.625, locale: 'en-US' };
  const context = await browser.newContext(phone);
  page = await context.newPage();
  collectErrors();
  await page.goto(networkAddress());
  await until(() => placeOf(guest), guest);
  await inPage('speedUp()');
  await inPage('fillMemory()');
  await createGuest('Lin Yue');
  const victoryClosed = '1002/9';
  // Each turn waits for a step other than the last one. From an empty string, the first step that
  // the probe reports ends the first wait.
  for (let step = ''; step !== victoryClosed; ) {
    step = await until(async () => {
      // Clicks wherever the lesson points, at each poll, until the step changes. An unchanged or
      // empty step gives a falsy value, which keeps `until` polling.
      const { place, ...now } = await inPage<Lesson>('lesson()');
      if (place) await page.mouse.click(place.x, place.y);
      return now.step !== step && now.step;
    }, `the lesson after "${step}"`);
  }
  await inPage('showPixels()');
  // A blank or plain screen has only a few colors in its thumbnail, so more than 200 means that
  // the scene was drawn.
  await until(async () => (await countColors(await page.screenshot())) > 200, 'a picture');
  expect(errors).toEqual([]);
  // The screen is half a pixel wider, which the darkness of the lesson wouldn't cover.
  expect(await page.evaluate(() => document.querySelector('canvas')?.width)).toBe(1081);
  await context.close();
});

it("opens the login although the browser's storage is damaged, and leaves it before the game has loaded", async () => {
  const context = await browser.newContext({ viewport: { width: 450, height: 800 }, locale: 'en-US' });
  page = await context.newPage();
  collectErrors();
  // Must be in place before the page loads, since the client may read its storage while it starts.
  await page.addInitScript(() => {
    Storage.prototype.getItem = () => {
      throw new Error('NS_ERROR_FILE_CORRUPTED');
    };
  });
  // The handler neither continues nor aborts the request, so it stays pending and the game can't
  // finish loading.
  await page.route('**/features-*.js', () => {});
  await page.goto(networkAddress());
  await until(() => placeOf(guest), guest);
  await page.keyboard.press('Escape');
  await click('Alert/wrapper/node_buttons/btn_confirm');
  // The login must be usable again after leaving.
  await until(() => placeOf(guest), guest);
  expect(errors).toEqual([]);
  await context.close();
});

it('mirrors the stage in Arabic, even if the texts load before the client', async () => {
  const context = await browser.newContext({ viewport: { width: 450, height: 800 }, locale: 'ar' });
  page = await context.newPage();
  // Holds back the client for a second, so that files requested beside it can arrive first.
  await page.route('**/client*.js', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 1000));
    await route.continue();
  });
  await page.goto(`http://127.0.0.1:${(http.address() as AddressInfo).port}/`);
  const notices = 'QVLogin/wrapper/node_signs/btn_notice';
  // The middle of the viewport is at 225. The button must be in the left half, where mirroring
  // puts it.
  expect((await until(() => placeOf(notices), notices)).x).toBeLessThan(225);
  expect(await page.evaluate(() => document.documentElement.lang)).toBe('ar');
  await context.close();
});

it.each(['*.js', 'settings.json'])(
  'shows a message in three languages after 20 s without %s',
  async (file) => {
    const context = await browser.newContext();
    page = await context.newPage();
    await page.route(`**/${file}`, (route) => route.abort());
    await page.goto(networkAddress());
    const messagesAt = (seconds: number) =>
      page.evaluate((now) => {
        // Moves the page's animations to the given time instead of waiting for it. The message
        // thus has to depend on them alone, as no script may have loaded.
        for (const animation of document.getAnimations()) animation.currentTime = now * 1000;
        // Without this option, elements hidden by `visibility` would count as visible.
        return [...document.querySelectorAll('p')].filter((text) =>
          text.checkVisibility({ visibilityProperty: true }),
        ).length;
      }, seconds);
    // The calls run in this order: no paragraph is visible at 19 s, and one for each of the three
    // languages at 21 s.
    expect([await messagesAt(19), await messagesAt(21)]).toEqual([0, 3]);
    await context.close();
  },
);
