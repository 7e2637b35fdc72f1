import { both, circle, ellipse, gold, line, path, pick, rect } from '../kit';
import type { Hat, Man } from './person';

const black = '#332B2D';

const metals = [
  ['#6E625E', '#94867F'],
  ['#8A6236', '#B98A4E'],
  ['#4E5A66', '#7A8894'],
] as const;
const plumes = [
  ['#C4392E', '#E2695A'],
  ['#3E826D', '#6FB79E'],
  ['#E8DCC2', '#FFF8EC'],
  ['#3F6390', '#6F97C0'],
] as const;

const looseHair =
  'M80 48C60 62 58 104 54 140Q51 166 44 186C68 198 84 178 88 150L112 150C116 178 132 198 156 186Q149 166 146 140C142 104 140 62 120 48Z';

const knot = (hair: Man['hair']) =>
  ellipse(100, 30, 13, 13, hair[0]) + line('M92 26Q100 19 107 25', hair[1], 2);

/** Drawn as rows of small plates, so that it isn't mistaken for hair. */
const neckGuard = (iron: string) =>
  path('M62 72C58 96 56 120 50 150Q100 166 150 150C144 120 142 96 138 72Z', iron) +
  line('M58 106H142M55 122H145M52 138H148M68 90V152M132 90V152', '#2B2523', 3);

/** Hair and headwear behind the neck and shoulders. */
export function behindMan({ id, hat, hair, accent }: Man): string {
  if (hat === 'band') return path(looseHair, hair[0]);
  if (hat === 'helmet') return neckGuard(pick(metals, id)[0]);
  if (hat === 'hood') return path('M62 72C58 100 58 120 54 136H146C142 120 142 100 138 72Z', accent[1]);
  if (hat === 'horned')
    return path('M62 72C50 96 52 128 40 158C60 166 140 166 160 158C148 128 150 96 138 72Z', '#5B4030');
  return '';
}

