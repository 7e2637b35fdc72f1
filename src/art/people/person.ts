import { digits, pick } from '../kit';

export type Skin = readonly [base: string, shade: string];
export type Hair = readonly [base: string, light: string];
export type Cloth = readonly [base: string, shade: string, trim: string];

export const robes: Cloth[] = [
  ['#A9352C', '#7A211D', '#E3B65A'],
  ['#35587C', '#233D59', '#E9DDC2'],
  ['#3E826D', '#285B4C', '#E3B65A'],
  ['#74476F', '#50304E', '#E6C9A0'],
  ['#C48C38', '#916325', '#5A2418'],
  ['#443C38', '#2B2523', '#C4473A'],
  ['#6F7746', '#4F5632', '#E6D6A8'],
  ['#8C5A3C', '#653E28', '#E3B65A'],
  ['#5F8FA3', '#42697B', '#F4E8CF'],
  ['#E8DCC2', '#C7B593', '#8A2A24'],
];

/** Clothes of commoners. */
const homespun: Cloth[] = [
  ['#8C5A3C', '#653E28', '#D9C29A'],
  ['#6F7746', '#4F5632', '#E6D6A8'],
  ['#5F7F8F', '#42616F', '#E8DCC2'],
  ['#7C7468', '#58524A', '#D9CDB4'],
  ['#B59A6E', '#8F764C', '#6B4A33'],
  ['#5A4A42', '#3C302B', '#C9B48C'],
  ['#A8674A', '#7E4933', '#F0DEBB'],
];

export const gowns: Cloth[] = [
  ['#D8766F', '#AF514F', '#F6DC94'],
  ['#5FA08C', '#3F7868', '#F6E3B4'],
  ['#8FB4CC', '#628CA8', '#FFF3E4'],
  ['#9C6C9E', '#734A78', '#F6DC94'],
  ['#EBC06A', '#C7933C', '#B5443A'],
  ['#B5332E', '#84211F', '#F6DC94'],
  ['#F0E3D0', '#D2BC9F', '#C9625C'],
  ['#7F9A5B', '#5C7540', '#F9EBC4'],
  ['#E6A08E', '#C4776A', '#FFF3E4'],
  ['#3F6390', '#2B4669', '#F0D08A'],
];

const fair: Skin = ['#F8E2CC', '#E6BB9C'];
const light: Skin = ['#F5D8BB', '#DFB08C'];
const warm: Skin = ['#EDC6A1', '#CF9C76'];
const tanned: Skin = ['#DFAF86', '#BC875F'];

const dark: Hair[] = [
  ['#2A2022', '#57454A'],
  ['#35261F', '#66493A'],
  ['#221C26', '#4C4658'],
  ['#4A2E22', '#7D5640'],
  ['#2A2022', '#57454A'],
];
const grey: Hair[] = [
  ['#8E8880', '#BDB7AC'],
  ['#E4DDD0', '#FFFFFF'],
];

export type Mood = 'calm' | 'smile' | 'stern';
export type Role = 'scholar' | 'official' | 'general' | 'sovereign' | 'commoner';
export type Age = 'young' | 'mature' | 'old';

export type Hat =
  | 'gauze'
  | 'topknot'
  | 'helmet'
  | 'scarf'
  | 'band'
  | 'fur'
  | 'tall'
  | 'beads'
  | 'straw'
  | 'wrap'
  | 'bald'
  | 'horned'
  | 'square'
  | 'hood';

export type Style =
  'high' | 'loops' | 'side' | 'maid' | 'phoenix' | 'long' | 'crown' | 'plain' | 'braid' | 'veil';
export type Beard = 'none' | 'moustache' | 'tuft' | 'long' | 'full' | 'stubble' | 'goatee';

interface Common {
  id: number;
  age: Age;
  mood: Mood;
  /** Direction of the face: -1 left, 0 front, 1 right. */
  turn: number;
  skin: Skin;
  hair: Hair;
  cloth: Cloth;
  /** Second color, for under-robes, sashes and scarves. */
  accent: Cloth;
  role: Role;
  /** Hidden in joined sleeves, or free to hold something. */
  hands: 'joined' | 'free';
}
export interface Man extends Common {
  sex: 'man';
  hat: Hat;
  beard: Beard;
  mark: 'none' | 'scar' | 'patch';
  /** Replaces the ware that a commoner gets by his id. */
  holds?: 'cabbage' | undefined;
}
export type Tool =
  'fan' | 'blossom' | 'book' | 'flute' | 'lotus' | 'spear' | 'sword' | 'parasol' | 'cup' | 'brush';

