/*
 * Draws the frames, cells, tags and halos of the interface as SVG pictures. Functions that depend
 * on a level take their colors from `quality`, place their markup around the corner of the box and
 * hand it to `skin`, which adds the bleed to the size and the slices. `frames` collects them as
 * functions without arguments, so a picture is built only when its entry is called. The loop at
 * the end must run before another module copies the entries.
 */
import { circle, finest, gold, gradient, group, ink, line, path, quality } from '../../kit';
import type { Picture } from '../../picture';
import { border, box, diamond, lacquer, skin } from './shapes';

const inner = '#FFFAEB';

/** The background of an item. */
function cell(level: number): Picture {
  // The shadow lies 2 lower and ends at 114, which needs the bleed. The level in the gradient's id
  // keeps cells of different levels from referring to the same ground.
  const { ground, border: edge } = quality(level);
  return skin({
    size: [112, 112],
    slice: [18, 18, 18, 18],
    bleed: 3,
    svg:
      `<defs><radialGradient id="cell${level}" cy=".4" r=".62"><stop stop-color="#FFF8E8"/><stop offset="1" stop-color="${ground}"/></radialGradient></defs>` +
      box(0, 2, 112, 112, 14, '#462814', 'opacity=".25"') +
      box(0, 0, 112, 112, 14, edge) +
      box(3, 3, 106, 106, 11, `url(#cell${level})`) +
      border(3, 3, 106, 106, 11, 2, inner, 'opacity=".75"'),
  });
}

const cellEmpty = (): Picture =>
  skin({
    size: [112, 112],
    svg: box(1, 1, 110, 110, 13, '#E6D3A6', 'stroke="#C2A56C" stroke-width="2" stroke-dasharray="7 5.6"'),
  });

/** An empty cell that can be filled by tapping it. */
const cellAdd = (): Picture =>
  skin({ size: [112, 112], svg: cellEmpty().svg + line('M56 38V74M38 56H74', '#B99A62', 8) });

/** A highlight around a cell. */
function highlight(mark = ''): Picture {
  // Each border lies wholly outside the box, from `out` down to 0, so the translucent layers pile
  // up towards the cell. At the edge all five overlap, for an opacity of about 1 - .84^5 = .58;
  // between 14 and 17 outside only one is left, with .16. The widest must stay within the bleed of
  // 20.
  const glow = [17, 14, 12, 10, 8]
    .map((out) => border(-out, -out, 112 + 2 * out, 112 + 2 * out, 14 + out, out, '#F0B93C', 'opacity=".16"'))
    .join('');
  return skin({
    size: [112, 112],
    slice: [28, 28, 28, 28],
    bleed: 20,
    svg:
      glow + border(-6, -6, 124, 124, 20, 2, '#7A231D') + border(-4, -4, 120, 120, 18, 4, '#F0B93C') + mark,
  });
}
const cellLit = () => highlight();

/** Check mark in the upper start corner of a cell. */
const tick =
  circle(7, 7, 17, '#FFF3D6') + circle(7, 7, 14, '#2F7A60') + line('M1 7.5L5.2 11.8L13.6 2.4', '#FFFFFF', 3);
/**
 * The mark spans -10 to 24 in both directions, so it fits the bleed of 20 and the corner slice of
 * 28 and isn't stretched with the cell.
 */
const cellSelected = () => highlight(tick);
const cellTicked = () => skin({ size: [112, 112], slice: [28, 28, 28, 28], bleed: 20, svg: tick });

const hairlineAround = (w: number, h: number) =>
  border(4, 4, w - 8, h - 8, 12, 2, '#FFF6DE', 'opacity=".75"');

const cardFoot = (w: number) =>
  path(`M-1 290V294Q-1 311 16 311H${w - 16}Q${w + 1} 311 ${w + 1} 294V290Z`, '#462814', 'opacity=".35"');
const cardEdge = (w: number, h: number, color: string) =>
  border(-2, -2, w + 4, h + 4, 18, 3, '#3A1A14') + border(0, 0, w, h, 16, 4, color);

