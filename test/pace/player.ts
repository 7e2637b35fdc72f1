/*
 * Plays the game as one simulated person on a game server in the same process, whose clock the
 * player moves. For each day, playDay calls act again and again, which tries activities by
 * priority until one succeeds. Activities send their requests through ask, which books the changed
 * resources in the ledger and then lets the time pass that a person would need. A refused request
 * takes no time and counts as not possible now. After each step recordNews notes what has appeared
 * for the first time.
 */
import type { GameServer } from '../../server/game';
import { openWorld } from '../../server/play';
import type { Player } from '../../server/player';
import { Refusal } from '../../server/refusal';
import { timeRewardTiers } from '../../src/features/activities/tables';
import { ClanBossState } from '../../src/features/alliances/rules';
import { powerGifts, presents } from '../../src/features/beauties/tables';
import { checkpointAt, fight, foesOf, isAtBoss, positionAt } from '../../src/features/campaign/rules';
import { chapters } from '../../src/features/campaign/tables';
import { bookCosts, bookTemplates, levelCosts, peerages } from '../../src/features/heroes/tables';
import { affairOrder } from '../../src/features/offices/affairs/rules';
import { type BusinessType, capOf, levyOrder } from '../../src/features/offices/business/rules';
import { heroOf as heroWanted, targetOf } from '../../src/features/quests/rules';
import { QuestKind, type QuestRow, quests } from '../../src/features/quests/tables';
import { firstUnmet } from '../../src/features/unlocking/rules';
import { features } from '../../src/features/unlocking/tables';
import type { ItemId } from '../../src/game/items';
import type { Messages, Replies, RequestName, Sendable } from '../../src/net/protocol/messages';
import { Ledger } from './ledger';

/**
 * The message that answers a request, or just an object if no reply is listed for it.
 */
type Reply<N> = N extends keyof Replies ? Messages[Replies[N]] : object;

/** Something that is new to the player. */
export interface News {
  /**
   * Starts at 1.
   */
  day: number;
  /** Minute of play on that day. */
  minute: number;
  /**
   * A label such as `quest 12` or `married 1`. In the rescues it is a source from the ledger
   * instead.
   */
  what: string;
}

/** Names of requests in the ledger. */
const sources: Partial<Record<RequestName, string>> = {
  C2S_BUSINESS_COLLECT: 'levies',
  C2S_AFFAIRS_COLLECT: 'petitions',
  C2S_CHAPTER_PLAY_REQ: 'fights',
  C2S_FIND_DISCOVERY_REQ: 'visits',
  C2S_HERO_LVUP_REQ: 'viziers',
  C2S_LIVENESS_GET_REWARD: 'chests',
  C2S_MAIL_ATTACHMENTS: 'letters',
  C2S_PERSONAL_REWARD_ACTIVITY_GET_REWARD: 'activities',
  C2S_GET_SEVEN_DAY_REWARD: 'the first days',
  C2S_PRISON_PLAY_REQ: 'prison',
  C2S_USE_PROP: 'the bag',
};
/**
 * All quest rewards come through the same request, so here the kind of the quest names the source.
 */
const questSources = {
  [QuestKind.Daily]: 'daily tasks',
  [QuestKind.Achievement]: 'achievements',
  [QuestKind.Main]: 'main quests',
};

const evening = Date.UTC(2026, 4, 12, 11);
const minute = 60_000;

/** Simulates a player who follows the quests, and needs time for every tap. */
export class PacePlayer {
  readonly news: News[] = [];
  readonly game: GameServer;
  readonly player: Player;
  readonly ledger: Ledger;
  private now = evening;
  private dayStart = evening;
  private day = 1;
  /**
   * Labels that are already in the news.
   */
  private readonly seen = new Set<string>();
  /** What has paid for a level that was too expensive before, and when. */
  readonly rescues: News[] = [];
  /** Cost of the level that is too expensive now. */
  private missingCost = 0;
  /** The longest time with money for more than 20 levels of the best hero, in minutes. */
  longestSurplus = 0;
  /**
   * The last time when the money paid for at most 20 levels. A surplus is measured from here.
   */
  private spentAt = evening;
  /**
   * Zero lets the first call of emptyFull look at the offices at once.
   */
  private checkedAt = 0;

