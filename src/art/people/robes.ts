import { both, circle, digits, ellipse, gold, group, line, mirror, path, pick, rect } from '../kit';
import { hand, pleat, pleats } from './cloth';
import type { Cloth, Man } from './person';

/** Layers of clothes, from back to front. `arms` includes held objects. */
export interface Dress {
  behind?: string;
  lower: string;
  chest: string;
  arms: string;
}

const cream = '#F4E8CF';
const leather = '#2B2325';

const shoes = both(
  path('M56 682Q54 698 60 706H95Q99 696 92 682Z', leather) + path('M58 702H96V708H59Z', cream),
);

const chest = ([base, shade]: Cloth) =>
  path('M14 250C16 204 36 184 78 164L100 176L122 164C164 184 184 204 186 250L150 312H50Z', base) +
  path('M122 164C164 184 184 204 186 250L150 312H136Q150 230 122 164Z', shade, 'opacity=".45"');

const crossedCollar = ([, shade, trim]: Cloth) =>
  path('M84 150L76 165L104 212L112 196Z', cream) +
  path('M80 160L72 167L100 220L108 206Z', trim, 'opacity=".9"') +
  path('M114 150L126 164L66 274L50 262Z', cream) +
  path('M120 156L129 169L62 306L46 300Z', trim) +
  line('M129 172L62 306', shade, 1.5);

const roundCollar = (trim: string) =>
  path('M78 158C82 178 118 178 122 158L130 165C124 192 76 192 70 165Z', trim) +
  path('M80 156C84 172 116 172 120 156L122 160C117 178 83 178 78 160Z', cream);

/** The robe below the belt. */
const skirt = ([base, shade]: Cloth, under: string) =>
  path('M30 668L36 696Q100 708 164 696L170 668Z', under) +
  path(
    'M54 300C48 400 30 540 2 664Q22 684 48 680Q72 698 100 690Q130 698 154 681Q178 684 198 664C172 540 154 400 146 300Z',
    base,
  ) +
  path(
    'M122 300C134 430 146 560 148 683L154 681Q178 684 198 664C172 540 154 400 146 300Z',
    shade,
    'opacity=".5"',
  ) +
  pleats(
    [
      pleat(64, 330, 26, 676, 7, 6),
      pleat(92, 420, 78, 688, 6, 3),
      pleat(112, 330, 120, 690, 8, -2),
      pleat(134, 340, 158, 680, 6, -6),
    ],
    shade,
    0.6,
  );

const hem = (color: string) =>
  line('M7 650Q26 668 50 664Q74 682 100 674Q129 682 152 665Q176 668 193 650', color, 5);

const frontEdge = (trim: string) => path('M67 306C64 430 54 570 42 679L53 682C65 570 76 430 79 306Z', trim);

const waves =
  path(
    'M12 632Q30 651 52 647Q75 665 100 657Q128 665 150 648Q172 651 188 632L198 664Q178 684 154 681Q130 698 100 690Q72 698 48 680Q22 684 2 664Z',
    '#2F4F7A',
  ) +
  line(
    'M10 660q9-14 18 4q8-12 16 3q9-10 18 8q8-10 18 4q10-10 20-1q9-10 18 2q9-12 18-6q8-14 16-8q9-14 18-4q8-10 16-4',
    '#8FB4CC',
    3,
  ) +
  line('M12 634Q30 652 52 648Q75 666 100 658Q128 666 150 649Q172 652 188 634', gold.base, 2.6);

const sash = (color: string, edge: string) =>
  path('M52 294Q100 307 148 294L149 318Q100 331 51 318Z', color) + line('M51 318Q100 331 149 318', edge, 2);

const pendant = (x: number, jade: string) =>
  line(`M${x} 322V352M${x} 370V404M${x - 4} 374V400M${x + 4} 374V400`, '#B5332E', 2.4) +
  circle(x, 361, 7, 'none', `stroke="${jade}" stroke-width="5"`);