/** The frame over a portrait, which is visible in the upper 192 between the borders. */
function card(level: number): Picture {
  // The lower slice of 112 starts at 194, just above the name band at 196, so band and foot keep
  // their height while the part over the portrait stretches. The band is painted after the
  // hairline to hide it there. The foot's shadow ends at 311, within the bleed of 6.
  const { bright, deep, border: edge } = quality(level);
  const [w, h] = [96, 306];
  return skin({
    size: [w, h],
    slice: [20, 20, 20, 112],
    bleed: 6,
    svg: [
      cardFoot(w),
      path(`M4 238H${w - 4}V290Q${w - 4} 302 ${w - 16} 302H16Q4 302 4 290Z`, '#FBF3E0'),
      hairlineAround(w, h),
      box(4, 196, w - 8, 44, 0, bright),
      box(4, 198, w - 8, 40, 0, deep),
      cardEdge(w, h, edge),
    ].join(''),
  });
}

/** Only the border of a card. The content has a margin of 4. */
function cardFrame(level: number): Picture {
  const [w, h] = [60, 60];
  return skin({
    size: [w, h],
    slice: [20, 20, 20, 20],
    bleed: 2,
    svg: hairlineAround(w, h) + cardEdge(w, h, quality(level).border),
  });
}

/** The frame over a picture, which has a margin of 3. */
function frame(level: number): Picture {
  // The light line covers 3 to 5 and is painted first, so the edge, from 0 to 4, hides its outer
  // half.
  const { border: edge } = quality(level);
  return skin({
    size: [60, 60],
    slice: [16, 16, 16, 16],
    svg: border(3, 3, 54, 54, 10, 2, inner, 'opacity=".75"') + border(0, 0, 60, 60, 13, 4, edge),
  });
}

function nameBand(level: number): Picture {
  const { bright, deep } = quality(level);
  return skin({
    size: [16, 44],
    slice: [4, 4, 4, 4],
    svg: box(0, 0, 16, 44, 0, bright) + box(0, 2, 16, 40, 0, deep),
  });
}

/** The background of a player's title in lists. */
function titleTag(level: number): Picture {
  const { bright, deep } = quality(level);
  const ground = gradient(bright, deep);
  return skin({
    size: [48, 36],
    slice: [12, 12, 12, 12],
    bleed: 2,
    svg:
      ground.defs +
      box(-2, -2, 52, 40, 12, lacquer.black) +
      box(0, 0, 48, 36, 10, gold.light) +
      box(2, 2, 44, 32, 8, ground.fill),
  });
}

function levelTag(level: number): Picture {
  // The outline isn't closed, so its stroke leaves the left side open; only the fill gets a
  // closing Z. The arc reaches 47, and half the stroke fills the width of 48.
  const outline = 'M0 1H32A15 15 0 0 1 32 31H0';
  return skin({
    size: [48, 32],
    slice: [4, 15, 17, 15],
    svg:
      path(`${outline}Z`, lacquer.black, 'opacity=".88"') +
      path(outline, 'none', `stroke="${quality(level).bright}" stroke-width="2"`),
  });
}

/** The frame of a round portrait, with an inner radius of 54. */
function ring(level: number): Picture {
  // Levels 1 and 2 have no studs, 3 and 4 have four, higher ones eight. Four studs are turned by
  // 0, 90, 180 and 270 degrees.
  const studs = level > 4 ? 8 : level > 2 ? 4 : 0;
  const turned = Array.from({ length: studs }, (_, i) =>
    group(`rotate(${(i * 360) / studs} 70 70)`, diamondStud),
  );
  const around = (r: number, color: string, width: number) =>
    circle(70, 70, r, 'none', `stroke="${color}" stroke-width="${width}"`);
  return skin({
    size: [140, 140],
    svg:
      around(60, lacquer.black, 12) +
      around(60, quality(level).bright, 8) +
      around(55, '#FFF3D6', 1.6) +
      turned.join(''),
  });
}

