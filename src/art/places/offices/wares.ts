import { both, circle, ellipse, flower, gold, group, ink, line, mirror, path, rect } from '../../kit';
import { draw, type ObjectKind, objects } from '../../things/objects';
import { cat, goose } from '../animals';

interface Coat {
  fur: string;
  shade: string;
  /** Ears and horns. The head is at 62, -118. */
  head: string;
  more?: string;
}

/** A four-legged animal. */
const beast = ({ fur, shade, head, more = '' }: Coat): string =>
  line('M-44 -50V-4M34 -50V-4', shade, 13) +
  line('M-30 -46V-3M48 -50V-3', fur, 13) +
  line('M-58 -78Q-74 -66 -68 -40', shade, 6) +
  path('M-60 -84Q-62 -44 -34 -42H36Q56 -46 56 -72L72 -104L52 -122L30 -88H-42Q-56 -92 -60 -84Z', fur) +
  path('M-34 -42H36Q56 -46 56 -72Q10 -48 -58 -62Q-54 -44 -34 -42Z', shade, 'opacity=".6"') +
  path('M44 -124Q54 -138 72 -130L104 -108Q108 -92 92 -92L60 -98Q44 -106 44 -124Z', fur) +
  path('M88 -117L104 -108Q108 -92 92 -92L84 -94Z', shade, 'opacity=".6"') +
  circle(71, -116, 3.4, ink) +
  head +
  more;

const ear = (height: number, fur: string) =>
  path(`M48 -124Q36 ${-136 - height} 50 ${-134 - height}Q60 ${-130 - height} 60 -130Z`, fur);

const horns = (d: string) => line(d, '#E9DDC2', 7) + ear(0, '#6B4630');

const basket = (inside: string): string =>
  inside +
  path('M-52 -46H52L40 0H-40Z', '#C79A58') +
  path('M22 -46H52L40 0H18Z', '#8E6432', 'opacity=".55"') +
  line('M-49 -32H49M-45 -16H45M-26 -46L-20 0M0 -46V0M26 -46L20 0', '#8E6432', 2.6) +
  line('M-54 -46H54', '#E2BC7C', 8);

const heap = (color: string, light: string, r = 17): string =>
  [-30, 0, 30, -16, 16]
    .map((x, i) => {
      const y = i < 3 ? -54 : -74;
      return circle(x, y, r, color) + circle(x - 5, y - 6, r * 0.36, light);
    })
    .join('');

const fish = (x: number, y: number, turn: number): string =>
  group(
    `translate(${x} ${y}) rotate(${turn})`,
    path('M-34 0Q-6 -20 24 0L40 -12V12L24 0Q-6 20 -34 0Z', '#8FB4CC') +
      path('M-34 0Q-6 20 24 0Q-4 8 -34 0Z', '#E9F0EA') +
      circle(-20, -3, 2.6, ink),
  );

const bucket = (x: number): string =>
  line(`M${x - 20} -44Q${x} -92 ${x + 20} -44`, '#5A3A26', 4) +
  path(`M${x - 26} -46H${x + 26}L${x + 20} 0H${x - 20}Z`, '#A8704A') +
  ellipse(x, -46, 26, 7, '#8FC3D6') +
  line(`M${x - 24} -30H${x + 24}M${x - 21} -12H${x + 21}`, '#5A3A26', 4);

const steam = line(
  'M-16 -92Q-26 -108 -14 -120T-16 -146M12 -92Q2 -108 14 -120T12 -146',
  '#FFF8E6',
  5,
  'opacity=".75"',
);

const dog =
  line('M-38 -40Q-62 -48 -56 -72', '#C79A58', 10) +
  path('M-42 0Q-50 -54 -8 -66L22 -60Q34 -30 30 0Z', '#D8AE6C') +
  path('M-2 0Q0 -34 18 -44Q34 -24 30 0Z', '#F6E6C6') +
  path('M-6 -92Q0 -112 24 -110Q40 -108 42 -92L60 -80Q60 -66 42 -66H12Q-8 -70 -6 -92Z', '#D8AE6C') +
  path('M0 -104Q-18 -96 -14 -70Q-4 -64 4 -84Z', '#8E6432') +
  circle(26, -92, 3.4, ink) +
  ellipse(57, -78, 5, 4, ink);

const lion =
  rect(-56, -18, 112, 18, '#8E8A84', 'rx="3"') +
  path('M-40 -18Q-50 -70 -24 -92Q-40 -128 0 -134Q42 -128 28 -92Q54 -66 42 -18Z', '#B9B4A8') +
  path('M10 -134Q42 -128 28 -92Q54 -66 42 -18H16Q36 -70 10 -134Z', '#8E8A84', 'opacity=".7"') +
  line('M-34 -104q-10 -8 0 -16q2 -14 16 -12q10 -10 20 -2q14 -4 18 8q12 4 8 18', '#D8D3C6', 8) +
  line('M-14 -106h4M10 -106h4M-14 -86Q0 -78 14 -86M-22 -18V-46M22 -18V-46', '#57535A', 5) +
  ellipse(0, -96, 9, 6, '#F2E6C2');

