import { fetchFile } from '../../../core/fetchFile';
import { time } from '../../../engine/time';
import { type Asset, isWithin, type Manifest, matchesChecksum, readManifest } from './manifest';
import { unzip } from './unzip';

/** File access of an app, for updates. */
export interface AppFolder {
  /** Root folder for downloads. */
  path: string;
  /** Where the app looks for the client's files, in this order. */
  searchPaths: string[];
  /** Also reads the files that the app came with. */
  read(path: string): Promise<Uint8Array<ArrayBuffer> | undefined>;
  write(path: string, bytes: Uint8Array<ArrayBuffer>): Promise<void>;
}

/** In the same folder as the files that it lists. */
const manifestName = 'project.manifest';

/** In seconds. The app may never complete a request. */
const fileTimeout = 30;

const diskOf = (folder: AppFolder): Pick<AppFolder, 'read' | 'write'> => ({
  read: (path) => time.limit(folder.read(path), fileTimeout),
  write: (path, bytes) => time.limit(folder.write(path, bytes), fileTimeout),
});

/** Number of parallel downloads. */
const maxDownloads = 2;

async function fetchBytes(address: string): Promise<Uint8Array<ArrayBuffer>> {
  if (!/^https:/i.test(address)) throw new Error(`not an HTTPS address: ${address}`);
  const response = await fetchFile(address, { cache: 'no-store', redirect: 'error' });
  return new Uint8Array(await response.arrayBuffer());
}

export const fetchManifest = async (address: string): Promise<Manifest> =>
  readManifest(new TextDecoder().decode(await fetchBytes(address)));

/** The manifest of the running client. */
export async function currentManifest(folder: AppFolder): Promise<Manifest> {
  for (const place of folder.searchPaths) {
    const bytes = await diskOf(folder).read(`${place}/${manifestName}`);
    if (bytes) return readManifest(new TextDecoder().decode(bytes));
  }
  throw new Error(`no ${manifestName} found`);
}

/**
 * Downloads the files that have changed into a new folder, and returns it. The running client isn't touched.
 * Rejects files that don't match the manifest.
 */
export async function download(
  folder: AppFolder,
  present: Manifest,
  next: Manifest,
  onProgress: (bytes: number, allBytes: number, files: number, allFiles: number, name: string) => void,
): Promise<string> {
  const disk = diskOf(folder);
  const home = `${folder.path}/${next.version}`;
  const wanted = Object.entries(next.assets).filter(([name, { md5 }]) => present.assets[name]?.md5 !== md5);
  const allBytes = wanted.reduce((sum, [, { size }]) => sum + size, 0);
  const queue = [...wanted];
  let bytes = 0;
  let files = 0;

  async function loadFile(name: string, asset: Asset): Promise<void> {
    const place = `${home}/${name}`;
    const existing = asset.compressed ? undefined : await disk.read(place);
    if (!existing || !(await matchesChecksum(existing, asset))) {
      const downloaded = await fetchBytes(`${next.packageUrl.replace(/\/*$/, '/')}${asset.path ?? name}`);
      if (!(await matchesChecksum(downloaded, asset))) throw new Error(`wrong checksum: ${name}`);
      if (asset.compressed) await unpack(downloaded, place);
      else await disk.write(place, downloaded);
    }
    bytes += asset.size;
    onProgress(bytes, allBytes, ++files, wanted.length, name);
  }

  async function unpack(archive: Uint8Array<ArrayBuffer>, place: string): Promise<void> {
    const around = place.slice(0, place.lastIndexOf('/'));
    for (const [name, content] of await unzip(archive)) {
      if (!isWithin(name)) throw new Error(`path leaves its folder: ${name}`);
      await disk.write(`${around}/${name}`, content);
    }
  }

  async function work(): Promise<void> {
    for (let next = queue.shift(); next; next = queue.shift()) await loadFile(...next);
  }

  try {
    await Promise.all(Array.from({ length: maxDownloads }, work));
  } finally {
    queue.length = 0;
  }
  await disk.write(`${home}/${manifestName}`, new TextEncoder().encode(JSON.stringify(next)));
  return home;
}
