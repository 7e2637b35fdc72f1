import { ask } from '../../core/ask';
import { GameData } from '../../core/services';

type PendingRequests = Promise<unknown>[];

export const numbersIn = (text: string): number[] => (text.match(/\d+/g) ?? []).map(Number);

const times = (count: number, send: () => Promise<unknown>): PendingRequests =>
  Array.from({ length: Math.max(0, count) }, send);

export const heroLevels = (heroIDs: readonly number[], target: number): PendingRequests =>
  heroIDs.flatMap((hero_id) => {
    const up_lv = target - (GameData.HeroProxy.getHero(hero_id)?.heroLv ?? target);
    return up_lv > 0 ? [ask('C2S_HERO_LVUP_REQ', { hero_id, up_lv, add_exp: 0, miracle_lv: [] })] : [];
  });

export const bookLevels = (heroIDs: readonly number[], book_idx: number, count: number): PendingRequests =>
  heroIDs.flatMap((hero_id) => {
    const book = GameData.HeroProxy.getHeroTemplate(hero_id)?.book_id[book_idx];
    if (book === undefined || !GameData.HeroProxy.getHero(hero_id)) return [];
    const lvup_type = (GameData.BookProxy.getBookTemplate(book)?.star ?? 0) > 1 ? 2 : 1;
    return times(count, () => ask('C2S_HERO_BOOK_LVUP_REQ', { hero_id, book_idx, lvup_type }));
  });

export const ownLevels = (target: number): PendingRequests =>
  times(target - GameData.UserProxy.userInfo.lv, () => ask('C2S_ROLE_LVUP_REQ', {}));

const gifts = { intimacy: [106009, 106008], charm: [106014, 106013] } as const;

/** The first gift of each kind is worth two points. */
export function awards(
  beautyIDs: readonly number[],
  kind: keyof typeof gifts,
  target: number,
): PendingRequests {
  const { BeautyProxy, ItemProxy } = GameData;
  return beautyIDs.flatMap((beauty_id) => {
    const beauty = BeautyProxy.getBeauty(beauty_id);
    let need = beauty ? target - beauty[kind] : 0;
    return gifts[kind].flatMap((item_id, at): PendingRequests => {
      const worth = at === 0 ? 2 : 1;
      const item_num = Math.min(ItemProxy.getItemCount(item_id), Math.floor(need / worth));
      if (item_num <= 0) return [];
      need -= item_num * worth;
      return [ask('C2S_BEAUTY_AWARD', { beauty_id, item_id, item_num })];
    });
  });
}

export const greetings = (beautyIDs: readonly number[], count: number): PendingRequests =>
  beautyIDs
    .filter((id) => GameData.BeautyProxy.getBeauty(id))
    .flatMap((beauty_id) => times(count, () => ask('C2S_BEAUTY_EXACT_GREETING', { beauty_id })));

const pointsPerCheckpoint = 8;
/** The `lvId` of a chapter's boss. */
const bossStep = 6;
const fightsTo = (lvId: number, node: number) => (lvId - 1) * pointsPerCheckpoint + node - 1;

/** Requests all fights up to a point of this chapter, or returns the phrase for why there are none. */
export function fights(lvId: number, node: number): PendingRequests | string {
  const here = GameData.ChapterProxy.data;
  if (here.lvId === bossStep) return 'debug_27';
  const count = Math.min(fightsTo(bossStep, 1), fightsTo(lvId, node)) - fightsTo(here.lvId, here.node);
  return count < 0 ? 'debug_28' : times(count, () => ask('C2S_CHAPTER_PLAY_REQ', {}));
}
