import { both, circle, ellipse, fade, gold, group, ink, line, path, rect, round } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { box, skin } from '../../things/skins/shapes';
import { at, glow, mountains, wash } from '../nature';

const feather = (length: number, width: number, turn: number, color: string): string =>
  group(
    `rotate(${round(turn)})`,
    path(
      `M-10 ${-width * 0.4}Q${length * 0.6} ${-width} ${length} ${-width * 0.2}Q${length * 1.05} ${width * 0.3} ${length * 0.9} ${width * 0.5}Q${length * 0.5} ${width * 0.8} -10 ${width * 0.5}Z`,
      color,
      'stroke="#C9BCA2" stroke-width="2"',
    ),
  );

const wing =
  [0, 1, 2, 3, 4, 5, 6, 7]
    .map((i) => feather(236 - i * 13, 21, -44 + i * 11, i < 3 ? '#C6D0D2' : '#E4E3DA'))
    .join('') +
  [0, 1, 2, 3, 4, 5].map((i) => feather(152 - i * 9, 20, -46 + i * 13, '#F3EFE2')).join('') +
  [0, 1, 2, 3].map((i) => feather(92 - i * 6, 22, -46 + i * 17, '#FFFDF6')).join('') +
  ellipse(2, 0, 38, 30, '#FFFDF6');

/** An envelope with a wax seal. */
const envelope = (w: number, h: number): string =>
  rect(-w / 2, 5, w, h, '#3A1C14', 'rx="6" opacity=".3"') +
  wash(`M${-w / 2} 0H${w / 2}V${h}H${-w / 2}Z`, '#FFF8E6', '#F0DDB4') +
  line(`M${-w / 2} ${h}L-16 ${h * 0.5}M${w / 2} ${h}L16 ${h * 0.5}`, '#D3B980', 2.4) +
  path(
    `M${-w / 2} 0H${w / 2}L0 ${h * 0.66}Z`,
    '#FFFBF0',
    'stroke="#D3B980" stroke-width="2.4" stroke-linejoin="round"',
  ) +
  circle(0, h * 0.58, 19, '#9C2A20') +
  circle(0, h * 0.56, 17, '#DE5A41') +
  circle(0, h * 0.56, 11, 'none', 'stroke="#F9E3A4" stroke-width="2"') +
  line(`M-5 ${h * 0.56}H5M0 ${h * 0.56 - 5}V${h * 0.56 + 5}`, '#F9E3A4', 2.4);

function pigeon(): Picture {
  return {
    width: 660,
    height: 330,
    svg: glow(330, 190, 320, 150, '#FFF0C0', 0.85) + at(26, 26, 0.92, bird()),
  };
}

const bird = (): string =>
  both(at(372, 168, 1, wing), 330) +
  path('M276 150Q268 250 330 300Q392 250 384 150Z', '#FFFDF6') +
  path('M352 120Q402 190 330 300Q376 220 352 120Z', '#D9D3C6') +
  path('M288 100Q274 150 268 178Q330 214 392 178Q386 150 372 100Z', '#5F9C86') +
  path('M281 134Q274 160 268 178Q330 214 392 178Q386 160 379 134Q330 168 281 134Z', '#8A6AA8') +
  path(
    'M271 166Q269 174 268 178Q276 206 330 208Q384 206 392 178Q391 174 389 166Q330 206 271 166Z',
    '#FFFDF6',
  ) +
  circle(330, 84, 47, '#F4F1E8') +
  path('M352 43Q377 60 377 84Q377 112 350 126Q366 84 352 43Z', '#D9D3C6') +
  both(
    circle(311, 80, 10, '#E58A2E') +
      circle(311, 80, 6.5, ink) +
      circle(308.6, 77.4, 2.2, '#FFFFFF') +
      ellipse(297, 100, 8, 5, '#F3B9A4'),
    330,
  ) +
  path('M318 94Q330 84 342 94Q336 118 330 122Q324 118 318 94Z', '#D9903C') +
  path('M318 94Q330 84 342 94Q330 100 318 94Z', '#FFF8E6') +
  at(330, 196, 1, envelope(176, 104)) +
  both(line('M300 190V204M290 192V204M310 192V204', '#D9773C', 8), 330);