  /** Main quests alone still need money, soldiers and merit. */
  constructor(private readonly doesOnlyMainQuests = false) {
    // The world takes its time from this player. Callbacks given to `after` are dropped, and wait
    // calls catchUp whenever the clock has moved.
    this.game = openWorld({ now: () => this.now, after: () => () => {} }).game;
    this.game.world.startBots();
    this.player = this.game.world.newPlayer(1, 1);
    this.ledger = new Ledger(this.player);
    // The ledger starts from zero, so the initial resources need a source of their own. Otherwise
    // they would count as gains from the first request.
    this.note('the beginning');
    this.ask('C2S_SELECT_MEMBER', { member_id: 1001, name: 'Pace' }, 60);
    this.recordNews();
  }

  /** Plays for a time, then skips to the same time of the next day. */
  playDay(minutes: number): void {
    const { person, world } = this.player;
    this.dayStart = this.now;
    // Keeps the night out of the surplus.
    this.spentAt = this.now;
    if (person.day !== world.day) world.beginDay(this.player);
    // Books what the change of day has brought, before the first request can get the credit for
    // it.
    this.note('the new day');
    const end = this.now + minutes * minute;
    while (this.now < end) {
      // When nothing is possible, a minute passes before the next try.
      if (!this.act()) this.wait(60);
      this.recordNews();
    }
    this.day++;
    // After 60 minutes of play this skips 23 hours. The last activity may run past the end, so the
    // next day can begin a little later.
    this.wait((24 * 60 - minutes) * 60);
  }

  get mainQuest(): QuestRow | undefined {
    // Each read sends a request, though one that takes no time.
    return this.quests(QuestKind.Main)[0]?.row;
  }

  private get minute(): number {
    return Math.floor((this.now - this.dayStart) / minute);
  }

  private note(source: string): void {
    this.ledger.note(source, this.day, this.minute);
    // Zero means that no level is waiting for money. Otherwise the source that first brings the
    // money up to the cost is the rescue: if 100 is missing and a levy raises 80 to 110, the
    // levies are noted once.
    if (this.missingCost === 0 || this.player.count('money') < this.missingCost) return;
    this.rescues.push({ day: this.day, minute: this.minute, what: source });
    this.missingCost = 0;
  }

  /** Cost of the best hero's next level. */
  get bestLevelCost(): number {
    // Without heroes the maximum is -Infinity, which has no row, so the cost is 0 as for any level
    // without a row.
    const best = Math.max(...[...this.player.state.heroes.values()].map(({ lv }) => lv));
    return levelCosts.get(best)?.cost ?? 0;
  }

  private wait(seconds: number): void {
    // Runs before the clock moves, so the seconds of this wait count towards a surplus only at the
    // next call. If the best hero's level costs 50, a surplus begins above 1000.
    if (this.player.count('money') <= 20 * this.bestLevelCost) this.spentAt = this.now;
    this.longestSurplus = Math.max(this.longestSurplus, (this.now - this.spentAt) / minute);
    this.now += seconds * 1000;
    this.game.world.catchUp();
  }

  /** Sends a request that takes the player some seconds. */
  private ask<N extends RequestName>(
    name: N,
    values: Sendable<N>,
    seconds = 0,
    source = sources[name] ?? name,
  ): Reply<N> | undefined {
    try {
      // The defaults fill in the fields that the caller leaves out.
      const reply = this.game.handle(this.player, name, { ...this.game.defaultMessage(name), ...values });
      // Books the changes before time passes. What catchUp brings afterwards falls to the next
      // note.
      this.note(source);
      this.wait(seconds);
      return reply as Reply<N>;
    } catch (error) {
      // A refusal is an ordinary answer: the rules do not allow this now. Any other error is a
      // fault in the game and must end the test.
      if (error instanceof Refusal) return undefined;
      throw error;
    }
  }

  private has(item: ItemId): boolean {
    return this.player.count(item) > 0;
  }

