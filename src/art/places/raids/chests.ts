import { both, circle, gold, group, line, path, rect } from '../../kit';
import { mask } from '../../people/opera';
import { type Family, familyOf, type Picture } from '../../picture';
import { type Tint, tint } from '../../things/objects';
import { glow, wash } from '../nature';

const size = 420;
const middle = size / 2;
/** Bronze, silver and gold. */
const woods = [tint(5), tint(1), tint(4)];

const stud = (x: number, y: number) =>
  circle(x, y + 2, 7, gold.dark) + circle(x, y, 7, gold.light) + circle(x - 2, y - 2, 2.5, '#FFFBEA');

const band = (x: number, top: number, height: number) =>
  rect(x, top, 34, height, gold.base) +
  rect(x, top, 6, height, gold.light, 'opacity=".8"') +
  rect(x + 27, top, 7, height, gold.dark, 'opacity=".55"');

/** The lower half of a chest. */
const box = ([main, deep]: Tint): string =>
  path('M40 384H380L396 398H24Z', '#1E120E', 'opacity=".35"') +
  wash('M34 206H386L376 374Q374 388 358 388H62Q46 388 44 374Z', main, deep) +
  line('M44 262H376M48 320H372', deep, 5, 'opacity=".6"') +
  both(band(84, 206, 182) + stud(101, 244) + stud(101, 362), middle) +
  rect(26, 198, 368, 26, gold.base, 'rx="6"') +
  line('M36 205H384', gold.light, 4) +
  line('M36 220H384', gold.dark, 3);

const lock =
  circle(middle, 232, 52, gold.dark) +
  circle(middle, 228, 50, gold.base) +
  circle(middle, 228, 42, '#FBE7A8') +
  group(`translate(${middle} 228) scale(.72) translate(-100 -99)`, mask);

const closed = (wood: Tint): string =>
  wash('M30 206V150Q34 70 112 62H308Q386 70 390 150V206Z', wood[0], wood[1]) +
  line('M52 148Q58 90 116 84H250', '#FFF3D6', 6, 'opacity=".35"') +
  line('M34 138H386', wood[1], 5, 'opacity=".6"') +
  both(band(84, 63, 143) + stud(101, 96), middle) +
  line('M30 202V150Q34 70 112 62H308Q386 70 390 150V202', gold.base, 8) +
  box(wood) +
  lock;

const open = (wood: Tint): string =>
  wash('M52 206L34 62Q36 26 82 22H338Q384 26 386 62L368 206Z', wood[1], '#2A1712') +
  line('M52 206L34 62Q36 26 82 22H338Q384 26 386 62L368 206', gold.base, 8) +
  both(line('M104 30L112 200', gold.dark, 14), middle) +
  glow(middle, 190, 180, 120, '#FFE9A8', 1) +
  box(wood);

const drawn = (svg: string) => (): Picture => ({ width: size, height: size, svg });

/** The ticket chests of the Midnight Opera. */
export const families: Family[] = [
  familyOf(
    'ticket chests',
    'scene/demonQueen/',
    Object.fromEntries(
      woods.flatMap((wood, index) => [
        [`chest${index + 1}`, drawn(closed(wood))],
        [`chest${index + 1}-open`, drawn(open(wood))],
      ]),
    ),
  ),
];
