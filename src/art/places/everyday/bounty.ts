import { both, circle, ellipse, fade, gold, gradient, group, line, path, pick, rect } from '../../kit';
import type { Family, Picture } from '../../picture';
import { floorboards, lantern } from '../masonry';
import { at, blossom, cloud, glow, plant, wash } from '../nature';

const { width, height } = { width: 720, height: 1180 };
const middle = width / 2;
const floor = 748;
const moon = { x: middle, y: 372, r: 306 };

const ribbons: [string, string, string][] = [
  ['#C4473A', '#8A2A24', '#F9E3A4'],
  ['#3E826D', '#285B4C', '#F9E3A4'],
  ['#E0A33E', '#9A6419', '#A9352C'],
  ['#74476F', '#50304E', '#F6DC94'],
];

/** A present with a bow. `x`, `y` is the middle of its base. */
const present = (x: number, y: number, w: number, h: number, kind: number): string => {
  const [main, shade, bow] = pick(ribbons, kind);
  return at(
    x,
    y,
    1,
    rect(-w / 2, -h, w, h, main, 'rx="4"') +
      rect(w / 2 - w * 0.26, -h, w * 0.26, h, shade, 'rx="4" opacity=".6"') +
      rect(-w / 2 - 5, -h - 4, w + 10, 20, shade, 'rx="4"') +
      rect(-w / 2 - 5, -h - 4, w + 10, 15, main, 'rx="4"') +
      rect(-8, -h - 4, 16, h + 4, bow) +
      path(
        `M0 ${-h - 6}Q-34 ${-h - 44} -38 ${-h - 16}Q-34 ${-h} 0 ${-h - 6}Q34 ${-h - 44} 38 ${-h - 16}Q34 ${-h} 0 ${-h - 6}Z`,
        bow,
      ) +
      circle(0, -h - 8, 7, gold.base),
  );
};

interface Colours {
  wall: [string, string];
  silk: [string, string];
  blossom: number;
}