/** Both hands hidden in wide sleeves, in front of the belt. */
function joinedSleeves([base, shade, trim]: Cloth, lining: string): string {
  const sleeve =
    path(
      'M74 168C38 182 18 208 13 250C6 292 2 326 8 350C22 394 50 436 72 470Q90 466 102 446L102 298C86 302 71 296 65 282C59 250 62 210 74 168Z',
      base,
    ) +
    path(
      'M10 322Q28 388 68 458L77 444Q38 388 10 322ZM30 318Q46 376 82 436L88 420Q54 370 30 318ZM62 288Q66 340 88 404L92 384Q74 336 62 288Z',
      shade,
      'opacity=".55"',
    ) +
    line('M65 282C59 250 60 214 70 184', shade, 3, 'opacity=".7"') +
    path('M102 298L91 301C92 350 89 406 78 452L72 470Q90 466 102 446Z', trim);
  return (
    both(sleeve) +
    path(
      'M187 250C194 292 198 326 192 350C178 394 150 436 128 470L116 460C154 410 172 320 158 208C176 220 184 234 187 250Z',
      shade,
      'opacity=".4"',
    ) +
    path('M97 300H103L104 438Q100 452 96 438Z', lining) +
    line('M100 300V444', shade, 1.6)
  );
}

/** The sleeve of the picture's left arm, hanging beside the body. */
const hangingSleeve = ([base, shade, trim]: Cloth) =>
  path(
    'M74 168C38 182 18 208 13 250C4 310 -10 380 -18 434Q12 464 56 444C62 380 64 320 66 280C60 240 62 210 74 168Z',
    base,
  ) +
  pleats([pleat(30, 260, 8, 446, 6, -2), pleat(58, 286, 38, 448, 5)], shade, 0.6) +
  line('M66 282C60 250 60 214 70 184', shade, 3, 'opacity=".7"') +
  path('M-16 420Q14 450 57 431L56 445Q12 466 -19 436Z', trim);

/** The other arm, raised in front of the chest. */
const raisedSleeve = ([base, shade, trim]: Cloth, skin: Man['skin'], held: string) =>
  path(
    'M126 168C162 182 182 208 187 250C194 292 198 330 190 356C200 392 206 430 200 464C176 476 150 460 140 430L122 284L136 262C142 268 146 270 150 268C146 230 140 200 126 168Z',
    base,
  ) +
  path(
    'M187 250C194 292 198 330 190 356C200 392 206 430 200 464C192 468 184 468 176 466C186 400 176 300 160 204C176 218 184 232 187 250Z',
    shade,
    'opacity=".5"',
  ) +
  pleats([pleat(142, 300, 168, 462, 6, 0)], shade, 0.6) +
  path('M122 284L136 262L143 274C140 320 148 390 164 460Q148 450 140 430Z', trim) +
  held +
  hand(121, 268, -24, skin);

const held = [
  // Feather fan
  group(
    'translate(116 262) rotate(-30)',
    path('M0 0L-46 -52Q-40 -86 -18 -78Q-6 -104 12 -88Q38 -96 38 -66Q52 -50 6 0Z', '#F7F1E3') +
      line('M0 -6L-32 -58M2 -8L-16 -74M3 -8L8 -82M4 -8L30 -68', '#CDBFA4', 2.4) +
      path('M-10 -14Q2 -26 16 -14L4 4Z', '#A8572F') +
      line('M2 -6V40', '#6B4A30', 5),
  ),
  // Scroll
  group(
    'translate(118 266) rotate(24)',
    rect(-8, -46, 16, 92, '#F6E9CB') +
      rect(2, -46, 6, 92, '#DCC79C') +
      rect(-10, -52, 20, 8, '#8A2A24', 'rx="3"') +
      rect(-10, 44, 20, 8, '#8A2A24', 'rx="3"') +
      line('M-8 14H8', '#B5332E', 4),
  ),
  // Folding fan, half open
  group(
    'translate(117 268) rotate(-46)',
    path('M0 4L-30 -56Q0 -74 30 -56Z', '#FBF1DC') +
      path('M0 4L-30 -56Q-15 -65 0 -65Z', '#E6D3A6') +
      line('M0 4L-20 -60M0 4L-10 -64M0 4V-65M0 4L10 -64M0 4L20 -60', '#B79F72', 1.6) +
      line('M-30 -56L0 4L30 -56', '#6B3A26', 3.4) +
      line('M0 6V34', '#B5332E', 3),
  ),
  // Brush
  group(
    'translate(118 266) rotate(14)',
    rect(-2.5, -66, 5, 92, '#B98A4E', 'rx="2"') +
      path('M-4 26H4Q5 40 0 50Q-5 40 -4 26Z', '#2A1D18') +
      rect(-3.5, -68, 7, 6, gold.base),
  ),
  // Cup of wine
  group(
    'translate(112 250)',
    path('M-16 -14H16Q14 6 0 8Q-14 6 -16 -14Z', '#5FA88C') +
      ellipse(0, -14, 16, 4.5, '#C9EBDC') +
      rect(-4, 6, 8, 8, '#3E826D'),
  ),
];

