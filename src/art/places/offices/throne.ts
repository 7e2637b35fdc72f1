import { both, circle, ellipse, fade, gold, gradient, group, ink, line, mirror, path, rect } from '../../kit';
import { gowns, woman } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { standing } from '../crowd';
import { lantern, paintedBeam } from '../masonry';
import { moods } from '../moods';
import { at, cloud, copy, define, farPagoda, glow, mountains, sun, wash } from '../nature';
import { tall } from '../outdoor';

const { width, height } = tall;
const middle = width / 2;
/** Lower edge of the wall, and height at which the lord of the hall stands. */
const floor = 812;
const stage = 960;

/** Peacock feathers around a sun. */
const feathers = (() => {
  const ring = (count: number, reach: number, size: number, color: string, eye: string) =>
    Array.from({ length: count }, (_, i) => {
      const turn = (i / (count - 1) - 0.5) * 236;
      return group(
        `rotate(${Math.round(turn)})`,
        path(`M0 0Q${-size} ${-reach * 0.7} 0 ${-reach}Q${size} ${-reach * 0.7} 0 0Z`, color) +
          ellipse(0, -reach * 0.82, size * 0.26, size * 0.4, eye) +
          ellipse(0, -reach * 0.8, size * 0.12, size * 0.2, '#24365E'),
      );
    }).join('');
  return (
    ring(13, 128, 40, '#2F6E66', gold.base) +
    ring(9, 92, 36, '#4F9A86', gold.light) +
    circle(0, -10, 40, '#A9352C', `stroke="${gold.base}" stroke-width="5"`) +
    circle(0, -10, 24, gold.base) +
    circle(0, -10, 15, '#F9E3A4')
  );
})();

const bearer = woman(4, { hands: 'joined', style: 'plain', mood: 'smile', turn: 1, cloth: gowns[1]! });

const fan = (x: number, y: number, tilt: number) =>
  group(
    `translate(${x} ${y}) rotate(${tilt})`,
    line('M0 0V-470', '#8E5F1F', 11) + line('M-2 0V-470', gold.base, 5) + at(0, -468, 1.02, feathers),
  );

/** A crane: a live one, or an incense burner of bronze. */
const wader = (body: string, shade: string, dark: string, crown: string) =>
  line('M-4 -74V-2M-16 -2H10', dark, 5) +
  line('M-4 -74L14 -52L0 -40', dark, 5) +
  path('M-62 -84Q-40 -122 0 -120Q28 -116 30 -98Q24 -72 -10 -70Q-40 -70 -62 -84Z', body) +
  path('M-74 -70Q-40 -98 8 -92Q-8 -70 -36 -70Q-56 -68 -74 -70Z', dark) +
  path('M10 -112Q32 -134 22 -160Q16 -184 34 -190Q46 -190 44 -178Q34 -172 38 -156Q46 -124 26 -98Z', body) +
  path('M30 -150Q40 -126 26 -98L18 -104Q32 -128 30 -150Z', shade) +
  path('M42 -186L78 -178L42 -175Z', dark) +
  path('M28 -189Q38 -198 46 -186Z', crown) +
  circle(40, -182, 2.2, ink);

const pillar =
  '<defs><clipPath id="pillar"><path d="M18 0H80V902H18Z"/></clipPath></defs><g clip-path="url(#pillar)">' +
  rect(18, 0, 62, floor + 90, '#7E2430') +
  rect(26, 0, 9, floor + 90, '#FFFFFF', 'opacity=".16"') +
  rect(60, 0, 20, floor + 90, '#2A0B0A', 'opacity=".3"') +
  [250, 354, 458, 692, 796]
    .map(
      (y) =>
        line(`M8 ${y + 42}Q46 ${y + 54} 90 ${y - 12}`, gold.base, 13) +
        line(`M8 ${y + 40}Q46 ${y + 50} 90 ${y - 16}`, gold.light, 3, 'stroke-dasharray="3 9"'),
    )
    .join('') +
  '</g>' +
  path(`M8 ${floor + 62}H90L98 ${floor + 100}H0Z`, '#E8DCC4') +
  rect(12, floor + 54, 74, 12, gold.base, 'rx="5"');

/** The view between the pillars. */
const evening = () => {
  const lattice = Array.from({ length: 9 }, (_, i) => `M92 ${330 + i * 46}H188`).join('');
  return (
    '<defs><clipPath id="evening"><path d="M92 300H188V740H92Z"/></clipPath></defs><g clip-path="url(#evening)">' +
    wash('M92 300H188V740H92Z', '#39407A', '#F2AE7E') +
    sun(152, 380, 17, moods.night.light) +
    at(60, 0, 1, mountains(160, 720, 130, '#5A4E78', 4, 0.9)) +
    farPagoda(140, 690, 1.1, '#3A3460') +
    cloud(130, 480, 0.5, '#F6C9A8', 0.7) +
    '</g>' +
    line(`${lattice}M116 300V740M140 300V740M164 300V740`, '#6B2A30', 4) +
    rect(90, 298, 100, 444, 'none', `stroke="${gold.dark}" stroke-width="5"`)
  );
};

