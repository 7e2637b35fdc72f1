/*
 * Keeps the client's copy of the event and sends the player's actions to the server. Messages
 * arrive through the handlers in `on`, which write the fields and mostly announce
 * DemonQueenChange; the request methods wait for a reply and then patch the same fields. Actions
 * that change state pass a `reload`, so a refusal or an unknown outcome leads to fetching the
 * state again rather than guessing. Monsters live in one map by id and are updated in place, so
 * the boss, the pool and open screens share the same objects. The contests exist only after the
 * first event message, so their users must allow for undefined.
 */
import { ask } from '../../core/ask';
import { pickRandom } from '../../core/chance';
import { hub, on } from '../../core/hub';
import type { Text } from '../../core/phrases';
import { ports } from '../../core/ports';
import { RefillingCount } from '../../core/refillingCount';
import { GameData, Service } from '../../core/services';
import { type Side, TwoContests } from '../../game/activities/TwoContests';
import { HeroAttackRoster } from '../../game/heroRoster';
import { type ItemInfo, itemInfo, itemNumber } from '../../game/items';
import type { DemonQueenLeagueMonster, DemonQueenMonster, Messages } from '../../net/protocol/messages';
import { contestsOf, type EventMessage } from './contests';
import {
  applyInspiration,
  beatenCode,
  eventSettings,
  isChest,
  isLeft,
  searchPrice,
  searchRule,
} from './rules';
import { inspirations, type MonsterKind, monsters, shouts } from './tables';

declare module '../../core/services' {
  interface Services {
    DemonQueenProxy: DemonQueenProxy;
  }
}

declare module '../../core/events' {
  interface AppEvents {
    /** The event, a monster or the player's counters have changed. */
    DemonQueenChange: [];
  }
}

/** A demon or a chest. */
export interface Monster {
  readonly id: number;
  readonly kind: MonsterKind;
  hp: number;
  dead: boolean;
  killer: { id: number; name: string };
  finder: string;
  drop: ItemInfo | undefined;
  /** Points for the player's last hit; 0 if another player has beaten it. */
  gain: number;
  /** Damage by player, the highest first. */
  history: Messages['S2C_DEMON_QUEEN_GET_MONSTER_INFO']['damage_list'];
}

/** The result of an attack. */
export interface MonsterHit {
  monster: Monster;
  damage: number;
  points: number;
  isLast: boolean;
}

const maxNews = 10;

/** Returns the reward other than points. */
function dropIn(reward: Messages['S2C_DEMON_QUEEN_ATTACK']['reward']): ItemInfo | undefined {
  // Searches from the end, so of several entries the last one that isn't points wins; a reward of
  // points alone gives undefined.
  const drop = reward.findLast(({ id }) => id !== itemNumber('demon_queen_integral'));
  return drop && itemInfo(drop.id, drop.num);
}

/** The event of the demon queen: searches, fights, finds of the alliance, and contests. */
export class DemonQueenProxy extends Service {
  /** Undefined until the server has sent the event. */
  contests: TwoContests<EventMessage> | undefined;
  /**
   * By id. An entry is changed in place and not replaced, so a reference held by a screen sees new
   * health. It is emptied when another event starts.
   */
  readonly monsters = new Map<number, Monster>();
  /** Finds of the alliance. */
  pool: readonly Monster[] = [];
  /** 1 for ascending by kind, -1 for descending. */
  poolSortType = 1;
  boss: Monster | undefined;
  /**
   * Counted from the same reply that brings the boss; both stay at 0 until then.
   */
  remaining = { demons: 0, chests: 0 };
  /** Number of drums bought today. */
  inspireTimes = 0;
  /**
   * Searches bought: the server's number from the last event message plus the purchases confirmed
   * since. The price of the next one follows from it.
   */
  buyTimes = 0;
  /**
   * The rule is given as a function, so the level is read when the rule is needed and not once at
   * construction.
   */
  readonly searches = new RefillingCount(() => searchRule(GameData.UserProxy.userInfo.lv));
  /**
   * The arrow function reads `this.reload` only when it is called. That field is initialised
   * further down, so reading it here directly would give undefined.
   */
  readonly roster = new HeroAttackRoster((hero_id) =>
    ask('C2S_DEMON_QUEEN_USE_BATTLE_TOKEN', { hero_id }, { reload: this.reload }),
  );
  /** The last roster request failed; repeat it after reconnecting. */
  private hasRosterFailed = false;
  private news: readonly Messages['S2C_DEMON_QUEEN_KILL_NOTIFY'][] = [];