const draw: Record<Hat, (man: Man) => string> = {
  gauze: () =>
    both(
      path('M66 62C54 58 43 58 33 62.5C30 68 34 71.5 40 70.5C50 69 58 70 66 70Z', '#2B2426') +
        line('M64 64C54 61 44 61 37 65', '#5C5052', 1.5),
    ) +
    path('M66 72C62 44 70 30 84 30C88 18 112 18 116 30C130 30 138 44 134 72C120 62 80 62 66 72Z', black) +
    path('M66 72C65 66 65 60 66 56C84 48 116 48 134 56C135 60 135 66 134 72C120 62 80 62 66 72Z', '#211B1D') +
    line('M84 30Q100 38 116 30', '#5C5052', 2) +
    rect(94, 48, 12, 14, gold.base, 'rx="3"') +
    rect(96.5, 51, 7, 8, '#4FA386', 'rx="2"'),
  topknot: ({ hair, accent, id }) =>
    knot(hair) +
    pick(
      [
        path('M84 44L88 28L94 36L100 20L106 36L112 28L116 44Q100 38 84 44Z', gold.base) +
          line('M74 37L126 33', gold.light, 3.2) +
          circle(127, 33, 3.6, gold.base) +
          circle(100, 36, 3, '#B5332E'),
        path('M86 44Q84 26 100 22Q116 26 114 44Q100 38 86 44Z', accent[0]) +
          path('M100 22Q116 26 114 44L106 41Q108 30 100 22Z', accent[1]) +
          path('M112 38Q132 42 134 66Q124 56 110 48Z', accent[1]) +
          line('M86 42Q100 36 114 42', gold.light, 3),
        line('M72 40L130 26', '#8CC7AE', 4.4) +
          circle(131, 26, 4.4, '#6FB79E') +
          line('M88 40Q100 46 112 40', accent[0], 5),
        path('M82 44L80 22Q100 12 120 22L118 44Q100 36 82 44Z', black) +
          line('M90 40V19M100 38V17M110 40V19', '#7C6A6A', 2) +
          line('M70 34L130 34', gold.base, 3) +
          line('M82 43Q100 35 118 43', gold.base, 3),
      ],
      id,
    ),
  helmet: ({ id }) => {
    const [iron, bright] = pick(metals, id);
    const [plume, tip] = pick(plumes, id >> 1);
    return (
      path('M102 14C120 -8 150 0 158 26C146 16 126 14 104 24Z', plume) +
      path('M102 16C116 2 138 4 148 16C132 10 116 12 104 24Z', tip) +
      path('M64 76C62 40 78 24 100 24C122 24 138 40 136 76C124 64 76 64 64 76Z', iron) +
      path('M64 76C62 40 78 24 100 24C86 32 78 46 78 68C72 70 68 72 64 76Z', bright) +
      line('M100 24V60', gold.base, 4) +
      path(
        'M60 80C60 70 66 64 76 62C92 58 108 58 124 62C134 64 140 70 140 80C124 68 76 68 60 80Z',
        gold.base,
      ) +
      path('M88 62L100 42L112 62L100 70Z', gold.dark) +
      path('M91 61L100 46L109 61L100 67Z', gold.light) +
      circle(100, 58, 3.6, '#B5332E') +
      circle(100, 22, 5, gold.base) +
      both(
        path('M61 78C58 96 62 114 72 124L76 118C70 108 68 94 69 76Z', iron) +
          line('M61 78C58 96 62 114 72 124', gold.base, 2.2),
      )
    );
  },
  scarf: ({ accent: [base, shade] }) =>
    path('M66 70C62 40 76 22 102 22C126 22 138 42 134 70C120 58 80 58 66 70Z', base) +
    path('M66 70C64 62 64 58 66 54C84 46 116 46 134 54C136 58 136 64 134 70C120 58 80 58 66 70Z', shade) +
    path('M132 56C148 62 154 82 150 104C144 92 138 80 130 70Z', shade) +
    line('M82 30Q94 36 94 46M112 28Q106 36 108 46', shade, 2) +
    rect(95, 49, 10, 8, '#8CC7AE', 'rx="2"'),
  band: ({ hair, cloth, role }) => {
    const ribbon = role === 'general' ? '#B5332E' : cloth[0];
    return (
      path('M67 72C80 60 120 60 133 72L134 63C120 50 80 50 66 63Z', ribbon) +
      path('M100 50l7 8-7 8-7-8z', gold.base) +
      ellipse(100, 34, 12, 10, hair[0]) +
      line('M90 42Q100 46 110 42', ribbon, 4) +
      both(path('M69 70C62 92 66 118 58 142C72 130 72 100 74 76Z', hair[0]))
    );
  },
  fur: ({ cloth }) =>
    path('M70 56C70 30 84 16 100 14C116 16 130 30 130 56Z', cloth[0]) +
    line('M100 14V44M84 22Q80 34 82 46M116 22Q120 34 118 46', cloth[1], 2) +
    path(
      'M58 70C56 54 72 44 100 44C128 44 144 54 142 70C142 80 132 76 126 72C112 66 88 66 74 72C68 76 58 80 58 70Z',
      '#8C6A4C',
    ) +
    line('M64 64q4-6 8-4M78 56q5-4 9-2M96 53q5-3 9 0M114 54q6 0 9 4M130 62q4 1 6 5', '#B8946E', 3) +
    circle(100, 12, 5, gold.base),
  tall: () =>
    path('M68 68C68 40 76 14 100 10C124 14 132 40 132 68C118 58 82 58 68 68Z', black) +
    line('M84 52C84 34 90 22 100 14C110 22 116 34 116 52M100 14V50', gold.base, 2.6) +
    path('M66 72C66 62 68 58 70 56C88 50 112 50 130 56C132 58 134 62 134 72C118 60 82 60 66 72Z', gold.dark) +
    circle(100, 56, 4, '#4FA386') +
    both(line('M70 66Q64 90 70 120', '#8A2A24', 2.4)),
  beads: () => {
    const strings = [0, 1, 2, 3, 4, 5, 6].map((i) =>
      [0, 1, 2]
        .map((k) => circle(61 + i * 13, 40 + k * 6.5, 2.3, k % 2 ? '#F6DC94' : i % 2 ? '#C4473A' : '#6FB79E'))
        .join(''),
    );
    return (
      path('M70 66C70 46 78 34 100 34C122 34 130 46 130 66C116 58 84 58 70 66Z', '#2B2022') +
      path('M52 34L148 34L142 22L58 22Z', '#2B2022', `stroke="${gold.base}" stroke-width="3"`) +
      path(
        'M68 70C68 60 70 56 72 54C88 48 112 48 128 54C130 56 132 60 132 70C116 60 84 60 68 70Z',
        gold.base,
      ) +
      circle(100, 56, 4.5, '#B5332E') +
      strings.join('') +
      both(line('M69 64Q63 90 68 122', '#B5332E', 2.2) + circle(68, 124, 3, '#6FB79E'))
    );
  },
  straw: () =>
    path('M34 74Q66 56 96 18Q100 14 104 18Q134 56 166 74Q100 60 34 74Z', '#D9B36A') +
    path('M104 18Q134 56 166 74Q136 66 112 65Q112 40 102 17Z', '#B58C46') +
    line(
      'M96 22Q80 48 56 67M100 20V62M104 22Q120 48 144 67M60 60Q100 46 140 60M78 42Q100 36 122 42',
      '#97702F',
      1.6,
    ) +
    both(line('M68 70Q66 100 84 132', '#8A5A3A', 1.8)),
  wrap: ({ accent }) =>
    path('M66 70C62 44 78 28 100 28C122 28 138 44 134 70C120 56 80 56 66 70Z', accent[0]) +
    path('M100 28C122 28 138 44 134 70C128 64 122 62 116 60C118 46 112 34 100 28Z', accent[1]) +
    ellipse(100, 27, 10, 7, accent[0]) +
    line('M90 32Q100 37 110 32M72 58Q100 40 128 58', accent[1], 2.4),
  bald: ({ skin }) =>
    path('M68 84C64 54 80 38 100 38C120 38 136 54 132 84C128 66 120 60 100 60C80 60 72 66 68 84Z', skin[0]) +
    [92, 100, 108].map((x) => circle(x, 50, 1.7, skin[1]) + circle(x, 57, 1.7, skin[1])).join('') +
    line('M82 50Q88 43 96 42', '#FFFFFF', 3, 'opacity=".5"'),
  square: ({ accent: [base, shade] }) =>
    both(path('M66 62Q56 86 60 118L68 114Q66 88 74 68Z', shade)) +
    path('M67 70L75 20Q100 12 125 20L133 70Q100 54 67 70Z', base) +
    path('M100 16Q114 16 125 20L133 70Q116 61 100 60Z', shade, 'opacity=".6"') +
    line('M85 58L88 30Q100 27 112 30L115 58', gold.base, 2.4) +
    circle(100, 44, 4.6, '#8CC7AE'),
  hood: ({ accent: [base, shade, trim] }) =>
    both(path('M62 56C54 84 56 112 48 134Q62 144 76 134C70 116 67 92 72 62Z', base)) +
    path('M138 56C146 84 144 112 152 134Q146 140 138 141C138 116 136 84 128 62Z', shade, 'opacity=".6"') +
    path('M62 70C56 36 74 18 100 16C126 18 144 36 138 70C120 54 80 54 62 70Z', base) +
    path('M112 18C132 24 142 42 138 70C134 66 130 64 126 62C128 42 122 28 112 18Z', shade, 'opacity=".6"') +
    path('M62 74C60 66 61 60 63 56C82 44 118 44 137 56C139 60 140 66 138 74C120 58 80 58 62 74Z', shade) +
    line('M64 58C82 46 118 46 136 58', trim, 2.2),
  horned: ({ cloth }) =>
    both(
      path('M70 50C54 48 44 34 46 12C52 28 62 34 78 36Z', '#CDB78C') +
        line('M50 24Q56 36 68 41', '#94794E', 2),
    ) +
    path('M64 74C62 40 78 26 100 26C122 26 138 40 136 74C124 62 76 62 64 74Z', '#57474A') +
    line('M100 26V56M80 34Q76 46 76 60M120 34Q124 46 124 60', '#7C6A6A', 2.4) +
    path('M60 78C58 62 74 52 100 52C126 52 142 62 140 78C124 66 76 66 60 78Z', cloth[1]) +
    line('M64 70q5-6 9-4M80 62q5-4 9-2M97 60q5-2 9 0M114 62q6 1 9 4M129 68q4 2 6 5', '#D9C7A6', 2.6),
};

/** Hairline and headwear. */
export function headgear(man: Man): string {
  const w = 32;
  const hairline =
    man.hat === 'bald'
      ? ''
      : path(
          `M${99 - w} 90C${96 - w} 54 80 40 100 40C120 40 ${104 + w} 54 ${101 + w} 90C${98 + w} 76 122 67 112 64Q100 59 88 64C78 67 ${102 - w} 76 ${99 - w} 90Z`,
          man.hair[0],
        ) + line('M82 52Q92 46 100 46M120 54Q112 48 106 47', man.hair[1], 2, 'opacity=".8"');
  return hairline + draw[man.hat](man);
}
