import { both, circle, flower, gold, gradient, group, ink, line, path, rect } from '../../kit';
import { childBust } from '../../people/children';
import { type Family, familyOf, type Picture } from '../../picture';
import { cat } from '../animals';
import { books, candle } from '../bits';
import { at, glow } from '../nature';

const width = 704;
const middle = width / 2;
const openBook =
  path('M-86 0Q-42 -20 0 0Q42 -20 86 0L74 -52Q38 -70 0 -50Q-38 -70 -74 -52Z', '#8C1F1A') +
  path('M-78 -6Q-40 -24 0 -6Q40 -24 78 -6L68 -54Q36 -70 0 -52Q-36 -70 -68 -54Z', '#FBF3E0') +
  line('M0 -52V-6', '#B99A62', 3);

/** The top of the bookcase, with a reading child. */
function top(): Picture {
  const wood = gradient('#A85C38', '#5E2A1C');
  return {
    width,
    height: 330,
    svg:
      glow(middle, 150, 350, 150, '#FFC98A', 0.75) +
      at(middle - 118, 6, 1.18, childBust(6, 'girl').svg) +
      at(middle, 262, 0.96, openBook) +
      books(122, 258, 5, 3, 120) +
      books(560, 258, 3, 8, 120) +
      at(558, 190, 0.72, cat.sits) +
      at(214, 254, 0.9, candle) +
      wood.defs +
      path('M0 256H704L690 296H14Z', wood.fill) +
      line('M2 257H702', '#F0B080', 4) +
      rect(14, 296, 676, 34, '#4A1F16') +
      line('M20 313H684', gold.base, 8, 'stroke-dasharray="2 26"') +
      line('M14 297H690M14 329H690', gold.base, 3) +
      both(flower(60, 313, 11, gold.light, '#A92D23'), middle),
  };
}

/** The frame of the bookcase, without shelves. */
const bookcase = (): Picture => ({
  width,
  height: 120,
  slice: [40, 30, 40, 50],
  svg:
    rect(14, 0, 676, 112, '#2A120E') +
    both(
      rect(14, 0, 22, 112, '#8C4A2E') + rect(28, 0, 8, 112, '#4A2018') + line('M17 0V112', '#D08A5A', 2),
      middle,
    ) +
    rect(6, 88, 692, 30, '#4A1F16', 'rx="4"') +
    rect(6, 84, 692, 24, '#9A5434', 'rx="4"') +
    line('M10 86H694', '#F0B080', 3),
});

/** A shelf; the next one to be read is lit. */
function shelf(isLit: boolean): Picture {
  const [w, h] = [632, 168];
  const back = isLit ? gradient('#9A4C28', '#6E321C') : gradient('#34160F', '#482216');
  const boards = [0.25, 0.5, 0.75].map((q) => `M${w * q} 0V150`).join('');
  return {
    width: w,
    height: h,
    svg:
      back.defs +
      rect(0, 0, w, 152, back.fill) +
      line(boards, '#1C0A06', 2, 'opacity=".35"') +
      rect(0, 0, w, 12, '#120604', 'opacity=".4"') +
      rect(0, 162, w, 6, '#120604') +
      rect(0, 148, w, 16, isLit ? '#D08A4E' : '#8C4A2E') +
      line(`M0 149.5H${w}`, isLit ? '#FFE0A0' : '#C98A5A', 3),
  };
}

/** The stamp on completed shelves. */
const done = (): Picture => ({
  width: 116,
  height: 116,
  svg: group(
    'rotate(-12 58 58)',
    circle(58, 58, 52, '#10291F', 'opacity=".5"') +
      circle(58, 56, 50, 'none', 'stroke="#8CC7AE" stroke-width="6"') +
      circle(58, 56, 41, 'none', 'stroke="#8CC7AE" stroke-width="2.5"') +
      line('M36 58L52 74L82 38', '#8CC7AE', 11),
  ),
});

/** The sign of a student's merit. */
const merit = (): Picture => ({
  width: 48,
  height: 48,
  svg:
    path(
      'M6 34Q14 28 24 34Q34 28 42 34V16Q34 10 24 16Q14 10 6 16Z',
      '#FBF3E0',
      `stroke="${ink}" stroke-width="2.5"`,
    ) +
    line('M24 16V34', '#B99A62', 2.4) +
    path(
      'M24 2L27 9L34 10L29 15L30 22L24 18L18 22L19 15L14 10L21 9Z',
      '#F0B93C',
      `stroke="${ink}" stroke-width="2"`,
    ),
});

export const families: Family[] = [
  familyOf('library', 'scene/library/', {
    top,
    bookcase,
    shelf: () => shelf(false),
    shelfLit: () => shelf(true),
    done,
    merit,
  }),
];
