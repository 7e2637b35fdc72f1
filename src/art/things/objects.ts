import { circle, cream, ellipse, flower, gold, group, ink, line, path, pick, rect } from '../kit';

export type Tint = readonly [string, string];

export const tints: readonly Tint[] = [
  ['#C4473A', '#8A2A24'],
  ['#4F8FB8', '#2B5F8A'],
  ['#4F9A7C', '#2C6450'],
  ['#9A6BB0', '#643C7C'],
  ['#E0A33E', '#9A6419'],
  ['#8A7462', '#57463A'],
];

export const tint = (n: number): Tint => pick(tints, n);

const shine = (d: string, width = 4, opacity = 0.6) => line(d, '#FFFFFF', width, `opacity="${opacity}"`);
const hollow = (x: number, y: number, r: number, color: string, width: number) =>
  circle(x, y, r, 'none', `stroke="${color}" stroke-width="${width}"`);

const lid = ([, deep]: Tint) =>
  path('M16 42L22 14Q24 8 30 8H66Q72 8 74 14L80 42Z', deep) +
  path('M24 42L29 18Q30 14 34 14H62Q66 14 67 18L72 42Z', '#3A1D18');
const box = ([main]: Tint) =>
  rect(14, 44, 68, 36, main, 'rx="4"') +
  rect(14, 42, 68, 7, gold.base) +
  rect(26, 44, 7, 36, gold.base) +
  rect(63, 44, 7, 36, gold.base);

