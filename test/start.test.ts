import { type ChildProcess, spawn } from 'node:child_process';
import { mkdtempSync, openSync, readdirSync, rmSync } from 'node:fs';
import { devNull, tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, it } from 'vitest';

const folder = mkdtempSync(join(tmpdir(), 'start-'));
const started: ChildProcess[] = [];

afterAll(() => {
  for (const server of started) server.kill('SIGKILL');
  rmSync(folder, { recursive: true });
});

/** What `npm start` does, until it has said this. */
async function start(awaited: RegExp, ...parameters: string[]) {
  const env = {
    ...process.env,
    NODE_ENV: 'production',
    PORT: '0',
    HOST: '0.0.0.0',
    WORLD: join(folder, 'world'),
  };
  // `nohup` leaves it with an input that can't be read.
  const input = openSync(devNull, 'w');
  const server = spawn(process.execPath, ['scripts/start.mjs', ...parameters], {
    env,
    stdio: [input, 'pipe', 'pipe'],
  });
  started.push(server);
  const ended = new Promise<number | null>((resolve) => server.on('exit', resolve));
  let said = '';
  await new Promise<void>((resolve) => {
    const hear = (text: unknown) => {
      said += text;
      if (awaited.test(said)) resolve();
    };
    server.stdout?.on('data', hear);
    server.stderr?.on('data', hear);
    void ended.then(() => resolve());
  });
  return { server, ended, said };
}

it('starts for friends too, never shares its world, and puts an old one aside', async () => {
  const first = await start(/http.*\n/);
  const [address = ''] = /^http:\/\/127\.0\.0\.1:\d+\/$/m.exec(first.said) ?? [];
  const statusOf = async (path: string) => (await fetch(address + path)).status;
  expect(
    await Promise.all(['', 'data/settings.json', 'saves/world?raw', 'package.json'].map(statusOf)),
  ).toEqual([200, 200, 404, 404]);

  const second = await start(/running/);
  expect(second.said).toContain('may already be running');
  expect(await second.ended).toBe(1);

  first.server.kill('SIGKILL');
  await first.ended;
  const third = await start(/http.*\n/, '--new');
  expect(third.said).toContain('world.old');
  third.server.kill('SIGINT');
  expect(await third.ended).toBe(0);
  expect(readdirSync(folder).sort()).toEqual(['world', 'world.old']);
}, 120_000);
