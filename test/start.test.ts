/*
 * Runs the real start script in child processes that share one temporary world folder. The order
 * matters: the second server must meet the first one alive, and the third needs it gone.
 */
import { type ChildProcess, spawn } from 'node:child_process';
import { mkdtempSync, openSync, readdirSync, rmSync } from 'node:fs';
import { devNull, tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, it } from 'vitest';

const folder = mkdtempSync(join(tmpdir(), 'start-'));
const started: ChildProcess[] = [];

afterAll(() => {
  // Servers left over from a failed test must end before their folder is removed.
  for (const server of started) server.kill('SIGKILL');
  rmSync(folder, { recursive: true });
});

/** Runs `npm start` until its output matches. */
async function start(pattern: RegExp, ...parameters: string[]) {
  // Port 0 lets the system choose a free port, so the address must be read from the output.
  const env = {
    ...process.env,
    NODE_ENV: 'production',
    PORT: '0',
    HOST: '0.0.0.0',
    WORLD: join(folder, 'world'),
  };
  // `nohup` provides an unreadable stdin.
  const input = openSync(devNull, 'w');
  const server = spawn(process.execPath, ['scripts/start.mjs', ...parameters], {
    env,
    stdio: [input, 'pipe', 'pipe'],
  });
  started.push(server);
  const ended = new Promise<number | null>((resolve) => server.on('exit', resolve));
  let output = '';
  await new Promise<void>((resolve) => {
    const collect = (text: unknown) => {
      // Output arrives in pieces, so the pattern is tested against all of it so far.
      output += text;
      if (pattern.test(output)) resolve();
    };
    server.stdout?.on('data', collect);
    server.stderr?.on('data', collect);
    // An early exit also ends the wait, so the test fails on its output instead of hanging.
    void ended.then(() => resolve());
  });
  return { server, ended, output };
}

it('serves other machines, protects its world from a second server, and archives an old world', async () => {
  const first = await start(/http.*\n/);
  const [address = ''] = /http:\/\/127\.0\.0\.1:\d+\/$/m.exec(first.output) ?? [];
  const statusOf = async (path: string) => (await fetch(address + path)).status;
  expect(
    await Promise.all(['', 'data/settings.json', 'saves/world?raw', 'package.json'].map(statusOf)),
  ).toEqual([200, 200, 404, 404]);

  const second = await start(/running/);
  expect(second.output).toContain('may already be running');
  expect(await second.ended).toBe(1);

  first.server.kill('SIGKILL');
  // Waits for the exit, or the third server could still find the first one running.
  await first.ended;
  const third = await start(/http.*\n/, '--new');
  expect(third.output).toContain('world.old');
  third.server.kill('SIGINT');
  expect(await third.ended).toBe(0);
  expect(readdirSync(folder).sort()).toEqual(['world', 'world.old']);
});
