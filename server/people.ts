import { day } from '../src/core/spans';
import { botProgress } from './botProgress';
import { Random } from './random';
import { servers } from './servers';

export interface HeroLevel {
  id: number;
  lv: number;
  peerage: number;
}

export type Language = 'cn' | 'en' | 'ar';

/** What players and bots have in common. */
export interface PersonBasics {
  rid: number;
  serverId: number;
  name: string;
  /** Empty if the name has no family name. */
  family: string;
  /** Empty until the client has sent it. */
  language: Language | '';
  lv: number;
  vip: number;
  /** Id of the chosen figure; 0 until the role is created. */
  memberId: number;
  createdAt: number;
  /** Number of the last day on which the person played. */
  day: number;
  heroes: HeroLevel[];
}

/** Features extend it. */
export interface Person extends PersonBasics {}

interface Names {
  first: string[];
  last: string[];
  /** Only for players, who are far more than bots. */
  moreFirst: string[];
  moreLast: string[];
  join(first: string, last: string): string;
}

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

export const languageOf = (text: string): Language | '' => languages.find((each) => each === text) ?? '';

/** Returns a random name in the preferred language, or in any if that is unknown. */
export function randomName(random: Random, preferred = ''): Pick<Person, 'name' | 'family' | 'language'> {
  const language = languageOf(preferred) || random.pick(languages);
  const { first, last, join } = names[language];
  const family = random.pick(last);
  return { name: join(random.pick(first), family), family, language };
}

/** Returns a random name for a player. */
export function suggestName(random: Random, preferred: string): string {
  const { first, last, moreFirst, moreLast, join } = names[languageOf(preferred) || random.pick(languages)];
  return join(random.pick([...first, ...moreFirst]), random.pick([...last, ...moreLast]));
}

export const newPerson = (rid: number, serverId: number, now: number): PersonBasics => ({
  rid,
  serverId,
  name: '',
  family: '',
  language: '',
  lv: 1,
  vip: 0,
  memberId: 0,
  createdAt: now,
  day: 0,
  heroes: [],
});

const firstRid = 100_001;

/** Creates the bots of a new world, which have joined within `period`. */
export function populate(now: number, period: number): PersonBasics[] {
  const random = new Random(7);
  const taken = new Set<string>();
  return Array.from({ length: 300 }, (_, at) => {
    const createdAt = now - random.int(0, period);
    const person = newPerson(firstRid + at, random.pick(servers).ServId, createdAt);
    do Object.assign(person, randomName(random));
    while (taken.has(person.name));
    taken.add(person.name);
    person.memberId = random.int(1, 2) * 1000 + random.int(1, 10);
    return Object.assign(person, botProgress(person.rid, (now - createdAt) / day));
  });
}
