/*
 * Runs the stage between entering the game and the main scene. update() takes one request per
 * frame from the queue, and the handler of its reply removes the name from `missing` and moves the
 * bar. Once nothing is missing, or after an error, finishSoon() sets a timer for finish(), which
 * opens the main scene or, while a required reply is missing, queues the missing requests again. A
 * lost connection stops both the sending and the timer until EnterGameForHasRole arrives.
 */
import { ask } from '../../core/ask';
import type { Handlers } from '../../core/events';
import { on } from '../../core/hub';
import { ports } from '../../core/ports';
import { initialRequests, type RequestWithReply } from '../../core/services';
import { sortBy } from '../../core/sort';
import { time } from '../../engine/time';
import { link } from '../../net/link';
import { replyOf } from '../../net/protocol/replies';
import { scene } from '../../ui/frames';
import { view } from '../../ui/view';
import { row } from '../../widgets/build';
import { bar, caption, night, rotateTips, showProgress, waitingPlate } from './loadingParts';

const layout = scene('QVUIMainCityLoading', {
  bgImage: night,
  node_progress: waitingPlate({
    node_loadprogress: row({ lab_loading: caption('loading_1'), txt_progress: caption() }, { gap: 16 }),
    progressBar: bar,
  }),
});

/** In seconds, after the last reply. */
const finishDelay = 0.8;
/** Requests without which the game can't start. */
const requiredRequests: readonly RequestWithReply[] = ['C2S_ROLE_INFO', 'C2S_ROLE_ITEMS', 'C2S_HEROS_REQ'];

/** Sends the initial requests, one per frame, then opens the main scene. */
export class QVUIMaincityLoading extends view('UI_MAINCITYLOADING', layout) {
  /**
   * Must stay the first field: `missing`, `queue` and the handlers are built from it during
   * construction. The key is false for required requests, which sorts them to the front.
   */
  private readonly requests = sortBy(initialRequests(), ([name]) => !requiredRequests.includes(name));
  private readonly missing = new Set(this.requests.map(([name]) => name));
  private queue = [...this.requests];
  private isDisconnected = false;
  /** Set after an error: starts the game without the optional replies. */
  private skipsOptional = false;
  private stopWaiting = () => {};

  protected override on: Handlers = {
    ...Object.fromEntries(this.requests.map(([name]) => [replyOf(name), () => this.take(name)])),
    ...on({
      ConnectClosed: () => this.interrupt(),
      // The player returns to the login.
      GameLoginFailed: () => this.interrupt(),
      EnterGameForHasRole: () => {
        this.isDisconnected = false;
        this.retryMissing();
      },
      S2C_ERROR: () => {
        this.skipsOptional = true;
        this.finishSoon();
      },
    }),
  };

  override start(): void {
    showProgress(this.ui.progressBar, this.ui.txt_progress, 0);
    rotateTips(this.ui.lab_tip);
    // The app may not have reported the player's return.
    this.onTouch = () => link.resume();
  }

  override update(): void {
    const next = this.isDisconnected ? undefined : this.queue.shift();
    if (next) void ask(...next, { isQuiet: true });
  }

  private take(name: RequestWithReply): void {
    // A second reply to the same request, possible after a retry, ends here and can't restart the
    // timer.
    if (!this.missing.delete(name)) return;
    const { length } = this.requests;
    // With 28 requests and 7 still missing, the bar is set to 21 / 28 = 0.75.
    showProgress(this.ui.progressBar, this.ui.txt_progress, (length - this.missing.size) / length);
    if (this.skipsOptional || this.missing.size === 0) this.finishSoon();
  }

  private interrupt(): void {
    // finishSoon() checks this, so a late reply or error can't set the timer again.
    this.isDisconnected = true;
    this.stopWaiting();
  }

  private retryMissing(): void {
    this.skipsOptional = true;
    // Includes requests that were sent but never answered, and keeps the required ones in front.
    this.queue = this.requests.filter(([name]) => this.missing.has(name));
    // With nothing missing, no reply will come to restart the timer that interrupt() stopped.
    if (this.missing.size === 0) this.finishSoon();
  }

  private finishSoon(): void {
    if (this.isDisconnected) return;
    this.stopWaiting();
    this.stopWaiting = time.after(finishDelay, () => this.finish(), this.scope);
  }

  private finish(): void {
    if (requiredRequests.some((name) => this.missing.has(name))) this.retryMissing();
    else ports.open('UI_MAINSCENE');
  }
}