/** The throne. */
const seat = () => {
  const wood = gradient('#F6DC94', '#B5792C');
  return (
    wood.defs +
    path('M186 640Q170 420 250 372Q262 300 360 282Q458 300 470 372Q550 420 534 640Z', wood.fill) +
    path('M214 640Q200 440 270 398Q286 334 360 316Q434 334 450 398Q520 440 506 640Z', '#8A2430') +
    line('M214 640Q200 440 270 398Q286 334 360 316Q434 334 450 398Q520 440 506 640', '#FFF3C8', 3) +
    both(
      line(
        'M236 600q-4 -60 30 -70q34 -4 26 26q-8 20 -22 8M262 500q0 -50 34 -54q28 2 18 26q-8 12 -18 2',
        gold.base,
        7,
      ) +
        circle(186, 640, 22, gold.base) +
        circle(186, 640, 10, '#8A2430') +
        rect(170, 640, 34, 190, '#B5792C') +
        rect(170, 640, 10, 190, gold.light),
      middle,
    ) +
    rect(204, 700, 312, 130, '#6B1A26') +
    rect(196, 684, 328, 30, gold.base, 'rx="8"') +
    rect(196, 684, 328, 8, gold.light, 'rx="4"')
  );
};

const steps = () => {
  const tier = (top: number, half: number, high: number) => {
    const stone = gradient('#F4E6CC', '#B08E80');
    return (
      stone.defs +
      path(
        `M${middle - half} ${top}H${middle + half}L${middle + half + 14} ${top + high}H${middle - half - 14}Z`,
        stone.fill,
      ) +
      line(`M${middle - half} ${top}H${middle + half}`, '#FFFAEC', 5)
    );
  };
  return (
    tier(floor + 14, 262, 30) +
    tier(floor + 44, 292, 34) +
    tier(floor + 78, 326, 40) +
    wash(`M262 ${floor + 14}H458L520 ${height}H200Z`, '#D0402F', '#7A1D1A') +
    both(line(`M270 ${floor + 14}L210 ${height}`, gold.base, 4), middle)
  );
};

/** `scene/throne`: a hall of the palace with its throne. */
function throne(): Picture {
  const boards = gradient('#5E2A3C', '#2A1222');
  const beam = gradient({ color: '#FFEDBE', opacity: 0.34 }, { color: '#FFEDBE', opacity: 0 });
  const squares = Array.from(
    { length: 7 },
    (_, i) => `M${middle + (i - 3) * 84} 200L${middle + (i - 3) * 150} 0`,
  );
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${floor}H0Z`, '#3A2A5E', '#7E3550') +
      line(
        Array.from({ length: 40 }, (_, i) => {
          const x = 210 + (i % 5) * 76 + (Math.floor(i / 5) % 2) * 38;
          return `M${x - 14} ${250 + Math.floor(i / 5) * 62}q2 -14 14 -8q12 -6 14 8`;
        }).join(''),
        gold.base,
        2.4,
        'opacity=".3"',
      ) +
      both(evening(), middle) +
      glow(middle, 420, 330, 380, '#FFD27A', 0.85) +
      wash(`M0 0H${width}V200H0Z`, '#3F0F1E', '#6B1E2A') +
      line(`${squares.join('')}M0 130H${width}M0 60H${width}`, gold.dark, 4, 'opacity=".8"') +
      paintedBeam(200, 44) +
      boards.defs +
      rect(0, floor, width, height - floor, boards.fill) +
      line(
        [-4, -3, -2, 2, 3, 4]
          .map((i) => `M${middle + i * 90} ${floor}L${middle + i * 210} ${height}`)
          .join(''),
        '#1A0A14',
        3,
        'opacity=".5"',
      ) +
      seat() +
      steps() +
      beam.defs +
      path(`M270 244H450L590 ${stage + 40}H130Z`, beam.fill) +
      both(fan(168, floor + 30, 8), middle) +
      both(standing(bearer, 152, floor + 46, 0.5), middle) +
      ellipse(middle, stage, 170, 26, '#3A0A12', 'opacity=".35"') +
      both(pillar + lantern(138, 286, 2.3, true), middle) +
      define('smoke', line('M0 0Q-18 -36 4 -70T0 -150', '#FFF8E6', 7, 'opacity=".4"')) +
      at(112, stage + 112, 1.1, wader('#D9A441', '#A8742A', '#7A5018', '#8E5F1F')) +
      copy('smoke', 204, stage - 92) +
      mirror(at(112, stage + 112, 1.1, wader('#FFFDF6', '#DCD2C4', '#2E2428', '#D8432F')), middle) +
      fade(0.5, glow(middle, height, 560, 260, '#1A0A14', 0.9)),
  };
}

export const families: Family[] = [familyOf('throne', 'scene/', { throne })];
