/*
 * Runs the loading before the login as one sequence that can be repeated: the tables, the gate's
 * answer, an update check on native devices, then the weighted steps from stepsFor(). If any of it
 * throws, retryWithAlert() runs load() again from the top, so load() begins by resetting the
 * labels, the mode and the bar. HotUpdateProgress events switch the same bar to download figures,
 * and load() switches it back before the steps fill it.
 */
import { isDevice } from '../../core/device';
import { on } from '../../core/hub';
import { loader } from '../../core/loader';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { time } from '../../engine/time';
import { DebugText } from '../../parts/DebugText';
import { scene } from '../../ui/frames';
import { view } from '../../ui/view';
import { label, row } from '../../widgets/build';
import { use } from '../../widgets/piece';
import { bar, caption, night, rotateTips, showProgress, waitingPlate } from './loadingParts';
import { stepsFor } from './preload';
import { retryWithAlert } from './retry';

const layout = scene('HotUpdate', {
  bgImage: night,
  node_progress: waitingPlate({
    node_loadprogress: row({ lab_loading: caption('loading_1'), txt_loadprogress: caption() }, { gap: 16 }),
    node_updateprogress: row({ txt_updateprogress: caption(), txt_updatespeed: caption() }, { gap: 32 }),
    bar_progress: bar,
  }),
  lab_version: label('noteOnLacquer', '', { right: 20, top: 16 }),
  node_debug: use(DebugText, { left: 20, top: 60, hidden: true }),
});

/** In seconds, for which the full bar is shown. */
const finishDelay = 0.8;
const megabyte = 2 ** 20;

/**
 * One byte per millisecond is 1000 bytes per second and counts as 1KB/s. So 500 gives "500KB/s",
 * and 2560 / 1024 gives "2.5MB/s".
 */
const speedOf = (bytesPerMillisecond: number): string => {
  const megabytes = bytesPerMillisecond / 1024;
  return megabytes >= 1 ? `${megabytes.toFixed(1)}MB/s` : `${bytesPerMillisecond.toFixed(0)}KB/s`;
};

/** Loads everything for the login, then opens it. */
export class QVUIOnlineUpdate extends view('UI_ONLINEUPDATE', layout) {
  protected override on = on({
    HotUpdateProgress: (bytes, allBytes, _files, _allFiles, _message, speed) => {
      const got = Math.min(bytes, allBytes);
      // An unknown total of 0 gives an empty bar instead of a division by zero.
      const part = allBytes > 0 ? got / allBytes : 0;
      this.showMode('update');
      this.ui.bar_progress.show(part, 1, part === 0 ? 0 : 0.3);
      const sizes = [got, allBytes].map((size) => `${(size / megabyte).toFixed(1)}MB`);
      this.ui.txt_updateprogress.say('loading_3', sizes);
      this.ui.txt_updatespeed.say('loading_4', [speedOf(speed), (part * 100).toFixed(1)]);
    },
  });

  protected override onOpened(): void {
    void retryWithAlert(() => this.load());
  }

  private showMode(mode: 'load' | 'update'): void {
    this.ui.node_loadprogress.active = mode === 'load';
    this.ui.node_updateprogress.active = mode === 'update';
  }

  private async load(): Promise<void> {
    const { bar_progress, txt_loadprogress, lab_tip, lab_version } = this.ui;
    lab_version.text = `client ${GameData.SDKProxy.sdkType}`;
    this.ui.node_debug.active = GameConfig.debugMode;
    this.showMode('load');
    showProgress(bar_progress, txt_loadprogress, 0);
    const tables = await loader.load('tables');
    // Stays inside load() so that each retry asks again.
    GameData.AppProxy.askGate();
    // Called before the gate is awaited, because it starts preloading the screens at once.
    const steps = stepsFor(tables, () => rotateTips(lab_tip));
    await GameData.AppProxy.requestAppGameInfo();
    lab_version.text = GameData.AppProxy.localVersion;
    if (isDevice('Native') && !GameData.AppProxy.isInReview) await GameData.HotUpdateProxy.checkUpdate();
    this.showMode('load');

    let percent = 0;
    for (const { weight, work, done, isQuiet } of steps) {
      for (const task of work) {
        await task();
        // Tasks share their step's weight equally: two tasks of a step with weight 10 add 5 each.
        // Quiet steps count too, and show up with the next visible one.
        percent += weight / work.length;
        // The rounding removes floating-point errors. As showProgress() rounds down, a sum of
        // 99.9999999999 would otherwise show 99% at the end.
        if (!isQuiet)
          showProgress(bar_progress, txt_loadprogress, Math.min(1, Math.round(percent * 1e4) / 1e6));
      }
      done?.();
      GameData.StatisticProxy.track('3002', String(bar_progress.value));
    }
    const finished = time.wait(finishDelay, this.scope);
    // Opened before the wait is over, so that the login can be prepared behind the full bar.
    ports.open('UI_LOGIN', { after: finished });
    await finished;
    // Starts after the login has been drawn, since loading the game would block it.
    time.after(0.1, () => GameData.AppProxy.loadGame().catch(() => {}));
  }
}
