import { group, path } from '../kit';
import type { Picture } from '../picture';
import { face } from './face';
import { dressWoman } from './gowns';
import { behindWoman, hairdo } from './hairdo';
import { behindMan, headgear } from './hats';
import type { Person } from './person';
import { dressMan } from './robes';

const headSize = (inside: string, { sex }: Person, turn = 0) =>
  group(`translate(-9 ${sex === 'woman' ? 4 : -1}) scale(1.09) rotate(${turn * 1.6} 100 134)`, inside);

const neck = ([, shade]: Person['skin']) => path('M86 120L84 160C88 186 112 186 116 160L114 120Z', shade);

const hairBehind = (person: Person) =>
  headSize(person.sex === 'man' ? behindMan(person) : behindWoman(person), person);

/** Women's necks are part of their gowns. */
const behind = (person: Person) => hairBehind(person) + (person.sex === 'man' ? neck(person.skin) : '');

const head = (person: Person) =>
  headSize(face(person) + (person.sex === 'man' ? headgear(person) : hairdo(person)), person, person.turn);

const dress = (person: Person) => (person.sex === 'man' ? dressMan(person) : dressWoman(person));

/** Hair and neck behind `clothes`, and the head in front. */
export const headOf = (person: Person, clothes = ''): string =>
  hairBehind(person) + neck(person.skin) + clothes + head(person);

export const chestOf = (person: Person): string => dress(person).chest + dress(person).arms;

export const clothesOf = (person: Person): string =>
  (dress(person).behind ?? '') + dress(person).lower + chestOf(person);

/** Head and shoulders, 200 x 250. The upper 200 x 200 can be used as a square portrait. */
export function bust(person: Person): Picture {
  const clothes = chestOf({ ...person, hands: 'joined' });
  return { width: 200, height: 250, svg: behind(person) + clothes + head(person) };
}

/** A full figure, 560 x 900. */
export function fullLength(person: Person): Picture {
  const clothes = dress(person);
  const inside =
    (clothes.behind ?? '') + behind(person) + clothes.lower + clothes.chest + clothes.arms + head(person);
  return { width: 560, height: 900, svg: group('translate(155 8) scale(1.25)', inside) };
}
