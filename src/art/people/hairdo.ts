import { both, circle, digits, ellipse, flower, gold, group, line, path, pick } from '../kit';
import { hasBangs, type Style, type Woman } from './person';

const pinnedUp = (style: Style) =>
  style === 'high' || style === 'side' || style === 'phoenix' || style === 'plain';

/** Hair that hangs behind the neck. */
export function behindWoman({ style, hair }: Woman): string {
  if (pinnedUp(style)) return path('M68 64C63 82 65 98 74 108L126 108C135 98 137 82 132 64Z', hair[0]);
  if (style === 'maid') return path('M66 66C58 100 62 120 70 134L130 134C138 120 142 100 134 66Z', hair[0]);
  return (
    path(
      'M64 66C50 104 56 150 42 200C64 214 84 190 92 150L108 150C116 190 136 214 158 200C144 150 150 104 136 66Z',
      hair[0],
    ) + line('M58 110C56 150 54 170 50 192M142 110C144 150 146 170 150 192', hair[1], 2, 'opacity=".6"')
  );
}

const pin = (x: number, y: number, way = 1) =>
  group(
    `translate(${x} ${y}) scale(${way} 1)`,
    line('M0 0L22 -7', gold.base, 3) +
      flower(23, -8, 5.5, gold.light, '#C4392E') +
      line('M22 -2V14', gold.base, 1.4) +
      circle(22, 5, 2, '#6FB79E') +
      circle(22, 11, 2.2, '#F4E8CF') +
      circle(22, 17, 2.8, '#C4392E'),
  );

type Petals = readonly [outer: string, heart: string];

const draw: Record<Style, (hair: Woman['hair'], petals: Petals) => string> = {
  high: ([base, light], [a, b]) =>
    ellipse(100, 26, 30, 20, base) +
    ellipse(100, 18, 20, 14, base) +
    line('M78 26Q88 12 106 12M84 34Q100 24 122 28', light, 2.2, 'opacity=".8"') +
    line('M78 41Q100 34 122 41', gold.base, 3.4) +
    flower(124, 34, 11, a, b) +
    flower(136, 46, 6, a, b) +
    pin(76, 34, -1),
  loops: ([base, light]) =>
    both(
      line('M92 42C68 42 58 24 72 13C85 6 98 20 94 40Z', base, 11) +
        line('M66 30C64 21 71 14 79 14', light, 2),
    ) +
    ellipse(100, 40, 18, 9, base) +
    path('M86 44L92 30L100 38L108 30L114 44Q100 39 86 44Z', gold.base) +
    circle(100, 40, 3, '#C4392E') +
    pin(126, 48) +
    pin(74, 48, -1),
  side: ([base, light], [a, b]) =>
    ellipse(128, 36, 22, 18, base, 'transform="rotate(28 128 36)"') +
    ellipse(86, 34, 22, 14, base, 'transform="rotate(-14 86 34)"') +
    line('M114 28Q128 20 142 34M72 32Q84 24 98 28', light, 2.2, 'opacity=".8"') +
    flower(108, 34, 10, a, b) +
    flower(95, 40, 6, a, b) +
    pin(140, 46),
  maid: ([base, light], [a, b]) =>
    both(
      circle(66, 44, 17, base) +
        line('M56 40Q62 32 72 34', light, 2.2) +
        line('M58 58Q68 62 78 54', a, 4) +
        path('M60 60L52 88L60 84L64 62Z', a),
    ) + flower(100, 46, 6, a, b),
  phoenix: ([base]) =>
    ellipse(100, 28, 28, 18, base) +
    path(
      'M66 50C70 22 84 30 88 14Q94 26 100 2Q106 26 112 14C116 30 130 22 134 50C118 38 82 38 66 50Z',
      gold.base,
    ) +
    path(
      'M74 44C80 30 88 34 92 24Q96 32 100 16Q104 32 108 24C112 34 120 30 126 44C114 36 86 36 74 44Z',
      '#B5332E',
    ) +
    circle(100, 30, 5, gold.light) +
    both(
      circle(84, 37, 3, '#6FB79E') +
        [66, 72]
          .map(
            (x) =>
              line(`M${x} 56V84`, gold.light, 3.6, 'stroke-dasharray="0.1 7"') +
              circle(x, 88, 2.6, '#C4392E'),
          )
          .join(''),
    ),
  long: ([base, light], [a, b]) =>
    ellipse(100, 32, 22, 14, base) +
    line('M84 32Q96 22 112 26', light, 2.2, 'opacity=".8"') +
    line('M74 46Q100 30 126 46', gold.base, 4) +
    flower(78, 46, 8, a, b) +
    flower(88, 38, 6, a, b) +
    line('M120 30L148 20', gold.base, 3) +
    circle(149, 20, 4, '#6FB79E'),
  crown: ([base, light], [a, b]) =>
    ellipse(100, 30, 20, 16, base) +
    line('M88 26Q98 17 110 22', light, 2.2, 'opacity=".8"') +
    path(
      'M70 50Q76 34 84 40Q86 26 94 34L100 18L106 34Q114 26 116 40Q124 34 130 50Q100 36 70 50Z',
      gold.base,
    ) +
    circle(100, 34, 3.4, '#6FB79E') +
    both(circle(85, 43, 2.4, '#C4392E') + flower(70, 54, 6, a, b)) +
    line('M100 44V58', gold.base, 1.4) +
    circle(100, 60, 2.8, '#C4392E'),
  plain: ([base, light], [a, b]) =>
    ellipse(112, 28, 20, 15, base, 'transform="rotate(14 112 28)"') +
    line('M98 26Q110 16 126 24', light, 2.2, 'opacity=".8"') +
    line('M92 36L138 20', '#B98A4E', 3.4) +
    line('M95 41Q112 46 128 39', '#A9352C', 3.4) +
    flower(94, 42, 6, a, b),
};

