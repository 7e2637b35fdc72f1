import { clock } from '../../core/clock';
import { hub, on } from '../../core/hub';
import { GameData, provide, Service } from '../../core/services';
import { time } from '../../engine/time';
import type { Activity } from './Activity';

declare module '../../core/services' {
  interface Services {
    ActivityBaseProxy: ActivityBaseProxy;
  }
}

/** Holds the activities of all families, and sends `ActivityChange` when one begins or ends. */
export class ActivityBaseProxy extends Service {
  private readonly activities = new Map<number, Activity>();
  private cancelTimer = () => {};

  override start(): void {
    const count = ({ activityID }: { activityID: number }) => this.getActivity(activityID)?.reminderCnt ?? 0;
    GameData.ReminderProxy.registerCommand('RehageReward', count, ['ActivityChange']);
  }

  protected override on = on({
    ActivityChange: () => this.scheduleNext(),
    S2C_AUTH: () => this.scheduleNext(),
    NEW_DAY_COME: () => {
      for (const activity of this.activities.values()) activity.isOld ||= activity.closeTime <= clock.now();
      hub.send('ActivityChange');
    },
  });

  add(activity: Activity): void {
    this.activities.set(activity.id, activity);
  }

  getActivity(id: number): Activity | undefined {
    return this.activities.get(id);
  }

  /** When the last visible one of these activities closes; 0 if there is none. */
  endOf(ids: readonly number[]): number {
    const listed = ids.map((id) => this.getActivity(id)).filter((activity) => activity?.isShow);
    return Math.max(0, ...listed.map((activity) => activity!.closeTime));
  }

  private scheduleNext(): void {
    this.cancelTimer();
    const now = clock.now();
    const times = [...this.activities.values()].flatMap((each) => [
      each.startTime,
      each.endTime,
      each.closeTime,
    ]);
    const next = Math.min(...times.filter((moment) => moment > now));
    if (next === Number.POSITIVE_INFINITY) return;
    const seconds = Math.max(0.01, (next - now) / 1000);
    this.cancelTimer = time.after(seconds, () => hub.send('ActivityChange'), this.scope);
  }
}

provide({ ActivityBaseProxy });
