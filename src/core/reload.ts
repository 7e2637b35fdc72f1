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

/** Reloads the page after a failed import, which browsers never repeat. Rethrows the error while offline. */
export async function reloadOnImportError(error: unknown): Promise<never> {
  const isLost = error instanceof TypeError && /import/i.test(error.message);
  const isReleased = import.meta.env.VITE_RELEASE !== '';
  if (!isLost || !isReleased || (await fetchPage()) === undefined) throw error;
  return reloadPage();
}
