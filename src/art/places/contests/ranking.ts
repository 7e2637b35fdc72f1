import { both, circle, gold, gradient, line, path, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { onlooker } from '../crowd';
import { roof, tiles } from '../masonry';
import { at, cloud, farPagoda, glow, mist, mountains, wash } from '../nature';
import { tall } from '../outdoor';

const { width, height } = tall;
const middle = width / 2;

/** The market gate with the ranking lists. The paper reaches the lower end of the screen. */
function gate(): Picture {
  const post = gradient('#C8402F', '#7C1F1B');
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${height}H0Z`, '#F2B877', '#FBE9C2') +
      glow(middle, 150, 420, 220, '#FFF6DA', 0.9) +
      mountains(width, 330, 150, '#B98A78', 12, 0.7) +
      cloud(70, 170, 1, '#FFF6E0', 0.95) +
      cloud(650, 186, 1.1, '#FFF6E0', 0.95) +
      farPagoda(36, 330, 1.4, '#8A6A66') +
      mist(60, 330, 200, 40, 0.9) +
      mist(660, 330, 200, 40, 0.9) +
      rect(30, 240, width - 60, height - 240, '#4E1513') +
      rect(40, 240, width - 80, height - 240, gold.base) +
      wash(`M43 240H${width - 43}V${height}H43Z`, '#FBF3E0', '#EFDFBD') +
      post.defs +
      both(
        rect(10, 226, 34, height, post.fill) +
          rect(15, 226, 6, height, '#FFC9A0', 'opacity=".35"') +
          rect(34, 226, 10, height, '#2A0B0A', 'opacity=".3"'),
        middle,
      ) +
      rect(0, 226, width, 66, '#2F5F54') +
      line(`M12 236H${width - 12}M12 282H${width - 12}`, gold.base, 3) +
      line(`M20 259H${width - 20}`, gold.light, 9, 'stroke-dasharray="2 26" opacity=".7"') +
      rect(0, 292, width, 10, '#2A1210', 'opacity=".3"') +
      at(middle, 0, 1, roof(142, 196, 350, 88, tiles.gold)) +
      glow(middle, 132, 60, 50, '#FFF3C8', 0.9) +
      path(
        `M${middle} 108Q${middle + 22} 128 ${middle + 14} 146H${middle - 14}Q${middle - 22} 128 ${middle} 108Z`,
        '#E4573F',
      ) +
      circle(middle, 136, 10, gold.light),
  };
}

/** People in front of the lists, from behind. */
const readers = (): Picture => ({
  width,
  height: 190,
  svg:
    onlooker(66, 78, 0.78, '#35587C', 'wings') +
    onlooker(414, 124, 0.66, '#6F7746', 'knot') +
    onlooker(252, 130, 0.64, '#74476F', 'comb') +
    onlooker(556, 136, 0.62, '#3E6A5C', 'knot') +
    onlooker(668, 84, 0.76, '#8A3226', 'wings'),
});

export const families: Family[] = [familyOf('ranking', 'scene/ranking/', { gate, readers })];
