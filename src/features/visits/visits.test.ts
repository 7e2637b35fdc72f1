/*
 * Runs the visits feature against a test world in which the client's proxies and screens talk to a
 * simulated server. Before each test the world is entered afresh with a player who has one beauty,
 * and two spies record toasts and visit requests. The first tests call the rules directly. The
 * later ones drive FindProxy or the screens, and must step the world because replies arrive only
 * as its time passes. The last one acts at random under faults and then compares client and
 * server.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { command } from '../../../server/console';
import { grantBeauty } from '../../../server/features/beauties/beauties';
import { raiseVip } from '../../../server/features/vip/vip';
import { Random } from '../../../server/random';
import { TestWorld } from '../../../test/world';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { MemoryStore, storage } from '../../core/storage';
import { itemInfo } from '../../game/items';
import type { Messages } from '../../net/protocol/messages';
import { screens } from '../../ui/screens';
import { meetingOf, outcomeOf } from './meetings';
import { offeringOf, opinionAt, planOfferings } from './rules';
import { OfferingType, people } from './tables';

/**
 * Granted to the player before each test. The stranger below is granted only in the middle of the
 * dialog test.
 */
const owned = 910005;
const stranger = 910006;
/** The `role_id` of the same two beauties. */
const friend = 2005;
const unknown = 2006;

let world: TestWorld;
let toasts: string[];
/**
 * Visit requests in the order of sending, such as 'FATE_RECOVER_REQ 3'. A test may assign a new
 * array at any time, since the spy reads the variable at each call.
 */
let sent: string[];

beforeEach(async () => {
  // Replaced before the world is entered, so that nothing saved by one test reaches the next.
  storage.store = new MemoryStore();
  world = await TestWorld.enter({
    player(player) {
      Object.assign(player.person, { lv: 5, vip: 4, memberId: 1001 });
      grantBeauty(player, owned);
      player.give(
        itemInfo('emoney', 1e6),
        itemInfo('rice', 1e6),
        itemInfo('money', 1e6),
        itemInfo(106016, 20),
      );
    },
  });
  toasts = [];
  vi.spyOn(ports, 'toast').mockImplementation((phrase) => void toasts.push(phrase));
  // Taken before the spy is installed. Calling ports.send inside the mock would call the mock
  // again without end.
  const { send } = ports;
  sent = [];
  vi.spyOn(ports, 'send').mockImplementation((name, values) => {
    // The prefix has nine characters, so slice(9) leaves the rest of the name, and the request's
    // values follow it.
    if (name.startsWith('C2S_FIND_')) sent.push([name.slice(9), ...Object.values(values)].join(' '));
    return send(name, values);
  });
});
afterEach(() => {
  // Without this the next beforeEach would take the spied send for the real one.
  vi.restoreAllMocks();
  world.end();
});

/** Sets the state of the player's visits on the server. */
function set(values: { luck?: number; stamina?: number }): Promise<void> {
  // Changes only the values given, directly on the server. The client learns of them through
  // requestInfos, so callers must await the step in which the reply arrives.
  const { visits } = world.player.state;
  const { now } = world.server.world;
  if (values.luck !== undefined) visits.luck = { value: values.luck, since: now };
  if (values.stamina !== undefined) visits.stamina = { value: values.stamina, since: now, cap: 7 };
  GameData.FindProxy.requestInfos();
  return world.step(0.2);
}

/**
 * A successful reply with defaults for what a test leaves out. The default role_id of 0 names
 * nobody, which the test of picked people relies on.
 */
const reply = (values: Partial<Messages['S2C_FIND_DISCOVERY_RET']>) => ({
  ...{ code: 0, event_id: 20001, crit: 1, reward_count: 0, fate: 0, role_id: 0 },
  ...values,
});

// The sign comes from the event, not from the amount: event 10004 turns a reward_count of 40 into
// -40. The same crit of 2 gives intimacy with a beauty of the player, but a line of opinion for
// one still to be won.
it.each([
  ['a gain', { event_id: 10001, role_id: 1002, reward_count: 300 }, 'Silver+300'],
  ['a loss by the same person', { event_id: 10004, role_id: 1002, reward_count: 40 }, 'Silver-40'],
  ['nobody at home', { event_id: 10007, role_id: 1016 }, ''],
  ['a beauty of the player', { role_id: friend, crit: 2 }, 'Intimacy +2'],
  ['a new beauty', { role_id: unknown, crit: 2 }, 'At this hour she has begun to look down the street.'],
])('describes the result of a visit: %s', (_, values, text) => {
  expect(outcomeOf(meetingOf(reply(values), new Map())!)).toBe(text);
});

it('skips unknown events, and picks a person if the server has named none', () => {
  expect(meetingOf(reply({ event_id: 99 }), new Map())).toBeUndefined();
  expect(meetingOf(reply({ role_id: 99 }), new Map())).toBeUndefined();
  // Who is picked is left open; it just must not be a beauty. A person missing from the table
  // fails too, since undefined is not false.
  expect(people.get(meetingOf(reply({ event_id: 10002 }), new Map())!.person)?.isBeauty).toBe(false);
});

