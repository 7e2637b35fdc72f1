import { guarded } from '../engine/report';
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

/** What a badge can count, and what the count must be told. */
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

/** One count within a sum. */
export type Summand = { [T in ReminderType]: { type: T; params?: Reminders[T] } }[ReminderType];

type Count = (params: never) => number | boolean;
type Watcher = (value: number | undefined) => void;

/** After the last change, so long, badges count anew: one reply of the server changes many things. */
const settling = 0.5;

/** Knows how many things wait for the player. Features say how to count them, and when to count again. */
export class ReminderProxy extends Service {
  private readonly counts = new Map<ReminderType, Count | readonly Summand[]>();
  private readonly watchers = new Map<ReminderType, Set<Watcher>>();
  private changed = new Map<ReminderType, number | undefined>();
  private cancel = () => {};

  /** Tells how to count something, by a function or as the sum of other counts, and what may change the count. */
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

  /** Calls back some time after one of these has changed. */
  registerReminder(types: ReminderType | readonly ReminderType[], watcher: Watcher, scope: Scope): void {
    for (const type of typeof types === 'string' ? [types] : types) {
      const watchers = this.watchers.get(type) ?? new Set();
      this.watchers.set(type, watchers.add(watcher));
      scope.add(() => watchers.delete(watcher));
    }
  }

  /** Something that this count depends on has changed. */
  changeValue(type: ReminderType, value?: number): void {
    this.mark(type, value);
    this.cancel();
    this.cancel = time.after(settling, () => this.flush(), this.scope);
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
      for (const watcher of [...(this.watchers.get(type) ?? [])]) guarded(type, () => watcher(value));
    }
  }
}

provide({ ReminderProxy });
