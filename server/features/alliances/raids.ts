/*
 * Runs an alliance's boss raids: opening one for alliance wealth or gems, striking it with heroes,
 * and showing its ranks and history. Each alliance keeps its raids in a map by boss id, and each
 * player's state.raiders tracks the heroes who fought or were revived. A raid starts as Alive in
 * openRaid, collects damage through strike, and ends as Killed by the last blow or as Escaped at
 * 23:30. At midnight the map is emptied, so a boss must be opened again before anyone can attack
 * it. Handlers check first, then charge, change the raid and push its new state to the other
 * members.
 */
import { day } from '../../../src/core/spans';
import { int, table } from '../../../src/core/table';
import { ClanBossState, contributionOf, NewsType } from '../../../src/features/alliances/rules';
import { allianceSettings, type Boss, bosses } from '../../../src/features/alliances/tables';
import { itemInfo, itemNumber } from '../../../src/game/items';
import { feature } from '../../feature';
import { attackWith, revive } from '../../heroAttacks';
import type { Person } from '../../people';
import { refuse } from '../../refusal';
import type { World } from '../../world';
import { heroOf } from '../heroes/heroes';
import { fightingOf } from '../heroes/strength';
import { type Alliance, allianceOf, type Raid } from './alliance';
import {
  addContribution,
  addNews,
  allianceFor,
  codes,
  gainExp,
  newsOf,
  pushRecord,
  report,
} from './membership';
import { pageOf } from './records';

const rewards = table('cfg_clan_boss_reward', { id: int, reward_id: int, item_id: int, number: int });

const { Alive, Killed, Escaped } = ClanBossState;

/**
 * Shifts the clock by the zone and takes the remainder of a day to get the local time since
 * midnight. The beginning counts as open and the end as closed. Both comparisons must hold, so a
 * window that runs past midnight would never be open.
 */
export function isRaidTime({ now, zone }: World): boolean {
  const { raidBegins, raidEnds } = allianceSettings();
  const time = (now + zone) % day;
  return raidBegins <= time && time < raidEnds;
}

/** The caller must have paid already. */
export function openRaid(alliance: Alliance, boss: Boss, costType: number, by: Person, world: World): void {
  // Replaces whatever raid is stored for this boss, with its hits and news, so the caller has to
  // make sure that there is none.
  alliance.raids.set(boss.boss_id, { state: Alive, damage: 0, hits: new Map(), killer: '', news: [] });
  report(alliance, NewsType.BossOpened, by, world, costType, boss.boss_id);
}

/** Attacks a living boss. Returns whether that killed it. */
export function strike(
  alliance: Alliance,
  boss: Boss,
  who: Person,
  hero: { id: number; fighting: number },
  world: World,
): boolean {
  // The caller must have checked that the raid exists and is still alive.
  const raid = alliance.raids.get(boss.boss_id)!;
  // Cuts the last blow down to the health left: against 1000 hp with 900 damage done, a hero of
  // 300 deals 100. So raid.damage ends exactly at boss.hp, and the excess earns no contribution.
  const damage = Math.min(hero.fighting, boss.hp - raid.damage);
  const contribution = contributionOf(boss, damage);
  const hit = raid.hits.get(who.rid) ?? { damage: 0, contribution: 0, blows: 0 };
  raid.hits.set(who.rid, {
    damage: hit.damage + damage,
    contribution: hit.contribution + contribution,
    blows: hit.blows + 1,
  });
  raid.damage += damage;
  raid.news = addNews(raid.news, newsOf(alliance, NewsType.BossHit, who, world, hero.id, damage));
  addContribution(who, contribution, world);
  if (raid.damage < boss.hp) return false;
  raid.state = Killed;
  raid.killer = who.name;
  // Killing a lower boss later must not reduce the highest one beaten.
  alliance.beaten = Math.max(alliance.beaten, boss.boss_id);
  // The same entry goes into the raid's news and the alliance's. It is added after the hit, so
  // that the raid's history ends with the kill.
  const end = newsOf(alliance, NewsType.BossKilled, who, world, hero.id, boss.boss_id, boss.clan_exp);
  raid.news = addNews(raid.news, end);
  alliance.news = addNews(alliance.news, end);
  gainExp(alliance, boss.clan_exp, who, world);
  return true;
}

const listOf = ({ id: league_id, raids }: Alliance) => ({
  data: [...raids].map(([id, { damage, state }]) => ({ league_id, id, damage, state })),
});

/** Pushes the state of the raids to all members online except the actor. */
export function pushRaids(alliance: Alliance, world: World, actor = 0): void {
  for (const rid of alliance.members) {
    // The default actor of 0 skips nobody, provided that no member has rid 0.
    if (rid !== actor) world.push(rid, 'S2C_LEAGUE_BOSS_INFO_RET', listOf(alliance));
  }
}

