import { bonuses } from './tables';

/** The reason for a series. */
export const FightType = { None: -1, Normal: 0, Revenge: 1, Arrest: 2 } as const;
export type FightType = (typeof FightType)[keyof typeof FightType];

export const BonusKind = { Attack: 0, Health: 1, Skill: 2 } as const;
export type BonusKind = (typeof BonusKind)[keyof typeof BonusKind];

export const pointsPerVictory = 2;

/** Returns the points that the enemy loses per beaten hero. */
export const lossPerHero = (type: number): number => (type === FightType.Arrest ? 2 : 1);

/** Returns how many series a day can be paid with tokens. */
export const tokenFights = (eligibleHeroes: number): number => Math.max(1, Math.floor(eligibleHeroes / 5));

/** Bonuses are cheaper and smaller after the first victory. */
export const bonusRow = (victories: number, grade: number) =>
  bonuses.with('type', victories > 0 ? 2 : 1).find(({ lv_type }) => lv_type === grade);

/** Returns the health that a bonus restores. */
export const restoredHealth = (fullHealth: number, tenThousandths: number): number =>
  Math.floor((fullHealth * tenThousandths) / 10_000);

/** The last striker wins, so the first one does after an odd number of hits. */
export const firstWins = (hits: number): boolean => hits % 2 === 1;

export const refusals = { busy: 3970, noHero: 3971, nobodyThere: 3972, usedToday: 3973 } as const;
