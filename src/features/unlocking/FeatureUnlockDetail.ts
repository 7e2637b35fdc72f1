/*
 * Slides up a panel that tells about a locked building and its condition. It is opened with a
 * feature id; refresh looks up that row through FeatureUnlockProxy and fills the texts, while
 * start only animates. The button closes the panel and goes on to the campaign if playing can
 * still meet a condition. FeatureDetailHide goes out on destruction, so it doesn't depend on which
 * control closed the panel.
 */
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { fade, moveBy, parallel, run } from '../../engine/motion';
import { time } from '../../engine/time';
import { overlay } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, fillColor, label, row, skin } from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { fillParent } from '../../widgets/part';
import { tones } from '../../widgets/roles';
import { tapArea } from '../../widgets/tapArea';
import { type Condition, conditions } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_FeatureUnlockDetail: { feature_id: number };
  }
}

const layout = overlay('FeatureUnlockDetail', {
  node_graymask: tapArea(
    { ...fillParent, opacity: 0 },
    { img_dark: fillColor(0x1a0c08, { ...fillParent, alpha: 0.66 }) },
  ),
  node_feature: column(
    {
      img_paper: skin('panelNoClose', fillParent),
      node_head: row(
        { img_plate: skin('plate', fillParent), txt_title: label('title', '', { maxWidth: 420 }) },
        { height: 76, padding: [75, 0] },
      ),
      txt_description: label('story', '', { width: 600, lines: 0 }),
      txt_hint: label('body', '', { width: 600, lines: 2, color: tones.bad }),
      btn_go: button('featuredetail_2', { width: 300 }),
      escBtn: pictureButton('skin/close', { right: -6, top: -30 }),
    },
    { centerX: 0, bottom: 40, width: 680, padding: [32, 36], gap: 20 },
  ),
});

const openTime = 0.3;

/** Describes a locked building and its condition. */
export class FeatureUnlockDetail extends view('UI_FeatureUnlockDetail', layout) {
  protected override taps = this.onTaps({
    btn_go: () => this.go(),
    escBtn: () => this.close(),
  });

  override start(): void {
    const { node_feature, node_graymask } = this.ui;
    // The panel starts one full height lower and the move adds the same amount back: with a height
    // of 500 it goes from y - 500 to its laid-out place.
    node_feature.y -= node_feature.height;
    run(
      this.scope,
      parallel(moveBy(node_feature, openTime, 0, node_feature.height), fade(node_graymask, openTime, 255)),
    );
    // The mask gets its tap handler only after the slide, so a hasty second tap doesn't close a
    // panel that is still arriving.
    time.after(openTime, () => (node_graymask.onTap = () => this.close()), this.scope);
  }

  override refresh(): void {
    const feature = GameData.FeatureUnlockProxy.getFeatureTpl(this.params.feature_id);
    if (!feature) return;
    this.ui.txt_title.text = feature.name;
    const { description, foreshow_description: promise } = feature;
    // A cell of '0' means that there is no separate foreshow text.
    this.ui.txt_description.text = promise === '0' ? description : promise;
    this.ui.txt_hint.say('featurepreview_27', [feature.condition]);
  }

  /** The campaign helps with all conditions except the age of the server. */
  private go(): void {
    const { FeatureUnlockProxy } = GameData;
    const feature = FeatureUnlockProxy.getFeatureTpl(this.params.feature_id);
    // With open_lv 6 and a player at level 5 this is true. If only days falls short, or the id is
    // unknown, it is false and the button just closes the panel.
    const canProgress = (Object.keys(conditions) as Condition[]).some(
      (each) => each !== 'days' && feature && feature[each] > FeatureUnlockProxy.progress[each](),
    );
    this.close();
    if (canProgress) ports.open('UI_Chapter');
  }

  protected override onDestroy(): void {
    super.onDestroy();
    hub.send('FeatureDetailHide', this.params.feature_id);
  }
}
