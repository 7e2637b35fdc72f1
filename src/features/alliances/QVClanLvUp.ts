/*
 * Celebrates one of three events: the alliance gained a level, it was founded, or the player
 * became its chief. The `type` parameter selects the title, the note and the picture, while the
 * alliance's name and level come from `ClanProxy`. The first two events show a sign inside the
 * wreath; the third shows the player's figure there instead.
 */
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { playerFigure } from '../../parts/PlayerFigure';
import { announcement } from '../../ui/announcement';
import { popup } from '../../ui/frames';
import { clip, column, group, label, picture, row, skin } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';

/**
 * The keys of this table also define the allowed values of the `type` parameter. `notes` and
 * `signs` are indexed by the same value, so a new event needs an entry in all three.
 */
const words = { lvup: 'clanTip_1', create: 'clanTip_2', master: 'clanTip_3' };
const notes = { lvup: 'clanTip_4', create: 'clanTip_5', master: 'clanTip_6' };

declare module '../../core/ports' {
  interface ScreenParams {
    /** The alliance has reached a level or was founded, or the player became its chief. */
    UI_QVClanLvUp: { type: keyof typeof words };
  }
}

/**
 * `img_sign` and `node_chief` share the centre of the wreath, and `refresh` fills only one of
 * them.
 */
const layout = popup('QVClanLvUp', {
  node_tip: column(
    {
      node_picture: group(
        {
          img_light: halo({ size: 620, centerX: 0, centerY: 0 }),
          img_wreath: picture('scene/triumph/wreath', { centerX: 0, centerY: 0 }),
          img_sign: picture('', { centerX: 0, centerY: -16, scale: 2.2 }),
          node_chief: clip(
            { node_figure: playerFigure('small', { width: 300, centerX: 0, top: 30 }) },
            { width: 320, height: 380, centerX: 0, centerY: 16 },
          ),
        },
        { width: 620, height: 420 },
      ),
      node_words: group(
        {
          img_ribbon: picture('scene/triumph/ribbon', { centerX: 0, centerY: 0 }),
          lab_tip: label('title', '', { centerX: 0, centerY: 4, maxWidth: 400 }),
        },
        { width: 620, height: 120 },
      ),
      node_note: row(
        { img_note: skin('toast', fillParent), lab_note: label('toast', '', { maxWidth: 560, lines: 2 }) },
        { padding: [28, 14] },
      ),
    },
    { centerX: 0, centerY: 40, gap: 10 },
  ),
});

const signs = { lvup: 'menu/members', create: 'way/create', master: '' };

/** Celebrates an event of the alliance. */
export class QVClanLvUp extends announcement('UI_QVClanLvUp', layout, { tapFrom: 0.3 }) {
  override start(): void {
    // Played from `start` and not from `refresh`, so that refilling the widgets does not repeat
    // the sound.
    GameData.SoundProxy.playSound(audioID.open_party, this.scope);
  }

  override refresh(): void {
    const { ui } = this;
    const { type } = this.params;
    // Name and level are read when the view refreshes, not passed in, so the proxy must already
    // hold the values after the event. Otherwise the note would announce the old level.
    const { name, lv } = GameData.ClanProxy.getMyClan();
    const isChief = type === 'master';
    // For `lvup` the path becomes `scene/clan/menu/members`. The chief's case is settled before
    // `signs` is read.
    ui.img_sign.path = isChief ? '' : `scene/clan/${signs[type]}`;
    ui.node_chief.active = isChief;
    // The figure is filled for every event, though its parent is active only for a new chief.
    ui.node_figure.show();
    ui.lab_tip.say(words[type]);
    // Each note receives both values, whichever of them its phrase uses.
    ui.lab_note.say(notes[type], { name, lv });
  }
}
