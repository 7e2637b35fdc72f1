import { digits, fade, pick } from '../kit';
import type { Picture } from '../picture';
import { distance, field, type Mood, veil } from './moods';
import { avenue, mist } from './nature';

export const tall = { width: 720, height: 1560 };

/** Open country: trees along both sides, the middle left empty. */
export function outdoor(mood: Mood, seed: number, { width, height } = tall): Picture {
  const horizon = Math.round(height * 0.42);
  const digit = digits(seed);
  const trees = [pick(mood.trees, digit(1)), pick(mood.trees, digit(2)), pick(mood.trees, digit(1))];
  return {
    width,
    height,
    svg:
      distance(mood, width, horizon, seed) +
      field(mood, width, horizon, height) +
      avenue(trees, width, horizon + 40, height * 0.86, seed) +
      veil(mood, horizon - 10, width, height - horizon + 10) +
      fade(0.8, mist(width * 0.2, horizon + 26, 190, 22, 0.6, mood.mist) + mist(width * 0.8, horizon + 190, 170, 20, 0.4, mood.mist)),
  };
}
