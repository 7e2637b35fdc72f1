import type { Clock } from './clock';
import { type Alliance, type Person, populate } from './people';
import { Random } from './random';

const hour = 3_600_000;

/** Everything the server knows of the world, in memory: its time, its people, its alliances. */
export class World {
  /** How far the server's time zone is ahead of UTC, in milliseconds. */
  readonly zone = 8 * hour;
  private readonly firstDay: number;
  readonly random = new Random(1);
  readonly people = new Map<number, Person>();
  readonly alliances = new Map<number, Alliance>();
  /** Called when a day of the server's zone begins. */
  onNewDay: () => void = () => {};
  private shift = 0;
  private today: number;
  private cancelCheck = () => {};

  constructor(private readonly clock: Clock) {
    this.today = this.day;
    this.firstDay = this.day - 30;
    const { people, alliances } = populate(this.now);
    for (const person of people) this.people.set(person.rid, person);
    for (const alliance of alliances) this.alliances.set(alliance.id, alliance);
    this.awaitMidnight();
  }

  get now(): number {
    return Math.round(this.clock.now() + this.shift);
  }

  /** The number of the day in the server's zone. */
  get day(): number {
    return Math.floor((this.now + this.zone) / (24 * hour));
  }

  /** Days since the server opened. */
  get age(): number {
    return this.day - this.firstDay;
  }

  /** What a client is told of the time. */
  get calendar() {
    return { serv_ts: this.now, offset: this.zone, open_server_day: this.age };
  }

  after(seconds: number, run: () => void): () => void {
    return this.clock.after(seconds, run);
  }

  /** Puts the server's clock forward or back. */
  moveClock(seconds: number): void {
    this.shift += seconds * 1000;
    this.checkDay();
  }

  isNameTaken(name: string): boolean {
    return [...this.people.values()].some((person) => person.name === name);
  }

  end(): void {
    this.cancelCheck();
  }

  private checkDay(): void {
    const isNewDay = this.day > this.today;
    this.today = this.day;
    this.awaitMidnight();
    if (isNewDay) this.onNewDay();
  }

  private awaitMidnight(): void {
    this.cancelCheck();
    const midnight = (this.day + 1) * 24 * hour - this.zone;
    this.cancelCheck = this.after((midnight - this.now) / 1000, () => this.checkDay());
  }
}