/**
 * Lies 60 above the center, in the middle of the ring's band. `ring` can use it although it is
 * declared later, because `ring` runs only after the module has loaded.
 */
const diamondStud = diamond(70, 10, 8.5, gold.base, `stroke="${lacquer.black}" stroke-width="2"`);

/** The frame of the player's portrait in the top bar. */
const portraitFrame = (): Picture =>
  skin({
    size: [60, 60],
    slice: [20, 20, 20, 20],
    bleed: 4,
    svg: border(-3, -3, 66, 66, 19, 4, lacquer.black) + border(0, 0, 60, 60, 16, 4, gold.base),
  });

const lock = (): Picture =>
  skin({
    size: [48, 48],
    bleed: 2,
    svg:
      line('M15 22V15Q15 5 24 5Q33 5 33 15V22', ink, 10) +
      box(7, 19, 34, 27, 7, ink) +
      line('M15 22V15Q15 5 24 5Q33 5 33 15V22', '#D9C79C', 5) +
      box(9.5, 21.5, 29, 22, 5, gold.base) +
      path('M24.5 21.5H33.5Q38.5 21.5 38.5 26.5V38.5Q38.5 43.5 33.5 43.5H24.5Z', '#C08F35') +
      circle(24, 30, 3.6, ink) +
      line('M24 31V37', ink, 3.4),
  });

/** Rotates behind a prize. */
function halo(inner: string, outer: string, wedges: number): Picture {
  // A wedge is about 19 degrees wide, so 12 of them at steps of 30, or 16 at 22.5, leave gaps.
  // Full and half opacity alternate, so `wedges` has to be even, or two full ones would be
  // neighbors at the start.
  const wedge = (i: number) =>
    path(
      'M160 160L134 4H186Z',
      'url(#ray)',
      `transform="rotate(${(i * 360) / wedges} 160 160)" opacity="${i % 2 ? 0.5 : 1}"`,
    );
  const light = (id: string, from: number, strength: number) =>
    `<radialGradient id="${id}" gradientUnits="userSpaceOnUse" cx="160" cy="160" r="156"><stop offset="${from}" stop-color="${inner}" stop-opacity="${strength}"/><stop offset="1" stop-color="${outer}" stop-opacity="0"/></radialGradient>`;
  return skin({
    size: [320, 320],
    svg:
      `<defs>${light('disc', 0, 0.95)}${light('ray', 0.2, 0.8)}</defs>` +
      circle(160, 160, 156, 'url(#disc)') +
      Array.from({ length: wedges }, (_, i) => wedge(i)).join(''),
  });
}

const haloQuiet = (): Picture =>
  skin({
    size: [320, 320],
    svg:
      circle(160, 160, 134, 'none', 'stroke="#F6DC94" stroke-width="5"') +
      circle(160, 160, 150, 'none', 'stroke="#F6DC94" stroke-width="2" opacity=".6"') +
      Array.from({ length: 8 }, (_, i) =>
        path('M140 26Q160-10 180 26Q160 42 140 26Z', '#8CC7AE', `transform="rotate(${i * 45} 160 160)"`),
      ).join(''),
  });

export const frames: Record<string, () => Picture> = {
  cellEmpty,
  cellAdd,
  cellLit,
  cellSelected,
  cellTicked,
  portraitFrame,
  lock,
  halo: () => halo('#FFF3C8', '#F0B93C', 12),
  haloRed: () => halo('#FFD9B0', '#E2553F', 16),
  haloQuiet,
};
// `let` gives each pass its own `level`, so every function keeps its number after the loop ends.
for (let level = 1; level <= finest; level++) {
  frames[`cell-${level}`] = () => cell(level);
  frames[`card-${level}`] = () => card(level);
  frames[`cardFrame-${level}`] = () => cardFrame(level);
  frames[`frame-${level}`] = () => frame(level);
  frames[`nameBand-${level}`] = () => nameBand(level);
  frames[`titleTag-${level}`] = () => titleTag(level);
  frames[`levelTag-${level}`] = () => levelTag(level);
  frames[`ring-${level}`] = () => ring(level);
}
