import { day, hour } from '../src/core/spans';
import { type Attributes, attributeNames } from '../src/game/attributes';
import type { MessageName, Sendable } from '../src/net/protocol/messages';
import type { AccountBook } from './accounts';
import { botProgress, populate } from './bots';
import { Calendar, type CalendarRecord, type Moment } from './calendar';
import type { Clock } from './clock';
import { type Feature, feature } from './feature';
import { features } from './features';
import { type HeroLevel, newPerson, type Person } from './people';
import { newRecord, Player, type PlayerRecord } from './player';
import { Random, seedOf } from './random';

/** State that all players share, such as alliances and rankings. Features extend it. */
export interface Shared {
  accounts: AccountBook;
  /** Orders of purchases with real money, by order id. */
  orders: Map<string, Order>;
}

interface Order {
  rid: number;
  productId: number;
  placedAt: number;
  /** The store's id of the purchase. */
  storeId: string;
}

/** The data of planned moments, by kind. Features extend it. */
export interface Moments {
  daily: { time: string };
  visit: { rid: number };
}

/** Actions that count for quests and activities. Features extend it. */
export interface Deeds extends Record<`${Counted}${'Gained' | 'Spent'}`, number> {
  powerGained: number;
}
type Counted = 'money' | 'rice' | 'soldiers' | 'emoney';

interface Deed {
  who: Person;
  deed: keyof Deeds;
  amount: number;
}

/** The saved world: plain data, maps and sets. */
export interface WorldRecord extends CalendarRecord {
  openedAt: number;
  /** Changes at each start of the server. */
  seed: number;
  shared: Shared;
  people: Map<number, Person>;
  players: PlayerRecord[];
}

const firstRid = 1001;
/** Age of a new world, within which its bots have joined. */
const initialAge = 30 * day;

const newWorld = (now: number): WorldRecord => ({
  shift: 0,
  moments: [],
  openedAt: now - initialAge,
  seed: 1,
  shared: { accounts: new Map(), orders: new Map() } as Partial<Shared> as Shared,
  people: new Map(populate(now, initialAge).map((person) => [person.rid, person as Person])),
  players: [],
});

/** Adds missing fields to a record. */
function fill<T extends object>(record: T, parts: Partial<T> | undefined): void {
  for (const key in parts) if (!(key in record)) record[key] = parts[key]!;
}

/** The state of the world: its time, its people, what they share and what is planned. */
export class World extends Calendar {
  readonly random: Random;
  readonly players = new Map<number, Player>();
  /** Players whose item counts have changed since the server last sent them. */
  readonly changedPlayers = new Set<Player>();
  /** All bots, and the players who have created a role. */
  readonly people: Map<number, Person>;
  readonly shared: Shared;
  /** Increases whenever the record may have changed. */
  revision = 0;
  /** Resolves when all changes so far are on the disk. */
  saved: () => Promise<void> = async () => {};
  /** Deeds of the current `act`. */
  private deeds: Deed[] | undefined;
  private areBotsActive = false;
  private readonly botPowers = new WeakMap<Person, number>();

  constructor(
    clock: Clock,
    readonly record: WorldRecord = newWorld(clock.now()),
  ) {
    super(clock, record);
    this.people = record.people;
    this.shared = record.shared;
    this.random = new Random(record.seed++);
    for (const player of record.players) this.players.set(player.person.rid, new Player(this, player));
    for (const { shared } of features) fill(record.shared, shared?.(this));
    for (const person of record.people.values()) this.complete(person);
    for (const player of this.players.values()) this.prepare(player);
    this.catchUp();
  }

  /** Days since the server opened. */
  get age(): number {
    return this.day - this.dayOf(this.record.openedAt);
  }

  /** The fields of S2C_AUTH. */
  get calendar() {
    return { serv_ts: this.clockTime, offset: this.zone, open_server_day: this.age };
  }

  /** How long ago the running moment was due, in ms. After a jump of the clock, all missed moments run. */
  get delay(): number {
    return this.clockTime - this.now;
  }

  get online(): Player[] {
    return [...this.players.values()].filter(({ isOnline }) => isOnline);
  }

  /** Records a deed. Listeners are called after the request or moment has succeeded. */
  did(who: Person | Player, deed: keyof Deeds, amount = 1): void {
    if (amount > 0) this.deeds?.push({ who: who instanceof Player ? who.person : who, deed, amount });
  }

  /** Runs `work`, then calls the listeners of its deeds. Deeds of failed work are dropped. */
  act<T>(work: () => T): T {
    const outer = this.deeds;
    const deeds: Deed[] = [];
    this.deeds = deeds;
    this.revision++;
    try {
      const result = work();
      // A listener may add further deeds.
      for (const deed of deeds) this.notifyDeed(deed);
      return result;
    } finally {
      this.deeds = outer;
    }
  }

  /** Sends a message to a player, if online. */
  push<N extends MessageName>(rid: number, name: N, values: Sendable<N>): void {
    this.players.get(rid)?.push(name, values);
  }

  /** Sends a message to all online players. */
  pushAll<N extends MessageName>(name: N, values: Sendable<N>): void {
    for (const player of this.online) player.push(name, values);
  }

  newPlayer(uid: number, serverId: number): Player {
    const person = newPerson(firstRid + this.players.size, serverId, this.now) as Person;
    person.day = this.day;
    const player = new Player(this, newRecord(uid, person));
    this.record.players.push(player.record);
    this.players.set(player.rid, player);
    this.revision++;
    this.prepare(player);
    return player;
  }

  beginDay(player: Player): void {
    player.person.day = this.day;
    for (const { newDay } of features) if (newDay) this.attempt(() => newDay(player));
  }

