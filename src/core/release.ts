/** The page as it is on the server now; nothing while that can't be reached. */
async function newestPage(): Promise<string | undefined> {
  const response = await fetch(location.href, { cache: 'no-store' }).catch(() => undefined);
  return response?.ok ? response.text() : undefined;
}

function beginAnew(): Promise<never> {
  location.reload();
  return new Promise(() => {});
}

/**
 * Something that belongs to this client can't be had. After a new release it is gone for good, and only the new
 * page can go on; otherwise the error does.
 */
export async function renewOr(error: unknown): Promise<never> {
  const script = document.querySelector('script[type=module]')?.getAttribute('src');
  const page = await newestPage();
  if (!script || page === undefined || page.includes(script)) throw error;
  return beginAnew();
}

/** Seconds before a page begins anew for a script that may fail again. */
const pause = 1;

/** The same for a script. A page never asks twice for one, so that only a new page can, as soon as there is a line. */
export async function beginAnewOr(error: unknown): Promise<never> {
  const isLost = error instanceof TypeError && /import/i.test(error.message);
  const isReleased = import.meta.env.VITE_RELEASE !== '';
  if (!isLost || !isReleased || (await newestPage()) === undefined) throw error;
  await new Promise((resolve) => setTimeout(resolve, pause * 1000));
  return beginAnew();
}
