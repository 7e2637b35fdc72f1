import { ask } from '../../core/ask';
import { pickRandom } from '../../core/chance';
import { clock } from '../../core/clock';
import { hub, on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { time } from '../../engine/time';
import { HeroAttackRoster } from '../../game/heroRoster';
import { type ItemInfo, itemInfo } from '../../game/items';
import { ShopType } from '../../game/shop';
import type { Messages } from '../../net/protocol/messages';
import { endBattle } from '../../parts/bossBattle';
import {
  bossIsBeaten,
  DungeonTimeState,
  hitScore,
  noPlace,
  phaseAt,
  raidGoods,
  raidHours,
  raidIsClosed,
  waveReward,
} from './rules';
import { rankRewards, shouts, waves } from './tables';

declare module '../../core/services' {
  interface Services {
    DungeonProxy: DungeonProxy;
  }
}

type News = Messages['S2C_MONGOLIA_GET_DATA']['reward_record'];
export type Ranking = Messages['S2C_RANK_RET'];

/** Ranking types. */
export const RaidRanking = { Damage: 1, Score: 2 } as const;

export interface Hit {
  heroID: number;
  damage: number;
  isLast: boolean;
}
/** A hit on the fleet. The rewards are for defeating the ship. */
export interface FleetHit extends Hit {
  wave: number;
  rewards: ItemInfo[];
}
/** A hit on the admiral. The last one is paid for the player's place, from 0. */
export interface DinnerHit extends Hit {
  place: number;
}

/** The two daily raids: the fleet at noon, and its admiral at dinner. */
export class DungeonProxy extends Service {
  /** The current ship and its remaining health; undefined until received. */
  fleet: { wave: number; left: number } | undefined;
  /** Wins of all players against the fleet, latest first. */
  news: News = [];
  /** The admiral's health; undefined until received. */
  boss: { left: number; whole: number } | undefined;
  /** Players who have defeated the admiral, latest first. */
  killRanking: Messages['S2C_GLOBAL_GAERDAN_RET']['kill_data'] = [];
  /** Place with an unclaimed reward, from 0; -1 means none. */
  selfRank = -1;
  private isUpdatePlanned = false;
  readonly rankings = new Map<number, Ranking>();
  readonly sailors = new HeroAttackRoster((hero_id) =>
    ask('C2S_MONGOLIA_USE_BATTLE_TOKEN', { hero_id }, { reload: this.reload }),
  );
  readonly hosts = new HeroAttackRoster((hero_id) =>
    ask('C2S_GAERDAN_HERO_USE_ITEM_REQ', { hero_id }, { reload: this.reload }),
  );

  override readonly initialRequests = { C2S_USER_GAERDAN_REQ: {}, C2S_MONGOLIA_GET_DATA: {} };
  protected override on = on({
    NEW_DAY_COME: () => {
      this.sailors.take();
      this.hosts.take();
    },
    S2C_MONGOLIA_GET_DATA: (reply) => this.takeFleet(reply),
    S2C_MONGOLIA_REWARD_RECORD_NOTIFY: ({ reward_record }) => {
      if (reward_record) this.news = [reward_record, ...this.news];
    },
    S2C_USER_GAERDAN_RET: ({ data }) => {
      if (!data) return;
      this.selfRank = data.damage_rank;
      GameData.UserProxy.userInfo.chapter_score = data.scores;
      const heroes = (times: object) => Object.keys(times).map(Number);
      this.hosts.take(heroes(data.map_hero_played), heroes(data.map_hero_use_item));
    },
    S2C_GLOBAL_GAERDAN_RET: ({ cur_hp, total_hp, state, kill_data }) => {
      const wasThere = this.boss !== undefined && this.boss.left > 0;
      this.boss = { left: state === 0 ? 0 : cur_hp, whole: total_hp };
      this.killRanking = kill_data.toSorted((a, b) => b.time - a.time);
      const hasEnded = wasThere && this.boss.left === 0;
      if (ports.isOpen('UI_DungeonServer')) this.updateRanking(hasEnded);
      else if (hasEnded && ports.isOpen('UI_DungeonEnter')) void this.fetchPlace();
    },
    S2C_RANK_RET: (ranking) => {
      if (ranking.code === 0) this.rankings.set(ranking.rank_type, ranking);
    },
  });

  override start(): void {
    const { fleet, dinner } = raidHours();
    const isOpen = () => this.isOpen;
    GameData.ReminderProxy.registerCommand('CityName', isOpen, ['DungeonStart', 'DungeonEnd']);
    GameData.ShopProxy.shelves.set(ShopType.DungeonPoint, raidGoods);
    const daily = (time: number, key: string, event: 'DungeonStart' | 'DungeonEnd', run: () => void) =>
      clock.daily(
        time,
        key,
        () => {
          run();
          GameData.SoundProxy.refreshBGM();
          hub.send(event);
        },
        this.scope,
      );
    daily(fleet.begin, 'fleet lands', 'DungeonStart', this.requestFleet);
    daily(
      fleet.end + 1,
      'fleet leaves',
      'DungeonEnd',
      () => void endBattle('dungeon_63', 'UI_DungeonHeroSelect', 'UI_DungeonSelf'),
    );
    daily(dinner.begin, 'dinner begins', 'DungeonStart', this.requestBoss);
    daily(dinner.end + 1, 'dinner ends', 'DungeonEnd', () => {
      if (ports.isOpen('UI_DungeonServer')) void this.claimPlace();
      void endBattle('dungeon_64', 'UI_DungeonHeroSelect', 'UI_DungeonServer');
    });
  }

  /** Refetches everything when the result of a hit is unknown. */
  private readonly reload = (): void => {
    this.requestFleet();
    this.requestBoss();
    void this.requestUser();
  };

  // Phases

  getTimeState(): DungeonTimeState {
    return phaseAt(clock.todayTime());
  }

  get isOpen(): boolean {
    const phase = this.getTimeState();
    return phase === DungeonTimeState.inSelf || phase === DungeonTimeState.inServer;
  }

  /** Start of the next raid today. */
  get nextStart(): number {
    const { fleet, dinner } = raidHours();
    const begin = this.getTimeState() === DungeonTimeState.BeforSelf ? fleet.begin : dinner.begin;
    return clock.midnight() + begin;
  }

  /** Name of the player who has defeated the admiral today. */
  get killerOfToday(): string {
    return this.killRanking.findLast(({ time }) => clock.deltaDay(0, time) === 0)?.name ?? '';
  }

  getChat(type: number): string {
    const all = shouts.with('type', type);
    return pickRandom(all)?.shout ?? '';
  }

  // The fleet

  readonly requestFleet = (): void => {
    void ask('C2S_MONGOLIA_GET_DATA', {}, { isQuiet: true });
  };

  /** Like `requestFleet`, but shows the waiting indicator. */
  askFleet(): Promise<unknown> {
    return ask('C2S_MONGOLIA_GET_DATA', {});
  }

  private takeFleet({ code, wave, hp_left, reward_record, hero_fight }: Messages['S2C_MONGOLIA_GET_DATA']) {
    if (code !== 0) return;
    this.fleet = { wave, left: hp_left };
    this.news = reward_record.toReversed();
    this.sailors.takeTimes(
      hero_fight.map(({ hero_id: id, fight_time: fought, use_item_time: revived }) => ({
        id,
        fought,
        revived,
      })),
    );
  }

  /** Attacks the current ship. The next one follows as soon as it is defeated. */
  async attackFleet(hero_id: number): Promise<FleetHit | undefined> {
    const wave = waves.get(this.fleet?.wave ?? 0);
    const refusalPhrases = { [raidIsClosed]: 'dungeon_63' };
    const options = { isQuiet: true, refusalPhrases, reload: this.reload };
    const reply = await ask('C2S_MONGOLIA_ATTACK', { hero_id }, options);
    if (!reply || !wave || !this.fleet) return undefined;
    this.sailors.wasBattleHeros.add(hero_id);
    GameData.ItemProxy.addItem('chapter_score', wave.score);
    const isLast = reply.hp_left === 0;
    const next = isLast ? waves.get(wave.id + 1) : undefined;
    this.fleet = next ? { wave: next.id, left: next.hp } : { wave: wave.id, left: reply.hp_left };
    const found = reply.reward.map(({ id, num }) => itemInfo(id, num));
    const rewards = [...waveReward(wave, GameData.UserProxy.userInfo.brains), ...found];
    return { heroID: hero_id, damage: reply.damage, isLast, wave: wave.id, rewards };
  }

  // The admiral

  requestUser(isQuiet = false): Promise<unknown> {
    return ask('C2S_USER_GAERDAN_REQ', {}, { isQuiet });
  }

  readonly requestBoss = (): void => {
    void ask('C2S_GLOBAL_GAERDAN_REQ', {}, { isQuiet: true });
  };

  requestRanking(type: number): Promise<Ranking | undefined> {
    return GameData.RankingProxy.requestRanking(type, { isQuiet: true });
  }

  /** Updates the ranking during the dinner, at most once a second. */
  private updateRanking(hasEnded: boolean): void {
    if (hasEnded) void this.requestUser(true);
    if (this.isUpdatePlanned) return;
    this.isUpdatePlanned = true;
    time.after(
      1,
      () => {
        this.isUpdatePlanned = false;
        void this.requestRanking(RaidRanking.Damage);
      },
      this.scope,
    );
  }

  /** Attacks the admiral. Returns undefined if he was already defeated, or on failure. */
  async attackBoss(hero_id: number): Promise<DinnerHit | undefined> {
    const acceptedCodes = [bossIsBeaten, raidIsClosed];
    const options = { isQuiet: true, acceptedCodes, reload: this.reload };
    const reply = await ask('C2S_GAERDAN_FIGHT_REQ', { hero_id }, options);
    if (!reply) return undefined;
    void this.requestRanking(RaidRanking.Damage);
    this.requestBoss();
    if (reply.code !== 0) {
      if (reply.code === bossIsBeaten) this.selfRank = reply.rank;
      if (this.selfRank >= 0) void this.claimPlace();
      return undefined;
    }
    const { atk: damage, is_kill: isLast, rank: place } = reply;
    this.hosts.wasBattleHeros.add(hero_id);
    if (this.boss) this.boss = { ...this.boss, left: isLast ? 0 : reply.cur_hp };
    if (isLast) this.selfRank = place;
    GameData.ItemProxy.addItem('chapter_score', hitScore(damage) + (isLast ? scoreOf(place) : 0));
    return { heroID: hero_id, damage, isLast, place };
  }

  /** For players who have left the dinner before its end, but may still have a place. */
  private async fetchPlace(): Promise<void> {
    await this.requestUser(true);
    if (this.selfRank >= 0) await this.claimPlace();
  }

  /** Claims and shows the reward for the last dinner, if there is one. */
  async claimPlace(): Promise<void> {
    const options = { isQuiet: true, acceptedCodes: [noPlace], reload: () => void this.requestUser() };
    this.selfRank = -1;
    const reply = await ask('C2S_GAERDAN_DAMAGE_REWARD_REQ', {}, options);
    if (reply?.code !== 0) return;
    GameData.ItemProxy.addItem('chapter_score', scoreOf(reply.rank));
    ports.open('UI_DungeonServerRankingReward', { place: reply.rank });
  }
}

const scoreOf = (place: number): number => rankRewards.get(place + 1)?.score ?? 0;
