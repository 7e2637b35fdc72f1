import { int, table } from '../../../src/core/table';
import { isTitle, UseType } from '../../../src/features/player/rules';
import {
  faceCards,
  faces,
  type ItemTemplate,
  itemTemplates,
  recipes,
  seasonalRecipes,
} from '../../../src/features/player/tables';
import { type ItemInfo, itemInfo, itemNumber } from '../../../src/game/items';
import { feature } from '../../feature';
import { isCounter, type Player } from '../../player';
import type { Random } from '../../random';
import { codes, refuse, requireInt } from '../../refusal';
import { grantHero, heroOf } from '../heroes/heroes';
import { seasons } from './seasons';
import { grantTitle } from './titles';

declare module '../../world' {
  interface Deeds {
    itemUses: number;
  }
}

declare module '../../player' {
  interface PlayerState {
    /** Daily count and time of the last composition, by item. */
    composed: Map<number, { times: number; last_compose_time: number }>;
  }
}

const initialItems = table('cfg_initial_items', { id: int, item_id: int, number: int });
const draws = table('cfg_item_attribute', {
  id: int,
  attribute_id: int,
  type: int,
  number_min: int,
  number_max: int,
  weight: int,
});
const contents = table('cfg_item_reward', {
  id: int,
  item_id: int,
  reward_id: int,
  number: int,
  weight: int,
});

type Use = (player: Player, item: ItemTemplate, count: number, target: number) => number[];

/** Draws the gain of one hero or beauty, for items that affect all of them. */
export function drawGain({ attribute }: ItemTemplate, count: number, random: Random) {
  const { type, number_min, number_max } =
    random.weighted(draws.with('attribute_id', attribute)) ?? refuse(codes.wrongAmount);
  return { kind: type, amount: random.int(number_min, number_max) * count };
}

/** Effects by use type. Each returns the numbers for the reply, and may refuse before it changes anything. */
export const uses: Partial<Record<number, Use>> = {
  [UseType.Hero](player, item, count, heroID) {
    const hero = heroOf(player, heroID);
    const medicine = hero.extr_attr ?? { force: 0, intelligence: 0, politics: 0, charm: 0 };
    const attributes = ['force', 'intelligence', 'politics', 'charm'] as const;
    if (item.hero_random > 0) {
      const kind = player.world.random.int(1, 4);
      const amount = item.hero_random * count;
      medicine[attributes[kind - 1]!] += amount;
      hero.extr_attr = medicine;
      return [heroID, kind, amount];
    }
    for (const { gain, amount } of item.gains) {
      if (gain === 'skillExp') hero.skill_exp += amount * count;
      else if (gain === 'bookExp') hero.book_exp += amount * count;
      else if (gain === 'brains') medicine.intelligence += amount * count;
      else if (gain === 'force' || gain === 'politics' || gain === 'charm') medicine[gain] += amount * count;
    }
    hero.extr_attr = medicine;
    return [heroID];
  },

  [UseType.AllHeroes]({ state, world }, item, count) {
    return [...state.heroes.values()].flatMap((hero) => {
      const { kind, amount } = drawGain(item, count, world.random);
      if (kind === 3) hero.book_exp += amount;
      else hero.skill_exp += amount;
      return [hero.hero_id, kind, amount];
    });
  },

  [UseType.Box](player, item, count) {
    const rows = contents.with('item_id', item.item_id);
    const lucky = player.world.random.weighted(rows);
    const found = [...rows.filter((row) => row.weight === 0), ...(lucky ? [lucky] : [])];
    for (const { reward_id, number } of found) {
      if (isTitle(reward_id)) grantTitle(player.person, reward_id, player.world, count);
      else player.give(itemInfo(reward_id, number * count));
    }
    return found.flatMap(({ reward_id, number }) => [reward_id, number * count]);
  },

  [UseType.Figure]({ person }, { item_id }, count, figure) {
    const offered = faces.with('head_group', faceCards.get(item_id)?.head_group ?? 0);
    if (count !== 1 || !offered.some(({ face_id }) => face_id === figure)) refuse(codes.wrongAmount);
    person.memberId = figure;
    return [];
  },

  [UseType.HeroCard](player, item, count) {
    if (count !== 1 || player.state.heroes.has(item.hero_id)) refuse(codes.wrongAmount);
    grantHero(player, item.hero_id);
    return [];
  },
};

export default feature({
  newState: () => ({ composed: new Map() }),
  begin: (player) => player.give(...initialItems.all.map(({ item_id, number }) => itemInfo(item_id, number))),
  newDay: ({ state }) => state.composed.clear(),
  handlers: {
    C2S_ROLE_ITEMS: ({ items }) => ({
      items: items
        .map(({ id, amount }) => ({ item_id: itemNumber(id), num: amount }))
        .filter(({ item_id }) => !isCounter(item_id)),
    }),

    C2S_USE_PROP(player, { item_id, item_num, ext1 }) {
      const item = itemTemplates.get(item_id);
      const use = item && uses[item.use_type];
      const count = requireInt(item_num, 1);
      if (!use) refuse(codes.wrongAmount);
      if (player.count(item_id) < count) refuse(codes.notEnough);
      const result = use(player, item, count, ext1);
      player.pay({ id: item_id, amount: count });
      player.world.did(player, 'itemUses', count);
      return { result };
    },

    C2S_COMPOSE(player, { id, num }) {
      const recipe = recipes.get(id);
      const count = requireInt(num, 1);
      const season = seasonalRecipes.get(id)?.activity_id;
      if (!recipe || (season && !seasons.isOpen(season, player.world))) refuse(codes.wrongAmount);
      const times = (player.state.composed.get(id)?.times ?? 0) + count;
      if (recipe.limit_number > 0 && times > recipe.limit_number) refuse(codes.wrongAmount);
      player.pay(
        ...recipe.materials.map((material): ItemInfo => ({ ...material, amount: material.amount * count })),
      );
      player.give(itemInfo(id, count));
      player.state.composed.set(id, { times, last_compose_time: player.world.now });
      return {};
    },

    C2S_GET_COMPOSE_DATA: ({ state }) => ({
      data: [...state.composed].map(([item_id, status]) => ({ item_id, ...status })),
    }),
  },
});
