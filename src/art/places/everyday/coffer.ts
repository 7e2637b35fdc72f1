import { both, circle, gold, gradient, line, path, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw, type ObjectKind, tint } from '../../things/objects';
import { at, glow, wash } from '../nature';

const width = 712;
const middle = width / 2;

const stud = (x: number, y: number, r = 9) =>
  circle(x, y + 2, r, gold.dark) +
  circle(x, y, r, gold.base) +
  circle(x - r * 0.3, y - r * 0.3, r * 0.35, gold.light);

/** The open lid, drawn behind the contents, with light from below. */
function lid(): Picture {
  const light = gradient({ color: '#F0A93C', opacity: 0 }, { color: '#FFDF8A', opacity: 1 });
  const band = (x: number, lean: number) =>
    path(`M${x} 12H${x + 44}L${x + 44 + lean} 330H${x + lean - 4}Z`, gold.base) +
    line(`M${x + 7} 16L${x + lean + 4} 326`, gold.light, 4);
  return {
    width,
    height: 340,
    svg:
      wash(`M14 340L52 54Q60 8 108 6H604Q652 8 660 54L698 340Z`, '#D4523F', '#8A2A24') +
      line('M52 54Q60 8 108 6H604Q652 8 660 54', gold.base, 8) +
      both(band(118, -20), middle) +
      wash('M46 340L80 74Q86 38 122 36H590Q626 38 632 74L666 340Z', '#2E1512', '#7A231D') +
      line('M46 340L80 74Q86 38 122 36H590Q626 38 632 74L666 340', gold.dark, 4) +
      line(
        [0, 1, 2, 3, 4, 5, 6].map((i) => `M${middle - 246 + i * 82} 70l24 24-24 24-24-24z`).join('') +
          [0, 1, 2, 3, 4, 5].map((i) => `M${middle - 205 + i * 82} 136l24 24-24 24-24-24z`).join(''),
        gold.base,
        2.4,
        'opacity=".35"',
      ) +
      light.defs +
      path('M46 340L78 90H634L666 340Z', light.fill) +
      both(stud(34, 300), middle),
  };
}

/** The contents of the chest. */
function heap(): Picture {
  const pieces: [ObjectKind, number, number, number, number][] = [
    ['scroll', 1, 116, 96, 1.25],
    ['fan', 0, 590, 92, 1.35],
    ['gourd', 2, 200, 70, 1.3],
    ['jade', 2, 508, 72, 1.3],
    ['pearl', 1, 290, 44, 1.25],
    ['hairpin', 3, 424, 44, 1.25],
    ['ingot', 0, 356, 66, 1.7],
    ['coin', 0, 256, 116, 1.2],
    ['ingot', 0, 160, 142, 1.4],
    ['coin', 0, 458, 116, 1.2],
    ['ingot', 0, 556, 142, 1.4],
    ['coin', 0, 92, 160, 1.1],
    ['coin', 0, 622, 160, 1.1],
  ];
  return {
    width,
    height: 264,
    svg: at(
      0,
      44,
      1,
      glow(middle, 120, 330, 150, '#FFE9A8', 0.95) +
        wash('M70 220Q90 150 190 132Q270 84 356 84Q450 84 524 132Q620 150 644 220Z', '#F0C050', '#A86A1E') +
        pieces
          .map(([kind, color, x, y, size]) => at(x - 48 * size, y - 48 * size, size, draw(kind, tint(color))))
          .join(''),
    ),
  };
}

/** The front of the chest. */
function front(): Picture {
  const h = 236;
  const band = (x: number) =>
    rect(x, 30, 52, h - 36, gold.base) +
    rect(x, 30, 8, h - 36, gold.light, 'opacity=".8"') +
    rect(x + 42, 30, 10, h - 36, gold.dark, 'opacity=".55"') +
    stud(x + 26, 66) +
    stud(x + 26, h - 36);
  return {
    width,
    height: h,
    svg:
      path(`M8 -4H${width - 8}V24H8Z`, '#2A0B0A', 'opacity=".28"') +
      wash(
        `M10 20H${width - 10}L${width - 18} ${h - 20}Q${width - 20} ${h - 2} ${width - 40} ${h - 2}H40Q20 ${h - 2} 18 ${h - 20}Z`,
        '#D4523F',
        '#7A211D',
      ) +
      line(`M30 92H${width - 30}M28 158H${width - 28}`, '#5C1512', 4, 'opacity=".4"') +
      both(band(96), middle) +
      wash(
        `M2 8Q2 2 8 2H${width - 8}Q${width - 2} 2 ${width - 2} 8V40Q${width - 2} 46 ${width - 8} 46H8Q2 46 2 40Z`,
        gold.light,
        '#B9792A',
      ) +
      line(`M14 14H${width - 14}`, '#FFFBEA', 4, 'opacity=".8"') +
      line(`M14 38H${width - 14}`, gold.dark, 3) +
      line(`M24 ${h - 12}H${width - 24}`, gold.base, 5),
  };
}

/** Gold dust above the chest. */
function sparks(): Picture {
  const star = (x: number, y: number, size: number) =>
    at(x, y, size, path('M0 -16Q2 -2 16 0Q2 2 0 16Q-2 2 -16 0Q-2 -2 0 -16Z', '#FFF8DC'));
  return {
    width,
    height: 360,
    svg:
      glow(middle, 220, 350, 190, '#FFE08A', 0.6) +
      star(96, 150, 1.5) +
      star(180, 60, 1) +
      star(300, 110, 0.7) +
      star(430, 44, 1.3) +
      star(540, 130, 0.9) +
      star(632, 76, 1.6) +
      star(36, 260, 0.9) +
      star(676, 236, 1.1),
  };
}

export const families: Family[] = [familyOf('coffer', 'coffer/', { lid, heap, front, sparks })];
