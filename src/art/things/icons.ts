import { circle, group, line, path, rect } from '../kit';
import type { Family } from '../picture';
import { draw } from './objects';

/** One-color signs, 48 x 48. */
export const signs: Record<string, (color: string) => string> = {
  sword: (c) =>
    group(
      'rotate(45 24 24)',
      path('M21 4L24-2L27 4V30H21Z', c) + rect(15, 30, 18, 4, c, 'rx="2"') + rect(22, 34, 4, 11, c, 'rx="2"'),
    ),
  scroll: (c) =>
    path('M10 10H32V36H10Z', c) + rect(6, 7, 30, 6, c, 'rx="3"') + rect(12, 35, 30, 6, c, 'rx="3"'),
  seal: (c) =>
    rect(9, 28, 30, 12, c, 'rx="2"') + path('M15 26Q14 14 20 14Q20 7 24 7Q28 7 28 14Q34 14 33 26Z', c),
  lotus: (c) =>
    path('M24 8Q32 18 24 34Q16 18 24 8ZM8 18Q20 18 22 35Q10 32 8 18ZM40 18Q28 18 26 35Q38 32 40 18Z', c) +
    line('M12 40H36', c, 4),
  close: (c) => line('M14 14L34 34M34 14L14 34', c, 5.5),
  plus: (c) => line('M24 12V36M12 24H36', c, 6),
  minus: (c) => line('M12 24H36', c, 6),
  more: (c) => line('M10 24h.1M24 24h.1M38 24h.1', c, 9),
  check: (c) => line('M11 25L20 34L38 14', c, 6),
  sort: (c) => line('M16 10V36M9 29L16 37L23 29M32 38V12M25 19L32 11L39 19', c, 4.4),
  arrow: (c) => line('M18 10L32 24L18 38', c, 6),
  up: (c) => line('M24 39V11M12 22L24 10L36 22', c, 6),
  palace: (c) =>
    path('M4 20Q14 18 18 8H30Q34 18 44 20L42 25H6Z', c) + path('M10 28H38V40H28V33Q24 29 20 33V40H10Z', c),
  court: (c) =>
    path(
      'M13 18Q14 6 24 6Q34 6 35 18L46 17V22L35 23Q24 18 13 23L2 22V17ZM16 25Q24 21 32 25Q32 35 24 37Q16 35 16 25ZM8 45Q10 37 18 37Q24 42 30 37Q38 37 40 45Z',
      c,
    ),
  stores: (c) =>
    path(
      'M14 16Q24 22 34 16L41 32Q44 43 34 43H14Q4 43 7 32ZM15 12Q11 5 18 7Q24 3 30 7Q37 5 33 12Q24 17 15 12Z',
      c,
    ),
  campaign: (c) => line('M12 6V44', c, 4) + path('M15 8Q28 4 42 12Q34 18 42 30Q26 24 15 30Z', c),
  realm: (c) =>
    path(
      'M5 12L17 7L31 12L43 7V36L31 41L17 36L5 41ZM16 12V31L18 32V13ZM30 17V36L32 35V16Z',
      c,
      'fill-rule="evenodd"',
    ),
  letters: (c) => path('M5 12H43L24 27ZM5 16L24 31L43 16V38H5Z', c),
  gifts: (c) =>
    path(
      'M7 18H41V26H7ZM10 28H22V43H10ZM26 28H38V43H26ZM22 17Q8 16 13 8Q20 5 24 15Q28 5 35 8Q40 16 26 17Z',
      c,
    ),
  shop: (c) =>
    path(
      'M24 4A20 20 0 1 0 24 44A20 20 0 1 0 24 4ZM24 8.5A15.5 15.5 0 1 1 24 39.5A15.5 15.5 0 1 1 24 8.5ZM24 11.5A12.5 12.5 0 1 0 24 36.5A12.5 12.5 0 1 0 24 11.5ZM18.5 18.5H29.5V29.5H18.5Z',
      c,
      'fill-rule="evenodd"',
    ),
  events: (c) =>
    path(
      'M10 10H38Q42 10 42 14V38Q42 42 38 42H10Q6 42 6 38V14Q6 10 10 10ZM10 20V38H38V20Z',
      c,
      'fill-rule="evenodd"',
    ) +
    line('M15 6V12M33 6V12', c, 4) +
    path('M24 22L26.4 27L32 27.6L28 31.4L29 37L24 34.2L19 37L20 31.4L16 27.6L21.6 27Z', c),
  settings: (c) =>
    [0, 45, 90, 135, 180, 225, 270, 315]
      .map((turn) => group(`rotate(${turn} 24 24)`, rect(20, 3, 8, 10, c, 'rx="2"')))
      .join('') + circle(24, 24, 11, 'none', `stroke="${c}" stroke-width="8"`),
  sound: (c) => path('M6 18H14L25 8V40L14 30H6Z', c) + line('M31 17Q36 24 31 31M36.5 11Q45 24 36.5 37', c, 4),
  mute: (c) => path('M6 18H14L25 8V40L14 30H6Z', c) + line('M32 18L43 30M43 18L32 30', c, 4.4),
  music: (c) =>
    line('M18 36V12L38 8V31', c, 4.4) +
    path('M18 11L38 7V14L18 18Z', c) +
    circle(13, 36, 6, c) +
    circle(33, 31.5, 6, c),
  language: (c) =>
    circle(24, 24, 18, 'none', `stroke="${c}" stroke-width="3.6"`) +
    line('M6 24H42M24 6Q12 24 24 42M24 6Q36 24 24 42', c, 3.2),
  chat: (c) =>
    path(
      'M10 8H38Q44 8 44 14V28Q44 34 38 34H24L13 43V34H10Q4 34 4 28V14Q4 8 10 8ZM13 16V19H35V16ZM13 23V26H28V23Z',
      c,
      'fill-rule="evenodd"',
    ),
  friends: (c) =>
    circle(17, 15, 8, c) +
    path('M3 40Q4 26 17 26Q30 26 31 40Z', c) +
    path('M28 8Q40 8 39 18Q38 24 31 23Q35 15 28 8ZM31 26Q44 27 45 40H36Q36 31 31 26Z', c),
  person: (c) => circle(24, 15, 9.5, c) + path('M6 43Q8 27 24 27Q40 27 42 43Z', c),
  rank: (c) =>
    path(
      'M4 42V28H16V42ZM18 42V16H30V42ZM32 42V33H44V42ZM24 2L26 7H31L27 10L28.5 14L24 11.5L19.5 14L21 10L17 7H22Z',
      c,
    ),
  task: (c) =>
    path('M10 8H17Q18 4 24 4Q30 4 31 8H38V44H10ZM15 14V39H33V14Z', c, 'fill-rule="evenodd"') +
    line('M18.5 26L23 31L30 21', c, 3.6),
  clock: (c) =>
    circle(24, 24, 17, 'none', `stroke="${c}" stroke-width="4.4"`) + line('M24 14V25L31 29', c, 4.2),
  star: (c) => path('M24 4L30 17.5L44.5 19L33.8 28.8L36.8 43L24 35.7L11.2 43L14.2 28.8L3.5 19L18 17.5Z', c),
  info: (c) => circle(24, 12, 4, c) + line('M20 21H25V36M18 37H32', c, 5),
  help: (c) =>
    line('M15.5 17Q16 8 24.5 8Q33 8.5 33 16Q33 21 27 24Q24 26 24 30', c, 5.4) + circle(24, 39, 3.6, c),
  edit: (c) =>
    path(
      'M8 40L11 29L31 9Q34 6 37 9L39 11Q42 14 39 17L19 37ZM14 30L13 35L18 34L33 19L29 15Z',
      c,
      'fill-rule="evenodd"',
    ),
  dice: (c) =>
    path(
      'M13 6H35Q42 6 42 13V35Q42 42 35 42H13Q6 42 6 35V13Q6 6 13 6ZM16 12.5A3.5 3.5 0 1 0 16.010 12.5ZM32 28.5A3.5 3.5 0 1 0 32.010 28.5ZM24 20.5A3.5 3.5 0 1 0 24.010 20.5Z',
      c,
      'fill-rule="evenodd"',
    ),
  refresh: (c) => line('M38 18A16 16 0 1 0 40 27', c, 4.8) + path('M42 7V21H28Z', c),
  search: (c) =>
    circle(20, 20, 12, 'none', `stroke="${c}" stroke-width="5"`) + line('M29.5 29.5L41 41', c, 6),
  share: (c) =>
    line('M14 24L34 12M14 24L34 36', c, 4) +
    circle(12, 24, 7, c) +
    circle(35, 11, 6.5, c) +
    circle(35, 37, 6.5, c),
  lock: (c) => line('M15 22V16Q15 7 24 7Q33 7 33 16V22', c, 4.6) + rect(9, 21, 30, 22, c, 'rx="4"'),
  copy: (c) => path('M16 14H40V44H16ZM20 18V40H36V18Z', c, 'fill-rule="evenodd"') + line('M10 34V6H32', c, 4),
  heart: (c) => path('M24 42Q4 28 5 17Q7 7 16 8Q22 9 24 15Q26 9 32 8Q41 7 43 17Q44 28 24 42Z', c),
  bell: (c) =>
    path('M8 35Q13 31 13 20Q13 9 24 9Q35 9 35 20Q35 31 40 35Z', c) +
    circle(24, 8, 3.5, c) +
    circle(24, 39, 4.2, c),
  megaphone: (c) =>
    path('M6 19H14L36 7V39L14 28H6ZM11 30H18L21 41H14Z', c) + line('M41 17Q44 23 41 29', c, 3.6),
  exit: (c) => path('M8 6H28V12H14V36H28V42H8Z', c) + line('M20 24H40M32 15L41 24L32 33', c, 4.8),
  crown: (c) => path('M6 36L4 14L15 22L24 8L33 22L44 14L42 36ZM7 39H41V43H7Z', c),
  fight: (c) => {
    const sword =
      path('M20.5 2L24-4L27.5 2V30H20.5Z', c) +
      rect(15, 30, 18, 4.5, c, 'rx="2"') +
      rect(22, 34, 4, 10, c, 'rx="2"');
    return group('rotate(45 24 24)', sword) + group('rotate(-45 24 24)', sword);
  },
};

const half = (svg: string) => group('scale(.5)', svg);

/** Signs with their own colors. */
const coloured: Record<string, string> = {
  coin: half(draw('coin')),
  ingot: half(draw('ingot')),
  grain: half(draw('grain')),
  troop: half(draw('helmet')),
};

/** Marks have fixed colors; other signs are white, to be tinted. */
const marks: Record<string, string> = {
  sword: '#C4392E',
  scroll: '#2F6C9A',
  seal: '#A8701C',
  lotus: '#2F7A60',
};

const names = [
  ...Object.keys(signs),
  ...Object.keys(coloured),
  ...Object.keys(marks).map((name) => `${name}-mark`),
];

export const icons: Family = {
  name: 'icons',
  paths: new RegExp(`^icon/(${names.join('|')})$`),
  draw: ([, name = '']) => {
    const mark = name.replace('-mark', '');
    const color = mark === name ? '#FFFFFF' : marks[mark]!;
    return { width: 48, height: 48, svg: coloured[name] ?? signs[mark]!(color) };
  },
  samples: names.map((name) => `icon/${name}`),
};