/** 96 x 96, seen slightly from above, with light from the upper left. */
export const objects = {
  ingot: () =>
    path('M12 50Q8 38 20 36Q30 62 48 62Q66 62 76 36Q88 38 84 50Q78 74 48 74Q18 74 12 50Z', '#D9972F') +
    ellipse(48, 46, 24, 13, '#F0C050') +
    path('M34 32L40 22H56L62 32L48 52Z', '#C4392E') +
    path('M34 32L40 22H48V52Z', '#F0806C') +
    line('M16 48Q20 68 44 70', '#FCE9A8', 3),
  coin: () =>
    circle(48, 50, 31, '#6F7B80') +
    circle(48, 47, 31, '#CFD8D9') +
    hollow(48, 47, 25, '#7F8C90', 2.5) +
    rect(39, 38, 18, 18, '#7F8C90', 'rx="2"') +
    rect(41, 41, 14, 14, '#343B3E') +
    line('M26 34Q32 24 44 22', '#FFFFFF', 4),
  scroll: ([, deep]: Tint) => {
    const rod = (y: number) =>
      rect(16, y, 64, 12, deep, 'rx="6"') +
      rect(12, y + 2, 8, 8, gold.base, 'rx="3"') +
      rect(76, y + 2, 8, 8, gold.base, 'rx="3"');
    return (
      path('M22 24H70V72H22Z', '#F6E9CB') +
      path('M60 24H70V72H60Z', '#E6D2A6') +
      rod(18) +
      rod(66) +
      line('M32 38V58M42 38V54M52 38V60', ink, 3.4) +
      rect(59, 50, 9, 9, '#C4392E', 'rx="1.5"') +
      shine('M24 22H50', 2.6, 0.35)
    );
  },
  book: ([main, deep]: Tint) =>
    path('M20 18L70 14L78 74L28 80Z', deep) +
    path('M22 16L70 12L76 70L28 76Z', main) +
    path('M52 22L64 21L67 52L55 53Z', '#F6E9CB') +
    line('M57 28L59 46', ink, 3) +
    line('M28 20L34 70', gold.light, 2.4, 'stroke-dasharray="1 9"'),
  gourd: ([main, deep]: Tint) =>
    circle(48, 62, 22, deep) +
    circle(46, 60, 20, main) +
    circle(48, 33, 13, deep) +
    circle(47, 32, 11.5, main) +
    rect(43, 12, 10, 10, '#6B4A30', 'rx="3"') +
    line('M34 45Q48 52 62 45', '#F0CE7C', 5) +
    line('M60 46Q68 52 64 64', gold.base, 3) +
    shine('M34 54Q36 48 42 47M41 28Q43 25 46 25') +
    path('M42 58h12v12h-12z', gold.light, 'opacity=".9"'),
  jade: ([main, deep]: Tint) =>
    line('M48 10V26', '#C4392E', 4) +
    hollow(48, 46, 17, deep, 14) +
    hollow(48, 45, 18, main, 8) +
    shine('M35 38Q39 31 46 29', 4, 0.7) +
    circle(48, 72, 4.5, gold.base) +
    line('M43 78V90M48 78V93M53 78V90', '#C4392E', 3.4),
  sword: ([, deep]: Tint) =>
    group(
      'translate(4 -2) rotate(42 48 48)',
      path('M43 8L48-2L53 8V60H43Z', '#D7DDDD') +
        path('M43 8L48-2V60H43Z', '#F7F9F6') +
        rect(34, 58, 28, 7, gold.base, 'rx="3"') +
        rect(44, 65, 8, 20, deep) +
        circle(48, 88, 5, gold.base) +
        line('M48 92Q54 96 50 102', '#C4392E', 4),
    ),
  fan: ([main, deep]: Tint) =>
    path('M48 78L10 40Q48 0 86 40Z', main) +
    path('M48 78L64 23Q76 29 86 40Z', deep, 'opacity=".5"') +
    line('M48 78L22 30M48 78L36 22M48 78V20M48 78L60 22M48 78L74 30', deep, 2) +
    line('M10 40Q48 0 86 40', gold.light, 4) +
    flower(44, 38, 9, '#F9E0D2', '#C4392E') +
    circle(48, 78, 4, gold.base),
  seal: ([main, deep]: Tint) =>
    path('M22 52H74V78H22Z', deep) +
    rect(22, 50, 52, 8, main) +
    rect(22, 50, 52, 8, '#FFFFFF', 'opacity=".4"') +
    path('M30 50Q28 30 42 30Q46 16 58 24Q70 28 66 50Z', main) +
    path('M58 24Q70 28 66 50H54Q66 38 58 24Z', deep, 'opacity=".5"') +
    circle(56, 33, 3, ink) +
    shine('M36 44Q38 36 46 36', 4, 0.65) +
    rect(22, 72, 52, 8, '#C4392E'),
  chest: ([main, deep]: Tint) =>
    rect(14, 42, 68, 36, deep, 'rx="4"') +
    path('M14 46Q14 22 32 22H64Q82 22 82 46Z', main) +
    rect(14, 42, 68, 6, gold.base) +
    rect(26, 22, 7, 56, gold.base) +
    rect(63, 22, 7, 56, gold.base) +
    rect(41, 38, 14, 18, gold.light, 'rx="3"') +
    circle(48, 46, 3, gold.dark) +
    shine('M37 27H56', 3, 0.35),
  silk: ([main, deep]: Tint) =>
    path('M30 50L74 34L84 60Q70 58 62 66Q54 76 40 76Z', deep) +
    path('M15 52L67 22Q82 24 80 42L30 74Z', main) +
    path('M20 64L78 31Q82 36 80 42L30 74Z', deep, 'opacity=".45"') +
    line('M36 40Q46 46 46 64M54 29.5Q64 36 64 53', gold.light, 4) +
    ellipse(23, 62, 11.5, 14, deep, 'transform="rotate(-32 23 62)"') +
    ellipse(23, 62, 8, 10, '#F6E9CB', 'transform="rotate(-32 23 62)"') +
    line('M23 62Q26 58 21 57Q16 61 22 67', deep, 2.4),
  grain: () =>
    path('M22 40Q14 80 28 82H68Q82 80 74 40Z', '#C9A468') +
    path('M74 40Q82 80 68 82H58Q70 70 64 40Z', '#A07C46') +
    path('M26 30Q48 18 70 30L74 42Q48 50 22 42Z', '#E0C08A') +
    line('M24 41Q48 49 72 41', '#B5392E', 5) +
    circle(46, 63, 11, '#F6E9CB') +
    line('M46 70V57M46 62L41 58M46 62L51 58', '#8A6A2A', 2.6),
  token: ([, deep]: Tint) =>
    line('M48 8V20', '#C4392E', 4) +
    path('M30 22Q48 10 66 22L70 70Q48 88 26 70Z', gold.dark) +
    path('M34 26Q48 16 62 26L65 66Q48 80 31 66Z', gold.base) +
    rect(41, 34, 14, 30, deep, 'rx="3"') +
    line('M45 41H51M48 41V58M45 50H51', gold.light, 3),
  // Bowl on its stand, with the lid beside it
  tea: ([main, deep]: Tint) =>
    ellipse(46, 80, 33, 7, deep) +
    ellipse(46, 78, 33, 7, main) +
    path('M14 38H74Q70 68 56 76H32Q18 68 14 38Z', '#F4EFE2') +
    path('M58 38H74Q70 68 56 76H46Q60 62 58 38Z', '#DDD3BB') +
    line('M19 54Q44 64 69 54', main, 4) +
    ellipse(44, 38, 30, 8, '#FFFDF6') +
    ellipse(44, 39, 25, 6, '#B9813F') +
    group(
      'translate(76 66) rotate(62)',
      path('M-20 4Q-14 -10 0 -10Q14 -10 20 4Z', '#F4EFE2') +
        rect(-5, -15, 10, 6, main, 'rx="2"') +
        line('M-20 4H20', '#DDD3BB', 3.4),
    ) +
    line('M34 26q-6-6 0-12q5-5 0-10M52 26q-6-6 0-12q5-5 0-10', '#FFFFFF', 4, 'opacity=".85"'),
  pill: ([main, deep]: Tint) =>
    path('M22 40H74L70 74Q48 84 26 74Z', '#F4EFE2') +
    path('M60 40H74L70 74Q62 78 54 79Q62 62 60 40Z', '#DDD3BB') +
    line('M25 56Q48 64 71 56', main, 4) +
    circle(34, 38, 11, deep) +
    circle(61, 38, 11, deep) +
    circle(48, 32, 14, deep) +
    circle(47, 31, 12.5, main) +
    shine('M40 29Q41 24 46 23', 3.6),
  flower: ([main, deep]: Tint) =>
    line('M48 52Q46 70 52 88M50 74Q36 74 32 62', '#4F7A54', 5) +
    path('M50 76Q30 78 26 58Q44 58 50 76ZM51 82Q70 80 72 64Q56 64 51 82Z', '#6E9A68') +
    [0, 72, 144, 216, 288]
      .map((turn) =>
        group(
          `rotate(${turn} 48 36)`,
          path('M48 36Q30 24 40 10Q48 4 56 10Q66 24 48 36Z', turn > 0 && turn < 200 ? deep : main),
        ),
      )
      .join('') +
    circle(48, 36, 6, gold.light),
  hairpin: ([main, deep]: Tint) =>
    line('M18 80L66 30', gold.dark, 6) +
    line('M18 78L66 28', gold.base, 4) +
    flower(64, 30, 20, main, gold.light) +
    line('M72 48V60M80 42V56', gold.base, 2.4) +
    circle(72, 64, 4.5, deep) +
    circle(80, 60, 4.5, deep),
  pearl: ([main, deep]: Tint) =>
    path('M14 56Q48 34 82 56Q78 82 48 82Q18 82 14 56Z', deep) +
    path('M14 56Q48 44 82 56Q48 72 14 56Z', main) +
    line('M30 66L26 76M42 70L40 81M54 70L56 81M66 66L70 76', gold.light, 2.4, 'opacity=".7"') +
    circle(48, 42, 19, '#D9C9B4') +
    circle(46, 40, 17, '#FBF5EA') +
    shine('M36 38Q38 30 46 29', 4, 1),
  helmet: () =>
    path('M48 12Q60 -2 76 10Q64 14 52 24Z', '#C4392E') +
    path('M16 56Q16 18 48 18Q80 18 80 56L82 82L66 86L62 62H34L30 86L14 82Z', '#8E979B') +
    path('M16 56Q16 18 48 18Q32 30 32 56L30 86L14 82Z', '#BCC5C6') +
    path('M12 56Q48 36 84 56V46Q48 24 12 46Z', gold.base) +
    circle(48, 38, 6, '#C4392E'),
  key: ([main, deep]: Tint) =>
    group(
      'rotate(40 48 48)',
      hollow(48, 25, 13, deep, 9) +
        hollow(48, 23.5, 13, main, 8) +
        path('M44 38H52V88H44Z', main) +
        path('M48 38H52V88H48ZM52 66H64V73H52ZM52 78H60V85H52Z', deep) +
        path('M50 66H64V71H50ZM50 78H60V83H50Z', main) +
        circle(48, 23.5, 5, '#8A2A24') +
        circle(47, 22.5, 3.5, '#C4473A') +
        shine('M37 20Q40 13 47 12', 3, 0.7),
    ),
  card: ([main, deep]: Tint) =>
    group(
      'rotate(-6 48 48)',
      rect(22, 12, 54, 74, deep, 'rx="6"') +
        rect(20, 10, 54, 74, gold.base, 'rx="6"') +
        rect(24, 14, 46, 66, '#F6E9CB', 'rx="3"') +
        path('M24 66Q26 52 47 50Q68 52 70 66V77Q70 80 67 80H27Q24 80 24 77Z', main) +
        circle(47, 39, 11, '#F0CBA4') +
        path('M35 38Q34 24 47 24Q60 24 59 38Q53 32 47 32Q41 32 35 38Z', ink) +
        circle(47, 22, 4.5, ink) +
        line('M40 52L47 62L54 52', cream, 3.4),
    ),
  hat: ([main, deep]: Tint) =>
    rect(2, 51, 92, 9, deep, 'rx="4.5"') +
    rect(4, 52, 88, 3, main, 'rx="1.5"') +
    path('M31 50V30Q31 14 48 14Q65 14 65 30V50Z', deep) +
    path('M34 50V30Q34 17 47 17Q56 17 58 26Q54 40 56 50Z', main, 'opacity=".75"') +
    path('M25 72V56Q25 36 48 36Q71 36 71 56V72Z', main) +
    path('M58 37.5Q71 42 71 56V72H60Q64 52 58 37.5Z', deep, 'opacity=".6"') +
    rect(23, 66, 50, 10, gold.base, 'rx="3"') +
    rect(41, 60, 14, 18, gold.dark, 'rx="3"') +
    rect(43, 62, 10, 14, '#8CC7AE', 'rx="2"') +
    shine('M32 54Q33 45 41 43', 3.4, 0.5),
  shield: ([main, deep]: Tint) =>
    path('M48 10Q64 20 80 20Q82 66 48 88Q14 66 16 20Q32 20 48 10Z', gold.base) +
    path('M48 18Q62 26 73 27Q74 60 48 78Q22 60 23 27Q34 26 48 18Z', main) +
    path('M48 18Q62 26 73 27Q74 60 48 78Z', deep) +
    circle(48, 46, 12, gold.dark) +
    circle(48, 45, 10.5, gold.light),
  lantern: ([main, deep]: Tint) =>
    line('M48 6V16', gold.dark, 4) +
    ellipse(48, 46, 31, 27, deep) +
    ellipse(46, 45, 27, 26, main) +
    line('M36 22Q24 46 36 70M60 22Q72 46 60 70M48 20V72', gold.light, 2.4, 'opacity=".6"') +
    rect(34, 14, 28, 8, gold.base, 'rx="3"') +
    rect(34, 70, 28, 8, gold.base, 'rx="3"') +
    line('M42 80V90M48 80V93M54 80V90', '#C4392E', 3.4),
  letter: ([main]: Tint) =>
    rect(12, 24, 74, 52, '#D9C199', 'rx="5"') +
    rect(10, 21, 74, 52, '#F8EDD4', 'rx="5"') +
    line('M13 25L47 50L81 25', '#C9AC78', 4) +
    circle(47, 51, 11, gold.dark) +
    circle(47, 50, 10, main) +
    path('M47 44L53 50L47 56L41 50Z', gold.light),
  laurel: ([main, deep]: Tint) =>
    [-1, 1]
      .map((side) =>
        group(
          `translate(48 0) scale(${side} 1)`,
          line('M2 82Q34 74 30 26', deep, 4) +
            path(
              'M30 30Q22 18 30 8Q40 18 30 30ZM32 46Q42 42 44 28Q30 30 32 46ZM29 60Q40 60 46 48Q32 46 29 60ZM22 72Q32 76 42 66Q30 60 22 72ZM27 48Q16 42 18 30Q28 34 27 48ZM22 64Q12 58 14 46Q24 52 22 64Z',
              main,
            ),
        ),
      )
      .join('') + path('M48 32L53 43L65 44L56 52L59 64L48 58L37 64L40 52L31 44L43 43Z', gold.base),
  openChest: (color: Tint) =>
    lid(color) +
    circle(36, 40, 9, '#E9B84C') +
    circle(60, 40, 9, '#E9B84C') +
    circle(48, 36, 11, '#FCE9A8') +
    box(color) +
    rect(41, 42, 14, 15, gold.light, 'rx="3"'),
  emptyChest: (color: Tint) => lid(color) + box(color),
} satisfies Record<string, (tint: Tint) => string>;

