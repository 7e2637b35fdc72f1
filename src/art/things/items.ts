import { int, table } from '../../core/table';
import { cream, digits, flower, gold, group, line, numberOf, path, pick, rect, silhouette } from '../kit';
import { hero } from '../people/cast';
import { bust } from '../people/figure';
import type { Family, Picture } from '../picture';
import { attributes } from './emblems';
import { asTroop, draw, inChest, inPouch, type ObjectKind, type Tint, tints } from './objects';
import { emblem } from './titles';

const [red, blue, green, plum, amber, brown] = tints as readonly [Tint, Tint, Tint, Tint, Tint, Tint];
const bronze: Tint = ['#B9794A', '#74442A'];
const silver: Tint = ['#CBD2D4', '#828E94'];
type Look = readonly [ObjectKind, Tint];

/** Items with a fixed look, by icon number. */
const known: Record<number, Look> = {
  1: ['coin', amber],
  2: ['grain', brown],
  3: ['helmet', brown],
  4: ['laurel', green],
  5: ['ingot', amber],
  6: ['scroll', red],
  7: ['token', red],
  8: ['shield', green],
  9: ['tea', red],
  10: ['chest', green],
  11: ['chest', amber],
  12: ['pill', green],
  13: ['laurel', amber],
  14: ['flower', red],
  15: ['book', green],
  16: ['fan', red],
  17: ['book', blue],
  18: ['sword', red],
  19: ['lantern', red],
  20: ['lantern', blue],
  21: ['lantern', green],
  22: ['lantern', plum],
  23: ['lantern', amber],
  24: ['lantern', brown],
  25: ['token', amber],
  105010: ['card', plum],
  106007: ['scroll', blue],
  106008: ['hairpin', red],
  106009: ['hairpin', plum],
  106010: ['letter', green],
  106011: ['token', red],
  106012: ['token', blue],
  106013: ['flower', red],
  106014: ['flower', plum],
  106015: ['tea', green],
  106016: ['gourd', amber],
  106017: ['pill', green],
  106018: ['jade', green],
  106019: ['jade', blue],
  106020: ['jade', red],
  106025: ['pill', red],
  106026: ['token', green],
  106029: ['card', amber],
  106033: ['token', plum],
  106076: ['key', bronze],
  106077: ['key', silver],
  106078: ['key', [gold.base, gold.dark]],
  106090: ['shield', blue],
  106118: ['letter', green],
  106119: ['letter', blue],
  106120: ['letter', red],
  106176: ['card', blue],
  106177: ['card', red],
};

const medicines: ObjectKind[] = ['gourd', 'pill', 'tea', 'scroll', 'fan'];
const honours: ObjectKind[] = ['silk', 'hat', 'seal'];
const others: ObjectKind[] = [
  'scroll',
  'jade',
  'fan',
  'silk',
  'pearl',
  'gourd',
  'sword',
  'seal',
  'tea',
  'book',
];
const strengths = [...attributes.map(({ tint }) => tint), plum, brown, blue];
const grades = [red, amber, plum, blue, green, brown];

/** Contents of the boxes from 106121 on: four sizes of each resource, then one box for each feast. */
const resources: ObjectKind[] = ['coin', 'grain', 'helmet', 'ingot'];
const feasts: ObjectKind[] = ['flower', 'lantern', 'tea', 'pill', 'silk', 'pearl', 'gourd', 'letter'];
const firstBox = 106121;
const boxes = new Map<number, Look>([
  ...Array.from({ length: 16 }, (_, i): [number, Look] => [
    firstBox + i,
    [pick(resources, i >> 2), pick([green, blue, plum, red], i)],
  ]),
  ...feasts.map((kind, i): [number, Look] => [106137 + i, [kind, pick(tints, i)]]),
  ...Array.from({ length: 8 }, (_, i): [number, Look] => [
    106145 + i,
    [i < 6 ? 'hat' : 'seal', pick(tints, i)],
  ]),
]);

const rows = table('cfg_item', { icon: int, use_type: int, hero_id: int });
const chest = 6;
const heroCard = 10;

function lookOf(icon: number): Look {
  const look = known[icon];
  if (look) return look;
  const digit = digits(icon);
  const color = pick(tints, digit(1));
  const place = (icon % 1000) - 1;
  const group = Math.floor(icon / 1000);
  // 101xxx: five medicines of each strength. 102xxx: three gifts for each step of promotion.
  if (group === 101) return [pick(medicines, place), pick(strengths, Math.floor(place / 5))];
  if (group === 102) return [pick(honours, place), pick(grades, Math.floor(place / 3))];
  const use = rows.get(icon)?.use_type;
  if (use === chest) return ['chest', color];
  if (use === heroCard) return ['card', color];
  return [pick(others, digit(0)), color];
}

