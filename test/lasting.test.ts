/*
 * Starts a bundled game server again and again on the same world file, kills it without warning,
 * and measures how much confirmed progress the next start lacks. Several lanes run at once, each
 * with its own file. Within a lane the runs follow one another, because each is compared with the
 * one before.
 */
import { spawn } from 'node:child_process';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { build } from 'vite';
import { afterAll, beforeAll, expect, it } from 'vitest';

/**
 * Each lane rounds its share up: 10 kills in 4 lanes are 2.5 each, which makes 3 runs per lane and
 * 12 in all.
 */
const kills = Number(process.env.KILLS ?? 12);
const lanes = 4;
/** In ms. The world is saved twice a second; the rest allows for a busy machine. */
const maxLoss = 3000;

let folder: string;
const program = '.cache/lastingServer.mjs';

beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'world-'));
  await build({
    logLevel: 'error',
    // The server finds its data relative to this folder.
    build: {
      ssr: 'test/lastingServer.ts',
      outDir: '.cache',
      emptyOutDir: false,
      minify: false,
      rollupOptions: { output: { entryFileNames: '[name].mjs' } },
    },
  });
});

afterAll(() => rm(folder, { recursive: true }));

interface ServerRun {
  /** Money at the start. */
  initialMoney: number;
  /** Confirmed amounts, and when they were confirmed. */
  confirmed: { at: number; money: number }[];
}

/** Runs a server for a while, then kills it. */
async function runServer(file: string, milliseconds: number): Promise<ServerRun> {
  const server = spawn(process.execPath, [program, file], { stdio: ['ignore', 'pipe', 'inherit'] });
  let output = '';
  // The close event comes after the output has ended, so nothing printed before the kill is
  // missing.
  const ended = new Promise((resolve) => server.on('close', resolve));
  await new Promise((resolve) => {
    server.stdout.on('data', (text) => {
      output += text;
      resolve(undefined);
    });
    // A server that ends without printing anything must not leave the test waiting.
    void ended.then(resolve);
  });
  await wait(milliseconds);
  server.kill('SIGKILL');
  await ended;
  // The last piece is either empty or a line that the kill cut short, so it is dropped.
  const [first = '', ...lines] = output.split('\n').slice(0, -1);
  const confirmed = lines.map((line) => {
    const [at = 0, money = 0] = line.split(' ').map(Number);
    return { at, money };
  });
  // The first line reads like `begin 500`. Without it the amount is NaN, and the check in the test
  // fails.
  return { initialMoney: Number(first.split(' ')[1]), confirmed };
}

it('loses at most the last seconds when the server is killed', async () => {
  const losses: number[] = [];
  const run = async (lane: number) => {
    const file = join(folder, `lane${lane}`);
    let last: ServerRun | undefined;
    for (let n = 0; n < kills / lanes; n++) {
      // Varies the moment of the kill: run 2 in lane 3 lasts 194 + 93 = 287 ms after the first
      // output.
      const current = await runServer(file, (n * 97 + lane * 31) % 1500);
      expect(current.initialMoney).toBeGreaterThan(0);
      // Confirmed amounts above the new initial money were not saved.
      const lost = last?.confirmed.filter(({ money }) => money > current.initialMoney) ?? [];
      // The loss is the time from the first to the last of them. If a server starts with 100 after
      // 101 was confirmed at 5000 and 350 at 5600, it is 600 ms.
      losses.push(lost.length > 0 ? lost.at(-1)!.at - lost[0]!.at : 0);
      last = current;
    }
  };
  await Promise.all(Array.from({ length: lanes }, (_, lane) => run(lane)));
  if (process.env.KILLS) console.log(`${losses.length} kills, at most ${Math.max(...losses)} ms lost`);
  expect(losses.filter((loss) => loss > maxLoss)).toEqual([]);
});
