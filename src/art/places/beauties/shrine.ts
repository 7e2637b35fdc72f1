import { both, circle, ellipse, gold, gradient, line, path, pick, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { blossom, cloud, farPagoda, glow, grove, mist, mountains, wash } from '../nature';

const ribbons = Array.from({ length: 22 }, (_, i) => {
  const x = i < 11 ? 14 + i * 17 : 490 + (i - 11) * 17;
  const y = 150 + ((i * 37) % 70);
  const color = pick(['#D23F33', '#E8A23C', '#3E826D', '#D23F33'], i);
  return (
    line(`M${x} ${y - 50}V${y}`, '#6B4A33', 2) +
    path(`M${x - 6} ${y}H${x + 6}V${y + 46}L${x} ${y + 36}L${x - 6} ${y + 46}Z`, color)
  );
}).join('');

const crown = (x: number, y: number, r: number, color: string) => circle(x, y, r, color);

const tree =
  path('M-10 420Q40 300 10 180Q0 120 40 60L66 70Q40 130 52 190Q76 300 60 420Z', '#5A3A30') +
  line('M30 170Q110 130 170 140M34 220Q80 190 120 200', '#5A3A30', 14) +
  [
    [10, 70, 74],
    [96, 44, 70],
    [176, 84, 56],
    [40, 130, 54],
    [128, 120, 52],
  ]
    .map(([x = 0, y = 0, r = 0]) => crown(x, y, r, '#E88F86'))
    .join('') +
  [
    [0, 50, 46],
    [84, 24, 44],
    [166, 66, 34],
    [36, 112, 28],
    [118, 102, 28],
  ]
    .map(([x = 0, y = 0, r = 0]) => crown(x, y, r, '#F8C0B0'))
    .join('');

const dish = (x: number) =>
  ellipse(x, 470, 78, 14, '#2A0B0A', 'opacity=".35"') +
  path(`M${x - 30} 470H${x + 30}L${x + 20} 448H${x - 20}Z`, gold.dark) +
  path(`M${x - 76} 424H${x + 76}Q${x + 60} 452 ${x} 452T${x - 76} 424Z`, gold.base) +
  ellipse(x, 424, 76, 11, gold.light);

/** `scene/shrine`: wishing trees, and a table for offerings. */
function shrine(): Picture {
  const [width, height] = [680, 560];
  const cloth = gradient('#C4392E', '#6E1815');
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V420H0Z`, '#5A3A72', '#FFC58C') +
      glow(340, 270, 330, 260, '#FFE3A4', 1) +
      cloud(250, 110, 0.9, '#C98FA0', 0.6) +
      cloud(470, 84, 0.8, '#C98FA0', 0.6) +
      mountains(width, 410, 150, '#8E5E84', 8, 0.8) +
      farPagoda(228, 356, 1.6, '#6C4670') +
      farPagoda(452, 356, 1.6, '#6C4670') +
      mist(340, 390, 340, 36, 0.7, '#FFDDB0') +
      both(tree, width / 2) +
      ribbons +
      grove([
        [blossom, 200, 440, 0.9],
        [blossom, 480, 440, 0.9],
      ]) +
      cloth.defs +
      rect(0, 456, width, 104, cloth.fill) +
      rect(0, 446, width, 22, '#E2694E') +
      line(`M0 447H${width}M0 468H${width}`, gold.base, 3) +
      line(`M6 478H${width}`, gold.base, 12, 'stroke-dasharray="1 21"') +
      [120, 340, 560].map(dish).join(''),
  };
}

/** `scene/shrine/lantern`: the large lantern behind the amount of luck. */
function greatLantern(): Picture {
  const [width, height] = [360, 380];
  const x = width / 2;
  const silk = gradient('#F4694A', '#B52E20');
  return {
    width,
    height,
    svg:
      glow(x, 180, 180, 180, '#FFD27A', 1) +
      line(`M${x} 0V50`, gold.base, 6) +
      silk.defs +
      ellipse(x, 176, 128, 112, silk.fill) +
      glow(x, 176, 112, 100, '#FFD27A', 1) +
      both(
        line(
          `M${x + 28} 68Q${x + 92} 176 ${x + 28} 284M${x + 54} 76Q${x + 156} 176 ${x + 54} 276`,
          '#A3281C',
          3,
          'opacity=".6"',
        ),
        x,
      ) +
      rect(x - 60, 50, 120, 20, gold.base, 'rx="6"') +
      rect(x - 60, 282, 120, 20, gold.base, 'rx="6"') +
      rect(x - 60, 63, 120, 7, gold.dark) +
      rect(x - 60, 295, 120, 7, gold.dark) +
      line(`M${x - 30} 304v16M${x - 10} 304v24M${x + 10} 304v24M${x + 30} 304v16`, '#D23F33', 7),
  };
}

export const families: Family[] = [familyOf('shrine', 'scene/', { shrine, 'shrine/lantern': greatLantern })];
