/*
 * Tests the page server over real connections: paths and methods, compression and caching, and
 * ranges of a video. One server with two small files in memory serves all the tests, and `ask`
 * returns status, head and raw body of each answer.
 */
import { createServer, type Server } from 'node:http';
import { type AddressInfo, connect } from 'node:net';
import { brotliDecompressSync, gunzipSync } from 'node:zlib';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { pagesOf } from './pages';

const video = Buffer.from('0123456789');
let http: Server;

beforeAll(async () => {
  const pages = await pagesOf([
    { fileName: 'index.html', source: '<p>the court</p>' },
    { fileName: 'assets/video-1a2b.mp4', source: video },
  ]);
  http = createServer(pages);
  // Port 0 lets the system choose a free one, which `ask` reads from the server's address.
  await new Promise<void>((resolve) => http.listen(0, '127.0.0.1', resolve));
});
afterAll(() => new Promise((resolve) => http.close(resolve)));

/** Sends raw requests, which a browser would normalize or reject. */
const ask = (line: string, ...headers: string[]) =>
  new Promise<{ status: number; head: string; body: Buffer }>((resolve) => {
    const parts: Buffer[] = [];
    const socket = connect((http.address() as AddressInfo).port, '127.0.0.1');
    socket.on('data', (part) => parts.push(part));
    // `Connection: close` makes the server close the socket after its answer, so by now all parts
    // have arrived.
    socket.on('close', () => {
      const all = Buffer.concat(parts);
      const end = all.indexOf('\r\n\r\n');
      const head = all.toString('latin1', 0, end);
      resolve({ status: Number(head.split(' ')[1]), head, body: all.subarray(end + 4) });
    });
    // The two empty strings produce the blank line that ends the head of a request.
    socket.write([`${line} HTTP/1.1`, 'Host: a', 'Connection: close', ...headers, '', ''].join('\r\n'));
  });

// Paths are looked up as sent, without decoding or resolving, so `A%` does no harm and `..`
// matches no page. The lookup precedes the check of the method: `POST /nothing` gives 404, not
// 405.
it.each([
  ['GET /', 200],
  ['HEAD /index.html?a=b', 200],
  ['GET /share?name=A%', 200],
  ['GET /assets', 404],
  ['GET /../package.json', 404],
  ['GET /assets/..%2f..%2fpackage.json', 404],
  ['GET /%2e%2e/package.json', 404],
  ['GET //etc/passwd', 404],
  ['GET /@fs/etc/passwd?raw', 404],
  ['GET http://a/', 404],
  ['GET /__proto__', 404],
  ['DELETE /', 405],
  ['POST /nothing', 404],
])('%s: %i', async (line, status) => {
  expect((await ask(line)).status).toBe(status);
});

it('sends compressed text, and 304 when it is unchanged', async () => {
  // Brotli is preferred but not ready yet: this first request gets gzip and starts the Brotli
  // compression.
  const { head, body } = await ask('GET /', 'Accept-Encoding: br, gzip');
  expect(gunzipSync(body).toString()).toBe('<p>the court</p>');
  // Asks again until the compression in the background is done.
  await vi.waitFor(async () => {
    const { head, body } = await ask('GET /', 'Accept-Encoding: gzip, br');
    expect(head).toContain('Content-Encoding: br');
    expect(brotliDecompressSync(body).toString()).toBe('<p>the court</p>');
  }, 60_000);
  const [, tag] = /ETag: (.*)/.exec(head)!;
  const again = await ask('GET /', `If-None-Match: ${tag}`);
  expect([again.status, again.body.length]).toEqual([304, 0]);
  expect((await ask('GET /assets/video-1a2b.mp4')).head).toContain('immutable');
});

// Ends are inclusive and cut to the file's length. A range that is empty or can't be parsed, such
// as `5-2` or `-3`, gets the whole file with status 200.
it.each([
  ['bytes=2-4', 206, '234'],
  ['bytes=7-', 206, '789'],
  ['bytes=7-99', 206, '789'],
  ['bytes=0-0', 206, '0'],
  ['bytes=5-2', 200, '0123456789'],
  ['bytes=10-', 200, '0123456789'],
  ['bytes=-3', 200, '0123456789'],
  ['lines=1-2,4-5', 200, '0123456789'],
])('serves ranges of a video: %s', async (range, status, piece) => {
  const answer = await ask('GET /assets/video-1a2b.mp4', `Range: ${range}`);
  expect([answer.status, answer.body.toString()]).toEqual([status, piece]);
});
