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

/** Empty variables count as unset. */
const setting = (name: string, fallback: string): string => process.env[name] || fallback;
const PORT = setting('PORT', '8080');
const HOST = setting('HOST', '127.0.0.1');
const WORLD = setting('WORLD', 'saves/world');

/** In ms. Repeated signals within this time are ignored: terminal and npm both forward Ctrl+C. */
const minSignalInterval = 1000;
/** In ms. Limits the last save after a second Ctrl+C. */
const finalSaveTimeout = 2000;

function exitWithError(reason: string): never {
  console.error(reason);
  process.exit(1);
}

function archiveWorld(store: Store): void {
  try {
    const archived = store.archive();
    if (archived) console.log(`Moved the old world to ${archived}.`);
  } catch (error) {
    exitWithError(`Cannot move the old world in ${WORLD}: ${(error as Error).message}`);
  }
}

function open(store: Store): ReturnType<typeof resumeWorld> {
  if (process.argv.includes('--new')) archiveWorld(store);
  try {
    return resumeWorld(store);
  } catch (error) {
    const { message, cause } = error as Error;
    if (!(cause instanceof Error)) throw error;
    return exitWithError(
      `${message}: ${cause.message}. Run "npm start -- --new" to keep the file and start a new world.`,
    );
  }
}

/** Saves and exits on SIGINT or SIGTERM. If saving fails, a second signal exits without it. */
function saveOnExit({ world }: GameServer, store: Store): void {
  let signaledAt = Number.NEGATIVE_INFINITY;
  let isWarned = false;
  const end = async () => {
    const now = performance.now();
    if (now - signaledAt < minSignalInterval) return;
    signaledAt = now;
    const isLast = isWarned;
    if (isLast) setTimeout(process.exit, finalSaveTimeout, 1);
    isWarned = true;
    const isSaved = await world.saved().then(
      () => true,
      () => false,
    );
    if (isSaved || isLast) process.exit(isSaved ? 0 : 1);
    const time = new Date(store.savedAt).toLocaleTimeString();
    console.error(`Changes since ${time} are not saved. Press Ctrl+C again to quit without saving.`);
  };
  for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, end);
}

/** Addresses by which other machines reach the server. */
const lanAddresses = (): string[] =>
  Object.values(networkInterfaces())
    .flatMap((addresses = []) => addresses)
    .filter(({ address, internal }) => isIPv4(address) && !internal)
    .map(({ address }) => address);

/** Serves the world and the client's pages until a signal ends the process. */
export async function host(pages: RequestListener, address = HOST): Promise<void> {
  if (!(await lock(WORLD))) {
    exitWithError(
      `The world in ${WORLD} is in use: the game may already be running. Set WORLD to use another one.`,
    );
  }
  // Receipts of purchases are sent in the URL.
  const http = createServer({ maxHeaderSize: 512 * 1024 });
  const listening = async () => once(http.listen(Number(PORT), address), 'listening');
  await listening().catch(({ code, message }) =>
    exitWithError(code === 'EADDRINUSE' ? `Port ${PORT} is in use. Set PORT to use another one.` : message),
  );
  // For example too many open connections; the existing ones continue.
  http.on('error', console.error);

  settings.givesPurchases = true;
  const store = new Store(WORLD);
  const { game } = serve(http, pages, open(store));
  saveOnExit(game, store);

  const { port } = http.address() as AddressInfo;
  const at = (name: string) => `http://${name}:${port}/`;
  const isOpen = ['0.0.0.0', '::'].includes(address);
  // Always the same host name: browsers store a guest's login by address.
  console.log(`Running at ${at(isOpen ? '127.0.0.1' : address)}`);
  const lan = isOpen ? lanAddresses() : [];
  if (lan.length > 0) console.log(`On your network: ${lan.map(at).join(' or ')}`);
  listen(game);
}
