/*
 * Gives a new player a starting set of heroes, lists them on request and sells them levels for
 * money. The full records live in `player.state.heroes`, while `person.heroes` holds a reduced
 * copy for others. That copy is rebuilt by `show`, so it has to run after a change to a level or
 * rank.
 */
import { int, table } from '../../src/core/table';
import { heroTemplates, peerages } from '../../src/heroes/tables';
import type { UserHero } from '../../src/net/protocol/messages';
import { feature } from '../feature';
import type { Person } from '../people';
import type { Player } from '../player';
import { codes, refuse, whole } from '../refusal';

type OwnedHero = Pick<
  UserHero,
  | 'hero_id'
  | 'lv'
  | 'peerage_lv'
  | 'exp'
  | 'book_exp'
  | 'skill_exp'
  | 'skill_lv'
  | 'extr_attr'
  | 'books'
  | 'fetter_info'
>;

declare module '../player' {
  interface PlayerState {
    heroes: Map<number, OwnedHero>;
  }
}

const costs = table('cfg_hero_lv_cost', { hero_lv: int, cost: int });

/** Levels of the heroes that a new player finds at court. */
const beginnings: Record<number, number> = {
  900001: 12,
  900002: 25,
  900003: 8,
  900004: 16,
  900005: 5,
  900006: 30,
  900007: 3,
  900009: 18,
  900012: 1,
  900014: 40,
  900025: 7,
  900031: 1,
  900047: 60,
  900058: 1,
};

/**
 * Books start at level 1 and come from the hero's template; an id without a template gets no
 * books.
 */
const newHero = (id: number, lv = 1): OwnedHero => ({
  hero_id: id,
  lv,
  peerage_lv: 1,
  exp: 0,
  book_exp: 2000,
  skill_exp: 200,
  skill_lv: [1, 1],
  extr_attr: null,
  books: (heroTemplates.get(id)?.book_id ?? []).map((book) => ({ id: book, lv: 1 })),
  fetter_info: {},
});

const owned = (player: Player, id: number): OwnedHero =>
  player.state.heroes.get(id) ?? refuse(codes.heroMissing);

/** Shows the others what has become of the player's heroes. */
function show(person: Person, heroes: Map<number, OwnedHero>): void {
  person.heroes = [...heroes.values()].map(({ hero_id, lv, peerage_lv }) => ({
    id: hero_id,
    lv,
    peerage: peerage_lv,
  }));
}

/**
 * From 98 or 99 a jump of three would pass over 100, and from 148 or 149 over 150, while 97 lands
 * on 100 exactly.
 */
const hasMiracles = (lv: number): boolean => lv < 160 && ![98, 99, 148, 149].includes(lv);

/** What it costs to gain these levels. A miracle gives three for the price of one. */
function priceOf(levels: number, hero: OwnedHero, miracles: number[]): number {
  const goal = hero.lv + levels;
  let price = 0;
  let lv = hero.lv;
  // From level 25 with a miracle at 25, three levels cost only the price of level 25. Two levels
  // are refused, because the jump ends at 28 and not at 27.
  while (lv < goal) {
    price += costs.get(lv)?.cost ?? 0;
    lv += miracles.includes(lv) && hasMiracles(lv) ? 3 : 1;
  }
  return lv === goal ? price : refuse(codes.wrongAmount);
}

export default feature({
  fresh({ person }) {
    // Object keys are strings, so ids become numbers again to match the lookups by `hero_id`.
    const heroes = new Map(
      Object.entries(beginnings).map(([id, lv]) => [Number(id), newHero(Number(id), lv)]),
    );
    show(person, heroes);
    return { heroes };
  },
  handlers: {
    C2S_HEROS_REQ: ({ rid, state }) => ({
      arr_hero: [...state.heroes.values()].map((hero) => ({ ...hero, rid })),
    }),

    C2S_HERO_LVUP_REQ(player, { hero_id, up_lv, add_exp, miracle_lv }) {
      const hero = owned(player, hero_id);
      const top = peerages.get(hero.peerage_lv)?.hero_lv_max ?? 0;
      if (hero.lv + up_lv > top) refuse(codes.heroAtTop);
      const price = priceOf(up_lv, hero, miracle_lv);
      const next = costs.get(hero.lv + up_lv)?.cost ?? 0;
      const paidAhead = whole(add_exp, 0, Math.max(0, next - 1));
      // Money paid ahead earlier counts towards the price: 300 for the levels and 20 ahead, with
      // 50 already paid, costs 270.
      player.pay({ id: 'money', amount: price + paidAhead - hero.exp });
      hero.lv += up_lv;
      hero.exp = paidAhead;
      show(player.person, player.state.heroes);
      return { hero_id, up_lv, add_exp };
    },
  },
});
