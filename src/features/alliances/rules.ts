import { phrase } from '../../core/phrases';
import { getStringLenth } from '../../core/texts';
import { checkWord } from '../../core/words';
import { itemInfo } from '../../game/items';
import type { Goods } from '../../game/shop';
import { allianceGoods, allianceLevels, allianceSettings, type Boss } from './tables';

/** The ranks of an alliance: the smaller the number, the higher. */
export const ClanMemberType = { Master: 0, Secondary: 1, Elite: 2, Normal: 3 } as const;
export type ClanMemberType = (typeof ClanMemberType)[keyof typeof ClanMemberType];

/** What the ranks are called. */
const rankNames = ['clan_4', 'clan_5', 'clan_6', 'clan_7'];
export const rankWord = (rank: number | string): string => phrase(rankNames[Number(rank)] ?? 'clan_7');

/** The sign of a rank; members have none. */
export const rankPicture = (rank: number): string => (rank < Normal ? `scene/clan/rank/${rank}` : '');

export const { Master, Secondary, Elite, Normal } = ClanMemberType;

/** How far down somebody may stand who does it. */
const rights = {
  /** Hand over, and dissolve. */
  lead: Master,
  /** Texts, name and applications. */
  manage: Secondary,
  /** Give ranks, and expel. */
  govern: Secondary,
  openByWealth: Secondary,
  openByGems: Elite,
} as const;

/** Whether a rank has a right; to govern, also over whom. Nobody governs his equals. */
export const may = (own: number, right: keyof typeof rights, over: number = Normal + 1): boolean =>
  own <= rights[right] && own < over;

/** Whether a rank may give another one, to somebody of a third. Nobody makes his equals, or a chief. */
export const mayAppoint = (own: number, target: number, rank: number): boolean =>
  may(own, 'govern', target) && own < rank && rank <= Normal;

export const memberLimit = (lv: number): number => allianceLevels.get(lv)?.limit_number ?? 0;

/** How many can hold a rank. */
export function placesFor(rank: number, lv: number): number {
  const { secondary_num = 0, elite_num = 0 } = allianceLevels.get(lv) ?? {};
  if (rank === Secondary) return secondary_num;
  return rank === Elite ? elite_num : Number.POSITIVE_INFINITY;
}

/** What somebody must have contributed to get a rank. */
export function contributionFor(rank: number): number {
  const { viceChiefAsks, eliteAsks } = allianceSettings();
  if (rank === Secondary) return viceChiefAsks;
  return rank === Elite ? eliteAsks : 0;
}

/** An alliance that gains experience: one level at a time. */
export function grown({ lv, exp }: { lv: number; exp: number }, gain: number): { lv: number; exp: number } {
  const needed = allianceLevels.get(lv)?.lv_exp ?? 0;
  const sum = exp + gain;
  return needed > 0 && sum >= needed ? { lv: lv + 1, exp: sum - needed } : { lv, exp: sum };
}

/** What is wrong with the name of an alliance: the phrase that says so. */
export function faultOfName(name: string): string | undefined {
  if (!name) return 'clan_8';
  if (checkWord(name)) return 'clan_9';
  if (getStringLenth(name) > allianceSettings().longestName) return 'clan_10';
  return name !== name.trim() ? 'child_65' : undefined;
}

export function faultOfNotice(notice: string): string | undefined {
  if (checkWord(notice)) return 'clan_13';
  return getStringLenth(notice) > allianceSettings().longestNotice ? 'clan_14' : undefined;
}

export function faultOfDeclaration(declaration: string): string | undefined {
  if (checkWord(declaration)) return 'clan_15';
  return getStringLenth(declaration) > allianceSettings().longestDeclaration ? 'clan_16' : undefined;
}

/** What the shop has for the members of an alliance of this level; the next level's goods show already. */
export const goodsFor = (lv: number): (Goods & { lv: number })[] =>
  lv === 0
    ? []
    : allianceGoods.all
        .filter((row) => row.lv <= lv + 1)
        .map((row) => ({
          id: row.site_id,
          lv: row.lv,
          items: [itemInfo(row.item_id, row.number)],
          price: itemInfo('personal_contribution', row.personal_contribution),
          limit: row.lv > lv ? 0 : row.exchange_times > 0 ? row.exchange_times : lv - row.lv + 1,
        }));

/** How things stand with a boss today. */
export const ClanBossState = { NotOpened: 0, Alive: 1, Killed: 2, Escaped: 3 } as const;

/** What a hit earns: its part of what the whole boss is worth. */
export const contributionOf = ({ contribution, hp }: Boss, damage: number): number =>
  Math.ceil(Math.max((damage * contribution) / hp, 1));

/** Codes of refusals that the client must know. */
export const refusals = { nameTaken: 3176, isGone: 3151, isDead: 3174 } as const;

/** What has happened to somebody's membership, as his record tells it. */
export const MembershipEvent = { Dissolved: 2, Expelled: 3, BecameChief: 5 } as const;
