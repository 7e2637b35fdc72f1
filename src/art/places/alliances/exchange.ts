import { both, circle, ellipse, gold, line, path, rect } from '../../kit';
import { childBust } from '../../people/children';
import { gowns, man, robes, woman } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw, type ObjectKind, tint } from '../../things/objects';
import { skin } from '../../things/skins/shapes';
import { guest } from '../crowd';
import { lantern } from '../masonry';
import { at, glow, wash } from '../nature';
import { banner } from './hall';

const width = 704;
const middle = width / 2;
const counter = 292;
const smile = { mood: 'smile' } as const;

const ware = (kind: ObjectKind, color: number, x: number, foot: number, scale: number): string =>
  at(x - 48 * scale, foot - 84 * scale, scale, draw(kind, tint(color)));

const board = (x: number, y: number, wares: readonly (readonly [ObjectKind, number])[]): string =>
  rect(x, y + 8, 150, 10, '#2A0F0A', 'opacity=".3"') +
  wares.map(([kind, color], i) => ware(kind, color, x + 38 + i * 74, y, 0.66)).join('') +
  rect(x - 4, y, 158, 9, '#A8704A', 'rx="2"') +
  rect(x - 4, y, 158, 3, '#D9A06A', 'rx="1.5"');

const person = (x: number, scale: number, svg: string): string =>
  at(x - 100 * scale, counter - 236 * scale, scale, svg);

const abacus = at(
  middle - 66,
  counter - 56,
  1,
  rect(0, 0, 132, 54, '#6B3A20', 'rx="5"') +
    rect(6, 6, 120, 42, '#F3E4C2', 'rx="2"') +
    line('M6 20H126', '#6B3A20', 4) +
    [0, 1, 2, 3, 4, 5, 6]
      .map((i) => {
        const x = 18 + i * 16;
        return (
          line(`M${x} 6V48`, '#8A5A34', 2) +
          ellipse(x, i % 2 ? 11 : 15, 7, 4.4, '#A9352C') +
          ellipse(x, 28 + (i % 3) * 3, 7, 4.4, '#A9352C') +
          ellipse(x, 40, 7, 4.4, '#A9352C')
        );
      })
      .join(''),
);

const ladle = at(
  middle - 64,
  counter - 58,
  1,
  line('M40 -6q-8 -12 0 -24M66 -8q-8 -12 0 -24M92 -6q-8 -12 0 -24', '#FFF8E6', 6, 'opacity=".7"') +
    path('M0 6H132Q130 56 66 56Q2 56 0 6Z', '#B98532') +
    path('M94 6H132Q130 56 66 56Q90 40 94 6Z', '#7E5520') +
    ellipse(66, 6, 66, 11, '#F6DC94') +
    ellipse(66, 7, 56, 7.6, '#D8553F') +
    line('M90 4L120 -44', '#7A3E22', 7),
);

const loot = at(
  middle - 66,
  counter - 62,
  1,
  ware('helmet', 1, 30, 62, 0.8) + ware('shield', 0, 74, 62, 0.8) + ware('coin', 0, 112, 62, 0.5),
);

interface Counter {
  awning: readonly [string, string];
  keepers: string;
  things: string;
  wares: readonly (readonly [ObjectKind, number])[];
  sign: string;
}

/** Keepers and decoration of the points shops. */
const counters: Record<string, Counter> = {
  clan: {
    awning: ['#3E8A6E', '#1F5443'],
    keepers:
      person(212, 0.74, childBust(3, 'boy').svg) +
      person(496, 0.82, guest(woman(14, { ...smile, cloth: gowns[0]! }))) +
      person(
        middle,
        0.98,
        guest(
          man(13, {
            ...smile,
            role: 'official',
            hat: 'gauze',
            age: 'old',
            beard: 'long',
            turn: 0,
            cloth: robes[4]!,
          }),
        ),
      ),
    things: abacus,
    wares: [
      ['pearl', 1],
      ['sword', 0],
      ['gourd', 2],
      ['letter', 0],
      ['seal', 3],
      ['jade', 2],
      ['scroll', 1],
      ['hat', 0],
    ],
    sign: both(at(202, 66, 0.34, banner(0, 0, 1)), middle),
  },
  bar: {
    awning: ['#C4392E', '#8F2A22'],
    keepers:
      person(212, 0.74, childBust(5, 'girl').svg) +
      person(496, 0.82, guest(man(85, { ...smile, role: 'commoner', hat: 'straw', age: 'mature' }))) +
      person(
        middle,
        0.98,
        guest(woman(18, { ...smile, age: 'old', style: 'plain', turn: 0, cloth: gowns[5]! })),
      ),
    things: ladle,
    wares: [
      ['tea', 0],
      ['gourd', 4],
      ['flower', 0],
      ['fan', 0],
      ['silk', 4],
      ['grain', 0],
      ['pearl', 1],
      ['hairpin', 3],
    ],
    sign: both(lantern(196, 112, 2.4, true), middle),
  },
  raid: {
    awning: ['#35587C', '#1C3048'],
    keepers:
      person(212, 0.82, guest(man(12, { role: 'general', hat: 'helmet', age: 'young', mood: 'smile' }))) +
      person(496, 0.82, guest(man(34, { ...smile, role: 'scholar', age: 'old' }))) +
      person(
        middle,
        0.98,
        guest(
          man(24, {
            ...smile,
            role: 'general',
            hat: 'fur',
            beard: 'full',
            age: 'mature',
            turn: 0,
            mark: 'patch',
          }),
        ),
      ),
    things: loot,
    wares: [
      ['sword', 1],
      ['shield', 1],
      ['helmet', 0],
      ['token', 0],
      ['chest', 4],
      ['key', 0],
      ['pill', 0],
      ['book', 2],
    ],
    sign: both(lantern(196, 112, 2.4, true), middle),
  },
};

