import {
  both,
  circle,
  ellipse,
  fade,
  gold,
  gradient,
  group,
  line,
  mirror,
  path,
  pick,
  rect,
  silhouette,
} from '../../kit';
import { fullLength } from '../../people/figure';
import { man, type Person, woman } from '../../people/person';
import { soldier } from '../../people/soldiers';
import { type Family, familyOf, type Picture } from '../../picture';
import { lampPost, skyLantern, waterLantern } from '../bits';
import { building, heightOf } from '../buildings';
import { flag } from '../masonry';
import {
  at,
  blossom,
  cloud,
  copy,
  crane,
  define,
  dice,
  farPagoda,
  glow,
  grove,
  mist,
  mountains,
  pine,
  rock,
  sun,
  wash,
} from '../nature';
import { bridge } from '../panorama';

const width = 720;
const height = 1280;
const middle = width / 2;
const dusk = '#232A52';

/** Buildings of the nine halls. */
const houses = ['throne', 'school', 'imperialAcademy', 'beauty', 'manage', 'cabinet', 'arena', 'bar', 'find'];
export const hallCount = houses.length;

/**
 * `scene/palace/hall1` at dusk, `scene/palace/lit1` with lit windows. The first hall is larger than the
 * others.
 */
export function hall(number: number, isLit: boolean): Picture {
  const name = pick(houses, number - 1);
  const isFirst = number === 1;
  const size = isFirst ? { width: 420, height: 300 } : { width: 290, height: 196 };
  const foot = size.height - 10;
  const house = building(
    name,
    size.width / 2,
    foot,
    Math.min(isFirst ? 1 : 0.92, (foot - 6) / heightOf(name)),
  );
  return {
    ...size,
    svg:
      ellipse(size.width / 2, foot, size.width * 0.4, 9, '#14183A', 'opacity=".5"') +
      house +
      (isLit
        ? glow(
            size.width / 2,
            foot - size.height * 0.14,
            size.width * 0.34,
            size.height * 0.16,
            '#FFE2A0',
            0.5,
          )
        : fade(0.58, silhouette(house, dusk))),
  };
}

/** `scene/palace/light`: the light above and in front of a lit hall. */
const hallLight = (): Picture => {
  const ray = gradient({ color: '#FFE7A8', opacity: 0 }, { color: '#FFE7A8', opacity: 0.5 });
  return {
    width: 420,
    height: 340,
    svg:
      ray.defs +
      [-34, -17, 0, 17, 34]
        .map((turn, i) =>
          path(
            'M190 250L168 0H252L230 250Z',
            ray.fill,
            `transform="rotate(${turn} 210 260)" opacity="${i % 2 ? 0.5 : 0.9}"`,
          ),
        )
        .join('') +
      glow(210, 190, 200, 140, '#FFC766', 0.75) +
      glow(210, 296, 206, 40, '#FFE2A0', 0.75),
  };
};

const step = (person: Person, scale = 0.088) =>
  ellipse(3, 0, 16, 3.4, '#14183A', 'opacity=".45"') +
  group(`scale(${scale}) translate(-280 -890)`, fullLength(person).svg);

const light = (x: number, y: number) =>
  glow(x, y, 22, 22, '#FFC766', 0.9) +
  line(`M${x} ${y - 16}V${y - 7}`, gold.base, 1.6) +
  ellipse(x, y, 6, 7, '#E8583C') +
  ellipse(x - 1, y, 2.6, 5, '#FFD890');

const guards = (y: number, half: number) =>
  copy('guard', middle + half, y) + mirror(copy('guard', middle + half, y), middle);

/** `scene/palace/walk`: the sovereign on an evening walk with his court. */
const walk = (): Picture => ({
  width: 150,
  height: 250,
  svg:
    define('maid', step(woman(4, { hands: 'joined' }))) +
    at(62, 150, 1, step(man(3, { role: 'sovereign', age: 'mature', mood: 'smile', turn: 0 }), 0.115)) +
    line('M94 150V24', '#8E5F1F', 4) +
    path('M52 36Q58 8 94 6Q130 8 136 36Q94 24 52 36Z', '#E3B65A') +
    path('M94 6Q130 8 136 36Q116 28 94 29Z', '#B5792C') +
    line('M53 37q5 8 10 0t10 0t10 0t11 0t11 0t10 0t10 0t10 0', '#C4392E', 4) +
    [
      [28, 186],
      [100, 190],
      [24, 238],
      [104, 242],
    ]
      .map(([x = 0, y = 0], i) => copy('maid', x, y) + light(x + (i % 2 ? 18 : -16), y - 38))
      .join(''),
});

