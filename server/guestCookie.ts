import type { IncomingMessage } from 'node:http';
import { unescape as decode } from 'node:querystring';

/** In seconds. */
const year = 365 * 86_400;

export const isBehindTls = ({ headers }: IncomingMessage): boolean =>
  headers['x-forwarded-proto'] === 'https';

/** All ports of a host share their cookies. Subdomains can't set a cookie with the prefix `__Host-`. */
const nameOf = (request: IncomingMessage): string =>
  `${isBehindTls(request) ? '__Host-' : ''}guest${/:(\d+)$/.exec(request.headers.host ?? '')?.[1] ?? ''}`;

/**
 * Whether a script of the game's own page has sent the request. Without TLS, browsers may omit the header:
 * then this excludes links, and `SameSite` all other requests of other sites.
 */
export const isFromOwnPage = ({ headers }: IncomingMessage): boolean =>
  (headers['sec-fetch-site'] ?? (headers.accept === '*/*' && 'same-origin')) === 'same-origin';

/** Returns the name of the guest that last logged in with this browser, if any. */
export function readGuest(request: IncomingMessage): string | undefined {
  const start = `${nameOf(request)}=`;
  const cookies = request.headers.cookie?.split('; ');
  const cookie = cookies?.find((each) => each.startsWith(start));
  // Unlike `decodeURIComponent`, it accepts malformed values.
  return cookie && decode(cookie.slice(start.length));
}

/** Returns a `Set-Cookie` header with a guest's name, which scripts can't read. */
export function guestCookie(request: IncomingMessage, name: string): string {
  const options = `Path=/; Max-Age=${year}; HttpOnly; SameSite=Lax${isBehindTls(request) ? '; Secure' : ''}`;
  return `${nameOf(request)}=${encodeURIComponent(name)}; ${options}`;
}
