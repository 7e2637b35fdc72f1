import { day, hour } from '../src/core/spans';
import { type Attributes, attributeNames } from '../src/game/attributes';
import type { MessageName, Sendable } from '../src/net/protocol/messages';
import type { AccountBook } from './accounts';
import { Calendar, type CalendarRecord, type Moment } from './calendar';
import type { Clock } from './clock';
import { type Feature, feature } from './feature';
import { features } from './features';
import { botProgress } from './pace';
import { type HeroLevel, newcomer, type Person, populate } from './people';
import { newRecord, Player, type PlayerRecord } from './player';
import { Random, seedOf } from './random';

/** What belongs to nobody alone: alliances, proposals, rankings. Features extend it. */
export interface Shared {
  accounts: AccountBook;
  /** What players want to buy for real money, by the number of the order. */
  orders: Map<string, Order>;
}

interface Order {
  rid: number;
  productId: number;
  placedAt: number;
  /** The store's own number of the purchase. */
  storeId: string;
}

/** The kinds of moments, with what each must know. Features extend it. */
export interface Moments {
  daily: { time: string };
  visit: { rid: number };
}

/** What counts for quests and activities. Features extend it. */
export interface Deeds extends Record<`${Counted}${'Gained' | 'Spent'}`, number> {
  powerGained: number;
}
type Counted = 'money' | 'rice' | 'soldiers' | 'emoney';

interface Deed {
  who: Person;
  deed: keyof Deeds;
  amount: number;
}

/** What is stored of a world: plain data, maps and sets. */
export interface WorldRecord extends CalendarRecord {
  openedAt: number;
  /** Another one after each start of the server. */
  seed: number;
  shared: Shared;
  people: Map<number, Person>;
  players: PlayerRecord[];
}

const firstRid = 1001;
/** How old the server is when the world begins. */
const firstAge = 30 * day;

const newWorld = (now: number): WorldRecord => ({
  shift: 0,
  moments: [],
  openedAt: now - firstAge,
  seed: 1,
  shared: { accounts: new Map(), orders: new Map() } as Partial<Shared> as Shared,
  people: new Map(populate(now, firstAge).map((person) => [person.rid, person as Person])),
  players: [],
});

/** Adds what a record lacks. */
function fill<T extends object>(record: T, parts: Partial<T> | undefined): void {
  for (const key in parts) if (!(key in record)) record[key] = parts[key]!;
}

/** Everything the server knows of the world: its time, its people, what they share and what is planned. */
export class World extends Calendar {
  readonly random: Random;
  readonly players = new Map<number, Player>();
  /** Everybody whose role is created, players and others. */
  readonly people: Map<number, Person>;
  readonly shared: Shared;
  /** Rises with everything that may have changed the record. */
  revision = 0;
  /** Ends when everything that has happened is where no crash can take it. */
  saved: () => Promise<void> = async () => {};
  /** Those of the work under way. */
  private deeds: Deed[] | undefined;
  private isAwake = false;
  private readonly powers = new WeakMap<Person, number>();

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

  /** What a client is told of the time. */
  get calendar() {
    return { serv_ts: this.clockTime, offset: this.zone, open_server_day: this.age };
  }

  /** How long ago that was which happens just now: a jump of the clock leaves nothing out. */
  get past(): number {
    return this.clockTime - this.now;
  }

  /** The players who are there. */
  get online(): Player[] {
    return [...this.players.values()].filter(({ isOnline }) => isOnline);
  }

  /** Tells of something that counts. It is heard when the request or moment has succeeded. */
  did(who: Person | Player, deed: keyof Deeds, amount = 1): void {
    if (amount > 0) this.deeds?.push({ who: who instanceof Player ? who.person : who, deed, amount });
  }

  /** Does one thing, whole: what it tells of is heard after its success, and forgotten after a failure. */
  act<T>(work: () => T): T {
    const outer = this.deeds;
    const deeds: Deed[] = [];
    this.deeds = deeds;
    this.revision++;
    try {
      const result = work();
      // Whoever hears of a deed may do another.
      for (const deed of deeds) this.tellDeed(deed);
      return result;
    } finally {
      this.deeds = outer;
    }
  }

  /** Sends a message to a player who may be there. */
  push<N extends MessageName>(rid: number, name: N, values: Sendable<N>): void {
    this.players.get(rid)?.push(name, values);
  }

  /** Sends a message to everyone who is there. */
  pushAll<N extends MessageName>(name: N, values: Sendable<N>): void {
    for (const player of this.online) player.push(name, values);
  }