it('looks up the price of luck and the opinion by hearts', () => {
  // A luck of 60 still has the lowest of these prices and 61 the next, so the upper bound belongs
  // to the cheaper range.
  const gems = [60, 61, 99, 100].map((luck) => offeringOf(OfferingType.Gems, luck).initial_cost);
  expect(gems).toEqual([3000, 9000, 15_000, 15_000]);
  // A third of 200 is about 66.7, so the line changes between 66 and 67. The last line is reached
  // at exactly 200, and beyond it there is none.
  expect([0, 66, 67, 200, 210].map((hearts) => opinionAt(hearts, 200))).toEqual([
    ...['She remembers your face. The name will come.', 'She remembers your face. The name will come.'],
    ...['At this hour she has begun to look down the street.'],
    ...['Her bags are packed. They have been since last month.', undefined],
  ]);
});

it('plans offerings by their rising price, rice before money', () => {
  // An offering costs 20,000 times the number already made plus one. Rice pays 40,000 and 60,000
  // and is used up, then money pays 80,000. The 10,000 left cannot pay the next 100,000, so luck
  // stops at 56, two for each offering, short of the limit of 60.
  const means = { luck: 50, made: 1, rice: 100_000, money: 90_000 };
  const plan = planOfferings(means, 60, { rice: true, money: true });
  expect([plan.rice, plan.money, plan.left]).toEqual([2, 1, { luck: 56, made: 4, rice: 0, money: 10_000 }]);
});

it('maintains the luck with rice and money, one request per offering', async () => {
  const { FindProxy } = GameData;
  await set({ luck: 57 });
  FindProxy.autoRice = true;
  FindProxy.autoLimit = 60;
  // Drops the request that the setup has sent.
  sent = [];
  // Not awaited, because the visit waits for replies that come only with the step below.
  void FindProxy.visit();
  await world.step(2);
  // Luck goes from 57 to 59 and 61, which passes the limit of 60. The visit costs 2, and one more
  // offering brings 59 back to 61.
  expect(sent).toEqual([
    'FATE_RECOVER_REQ 3',
    'FATE_RECOVER_REQ 3',
    'DISCOVERY_REQ',
    'FATE_RECOVER_REQ 3',
    'REQ',
  ]);
  expect(FindProxy.luck).toBe(61);
});

it.each([
  ['without rice to restore the luck', { luck: 50 }, 'find_3', true],
  ['without luck', { luck: 1 }, 'find_27', false],
  ['without stamina', { stamina: 0 }, 'find_28', false],
  ['without stamina, despite rice for luck', { stamina: 0, luck: 57 }, 'find_28', true],
])('refuses a visit %s', async (_, values, phrase, isAuto) => {
  const { FindProxy } = GameData;
  // 120,000 rice pays for exactly three offerings: 20,000 + 40,000 + 60,000. From a luck of 50
  // they reach only 56 of 60. From 57 two would do, but the lack of stamina must be noticed before
  // any rice is spent.
  if (isAuto) GameData.ItemProxy.setItem('rice', 3 * 20_000 * 2);
  await set(values);
  FindProxy.autoRice = isAuto;
  FindProxy.autoLimit = 60;
  sent = [];
  // Can be awaited without a step, since a refusal needs no reply.
  await FindProxy.visit();
  expect([toasts, sent]).toEqual([[phrase], []]);
});

it('needs more luck for all visits at once than they cost', async () => {
  const { FindProxy } = GameData;
  FindProxy.isQuick = true;
  // Five visits cost 10 luck, 2 each. Exactly 10 is refused, while 11 is enough and leaves 1.
  await set({ luck: 10, stamina: 5 });
  await FindProxy.visit();
  expect(toasts).toEqual(['find_30']);
  await set({ luck: 11 });
  const meetings = FindProxy.visit();
  await world.step(0.5);
  expect([(await meetings)?.length, FindProxy.stamina.value, FindProxy.luck]).toEqual([5, 0, 1]);
});

