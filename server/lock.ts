import { createHash } from 'node:crypto';
import { mkdirSync, rmSync, statSync } from 'node:fs';
import { connect, createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { dirname, join, resolve } from 'node:path';
import { setTimeout } from 'node:timers/promises';

/** In ms. Processes that start together have all created their sockets by then. */
const settleTime = 100;

/**
 * A lock is a socket next to the file, and another in the temporary folder, since not every disk supports
 * sockets.
 */
function socketsOf(file: string): string[] {
  const name = createHash('sha256').update(resolve(file)).digest('hex').slice(0, 16);
  if (process.platform === 'win32') return [`\\\\.\\pipe\\${name}`];
  return [`${file}.held`, join(tmpdir(), `${name}.held`)];
}

const isListening = (socket: string): Promise<boolean> =>
  new Promise((resolve) => {
    const client = connect(socket, () => {
      client.destroy();
      resolve(true);
    });
    client.on('error', () => resolve(false));
  });

/** Changes when another process replaces the socket. */
function inodeOf(socket: string): number | undefined {
  try {
    return statSync(socket).ino;
  } catch {
    return undefined;
  }
}

/**
 * Returns a function that checks whether the socket still belongs to this process. Undefined if the socket
 * can't be created.
 */
function listenAt(socket: string): (() => boolean) | undefined {
  try {
    mkdirSync(dirname(socket), { recursive: true });
    // A killed process leaves its socket behind.
    rmSync(socket, { force: true });
  } catch {
    return undefined;
  }
  const server = createServer((client) => client.destroy());
  server.on('error', () => {});
  // Processes of other users must be able to connect, too.
  server.listen({ path: socket, readableAll: true, writableAll: true }).unref();
  const inode = inodeOf(socket);
  const isOurs = () => server.listening && inodeOf(socket) === inode;
  process.once('exit', () => isOurs() && server.close());
  return inode === undefined ? undefined : isOurs;
}

/**
 * Locks a file until the process ends, even if it is killed. Returns false if another process has the lock.
 */
export async function lock(file: string): Promise<boolean> {
  const sockets = socketsOf(file);
  if ((await Promise.all(sockets.map(isListening))).includes(true)) return false;
  const areOurs = sockets.map(listenAt);
  // If processes start together, the last one to create its socket gets the lock.
  await setTimeout(settleTime);
  return areOurs.find((isOurs) => isOurs)?.() ?? true;
}
