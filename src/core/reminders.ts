import { runSafely } from '../engine/report';
import type { Scope } from '../engine/scope';
import { time } from '../engine/time';
import type { EventName } from './events';
import { hub } from './hub';
import { provide, Service } from './services';

declare module './services' {
  interface Services {
    ReminderProxy: ReminderProxy;
  }
}

/** The types of badge counts, with their parameters. */
export interface Reminders {
  BookLvUp1: { heroID: number; bookID: number };
  BookLvUp2: { heroID: number };
  SkillLvUp: { heroID: number };
  HeroAttributeUp: { heroID: number };
  UserUp1: undefined;
  Mail: undefined;
  MarriageProposalFromOthers: undefined;
  CabinetWillReward: { event_id: number };
  ChildWillFoster: { child_id: number } | undefined;
  ChildWillExam: { child_id: number } | undefined;
  VIP: undefined;
  Peerage: { heroID: number };
  ClanShopBuyItem: { id: number };
  Welfare: undefined;
  WelfareVip: { vipLevel: number };
  WelfareSignin: undefined;
  WelfareFirstRecharge: undefined;
  DailyTask: undefined;
  DailyTaskList: undefined;
  Achievement: undefined;
  Academy: undefined;
  Chapter: undefined;
  Home: undefined;
  Imperial: undefined;
  Dungeon: undefined;
  Prison: undefined;
  Yamen: undefined;
  Find: undefined;
  Cabinet: undefined;
  Clan: undefined;
  ImperialAcademy: undefined;
  Crusade: undefined;
  Exile: undefined;
  Trade: undefined;
  Bar: undefined;
  Ranking: undefined;
  Shop: undefined;
  NewHero: undefined;
  BarShopBuyItem: { id: number };
  ActivityShopBuyItem: { shopID: number; goodsID: number };
  Manage: undefined;
  Affair: undefined;
  Beauty: undefined;
  HeroAttribute: { heroID: number; type: number };
  CityName: undefined;
  RehageReward: { activityID: number };
  Invite: undefined;
  PrivateChat: undefined;
  PrivateTargetChat: { contact_rid: number };
  ChildWillName: undefined;
  BeautyGrade: undefined;
  ImperialAcademyBookBtn: undefined;
}
export type ReminderType = keyof Reminders;

/** A count that is part of a sum. */
export type Summand = { [T in ReminderType]: { type: T; params?: Reminders[T] } }[ReminderType];

type Count = (params: never) => number | boolean;
type Watcher = (value: number | undefined) => void;

/** In seconds. One reply changes many values, so badges update once after the last change. */
const debounce = 0.5;

/**
 * Counts what awaits the player, for the badges. Features register how to count and which events change a
 * count.
 */
export class ReminderProxy extends Service {
  private readonly counts = new Map<ReminderType, Count | readonly Summand[]>();
  private readonly watchers = new Map<ReminderType, Set<Watcher>>();
  private changed = new Map<ReminderType, number | undefined>();
  private cancel = () => {};

  /** Registers a count, as a function or a sum of other counts, and the events that change it. */
  registerCommand<T extends ReminderType>(
    type: T,
    count: ((params: Reminders[T]) => number | boolean) | readonly Summand[],
    changesWith: readonly EventName[] = [],
  ): void {
    this.counts.set(type, count);
    for (const event of changesWith) {
      hub.on(event, () => this.changeValue(type), this.scope, { rank: 'service' });
    }
  }

  getReminderCount<T extends ReminderType>(types: T | readonly T[], params?: Reminders[T]): number {
    const list: readonly ReminderType[] = typeof types === 'string' ? [types] : types;
    return list.reduce((sum, type) => sum + this.count(type, params), 0);
  }

  private count(type: ReminderType, params: unknown): number {
    const count = this.counts.get(type);
    if (!count) return 0;
    if (typeof count === 'function') return Number(count(params as never));
    return count.reduce((sum, summand) => sum + this.count(summand.type, summand.params), 0);
  }

  /** Calls the watcher after changes of these counts, debounced. */
  registerReminder(types: ReminderType | readonly ReminderType[], watcher: Watcher, scope: Scope): void {
    for (const type of typeof types === 'string' ? [types] : types) {
      const watchers = this.watchers.get(type) ?? new Set();
      this.watchers.set(type, watchers.add(watcher));
      scope.add(() => watchers.delete(watcher));
    }
  }

  /** Marks a count as changed. */
  changeValue(type: ReminderType, value?: number): void {
    this.mark(type, value);
    this.cancel();
    this.cancel = time.after(debounce, () => this.flush(), this.scope);
  }

  private mark(type: ReminderType, value?: number): void {
    this.changed.set(type, value);
    for (const [sum, parts] of this.counts) {
      if (typeof parts !== 'function' && parts.some((part) => part.type === type)) this.mark(sum);
    }
  }

  private flush(): void {
    const { changed } = this;
    this.changed = new Map();
    for (const [type, value] of changed) {
      for (const watcher of [...(this.watchers.get(type) ?? [])]) runSafely(type, () => watcher(value));
    }
  }
}

provide({ ReminderProxy });
