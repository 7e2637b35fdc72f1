import { hub } from '../core/hub';
import { waits } from '../core/waits';
import { runSafely } from '../engine/report';
import { Scope } from '../engine/scope';
import { time } from '../engine/time';
import { screens } from './screens';

/** What can be shown on the main scene, by priority. */
const kinds = ['arrival', 'lesson', 'card', 'pointer'] as const;
type Kind = (typeof kinds)[number];

interface QueueItem {
  kind: Kind;
  show: () => unknown;
  scope: Scope;
  canShow: () => boolean;
}

/** Shows one thing at a time on the main scene, while no screen covers it. */
class SceneQueue {
  private waiting: QueueItem[] = [];
  private readonly blockers = new Set<Promise<unknown>>();
  private cancel = () => {};
  /** Further checks whether the main scene is busy. */
  readonly busyChecks = new Set<() => boolean>();

  /** Whether the player sees only the main scene, and nothing is in progress. */
  get isFree(): boolean {
    return (
      waits.isEmpty &&
      this.blockers.size === 0 &&
      screens.isFree() &&
      screens.get('UI_MAINSCENE') !== undefined &&
      ![...this.busyChecks].some((isBusy) => isBusy())
    );
  }

  /**
   * Shows something on its turn, once `canShow` allows it. The next one waits until the screens that it
   * opened have closed, and until the promise that it returned has settled.
   */
  add(kind: Kind, show: () => unknown, scope: Scope, canShow = () => true): void {
    const turn = { kind, show, scope, canShow };
    this.waiting.push(turn);
    scope.add(() => this.drop(turn));
    this.plan();
  }

  /** Blocks the queue until work in progress has settled, or its scope has ended. */
  hold(work: Promise<unknown>, scope: Scope): void {
    this.blockers.add(work);
    const release = scope.add(() => {
      this.blockers.delete(work);
      hub.send('TurnOver');
    });
    work.then(release, release);
  }

  /** Checks the queue in the next frame. Call it when a condition of `canShow` has changed. */
  plan(): void {
    this.cancel();
    if (this.waiting.length > 0) this.cancel = time.nextFrame(() => this.showNext());
  }

  private showNext(): void {
    if (!this.isFree) return;
    const inOrder = kinds.flatMap((kind) => this.waiting.filter((turn) => turn.kind === kind));
    const turn = inOrder.find(({ canShow }) => canShow());
    if (!turn) return;
    this.drop(turn);
    runSafely(turn.kind, () => {
      const work = turn.show();
      if (work instanceof Promise) this.hold(work, turn.scope);
    });
    this.plan();
  }

  private drop(turn: QueueItem): void {
    this.waiting = this.waiting.filter((other) => other !== turn);
  }
}

export const sceneQueue = new SceneQueue();

const always = new Scope();
for (const event of ['OnViewClosed', 'BackToMainHome', 'BackToMainCity', 'TurnOver'] as const) {
  hub.on(event, () => sceneQueue.plan(), always);
}
waits.watch(() => waits.isEmpty && sceneQueue.plan());
