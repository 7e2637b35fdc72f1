import { both, circle, ellipse, gold, line, path } from '../../kit';

const [jade, deep, belly, dark] = ['#58A583', '#2C6450', '#F6E3A8', '#1E463A'];

/** A part of the dragon's body along a path. */
export const coil = (d: string, size: number): string =>
  line(d, dark, size + 8) +
  line(d, jade, size) +
  line(d, deep, size * 0.7, 'stroke-dasharray="1 22" opacity=".5"') +
  line(d, belly, size * 0.26);

export const paw =
  ellipse(0, 0, 40, 28, jade, `stroke="${dark}" stroke-width="4"`) +
  [-26, 0, 26]
    .map((x) =>
      path(
        `M${x - 11} 12Q${x} 2 ${x + 11} 12L${x} 40Z`,
        '#FFF3D6',
        `stroke="${gold.dark}" stroke-width="2.4"`,
      ),
    )
    .join('') +
  line('M-22 -10Q-10 -20 6 -18', '#A6DABD', 5);

const eyes = {
  open:
    ellipse(38, -28, 24, 21, '#FFFDF0', `stroke="${dark}" stroke-width="4"`) +
    circle(32, -20, 11, '#2A1D18') +
    circle(29, -25, 4, '#FFFFFF'),
  sleepy:
    ellipse(38, -28, 24, 21, '#FFFDF0', `stroke="${dark}" stroke-width="4"`) +
    circle(34, -16, 10, '#2A1D18') +
    path('M12 -24Q14 -52 38 -52Q62 -52 64 -24Z', '#7CC29F', `stroke="${dark}" stroke-width="4"`),
  closed: line('M16 -30Q38 -12 62 -30', dark, 7),
};

/** The dragon's head from the front, with the chin near y 92. */
export const dragonHead = (look: keyof typeof eyes): string =>
  both(
    path('M40 -84Q120 -130 104 -60Q158 -70 122 -14Q170 0 118 34Q148 70 84 70L30 40Z', '#E0A33E') +
      path('M40 -70Q96 -100 86 -46Q124 -48 98 -8Q130 4 92 30L40 40Z', '#F6CF6A') +
      line('M42 -84Q70 -120 60 -172M62 -130Q92 -136 106 -164', gold.dark, 17) +
      line('M42 -84Q70 -120 60 -172M62 -130Q92 -136 106 -164', gold.light, 10) +
      path('M62 -64Q116 -92 112 -46Q92 -34 68 -38Z', jade, `stroke="${dark}" stroke-width="3.4"`),
    0,
  ) +
  both(path('M0 -96Q70 -98 80 -42Q84 -8 60 10Q86 30 74 62Q50 92 0 92Z', jade), 0) +
  path(
    'M40 -90Q76 -78 80 -42Q84 -8 60 10Q86 30 74 62Q50 92 20 92Q60 60 44 16Q66 -30 40 -90Z',
    deep,
    'opacity=".4"',
  ) +
  ellipse(0, 40, 62, 38, '#7CC29F') +
  both(
    ellipse(26, 22, 10, 7, dark) +
      eyes[look] +
      line('M12 -56Q40 -76 72 -48', gold.base, 12) +
      line('M56 34Q110 20 128 60T190 58', gold.base, 6) +
      path('M36 58L46 78L54 56Z', '#FFFDF0'),
    0,
  ) +
  line('M-58 54Q-30 66 0 60Q30 66 58 54', dark, 5) +
  path('M-14 66Q0 120 14 66Q0 74 -14 66Z', '#F6CF6A') +
  circle(0, -74, 12, '#DE5A41', `stroke="${gold.base}" stroke-width="4"`) +
  line('M-50 -84Q-30 -92 -12 -92', '#A6DABD', 6);
