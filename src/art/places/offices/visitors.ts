import { ellipse, group, pick } from '../../kit';
import { passerBy } from '../../people/cast';
import { childFigure } from '../../people/children';
import { type ManHints, man, type Person, type WomanHints, woman } from '../../people/person';
import type { Family, Picture } from '../../picture';
import { standing } from '../crowd';
import { isWare, ware } from './wares';

const men: Record<string, ManHints> = {
  farmer: { role: 'commoner', age: 'mature', hat: 'straw' },
  oldFarmer: { role: 'commoner', age: 'old', hat: 'straw', hands: 'free' },
  lad: { role: 'commoner', age: 'young', hat: 'topknot' },
  worker: { role: 'commoner', age: 'mature', hat: 'scarf' },
  porter: { role: 'commoner', age: 'young', hat: 'wrap' },
  cook: { role: 'commoner', age: 'mature', hat: 'bald', mood: 'smile' },
  elder: { role: 'commoner', age: 'old', hat: 'wrap' },
  merchant: { role: 'scholar', age: 'mature', hat: 'square' },
  healer: { role: 'scholar', age: 'old', hat: 'scarf' },
  teacher: { role: 'scholar', age: 'old', hat: 'hood' },
  scholar: { role: 'scholar', age: 'young', hat: 'topknot', mood: 'smile' },
  clerk: { role: 'official', age: 'young', hat: 'gauze' },
  recruit: { role: 'general', age: 'young', hat: 'topknot' },
  guard: { role: 'general', age: 'mature', hat: 'helmet' },
  veteran: { role: 'general', age: 'old', hat: 'band' },
  general: { role: 'general', age: 'old', hat: 'helmet' },
  bandit: { role: 'general', age: 'mature', hat: 'fur', mark: 'scar' },
};
const women: Record<string, WomanHints> = {
  wife: { role: 'commoner', style: 'maid' },
  mother: { role: 'commoner', style: 'plain' },
  lass: { role: 'commoner', style: 'braid', mood: 'smile' },
  grandma: { role: 'commoner', age: 'old', style: 'plain' },
  mistress: { style: 'high' },
  singer: { style: 'loops', mood: 'smile', hands: 'free' },
};

/** Height at which the petitioners stand. */
const front = 642;
const places = [[286], [232, 492], [178, 364, 548]];

function grownUp(name: string, id: number, turn: number): Person {
  if (name === 'steward') return { ...passerBy(6), turn };
  return name in women ? woman(id, { turn, ...women[name] }) : man(id, { turn, ...men[name] });
}

/** Sex of child petitioners. Both twins look the same. */
const children: Record<string, 'boy' | 'girl'> = { boy: 'boy', girl: 'girl', twin: 'boy' };

function figure(name: string, id: number, x: number): string {
  const child = children[name];
  if (!child) return standing(grownUp(name, id, Math.sign(364 - x)), x, front, 0.59);
  return (
    ellipse(x + 4, front, 56, 9, '#2A0F0A', 'opacity=".32"') +
    group(`translate(${x - 110} ${front - 304}) scale(.55)`, childFigure(id, child).svg)
  );
}

export const isKnown = (name: string): boolean =>
  name === 'steward' || name in men || name in women || name in children || isWare(name);

/** x of the objects, by number of people. */
const room = [
  [474, 580],
  [364, 140, 590],
  [272, 456],
];

/**
 * The petitioners and their objects, such as `9/farmer wife goose`. The number is the petition's id, which
 * determines how they look.
 */
function visitors(petition: number, names: string[]): Picture {
  const people = names.filter((name) => !isWare(name));
  const which = people.length - 1;
  const idOf = (name: string, i: number) => petition * 3 + (name === 'twin' ? 0 : i);
  return {
    width: 720,
    height: 724,
    svg:
      people.map((name, i) => figure(name, idOf(name, i), pick(pick(places, which), i))).join('') +
      names
        .filter(isWare)
        .map((name, i) => ware(name, pick(pick(room, which), i), front + 8))
        .join(''),
  };
}

export const families: Family[] = [
  {
    name: 'visitors',
    paths: /^visitors\/(\d+)\/([\w ]+)$/,
    draw: ([, petition, names = '']) => visitors(Number(petition), names.split(' ')),
    samples: ['9/farmer wife goose', '13/girl cat scroll', '37/twin twin'].map((who) => `visitors/${who}`),
  },
];
