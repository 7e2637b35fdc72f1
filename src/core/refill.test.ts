import { expect, it } from 'vitest';
import { type Refill, refilled, spent, timeToFull, timeToNext } from './refill';

const start = 1_700_000_000_000;
const stamina: Refill = { value: 0, since: start, cap: 3, period: 1000 };

it.each([
  [{}, 999, 0, 1, 2001],
  [{}, 1000, 1, 1000, 2000],
  [{}, 2500, 2, 500, 500],
  [{}, 9500, 3, 0, 0],
  [{ gain: 2 }, 1500, 2, 500, 500],
  [{ gain: 2 }, 2000, 3, 0, 0],
  [{ value: 5 }, 9500, 5, 0, 0],
  [{ since: 0 }, 9500, 0, 0, 0],
  [{ period: 0 }, 9500, 0, 0, 0],
  [{ cap: Number.POSITIVE_INFINITY }, 9500, 9, 500, Number.POSITIVE_INFINITY],
  [{}, -200, 0, 1200, 3200],
])(
  'with %j, %i ms later, there are %i; the next comes in %i, the last in %i',
  (more, later, value, next, full) => {
    const state = { ...stamina, ...more };
    const now = start + later;
    expect([refilled(state, now).value, timeToNext(state, now), timeToFull(state, now)]).toEqual([
      value,
      next,
      full,
    ]);
  },
);

it('begins a new period when some is taken from the cap, and goes on with the running one below it', () => {
  const full = spent(stamina, 1, start + 9500);
  expect([full.value, timeToNext(full, start + 9500)]).toEqual([2, 1000]);
  const below = spent(stamina, 1, start + 1400);
  expect([below.value, timeToNext(below, start + 1400)]).toEqual([0, 600]);
});

it('loses the time at the cap unless told to keep it', () => {
  const later = start + 5500;
  expect(refilled({ ...refilled(stamina, later), cap: 4 }, later).value).toBe(3);
  expect(refilled({ ...refilled({ ...stamina, keepsTime: true }, later), cap: 4 }, later).value).toBe(4);
});
