import { runSafely } from '../engine/report';
import { Scope } from '../engine/scope';
import { time } from '../engine/time';
import { hub } from './hub';
import { day, hour, minute } from './spans';

/** In ms. Checks at least this often, since the device's clock may jump. */
const maxCheckInterval = 5000;
/** In ms. The device's clock may be fast, and requests for a new day must not arrive too early. */
const safetyMargin = 1500;
/** In ms. Smaller jumps happen when a device has slept. */
const maxDrift = 5 * minute;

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
 * The server's time in ms since 1970, and its calendar. Uses the device's clock until the server has sent its
 * time. A `moment` of 0 means now.
 */
class Clock {
  private zone = 8 * hour;
  private offset = 0;
  /** The last time received from the server. */
  private lastServerTime = 0;
  private isSet = false;
  /** The day that features know of; undefined until the game is entered. */
  private day: number | undefined;
  /** Device time of the last day change, if only the device's clock has confirmed it. */
  private guessedAt: number | undefined;
  private isInGame = false;
  /** Difference between the device's clock and the monotonic clock. */
  private drift = 0;
  private readonly alarms = new Set<Alarm>();
  private stopWaiting = () => {};

  now(): number {
    return Math.round(time.wall + this.offset);
  }

  /** The earliest time that the server's clock can show. */
  private get confirmedNow(): number {
    return Math.max(this.now() - safetyMargin, this.lastServerTime);
  }

  /** Whether the server's clock has reached a moment for sure. The device's clock may be ahead of it. */
  hasReached(moment: number): boolean {
    return this.confirmedNow >= moment;
  }

  /** Sets the server's time and its UTC offset in hours, from every S2C_AUTH. */
  set(serverTime: number, zone: number): void {
    const isNewZone = this.zone !== zone * hour;
    this.zone = zone * hour;
    if (serverTime) this.offset = serverTime - time.wall;
    this.lastServerTime = serverTime;
    // A day change guessed from the device's clock may have been too early.
    if (this.guessedAt !== undefined) this.day = this.dayOf(this.guessedAt + this.offset);
    this.guessedAt = undefined;
    this.drift = time.wall - time.steady();
    if (isNewZone || !this.isSet) for (const alarm of this.alarms) alarm.due = this.next(alarm.timeOfDay);
    this.isSet = true;
    this.check();
  }

  /** Starts alarms and day changes, including those missed while disconnected. */
  enterGame(): void {
    this.day ??= this.dayOf(this.confirmedNow);
    this.isInGame = true;
    this.check();
  }

  /** Pauses alarms and day changes until the game is entered again. */
  leaveGame(): void {
    this.isInGame = false;
  }

  /** Forgets the server's time: the next login may use another server. */
  reset(): void {
    this.zone = 8 * hour;
    this.offset = 0;
    this.lastServerTime = 0;
    this.isSet = false;
    this.day = undefined;
    this.guessedAt = undefined;
    this.isInGame = false;
  }

  /** Start of the moment's day. */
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

  /** Number of days between the dates of two moments. */
  deltaDay(later: number, earlier: number): number {
    return this.dayOf(later || this.now()) - this.dayOf(earlier || this.now());
  }

  /** Formats a moment with YYYY, MM, DD, HH, mm, ss and SSS. */
  formatDate(moment = 0, pattern = 'YYYY-MM-DD HH:mm:ss SSS'): string {
    const [YYYY, MM, DD, HH, mm, ss, SSS] =
      new Date((moment || this.now()) + this.zone).toISOString().match(/\d+/g) ?? [];
    const parts: Record<string, string | undefined> = { YYYY, MM, DD, HH, mm, ss, SSS };
    return pattern.replace(/YYYY|MM|DD|HH|mm|SSS|ss/g, (token) => parts[token] ?? token);
  }

  /** Runs once at the next occurrence of a time of day. Replaces an alarm with the same scope and key. */
  at(timeOfDay: number, key: string, run: () => void, scope: Scope): void {
    this.plan(timeOfDay, key, run, scope, false);
  }

  /** Runs every day at a time of day. */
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
    const today = this.midnight(this.confirmedNow) + timeOfDay;
    return this.hasReached(today) ? today + day : today;
  }

  private check(): void {
    // The player has changed the device's clock: only the server knows the time.
    const jump = Math.abs(time.wall - time.steady() - this.drift);
    if (this.isInGame && jump > maxDrift) hub.send('DeviceClockChange');
    if (this.isInGame) this.runDueAlarms(this.confirmedNow);
    this.wait();
  }

  private runDueAlarms(now: number): void {
    for (const alarm of [...this.alarms].sort((a, b) => a.due - b.due)) {
      if (alarm.due > now || !this.alarms.has(alarm)) continue;
      if (alarm.isDaily) alarm.due += day * (Math.floor((now - alarm.due) / day) + 1);
      else alarm.forget();
      runSafely('clock', alarm.run);
    }
    const today = this.dayOf(now);
    if (today === this.day) return;
    this.day = today;
    this.guessedAt = today === this.dayOf(this.lastServerTime) ? undefined : time.wall;
    hub.send('NEW_DAY_COME');
  }

  private wait(): void {
    this.stopWaiting();
    if (!this.isInGame) return;
    const now = this.confirmedNow;
    const next = Math.min(
      now + maxCheckInterval,
      this.midnight(now) + day,
      ...[...this.alarms].map((alarm) => alarm.due),
    );
    this.stopWaiting = time.after(Math.max(1, next - now) / 1000, () => this.check());
  }
}

export const clock = new Clock();
hub.on('ConnectClosed', () => clock.leaveGame(), new Scope(), { rank: 'service' });

/** Formats a duration. Doubled letters have at least two digits; hours aren't limited to 24. */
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