const crane =
  line('M-4 -50V0M10 -50V0M-4 0h12M10 0h12', '#57535A', 4) +
  path(
    'M-62 -52Q-50 -92 0 -92Q20 -92 26 -112Q34 -144 22 -156Q28 -172 42 -166L70 -158L44 -152Q52 -120 38 -92Q28 -52 -14 -50Z',
    '#FFFBF0',
  ) +
  path('M-74 -40Q-56 -86 -14 -80Q-30 -56 -74 -40Z', '#3A3236') +
  circle(34, -166, 7, '#C4392E') +
  circle(42, -160, 2.4, ink);

const pot =
  steam +
  path('M-50 -60Q-58 0 -26 0H26Q58 0 50 -60Z', '#5E5652') +
  path('M14 -60H50Q58 0 26 0H8Q30 -20 14 -60Z', '#3A3236', 'opacity=".6"') +
  ellipse(0, -62, 52, 12, '#8A7F78') +
  ellipse(0, -62, 42, 8, '#F0CE8C') +
  both(line('M50 -44Q68 -44 62 -26', '#8A7F78', 7), 0);

const stall =
  line('M-70 -44V0M70 -44V0', '#5A3A26', 8) +
  rect(-84, -54, 168, 12, '#8C5A3C', 'rx="3"') +
  path('M-84 -42H84V-20Q0 -6 -84 -20Z', '#3E826D') +
  [
    ['#C4473A', -64],
    ['#4F8FB8', -40],
    ['#E0A33E', -52],
  ]
    .map(([color, x], i) => rect(Number(x), -68 - i * 13, 62, 14, String(color), 'rx="7"'))
    .join('') +
  [0, 1, 2].map((i) => ellipse(46, -58 - i * 8, 26, 7, i % 2 ? '#E0B070' : '#F0CE8C')).join('');