function shop({ awning, keepers, things, wares, sign }: Counter): Picture {
  const stripes = Array.from({ length: 11 }, (_, i) => {
    const [color, deep] = i % 2 ? ['#F3E2BC', '#D9C08E'] : awning;
    const x = i * 64;
    return (
      path(`M${x} 8h64v56q-32 26 -64 0z`, color!) + path(`M${x} 58h64v6q-32 26 -64 0z`, deep!, 'opacity=".6"')
    );
  });
  return {
    width,
    height: counter + 12,
    svg:
      '<defs><clipPath id="shop"><path d="M0 304V22Q0 0 22 0H682Q704 0 704 22V304Z"/></clipPath></defs><g clip-path="url(#shop)">' +
      wash(`M0 0H${width}V${counter}H0Z`, '#5A2A1E', '#D08C4C') +
      glow(middle, 180, 330, 170, '#FFDB94', 0.95) +
      board(20, 176, wares.slice(0, 2)) +
      board(20, 262, wares.slice(2, 4)) +
      board(534, 176, wares.slice(4, 6)) +
      board(534, 262, wares.slice(6, 8)) +
      sign +
      keepers +
      things +
      rect(0, 60, width, 26, '#1C0808', 'opacity=".25"') +
      stripes.join('') +
      rect(0, counter - 8, width, 20, '#B5744A') +
      rect(0, counter - 8, width, 5, '#E6B47C') +
      '</g>' +
      path('M3 304V23Q3 3 23 3H681Q701 3 701 23V304', 'none', 'stroke="#2A0B0A" stroke-width="6"') +
      path('M5 304V25Q5 5 25 5H679Q699 5 699 25V304', 'none', `stroke="${gold.base}" stroke-width="2.6"`),
  };
}

/** The cabinet below the counter, which is stretched to the height of its shelves. */
const cabinet = (): Picture =>
  skin({
    size: [120, 120],
    slice: [30, 16, 30, 30],
    svg:
      wash('M0 0H120V98Q120 120 98 120H22Q0 120 0 98Z', '#6E3A26', '#35160F') +
      rect(0, 0, 120, 12, '#1E0A06', 'opacity=".35"') +
      path('M3 0V97Q3 117 23 117H97Q117 117 117 97V0', 'none', 'stroke="#2A0B0A" stroke-width="6"') +
      path('M5 0V95Q5 115 25 115H95Q115 115 115 95V0', 'none', `stroke="${gold.base}" stroke-width="2.6"`),
  });

/** The lit background of an item on the shelf. */
const niche = (): Picture => ({
  width: 216,
  height: 150,
  svg:
    wash('M8 142V30Q8 4 34 4H182Q208 4 208 30V142Z', '#2A0F0A', '#6E3420') +
    glow(108, 84, 98, 70, '#FFC978', 0.85) +
    line('M8 142V30Q8 4 34 4H182Q208 4 208 30V142', gold.dark, 3) +
    rect(0, 132, 216, 16, '#3A1A10', 'rx="4"') +
    rect(1, 131, 214, 12, '#B87848', 'rx="3"') +
    rect(1, 131, 214, 4, '#E6B47C', 'rx="2"'),
});

/** The price tag below an item. */
const tag = (): Picture =>
  skin({
    size: [100, 90],
    slice: [22, 30, 22, 22],
    svg:
      path(
        'M10 8H90L98 20V80Q98 88 90 88H10Q2 88 2 80V20Z',
        '#2A0F0A',
        'opacity=".4" transform="translate(0 2)"',
      ) +
      wash('M10 6H90L98 18V78Q98 86 90 86H10Q2 86 2 78V18Z', '#FBF3E0', '#EFDFBD') +
      path('M10 6H90L98 18V78Q98 86 90 86H10Q2 86 2 78V18Z', 'none', 'stroke="#C99336" stroke-width="2"') +
      circle(13, 12, 2.6, '#7A3E22') +
      circle(87, 12, 2.6, '#7A3E22'),
  });

export const families: Family[] = [
  familyOf('points shops', 'scene/exchange/', {
    ...Object.fromEntries(Object.entries(counters).map(([name, look]) => [name, () => shop(look)])),
    cabinet,
    niche,
    tag,
  }),
];