  override readonly initialRequests = { C2S_DEMON_QUEEN_ACTIVITY_GET: {} };
  protected override on = on({
    EnterGameForHasRole: () => {
      this.requestInfos();
      // The roster is not among the initial requests, so a failed one has to be repeated here
      // explicitly.
      if (this.hasRosterFailed) void this.requestRoster();
    },
    NEW_DAY_COME: () => {
      this.roster.take();
      this.requestInfos();
    },
    UserLvInit: () => this.contests?.settle(),
    UserLvChange: () => this.requestInfos(),
    S2C_DEMON_QUEEN_ACTIVITY_GET: ({ activity }) => {
      if (activity) this.applyEvent(activity);
    },
    S2C_DEMON_QUEEN_ACTIVITY_PERSONAL_END: ({ rank }) => this.contests?.win('personal', rank),
    S2C_DEMON_QUEEN_ACTIVITY_LEAGUE_END: ({ rank }) => this.contests?.win('team', rank),
    S2C_DEMON_QUEEN_ACTIVITY_PERSONAL_PROGRESS: ({ progress }) => this.setProgress('personal', progress),
    S2C_DEMON_QUEEN_ACTIVITY_LEAGUE_PROGRESS: ({ progress }) => this.setProgress('team', progress),
    S2C_DEMON_QUEEN_KILL_NOTIFY: (news) => {
      this.news = [news, ...this.news].slice(0, maxNews);
    },
    S2C_DEMON_QUEEN_MONSTER_NUM: ({ code, boss, num }) => {
      // A refusal or a reply without a boss leaves the previous boss and counts in place.
      if (code !== 0 || !boss) return;
      this.boss = this.setMonster(boss);
      // Adds up the numbers of the kinds that pass the test. With 3 of a demon, 2 of a chest and 4
      // of an unknown kind, demons become 3 and chests 2; the unknown ones count in neither.
      const count = (isWanted: (kind: MonsterKind) => boolean) =>
        num.reduce((sum, { cfg_id, num }) => {
          const kind = monsters.get(cfg_id);
          return kind && isWanted(kind) ? sum + num : sum;
        }, 0);
      this.remaining = { demons: count((kind) => !isChest(kind)), chests: count(isChest) };
      hub.send('DemonQueenChange');
    },
    S2C_DEMON_QUEEN_GET_LEAGUE_MONSTER: ({ code, monster }) => {
      if (code !== 0) return;
      // The pool holds the very objects of the map, so a later message about one of them also
      // updates the pool.
      this.pool = monster.map((each) => this.setMonster(each));
      hub.send('DemonQueenChange');
    },
    S2C_DEMON_QUEEN_GET_MONSTER_INFO: ({ code, monster, damage_list }) => {
      if (code !== 0 || !monster) return;
      // Sorts a copy and leaves the message's own list as it is. Damages of 20, 50 and 30 become
      // 50, 30, 20.
      this.setMonster(monster).history = damage_list.toSorted((a, b) => b.damage - a.damage);
      hub.send('DemonQueenChange');
    },
    S2C_DEMON_QUEEN_HERO_FIGHT_TIME: ({ code, data }) => {
      if (code !== 0) return;
      this.roster.takeTimes(
        data.map(({ hero_id: id, fight_time: fought, use_fight_token_time: revived }) => ({
          id,
          fought,
          revived,
        })),
      );
    },
  });

  requestInfos(): void {
    this.refetch({ isQuiet: true });
  }

  /** Loads which heroes have fought today. */
  async requestRoster(): Promise<void> {
    // A missing reply sets the flag and a later success clears it, so only the latest request
    // counts.
    this.hasRosterFailed = !(await ask('C2S_DEMON_QUEEN_HERO_FIGHT_TIME', {}, { isQuiet: true }));
  }

  /** Refetches the state after a refusal or an unknown outcome. */
  private readonly reload = (): void => {
    this.requestInfos();
    void this.requestRoster();
  };

  // Event

  private applyEvent(message: EventMessage): void {
    const { contests: before } = this;
    // The start time tells events apart. The first message also enters here, since there is no
    // earlier contest to compare with. Ids are used again by the next event, so old monsters must
    // be gone before setMonster could mistake a new one for them.
    if (before?.personal.startTime !== message.start_time) {
      this.monsters.clear();
      this.pool = [];
      if (ports.isOpen('UI_DemonQueen')) void this.requestLeft();
    }
    if (before) before.update(message);
    else this.contests = new TwoContests(message, contestsOf(this.reload));
    this.contests?.settle();
    this.inspireTimes = message.inspire_times;
    this.buyTimes = message.buy_search_times;
    // The count and the moment it was worked out belong together, because refilling continues from
    // that moment.
    this.searches.state = { value: message.search_times, since: message.search_last_calc_time };
    // Happens on each event message, even for the same event, so a refetch also empties the list
    // of kills.
    this.news = [];
    hub.send('ActivityChange');
    hub.send('DemonQueenChange');
  }

