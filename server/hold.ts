import { createHash } from 'node:crypto';
import { mkdirSync, rmSync } from 'node:fs';
import { connect, createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { dirname, join, resolve } from 'node:path';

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

function standBehind(door: string): void {
  try {
    mkdirSync(dirname(door), { recursive: true });
    // Left behind by a process that was killed.
    rmSync(door, { force: true });
  } catch {
    return;
  }
  const server = createServer((visitor) => visitor.destroy());
  server.on('error', () => {});
  server.listen(door).unref();
  process.once('exit', () => server.close());
}

/** Holds a file until this process ends, however it ends. Gives false when another process holds it. */
export async function hold(file: string): Promise<boolean> {
  const doors = doorsOf(file);
  if ((await Promise.all(doors.map(isAnswered))).includes(true)) return false;
  doors.forEach(standBehind);
  return true;
}
