import { both, circle, ellipse, fade, gold, group, line, path, pick, rect } from '../../kit';
import { gowns, man, robes, woman } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { guest } from '../crowd';
import { hall, lantern, terrace, tiles } from '../masonry';
import { at, farPagoda, glow, mist, mountains, pine, plant, plum, sun, wash } from '../nature';
import { tall } from '../outdoor';

const { width, height } = tall;
const middle = width / 2;
/** Upper edge of the lawn, on which the desks stand. */
const lawn = 408;

/** Lanterns on a rope between two trees. */
const rope = (x1: number, x2: number, y: number, sag: number, count: number): string =>
  line(`M${x1} ${y}Q${(x1 + x2) / 2} ${y + sag * 2} ${x2} ${y}`, '#2A1A2E', 3) +
  Array.from({ length: count }, (_, i) => {
    const part = (i + 0.5) / count;
    return lantern(x1 + (x2 - x1) * part, y + sag * 4 * part * (1 - part) + 18, 1.7, true);
  }).join('');

const smile = { mood: 'smile' } as const;

/** The musicians. */
const players =
  at(
    -116,
    -96,
    0.46,
    guest(man(88, { ...smile, role: 'scholar', age: 'old', beard: 'none', cloth: robes[8]! }), 0.46),
  ) +
  at(24, -98, 0.46, guest(woman(14, { ...smile, style: 'loops', cloth: gowns[0]! }), 0.46)) +
  at(-47, -94, 0.47, guest(woman(3, { ...smile, cloth: gowns[4]! }), 0.46)) +
  line('M-74 -44L-128 -36', '#E3C878', 5) +
  circle(84, -22, 13, '#C4392E') +
  circle(84, -22, 9, '#F6E3C0') +
  line('M84 -34L92 -62', '#7A3E22', 4) +
  path('M-58 -26H58L64 -14H-64Z', '#7A3E22') +
  line('M-54 -23H54M-58 -18H58', gold.light, 1.6);

