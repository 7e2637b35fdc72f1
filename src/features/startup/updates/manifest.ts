import { md5 } from 'js-md5';

/** A file of the client. `path` is only set if it differs from the name. */
export interface Asset {
  md5: string;
  size: number;
  /** Checked in addition to `md5`, if set. */
  sha256?: string;
  /** The file is an archive to be unpacked. */
  compressed?: boolean;
  path?: string;
}

/** The files of one version of the client. */
export interface Manifest {
  version: string;
  /** Addresses of the files and of the newest manifest. */
  packageUrl: string;
  remoteManifestUrl: string;
  searchPaths: string[];
  assets: Record<string, Asset>;
}

/** Whether a path stays inside its folder. */
export const isWithin = (path: string): boolean =>
  !/[\\:\0]/.test(path) && path.split('/').every((part) => part !== '' && part !== '.' && part !== '..');

/** Throws if a field is missing or a path leaves its folder. */
export function readManifest(text: string): Manifest {
  const { version, packageUrl = '', remoteManifestUrl, searchPaths = [], assets = {} } = JSON.parse(text);
  if (!/^\d+(\.\d+)*$/.test(version)) throw new Error('manifest has no valid version');
  const paths = Object.entries<Asset>(assets).flatMap(([name, { path = name }]) => [name, path]);
  const stray = [...paths, ...searchPaths].find((path) => !isWithin(path));
  if (stray !== undefined) throw new Error(`path leaves its folder: ${stray}`);
  return { version, packageUrl, remoteManifestUrl, searchPaths, assets };
}

/**
 * Returns a number below 0 if the other version is newer. With the same start, the longer version is newer.
 */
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

export async function matchesChecksum(bytes: Uint8Array<ArrayBuffer>, asset: Asset): Promise<boolean> {
  if (md5(bytes) !== asset.md5.toLowerCase()) return false;
  return !asset.sha256 || hex(await crypto.subtle.digest('SHA-256', bytes)) === asset.sha256.toLowerCase();
}
