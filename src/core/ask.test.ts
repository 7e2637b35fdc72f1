import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { time } from '../engine/time';
import { abandonRequests, ask, rejectOldest, resolveRequest } from './ask';
import { ports } from './ports';
import { waits } from './waits';

let calls: unknown[];
const log = (name: string) => (reply: unknown) => void calls.push([name, reply]);
const settle = () => new Promise(setImmediate);

beforeEach(() => {
  calls = [];
  vi.spyOn(ports, 'send').mockReturnValue(true);
  vi.spyOn(ports, 'handleRefusal').mockImplementation((code) => void calls.push(code));
  vi.spyOn(ports, 'toast').mockImplementation((phrase) => void calls.push(phrase));
});
afterEach(() => {
  abandonRequests();
  time.clear();
  vi.restoreAllMocks();
});

it('settles only the oldest request that an error without a name can belong to', async () => {
  void ask('C2S_HERO_LVUP_REQ', {}).then(log('levels'));
  void ask('C2S_ROLE_ITEMS', {}).then(log('items'));
  void ask('C2S_ROLE_ITEMS', {}).then(log('items again'));
  rejectOldest(3001, (reply) => reply === 'S2C_HERO_LVUP_RET');
  await settle();
  expect(calls).toEqual([3001, ['items', undefined]]);
  const items = { items: [] };
  resolveRequest('S2C_ROLE_ITEMS', items);
  resolveRequest('S2C_HERO_LVUP_RET', { code: 0 });
  await settle();
  expect(calls.slice(2)).toEqual([
    ['items again', items],
    ['levels', { code: 0 }],
  ]);
});

it.each([
  ['an accepted code', 3954, [['duel', { code: 3954 }]]],
  ['a refusal with a custom message', 3176, ['clanName_1', 'reload', ['duel', undefined]]],
  ['any other refusal', 1, [1, 'reload', ['duel', undefined]]],
])('handles %s', async (_, code, expected) => {
  void ask(
    'C2S_HERO_LVUP_REQ',
    {},
    {
      acceptedCodes: [3954],
      refusalPhrases: { 3176: 'clanName_1' },
      reload: () => void calls.push('reload'),
    },
  ).then(log('duel'));
  resolveRequest('S2C_HERO_LVUP_RET', { code });
  await settle();
  expect(calls).toEqual(expected);
});

it('hides the waiting indicator after a refusal, also with a custom message', () => {
  void ask('C2S_HERO_LVUP_REQ', {}, { refusalPhrases: { 3176: 'clanName_1' } });
  void ask('C2S_ROLE_ITEMS', {});
  resolveRequest('S2C_HERO_LVUP_RET', { code: 3176 });
  expect([calls, waits.isVisible, waits.isEmpty]).toEqual([['clanName_1'], false, false]);
});

it('ignores push messages, but accepts error replies without ids', async () => {
  void ask('C2S_HERO_LVUP_REQ', { hero_id: 7 }).then(log('levels'));
  resolveRequest('S2C_HERO_LVUP_RET', { code: 0, hero_id: 8 });
  await settle();
  expect(calls).toEqual([]);
  resolveRequest('S2C_HERO_LVUP_RET', { code: 3001, hero_id: 0 });
  await settle();
  expect(calls).toEqual([3001, ['levels', undefined]]);
});

it('shows the waiting indicator on demand, and hides it after a refusal', async () => {
  const items = ask('C2S_ROLE_ITEMS', {}, { isQuiet: true });
  expect([waits.isVisible, waits.isEmpty]).toEqual([false, false]);
  void waits.showUntil(items);
  expect(waits.isVisible).toBe(true);
  waits.hideIndicator();
  expect([waits.isVisible, waits.isEmpty]).toEqual([false, false]);
  resolveRequest('S2C_ROLE_ITEMS', { items: [] });
  await settle();
  expect(waits.isEmpty).toBe(true);
});
