/*
 * Shows three floors that work as an accordion: at most one is chosen, and tapping a sign changes
 * the choice and redraws all three. The choice lives here, while each Floor draws its own content
 * and animates. Loading the module also registers the entrance in the main scene that opens this
 * screen.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { FeatureType } from '../../game/featureIds';
import { addToMainScene } from '../../parts/entrances';
import { scene } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, picture } from '../../widgets/build';
import { pictureButton } from '../../widgets/button';
import { use } from '../../widgets/piece';
import { Floor } from './Floor';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_FeatureUnlockPreview: { type?: FeatureType };
  }
}

const layout = scene('QVUIFeatureUnlockPreview', {
  img_sky: picture('scene/outdoor/morning', { centerX: 0, centerY: 0 }),
  img_base: picture('tower/base', { centerX: 0, bottom: 0 }),
  node_tower: column(
    {
      img_top: picture('tower/top', { size: [622, 147] }),
      list_item: column({ node_help: use(Floor), node_power: use(Floor), node_preview: use(Floor) }),
    },
    { centerX: 0, bottom: 124, gap: -4 },
  ),
  escBtn: pictureButton('skin/close', { right: 18, top: 20 }),
});

/** A tower whose floors unfold: how to play, how to grow stronger, and upcoming features. */
export class FeatureUnlockPreview extends view('UI_FeatureUnlockPreview', layout) {
  /**
   * Undefined while every floor is folded.
   */
  private chosen: FeatureType | undefined;
  protected override taps = this.onTaps({ escBtn: () => this.close() });

  protected override onLoad(): void {
    super.onLoad();
    const { node_help, node_power, node_preview } = this.ui;
    this.chosen = this.params.type ?? FeatureType.power;
    for (const floor of [node_help, node_power, node_preview]) {
      // A floor only names the screen to open; the tower closes itself first, so that the new
      // screen doesn't open on top of it.
      floor.onLeave = (target) => {
        this.close();
        ports.open(target);
      };
    }
  }

  override refresh(): void {
    const { node_help, node_power, node_preview } = this.ui;
    // When every feature is unlocked there is nothing left to preview, so the floor disappears.
    node_preview.active = GameData.FeatureUnlockProxy.nextFeatureID !== undefined;
    this.showFloor(node_help, FeatureType.help);
    this.showFloor(node_power, FeatureType.power);
    this.showFloor(node_preview, FeatureType.preview);
  }

  private showFloor(floor: Floor, type: FeatureType): void {
    const isOpen = type === this.chosen;
    floor.show(type, isOpen, () => {
      // With power open, a tap on help chooses help, and the refresh folds power. A second tap on
      // help clears the choice. The callback remembers isOpen from this drawing, so each refresh
      // has to hand out new ones.
      this.chosen = isOpen ? undefined : type;
      this.refresh();
    });
  }
}

addToMainScene('homeSigns', {
  node: 'btn_featurepreview',
  phrase: 'featuredetail_4',
  picture: 'megaphone',
  target: 'UI_FeatureUnlockPreview',
});