  private quests(kind: QuestKind) {
    const { quests: all = [] } = this.ask('C2S_ROLE_QUESTS', {}) ?? {};
    // Keeps the quests of one kind and joins each with its row. A quest without a row is dropped.
    return all.flatMap(({ quest_id, progress, is_finish }) => {
      const row = quests.get(quest_id);
      return row?.first_type === kind ? [{ row, progress, is_finish }] : [];
    });
  }

  private act(): boolean {
    // The order is the priority. The search stops at the first success, and the next call starts
    // again from the top, so a finished main quest is claimed before anything else is done.
    return (
      this.claim(QuestKind.Main, 8) ||
      this.rise() ||
      this.emptyFull() ||
      this.spend() ||
      this.followQuest() ||
      (this.doesOnlyMainQuests ? [...this.basicIncome, this.raiseHero, this.battle] : this.dailyWork).some(
        (each) => each(),
      )
    );
  }

  private claim(kind: QuestKind, seconds: number): boolean {
    // A quest whose reward has been taken keeps its progress, so is_finish has to be checked too.
    const done = this.quests(kind).find(
      ({ row, progress, is_finish }) => !is_finish && progress >= targetOf(row),
    );
    if (!done) return false;
    const { quest_id } = done.row;
    return this.ask('C2S_ROLE_QUEST_GET_REWARD', { quest_id }, seconds, questSources[kind]) !== undefined;
  }

  /**
   * Tries without checking the conditions first, as many activities here do. The server decides,
   * and a refusal gives false.
   */
  private readonly rise = () => this.ask('C2S_ROLE_LVUP_REQ', {}, 15) !== undefined;

  /** Accepts beauties as gifts for the player's power. */
  private readonly welcome = () =>
    powerGifts.all.some(({ id }) => this.ask('C2S_COMBAT_GIFT_GET_GIFT', { id }, 15) !== undefined);

  /**
   * Goes from the lowest threshold up and stops at the first chest that is granted, so one call
   * opens one chest.
   */
  private readonly openChest = () =>
    [10, 30, 60, 100, 140].some(
      (liveness) => this.ask('C2S_LIVENESS_GET_REWARD', { liveness }, 4) !== undefined,
    );

  /** Does what the main quest asks for, if possible now. */
  private followQuest(): boolean {
    const quest = this.mainQuest;
    // A deed without an entry in ways counts as impossible, and act goes on to other work.
    return quest !== undefined && (this.ways[quest.deed]?.(quest) ?? false);
  }

  private readonly collect = (type: BusinessType) => {
    const { data = [] } = this.ask('C2S_BUSINESS_GET_DATA', {}) ?? {};
    const collect_times = data.find((each) => each.type === type)?.remain_times ?? 0;
    // Collects all remaining times in one request, and sends none if nothing remains.
    return collect_times > 0 && this.ask('C2S_BUSINESS_COLLECT', { type, collect_times }, 1.5) !== undefined;
  };

  /** Checks once a minute for an office that has reached its limit. */
  private emptyFull(): boolean {
    // While no office is full, this looks only once a minute. After a find checkedAt stays as it
    // was, so the next call looks for another full office at once.
    if (this.now < this.checkedAt + minute) return false;
    const { data = [] } = this.ask('C2S_BUSINESS_GET_DATA', {}) ?? {};
    const { lv } = this.player.person;
    const full = data.find(({ type, remain_times }) => remain_times >= capOf(type as BusinessType, lv));
    if (!full) this.checkedAt = this.now;
    return full !== undefined && this.collect(full.type as BusinessType);
  }

  private readonly answer = () => this.ask('C2S_AFFAIRS_COLLECT', { type: 1 }, 8) !== undefined;

