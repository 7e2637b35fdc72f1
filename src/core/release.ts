/**
 * Something that belongs to this client can't be had. After a new release it is gone for good, and only the new
 * page can go on; otherwise the error does.
 */
export async function renewOr(error: unknown): Promise<never> {
  const script = document.querySelector('script[type=module]')?.getAttribute('src');
  const response = await fetch(location.href, { cache: 'no-store' }).catch(() => undefined);
  const page = response?.ok ? await response.text() : undefined;
  if (!script || page === undefined || page.includes(script)) throw error;
  location.reload();
  return new Promise(() => {});
}
