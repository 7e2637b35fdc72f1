import { time } from '../engine/time';
import { fetchFile } from './fetchFile';
import { minute } from './spans';
import { storage } from './storage';

let pageRequest: Promise<string | undefined> | undefined;

/** Fetches the current page from the server; undefined if offline. */
function fetchPage(): Promise<string | undefined> {
  pageRequest ??= fetchFile(location.href, { cache: 'no-store' })
    .then((response) => response.text())
    .catch(() => undefined)
    .finally(() => {
      pageRequest = undefined;
    });
  return pageRequest;
}

/** Delay of the first reload and the longest delay, in seconds. */
const [minDelay, maxDelay] = [1, 60];
/** In ms. Reloads that follow each other within this time back off. */
const retryWindow = 5 * minute;
let isReloading = false;

function reloadPage(): Promise<never> {
  if (!isReloading) {
    const { at, pause } = storage.ofDevice.get('begunAnew', { at: 0, pause: 0 });
    const next = Date.now() - at < retryWindow ? Math.min(4 * pause, maxDelay) : minDelay;
    storage.ofDevice.set('begunAnew', { at: Date.now(), pause: next });
    setTimeout(() => location.reload(), next * 1000);
  }
  isReloading = true;
  return new Promise(() => {});
}

/** Reloads the page if a new release has removed the client's files, otherwise rethrows the error. */
export async function reloadIfOutdated(error: unknown): Promise<never> {
  const script = document.querySelector('script[type=module]')?.getAttribute('src');
  const page = await fetchPage();
  if (!script || page === undefined || page.includes(script)) throw error;
  return reloadPage();
}

/** False if the page runs the source files. */
const isReleased = import.meta.env.VITE_RELEASE !== '';

/** Reloads the page after a failed import, which browsers never repeat. Rethrows the error while offline. */
export async function reloadOnImportError(error: unknown): Promise<never> {
  const isLost = error instanceof TypeError && /import/i.test(error.message);
  if (!isLost || !isReleased || (await fetchPage()) === undefined) throw error;
  return reloadPage();
}

/** In seconds. */
const importTimeout = 45;
let scriptsRequest: Promise<unknown> | undefined;

/** Downloads the game's scripts into the browser's cache, even if that waits for a connection that has died. */
function downloadScripts(): Promise<unknown> {
  const scripts = document.querySelectorAll<HTMLLinkElement>('link[as=script]');
  const download = async ({ href }: HTMLLinkElement) => (await fetchFile(href, { cache: 'reload' })).blob();
  scriptsRequest ??= Promise.all(Array.from(scripts, download)).finally(() => {
    scriptsRequest = undefined;
  });
  return scriptsRequest;
}

/**
 * Imports a part of the game. After a long time, downloads its scripts again and reloads the page: if the connection
 * has died, the import never ends.
 */
export function importPart<T>(load: () => Promise<T>): Promise<T> {
  if (!isReleased) return load();
  let isPending = true;
  const cancel = time.every(importTimeout, () => {
    downloadScripts().then(
      () => isPending && reloadPage(),
      // The next attempt follows.
      () => {},
    );
  });
  return load()
    .catch(reloadOnImportError)
    .finally(() => {
      isPending = false;
      cancel();
    });
}
