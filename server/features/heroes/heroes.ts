/*
 * Grants heroes and raises their levels, ranks, skills, books and halos in return for money, items
 * or experience. Handlers look up the hero, check the request against the tables, take the payment
 * and only then change the record in `player.state.heroes`. Refusals are thrown, so whatever can
 * fail has to come before the first change. New heroes go through `grantHero`, which also updates
 * group halos and the list that other players see. That list holds only id, level and rank, and
 * has to be published again when one of these changes.
 */
import { miracles } from '../../../src/features/court/tables';
import { allowsMiracle, StudyWay } from '../../../src/features/heroes/rules';
import {
  bookCosts,
  bookTemplates,
  HaloKind,
  haloLevel,
  heroTemplates,
  levelCosts,
  peerages,
  skillLevels,
} from '../../../src/features/heroes/tables';
import { levels } from '../../../src/features/player/tables';
import { MiracleType } from '../../../src/game/miracleTypes';
import { feature } from '../../feature';
import type { Person } from '../../people';
import type { Player } from '../../player';
import { codes, refuse, requireInt } from '../../refusal';
import { countMiracles } from '../court/miracles';
import { groupHalos, newHero, type OwnedHero } from './records';
import { attributesOf, heroesOf } from './strength';

export const heroCodes = { missing: 3000, atTop: 3001, haloLocked: 3002 } as const;

/**
 * `heroLevels` and `heroSkills` are reported with the number of levels gained, the other two once
 * for each book level or hero.
 */
declare module '../../world' {
  interface Deeds {
    heroLevels: number;
    bookLevels: number;
    heroSkills: number;
    heroes: number;
  }
}

declare module '../../player' {
  interface PlayerState {
    heroes: Map<number, OwnedHero>;
  }
}

export const heroOf = (player: Player, id: number): OwnedHero =>
  player.state.heroes.get(id) ?? refuse(heroCodes.missing);

/** Updates what other players see of the heroes. */
function publishHeroes(person: Person, heroes: Map<number, OwnedHero>): void {
  person.heroes = [...heroes.values()].map(({ hero_id, lv, peerage_lv }) => ({
    id: hero_id,
    lv,
    peerage: peerage_lv,
  }));
}

/**
 * Goes through all heroes, since a new one can also affect the groups of those already there.
 * Halos that `groupHalos` doesn't return keep their level.
 */
function raiseGroupHalos(heroes: Map<number, OwnedHero>): void {
  for (const hero of heroes.values()) {
    Object.assign(
      hero.fetter_info,
      groupHalos(hero.hero_id, (id) => heroes.has(id)),
    );
  }
}

/** Adds a hero, unless the player has it already. */
export function grantHero({ state, person, world }: Player, id: number): void {
  // A repeated grant neither resets the hero's progress nor counts as another deed.
  if (state.heroes.has(id)) return;
  state.heroes.set(id, newHero(id));
  world.did(person, 'heroes');
  // Has to follow the insertion, because the halos depend on which ids are in the map.
  raiseGroupHalos(state.heroes);
  publishHeroes(person, state.heroes);
}

/**
 * Returns the price of these levels, and refuses impossible miracles. A miracle grants several levels for the
 * price of one.
 */
function priceOf(levels: number, hero: OwnedHero, miracleLevels: readonly number[]): number {
  const rule = miracles.get(MiracleType.Hero)!;
  // `levels` is the number asked for here and hides the imported table of that name.
  const goal = hero.lv + levels;
  let price = 0;
  let lv = hero.lv;
  // Counts the miracles not yet used. One at a level that is never reached, or listed twice, stays
  // in the count and leads to a refusal.
  let left = miracleLevels.length;
  while (lv < goal) {
    price += levelCosts.get(lv)?.cost ?? 0;
    const isMiracle = miracleLevels.includes(lv) && allowsMiracle(lv, rule);
    if (isMiracle) left--;
    lv += isMiracle ? rule.data : 1;
  }
  // If a miracle gives three levels, four levels from 25 with a miracle at 25 cost the prices of
  // 25 and 28. Two levels would overshoot to 28 and be refused, as would a negative number, for
  // which the loop never runs.
  return lv === goal && left === 0 ? price : refuse(codes.wrongAmount);
}

const rosterOf = ({ rid, state }: Player) => ({
  arr_hero: [...state.heroes.values()].map((hero) => ({ ...hero, rid })),
});

