import { both, circle, ellipse, gold, line, path, rect } from '../../kit';
import { childBust } from '../../people/children';
import { gowns, man, type Person, robes, woman } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { guest } from '../crowd';
import { hall, lantern, terrace, tiles } from '../masonry';
import { at, dice, glow, wash } from '../nature';

const width = 672;
const height = 344;
const middle = width / 2;
const smile = { mood: 'smile' } as const;
const foods = ['#E8A13C', '#8FB070', '#D8553F', '#F6DC94'];

const head = (x: number, foot: number, scale: number, svg: string): string =>
  at(x - 100 * scale, foot - 250 * scale, scale, svg);

const dish = (x: number, y: number, scale: number, food: number): string =>
  at(
    x,
    y,
    scale,
    line('M-8 -34q-7 -9 0 -18M10 -34q-7 -9 0 -18', '#FFF8E6', 4, 'opacity=".7"') +
      path('M-28 -16Q-16 -38 0 -36Q16 -38 28 -16Z', foods[food % 4]!) +
      circle(-10, -24, 4, foods[(food + 2) % 4]!) +
      circle(10, -24, 4, foods[(food + 1) % 4]!) +
      path('M-36 -18H36Q30 4 12 5H-12Q-30 4 -36 -18Z', '#F8F2E2') +
      line('M-29 -10Q0 -1 29 -10', '#2F6C9A', 3),
  );

