import { ask } from '../../core/ask';
import { pickRandom } from '../../core/chance';
import { clock } from '../../core/clock';
import { hub, on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { descending, sortBy } from '../../core/sort';
import { storage } from '../../core/storage';
import { type ItemInfo, itemInfo } from '../../game/items';
import type { Messages, UserYamen } from '../../net/protocol/messages';
import type { HeroInfo } from '../heroes/HeroInfo';
import { BonusKind, bonusRow, FightType, firstWins, refusals, restoredHealth, tokenFights } from './rules';
import { arenaSettings, Fee, feeOf, hitShouts, prizes } from './tables';

declare module '../../core/services' {
  interface Services {
    YaMenProxy: YaMenProxy;
  }
}

export const YaMenStatus = {
  NoData: -1,
  Ready: 0,
  Fighting: 1,
  Resting: 2,
  FreeUsed: 3,
  DayDone: 4,
  NoHero: 5,
} as const;
export type YaMenStatus = (typeof YaMenStatus)[keyof typeof YaMenStatus];

type Opponent = Pick<Messages['S2C_YAMEN_RET'], 'enemy_name' | 'enemy_hero_count' | 'enemy_scores'>;

/** Rewards of victories, without the fixed ones for each. */
export interface Spoils {
  victories: number;
  bookExp: number;
  skillExp: number;
  items: readonly ItemInfo[];
}

export interface Fight {
  hits: readonly { atk: number; is_crit: boolean }[];
  isOursFirst: boolean;
  isWon: boolean;
  spoils: Spoils;
}

const victoriesKey = 'win_count';
const heroKey = 'heroId';

/** Green pills are displayed as this item, but aren't kept in the bag. */
export const pillItem = 12;

export const refusalPhrases = {
  [refusals.busy]: 'yamen_89',
  [refusals.noHero]: 'yamen_2',
  [refusals.nobodyThere]: 'yamen_106',
};

const findableFees = [Fee.Letter, Fee.Warrant];

/** The yamen, where heroes argue with those of other players. */
export class YaMenProxy extends Service {
  /** Last state from the server, updated with bonuses bought since. */
  record: UserYamen | undefined;
  private opponent: Opponent = { enemy_name: '', enemy_hero_count: 0, enemy_scores: 0 };
  /** Number of enemies in the current series, or in the last one. */
  private rivals = 0;
  /** The player wants no more bonus offers in this series. */
  hidesOffers = false;

  /** Refetches the state after a refusal or an unknown outcome. */
  readonly reload = (): void => {
    void this.requestRecord();
    GameData.HeroProxy.requestInfos();
  };

  override readonly initialRequests = { C2S_YAMEN_REQ: {} };
  protected override on = on({
    S2C_YAMEN_RET: (reply) => this.take(reply),
    S2C_YAMEN_ITEM_FIGHT_RET: (reply) => reply.code === 0 && this.take(reply),
    S2C_YAMEN_REVENGE_READY_RET: (reply) => reply.code === 0 && this.take(reply),
    S2C_YAMEN_HUNT_READY_RET: (reply) => reply.code === 0 && this.take(reply),
    S2C_YAMEN_FIGHT_RET: ({ code, data }) => code === 0 && data && this.applyRecord(data),
    EnterGameForHasRole: () => void this.requestRecord(true),
    NEW_DAY_COME: () => void this.requestRecord(true),
  });

  override start(): void {
    const { ReminderProxy } = GameData;
    const isCalled = () => this.status === YaMenStatus.Ready || this.status === YaMenStatus.Fighting;
    ReminderProxy.registerCommand('Yamen', isCalled, ['S2C_YAMEN_RET', 'S2C_YAMEN_FIGHT_RET']);
  }

  // Server data

  requestRecord(isQuiet = false): Promise<unknown> {
    return ask('C2S_YAMEN_REQ', {}, { isQuiet });
  }

  private take({
    data,
    enemy_name,
    enemy_hero_count,
    enemy_scores,
  }: Opponent & { data: UserYamen | null }): void {
    this.opponent = { enemy_name, enemy_hero_count, enemy_scores };
    if (data) this.applyRecord(data);
  }

  private applyRecord(record: UserYamen): void {
    this.record = record;
    if (record.fight_hero_id) {
      storage.ofRole.set(heroKey, record.fight_hero_id);
      storage.ofRole.set(victoriesKey, record.win_count);
      this.rivals = this.enemy.heroes;
    }
    if (clock.hasReached(record.next_free_time)) return;
    const end = record.next_free_time - clock.midnight();
    clock.at(end, 'end of the rest', () => void this.requestRecord(true), this.scope);
  }

  // State

  get status(): YaMenStatus {
    const { record } = this;
    if (!record) return YaMenStatus.NoData;
    const { fight_type, play_count, ready_hero_id, fight_hero_id, item_fight_count } = record;
    const { freePlays } = arenaSettings();
    const isFree = play_count < freePlays;
    if (this.leftTime > 0 && fight_type === FightType.None && isFree) return YaMenStatus.Resting;
    if (ready_hero_id && !fight_hero_id) return YaMenStatus.Ready;
    if (fight_hero_id) return YaMenStatus.Fighting;
    if (isFree) return YaMenStatus.NoHero;
    return item_fight_count < this.tokenLimit ? YaMenStatus.FreeUsed : YaMenStatus.DayDone;
  }

  /** In ms, until the heroes have rested. */
  get leftTime(): number {
    return Math.max(0, (this.record?.next_free_time ?? 0) - clock.now());
  }

  get isFighting(): boolean {
    return (this.record?.fight_hero_id ?? 0) !== 0;
  }

  /** The hero who waits or fights; 0 for none. */
  get heroID(): number {
    const { fight_hero_id = 0, ready_hero_id = 0 } = this.record ?? {};
    return fight_hero_id || ready_hero_id;
  }

  /** The last hero who fought, and who receives the rewards. */
  get fighter(): HeroInfo | undefined {
    const id = this.record?.fight_hero_id || storage.ofRole.get(heroKey, 0);
    return GameData.HeroProxy.getHero(id);
  }

  get enemy() {
    const { enemy_name, enemy_hero_count, enemy_scores } = this.opponent;
    const beaten = Object.keys(this.record?.killed_hero ?? {}).length;
    return {
      name: enemy_name,
      score: enemy_scores,
      heroes: enemy_hero_count,
      left: enemy_hero_count - beaten,
    };
  }

  /** In whole percent. */
  bonus(kind: BonusKind): number {
    return Math.floor((this.record?.extra_attribute[kind] ?? 0) / 100);
  }

  get hasBonus(): boolean {
    return Object.values(this.record?.extra_attribute ?? {}).some((value) => value > 0);
  }

  /** In the current series, or in the last one until its result was shown. */
  get victories(): number {
    return this.record?.win_count || storage.ofRole.get(victoriesKey, 0);
  }

  /** Result of the last series: all enemies beaten, some, or none. */
  get outcome(): 1 | 2 | 3 {
    if (this.victories === 0) return 3;
    return this.victories >= this.rivals ? 1 : 2;
  }

  /** Called when the result of a series has been shown. */
  forgetSeries(): void {
    storage.ofRole.set(victoriesKey, 0);
    this.hidesOffers = false;
  }

  /** Heroes with the required level: those not sent today first, then by aptitude. */
  get candidates(): HeroInfo[] {
    const { heroLevel } = arenaSettings();
    return sortBy(
      GameData.HeroProxy.heroInfos.filter(({ heroLv }) => heroLv >= heroLevel),
      ({ heroID }) => Number(this.hasBeenSent(heroID)),
      descending((hero) => hero.getHeroAptitude()),
    );
  }

  hasBeenSent(heroID: number): boolean {
    return heroID in (this.record?.initiative_played ?? {});
  }

  private get tokenLimit(): number {
    return tokenFights(this.candidates.length);
  }

  get tokensLeft(): number {
    return this.tokenLimit - (this.record?.item_fight_count ?? 0);
  }

  // Lines

  shoutOf(heroID: number): string {
    return pickRandom(GameData.HeroProxy.getHeroTemplate(heroID)?.shouts.slice(1, 5) ?? []) ?? '';
  }

  /** Said by a hero who was hit. */
  get hitShout(): string {
    return pickRandom(hitShouts.all.slice(1, 9))?.hit_shout ?? '';
  }

  // Fights

  /** Starts the series of the waiting hero. */
  async startSeries(): Promise<boolean> {
    if (!(await ask('C2S_YAMEN_NORMAL_READY_REQ', {}, { refusalPhrases, reload: this.reload }))) return false;
    await this.requestRecord();
    return this.isFighting;
  }

  /** Fights one of the candidates. Returns undefined after a refusal or an unknown outcome. */
  async fight(index: number): Promise<Fight | undefined> {
    const before = findableFees.map((fee) => GameData.ItemProxy.getItemCount(feeOf(fee).id));
    const { victories } = this;
    const reply = await ask('C2S_YAMEN_FIGHT_REQ', { enemy_hero_idx: index }, { reload: this.reload });
    const hits = reply?.fight_list?.list ?? [];
    if (!reply || hits.length === 0) return undefined;
    const isOursFirst = reply.fight_list?.begin === 1;
    const isWon = firstWins(hits.length) === isOursFirst;
    if (isWon) this.credit(prizes.all[0]);
    storage.ofRole.set(victoriesKey, victories + Number(isWon));
    const items = findableFees.flatMap((fee, at) => {
      const { id } = feeOf(fee);
      const amount = GameData.ItemProxy.getItemCount(id) - before[at]!;
      return amount > 0 ? itemInfo(id, amount) : [];
    });
    return { hits, isOursFirst, isWon, spoils: { victories: Number(isWon), bookExp: 0, skillExp: 0, items } };
  }

  /** Fights all remaining enemies at once. */
  async fightAll(): Promise<Spoils | undefined> {
    const reply = await ask('C2S_YAMEN_ONEKEY_FIGHT_REQ', {}, { reload: this.reload });
    if (!reply) return undefined;
    const { kill_num: victories, map_item } = reply;
    const { book_exp: bookExp = 0, skill_exp: skillExp = 0 } = reply.reward ?? {};
    const { book_exp = 0 } = prizes.all[0] ?? {};
    this.credit({ book_exp: book_exp * victories + bookExp, skill_exp: skillExp });
    storage.ofRole.set(victoriesKey, this.victories + victories);
    await this.requestRecord();
    const items = Object.entries(map_item).filter(([id]) => Number(id) !== 0);
    return {
      victories,
      bookExp,
      skillExp,
      items: items.map(([id, amount]) => itemInfo(Number(id), amount)),
    };
  }

  /** Draws one of the cards that a streak has earned. */
  async turnCard(): Promise<Messages['S2C_YAMEN_WIN_COMBO_RET']['reward'] | undefined> {
    const reply = await ask('C2S_YAMEN_WIN_COMBO_REQ', {}, { reload: this.reload });
    if (!reply?.reward) return undefined;
    this.credit(reply.reward);
    if (this.record) this.record.is_combo_reward = false;
    // There may be another card.
    void this.requestRecord(true);
    return reply.reward;
  }

  private credit({ book_exp = 0, skill_exp = 0 }: { book_exp?: number; skill_exp?: number } = {}): void {
    const { fighter } = this;
    if (!fighter) {
      GameData.HeroProxy.requestInfos();
      return;
    }
    fighter.bookExp += book_exp;
    fighter.skillExp += skill_exp;
    hub.send('HeroAttributeChange', fighter.heroID);
  }

  /** Buys a bonus. Asks first if it is health and the hero has lost none. */
  async buyBonus(grade: number): Promise<boolean> {
    const offer = this.record?.map_rand_attribute[grade];
    if (!this.record || !offer) return false;
    const { hero_hp, hero_base_hp } = this.record;
    const isHealthy = Math.round((100 * hero_hp) / hero_base_hp) >= 100;
    if (offer.type === BonusKind.Health && isHealthy && !(await ports.alert('yamen_94', { cancel: true })))
      return false;
    const reply = await ask('C2S_YAMEN_EXTRA_ATTR_REQ', { lv_type: grade }, { reload: this.reload });
    if (!reply) return false;
    this.applyBonus(reply.extra_attr, grade);
    return true;
  }

  /** Does nothing if a new record, which includes the bonus, has arrived first. */
  private applyBonus(bought: Record<number, number>, grade: number): void {
    const { record } = this;
    const offer = record?.map_rand_attribute[grade];
    if (!record || !offer || offer.is_got) return;
    const gained = (bought[BonusKind.Health] ?? 0) - (record.extra_attribute[BonusKind.Health] ?? 0);
    record.hero_hp = Math.min(
      record.hero_base_hp,
      record.hero_hp + restoredHealth(record.hero_base_hp, gained),
    );
    record.extra_attribute = bought;
    record.green_pill -= this.priceOf(grade).pills;
    offer.is_got = true;
  }

  /** `pills` is 0 if the price is another item. */
  priceOf(grade: number): { pills: number; cost: ItemInfo } {
    const {
      green_pill = 0,
      item_id = 0,
      number = 0,
    } = bonusRow(Object.keys(this.record?.killed_hero ?? {}).length, grade) ?? {};
    return {
      pills: green_pill,
      cost: green_pill ? itemInfo(pillItem, green_pill) : itemInfo(item_id, number),
    };
  }
}
