import { afterEach, expect, it } from 'vitest';
import { Scope } from '../engine/scope';
import { time } from '../engine/time';
import './reminders';
import { GameData, resetServices } from './services';

afterEach(() => {
  resetServices(true);
  time.clear();
});

it('counts functions, lists and sums, each summand with its own parameters', () => {
  const { ReminderProxy: reminders } = GameData;
  reminders.registerCommand('WelfareVip', ({ vipLevel }) => vipLevel === 3);
  reminders.registerCommand('WelfareSignin', () => 1);
  reminders.registerCommand('Welfare', [
    { type: 'WelfareSignin' },
    { type: 'WelfareVip', params: { vipLevel: 2 } },
    { type: 'WelfareVip', params: { vipLevel: 3 } },
  ]);
  expect(reminders.getReminderCount('Welfare')).toBe(2);
  expect(reminders.getReminderCount(['Welfare', 'WelfareSignin', 'Shop'])).toBe(3);
});

it('calls watchers once, 0.5 s after the last change, also for sums', () => {
  const { ReminderProxy: reminders } = GameData;
  reminders.registerCommand('Welfare', [{ type: 'WelfareSignin' }]);
  const calls: string[] = [];
  const scope = new Scope();
  const gone = new Scope();
  reminders.registerReminder('Mail', (value) => calls.push(`mail ${value}`), scope);
  reminders.registerReminder('Mail', () => calls.push('gone'), gone);
  reminders.registerReminder(['Welfare', 'Shop'], (value) => calls.push(`welfare ${value}`), scope);
  gone.end();
  for (let change = 1; change <= 10; change++) {
    reminders.changeValue('Mail', change);
    time.step(0.03);
  }
  reminders.changeValue('WelfareSignin', 7);
  time.step(0.4);
  expect(calls).toEqual([]);
  time.step(0.2);
  expect(calls).toEqual(['mail 10', 'welfare undefined']);
  time.step(5);
  expect(calls).toHaveLength(2);
});

it('drops pending changes when the services are reset', () => {
  const calls: number[] = [];
  GameData.ReminderProxy.registerReminder('Mail', () => calls.push(1), new Scope());
  GameData.ReminderProxy.changeValue('Mail');
  resetServices();
  time.step(1);
  expect(calls).toEqual([]);
});
