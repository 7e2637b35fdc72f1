import { both, circle, ellipse, gold, gradient, group, line, path, rect } from '../../kit';
import { childBust } from '../../people/children';
import { fullLength } from '../../people/figure';
import { gowns, man, type Person, robes, woman } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw } from '../../things/objects';
import { building } from '../buildings';
import { guest } from '../crowd';
import { lantern } from '../masonry';
import {
  at,
  cloud,
  copy,
  crane,
  define,
  farPagoda,
  glow,
  mist,
  mountains,
  pine,
  plant,
  sun,
  wash,
} from '../nature';
import { tall } from '../outdoor';

const { width, height } = tall;
const middle = width / 2;
const floor = 690;

/** Two linked rings, the emblem of alliances. */
export const bond = (x: number, y: number, r: number, color: string): string =>
  [-0.5, 0.5]
    .map((side) => circle(x + side * r, y, r, 'none', `stroke="${color}" stroke-width="${r * 0.34}"`))
    .join('') + circle(x, y, r * 0.26, color);

/** An alliance's banner. */
export const banner = (x: number, y: number, scale: number, light = '#3E8A6E', dark = '#1F5443'): string =>
  at(
    x,
    y,
    scale,
    line('M-50 0H50', '#4A2620', 9) +
      wash('M-42 4H42V250L0 218L-42 250Z', light, dark) +
      line('M-32 6V228L0 204L32 228V6', gold.base, 3) +
      bond(0, 96, 15, gold.light) +
      line('M-16 150H16M-16 166H16', gold.base, 3, 'opacity=".8"') +
      line('M-42 250v20M42 250v20', gold.base, 4),
  );

const cup = (x: number, y: number, scale = 1): string =>
  at(
    x,
    y,
    scale,
    path('M-15 -20H15Q14 0 5 0H-5Q-14 0 -15 -20Z', '#F8F2E2') +
      path('M5 -20H15Q14 0 5 0H0Q8 -6 5 -20Z', '#B9C4C4', 'opacity=".7"') +
      line('M-13 -13Q0 -9 13 -13', '#2F7A60', 3) +
      line('M0 -27q-6 -8 0 -15q6 -8 0 -15', '#FFF8E6', 4, 'opacity=".7"'),
  );

const smile = { mood: 'smile' } as const;

/** People at a low table, with cups and other objects. */
const party = (x: number, y: number, scale: number, people: Person[], cups: number[], more = ''): string =>
  at(
    x,
    y,
    scale,
    people
      .map((person, i) => {
        const step = 150;
        return at((i - (people.length - 1) / 2) * step - 100, -260 + (i % 2) * 12, 1, guest(person, 0.6));
      })
      .join('') +
      wash('M-194 -30H194L212 96H-212Z', '#A9352C', '#6B1713') +
      line('M-204 70H204', gold.base, 5, 'stroke-dasharray="1 15"') +
      path('M-190 -58H190L206 -34H-206Z', '#B87848') +
      rect(-206, -36, 412, 14, '#8A5234', 'rx="5"') +
      rect(-206, -36, 412, 4, '#E0A870', 'rx="2"') +
      cups.map((at) => cup(at, -40, 1.2)).join('') +
      more,
  );

const board = at(
  0,
  -42,
  1,
  path('M-52 -22H52L62 0H-62Z', '#E3B878') +
    line('M-50 -14H50M-56 -6H56M-26 -22L-32 0M0 -22V0M26 -22L32 0', '#8A5A34', 1.6) +
    [
      [-30, -18, 0],
      [-10, -10, 1],
      [12, -14, 0],
      [30, -6, 1],
      [-34, -5, 1],
    ]
      .map(([x = 0, y = 0, white]) => ellipse(x, y, 5, 3.4, white ? '#FFFDF6' : '#2A1D18'))
      .join(''),
);