function scholar(man: Man): Dress {
  const { cloth, accent, skin, id } = man;
  const jade = pick(['#6FB79E', cream], digits(id)(3));
  return {
    lower: shoes + skirt(cloth, accent[0]) + hem(cloth[2]) + frontEdge(cloth[2]) + pendant(120, jade),
    chest: chest(cloth) + crossedCollar(cloth) + sash(accent[1], cloth[2]),
    arms:
      man.hands === 'joined'
        ? joinedSleeves(cloth, accent[1])
        : hangingSleeve(cloth) + raisedSleeve(cloth, skin, pick(held, digits(id)(6) + id)),
  };
}

const badge = (shade: string, trim: string) =>
  rect(70, 200, 60, 56, shade, `rx="3" stroke="${trim}" stroke-width="3"`) +
  circle(114, 213, 5, '#D8584A') +
  path(
    'M76 222Q84 214 92 224Q104 208 108 222Q118 224 124 216Q120 240 102 240Q96 246 90 240Q82 236 82 226Z',
    '#F7F1E3',
  ) +
  line('M75 248q6-6 12 0q6-6 12 0q6-6 12 0q6-6 12 0', '#8FB4CC', 2.6);

const tablet =
  path('M92 262Q100 256 108 262L109 330H91Z', '#F3E6C8') +
  path('M102 258Q106 259 108 262L109 330H103Z', '#D6C193');

const belt =
  path('M46 292Q100 306 154 292L156 316Q100 332 44 316Z', leather) +
  [62, 81, 100, 119, 138]
    .map((x) =>
      rect(
        x - 6,
        301 - Math.abs(x - 100) / 14,
        12,
        12,
        '#6FB79E',
        `rx="2" stroke="${gold.base}" stroke-width="2"`,
      ),
    )
    .join('');

function official(man: Man): Dress {
  const { cloth, accent, skin, id, hands } = man;
  const [, shade, trim] = cloth;
  return {
    lower: shoes + skirt(cloth, accent[1]) + waves + (hands === 'free' ? pendant(78, cream) : ''),
    chest: chest(cloth) + roundCollar(trim) + badge(shade, trim) + belt,
    arms:
      hands === 'joined'
        ? tablet + joinedSleeves(cloth, cream)
        : hangingSleeve(cloth) + raisedSleeve(cloth, skin, held[id % 2 ? 1 : 3]!),
  };
}

/** A dragon coiled in a gold ring. */
const roundel = (x: number, y: number, size: number, ground: string) =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    circle(0, 0, 34, ground, `stroke="${gold.base}" stroke-width="3"`) +
      line('M-20 16C-30 0 -20 -22 -4 -22C12 -22 12 -4 0 -2C-12 0 -8 16 6 16C14 16 20 12 22 6', gold.base, 7) +
      line(
        'M-22 2l-6 -2M-16 -16l-5 -5M-2 -23l2 -6M9 -16l6 -3M-8 6l-6 3M2 18l-2 7M14 15l4 6',
        gold.light,
        2.6,
      ) +
      path('M14 4Q16 -8 26 -6Q30 0 25 8Q18 12 14 4Z', gold.light) +
      line('M20 -6L17 -14M25 -6L27 -13', gold.light, 2.4) +
      circle(23, 0, 1.5, leather) +
      circle(12, -27, 3.4, '#D8584A'),
  );

const imperial: Cloth[] = [
  ['#2E2326', '#1D1518', '#A9352C'],
  ['#C8923A', '#8E5E20', '#7A211D'],
  ['#8F2620', '#5E1613', '#E3B65A'],
  ['#2F4F7A', '#203755', '#E3B65A'],
];

function sovereign(man: Man): Dress {
  const cloth = pick(imperial, man.id);
  const [, shade, trim] = cloth;
  const apron =
    path('M78 320H122L132 590Q100 606 68 590Z', '#A9352C') +
    line('M79 322L69 588Q100 603 131 588L121 322', gold.base, 3.4) +
    roundel(100, 546, 0.7, '#7A211D');
  return {
    lower: shoes + skirt(cloth, '#A9352C') + waves + apron,
    chest:
      chest(cloth) +
      both(roundel(42, 212, 0.5, shade)) +
      roundCollar(trim) +
      roundel(100, 232, 0.95, shade) +
      belt,
    arms:
      joinedSleeves(cloth, gold.light) + both(roundel(40, 350, 0.56, shade) + roundel(41, 218, 0.5, shade)),
  };
}

