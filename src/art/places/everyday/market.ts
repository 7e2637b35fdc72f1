import { both, gold, line, path, rect } from '../../kit';
import { passerBy } from '../../people/cast';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw, type ObjectKind, tint } from '../../things/objects';
import { standing } from '../crowd';
import { lantern } from '../masonry';
import { at, glow, wash } from '../nature';
import { tall } from '../outdoor';

const { width, height } = tall;
const middle = width / 2;
const counter = 372;

const ware = (kind: ObjectKind, color: number, x: number, foot: number, scale = 0.8): string =>
  at(x - 48 * scale, foot - 84 * scale, scale, draw(kind, tint(color)));

/** A shelf with goods, and its shadow on the wall. */
const board = (
  x: number,
  y: number,
  length: number,
  wares: readonly (readonly [ObjectKind, number])[],
): string =>
  rect(x, y + 8, length, 12, '#2A0F0A', 'opacity=".3"') +
  wares
    .map(([kind, color], i) => ware(kind, color, x + ((i + 0.5) * length) / wares.length, y, 0.7))
    .join('') +
  rect(x - 6, y, length + 12, 9, '#A8704A', 'rx="2"') +
  rect(x - 6, y, length + 12, 3, '#D9A06A', 'rx="1.5"');

/** The shop with its keeper. The wood below the counter is free for the goods on sale. */
function shop(): Picture {
  const planks = Array.from({ length: 8 }, (_, i) => `M${45 + i * 90} ${counter + 60}V${height}`).join('');
  const awning = Array.from({ length: 11 }, (_, i) => {
    const [color, deep] = i % 2 ? ['#F3E2BC', '#D9C08E'] : ['#C4392E', '#8F2A22'];
    const x = i * 66 - 3;
    return path(`M${x} 104h66v24q-33 26-66 0z`, color!) + path(`M${x + 44} 104h22v24q-10 9-22 12z`, deep!);
  });
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${counter}H0Z`, '#5A2A1E', '#C98448') +
      glow(middle, 270, 330, 210, '#FFD890', 0.95) +
      board(22, 216, 196, [
        ['silk', 0],
        ['tea', 2],
        ['gourd', 4],
      ]) +
      board(22, 306, 196, [
        ['jade', 2],
        ['scroll', 1],
        ['seal', 3],
      ]) +
      board(502, 216, 196, [
        ['pearl', 1],
        ['fan', 0],
        ['hairpin', 3],
      ]) +
      board(502, 306, 196, [
        ['chest', 4],
        ['book', 1],
        ['flower', 0],
      ]) +
      standing(passerBy(13), 322, 614, 0.56) +
      standing(passerBy(5), 432, 634, 0.54) +
      rect(0, 88, width, 26, '#3A100E') +
      line(`M0 114H${width}`, gold.base, 3) +
      awning.join('') +
      both(lantern(240, 184, 2.5, true), middle) +
      wash(`M0 ${counter}H${width}V${height}H0Z`, '#7E4A30', '#3A1C14') +
      line(planks, '#2A120C', 3, 'opacity=".45"') +
      rect(0, counter - 12, width, 20, '#B5744A') +
      rect(0, counter - 12, width, 5, '#E6B47C') +
      rect(0, counter + 8, width, 14, '#1E0A06', 'opacity=".35"') +
      ware('coin', 0, 266, counter - 4, 0.5) +
      ware('ingot', 0, 520, counter - 2, 0.66),
  };
}

export const families: Family[] = [familyOf('market', 'scene/', { shop })];
