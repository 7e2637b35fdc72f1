/*
 * Runs the client update from `checkUpdate` to the restart, against a fake server, an app folder
 * kept in a map and a store in memory. `beforeEach` rebuilds the folder, the store and the
 * recorded alerts. A test then sets the server's files with `serve` and gets the outcome from
 * `check` as a string: 'goes on' if the client may continue, 'restarted' if the replaced
 * `shell.restart` ended the check. What was written, stored and announced is compared afterwards.
 */
import { createHash } from 'node:crypto';
import { deflateRawSync } from 'node:zlib';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { TestWorld } from '../../../../test/world';
import { hub } from '../../../core/hub';
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { MemoryStore, storage } from '../../../core/storage';
import { shell } from '../shell';
import type { AppFolder } from './download';
import { type Asset, compareVersions, type Manifest } from './manifest';

const bytesOf = (text: string) => new Uint8Array(Buffer.from(text));
const digest = (kind: 'md5' | 'sha256', bytes: Uint8Array) => createHash(kind).update(bytes).digest('hex');
const assetOf = (content: string | Uint8Array, more: Partial<Asset> = {}): Asset => {
  const bytes = typeof content === 'string' ? bytesOf(content) : content;
  return { md5: digest('md5', bytes), size: bytes.length, ...more };
};

/** An archive with one file. */
function zipOf(name: string, content: string): Uint8Array<ArrayBuffer> {
  // Fills in just what `unzip` needs, plus the signature of the local header. The other fields
  // stay 0, including the entry's offset to the local header, which is right because that header
  // starts the archive.
  const packed = deflateRawSync(content);
  const local = Buffer.alloc(30);
  local.writeUInt32LE(0x04034b50, 0);
  // Counts characters, so it matches the byte length only for ASCII names.
  local.writeUInt16LE(name.length, 26);
  const entry = Buffer.alloc(46);
  entry.writeUInt32LE(0x02014b50, 0);
  entry.writeUInt16LE(8, 10);
  entry.writeUInt32LE(packed.length, 20);
  entry.writeUInt16LE(name.length, 28);
  const end = Buffer.alloc(22);
  end.writeUInt32LE(0x06054b50, 0);
  end.writeUInt16LE(1, 10);
  // Where the directory starts: after the 30 bytes of the local header, the name and the packed
  // content.
  end.writeUInt32LE(30 + name.length + packed.length, 16);
  return new Uint8Array(Buffer.concat([local, Buffer.from(name), packed, entry, Buffer.from(name), end]));
}

const home = 'https://files.example/';
const present: Manifest = {
  version: '1.0.9',
  packageUrl: home,
  remoteManifestUrl: `${home}project.manifest`,
  searchPaths: [],
  assets: { 'src/main.js': assetOf('old'), 'logo.png': assetOf('logo') },
};

let world: TestWorld;
let served: Record<string, string | Uint8Array<ArrayBuffer>>;
/**
 * Contents by path, decoded as text. The first entry has to be the manifest of the running client,
 * because `updatedFiles` skips one entry.
 */
let written: Map<string, string>;
/** The files written by the update. */
const updatedFiles = () => [...written].slice(1);
let folder: AppFolder;
let alerts: string[];
/**
 * Kept so that `afterEach` can put it back, since `shell` is shared by the tests.
 */
const { restart } = shell;

beforeEach(async () => {
  world = await TestWorld.enter();
  storage.store = new MemoryStore();
  written = new Map([['/app/project.manifest', JSON.stringify(present)]]);
  alerts = [];
  folder = {
    path: '/files/game-remote-asset',
    searchPaths: ['/app'],
    read: async (path) => (written.has(path) ? bytesOf(written.get(path)!) : undefined),
    write: async (path, bytes) => void written.set(path, Buffer.from(bytes).toString()),
  };
  shell.folder = folder;
  // Rejects so that the check ends here; if it resolved, `updateIfOutdated` would carry on as if
  // no restart had happened.
  shell.restart = () => Promise.reject('restarted');
  // `push` returns the new length, which is at least 1, so the alert is recorded and answered with
  // true in one step.
  vi.spyOn(ports, 'alert').mockImplementation(async (phrase) => alerts.push(phrase) > 0);
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.stubGlobal('fetch', async (address: string) => {
    // Files are keyed by their address without `home`. A key that isn't there gives a 404.
    const content = served[address.replace(home, '')];
    return content === undefined ? new Response('', { status: 404 }) : new Response(content);
  });
});
afterEach(() => {
  vi.unstubAllGlobals();
  Object.assign(shell, { folder: undefined, restart });
  world.end();
});

