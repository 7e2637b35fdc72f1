/*
 * Draws one seat in one of three states: taken by a child, free, or on offer. Each public method
 * goes through showDesk, which sets the active flag of every part that depends on the state. A
 * cell can therefore change from one state to another without showing parts of the last one. Only
 * a taken seat needs more work, as showChild also fills in the texts and pictures of the child.
 */
import { phrase } from '../../../core/phrases';
import { GameData } from '../../../core/services';
import { column, group, label, picture } from '../../../widgets/build';
import { halo } from '../../../widgets/halo';
import { piece } from '../../../widgets/piece';
import { tones } from '../../../widgets/roles';
import type { ChildInfo } from './ChildInfo';

const words = { maxWidth: 135, lines: 2, height: 48 };
/** More covers the edge of the desk. */
const maxTextHeight = 124;

const layout = group(
  {
    img_light: halo({ size: 164, centerX: 0, top: 0 }),
    img_head: picture('', { size: [128, 160], centerX: 0, top: 8 }),
    img_toy: picture('', { size: [56, 56], right: 0, top: 76 }),
    img_desk: picture('', { centerX: 0, bottom: 0 }),
    node_child: column(
      {
        lab_name: label('item', '', words),
        lab_lv: label('note', '', words),
        lab_power: label('note', '', words),
      },
      { width: 138, height: 118, centerX: 0, bottom: 11 },
    ),
    lab_empty: label('itemOnColor', 'child_16', { width: 140, lines: 2, centerX: 0, bottom: 50 }),
    lab_add: label('itemOnColor', 'child_17', { width: 140, lines: 2, centerX: 0, bottom: 14 }),
  },
  { width: 160, height: 252 },
);

/** A seat of the nursery, with its child. */
export class SeatCell extends piece(layout) {
  /**
   * The desk key is both the name of the picture and the state. Choosing a seat replaces only the
   * picture: 'deskFree' with isChosen loads deskChosen and lights the halo, but lab_empty still
   * shows, because the flags below test the key.
   */
  private showDesk(desk: string, isChosen: boolean): void {
    const { ui } = this;
    ui.img_desk.path = `scene/nursery/${isChosen ? 'deskChosen' : desk}`;
    ui.img_light.active = isChosen;
    const isTaken = desk === 'desk';
    ui.node_child.active = isTaken;
    ui.img_head.active = isTaken;
    ui.img_toy.active = isTaken;
    ui.lab_empty.active = desk === 'deskFree';
    ui.lab_add.active = desk === 'deskAdd';
  }

  showChild(child: ChildInfo, isChosen: boolean): void {
    const { ui } = this;
    const { ChildProxy } = GameData;
    this.showDesk('desk', isChosen);
    ui.img_head.path = child.getHead();
    ui.img_toy.path = child.toy;
    // A child without a name gets a phrase in the warning tone instead of the colour of its sex.
    ui.lab_name.runs = [
      child.name
        ? { text: child.name, color: ChildProxy.getSexColor(child.sex) }
        : { text: phrase('child_59'), color: tones.bad },
    ];
    ui.lab_lv.say('child_14', [child.lev, child.max_lev]);
    if (child.canExam) ui.lab_power.say('child_63');
    else ui.lab_power.say('child_15', [child.power, ChildProxy.maxPower]);
    // Long names leave no room for the level of a child that waits for its exam.
    const { lab_name, lab_lv, lab_power } = ui;
    // This must follow the three texts above, since it adds up their heights. Heights of 48, 38
    // and 38 make 124 and keep the level; one unit more hides it. The flag is set both ways, so a
    // cell that is used again gets its level back.
    lab_lv.active = lab_name.height + lab_lv.height + lab_power.height <= maxTextHeight;
  }

  showFree(isChosen: boolean): void {
    this.showDesk('deskFree', isChosen);
  }

  /** A seat that can be bought. */
  showOffer(): void {
    // An offered seat is never drawn as chosen.
    this.showDesk('deskAdd', false);
  }
}
