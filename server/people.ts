import { Random } from './random';

export interface HeroLevel {
  id: number;
  lv: number;
  peerage: number;
}

/** What everyone may know of a role, a player's or another's. */
export interface PersonBasics {
  rid: number;
  name: string;
  lv: number;
  vip: number;
  /** The figure; 0 until the role is created. */
  memberId: number;
  titleId: number;
  power: number;
  createdAt: number;
  heroes: HeroLevel[];
}

/** Features extend it. */
export interface Person extends PersonBasics {}

interface Names {
  first: string[];
  last: string[];
  join(first: string, last: string): string;
}

const words = (text: string): string[] => text.split(' ');

/** A name is offered before the sex of a role is known, so each suits a lord and a lady. */
const names: Record<string, Names> = {
  cn: {
    first: words(
      '清和 云舟 知微 若水 听雨 星河 子衿 含章 望舒 青梧 知秋 南星 初阳 思远 以宁 一诺 清越 云起 长宁 书白',
    ),
    last: words('沈 陆 顾 苏 温 谢 裴 崔 卢 郑 萧 柳 江 秦 白 林 叶 楚 宋 韩'),
    join: (first, last) => last + first,
  },
  en: {
    first: words(
      'Rowan Robin Quinn Avery Morgan Ellis Sage Wren Marlow Finley Emery Harper Arden Rory Linden Darcy',
    ),
    last: words('Vale Ashby Thorne Marsh Holt Winter Lake Frost Reed Hart Quill Stone Birch Moss'),
    join: (first, last) => `${first} ${last}`,
  },
  ar: {
    first: words('نور ضياء وسام إحسان نهاد رضا صباح سماح شمس وئام رجاء عصمت'),
    last: words(
      'النجار الحلبي السالم الفارس الراوي الزاهر الخياط المنصور العطار الصائغ الكاتب الوراق البستاني الدمشقي البغدادي الساعاتي الحكيم الصباغ',
    ),
    join: (first, last) => `${first} ${last}`,
  },
};

/** A name in a language, `cn`, `en` or `ar`, or in any of them. */
export function randomName(random: Random, language = ''): string {
  const { first, last, join } =
    (Object.hasOwn(names, language) && names[language]) || random.pick(Object.values(names));
  return join(random.pick(first), random.pick(last));
}

const heroIds = Array.from({ length: 58 }, (_, index) => 900001 + index);
const day = 86_400_000;

/** The other players of the world. */
export function populate(now: number, count = 300, seed = 7): PersonBasics[] {
  const random = new Random(seed);
  const taken = new Set<string>();
  const newName = (): string => {
    for (;;) {
      const name = randomName(random);
      if (!taken.has(name)) {
        taken.add(name);
        return name;
      }
    }
  };
  return Array.from({ length: count }, (_, index): PersonBasics => {
    const lv = random.whole(1, 18);
    const heroes = random.some(heroIds, 4 + lv * 2).map((id): HeroLevel => {
      const heroLv = random.whole(1, lv * 20);
      return { id, lv: heroLv, peerage: Math.max(1, Math.ceil(heroLv / 50) - 1) };
    });
    return {
      rid: 100_001 + index,
      name: newName(),
      lv,
      vip: random.whole(0, Math.min(12, lv)),
      memberId: random.whole(1, 2) * 1000 + random.whole(1, 10),
      titleId: 0,
      power: heroes.reduce((sum, hero) => sum + 30 * hero.lv ** 2 + 900, 0),
      createdAt: now - random.whole(1, 400) * day,
      heroes,
    };
  });
}