/** Objects and animals that petitioners bring, about 120 wide, with their base at y 0. */
const wares = {
  stall,
  cat: cat.sits,
  goose,
  dog,
  lion,
  crane,
  pot,
  donkey: beast({ fur: '#9A9089', shade: '#6E655F', head: ear(26, '#9A9089') + ear(14, '#6E655F') }),
  horse: beast({
    fur: '#A8683A',
    shade: '#6E3F22',
    head: ear(4, '#A8683A') + line('M48 -128Q28 -118 26 -88M38 -112L22 -100', '#3A2018', 9),
  }),
  goat: beast({
    fur: '#F2EBDC',
    shade: '#C9BDA4',
    head:
      line('M56 -130Q44 -160 24 -156', '#8A7A62', 7) +
      line('M88 -92L86 -74', '#C9BDA4', 8) +
      ear(-6, '#C9BDA4'),
  }),
  ox: beast({
    fur: '#8A5A3C',
    shade: '#5E3A26',
    head: horns('M58 -130Q40 -150 56 -164M66 -132Q90 -146 84 -164'),
  }),
  camel: beast({
    fur: '#D9AC6A',
    shade: '#A87A3E',
    head: ear(-4, '#A87A3E'),
    more:
      path('M-44 -86Q-34 -128 -18 -88Q0 -130 20 -86Z', '#D9AC6A') +
      line('M-50 -84Q-18 -70 24 -84', '#B5332E', 9),
  }),
  greens: basket(heap('#6F9A5B', '#A9C98A', 19)),
  berries: basket(heap('#B5332E', '#F0A08E', 13)),
  persimmons: basket(heap('#E5822E', '#FBC78A')),
  radishes: basket(
    heap('#F3E6DC', '#FFFBF0', 15) + line('M-30 -74v-16M0 -74v-14M16 -92v-16M-16 -92v-14', '#6F9A5B', 8),
  ),
  coal: basket(heap('#3A3236', '#6E655F', 15)),
  fish: basket(fish(-12, -58, -24) + fish(18, -66, 200) + fish(0, -50, 10)),
  corn: basket(
    line('M-28 -54L-34 -92M0 -54V-100M28 -54L34 -92', '#F0C050', 19) +
      line('M-18 -50L-12 -78M16 -50L12 -80', '#7F9A5B', 10),
  ),
  pumpkin:
    ellipse(0, -58, 92, 58, '#DE7A2A') +
    ellipse(0, -58, 54, 59, '#EB9440') +
    ellipse(0, -58, 20, 59, '#F5B060') +
    path('M-8 -112Q-6 -140 14 -142L18 -130Q6 -128 8 -112Z', '#6F7746'),
  buckets: bucket(-40) + bucket(40) + line('M-78 -92H78', '#8C5A3C', 8),
  drum:
    line('M-50 0L-34 -24M50 0L34 -24', '#5A3A26', 9) +
    path('M-56 -104Q-70 -62 -56 -20H56Q70 -62 56 -104Z', '#C4392E') +
    path('M24 -104H56Q70 -62 56 -20H24Q40 -62 24 -104Z', '#7A1D1A', 'opacity=".6"') +
    ellipse(0, -104, 57, 14, '#F6E9CB', `stroke="${gold.base}" stroke-width="5"`) +
    line('M-60 -88H60M-60 -34H60', gold.base, 4, 'stroke-dasharray="1 12"'),
  gong:
    line('M-56 0V-138H56V0M-70 0H-42M42 0H70', '#7A2A22', 9) +
    line('M-20 -136V-104M20 -136V-104', '#5A3A26', 3) +
    circle(0, -76, 40, '#D9A441') +
    circle(0, -76, 28, '#F0CE7C') +
    circle(0, -76, 12, '#D9A441'),
  bell:
    line('M-58 0V-140H58V0', '#7A2A22', 9) +
    path('M-38 -20Q-30 -40 -28 -84Q-24 -112 0 -112Q24 -112 28 -84Q30 -40 38 -20Z', '#B98A4E') +
    path('M8 -112Q24 -110 28 -84Q30 -40 38 -20H18Q22 -70 8 -112Z', '#6E4A22', 'opacity=".6"') +
    line('M-34 -34H34M-28 -84H28M0 -136V-114', '#F0CE7C', 4),
  umbrella:
    line('M0 -6V-150', '#5A3A26', 6) +
    path('M-96 -92Q-70 -152 0 -160Q70 -152 96 -92Q48 -108 0 -98Q-48 -108 -96 -92Z', '#D8432F') +
    path('M0 -160Q70 -152 96 -92Q70 -104 46 -102Q36 -146 0 -160Z', '#8C2320', 'opacity=".6"') +
    line('M0 -160Q-40 -140 -48 -102M0 -160V-98M0 -160Q40 -140 48 -102', gold.light, 2.4),
  kite:
    line('M0 -60Q-24 -30 4 0', '#FFF8E6', 3) +
    path('M0 -150L52 -104L0 -58L-52 -104Z', '#4F8FB8') +
    path('M0 -150L52 -104L0 -58Z', '#35587C') +
    line('M0 -150V-58M-52 -104H52', gold.light, 4) +
    line('M0 -58L-14 -40M0 -58L14 -38', '#D8432F', 7),
  scarecrow:
    line('M0 0V-130M-60 -112H60', '#8C5A3C', 9) +
    path('M-58 -122H58V-96H34L40 -34H-40L-34 -96H-58Z', '#35587C') +
    line('M-56 -92v12M-44 -92v10M56 -92v12M44 -92v10M-30 -30v12M0 -30v12M30 -30v12', '#E2BC7C', 5) +
    circle(0, -146, 24, '#E8D0A0') +
    path('M-28 -156Q-26 -184 0 -184Q26 -184 28 -156Z', '#211519') +
    line('M-62 -158H62', '#211519', 7) +
    line('M-10 -148h4M8 -148h4M-10 -134Q0 -140 10 -134', ink, 4),
  chair:
    line('M-34 0L-30 -56M34 0L30 -56M-30 -56V-132M30 -56V-132', '#7A3E22', 9) +
    rect(-42, -64, 84, 13, '#A8704A', 'rx="3"') +
    line('M-42 -134Q0 -150 42 -134', '#A8704A', 10) +
    rect(-9, -132, 18, 68, '#C08A58'),
  chess:
    line('M-56 -42L-60 0M56 -42L60 0', '#5A3A26', 9) +
    path('M-76 -54L-56 -76H56L76 -54Z', '#E2BC7C') +
    rect(-76, -54, 152, 12, '#A8704A') +
    line('M-40 -76L-52 -54M-14 -76L-18 -54M14 -76L18 -54M40 -76L52 -54M-66 -64H66', '#8E6432', 2) +
    [-34, -6, 24, 46]
      .map((x, i) => ellipse(x, -66 + (i % 2) * 5, 8, 5, i % 2 ? '#2A1D18' : '#FFF8E6'))
      .join(''),
  bricks: [0, 1, 2]
    .map((row) =>
      [0, 1, 2]
        .slice(row)
        .map((i) =>
          rect(
            -72 + i * 49 - row * 24,
            -28 - row * 28,
            46,
            25,
            (i + row) % 2 ? '#9C9488' : '#B9B0A0',
            'rx="3"',
          ),
        )
        .join(''),
    )
    .join(''),
  stone:
    path('M-40 0Q-52 -34 -20 -50Q14 -62 38 -36Q54 -14 40 0Z', '#9C9488') +
    path('M14 -52Q54 -34 40 0H14Q30 -30 14 -52Z', '#6E675E', 'opacity=".6"'),
  vase:
    path('M-16 -130H16L12 -108Q50 -84 34 -34L22 0H-22L-34 -34Q-50 -84 -12 -108Z', '#F4F1E6') +
    path('M4 -130H16L12 -108Q50 -84 34 -34L22 0H8Q30 -70 4 -130Z', '#9DB4C4', 'opacity=".6"') +
    flower(-4, -62, 22, '#4B83A8', '#2B5F8A') +
    line('M-14 -112H14M-24 -14H24', '#2B5F8A', 4),
  sign:
    line('M0 0V-70', '#7A3E22', 10) +
    rect(-52, -138, 104, 70, '#E2BC7C', 'rx="5"') +
    line('M-34 -118H34M-34 -102H20M-34 -86H28', '#5A3A26', 6),
  portrait:
    line('M-44 0L-20 -70M44 0L20 -70', '#7A3E22', 8) +
    rect(-50, -154, 100, 124, '#F6E9CB', `stroke="#7A2A22" stroke-width="8"`) +
    path('M-32 -36Q-30 -76 0 -78Q30 -76 32 -36Z', '#3E826D') +
    circle(0, -96, 19, '#EDC6A1') +
    path('M-22 -102Q-20 -128 0 -128Q20 -128 22 -102Z', '#211519') +
    line('M-38 -106H38', '#211519', 5),
  parrot:
    line('M0 0V-76M-34 -76H34M-26 0H26', '#7A3E22', 7) +
    path('M-8 -78L-22 -30L-2 -44Z', '#35587C') +
    path('M-18 -84Q-26 -132 6 -136Q30 -134 24 -104Q20 -80 -2 -74Z', '#3E9A6D') +
    path('M-18 -84Q-16 -112 2 -106Q8 -86 -2 -74Z', '#D8432F') +
    path('M22 -126Q40 -122 32 -106L22 -110Z', '#F0C050') +
    circle(13, -122, 3, ink),
  boot: path('M-26 -96H18V-40Q52 -34 52 -8V0H-26Z', '#443C38') + line('M-26 -90H18M-26 -4H52', '#F4E8CF', 9),
  horn:
    path('M-60 -40Q10 -30 36 -96L72 -70Q40 0 -58 -28Z', '#D9A441') +
    ellipse(55, -84, 23, 9, '#8E5F1F', 'transform="rotate(36 55 -84)"'),
  zither:
    line('M-60 0L-48 -44M60 0L48 -44', '#5A3A26', 7) +
    path('M-92 -44Q-96 -62 -80 -62H84Q96 -54 88 -44Z', '#7A2A22') +
    line('M-76 -57H80M-78 -52H82M-80 -47H82', gold.light, 1.8),
  bees:
    [
      [-46, -118],
      [30, -134],
      [58, -92],
    ]
      .map(
        ([x = 0, y = 0]) =>
          ellipse(x, y, 9, 6, '#F0C050') +
          line(`M${x} ${y - 5}v10`, ink, 3) +
          ellipse(x, y - 9, 6, 5, '#FFFBF0', 'opacity=".8"'),
      )
      .join('') +
    path('M-44 0Q-58 -80 0 -104Q58 -80 44 0Z', '#D9A441') +
    line('M-48 -26H48M-46 -52H46M-32 -80H32', '#A8701C', 5) +
    ellipse(0, -14, 12, 12, '#3A2018'),
  frog:
    ellipse(0, -18, 40, 20, '#6F9A5B') +
    both(
      circle(16, -40, 11, '#7FAE68') +
        circle(17, -42, 5, '#FFF8E6') +
        circle(18, -42, 2.6, ink) +
        line('M22 -4Q46 2 44 -16', '#5C8A4C', 9),
      0,
    ) +
    line('M-20 -20Q0 -10 20 -20', '#3F6338', 3),
} satisfies Record<string, string>;

export type Ware = keyof typeof wares | ObjectKind;

export const isWare = (name: string): name is Ware => name in wares || name in objects;

/** An object at `x`, `y`, mirrored on the right side of the hall so that it faces the middle. */
export function ware(name: Ware, x: number, y: number, scale = 1): string {
  const drawn =
    name in wares
      ? wares[name as keyof typeof wares]
      : group('scale(1.5) translate(-48 -88)', draw(name as ObjectKind));
  const shadow = ellipse(4, 0, 62, 9, '#2A0F0A', 'opacity=".3"');
  return group(`translate(${x} ${y}) scale(${scale})`, shadow + (x > 364 ? mirror(drawn, 0) : drawn));
}
