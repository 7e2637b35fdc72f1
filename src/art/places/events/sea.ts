import { both, circle, ellipse, gold, line, path } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw, tint } from '../../things/objects';
import { at, glow, wash } from '../nature';
import { rim } from './holes';

const [skin, shade, dark] = ['#9CBF7E', '#5F8A58', '#2F4A38'];

const brush = line('M0 0L46 -96', '#8A5A30', 9) + path('M-10 16L-6 -8L8 -2Z', '#2A2024');

/** The register of lost property. */
const register =
  wash('M-100 -12Q-50 -34 0 -12Q50 -34 100 -12V50Q50 30 0 50Q-50 30 -100 50Z', '#FFFDF2', '#E9D6A8') +
  line('M0 -10V48', '#A87A48', 4) +
  line('M-82 2q30 -12 64 2M-82 18q30 -12 40 -4M18 4q30 -14 64 -2', '#6B5A48', 4);

/** The clerk who keeps the register. */
const clerk = (): Picture => ({
  width: 560,
  height: 900,
  svg:
    wash('M280 250Q480 260 500 520Q504 760 440 900H120Q56 760 60 520Q80 260 280 250Z', '#A8703C', '#5E381E') +
    line(
      'M96 470Q280 560 464 470M84 640Q280 730 476 640M180 290Q130 420 150 560M380 290Q430 420 410 560',
      '#42240F',
      8,
      'opacity=".5"',
    ) +
    wash(
      'M280 330Q420 340 424 560Q430 780 390 900H170Q130 780 136 560Q140 340 280 330Z',
      '#F3E3AE',
      '#CDA964',
    ) +
    line('M146 520Q280 570 414 520M140 640Q280 690 420 640', '#A8814A', 5) +
    wash('M226 360Q216 270 230 230H330Q344 270 334 360Q280 400 226 360Z', skin, shade) +
    wash('M280 60Q404 60 404 166Q404 268 280 270Q156 268 156 166Q156 60 280 60Z', '#B4D194', skin) +
    path('M330 70Q404 96 404 166Q404 268 280 270Q372 220 330 70Z', shade, 'opacity=".4"') +
    both(
      circle(332, 158, 42, '#FFFDF0', `stroke="${gold.dark}" stroke-width="8"`) +
        circle(326, 168, 13, '#2A2024') +
        circle(322, 163, 5, '#FFFFFF') +
        path('M290 142Q332 104 374 142Z', '#B4D194') +
        line('M296 104Q332 84 372 108', '#F4F0E2', 12),
      280,
    ) +
    line('M266 156Q280 148 294 156', gold.dark, 8) +
    line('M226 222Q280 248 334 222', dark, 7) +
    wash('M228 236Q280 262 332 236Q330 350 280 400Q230 350 228 236Z', '#FFFDF6', '#D9D4C4') +
    line('M256 262Q258 320 274 356M304 262Q302 320 288 356', '#BDB8A8', 4) +
    both(wash('M400 470Q470 480 452 560Q420 600 350 588Q340 556 400 470Z', skin, shade), 280) +
    at(280, 560, 1.15, register) +
    at(356, 556, 1, brush),
});

/** The find: a shell full of treasure. */
const shell = (): Picture => {
  const ribs = [-100, -66, -33, 0, 33, 66, 100];
  return {
    width: 300,
    height: 250,
    svg:
      glow(150, 120, 150, 110, '#DFF8FF', 0.9) +
      wash(
        'M150 158Q40 150 16 92Q20 52 56 44Q70 12 110 16Q150 -10 190 16Q230 12 244 44Q280 52 284 92Q260 150 150 158Z',
        '#F6C3CE',
        '#B7688E',
      ) +
      line(
        ribs.map((x) => `M150 156Q${150 + x} 110 ${150 + x * 1.1} ${32 + Math.abs(x) * 0.3}`).join(''),
        '#FFE9EC',
        6,
        'opacity=".7"',
      ) +
      path('M22 164Q60 112 150 118Q240 112 278 164Z', '#8C3F66') +
      at(44, 86, 0.8, draw('ingot')) +
      at(184, 88, 0.74, draw('ingot')) +
      at(20, 96, 0.6, draw('key')) +
      at(218, 92, 0.6, draw('jade', tint(2))) +
      circle(150, 120, 44, '#FDFBF6', 'stroke="#C9BFD0" stroke-width="4"') +
      circle(136, 104, 14, '#FFFFFF') +
      [84, 112, 192, 220]
        .map((x, i) => circle(x, 156 - (i % 2) * 8, 12, '#F6CF6A', 'stroke="#B87A22" stroke-width="2.4"'))
        .join('') +
      wash('M10 160Q80 178 150 174Q220 178 290 160Q286 226 220 250H80Q14 226 10 160Z', '#F1B2C2', '#8F4A78') +
      line(
        ribs.map((x) => `M${150 + x * 1.24} 172Q${150 + x * 1.1} 220 ${150 + x * 0.6} 250`).join(''),
        '#FFE9EC',
        5,
        'opacity=".6"',
      ) +
      line('M14 164Q80 182 150 178Q220 182 286 164', '#FFF3F4', 7),
  };
};

/** The water in the hole. */
const water = (): Picture => ({
  width: 440,
  height: 124,
  svg:
    ellipse(220, 62, 216, 58, '#1F5C7C') +
    ellipse(220, 60, 204, 50, '#3E93B0') +
    glow(220, 52, 190, 44, '#BDF0F4', 0.9) +
    line(
      'M60 62q20 -12 40 0t40 0M270 88q18 -10 36 0t36 0M300 36q16 -10 32 0t32 0M120 92q14 -8 28 0',
      '#E6FBFF',
      5,
      'opacity=".8"',
    ),
});

const waves = (y: number): string => `M30 ${y}q24 -18 48 0t48 0t48 0t48 0t48 0t48 0t48 0t48 0t48 0`;

export const families: Family[] = [
  familyOf('sea dig', 'scene/dig/sea/', {
    keeper: clerk,
    find: shell,
    hole: water,
    rim: () =>
      rim(
        '#5FB2C8',
        '#1F5C7C',
        line(waves(44), '#E6FBFF', 7, 'opacity=".85"') + line(waves(66), '#BDE8F2', 5, 'opacity=".6"'),
      ),
  }),
];