export interface Woman extends Common {
  sex: 'woman';
  style: Style;
  /** Replaces the object that a woman gets by her id. */
  holds?: Tool | undefined;
}
export type Person = Man | Woman;

/** Fixed properties of a person. All others follow from the id. */
export type ManHints = Partial<Omit<Man, 'id' | 'sex'>>;
export type WomanHints = Partial<Omit<Woman, 'id' | 'sex'>>;

const hats: Record<Role, Hat[]> = {
  scholar: ['topknot', 'scarf', 'square', 'band', 'topknot', 'hood', 'scarf', 'square'],
  official: ['gauze', 'tall', 'gauze'],
  general: ['helmet', 'band', 'fur', 'helmet', 'topknot'],
  sovereign: ['beads'],
  commoner: ['wrap', 'straw', 'scarf', 'bald', 'wrap', 'topknot'],
};

const moods: Mood[] = ['calm', 'smile', 'stern', 'smile', 'calm'];

// Colors are chosen in fixed steps instead of by hash, so that ids next to each other or ten apart differ.
const clothFor = (list: readonly Cloth[], id: number): Cloth => pick(list, 3 * (id + Math.floor(id / 10)));
const accentFor = (list: readonly Cloth[], id: number): Cloth => pick(list, id * 7 + Math.floor(id / 10) + 3);

export function man(id: number, hints: ManHints = {}): Man {
  const d = digits(id);
  const role =
    hints.role ?? pick<Role>(['scholar', 'general', 'official', 'scholar', 'general'], id * 2 + d(0));
  const age = hints.age ?? pick<Age>(['young', 'mature', 'young', 'old', 'young', 'mature'], id + d(3));
  const skins = role === 'general' || role === 'commoner' ? [light, warm, tanned] : [light, warm, fair];
  const beards: Record<Age, Beard[]> = {
    young: role === 'general' ? ['none', 'moustache', 'stubble', 'none'] : ['none'],
    mature: ['moustache', 'tuft', 'goatee', 'full', 'long', 'tuft'],
    old: ['long', 'full', 'tuft', 'long', 'goatee'],
  };
  const hat = hints.hat ?? pick(hats[role], 3 + id + Math.floor(id / 10) * 7 + d(5));
  const beard = hints.beard ?? pick(beards[age], d(8) + id);
  return {
    id,
    sex: 'man',
    role,
    age,
    mood: hints.mood ?? pick(role === 'general' ? ['stern', 'calm', 'smile'] : moods, d(7) + id),
    turn: hints.turn ?? pick([-1, 0, 1], id + d(2)),
    skin: hints.skin ?? pick(skins, d(2)),
    hair: hints.hair ?? (age === 'old' ? pick(grey, d(4)) : pick(dark, d(4))),
    cloth: hints.cloth ?? clothFor(role === 'commoner' ? homespun : robes, id),
    accent: hints.accent ?? accentFor(robes, id),
    hands: hints.hands ?? (d(5) % 3 ? 'free' : 'joined'),
    hat,
    // With loose hair and no beard, a man would look like a woman.
    beard: hat === 'band' && beard === 'none' && !hints.beard ? 'moustache' : beard,
    mark: hints.mark ?? 'none',
    holds: hints.holds,
  };
}

export function woman(id: number, hints: WomanHints = {}): Woman {
  const d = digits(id);
  const styles: Style[] = ['high', 'loops', 'braid', 'side', 'long', 'veil', 'crown', 'maid', 'plain'];
  const age = hints.age ?? 'young';
  return {
    id,
    sex: 'woman',
    role: hints.role ?? 'scholar',
    age,
    mood: hints.mood ?? pick<Mood>(['smile', 'calm', 'smile', 'stern', 'calm'], id * 2 + d(7)),
    turn: hints.turn ?? pick([-1, 1, 0, 1, -1], id + d(2)),
    skin: hints.skin ?? pick([fair, light, fair, light, warm], d(2)),
    hair: hints.hair ?? (age === 'old' ? pick(grey, d(4)) : pick(dark, d(4))),
    cloth: hints.cloth ?? clothFor(gowns, id),
    accent: hints.accent ?? accentFor(gowns, id),
    hands: hints.hands ?? (hints.holds || d(5) % 4 ? 'free' : 'joined'),
    holds: hints.holds,
    style: hints.style ?? pick(styles, id * 2 + Math.floor(id / 9) * 4),
  };
}

/** Bangs leave no room for a painted mark on the forehead. */
export const hasBangs = ({ id, style }: Woman): boolean =>
  (style === 'loops' || style === 'long' || style === 'maid') && digits(id)(3) % 2 === 1;
