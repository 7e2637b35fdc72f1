import { both, circle, ellipse, gold, gradient, line, path, rect, round } from '../kit';
import { at, glow } from './nature';

// All parts are centered on x 0 and have their base at y 0.

export interface Tiles {
  light: string;
  dark: string;
  rim: string;
}

export const tiles = {
  gold: { light: '#D39C3F', dark: '#8E5E20', rim: '#F6DA8C' },
  red: { light: '#AE5440', dark: '#6C2C26', rim: '#E39A7C' },
  blue: { light: '#456A8E', dark: '#263E59', rim: '#8FB2CC' },
  grey: { light: '#625D64', dark: '#343137', rim: '#A09AA2' },
  jade: { light: '#45897A', dark: '#245146', rim: '#8CC7AE' },
  plum: { light: '#7C5480', dark: '#48304E', rim: '#C3A0C4' },
  thatch: { light: '#B8935A', dark: '#7A5B32', rim: '#E2C78E' },
} satisfies Record<string, Tiles>;

const r = Math.round;

/** A curved roof with its ridge at `top` and its eaves `height` below. `ridge` and `eave` are half widths. */
export function roof(top: number, ridge: number, eave: number, height: number, colors: Tiles): string {
  const low = top + height;
  const shade = gradient(colors.light, colors.dark);
  const half = `M0 ${top}H${ridge}Q${r(ridge + (eave - ridge) * 0.3)} ${r(top + height * 0.74)} ${eave} ${r(top + height * 0.76)}L${eave + 9} ${r(top + height * 0.5)}Q${eave + 8} ${low} ${r(eave * 0.86)} ${low}L0 ${r(top + height * 1.05)}Z`;
  const rows = Math.round(eave / 15);
  let grooves = '';
  for (let i = -rows; i <= rows; i++) {
    const part = i / rows;
    grooves += `M${r(ridge * part)} ${top + 4}Q${r((ridge + (eave - ridge) * 0.32) * part)} ${r(top + height * 0.66)} ${r(eave * 0.9 * part)} ${low - 1}`;
  }
  const edge = r(eave * 0.86);
  return (
    shade.defs +
    both(path(half, shade.fill), 0) +
    line(grooves, colors.dark, 1.5, 'opacity=".6"') +
    line(`M${-edge} ${low}Q0 ${r(top + height * 1.1)} ${edge} ${low}`, colors.rim, 2.8) +
    both(
      line(`M${edge} ${low}Q${eave + 7} ${low} ${eave + 9} ${r(top + height * 0.5)}`, colors.rim, 2.6) +
        line(`M${ridge} ${top}q8 -4 3 -13`, colors.dark, 5.5),
      0,
    ) +
    line(`M${-ridge} ${top}H${ridge}`, colors.dark, 7) +
    line(`M${-ridge} ${top - 2}H${ridge}`, colors.rim, 2)
  );
}

interface Wall {
  plaster: string;
  column: string;
  /** The paper windows fade from `window` to `dusk`. */
  window: string;
  dusk: string;
  beam: string;
}

export const lacquer: Wall = {
  plaster: '#7A2A22',
  column: '#B5392E',
  window: '#FBD284',
  dusk: '#E9A552',
  beam: '#2F5F54',
};
export const timber: Wall = {
  plaster: '#6B4A33',
  column: '#8C6242',
  window: '#F6D9A0',
  dusk: '#D9A05A',
  beam: '#4A3326',
};
export const plaster: Wall = {
  plaster: '#E4D6B8',
  column: '#7A5640',
  window: '#A8744E',
  dusk: '#7A4A30',
  beam: '#5A4030',
};

/** Vertical bars, drawn as the dashes of one broad line. */
const bars = (
  left: number,
  right: number,
  top: number,
  height: number,
  color: string,
  dashes: number[],
  more = '',
) =>
  `<path d="M${round(left)} ${round(top + height / 2)}H${round(right)}" stroke="${color}" stroke-width="${round(height)}" stroke-linecap="butt" stroke-dasharray="${dashes.map(round).join(' ')}" ${more}/>`;

export function wall(foot: number, width: number, height: number, bays: number, look: Wall): string {
  const top = foot - height;
  const left = -width / 2;
  const bay = width / bays;
  const sill = top + height * 0.3;
  const open = foot - sill;
  const pane = gradient(look.window, look.dusk);
  return (
    pane.defs +
    rect(left, sill, width, open, pane.fill) +
    bars(
      left,
      -left,
      sill,
      open,
      look.plaster,
      [1.5, bay * 0.24 - 1.5, 1.5, bay * 0.76 - 1.5],
      `stroke-dashoffset="${round(-bay * 0.38)}" opacity=".8"`,
    ) +
    line(
      `M${left} ${r(sill + open * 0.36)}H${-left}M${left} ${r(sill + open * 0.7)}H${-left}`,
      look.plaster,
      1.5,
      'opacity=".8"',
    ) +
    bars(left - bay * 0.15, -left + bay * 0.15, sill, open, look.plaster, [bay * 0.3, bay * 0.7]) +
    (bays % 2 ? rect(-bay * 0.35, sill, bay * 0.7, open, '#3A1613') : '') +
    rect(left, top, width, sill - top, look.plaster) +
    bars(left - 3, -left + 3, top, height, look.column, [6, bay - 6]) +
    bars(left - 2, -left + 3, top, height, '#F0A080', [1.5, bay - 1.5], 'opacity=".5"') +
    rect(left, top, width, 7, look.beam) +
    line(`M${left + 3} ${top + 3.5}H${-left - 3}`, gold.base, 2.4, 'stroke-dasharray="3 7"') +
    rect(left, top + 7, width, 7, '#2A1210', 'opacity=".38"')
  );
}