  private setProgress(side: Side, progress: number): void {
    // Progress that arrives before the event itself is dropped; the event message brings its own
    // figures.
    if (this.contests) this.contests[side].progress = progress;
    hub.send('DemonQueenChange');
  }

  /** Returns the latest kills, newest first. */
  getNews(): Text[] {
    // A kind missing from the table scores 0, and a kill without a reward is shown with item 0 and
    // number 0.
    return this.news.map(({ name, monster_cfg_id, reward }) => [
      'demonqueen_40',
      {
        name,
        score: monsters.get(monster_cfg_id)?.accumulate_score ?? 0,
        item: GameData.ItemProxy.getItemName(reward?.id ?? 0),
        number: reward?.num ?? 0,
      },
    ]);
  }

  /** Why the player can't take part yet; undefined if nothing prevents it. */
  get obstacle(): Text | undefined {
    const { openLv } = eventSettings();
    // Reaching the level is enough: with an opening level of 10, level 9 gets the text and level
    // 10 gets undefined.
    const isReady = GameData.UserProxy.userInfo.lv >= openLv;
    return isReady ? undefined : ['demonqueen_51', [GameData.LevelProxy.getLvConfig(openLv).name]];
  }

  getShout(): string {
    const { all } = shouts;
    return pickRandom(all)?.description ?? '';
  }

  /** Number of rewards to claim. */
  get reminderCnt(): number {
    return this.contests?.reminderCnt ?? 0;
  }

  // Searches

  requestLeft(): Promise<unknown> {
    return ask('C2S_DEMON_QUEEN_MONSTER_NUM', {}, { isQuiet: true });
  }

  /** Searches for a demon or chest. */
  async requestFind(): Promise<Monster | undefined> {
    const reply = await ask('C2S_DEMON_QUEEN_SEARCH_MONSTER', {}, { reload: this.reload });
    // Sent whether or not the search succeeded, so the remaining numbers are refreshed after a
    // refusal too.
    void this.requestLeft();
    if (!reply?.monster) return undefined;
    // Spent only once a monster has come back; a failed search costs nothing here, and the reload
    // brings the server's count.
    this.searches.spend(1);
    hub.send('DemonQueenChange');
    return this.setMonster(reply.monster);
  }

  get timesPrice(): number {
    return searchPrice(this.buyTimes);
  }

  /**
   * Checks the gems first, then asks the server, and only a reply changes the counters. Raising
   * `buyTimes` moves `timesPrice` on to the next purchase.
   */
  async requestBuyTimes(): Promise<void> {
    if (!GameData.ItemProxy.hasEnoughItem('emoney', this.timesPrice, 'clan_18')) return;
    if (!(await ask('C2S_DEMON_QUEEN_BUY_SEARCH_TIMES', {}, { reload: this.reload }))) return;
    this.buyTimes++;
    // Infinity as the second argument means that no finite bound applies to a bought search.
    this.searches.add(1, Number.POSITIVE_INFINITY);
    hub.send('DemonQueenChange');
  }

  async requestInspire(): Promise<boolean> {
    // The number of drums bought is also the index of the next one: after 2 purchases it is entry
    // 2, the third. Past the end there is nothing left to buy.
    const next = inspirations.all[this.inspireTimes];
    if (!next) {
      ports.toast('demonqueen_55');
      return false;
    }
    if (!GameData.ItemProxy.hasEnoughItem('emoney', next.emoney_price, true)) return false;
    const reply = await ask('C2S_DEMON_QUEEN_INSPIRE', {}, { reload: this.reload });
    if (!reply) return false;
    // Takes the server's number instead of adding 1, so the client can't drift from it.
    this.inspireTimes = reply.inspire_times;
    hub.send('DemonQueenChange');
    return true;
  }

  // Finds of the alliance

  get hasPool(): boolean {
    // A guild id of 0 means that the player belongs to no alliance.
    return GameData.UserProxy.userInfo.guildID > 0;
  }

  get livePool(): Monster[] {
    return this.pool.filter((monster) => isLeft(monster.kind, monster));
  }

  get isPoolFull(): boolean {
    // Beaten or opened finds don't count towards the limit, and without an alliance the pool is
    // never full.
    return this.hasPool && this.livePool.length >= eventSettings().poolLimit;
  }

  requestPool(): Promise<unknown> {
    return ask('C2S_DEMON_QUEEN_GET_LEAGUE_MONSTER', {});
  }

  // Demons and chests

