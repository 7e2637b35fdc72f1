/*
 * Draws the backgrounds of the interface: panels, bars, strips, fields, bubbles and fades. Most
 * are opaque boxes stacked from the back, each a little smaller than the one before, so that the
 * visible rims form the borders. A gradient from `fall` comes as `defs` and a `fill` that refers
 * to them, so both must end up in the same markup. `surfaces` names the finished variants and
 * fixes their arguments, so its entries can be called without any.
 */
import { gold, group, line, path } from '../../kit';
import type { Picture } from '../../picture';
import { border, box, diamond, fall, hairline, lacquer, paper, shade, shadow, skin } from './shapes';

const dark = '#28100A';
const fret = 'M0 34V0H34M7 26V7H26M14 22V14H22V22Z';
/**
 * The fret is drawn for the top left corner; a negative scale mirrors it for the others. `from` is
 * the distance from the left or top edge, `to` the position near the right or bottom one.
 */
const frets = {
  topLeft: (_: number, from: number) => `translate(${from} ${from})`,
  bottomLeft: (to: number, from: number) => `translate(${from} ${to}) scale(1 -1)`,
  bottomRight: (to: number, _: number) => `translate(${to} ${to}) scale(-1 -1)`,
  topRight: (to: number, from: number) => `translate(${to} ${from}) scale(-1 1)`,
};

function panel(corners: (keyof typeof frets)[]): Picture {
  const size = 176;
  const edge = 56;
  // The gradient runs from 56 to 120, exactly the part that stretches, so the corners keep flat
  // colors. The fret ends near 18 + 34 = 52, inside the corner of 56. The shadow, 8 lower with a
  // reach of 24, uses up the whole bleed of 32.
  const ground = fall(paper.top, paper.bottom, edge, size - edge);
  return skin({
    size: [size, size],
    slice: [edge, edge, edge, edge],
    bleed: 32,
    svg: [
      ground.defs,
      shadow(0, 8, size, size, 18, 24, 0.5),
      box(0, 0, size, size, 18, lacquer.line),
      box(4, 4, size - 8, size - 8, 14, hairline),
      box(6, 6, size - 12, size - 12, 12, ground.fill),
      ...corners.map((corner) => group(frets[corner](size - 18, 18), line(fret, '#C99336', 2.6))),
    ].join(''),
  });
}

const concave = (w: number, h: number, inset: number, r = 14) => {
  // Each corner is a curve whose control point lies inwards, which makes it hollow. For 128 by 76
  // with an inset of 2, the upper right one runs from 112, 2 to 126, 16 around 112, 16.
  const [x, y, right, bottom] = [inset, inset, w - inset, h - inset];
  return (
    `M${x + r} ${y}H${right - r}Q${right - r} ${y + r} ${right} ${y + r}V${bottom - r}` +
    `Q${right - r} ${bottom - r} ${right - r} ${bottom}H${x + r}Q${x + r} ${bottom - r} ${x} ${bottom - r}` +
    `V${y + r}Q${x + r} ${y + r} ${x + r} ${y}Z`
  );
};

function plate(height: number): Picture {
  const width = 128;
  const ground = fall('#7A231D', lacquer.bottom, 4, height - 4);
  // The studs at 34 and 94 reach 8 to either side, so they stay within the end slices of 52 and
  // keep their shape when the width grows. They do cross the vertical middle, so stretching the
  // height would distort them.
  const stud = (x: number) => diamond(x, height / 2, 8, hairline) + diamond(x, height / 2, 3.5, lacquer.top);
  return skin({
    size: [width, height],
    slice: [52, 24, 52, 24],
    svg:
      ground.defs +
      path(concave(width, height, 2), ground.fill, `stroke="${gold.base}" stroke-width="3.5"`) +
      path(concave(width, height, 8), 'none', `stroke="${gold.base}" stroke-width="1.3" opacity=".6"`) +
      stud(34) +
      stud(width - 34),
  });
}

/** A lacquer bar across the whole screen, with a gold line at `edge`. */
function bar(edge: 'bottom' | 'top'): Picture {
  const [width, height, bleed] = [16, 104, 16];
  const ground = fall(lacquer.top, lacquer.bottom, 12, height - 12);
  // Covers the bleed on both sides too, from -16 to 32, so no gap shows at the left and right
  // ends.
  const across = (y: number, h: number, fill: string) => box(-bleed, y, width + 2 * bleed, h, 0, fill);
  return skin({
    size: [width, height],
    slice: [4, 12, 4, 12],
    bleed,
    svg:
      ground.defs +
      (edge === 'bottom'
        ? shade(height, height + 14, dark, 0.32, (fill) => across(height, 14, fill)) +
          across(-bleed, height + bleed, ground.fill) +
          across(height - 3, 3, hairline) +
          across(height, 2, lacquer.black)
        : shade(0, -14, dark, 0.3, (fill) => across(-14, 14, fill)) +
          across(0, height + bleed, ground.fill) +
          across(0, 3, hairline) +
          across(-2, 2, lacquer.black)),
  });
}

