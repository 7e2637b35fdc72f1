/*
 * Tells the player that a section was lost, as a dialog over the battle. It takes no parameters of
 * its own and changes no game state, so what follows is up to whoever opens it: QVCheckPoint
 * passes a `backHandler` when the lesson's fight is lost. It goes away by a tap or by the hub
 * event.
 */
import { on } from '../../core/hub';
import { floating } from '../../ui/frames';
import { view } from '../../ui/view';
import { group, label, picture, skin } from '../../widgets/build';
import { pictureButton } from '../../widgets/button';
import { fillParent } from '../../widgets/part';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ChapterDefeat: object;
  }
}

/**
 * The ribbon is centred on the paper's upper edge, -362 + 256 / 2 = -234, so the two have to move
 * together.
 */
const layout = {
  ...floating('QVUIChapterDefeat', {
    img_camp: picture('scene/campfire', { centerX: 0, centerY: 134 }),
    node_paper: group(
      {
        img_panel: skin('panelNoClose', fillParent),
        lab_comfort: label('story', 'defeat_2', { centerX: 0, centerY: -28, width: 320, lines: 3 }),
      },
      { width: 640, height: 256, centerX: 0, centerY: -362 },
    ),
    node_word: group(
      {
        img_ribbon: picture('scene/triumph/ribbon', { tint: 0x8890b0, centerX: 0, centerY: 0 }),
        lab_defeat: label('title', 'defeat_1', { centerX: 0, centerY: 12, scale: 1.6 }),
      },
      { width: 640, height: 150, centerX: 0, centerY: -234 },
    ),
    btn_close: pictureButton('skin/close', { right: 16, centerY: -258 }),
  }),
  isDialog: true,
};

/** Shown after losing a section. */
export class QVChapterDefeat extends view('UI_ChapterDefeat', layout) {
  protected override on = on({ EnterGameForHasRole: () => this.close('abnormal') });

  protected override onLoad(): void {
    super.onLoad();
    // Taps beside the button reach the background, which closes the screen.
    this.wrapper.blocksTouches = false;
  }
}
