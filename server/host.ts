import { once } from 'node:events';
import { createServer, type RequestListener } from 'node:http';
import { type AddressInfo, isIPv4 } from 'node:net';
import { networkInterfaces } from 'node:os';
import { listen } from './console';
import type { GameServer } from './game';
import { lock } from './lock';
import { resumeWorld, serve } from './play';
import { settings } from './settings';
import { Store } from './store';

export { pagesOf } from './pages';

/** What is set to nothing isn't set. */
const setting = (name: string, usual: string): string => process.env[name] || usual;
const PORT = setting('PORT', '8080');
const HOST = setting('HOST', '127.0.0.1');
const WORLD = setting('WORLD', 'saves/world');

/** A signal that comes again so soon was passed on, not meant twice. */
const echo = 1000;
/** How long a disk may take for the last save when nobody wants to wait. */
const lastPatience = 2000;

function giveUp(reason: string): never {
  console.error(reason);
  process.exit(1);
}

function putAside(store: Store): void {
  try {
    const aside = store.archive();
    if (aside) console.log(`The world until now is kept in ${aside}.`);
  } catch (error) {
    giveUp(`The world in ${WORLD} can't be put aside: ${(error as Error).message}`);
  }
}

function open(store: Store): ReturnType<typeof resumeWorld> {
  if (process.argv.includes('--new')) putAside(store);
  try {
    return resumeWorld(store);
  } catch (error) {
    const { message, cause } = error as Error;
    if (!(cause instanceof Error)) throw error;
    return giveUp(`${message} (${cause.message}). "npm start -- --new" puts it aside and begins anew.`);
  }
}

/** Ends the server when the terminal says so, with everything saved. Where that can't be, it must say so twice. */
function endWhenAsked({ world }: GameServer, store: Store): void {
  let askedAt = Number.NEGATIVE_INFINITY;
  let isWarned = false;
  const end = async () => {
    const now = performance.now();
    if (now - askedAt < echo) return;
    askedAt = now;
    const isLast = isWarned;
    if (isLast) setTimeout(process.exit, lastPatience, 1);
    isWarned = true;
    const isSaved = await world.saved().then(
      () => true,
      () => false,
    );
    if (isSaved || isLast) process.exit(isSaved ? 0 : 1);
    const time = new Date(store.savedAt).toLocaleTimeString();
    console.error(
      `What was played since ${time} isn't saved yet. Ctrl+C once more ends the game without it.`,
    );
  };
  for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, end);
}

/** Where the game can be found from other machines. */
const outerAddresses = (): string[] =>
  Object.values(networkInterfaces())
    .flatMap((addresses = []) => addresses)
    .filter(({ address, internal }) => isIPv4(address) && !internal)
    .map(({ address }) => address);

/** Plays the world at an address, with these pages, until the terminal ends it. */
export async function host(pages: RequestListener, address = HOST): Promise<void> {
  if (!(await lock(WORLD))) {
    giveUp(
      `The game may already be running: the world in ${WORLD} is in use. Choose another one with WORLD.`,
    );
  }
  // Receipts of purchases come in the address.
  const http = createServer({ maxHeaderSize: 512 * 1024 });
  const listening = async () => once(http.listen(Number(PORT), address), 'listening');
  await listening().catch(({ code, message }) =>
    giveUp(code === 'EADDRINUSE' ? `Port ${PORT} is taken. Choose another one with PORT.` : message),
  );
  // One guest too many, for instance: all others play on.
  http.on('error', console.error);

  settings.givesPurchases = true;
  const store = new Store(WORLD);
  const { game } = serve(http, pages, open(store));
  endWhenAsked(game, store);

  const { port } = http.address() as AddressInfo;
  const at = (name: string) => `http://${name}:${port}/`;
  const isOpen = ['0.0.0.0', '::'].includes(address);
  // Always the same: what the browser keeps of a player belongs to the address.
  console.log(at(isOpen ? '127.0.0.1' : address));
  const outer = isOpen ? outerAddresses() : [];
  if (outer.length > 0) console.log(`Friends find it at ${outer.map(at).join(' or ')}`);
  listen(game);
}