const courtWall = (y: number) =>
  both(
    wash(`M0 ${y - 26}H286V${y}H0Z`, '#9A3A34', '#5E2230') +
      rect(0, y - 34, 290, 10, '#3B6B66', 'rx="3"') +
      line(`M0 ${y - 35}H288`, '#8CC7AE', 2) +
      rect(280, y - 46, 16, 46, '#B9A58E', 'rx="2"') +
      path(`M274 ${y - 46}L288 ${y - 58}L302 ${y - 46}Z`, '#3B6B66'),
    middle,
  );

/** `scene/palace`: the palace at dusk, with free places for the nine halls. */
function palace(): Picture {
  const road = gradient('#E9CDA8', '#A98D92');
  const roll = dice(5);
  const stars = Array.from({ length: 40 }, () =>
    circle(roll() * width, 100 + roll() * 130, 0.8 + roll() * 1.4, '#FFF4D0'),
  ).join('');
  const slabs = Array.from({ length: 24 }, (_, i) => {
    const y = 432 + i * 20 + i * i * 0.75;
    const half = 52 + (y - 400) * 0.045;
    return `M${middle - half} ${Math.round(y)}H${middle + half}`;
  }).join('');
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V420H0Z`, '#232B5A', '#F0A574') +
      fade(0.7, stars) +
      glow(middle, 330, 420, 190, '#FFD9A0', 0.75) +
      sun(578, 186, 31, '#FBEFCB') +
      cloud(130, 210, 0.9, '#F6C9A8', 0.6) +
      cloud(560, 262, 0.7, '#F6C9A8', 0.5) +
      mountains(width, 400, 170, '#5A4E78', 8, 0.75) +
      farPagoda(76, 330, 1, '#4A4068') +
      farPagoda(664, 336, 0.8, '#4A4068') +
      crane(122, 176, 0.8) +
      crane(176, 200, 0.6) +
      at(214, 142, 0.5, skyLantern) +
      at(30, 262, 0.62, skyLantern) +
      at(150, 286, 0.42, skyLantern) +
      at(512, 150, 0.42, skyLantern) +
      at(694, 280, 0.56, skyLantern) +
      wash(`M0 372Q180 356 360 362T720 372V${height}H0Z`, '#8C7590', '#3D3F68') +
      mist(180, 380, 260, 24, 0.5, '#FFD9B0') +
      mist(560, 384, 240, 24, 0.5, '#FFD9B0') +
      road.defs +
      path(`M308 400H412L454 ${height}H266Z`, road.fill) +
      line(`M308 400L266 ${height}M412 400L454 ${height}`, '#F6E3C4', 5) +
      line(slabs, '#8E748A', 2, 'opacity=".5"') +
      [668, 874, 1080].map(courtWall).join('') +
      wash('M0 1172Q180 1156 360 1166T720 1164V1250Q540 1258 360 1252T0 1260Z', '#8FA6C4', '#3F5688') +
      line('M0 1172Q180 1156 360 1166T720 1164', '#F6E3C4', 4) +
      line('M20 1190q20 -6 40 0M250 1238q20 6 40 0M430 1186q20 -6 40 0M660 1180q18 6 36 0', '#E8DCE4', 2.4) +
      at(270, 1196, 0.5, waterLantern) +
      at(452, 1222, 0.5, waterLantern) +
      at(26, 1232, 0.5, waterLantern) +
      at(696, 1236, 0.5, waterLantern) +
      bridge(middle, 1206, 1.14) +
      fade(
        0.92,
        grove([
          [pine, 20, 440, 0.9],
          [pine, 700, 442, 0.9],
          [blossom, 286, 690, 0.6],
          [blossom, 436, 694, 0.6],
          [rock, 282, 770, 0.5],
          [pine, 448, 900, 0.66],
          [blossom, 272, 902, 0.66],
          [blossom, 270, 1110, 0.7],
          [pine, 454, 1112, 0.7],
        ]),
      ) +
      define('lamp', lampPost) +
      [500, 590, 720, 800, 930, 1020, 1120]
        .map((y) => {
          const half = 62 + (y - 400) * 0.05;
          const scale = 0.42 + (y - 400) * 0.0002;
          return copy('lamp', middle - half, y, scale) + copy('lamp', middle + half, y, scale);
        })
        .join('') +
      define('guard', group('scale(.62) translate(-60 -104)', soldier(10, 'stand', 0).svg)) +
      guards(470, 42) +
      guards(1126, 50) +
      flag(296, 668, '#C4392E', 0.7) +
      flag(424, 668, '#C4392E', 0.7),
  };
}

export const families: Family[] = [
  familyOf('palace', 'scene/', { palace, 'palace/walk': walk, 'palace/light': hallLight }),
  {
    name: 'hall',
    paths: /^scene\/palace\/(hall|lit)(\d)$/,
    draw: ([, look, number]) => hall(Number(number), look === 'lit'),
    samples: houses.flatMap((_, i) => [`scene/palace/hall${i + 1}`, `scene/palace/lit${i + 1}`]),
  },
];
