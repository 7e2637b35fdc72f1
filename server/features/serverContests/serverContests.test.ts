/*
 * Plays two contests between servers from the first score to the claim of rewards. Two players on
 * neighboring servers gain scores, the clock is moved past the end, and both the rankings and the
 * pushed messages are compared. Each contest has two rankings, chosen by a type: 0 lists players
 * and 1 lists servers, with a separate reward for each.
 */
import { beforeEach, expect, it } from 'vitest';
import type { RequestName } from '../../../src/net/protocol/messages';
import { measures } from '../../activities';
import { command } from '../../console';
import type { GameServer } from '../../game';
import { openWorld } from '../../play';
import type { Player } from '../../player';
import { Refusal } from '../../refusal';

const duel = 30_003;
const great = 40_003;
/**
 * In seconds, the unit that moveClock takes.
 */
const day = 86_400;
let game: GameServer;
/** From two neighboring servers. */
let players: Player[];
let pushed: [rid: number, name: string, values: object][];

beforeEach(() => {
  game = openWorld({ now: () => Date.UTC(2026, 4, 12, 4), after: () => () => {} }).game;
  pushed = [];
  players = [1, 2].map((server) => {
    const player = game.world.newPlayer(server, server);
    player.person.name = `Rival ${server}`;
    game.world.people.set(player.rid, player.person);
    // Records messages instead of sending them, so a test can see which player was told what.
    player.sendToClient = (name, values) => pushed.push([player.rid, name, values]);
    return player;
  });
  // Starts both contests through the console command, whatever their own schedule says.
  for (const id of [duel, great]) command(game, `event ${id}`);
});

const ask = (player: Player, name: RequestName, request: object) =>
  game.handle(player, name, request as never) as never;
const gain = (player: Player, amount: number) =>
  game.world.act(() => game.world.did(player, 'yamenScore', amount));
const ranking = (player: Player, id: number, rank_type: number, self_id: number) =>
  ask(player, 'C2S_MULTI_SERVER_ACTIVITY_RANK_REQ', {
    begin_idx: 0,
    count: 10,
    activity_id: id,
    rank_type,
    self_id,
  }) as { objs: { id: number; data: number[] }[]; self_rank: number };
const claim = (player: Player, id: number, type: number) =>
  ask(player, 'C2S_MULTI_SERVER_RANK_ACTIVITY_GET_REWARD', { id, type }) as { rank: number };

it('counts only scores of ticket holders, and reports the same winner to both servers', () => {
  const [one, two] = players as [Player, Player];
  const ticket = { id: measures.get(duel)!.ticket, amount: 1 };
  // Scored without a ticket, so these 500 are missing from the totals below.
  gain(one, 500);
  one.give(ticket);
  two.give(ticket);
  gain(one, 30);
  gain(two, 40);
  // Giving the ticket away stops the counting but keeps what was scored: 40 stays, and the 900 are
  // ignored.
  two.pay(ticket);
  gain(two, 900);
  const scores = (player: Player) => ranking(player, duel, 1, player.person.serverId);
  expect(scores(one).objs).toEqual(scores(two).objs);
  expect(scores(one).objs.map(({ id, data }) => [id, data[0]])).toEqual([
    [2, 40],
    [1, 30],
  ]);
  expect(ranking(one, duel, 0, one.rid).objs.map(({ id }) => id)).toEqual([two.rid, one.rid]);
  // Rewards cannot be claimed while the contest is still running.
  expect(() => claim(one, duel, 1)).toThrow(Refusal);

  // Leaves only the messages caused by the end of the contest.
  pushed = [];
  game.world.moveClock(3 * day);
  const ends = pushed.filter(
    ([, name, values]) => name.includes('MULTI_SERVER_RANK_SERVER') && 'rank' in values,
  );
  expect(ends.filter(([, , values]) => (values as { id: number }).id === duel)).toEqual([
    [one.rid, 'S2C_MULTI_SERVER_RANK_SERVER', { id: duel, rank: 2 }],
    [two.rid, 'S2C_MULTI_SERVER_RANK_SERVER', { id: duel, rank: 1 }],
  ]);
  const before = players.map((player) => player.count('emoney'));
  expect(players.map((player) => claim(player, duel, 1).rank)).toEqual([2, 1]);
  const gained = players.map((player, at) => player.count('emoney') - before[at]!);
  expect(gained[1]).toBeGreaterThan(gained[0]!);
  for (const player of players) expect(() => claim(player, duel, 1)).toThrow(Refusal);
  // The reward for players is still available after the one for servers has been claimed.
  expect(players.map((player) => claim(player, duel, 0).rank)).toEqual([2, 1]);
});

it('lets all servers compete, and also rewards players without a score', () => {
  const [one, two] = players as [Player, Player];
  one.give({ id: measures.get(great)!.ticket, amount: 1 });
  gain(one, 7);
  gain(two, 7);
  const servers = ranking(two, great, 1, 2);
  expect(servers.objs.length).toBeGreaterThanOrEqual(5);
  expect(servers.objs[0]).toMatchObject({ id: 1, data: [7, expect.any(Number)] });
  // Player 2 scored without a ticket and so has no place.
  expect(ranking(two, great, 0, two.rid).self_rank).toBe(-1);
  game.world.moveClock(3 * day);
  // Without a place there is no reward for players, but the server's reward can be claimed even by
  // someone who added nothing to its score.
  expect(() => claim(two, great, 0)).toThrow(Refusal);
  expect(claim(two, great, 1).rank).toBeGreaterThan(1);
  // Five days after the start claims are closed, even for the winner, who has not claimed yet.
  game.world.moveClock(2 * day);
  expect(() => claim(one, great, 1)).toThrow(Refusal);
});
