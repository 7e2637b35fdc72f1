/*
 * Lists the grades with their holders above a footer with the total training bonus. The page
 * remembers which grades are folded and hands each item its state and a function to toggle it.
 * Every toggle refreshes the whole list. On opening, it scrolls to the first grade that has a
 * holder.
 */
import { GameData } from '../../core/services';
import { time } from '../../engine/time';
import { footer } from '../../ui/frames';
import { group, label } from '../../widgets/build';
import { list } from '../../widgets/list';
import { piece } from '../../widgets/piece';
import { GradeItem, inPercent } from './GradeItem';
import { grades } from './tables';

const layout = group({
  list_grades: list(GradeItem, {
    measured: true,
    gap: 14,
    padding: 8,
    left: 0,
    right: 0,
    top: 0,
    bottom: 112,
  }),
  node_total: footer({ lab_total: label('numberOnLacquer', '', { centerX: 0, centerY: 0, width: 660 }) }),
});

/** All grades, the highest first, and their bonus on the children's training. */
export class GradesPage extends piece(layout) {
  /** Collapsed grades. */
  private readonly folded = new Set<number>();

  protected override changesWith = ['BeautyChange'] as const;

  protected override onEnable(): void {
    super.onEnable();
    const first = grades.all.findIndex(
      ({ grade_type }) => GameData.GradeProxy.holders(grade_type).length > 0,
    );
    // Waits a frame, since the items are measured and need their heights before scrolling. The
    // scope ties the wait to the page being enabled.
    time.nextFrame(() => this.ui.list_grades.scrollToIndex(first, 0.5), this.enabledScope);
  }

  override refresh(): void {
    this.ui.lab_total.say('beauty_60', [inPercent(GameData.GradeProxy.getChildAdd())]);
    this.ui.list_grades.show(grades.all, (item, grade) => {
      const { grade_type } = grade;
      item.show(grade, !this.folded.has(grade_type), () => this.fold(grade_type));
    });
  }

  private fold(grade: number): void {
    // `delete` returns false if the grade wasn't folded, so this one line toggles it.
    if (!this.folded.delete(grade)) this.folded.add(grade);
    this.refresh();
  }
}
