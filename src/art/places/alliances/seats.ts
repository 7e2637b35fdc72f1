import { both, circle, ellipse, gold, line, path, rect } from '../../kit';
import { gowns, man, type Person, robes, woman } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { medallion } from '../../things/emblems';
import type { Tint } from '../../things/objects';
import { cat } from '../animals';
import { guest } from '../crowd';
import { lantern } from '../masonry';
import { at, glow, wash } from '../nature';
import { chair } from './chiefRoom';
import { banner, bond } from './hall';

const width = 188;
const height = 176;
const middle = width / 2;
const floor = 150;

const teapot =
  path('M-15 0Q-20 -18 0 -19Q20 -18 15 0Z', '#35587C') +
  path('M14 -12Q24 -16 25 -24L30 -22Q30 -8 15 -3Z', '#35587C') +
  line('M-15 -14Q-28 -16 -24 -4Q-21 0 -15 -3', '#35587C', 3.5) +
  circle(0, -21, 3, gold.light);

const sideTable =
  line('M-13 0V-34M13 0V-34', '#6B1713', 5) +
  rect(-22, -40, 44, 8, '#8C2A22', 'rx="3"') +
  at(0, -40, 0.9, teapot);

/** For the deputy chief. */
const armchair =
  wash('M-40 -50V-108Q-40 -122 -22 -120Q0 -132 22 -120Q40 -122 40 -108V-50Z', '#B5332E', '#6B1713') +
  path('M-27 -52V-102Q-14 -112 0 -112Q14 -112 27 -102V-52Z', '#2F7A60') +
  bond(0, -90, 9, gold.light) +
  both(line('M-48 0V-46M-32 0V-34', '#6B1713', 8) + line('M-52 -76H-38M-50 -74V-48', '#8C2A22', 7), 0) +
  rect(-54, -50, 108, 12, '#8C2A22', 'rx="4"') +
  path('M-42 -50Q-44 -66 -28 -65H28Q44 -66 42 -50Z', '#E3A33C') +
  both(line('M-56 -79H-40', gold.base, 6), 0);

/** For officers. */
const roundChair =
  line('M-36 -44V-72Q-40 -104 0 -106Q40 -104 36 -72V-44', '#7A4A30', 8) +
  line('M0 -104V-48', '#A8683C', 18) +
  circle(0, -82, 6, gold.base) +
  both(line('M-34 0V-44M-20 0V-34', '#7A4A30', 7), 0) +
  rect(-44, -48, 88, 10, '#A8683C', 'rx="4"') +
  path('M-34 -48Q-36 -60 -24 -59H24Q36 -60 34 -48Z', '#35587C');

/** For members. */
const bench =
  both(line('M-48 0L-40 -40M-26 0L-30 -40', '#7A4A30', 8), 0) +
  rect(-62, -48, 124, 12, '#B9794A', 'rx="5"') +
  rect(-62, -48, 124, 4, '#E0AE78', 'rx="2"') +
  at(-22, -48, 0.52, cat.sleeps);

const seat = (wallColor: string, chair: string): Picture => ({
  width,
  height,
  svg:
    `<defs><clipPath id="seat"><rect width="${width}" height="${height}" rx="14"/></clipPath></defs><g clip-path="url(#seat)">` +
    wash(`M0 0H${width}V${floor - 14}H0Z`, wallColor, '#FBEBC6') +
    glow(middle, 70, 90, 76, '#FFFBEA', 0.9) +
    wash(`M0 ${floor - 14}H${width}V${height}H0Z`, '#A8623E', '#6E3A26') +
    line(`M0 ${floor - 14}H${width}`, '#5C2A1A', 4) +
    ellipse(middle, floor + 8, 78, 13, '#2F7A60') +
    ellipse(middle, floor + 8, 70, 9.5, 'none', `stroke="${gold.base}" stroke-width="2"`) +
    at(middle, floor + 8, 1, chair) +
    '</g>' +
    rect(1.5, 1.5, width - 3, height - 3, 'none', `rx="13" stroke="${gold.base}" stroke-width="3"`),
});

const smile = { mood: 'smile' } as const;

/** The chief's empty chair between the candidates. */
function handover(): Picture {
  const w = 608;
  const h = 214;
  const heir = (x: number, y: number, scale: number, person: Person) =>
    at(x - 100 * scale, y, scale, guest(person, scale, 420));
  return {
    width: w,
    height: h,
    svg:
      `<defs><clipPath id="handover"><rect width="${w}" height="${h}" rx="14"/></clipPath></defs><g clip-path="url(#handover)">` +
      wash(`M0 0H${w}V170H0Z`, '#D8B27A', '#F6E2B6') +
      glow(w / 2, 90, 200, 130, '#FFF8DC', 1) +
      wash(`M0 168H${w}V${h}H0Z`, '#A8623E', '#6E3A26') +
      line(`M0 168H${w}`, '#5C2A1A', 4) +
      both(at(40, -10, 0.52, banner(0, 0, 1)), w / 2) +
      both(lantern(190, 24, 1.7, true), w / 2) +
      ellipse(w / 2, 200, 128, 18, '#2F7A60') +
      ellipse(w / 2, 200, 118, 14, 'none', `stroke="${gold.base}" stroke-width="2.5"`) +
      at(w / 2, 200, 0.62, chair) +
      heir(62, 72, 0.6, man(35, { ...smile, role: 'official', hat: 'gauze', turn: -1, cloth: robes[1]! })) +
      heir(140, 92, 0.56, woman(53, { ...smile, turn: -1, cloth: gowns[3]! })) +
      heir(
        470,
        90,
        0.56,
        man(24, { ...smile, role: 'general', hat: 'fur', beard: 'full', age: 'mature', turn: 1 }),
      ) +
      heir(548, 74, 0.6, woman(66, { ...smile, style: 'phoenix', turn: 1, cloth: gowns[5]! })) +
      '</g>' +
      rect(1.5, 1.5, w - 3, h - 3, 'none', `rx="13" stroke="${gold.base}" stroke-width="3"`),
  };
}

const rankSign = (sign: string, tint: Tint) => () => medallion(sign, tint);

export const families: Family[] = [
  familyOf('seats of an alliance', 'scene/clan/seat/', {
    vice: () => seat('#E58A5C', at(-16, 0, 1, armchair) + at(62, 4, 1, sideTable)),
    elite: () => seat('#7FA9B8', roundChair),
    member: () => seat('#9DBB85', bench),
    handover,
  }),
  familyOf('ranks of an alliance', 'scene/clan/rank/', {
    0: rankSign('crown', ['#C4392E', '#86211A']),
    1: rankSign('seal', ['#C08427', '#7C5010']),
    2: rankSign('star', ['#3B8E71', '#1F5A45']),
  }),
];