export default feature({
  newState: () => ({ heroes: new Map() }),
  begin(player) {
    for (const id of levels.get(player.person.lv)?.hero_id ?? []) grantHero(player, id);
  },
  commands: {
    heroes: {
      help: 'heroes N             add viziers to all players, up to N',
      run(player, count) {
        const missing = heroTemplates.all.filter(({ hero_id }) => !player.state.heroes.has(hero_id));
        // N is the total to reach: with 7 heroes, `heroes 10` adds 3. The lower bound matters
        // because a negative end would make `slice` count from the back and grant nearly all
        // missing heroes.
        const room = Math.max(0, count - player.state.heroes.size);
        for (const { hero_id } of missing.slice(0, room)) grantHero(player, hero_id);
        player.push('S2C_HEROS_RET', rosterOf(player));
      },
    },
  },
  strength: (who, world) => heroesOf(who, world).map((hero) => attributesOf(who, hero, world)),
  handlers: {
    C2S_HEROS_REQ: rosterOf,

    C2S_HERO_LVUP_REQ(player, { hero_id, up_lv, add_exp, miracle_lv }) {
      const hero = heroOf(player, hero_id);
      const top = peerages.get(hero.peerage_lv)?.hero_lv_max ?? 0;
      if (hero.lv + up_lv > top) refuse(heroCodes.atTop);
      const price = priceOf(up_lv, hero, miracle_lv);
      const next = levelCosts.get(hero.lv + up_lv)?.cost ?? 0;
      // `add_exp` is the new total paid towards the next level and has to stay below its price. If
      // there is no price, only 0 fits.
      const paidAhead = requireInt(add_exp, 0, Math.max(0, next - 1));
      // What was paid ahead before is credited: going from 50 to 80 without a new level costs 30.
      const cost = { id: 'money', amount: requireInt(price + paidAhead - hero.exp) } as const;
      // Checked before `countMiracles`, so that a player who can't pay doesn't have a miracle
      // counted.
      if (player.count('money') < cost.amount) refuse(codes.notEnough);
      countMiracles(player, MiracleType.Hero, miracle_lv.length);
      player.pay(cost);
      hero.lv += up_lv;
      hero.exp = paidAhead;
      player.world.did(player, 'heroLevels', up_lv);
      publishHeroes(player.person, player.state.heroes);
      return { hero_id, up_lv, add_exp };
    },

    C2S_HERO_PEERAGE_LVUP_REQ(player, { hero_id }) {
      const hero = heroOf(player, hero_id);
      const rank = peerages.get(hero.peerage_lv);
      if (!rank || !peerages.get(hero.peerage_lv + 1)) refuse(heroCodes.atTop);
      // A hero has to reach the level cap of his present rank before he can rise to the next.
      if (hero.lv < rank.hero_lv_max) refuse(codes.wrongAmount);
      player.pay(...rank.cost);
      // The reward comes from the row of the rank he leaves, as does the price.
      hero.book_exp += rank.book_exp;
      hero.peerage_lv++;
      publishHeroes(player.person, player.state.heroes);
      return { hero_id, lv: hero.peerage_lv };
    },

    C2S_HERO_SKILL_LVUP_REQ(player, { hero_id, skill_idx, up_lv }) {
      const hero = heroOf(player, hero_id);
      const level = hero.skill_lv[skill_idx] ?? refuse(codes.wrongAmount);
      const goal = level + requireInt(up_lv, 1);
      // The number of rows serves as the highest level, which relies on one row for each level
      // from 1.
      if (goal > skillLevels.all.length) refuse(heroCodes.atTop);
      // Each row holds the price of leaving its level, so going from 3 to 5 adds up rows 3 and 4.
      const price = skillLevels.all
        .filter(({ skill_lv }) => skill_lv >= level && skill_lv < goal)
        .reduce((sum, { skill_exp }) => sum + skill_exp, 0);
      if (hero.skill_exp < price) refuse(codes.notEnough);
      hero.skill_exp -= price;
      hero.skill_lv[skill_idx] = goal;
      player.world.did(player, 'heroSkills', up_lv);
      return { hero_id, skill_idx, up_lv };
    },

    C2S_HERO_BOOK_LVUP_REQ(player, { hero_id, book_idx, lvup_type }) {
      const hero = heroOf(player, hero_id);
      const book = hero.books[book_idx] ?? refuse(codes.wrongAmount);
      const { star = 0, type } = bookTemplates.get(book.id) ?? {};
      const costs = bookCosts.with('star', star).find((row) => row.type === type);
      if (!costs || book.lv >= (peerages.get(hero.peerage_lv)?.book_lv_max ?? 0)) refuse(heroCodes.atTop);
      // Study with experience always succeeds; only items depend on a draw.
      let isLucky = true;
      if (lvup_type === StudyWay.Experience) {
        if (hero.book_exp < costs.book_exp) refuse(codes.notEnough);
        hero.book_exp -= costs.book_exp;
      } else {
        // Ways to study with items count from 1, so 1 selects the first entry.
        const item = costs.items[lvup_type - 1] ?? refuse(codes.wrongAmount);
        // Paid before the draw, so the item is gone even if the study fails. That is a normal
        // answer with `succ` false, not a refusal.
        player.pay(item.cost);
        isLucky = player.world.random.next() * 10_000 < item.probability;
      }
      if (isLucky) {
        book.lv++;
        player.world.did(player, 'bookLevels');
      }
      return { hero_id, book_idx, succ: isLucky };
    },

    C2S_HERO_FETTER_LVUP_REQ(player, { hero_id, fetter_id, uplv }) {
      const hero = heroOf(player, hero_id);
      const level = hero.fetter_info[fetter_id] ?? 0;
      // The row of the current level holds the price and conditions for the next one; a halo not
      // yet raised counts as level 0.
      const row = haloLevel(fetter_id, level);
      const isOwn = heroTemplates.get(hero_id)?.fetter_id.includes(fetter_id);
      // Group halos can't be bought, as they follow from the heroes a player owns.
      if (!row || !isOwn || row.upgrade_type === HaloKind.Group || uplv !== 1) refuse(codes.wrongAmount);
      if (!haloLevel(fetter_id, level + 1)) refuse(heroCodes.atTop);
      // A single required halo below its level is enough to refuse.
      if (row.unlock.some(({ halo, lv }) => (hero.fetter_info[halo] ?? 0) < lv)) refuse(heroCodes.haloLocked);
      player.pay(row.cost);
      hero.fetter_info[fetter_id] = level + 1;
      return { hero_id, fetter_id, uplv };
    },
  },
});
