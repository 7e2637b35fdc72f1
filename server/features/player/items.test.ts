import { beforeEach, expect, it } from 'vitest';
import { itemInfo } from '../../../src/game/items';
import type { GameServer } from '../../game';
import { openWorld } from '../../play';
import type { Player } from '../../player';
import { Refusal } from '../../refusal';
import { seasons } from './seasons';

const now = Date.UTC(2026, 4, 12);
const day = 86_400_000;
let game: GameServer;
let player: Player;

beforeEach(() => {
  game = openWorld({ now: () => now, after: () => () => {} }).game;
  player = game.world.newPlayer(1, 1);
});

const use = (item_id: number, item_num: number, ext1 = 0) => {
  player.give(itemInfo(item_id, item_num));
  return game.handle(player, 'C2S_USE_PROP', { item_id, item_num, ext1 });
};

it('extends a title by six times the days for six boxes', () => {
  use(106137, 6);
  use(106137, 1);
  expect(player.person.titles.get(103023)).toBe(now + 7 * 30 * day);
});

it("accepts only figures of the card's own group", () => {
  expect(() => use(106029, 1, 3001)).toThrow(Refusal);
  use(106029, 1, 2009);
  expect(player.person.memberId).toBe(2009);
});

it('composes seasonal items only during their season', () => {
  player.give(itemInfo(106042, 5), itemInfo(106044, 1));
  const compose = () => game.handle(player, 'C2S_COMPOSE', { id: 106022, num: 1 });
  expect(compose).toThrow(Refusal);
  const { isOpen } = seasons;
  seasons.isOpen = (activities) => activities.includes(61002);
  compose();
  seasons.isOpen = isOpen;
  expect(player.count(106022)).toBe(1);
});