const cloud = (x: number, y: number) =>
  group(
    `translate(${x} ${y})`,
    path(
      'M-60 0Q-62-14-46-14Q-44-30-24-28Q-12-44 8-32Q24-40 34-24Q54-26 56-12Q72-12 72 0Z',
      '#F6DC94',
      'opacity=".1"',
    ) +
      line(
        'M-46-3Q-30-4-30-14Q-31-21-38-19M-4-3Q18-4 18-17Q17-25 8-23M30-3Q46-3 47-12',
        '#F6DC94',
        2,
        'opacity=".09"',
      ),
  );

/**
 * The picture can be repeated sideways without a seam: the third cloud is the second one moved by
 * the width, 212 - 264 = -52. The second is cut off at the right edge with 20 units missing, and
 * the third shows just these at the left.
 */
const barClouds = (): Picture =>
  skin({ size: [264, 128], svg: cloud(80, 58) + cloud(212, 104) + cloud(-52, 104) });

/** Paper for a low strip or the lower part of a scene. */
function strip(): Picture {
  const [w, h] = [64, 66];
  // The shadow ends 4 + 9 = 13 below the box, within the bleed of 14.
  const ground = fall(paper.top, '#EBD8AF', 16, h - 16);
  return skin({
    size: [w, h],
    slice: [18, 18, 18, 18],
    bleed: 14,
    svg:
      ground.defs +
      shadow(0, 4, w, h, 14, 9, 0.3) +
      box(0, 0, w, h, 14, lacquer.line) +
      box(3, 3, w - 6, h - 6, 11, hairline) +
      box(5, 5, w - 10, h - 10, 9, ground.fill),
  });
}

function sheet(): Picture {
  const [width, height, bleed] = [16, 96, 14];
  const ground = fall(paper.top, '#EBD8AF', 16, height - 8);
  const across = (y: number, h: number, fill: string) => box(-bleed, y, width + 2 * bleed, h, 0, fill);
  return skin({
    size: [width, height],
    slice: [4, 16, 4, 8],
    bleed,
    svg:
      ground.defs +
      shade(0, -14, dark, 0.28, (fill) => across(-14, 14, fill)) +
      across(0, height + bleed, ground.fill) +
      across(0, 4, lacquer.line) +
      across(4, 3, hairline),
  });
}

/** A box with a thin border. */
const framed = (
  fill: string,
  edge: string,
  radius: number,
  { size = 60, width = 2, opacity = 1 }: { size?: number; width?: number; opacity?: number } = {},
): Picture => {
  // The slices should contain the rounded corners but must leave a middle. A radius of 21 at size
  // 44 would give 25 on each side, more than the whole, so the limit of 21 applies and 2 units
  // remain.
  const even = Math.min(radius + 4, size / 2 - 1);
  return skin({
    size: [size, size],
    slice: [even, even, even, even],
    svg:
      box(width / 2, width / 2, size - width, size - width, radius - 1, fill, `fill-opacity="${opacity}"`) +
      border(0, 0, size, size, radius, width, edge),
  });
};

export function row(fill: string, edge: string): Picture {
  const [w, h] = [60, 60];
  return skin({
    size: [w, h],
    slice: [18, 18, 18, 18],
    bleed: 4,
    svg:
      box(0, 3, w, h, 14, '#5A3719', 'opacity=".18"') +
      box(0, 0, w, h, 14, edge) +
      box(2, 2, w - 4, h - 4, 12, fill),
  });
}

/**
 * `x` is used for both coordinates, so the shape lies on the diagonal. The shadow fades out within
 * 7 units from the top, and the callers' upper slice of 20 keeps it from stretching.
 */
const sunken = (x: number, size: number, radius: number) =>
  shade(x, x + 7, '#5A3214', 0.34, (fill) => box(x, x, size, size, radius, fill));

const tabTrack = (): Picture =>
  skin({
    size: [60, 60],
    slice: [18, 20, 18, 18],
    bleed: 2,
    svg: box(-2, -2, 64, 64, 16, '#B99A62') + box(0, 0, 60, 60, 14, '#DDC696') + sunken(0, 60, 14),
  });

function tabActive(): Picture {
  const ground = fall('#7A231D', '#4A1310', 0, 52);
  return skin({
    size: [52, 52],
    slice: [15, 15, 15, 15],
    svg: ground.defs + box(0, 0, 52, 52, 11, hairline) + box(2, 2, 48, 48, 9, ground.fill),
  });
}