const petalColors: Petals[] = [
  ['#F2B6A8', '#B5332E'],
  ['#F7E7D2', '#D9A441'],
  ['#E2695A', '#F6DC94'],
  ['#F6DC94', '#B5332E'],
  ['#C9DDF0', '#3F6390'],
];

/** Fringe, locks, ear drops and the hairstyle with its jewels. */
export function hairdo(woman: Woman): string {
  const { id, style, hair, skin, role } = woman;
  const d = digits(id);
  const up = pinnedUp(style);
  const swept = up || style === 'crown';
  const fringe = swept
    ? path('M101 40C82 40 62 56 68 96C70 84 75 76 84 69Q94 63 101 54Z', hair[0]) +
      line('M88 46C78 50 70 62 69 74', hair[1], 2, 'opacity=".7"')
    : path('M101 44C94 60 76 66 71 100C62 92 60 66 70 53C78 42 92 39 101 44Z', hair[0]) +
      line('M92 50C82 56 74 66 71 78', hair[1], 2, 'opacity=".7"');
  const bangs = hasBangs(woman)
    ? path('M75 80Q72 52 100 40Q128 52 125 80Q118 68 110 76Q104 68 98 77Q92 68 86 76Q80 70 75 80Z', hair[0])
    : '';
  const jewels =
    role === 'commoner'
      ? ''
      : circle(70, 107, 2.4, gold.base) +
        line('M70 109V118', gold.base, 1.3) +
        ellipse(70, 120, 2.4, 3.6, '#6FB79E');
  const side = up
    ? ellipse(70.5, 98, 3.6, 6.5, skin[1]) + jewels
    : style === 'maid'
      ? ''
      : line('M71 96C68 112 72 124 68 140', hair[0], 3.4);
  return bangs + both(fringe + side) + draw[style](hair, pick(petalColors, d(6) + id));
}
