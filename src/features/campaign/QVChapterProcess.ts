import { phraseRuns } from '../../core/phrases';
import { GameData } from '../../core/services';
import { floating } from '../../ui/frames';
import { view } from '../../ui/view';
import { group, label, picture, skin } from '../../widgets/build';
import { whole } from '../../widgets/part';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ChapterProcess: { value: number };
  }
}

const layout = {
  ...floating('QVUIChapterProcess', {
    img_blow: picture('scene/blow', { centerX: 0, centerY: 130 }),
    node_words: group(
      {
        img_plate: skin('namePlate', whole),
        lab_damage: label('numberOnLacquer', '', { centerX: 0, centerY: 0, width: 620, lines: 2 }),
      },
      { width: 680, height: 128, centerX: 0, centerY: -210 },
    ),
  }),
  isDialog: true,
};

/** What a blow has done to the boss. */
export class QVChapterProcess extends view('UI_ChapterProcess', layout) {
  protected override onLoad(): void {
    super.onLoad();
    const { bossName } = GameData.ChapterProxy.getCurChapter();
    const { value } = this.params;
    this.ui.lab_damage.runs = phraseRuns('chapter_4', { name: bossName, value }).map((run) =>
      run.text === String(value) ? { ...run, size: 46, color: '#FFF3D6' } : run,
    );
    this.closeOnAnyTap();
  }
}