/** Small decorations that distinguish items of the same kind and color. */
const charms = [
  '',
  path(
    'M78 6L82 17L93 21L82 25L78 36L74 25L63 21L74 17Z',
    gold.light,
    `stroke="${gold.dark}" stroke-width="2"`,
  ),
  flower(18, 20, 13, '#F2B6A8', '#B5332E') + flower(34, 11, 8, '#F9D5CA', '#B5332E'),
  path(
    'M6 78Q8 56 28 54Q30 74 6 78ZM8 80Q22 68 38 78Q26 92 8 80Z',
    '#6E9A68',
    'stroke="#3F6B46" stroke-width="2"',
  ),
  path('M76 5A15 15 0 1 0 92 27A13 13 0 0 1 76 5Z', '#FBF1D2', `stroke="${gold.dark}" stroke-width="2"`),
  line('M8 30Q4 18 16 16Q20 4 32 10Q42 6 42 18', '#FFFFFF', 6) +
    line('M8 30Q4 18 16 16Q20 4 32 10Q42 6 42 18', '#5B9CC9', 2.4),
];

/** Returns the number of earlier items with the same kind and color. */
function twinsOf(icon: number): number {
  const [kind, color] = lookOf(icon);
  const same = (other: Look) => other[0] === kind && other[1] === color;
  return rows.all.filter(
    (row) => row.icon < icon && !boxes.has(row.icon) && !row.hero_id && same(lookOf(row.icon)),
  ).length;
}

/** The invited hero, on an invitation. */
const portrait = (id: number): string =>
  group(
    'rotate(-6 48 48)',
    rect(20, 8, 60, 82, '#57463A', 'rx="6"') +
      rect(18, 6, 60, 82, gold.base, 'rx="6"') +
      rect(22, 10, 52, 74, '#F6E9CB', 'rx="3"') +
      group('translate(18.4 10) scale(.296)', bust(hero(id)).svg),
  );

/** Icons of broken items: an amber chip and a torn scroll. */
const fragments = new Set([106042, 106069]);

/** The left part of an object, with a pale fracture edge. */
function fragmentOf(thing: string): string {
  const part = (id: string, by: number, svg: string) =>
    `<clipPath id="${id}"><path d="M0 0H${66 + by}L${52 + by} 30L${60 + by} 46L${42 + by} 68L${46 + by} 96H0Z"/></clipPath><g clip-path="url(#${id})">${svg}</g>`;
  return part('edge', 5, silhouette(thing, cream)) + part('piece', 0, thing);
}

const isTitle = (icon: number): boolean => Math.floor(icon / 1000) === 103;

const troops = 2;

/** Resources come in pouches and chests, soldiers as a group. */
function bundle(icon: number, [kind, color]: Look): string {
  const thing = draw(kind, pick(tints, tints.indexOf(color) + 3));
  const [resource, size] = [(icon - firstBox) >> 2, (icon - firstBox) % 4];
  if (resource === troops) return asTroop(draw(kind, color), size);
  return resource < resources.length && size === 0 ? inPouch(thing, color) : inChest(thing, color);
}

function item(icon: number): Picture {
  if (isTitle(icon)) return { width: 96, height: 96, svg: emblem(icon) };
  const box = boxes.get(icon);
  const guest = rows.get(icon)?.hero_id;
  const svg = box
    ? bundle(icon, box)
    : guest
      ? portrait(guest)
      : fragments.has(icon)
        ? fragmentOf(draw(...lookOf(icon)))
        : draw(...lookOf(icon)) + pick(charms, twinsOf(icon));
  return { width: 96, height: 96, svg };
}

export const items: Family = {
  name: 'items',
  paths:
    /^image\/vamdo\/(?:items\/(?:AutoAtlas(?:\.plist)?\/)?|hero\/hero_2\.plist\/(?=\d)|activity\/activity_heroicon\.plist\/)([^/]+)$/,
  draw: (match) => item(numberOf(match[1]!)),
  samples: [
    ...Object.keys(known),
    ...Array.from({ length: 20 }, (_, i) => 101001 + i),
    ...Array.from({ length: 18 }, (_, i) => 102001 + i),
    ...Array.from({ length: 40 }, (_, i) => 103001 + i),
    ...Array.from({ length: 40 }, (_, i) => 106041 + i),
  ].map((id) => `image/vamdo/items/${id}`),
};
