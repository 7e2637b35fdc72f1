/*
 * Builds a page with Vite into a temporary folder and serves it, together with a fresh game
 * server, on a free local port for as long as a benchmark runs. The request handler notes the size
 * of each file in a map that the benchmark can read through its `Client`. Server and folder are
 * removed at the end, even after an error.
 */
import { mkdtemp, readFile, rm } from 'node:fs/promises';
import { createServer, type RequestListener } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { brotliCompressSync } from 'node:zlib';
import { build } from 'vite';
import type { GameServer } from '../../server/game';
import { serve } from '../../server/play';
import { typeOf } from '../chromium';
import type { Results } from '.';

/**
 * Valid only while `work` runs. The keys of `sent` are paths such as "/index.html", which also
 * stands for "/".
 */
export interface Client {
  address: string;
  game: GameServer;
  /** Compressed bytes by requested file. */
  sent: Map<string, number>;
}

/** Lets the benchmarks access the client's internals; otherwise it is the shipped client. */
const insightPlugin = {
  name: 'game-insight',
  // The import comes first in the module, so the insight module is evaluated before the client's
  // other imports.
  transform: (code: string, id: string) =>
    id.endsWith('/src/client.ts') ? `import '/test/bench/insight.ts';\n${code}` : undefined,
};

/** Serves the files like a production host: compressed, and cached if their names contain a hash. */
function pagesOf(folder: string, sent: Map<string, number>): RequestListener {
  // Holds promises rather than bytes, so simultaneous requests for a file share one compression.
  const compressed = new Map<string, Promise<Buffer>>();
  const compress = async (file: string): Promise<Buffer> => {
    const content = await readFile(join(folder, file));
    // This font format is already compressed with Brotli, so it is sent as it is and without a
    // `Content-Encoding`.
    if (file.endsWith('.woff2')) return content;
    const settings = { EnableAccountLogin: true, guideFlag: 0 };
    const isSettings = file.endsWith('/settings.json');
    return brotliCompressSync(
      isSettings ? JSON.stringify({ ...JSON.parse(content.toString()), ...settings }) : content,
    );
  };
  return async (request, response) => {
    const { pathname } = new URL(request.url ?? '/', 'http://page');
    const file = pathname === '/' ? '/index.html' : pathname;
    const content = compressed.get(file) ?? compress(file);
    compressed.set(file, content);
    try {
      const bytes = await content;
      sent.set(file, bytes.length);
      response.writeHead(200, {
        'Content-Type': typeOf(file),
        'Cache-Control': /^\/(assets|data\/.+\/)/.test(file) ? 'max-age=31536000, immutable' : 'no-cache',
        ...(!file.endsWith('.woff2') && { 'Content-Encoding': 'br' }),
        // Isolated pages get a more precise clock.
        'Cross-Origin-Opener-Policy': 'same-origin',
        'Cross-Origin-Embedder-Policy': 'require-corp',
      });
      response.end(bytes);
    } catch {
      response.writeHead(404).end();
    }
  };
}

/** Builds a page and serves it with a new world while `work` runs. */
export async function* withBuilt(input: string, work: (client: Client) => Results): Results {
  const folder = await mkdtemp(join(tmpdir(), 'game-'));
  await build({
    logLevel: 'error',
    plugins: [insightPlugin],
    build: { outDir: folder, emptyOutDir: true, rollupOptions: { input } },
  });
  const sent = new Map<string, number>();
  const http = createServer({ keepAliveTimeout: 60_000 });
  const { game } = serve(http, pagesOf(folder, sent));
  // Port 0 lets the system choose a free one, so the address is known only after listening has
  // begun.
  await new Promise<void>((resolve) => http.listen(0, '127.0.0.1', resolve));
  try {
    // Delegating inside `try` means that the cleanup also runs if the consumer stops reading the
    // results early.
    yield* work({
      address: `http://127.0.0.1:${(http.address() as AddressInfo).port}`,
      game,
      sent,
    });
  } finally {
    // Browsers keep idle connections open, here for up to a minute, and the server would wait for
    // them before closing.
    http.closeAllConnections();
    http.close();
    await rm(folder, { recursive: true });
  }
}
