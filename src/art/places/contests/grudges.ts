import { both, circle, ellipse, gold, gradient, ink, line, path, rect, silhouette } from '../../kit';
import { headOf } from '../../people/figure';
import { man, robes } from '../../people/person';
import { dressMan } from '../../people/robes';
import { type Family, familyOf, type Picture } from '../../picture';
import { books } from '../bits';
import { guest } from '../crowd';
import { at, dice, glow } from '../nature';

const scribeMan = man(31, {
  role: 'official',
  hat: 'square',
  age: 'old',
  beard: 'goatee',
  mood: 'stern',
  turn: 0,
  hands: 'free',
  cloth: robes[5]!,
});

function blot(x: number, y: number, r: number, seed: number, color = ink): string {
  const roll = dice(seed);
  const drops = Array.from({ length: 9 }, (_, i) => {
    const turn = i * 0.7 + roll();
    const far = r * (0.86 + roll() * 0.5);
    return circle(x + Math.cos(turn) * far, y + Math.sin(turn) * far, r * (0.1 + roll() * 0.2), color);
  });
  return circle(x, y, r * 0.9, color) + drops.join('');
}

function scribe(): Picture {
  const [base, shade, trim] = scribeMan.cloth;
  const [skin, tan] = scribeMan.skin;
  const wall = gradient('#5A1F1A', '#B5683A');
  const sleeve =
    path('M276 214Q196 222 150 262L70 350H300Z', base) +
    path('M150 262L70 350H176Q176 290 214 244Q176 244 150 262Z', shade, 'opacity=".6"');
  return {
    width: 640,
    height: 350,
    svg:
      wall.defs +
      path('M2 350V92Q2 44 50 44H590Q638 44 638 92V350Z', '#2A0B0A') +
      path(
        'M8 350V94Q8 50 52 50H588Q632 50 632 94V350Z',
        wall.fill,
        `stroke="${gold.base}" stroke-width="4"`,
      ) +
      glow(320, 180, 270, 130, '#FFD08A', 0.9) +
      books(88, 336, 8, 5, 134) +
      books(556, 336, 6, 9, 134) +
      both(sleeve, 320) +
      at(188, 0, 1.32, dressMan(scribeMan).chest + headOf(scribeMan)) +
      path('M436 350L466 214H526L566 350Z', base) +
      path('M508 214H526L566 350H530Z', shade) +
      line('M464 218H527', trim, 11) +
      line('M492 210L524 66', '#C98A5A', 14) +
      line('M521 80L524 66', gold.base, 17) +
      path('M514 62Q508 36 536 8Q546 40 534 66Z', ink) +
      circle(548, 84, 5, ink) +
      circle(556, 104, 4, ink) +
      path('M468 166Q496 152 520 166L524 208Q494 220 464 208Z', skin, `stroke="${tan}" stroke-width="3"`) +
      line('M468 180H508M467 194H508', tan, 3) +
      line('M556 40l22 -14M562 62h26M488 40l-18 -18', '#F6DC94', 8),
  };
}

function book(): Picture {
  const [w, h] = [712, 900];
  const paper = gradient('#FBF3E0', '#EBD8AE');
  return {
    width: w,
    height: h,
    svg:
      rect(10, 20, w - 20, h - 22, '#1C0808', 'rx="16" opacity=".5"') +
      rect(4, 4, w - 8, h - 20, '#233D59', 'rx="14" stroke="#14202F" stroke-width="4"') +
      rect(12, 12, w - 24, h - 36, 'none', `rx="9" stroke="${gold.base}" stroke-width="2"`) +
      rect(22, 24, w - 40, h - 54, '#B99A62', 'rx="5"') +
      rect(20, 20, w - 40, h - 54, '#DDC696', 'rx="5"') +
      paper.defs +
      rect(18, 16, w - 40, h - 54, paper.fill, 'rx="5"') +
      blot(664, 850, 8, 4) +
      blot(46, 846, 6, 2),
  };
}

/** The blot behind the number of a grudge. */
const drop = (): Picture => ({
  width: 60,
  height: 60,
  svg: blot(30, 30, 20, 8, '#3A2420'),
});

/** The stamp behind the lost points. */
const stamp = (): Picture => ({
  width: 176,
  height: 52,
  slice: [10, 12, 10, 12],
  svg:
    rect(4, 4, 168, 44, '#F7D9C4', 'rx="7" opacity=".7"') +
    rect(4, 4, 168, 44, 'none', 'rx="7" stroke="#B8301F" stroke-width="4"') +
    rect(10, 10, 156, 32, 'none', 'rx="4" stroke="#B8301F" stroke-width="1.5"'),
});

/** A wanted poster. */
const poster = (): Picture => ({
  width: 300,
  height: 470,
  svg:
    rect(8, 14, 288, 452, '#5A3214', 'opacity=".3"') +
    path('M4 6Q150 0 296 8L292 462Q150 470 6 458Z', '#E6C98E') +
    path('M18 20Q150 15 282 22L279 448Q150 455 20 446Z', 'none', 'stroke="#A9352C" stroke-width="5"') +
    glow(150, 200, 140, 170, '#FFF3D0', 0.9) +
    ellipse(150, 420, 96, 14, '#8C5A2C', 'opacity=".35"') +
    both(circle(20, 18, 8, '#4A2A1A') + circle(18, 16, 3, '#E0B08A'), 150),
});

/** A wanted poster with a silhouette, while nobody has been chosen. */
const wanted = (): Picture => {
  const sheet = poster();
  return {
    ...sheet,
    svg:
      sheet.svg +
      at(
        150,
        52,
        1,
        silhouette(
          `<g transform="translate(-100 0)">${guest(man(62, { role: 'scholar', hat: 'square' }), 1, 300)}</g>`,
          '#A87E4A',
        ),
      ) +
      line('M118 236Q118 196 150 196Q184 196 184 228Q184 250 160 262Q150 268 150 288', '#FBF3E0', 17) +
      circle(150, 318, 11, '#FBF3E0') +
      path('M14 350L286 344L284 452Q150 462 16 450Z', '#E6C98E') +
      line('M20 350L280 345', '#A9352C', 5) +
      line('M66 386H234M92 416H208', '#A9352C', 9),
  };
};

export const families: Family[] = [
  familyOf('book of grudges', 'scene/grudges/', { scribe, book, drop, stamp, poster, wanted }),
];
