import { createHash } from 'node:crypto';
import { mkdirSync, rmSync, statSync } from 'node:fs';
import { connect, createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { dirname, join, resolve } from 'node:path';
import { setTimeout } from 'node:timers/promises';

/** Milliseconds in which two processes that start together have both made their sockets. */
const settling = 100;

/** The lock of a file is a socket beside it, and one in the system's folder, for not every disk can have sockets. */
function socketsOf(file: string): string[] {
  const name = createHash('sha256').update(resolve(file)).digest('hex').slice(0, 16);
  if (process.platform === 'win32') return [`\\\\.\\pipe\\${name}`];
  return [`${file}.held`, join(tmpdir(), `${name}.held`)];
}

/** Whether a living process listens there. */
const isAnswered = (socket: string): Promise<boolean> =>
  new Promise((answer) => {
    const client = connect(socket, () => {
      client.destroy();
      answer(true);
    });
    client.on('error', () => answer(false));
  });

/** A socket that another process has made anew has another one. */
function inodeOf(socket: string): number | undefined {
  try {
    return statSync(socket).ino;
  } catch {
    return undefined;
  }
}

/** Gives a function that tells whether the socket is still ours; nothing where there can't be one. */
function listenAt(socket: string): (() => boolean) | undefined {
  try {
    mkdirSync(dirname(socket), { recursive: true });
    // Left behind by a process that was killed.
    rmSync(socket, { force: true });
  } catch {
    return undefined;
  }
  const server = createServer((client) => client.destroy());
  server.on('error', () => {});
  // Another user of the machine must be able to connect, too.
  server.listen({ path: socket, readableAll: true, writableAll: true }).unref();
  const inode = inodeOf(socket);
  const isOurs = () => server.listening && inodeOf(socket) === inode;
  process.once('exit', () => isOurs() && server.close());
  return inode === undefined ? undefined : isOurs;
}

/** Locks a file until this process ends, however it ends. Gives false when another process has locked it. */
export async function lock(file: string): Promise<boolean> {
  const sockets = socketsOf(file);
  if ((await Promise.all(sockets.map(isAnswered))).includes(true)) return false;
  const areOurs = sockets.map(listenAt);
  // Of two that came at the same moment, the one whose socket has stayed has the lock.
  await setTimeout(settling);
  return areOurs.find((isOurs) => isOurs)?.() ?? true;
}