/** `image/vamdo/bar/yh_yhdt`: a family feast. */
function family(): Picture {
  const old = (person: Person) => guest(person);
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${height}H0Z`, '#6B2A1E', '#D98A4C') +
      glow(middle, 170, 340, 200, '#FFE09A', 0.95) +
      // Round window with snow outside
      both(
        circle(94, 128, 72, '#5C1915') +
          circle(94, 128, 64, '#24386A') +
          circle(118, 104, 17, '#FFF3CC') +
          line('M58 120h.1M80 160h.1M104 150h.1M128 132h.1M76 96h.1M96 178h.1', '#FFFFFF', 6) +
          line('M94 62V194M30 128H158', '#8C2A22', 6),
        middle,
      ) +
      rect(0, 0, width, 26, '#2F6A56') +
      line(`M8 13H${width}`, gold.base, 8, 'stroke-dasharray="2 24"') +
      both(lantern(214, 64, 2.5, true), middle) +
      head(middle, 262, 0.86, old(woman(18, { ...smile, age: 'old', style: 'plain', cloth: gowns[5]! }))) +
      head(
        212,
        280,
        0.78,
        old(man(24, { ...smile, role: 'general', hat: 'band', beard: 'full', age: 'mature' })),
      ) +
      head(462, 280, 0.78, old(woman(14, { ...smile, cloth: gowns[3]! }))) +
      head(92, 302, 0.76, old(woman(3, { ...smile, cloth: gowns[1]! }))) +
      head(
        582,
        302,
        0.76,
        old(man(13, { ...smile, role: 'scholar', age: 'old', beard: 'long', cloth: robes[1]! })),
      ) +
      head(290, 300, 0.62, childBust(3, 'boy').svg) +
      head(392, 300, 0.62, childBust(5, 'girl').svg) +
      ellipse(middle, 340, 372, 74, '#5F1413') +
      ellipse(middle, 330, 372, 74, '#B87848') +
      ellipse(middle, 326, 352, 62, '#C4392E') +
      ellipse(middle, 326, 338, 54, 'none', `stroke="${gold.base}" stroke-width="3"`) +
      dish(96, 318, 1, 0) +
      dish(196, 304, 1, 1) +
      dish(476, 304, 1, 3) +
      dish(576, 318, 1, 2) +
      dish(middle, 322, 1.7, 2),
  };
}

/** `image/vamdo/bar/yh_yhdt1`: a national feast. */
function nation(): Picture {
  const roll = dice(12);
  const burst = (x: number, y: number, r: number, color: string) =>
    glow(x, y, r * 1.3, r * 1.3, color, 0.5) +
    line(
      Array.from({ length: 14 }, (_, i) => {
        const turn = (i * Math.PI) / 7;
        const [c, s] = [Math.cos(turn), Math.sin(turn)];
        return `M${Math.round(x + c * r * 0.35)} ${Math.round(y + s * r * 0.35)}L${Math.round(x + c * r)} ${Math.round(y + s * r)}`;
      }).join(''),
      color,
      4,
      'stroke-dasharray="9 9"',
    );
  const people = [
    ...Array.from({ length: 5 }, (_, i) =>
      guest(man(i * 7 + 10, { ...smile, turn: 0, cloth: robes[(i * 3) % 9]! })),
    ),
    ...Array.from({ length: 4 }, (_, i) =>
      guest(woman(i * 5 + 2, { ...smile, turn: 0, cloth: gowns[(i * 2 + 1) % 9]! })),
    ),
  ];
  // Clip the busts, whose drawings extend below their pictures.
  const names =
    '<clipPath id="nation"><path d="M0 0H200V250H0Z"/></clipPath>' +
    people.map((svg, i) => `<g id="nation${i}" clip-path="url(#nation)">${svg}</g>`).join('');
  const row = (y: number, size: number, count: number, shift: number) =>
    Array.from({ length: count }, (_, i) => {
      const x = ((i + 0.5) * width) / count;
      if (Math.abs(x - middle) < 74 * size * 2) return '';
      const s = size;
      return `<use href="#nation${(i * 4 + shift) % 9}" transform="translate(${Math.round(x - 100 * s)} ${Math.round(y - 236 * s)}) scale(${s})"/>`;
    }).join('') +
    both(
      wash(`M-10 ${y}H${middle - 60 * size * 2}V${y + 120 * size}H-10Z`, '#C4392E', '#7A1D18') +
        rect(-10, y - 6, middle - 60 * size * 2 + 16, 12 * size + 4, '#D09058') +
        [0, 1, 2, 3]
          .map((i) => dish(28 + (i * (middle - 190 * size)) / 3, y - 2, size * 1.15, i + shift))
          .join(''),
      middle,
    );
  return {
    width,
    height,
    svg:
      `<defs>${names}</defs>` +
      wash(`M0 0H${width}V${height}H0Z`, '#141E4A', '#8A6A96') +
      Array.from({ length: 30 }, () =>
        circle(roll() * width, roll() * 130, 1.8, '#FFF3CC', 'opacity=".8"'),
      ).join('') +
      burst(104, 66, 58, '#FFD27A') +
      burst(566, 60, 62, '#FF9A8A') +
      burst(196, 40, 30, '#9FE0C8') +
      burst(470, 34, 28, '#F9E3A4') +
      glow(middle, 140, 250, 130, '#FFCF7E', 0.9) +
      at(
        middle,
        206,
        0.74,
        both(at(236, 0, 0.7, terrace(180, 14, 40) + hall(14, [[150, 50, 5, 46]], tiles.jade)), 0) +
          terrace(380, 30, 110) +
          hall(
            30,
            [
              [300, 62, 7, 56],
              [180, 34, 5, 48],
            ],
            tiles.gold,
          ),
      ) +
      wash(`M0 200H${width}V${height}H0Z`, '#C9A488', '#6A4A5A') +
      path(`M${middle - 34} 200H${middle + 34}L${middle + 84} ${height}H${middle - 84}Z`, '#B5332E') +
      line(
        `M${middle - 30} 200L${middle - 76} ${height}M${middle + 30} 200L${middle + 76} ${height}`,
        gold.base,
        3,
      ) +
      row(244, 0.3, 14, 0) +
      row(326, 0.52, 8, 3) +
      both(lantern(30, 196, 2.2, true), middle),
  };
}

/** `scene/feastFrame`: a gold frame, with lacquer below the picture. */
const frame = (): Picture => ({
  width: 680,
  height: 544,
  svg:
    wash('M4 338H676V524Q676 540 660 540H20Q4 540 4 524Z', '#6B1E1A', '#3F0F0E') +
    line('M6 338H674', gold.base, 4) +
    rect(4, 4, 672, 536, 'none', 'rx="18" stroke="#2A0B0A" stroke-width="8"') +
    rect(5, 5, 670, 534, 'none', `rx="17" stroke="${gold.base}" stroke-width="3"`),
});

export const families: Family[] = [
  familyOf('feasts to hold', 'image/vamdo/bar/', { yh_yhdt: family, yh_yhdt1: nation }),
  familyOf('frame of a feast', 'scene/', { feastFrame: frame }),
];