  /** Raises the hero that a quest names, otherwise the one with the lowest level. */
  private readonly raiseHero = () => {
    const { heroes } = this.player.state;
    const { mainQuest } = this;
    const cheapest = [...heroes.values()].sort((a, b) => a.lv - b.lv);
    // Falls back to the lowest level if the player does not have the hero that the quest names. At
    // least one hero must exist.
    const hero = (mainQuest?.deed === 'heroLevel' && heroes.get(heroWanted(mainQuest))) || cheapest[0]!;
    const rank = peerages.get(hero.peerage_lv);
    // At the highest level of its peerage a hero needs the next peerage first. If that is refused,
    // no other hero is tried.
    if (hero.lv === rank?.hero_lv_max) {
      return this.ask('C2S_HERO_PEERAGE_LVUP_REQ', { hero_id: hero.hero_id }, 10) !== undefined;
    }
    // A level without a row counts as unaffordable, so no request is sent for it.
    const cost = levelCosts.get(hero.lv)?.cost ?? Number.POSITIVE_INFINITY;
    if (this.player.count('money') < cost) {
      // From now on note watches for the source that brings this much money.
      this.missingCost = cost;
      return false;
    }
    return this.ask('C2S_HERO_LVUP_REQ', { hero_id: hero.hero_id, up_lv: 1 }, 0.4) !== undefined;
  };

  /** Spends money when it would pay for three levels of the best hero. */
  private spend(): boolean {
    // If the best hero's level costs 100, spending starts at 301. The money goes to the hero that
    // raiseHero picks, which need not be the best one.
    return this.player.count('money') > 3 * this.bestLevelCost && this.raiseHero();
  }

  private readonly battle = () => {
    const { player } = this;
    const at = positionAt(player.person.fightsWon);
    if (isAtBoss(at)) {
      const { fought } = player.state.campaign;
      // Only a hero who has not fought yet can face the boss. If there is none, no request is
      // sent.
      const hero = [...player.state.heroes.keys()].find((id) => !fought.has(id));
      return hero !== undefined && this.ask('C2S_CHAPTER_BOSS_REQ', { hero_id: hero }, 8) !== undefined;
    }
    const checkpoint = checkpointAt(at);
    const foes = checkpoint && foesOf(checkpoint, at.node);
    const ours = {
      soldiers: player.count('soldier'),
      force: player.world.strengthOf(player.person).force,
    };
    // Works out the fight with the shared rules first and sends it only if it would be won.
    // Otherwise act turns to other work, which may bring soldiers or strength.
    if (!foes || !chapters.get(at.chapterId) || !fight(ours, foes).hasWon) return false;
    return this.ask('C2S_CHAPTER_PLAY_REQ', {}, 12) !== undefined;
  };

  private readonly study = () => {
    const { study, heroes } = this.player.state;
    // Finished studies come before new ones. Seats count from 0 in the state but from 1 in
    // requests, hence the added 1.
    if (study.some(({ hero, until }, at) => hero > 0 && until <= this.now && this.finishStudy(at + 1))) {
      return true;
    }
    const seat = study.findIndex(({ hero }) => hero === 0);
    const free = [...heroes.keys()].find((id) => !study.some(({ hero }) => hero === id));
    // Nothing to do if every seat is taken or every hero is studying.
    if (seat < 0 || !free) return false;
    return this.ask('C2S_ACADEMY_STUDY_REQ', { map_seat_hero: { [seat + 1]: free } }, 8) !== undefined;
  };
  private readonly finishStudy = (seat_id: number) =>
    this.ask('C2S_ACADEMY_FINISH_REQ', { seat_id }, 4) !== undefined;

  private readonly worship = () => this.ask('C2S_RANK_WORSHIP_REQ', { rank_type: 5 }, 8) !== undefined;
  private readonly bow = () => {
    const { map_title_info = {} } = this.ask('C2S_GLOBAL_PALACE_REQ', {}) ?? {};
    // The first title in the reply will do. Object keys are strings, so it is turned back into a
    // number.
    const target_title_id = Number(Object.keys(map_title_info)[0]);
    return this.ask('C2S_RECEIVE_REWARD_REQ', { target_title_id }, 12) !== undefined;
  };
  private readonly shop = () =>
    this.ask('C2S_BUY_REQ', { type: 2, goods_id: 1001, count: 1 }, 10) !== undefined;

