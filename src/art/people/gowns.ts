import { both, circle, digits, ellipse, flower, gold, group, line, path, petals, pick, rect } from '../kit';
import { hand, pleat, pleats } from './cloth';
import type { Cloth, Tool, Woman } from './person';
import type { Dress } from './robes';

const cream = '#FFF3E4';

const flowers = (places: number[][], r: number, [, shade, trim]: Cloth) =>
  line(places.map(([x, y]) => petals(x!, y!, r)).join(''), trim, r) +
  line(places.map(([x, y]) => `M${x} ${y}h.1`).join(''), shade, r * 0.6);

/** A high-waisted skirt. */
const skirt = (cloth: Cloth, pattern: string) => {
  const [base, shade, trim] = cloth;
  return (
    path(
      'M66 276C58 390 34 550 -10 672Q12 696 40 690Q66 712 100 702Q134 712 160 690Q188 696 210 672C166 550 142 390 134 276Z',
      base,
    ) +
    path(
      'M114 276C134 400 152 560 152 696L160 690Q188 696 210 672C166 550 142 390 134 276Z',
      shade,
      'opacity=".5"',
    ) +
    pleats(
      [
        pleat(74, 300, 16, 688, 8, 10),
        pleat(86, 300, 58, 702, 8, 4),
        pleat(100, 300, 102, 700, 7),
        pleat(114, 300, 146, 700, 7, -4),
        pleat(124, 300, 184, 688, 7, -10),
      ],
      shade,
      0.55,
    ) +
    pattern +
    line('M-5 656Q16 678 42 672Q68 694 100 684Q132 694 158 672Q184 678 205 656', trim, 6)
  );
};

const neck = ([base, shade]: Woman['skin']) =>
  path('M89 120L88 154C80 163 68 168 56 174L100 230L144 174C132 168 120 163 112 154L111 120Z', base) +
  path('M89 130Q100 144 111 130L112 147Q100 153 88 147Z', shade, 'opacity=".6"') +
  line('M78 172Q88 174 94 181M122 172Q112 174 106 181', shade, 1.8, 'opacity=".8"');

const bodice = ([base, shade, trim]: Cloth) =>
  path('M20 250C22 206 38 182 64 170L100 214L136 170C162 182 178 206 180 250L140 300H60Z', base) +
  path('M136 170C162 182 178 206 180 250L140 300H126Q146 230 136 170Z', shade, 'opacity=".5"') +
  path('M66 169L76 165L104 204L98 220Z', cream) +
  path('M63 171L68 168L99 212L94 222Z', trim) +
  path('M134 169L124 165L70 262L80 270Z', cream) +
  path('M138 171L133 168L74 272L88 276Z', trim);

const belt = ([, shade, trim]: Cloth) =>
  path('M62 256Q100 269 138 256L140 287Q100 301 60 287Z', shade) +
  line('M62 257Q100 270 138 257M60 286Q100 300 140 286', trim, 2.4) +
  path('M93 290C90 360 84 420 74 486L87 492C94 430 101 360 102 292Z', shade) +
  path('M100 292C106 370 112 440 124 512L136 504C122 440 112 370 109 290Z', shade) +
  ellipse(100, 279, 13, 10, trim) +
  ellipse(100, 279, 7, 5, shade);

/** Hands folded in front of the belt, with long sleeves. */
function foldedArms(cloth: Cloth, skin: Woman['skin']): string {
  const [base, shade, trim] = cloth;
  const sleeve =
    path(
      'M64 170C38 184 22 206 20 250C14 290 10 322 16 346C26 400 46 450 66 500Q86 490 98 458L101 312C84 314 70 304 66 284C62 240 58 210 64 170Z',
      base,
    ) +
    path(
      'M18 320Q32 396 62 486L72 470Q40 392 18 320ZM38 316Q50 376 78 452L84 434Q60 372 38 316Z',
      shade,
      'opacity=".5"',
    ) +
    line('M66 284C60 250 58 214 62 190', shade, 2.6, 'opacity=".7"') +
    path('M101 312L91 314C92 370 86 430 72 482L66 500Q86 490 98 458Z', trim) +
    flowers(
      [
        [36, 372],
        [52, 424],
        [46, 226],
      ],
      9,
      cloth,
    );
  return (
    both(sleeve) +
    path(
      'M180 250C186 290 190 322 184 346C174 400 154 450 134 500L122 488C158 420 172 320 156 200C174 214 180 232 180 250Z',
      shade,
      'opacity=".35"',
    ) +
    hand(91, 312, 70, skin, -1) +
    hand(107, 309, -66, skin)
  );
}