export type ObjectKind = keyof typeof objects;

export const draw = (kind: ObjectKind, color: Tint = tints[0]!): string => objects[kind](color);

/** A tied bag with a picture of its contents. */
export const inPouch = (thing: string, [main, deep]: Tint): string =>
  path('M36 30Q2 62 16 84Q20 92 34 92H62Q76 92 80 84Q94 62 60 30Z', main) +
  path('M60 30Q94 62 80 84Q76 92 62 92H54Q78 70 56 30Z', deep) +
  path('M30 8Q40 14 48 8Q56 14 66 8L60 30H36Z', main) +
  line('M34 30H62M40 32L34 44M44 32L46 46', gold.base, 5) +
  group('translate(22 39) scale(.52)', thing);

const ranks = [
  [1, 23, 45, 23],
  [23, 0, 1, 44, 45, 44],
  [1, 0, 45, 0, 1, 46, 45, 46],
  [1, 0, 45, 0, 23, 23, 1, 46, 45, 46],
] as const;

/** Copies of a drawing as a group. `size` 0 to 3 selects its formation. */
export const asTroop = (one: string, size: number): string =>
  ranks[size]!.flatMap((x, at, all) =>
    at % 2 ? [] : group(`translate(${x} ${all[at + 1]}) scale(.52)`, one),
  ).join('');

/** An open chest with an object in it. */
export const inChest = (thing: string, color: Tint): string =>
  lid(color) + group('translate(16 -3) scale(.66)', thing) + box(color);
