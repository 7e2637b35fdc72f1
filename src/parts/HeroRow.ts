/*
 * Lays out one hero in a picker and adapts the row to what the player may do. The caller describes
 * that in a `HeroRowLook`, and `show` derives visibility from which optional fields are defined: a
 * button to send or revive, a checkbox, or a stamp. The buttons, the checkbox and the row itself
 * all lead to the same `choose` callback, so the caller decides what a tap means.
 */
import type { Text } from '../core/phrases';
import type { HeroInfo } from '../features/heroes/HeroInfo';
import { heroAvatar, peerageLvPath } from '../game/paths';
import { column, cutout, group, label, picture, row, skin } from '../widgets/build';
import { button } from '../widgets/button';
import { check } from '../widgets/check';
import { fillParent } from '../widgets/part';
import { piece } from '../widgets/piece';
import { tones } from '../widgets/roles';

const words = { width: 330, align: 'start' } as const;

/**
 * The window of the face starts 12 above the row, while the frame starts 18 below its top edge, so
 * the head can rise out of the frame.
 */
const layout = group(
  {
    img_row: skin('row', fillParent),
    node_ground: cutout(
      { img_ground: picture('', { size: [112, 140], centerX: 0, top: 0 }) },
      { left: 13, width: 106, top: 21, bottom: 13, shape: { radius: 10 } },
    ),
    img_frame: skin('frame-1', { left: 10, width: 112, top: 18, bottom: 10 }),
    node_face: cutout(
      { img_face: picture('', { size: [122, 152], centerX: 0, top: 4 }) },
      { left: 14, width: 104, top: -12, bottom: 14, shape: { radius: 9 } },
    ),
    img_busy: picture('', { left: 18, bottom: 8, hidden: true }),
    node_words: column(
      {
        node_name: row(
          { lab_name: label('name', '', { maxWidth: 194, align: 'start' }), lab_level: label('note') },
          { gap: 16 },
        ),
        lab_value1: label('body', '', words),
        lab_value2: label('body', '', words),
      },
      { left: 140, centerY: 0, across: 'start' },
    ),
    btn_send: button('', { small: true, right: 16, centerY: 0, width: 132 }),
    btn_revive: button('', { kind: 'secondary', small: true, right: 16, centerY: 0, width: 132 }),
    check_hero: check('', { right: 28, centerY: 0 }),
    node_stamp: row(
      {
        img_stamp: picture('study/stamp', fillParent),
        lab_stamp: label('smallButton', '', { maxWidth: 150, color: tones.good }),
      },
      { right: 16, centerY: 0, height: 62, padding: [22, 0] },
    ),
  },
  { width: 632, height: 128 },
);

/** What a row shows about a hero, and the state: `send`, `revive`, `isChosen` or `stamp`. */
export interface HeroRowLook {
  level: Text;
  /** One or two lines. */
  values: readonly Text[];
  /** Caption of the button, if the hero is available. */
  send?: string;
  /** Caption of the button, if the hero has been used, but can be revived. */
  revive?: string;
  /** Whether the hero is selected, if several can be. */
  isChosen?: boolean;
  /** Text of the stamp on an unavailable hero. `busy` is a picture of the reason. */
  stamp?: string;
  busy?: string;
}

/** A hero in a picker. */
export class HeroRow extends piece(layout) {
  protected override onLoad(): void {
    super.onLoad();
    this.ui.node_stamp.angle = 8;
  }

  show(hero: HeroInfo, look: HeroRowLook, choose: () => void): void {
    const { ui } = this;
    const { level, values, send, revive, isChosen, stamp, busy } = look;
    // No button and no checkbox means that the hero can't be picked. The test is for undefined,
    // not for falsy, because `isChosen: false` still belongs to a row that can be selected.
    const isTaken = send === undefined && revive === undefined && isChosen === undefined;
    // `isChosen: true` gives `rowOwn`; a taken hero gives `inset`; `isChosen: false` or a row with
    // a button gives `row`.
    ui.img_row.path = `skin/${isChosen ? 'rowOwn' : isTaken ? 'inset' : 'row'}`;
    ui.img_ground.path = peerageLvPath(hero.peerageLv);
    ui.img_frame.path = `skin/frame-${hero.peerageLv}`;
    ui.img_face.path = heroAvatar(hero.template?.icon ?? hero.heroID);
    ui.lab_name.text = hero.template?.name ?? '';
    ui.lab_level.say(...level);
    // With one value, the second line is hidden, since `1 < 1` is false. Values past the second
    // are not shown.
    for (const [at, line] of [ui.lab_value1, ui.lab_value2].entries()) {
      line.active = at < values.length;
      if (values[at]) line.say(...values[at]);
    }
    // Both buttons are set on each call, so one left from an earlier look vanishes when its
    // caption is undefined.
    for (const [button, caption] of [
      [ui.btn_send, send],
      [ui.btn_revive, revive],
    ] as const) {
      button.active = caption !== undefined;
      if (caption) button.say(caption);
      button.onTap = choose;
    }
    ui.check_hero.active = isChosen !== undefined;
    ui.check_hero.isOn = isChosen ?? false;
    ui.check_hero.onTap = choose;
    ui.node_stamp.active = stamp !== undefined;
    if (stamp) ui.lab_stamp.say(stamp);
    ui.img_busy.active = busy !== undefined;
    ui.img_busy.path = busy ?? '';
    this.tapSound = 'toggle';
    // Only a selectable row reacts as a whole; otherwise the tap has to hit a button. Setting
    // undefined removes the handler of an earlier look.
    this.onTap = isChosen === undefined ? undefined : choose;
  }
}
