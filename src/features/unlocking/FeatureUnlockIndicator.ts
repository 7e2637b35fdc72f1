/*
 * Darkens the scene around a building and puts the feature's name and description next to it.
 * Spotlight does the tracking: it gets a function that finds the node, and reports taps on the
 * target and the place of its box. A tap finishes the feature in FeatureUnlockProxy, which then
 * closes this screen.
 */
import { GameData } from '../../core/services';
import type { Box } from '../../engine/geometry';
import { Spotlight } from '../../parts/Spotlight';
import { overlay } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, label, skin } from '../../widgets/build';
import { fillParent } from '../../widgets/part';
import { use } from '../../widgets/piece';
import { tones } from '../../widgets/roles';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_FeatureUnlockIndicator: { feature_id: number };
  }
}

const layout = overlay('QVUIFeatureunlockIndicator', {
  node_reference: use(Spotlight, fillParent),
  node_content: column(
    {
      img_paper: skin('strip', fillParent),
      txt_title: label('name', '', { width: 500, color: tones.proud }),
      txt_description: label('body', '', { width: 500, lines: 0 }),
    },
    { width: 580, padding: [32, 24], gap: 8, hidden: true },
  ),
});

const margin = 100;

/** Points at the building of a new feature until the player enters it. */
export class FeatureUnlockIndicator extends view('UI_FeatureUnlockIndicator', layout) {
  /**
   * Looks the node up afresh on each call, because the result changes when the player switches
   * between the halves of the main scene.
   */
  private readonly seek = () => GameData.FeatureUnlockProxy.getFeatureNode(this.params.feature_id);

  protected override onLoad(): void {
    super.onLoad();
    const { node_reference: light } = this.ui;
    light.seek = this.seek;
    light.onTargetTap = () => GameData.FeatureUnlockProxy.finishFeature(this.params.feature_id);
    light.onPlace = (box) => this.place(box);
  }

  override refresh(): void {
    const feature = GameData.FeatureUnlockProxy.getFeatureTpl(this.params.feature_id);
    this.ui.txt_title.say('featureunlock_1', [feature?.name ?? '']);
    this.ui.txt_description.text = feature?.description ?? '';
  }

  /** The player has switched to the other half of the main scene. */
  override lateUpdate(): void {
    // This closes without finishFeature, so the feature stays unseen and the proxy queues the
    // pointer again.
    if (!this.seek()) this.close('abnormal');
  }

  /** Places the text below the building, or above it near the bottom of the screen. */
  private place(box: Box | undefined): void {
    const { node_content } = this.ui;
    node_content.active = box !== undefined;
    if (!box) return;
    // Here y counts from the bottom. With a screen height of 1200, a box at y 300 and 200 high is
    // low, so the text starts at 300 + 200 + 100 = 600 from the bottom. A box at y 700 puts it
    // 1200 - 700 + 100 = 600 from the top, 100 under the building.
    const isLow = box.y < this.height / 3;
    node_content.pin(
      isLow
        ? { centerX: 0, bottom: box.y + box.height + margin }
        : { centerX: 0, top: this.height - box.y + margin },
    );
  }
}