  startBots(): void {
    this.areBotsActive = true;
    this.catchUp();
  }

  /** Simulates one session of a bot. */
  playBot(person: Person): void {
    if (person.day !== this.day) this.attempt(() => this.grow(person));
    for (const { playBot, file } of features) {
      if (playBot) this.attempt(() => playBot(person, this, new Random(seedOf(file, person.rid, this.now))));
    }
  }

  /** Sums up the attributes that features add to a player or bot. */
  strengthOf(who: Person): Attributes {
    const sum = { force: 0, intelligence: 0, politics: 0, charm: 0 };
    for (const { strength } of features) {
      for (const part of strength?.(who, this) ?? []) {
        for (const name of Object.values(attributeNames)) sum[name] += part[name];
      }
    }
    return sum;
  }

  /** Returns the sum of the attributes. A bot's is cached until its heroes gain levels. */
  powerOf(who: Person): number {
    const cached = this.botPowers.get(who);
    if (cached !== undefined) return cached;
    const { force, intelligence, politics, charm } = this.strengthOf(who);
    const power = force + intelligence + politics + charm;
    if (this.isBot(who)) this.botPowers.set(who, power);
    return power;
  }

  isBot({ rid }: Person): boolean {
    return !this.players.has(rid);
  }

  /** Returns any player or bot, also a player without a role. */
  personOf(rid: number): Person | undefined {
    return this.people.get(rid) ?? this.players.get(rid)?.person;
  }

  isNameTaken(name: string): boolean {
    return [...this.people.values()].some((person) => person.name === name);
  }

  protected override run(kind: string, data: unknown): void {
    for (const { moments } of [this.coreFeature, ...features]) {
      const run = moments?.[kind as never] as ((data: unknown, world: World) => void) | undefined;
      if (run) this.attempt(() => run(data, this));
    }
  }

  protected override planRecurring(planned: readonly Moment[]): void {
    const of = (kind: string) => planned.filter((moment) => moment.kind === kind);
    const times = new Set(of('daily').map(({ data }) => (data as Moments['daily']).time));
    for (const time of [this.coreFeature, ...features].flatMap(({ daily }) => Object.keys(daily ?? {}))) {
      if (times.has(time)) continue;
      times.add(time);
      this.plan(this.next(time), 'daily', { time });
    }
    if (!this.areBotsActive) return;
    const expected = new Set(of('visit').map(({ data }) => (data as Moments['visit']).rid));
    for (const person of this.people.values()) {
      if (this.isBot(person) && !expected.has(person.rid)) this.planVisit(person.rid);
    }
  }

  private readonly coreFeature = feature({
    daily: {
      '00:00': () => {
        for (const player of this.online) this.beginDay(player);
        // A client's clock may have drifted since the login; it must start the day now.
        this.pushAll('S2C_AUTH', this.calendar);
      },
    },
    moments: {
      daily: ({ time }) => {
        this.plan(this.next(time), 'daily', { time });
        for (const { daily } of [this.coreFeature, ...features]) {
          const run = daily?.[time as '0:0'];
          if (run) this.attempt(() => run(this));
        }
      },
      visit: ({ rid }) => {
        const person = this.people.get(rid);
        if (!person) return;
        this.planVisit(rid);
        this.playBot(person);
      },
    },
  });

  /** Adds the data that a new person lacks, or one that is older than a feature. */
  private complete(person: Person): void {
    for (const feature of features) fill(person, feature.person?.(person, this));
  }

  /** Adds the data that a player lacks, and runs `begin` of new features. */
  private prepare(player: Player): void {
    const { record } = player;
    this.complete(player.person);
    for (const { newState } of features) fill(player.state, newState?.(player));
    for (const { begin, file } of features) {
      if (!begin || record.begun.has(file)) continue;
      record.begun.add(file);
      begin(player);
    }
    record.power = this.powerOf(player.person);
  }

  private planVisit(rid: number): void {
    const random = new Random(seedOf('visit', rid, this.now));
    // Takes longer steps through times long past, to catch up faster.
    const next = this.now + Math.max((1 + random.next() * 4) * hour, this.delay / 9);
    // Bots pause for 7 hours a day, each at a different time.
    const bedtime = seedOf('bedtime', rid) >>> 0;
    const night = (next + bedtime) % day;
    this.plan(night < 7 * hour ? next + 7 * hour - night : next, 'visit', { rid });
  }

  /** Updates a bot's level and heroes to its age. */
  private grow(person: Person): void {
    const levelsOf = (heroes: readonly HeroLevel[]) => heroes.reduce((sum, { lv }) => sum + lv, 0);
    const progress = botProgress(person.rid, (this.now - person.createdAt) / day);
    const gained = levelsOf(progress.heroes) - levelsOf(person.heroes);
    const before = this.powerOf(person);
    person.day = this.day;
    // Bots keep their heroes when the clock is set back: a player may be fighting one.
    if (gained < 0) return;
    Object.assign(person, progress);
    if (gained === 0) return;
    this.botPowers.delete(person);
    this.did(person, 'heroLevels', gained);
    this.did(person, 'powerGained', this.powerOf(person) - before);
  }

  /** Logs errors, since no request waits for this work. Other work continues. */
  private attempt(work: () => void): void {
    try {
      this.act(work);
    } catch (error) {
      console.error(error);
    }
  }

  private notifyDeed({ who, deed, amount }: Deed): void {
    for (const { onDeeds } of features) {
      const listener = onDeeds?.[deed] as NonNullable<Feature['onDeeds']>['all'];
      try {
        listener?.(who, amount, this, deed);
        onDeeds?.all?.(who, amount, this, deed);
      } catch (error) {
        console.error(error);
      }
    }
  }
}
