/*
 * Sends requests through the game server for a player who owns two beauties, and checks the
 * replies and the state they leave behind. beforeEach builds a new world for each test, so changes
 * to the shared game and player don't leak from one test to the next. The table covers refusals,
 * which must leave the player's state as it was. The other tests cover children born after
 * greetings and the effect of beauties on heroes.
 */
import { beforeEach, expect, it, test, vi } from 'vitest';
import { itemInfo } from '../../../src/game/items';
import type { RequestName } from '../../../src/net/protocol/messages';
import type { GameServer } from '../../game';
import { openWorld } from '../../play';
import type { Player } from '../../player';
import { codes, Refusal } from '../../refusal';
import { addIntimacy, beautyCodes, grantBeauty } from './beauties';
import { births } from './greetings';

const id = 910001;
let game: GameServer;
let player: Player;

beforeEach(() => {
  // The clock stands still, so no stamina recovers during a test, and the stubbed timer never runs
  // its callback.
  game = openWorld({ now: () => Date.UTC(2026, 4, 12), after: () => () => {} }).game;
  player = game.world.newPlayer(1, 1);
  grantBeauty(player, id);
  grantBeauty(player, 910002);
});

/**
 * A function and not a constant, because the player is replaced before each test.
 */
const beauty = () => player.state.beauties.get(id)!;
const ask = (name: RequestName, values: object) => game.handle(player, name, values);
/**
 * The maps and the set are spread into arrays because JSON.stringify would turn them into empty
 * objects and hide changes.
 */
const everything = () => {
  const { beauties, powerGifts, greeting } = player.state;
  return JSON.stringify([player.items, [...beauties], [...powerGifts], greeting]);
};
/**
 * The intimacy goes through addIntimacy so that skills open as in play. The large exp keeps its
 * cost from being the reason for a refusal.
 */
const fond = () => {
  addIntimacy(player, beauty(), 250);
  Object.assign(beauty(), { exp: 1e9, charm: 700 });
};

// The columns are the name, the request, its values, the expected code and an optional step that
// prepares the player.
test.each<[string, RequestName, object, number, (() => void)?]>([
  ['greetings beyond the stamina', 'C2S_BEAUTY_RANDOM_GREETING', { times: 4 }, codes.notEnough],
  ['a negative number of greetings', 'C2S_BEAUTY_RANDOM_GREETING', { times: -1 }, codes.wrongAmount],
  ['quick greetings without the VIP level', 'C2S_BEAUTY_RANDOM_GREETING', { times: 2 }, codes.wrongAmount],
  [
    'greetings without a beauty at home',
    'C2S_BEAUTY_RANDOM_GREETING',
    { times: 1 },
    beautyCodes.missing,
    () => player.state.beauties.clear(),
  ],
  [
    'a chosen greeting without gems',
    'C2S_BEAUTY_EXACT_GREETING',
    { beauty_id: id },
    codes.notEnough,
    () => addIntimacy(player, beauty(), 300),
  ],
  ['greeting an unknown beauty', 'C2S_BEAUTY_EXACT_GREETING', { beauty_id: 910009 }, beautyCodes.missing],
  [
    'a present that the player lacks',
    'C2S_BEAUTY_AWARD',
    { beauty_id: id, item_id: 106014, item_num: 999 },
    codes.notEnough,
  ],
  ['money as a present', 'C2S_BEAUTY_AWARD', { beauty_id: id, item_id: 1, item_num: 1 }, codes.wrongAmount],
  [
    'half a present',
    'C2S_BEAUTY_AWARD',
    { beauty_id: id, item_id: 106008, item_num: 0.5 },
    codes.wrongAmount,
  ],
  ['a locked skill', 'C2S_BEAUTY_UPGRADE_SKILL', { beauty_id: id, skill_idx: 0 }, beautyCodes.skillClosed],
  ['a seventh skill', 'C2S_BEAUTY_UPGRADE_SKILL', { beauty_id: id, skill_idx: 6 }, codes.wrongAmount, fond],
  [
    'a skill at its highest level',
    'C2S_BEAUTY_UPGRADE_SKILL',
    { beauty_id: id, skill_idx: 1 },
    beautyCodes.skillAtTop,
    () => {
      fond();
      // Must follow fond, because addIntimacy replaces the whole array of levels.
      beauty().skill_lev[1] = 100;
    },
  ],
  [
    'a grade without the intimacy for it',
    'C2S_BEAUTY_SET_GRADE',
    { beauty_id: id, grade_id: 3 },
    beautyCodes.notWorthy,
    fond,
  ],
  [
    'a grade without a free place',
    'C2S_BEAUTY_SET_GRADE',
    { beauty_id: id, grade_id: 11 },
    beautyCodes.noSeat,
    () => {
      // High enough to pass isWorthy, so that the refusal comes from the lack of a place.
      Object.assign(beauty(), { favor: 20_000, charm: 30_000 });
      // One holder is enough to fill this grade.
      player.state.beauties.get(910002)!.grade = 11;
    },
  ],
  ['a power gift without the power', 'C2S_COMBAT_GIFT_GET_GIFT', { id: 4 }, codes.notEnough],
  [
    'a power gift twice',
    'C2S_COMBAT_GIFT_GET_GIFT',
    { id: 1 },
    codes.wrongAmount,
    () => void player.state.powerGifts.add(1),
  ],
])('refuses %s and changes nothing', (_, request, values, code, given) => {
  // Runs before the snapshot, so its own changes aren't taken for effects of the request.
  given?.();
  const before = everything();
  expect(() => ask(request, values)).toThrow(new Refusal(code));
  expect(everything()).toBe(before);
});

it('brings children by single greetings if there is room, but not by quick ones', () => {
  player.give(itemInfo('emoney', 1e7));
  // A draw of 0 is below any positive chance, so the outcome depends on the mocked births alone.
  player.world.random.next = () => 0;
  // Returning 0 plays the case without room: the draw succeeds, but no child is reported or
  // counted.
  const conceive = vi.spyOn(births, 'conceive').mockReturnValue(0);
  expect(ask('C2S_BEAUTY_EXACT_GREETING', { beauty_id: id })).toEqual({ child_id: 0 });
  // The id is derived from the mother, 910001 + 5 = 910006, so the reply also shows which beauty
  // was passed on.
  conceive.mockImplementation((_, mother) => mother.id + 5);
  expect(ask('C2S_BEAUTY_EXACT_GREETING', { beauty_id: id })).toEqual({ child_id: id + 5 });
  expect(ask('C2S_BEAUTY_RANDOM_GREETING', { times: 1, conception: true })).toMatchObject({
    child_id: id + 5,
  });
  expect(ask('C2S_BEAUTY_RANDOM_GREETING', { times: 1, conception: false })).toMatchObject({ child_id: 0 });
  // Only the two greetings that returned an id count, not the one without room or the one without
  // conception.
  expect(beauty().children_num).toBe(2);
});

it('gives bots beauties that strengthen their heroes', () => {
  const { world } = player;
  // At level 10 a beauty that was met adds 51 to 150 intimacy, so two of them are enough to exceed
  // 100.
  const others = [...world.people.values()].filter(({ lv }) => lv >= 10);
  expect(others.length).toBeGreaterThan(0);
  expect(others.every(({ intimacy }) => intimacy > 100)).toBe(true);
  const before = world.strengthOf(player.person).force;
  addIntimacy(player, beauty(), 10);
  // The 10 points of intimacy are worth 5 force each here.
  expect(world.strengthOf(player.person).force).toBe(before + 50);
});