  private setMonster(message: DemonQueenMonster | DemonQueenLeagueMonster): Monster {
    const known = this.monsters.get(message.monster_id);
    const monster: Monster = known ?? {
      id: message.monster_id,
      kind: monsters.get(message.cfg_id) ?? monsters.all[0]!,
      hp: 0,
      dead: false,
      killer: { id: 0, name: '' },
      finder: '',
      drop: undefined,
      gain: 0,
      history: [],
    };
    this.monsters.set(monster.id, monster);
    monster.hp = message.hp;
    monster.dead = message.dead;
    monster.killer = { id: message.killer, name: message.killer_name };
    // Only some messages name the finder; the others must not wipe out a name that is already
    // known.
    if ('owner_name' in message) monster.finder = message.owner_name;
    // A message without a drop keeps the earlier one, such as the drop requestAttack has just
    // stored.
    if (message.drop) monster.drop = itemInfo(message.drop.id, message.drop.num);
    return monster;
  }

  /** Loads the health of a monster, and who has damaged it. */
  async requestMonster(id: number, isQuiet = false): Promise<Monster | undefined> {
    // Requests for several monsters can be under way at once, so a reply is accepted only if it
    // carries the id asked for.
    const matches = ({ monster }: Messages['S2C_DEMON_QUEEN_GET_MONSTER_INFO']) => monster?.monster_id === id;
    const reply = await ask('C2S_DEMON_QUEEN_GET_MONSTER_INFO', { monster_id: id }, { matches, isQuiet });
    // The message handler has stored the monster by then, so the result is the shared object with
    // its history and not a second copy.
    return reply && this.monsters.get(id);
  }

  /** Returns a hero's value in fights, including the drums. */
  fightingOf(heroID: number): number {
    // A hero who isn't found counts as 0 before the drums are applied.
    return applyInspiration(GameData.HeroProxy.getHero(heroID)?.fighting ?? 0, this.inspireTimes);
  }

  /**
   * Attacks a monster. Returns undefined on failure, and a hit without damage if another player has beaten
   * the monster.
   */
  async requestAttack(monster: Monster, hero_id: number): Promise<MonsterHit | undefined> {
    const request = { monster_id: monster.id, hero_id };
    // The server may have carried out an attack whose reply was lost, so the monster's health is
    // fetched along with the usual state.
    const reload = () => {
      this.reload();
      void this.requestMonster(monster.id);
    };
    // Accepting this code makes "already beaten" arrive as a reply, so it can be told from a real
    // failure.
    const options = { isQuiet: true, acceptedCodes: [beatenCode], reload };
    const reply = await ask('C2S_DEMON_QUEEN_ATTACK', request, options);
    if (!reply) return undefined;
    // Comes before the check of the code, so the hero counts as having fought even if the monster
    // was already beaten.
    this.roster.wasBattleHeros.add(hero_id);
    if (reply.code === beatenCode) {
      // Awaited, so that the killer's name and the health are up to date when the caller shows the
      // result.
      await this.requestMonster(monster.id);
      return { monster, damage: 0, points: 0, isLast: true };
    }
    const isLast = reply.hp_left === 0;
    monster.hp = reply.hp_left;
    if (isLast) {
      const { roleID, name } = GameData.UserProxy.userInfo;
      const killer = { id: roleID, name };
      // Filled in at once, so the caller can show the outcome without waiting for the refetch
      // below. That refetch doesn't touch `gain`.
      Object.assign(monster, { dead: true, killer, drop: dropIn(reply.reward), gain: reply.point });
    }
    void this.requestMonster(monster.id);
    return { monster, damage: reply.damage, points: reply.point, isLast };
  }

  /** Refreshes the finds of the alliance and the ranking, if they are open. */
  refreshLists(): void {
    if (ports.isOpen('UI_DemonQueenPool')) void this.requestPool();
    if (ports.isOpen('UI_DemonQueen')) void this.contests?.personal.requestRank(true);
  }

  /** Opens a chest with its key, and returns its content. */
  async requestOpen(chest: Monster): Promise<{ drop: ItemInfo | undefined } | undefined> {
    const reply = await ask(
      'C2S_DEMON_QUEEN_OPEN_TREASURE',
      { monster_id: chest.id },
      { reload: this.reload },
    );
    void this.requestLeft();
    if (!reply) return undefined;
    // The reply isn't a monster message and the chest isn't fetched again here, so the shared
    // object is marked by hand.
    chest.dead = true;
    // The wrapping object separates an opened chest without a drop, `{ drop: undefined }`, from a
    // failed request, which gives undefined.
    return { drop: dropIn(reply.reward) };
  }
}
