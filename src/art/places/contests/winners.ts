import { both, circle, gold, line, path, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { banner } from '../alliances/hall';
import { firework } from '../bits';
import { onlooker } from '../crowd';
import { lantern } from '../masonry';
import { at, drift, glow, rays, wash } from '../nature';

const width = 616;
const height = 236;
const middle = width / 2;
const frame =
  'M1.5 14Q1.5 1.500 14 1.500H602Q614.500 1.500 614.500 14V222Q614.500 234.500 602 234.500H14Q1.500 234.500 1.500 222Z';

const clipped = (name: string, svg: string): string =>
  `<defs><clipPath id="${name}"><rect width="${width}" height="${height}" rx="14"/></clipPath></defs><g clip-path="url(#${name})">${svg}</g>`;

const curtain =
  wash('M0 0H132Q112 96 34 132Q22 190 40 236H0Z', '#C4392E', '#6B1713') +
  line('M36 0Q36 84 14 128M74 0Q68 74 26 124M106 0Q94 66 36 120', '#7A1D1A', 4, 'opacity=".6"') +
  line('M132 0Q112 96 34 132', gold.base, 5) +
  line('M4 136Q22 126 40 136', gold.base, 10);

/** The background of the award ceremony. */
const evening = (): Picture => ({
  width,
  height,
  svg: clipped(
    'evening',
    wash(`M0 0H${width}V${height}H0Z`, '#2F3F68', '#E58A5C') +
      at(166, 62, 0.4, firework('#F9D98A', '#E2553F')) +
      at(456, 54, 0.42, firework('#FFD3C0', '#E2553F')) +
      glow(middle, 110, 260, 160, '#FFF0B8', 0.95) +
      path(rays(middle, 110, 320, 18), '#FFF6D0', 'opacity=".28"') +
      line(drift(8, 26, 380, 150, 118, 6), gold.light, 5) +
      both(curtain, middle) +
      both(lantern(128, 30, 1.7, true), middle),
  ),
});

/** A step of the podium. `x`, `top` is the middle of its upper edge. */
const step = (x: number, top: number, half: number): string =>
  wash(`M${x - half} ${top}H${x + half}V${height}H${x - half}Z`, '#8C2A22', '#4A1310') +
  rect(x - half - 5, top - 4, 2 * half + 10, 14, '#E9C06A', 'rx="4"') +
  rect(x - half - 5, top + 5, 2 * half + 10, 5, gold.dark, 'rx="2"') +
  line(`M${x - half + 12} ${height - 10}V${top + 22}H${x + half - 12}V${height - 10}`, gold.base, 2);

/** The podium and the applauding crowd, in front of the winners. */
const steps = (): Picture => ({
  width,
  height,
  svg:
    clipped(
      'steps',
      step(middle - 154, 186, 74) +
        step(middle + 154, 194, 74) +
        step(middle, 168, 80) +
        onlooker(34, 196, 0.4, '#35587C', 'wings', 'wave') +
        onlooker(584, 198, 0.4, '#74476F', 'comb', 'reach'),
    ) + path(frame, 'none', `stroke="${gold.base}" stroke-width="3"`),
});

const standards = [
  ['#D8953A', '#8E5E20'],
  ['#5B7FA8', '#2F4F7A'],
  ['#B5603C', '#6E3322'],
] as const;

/** A banner, shown in place of a person if alliances or servers win. */
const standard = ([light, dark]: (typeof standards)[number]): Picture => ({
  width: 120,
  height: 190,
  svg:
    line('M60 8V190', '#4A2620', 6) +
    circle(60, 7, 6, gold.base) +
    at(60, 18, 0.62, banner(0, 0, 1, light, dark)),
});

export const families: Family[] = [
  familyOf('the three best', 'scene/winners/', {
    evening,
    steps,
    ...Object.fromEntries(standards.map((colors, at) => [`standard/${at}`, () => standard(colors)])),
  }),
];
