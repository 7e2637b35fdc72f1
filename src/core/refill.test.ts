import { expect, it } from 'vitest';
import { changeRefillRule, type RefillRule, refill, spend, timeToNext } from './refill';

const start = 1_700_000_000_000;
const rule: RefillRule = { cap: 3, period: 1000 };
const empty = { value: 0, since: start };

it.each([
  [{}, {}, 999, 0, 1],
  [{}, {}, 1000, 1, 1000],
  [{}, {}, 2500, 2, 500],
  [{}, {}, 9500, 3, 0],
  [{}, { gain: 2 }, 1500, 2, 500],
  [{}, { gain: 2 }, 2000, 3, 0],
  [{ value: 5 }, {}, 9500, 5, 0],
  [{ since: 0 }, {}, 9500, 0, 0],
  [{}, { period: 0 }, 9500, 0, 0],
  [{}, { cap: Number.POSITIVE_INFINITY }, 9500, 9, 500],
  [{}, {}, -200, 0, 1200],
])(
  '%j with %j has after %i ms the value %i, and the next one in %i ms',
  (state, change, later, value, next) => {
    const values = [{ ...empty, ...state }, { ...rule, ...change }, start + later] as const;
    expect([refill(...values).value, timeToNext(...values)]).toEqual([value, next]);
  },
);

it('starts a new period when spending from the cap, but not below it', () => {
  const full = spend(empty, rule, 1, start + 9500);
  expect([full.value, timeToNext(full, rule, start + 9500)]).toEqual([2, 1000]);
  const below = spend(empty, rule, 1, start + 1400);
  expect([below.value, timeToNext(below, rule, start + 1400)]).toEqual([0, 600]);
});

it('drops the time at the cap unless `keepsTime` is set', () => {
  const later = start + 5500;
  const valueWith = (more: Partial<RefillRule>) =>
    refill(refill(empty, { ...rule, ...more }, later), { ...rule, ...more, cap: 4 }, later).value;
  expect([valueWith({}), valueWith({ keepsTime: true })]).toEqual([3, 4]);
});

it('ends the current period as planned when the rule changes', () => {
  const [slow, fast] = [1_200_000, 600_000].map((period) => ({ cap: Infinity, period }));
  // Three were added, and a quarter of the fourth period has passed.
  const now = 1 + 3 * 1_200_000 + 300_000;
  const changed = changeRefillRule({ value: 0, since: 1 }, slow!, fast!, now);
  const at = (time: number) => refill(changed, fast!, time).value;
  expect([at(now), timeToNext(changed, fast!, now)]).toEqual([3, 900_000]);
  expect([899_999, 900_000, 1_499_999, 1_500_000].map((later) => at(now + later))).toEqual([3, 4, 4, 5]);
});
