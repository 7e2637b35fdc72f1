/*
 * Announces an unlocked feature as a scene in which two gate leaves swing open around a picture of
 * its building. `refresh` looks up the feature by the id in the parameters and fills in the
 * picture and texts. `start` plays the sound, opens the gate and brings in the text panel and the
 * speech bubble one after the other. The two methods share only the nodes of the layout, so the
 * animation doesn't depend on the feature being found.
 */
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { type AnimationClip, play } from '../../engine/clips';
import { quadOut } from '../../engine/motion';
import { Node } from '../../engine/node';
import { Picture } from '../../engine/picture';
import { time } from '../../engine/time';
import { findRole } from '../../game/paths';
import { announcement } from '../../ui/announcement';
import { scene } from '../../ui/frames';
import { bubble } from '../../widgets/bubble';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { appear, rise } from '../../widgets/clips';
import { halo } from '../../widgets/halo';
import { fillParent, part } from '../../widgets/part';
import { tones } from '../../widgets/roles';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_FeatureUnlockDeclaration: { feature_id: number };
  }
}

/** One wing of the gate, which turns on its hinge. */
const leaf = (side: -1 | 1) =>
  part(
    () => {
      // The picture is mirrored inside the hinge node, apart from the `scaleX` that `swingOpen`
      // animates, so the animation can't undo the mirroring. Side -1 gives the picture a scale of
      // 1, side 1 gives -1.
      const hinge = new Node();
      hinge.add(new Picture('skin/gateLeaf')).setAnchor(1, 0.5).scaleX = -side;
      return hinge;
    },
    { centerX: side * 227, centerY: 74 },
  );

/**
 * Widens a leaf from a fifth of its width to its full width, which looks like a turn although
 * nothing rotates.
 */
const swingOpen: AnimationClip = {
  seconds: 0.5,
  tracks: {
    scaleX: [
      [0, 0.2],
      [1, 1, quadOut],
    ],
  },
};

const sentence = { width: 600, lines: 0 };

const layout = scene('FeatureUnlockDeclaration', {
  img_yard: picture('scene/gate/yard', { centerX: 0, centerY: 0 }),
  img_light: halo({ size: 900, centerX: 0, centerY: 90 }),
  img_building: picture('', { centerX: 0, centerY: 24 }),
  img_front: picture('scene/gate/front', { centerX: 0, centerY: 0 }),
  img_leafStart: leaf(-1),
  img_leafEnd: leaf(1),
  img_steward: picture(findRole(4), { size: [292, 470], centerX: -262, centerY: -220 }),
  node_old: group(
    {
      node_board: row(
        { img_board: skin('plate', fillParent), txt_title: label('title', '', { maxWidth: 500 }) },
        { centerX: 0, centerY: 430, height: 84, padding: [70, 0] },
      ),
      node_news: bubble(
        { lab_news: label('body', 'featureunlock_3', { width: 380, lines: 2 }) },
        { speaker: 'above', tail: -180, centerX: 110, centerY: -282 },
      ),
      node_paper: column(
        {
          img_paper: skin('strip', fillParent),
          lab_name: label('name', '', { width: 600, color: tones.proud }),
          lab_content: label('story', '', sentence),
          txt_description: label('body', '', sentence),
        },
        { centerX: 0, bottom: 40, width: 680, padding: [32, 26], gap: 12 },
      ),
    },
    fillParent,
  ),
});

/**
 * In seconds. It serves both as `tapFrom` and as the base of the delays in `start`, so a change
 * moves them together.
 */
const openTime = 0.6;

/** Announces a new building behind an opening gate. */
export class FeatureUnlockDeclaration extends announcement('UI_FeatureUnlockDeclaration', layout, {
  tapFrom: openTime,
}) {
  override start(): void {
    const { img_leafStart, img_leafEnd, node_news, node_paper } = this.ui;
    void play(img_leafStart, swingOpen);
    void play(img_leafEnd, swingOpen);
    // The order matters: the index sets both the delay and the clip. The panel rises after 0.6 -
    // 0.25 = 0.35 seconds, and the bubble appears after 0.6. Both are hidden until then.
    for (const [at, node] of [node_paper, node_news].entries()) {
      node.opacity = 0;
      time.after(openTime - 0.25 + at * 0.25, () => void play(node, at ? appear : rise), this.scope);
    }
    GameData.SoundProxy.playSound(audioID.unlock_system, this.scope);
  }

  override refresh(): void {
    const { ui } = this;
    const { feature_id } = this.params;
    const feature = GameData.FeatureUnlockProxy.getFeatureTpl(feature_id);
    // With an unknown id, the picture and the texts stay as the layout set them.
    if (!feature) return;
    ui.img_building.path = `scene/gate/to/${GameData.FeatureUnlockProxy.getEntrance(feature_id)?.picture}`;
    ui.txt_title.say('featureunlock_4', [feature.name]);
    ui.lab_name.text = feature.openshow_title;
    ui.lab_content.text = feature.openshow_description;
    ui.txt_description.text = feature.description;
  }
}
