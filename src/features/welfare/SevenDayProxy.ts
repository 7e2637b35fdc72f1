import { ask } from '../../core/ask';
import { clock } from '../../core/clock';
import { hub, on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import type { Node } from '../../engine/node';
import { giftOf } from '../../game/gift';
import { revealGift } from '../../parts/revealGift';
import { lastDay, sevenDays } from './tables';

declare module '../../core/services' {
  interface Services {
    SevenDayProxy: SevenDayProxy;
  }
}

/** The last gift requires the level at which this feature unlocks. */
const gateFeature = 2;

const days = Array.from({ length: lastDay }, (_, at) => at + 1);

/** Gifts of the first seven login days. */
export class SevenDayProxy extends Service {
  got_day: number[] = [];
  /** Number of login days. */
  openDay = 1;
  private lastStatus = { day: 1, at: 0 };
  private isKnown = false;

  override readonly initialRequests = { C2S_SEVEN_DAY_REWARD_STATUS: {} };
  protected override on = on({
    S2C_SEVEN_DAY_REWARD_STATUS: ({ code, got_day, login_day }) => {
      if (code !== 0) return;
      this.got_day = got_day;
      this.openDay = login_day;
      this.lastStatus = { day: login_day, at: clock.now() };
      this.isKnown = true;
      hub.send('ActivityChange');
    },
    NEW_DAY_COME: () => {
      this.openDay = this.lastStatus.day + clock.deltaDay(0, this.lastStatus.at);
    },
    S2C_GET_SEVEN_DAY_REWARD: ({ code, day }) => {
      // Ignores a late reply if the status has been refetched meanwhile.
      if (code !== 0 || !this.getChkDayStatus(day)) return;
      this.got_day.push(day);
      hub.send('ActivityChange');
    },
  });

  private requestStatus(): void {
    this.refetch();
  }

  get dayMax(): number {
    return lastDay;
  }

  getRows(day: number) {
    return sevenDays.with('day', day);
  }

  /** Whether the gift of a day is unclaimed. */
  getChkDayStatus(day: number): boolean {
    return !this.got_day.includes(day);
  }

  /** Whether all gifts are claimed. */
  getSevenDayStatus(): boolean {
    return this.got_day.length >= lastDay;
  }

  get isOffered(): boolean {
    return this.isKnown && !this.getSevenDayStatus();
  }

  canTake(day: number): boolean {
    return this.getChkDayStatus(day) && day <= this.openDay;
  }

  chkSevenDayReward(): boolean {
    return days.some((day) => this.canTake(day));
  }

  /** Index of the first unclaimed gift, from 0. */
  getSevenDayMinData(): number {
    return Math.max(
      0,
      days.findIndex((day) => this.getChkDayStatus(day)),
    );
  }

  /** The hero or beauty of a day, or of the next day that has one. */
  getGuest(day: number) {
    return sevenDays.all.find((row) => (row.is_hero || row.is_beauty) && row.day >= day);
  }

  async sendGetReward(day: number, from?: Node): Promise<void> {
    const minLevel = GameData.FeatureUnlockProxy.getFeatureTpl(gateFeature)?.open_lv ?? 0;
    if (day === lastDay && GameData.UserProxy.userInfo.lv < minLevel) {
      ports.toast('welfare_22', [GameData.LevelProxy.getLvConfig(minLevel).name]);
      return;
    }
    const reload = () => this.requestStatus();
    if (!(await ask('C2S_GET_SEVEN_DAY_REWARD', { day }, { reload }))) return;
    revealGift(giftOf(this.getRows(day)), from);
  }
}
