import { mkdtemp, readFile, rm } from 'node:fs/promises';
import { createServer, type RequestListener } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import type { Browser } from 'playwright-core';
import { build, type ViteDevServer } from 'vite';
import { serve } from '../../server/play';
import { launchBrowser, typeOf } from '../chromium';
import type { Result } from '.';

/** Serves pages at an address of their own while the work goes on. */
async function served<T>(pages: RequestListener, work: (address: string) => Promise<T>): Promise<T> {
  const http = createServer();
  serve(http, pages);
  await new Promise<void>((resolve) => http.listen(0, '127.0.0.1', resolve));
  try {
    return await work(`http://127.0.0.1:${(http.address() as AddressInfo).port}`);
  } finally {
    http.closeAllConnections();
    http.close();
  }
}

/** Megabytes that come, compressed, before the client begins to ask for the game behind the login. */
async function firstDownload(browser: Browser, folder: string, locale: string): Promise<Result> {
  let bytes = 0;
  let isOver = false;
  const pages: RequestListener = async (request, response) => {
    const { pathname } = new URL(request.url ?? '/', 'http://page');
    const file = pathname === '/' ? '/index.html' : pathname;
    isOver ||= file.includes('moreTables');
    response.setHeader('Content-Type', typeOf(file));
    let content = await readFile(join(folder, file));
    if (file === '/data/settings.json') {
      content = Buffer.from(JSON.stringify({ ...JSON.parse(content.toString()), EnableAccountLogin: true }));
    }
    if (!isOver) bytes += file.endsWith('.woff2') ? content.length : gzipSync(content).length;
    response.end(content);
  };
  await served(pages, async (address) => {
    const page = await browser.newPage({ viewport: { width: 450, height: 800 }, locale });
    const end = page.waitForRequest(/moreTables/, { timeout: 120_000 });
    await page.goto(address);
    await end;
    await page.close();
  });
  return [`megabytes of the first download, ${locale}`, bytes / 1e6, 'at most 0.7'];
}

/** What only a browser shows. */
export async function measureInBrowser(vite: ViteDevServer): Promise<Result[]> {
  const browser = await launchBrowser();
  const results = await served(vite.middlewares, async (address) => {
    const page = await browser.newPage({ viewport: { width: 720, height: 1280 } });
    await page.goto(`${address}/test/bench/page.html`);
    return page.evaluate<Result[]>("import('/test/bench/page.ts').then((bench) => bench.measure())");
  });
  const folder = await mkdtemp(join(tmpdir(), 'game-'));
  await build({ logLevel: 'error', build: { outDir: folder, emptyOutDir: true } });
  for (const locale of ['zh-CN', 'en-US', 'ar']) results.push(await firstDownload(browser, folder, locale));
  await rm(folder, { recursive: true });
  await browser.close();
  return results;
}