const hanging = (cloth: Cloth) => {
  const [base, shade, trim] = cloth;
  return (
    path(
      'M64 170C38 184 22 206 20 250C10 310 -8 384 -20 448Q10 482 54 460C62 390 66 330 68 284C62 240 58 210 64 170Z',
      base,
    ) +
    pleats([pleat(32, 260, 6, 462, 6, -2), pleat(60, 290, 36, 464, 5)], shade) +
    line('M68 284C60 250 58 214 62 190', shade, 2.6, 'opacity=".7"') +
    path('M-17 432Q12 466 56 444L54 461Q10 484 -20 450Z', trim) +
    flowers(
      [
        [20, 400],
        [42, 360],
      ],
      8,
      cloth,
    )
  );
};

const raised = (cloth: Cloth, skin: Woman['skin'], held: string) => {
  const [base, shade, trim] = cloth;
  return (
    path(
      'M136 170C162 184 178 206 180 250C188 292 192 322 184 346C196 396 206 440 200 484C174 494 148 468 138 428L122 280L136 256C142 264 146 266 150 262C146 230 142 200 136 170Z',
      base,
    ) +
    path(
      'M180 250C188 292 192 322 184 346C196 396 206 440 200 484C190 487 180 486 172 480C184 410 174 300 158 200C174 214 180 232 180 250Z',
      shade,
      'opacity=".45"',
    ) +
    pleats([pleat(142, 300, 166, 478, 6)], shade) +
    path('M122 280L136 256L143 268C140 320 148 400 168 476Q146 460 138 428Z', trim) +
    flowers(
      [
        [180, 420],
        [166, 380],
      ],
      8,
      cloth,
    ) +
    held +
    hand(121, 263, -24, skin)
  );
};

const held: Record<Tool, (color: Cloth) => string> = {
  fan: ([base]) =>
    group(
      'translate(117 262) rotate(-42)',
      line('M0 -18V58', '#8A5A3A', 5) +
        circle(0, -54, 39, gold.base) +
        circle(0, -54, 35.5, '#FBF1DC') +
        path('M-31 -38Q-10 -56 8 -48Q24 -42 32 -38Q20 -19 0 -18.5Q-22 -20 -31 -38Z', base, 'opacity=".5"') +
        line('M-26 -74Q-8 -76 8 -58M-4 -70Q-2 -80 8 -82', '#6B4A30', 2.6) +
        flower(10, -56, 8, '#E58C80', '#F6DC94') +
        flower(10, -80, 6, '#E58C80', '#F6DC94') +
        line('M0 58V74M-4 76V92M0 76V94M4 76V92', '#B5332E', 2.4),
    ),
  blossom: () =>
    group(
      'translate(118 262) rotate(24)',
      line('M2 40Q-4 0 0 -36Q4 -62 -8 -84M0 -36Q12 -52 24 -58', '#6B4A30', 4) +
        flower(-9, -86, 11, '#F2B6A8', '#B5332E') +
        flower(26, -60, 10, '#F2B6A8', '#B5332E') +
        flower(1, -56, 8, '#F9D5CA', '#B5332E') +
        flower(10, -92, 7, '#F9D5CA', '#B5332E'),
    ),
  book: ([base, shade]) =>
    group(
      'translate(100 250) rotate(-12)',
      path('M-24 -32H22V30H-24Z', shade) +
        path('M-27 -34H18V28H-27Z', base) +
        path('M-2 -28H12V0H-2Z', '#F6E9CB') +
        line('M-22 -32V26', '#F6E9CB', 2, 'stroke-dasharray="1 8"'),
    ),
  flute: () =>
    group(
      'translate(118 264) rotate(58)',
      line('M0 -78V64', '#6F8F56', 8) +
        line('M-2 -76V62', '#9DBB7C', 2) +
        line('M0 -50V-49M0 -36V-35M0 -22V-21', '#2A1D18', 4) +
        line('M0 66Q10 84 2 100', '#B5332E', 3),
    ),
  lotus: () =>
    group(
      'translate(116 262)',
      line('M-34 -8Q0 -22 10 6', '#6B4A30', 3.6) +
        line('M-34 -8V16', gold.base, 2) +
        path('M-60 34Q-52 14 -34 16Q-16 14 -8 34Q-16 58 -34 58Q-52 58 -60 34Z', '#E58C80') +
        path('M-46 36Q-42 18 -34 14Q-26 18 -22 36Q-26 56 -34 58Q-42 56 -46 36Z', '#F9D5CA') +
        line('M-34 60V80', '#B5332E', 3),
    ),
  spear: () =>
    group(
      'translate(121 262) rotate(25)',
      line('M0 -190V330', '#7A4A30', 6.5) +
        path('M0 -252L10 -216L3 -192H-3L-10 -216Z', '#DDE2E0') +
        path('M0 -252V-192H-3L-10 -216Z', '#F7F9F6') +
        path('M-8 -194H8L16 -156Q8 -166 4 -152Q0 -164 -5 -150Q-8 -164 -16 -154Z', '#C4392E'),
    ),
  sword: () =>
    group(
      'translate(119 262) rotate(28)',
      path('M-7 -22H7L6 206Q0 218 -6 206Z', '#2A1D18') +
        path('M-7 -22H0V210Q-4 210 -6 206Z', '#4F3A34') +
        line('M-7 -4H7M-7 60H7M-6 186H6', gold.base, 5) +
        rect(-17, -32, 34, 9, gold.base, 'rx="4"') +
        rect(-5, -76, 10, 44, '#5A2418', 'rx="3"') +
        circle(0, -80, 7, gold.base) +
        line('M0 -86Q14 -96 22 -78M22 -78V-52M18 -76V-54M26 -76V-54', '#B5332E', 2.4),
    ),
  parasol: () =>
    group(
      'translate(119 262) rotate(24)',
      line('M0 -58V214', '#8A5A3A', 6) +
        path('M-6 18L-19 176Q0 190 19 176L6 18Z', '#C4392E') +
        path('M2 18L6 184Q14 182 19 176L6 18Z', '#84211F', 'opacity=".6"') +
        line('M-4 22L-12 180M0 20V186M4 22L12 180', '#FFF3E4', 1.6, 'opacity=".8"') +
        line('M-9 60Q0 66 9 60', gold.base, 4) +
        line('M0 -58Q0 -74 14 -72', '#8A5A3A', 6),
    ),
  cup: ([base]) =>
    group(
      'translate(118 240)',
      line('M-6 -28q-7 -8 0 -16q6 -8 0 -16M8 -28q-7 -8 0 -16q6 -8 0 -16', '#FFFFFF', 3.4, 'opacity=".8"') +
        path('M-24 -20H24Q22 12 8 16H-8Q-22 12 -24 -20Z', '#F7F2E6') +
        path('M10 -20H24Q22 12 8 16H0Q12 4 10 -20Z', '#DDD3BB') +
        line('M-22 -6Q0 2 22 -6', base, 3.4) +
        ellipse(0, -20, 24, 6, '#F7F9F4') +
        ellipse(0, -19, 19, 4, '#B9813F'),
    ),
  brush: () =>
    group(
      'translate(120 258) rotate(26)',
      line('M0 -74V26', '#B5332E', 5) +
        circle(0, -76, 4, gold.base) +
        path('M-5 26H5Q6 42 0 56Q-6 42 -5 26Z', '#F6E9CB') +
        path('M-3 42Q0 46 3 42Q2 50 0 56Q-2 50 -3 42Z', '#2A1D18'),
    ),
};

