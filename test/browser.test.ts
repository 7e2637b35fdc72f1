import { existsSync } from 'node:fs';
import { mkdtemp, readFile, rm } from 'node:fs/promises';
import { createServer, type RequestListener } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { delimiter, extname, join } from 'node:path';
import { type Browser, chromium, type Page } from 'playwright-core';
import { build } from 'vite';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { openWorld, serve } from '../server/play';

/** What a careful host allows a page. */
const policy = [
  "default-src 'self'",
  "img-src 'self' data: blob:",
  "media-src 'self' data: blob:",
  "connect-src 'self' ws: wss:",
  "style-src 'self' 'unsafe-inline'",
  "font-src 'self'",
].join('; ');
const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.json': 'application/json',
  '.woff2': 'font/woff2',
};

const programs = ['chromium', 'chromium-browser', 'google-chrome'];
const executablePath =
  process.env.CHROMIUM ??
  (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap((folder) => programs.map((name) => join(folder, name)))
    .find(existsSync);

let folder: string;
let browser: Browser;
let page: Page;
const world = openWorld();
const faults: string[] = [];

const pages: RequestListener = async (request, response) => {
  const { pathname } = new URL(request.url ?? '/', 'http://page');
  const file = pathname === '/' ? '/index.html' : pathname;
  response.setHeader('Content-Type', types[extname(file)] ?? 'text/plain');
  response.setHeader('Content-Security-Policy', policy);
  try {
    let content: Buffer | string = await readFile(join(folder, file));
    if (file === '/data/settings.json') {
      content = JSON.stringify({ ...JSON.parse(content.toString()), EnableAccountLogin: true });
    }
    response.end(content);
  } catch {
    response.writeHead(404).end();
  }
};
const http = createServer();

/** Asks the page itself, in words that the tests' own loader leaves alone. */
const inPage = <T>(call: string): Promise<T> =>
  page.evaluate<T>(`import('/assets/probe.js').then((probe) => probe.${call})`);
const opened = () => inPage<string[]>('opened()');
const texts = () => inPage<string[]>('texts()');

/** Looks again and again until there is something. */
async function until<T>(look: () => Promise<T | undefined | false>, what: string): Promise<T> {
  for (let tries = 0; tries < 80; tries++) {
    const found = await look().catch(() => undefined);
    if (found) return found;
    await page.waitForTimeout(100);
  }
  await page.screenshot({ path: '/tmp/startup/fail.png' });
  throw new Error(`${what} never comes; there is ${await opened()}, ${await texts()}; ${faults}`);
}

const isOpen = (id: string) => until(async () => (await opened()).includes(id), id);

async function click(path: string): Promise<void> {
  const { x, y } = await until(
    () => inPage<{ x: number; y: number } | undefined>(`placeOf('${path}')`),
    path,
  );
  await page.mouse.click(x, y);
}

beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'game-'));
  await build({
    mode: 'production',
    logLevel: 'error',
    build: {
      outDir: folder,
      emptyOutDir: true,
      minify: false,
      rollupOptions: {
        input: { index: 'index.html', probe: 'test/probe.ts' },
        preserveEntrySignatures: 'strict',
        output: { entryFileNames: 'assets/[name].js' },
      },
    },
  });
  serve(http, pages, world);
  await new Promise<void>((resolve) => http.listen(0, '127.0.0.1', resolve));
  browser = await chromium.launch({ ...(executablePath && { executablePath }) });
  page = await browser.newPage({ viewport: { width: 450, height: 800 }, locale: 'en-US' });
  page.on('pageerror', (error) => faults.push(error.message));
  page.on('console', (message) => message.type() === 'error' && faults.push(message.text()));
}, 20_000);

afterAll(async () => {
  await browser.close();
  http.closeAllConnections();
  await new Promise((resolve) => http.close(resolve));
  await rm(folder, { recursive: true });
});

it('leads a guest from the address to the main scene', async () => {
  await page.goto(`http://127.0.0.1:${(http.address() as AddressInfo).port}/`);
  await click('QVLogin/wrapper/node_enter/btn_quicklogin');
  await click('QVLogin/wrapper/node_enter/btn_entergame');

  await click('QVCreateRole/wrapper/node_sheet/node_name/input_name');
  await page.keyboard.press('ControlOrMeta+A');
  await page.keyboard.type('Wen Zhaoyi');
  await page.keyboard.press('Enter');
  await click('QVCreateRole/wrapper/node_sheet/btn_ok');
  await isOpen('UI_MAINSCENE');
  expect([...world.game.present].map(({ person }) => person.name)).toEqual(['Wen Zhaoyi']);
  expect(faults).toEqual([]);
}, 30_000);
