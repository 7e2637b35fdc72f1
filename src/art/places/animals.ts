import { circle, ellipse, ink, line, path } from '../kit';

const fur = { light: '#E59A48', dark: '#C8742E', stripe: '#B5622A', belly: '#FBEBCB' };
const lashes = '#4A2418';

/** A cat that appears in many places. Its base is at y 0. */
export const cat = {
  sits:
    path('M44 -8Q78 -6 72 -34Q70 -44 62 -38Q66 -18 42 -22Z', fur.dark) +
    path('M-44 0Q-58 -46 -24 -66H24Q58 -46 44 0Z', fur.light) +
    path('M-20 0Q-26 -34 0 -40Q26 -34 20 0Z', fur.belly) +
    path('M-34 -70L-32 -104L-12 -92H12L32 -104L34 -70Q30 -46 0 -46Q-30 -46 -34 -70Z', fur.light) +
    line('M-8 -92V-82M0 -92V-80M8 -92V-82M-46 -26L-34 -28M-44 -14L-32 -17M46 -26L34 -28', fur.stripe, 4.4) +
    line('M-20 -72Q-14 -78 -8 -72M8 -72Q14 -78 20 -72M-6 -60Q-3 -56 0 -60Q3 -56 6 -60', lashes, 3) +
    path('M-4 -66H4L0 -61Z', '#C4473A'),
  sleeps:
    ellipse(0, -22, 62, 24, fur.light) +
    path('M40 -12Q80 -4 84 -26Q70 -18 52 -32Z', fur.dark) +
    path('M-70 -28L-72 -54L-54 -44H-36L-20 -54L-20 -26Q-24 -8 -46 -8Q-68 -10 -70 -28Z', fur.light) +
    line('M-46 -44V-36M-38 -44V-37M-54 -44V-37M-4 -44L2 -32M16 -46L20 -34M34 -42L34 -32', fur.stripe, 4) +
    line('M-60 -28Q-55 -24 -50 -28M-40 -28Q-35 -24 -30 -28M-48 -19Q-45 -16 -42 -19', lashes, 2.8),
  /** Seen from behind. */
  waits:
    line('M44 -8Q96 -8 84 -56Q80 -74 66 -66', fur.light, 15) +
    path('M-48 0Q-56 -80 0 -86Q56 -80 48 0Z', fur.light) +
    path('M-34 -100L-36 -140L-12 -126H12L36 -140L34 -100Q30 -74 0 -74Q-30 -74 -34 -100Z', fur.light) +
    line(
      'M-10 -126V-112M0 -126V-108M10 -126V-112M-46 -40H-26M-47 -24H-28M46 -40H26M47 -24H28M-8 -60H8M-10 -46H10',
      fur.stripe,
      5,
    ),
};

export const goose =
  line('M-8 -14V-1M8 -14V-1M-14 0H-4M2 0H14', '#D9772B', 4) +
  path(
    'M-56 -44Q-40 -42 -30 -48Q-8 -60 10 -50Q20 -54 18 -70L14 -92Q12 -112 28 -113Q42 -112 40 -98L36 -84Q42 -40 26 -24Q10 -10 -14 -14Q-38 -18 -56 -44Z',
    '#FFFBF0',
  ) +
  path('M-56 -44Q-20 -22 30 -30Q14 -10 -14 -14Q-38 -18 -56 -44Z', '#D8CBB0') +
  line('M-32 -40Q-14 -28 8 -38M-22 -46Q-8 -38 6 -44', '#CBBB9C', 3) +
  path('M39 -106L60 -98L38 -94Z', '#E58A2E') +
  circle(31, -102, 2.8, ink);
