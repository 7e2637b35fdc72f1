/*
 * Tests the visits through client requests in a new world for each test, with a clock that stands
 * still. One table of cases checks that a refused request leaves items and visit state untouched.
 * The other tests repeat visits many times to see which events the random draw can bring.
 */
import { beforeEach, expect, it, test } from 'vitest';
import type { Messages, RequestName } from '../../../src/net/protocol/messages';
import type { GameServer } from '../../game';
import { openWorld } from '../../play';
import type { Player } from '../../player';
import { codes, Refusal } from '../../refusal';
import { raiseVip } from '../vip/vip';

let game: GameServer;
let player: Player;

beforeEach(() => {
  game = openWorld({ now: () => Date.UTC(2026, 4, 12), after: () => () => {} }).game;
  player = game.world.newPlayer(1, 1);
});

const ask = (name: RequestName, values: object = {}) => game.handle(player, name, values);
/**
 * The hearts are spread separately, because JSON turns a `Map` into an empty object.
 */
const everything = () => JSON.stringify([player.items, player.state.visits, [...player.state.visits.hearts]]);
const have = (luck: number, stamina = 50) => {
  const { visits } = player.state;
  visits.luck = { value: luck, since: 0 };
  visits.stamina = { ...visits.stamina, value: stamina };
};

// Each row holds a title, the request, its values, the expected code and an optional preparation.
// Without a preparation the player is as new, apart from the money.
test.each<[string, RequestName, object, number, (() => void)?]>([
  ['a visit without stamina', 'C2S_FIND_DISCOVERY_REQ', {}, codes.notEnough, () => have(90, 0)],
  ['a visit without luck', 'C2S_FIND_DISCOVERY_REQ', {}, codes.notEnough, () => have(1)],
  ['all visits at once below the VIP level', 'C2S_FIND_DISCOVERY_ONEKEY_REQ', {}, codes.wrongAmount],
  [
    'all visits at once with just enough luck',
    'C2S_FIND_DISCOVERY_ONEKEY_REQ',
    {},
    codes.notEnough,
    () => {
      raiseVip(player, { level: 2 });
      // The visits together must cost less than the luck at hand, so an amount that is just enough
      // is refused as well.
      have(10, 3);
    },
  ],
  [
    'luck without an offering',
    'C2S_FIND_FATE_RECOVER_REQ',
    { fate_type: 1 },
    codes.wrongAmount,
    () => have(10),
  ],
  ['more luck than money can buy', 'C2S_FIND_FATE_RECOVER_REQ', { fate_type: 2 }, codes.wrongAmount],
  [
    'luck that costs too much',
    'C2S_FIND_FATE_RECOVER_REQ',
    { fate_type: 4 },
    codes.notEnough,
    () => have(99),
  ],
])('refuses %s and changes nothing', (_, request, values, code, given) => {
  // Takes all the money, so that no offering can be paid for.
  player.pay({ id: 'emoney', amount: player.count('emoney') });
  // Comes before the snapshot, so that the preparation itself does not count as a change.
  given?.();
  const before = everything();
  expect(() => ask(request, values)).toThrow(new Refusal(code));
  expect(everything()).toBe(before);
});

it("picks events by luck: no losses above 90, and none beyond the player's amount", () => {
  const events = new Set<number>();
  for (let n = 0; n < 600; n++) {
    // Sets both values anew, as each visit uses them up. Even rounds run with little luck, where
    // losses test that no amount falls below 0; odd rounds run with full luck.
    have(n % 2 ? 100 : 10);
    const { event_id, role_id } = ask('C2S_FIND_DISCOVERY_REQ') as Messages['S2C_FIND_DISCOVERY_RET'];
    expect(role_id).toBeGreaterThan(0);
    if (n % 2) events.add(event_id);
    expect(
      Math.min(player.count('money'), player.count('rice'), player.count('soldier')),
    ).toBeGreaterThanOrEqual(0);
  }
  // The plain sort compares text, which is fine for ids of equal length.
  expect([...events].sort()).toEqual([10001, 10002, 10003, 20001]);
  expect(player.state.beauties.size).toBeGreaterThan(3);
});

it("brings a gain or a beauty on each of a player's first three visits", () => {
  for (let n = 0; n < 100; n++) {
    // Forgets the earlier visits, so that the next three count as the first ones again.
    player.state.quests.ever.delete('visits');
    for (let visit = 0; visit < 3; visit++) {
      have(90);
      const { event_id } = ask('C2S_FIND_DISCOVERY_REQ') as Messages['S2C_FIND_DISCOVERY_RET'];
      expect([10001, 10002, 10003, 20001]).toContain(event_id);
    }
  }
});
