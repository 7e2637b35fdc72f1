/*
 * Tests the opening film without a real video: cinema is mocked, and calling the callback passed
 * to play stands for the film's end.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { TestWorld } from '../../../test/world';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { screens } from '../../ui/screens';
import { cinema } from './cinema';

let world: TestWorld;
beforeEach(async () => {
  world = await TestWorld.enter();
});
afterEach(() => world.end());

it('shows the subtitles on time, and closes at the end of the film', async () => {
  const stop = vi.fn();
  const play = vi.spyOn(cinema, 'play').mockReturnValue(stop);
  ports.open('UI_Video');
  await world.step(0.9);
  expect(world.texts).toEqual([]);
  // The steps add up from 0.9 s: the first line is visible at 1.2 s, a different one at 9.3 s, and
  // none at 15.5 s.
  for (const [seconds, words] of [
    [0.3, /^There was once a king/],
    [8.1, /^(?!There was once).+/],
    [6.2, /^$/],
  ] as const) {
    await world.step(seconds);
    expect(world.texts.join()).toMatch(words);
  }
  play.mock.lastCall![1]();
  await world.step(0.5);
  // Closing the view must stop the film exactly once.
  expect([screens.isOpen('UI_Video'), stop.mock.calls.length]).toEqual([false, 1]);
});

it('closes at once without a film', async () => {
  ports.open('UI_Video');
  await world.step(0.5);
  expect(screens.isOpen('UI_Video')).toBe(false);
});

it('plays before the story of a new player', async () => {
  // Both parts of cinema are mocked, as the film is optional and the story should wait for it.
  vi.spyOn(cinema, 'has').mockReturnValue(true);
  const play = vi.spyOn(cinema, 'play').mockReturnValue(() => {});
  GameData.LoginProxy.isNewRole = true;
  ports.open('UI_MAINSCENE');
  const shown = () => [screens.isOpen('UI_Video'), screens.isOpen('UI_GameDrama')];
  await world.step(0.5);
  expect(shown()).toEqual([true, false]);
  play.mock.lastCall![1]();
  await world.step(0.5);
  expect(shown()).toEqual([false, true]);
});
