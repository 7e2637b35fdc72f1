import { ask } from '../../core/ask';
import { clock } from '../../core/clock';
import { on } from '../../core/hub';
import { GameData, Service } from '../../core/services';
import { signOf, signs } from './tables';

declare module '../../core/services' {
  interface Services {
    SignProxy: SignProxy;
  }
}

/** The daily sign-in. */
export class SignProxy extends Service {
  /** Number of sign-ins. */
  day = 0;
  lastSignTime = 0;

  override readonly initialRequests = { C2S_DAILY_SIGN_GET_DATA: {} };
  protected override on = on({
    S2C_DAILY_SIGN_GET_DATA: ({ code, day, last_sign_time }) => {
      if (code !== 0) return;
      this.day = day;
      this.lastSignTime = last_sign_time;
    },
    S2C_DAILY_SIGN_REWARD: ({ code }) => {
      // Ignores a late reply if the data has been refetched meanwhile.
      if (code !== 0 || this.hasSign()) return;
      this.day++;
      this.lastSignTime = clock.now();
    },
  });

  override start(): void {
    GameData.ReminderProxy.registerCommand('WelfareSignin', () => !this.hasSign(), [
      'S2C_DAILY_SIGN_GET_DATA',
      'S2C_DAILY_SIGN_REWARD',
      'NEW_DAY_COME',
    ]);
  }

  get signs() {
    return signs.all;
  }

  requestInfos(): void {
    this.refetch();
  }

  hasSign(): boolean {
    return this.lastSignTime !== 0 && clock.deltaDay(0, this.lastSignTime) === 0;
  }

  /** The entry that can be signed now, or was signed today. */
  get today(): number {
    return this.hasSign() ? this.day : this.day + 1;
  }

  /** Signs today's entry and returns its gift. Returns undefined for other entries. */
  async requestGift(entry: number) {
    if (entry !== this.today || this.hasSign()) return undefined;
    const midnight = clock.midnight();
    const reply = await ask('C2S_DAILY_SIGN_REWARD', {}, { reload: () => this.requestInfos() });
    // Only the server knows for which day it was.
    if (reply && clock.midnight() !== midnight) this.requestInfos();
    return reply && signOf(entry)?.gift;
  }
}
