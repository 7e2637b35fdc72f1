/*
 * Presents one child on a card, chosen by the child_id in the screen parameters. The child is
 * looked up again in ChildProxy at each use, so no copy is kept here. The refresh method fills the
 * two pictures that depend on the child, while start plays a voice and runs the entrance in three
 * steps. The buttons either close the card or replace it with the UI_Child screen for the same
 * child.
 */
import { GameData } from '../../../core/services';
import { play } from '../../../engine/clips';
import { quadOut, run, to, wait } from '../../../engine/motion';
import { childBabyBody, lanCommonPath } from '../../../game/paths';
import { scene } from '../../../ui/frames';
import { screens } from '../../../ui/screens';
import { view } from '../../../ui/view';
import { group, label, picture, skin } from '../../../widgets/build';
import { button } from '../../../widgets/button';
import { stamp } from '../../../widgets/clips';
import { halo } from '../../../widgets/halo';
import { fillParent } from '../../../widgets/part';
import { Sex } from '../rules';
import { getChildDialogAudio } from './voices';

declare module '../../../core/ports' {
  interface ScreenParams {
    UI_ChildBirth: { child_id: number };
  }
}

const layout = scene('QVChildBirth', {
  img_dawn: picture('scene/birth/dawn', { centerX: 0, centerY: 0 }),
  img_light: halo({ size: 760, centerX: 0, centerY: 110, opacity: 110 }),
  node_lotus: group(
    {
      img_baby: picture(childBabyBody, { size: [400, 560], centerX: 0, centerY: 40 }),
      img_cradle: picture('scene/birth/cradle', { centerX: 0, centerY: -206 }),
      img_talent: picture('', { size: [182, 66], centerX: 0, centerY: -278 }),
    },
    { width: 720, height: 1280, centerX: 0, centerY: 12 },
  ),
  lab_later: label('name', 'child_75', { width: 660, centerX: 0, centerY: 588 }),
  img_congratulation: picture('', { centerX: 0, centerY: 492 }),
  node_question: group(
    {
      img_paper: skin('strip', fillParent),
      lab_question: label('name', 'child_34', { width: 600, lines: 2, centerX: 0, centerY: 0 }),
    },
    { left: 32, right: 32, height: 92, bottom: 176 },
  ),
  btn_no: button('child_33', { kind: 'secondary', width: 250, left: 32, bottom: 62 }),
  btn_yes: button('child_32', { width: 382, right: 32, bottom: 62 }),
});

/** Presents a newborn child. */
export class QVChildBirth extends view('UI_ChildBirth', layout) {
  protected override taps = this.onTaps({
    btn_yes: () => void this.visit(),
    btn_no: () => this.close(),
  });

  private get child() {
    return GameData.ChildProxy.getChildInfo(this.params.child_id);
  }

  override refresh(): void {
    const { ui, child } = this;
    // Without a child both pictures keep the empty paths of the layout.
    if (!child) return;
    ui.img_talent.path = child.getIdentityIcon();
    ui.img_congratulation.path = `${lanCommonPath()}${child.sex === Sex.Boy ? 'wzjl_zs' : 'gzjl_zs'}`;
  }

  override start(): void {
    const { node_lotus: lotus, img_congratulation: ribbon, img_talent: talent } = this.ui;
    // Only the voice depends on the child; the entrance below runs either way.
    if (this.child) GameData.SoundProxy.playSound(getChildDialogAudio(this.child), this.scope);
    // The layout position is read before the move, because it is the end of the motion: the group
    // starts 40 units away from it and returns.
    const { y } = lotus;
    lotus.setPosition(lotus.x, y - 40).opacity = 0;
    run(this.scope, to(lotus, 0.4, { y, opacity: 255 }, quadOut));
    ribbon.scaleX = 0;
    run(this.scope, wait(0.3), to(ribbon, 0.4, { scaleX: 1 }, quadOut));
    talent.opacity = 0;
    // The ribbon ends at 0.3 + 0.4 = 0.7 seconds, and the talent follows then. The screen may have
    // been closed during the wait, hence the check before the clip.
    void run(this.scope, wait(0.7)).then(() => this.isValid && play(talent, stamp));
  }

  /** Opens the nursery, and closes all other screens. */
  private async visit(): Promise<void> {
    // An open UI_Child is closed first, so that it opens anew with the id of this child.
    screens.close('UI_Child');
    const nursery = await screens.open('UI_Child', { child_id: this.params.child_id });
    // This card has no close call of its own here: it goes with the layers. If UI_Child did not
    // open, the layers stay and the player keeps this card.
    if (nursery) screens.closeLayer(['Default', 'Dialog'], ['UI_Child']);
  }
}
