/*
 * Draws the emblem of a player's title: a picture in a wreath. The last three digits of the icon
 * number choose an entry of `meanings`, which leads to a drawing in `own`, a sign through `bold`
 * or an object through `draw`. The title's quality in the table decides the color of the wreath.
 * The drawings here use a square of 96 units with its center at 48, and `emblem` scales them down
 * to fit inside.
 */
import { int, table, text } from '../../core/table';
import {
  both,
  circle,
  cream,
  ellipse,
  flower,
  gold,
  group,
  ink,
  line,
  path,
  pick,
  quality,
  rect,
} from '../kit';
import { sign } from './emblems';
import { draw, type ObjectKind, type Tint, tints } from './objects';

/**
 * The names depend on the order of `tints`; the cast only tells the compiler that there are five.
 * Each tint is a main color with a deeper one.
 */
const [red, blue, green, plum, amber] = tints as readonly [Tint, Tint, Tint, Tint, Tint];

/** A one-color sign with its shade. */
const bold = (name: string, [main, deep]: Tint): string =>
  group('translate(3 6) scale(1.9)', sign(name, deep)) + group('translate(3 2) scale(1.9)', sign(name, main));

/**
 * The crest consists of four arcs of 21, from 6 to 90, where `t` mirrors the previous curve so
 * that crests and troughs alternate. `y` is the height of the crest; the water reaches about 35
 * below it.
 */
const waves = (y: number, [main, deep]: Tint): string =>
  path(`M6 ${y}q10-12 21 0t21 0t21 0t21 0V${y + 28}Q48 ${y + 42} 6 ${y + 28}Z`, deep) +
  line(`M8 ${y + 2}q10-12 20 0t20 0t20 0t20 0M12 ${y + 16}q9-10 18 0t18 0t18 0t18 0`, main, 5);

/**
 * Drawn upright with the tip down and then turned around the center, so a positive `turn` moves
 * the tip to the left.
 */
const brush = (turn: number): string =>
  group(
    `rotate(${turn} 48 48)`,
    rect(44, 2, 8, 58, '#8C5A3C', 'rx="3"') +
      rect(43, 52, 10, 8, gold.base) +
      path('M42 60H54Q56 78 48 92Q40 78 42 60Z', ink),
  );

/** Drawings that only titles use. */
const own = {
  cauldron: () =>
    line('M28 70L24 88M68 70L72 88M48 74V90', gold.dark, 9) +
    path('M16 40H80Q80 78 48 78Q16 78 16 40Z', gold.base) +
    path('M58 40H80Q80 74 54 78Q64 62 58 40Z', gold.dark, 'opacity=".6"') +
    rect(12, 34, 72, 10, gold.dark, 'rx="4"') +
    line('M22 34V18H34V34M62 34V18H74V34', gold.base, 7) +
    line('M30 56h10v8M66 56H56v8', '#5A3A14', 4),
  pillar: () =>
    rect(34, 18, 28, 62, red[0]) +
    rect(50, 18, 12, 62, red[1]) +
    path('M26 8H70L62 22H34Z', gold.base) +
    path('M34 76H62L72 90H24Z', gold.dark) +
    line('M36 40Q48 50 60 36M36 62Q48 72 60 58', gold.light, 5),
  // The sword is mirrored within the 96 units, so that 20 becomes 76, and the brush is painted
  // over it.
  penAndSword: () => group('translate(96 0) scale(-1 1)', draw('sword', blue)) + brush(42),
  brush: () => brush(34),
  sea: () => circle(48, 34, 22, red[0]) + waves(46, blue),
  stream: () => waves(26, green) + circle(66, 20, 8, '#FBF5EA'),
  peach: () =>
    path('M48 88Q8 70 14 40Q20 18 48 30Q76 18 82 40Q88 70 48 88Z', '#F2B6A8') +
    path('M48 88Q62 60 48 30Q76 18 82 40Q88 70 48 88Z', '#D8766F') +
    path('M48 30Q24 28 22 10Q44 8 48 30ZM48 30Q56 10 76 14Q70 32 48 30Z', green[0]),
  boat: () =>
    line('M20 14L34 60M44 12L52 60M68 14L70 60', '#8C5A3C', 5) +
    path('M4 44Q10 60 22 58H74Q86 58 92 36Q96 80 70 80H28Q8 78 4 44Z', red[0]) +
    line('M18 68H78', gold.base, 5) +
    circle(86, 48, 4, gold.light) +
    line('M8 88q10-7 20 0t20 0t20 0t20 0', blue[0], 5),
  // The second shape follows the rim of the disc clockwise from the top to the lower left and
  // returns on a flatter arc of 44, which leaves a shaded crescent.
  moon: () => circle(48, 48, 38, '#F6EBC8') + path('M48 10A38 38 0 1 1 20 74A44 44 0 0 0 48 10Z', amber[0]),
  hills: () =>
    path('M2 84L38 22L74 84Z', green[1]) +
    path('M30 84L62 36L94 84Z', green[0]) +
    path('M38 22L48 40L38 36L28 40Z', cream) +
    circle(78, 22, 10, red[0]),
  kite: () =>
    path('M48 6L80 40L48 70L16 40Z', red[0]) +
    path('M48 6L80 40L48 70Z', amber[0]) +
    line('M16 40H80M48 6V70', cream, 3) +
    line('M48 70Q60 80 46 92', red[1], 4),
  leaf: () =>
    path('M48 6L58 28L80 20L74 44L92 54L66 66L52 82H44L30 66L4 54L22 44L16 20L38 28Z', red[0]) +
    line('M48 20V92M48 58L30 42M48 58L66 42', gold.light, 4),
  plumBlossom: () => flower(48, 48, 34, '#F9D5CA', red[0]) + flower(78, 18, 12, '#FFFFFF', red[0]),
};

