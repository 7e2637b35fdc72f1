/*
 * Lists all grades so that the player can move a beauty up or down, as the type in the parameters
 * says. refresh greys out the grades on the wrong side of her own and gives a tap handler to those
 * she may move to. choose sends the change and, once it has succeeded, opens the screen for a rise
 * or a fall and closes this one.
 */
import { GameData } from '../../core/services';
import { setGrey } from '../../engine/grey';
import { dialog } from '../../ui/frames';
import { screens } from '../../ui/screens';
import { view } from '../../ui/view';
import { group, label, picture, skin } from '../../widgets/build';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import type { BeautyInfo } from './BeautyInfo';
import { gradePicture, inPercent } from './GradeItem';
import { type Grade, grades } from './tables';

const choice = group(
  {
    img_row: skin('row', fillParent),
    img_grade: picture('', { size: [200, 48], left: 18, centerY: 0 }),
    lab_training: label('note', '', { left: 236, centerY: 0, width: 250, lines: 2, align: 'start' }),
    lab_seats: label('number', '', { right: 24, centerY: 0, width: 90, align: 'end' }),
    img_own: skin('cellSelected', { ...fillParent, hidden: true }),
  },
  { width: 608, height: 84 },
);

class GradeChoice extends piece(choice) {}

const layout = dialog(
  'QVUIBeautySetGrade',
  { title: 'homeTip_26' },
  { list_grades: list(GradeChoice, { gap: 10, padding: 8, width: 624, maxHeight: 860 }) },
);

/** Chooses a higher or a lower grade for a beauty. */
export class QVBeautySetGrade extends view('UI_BeautySetGrade', layout) {
  private get beauty(): BeautyInfo {
    return GameData.BeautyProxy.getBeauty(this.params.id)!;
  }

  override refresh(): void {
    const own = this.beauty.grade;
    this.ui.list_grades.show(grades.all, (cell, grade) => {
      const { grade_type, number_max, add_son_attribute } = grade;
      const { ui } = cell;
      // Her own grade counts as on the way, so it isn't greyed, but it gets no handler below. With
      // own grade 3 and type 'up', 4 can be chosen, 3 is bright without a tap, and 2 is grey and
      // dimmed.
      const isWay = this.params.type === 'up' ? grade_type >= own : grade_type <= own;
      ui.img_grade.path = gradePicture(grade_type);
      ui.lab_training.say('beauty_60', [inPercent(add_son_attribute)]);
      // A number_max of 0 hides the count of holders; otherwise the label gets holders and limit,
      // such as 2 and 5.
      ui.lab_seats.active = number_max > 0;
      ui.lab_seats.say('achievement_6', [GameData.GradeProxy.holders(grade_type).length, number_max]);
      ui.img_row.path = grade_type === own ? 'skin/rowOwn' : 'skin/row';
      setGrey(ui.img_grade, !isWay);
      cell.opacity = isWay ? 255 : 130;
      // Undefined is assigned on purpose: it takes away a handler that the cell may have from an
      // earlier refresh.
      cell.onTap = isWay && grade_type !== own ? () => void this.choose(grade) : undefined;
    });
  }

  private async choose(grade: Grade): Promise<void> {
    const { id, type } = this.params;
    // Must be read before the request, as the beauty's grade may be the new one afterwards. The
    // next screen receives it as the grade she came from.
    const before = this.beauty.grade;
    // On a refused change, or no result, the method ends here and the list stays open for another
    // choice.
    if (!(await this.whileValid(GameData.GradeProxy.setGrade(this.params.id, grade)))) return;
    await screens.open(type === 'up' ? 'UI_BeautyGradeUp' : 'UI_BeautyGradeDown', { id, before });
    this.close();
  }
}
