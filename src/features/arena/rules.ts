import { bonuses } from './tables';

/** How a series came about. */
export const FightType = { None: -1, Normal: 0, Revenge: 1, Arrest: 2 } as const;
export type FightType = (typeof FightType)[keyof typeof FightType];

/** What a bonus strengthens. */
export const BonusKind = { Attack: 0, Health: 1, Skill: 2 } as const;
export type BonusKind = (typeof BonusKind)[keyof typeof BonusKind];

export const pointsPerVictory = 2;

/** What somebody loses for each of his heroes who was beaten. */
export const lossPerHero = (type: number): number => (type === FightType.Arrest ? 2 : 1);

/** How many fights a day can be had for tokens. */
export const tokenFights = (eligibleHeroes: number): number => Math.max(1, Math.floor(eligibleHeroes / 5));

/** The row of a bonus: after the first victory it is cheaper, and smaller. */
export const bonusRow = (victories: number, grade: number) =>
  bonuses.with('type', victories > 0 ? 2 : 1).find(({ lv_type }) => lv_type === grade);

/** The health that so many ten thousandths give back. */
export const healed = (fullHealth: number, tenThousandths: number): number =>
  Math.floor((fullHealth * tenThousandths) / 10_000);

/** Whether the side that strikes first has won: who strikes last is the winner. */
export const firstWins = (hits: number): boolean => hits % 2 === 1;

/** Codes with which the yamen refuses. */
export const refusals = { busy: 3970, noHero: 3971, nobodyThere: 3972, usedToday: 3973 } as const;
