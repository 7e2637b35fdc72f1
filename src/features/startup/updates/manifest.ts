import { md5 } from 'js-md5';

/** A file of the client: what it must be, and where it lies if not at its own name. */
export interface Asset {
  md5: string;
  size: number;
  /** Asked for besides, where it is given. */
  sha256?: string;
  /** The file is an archive, whose contents take its place. */
  compressed?: boolean;
  path?: string;
}

/** All that belongs to one version of the client. */
export interface Manifest {
  version: string;
  /** Where the files are to be had, and the newest manifest. */
  packageUrl: string;
  remoteManifestUrl: string;
  searchPaths: string[];
  assets: Record<string, Asset>;
}

/** A path that stays in the folder it is for. */
export const isWithin = (path: string): boolean =>
  !/[\\:\0]/.test(path) && path.split('/').every((part) => part !== '' && part !== '.' && part !== '..');

/** Throws where something is missing or leads elsewhere. */
export function readManifest(text: string): Manifest {
  const { version, packageUrl = '', remoteManifestUrl, searchPaths = [], assets = {} } = JSON.parse(text);
  if (!/^\d+(\.\d+)*$/.test(version)) throw new Error('a manifest without a version');
  const paths = Object.entries<Asset>(assets).flatMap(([name, { path = name }]) => [name, path]);
  const stray = [...paths, ...searchPaths].find((path) => !isWithin(path));
  if (stray !== undefined) throw new Error(`a file outside its folder: ${stray}`);
  return { version, packageUrl, remoteManifestUrl, searchPaths, assets };
}

/** Below 0 when the other version is newer. One with more numbers is. */
export function compareVersions(own: string, other: string): number {
  const [ours, theirs] = [own, other].map((version) => version.split('.').map(Number)) as [
    number[],
    number[],
  ];
  for (const [place, number] of ours.entries()) {
    const difference = number - (theirs[place] ?? 0);
    if (difference !== 0) return difference;
  }
  return theirs.length > ours.length ? -1 : 0;
}

const hex = (bytes: ArrayBuffer): string =>
  [...new Uint8Array(bytes)].map((byte) => byte.toString(16).padStart(2, '0')).join('');

export async function isGenuine(bytes: Uint8Array<ArrayBuffer>, asset: Asset): Promise<boolean> {
  if (md5(bytes) !== asset.md5.toLowerCase()) return false;
  return !asset.sha256 || hex(await crypto.subtle.digest('SHA-256', bytes)) === asset.sha256.toLowerCase();
}
