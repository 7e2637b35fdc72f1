import { int, table } from '../../core/table';
import { digits, numberOf, pick } from '../kit';
import type { Family } from '../picture';
import { attributes, object } from './emblems';
import { type ObjectKind, type Tint, tints } from './objects';

const [red, blue, green, plum, amber, brown] = tints as readonly [Tint, Tint, Tint, Tint, Tint, Tint];
type Look = readonly [ObjectKind, Tint];

/** Things whose use everybody knows by their picture. */
const known: Record<number, Look> = {
  1: ['coin', amber],
  2: ['grain', brown],
  3: ['helmet', brown],
  4: ['laurel', green],
  5: ['ingot', amber],
  6: ['scroll', red],
  7: ['token', red],
  9: ['tea', red],
  10: ['chest', green],
  17: ['book', blue],
  19: ['lantern', red],
  105010: ['card', plum],
  106007: ['scroll', blue],
  106008: ['hairpin', red],
  106009: ['hairpin', plum],
  106010: ['card', green],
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
  106076: ['key', green],
  106077: ['key', blue],
  106078: ['key', red],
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
const grades = [red, amber, plum, blue, green, brown];

const rows = table('cfg_item', { icon: int, use_type: int });
const chest = 6;
const heroCard = 10;

function lookOf(icon: number): Look {
  const look = known[icon];
  if (look) return look;
  const digit = digits(icon);
  const color = pick(tints, digit(1));
  const place = (icon % 1000) - 1;
  const group = Math.floor(icon / 1000);
  // Five medicines for each attribute, then three gifts for each step of promotion.
  if (group === 101) return [pick(medicines, place), pick(attributes, Math.floor(place / 5)).tint];
  if (group === 102) return [pick(honours, place), pick(grades, Math.floor(place / 3))];
  if (group === 103) return ['laurel', color];
  const use = rows.get(icon)?.use_type;
  if (use === chest) return ['chest', color];
  if (use === heroCard) return ['card', color];
  return [pick(others, digit(0)), color];
}

export const items: Family = {
  name: 'items',
  paths:
    /^image\/vamdo\/(?:items\/(?:AutoAtlas(?:\.plist)?\/)?|hero\/hero_2\.plist\/(?=\d)|activity\/activity_heroicon\.plist\/)([^/]+)$/,
  draw: (match) => object(...lookOf(numberOf(match[1]!))),
  samples: [
    ...Object.keys(known),
    ...Array.from({ length: 20 }, (_, i) => 101001 + i),
    ...Array.from({ length: 18 }, (_, i) => 102001 + i),
    ...Array.from({ length: 40 }, (_, i) => 106041 + i),
  ].map((id) => `image/vamdo/items/${id}`),
};