/** `scene/clan/hall`: the open hall of an alliance. */
function hall(): Picture {
  const boards = [-5, -4, -3, -2, -1, 0, 1, 2, 3, 4, 5]
    .map((i) => `M${middle + i * 76} ${floor}L${middle + i * 250} ${height}`)
    .join('');
  const light = gradient({ color: '#FFF3C8', opacity: 0.5 }, { color: '#FFF3C8', opacity: 0 });
  const column = (x: number) =>
    rect(x, 0, 44, floor + 26, '#8A3A2C') +
    rect(x + 6, 0, 8, floor + 26, '#FFFFFF', 'opacity=".2"') +
    rect(x + 30, 0, 14, floor + 26, '#2A0B0A', 'opacity=".28"') +
    rect(x - 8, floor + 10, 60, 24, '#D9CBA9', 'rx="5"');
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${floor}H0Z`, '#A8D3C8', '#FFF0C4') +
      glow(middle, 440, 420, 330, '#FFF8DC', 0.95) +
      sun(470, 330, 34, '#FFFBE8') +
      cloud(190, 330, 0.9, '#FFF8E6', 0.8) +
      cloud(590, 420, 0.7, '#FFF8E6', 0.7) +
      mountains(width, 640, 260, '#7FAFA6', 5, 0.75) +
      farPagoda(232, 500, 1.5, '#5F9488') +
      mountains(width, 680, 150, '#4D8074', 14, 0.85) +
      mist(200, 600, 340, 34, 0.8) +
      crane(470, 430, 0.9) +
      crane(520, 400, 0.6) +
      plant(pine, 156, floor + 4, 2.1) +
      plant(pine, 574, floor + 4, 1.8) +
      wash(`M0 ${floor}H${width}V${height}H0Z`, '#D9A070', '#6B3E2C') +
      line(boards, '#6B3A28', 3, 'opacity=".35"') +
      rect(0, floor - 30, width, 8, '#A9352C') +
      line(`M0 ${floor - 8}H${width}`, '#A9352C', 5) +
      line(
        `M18 ${floor - 26}H${width}`,
        '#A9352C',
        22,
        'stroke-dasharray="5 40" style="stroke-linecap:butt"',
      ) +
      line(`M0 ${floor}H${width}`, '#6B3A28', 9) +
      light.defs +
      path(`M190 ${floor}H530L700 1180H20Z`, light.fill) +
      wash(`M280 ${floor + 6}H440L520 ${height}H200Z`, '#3E8A6E', '#1F5443') +
      both(line(`M290 ${floor + 6}L216 ${height}`, gold.base, 4), middle) +
      both(column(96) + column(-18), middle) +
      wash(`M0 0H${width}V168H0Z`, '#4A2620', '#7A3E2C') +
      line('M60 0V168M180 0V168M300 0V168M420 0V168M540 0V168M660 0V168M0 84H720', '#38190F', 10) +
      rect(0, 166, width, 40, '#2F6A56') +
      line(`M10 186H${width}`, gold.base, 11, 'stroke-dasharray="2 30"') +
      line(`M0 166H${width}M0 206H${width}`, gold.base, 3) +
      rect(0, 208, width, 14, '#2A1210', 'opacity=".25"') +
      both(
        banner(60, 214, 1.06) + line('M172 214V330', gold.dark, 3) + lantern(172, 346, 2.6, true),
        middle,
      ) +
      [
        [186, 0.44, man(52, { ...smile, role: 'scholar', cloth: robes[8]! })],
        [238, 0.4, woman(8, { ...smile, cloth: gowns[4]! })],
        [484, 0.42, woman(14, { ...smile, cloth: gowns[3]! })],
        [538, 0.45, man(34, { ...smile, role: 'commoner', age: 'old' })],
      ]
        .map(([x, size, person]) =>
          at(
            (x as number) - 100 * (size as number),
            floor - 236 * (size as number),
            size as number,
            guest(person as Person, 0.6, 500),
          ),
        )
        .join('') +
      party(
        92,
        floor + 70,
        0.66,
        [
          man(24, { ...smile, role: 'general', hat: 'band', beard: 'full', age: 'mature' }),
          man(13, { ...smile, role: 'scholar', age: 'old', beard: 'long', cloth: robes[4]! }),
        ],
        [-130, 130],
        board,
      ) +
      party(
        628,
        floor + 70,
        0.66,
        [woman(3, { ...smile, cloth: gowns[0]! }), man(31, { ...smile, role: 'official', cloth: robes[1]! })],
        [-120, 0, 120],
      ),
  };
}

/** The large kettle, with a child who looks into it. */
const kettle = (): Picture => ({
  width: 330,
  height: 470,
  svg: group(
    'translate(0 40)',
    at(88, -38, 0.62, childBust(3, 'boy').svg) +
      glow(150, 372, 170, 70, '#FFA24A', 0.85) +
      define('puff', line('M0 0Q-26 -34 0 -66T4 -132', '#FFF8E6', 15, 'opacity=".55"')) +
      copy('puff', 262, 156, 0.8) +
      copy('puff', 292, 126, 0.5) +
      line('M60 300L30 400M240 300L270 400M150 310V396', '#3A2420', 13) +
      [96, 150, 204]
        .map((x) =>
          at(
            x,
            396,
            1,
            path('M-22 0Q-30 -36 -6 -60Q-6 -40 4 -42Q10 -62 4 -74Q34 -44 22 0Z', '#F07A3A') +
              path('M-10 0Q-14 -22 0 -34Q14 -18 10 0Z', '#FFE08A'),
          ),
        )
        .join('') +
      line('M76 400L222 388M84 388L216 402', '#6B4030', 15) +
      path('M238 236Q276 226 268 180L292 172Q310 262 236 288Z', '#A8602E') +
      path('M262 184L298 170L294 160L258 174Z', gold.base) +
      line('M66 168Q60 62 150 60Q240 62 234 168', '#5A2F22', 13) +
      wash('M22 232Q22 140 150 140Q278 140 278 232Q278 326 150 326Q22 326 22 232Z', '#E59A55', '#9A4E28') +
      path(
        'M196 146Q278 160 278 232Q278 326 150 326Q232 300 234 220Q234 176 196 146Z',
        '#6B2F1C',
        'opacity=".4"',
      ) +
      line('M60 190Q74 164 110 158', '#FFE8C0', 11, 'opacity=".75"') +
      ellipse(150, 148, 84, 18, '#7A3E22') +
      path('M72 144Q90 108 150 108Q210 108 228 144Q190 158 150 158Q110 158 72 144Z', '#D98A48') +
      circle(150, 102, 15, gold.base) +
      line('M30 250Q150 292 270 250', gold.light, 5, 'opacity=".8"') +
      circle(150, 226, 40, '#7A3E22', 'opacity=".35"') +
      bond(150, 226, 17, gold.light),
  ),
});

const steward = (): Picture => {
  const figure = fullLength(
    woman(3, {
      age: 'old',
      mood: 'smile',
      style: 'plain',
      hands: 'joined',
      turn: 0,
      role: 'commoner',
      cloth: ['#2F7A60', '#1F5443', '#F6DC94'],
      accent: gowns[6]!,
    }),
  );
  const pot =
    path('M44 -38Q74 -40 76 -72L90 -72Q92 -22 44 -12Z', '#8A3A2C') +
    line('M-42 -58Q-84 -62 -78 -30Q-74 -12 -42 -14', '#8A3A2C', 10) +
    ellipse(0, -36, 52, 36, '#B5533A') +
    path('M20 -69Q52 -60 52 -36Q50 -2 6 0Q34 -20 20 -69Z', '#7A2E22', 'opacity=".55"') +
    ellipse(0, -68, 28, 8, '#D8785A') +
    circle(0, -80, 8, '#D8785A') +
    line('M-34 -46Q-28 -58 -14 -62', '#F6C9A8', 6, 'opacity=".8"');
  const tray =
    ellipse(0, 6, 128, 17, '#3A1210') +
    ellipse(0, 0, 128, 17, '#A9352C') +
    ellipse(0, -2, 112, 12, '#7A211D') +
    at(-6, 2, 0.92, pot) +
    cup(88, 4, 1.15) +
    cup(-96, 6, 1.15);
  return { ...figure, svg: figure.svg + group('translate(280 350)', tray) };
};

const business: Record<string, string> = {
  manage: at(6, -92, 0.96, draw('scroll')) + at(54, -70, 0.72, draw('seal')),
  build:
    [0, 1, 2, 3]
      .map((row) =>
        Array.from({ length: 4 - row }, (_, i) =>
          rect(
            8 + row * 15 + i * 30,
            -20 - row * 19,
            28,
            17,
            (row + i) % 2 ? '#C9663E' : '#DB8050',
            'rx="2"',
          ),
        ).join(''),
      )
      .join('') +
    path('M78 -66L118 -92L124 -58Z', '#BCC5C6') +
    line('M120 -76L136 -92', '#7A3E22', 9),
  shop: building('shop', 68, 0, 0.56),
  members:
    at(-4, -92, 0.42, guest(man(31, { ...smile, role: 'official', cloth: robes[1]! }), 0.6)) +
    at(56, -92, 0.42, guest(woman(3, { ...smile, cloth: gowns[0]! }), 0.6)) +
    at(19, -86, 0.49, guest(man(24, { ...smile, role: 'general', hat: 'band', beard: 'full' }), 0.6)),
  raid:
    path('M4 0Q-4 -64 40 -84Q70 -104 100 -80Q140 -58 132 0Z', '#6E6A72') +
    path('M20 -10Q22 -56 52 -72Q40 -40 44 -4Z', '#9A96A0', 'opacity=".6"') +
    path('M40 0V-34Q44 -62 68 -62Q94 -62 98 -34V0Z', '#2A1418') +
    circle(58, -32, 6, '#FFCF5E') +
    circle(80, -32, 6, '#FFCF5E') +
    line('M50 -42L64 -37M88 -42L74 -37', '#2A1418', 5),
  rank: at(16, -96, 1.08, draw('laurel')),
  monuments:
    ellipse(68, -12, 54, 14, '#5E7F6C') +
    circle(126, -18, 12, '#5E7F6C') +
    circle(130, -21, 2.4, '#2A1D18') +
    line('M28 -4V0M104 -4V0', '#46664F', 14) +
    wash('M42 -18V-84Q68 -104 94 -84V-18Z', '#C9C2B2', '#8E8878') +
    line('M56 -74H80M56 -60H80M56 -46H72', '#5A5448', 4),
  contest:
    line('M30 0L104 -92M106 0L32 -92', '#7A3E22', 7) +
    path('M104 -92L134 -62L108 -50L82 -64Z', '#C4392E') +
    path('M32 -92L2 -62L28 -50L54 -64Z', '#2F7A60'),
};

/** `scene/clan/menu/build` and so on: pictures of the actions in the hall. */
const errand = (name: string): Picture => ({
  width: 136,
  height: 108,
  svg: ellipse(68, 100, 58, 7, '#6B4A30', 'opacity=".22"') + at(0, 100, 1, business[name]!),
});

export const families: Family[] = [
  familyOf('alliance hall', 'scene/clan/', {
    ...Object.fromEntries(Object.keys(business).map((name) => [`menu/${name}`, () => errand(name)])),
    hall,
    kettle,
    steward,
  }),
];
