import { type Attributes, attributeNames } from '../src/core/attributes';
import type { MessageName, Sendable } from '../src/net/protocol/messages';
import { Agenda } from './agenda';
import type { Clock } from './clock';
import type { Feature } from './feature';
import { features } from './features';
import { type Person, type PersonBasics, populate } from './people';
import { Player, type PlayerState } from './player';
import { Random, seedOf } from './random';

const hour = 3_600_000;
const day = 24 * hour;

/** What belongs to nobody alone: alliances, proposals, rankings. Features extend it. */
// biome-ignore lint/suspicious/noEmptyInterface: features extend it
export interface Shared {}

/** The kinds of moments, with what each must know. Features extend it. */
export interface Moments {
  daily: { time: string };
  visit: { rid: number };
  midnight: null;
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

const firstRid = 1001;

/** Adds what a record lacks. */
function fill<T extends object>(record: T, parts: Partial<T> | undefined): void {
  for (const key in parts) if (!(key in record)) record[key] = parts[key]!;
}

/** Everything the server knows of the world: its time, its people, what they share and what is planned. */
export class World {
  /** How far the server's time zone is ahead of UTC, in milliseconds. */
  readonly zone = 8 * hour;
  readonly random = new Random(1);
  readonly shared = {} as Shared;
  /** Everybody whose role is created, players and others. */
  readonly people = new Map<number, Person>();
  readonly players = new Map<number, Player>();
  /** Called when moments have passed. */
  onChange: () => void = () => {};
  private readonly firstDay: number;
  private readonly agenda = new Agenda();
  /** Those of the work under way. */
  private deeds: Deed[] | undefined;
  private shift = 0;
  /** The time of the moment that is running. */
  private moment: number | undefined;
  private cancelWait = () => {};

  constructor(private readonly clock: Clock) {
    this.firstDay = this.day - 30;
    for (const person of populate(this.now)) this.people.set(person.rid, person as Person);
    for (const { shared } of features) fill(this.shared, shared?.(this));
    for (const person of this.people.values()) this.complete(person);
    this.plan(this.midnight, 'midnight', null);
    for (const time of new Set(features.flatMap(({ daily }) => Object.keys(daily ?? {})))) {
      this.plan(this.nextTime(time), 'daily', { time });
    }
  }

  get now(): number {
    return this.moment ?? Math.round(this.clock.now() + this.shift);
  }

  /** The number of the day in the server's zone. */
  get day(): number {
    return Math.floor((this.now + this.zone) / day);
  }

  /** Days since the server opened. */
  get age(): number {
    return this.day - this.firstDay;
  }

  /** What a client is told of the time. */
  get calendar() {
    return { serv_ts: this.now, offset: this.zone, open_server_day: this.age };
  }

  /** The players who are there. */
  get present(): Player[] {
    return [...this.players.values()].filter(({ isPresent }) => isPresent);
  }

  after(seconds: number, run: () => void): () => void {
    return this.clock.after(seconds, run);
  }

  /** Puts the server's clock forward or back. What is due in between happens at once. */
  moveClock(seconds: number): void {
    this.shift += seconds * 1000;
    this.catchUp();
  }

  /** Lets a feature's moment come at a time of this clock. */
  plan<M extends keyof Moments>(at: number, kind: M, data: Moments[M]): void {
    this.agenda.add({ at: Math.max(at, this.now), kind, data });
    if (this.moment === undefined) this.awaitNext();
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
    for (const player of this.present) player.push(name, values);
  }

  newPlayer(uid: number, serverId: number): Player {
    const rid = firstRid + this.players.size;
    const person = this.complete(newPerson(rid, this.now));
    const player = new Player(this, uid, serverId, person);
    this.players.set(rid, player);
    for (const { fresh } of features) fill<PlayerState>(player.state, fresh?.(player));
    for (const { begin } of features) begin?.(player);
    this.weigh(person);
    return player;
  }