/** A room full of presents, with a round screen of gold paper behind the figure. */
function chamber({ wall, silk, blossom: flowers }: Colours): Picture {
  const { x, y, r } = moon;
  const paper = gradient('#FFFBEA', '#F3C376', 'out');
  const cloth = gradient(...silk);
  const lattice = Array.from(
    { length: 13 },
    (_, i) => `M${i * 60} 0V${floor}M0 ${i * 60 + 20}H${width}`,
  ).join('');
  const joints = floorboards(x, floor, height, 90, 210, 5);
  const curtain =
    path('M-10 0H150Q146 170 92 300Q56 392 60 520L66 720H-10Z', cloth.fill) +
    line('M110 8Q104 170 56 300M64 8Q60 180 24 300M30 420Q20 560 32 710', '#1C0808', 5, 'opacity=".28"') +
    line('M150 0Q146 170 92 300Q56 392 60 520L66 720', gold.base, 5) +
    line('M40 330Q70 350 96 318', gold.base, 9) +
    line('M84 334v40M74 336v32', gold.base, 4);
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${floor}H0Z`, ...wall) +
      fade(0.16, line(lattice, gold.light, 3)) +
      glow(x, y, 470, 470, '#FFC566', 0.7) +
      circle(x, y, r + 18, '#4E1513') +
      circle(x, y, r + 9, gold.base) +
      paper.defs +
      circle(x, y, r, paper.fill) +
      circle(x, y, r - 14, 'none', 'stroke="#D98F4A" stroke-width="2.5" opacity=".7"') +
      fade(0.55, plant(blossom, x - 190, y + 236, flowers) + plant(blossom, x + 190, y + 236, flowers)) +
      fade(0.6, cloud(x - 210, y - 90, 0.9, '#FFF8E6') + cloud(x + 190, y - 130, 0.9, '#FFF8E6')) +
      wash(`M0 ${floor}H${width}V${height}H0Z`, '#7A3326', '#35110F') +
      line(joints, '#2A0B0A', 3, 'opacity=".4"') +
      rect(0, floor - 14, width, 18, '#4A1310') +
      line(`M0 ${floor - 14}H${width}`, gold.base, 3) +
      glow(x, floor + 60, 380, 90, '#FFDF9A', 0.8) +
      ellipse(x, floor + 70, 330, 60, '#B5392E') +
      ellipse(x, floor + 70, 312, 52, 'none', `stroke="${gold.base}" stroke-width="4"`) +
      cloth.defs +
      both(curtain, x) +
      both(line('M196 0V52', gold.base, 2) + lantern(196, 90, 3.4, true), x) +
      present(64, floor + 30, 104, 120, 0) +
      present(58, floor - 92, 76, 62, 2) +
      present(146, floor + 50, 92, 78, 1) +
      present(662, floor + 30, 100, 104, 3) +
      present(668, floor - 76, 72, 66, 1) +
      present(578, floor + 50, 88, 84, 2),
  };
}

const chambers: Record<string, Colours> = {
  man: { wall: ['#1F4A44', '#3A7A6C'], silk: ['#C4392E', '#6B1E1A'], blossom: 2.6 },
  woman: { wall: ['#512A4A', '#94536F'], silk: ['#C4392E', '#6B1E1A'], blossom: 3.2 },
};

/** The crest of a VIP level. Wings and crown grow with the level. */
export function crest(level: number): Picture {
  const [main, deep] = pick(
    [
      ['#8A7462', '#4A3A2E'],
      ['#4F9A7C', '#1F4A3C'],
      ['#4F8FB8', '#1E4668'],
      ['#9A6BB0', '#4A2A5C'],
      ['#E0A33E', '#8A4E12'],
      ['#DE5A41', '#6B1612'],
    ] as const,
    Math.min(Math.floor(level / 2), 5),
  );
  const ground = gradient(main, deep);
  const feathers = Array.from({ length: 3 + Math.min(2, Math.floor(level / 5)) }, (_, i) => {
    const [out, up] = [30 - i * 4, 26 - i * 17];
    return (
      path(
        `M62 ${92 + i * 4}Q${20 - out} ${96 - up} ${out - 24} ${58 - up}Q${46 - out / 2} ${44 - up / 2} 74 ${70 + i * 4}Z`,
        gold.dark,
      ) +
      path(
        `M64 ${88 + i * 4}Q${24 - out} ${92 - up} ${out - 20} ${56 - up}Q${48 - out / 2} ${46 - up / 2} 76 ${68 + i * 4}Z`,
        gold.base,
      ) +
      line(`M${out - 8} ${62 - up}Q${34 - out / 2} ${58 - up / 2} 66 ${76 + i * 4}`, gold.light, 2.6)
    );
  }).join('');
  const shield = 'M62 44H238L252 62L232 112Q190 124 150 138Q110 124 68 112L48 62Z';
  return {
    width: 344,
    height: 150,
    svg: group(
      'translate(22 0)',
      glow(150, 78, 150, 74, '#FFE7A0', 0.8) +
        both(feathers, 150) +
        ground.defs +
        path(shield, ground.fill, 'stroke="#2A0B0A" stroke-width="10" stroke-linejoin="round"') +
        path(shield, ground.fill, `stroke="${gold.base}" stroke-width="5" stroke-linejoin="round"`) +
        line('M70 54H230', '#FFFFFF', 4, 'opacity=".4"') +
        path(
          'M118 42L110 8L132 24L150 0L168 24L190 8L182 42Z',
          gold.base,
          `stroke="${gold.dark}" stroke-width="3" stroke-linejoin="round"`,
        ) +
        circle(150, 30, 6, '#DE5A41') +
        circle(128, 34, 4, '#6FB79E') +
        circle(172, 34, 4, '#6FB79E'),
    ),
    words: [
      { text: `VIP ${level}`, x: 172, y: 84, size: 46, color: gold.light, outline: '#2A0B0A', width: 150 },
    ],
  };
}

export const families: Family[] = [
  {
    name: 'gift chamber',
    paths: /^image\/vamdo\/welfare\/vip\/vip_(man|woman)$/,
    draw: ([, who = '']) => chamber(chambers[who]!),
    samples: Object.keys(chambers).map((who) => `image/vamdo/welfare/vip/vip_${who}`),
  },
  {
    name: 'crests of patrons',
    paths: /^image\/vamdo\/welfare\/vip\/vip\.plist\/vip_(\d+)$/,
    draw: ([, level]) => crest(Number(level)),
    samples: [2, 5, 8, 12].map((level) => `image/vamdo/welfare/vip/vip.plist/vip_${level}`),
  },
];