  private readonly readBook = () =>
    [...this.player.state.heroes.values()].some(({ hero_id, peerage_lv, book_exp, books }) =>
      books.some(({ id, lv }, book_idx) => {
        const { star = 0, type } = bookTemplates.get(id) ?? {};
        const cost = bookCosts.with('star', star).find((row) => row.type === type);
        // Goes on to the next book if there is no cost for another level or the hero's peerage
        // does not allow one.
        if (!cost || lv >= (peerages.get(peerage_lv)?.book_lv_max ?? 0)) return false;
        // Type 0 pays with book_exp, if that covers the cost. With 40 of 50 it is type 1, which
        // needs the item checked below.
        const lvup_type = book_exp >= cost.book_exp ? 0 : 1;
        if (lvup_type === 1 && !this.has(cost.items[0]!.cost.id)) return false;
        return this.ask('C2S_HERO_BOOK_LVUP_REQ', { hero_id, book_idx, lvup_type }, 1.5);
      }),
    );

  /**
   * A reply is an object and counts as true, a refusal is undefined. So the search ends with the
   * first request that is granted.
   */
  private readonly train = () =>
    [...this.player.state.heroes.values()].some(
      ({ hero_id, skill_exp }) =>
        skill_exp > 0 &&
        [0, 1].some((skill_idx) =>
          this.ask('C2S_HERO_SKILL_LVUP_REQ', { hero_id, skill_idx, up_lv: 1 }, 0.5),
        ),
    );

  private readonly greet = () =>
    this.ask('C2S_BEAUTY_RANDOM_GREETING', { times: 1, conception: true }, 8) !== undefined;
  /** Uses a pill if needed, and gems if there is none. */
  private readonly greetMore = () =>
    this.greet() || this.ask('C2S_BEAUTY_RECOVER_STAMINA', {}, 5) !== undefined || this.call();
  private readonly call = () =>
    [...this.player.state.beauties.keys()].some((beauty_id) =>
      this.ask('C2S_BEAUTY_EXACT_GREETING', { beauty_id }, 8),
    );
  /**
   * Checks the bag first, so that requests go out only for presents that the player has.
   */
  private readonly present = () =>
    [...this.player.state.beauties.keys()].some((beauty_id) =>
      presents.all.some(
        ({ id }) => this.has(id) && this.ask('C2S_BEAUTY_AWARD', { beauty_id, item_id: id, item_num: 1 }, 3),
      ),
    );
  private readonly teachBeauty = () =>
    [...this.player.state.beauties.keys()].some((beauty_id) =>
      [0, 1, 2, 3, 4, 5].some((skill_idx) =>
        this.ask('C2S_BEAUTY_UPGRADE_SKILL', { beauty_id, skill_idx }, 3),
      ),
    );

  private readonly foster = () =>
    [...this.player.state.children.keys()].some((child_id) =>
      this.ask('C2S_CHILDREN_TRAIN_TRAIN', { param: [{ child_id, times: 1 }] }, 4),
    );
  /**
   * If no child can be trained, one recovers its stamina, and a later call trains it.
   */
  private readonly fosterMore = () =>
    this.foster() ||
    [...this.player.state.children.keys()].some((id) =>
      this.ask('C2S_CHILDREN_TRAIN_RECOVER_STAMINA', { child_id: [id] }, 4),
    );
  private readonly examine = () =>
    [...this.player.state.children.keys()].some((child_id) =>
      this.ask('C2S_CHILDREN_TRAIN_EXAM', { child_id }, 15),
    );
  private readonly marry = () =>
    this.player.person.adults.some(({ child_id }) => {
      const { blind_date_list = [] } = this.ask('C2S_MARRIAGE_BLIND_DATE_LIST', { child_id }) ?? {};
      // Tries the partners in turn. For each, `??` repeats a refused request without cost_type, so
      // that the default applies.
      return blind_date_list.some(
        ({ rid, child_id: target_child_id }) =>
          this.ask('C2S_MARRIAGE_ACCEPT', { child_id, target_rid: rid, target_child_id, cost_type: 1 }, 25) ??
          this.ask('C2S_MARRIAGE_ACCEPT', { child_id, target_rid: rid, target_child_id }, 25),
      );
    });

