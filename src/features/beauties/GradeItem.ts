import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { beautyBg, beautyHead, imgLocalePath } from '../../game/paths';
import { badge } from '../../widgets/badge';
import { clip, column, group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { whole } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import { several } from '../../widgets/several';
import type { BeautyInfo } from './BeautyInfo';
import { type Grade, grades } from './tables';

/** The name of a grade on its ribbon. */
export const gradePicture = (grade: number): string =>
  imgLocalePath(`wf_level/${grades.get(grade)?.grade_name_icon}`);

/** Ten thousandths as a percentage. */
export const inPercent = (share: number): number => share / 100;

const holder = group(
  {
    img_row: skin('row', whole),
    node_portrait: clip(
      {
        img_bg: picture('', { size: [680, 208], left: -16, top: -40 }),
        img_head: picture('', { size: [92, 115], left: 58, top: 2 }),
      },
      { left: 10, top: 10, bottom: 10, width: 208, shape: { radius: 8 } },
    ),
    lab_name: label('name', '', { left: 232, centerY: 0, width: 186, align: 'start' }),
    btn_up: button('beauty_66', { kind: 'secondary', small: true, right: 122, centerY: 0, width: 104 }),
    btn_down: button('beauty_67', { kind: 'quiet', small: true, right: 12, centerY: 0, width: 104 }),
    badge: badge([], undefined, { look: 'dot', right: 116, top: 16 }),
  },
  { width: 656, height: 104 },
);

/** One who has this grade, and where she can go from here. */
class HolderRow extends piece(holder) {
  show(beauty: BeautyInfo): void {
    const { ui } = this;
    const { icon, background, name } = beauty.template;
    ui.img_bg.path = beautyBg(background);
    ui.img_head.path = beautyHead(icon);
    ui.lab_name.text = name;
    ui.btn_up.active = beauty.grade < grades.all[0]!.grade_type;
    ui.btn_down.active = beauty.grade > 1;
    ui.badge.show(GameData.GradeProxy.highestFor(beauty) ? 1 : 0);
    ui.btn_up.onTap = () => ports.open('UI_BeautyGrade', { id: beauty.id, type: 'up' });
    ui.btn_down.onTap = () => ports.open('UI_BeautyGrade', { id: beauty.id, type: 'down' });
  }
}

const title = group(
  {
    img_row: skin('row', whole),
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

class GradeTitle extends piece(title) {}

const layout = column(
  { item_title: use(GradeTitle), list_holders: several(HolderRow, { columns: 1, gap: 8 }) },
  { width: 680, gap: 8 },
);

/** A grade with those who have it. */
export class GradeItem extends piece(layout) {
  show(grade: Grade, isOpen: boolean, fold: () => void): void {
    const { item_title, list_holders } = this.ui;
    const { grade_type, number_max, add_son_attribute, beauty_intimacy, beauty_charm } = grade;
    const holders = GameData.GradeProxy.holders(grade_type);
    const { ui } = item_title;
    ui.img_row.path = grade_type === grades.all[0]!.grade_type ? 'skin/rowOwn' : 'skin/row';
    ui.img_grade.path = gradePicture(grade_type);
    ui.lab_seats.active = number_max > 0;
    ui.lab_seats.say('achievement_6', [holders.length, number_max]);
    ui.lab_intimacy.say('beauty_41', [beauty_intimacy]);
    ui.lab_charm.say('beauty_42', [beauty_charm]);
    ui.lab_training.say('beauty_60', [inPercent(add_son_attribute)]);
    ui.img_arrow.active = holders.length > 0;
    ui.img_arrow.angle = isOpen ? -90 : 0;
    item_title.onTap = fold;
    list_holders.active = isOpen && holders.length > 0;
    list_holders.show(isOpen ? holders : [], (row, beauty) => row.show(beauty));
  }
}
