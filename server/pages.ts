import { createHash } from 'node:crypto';
import type { RequestListener } from 'node:http';
import { extname } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, gzip } from 'node:zlib';

/** An output file of the client's build. */
interface BuiltFile {
  fileName: string;
  source: string | Uint8Array;
}

const textTypes: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.svg': 'image/svg+xml',
};
const mediaTypes: Record<string, string> = {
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

/** All other files have a hash of their content in their names, so browsers may cache them forever. */
const unversioned = ['index.html', 'data/settings.json'];

/** In order of preference. Brotli compresses in the background after the first request, which gets gzip. */
const encodings = ['br', 'gzip'] as const;
type Compressed = { [K in (typeof encodings)[number]]?: Buffer };

async function pageOf({ fileName: name, source }: BuiltFile) {
  const content = Buffer.from(source as string);
  const type = extname(name);
  return {
    content,
    compressed: (textTypes[type] ? { gzip: await promisify(gzip)(content) } : {}) as Compressed,
    isBrotliRequested: false,
    headers: new Map([
      ['Content-Type', textTypes[type] ?? mediaTypes[type] ?? 'application/octet-stream'],
      ['Cache-Control', unversioned.includes(name) ? 'no-cache' : 'public, max-age=31536000, immutable'],
      ['ETag', `"${createHash('sha256').update(content).digest('base64url').slice(0, 16)}"`],
      ['Vary', 'Accept-Encoding'],
    ]),
  };
}

/** Serves the built client from memory, so that no other files can be requested. */
export async function pagesOf(files: readonly BuiltFile[]): Promise<RequestListener> {
  const pages = new Map<string, Awaited<ReturnType<typeof pageOf>>>();
  for (const file of files) pages.set(`/${file.fileName}`, await pageOf(file));
  const first = pages.get('/index.html');
  // Links that players share lead to `/share`.
  if (first) pages.set('/', first).set('/share', first);

  return ({ method = '', url = '', headers }, response) => {
    const respond = (status: number, body?: Buffer) => {
      response.statusCode = status;
      response.end(body);
    };
    const page = pages.get(url.replace(/[?#].*/s, ''));
    if (!page) return respond(404);
    if (!['GET', 'HEAD'].includes(method)) return respond(405);
    response.setHeaders(page.headers);
    if (headers['if-none-match'] === page.headers.get('ETag')) return respond(304);
    const { content, compressed } = page;
    const accepted = String(headers['accept-encoding']).split(/[\s,;]+/);
    const encoding = encodings.find((name) => compressed[name] && accepted.includes(name));
    if (encoding) {
      if (!page.isBrotliRequested)
        brotliCompress(content, (_, smallest) => Object.assign(compressed, { br: smallest }));
      page.isBrotliRequested = true;
      response.setHeader('Content-Encoding', encoding);
      return respond(200, compressed[encoding]);
    }
    // Some browsers load videos only in ranges.
    const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(headers.range ?? '') ?? [];
    const piece = content.subarray(Number(from ?? content.length), to ? Number(to) + 1 : undefined);
    if (piece.length === 0) return respond(200, content);
    response.setHeader('Content-Range', `bytes ${from}-${Number(from) + piece.length - 1}/${content.length}`);
    respond(206, piece);
  };
}
