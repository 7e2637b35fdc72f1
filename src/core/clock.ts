import { guarded } from '../engine/report';
import { Scope } from '../engine/scope';
import { time } from '../engine/time';
import { hub } from './hub';
import { day, hour } from './spans';

/** The device's clock may jump, so the clock looks again at least this often. */
const longestWait = 5000;
/** The device may be ahead: whoever asks the server at a time of day must not come too early. */
const grace = 1500;
/** The clock of a device that slept for a while is still right. */
const largestJump = 5 * 60_000;

interface Alarm {
  scope: Scope;
  key: string;
  timeOfDay: number;
  isDaily: boolean;
  due: number;
  run: () => void;
  forget: () => void;
}

/**
 * The server's time, in milliseconds since 1970, and its calendar. Until the server has told its time, it is the
 * device's. A moment of 0 stands for now.
 */
class Clock {
  private zone = 8 * hour;
  private ahead = 0;
  /** The last time that the server itself has told. */
  private told = 0;
  private isSet = false;
  /** The day that the features know of; none before the first entry into the game. */
  private day: number | undefined;
  /** When they have asked for it, by the device, if only its clock has said that the day had begun. */
  private guessedAt: number | undefined;
  private isInGame = false;
  /** Between the device's date and the time that really passes. */
  private drift = 0;
  private readonly alarms = new Set<Alarm>();
  private stopWaiting = () => {};

  now(): number {
    return Math.round(time.wall + this.ahead);
  }

  /** So late it surely is for the server too. */
  private get reached(): number {
    return Math.max(this.now() - grace, this.told);
  }

  /** Takes over the server's time and its zone, in hours east of Greenwich. Every S2C_AUTH brings them. */
  set(serverTime: number, zone: number): void {
    const isNewZone = this.zone !== zone * hour;
    this.zone = zone * hour;
    if (serverTime) this.ahead = serverTime - time.wall;
    this.told = serverTime;
    // Whoever asked too early still knows the day before.
    if (this.guessedAt !== undefined) this.day = this.dayOf(this.guessedAt + this.ahead);
    this.guessedAt = undefined;
    this.drift = time.wall - time.steady();
    if (isNewZone || !this.isSet) for (const alarm of this.alarms) alarm.due = this.next(alarm.timeOfDay);
    this.isSet = true;
    this.look();
  }

  /** The game is entered: a midnight that passed while the link was down is told now. */
  enterGame(): void {
    this.day ??= this.dayOf(this.reached);
    this.isInGame = true;
    this.look();
  }

  /** The link is lost: a midnight waits until the game is entered again. */
  leaveGame(): void {
    this.isInGame = false;
  }

  /** Forgets the server, for the next login may lead to another one. */
  reset(): void {
    this.zone = 8 * hour;
    this.ahead = 0;
    this.told = 0;
    this.isSet = false;
    this.day = undefined;
    this.guessedAt = undefined;
    this.isInGame = false;
  }

  /** The midnight with which the day of a moment began. */
  midnight(moment = 0): number {
    return this.dayOf(moment || this.now()) * day - this.zone;
  }

  /** Milliseconds since midnight. */
  todayTime(): number {
    return this.now() - this.midnight();
  }

  /** Sunday is 0. */
  weekday(moment = 0): number {
    return (this.dayOf(moment || this.now()) + 4) % 7;
  }

  /** How many days lie between the dates of two moments. */
  deltaDay(later: number, earlier: number): number {
    return this.dayOf(later || this.now()) - this.dayOf(earlier || this.now());
  }

  /** Writes a moment by a pattern of YYYY, MM, DD, HH, mm, ss and SSS. */
  formatDate(moment = 0, pattern = 'YYYY-MM-DD HH:mm:ss SSS'): string {
    const [YYYY, MM, DD, HH, mm, ss, SSS] =
      new Date((moment || this.now()) + this.zone).toISOString().match(/\d+/g) ?? [];
    const parts: Record<string, string | undefined> = { YYYY, MM, DD, HH, mm, ss, SSS };
    return pattern.replace(/YYYY|MM|DD|HH|mm|SSS|ss/g, (token) => parts[token] ?? token);
  }

  /** Runs once, the next time it is so late. The same owner and key replaces what was planned before. */
  at(timeOfDay: number, key: string, run: () => void, scope: Scope): void {
    this.plan(timeOfDay, key, run, scope, false);
  }

  /** Runs every day at this time. */
  daily(timeOfDay: number, key: string, run: () => void, scope: Scope): void {
    this.plan(timeOfDay, key, run, scope, true);
  }

  private plan(timeOfDay: number, key: string, run: () => void, scope: Scope, isDaily: boolean): void {
    for (const other of this.alarms) if (other.scope === scope && other.key === key) other.forget();
    const alarm: Alarm = { scope, key, timeOfDay, isDaily, run, due: this.next(timeOfDay), forget: () => {} };
    this.alarms.add(alarm);
    alarm.forget = scope.add(() => this.alarms.delete(alarm));
    this.wait();
  }

  private dayOf(moment: number): number {
    return Math.floor((moment + this.zone) / day);
  }

  private next(timeOfDay: number): number {
    const today = this.midnight() + timeOfDay;
    return today < this.now() ? today + day : today;
  }

  private look(): void {
    // Somebody has given the device another date: only the server knows the time now.
    const jump = Math.abs(time.wall - time.steady() - this.drift);
    if (this.isInGame && jump > largestJump) hub.send('DeviceClockChange');
    if (this.isInGame) this.ring(this.reached);
    this.wait();
  }

  private ring(now: number): void {
    for (const alarm of [...this.alarms].sort((a, b) => a.due - b.due)) {
      if (alarm.due > now || !this.alarms.has(alarm)) continue;
      if (alarm.isDaily) alarm.due += day * (Math.floor((now - alarm.due) / day) + 1);
      else alarm.forget();
      guarded('clock', alarm.run);
    }
    const today = this.dayOf(now);
    if (today === this.day) return;
    this.day = today;
    this.guessedAt = today === this.dayOf(this.told) ? undefined : time.wall;
    hub.send('NEW_DAY_COME');
  }

  private wait(): void {
    this.stopWaiting();
    if (!this.isInGame) return;
    const now = this.reached;
    const next = Math.min(
      now + longestWait,
      this.midnight(now) + day,
      ...[...this.alarms].map((alarm) => alarm.due),
    );
    this.stopWaiting = time.after(Math.max(1, next - now) / 1000, () => this.look());
  }
}

export const clock = new Clock();
hub.on('ConnectClosed', () => clock.leaveGame(), new Scope(), { rank: 'service' });

/** Writes a time span; a doubled letter has two digits at least. Hours go on after 24. */
export function formatDuration(milliseconds: number, pattern = 'HH:mm:ss'): string {
  const seconds = Math.floor(Math.max(0, milliseconds) / 1000);
  const parts: Record<string, number> = {
    h: Math.floor(seconds / 3600),
    m: Math.floor(seconds / 60) % 60,
    s: seconds % 60,
  };
  return pattern.replace(/h+|H+|m+|M+|s+/g, (token) =>
    String(parts[token.charAt(0).toLowerCase()]).padStart(Math.min(token.length, 2), '0'),
  );
}
