import { circle, ellipse, gold, line, path, rect } from '../../kit';
import { chestOf, headOf } from '../../people/figure';
import { gowns, man, type Person, robes, woman } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw, tint } from '../../things/objects';
import { books } from '../bits';
import { flag } from '../masonry';
import { at, glow } from '../nature';

const width = 672;
const height = 250;
const middle = width / 2;

/** A person behind the upper edge of a list. */
const caller = (person: Person, light: string, things: string): Picture => ({
  width,
  height,
  svg:
    glow(middle, 150, 320, 150, light, 0.8) +
    at(middle - 96, 14, 0.96, headOf(person) + chestOf(person)) +
    things,
});

const steam = (x: number, y: number) =>
  line(`M${x} ${y}q-9 -12 0 -24q9 -12 0 -24`, '#FFF8E6', 6, 'opacity=".75"');

const pot = (x: number, soup: string) =>
  at(
    x,
    height,
    1,
    ellipse(0, -74, 78, 17, gold.base) +
      ellipse(0, -75, 69, 12, soup) +
      path('M-78 -74Q-74 0 -40 0H40Q74 0 78 -74Q0 -44 -78 -74Z', '#B5733E') +
      path('M30 -59Q62 -64 78 -74Q74 0 40 0H12Q40 -20 30 -59Z', '#6E3E20', 'opacity=".5"') +
      circle(-26, -78, 8, '#E2553F') +
      circle(18, -74, 9, '#F6E3B4') +
      steam(-20, -96) +
      steam(22, -104),
  );

const drum = (x: number) =>
  at(
    x,
    height,
    1,
    path('M-66 -96Q-84 -40 -62 0H62Q84 -40 66 -96Z', '#B5332E') +
      path('M24 -96H66Q84 -40 62 0H20Q44 -40 24 -96Z', '#6B1713', 'opacity=".6"') +
      ellipse(0, -96, 67, 17, gold.dark) +
      ellipse(0, -98, 64, 14, '#F6EAD0') +
      line('M-58 -76h.1M-30 -70h.1M0 -68h.1M30 -70h.1M58 -76h.1', gold.light, 9) +
      line('M-34 -164L-8 -104M44 -170L14 -106', '#8C6242', 7) +
      circle(-8, -106, 9, '#E3B65A') +
      circle(14, -108, 9, '#E3B65A'),
  );

/** A holder with bamboo slips, for drawing lots. */
const slips = (x: number) =>
  at(
    x,
    height,
    1,
    [-26, -9, 9, 26]
      .map((dx, i) =>
        line(`M${dx * 0.6} -70L${dx} ${-132 - (i % 2) * 12}`, i % 2 ? '#D9B36C' : '#C4392E', 11),
      )
      .join('') +
      path('M-44 -92H44L36 0H-36Z', '#7A4A30') +
      path('M12 -92H44L36 0H10Z', '#4A2A1A', 'opacity=".6"') +
      rect(-44, -92, 88, 10, gold.base, 'rx="3"') +
      line('M-14 -58H14M-14 -42H14', gold.light, 4),
  );

export const families: Family[] = [
  familyOf('callers', 'caller/', {
    cook: () =>
      caller(
        woman(18, { age: 'old', style: 'plain', mood: 'smile', turn: 0, cloth: gowns[5]! }),
        '#FFD98A',
        pot(112, '#E28A4A') +
          at(476, 142, 1.1, draw('tea', tint(2))) +
          at(572, 138, 1.1, draw('gourd', tint(1))),
      ),
    clerk: () =>
      caller(
        man(35, {
          role: 'official',
          hat: 'gauze',
          age: 'mature',
          beard: 'goatee',
          mood: 'stern',
          turn: 0,
          cloth: robes[0]!,
        }),
        '#FFE3A0',
        slips(112) + books(572, height, 4, 3, 146),
      ),
    drummer: () =>
      caller(
        man(24, {
          role: 'general',
          hat: 'fur',
          beard: 'full',
          age: 'mature',
          mood: 'smile',
          turn: 0,
          cloth: robes[1]!,
        }),
        '#FFC98A',
        drum(112) + at(520, height, 2.6, flag(0, 0, '#3E826D')) + at(590, height, 2.2, flag(0, 0, '#C4392E')),
      ),
  }),
];
