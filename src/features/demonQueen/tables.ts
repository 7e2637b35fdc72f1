import { int, raw, table, text } from '../../core/table';
import { tiersIn } from '../../game/activities/tiers';
import { itemInfo } from '../../game/items';

export const monsters = table('cfg_demon_queen_monster', {
  id: int,
  name: text,
  icon: raw,
  type: int,
  hp: int,
  /** How many there are when the event begins. */
  num: int,
  /** What opens a chest. */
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

/** What somebody may leave behind, and how likely it is. */
export const dropsOf = ({ rewards }: MonsterKind) =>
  drops
    .with('reward_id', rewards)
    .map(({ item_id, number, weight }) => ({ item: itemInfo(item_id, number), weight }));

/** Each makes all heroes stronger for the rest of the day, and replaces the one before. */
export const inspirations = table('cfg_demon_queen_inspire', { id: int, emoney_price: int, percent: int });

/** How long a search takes to come back, by the rank of the player. */
export const pauses = table('cfg_demon_queen_cd', { lv: int, cd: int });

export const shouts = table('cfg_demon_queen_npc_shout', { id: int, description: text });

/** For each place: what a player wins, the chief of an alliance and its members. */
export const placeTiers = tiersIn('cfg_demon_queen_rank_rewards');
