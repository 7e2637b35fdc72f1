import { GameData } from '../../core/services';
import { hitDialog } from '../../parts/hitDialog';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ChapterProcess: { value: number };
  }
}

/** The result of an attack on the boss of a chapter. */
export const QVChapterProcess = hitDialog('UI_ChapterProcess', {
  node: 'QVUIChapterProcess',
  text: ({ value }) => ['chapter_4', { name: GameData.ChapterProxy.getCurChapter().bossName, value }],
});
