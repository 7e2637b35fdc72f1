import { circle, gold, group, line, path } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { company } from '../crowd';
import { at, glow, wash } from '../nature';
import { ours, theirs } from './clash';

const width = 720;

const grass = (spots: readonly (readonly [number, number])[], color: string): string =>
  line(
    spots.map(([x, y]) => `M${x} ${y}q-3 -16 -12 -24M${x + 4} ${y}v-30M${x + 8} ${y}q4 -14 14 -20`).join(''),
    color,
    4.5,
  );

/** The hill on which a dialogue takes place, with soldiers and flags of one side. */
const hillOf = (flag: typeof ours, leader: number, follower: number) => (): Picture => ({
  width,
  height: 860,
  svg:
    flag(92, 372, 1.5) +
    flag(14, 396, 1.7) +
    group('translate(720 0) scale(-1 1)', flag(40, 346, 1.4)) +
    wash('M0 356Q150 310 330 332T720 310V860H0Z', '#75804C', '#262B1C') +
    line('M0 356Q150 310 330 332T720 310', '#E6DC9C', 4, 'opacity=".7"') +
    grass(
      [
        [150, 334],
        [300, 332],
        [560, 330],
      ],
      '#75804C',
    ) +
    glow(360, 500, 420, 150, '#F6E3A4', 0.35) +
    path('M0 490Q180 430 360 460T720 440V860H0Z', '#3A4128', 'opacity=".35"') +
    company([
      [follower, 'stand', 0, 66, 420, 1.25],
      [leader, 'stand', 0, 156, 410, 1.2],
      [follower, 'stand', 0, 660, 402, 1.2, true],
      [leader, 'stand', 0, 580, 416, 1.2, true],
      [leader, 'stand', 0, 34, 506, 1.55],
      [follower, 'stand', 0, 140, 512, 1.5],
      [leader, 'stand', 0, 684, 510, 1.55, true],
    ]) +
    grass(
      [
        [216, 490],
        [560, 500],
        [620, 560],
      ],
      '#98A262',
    ),
});

/** Bright mist that sets the speaker off from the background. */
const light = (): Picture => ({
  width: 900,
  height: 1000,
  svg: glow(450, 500, 430, 500, '#FFEFC8', 0.62),
});

const needles = (x: number, y: number, scale: number): string =>
  at(
    x,
    y,
    scale,
    path('M-64 0Q-60 -26 -28 -24Q-8 -42 18 -28Q54 -32 66 -4Q40 14 0 12T-64 0Z', '#27402F') +
      path('M-48 -6Q-40 -20 -22 -18Q-4 -34 16 -22Q40 -24 50 -8Q20 -14 -4 -10T-48 -6Z', '#4F7355'),
  );

/** A pine branch at the upper edge. */
const branch = (): Picture => ({
  width,
  height: 230,
  svg:
    line('M-10 40Q90 20 170 58T380 96M120 36Q170 20 230 26M210 74Q240 110 300 130', '#3A241C', 15) +
    line('M-10 36Q90 16 170 54T380 92', '#6B4A33', 4, 'opacity=".7"') +
    needles(40, 60, 1.2) +
    needles(130, 88, 1) +
    needles(236, 28, 1.1) +
    needles(228, 104, 0.9) +
    needles(312, 142, 1.1) +
    needles(356, 88, 1) +
    needles(90, 18, 1.2) +
    circle(170, 60, 4, gold.dark),
});

export const families: Family[] = [
  familyOf('lookout', 'scene/lookout/', {
    hill: hillOf(ours, 8, 10),
    camp: hillOf(theirs, 1, 1),
    light,
    branch,
  }),
];