/**
 * Pictures by title number, from 1: an object with its color, a sign (marked by `!`), or one of the drawings
 * above.
 */
const meanings: readonly (keyof typeof own | readonly [ObjectKind | `${string}!`, Tint])[] = [
  'cauldron',
  'pillar',
  'penAndSword',
  'sea',
  ['heart!', red],
  ['scroll', red],
  ['shield', blue],
  ['lotus!', green],
  ['ingot', amber],
  'peach',
  ['helmet', red],
  'brush',
  ['jade', green],
  ['gourd', amber],
  ['coin', amber],
  ['fan', plum],
  ['campaign!', red],
  ['bell!', amber],
  'stream',
  ['book', green],
  ['seal', red],
  ['sword', red],
  ['flower', red],
  ['lantern', red],
  'kite',
  'boat',
  ['star!', amber],
  'moon',
  'hills',
  ['crown!', plum],
  ['hat', blue],
  ['tea', green],
  ['chest', red],
  ['lantern', amber],
  ['pill', red],
  ['hairpin', red],
  ['fan', green],
  'leaf',
  'plumBlossom',
  ['crown!', amber],
];

/** One side of the wreath, from the bottom up. */
const sprig = [100, 122, 144, 166, 188, 210]
  .map((turn) =>
    group(`rotate(${turn} 48 48) translate(89 48) rotate(66)`, ellipse(0, 0, 9.5, 4.6, 'currentColor')),
  )
  .join('');

export const titles = table('cfg_title', { icon: int, name1: text, quality: int });

/** The picture of a title, in a wreath colored by its quality. */
export function emblem(icon: number): string {
  // Position in the list is what ties a drawing to its title, so inserting an entry shifts all
  // later ones. An icon ending in 004 gives index 3, the sea.
  const meaning = pick(meanings, (icon % 1000) - 1);
  // A title that isn't in the table gets the color of quality 1.
  const { deep } = quality(titles.get(icon)?.quality ?? 1);
  // A plain string names a drawing in `own`. In a pair, the trailing `!` marks a sign and is cut
  // off before the lookup; the compiler can't conclude the rest from `endsWith`, hence the cast.
  const thing =
    typeof meaning === 'string'
      ? own[meaning]()
      : meaning[0].endsWith('!')
        ? bold(meaning[0].slice(0, -1), meaning[1])
        : draw(meaning[0] as ObjectKind, meaning[1]);
  // The leaves are filled with `currentColor`, so the color of the group dyes them. They lie 41
  // from the center, and the gold knot at 48 + 41 = 89 sits at the bottom, where the sprig begins.
  // At .67 the picture takes up about 64 units, from 16 to 80 across.
  return (
    `<g color="${deep}">${both(sprig, 48)}</g>` +
    circle(48, 89, 4, gold.base) +
    group('translate(16 10) scale(.67)', thing)
  );
}