  private readonly openLetters = () => {
    const ids = this.player.state.mails.filter(({ isTaken }) => !isTaken).map(({ id }) => id);
    // Without unopened letters no request is sent.
    return ids.length > 0 && this.ask('C2S_MAIL_ATTACHMENTS', { ids }, 10) !== undefined;
  };

  /** Claims gifts of activities with thresholds. */
  private readonly takePrizes = () => {
    const { activity_list = [] } = this.ask('C2S_PERSONAL_REWARD_ACTIVITY_GET', {}) ?? {};
    return activity_list.some(({ id, data_id, start_day, progress, got_reward }) => {
      // Takes the first tier that is reached but not yet claimed: with limits 10, 20 and 30, a
      // progress of 25 and 10 already claimed, that is 20.
      const reached = timeRewardTiers(data_id, start_day).filter(({ limit }) => limit <= progress);
      const prize = reached.find(({ limit }) => !got_reward.includes(limit));
      return prize && this.ask('C2S_PERSONAL_REWARD_ACTIVITY_GET_REWARD', { id, progress: prize.limit }, 4);
    });
  };

  /** Uses up the items in the bag, for the first hero where they need one. */
  private readonly useItems = () =>
    this.player.items.some(({ id, amount }) => {
      const [first = 0] = this.player.state.heroes.keys();
      // The two orders have requests of their own, which use one at a time. Everything else is
      // used up in its full amount.
      if (id === levyOrder) return this.ask('C2S_BUSINESS_ADD_TIMES', { type: 1, times: 1 }, 2) !== undefined;
      if (id === affairOrder) return this.ask('C2S_AFFAIRS_ADD_TIMES', { times: 1 }, 2) !== undefined;
      return this.ask('C2S_USE_PROP', { item_id: Number(id), item_num: amount, ext1: first }, 5);
    });

  /** Fights a series of duels until it ends. */
  private readonly duel = () => {
    this.ask('C2S_YAMEN_REQ', {});
    if (!this.ask('C2S_YAMEN_NORMAL_READY_REQ', {}, 8)) return false;
    // Both loops run until the server refuses, so they end only because a duel has an end.
    while (this.ask('C2S_YAMEN_FIGHT_REQ', { enemy_hero_idx: 0 }, 10));
    while (this.ask('C2S_YAMEN_WIN_COMBO_REQ', {}, 4));
    return true;
  };

  private readonly visit = () => this.ask('C2S_FIND_DISCOVERY_REQ', {}, 12) !== undefined;
  private readonly visitMore = () =>
    this.visit() || this.ask('C2S_FIND_ENERGY_RECOVER_REQ', {}, 5) !== undefined;

  /** Donates once a day, and attacks the alliance's boss. */
  private readonly helpAlliance = () => {
    const { person, state, world } = this.player;
    // Joining does not decide the result. The alliance is read again below, so one that was just
    // joined already counts.
    if (person.allianceId === 0 && person.lv >= 6) this.ask('C2S_LEAGUE_RANDOM_JOIN_REQ', {}, 15);
    const raids = [...(world.shared.alliances.get(person.allianceId)?.raids ?? [])];
    // Raids are pairs of a boss id and its state. The id is 0 if no boss is alive.
    const [boss_id = 0] = raids.find(([, { state }]) => state === ClanBossState.Alive) ?? [];
    const hero_id = [...state.heroes.keys()].find((id) => !state.raiders.fought.has(id)) ?? 0;
    return (
      this.ask('C2S_LEAGUE_BUILD_REQ', { build_type: 1 }, 5) !== undefined ||
      this.ask('C2S_LEAGUE_PLAY_BOSS_REQ', { boss_id, hero_id }, 6) !== undefined
    );
  };

  /** Claims the daily sign-in and the gifts of the first seven days. */
  private readonly signIn = () =>
    this.ask('C2S_DAILY_SIGN_REWARD', {}, 6) !== undefined ||
    this.ask('C2S_GET_SEVEN_DAY_REWARD', { day: this.day }, 10) !== undefined;

  private readonly punish = () => this.ask('C2S_PRISON_PLAY_REQ', { count: 1 }, 1.5) !== undefined;

