/*
 * Shows one grade as a title with a foldable list of the beauties who hold it. The caller decides
 * whether it is open and passes the function that folds it; nothing about folding is kept here.
 * Each row compares a beauty with the next grade and opens the dialog that changes hers, so no
 * grade is changed directly. The highest grade is special: its title can't be tapped, and an empty
 * chair stands in for a missing holder.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { beautyBg, beautyHead, imgLocalePath } from '../../game/paths';
import { badge } from '../../widgets/badge';
import { column, cutout, group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { progress } from '../../widgets/progress';
import { tones } from '../../widgets/roles';
import { several } from '../../widgets/several';
import type { BeautyInfo } from './BeautyInfo';
import { type Grade, grades } from './tables';

/** Picture of the grade's name. */
export const gradePicture = (grade: number): string =>
  imgLocalePath(`wf_level/${grades.get(grade)?.grade_name_icon}`);

/** Converts from ten thousandths. */
export const inPercent = (share: number): number => share / 100;

const sign = (name: string) => picture(`image/vamdo/common/common_box.plist/${name}`, { size: [32, 32] });
/**
 * A function, because the two rows of a holder each need a bar of their own.
 */
const bar = () => progress({ width: 212, numbers: true });

/**
 * The portrait's window is 196 wide and 160 - 2 * 10 = 140 high. The background keeps its full 680
 * by 208 and is moved by -16 both ways, so the window shows the part from 16 to 212 across and
 * from 16 to 156 down.
 */
const holder = group(
  {
    img_row: skin('row', fillParent),
    node_portrait: cutout(
      {
        img_bg: picture('', { size: [680, 208], left: -16, top: -16 }),
        img_head: picture('', { size: [152, 190], centerX: 0, top: 6 }),
      },
      { left: 10, top: 10, bottom: 10, width: 196, shape: { radius: 8 } },
    ),
    node_words: column(
      {
        lab_name: label('name', '', { width: 254, align: 'start' }),
        node_intimacy: row({ img_heart: sign('qmd_hy'), bar_intimacy: bar() }, { gap: 10 }),
        node_charm: row({ img_flower: sign('mlz_hy'), bar_charm: bar() }, { gap: 10 }),
      },
      { left: 222, centerY: 0, gap: 8, across: 'start' },
    ),
    node_buttons: column(
      {
        node_up: group(
          {
            btn_up: button('beauty_66', { ...fillParent, kind: 'secondary', small: true }),
            badge: badge([], undefined, { look: 'dot' }),
          },
          { width: 140, height: 56 },
        ),
        btn_down: button('beauty_67', { kind: 'quiet', small: true, width: 140 }),
      },
      { right: 16, centerY: 0, gap: 16 },
    ),
  },
  { width: 656, height: 160 },
);

/** A beauty of the grade, with buttons to change hers. */
class HolderRow extends piece(holder) {
  /**
   * Sets the visibility of bars and buttons anew each time, so a row can pass from one beauty to
   * another.
   */
  show(beauty: BeautyInfo): void {
    const { ui } = this;
    const { icon, background, name } = beauty.template;
    ui.img_bg.path = beautyBg(background);
    ui.img_head.path = beautyHead(icon);
    ui.lab_name.text = name;
    // Undefined at the top grade, which hides both bars and the button for rising.
    const next = grades.get(beauty.grade + 1);
    ui.node_intimacy.active = next !== undefined;
    ui.node_charm.active = next !== undefined;
    ui.bar_intimacy.show(beauty.intimacy, next?.beauty_intimacy);
    ui.bar_charm.show(beauty.charm, next?.beauty_charm);
    // The bars aim at the next grade, but this accepts any higher grade for which she qualifies.
    // Free places don't count here, so the button can be ready while the grade is full.
    const canRise = GameData.GradeProxy.highestFor(beauty) !== undefined;
    ui.badge.show(Number(canRise));
    ui.node_up.active = next !== undefined;
    ui.btn_up.isReady = canRise;
    // Grade 1 can't be lowered, so the button appears from grade 2.
    ui.btn_down.active = beauty.grade > 1;
    ui.btn_up.onTap = () => ports.open('UI_BeautyGrade', { id: beauty.id, type: 'up' });
    ui.btn_down.onTap = () => ports.open('UI_BeautyGrade', { id: beauty.id, type: 'down' });
  }
}

const title = group(
  {
    img_row: skin('row', fillParent),
    img_grade: picture('', { size: [200, 48], left: 18, top: 14 }),
    node_needed: row(
      {
        lab_needed: label('note', 'beauty_65'),
        lab_intimacy: label('note'),
        lab_charm: label('note'),
      },
      { left: 20, bottom: 12, gap: 14 },
    ),
    lab_training: label('item', '', { right: 66, top: 20, width: 380, align: 'end', color: tones.good }),
    lab_seats: label('note', '', { right: 66, bottom: 12, align: 'end' }),
    img_arrow: skin('arrow', { right: 22, centerY: 0, width: 22, height: 26 }),
  },
  { width: 680, height: 112 },
);

/**
 * Has no behavior of its own: `GradeItem` fills its parts and sets its tap.
 */
class GradeTitle extends piece(title) {}

const layout = column(
  {
    item_title: use(GradeTitle),
    list_holders: several(HolderRow, { columns: 1, gap: 8 }),
    node_free: group(
      {
        img_free: skin('row', fillParent),
        img_seat: picture('scene/academy/chair', { size: [146, 140], centerX: 0, centerY: 0 }),
      },
      { width: 656, height: 160 },
    ),
  },
  { width: 680, gap: 8 },
);

/** A grade with its beauties. The highest one always shows its only place. */
export class GradeItem extends piece(layout) {
  /**
   * Relies on the table listing the highest grade first. With two holders and `isOpen`, both rows
   * show and the arrow turns to -90; when folded, only the title remains.
   */
  show(grade: Grade, isOpen: boolean, fold: () => void): void {
    const { item_title, list_holders, node_free } = this.ui;
    const { grade_type, number_max, add_son_attribute, beauty_intimacy, beauty_charm } = grade;
    const isHighest = grade_type === grades.all[0]!.grade_type;
    const holders = GameData.GradeProxy.holders(grade_type);
    const { ui } = item_title;
    ui.img_row.path = isHighest ? 'skin/rowOwn' : 'skin/row';
    ui.img_grade.path = gradePicture(grade_type);
    // A maximum of 0 means unlimited places, so there is no count to show.
    ui.lab_seats.active = number_max > 0;
    ui.lab_seats.say('achievement_6', [holders.length, number_max]);
    ui.lab_intimacy.say('beauty_41', [beauty_intimacy]);
    ui.lab_charm.say('beauty_42', [beauty_charm]);
    ui.lab_training.say('beauty_60', [inPercent(add_son_attribute)]);
    ui.img_arrow.active = !isHighest && holders.length > 0;
    ui.img_arrow.angle = isOpen ? -90 : 0;
    // Cleared for the highest grade, so an item that showed another grade before doesn't keep its
    // fold handler.
    item_title.onTap = isHighest ? undefined : fold;
    node_free.active = isHighest && holders.length === 0;
    list_holders.active = isOpen && holders.length > 0;
    // A folded grade gets an empty list, so its rows aren't filled for nothing.
    list_holders.show(isOpen ? holders : [], (row, beauty) => row.show(beauty));
  }
}
