import { storage } from './storage';

let looking: Promise<string | undefined> | undefined;

/** The page as it is on the server now; nothing while that can't be reached. */
function newestPage(): Promise<string | undefined> {
  looking ??= fetch(location.href, { cache: 'no-store' })
    .then((response) => (response.ok ? response.text() : undefined))
    .catch(() => undefined)
    .finally(() => {
      looking = undefined;
    });
  return looking;
}

/** Seconds before a page begins anew: the first time, and at most. */
const [shortest, longest] = [1, 60];
/** Who began anew so many milliseconds ago and has to again waits longer: what fails may go on failing. */
const spell = 5 * 60_000;
let isEnding = false;

function beginAnew(): Promise<never> {
  if (!isEnding) {
    const { at, pause } = storage.ofDevice.get('begunAnew', { at: 0, pause: 0 });
    const next = Date.now() - at < spell ? Math.min(4 * pause, longest) : shortest;
    storage.ofDevice.set('begunAnew', { at: Date.now(), pause: next });
    setTimeout(() => location.reload(), next * 1000);
  }
  isEnding = true;
  return new Promise(() => {});
}

/**
 * Something that belongs to this client can't be had. After a new release it is gone for good, and only the new
 * page can go on; otherwise the error does.
 */
export async function reloadIfOutdated(error: unknown): Promise<never> {
  const script = document.querySelector('script[type=module]')?.getAttribute('src');
  const page = await newestPage();
  if (!script || page === undefined || page.includes(script)) throw error;
  return beginAnew();
}

/** The same for a script. A page never asks twice for one, so that only a new page can, as soon as there is a line. */
export async function reloadOnImportError(error: unknown): Promise<never> {
  const isLost = error instanceof TypeError && /import/i.test(error.message);
  const isReleased = import.meta.env.VITE_RELEASE !== '';
  if (!isLost || !isReleased || (await newestPage()) === undefined) throw error;
  return beginAnew();
}
