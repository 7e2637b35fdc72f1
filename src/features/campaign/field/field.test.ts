/*
 * Simulates whole battles, crowds and path searches in steps of a sixtieth of a second, without a
 * screen, and compares the end state with what the rules have decided. For a battle, `fight` fixes
 * the outcome first, both armies are mustered, and `begin` hands the outcome over before the first
 * `step`. The later tests check the mustering, the crowd and the path search on their own.
 * Expected values are exact where the code is deterministic; measured positions and shares of
 * soldiers get a small tolerance.
 */
import { expect, it, test } from 'vitest';
import { fight } from '../rules';
import { Battle } from './battle';
import { Crowd } from './crowd';
import { type Fighter, isDown } from './fighter';
import { musterFoes, musterOurs } from './formation';
import { type Cell, findPath } from './paths';

const frame = 1 / 60;
const soldiersIn = (fighters: readonly Fighter[]) =>
  fighters.reduce((sum, { soldiers }) => sum + soldiers, 0);

/**
 * Gives 2 × 3 × 2 × 4 = 48 battles. The odds 0.97 and 1.03 lie just on either side of a tie, where
 * a narrow result must still be shown correctly.
 */
const fights = [false, true].flatMap((usesPaths) =>
  [8, 20, 60].flatMap((ours) =>
    [8, 60].flatMap((foes) => [0.2, 0.97, 1.03, 5].map((odds) => ({ usesPaths, ours, foes, odds }))),
  ),
);
test.each(fights)(
  '$ours against $foes, odds $odds, by paths: $usesPaths',
  ({ usesPaths, ours, foes, odds }) => {
    // Half a unit below a full number makes `muster` show exactly `seen` fighters: 8 gives
    // 750,000, so seven posts take 100,000 each and the eighth takes the last 50,000. Even 60
    // gives only 5,950,000, below the 6,000,000 at which our higher ranks begin.
    const [us, them] = [ours, foes].map((seen) => seen * 100_000 - 50_000) as [number, number];
    // The force cancels the difference in numbers, so our damage is about `odds` times the foes'
    // soldiers: we win above 1 and lose below it.
    const outcome = fight(
      { soldiers: us, force: 10 ** 6 * ((odds * them) / us) },
      { soldiers: them, force: 10 ** 6 },
    );
    const battle = new Battle(musterOurs(us), musterFoes(them, 1), usesPaths);
    battle.begin(outcome);
    expect([battle.ours.all.length, battle.foes.all.length]).toEqual([ours, foes]);

    let passed = 0;
    let contact = 0;
    battle.onFirstBlow = () => {
      contact = passed;
    };
    // The limit of 30 simulated seconds lets a battle that never ends fail the check below instead
    // of hanging the test. Without a first blow, `contact` stays 0 and fails too.
    for (; !battle.isOver && passed < 30; passed += frame) battle.step(frame);
    expect(contact).toBeGreaterThan(3);
    expect(contact).toBeLessThan(5);
    expect(passed).toBeLessThan(18);

    const [winners, losers] = outcome.hasWon ? [battle.ours, battle.foes] : [battle.foes, battle.ours];
    expect(losers.all.every(isDown)).toBe(true);
    expect(winners.all.some((fighter) => !isDown(fighter))).toBe(true);
    const before = outcome.hasWon ? us : them;
    expect(soldiersIn(winners.all)).toBeGreaterThanOrEqual(before - winners.loss - 1);
  },
);

it('counts a tie as a victory, even if nobody is left', () => {
  const equal = { soldiers: 800, force: 100 };
  const outcome = fight(equal, equal);
  expect(outcome).toEqual({ hasWon: true, ourLoss: 800, foeLoss: 800 });
  const battle = new Battle(musterOurs(800), musterFoes(800, 1));
  battle.begin(outcome);
  while (!battle.isOver) battle.step(frame);
  // Collected before `end`, so that the check afterwards shows that nobody who fell gets up again
  // to cheer.
  const fallen = battle.fighters.filter(isDown);
  battle.end(true);
  expect(fallen.every(isDown)).toBe(true);
  expect(battle.foes.all.every(isDown)).toBe(true);
});

it('ends with the decided result when it is skipped', () => {
  const battle = new Battle(musterOurs(800), musterFoes(800, 1));
  battle.end(true);
  battle.begin({ ourLoss: 1, foeLoss: 800 });
  // 300 steps are five seconds, during which the late `begin` must not restart the fight.
  for (let steps = 0; steps < 300; steps++) battle.step(frame);
  expect(new Set(battle.ours.all.map(({ action }) => action))).toEqual(new Set(['cheer']));
  expect(battle.foes.all.every(isDown)).toBe(true);
});

