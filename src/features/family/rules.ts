import type { RefillRule } from '../../core/refill';
import { getStringLenth } from '../../core/texts';
import { checkWord } from '../../core/words';
import type { Attributes } from '../../game/attributes';
import { type ItemInfo, itemInfo } from '../../game/items';
import { ModuleID, moduleSettings } from '../../game/modules';
import { vipLimits } from '../../game/vip';
import { childNames, identities, levelExp, seats } from './tables';

export const Sex = { Boy: 0, Girl: 1 } as const;

export const lastBabyLevel = 4;
/** Item that restores a child's power. */
export const powerBottle = 106017;
export const firstSeats = 2;

/** Error codes for proposals. */
export const marriageCodes = { tooLate: 3600, noMatch: 3601, proposalOver: 3602, collected: 3603 } as const;

export const ChildAdultMarriageStatus = {
  Single: 0,
  Propose: 1,
  Expire: 2,
  Rejected: 3,
  Married: 4,
} as const;
export type MarriageStatus = (typeof ChildAdultMarriageStatus)[keyof typeof ChildAdultMarriageStatus];

/** Where a partner was found. */
export const MarriagePartnerType = { Personal: 0, World: 1, Chat: 2 } as const;
export type MarriagePartnerType = (typeof MarriagePartnerType)[keyof typeof MarriagePartnerType];

export const childSettings = {
  get powerPeriod(): number {
    return moduleSettings(ModuleID.Child).data1;
  },
  /** Number of seats that unlocks the buttons for all children. */
  get seatsForAll(): number {
    return moduleSettings(ModuleID.Child).data2;
  },
  get renamePrice(): ItemInfo {
    return itemInfo('emoney', moduleSettings(ModuleID.Child).data3);
  },
  get expPerFoster(): number {
    return moduleSettings(ModuleID.Child).data5;
  },
};

export const marriageSettings = {
  /** In ms. Time until a proposal expires. */
  get proposalTimeout(): number {
    return moduleSettings(ModuleID.Marriage).data1;
  },
  /** In ms. Time until a list of candidates expires. */
  get listPeriod(): number {
    return moduleSettings(ModuleID.Marriage).data2;
  },
  get listPrice(): ItemInfo {
    return itemInfo('emoney', moduleSettings(ModuleID.Marriage).data3);
  },
  /** Refund of the gems paid for a proposal, in ten thousandths. */
  get refund(): number {
    return moduleSettings(ModuleID.Marriage).data4;
  },
};

/** How a child's power refills. */
export const powerRule = (vip: number): RefillRule => ({
  cap: vipLimits.childPower(vip),
  period: childSettings.powerPeriod,
  keepsTime: true,
  restarts: true,
});

/** Returns the price of the next seat, or undefined if there are no more. */
export function seatPrice(owned: number): ItemInfo | undefined {
  const seat = seats.get(owned + 1);
  return seat && itemInfo('emoney', seat.emoney);
}

interface Level {
  lev: number;
  exp: number;
}

/** Adds experience. What exceeds the highest level is lost. */
export function addExperience({ lev, exp, max_lev }: Level & { max_lev: number }, gain: number): Level {
  let level = lev;
  let rest = exp + gain;
  for (let need = levelExp.get(level)?.exp; need && level < max_lev && rest >= need; ) {
    rest -= need;
    level++;
    need = levelExp.get(level)?.exp;
  }
  return { lev: level, exp: level < max_lev ? rest : 0 };
}

export function randomChildName(
  lan: string,
  sex: number,
  pick: (names: readonly string[]) => string,
): string {
  const names = childNames.with('lan', lan).filter((name) => name.sex === sex);
  return pick(names.map(({ first_name }) => first_name)) + pick(names.map(({ final_name }) => final_name));
}

/** Returns the phrase for what is wrong with a child's name, if anything. */
export function nameFault(name: string): string | undefined {
  if (!name) return 'createrole_4';
  if (name !== name.trim()) return 'child_65';
  if (getStringLenth(name) > moduleSettings(ModuleID.User).data2) return 'clan_10';
  return checkWord(name) ? 'clan_9' : undefined;
}

/** Returns the two ways to pay for a marriage: gems, or a gift. */
export function marriageCosts(identity: number): [ItemInfo, ItemInfo] {
  const { emoney = 0, item = 0, num = 0 } = identities.get(identity) ?? identities.get(1) ?? {};
  return [itemInfo('emoney', emoney), itemInfo(item, num)];
}

export interface Match {
  sex: number;
  identity: number;
}

/** Whether two children can marry. */
export const isMatch = (one: Match, other: Match): boolean =>
  one.sex !== other.sex && one.identity === other.identity;

export const totalOf = ({ force, intelligence, politics, charm }: Attributes): number =>
  force + intelligence + politics + charm;

export function sumOf(all: Iterable<Attributes>): Attributes {
  const sum = { force: 0, intelligence: 0, politics: 0, charm: 0 };
  for (const each of all) {
    sum.force += each.force;
    sum.intelligence += each.intelligence;
    sum.politics += each.politics;
    sum.charm += each.charm;
  }
  return sum;
}

export const noAttributes: Attributes = { force: 0, intelligence: 0, politics: 0, charm: 0 };