const [w, h] = [80, 112];
const strip = 40;

/** A letter in the list, with a strip for its date at the bottom. */
const letter = (paper: string, foot: string, edge: string, frame: string) => (): Picture =>
  skin({
    size: [w, h],
    slice: [20, 20, 20, strip + 4],
    bleed: 4,
    svg:
      box(0, 4, w, h, 12, '#5A3719', 'opacity=".22"') +
      box(0, 0, w, h, 12, edge) +
      box(2, 2, w - 4, h - 4, 10, foot) +
      path(`M2 ${h - strip}V12Q2 2 12 2H${w - 12}Q${w - 2} 2 ${w - 2} 12V${h - strip}Z`, paper) +
      rect(2, h - strip - 3, w - 4, 3, frame),
  });

const knot = (x: number, y: number) =>
  line(
    `M${x} ${y - 12}l12 12-12 12-12-12zM${x} ${y - 24}l12 12-12 12-12-12zM${x} ${y + 12}v26M${x - 5} ${y + 16}v18M${x + 5} ${y + 16}v18`,
    '#F6DC94',
    3,
    'opacity=".5"',
  );

/** The back of the open envelope, behind the letter. */
const lining = (): Picture => ({
  width: 712,
  height: 430,
  svg:
    wash('M0 190L40 120H672L712 190V420H0Z', '#1F5248', '#10332C') +
    line('M0 190L40 120H672L712 190', gold.base, 4),
});

/** The front of the open envelope, over the lower end of the letter and the gifts. */
function pocket(): Picture {
  const [w, h] = [712, 430];
  const edge = `M2 22L250 92Q356 122 462 92L${w - 2} 22`;
  const front = `${edge}V${h - 22}Q${w - 2} ${h - 2} ${w - 22} ${h - 2}H22Q2 ${h - 2} 2 ${h - 22}Z`;
  return {
    width: w,
    height: h,
    svg:
      path(front, '#28100A', 'opacity=".3" transform="translate(0 -9)"') +
      wash(front, '#3F8A78', '#1B4A42') +
      line(`M14 ${h - 14}L330 176M${w - 14} ${h - 14}L382 176`, '#10332C', 3, 'opacity=".4"') +
      glow(w / 2, 214, 330, 120, '#FFD58A', 0.75) +
      line(edge, '#10332C', 9) +
      line(edge, gold.base, 5) +
      line(
        `M12 ${h - 60}V${h - 24}Q12 ${h - 12} 24 ${h - 12}H60M${w - 12} ${h - 60}V${h - 24}Q${w - 12} ${h - 12} ${w - 24} ${h - 12}H${w - 60}`,
        gold.base,
        3,
      ) +
      both(knot(46, 96), w / 2),
  };
}

/** Pale hills behind the text of a letter. */
const watermark = (): Picture => ({
  width: 626,
  height: 250,
  svg: fade(
    0.6,
    `<defs><clipPath id="sheet"><path d="M0 0H626V250H0Z"/></clipPath></defs><g clip-path="url(#sheet)">` +
      mountains(626, 250, 120, '#C9A878', 6, 0.6) +
      mountains(626, 290, 80, '#B9966A', 11, 0.55) +
      '</g>',
  ),
});

export const families: Family[] = [
  familyOf('post', 'post/', {
    pigeon,
    lining,
    pocket,
    watermark,
    letter: letter('#FFF9EA', '#F8EACB', '#D3A860', '#DE8A72'),
    opened: letter('#E4D4B0', '#8C7454', '#B39C70', '#A58C62'),
  }),
];
