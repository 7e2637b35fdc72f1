import { both, circle, ellipse, gold, group, ink, line, path } from '../../kit';
import { type Family, familyOf } from '../../picture';

const red = '#C4392E';

const drum =
  line('M60 70V114', '#8A5A3A', 7) +
  both(line('M86 46Q100 50 104 60', gold.dark, 3) + circle(104, 64, 6, gold.base), 60) +
  circle(60, 44, 31, red) +
  circle(60, 44, 23, '#F6E9CB') +
  path('M60 30L72 44L60 58L48 44Z', red);

const pinwheel =
  line('M60 50V114', '#8A5A3A', 6) +
  [red, gold.base, '#3E826D', '#35587C']
    .map((color, i) =>
      group(`translate(60 48) rotate(${90 * i})`, path('M0 0Q6 -42 38 -38Q28 -8 0 0Z', color)),
    )
    .join('') +
  circle(60, 48, 6, gold.light);

const carp =
  path('M84 56L112 32Q106 56 114 84Z', '#E9A83C') +
  path('M10 60Q34 22 70 34Q92 44 92 58Q90 78 66 86Q32 94 10 60Z', '#E4673C') +
  path('M38 34Q50 14 66 34Z', '#E9A83C') +
  path('M10 60Q22 38 42 33Q54 60 40 86Q20 80 10 60Z', '#FFF6E6') +
  line('M56 46q10 8 0 16M56 66q10 7 0 14M72 48q9 7 0 14', gold.light, 4) +
  circle(30, 54, 4.5, ink);

const rabbit =
  both(
    path('M42 44Q26 4 42 4Q56 6 54 42Z', '#FBF3E3') + path('M44 38Q36 14 42 12Q48 16 48 38Z', '#F2B6A8'),
    60,
  ) +
  ellipse(60, 92, 30, 24, '#FBF3E3') +
  ellipse(60, 58, 31, 26, '#FBF3E3') +
  both(circle(48, 56, 4, ink) + ellipse(40, 66, 6, 4, '#F2B6A8'), 60) +
  path('M56 66H64L60 71Z', red) +
  path('M36 80Q60 92 84 80L82 90Q60 100 38 90Z', red) +
  circle(60, 94, 6, gold.base);

const tiger =
  both(circle(32, 32, 14, '#E9A83C') + circle(32, 32, 7, '#F2B6A8'), 60) +
  ellipse(60, 62, 44, 38, '#E9A83C') +
  ellipse(60, 78, 22, 16, '#FFF6E6') +
  line('M50 30H70M53 38H67M60 28V42', ink, 4) +
  both(
    circle(42, 58, 8, '#FFF6E6') + circle(43, 59, 4.5, ink) + line('M18 62H30M20 74L31 72', ink, 3.4),
    60,
  ) +
  path('M54 70H66L60 76Z', red) +
  line('M52 82Q60 88 68 82', ink, 3);

const toys = [drum, pinwheel, carp, rabbit, tiger];

/** `scene/nursery/toy/0`: the toys that distinguish babies, who all look alike. */
export const families: Family[] = [
  familyOf(
    'toys',
    'scene/nursery/toy/',
    Object.fromEntries(toys.map((svg, i) => [i, () => ({ width: 120, height: 120, svg })])),
  ),
];
