import { ask } from '../../core/ask';
import type { Handlers } from '../../core/events';
import { on } from '../../core/hub';
import { ports } from '../../core/ports';
import { initialRequests, type Question } from '../../core/services';
import { sortBy } from '../../core/sort';
import { time } from '../../engine/time';
import { replyOf } from '../../net/protocol/replies';
import { scene } from '../../ui/frames';
import { view } from '../../ui/view';
import { row } from '../../widgets/build';
import { bar, caption, night, rotateTips, showDone, waitingPlate } from './loadingParts';

const layout = scene('QVUIMainCityLoading', {
  bgImage: night,
  node_progress: waitingPlate({
    node_loadprogress: row({ lab_loading: caption('loading_1'), txt_progress: caption() }, { gap: 16 }),
    progressBar: bar,
  }),
});

/** In seconds, after the last reply. */
const rest = 0.8;
/** Requests without which the game can't start. */
const needed: readonly Question[] = ['C2S_ROLE_INFO', 'C2S_ROLE_ITEMS', 'C2S_HEROS_REQ'];

/** Sends the initial requests, one per frame, then opens the main scene. */
export class QVUIMaincityLoading extends view('UI_MAINCITYLOADING', layout) {
  private readonly requests = sortBy(initialRequests(), ([name]) => !needed.includes(name));
  private readonly missing = new Set(this.requests.map(([name]) => name));
  private queue = [...this.requests];
  private isCut = false;
  /** Set after an error: starts the game without the optional replies. */
  private isImpatient = false;
  private stopWaiting = () => {};

  protected override on: Handlers = {
    ...Object.fromEntries(this.requests.map(([name]) => [replyOf(name), () => this.take(name)])),
    ...on({
      ConnectClosed: () => {
        this.isCut = true;
        this.stopWaiting();
      },
      EnterGameForHasRole: () => {
        this.isCut = false;
        this.askAgain();
      },
      S2C_ERROR: () => {
        this.isImpatient = true;
        this.endSoon();
      },
    }),
  };

  override start(): void {
    showDone(this.ui.progressBar, this.ui.txt_progress, 0);
    rotateTips(this.ui.lab_tip);
  }

  override update(): void {
    const next = this.isCut ? undefined : this.queue.shift();
    if (next) void ask(...next, { isQuiet: true });
  }

  private take(name: Question): void {
    if (!this.missing.delete(name)) return;
    const { length } = this.requests;
    showDone(this.ui.progressBar, this.ui.txt_progress, (length - this.missing.size) / length);
    if (this.isImpatient || this.missing.size === 0) this.endSoon();
  }

  private askAgain(): void {
    this.isImpatient = true;
    this.queue = this.requests.filter(([name]) => this.missing.has(name));
    if (this.missing.size === 0) this.endSoon();
  }

  private endSoon(): void {
    this.stopWaiting();
    this.stopWaiting = time.after(rest, () => this.goOn(), this.scope);
  }

  private goOn(): void {
    if (needed.some((name) => this.missing.has(name))) this.askAgain();
    else ports.open('UI_MAINSCENE');
  }
}