const field = (): Picture =>
  skin({
    size: [60, 60],
    slice: [18, 20, 18, 18],
    svg: box(0, 0, 60, 60, 12, '#B99A62') + box(2, 2, 56, 56, 10, '#FFFAEC') + sunken(2, 56, 10),
  });

function namePlate(): Picture {
  const [w, h] = [48, 40];
  const ground = fall('#5C1915', '#3A0E0D', 0, h);
  return skin({
    size: [w, h],
    slice: [12, 12, 12, 12],
    bleed: 10,
    svg:
      ground.defs +
      shadow(-1, 4, w + 2, h, 9, 6, 0.35) +
      box(-2, -2, w + 4, h + 4, 10, lacquer.black) +
      box(0, 0, w, h, 8, gold.base) +
      box(2, 2, w - 4, h - 4, 6, ground.fill),
  });
}

const bubble = (): Picture =>
  skin({
    size: [64, 64],
    slice: [24, 24, 24, 24],
    bleed: 16,
    svg:
      shadow(0, 5, 64, 64, 18, 10, 0.3) +
      box(0, 0, 64, 64, 18, lacquer.line) +
      box(3, 3, 58, 58, 15, gold.base) +
      box(5, 5, 54, 54, 13, '#FFF8E6'),
  });

/** Its last 6 units overlap the bubble's border. */
const bubbleTail = (up: boolean): Picture => {
  // The fill has the color of the bubble's inside and no outline along its last units, so it
  // covers the border of 3 + 2 and opens the bubble into the tail. As drawn, the tip points up;
  // the flip turns `y` into 33 - `y`.
  const tail = path('M0 27L25 0L34 27V33H0Z', '#FFF8E6') + line('M1.5 27.5L25 2L32.5 27.5', lacquer.line, 3);
  return skin({ size: [34, 33], svg: up ? tail : group('translate(0 33) scale(1 -1)', tail) });
};

/** Fades out the lower end of a list. The white one can be tinted to match any background. */
function fade(color: string): Picture {
  // Opaque from 38 on, so the lower slice of 2 holds only the full color and the transition lies
  // above it.
  const veil = fall(color, color, 0, 38, [0, 1]);
  return skin({ size: [16, 40], slice: [2, 0, 2, 2], svg: veil.defs + box(0, 0, 16, 40, 0, veil.fill) });
}

/** The background of lists, aligned with the lower end of the screen. */
const hills = (): Picture =>
  skin({
    size: [720, 480],
    svg:
      shade(40, 480, '#A98F5E', 0.13, (fill) =>
        path('M0 480V130Q90 40 176 120Q300 0 420 126Q560 40 720 140V480Z', fill),
      ) +
      shade(120, 480, '#A98F5E', 0.2, (fill) =>
        path('M0 480V220Q120 100 210 200Q330 40 470 210Q590 120 720 220V480Z', fill),
      ),
  });

const flat = (color: string, opacity = 1): Picture =>
  skin({ size: [8, 8], slice: [2, 2, 2, 2], svg: box(0, 0, 8, 8, 0, color, `opacity="${opacity}"`) });

const divider = (): Picture =>
  skin({ size: [24, 2], slice: [4, 0, 4, 0], svg: box(0, 0, 24, 2, 1, '#D8C08E') });

/**
 * `satisfies` checks the entries but keeps their exact names in the type.
 */
export const surfaces = {
  panel: () => panel(['topLeft', 'bottomLeft', 'bottomRight']),
  panelNoClose: () => panel(['topLeft', 'topRight', 'bottomLeft', 'bottomRight']),
  plate: () => plate(76),
  plateSmall: () => plate(52),
  bar: () => bar('bottom'),
  footer: () => bar('top'),
  barClouds,
  strip,
  sheet,
  inset: () => framed('#F3E4C2', '#CDB07A', 14),
  well: () => framed(lacquer.black, gold.dark, 12),
  toast: () => framed(lacquer.black, hairline, 14, { size: 72, opacity: 0.92 }),
  signPlate: () => framed(lacquer.black, hairline, 10, { size: 40, opacity: 0.86 }),
  pill: () => framed(lacquer.black, hairline, 21, { size: 44, opacity: 0.88 }),
  row: () => row('#FBF3E0', '#D3B980'),
  rowOwn: () => row('#F9E6B8', hairline),
  tabTrack,
  tabActive,
  field,
  namePlate,
  bubble,
  bubbleTail: () => bubbleTail(true),
  bubbleTailDown: () => bubbleTail(false),
  paper: () => flat(paper.bottom),
  dim: () => flat('#1A0C08', 0.66),
  paperFade: () => fade(paper.bottom),
  fade: () => fade('#FFFFFF'),
  hills,
  line: divider,
} satisfies Record<string, () => Picture>;