  beginDay(player: Player): void {
    player.day = this.day;
    for (const { newDay } of features) newDay?.(player);
  }

  /** From now on the others come and play. */
  wake(): void {
    for (const { rid } of this.people.values()) if (!this.players.has(rid)) this.planVisit(rid);
  }

  /** One of the others plays for a while. */
  visit(person: Person): void {
    for (const { visit, file } of features) {
      if (visit) this.attempt(() => visit(person, this, new Random(seedOf(file, person.rid, this.now))));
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

  /** Brings somebody's power up to date and tells it. What was gained is a deed. */
  weigh(who: Person): number {
    const { force, intelligence, politics, charm } = this.strengthOf(who);
    const power = force + intelligence + politics + charm;
    this.did(who, 'powerGained', power - who.power);
    who.power = power;
    return power;
  }

  isNameTaken(name: string): boolean {
    return [...this.people.values()].some((person) => person.name === name);
  }

  end(): void {
    this.cancelWait();
  }

  /** Adds the features' parts. */
  private complete(basics: PersonBasics): Person {
    const person = basics as Person;
    for (const feature of features) fill(person, feature.person?.(person, this));
    return person;
  }

  private get midnight(): number {
    return (this.day + 1) * day - this.zone;
  }

  private nextTime(time: string): number {
    const [hours = 0, minutes = 0] = time.split(':').map(Number);
    const today = this.midnight - day + hours * hour + minutes * 60_000;
    return today > this.now ? today : today + day;
  }

  private planVisit(rid: number): void {
    const random = new Random(seedOf('visit', rid, this.now));
    this.plan(this.now + (2 + random.next() * 5.6) * hour, 'visit', { rid });
  }

  private awaitNext(): void {
    this.cancelWait();
    const { next } = this.agenda;
    if (next) this.cancelWait = this.after((next.at - this.now) / 1000, () => this.catchUp());
  }

  private catchUp(): void {
    for (let { next } = this.agenda; next && next.at <= this.now; { next } = this.agenda) {
      this.agenda.take();
      this.moment = next.at;
      this.run(next.kind, next.data);
      this.moment = undefined;
    }
    this.awaitNext();
    this.onChange();
  }

  private run(kind: string, data: unknown): void {
    for (const { moments } of [this.own, ...features]) {
      const run = moments?.[kind as never] as ((data: unknown, world: World) => void) | undefined;
      if (run) this.attempt(() => run(data, this));
    }
  }

  private readonly own: Feature = {
    moments: {
      midnight: () => {
        this.plan(this.midnight, 'midnight', null);
        for (const player of this.present) this.attempt(() => this.beginDay(player));
      },
      daily: ({ time }) => {
        this.plan(this.nextTime(time), 'daily', { time });
        for (const { daily } of features) {
          const run = daily?.[time as '0:0'];
          if (run) this.attempt(() => run(this));
        }
      },
      visit: ({ rid }) => {
        const person = this.people.get(rid);
        if (!person) return;
        this.planVisit(rid);
        this.visit(person);
      },
    },
  };

  /** Nobody waits for an answer here: a failure ends only this piece of work. */
  private attempt(work: () => void): void {
    try {
      this.act(work);
    } catch (error) {
      console.error(error);
    }
  }

  private tellDeed({ who, deed, amount }: Deed): void {
    for (const { hears } of features) {
      const hear = hears?.[deed] as NonNullable<Feature['hears']>['all'];
      try {
        hear?.(who, amount, this, deed);
        hears?.all?.(who, amount, this, deed);
      } catch (error) {
        console.error(error);
      }
    }
  }
}

/** Somebody whose role isn't created yet. */
const newPerson = (rid: number, createdAt: number): PersonBasics => ({
  rid,
  name: '',
  lv: 1,
  vip: 0,
  memberId: 0,
  titleId: 0,
  power: 0,
  createdAt,
  heroes: [],
});
