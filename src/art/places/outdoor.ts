import { digits, fade, gradient, path, pick } from '../kit';
import type { Picture } from '../picture';
import { distance, field, type Mood, veil } from './moods';
import { avenue, farPagoda, mist } from './nature';

export const tall = { width: 720, height: 1560 };

/** A path from the hills. It fades out towards the front, where other nodes cover it. */
function trail(horizon: number, mood: Mood): string {
  const sand = gradient({ color: mood.ground[0], opacity: 1 }, { color: mood.ground[0], opacity: 0 });
  const d = `M372 ${horizon - 4}Q300 ${horizon + 90} 400 ${horizon + 210}T330 ${horizon + 560}H560Q590 ${horizon + 330} 470 ${horizon + 200}T384 ${horizon - 4}Z`;
  return sand.defs + path(d, sand.fill);
}

/** A landscape with trees along both sides and a free middle. */
export function outdoor(mood: Mood, seed: number): Picture {
  const { width, height } = tall;
  const horizon = Math.round(height * 0.42);
  const digit = digits(seed);
  const trees = [pick(mood.trees, digit(1)), pick(mood.trees, digit(2)), pick(mood.trees, digit(1))];
  return {
    width,
    height,
    svg:
      distance(mood, width, horizon, seed) +
      fade(0.75, farPagoda(width * (0.3 + digit(3) * 0.045), horizon - 2, 1.1, mood.near)) +
      field(mood, width, horizon, height) +
      trail(horizon, mood) +
      avenue(trees, width, horizon + 40, height * 0.86, seed) +
      veil(mood, horizon - 10, width, height - horizon + 10) +
      fade(
        0.8,
        mist(width * 0.2, horizon + 26, 190, 22, 0.6, mood.mist) +
          mist(width * 0.8, horizon + 190, 170, 20, 0.4, mood.mist),
      ),
  };
}
