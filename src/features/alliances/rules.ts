import { phrase } from '../../core/phrases';
import { getStringLenth } from '../../core/texts';
import { checkWord } from '../../core/words';
import { itemInfo } from '../../game/items';
import type { Goods } from '../../game/shop';
import { allianceGoods, allianceLevels, allianceSettings, type Boss } from './tables';

/** A smaller number is a higher rank. */
export const ClanMemberType = { Master: 0, Secondary: 1, Elite: 2, Normal: 3 } as const;
export type ClanMemberType = (typeof ClanMemberType)[keyof typeof ClanMemberType];

const rankNames = ['clan_4', 'clan_5', 'clan_6', 'clan_7'];
export const rankWord = (rank: number | string): string => phrase(rankNames[Number(rank)] ?? 'clan_7');

/** Empty for ordinary members. */
export const rankPicture = (rank: number): string => (rank < Normal ? `scene/clan/rank/${rank}` : '');

export const { Master, Secondary, Elite, Normal } = ClanMemberType;

/** The lowest rank that has each right. */
const rights = {
  /** Transfer the leadership, and dissolve. */
  lead: Master,
  /** Change texts and name, and decide on applications. */
  manage: Secondary,
  /** Change ranks, and expel. */
  govern: Secondary,
  openByWealth: Secondary,
  openByGems: Elite,
} as const;

/** Returns whether a rank has a right; for `govern`, over a member of rank `over`, which must be lower. */
export const may = (own: number, right: keyof typeof rights, over: number = Normal + 1): boolean =>
  own <= rights[right] && own < over;

/** Returns whether `own` may give `rank` to a member of rank `target`. Both must be lower than `own`. */
export const mayAppoint = (own: number, target: number, rank: number): boolean =>
  may(own, 'govern', target) && own < rank && rank <= Normal;

export const memberLimit = (lv: number): number => allianceLevels.get(lv)?.limit_number ?? 0;

/** Returns how many members can hold a rank. */
export function placesFor(rank: number, lv: number): number {
  const { secondary_num = 0, elite_num = 0 } = allianceLevels.get(lv) ?? {};
  if (rank === Secondary) return secondary_num;
  return rank === Elite ? elite_num : Number.POSITIVE_INFINITY;
}

/** Returns the total contribution that a rank requires. */
export function contributionFor(rank: number): number {
  const { viceChiefContribution, eliteContribution } = allianceSettings();
  if (rank === Secondary) return viceChiefContribution;
  return rank === Elite ? eliteContribution : 0;
}

/** Adds experience. Rises by one level at most. */
export function addExp({ lv, exp }: { lv: number; exp: number }, gain: number): { lv: number; exp: number } {
  const needed = allianceLevels.get(lv)?.lv_exp ?? 0;
  const sum = exp + gain;
  return needed > 0 && sum >= needed ? { lv: lv + 1, exp: sum - needed } : { lv, exp: sum };
}

/** Returns the phrase that explains what is wrong, if anything. */
export function faultOfName(name: string): string | undefined {
  if (!name) return 'clan_8';
  if (checkWord(name)) return 'clan_9';
  if (getStringLenth(name) > allianceSettings().maxNameLength) return 'clan_10';
  return name !== name.trim() ? 'child_65' : undefined;
}

export function faultOfNotice(notice: string): string | undefined {
  if (checkWord(notice)) return 'clan_13';
  return getStringLenth(notice) > allianceSettings().maxNoticeLength ? 'clan_14' : undefined;
}

export function faultOfDeclaration(declaration: string): string | undefined {
  if (checkWord(declaration)) return 'clan_15';
  return getStringLenth(declaration) > allianceSettings().maxDeclarationLength ? 'clan_16' : undefined;
}

/** Returns the shop's goods at a level of the alliance. Those of the next level are listed, but locked. */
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

export const ClanBossState = { NotOpened: 0, Alive: 1, Killed: 2, Escaped: 3 } as const;

/** Returns the contribution earned by a hit, in proportion to its damage. */
export const contributionOf = ({ contribution, hp }: Boss, damage: number): number =>
  Math.ceil(Math.max((damage * contribution) / hp, 1));

/** Error codes that the client handles. */
export const refusals = { nameTaken: 3176, isGone: 3151, isDead: 3174 } as const;

/** First value of `extra_msg` in a player's membership record. */
export const MembershipEvent = { Dissolved: 2, Expelled: 3, BecameChief: 5 } as const;

/** Types of alliance news. */
export const NewsType = {
  Founded: 7001,
  Joined: 7002,
  Left: 7003,
  Expelled: 7004,
  Appointed: 7005,
  HandedOver: 7006,
  Built: 7007,
  BossOpened: 7008,
  BossHit: 7009,
  BossKilled: 7010,
  LevelReached: 7011,
  ChiefReplaced: 7012,
  SettingsChanged: 7013,
  Renamed: 7014,
} as const;