const scales = (left: number, top: number, columns: number, rows: number) => {
  let d = '';
  for (let y = 0; y < rows; y++)
    for (let x = 0; x < columns; x++) d += `M${left + x * 14 + (y % 2 ? 7 : 0)} ${top + y * 13}q5 9 10 0`;
  return line(d, '#A98C7A', 2.2);
};

const iron = '#5B4A44';

const sword =
  path('M94 318H106L104 676L100 692L96 676Z', '#C9D0D0') +
  path('M94 318H100V690L96 676Z', '#F1F4F1') +
  rect(76, 308, 48, 9, gold.base, 'rx="4"') +
  rect(95, 266, 10, 44, '#5A2418') +
  circle(100, 262, 7, gold.base);

const spear =
  line('M182 40V704', '#7A4A30', 7) +
  path('M182 -6L193 30L185 52H179L171 30Z', '#DDE2E0') +
  path('M182 -6V52H179L171 30Z', '#F7F9F6') +
  path('M174 52H190L196 82Q182 74 168 82Z', '#C4392E');

function generalsArms({ cloth, skin, hands }: Man): string {
  const upperArm = path('M18 206C12 240 10 270 16 296Q34 308 50 292C54 262 56 236 60 206Z', cloth[1]);
  if (hands === 'joined') {
    const arm =
      upperArm +
      path('M16 288Q24 316 52 308L94 294L88 270L50 278Z', iron) +
      line('M34 308L30 286M56 305L52 279', gold.base, 3);
    return both(arm) + sword + hand(94, 284, 0, skin, -1) + hand(105, 296, 0, skin);
  }
  const onBelt =
    upperArm +
    path('M16 288Q10 314 30 328L64 336L70 314L46 300Z', iron) +
    line('M44 331L50 306', gold.base, 3) +
    hand(70, 324, 10, skin);
  const onSpear =
    mirror(upperArm) +
    path('M150 288Q156 308 178 300Q188 280 193 252L172 244Z', iron) +
    line('M168 256L191 264', gold.base, 3);
  return onBelt + spear + onSpear + hand(181, 240, 0, skin);
}

function general(man: Man): Dress {
  const { cloth, accent } = man;
  const [base, shade, trim] = cloth;
  const legs = both(
    path('M54 500L58 606Q76 616 97 606L99 500Z', '#3A302F') +
      path('M58 596H96L94 664Q101 690 97 704H48Q46 690 58 680Z', '#4A3A34') +
      path('M46 698H98V708H47Z', leather) +
      line('M58 612Q78 622 96 612M59 634Q78 643 95 634', gold.base, 2.6),
  );
  const plates = both(
    path('M52 316L98 320L94 450Q62 460 28 440Z', iron) +
      scales(46, 340, 3, 8) +
      line('M52 318L29 439Q64 458 93 449L97 322', gold.base, 3),
  );
  const tabard =
    path('M82 318H118L124 474L100 496L76 474Z', base) +
    line('M83 320L77 473L100 494L123 473L117 320', trim, 3);
  const guards = both(
    path('M66 168C40 168 20 184 14 214C28 222 46 220 58 208C66 196 68 180 66 168Z', base) +
      line('M22 204C34 210 46 208 56 200M28 192C38 197 50 195 60 188', trim, 2.5) +
      line('M66 168C40 168 20 184 14 214C28 222 46 220 58 208C66 196 68 180 66 168Z', gold.base, 3),
  );
  return {
    behind:
      path(
        'M60 180C24 290 -8 480 -44 628Q-6 668 40 650Q84 690 130 668Q170 690 206 654C186 500 170 300 140 180Z',
        accent[1],
      ) +
      path(
        'M48 260C26 400 4 540 -20 650Q10 664 40 650Q36 440 48 260ZM156 300Q170 500 168 678Q190 674 206 654C190 520 178 400 156 300Z',
        accent[0],
      ),
    lower:
      legs +
      path('M52 310C46 380 34 460 18 520Q58 544 100 534Q142 544 182 520C166 460 154 380 148 310Z', base) +
      pleats(
        [pleat(60, 440, 44, 530, 6), pleat(100, 440, 100, 534, 6), pleat(140, 440, 154, 530, 6)],
        shade,
        0.8,
      ) +
      line('M21 508Q58 532 100 522Q142 532 179 508', trim, 5) +
      plates +
      tabard,
    chest:
      path('M50 176C60 168 70 166 78 164L100 176L122 164L150 176L148 312H52Z', shade) +
      path('M62 172L100 184L138 172L148 306H52Z', iron) +
      path('M62 172L100 184L138 172L141 200L59 200Z', '#75605A') +
      scales(58, 202, 6, 7) +
      circle(100, 212, 16, gold.dark) +
      circle(100, 212, 13, gold.base) +
      circle(97, 209, 5, gold.light) +
      guards +
      path('M74 156C80 178 120 178 126 156L136 166C128 194 72 194 64 166Z', accent[0]) +
      path('M48 292Q100 306 152 292L154 318Q100 332 46 318Z', '#6A2A1E') +
      line('M48 293Q100 307 152 293M46 317Q100 331 154 317', gold.base, 2.4) +
      ellipse(100, 312, 14, 12, gold.base) +
      ellipse(100, 312, 8, 7, gold.dark),
    arms: generalsArms(man),
  };
}

