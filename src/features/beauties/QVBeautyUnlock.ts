/*
 * Presents a beauty with her picture, identity, charm and story, all read from the static table by
 * the id in the params. The parts start invisible and come in one after another. The flag
 * `isFrist` switches between two endings: normally the button just closes the screen, while for
 * the first beauty it also clears the screens above the main scene and turns to the home view.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { audioID } from '../../core/soundIds';
import { clipMotion } from '../../engine/clips';
import { type Motion, parallel, sequence } from '../../engine/motion';
import { beautyBody } from '../../game/paths';
import { ShareType, shareButton } from '../../parts/share';
import { scene } from '../../ui/frames';
import { view } from '../../ui/view';
import { bubble } from '../../widgets/bubble';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { appear, rise } from '../../widgets/clips';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { beautyTemplates } from './tables';

/**
 * The width of 600 is that of node_paper, 680, less its padding of 40 on both sides.
 */
const words = { width: 600, align: 'start' } as const;

const layout = scene('QVUIBeautyUnlock', {
  img_shore: picture('scene/arrival', { centerX: 0, centerY: 0 }),
  img_light: halo({ size: 1000, centerX: 0, centerY: 280, opacity: 120 }),
  img_body: picture('', { size: [672, 1080], centerX: 0, centerY: 20 }),
  node_chat: bubble(
    { lab_chat: label('body', 'beauty_46', { width: 214, lines: 0 }) },
    { speaker: 'below', tail: -78, right: 12, centerY: 410, padding: [20, 16] },
  ),
  node_paper: column(
    {
      img_paper: skin('strip', fillParent),
      node_name: row(
        { img_name: skin('plate', fillParent), lab_name: label('title', '', { maxWidth: 460 }) },
        { centerX: 0, top: -42, height: 76, padding: [75, 0] },
      ),
      node_title: group(
        {
          lab_titleCaption: label('note', 'beauty_35', { left: 0, top: 0, align: 'start' }),
          lab_title: label('name', '', { left: 0, top: 30, width: 380, align: 'start' }),
          lab_charm: label('heading', '', { right: 0, top: 32, width: 210, align: 'end' }),
        },
        { width: 600, height: 68 },
      ),
      lab_storyCaption: label('note', 'beauty_36', words),
      lab_description: label('story', '', { ...words, lines: 0 }),
    },
    { centerX: 0, bottom: 128, width: 680, padding: [40, 46], gap: 6 },
  ),
  node_act: row(
    { btn_share: shareButton, btn_go: button('share_24', { width: 300 }) },
    { gap: 20, centerX: 0, bottom: 28 },
  ),
});

/** Screens above the main scene, closed for the first beauty. */
const coveringScreens = [
  'UI_Chapter',
  'UI_USERMAIN',
  'UI_USERUPGRADE',
  'UI_Welfare',
  'UI_SevenDay',
  'UI_TotalRechage',
] as const;

/** Introduces a new beauty. The first one leads the player home. */
export class QVBeautyUnlock extends view('UI_BeautyUnlock', layout) {
  /**
   * An ordinary introduction closes only once isOpened is true, so an early tap on the button does
   * nothing. The way home doesn't wait for that. Sharing hands over the closing as a callback, so
   * the screen stays until ShareProxy calls it.
   */
  protected override taps = this.onTaps({
    btn_go: () => (this.params.isFrist ? this.goHome() : this.isOpened && this.close()),
    btn_share: () => GameData.ShareProxy.share(ShareType.beauty, () => this.close()),
  });

  override start(): void {
    GameData.SoundProxy.playSound(audioID.get_beauty, this.scope);
  }

  /**
   * The id must exist in beautyTemplates, because a missing entry fails at the destructuring.
   */
  override refresh(): void {
    const { ui } = this;
    const { icon, name, identity, description, beauty_charm } = beautyTemplates.get(this.params.id)!;
    ui.img_body.path = beautyBody(icon);
    ui.lab_name.text = name;
    ui.lab_title.text = identity;
    ui.lab_charm.say('beauty_42', [beauty_charm]);
    ui.lab_description.text = description;
    ui.btn_go.say(this.params.isFrist ? 'beauty_55' : 'share_24');
    // Sharing would offer a second way out that skips goHome, so the first beauty has only the one
    // button. A missing `isFrist` counts as false.
    ui.btn_share.active = !GameConfig.banShare && !this.params.isFrist;
  }

  /**
   * All four parts are hidden up front because the later ones would otherwise stand there while
   * the body is still rising. The paper and the buttons come last and together.
   */
  protected override opening(): Motion {
    const { img_body, node_chat, node_paper, node_act } = this.ui;
    for (const part of [img_body, node_chat, node_paper, node_act]) part.opacity = 0;
    return sequence(
      clipMotion(img_body, rise),
      clipMotion(node_chat, appear),
      parallel(clipMotion(node_paper, rise), clipMotion(node_act, rise)),
    );
  }

  /**
   * Asks to close each covering screen without checking whether it is open. As turn takes no
   * destination, it is called only when the player isn't at home yet.
   */
  private goHome(): void {
    this.close();
    for (const id of coveringScreens) ports.close(id);
    if (!GameData.MainProxy.isHome) GameData.MainProxy.turn();
  }
}
