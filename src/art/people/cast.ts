import { digits, pick } from '../kit';
import {
  gowns,
  type Hat,
  type Mood,
  man,
  type Person,
  type Role,
  robes,
  type WomanHints,
  woman,
} from './person';

export const hero = (id: number): Person => man(id);

/** Objects and clothes of beauties with a trade, by the last two digits of their id. */
const trades: Record<number, WomanHints> = {
  1: { holds: 'cup' },
  6: { holds: 'sword' },
  7: { holds: 'book' },
  10: { holds: 'brush' },
  14: { holds: 'blossom' },
  18: { holds: 'brush' },
  20: { holds: 'sword' },
  22: { holds: 'book' },
  24: { holds: 'spear', cloth: gowns[5]!, accent: gowns[9]! },
  25: { holds: 'flute' },
  26: { holds: 'sword' },
  30: { holds: 'parasol' },
  32: { holds: 'flute' },
};

export const beauty = (id: number): Person => woman(id, trades[id % 100]);

export function beautyInOtherGown(id: number): Person {
  const her = beauty(id);
  return { ...her, cloth: her.accent, accent: pick(gowns, id * 3 + 4), mood: 'smile' };
}

/** An enemy or prisoner. */
export function foe(id: number): Person {
  const role: Role = id % 4 === 3 ? 'official' : 'general';
  const hats: Hat[] = ['fur', 'helmet', 'horned', 'band', 'topknot'];
  return man(id + 40, {
    role,
    mood: id % 3 === 1 ? 'smile' : 'stern',
    age: pick(['mature', 'mature', 'young', 'old'], id + (id >> 2)),
    mark: pick(['none', 'scar', 'none', 'none', 'patch'], id + digits(id)(1)),
    hat: role === 'general' ? pick(hats, id) : pick(['gauze', 'tall', 'square'], id >> 2),
  });
}

/** A captain in raids. */
export const raider = (id: number): Person => foe(id * 4 + 400);

const greengrocer = 10;

/** A character met in town or in stories. */
export function passerBy(id: number): Person {
  if (id === greengrocer) {
    return man(id, {
      role: 'commoner',
      age: 'old',
      hat: 'straw',
      mood: 'smile',
      beard: 'tuft',
      cloth: robes[7]!,
      accent: robes[6]!,
      hands: 'free',
      holds: 'cabbage',
    });
  }
  if (id % 3 === 2)
    return woman(id + 300, {
      role: 'commoner',
      age: id % 2 ? 'old' : 'young',
      style: pick(['plain', 'maid', 'side'], id),
    });
  return man(id + 300, {
    role: pick(['commoner', 'commoner', 'scholar', 'commoner', 'official'], id),
    age: pick(['young', 'mature', 'old', 'young'], id),
  });
}

/** An adult child of a player. */
export function grownChild(sex: string, id: number): Person {
  const mood = pick<Mood>(['calm', 'smile'], id);
  if (sex === 'girl') return woman(id + 70, { mood });
  return man(id + 70, {
    age: 'young',
    role: pick(['scholar', 'general', 'official'], id),
    beard: 'none',
    mood,
  });
}
