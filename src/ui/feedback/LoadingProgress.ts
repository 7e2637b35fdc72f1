/*
 * Follows the shared waits and covers the screen while one is visible. The watcher at the end
 * opens the screen when it is first needed; from then on the screen's own watcher shows and hides
 * it through refresh.
 */
import { ports } from '../../core/ports';
import { waits } from '../../core/waits';
import { call, fade, type MotionHandle, run, wait } from '../../engine/motion';
import { fillColor, group } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { lantern } from '../../widgets/lantern';
import { fillParent } from '../../widgets/part';
import { floating } from '../frames';
import { view } from '../view';

/** Covers the margins of tall screens too. */
const maxMargin = 600;

const layout = floating('LoadingProgress', {
  node_ground: group(
    {
      img_dim: fillColor(0x1a0c08, { alpha: 0.4, left: 0, right: 0, top: -maxMargin, bottom: -maxMargin }),
      img_light: halo({ size: 240, opacity: 150, centerX: 0, centerY: 0 }),
      img_lantern: lantern({ centerX: 0, centerY: 0 }),
    },
    fillParent,
  ),
});

/** In seconds. Shorter waits block touches, but show no indicator. */
const indicatorDelay = 0.2;
/**
 * Together with the delay, the indicator is fully visible 0.4 seconds after a wait begins.
 */
const fadeDuration = 0.2;

/** Blocks touches and shows an indicator while the player waits. Opened once, then hidden when idle. */
export class LoadingProgress extends view('UI_LOADINGPROGRESS', layout) {
  /**
   * The fade under way. It must be stopped before another starts, or the end of an old fade-out
   * could switch off the wrapper during a new wait.
   */
  private change: MotionHandle | undefined;
  private isShown = false;

  protected override onLoad(): void {
    super.onLoad();
    this.wrapper.active = false;
    this.ui.node_ground.opacity = 0;
    this.scope.add(waits.watch(() => this.refresh()));
  }

  override refresh(): void {
    // Also called when nothing has changed; going on would start the fade again.
    if (waits.isVisible === this.isShown) return;
    this.isShown = waits.isVisible;
    // Set before any fade, so touches are blocked from the start of a wait and free again as soon
    // as it ends. A wait of 0.15 seconds blocks them while the ground is still at opacity 0.
    this.wrapper.blocksTouches = this.isShown;
    this.change?.stop();
    const { node_ground: ground } = this.ui;
    if (this.isShown) {
      this.wrapper.active = true;
      this.change = run(this.scope, wait(indicatorDelay), fade(ground, fadeDuration, 255));
      return;
    }
    // Switched off only after the fade, as the ground would otherwise vanish at once.
    const end = call(() => {
      this.wrapper.active = false;
    });
    this.change = run(this.scope, fade(ground, fadeDuration, 0), end);
  }
}

waits.watch(() => {
  if (waits.isVisible && !ports.isOpen('UI_LOADINGPROGRESS')) ports.open('UI_LOADINGPROGRESS');
});
