import { randomBytes } from 'node:crypto';
import { mkdtempSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { serialize } from 'node:v8';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { GameServer } from './game';
import { openWorld } from './play';
import type { Player } from './player';
import { Store } from './store';

let folder: string;
let file: string;
let game: GameServer;
let player: Player;
/** Runs the callback of the autosave interval. */
let tick: () => void;

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'world-'));
  file = join(folder, 'world');
  vi.spyOn(globalThis, 'setInterval').mockImplementation(((run: () => void) => {
    tick = run;
    return { unref() {} };
  }) as never);
  game = openWorld({ now: () => Date.UTC(2026, 4, 12), after: () => () => {} }).game;
  player = game.world.newPlayer(1, 1);
});
afterEach(() => rmSync(folder, { recursive: true }));

const earn = (amount: number) => game.world.act(() => player.give({ id: 'money', amount }));
const sizeOf = () => statSync(file).size;
const load = () => new Store(file).load();

it('appends changes, and writes nothing after a request without changes', async () => {
  new Store(file).autosave(game.world);
  await game.world.saved();
  const whole = sizeOf();
  const { mtimeMs } = statSync(file);
  for (const name of ['C2S_HEARTBEAT', 'C2S_HEROS_REQ', 'C2S_ROLE_ITEMS'] as const)
    game.handle(player, name, {});
  await game.world.saved();
  expect(statSync(file)).toMatchObject({ size: whole, mtimeMs });

  earn(1);
  await game.world.saved();
  expect(sizeOf() - whole).toBeGreaterThan(0);
  expect(sizeOf() - whole).toBeLessThan(300);
  expect(load()).toEqual(game.world.record);

  // The changes never take more space than the world.
  for (let times = 0; times < 6; times++) {
    game.world.act(() =>
      Object.assign(game.world.shared, { [`n${times}`]: randomBytes(whole / 6).toString('hex') }),
    );
    await game.world.saved();
    expect(load()).toEqual(game.world.record);
    expect(sizeOf()).toBeLessThan(2 * serialize(game.world.record).length + 100);
  }
});

it('reads the files of killed servers and of older versions', async () => {
  const errors = vi.spyOn(console, 'error');
  new Store(file).autosave(game.world);
  const ends: number[] = [];
  for (let money = 0; money < 5; money++) {
    await game.world.saved();
    ends.push(sizeOf());
    earn(1);
  }
  const all = readFileSync(file);
  const moneyIn = (content: Uint8Array) => {
    writeFileSync(file, content);
    return load()!.players[0]!.counts.get('money')!;
  };
  const first = moneyIn(all.subarray(0, ends[0]));
  for (let end = ends[0]!; end <= all.length; end += 7) {
    expect(moneyIn(all.subarray(0, end)) - first).toBe(ends.findLastIndex((each) => each <= end));
  }
  // Space that the disk has allocated, but not written.
  expect(moneyIn(Buffer.concat([all, Buffer.alloc(500)])) - first).toBe(4);
  expect(moneyIn(serialize(game.world.record)) - first).toBe(5);
  const damaged = expect.objectContaining({ cause: new Error('the file is damaged') });
  expect(() => moneyIn(Buffer.from('something else'))).toThrow(damaged);
  expect(errors).not.toHaveBeenCalled();
});

it('keeps a file that is damaged before its end, and says so', async () => {
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
  new Store(file).autosave(game.world);
  const ends: number[] = [];
  for (let times = 0; times < 5; times++) {
    await game.world.saved();
    ends.push(sizeOf());
    earn(1);
  }
  const whole = readFileSync(file);
  const savedMoney = () => load()!.players[0]!.counts.get('money')!;
  const money = savedMoney();

  // A wrong byte in the content or the length of a change, and an overwritten block with several changes.
  const damages = [
    [ends[2]! - 1, ends[2]!],
    [ends[1]!, ends[1]! + 1],
    [ends[1]! + 5, ends[3]! - 5],
  ] as const;
  for (const [from, to] of damages) {
    const damaged = Buffer.from(whole);
    for (let at = from; at < to; at++) damaged[at]! ^= 0x55;
    writeFileSync(file, damaged);
    // Restarted before the first save.
    for (let starts = 0; starts < 2; starts++) expect(money - savedMoney()).toBe(3);
    const kept = readdirSync(folder).filter((name) => name !== 'world');
    expect(kept).toHaveLength(1);
    expect(errors).toHaveBeenLastCalledWith(expect.stringContaining(`byte ${ends[1]}: `));
    expect(errors).toHaveBeenLastCalledWith(expect.stringContaining(kept[0]!));

    new Store(file).autosave(game.world);
    await game.world.saved();
    expect(readFileSync(join(folder, kept[0]!)).equals(damaged)).toBe(true);
    rmSync(join(folder, kept[0]!));
  }
});

it('migrates old names', () => {
  const { record } = game.world;
  const text = JSON.stringify([record.shared.demonQueen.startsAt, player.state.demonQueen.searches]);
  const older = structuredClone(record) as unknown as {
    shared: Record<string, unknown>;
    moments: object[];
    players: { state: Record<string, unknown> }[];
  };
  for (const names of [older.shared, older.players[0]!.state]) {
    names.opera = names.demonQueen;
    delete names.demonQueen;
  }
  older.moments.push({ at: 0, kind: 'operaNews', data: { rid: player.rid } });
  writeFileSync(file, serialize(older));
  const { shared, players, moments } = load()!;
  expect(JSON.stringify([shared.demonQueen.startsAt, players[0]!.state.demonQueen.searches])).toBe(text);
  expect(moments.at(-1)!.kind).toBe('demonQueenNews');
  expect(shared).not.toHaveProperty('opera');
});

it('archives each world under a new name', () => {
  const store = new Store(file);
  const worlds = ['first', 'second', 'third'];
  const aside = worlds.map((world) => {
    writeFileSync(file, world);
    return store.archive()!;
  });
  expect(aside.map((name) => readFileSync(name, 'utf8'))).toEqual(worlds);
  expect(store.archive()).toBeUndefined();
});

it('reports a failure once, and saves everything as soon as possible', async () => {
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
  // A file in place of the folder makes saving fail.
  writeFileSync(join(folder, 'saves'), '');
  file = join(folder, 'saves/world');
  new Store(file).autosave(game.world);
  for (let times = 0; times < 3; times++) {
    tick();
    await expect(game.world.saved()).rejects.toThrow();
  }
  expect(errors).toHaveBeenCalledTimes(1);
  rmSync(join(folder, 'saves'));
  tick();
  await game.world.saved();
  expect(load()).toEqual(game.world.record);

  // The file is deleted while the game runs.
  rmSync(file);
  earn(1);
  await game.world.saved();
  expect(load()).toEqual(game.world.record);
});