const wares = [
  // Staff
  group('translate(118 266) rotate(4)', line('M0 -70V424', '#8A5F3A', 7)),
  // Basket of peaches
  group(
    'translate(108 262)',
    [-16, 0, 16].map((x) => circle(x, -14, 10, '#E2695A') + circle(x - 3, -17, 3, '#F6B8A4')).join('') +
      path('M-30 -10H30Q26 26 0 26Q-26 26 -30 -10Z', '#C79F62') +
      line('M-30 -8H30M-26 6H26M-18 18H18', '#8A6A3A', 2.6),
  ),
  // Wine gourd
  group(
    'translate(112 282)',
    circle(0, 14, 20, '#C98B3C') +
      circle(0, -14, 11, '#C98B3C') +
      rect(-4, -32, 8, 9, '#6B4A30', 'rx="2"') +
      line('M-11 -2Q0 4 11 -2', '#B5332E', 5) +
      line('M-11 8Q-9 0 -3 -1', '#F0CE8C', 3),
  ),
  // Fish on a string
  group(
    'translate(116 272)',
    line('M0 0V22', '#8A5F3A', 2) +
      path('M0 20Q22 40 10 72L20 92L0 84L-18 92L-10 72Q-22 40 0 20Z', '#8FA6AE') +
      path('M0 20Q22 40 10 72L20 92L0 84Z', '#6C858F') +
      circle(-5, 36, 2.4, leather),
  ),
];

const cabbage = group(
  'translate(104 256)',
  path('M-34 4Q-44 -26 -18 -38Q-10 -56 8 -44Q34 -50 34 -22Q46 0 28 18Q0 34 -24 20Z', '#7F9A5B') +
    path('M-20 10Q-30 -18 -6 -28Q14 -36 22 -14Q30 8 12 18Q-8 24 -20 10Z', '#B9CC8A') +
    path('M-8 8Q-14 -10 2 -16Q16 -12 12 4Q6 16 -8 8Z', '#E6EDC4') +
    line('M-30 2Q-22 -14 -14 -20M32 -4Q24 -16 16 -20M2 18Q0 -4 4 -14', '#5C7540', 2.2),
);

function commoner(man: Man): Dress {
  const { cloth, accent, skin, id } = man;
  const [base, shade] = cloth;
  const plain: Cloth = [base, shade, accent[1]];
  const legs = both(
    path('M56 480L60 640Q78 648 95 640L99 480Z', accent[1]) +
      path('M62 626H94L93 690H60Z', '#E6D6B4') +
      line('M62 640L93 652M62 656L93 668M62 672L93 682', '#B79F72', 2) +
      path('M54 688Q52 704 58 706H95L94 688Z', '#6B4A30'),
  );
  return {
    lower:
      legs +
      path('M52 304C48 380 36 460 22 524Q60 546 100 538Q140 546 178 524C164 460 152 380 148 304Z', base) +
      path('M120 304Q136 430 138 541Q160 538 178 524C164 460 152 380 148 304Z', shade, 'opacity=".6"') +
      pleats([pleat(68, 330, 48, 536, 6), pleat(104, 330, 104, 538, 6)], shade),
    chest: chest(plain) + crossedCollar(plain) + sash(accent[0], accent[1]),
    arms: hangingSleeve(plain) + raisedSleeve(plain, skin, man.holds ? cabbage : pick(wares, id)),
  };
}

const dresses = { scholar, official, general, sovereign, commoner };

export const dressMan = (man: Man): Dress => dresses[man.role](man);
