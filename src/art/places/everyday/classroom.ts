import { both, circle, ellipse, gold, gradient, line, path, rect } from '../../kit';
import { man } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw, tint } from '../../things/objects';
import { standing } from '../crowd';
import { floorboards, lantern } from '../masonry';
import { at, crane, glow, mountains, sun, wash } from '../nature';
import { tall } from '../outdoor';

const { width, height } = tall;
const middle = width / 2;
const floor = 352;

const bookcase = (x: number): string => {
  const books = ['#35587C', '#A9352C', '#3E826D', '#C99336', '#7C5480'];
  const spines = [0, 1, 2].flatMap((row) =>
    Array.from({ length: 9 }, (_, i) => {
      const high = 34 + ((i * 7 + row * 5) % 12);
      return rect(x + 8 + i * 13, 196 + row * 54 - high, 11, high, books[(i * 3 + row * 2) % 5]!, 'rx="1.5"');
    }),
  );
  return (
    rect(x, 140, 134, 212, '#4A2620', 'rx="4"') +
    rect(x + 6, 146, 122, 200, '#2E1512') +
    spines.join('') +
    line(`M${x + 4} 199h126M${x + 4} 253h126M${x + 4} 307h126`, '#A8704A', 6) +
    at(x + 16, 310, 0.4, draw('scroll', tint(1))) +
    at(x + 66, 310, 0.4, draw('scroll', tint(0)))
  );
};

const window = (x: number): string =>
  wash(`M${x} 150h86v150h-86z`, '#FFF8DF', '#FBE3A8') +
  line(`M${x} 150h86v150h-86zM${x + 29} 150v150M${x + 57} 150v150M${x} 200h86M${x} 250h86`, '#8A3A28', 5);

/** The classroom, with the master at the back and room for the desks in front. */
function academy(): Picture {
  const boards = floorboards(middle, floor, height, 74, 210, 6);
  const beam = gradient({ color: '#FFE9B0', opacity: 0.34 }, { color: '#FFE9B0', opacity: 0 });
  const master = man(31, { role: 'scholar', age: 'old', mood: 'smile' });
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${floor}H0Z`, '#F0DCB0', '#D9B87E') +
      glow(middle, 220, 300, 170, '#FFF6D8', 0.9) +
      both(bookcase(12) + window(166), middle) +
      rect(278, 118, 164, 214, '#A9352C', 'rx="3"') +
      wash('M290 132h140v186h-140z', '#FFF8E6', '#EFDFBD') +
      '<defs><clipPath id="hanging"><path d="M290 132h140v186h-140z"/></clipPath></defs><g clip-path="url(#hanging)">' +
      at(270, 0, 1, mountains(180, 306, 84, '#5E7F80', 4, 0.8)) +
      '</g>' +
      sun(398, 172, 13, '#D8432F') +
      crane(326, 176, 0.7) +
      rect(268, 110, 184, 14, '#4A2620', 'rx="6"') +
      rect(268, 326, 184, 12, '#4A2620', 'rx="6"') +
      line('M268 117H452M268 332H452', gold.base, 2) +
      wash(`M0 ${floor}H${width}V${height}H0Z`, '#B87E52', '#5A3222') +
      line(boards, '#4A2618', 3, 'opacity=".4"') +
      line(`M0 ${floor}H${width}`, '#6B3A28', 8) +
      beam.defs +
      path(`M166 ${floor}h86L150 900h-330zM${width - 252} ${floor}h86L900 900H570z`, beam.fill) +
      ellipse(middle, floor + 24, 190, 22, '#7A231D') +
      ellipse(middle, floor + 24, 178, 17, 'none', `stroke="${gold.base}" stroke-width="2"`) +
      standing(master, middle, floor + 21, 0.29) +
      both(lantern(140, 150, 2, true), middle),
  };
}

/** A straw mat. */
const mat = (): Picture => ({
  width: 232,
  height: 200,
  svg:
    glow(116, 96, 112, 96, '#FFE9B0', 0.85) +
    path('M34 128H198L224 186H8Z', '#3A1C14', 'opacity=".35" transform="translate(0 6)"') +
    path('M34 128H198L224 186H8Z', '#E3C98C') +
    line('M30 142H202M23 156H209M17 170H215', '#B99A5C', 2.4) +
    path('M34 128H198L224 186H8Z', 'none', 'stroke="#A9352C" stroke-width="5" stroke-linejoin="round"'),
});

/** A low desk from the front, with writing tools. */
const desk = (): Picture => ({
  width: 216,
  height: 104,
  svg:
    line('M26 44V98M190 44V98', '#4A2620', 14) +
    path('M22 52H194V88H22Z', '#6B3A28') +
    path('M150 52H194V88H150Z', '#3A1C14', 'opacity=".3"') +
    path('M14 34H202L214 48H2Z', '#B87848') +
    rect(2, 46, 212, 9, '#8A5234', 'rx="3"') +
    rect(2, 46, 212, 3, '#E0A870', 'rx="1.5"') +
    line('M184 34L178 4M190 34V0M196 34L202 8', '#8C6242', 3.4) +
    path('M176 12H204L201 40H179Z', '#7FA9B8') +
    line('M178 20H202', '#35587C', 3) +
    rect(14, 28, 36, 11, '#35587C', 'rx="2"') +
    rect(17, 18, 32, 11, '#A9352C', 'rx="2"') +
    circle(33, 12, 6, gold.base),
});

/** An unused desk with the rolled-up mat on it. */
const stored = (): Picture => ({
  width: 216,
  height: 132,
  svg:
    ellipse(108, 122, 100, 9, '#3A1C14', 'opacity=".3"') +
    line('M34 70V120M182 70V120', '#4A2620', 12) +
    path('M30 76H186V108H30Z', '#5F3424') +
    path('M22 60H194L206 74H10Z', '#9A6440') +
    rect(10, 72, 196, 8, '#744430', 'rx="3"') +
    rect(40, 26, 132, 38, '#B79A62', 'rx="19"') +
    rect(40, 26, 132, 17, '#CDB07A', 'rx="8"') +
    line('M52 34H160M48 46H164M52 56H160', '#9A7E4A', 2) +
    ellipse(166, 45, 11, 19, '#9A7E4A') +
    line('M166 34Q174 45 166 54Q160 46 166 41', '#6B4A30', 2.6) +
    line('M76 26V63M132 26V63', '#8A2A24', 7),
});

const book = (): Picture => ({
  width: 96,
  height: 40,
  svg:
    path('M4 32Q26 20 48 32Q70 20 92 32L84 10Q66 0 48 12Q30 0 12 10Z', '#8A2A24') +
    path('M8 29Q28 18 48 29L48 11Q30 0 14 9Z', '#FFF8E6') +
    path('M88 29Q68 18 48 29L48 11Q66 0 82 9Z', '#F3E4C2') +
    line('M18 14Q30 8 42 14M16 20Q30 14 43 20M54 14Q66 8 78 14M53 20Q66 14 80 20', '#7A5A40', 2),
});

export const families: Family[] = [
  familyOf('classroom', '', {
    'scene/academy': academy,
    'academy/mat': mat,
    'academy/desk': desk,
    'academy/stored': stored,
    'academy/book': book,
  }),
];
