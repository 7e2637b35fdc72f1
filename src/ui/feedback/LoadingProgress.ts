import { ports } from '../../core/ports';
import { waits } from '../../core/waits';
import { fade, type Run, repeat, run, sequence, smooth, to, wait } from '../../engine/motion';
import { fillColor, group, picture } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { floating } from '../frames';
import { view } from '../view';

/** Covers also what a tall screen has above and below. */
const beyond = 600;

const layout = floating('LoadingProgress', {
  bgColorNode: group(
    {
      img_dim: fillColor(0x1a0c08, { alpha: 0.4, left: 0, right: 0, top: -beyond, bottom: -beyond }),
      img_light: halo({ size: 240, opacity: 150, centerX: 0, centerY: 0 }),
      img_lantern: picture('image/vamdo/items/19', { anchor: [0.5, 1], centerX: 0, centerY: 0 }),
    },
    { left: 0, right: 0, top: 0, bottom: 0 },
  ),
});

/** Short waits only keep touches away; a longer one shows. */
const patience = 0.2;
const fading = 0.2;

/** Takes every touch while the player waits for something. It stays for good and shows when needed. */
export class LoadingProgress extends view('UI_LOADINGPROGRESS', layout) {
  private change: Run | undefined;
  private swinging: Run | undefined;
  private isShown = false;

  protected override onLoad(): void {
    super.onLoad();
    this.wrapper.active = false;
    this.ui.bgColorNode.opacity = 0;
    this.scope.add(waits.watch(() => this.refresh()));
  }

  /** The lantern hangs still while nobody sees it. */
  private swing(): void {
    const { img_lantern: lantern } = this.ui;
    const swingTo = (angle: number) => to(lantern, 1.2, { angle }, smooth);
    this.swinging?.stop();
    this.swinging = run(lantern.enabledScope, repeat(sequence(swingTo(8), swingTo(-8))));
  }

  override refresh(): void {
    if (waits.isVisible === this.isShown) return;
    this.isShown = waits.isVisible;
    this.wrapper.blocksTouches = this.isShown;
    this.change?.stop();
    const { bgColorNode: ground } = this.ui;
    if (this.isShown) {
      this.wrapper.active = true;
      this.swing();
      this.change = run(this.scope, wait(patience), fade(ground, fading, 255));
      return;
    }
    this.change = run(this.scope, fade(ground, fading, 0));
    void this.change.then((isDone) => {
      if (isDone) this.wrapper.active = false;
    });
  }
}

waits.watch(() => {
  if (waits.isVisible && !ports.isOpen('UI_LOADINGPROGRESS')) ports.open('UI_LOADINGPROGRESS');
});