/** `scene/feast/garden`: a feast in the garden. */
function garden(): Picture {
  const stones = Array.from({ length: 12 }, (_, row) => {
    const y = lawn + 60 + row * 96;
    const joints = Array.from({ length: 5 }, (_, i) => `M${(row % 2 ? 40 : 110) + i * 150} ${y}v96`);
    return `M0 ${y}H${width}${joints.join('')}`;
  });
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${lawn}H0Z`, '#1E2A52', '#D98F7E') +
      glow(560, 250, 260, 190, '#FFE2B0', 0.5) +
      sun(588, 262, 32, '#FFF3CC') +
      [
        [60, 226],
        [150, 250],
        [236, 218],
        [474, 230],
        [670, 222],
        [300, 262],
      ]
        .map(([x = 0, y = 0]) => circle(x, y, 2.2, '#FFF3CC', 'opacity=".8"'))
        .join('') +
      mountains(width, 392, 96, '#5A4A78', 6, 0.85) +
      farPagoda(128, 350, 0.8, '#3E3560') +
      mist(140, 380, 300, 20, 0.5, '#F6C9A8') +
      wash(`M0 ${lawn - 16}H${width}V${height}H0Z`, '#5E7FA0', '#1A2B48') +
      line(stones.join(''), '#16243E', 3, 'opacity=".3"') +
      both(plant(plum, 40, lawn + 10, 2.1) + plant(pine, 138, lawn, 1.1), middle) +
      at(
        middle,
        lawn + 22,
        1.04,
        glow(0, -60, 190, 110, '#FFCF7E', 0.9) +
          group('translate(0 -22)', hall(0, [[268, 100, 3, 54]], tiles.jade)) +
          rect(-124, -92, 248, 72, '#FFE3A4') +
          glow(0, -60, 110, 50, '#FFF6D8', 0.9) +
          line('M-126 -98V-22M126 -98V-22', '#B5392E', 10) +
          '<defs><clipPath id="players"><path d="M-150 -160H150V-20H-150Z"/></clipPath></defs>' +
          `<g clip-path="url(#players)">${at(0, -20, 1, players)}</g>` +
          terrace(320, 24, 120),
      ) +
      rope(-10, 214, 248, 26, 4) +
      rope(506, 730, 248, 26, 4) +
      wash(`M306 ${lawn + 22}H414V${height}H306Z`, '#B5332E', '#5F1413') +
      line(`M314 ${lawn + 22}V${height}M406 ${lawn + 22}V${height}`, gold.base, 3) +
      both(
        glow(160, 540, 210, 130, '#FFC9A0', 0.42) +
          glow(160, 770, 210, 130, '#FFC9A0', 0.42) +
          glow(160, 1010, 210, 130, '#FFC9A0', 0.42),
        middle,
      ) +
      line(
        Array.from(
          { length: 70 },
          (_, i) => `M${(i * 137) % width} ${lawn + 40 + ((i * 211) % 900)}h.1`,
        ).join(''),
        '#FFFDF6',
        6,
        'opacity=".8"',
      ),
  };
}

/** A guest's desk. The cloth in front has room for two lines of text. */
const desk = (isMirrored: boolean): Picture => {
  const things =
    at(
      36,
      58,
      1,
      glow(0, -28, 36, 36, '#FFD27A', 1) +
        path('M-14 0H14L8 -8H-8Z', gold.base) +
        rect(-10, -40, 20, 32, '#FFE3A0', 'rx="3"') +
        path('M-18 -38Q0 -44 0 -56Q0 -44 18 -38Z', '#A9352C'),
    ) +
    path('M66 38H90Q89 56 78 56Q67 56 66 38Z', '#F8F2E2') +
    line('M68 44Q78 47 88 44', '#2F6C9A', 2.6);
  const wood =
    ellipse(145, 146, 144, 12, '#0F242C', 'opacity=".45"') +
    path('M16 44H274L288 62H2Z', '#D09058') +
    path('M16 44H274L276 48H14Z', '#F6CC98') +
    wash('M2 62H288V148H2Z', '#B5392E', '#5F1413') +
    rect(2, 60, 286, 8, '#7A3E22', 'rx="3"') +
    line('M10 141H282', gold.base, 5, 'stroke-dasharray="1 13"');
  return {
    width: 290,
    height: 156,
    svg: isMirrored ? wood + group('translate(290 0) scale(-1 1)', things) : wood + things,
  };
};

const foods = ['#E8A13C', '#8FB070', '#D8553F', '#F6DC94', '#C9764A'];

/** The food on a desk, which depends on the desk's number. */
const dish = (number: number): Picture => ({
  width: 96,
  height: 86,
  svg: at(
    48,
    76,
    1,
    line('M-12 -46q-8 -10 0 -22M12 -46q-8 -10 0 -22', '#FFF8E6', 5, 'opacity=".65"') +
      path('M-34 -22Q-20 -46 0 -44Q20 -46 34 -22Z', pick(foods, number)) +
      [-16, 0, 16].map((x) => circle(x, -32 - (x ? 0 : 4), 5, pick(foods, number + 2))).join('') +
      path('M-44 -24H44Q38 4 16 6H-16Q-38 4 -44 -24Z', '#F8F2E2') +
      path('M18 -24H44Q38 4 16 6H4Q20 0 18 -24Z', '#B9C4C4', 'opacity=".6"') +
      line('M-36 -13Q0 -2 36 -13', '#2F6C9A', 3.6),
  ),
});

/** The soup pot between the desks. */
const pot = (): Picture => ({
  width: 120,
  height: 190,
  svg:
    glow(60, 164, 58, 24, '#FFB050', 0.9) +
    line('M42 62Q28 38 44 18M68 60Q54 30 72 6M86 66Q76 46 88 32', '#FFF8E6', 8, 'opacity=".5"') +
    line('M30 130L20 176M90 130L100 176M60 140V172', '#5A3A1E', 9) +
    line('M14 92V70M106 92V70', gold.dark, 9) +
    wash('M8 86H112Q112 146 60 146Q8 146 8 86Z', '#D9A441', '#7A5018') +
    path('M80 86H112Q112 146 60 146Q86 132 80 86Z', '#4A2A10', 'opacity=".4"') +
    ellipse(60, 86, 54, 12, '#F6DC94') +
    ellipse(60, 87, 46, 8.5, '#D8553F') +
    circle(44, 87, 5, '#F6DC94') +
    circle(70, 90, 5, '#8FB070') +
    line('M78 84L104 44', '#7A3E22', 6) +
    line('M20 108Q60 124 100 108', gold.light, 3, 'opacity=".8"'),
});

/** Marks a free desk. */
const arrow = (): Picture => ({
  width: 110,
  height: 110,
  svg:
    glow(55, 52, 54, 52, '#FFE9A8', 0.95) +
    path(
      'M36 14H74V46H96L55 92L14 46H36Z',
      '#5F1413',
      'stroke="#5F1413" stroke-width="10" stroke-linejoin="round"',
    ) +
    path(
      'M36 14H74V46H96L55 92L14 46H36Z',
      '#F3CB6C',
      'stroke="#FFF3D6" stroke-width="4" stroke-linejoin="round"',
    ) +
    fade(0.5, path('M55 14H74V46H96L55 92Z', '#B5792C')),
});

export const families: Family[] = [
  familyOf('feast in the garden', 'scene/feast/', {
    garden,
    pot,
    arrow,
    desk: () => desk(false),
    deskMirrored: () => desk(true),
  }),
  {
    name: 'dishes of a feast',
    paths: /^scene\/feast\/dish(\d*)$/,
    draw: ([, number]) => dish(Number(number)),
    samples: ['', 1, 2].map((number) => `scene/feast/dish${number}`),
  },
];
