import { GameData } from '../../core/services';
import { blow } from '../../parts/blow';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ChapterProcess: { value: number };
  }
}

/** What a blow has done to the boss of a chapter. */
export const QVChapterProcess = blow('UI_ChapterProcess', {
  node: 'QVUIChapterProcess',
  told: ({ value }) => ['chapter_4', { name: GameData.ChapterProxy.getCurChapter().bossName, value }],
});