  newPlayer(uid: number, serverId: number): Player {
    const person = newcomer(firstRid + this.players.size, serverId, this.now) as Person;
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

  /** From now on the others come and play. */
  wake(): void {
    this.isAwake = true;
    this.catchUp();
  }

  /** One of the others plays for a while. */
  playBot(person: Person): void {
    if (person.day !== this.day) this.attempt(() => this.grow(person));
    for (const { playBot, file } of features) {
      if (playBot) this.attempt(() => playBot(person, this, new Random(seedOf(file, person.rid, this.now))));
    }
  }

  /** The attributes of a player or another, summed up from what the features know. */
  strengthOf(who: Person): Attributes {
    const sum = { force: 0, intelligence: 0, politics: 0, charm: 0 };
    for (const { strength } of features) {
      for (const part of strength?.(who, this) ?? []) {
        for (const name of Object.values(attributeNames)) sum[name] += part[name];
      }
    }
    return sum;
  }

  /** All attributes together. That of the others is kept for a day. */
  powerOf(who: Person): number {
    const known = this.powers.get(who);
    if (known !== undefined) return known;
    const { force, intelligence, politics, charm } = this.strengthOf(who);
    const power = force + intelligence + politics + charm;
    if (!this.players.has(who.rid)) this.powers.set(who, power);
    return power;
  }

  /** Anybody, also a player who has no role yet. */
  personOf(rid: number): Person | undefined {
    return this.people.get(rid) ?? this.players.get(rid)?.person;
  }

  isNameTaken(name: string): boolean {
    return [...this.people.values()].some((person) => person.name === name);
  }

  protected override run(kind: string, data: unknown): void {
    for (const { moments } of [this.own, ...features]) {
      const run = moments?.[kind as never] as ((data: unknown, world: World) => void) | undefined;
      if (run) this.attempt(() => run(data, this));
    }
  }

  protected override planRounds(planned: readonly Moment[]): void {
    const of = (kind: string) => planned.filter((moment) => moment.kind === kind);
    const times = new Set(of('daily').map(({ data }) => (data as Moments['daily']).time));
    for (const time of [this.own, ...features].flatMap(({ daily }) => Object.keys(daily ?? {}))) {
      if (times.has(time)) continue;
      times.add(time);
      this.plan(this.next(time), 'daily', { time });
    }
    if (!this.isAwake) return;
    const expected = new Set(of('visit').map(({ data }) => (data as Moments['visit']).rid));
    for (const { rid } of this.people.values()) {
      if (!this.players.has(rid) && !expected.has(rid)) this.planVisit(rid);
    }
  }

  private readonly own = feature({
    daily: {
      '00:00': () => {
        for (const player of this.online) this.beginDay(player);
        // Also a client whose clock has gained or lost since the login begins the day with the others.
        this.pushAll('S2C_AUTH', this.calendar);
      },
    },
    moments: {
      daily: ({ time }) => {
        this.plan(this.next(time), 'daily', { time });
        for (const { daily } of [this.own, ...features]) {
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

  /** Adds the features' parts to somebody who is new, or older than a feature. */
  private complete(person: Person): void {
    for (const feature of features) fill(person, feature.person?.(person, this));
  }

  /** The same for a player's own state. */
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
    // What was long ago is caught up with in greater steps.
    const next = this.now + Math.max((1 + random.next() * 4) * hour, this.past / 9);
    // Nobody plays at night, and everybody has his own.
    const bedtime = seedOf('bedtime', rid) >>> 0;
    const night = (next + bedtime) % day;
    this.plan(night < 7 * hour ? next + 7 * hour - night : next, 'visit', { rid });
  }

  /** One of the others catches up with his pace. */
  private grow(person: Person): void {
    const levelsOf = (heroes: readonly HeroLevel[]) => heroes.reduce((sum, { lv }) => sum + lv, 0);
    const progress = botProgress(person.rid, (this.now - person.createdAt) / day);
    const gained = levelsOf(progress.heroes) - levelsOf(person.heroes);
    const before = this.powerOf(person);
    person.day = this.day;
    // Nobody loses a hero because the clock was put back: somebody may be fighting him.
    if (gained < 0) return;
    Object.assign(person, progress);
    if (gained === 0) return;
    this.powers.delete(person);
    this.did(person, 'heroLevels', gained);
    this.did(person, 'powerGained', this.powerOf(person) - before);
  }

  /** Nobody waits for an answer here: a failure ends only this piece of work. */
  private attempt(work: () => void): void {
    try {
      this.act(work);
    } catch (error) {
      console.error(error);
    }
  }

  private tellDeed({ who, deed, amount }: Deed): void {
    for (const { onDeeds } of features) {
      const hear = onDeeds?.[deed] as NonNullable<Feature['onDeeds']>['all'];
      try {
        hear?.(who, amount, this, deed);
        onDeeds?.all?.(who, amount, this, deed);
      } catch (error) {
        console.error(error);
      }
    }
  }
}