const isOver = ({ state }: Raid): boolean => state !== Alive;

export default feature({
  newDay({ state: { raiders } }) {
    raiders.fought.clear();
    raiders.revived.clear();
  },
  daily: {
    '00:00': ({ shared }) => {
      // This drops hits and news too, so the ranks and history of a raid last until midnight at
      // most.
      for (const { raids } of shared.alliances.values()) raids.clear();
    },
    '23:30': ({ shared }) => {
      for (const { raids } of shared.alliances.values()) {
        // Killed raids keep their state. From now on the ranks of the escaped ones can be
        // requested as well, with an empty killer name.
        for (const raid of raids.values()) if (!isOver(raid)) raid.state = Escaped;
      }
    },
  },
  handlers: {
    C2S_LEAGUE_BOSS_INFO_REQ(player) {
      const alliance = allianceOf(player.person, player.world);
      return alliance ? listOf(alliance) : { data: [] };
    },

    C2S_LEAGUE_OPEN_BOSS_REQ(player, { boss_id, cost_type }) {
      const { world, person, rid } = player;
      const isByWealth = cost_type === 1;
      const alliance = allianceFor(player, isByWealth ? 'openByWealth' : 'openByGems');
      const boss = bosses.get(boss_id);
      // An unknown boss has no type and fails the first test, so boss is defined in the others. A
      // raid in any state blocks a second opening until the map is cleared.
      if (boss?.type !== 1 || boss.open_lv > alliance.lv || alliance.raids.has(boss_id)) {
        return refuse(codes.isDone);
      }
      if (!isRaidTime(world)) refuse(codes.isClosed);
      // Any cost_type but 1 means gems. Payment is the last step that can refuse, so a refused
      // request opens nothing. Wealth equal to the price is enough and leaves 0.
      if (!isByWealth) player.pay({ id: 'emoney', amount: boss.open_cost2 });
      else if (alliance.wealth < boss.open_cost1) refuse(codes.tooPoor);
      else alliance.wealth -= boss.open_cost1;
      openRaid(alliance, boss, isByWealth ? 1 : 2, person, world);
      pushRecord(alliance, world, rid);
      pushRaids(alliance, world, rid);
      return { boss_id, cost_type };
    },

    C2S_LEAGUE_PLAY_BOSS_REQ(player, { boss_id, hero_id }) {
      const { world, person, rid, state } = player;
      const alliance = allianceFor(player);
      const boss = bosses.get(boss_id);
      const raid = alliance.raids.get(boss_id);
      const hero = heroOf(player, hero_id);
      // A killed boss has a code of its own, so this comes before the general check, which would
      // answer isClosed.
      if (raid?.state === Killed) refuse(codes.isDead);
      if (!boss || !raid || isOver(raid) || !isRaidTime(world)) return refuse(codes.isClosed);
      // Comes after the checks, so that a request refused above leaves the player's raiders as
      // they were.
      attackWith(hero_id, state.raiders, world, codes.isDone);
      const fighting = fightingOf(person, hero, world);
      const is_kill = strike(alliance, boss, person, { id: hero_id, fighting }, world);
      pushRaids(alliance, world, rid);
      if (!is_kill) return { boss_id, hero_id };
      // Only the first row for the reward counts. Without a row, the prize is item 0 with amount
      // 0.
      const [reward] = rewards.with('reward_id', boss.reward_id);
      const prize = itemInfo(reward?.item_id ?? 0, reward?.number ?? 0);
      player.give(prize);
      pushRecord(alliance, world, rid);
      return {
        boss_id,
        hero_id,
        is_kill,
        kill_reward: { item_id: itemNumber(prize.id), item_num: prize.amount },
      };
    },

    C2S_LEAGUE_HERO_RECOVERY_REQ(player, { hero_id }) {
      revive(player, hero_id, player.state.raiders, allianceSettings().revivalItem, codes.isDone);
      return { hero_id };
    },

    C2S_LEAGUE_BOSS_RANK_REQ(player, { boss_id }) {
      const raid = allianceOf(player.person, player.world)?.raids.get(boss_id);
      // While the boss is alive, the reply has no ranks. Later, rows come in the order of each
      // member's first hit, not of damage, because updating a Map entry keeps its place.
      if (!raid || !isOver(raid)) return { boss_id };
      return {
        boss_id,
        killer_name: raid.killer,
        rank: [...raid.hits].map(([id, { damage, contribution }]) => ({
          id,
          name: player.world.personOf(id)?.name ?? '',
          data: [damage, 0, contribution],
        })),
      };
    },

    C2S_LEAGUE_BOSS_HISTORY_REQ(player, { boss_id, begin_time, count }) {
      const news = allianceOf(player.person, player.world)?.raids.get(boss_id)?.news ?? [];
      return { boss_id, data: pageOf(news, begin_time, count) };
    },
  },
});
