import { both, circle, cream, ellipse, fade, gold, gradient, line, path, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { floorboards, lantern, paintedBeam } from '../masonry';
import { distance, moods } from '../moods';
import { at, blossom, branch, farPagoda, glow, mist, plant, rock, wash, willow } from '../nature';

const width = 720;
const height = 1060;
const floor = 752;
const gate = { x: 360, y: 540, r: 226 };

/** A swallow-shaped kite. */
const swallow = (color: string): string =>
  path(
    'M0 -18Q8 -8 10 -2Q34 -22 50 -14Q34 4 12 12L20 34L0 22L-20 34L-12 12Q-34 4 -50 -14Q-34 -22 -10 -2Q-8 -8 0 -18Z',
    color,
  ) +
  path('M0 -18Q8 -8 10 -2L12 12L0 22Z', '#2A1D18', 'opacity=".16"') +
  both(circle(-30, -9, 4, gold.light), 0) +
  circle(0, -4, 4.5, gold.light);

const kite = (x: number, y: number, scale: number, color: string): string =>
  at(x, y, scale, line('M0 16Q-24 60 6 100T-10 170', '#FFF8E6', 1.6) + swallow(color));

/** The garden behind the round gate, with kites. */
const garden = (): string =>
  `<defs><clipPath id="gate"><circle cx="${gate.x}" cy="${gate.y}" r="${gate.r}"/></clipPath></defs><g clip-path="url(#gate)">` +
  at(120, 300, 1, distance(moods.day, 480, 300, 5)) +
  glow(gate.x, gate.y - 60, 250, 210, '#FFF6D2', 0.95) +
  farPagoda(470, 590, 1.1, moods.day.near) +
  wash('M120 590Q240 566 360 584T600 580V790H120Z', '#D3DDA6', '#8FB070') +
  path('M336 588Q300 640 340 690T300 780H440Q420 700 384 660T356 588Z', '#F3E6C4', 'opacity=".85"') +
  plant(willow, 194, 660, 1.7) +
  plant(blossom, 520, 664, 2.1) +
  plant(rock, 470, 690, 0.8) +
  kite(206, 500, 0.62, '#D8553F') +
  kite(510, 470, 0.5, '#35587C') +
  mist(360, 606, 190, 16, 0.6) +
  '</g>' +
  branch(136, 396, 0.9);

const horse = (x: number, y: number): string =>
  at(
    x,
    y,
    1,
    line('M-62 -12Q0 26 62 -12', '#7A2A22', 9) +
      line('M-34 -6L-26 -48M34 -6L24 -48', '#8C5A3C', 9) +
      path(
        'M-46 -76Q-50 -46 -30 -42H26Q44 -46 42 -70Q58 -84 62 -104L74 -100Q78 -116 58 -124Q40 -134 30 -112Q20 -84 -10 -82Q-34 -86 -46 -76Z',
        '#D9A35C',
      ) +
      path('M-30 -42H26Q44 -46 42 -70Q20 -52 -46 -60Q-44 -44 -30 -42Z', '#A8713A') +
      path('M-16 -84Q4 -74 20 -90L24 -62Q2 -52 -16 -60Z', '#B5332E') +
      line('M-15 -61Q2 -53 24 -63', gold.light, 3) +
      line('M50 -126Q30 -124 26 -96M44 -122Q28 -112 30 -92', '#6B3A28', 7) +
      line('M-46 -74Q-64 -70 -62 -46', '#6B3A28', 7) +
      circle(58, -109, 3, '#2A1D18') +
      line('M66 -100L40 -92', '#B5332E', 3),
  );

const drum = (x: number, y: number): string =>
  at(
    x,
    y,
    1,
    path('M-26 -34Q-34 -17 -26 0H26Q34 -17 26 -34Z', '#B5332E') +
      path('M10 -34H26Q34 -17 26 0H10Z', '#7A211D', 'opacity=".6"') +
      ellipse(0, -34, 26, 7, '#F6E9CB') +
      line('M-27 -6H27M-27 -27H27', gold.base, 2.6, 'stroke-dasharray="1 7"'),
  );

const tiger = (x: number, y: number): string =>
  at(
    x,
    y,
    1,
    both(circle(-16, -44, 8, '#E39A3C') + circle(-16, -44, 4, '#F2B6A8'), 0) +
      path('M-26 0Q-28 -46 0 -46Q28 -46 26 0Z', '#EDA93F') +
      line('M0 -44V-36M-8 -43L-6 -36M8 -43L6 -36M-24 -14L-16 -12M24 -14L16 -12', '#6B3A28', 3.4) +
      both(circle(-9, -26, 3, '#2A1D18'), 0) +
      line('M-6 -17Q0 -12 6 -17', '#2A1D18', 2.6),
  );

const books = (x: number, y: number): string =>
  at(
    x,
    y,
    1,
    rect(-30, -12, 60, 12, '#35587C', 'rx="2"') +
      rect(-26, -24, 56, 12, '#C4392E', 'rx="2"') +
      rect(-30, -35, 52, 11, '#3E826D', 'rx="2"') +
      line('M20 -6h8M18 -18h8M12 -29.5h8', '#F6E9CB', 5, 'style="stroke-linecap:butt"'),
  );

const shelf = (x: number, y: number): string =>
  at(
    x,
    y,
    1,
    rect(-76, -176, 152, 176, '#5A2F20', 'opacity=".28"') +
      books(-34, -98) +
      tiger(34, -98) +
      drum(-30, -10) +
      line('M22 -10V-52M22 -52L8 -66M22 -52L38 -64M22 -40L40 -46', '#8C5A3C', 4) +
      circle(8, -68, 7, '#D8553F') +
      circle(39, -66, 7, '#EBC06A') +
      circle(42, -46, 7, '#3E826D') +
      line('M-76 -180H76M-76 -94H76M-76 -6H76', '#8A4A32', 9) +
      line('M-76 -184H76M-76 -98H76M-76 -10H76', '#C98A5C', 2) +
      line('M-76 -180V0M76 -180V0', '#7A3E2A', 8),
  );

const ball = (x: number, y: number): string =>
  circle(x, y, 21, '#D8553F') +
  path(`M${x} ${y - 21}A21 21 0 0 1 ${x} ${y + 21}Q${x + 14} ${y} ${x} ${y - 21}Z`, '#F6DC94') +
  line(`M${x - 20} ${y}Q${x} ${y + 9} ${x + 20} ${y}`, '#3E826D', 5);

/** The nursery, with the round gate to the garden. */
function hall(): Picture {
  const boards = gradient('#C28A5C', '#7A4A30');
  const beam = gradient({ color: '#FFF3C8', opacity: 0.5 }, { color: '#FFF3C8', opacity: 0 });
  const joints = floorboards(gate.x, floor, height, 92, 170);
  const { x, y, r } = gate;
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${floor}H0Z`, '#F8E7C4', '#E8BE8C') +
      glow(x, y - 40, 430, 400, '#FFF6DA', 0.9) +
      both(
        line(
          'M52 300V716M80 300V716M52 356H80M52 426H80M52 496H80M52 566H80M52 636H80',
          '#B5533E',
          4,
          'opacity=".35"',
        ),
        x,
      ) +
      garden() +
      circle(x, y, r + 9, 'none', 'stroke="#A9352C" stroke-width="20"') +
      circle(x, y, r - 2, 'none', `stroke="${gold.light}" stroke-width="3"`) +
      circle(x, y, r + 20, 'none', `stroke="${gold.base}" stroke-width="3"`) +
      boards.defs +
      rect(0, floor, width, height - floor, boards.fill) +
      line(joints, '#5E3724', 3, 'opacity=".4"') +
      rect(0, floor - 12, width, 16, '#7A2A22') +
      line(`M0 ${floor - 12}H${width}`, gold.base, 3) +
      shelf(612, floor - 6) +
      beam.defs +
      path(`M${x - 150} ${floor + 4}H${x + 150}L${x + 330} ${height}H${x - 190}Z`, beam.fill) +
      ellipse(x + 6, floor + 50, 226, 44, '#3A1A10', 'opacity=".28"') +
      ellipse(x, floor + 43, 226, 44, '#2F6E5C') +
      ellipse(x, floor + 43, 208, 37, 'none', `stroke="${gold.light}" stroke-width="4"`) +
      ellipse(x, floor + 43, 146, 24, '#4F9A7C') +
      horse(96, floor + 46) +
      ball(628, floor + 44) +
      both(
        rect(0, 0, 30, floor + 26, '#A9352C') +
          rect(6, 0, 7, floor + 26, '#FFFFFF', 'opacity=".22"') +
          rect(22, 0, 8, floor + 26, '#2A0B0A', 'opacity=".25"') +
          rect(-6, floor + 16, 44, 22, '#D9CBA9', 'rx="5"'),
        x,
      ) +
      rect(0, 0, width, 70, '#5C1915') +
      paintedBeam(70, 34) +
      both(line('M96 104V150', gold.base, 2) + lantern(96, 172, 2.6, true), x) +
      line('M222 104V170M360 104V214M498 104V170', gold.base, 1.6) +
      at(222, 184, 1, swallow('#D8553F')) +
      at(360, 230, 1, swallow('#35587C')) +
      at(498, 184, 1, swallow('#EBC06A')) +
      fade(0.5, path(`M0 250L${x - 40} ${floor}H${x - 190}L0 430Z`, '#FFF6D2', 'opacity=".35"')),
  };
}

const deskWidth = 160;
const deskHeight = 148;

/** A child's desk from the front, with a sheet for text over its edge. */
function desk(look: string): Picture {
  const [top, bottom, rim] =
    look === 'Chosen'
      ? ['#A83228', '#6B1E1A', gold.light]
      : look === 'Free' || look === 'Add'
        ? ['#B98A5E', '#94663F', '#DDB98A']
        : ['#5C2A1E', '#3A1610', '#B98436'];
  const ground = gradient(top, bottom);
  const isChosen = look === 'Chosen';
  const sheet = isChosen ? gradient('#FFFBEE', '#FBE9BC') : gradient('#F6EACB', '#E6D2A4');
  return {
    width: deskWidth,
    height: deskHeight,
    svg:
      ground.defs +
      rect(6, 8, deskWidth - 12, deskHeight - 8, rim, 'rx="6"') +
      rect(8.5, 8, deskWidth - 17, deskHeight - 10.5, ground.fill, 'rx="4"') +
      rect(0, 0, deskWidth, 14, '#D39A62', 'rx="5"') +
      rect(0, 9, deskWidth, 7, '#8A5234', 'rx="3.5"') +
      rect(4, 1.5, deskWidth - 8, 3, '#F3CFA0', 'rx="1.5"') +
      (isChosen || look === 'Taken'
        ? sheet.defs +
          rect(9, 15, deskWidth - 18, deskHeight - 20, '#2A0B0A', 'rx="4" opacity=".4"') +
          rect(9, 13, deskWidth - 18, deskHeight - 20, sheet.fill, 'rx="4"') +
          rect(9, 13, deskWidth - 18, 4, '#5A3219', 'opacity=".25"') +
          (isChosen
            ? rect(
                9,
                13,
                deskWidth - 18,
                deskHeight - 20,
                'none',
                `rx="4" stroke="${gold.base}" stroke-width="4"`,
              )
            : '')
        : '') +
      (look === 'Add' ? line('M80 36V72M62 54H98', cream, 8) : ''),
  };
}

/** A wall scroll with room for text. */
function scroll(): Picture {
  const paper = gradient('#FFF9EA', '#F3E2BC');
  const rod = (y: number) =>
    rect(6, y, 228, 14, '#7A2A22') + both(rect(0, y - 2, 11, 18, gold.base, 'rx="3"'), 120);
  return {
    width: 240,
    height: 214,
    svg:
      line('M120 5L48 26M120 5L192 26', '#8A2A24', 3) +
      circle(120, 5, 5, gold.base) +
      rect(22, 34, 204, 170, '#5A3219', 'opacity=".22"') +
      paper.defs +
      rect(14, 28, 212, 170, '#3E826D') +
      rect(22, 28, 196, 170, paper.fill) +
      rod(20) +
      rod(196),
  };
}

/** A point of a child's energy, available or used. */
const power = (isAvailable: boolean): Picture => ({
  width: 40,
  height: 40,
  svg: isAvailable
    ? circle(20, 20, 17, '#D8452F', 'stroke="#7A211D" stroke-width="2.5"') +
      path('M9 17A13 13 0 0 1 19 8', 'none', 'stroke="#FFD9C4" stroke-width="4"')
    : circle(20, 20, 16.5, '#DCC696', 'stroke="#B99A62" stroke-width="2.5"'),
});

export const families: Family[] = [
  familyOf('nursery', 'scene/', {
    'nursery/power': () => power(true),
    'nursery/powerUsed': () => power(false),
    nursery: hall,
    'nursery/scroll': scroll,
    'nursery/desk': () => desk('Taken'),
    'nursery/deskChosen': () => desk('Chosen'),
    'nursery/deskFree': () => desk('Free'),
    'nursery/deskAdd': () => desk('Add'),
  }),
];
