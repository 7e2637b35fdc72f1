/*
 * Adds the arena's state to each player and turns it into the data sent to the client, without
 * changing it. record flattens the state and the current series, and toMessage wraps that with
 * details of the enemy. Both look the enemy up by the id in the series and fall back to zeros or
 * empty values when there is none.
 */
import { FightType } from '../../../src/features/arena/rules';
import type { YamenDefense, YamenFoe } from '../../../src/net/protocol/messages';
import type { Player } from '../../player';
import { type Series, worthOf } from './series';

declare module '../../player' {
  interface PlayerState {
    yamen: {
      /** Today's free series, and those paid with tokens. */
      plays: number;
      tokens: number;
      /** Heroes that the player has sent to chosen enemies today. */
      sent: Set<number>;
      nextFree: number;
      /** Heroes that have had their turn in ordinary series. */
      turns: Set<number>;
      series: Series | undefined;
      /** The hero of the last series, and its victories. */
      hero: number;
      victories: number;
      /** Cards that can still be drawn. */
      cards: number;
      pills: number;
      log: YamenDefense[];
      foes: YamenFoe[];
    };
  }
}

export function record({ world, person, state, rid }: Player) {
  const { yamen } = state;
  const { series } = yamen;
  const enemy = series && world.people.get(series.enemy);
  // Decides which field carries the hero: before the start it is ready_hero_id, afterwards
  // fight_hero_id, and the other is 0. The fight type is also withheld until then.
  const begun = series?.hasBegun ? series : undefined;
  // Turns ids into an object with the ids as keys: 3 and 7 become { 3: 1, 7: 1 }.
  const counts = (ids: Iterable<number>) => Object.fromEntries([...ids].map((id) => [id, 1]));
  // Health comes from the series because damage carries over between duels, while aptitude is
  // computed by worthOf.
  return {
    rid,
    ready_hero_id: series && !begun ? series.hero : 0,
    fight_hero_id: begun?.hero ?? 0,
    hero_hp: series?.health ?? 0,
    hero_base_hp: series?.fullHealth ?? 0,
    hero_atk: series ? worthOf(person, series.hero, world).aptitude : 0,
    next_free_time: yamen.nextFree,
    play_count: yamen.plays,
    normal_played: counts(yamen.turns),
    initiative_played: counts(yamen.sent),
    enemy_rid: series?.enemy ?? 0,
    killed_hero: counts(series?.beaten ?? []),
    enemy_ready_hero: enemy
      ? series.candidates.map((id) => {
          // The candidates' ids were copied when the series was created, so a hero may have left
          // the enemy's list since; his peerage and level then count as 1.
          const { peerage = 1, lv = 1 } = enemy.heroes.find((hero) => hero.id === id) ?? {};
          // Strength is sent as health, since each defender enters his duel at full health.
          const { aptitude, strength } = worthOf(enemy, id, world);
          return { hero_id: id, peerage_lv: peerage, lv, atk: aptitude, hp: strength };
        })
      : [],
    win_count: yamen.victories,
    is_combo_reward: yamen.cards > 0,
    foe_list: yamen.foes,
    green_pill: yamen.pills,
    map_rand_attribute: series?.offer ?? {},
    extra_attribute: series?.bonuses ?? {},
    scores: person.yamen.score,
    fight_type: begun?.type ?? FightType.None,
    item_fight_count: yamen.tokens,
    defense_list: yamen.log,
  };
}

/** Returns the record with the current enemy. */
export function toMessage(player: Player) {
  const { series } = player.state.yamen;
  const enemy = series && player.world.people.get(series.enemy);
  // The hero count covers the whole team, including the beaten, whereas the record lists at most
  // three candidates.
  return {
    data: record(player),
    enemy_name: enemy?.name ?? '',
    enemy_hero_count: series?.team.length ?? 0,
    enemy_scores: enemy?.yamen.score ?? 0,
    enemy_lv: enemy?.lv ?? 0,
  };
}
