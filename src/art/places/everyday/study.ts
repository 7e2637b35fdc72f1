import { rect } from '../../kit';
import { chestOf, headOf } from '../../people/figure';
import { man, robes } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw, tint } from '../../things/objects';
import { books } from '../bits';
import { at, glow } from '../nature';

/** The master behind the upper edge of the sheet. */
function master(): Picture {
  const person = man(31, {
    role: 'scholar',
    hat: 'hood',
    age: 'old',
    beard: 'long',
    mood: 'smile',
    turn: 0,
    cloth: robes[2]!,
    hands: 'joined',
  });
  return {
    width: 672,
    height: 330,
    svg:
      glow(336, 190, 330, 190, '#FFE3A0', 0.8) +
      at(336 - 122, 40, 1.22, headOf(person) + chestOf(person)) +
      books(92, 326, 6, 1, 148) +
      books(580, 326, 3, 4, 150) +
      at(536, 170, 1, draw('tea', tint(2))),
  };
}

/** Books and tea on both sides of the reader. */
const piles = (): Picture => ({
  width: 672,
  height: 300,
  svg:
    glow(336, 160, 330, 160, '#FFE3A0', 0.8) +
    books(96, 296, 7, 1, 148) +
    books(196, 296, 2, 6, 120) +
    books(576, 296, 4, 4, 150) +
    at(524, 116, 1, draw('tea', tint(2))),
});

/** A green stamp frame for text. */
const stamp = (): Picture => ({
  width: 128,
  height: 62,
  svg:
    rect(3, 3, 122, 56, '#529C82', 'rx="8" opacity=".12"') +
    rect(3, 3, 122, 56, 'none', 'rx="8" stroke="#2F7A60" stroke-width="4.5" opacity=".85"') +
    rect(9, 9, 110, 44, 'none', 'rx="4" stroke="#2F7A60" stroke-width="1.6" opacity=".6"'),
});

export const families: Family[] = [familyOf('study', 'study/', { master, piles, stamp })];