/** Objects held by women without a trade. */
const pastimes: Tool[] = ['fan', 'blossom', 'book', 'flute', 'lotus'];

/** A long gauze scarf over both arms. */
function scarf(color: string): string {
  const end =
    path(
      'M30 262C-4 318 -40 380 -38 452C-36 520 -6 560 -22 612C-32 644 -62 650 -84 634C-52 632 -50 600 -58 560C-70 500 -74 430 -46 368C-22 318 14 300 44 290Z',
      color,
      'opacity=".8"',
    ) + line('M30 276C-10 330 -56 390 -54 460C-52 530 -28 560 -38 604', '#FFFFFF', 2, 'opacity=".55"');
  return end + group('translate(200 34) scale(-0.94 0.88)', end);
}

const gauzes = ['#F6E3B4', '#F4D5CC', '#D5E6E0', '#DCD3EA'];

export function dressWoman(woman: Woman): Dress {
  const d = digits(woman.id);
  const { cloth, accent, skin, role, hands } = woman;
  const plain = role === 'commoner';
  const grand = role === 'sovereign';
  const pearls =
    !plain && (grand || d(2) % 2)
      ? line('M76 170Q100 204 124 170', '#FBF5E8', 3.6, 'stroke-dasharray="0.1 6"') +
        circle(100, 188, 4.4, '#C4392E')
      : '';
  const pattern = plain
    ? ''
    : d(8) % 2
      ? flowers(
          [
            [26, 620],
            [78, 644],
            [150, 630],
            [52, 576],
            [122, 590],
          ],
          10,
          accent,
        )
      : line('M18 612Q52 640 100 632Q148 640 182 612', accent[2], 3) +
        line('M14 628Q50 658 100 650Q150 658 186 628', accent[2], 3, 'stroke-dasharray="0.1 11"');
  return {
    behind: plain ? '' : scarf(grand ? gold.light : pick(gauzes, d(4))),
    lower: skirt(accent, pattern),
    chest: neck(skin) + bodice(cloth) + pearls + belt([accent[0], accent[1], cloth[2]]),
    arms:
      hands === 'joined'
        ? foldedArms(cloth, skin)
        : hanging(cloth) +
          raised(cloth, skin, plain ? '' : held[woman.holds ?? pick(pastimes, d(6) + woman.id)](accent)),
  };
}
