import { imgFilePath } from '../../game/paths';
import type { Monster } from './DemonQueenProxy';
import type { MonsterKind } from './tables';

export const pictureOf = ({ icon }: MonsterKind): string => imgFilePath(`vamdo/demonqueen/${icon}`);

/** A chest as it lies in the grass. */
export const chestPath = ({ icon }: MonsterKind, isOpen = false): string =>
  `scene/demonQueen/chest${icon}${isOpen ? '-open' : ''}`;

/** What is left of somebody, in percent. */
export const shareOf = ({ hp, kind }: Pick<Monster, 'hp' | 'kind'>): number =>
  Math.round((hp / kind.hp) * 10_000) / 100;

/** The score and the points for beating somebody: what the player's own blow has brought, or what everybody gets. */
export const gainsOf = ({ gain, kind }: Pick<Monster, 'gain' | 'kind'>): [score: number, points: number] =>
  gain ? [gain, gain] : [kind.accumulate_score, kind.accumulate_integral];
