/*
 * Checks the balance of the game by letting simulated players play for up to two weeks. Each test
 * creates its own PacePlayer, lets it play day by day, and then judges what it has recorded: the
 * news, the ledger and the rescues.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { language } from '../../src/core/language';
import { sectionReward } from '../../src/features/campaign/rules';
import type { Resource } from './ledger';
import { type News, PacePlayer } from './player';

/** `PACE=1 npx vitest run test/pace` prints the player's progress and the sources of all resources. */
function print(news: readonly News[]): void {
  // The moments are strings because a Set would treat two objects with the same day and minute as
  // different.
  const moments = new Set(news.map(({ day, minute }) => `day ${day}, ${minute}'`));
  for (const moment of moments) {
    const all = news.filter(({ day, minute }) => `day ${day}, ${minute}'` === moment);
    console.log(`${moment}: ${all.map(({ what }) => what).join(', ')}`);
  }
}

beforeEach(() => language.choose('en_US'));
afterEach(() => language.choose('zh_CN'));

it('offers something new every few minutes in the first hour, then every day for two weeks', () => {
  const player = new PacePlayer();
  const { news, ledger, rescues } = player;
  // The first two levies pay for one level, the initial money for fewer than 20.
  const { person, world } = player.player;
  // Strength and money change with play, so both are checked before the first day.
  expect(2 * world.strengthOf(person).intelligence).toBeGreaterThanOrEqual(player.bestLevelCost);
  expect(player.player.count('money')).toBeLessThan(20 * player.bestLevelCost);

  player.playDay(60);
  // Counts from minute 20 on. The ledger has no upper limit, so these shares must be taken before
  // day 2 is played.
  const ofHour = (resource: Resource) => ledger.shareOf('levies', resource, 1, 20);
  expect(ofHour('money')).toBeGreaterThan(0.25);
  expect(ofHour('rice')).toBeGreaterThan(0.5);
  expect(ofHour('soldier')).toBeGreaterThan(0.45);
  const help = rescues.filter(({ what }) => what === 'levies' || what === 'fights');
  // The rescues must fall into at least three spans of ten minutes. Minutes 4, 12 and 17 would
  // make only two, 0 and 1.
  expect(new Set(help.map(({ minute }) => Math.floor(minute / 10))).size).toBeGreaterThanOrEqual(3);
  // The start and the end of the hour count as well: news at minutes 5, 9 and 58 gives pauses of
  // 5, 4, 49 and 2.
  const firstHour = [0, ...news.map(({ minute }) => minute).sort((a, b) => a - b), 60];
  const pauses = firstHour.slice(1).map((minute, at) => minute - firstHour[at]!);
  expect(Math.max(...pauses)).toBeLessThanOrEqual(11);

  for (let day = 2; day <= 14; day++) player.playDay(60);
  if (process.env.PACE) {
    print(news);
    ledger.print();
  }
  const ofDays = (resource: Resource) => ledger.shareOf('levies', resource, 2, 0);
  expect(ofDays('money')).toBeGreaterThan(0.4);
  expect(ofDays('rice')).toBeGreaterThan(0.5);
  expect(ofDays('soldier')).toBeGreaterThan(0.5);
  expect(player.longestSurplus).toBeLessThan(5);
  // Random results can move a day's news to the next day.
  expect(new Set(news.map(({ day }) => day)).size).toBeGreaterThanOrEqual(12);
  // Gives the day of the first match, or undefined if it never happened.
  const dayOf = (start: string) => news.find(({ what }) => what.startsWith(start))?.day;
  expect(['beauty', 'baby 1', 'quest 30'].map(dayOf)).toEqual([1, 1, 1]);
  expect(['adult 1', 'married 1', 'rank 6', 'chapter 6', 'quest 60'].map(dayOf)).not.toContain(undefined);
});

it('yields more than half as much from a levy as from a fight after ten minutes', () => {
  const player = new PacePlayer();
  player.playDay(10);
  const { person, world } = player.player;
  const { intelligence } = world.strengthOf(person);
  const [silver] = sectionReward(intelligence);
  // A levy yields as much as the intelligence. With 1000, a fight may bring at most 1999 silver.
  expect(intelligence).toBeGreaterThan(silver!.amount / 2);
});

it('lets a player complete 30 main quests without other activities', () => {
  const player = new PacePlayer(true);
  for (let day = 1; day <= 3; day++) player.playDay(60);
  if (process.env.PACE) print(player.news);
  // Quest 31 appears only when the 30 before it are done.
  expect(player.news.map(({ what }) => what)).toContain('quest 31');
});
