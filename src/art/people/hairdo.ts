import { both, circle, digits, ellipse, flower, gold, group, line, path, pick } from '../kit';
import { hasBangs, type Style, type Woman } from './person';

const pinnedUp = (style: Style) =>
  style !== 'maid' && style !== 'loops' && style !== 'long' && style !== 'crown';

const petalsOf = ({ id }: Woman) => pick(petalColors, digits(id)(6) + id);

/** Hair behind the neck. */
export function behindWoman(woman: Woman): string {
  const { id, style, hair } = woman;
  if (style === 'veil')
    return path(
      'M86 18C54 34 52 120 34 206Q62 214 84 196H116Q138 214 166 206C148 120 146 34 114 18Z',
      petalsOf(woman)[0],
      'opacity=".8"',
    );
  if (pinnedUp(style) && !(style === 'phoenix' && id % 2))
    return path('M84 50C66 60 65 82 71 92H129C135 82 134 60 116 50Z', hair[0]);
  if (style === 'maid')
    return path('M88 46C60 54 56 108 66 130Q82 139 100 139Q118 139 134 130C144 108 140 54 112 46Z', hair[0]);
  return (
    path(
      'M88 46C60 54 59 100 54 140Q50 176 42 200C64 214 84 190 92 150L108 150C116 190 136 214 158 200Q150 176 146 140C141 100 140 54 112 46Z',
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

const draw: Record<Style, (hair: Woman['hair'], petals: Petals, id: number) => string> = {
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
  phoenix: ([base], _, id) =>
    ellipse(100, 28, 28, 18, base) +
    path(
      'M66 50C70 22 84 30 88 14Q94 26 100 2Q106 26 112 14C116 30 130 22 134 50C118 38 82 38 66 50Z',
      gold.base,
    ) +
    path(
      'M74 44C80 30 88 34 92 24Q96 32 100 16Q104 32 108 24C112 34 120 30 126 44C114 36 86 36 74 44Z',
      pick(['#B5332E', '#2F6C9A', '#2F7A60', '#74476F', '#3A2A30'], id),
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
  braid: ([base, light], [a, b]) =>
    line('M67 116Q60 150 59 184', base, 18, 'stroke-dasharray="0.1 12"') +
    line('M64 110Q57 146 56 184', light, 1.8, 'stroke-dasharray="5 7" opacity=".8"') +
    line('M54 190H64', a, 5) +
    path('M54 192Q50 206 57 212Q66 206 64 192Z', base) +
    flower(73, 60, 7, a, b) +
    flower(84, 48, 8, a, b) +
    flower(100, 43, 9, a, b) +
    flower(116, 48, 8, a, b) +
    flower(127, 60, 7, a, b),
  veil: ([base, light], [a, b]) =>
    ellipse(100, 30, 24, 17, base) +
    line('M84 28Q97 16 114 23', light, 2.2, 'opacity=".8"') +
    line('M77 43Q100 33 123 43', gold.base, 4) +
    path('M100 22L107 34L100 44L93 34Z', gold.base) +
    circle(100, 34, 3.4, b) +
    both(flower(80, 42, 5, a, b)),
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

/** Fringe, locks and earrings, and the hairstyle with its jewels. */
export function hairdo(woman: Woman): string {
  const { style, hair, skin, role } = woman;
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
  return bangs + both(fringe + side) + draw[style](hair, petalsOf(woman), woman.id);
}