it('shows fifteen results, then each new beauty, and introduces those won', async () => {
  await screens.open('UI_Find');
  // Sixteen replies, of which the last has failed, so fifteen count. Hearts add up per beauty at
  // 10 for each crit: 30 and 60 for the first new one, 10 for the second.
  const results = [
    ...Array.from({ length: 6 }, () => reply({ event_id: 10001, role_id: 1002, reward_count: 5 })),
    ...Array.from({ length: 6 }, () => reply({ role_id: friend })),
    ...[reply({ role_id: unknown, crit: 3 }), reply({ role_id: unknown, crit: 3 })],
    reply({ role_id: 2007 }),
    reply({ code: 2002, role_id: 2008 }),
  ];
  const { handle } = world.server;
  // Replaces only the answer to the quick visit. Other requests still reach the server, which
  // needs itself as `this`.
  vi.spyOn(world.server, 'handle').mockImplementation((player, name, request) =>
    name === 'C2S_FIND_DISCOVERY_ONEKEY_REQ'
      ? { arr_ret: results }
      : handle.call(world.server, player, name, request),
  );
  GameData.FindProxy.isQuick = true;
  (screens.get('UI_Find') as unknown as { visit(): void }).visit();
  await world.step(1);
  expect(world.texts.filter((text) => text.includes('Silver+5')).length).toBeGreaterThan(3);
  await world.step(6);
  expect(screens.get('UI_FindEvent')?.params).toMatchObject({
    events: [{ hearts: 30 }, { hearts: 60 }, { hearts: 10 }],
  });
  // She is still introduced if her data arrives before the dialog has closed.
  grantBeauty(world.player, stranger);
  GameData.BeautyProxy.requestInfos();
  await world.step(3);
  // One tap for each of the three events. The unlock dialog must stay closed until the last of
  // them is dismissed.
  for (let met = 0; met < 3; met++) {
    expect(screens.isOpen('UI_BeautyUnlock')).toBe(false);
    await world.tap(screens.get('UI_FindEvent')!.wrapper);
    await world.step(3);
  }
  expect([screens.isOpen('UI_FindEvent'), screens.get('UI_BeautyUnlock')?.params]).toEqual([
    false,
    { id: stranger, isFrist: false },
  ]);
});

it('scrolls each house to the center, including the first and the last', async () => {
  const { ui } = (await screens.open('UI_Find')) as unknown as {
    ui: { node_city: import('./Street').Street };
  };
  for (const house of ui.node_city.houses) {
    ui.node_city.goTo(house.id, 0.8);
    // Lets the scrolling end before the house is measured against the center at 360.
    await world.step(1);
    const { x, width } = house.worldBox;
    expect(Math.abs(x + width / 2 - 360), house.name).toBeLessThan(2);
  }
});

it('agrees with the server after visits and offerings, despite faults', async () => {
  // A fixed seed repeats the same run, so a failure can be reproduced.
  const random = new Random(3);
  // Opens no screens, but confirms the item dialog at once so that an act waiting for it can go
  // on.
  vi.spyOn(ports, 'open').mockImplementation((screen, ...[params]) => {
    if (screen === 'UI_UseItem') (params as unknown as { onConfirm(): void }).onConfirm();
  });
  const { FindProxy, BeautyProxy, UserProxy } = GameData;
  // Visiting is listed twice to make it twice as likely as each other act.
  const acts = [
    () => void FindProxy.visit(),
    () => void FindProxy.visit(),
    () => FindProxy.offer(random.pick([OfferingType.Money, OfferingType.Rice, OfferingType.Gems])),
    () => void FindProxy.requestRecoverStamina(),
    () => {
      FindProxy.isQuick = !FindProxy.isQuick;
      FindProxy.autoMoney = random.next() < 0.3;
      FindProxy.autoLimit = random.int(1, 90);
    },
    () => raiseVip(world.player, { level: world.player.person.vip + 1 }),
  ];
  const requests = ['DISCOVERY', 'DISCOVERY_ONEKEY', 'FATE_RECOVER', 'ENERGY_RECOVER'];
  const { faults } = world.server;
  const request = () => `C2S_FIND_${random.pick(requests)}_REQ`;
  const failures = [
    () => faults.refuse(request(), 2002),
    () => faults.late(request(), 2),
    () => faults.never(request()),
    () => FindProxy.requestInfos(),
    () => world.server.drop(),
    () => void command(world.server, 'clock +40m'),
  ];
  // About 24 of the 200 rounds add a failure. A step of 0 makes acts overlap with requests that
  // are still open.
  for (let n = 0; n < 200; n++) {
    if (random.next() < 0.12) random.pick(failures)();
    random.pick(acts)();
    await world.step(random.pick([0, 0.05, 0.3, 1.2]));
  }
  // Leaves time for late replies, unanswered requests and the dropped connection to settle before
  // the comparison.
  await world.step(25);
  const { player } = world;
  const now = world.server.handle(player, 'C2S_FIND_REQ', {}) as Messages['S2C_FIND_RET'];
  const client = {
    stamina: FindProxy.stamina.value,
    luck: FindProxy.luck,
    hearts: [...FindProxy.hearts].filter(([, hearts]) => hearts > 0),
    intimacy: BeautyProxy.getTotalIntimacy(),
    purse: [UserProxy.userInfo.money, UserProxy.userInfo.rice, UserProxy.userInfo.emoney],
    price: FindProxy.priceOf(OfferingType.Money).amount,
  };
  expect(client).toEqual({
    stamina: now.energy,
    luck: now.fate,
    hearts: expect.arrayContaining([...player.state.visits.hearts]),
    intimacy: player.person.intimacy,
    purse: [player.count('money'), player.count('rice'), player.count('emoney')],
    price: 20_000 * (now.data!.help_count + 1),
  });
  // arrayContaining accepts anything when its list is empty, so the comparison of hearts means
  // something only if there are some.
  expect(player.state.visits.hearts.size).toBeGreaterThan(0);
});