/**
 * Without changes, this serves the version that is already running.
 */
const serve = (next: Partial<Manifest>, files: typeof served = {}) => {
  served = { 'project.manifest': JSON.stringify({ ...present, ...next }), ...files };
};
/**
 * Turns a rejection into its text, so tests can await it inside an array. The elements are
 * evaluated from left to right, so alerts and files listed after it are read once the check has
 * ended.
 */
const check = () => GameData.HotUpdateProxy.checkUpdate().then(() => 'goes on', String);

it('downloads and verifies changed files, then restarts', async () => {
  const archive = zipOf('panel.json', '{"a":1}');
  const assets = {
    'src/main.js': assetOf('new', { sha256: digest('sha256', bytesOf('new')) }),
    'logo.png': present.assets['logo.png']!,
    'ui/panels.zip': assetOf(archive, { compressed: true }),
  };
  serve(
    { version: '1.0.10', searchPaths: ['hd'], assets },
    { 'src/main.js': 'new', 'ui/panels.zip': archive },
  );
  const sendEvent = vi.spyOn(hub, 'send');

  expect([await check(), alerts]).toEqual(['restarted', ['hotupdate_3', 'hotupdate_2']]);
  const place = '/files/game-remote-asset/1.0.10';
  // The manifest is written after all the files, so it comes first when reversed. The files
  // themselves are sorted, as two parallel downloads may finish in either order.
  const [last, ...files] = updatedFiles().reverse();
  expect(files.sort()).toEqual([
    [`${place}/src/main.js`, 'new'],
    [`${place}/ui/panel.json`, '{"a":1}'],
  ]);
  expect(last).toEqual([`${place}/project.manifest`, expect.stringContaining('"1.0.10"')]);
  // 'new' has 3 bytes, and the archive counts with its packed size. The logo is unchanged, so it
  // adds neither bytes nor a file, which leaves 2 files.
  const all = 3 + archive.length;
  const progress = sendEvent.mock.calls
    .filter(([name]) => name === 'HotUpdateProgress')
    .map((call) => call.slice(1, 5));
  expect([progress[0], progress.at(-1)]).toEqual([
    [0, 0, 0, 0],
    [all, all, 2, 2],
  ]);
  // The manifest's own search path comes before the new folder, and both come before the old
  // '/app', so new files win over old ones of the same name.
  const paths = [`${place}/hd`, place, '/app'];
  expect(JSON.parse(storage.store.getItem('HotUpdateSearchPaths')!)).toEqual(paths);
  expect(folder.searchPaths).toEqual(paths);
  expect([storage.store.getItem('HotUpdateState'), storage.store.getItem('vamdo_LocalAppVersion')]).toEqual([
    'update_finish',
    '1.0.10',
  ]);
  // The new client is running now.
  expect([await check(), GameData.AppProxy.localVersion]).toEqual(['goes on', '1.0.10']);
});

const changed = { 'src/main.js': assetOf('new') };
/**
 * The asset built from it has the right checksum, so the path check in `unpack` has to reject it.
 */
