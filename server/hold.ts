import { createHash } from 'node:crypto';
import { mkdirSync, rmSync, statSync } from 'node:fs';
import { connect, createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { dirname, join, resolve } from 'node:path';
import { setTimeout } from 'node:timers/promises';

/** In so many milliseconds, whoever comes at the same moment has come. */
const rush = 100;

/** Whoever holds a file stands behind a door beside it, and behind one elsewhere, for not every disk can have doors. */
function doorsOf(file: string): string[] {
  const name = createHash('sha256').update(resolve(file)).digest('hex').slice(0, 16);
  if (process.platform === 'win32') return [`\\\\.\\pipe\\${name}`];
  return [`${file}.held`, join(tmpdir(), `${name}.held`)];
}

const isAnswered = (door: string): Promise<boolean> =>
  new Promise((answer) => {
    const visitor = connect(door, () => {
      visitor.destroy();
      answer(true);
    });
    visitor.on('error', () => answer(false));
  });

/** Its place in the folder: whoever takes the door away and makes another one has a new place. */
function placeOf(door: string): number | undefined {
  try {
    return statSync(door).ino;
  } catch {
    return undefined;
  }
}

/** Tells from then on whether the door is still ours; nothing where there can't be one. */
function standBehind(door: string): (() => boolean) | undefined {
  try {
    mkdirSync(dirname(door), { recursive: true });
    // Left behind by a process that was killed.
    rmSync(door, { force: true });
  } catch {
    return undefined;
  }
  const server = createServer((visitor) => visitor.destroy());
  server.on('error', () => {});
  // Another user of the machine must be able to knock, too.
  server.listen({ path: door, readableAll: true, writableAll: true }).unref();
  const place = placeOf(door);
  const isOurs = () => server.listening && placeOf(door) === place;
  process.once('exit', () => isOurs() && server.close());
  return place === undefined ? undefined : isOurs;
}

/** Holds a file until this process ends, however it ends. Gives false when another process holds it. */
export async function hold(file: string): Promise<boolean> {
  const doors = doorsOf(file);
  if ((await Promise.all(doors.map(isAnswered))).includes(true)) return false;
  const areOurs = doors.map(standBehind);
  // Whoever has knocked at the same moment has heard nobody either: the last one stays.
  await setTimeout(rush);
  return areOurs.find((isOurs) => isOurs)?.() ?? true;
}