// A post takes a higher rank while the soldiers left could fill all 60 posts with the next lower
// one. With 10,000,000, five posts take 1,000,000 each until 5,000,000 are left, which is below 60
// × 100,000; the other 50 posts take 100,000 each. The 800 soldiers still fill two rows of four.
test.each([
  [800, [[10, 8]]],
  [250_000, [[10, 8]]],
  [1_000_000, [[10, 10]]],
  [
    6_000_000,
    [
      [8, 1],
      [10, 50],
    ],
  ],
  [
    10_000_000,
    [
      [8, 5],
      [10, 50],
    ],
  ],
  [
    60_000_000,
    [
      [9, 1],
      [8, 45],
      [10, 14],
    ],
  ],
])('musters %i soldiers as %j', (soldiers, expected) => {
  const troops = musterOurs(soldiers);
  const skins = [...new Set(troops.map(({ skin }) => skin))];
  expect(skins.map((skin) => [skin, troops.filter((troop) => troop.skin === skin).length])).toEqual(expected);
  expect(troops.reduce((sum, troop) => sum + troop.soldiers, 0)).toBeCloseTo(soldiers);
});

// Both start on the same line, so they must step aside. Two radii of 12 make 24 the closest
// distance allowed, and the last check rules out that they just stop in front of each other.
it('lets two walkers pass each other without touching', () => {
  const crowd = new Crowd();
  const [one, other] = [-60, 60].map((x) => crowd.add({ x, y: 0 }, { radius: 12, topSpeed: 50 }));
  one!.wishX = 50;
  other!.wishX = -50;
  let nearest = Number.POSITIVE_INFINITY;
  for (let passed = 0; passed < 6; passed += frame) {
    crowd.step(frame);
    nearest = Math.min(nearest, Math.hypot(one!.x - other!.x, one!.y - other!.y));
  }
  expect(nearest).toBeGreaterThanOrEqual(24 - 0.01);
  expect(one!.x).toBeGreaterThan(other!.x);
});

it('keeps a pushing crowd between its walls', () => {
  const crowd = new Crowd();
  for (const side of [-1, 1]) {
    const corners = [
      [100, -300],
      [100, 300],
      [150, 300],
      [150, -300],
    ] as const;
    crowd.addWall(corners.map(([x, y]) => ({ x: side * x, y })));
  }
  // Rows of eight, 20 apart, start without overlapping. Neighbors push in opposite directions, and
  // a radius of 10 keeps centers within 90 of the middle when the walls begin at 100.
  for (let at = 0; at < 40; at++) {
    const walker = crowd.add({ x: ((at % 8) - 3.5) * 20, y: at * 4 }, { radius: 10, topSpeed: 50 });
    walker.wishX = at % 2 ? 400 : -400;
  }
  for (let passed = 0; passed < 10; passed += frame) crowd.step(frame);
  expect(Math.max(...crowd.walkers.map(({ x }) => Math.abs(x)))).toBeLessThanOrEqual(90.01);
});

const open = Array.from({ length: 10 }, () => Array.from({ length: 10 }, () => true));
const without = (...blocked: Cell[]) =>
  open.map((row, y) => row.map((_, x) => !blocked.some(([bx, by]) => bx === x && by === y)));
// Among equally short ways the order of the search decides, so these cases also pin down that
// order. From 0,0 to 6,3 each shortest way costs 3 × 10 + 3 × 14 = 72, and the one with the
// straight steps first is expected.
test.each<[string, Cell, Cell, boolean[][], Cell[]]>([
  ['next to each other', [3, 3], [4, 4], open, [[3, 3]]],
  ['two steps', [3, 3], [5, 3], open, [[4, 3]]],
  [
    'to a distant goal',
    [0, 0],
    [6, 3],
    open,
    [
      [1, 0],
      [2, 0],
      [3, 0],
      [4, 1],
      [5, 2],
    ],
  ],
  [
    'back to the start',
    [6, 3],
    [0, 0],
    open,
    [
      [5, 2],
      [4, 1],
      [3, 0],
      [2, 0],
      [1, 0],
    ],
  ],
  [
    'around a closed corner',
    [1, 1],
    [2, 2],
    without([2, 1], [1, 2]),
    [
      [0, 2],
      [1, 3],
    ],
  ],
  ['past an open corner', [1, 1], [2, 2], without([2, 1]), [[1, 1]]],
  ['to its own start', [3, 3], [3, 3], open, [[2, 3]]],
  ['walled in', [0, 0], [6, 3], without([1, 0], [0, 1], [1, 1]), []],
  ['to a blocked goal', [3, 3], [5, 3], without([5, 3]), [[4, 3]]],
  ['out of the grid', [8, 3], [10, 3], open, [[9, 3]]],
])('finds a path: %s', (_, start, goal, grid, way) => {
  expect(findPath(start, goal, grid)).toEqual(way);
});
