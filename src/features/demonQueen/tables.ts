import { int, raw, table, text } from '../../core/table';
import { tiersIn } from '../../game/activities/tiers';
import { itemInfo } from '../../game/items';

export const monsters = table('cfg_demon_queen_monster', {
  id: int,
  name: text,
  icon: raw,
  type: int,
  hp: int,
  /** Number at the start of the event. */
  num: int,
  /** Key of a chest. */
  need_item: int,
  accumulate_integral: int,
  accumulate_score: int,
  rewards: int,
});
export type MonsterKind = (typeof monsters.all)[number];

const drops = table('cfg_demon_queen_rewards', {
  id: int,
  reward_id: int,
  item_id: int,
  weight: int,
  number: int,
});

/** Returns the possible drops, with their weights. */
export const dropsOf = ({ rewards }: MonsterKind) =>
  drops
    .with('reward_id', rewards)
    .map(({ item_id, number, weight }) => ({ item: itemInfo(item_id, number), weight }));

/** Drums. Each one strengthens all heroes for the rest of the day, and replaces the previous one. */
export const inspirations = table('cfg_demon_queen_inspire', { id: int, emoney_price: int, percent: int });

/** Time to refill a search, by the player's rank. */
export const pauses = table('cfg_demon_queen_cd', { lv: int, cd: int });

export const shouts = table('cfg_demon_queen_npc_shout', { id: int, description: text });

/** Rewards by place, for players, chiefs of alliances and their members. */
export const placeTiers = tiersIn('cfg_demon_queen_rank_rewards');