  /** How to do what main quests ask for, by deed. */
  private readonly ways: Partial<Record<string, (quest: QuestRow) => boolean>> = {
    // Fields are initialised from top to bottom, so the activities named directly in this table
    // must be declared above it. Those inside arrow functions are looked up only when called.
    moneyCollects: () => this.collect(1),
    riceCollects: () => this.collect(2),
    soldierCollects: () => this.collect(3),
    heroLevel: this.raiseHero,
    heroLevels: this.raiseHero,
    // Reads books only when no hero can be raised.
    power: () => this.raiseHero() || this.readBook(),
    battles: this.battle,
    chapters: this.battle,
    answers: this.answer,
    studies: this.study,
    studiesDone: this.study,
    rankWorships: this.worship,
    palaceWorships: this.bow,
    bookLevels: this.readBook,
    heroSkills: this.train,
    purchases: this.shop,
    greetings: this.greetMore,
    births: this.greetMore,
    intimacy: () => this.present() || this.call(),
    presents: this.present,
    beautySkills: this.teachBeauty,
    fosterings: this.fosterMore,
    // Training goes on as long as no child is admitted to an exam.
    exams: () => this.examine() || this.fosterMore(),
    marriages: this.marry,
    prisonPlays: this.punish,
    arenaFights: this.duel,
    visits: this.visitMore,
    beauties: this.visitMore,
    donations: this.helpAlliance,
  };

  /**
   * Must stay above dailyWork, which spreads this list while the fields are initialised.
   */
  private readonly basicIncome = [
    () => this.collect(1),
    () => this.collect(2),
    () => this.collect(3),
    this.answer,
  ];

  /** Daily work, quickest first. */
  private readonly dailyWork = [
    this.signIn,
    this.openLetters,
    this.takePrizes,
    () => this.claim(QuestKind.Daily, 4),
    () => this.claim(QuestKind.Achievement, 4),
    this.openChest,
    this.welcome,
    ...this.basicIncome,
    this.bow,
    this.worship,
    this.shop,
    this.greet,
    this.visit,
    this.examine,
    this.marry,
    this.foster,
    this.study,
    this.duel,
    this.punish,
    this.helpAlliance,
    this.teachBeauty,
    this.raiseHero,
    this.readBook,
    this.train,
    this.useItems,
    this.battle,
  ];

  private get progress() {
    const { person, state, world } = this.player;
    // The keys are those that the conditions of features ask for. Adults still count as babies, so
    // that number does not fall when a child grows up. The chapters are the finished ones: a
    // player in chapter 6 has 5.
    return {
      prisoner_num: state.prison.prisoners.length,
      open_lv: person.lv,
      baby: state.children.size + person.adults.length,
      adult: person.adults.length,
      married: person.adults.filter(({ partner }) => partner).length,
      hero: state.heroes.size,
      beauty: state.beauties.size,
      chapter_checkpoint: positionAt(person.fightsWon).chapterId - 1,
      days: world.age,
    };
  }

  /** Records what is new. */
  private recordNews(): void {
    const { progress } = this;
    // A feature is open when none of its conditions is unmet.
    const open = features.all.filter((feature) => !firstUnmet(feature, (each) => progress[each]));
    const quest = this.mainQuest;
    // Lists all that holds now, old and new, with quest 200031 as `quest 31`. The set of seen
    // labels then leaves only the new.
    const now = [
      ...(quest ? [`quest ${quest.quest_id - 200_000}`] : []),
      `rank ${progress.open_lv}`,
      `chapter ${progress.chapter_checkpoint}`,
      ...open.map(({ name }) => `opens: ${name}`),
      ...[...this.player.state.heroes.keys()].map((id) => `vizier ${id}`),
      ...[...this.player.state.beauties.keys()].map((id) => `beauty ${id}`),
      ...(['baby', 'adult', 'married'] as const).map((kind) => `${kind} ${progress[kind]}`),
    ];
    for (const what of now) {
      // A number that jumps from 1 to 3 between two calls makes news only for 3.
      if (this.seen.has(what)) continue;
      this.seen.add(what);
      this.news.push({ day: this.day, minute: this.minute, what });
    }
  }
}