const zipped = zipOf('../../main.js', 'evil');
it.each<[why: string, next: Partial<Manifest>, files?: typeof served]>([
  ['damaged file', { assets: changed }, { 'src/main.js': 'nex' }],
  [
    'file that only matches its MD5',
    {
      assets: { 'src/main.js': assetOf('new', { sha256: digest('sha256', bytesOf('old')) }) },
    },
    { 'src/main.js': 'new' },
  ],
  ['missing file', { assets: changed }],
  ['path outside its folder', { assets: { '../main.js': assetOf('new') } }, { '../main.js': 'new' }],
  [
    'archive with a path outside its folder',
    {
      assets: { 'a.zip': assetOf(zipped, { compressed: true }) },
    },
    { 'a.zip': zipped },
  ],
  [
    'file served without HTTPS',
    { packageUrl: 'http://files.example', assets: changed },
    { 'src/main.js': 'new' },
  ],
])('discards an update with a %s', async (_, next, files) => {
  serve({ version: '2.0', ...next }, files);
  // Only the last alert is compared: `readManifest` refuses an asset name outside its folder
  // before 'hotupdate_3' is shown, while the other cases fail after it.
  expect([await check(), alerts.at(-1), updatedFiles()]).toEqual(['restarted', 'hotupdate_4', []]);
  expect([folder.searchPaths, storage.store.getItem('HotUpdateSearchPaths')]).toEqual([['/app'], null]);
});

it.each([
  ['never replies', () => new Promise<Response>(() => {})],
  ['stops in the middle of a file', async () => new Response(new ReadableStream())],
])('reports an update server that %s', async (_, answer) => {
  // Like a real `fetch`, this rejects once its signal aborts, even if the answer never comes.
  vi.stubGlobal('fetch', (_address: string, { signal }: { signal: AbortSignal }) => {
    const aborted = new Promise((_, reject) => signal.addEventListener('abort', reject));
    return Promise.race([answer(), aborted]);
  });
  // Not awaited yet: the check can't end before the world's time has moved on.
  const checked = check();
  await world.step(25);
  expect([await checked, alerts]).toEqual(['restarted', ['hotupdate_4']]);
});

it('continues when up to date, and restarts after an interrupted download', async () => {
  // An older version on the server is no update (9 - 8 = 1), even though its assets differ.
  serve({ version: '1.0.8', assets: changed });
  expect([await check(), GameData.AppProxy.localVersion]).toEqual(['goes on', '1.0.9']);
  storage.store.setItem('HotUpdateState', 'on_update');
  // The first check marks the update as finished before it restarts, so the second one finds
  // nothing interrupted.
  expect([await check(), await check()]).toEqual(['restarted', 'goes on']);
  // This isn't JSON, so the current manifest can't be read. The error is only logged, and the
  // client starts without an update or a message.
  written.set('/app/project.manifest', 'none');
  expect([await check(), alerts]).toEqual(['goes on', []]);
});

it('neither updates nor restarts forever when the storage is full', async () => {
  storage.store.setItem('HotUpdateState', 'on_update');
  storage.store.setItem = () => {
    throw new Error('full');
  };
  serve({});
  expect([await check(), alerts]).toEqual(['goes on', []]);
  serve({ version: '2.0', assets: changed }, { 'src/main.js': 'new' });
  // `install` stores the search paths before it assigns them to the folder, so the error from the
  // store leaves the folder on '/app'.
  expect([await check(), alerts.at(-1), folder.searchPaths]).toEqual(['restarted', 'hotupdate_4', ['/app']]);
});

// Parts compare as numbers, so 10 is above 9. The last two rows aren't mirrored: '1.2' is older
// than the longer '1.2.0', but seen from '1.2.0' the missing part counts as 0 and the result is 0.
it.each([
  ['1.0.10', '1.0.9', 1],
  ['1.2', '1.2.0', -1],
  ['1.2.0', '1.2', 0],
])('compares %s with %s', (own, other, result) => expect(compareVersions(own, other)).toBe(result));

it('restarts after a message when the server is updated', async () => {
  // Returns instead of rejecting, because the message handler drops its promise and a rejection
  // would go unhandled.
  shell.restart = vi.fn<typeof restart>();
  hub.send('S2C_NOTIFY_UPDATE', {});
  await world.step(0.5);
  expect([alerts, vi.mocked(shell.restart).mock.calls.length]).toEqual([['hotupdate_9'], 1]);
});
