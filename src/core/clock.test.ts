import { afterEach, beforeEach, expect, it } from 'vitest';
import { Scope } from '../engine/scope';
import { time } from '../engine/time';
import { clock, formatDuration } from './clock';
import { hub } from './hub';

const second = 1000;
const minute = 60 * second;
const hour = 60 * minute;
/** Friday, 21:00 in the server's time zone (UTC+5:30). */
const evening = Date.UTC(2024, 2, 1, 15, 30);

let scope: Scope;
let calls: string[];
const log = (text: string) => () => void calls.push(text);

beforeEach(() => {
  scope = new Scope();
  calls = [];
  // The device's clock is 3 days slow.
  time.setWall(evening - 72 * hour);
  hub.on('NEW_DAY_COME', () => calls.push(clock.formatDate(0, 'DD HH:mm')), scope);
});
afterEach(() => {
  scope.end();
  clock.reset();
  time.clear();
});

const login = () => {
  clock.set(evening, 5.5);
  clock.enterGame();
};

it("shows the server's time in its time zone", () => {
  expect(clock.formatDate()).toBe('2024-02-27 23:30:00 000');
  login();
  expect(clock.formatDate()).toBe('2024-03-01 21:00:00 000');
  expect(clock.formatDate(evening + 5 * hour, 'MM.DD HH:mm')).toBe('03.02 02:00');
  expect(clock.todayTime()).toBe(21 * hour);
  expect(clock.weekday()).toBe(5);
  expect(clock.deltaDay(evening + 4 * hour, evening)).toBe(1);
  expect(clock.deltaDay(evening, evening + 4 * hour)).toBe(-1);
  expect(clock.deltaDay(evening + 2 * hour, 0)).toBe(0);
});

it('sends NEW_DAY_COME once, when it is past midnight on the server too', () => {
  login();
  time.step(3 * 3600 + 1);
  expect(calls).toEqual([]);
  time.step(1);
  time.step(3600);
  expect(calls).toEqual(['02 00:00']);
});

it('sends NEW_DAY_COME at once when the server confirms the new day', () => {
  login();
  time.step(3 * 3600 - 1);
  clock.set(evening + 3 * hour, 5.5);
  time.step(3600);
  expect(calls).toEqual(['02 00:00']);
});

it('sends a midnight that was missed while disconnected once, on reentry', () => {
  login();
  hub.send('ConnectClosed');
  time.step(4 * 3600);
  clock.set(evening + 4 * hour, 5.5);
  expect(calls).toEqual([]);
  clock.enterGame();
  time.step(3600);
  expect(calls).toEqual(['02 01:00']);
});

it('detects a day change after the device has slept', () => {
  login();
  time.setWall(time.wall + 30 * hour);
  time.step(5);
  expect(calls).toEqual(['03 03:00']);
});

it('starts a new login without a day change', () => {
  login();
  clock.reset();
  clock.set(evening + 48 * hour, 5.5);
  clock.enterGame();
  expect(calls).toEqual([]);
});

it('fires an alarm once, also after a reconnect', () => {
  clock.at(22 * hour + 1, 'shop', log('early'), scope);
  login();
  clock.at(22 * hour + 1, 'shop', log('shop'), scope);
  clock.at(22 * hour + 1, 'shop', log('of another owner'), new Scope());
  clock.at(20 * hour, 'passed', log('tomorrow'), scope);
  time.step(1800);
  clock.set(evening + 30 * minute, 5.5);
  time.step(1801);
  expect(calls).toEqual([]);
  time.step(1);
  expect(calls).toEqual(['shop', 'of another owner']);
  time.step(22 * 3600);
  expect(calls).toEqual(['shop', 'of another owner', '02 00:00', 'tomorrow']);
});

it("moves alarms to the server's time zone at login", () => {
  clock.at(22 * hour, 'raid', log('raid'), scope);
  login();
  time.step(3601);
  expect(calls).toEqual([]);
  time.step(1);
  expect(calls).toEqual(['raid']);
});

it('fires daily alarms until their scope ends', () => {
  login();
  const owner = new Scope();
  clock.daily(22 * hour, 'raid', log('raid'), owner);
  for (let day = 0; day < 3; day++) time.step(24 * 3600);
  expect(calls.filter((each) => each === 'raid')).toHaveLength(3);
  owner.end();
  time.step(24 * 3600);
  expect(calls.filter((each) => each === 'raid')).toHaveLength(3);
});

it.each([
  [3_725_999, 'HH:mm:ss', '01:02:05'],
  [3_725_000, 'h:mm:ss', '1:02:05'],
  [360_000_000, 'HH', '100'],
  [-5000, 'mm:ss', '00:00'],
])('formats %i ms with %s as %s', (span, pattern, text) => {
  expect(formatDuration(span, pattern)).toBe(text);
});
