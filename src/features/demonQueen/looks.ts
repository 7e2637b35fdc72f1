import { imgFilePath } from '../../game/paths';
import type { Monster } from './DemonQueenProxy';
import type { MonsterKind } from './tables';

export const pictureOf = ({ icon }: MonsterKind): string => imgFilePath(`vamdo/demonqueen/${icon}`);

/** Returns the large picture of a chest. */
export const chestPath = ({ icon }: MonsterKind, isOpen = false): string =>
  `scene/demonQueen/chest${icon}${isOpen ? '-open' : ''}`;

/** Returns a monster's remaining health in percent. */
export const shareOf = ({ hp, kind }: Pick<Monster, 'hp' | 'kind'>): number =>
  Math.round((hp / kind.hp) * 10_000) / 100;

/** Returns what the player has gained with the last hit; without one, the table's values for the monster. */
export const gainsOf = ({ gain, kind }: Pick<Monster, 'gain' | 'kind'>): [score: number, points: number] =>
  gain ? [gain, gain] : [kind.accumulate_score, kind.accumulate_integral];
