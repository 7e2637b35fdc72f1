import { GameData } from '../../core/services';
import type { Side } from './rules';

/** Numbers of soldiers. */
export interface Armies {
  readonly ours: number;
  readonly foes: number;
}

/** Both sides before a fight, and their armies at full strength. */
export interface Meeting {
  readonly ours: Side;
  readonly foes: Side;
  readonly full: Armies;
}

/** The lesson's two fights: the first is always lost, the second always won. */
const lessonFights: readonly Armies[] = [
  { ours: 10_000_000, foes: 11_000_000 },
  { ours: 1_000_000, foes: 722_223 },
];
const lessonFoes = 11_000_000;

/** Returns the sides of the current section, or of the lesson's fight with this index. */
export function getMeeting(lessonFight: number | undefined): Meeting {
  const lesson = lessonFights[lessonFight ?? -1];
  if (lesson) {
    return {
      ours: { soldiers: lesson.ours, force: 0 },
      foes: { soldiers: lesson.foes, force: 0 },
      full: { ours: lesson.ours, foes: lessonFoes },
    };
  }
  const { ChapterProxy } = GameData;
  const all = ChapterProxy.getCurChapterSoldier();
  return {
    ours: ChapterProxy.ourSide,
    foes: { soldiers: ChapterProxy.theRestOfSoldier, force: ChapterProxy.getCurSection()?.force ?? 0 },
    full: { ours: all, foes: all },
  };
}

export const isSame = (one: Meeting, other: Meeting): boolean =>
  one.ours.soldiers === other.ours.soldiers &&
  one.ours.force === other.ours.force &&
  one.foes.soldiers === other.foes.soldiers &&
  one.full.foes === other.full.foes;
