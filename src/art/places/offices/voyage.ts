import { both, circle, ellipse, fade, gold, gradient, group, ink, line, path, rect } from '../../kit';
import { man, type Person, robes } from '../../people/person';
import { soldier } from '../../people/soldiers';
import { type Family, familyOf, type Picture } from '../../picture';
import { cat } from '../animals';
import { onlooker, sitting } from '../crowd';
import { flag, lantern, roof, tiles } from '../masonry';
import { at, cloud, copy, crane, define, farPagoda, glow, mist, mountains, sun, wash } from '../nature';
import { tall } from '../outdoor';

/** x of the barge's five windows, from its middle. */
const windows = [-224, -112, 0, 112, 224];

const rower = (skin: number, step: number) =>
  group('scale(1.05) translate(-88 -106)', soldier(skin, 'stand', step).svg);

/** The cabinet's barge. The water line is at y 0. */
const barge = (inside = ''): string => {
  const hull = gradient('#A9352C', '#5A1A1A');
  return (
    line('M-294 -70L-340 24', '#6B4A33', 7) +
    at(-304, -58, 1, rower(10, 0)) +
    flag(300, -60, '#C4392E', 1.5) +
    rect(-290, -176, 580, 134, '#7A2A22') +
    windows.map((x) => rect(x - 50, -164, 100, 104, '#3A1A1C', 'rx="8"')).join('') +
    inside +
    windows
      .map((x) => rect(x - 50, -164, 100, 104, 'none', `rx="8" stroke="${gold.base}" stroke-width="4"`))
      .join('') +
    roof(-238, 216, 300, 62, tiles.jade) +
    both(lantern(306, -140, 1.5, true), 0) +
    hull.defs +
    path('M-326 -88Q-304 -50 -272 -50H272Q304 -50 326 -88Q316 4 246 16H-246Q-316 4 -326 -88Z', hull.fill) +
    line('M-320 -74Q-298 -44 -268 -44H268Q298 -44 320 -74', gold.light, 4) +
    line('M-296 -16Q-276 -8 -250 -8H250Q276 -8 296 -16', gold.base, 3, 'stroke-dasharray="3 12"')
  );
};

const ripples = (y: number, width: number, color = '#FFFDF0') =>
  line(
    Array.from({ length: 12 }, (_, i) => {
      const x = ((i * 137) % width) - 10;
      return `M${x} ${y + ((i * 53) % 110)}q16 -7 32 0t32 0`;
    }).join(''),
    color,
    3,
    'opacity=".5"',
  );

/** `scene/voyage/quay`: the empty barge at the quay. */
const quay = (): Picture => ({
  width: 660,
  height: 380,
  svg:
    wash('M0 0H660V236H0Z', '#FBF3E0', '#F6D9A8') +
    sun(520, 92, 32, '#E8694A') +
    mountains(660, 232, 130, '#86AFA8', 6, 0.7) +
    farPagoda(118, 206, 1.1, '#5E8A86') +
    mist(330, 220, 320, 24, 0.8) +
    cloud(110, 92, 0.7) +
    wash('M0 226H660V380H0Z', '#9CC6BE', '#4F8C8C') +
    ripples(256, 660) +
    at(330, 332, 1, barge()) +
    line(
      'M40 352q20 8 40 0t40 0M540 350q20 8 40 0t40 0M280 360q20 8 40 0t40 0',
      '#FFFDF0',
      3.4,
      'opacity=".7"',
    ),
});

const crew: Person[] = [
  man(41, { role: 'general', hat: 'helmet', age: 'mature', mood: 'smile', turn: 0 }),
  man(62, { role: 'scholar', hat: 'square', age: 'old', mood: 'smile', cloth: robes[1]!, turn: 0 }),
  man(35, { role: 'official', hat: 'gauze', age: 'young', mood: 'smile', cloth: robes[2]!, turn: 0 }),
  man(14, { role: 'scholar', hat: 'topknot', age: 'young', mood: 'calm', cloth: robes[3]!, turn: 0 }),
  man(22, { role: 'official', hat: 'tall', age: 'mature', mood: 'smile', cloth: robes[4]!, turn: 0 }),
];

const aboard =
  '<defs><clipPath id="cabin"><path d="' +
  windows.map((x) => `M${x - 50} -164h100v104h-100Z`).join('') +
  '"/></clipPath></defs><g clip-path="url(#cabin)">' +
  crew
    .map((who, i) => at(windows[i]!, -160, 1, glow(0, 50, 60, 60, '#FFC566', 0.6) + sitting(who, 0, 4, 0.5)))
    .join('') +
  '</g>';

/** `scene/voyage/barge`: the barge with five passengers. */
const bargeWithCrew = (): Picture => ({
  width: 700,
  height: 290,
  svg: ellipse(350, 268, 326, 18, '#1E3A44', 'opacity=".4"') + at(350, 256, 1, barge(aboard)),
});

/** `scene/voyage`: the departure, with spectators. */
const voyage = (): Picture => {
  const { width, height } = tall;
  const middle = width / 2;
  const water = 640;
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${water}H0Z`, '#E2704A', '#FBE3A8') +
      glow(middle, 470, 460, 420, '#FFF3C8', 0.9) +
      circle(middle, 470, 186, '#FFE9B0', 'opacity=".7"') +
      circle(middle, 470, 156, '#FFF8E0') +
      cloud(110, 250, 1.3, '#FFE9C8') +
      cloud(610, 330, 1.4, '#FFE9C8') +
      mountains(width, water, 220, '#9A6E72', 5, 0.75) +
      farPagoda(90, water - 40, 1.5, '#7A5460') +
      mist(200, water - 10, 300, 36, 0.9, '#FFF0CF') +
      mist(560, water - 6, 280, 32, 0.9, '#FFF0CF') +
      define('crane', crane(0, 0)) +
      copy('crane', 180, 390, 1.2) +
      copy('crane', 250, 350, 0.8) +
      copy('crane', 560, 236, 1) +
      wash(`M0 ${water}H${width}V${height}H0Z`, '#9CCBBE', '#3A7C86') +
      glow(middle, 700, 250, 420, '#FFE9A8', 0.95) +
      ripples(700, width) +
      ripples(880, width) +
      ripples(1000, width) +
      wash(`M0 1130Q180 1084 ${middle} 1104T${width} 1096V${height}H0Z`, '#7C8A52', '#3A4A34') +
      onlooker(120, 1078, 1, '#3E826D', 'wings', 'wave') +
      onlooker(330, 1126, 0.82, '#D8766F', 'comb', 'wave') +
      at(222, 1420, 1.1, cat.waits) +
      onlooker(540, 1070, 1.04, '#74476F', 'knots', 'wave') +
      fade(0.5, glow(middle, height, 560, 300, '#1A1420', 0.9)),
  };
};

/** `scene/voyage/leave`: the button that removes a passenger. */
const leave = (): Picture => ({
  width: 40,
  height: 40,
  svg:
    circle(20, 20, 19, ink) +
    circle(20, 20, 17, gold.base) +
    circle(20, 20, 14.5, '#7A231D') +
    line('M14 14L26 26M26 14L14 26', gold.light, 4),
});

export const families: Family[] = [
  familyOf('voyage', 'scene/', {
    voyage,
    'voyage/quay': quay,
    'voyage/barge': bargeWithCrew,
    'voyage/leave': leave,
  }),
];
