import { both, ellipse, gold, group, line, path } from '../../kit';
import { fullLength } from '../../people/figure';
import { gowns, man, robes, woman } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw, tint } from '../../things/objects';
import { lampPost } from '../bits';
import { building } from '../buildings';
import { guest } from '../crowd';
import { hall, lantern, terrace, tiles } from '../masonry';
import {
  at,
  copy,
  define,
  dice,
  farPagoda,
  glow,
  grove,
  mountains,
  pine,
  plum,
  rock,
  sun,
  wash,
} from '../nature';
import { tall } from '../outdoor';

const { width, height } = tall;
const middle = width / 2;
const horizon = 236;

/** x, y of the feet, and size. */
const guests = [
  [330, 470, 0.1, 0],
  [364, 474, 0.1, 1],
  [402, 640, 0.125, 2],
  [300, 652, 0.125, 3],
] as const;

/** A patch of snow with its shadow. */
const drift = (x: number, y: number, half: number): string =>
  ellipse(x + 8, y + 5, half, 15, '#5E78A8', 'opacity=".4"') + ellipse(x, y, half, 15, '#F7FAFF');

/** `scene/banquet/street`: a street on a winter evening. */
function street(): Picture {
  const roll = dice(7);
  const flakes = Array.from(
    { length: 150 },
    () => `M${Math.round(roll() * width)} ${Math.round(110 + roll() * 1300)}h.1`,
  );
  const walkers = [
    man(61, { role: 'official', mood: 'smile', cloth: robes[0]! }),
    woman(14, { mood: 'smile', cloth: gowns[4]! }),
    man(72, { role: 'scholar', mood: 'smile', cloth: robes[2]! }),
    woman(3, { mood: 'smile', cloth: gowns[0]! }),
  ];
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${horizon + 10}H0Z`, '#1B2750', '#E39C88') +
      glow(360, 190, 260, 130, '#FFE2B0', 0.55) +
      sun(360, 152, 26, '#FFF3CC') +
      mountains(width, horizon + 6, 96, '#8C93BC', 3, 0.95) +
      farPagoda(410, horizon - 14, 0.8, '#4A4E80') +
      wash(
        `M0 ${horizon}Q180 ${horizon - 26} 360 ${horizon}T${width} ${horizon - 8}V${height}H0Z`,
        '#E6ECF8',
        '#7F96C4',
      ) +
      wash(
        `M340 ${horizon}Q300 360 352 440T330 620Q310 740 350 820L200 ${height}H520L430 820Q400 740 396 620T412 440T372 ${horizon}Z`,
        '#F0CDA8',
        '#B9826E',
      ) +
      [340, 520, 700].map((y) => glow(middle, y, 330, 90, '#FFD596', 0.75)).join('') +
      glow(middle, 1010, 420, 240, '#FFCF8A', 0.85) +
      grove([
        [pine, 30, 300, 0.8],
        [plum, 392, 318, 0.9],
        [pine, 694, 300, 0.8],
        [rock, 330, 330, 0.4],
        [plum, 24, 470, 1.1],
        [pine, 300, 400, 0.6],
        [plum, 694, 640, 1.1],
        [pine, 20, 660, 1],
        [plum, 28, 900, 1.7],
        [plum, 692, 900, 1.7],
      ]) +
      guests
        .map(
          ([x, y, size, who]) =>
            ellipse(x, y, 190 * size, 32 * size, '#5E4A5A', 'opacity=".35"') +
            at(x - 125 * size, y - 880 * size, size * 1.25, guest(walkers[who]!, size * 4, 700)),
        )
        .join('') +
      define('post', lampPost) +
      copy('post', 286, 486, 0.7) +
      copy('post', 428, 668, 0.8) +
      drift(30, 676, 70) +
      drift(700, 660, 60) +
      line(flakes.join(''), '#FFFFFF', 6, 'opacity=".85"'),
  };
}

/** Snow on the upper part of a roof. */
const snowy = (top: number, ridge: number, eave: number, high: number): string => {
  const reach = ridge + (eave - ridge) * 0.3;
  return (
    both(
      path(
        `M0 ${top - 4}H${ridge}Q${reach} ${top + high * 0.7} ${eave} ${top + high * 0.72}Q${reach - 8} ${top + high * 0.9} ${ridge - 10} ${top + high * 0.3}Q${ridge * 0.7} ${top + 6} ${ridge * 0.45} ${top + high * 0.24}T0 ${top + high * 0.16}Z`,
        '#F7FAFF',
      ),
      0,
    ) +
    path(`M${ridge * 0.2} ${top + 2}H${ridge}L${ridge - 8} ${top + high * 0.28}Z`, '#B9C8E6', 'opacity=".6"')
  );
};

const steam = (x: number, y: number) => line(`M${x} ${y}q-12 -18 2 -34t2 -30`, '#FFF8E6', 7, 'opacity=".6"');

/** The house of another host: red for a family feast, gold for a national one. */
const guesthouse = (isGrand: boolean): Picture => ({
  width: 290,
  height: 176,
  svg: at(
    145,
    166,
    isGrand ? 0.76 : 0.82,
    glow(0, -40, 170, 110, '#FFD27A', 0.85) +
      building(isGrand ? 'palace' : 'bar', 0, 0) +
      (isGrand
        ? snowy(-188, 50, 87, 44) + snowy(-122, 81, 139, 44)
        : snowy(-168, 48, 82, 46) + snowy(-88, 57, 99, 32)) +
      steam(isGrand ? -96 : -70, isGrand ? -120 : -96),
  ),
});

/** The player's own house. */
const house = (): Picture => ({
  width: 470,
  height: 390,
  svg: at(
    235,
    372,
    1,
    glow(0, -90, 232, 200, '#FFCF7E', 0.9) +
      terrace(400, 42, 150) +
      group(
        'translate(0 -42)',
        hall(
          0,
          [
            [330, 110, 5, 84],
            [190, 44, 3, 62],
          ],
          tiles.red,
        ),
      ) +
      path('M-52 -42V-112H52V-42Z', '#FFE9B0') +
      line('M0 -112V-42', '#E9A552', 3) +
      path('M-78 -42V-112H-52V-42ZM52 -42V-112H78V-42Z', '#7A231D') +
      path('M-60 -42H60L84 0H-84Z', '#D0402F') +
      line('M-58 -42L-80 0M58 -42L80 0', gold.base, 3) +
      both(lantern(104, -118, 2.4, true) + lantern(146, -118, 2, true), 0) +
      snowy(-336, 70, 120, 62) +
      snowy(-236, 113, 195, 84) +
      steam(-150, -236) +
      both(ellipse(212, -2, 40, 12, '#F7FAFF'), 0),
  ),
});

const servant = (id: number, load: string): Picture => {
  const figure = fullLength(
    man(id, {
      role: 'scholar',
      age: 'young',
      mood: 'smile',
      hands: 'joined',
      hat: 'scarf',
      beard: 'none',
      cloth: robes[id % 2 ? 2 : 0]!,
    }),
  );
  return {
    width: 200,
    height: 290,
    svg:
      ellipse(100, 280, 60, 9, '#3A2A4A', 'opacity=".4"') +
      group('translate(10 0) scale(.32)', figure.svg + group('translate(280 370)', load)),
  };
};

const gifts =
  ellipse(0, 8, 140, 20, '#3A1210') +
  ellipse(0, 0, 140, 20, '#F3CB6C') +
  at(-122, -112, 1.3, draw('chest', tint(0))) +
  at(6, -104, 1.2, draw('gourd', tint(2)));

const letters = [
  [-118, -8],
  [-96, 5],
]
  .map(([x = 0, turn = 0]) => group(`rotate(${turn})`, at(x, -122, 2.1, draw('letter', tint(0)))))
  .join('');

export const families: Family[] = [
  familyOf('houses of feasts', 'image/vamdo/bar/map_bg/', {
    jianzhu2: () => guesthouse(false),
    jianzhu3: () => guesthouse(true),
  }),
  familyOf('banquet street', 'scene/banquet/', {
    street,
    house,
    exchange: () => servant(52, gifts),
    message: () => servant(65, letters),
  }),
];
