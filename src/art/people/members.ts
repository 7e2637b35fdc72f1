import { group, pick } from '../kit';
import type { Picture } from '../picture';
import { chestOf, clothesOf, headOf } from './figure';
import { type Cloth, type Hat, man, type Person, type Style, woman } from './person';

// A player's figure consists of two pictures, the clothes over the head. They fit if the head's anchor is
// (0.61, -0.82) and that of the clothes (0.496, 0.67). For the small bust: (0.61, 0) and (0.5, 0.7).

const hats: Hat[] = [
  'topknot',
  'gauze',
  'band',
  'tall',
  'scarf',
  'helmet',
  'square',
  'hood',
  'fur',
  'topknot',
];
const styles: Style[] = ['high', 'side', 'crown', 'loops', 'plain', 'long', 'maid', 'braid', 'veil', 'crown'];

/**
 * The face "head1-06" or "1006". Series 1 are men, 2 women, 3 sovereigns, of which the first five are men.
 */
export function member(series: number, number: number): Person {
  const id = series * 1000 + number;
  if (series === 3)
    return number <= 5
      ? man(id, { role: 'sovereign', age: pick(['mature', 'young', 'old', 'young', 'mature'], number) })
      : woman(id, { role: 'sovereign', style: 'phoenix', mood: pick(['calm', 'smile', 'stern'], number) });
  if (series === 2) return woman(id, { style: pick(styles, number - 1) });
  const him = man(id, { role: 'scholar', hat: pick(hats, number - 1), age: number % 4 ? 'young' : 'mature' });
  // New players choose among these men, so none is stern.
  return { ...him, mood: him.mood === 'stern' ? 'calm' : him.mood };
}

const window = (x: number, y: number, width: number, height: number, svg: string): Picture => ({
  width,
  height,
  svg: group(`translate(${155 - x} ${8 - y}) scale(1.25)`, svg),
});

/** Clip path for hair and veils over the clothes: they end in a curve on each side of the neck. */
const falling =
  'M-20 -20H220V150Q172 188 144 183Q124 179 115 158C111 184 89 184 85 158Q76 179 56 183Q28 188 -20 150Z';

export const memberHead = (person: Person): Picture =>
  window(
    125,
    9,
    250,
    230,
    `<clipPath id="falling"><path d="${falling}"/></clipPath><g clip-path="url(#falling)">${headOf(person)}</g>`,
  );

const ranks: Cloth[] = [
  ['#6F7746', '#4F5632', '#E6D6A8'],
  ['#5F8FA3', '#42697B', '#F4E8CF'],
  ['#3E826D', '#285B4C', '#E3B65A'],
  ['#35587C', '#233D59', '#E3B65A'],
  ['#A9352C', '#7A211D', '#E3B65A'],
  ['#74476F', '#50304E', '#E3B65A'],
];

/**
 * A man in the court clothes of a rank, 1 to 18. For titles, `rank` is the title's id, which selects a
 * sovereign's robe.
 */
const courtier = (rank: number) => {
  const role = rank <= 3 ? 'scholar' : rank <= 12 ? 'official' : 'sovereign';
  const cloth = pick(ranks, rank <= 3 ? rank - 1 : Math.floor((rank - 4) / 1.5));
  return man(rank, { role, cloth, hands: 'joined' });
};

export const memberBody = (rank: number): Picture => window(0, 195, 560, 705, clothesOf(courtier(rank)));

export const memberSmallBody = (rank: number): Picture => window(130, 195, 300, 147, chestOf(courtier(rank)));
