/*
 * Keeps today's state of the alliance's boss raids and sends the requests to open, attack and rank
 * them. Server messages are the main source: they update the states and, where views depend on it,
 * send ClanRaidChange. Actions also change the local state at once, so the screens needn't wait,
 * and then refetch to take in what other members did. At the daily end of the raid, bosses still
 * alive are marked as escaped and the raid screens close.
 */
import { ask } from '../../core/ask';
import { clock } from '../../core/clock';
import { hub, on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { descending, sortBy } from '../../core/sort';
import { HeroAttackRoster } from '../../game/heroRoster';
import { type ItemInfo, itemInfo } from '../../game/items';
import type { GlobalRankObj } from '../../net/protocol/messages';
import { NewsLog } from './news';
import { ClanBossState, refusals } from './rules';
import { allianceSettings, type Boss, bosses } from './tables';

declare module '../../core/services' {
  interface Services {
    ClanDungeonProxy: ClanDungeonProxy;
  }
}

declare module '../../core/events' {
  interface AppEvents {
    /** The state or the news of a raid has changed. */
    ClanRaidChange: [];
  }
}

/** Today's state of a boss. */
export interface ClanDungeonStateInfo {
  /**
   * Total damage by all members, not just the player's.
   */
  damage: number;
  /**
   * One of the ClanBossState values.
   */
  state: number;
  /**
   * Empty until a ranking reply names the killer.
   */
  killName: string;
  /** Loaded after the raid; highest damage first. */
  ranking: readonly GlobalRankObj[];
  news: NewsLog;
}

const { Alive, Killed, Escaped, NotOpened } = ClanBossState;

/** Values of `cost_type`. */
export const ClanDungeonOpenCMD = { money: 1, emoney: 2 } as const;
type Payment = keyof typeof ClanDungeonOpenCMD;

/**
 * The news log loads its own pages, quietly and for this boss only.
 */
const newState = (boss_id: number): ClanDungeonStateInfo => ({
  damage: 0,
  state: NotOpened,
  killName: '',
  ranking: [],
  news: new NewsLog((page) => ask('C2S_LEAGUE_BOSS_HISTORY_REQ', { ...page, boss_id }, { isQuiet: true })),
});

/** The alliance's raids on bosses. */
export class ClanDungeonProxy extends Service {
  private states = new Map<number, ClanDungeonStateInfo>();
  /** Id of the last boss opened. */
  visited = 0;
  /** Heroes that have fought a boss today. */
  readonly roster = new HeroAttackRoster((hero_id) =>
    ask('C2S_LEAGUE_HERO_RECOVERY_REQ', { hero_id }, { reload: this.reload }),
  );

  protected override on = on({
    EnterGameForHasRole: () => {
      if (GameData.ClanProxy.clanID !== 0) void this.requestInfos(true);
    },
    // Only damage and state come from the message; the killer, ranking and news of known bosses
    // are carried over. The map is built anew, so bosses missing from the message disappear.
    S2C_LEAGUE_BOSS_INFO_RET: ({ data }) => {
      const before = this.states;
      this.states = new Map(
        data.map(({ id, damage, state }) => [id, { ...(before.get(id) ?? newState(id)), damage, state }]),
      );
      const watched = this.states.get(this.visited);
      // News is fetched only if the damage of the boss last opened has changed. The player's own
      // hit is already in the local damage and asks for news itself.
      const isStruck = watched && watched.damage !== before.get(this.visited)?.damage;
      if (isStruck && ports.isOpen('UI_QVClanDungeon')) watched.news.requestNewest();
      hub.send('ClanRaidChange');
    },
    S2C_LEAGUE_BOSS_HISTORY_RET: ({ boss_id, data }) => {
      this.getState(boss_id).news.take(data);
      hub.send('ClanRaidChange');
    },
    S2C_LEAGUE_BOSS_RANK_RET: ({ boss_id, rank, killer_name }) => {
      const state = this.getState(boss_id);
      state.ranking = sortBy(
        rank,
        descending(({ data }) => data[0] ?? 0),
      );
      state.killName = killer_name;
    },
    S2C_USER_LEAGUE_RET: ({ data }) => {
      // Object keys are strings, but heroes are identified by numbers. A missing record gives an
      // empty list.
      const idsOf = (heroes: object = {}) => Object.keys(heroes).map(Number);
      this.roster.take(idsOf(data?.hero_played), idsOf(data?.hero_use_item));
    },
    NEW_DAY_COME: () => {
      this.roster.take();
      // Yesterday's raids are dropped; getState creates fresh, unopened states when they are next
      // needed.
      this.states.clear();
      hub.send('ClanRaidChange');
    },
  });

  override start(): void {
    // One past the end, when canUseCMD already refuses to open raids.
    clock.daily(allianceSettings().raidEnds + 1, 'end of the raid', () => void this.endRaids(), this.scope);
  }

  /** Bosses that are still alive escape. */
  private async endRaids(): Promise<void> {
    // Killed and unopened bosses keep their state.
    for (const state of this.states.values()) if (state.state === Alive) state.state = Escaped;
    hub.send('ClanRaidChange');
    if (!ports.isOpen('UI_QVClanDungeon')) return;
    await ports.alert('clandungeon_43');
    // The player may have closed either screen during the alert, so each is checked again. The
    // hero selection goes first.
    for (const id of ['UI_QVClanDungeonHeroSelect', 'UI_QVClanDungeon'] as const) {
      if (ports.isOpen(id)) ports.close(id);
    }
  }

  /**
   * Also stores the new state of an unknown boss; otherwise changes made to the returned object
   * would be lost.
   */
  getState(id: number): ClanDungeonStateInfo {
    const state = this.states.get(id) ?? newState(id);
    this.states.set(id, state);
    return state;
  }

  get isRaiding(): boolean {
    return [...this.states.values()].some(({ state }) => state === Alive);
  }

  hitPointsOf({ boss_id, hp }: Boss): number {
    // Never below zero: with 500 hit points and 700 damage, 0 are left.
    return Math.max(0, hp - this.getState(boss_id).damage);
  }

  /** In ms. */
  getCloseCountDown(): number {
    return Math.max(0, allianceSettings().raidEnds - clock.todayTime());
  }

  /**
   * The start counts as open and the end doesn't.
   */
  canUseCMD(): boolean {
    const { raidBegins, raidEnds } = allianceSettings();
    const time = clock.todayTime();
    return raidBegins <= time && time < raidEnds;
  }

  /** Refetches the state after a refusal or an unknown outcome. */
  private readonly reload = (): void => {
    // Both are needed, since a raid changes the alliance's wealth as well as the bosses.
    void GameData.ClanProxy.resync();
    void this.requestInfos(true);
  };

  requestInfos(isQuiet = false): Promise<unknown> {
    return ask('C2S_LEAGUE_BOSS_INFO_REQ', {}, { isQuiet });
  }

  /** Starts a raid, paid from the alliance's wealth or with the player's gems. */
  async openDungeon(id: number, payment: Payment): Promise<boolean> {
    const { ClanProxy, ItemProxy } = GameData;
    const boss = bosses.get(id);
    const clan = ClanProxy.getMyClan();
    const isByWealth = payment === 'money';
    if (!boss) return false;
    // The checks run in order and stop at the first that fails. Either payment needs the
    // openByGems right; paying from wealth needs openByWealth too. The gems are checked last and
    // only when they are the payment.
    if (!this.canUseCMD()) ports.toast('clan_3');
    else if (!ClanProxy.may('openByGems')) ports.toast('clan_146');
    else if (isByWealth && !ClanProxy.may('openByWealth')) ports.toast('clan_2');
    else if (isByWealth && clan.wealth < boss.open_cost1) ports.toast('clandungeon_13');
    else if (isByWealth || ItemProxy.hasEnoughItem('emoney', boss.open_cost2, 'clandungeon_12')) {
      const request = { boss_id: id, cost_type: ClanDungeonOpenCMD[payment] };
      if (!(await ask('C2S_LEAGUE_OPEN_BOSS_REQ', request, { reload: this.reload }))) return false;
      // Applied only once the server has agreed. Wealth is deducted here so that it is right
      // before the refetch completes.
      this.getState(id).state = Alive;
      if (isByWealth) clan.wealth -= boss.open_cost1;
      hub.send('ClanRaidChange');
      void ClanProxy.requestInfos();
      return true;
    }
    return false;
  }

  /** Attacks with a hero. Returns undefined if it didn't count, such as when the boss was dead already. */
  async requestAttack(
    boss: Boss,
    hero_id: number,
  ): Promise<{ damage: number; reward?: ItemInfo } | undefined> {
    const { ClanProxy, HeroProxy } = GameData;
    const { boss_id, hp } = boss;
    // A boss that is dead already is accepted as a reply, not treated as a failure, so that its
    // state can be corrected below.
    const reply = await ask(
      'C2S_LEAGUE_PLAY_BOSS_REQ',
      { boss_id, hero_id },
      { acceptedCodes: [refusals.isDead], reload: this.reload },
    );
    if (!reply) return undefined;
    const state = this.getState(boss_id);
    // The hero's strength, limited to the hit points left: strength 500 against 200 left gives
    // 200. This must come before the boss is marked as killed, which would leave 0.
    const damage = Math.min(HeroProxy.getHero(hero_id)?.fighting ?? 0, this.hitPointsOf(boss));
    const isDead = reply.is_kill || reply.code === refusals.isDead;
    if (isDead) Object.assign(state, { damage: hp, state: Killed });
    if (reply.code === refusals.isDead) {
      hub.send('ClanRaidChange');
      return undefined;
    }
    // Reached only if the attack counted, so a hero sent against a dead boss isn't used up.
    this.roster.wasBattleHeros.add(hero_id);
    // A killed boss already has its full hit points as damage; adding more would exceed them.
    if (!isDead) state.damage += damage;
    state.news.requestNewest();
    // Other members may have attacked too.
    void this.requestInfos(true);
    // Only the member who struck the last blow gets past this line, to the alliance's experience
    // and the reward.
    if (!reply.is_kill) return { damage };
    ClanProxy.gain(boss.clan_exp);
    const { item_id = 0, item_num = 0 } = reply.kill_reward ?? {};
    return { damage, reward: itemInfo(item_id, item_num) };
  }

  requestRanking(boss_id: number): Promise<unknown> {
    return ask('C2S_LEAGUE_BOSS_RANK_REQ', { boss_id });
  }
}
