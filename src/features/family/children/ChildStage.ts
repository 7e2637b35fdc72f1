/*
 * Draws one child at full size with its toy, a speech bubble and a note about its mother. `show`
 * can run repeatedly for the same child: pictures and texts are set again, while the fade-in and
 * the spoken line are kept for a change of child. `talk` works on the child that `show` stored, so
 * it can be called on its own afterwards, and `flashLight` depends on no stored state.
 */
import { GameData } from '../../../core/services';
import { play } from '../../../engine/clips';
import { backOut, run, scale } from '../../../engine/motion';
import { bubble } from '../../../widgets/bubble';
import { clip, column, group, label, picture, skin } from '../../../widgets/build';
import { shine } from '../../../widgets/clips';
import { halo } from '../../../widgets/halo';
import { fillParent } from '../../../widgets/part';
import { piece } from '../../../widgets/piece';
import { typewriter } from '../../../widgets/typewriter';
import { fadeIn } from '../fadeIn';
import type { ChildInfo } from './ChildInfo';
import { getChildDialog } from './voices';

const words = { width: 180 };

const layout = clip(
  {
    img_hall: picture('scene/nursery', { centerX: 0, bottom: 0 }),
    node_someone: group(
      {
        img_light: halo({ size: 640, centerX: 0, bottom: 210, opacity: 100 }),
        img_child: picture('', { size: [376, 526], centerX: 0, bottom: 248 }),
        img_toy: picture('', { size: [124, 124], centerX: -118, bottom: 344, angle: 8 }),
        img_rise: skin('halo', { size: [640, 640], centerX: 0, bottom: 210, opacity: 0 }),
        node_talk: bubble(
          { lab_talk: typewriter('body', { width: 196, lines: 0, align: 'start', interval: 0.04 }) },
          { speaker: 'below', tail: 70, left: 14, top: 14, padding: [22, 16] },
        ),
        node_mother: group(
          {
            img_scroll: picture('scene/nursery/scroll', fillParent),
            node_words: column(
              {
                lab_mother: label('body', '', { ...words, lines: 2, height: 56 }),
                lab_intimacy: label('body', '', words),
                lab_hint: label('note', 'child_7', { ...words, lines: 3, height: 80 }),
              },
              { centerX: 0, centerY: -6 },
            ),
          },
          { right: 10, bottom: 544, width: 240, height: 214 },
        ),
      },
      fillParent,
    ),
  },
  { width: 720, height: 764 },
);

/** The nursery with the selected child, its line and its mother. */
export class ChildStage extends piece(layout) {
  private child: ChildInfo | undefined;

  show(child: ChildInfo | undefined): void {
    const { ui } = this;
    const { BeautyProxy } = GameData;
    // Must be read before `child` is replaced. Going from an empty seat to child 7 compares
    // undefined with 7 and counts as a change; drawing child 7 again doesn't, so its bubble isn't
    // restarted.
    const isOther = this.child?.child_id !== child?.child_id;
    // Stored even when undefined: `talk` then does nothing, and the same child counts as new when
    // it comes back.
    this.child = child;
    ui.node_someone.active = child !== undefined;
    if (!child) return;
    ui.img_child.path = child.getBody();
    ui.img_toy.path = child.toy;
    ui.lab_mother.say('child_5', [BeautyProxy.getBeautyTemplate(child.beauty_id)?.name ?? '']);
    // Intimacy falls back to 0 when the mother isn't found.
    ui.lab_intimacy.say('child_6', [BeautyProxy.getBeauty(child.beauty_id)?.intimacy ?? 0]);
    if (!isOther) return;
    fadeIn(ui.img_child);
    this.talk();
  }

  talk(): void {
    const { node_talk: words, lab_talk: text } = this.ui;
    if (!this.child) return;
    text.text = getChildDialog(this.child);
    text.type();
    // Starting from zero makes the bubble pop up afresh on a repeated call. `backOut` carries it
    // slightly past full size before it settles.
    words.scale = 0;
    run(words.scope, scale(words, 0.3, 1, backOut));
  }

  /** Flashes a light for a new level. */
  flashLight(): void {
    void play(this.ui.img_rise, shine);
  }
}
