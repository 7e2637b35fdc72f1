import { createHash } from 'node:crypto';
import type { RequestListener } from 'node:http';
import { extname } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, gzip } from 'node:zlib';

/** A file of the built client, as the build gives it. */
export interface BuiltFile {
  fileName: string;
  source: string | Uint8Array;
}

const texts: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.svg': 'image/svg+xml',
};
const media: Record<string, string> = {
  '.woff2': 'font/woff2',
  '.png': 'image/png',
  '.webp': 'image/webp',
  '.jpg': 'image/jpeg',
  '.mp3': 'audio/mpeg',
  '.ogg': 'audio/ogg',
  '.wav': 'audio/wav',
  '.mp4': 'video/mp4',
  '.webm': 'video/webm',
};

/** These keep their names. All others have a new one when their content is new. */
const lasting = ['index.html', 'data/settings.json'];

/** The smallest first. It takes a while to make, so that the first who ask get the other. */
const packings = ['br', 'gzip'] as const;
type Packed = { [K in (typeof packings)[number]]?: Buffer };

async function pageOf({ fileName: name, source }: BuiltFile) {
  const content = Buffer.from(source as string);
  const type = extname(name);
  return {
    content,
    packed: (texts[type] ? { gzip: await promisify(gzip)(content) } : {}) as Packed,
    isAsked: false,
    headers: new Map([
      ['Content-Type', texts[type] ?? media[type] ?? 'application/octet-stream'],
      ['Cache-Control', lasting.includes(name) ? 'no-cache' : 'public, max-age=31536000, immutable'],
      ['ETag', `"${createHash('sha256').update(content).digest('base64url').slice(0, 16)}"`],
      ['Vary', 'Accept-Encoding'],
    ]),
  };
}

/** Answers with the files of the built client. They are in memory: nothing else can be asked for. */
export async function pagesOf(files: readonly BuiltFile[]): Promise<RequestListener> {
  const pages = new Map<string, Awaited<ReturnType<typeof pageOf>>>();
  for (const file of files) pages.set(`/${file.fileName}`, await pageOf(file));
  const first = pages.get('/index.html');
  // The second one is sent to friends.
  if (first) pages.set('/', first).set('/share', first);

  return ({ method = '', url = '', headers }, response) => {
    const answer = (status: number, body?: Buffer) => {
      response.statusCode = status;
      response.end(body);
    };
    const page = pages.get(url.replace(/[?#].*/s, ''));
    if (!page) return answer(404);
    if (!['GET', 'HEAD'].includes(method)) return answer(405);
    response.setHeaders(page.headers);
    if (headers['if-none-match'] === page.headers.get('ETag')) return answer(304);
    const { content, packed } = page;
    const accepted = String(headers['accept-encoding']).split(/[\s,;]+/);
    const packing = packings.find((name) => packed[name] && accepted.includes(name));
    if (packing) {
      if (!page.isAsked) brotliCompress(content, (_, smallest) => Object.assign(packed, { br: smallest }));
      page.isAsked = true;
      response.setHeader('Content-Encoding', packing);
      return answer(200, packed[packing]);
    }
    // Some browsers take a film in pieces only.
    const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(headers.range ?? '') ?? [];
    const piece = content.subarray(Number(from ?? content.length), to ? Number(to) + 1 : undefined);
    if (piece.length === 0) return answer(200, content);
    response.setHeader('Content-Range', `bytes ${from}-${Number(from) + piece.length - 1}/${content.length}`);
    answer(206, piece);
  };
}
