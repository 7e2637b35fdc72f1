/*
 * Checks that refused hero requests leave the player unchanged, and that a failed study still uses
 * up its item. Each trial sends one request through `game.handle`, expects a certain refusal code
 * and compares snapshots from before and after. The setup gives every test a new player with a
 * court and money, so trials can alter the hero freely.
 */
import { beforeEach, expect, it } from 'vitest';
import { itemInfo } from '../../../src/game/items';
import type { Messages, RequestName } from '../../../src/net/protocol/messages';
import { gatherCourt } from '../../../test/court';
import type { GameServer } from '../../game';
import { openWorld } from '../../play';
import type { Player } from '../../player';
import { codes, Refusal } from '../../refusal';
import { tooManyMiracles } from '../court/miracles';
import { heroCodes } from './heroes';

const id = 900002;
let game: GameServer;
let player: Player;

beforeEach(() => {
  // The clock stands still and timers never fire, since `after` ignores its arguments and returns
  // a function that does nothing.
  game = openWorld({ now: () => Date.UTC(2026, 4, 12), after: () => () => {} }).game;
  player = game.world.newPlayer(1, 1);
  gatherCourt(player);
  player.give({ id: 'money', amount: 500_000 });
});

/**
 * A function, because `player` is replaced before each test and a stored hero would belong to an
 * earlier one.
 */
const hero = () => player.state.heroes.get(id)!;
/**
 * JSON writes a Map as `{}`, so the heroes and miracles are spread into arrays; otherwise changes
 * in them would go unnoticed.
 */
const everything = () => JSON.stringify([player.items, [...player.state.heroes], [...player.state.miracles]]);

interface Trial<N extends RequestName = RequestName> {
  what: string;
  request: N;
  values: Messages[N];
  code: number;
  given?: () => void;
}
/**
 * Returns its argument as it is. The call lets TypeScript infer the request name for each row and
 * check `values` against that request.
 */
const trial = <N extends RequestName>(all: Trial<N>): Trial<N> => all;
const levels = (up_lv: number, add_exp = 0, miracle_lv: number[] = []) => ({
  hero_id: id,
  up_lv,
  add_exp,
  miracle_lv,
});
const { notEnough, wrongAmount } = codes;

// The hero starts at level 25. Two miracles at 25 and 28 lead to 31, exactly the six levels asked
// for, so that trial passes the price check and fails only on the number of miracles.
it.each([
  trial({
    what: 'levels for a missing hero',
    request: 'C2S_HERO_LVUP_REQ',
    values: { ...levels(1), hero_id: 900099 },
    code: heroCodes.missing,
  }),
  trial({
    what: 'levels beyond the rank',
    request: 'C2S_HERO_LVUP_REQ',
    values: levels(76),
    code: heroCodes.atTop,
  }),
  trial({
    what: 'more levels than there is money for',
    request: 'C2S_HERO_LVUP_REQ',
    values: levels(60),
    code: notEnough,
  }),
  trial({
    what: 'a part payment that is worth a level',
    request: 'C2S_HERO_LVUP_REQ',
    values: levels(0, 9897),
    code: wrongAmount,
  }),
  trial({
    what: 'a payment that would return money',
    request: 'C2S_HERO_LVUP_REQ',
    values: levels(0, 10),
    code: wrongAmount,
    // With 500 already paid, a new part payment of 10 would cost 10 - 500 = -490.
    given: () => {
      hero().exp = 500;
    },
  }),
  trial({
    what: 'a miracle at a level that has not been reached',
    request: 'C2S_HERO_LVUP_REQ',
    values: levels(3, 0, [60]),
    code: wrongAmount,
  }),
  trial({
    what: 'a second miracle on the same day',
    request: 'C2S_HERO_LVUP_REQ',
    values: levels(6, 0, [25, 28]),
    code: tooManyMiracles,
  }),
  trial({
    what: 'a rank for a hero below his cap',
    request: 'C2S_HERO_PEERAGE_LVUP_REQ',
    values: { hero_id: id },
    code: wrongAmount,
  }),
  trial({
    what: 'a skill that costs more than the experience',
    request: 'C2S_HERO_SKILL_LVUP_REQ',
    values: { hero_id: id, skill_idx: 0, up_lv: 40 },
    code: notEnough,
  }),
  trial({
    what: 'a third skill',
    request: 'C2S_HERO_SKILL_LVUP_REQ',
    values: { hero_id: id, skill_idx: 2, up_lv: 1 },
    code: wrongAmount,
  }),
  trial({
    what: 'a book without its item',
    request: 'C2S_HERO_BOOK_LVUP_REQ',
    values: { hero_id: id, book_idx: 1, lvup_type: 2 },
    code: notEnough,
  }),
  trial({
    what: 'a book beyond the rank',
    request: 'C2S_HERO_BOOK_LVUP_REQ',
    values: { hero_id: id, book_idx: 0, lvup_type: 0 },
    code: heroCodes.atTop,
    // Puts the book at the limit of the hero's rank, which is checked before any payment.
    given: () => {
      hero().books[0]!.lv = 50;
    },
  }),
  trial({
    what: 'a halo of another hero',
    request: 'C2S_HERO_FETTER_LVUP_REQ',
    values: { hero_id: id, fetter_id: 100200, uplv: 1 },
    code: wrongAmount,
  }),
  trial({
    what: 'a locked halo',
    request: 'C2S_HERO_FETTER_LVUP_REQ',
    values: { hero_id: 900058, fetter_id: 101800, uplv: 1 },
    code: heroCodes.haloLocked,
    given: () => player.give(itemInfo(106098, 99)),
  }),
])('refuses $what and changes nothing', ({ request, values, code, given }) => {
  // Runs before the snapshot, so that its own changes don't count as effects of the request.
  given?.();
  const before = everything();
  expect(() => game.handle(player, request, values)).toThrow(new Refusal(code));
  expect(everything()).toBe(before);
});

it('takes the item even if the study fails', () => {
  // The draw is scaled to 10 000: 0.6 becomes 6000 and fails, 0.4 becomes 4000 and succeeds. Both
  // attempts use a scroll, but only the second raises the book from 1 to 2.
  player.world.random.next = () => 0.6;
  const study = { hero_id: id, book_idx: 1, lvup_type: 1 };
  const scrolls = player.count(106002);
  expect(game.handle(player, 'C2S_HERO_BOOK_LVUP_REQ', study)).toMatchObject({ succ: false });
  player.world.random.next = () => 0.4;
  expect(game.handle(player, 'C2S_HERO_BOOK_LVUP_REQ', study)).toMatchObject({ succ: true });
  expect([player.count(106002), hero().books[1]!.lv]).toEqual([scrolls - 2, 2]);
});
