/*
 * Makes up names for bots and players from word lists in three languages. A language is drawn or
 * looked up first, then a first and a last name from its lists, which its own `join` puts in the
 * right order. Bots draw from the short lists, players from the short and the additional ones
 * together.
 */
import type { Random } from './random';

export type Language = 'cn' | 'en' | 'ar';

interface Names {
  first: string[];
  last: string[];
  /** Only for players, who are far more than bots. */
  moreFirst: string[];
  moreLast: string[];
  join(first: string, last: string): string;
}

/**
 * Splits at single spaces: a double one would add an empty name. Lists joined with `+` need a
 * space at the seam.
 */
const words = (text: string): string[] => text.split(' ');

/** All first names are unisex: they are suggested before the player has chosen a figure. */
const names: Record<Language, Names> = {
  cn: {
    first: words(
      '清和 若水 听雨 星河 子衿 望舒 青梧 知秋 南星 初阳 以宁 一诺 清越 长宁 书白 予安 时雨 听澜 云深 照夜',
    ),
    last: words('沈 陆 顾 苏 温 谢 裴 崔 卢 郑 萧 柳 江 秦 白 林 叶 楚 宋 韩'),
    moreFirst: words(
      '临风 景行 子衡 明远 秋白 思远 见山 念安 修远 安歌 既明 行舟 晚晴 松雪 闻溪 疏影 星野 乐游 望山 南枝',
    ),
    moreLast: words('许 何 罗 梁 宁 唐 冯 程 孟 姜 乔 方 石 周 吴 钟 杜 贺 傅 莫'),
    // The family name comes first, without a space: 沈 and 清和 give 沈清和.
    join: (first, last) => last + first,
  },
  en: {
    first: words(
      'Rowan Robin Quinn Avery Morgan Ellis Sage Wren Marlow Finley Emery Harper Arden Rory Linden Darcy',
    ),
    last: words('Shen Lu Gu Su Wen Xie Pei Cui Xiao Liu Jiang Qin Bai Lin'),
    moreFirst: words(
      'Blair Reese Riley Casey Jamie Jordan Taylor Sidney Kerry Hollis Lane Perrin Tatum Sutton Remy Noel ' +
        'Jules Bailey Briar Drew Ellery Hadley',
    ),
    moreLast: words('Ye Chu Song Han Zheng Tang Fang Meng Yan Ren Luo Ning Hua Yun Tao Feng Cheng Du He Jin'),
    join: (first, last) => `${first} ${last}`,
  },
  ar: {
    first: words('نور ضياء وسام إحسان نهاد رضا صباح نسيم حكمت تيسير ريان عصمت'),
    moreFirst: words('جود شمس بيان نجاح صفاء رجاء إقبال سلام'),
    last: words(
      'النجار الحلبي السالم الفارس الراوي الزاهر الخياط المنصور العطار الصائغ الكاتب الوراق البستاني الدمشقي البغدادي الساعاتي الحكيم الصباغ',
    ),
    moreLast: words(
      'الحداد القاضي النحاس الحريري الشامي الكوفي البصري المقدسي الطبيب الخطيب الرسام السراج الزيات',
    ),
    join: (first, last) => `${first} ${last}`,
  },
};

const languages = Object.keys(names) as Language[];

/**
 * Accepts exact codes only: "en-US" gives an empty string, which is falsy, so `suggestName` falls
 * back to a random language.
 */
export const languageOf = (text: string): Language | '' => languages.find((each) => each === text) ?? '';

/** Returns a random name for a bot. */
export function randomName(random: Random): { name: string; family: string; language: Language } {
  const language = random.pick(languages);
  const { first, last, join } = names[language];
  const family = random.pick(last);
  // The family is also returned by itself, since its position in the full name depends on the
  // language.
  return { name: join(random.pick(first), family), family, language };
}

/** Returns a random name for a player, in the preferred language or in any if that is unknown. */
export function suggestName(random: Random, preferred: string): string {
  const { first, last, moreFirst, moreLast, join } = names[languageOf(preferred) || random.pick(languages)];
  return join(random.pick([...first, ...moreFirst]), random.pick([...last, ...moreLast]));
}
