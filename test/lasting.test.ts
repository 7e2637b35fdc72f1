import { spawn } from 'node:child_process';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { build } from 'vite';
import { afterAll, beforeAll, expect, it } from 'vitest';

const kills = Number(process.env.KILLS ?? 12);
const lanes = 4;
/** Twice a second the world is saved; the rest is for a machine that has much to do. */
const longestLoss = 3000;

let folder: string;
const program = '.cache/lastingServer.mjs';

beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'world-'));
  await build({
    logLevel: 'error',
    // Beside the data that the server reads.
    build: {
      ssr: 'test/lastingServer.ts',
      outDir: '.cache',
      emptyOutDir: false,
      minify: false,
      rollupOptions: { output: { entryFileNames: '[name].mjs' } },
    },
  });
}, 60_000);

afterAll(() => rm(folder, { recursive: true }));

interface Life {
  /** What was there at the start. */
  began: number;
  /** What was confirmed, and when. */
  told: { at: number; money: number }[];
}

/** Lets a server play for a moment, and kills it. */
async function live(file: string, milliseconds: number): Promise<Life> {
  const server = spawn(process.execPath, [program, file], { stdio: ['ignore', 'pipe', 'inherit'] });
  let heard = '';
  const ended = new Promise((resolve) => server.on('close', resolve));
  await new Promise((resolve) => {
    server.stdout.on('data', (text) => {
      heard += text;
      resolve(undefined);
    });
    void ended.then(resolve);
  });
  await wait(milliseconds);
  server.kill('SIGKILL');
  await ended;
  const [first = '', ...lines] = heard.split('\n').slice(0, -1);
  const told = lines.map((line) => {
    const [at = 0, money = 0] = line.split(' ').map(Number);
    return { at, money };
  });
  return { began: Number(first.split(' ')[1]), told };
}

it('keeps what was confirmed, whenever the server is killed', async () => {
  const losses: number[] = [];
  const run = async (lane: number) => {
    const file = join(folder, `lane${lane}`);
    let last: Life | undefined;
    for (let n = 0; n < kills / lanes; n++) {
      const life = await live(file, (n * 97 + lane * 31) % 1500);
      expect(life.began).toBeGreaterThan(0);
      const lost = last?.told.filter(({ money }) => money > life.began) ?? [];
      losses.push(lost.length > 0 ? lost.at(-1)!.at - lost[0]!.at : 0);
      last = life;
    }
  };
  await Promise.all(Array.from({ length: lanes }, (_, lane) => run(lane)));
  if (process.env.KILLS) console.log(`${losses.length} kills, at most ${Math.max(...losses)} ms lost`);
  expect(losses.filter((loss) => loss > longestLoss)).toEqual([]);
}, 600_000);
