import { afterEach, beforeEach, expect, it } from 'vitest';
import { language } from '../../src/core/language';
import { type News, PacePlayer } from './player';

/** `PACE=1 npx vitest run test/pace` prints what the player reaches when. */
function print(news: readonly News[]): void {
  const moments = new Set(news.map(({ day, minute }) => `day ${day}, ${minute}'`));
  for (const moment of moments) {
    const all = news.filter(({ day, minute }) => `day ${day}, ${minute}'` === moment);
    console.log(`${moment}: ${all.map(({ what }) => what).join(', ')}`);
  }
}

beforeEach(() => language.choose('en_US'));
afterEach(() => language.choose('zh_CN'));

it('an hour a day brings something new every few minutes at first, and every day of a week', () => {
  const player = new PacePlayer();
  for (let day = 1; day <= 7; day++) player.playDay(60);
  const { news } = player;
  if (process.env.PACE) print(news);

  const firstHour = [0, ...news.filter(({ day }) => day === 1).map(({ minute }) => minute), 60];
  const pauses = firstHour.slice(1).map((minute, at) => minute - firstHour[at]!);
  expect(Math.max(...pauses)).toBeLessThanOrEqual(15);
  // Chance may move the news of a day to the next one.
  expect(new Set(news.map(({ day }) => day)).size).toBeGreaterThanOrEqual(6);
  const dayOf = (start: string) => news.find(({ what }) => what.startsWith(start))?.day;
  expect(['beauty', 'baby 1', 'quest 30'].map(dayOf)).toEqual([1, 1, 1]);
  expect(['adult 1', 'married 1', 'rank 6', 'chapter 3', 'quest 50'].map(dayOf)).not.toContain(undefined);
}, 100_000);

it('whoever does only what the main quests ask gets through the first thirty', () => {
  const player = new PacePlayer(true);
  for (let day = 1; day <= 3; day++) player.playDay(60);
  if (process.env.PACE) print(player.news);
  expect(player.news.map(({ what }) => what)).toContain('quest 31');
}, 100_000);