export function terrace(width: number, height: number, stairs: number): string {
  const half = width / 2;
  const stone = gradient('#E6DABC', '#BFAF8A');
  const steps = [0.25, 0.5, 0.75].map((q) => {
    const side = r(stairs / 2 + 9 * q);
    return `M${-side} ${r(-height + height * q)}H${side}`;
  });
  let posts = '';
  if (height > 20)
    for (let x = stairs / 2 + 10; x <= half; x += 20)
      posts += `M${r(x)} ${-height}v-9M${r(-x)} ${-height}v-9`;
  const rail =
    posts && `M${-half} ${-height - 6}H${-stairs / 2 - 8}M${stairs / 2 + 8} ${-height - 6}H${half}`;
  return (
    stone.defs +
    path(`M${-half} ${-height}H${half}L${half + 8} 0H${-half - 8}Z`, stone.fill) +
    line(`M${-half} ${r(-height / 2)}H${half}`, '#A8966C', 1.4, 'opacity=".7"') +
    line(posts + rail, '#F8F0DC', 3) +
    rect(-half - 3, -height - 3, width + 6, 6, '#F8F0DC', 'rx="2"') +
    path(`M${-stairs / 2} ${-height}H${stairs / 2}L${stairs / 2 + 9} 3H${-stairs / 2 - 9}Z`, '#F4EBD5') +
    line(steps.join(''), '#B5A37A', 1.6)
  );
}

type Storey = readonly [width: number, wall: number, bays: number, roof: number];

/** Draws storeys on top of each other, from `base` up. */
export function hall(base: number, storeys: readonly Storey[], colors: Tiles, look = lacquer): string {
  let foot = -base;
  let out = '';
  for (const [width, height, bays, slope] of storeys) {
    const eave = r(width * 0.54 + 17);
    out +=
      wall(foot, width, height, bays, look) +
      roof(foot - height - slope, r(eave * 0.58), eave, slope + 4, colors);
    foot -= height + slope - 6;
  }
  return out;
}

export const paintedBeam = (y: number, height: number, width = 720): string =>
  rect(0, y, width, height, lacquer.beam) +
  line(`M10 ${y + height / 2}H${width}`, gold.base, height > 36 ? 12 : 9, 'stroke-dasharray="2 34"') +
  line(`M0 ${y}H${width}M0 ${y + height}H${width}`, gold.base, 3);

/** Path of the joints between floorboards: `narrow` apart at the wall, `wide` apart at the front. */
export const floorboards = (
  x: number,
  wall: number,
  near: number,
  narrow: number,
  wide: number,
  reach = 4,
): string =>
  Array.from({ length: 2 * reach + 1 }, (_, i) => i - reach)
    .map((i) => `M${x + i * narrow} ${wall}L${x + i * wide} ${near}`)
    .join('');

export const lantern = (x: number, y: number, scale = 1, lit = false): string =>
  (lit ? glow(x, y, 26 * scale, 26 * scale, '#FFC566', 0.75) : '') +
  at(
    x,
    y,
    scale,
    line('M0 -14V-7M0 9V16', gold.base, 1.6) +
      ellipse(0, 0, 7, 7.5, '#D8432F') +
      line('M-3 -6Q-5 0 -3 6M3 -6Q5 0 3 6', '#F6A271', 1.1) +
      rect(-3.5, -8.5, 7, 2.4, gold.base) +
      rect(-3.5, 6.2, 7, 2.4, gold.base),
  );

export const flag = (x: number, y: number, color: string, scale = 1): string =>
  at(
    x,
    y,
    scale,
    line('M0 0V-64', '#5A3A26', 3) +
      circle(0, -66, 3, gold.base) +
      path('M1 -62Q16 -66 28 -58Q22 -50 28 -40Q14 -46 1 -40Z', color) +
      line('M1 -62Q16 -66 28 -58', gold.light, 1.6),
  );

export const plaque = (y: number, width: number, color = '#2F4F7A'): string =>
  rect(-width / 2, y, width, width * 0.44, color, `rx="3" stroke="${gold.base}" stroke-width="2.4"`) +
  line(
    `M${r(-width * 0.3)} ${r(y + width * 0.22)}h${r(width * 0.2)}M${r(width * 0.1)} ${r(y + width * 0.22)}h${r(width * 0.2)}`,
    gold.light,
    3.4,
  );

/** A stone wall with an arched gate. */
export function rampart(width: number, height: number, gate: number, stone = '#B9AB8C'): string {
  const half = width / 2;
  const courses = Math.round(height / 18);
  let joints = '';
  for (let row = 1; row < courses; row++) {
    const y = r((-height * row) / courses);
    joints += `M${-half} ${y}H${half}`;
    for (let x = -half + (row % 2 ? 22 : 40); x < half; x += 40)
      joints += `M${r(x)} ${y}v${r(height / courses)}`;
  }
  const arch = r(gate / 2);
  const shade = gradient(stone, '#8C7D60');
  return (
    shade.defs +
    path(`M${-half - 6} 0L${-half} ${-height}H${half}L${half + 6} 0Z`, shade.fill) +
    line(joints, '#75674C', 1.4, 'opacity=".55"') +
    path(
      `M${-arch} 0V${r(-height * 0.45)}Q${-arch} ${r(-height * 0.8)} 0 ${r(-height * 0.8)}Q${arch} ${r(-height * 0.8)} ${arch} ${r(-height * 0.45)}V0Z`,
      '#34191A',
      'stroke="#EDE2C6" stroke-width="3"',
    ) +
    rect(-half - 3, -height - 6, width + 6, 8, '#D9CBA9') +
    line(
      `M${-half + 5} ${-height - 10}H${half}`,
      '#D9CBA9',
      8,
      'stroke-dasharray="9 9" style="stroke-linecap:butt"',
    )
  );
}
