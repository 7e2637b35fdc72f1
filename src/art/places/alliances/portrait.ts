import { ellipse, gold, line } from '../../kit';
import { childBust } from '../../people/children';
import { gowns, man, type Person, robes, woman } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { goose } from '../animals';
import { guest } from '../crowd';
import { lantern } from '../masonry';
import { at, glow, mountains, pine, plant, wash } from '../nature';
import { banner } from './hall';

const width = 616;
const height = 214;
const smile = { mood: 'smile' } as const;

/** `scene/clan/portrait`: a group portrait of an alliance. */
function portrait(): Picture {
  const standing: Person[] = [
    man(12, { ...smile, role: 'general', hat: 'helmet', age: 'young' }),
    woman(14, { ...smile, cloth: gowns[3]! }),
    man(62, { ...smile, role: 'scholar', hat: 'topknot', age: 'young', cloth: robes[1]! }),
    man(24, { ...smile, role: 'general', hat: 'fur', beard: 'full', age: 'mature' }),
    woman(2, { ...smile, style: 'loops', cloth: gowns[7]! }),
    man(35, { ...smile, role: 'official', hat: 'gauze', cloth: robes[0]! }),
    woman(53, { ...smile, cloth: gowns[4]! }),
    man(85, { ...smile, role: 'commoner', hat: 'straw', age: 'mature' }),
  ];
  const sitting: Person[] = [
    woman(3, { ...smile, cloth: gowns[0]! }),
    man(13, { ...smile, role: 'scholar', age: 'old', beard: 'long', cloth: robes[4]! }),
    woman(66, { ...smile, style: 'phoenix', cloth: gowns[5]! }),
    man(31, { ...smile, role: 'official', hat: 'tall', cloth: robes[2]! }),
    woman(18, { ...smile, age: 'old', style: 'plain', cloth: gowns[6]! }),
  ];
  const row = (people: Person[], y: number, size: number, margin: number) =>
    people
      .map((person, i) => {
        const x = margin + (i * (width - 2 * margin)) / (people.length - 1);
        return at(x - 100 * size, y + (i % 2) * 7, size, guest(person, size, 420));
      })
      .join('');
  return {
    width,
    height,
    svg:
      '<defs><clipPath id="portrait"><rect width="616" height="214" rx="14"/></clipPath></defs><g clip-path="url(#portrait)">' +
      wash(`M0 0H${width}V${height}H0Z`, '#A8D3C8', '#FFF0C4') +
      glow(308, 90, 320, 140, '#FFF8DC', 0.95) +
      mountains(width, 190, 110, '#6FA398', 5, 0.8) +
      plant(pine, 40, 200, 1.6) +
      plant(pine, 584, 200, 1.5) +
      at(78, -16, 0.5, banner(0, 0, 1)) +
      at(538, -16, 0.5, banner(0, 0, 1)) +
      lantern(170, 22, 1.6, true) +
      lantern(446, 22, 1.6, true) +
      row(standing, 22, 0.56, 46) +
      row(sitting, 84, 0.66, 92) +
      at(212, 128, 0.5, childBust(3, 'boy').svg) +
      at(312, 130, 0.5, childBust(6, 'girl').svg) +
      ellipse(560, 214, 60, 8, '#6B4A30', 'opacity=".3"') +
      at(566, 212, 0.84, goose) +
      '</g>' +
      line(
        'M14 1.5H602Q614.500 1.500 614.500 14V200Q614.500 212.500 602 212.500H14Q1.500 212.500 1.500 200V14Q1.500 1.500 14 1.500',
        gold.base,
        3,
      ),
  };
}

export const families: Family[] = [familyOf('portrait of an alliance', 'scene/clan/', { portrait })];
