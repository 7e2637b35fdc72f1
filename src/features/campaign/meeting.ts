import { GameData } from '../../core/services';
import type { Side } from './rules';

/** Soldiers of both sides. */
export interface Armies {
  readonly ours: number;
  readonly foes: number;
}

/** Both sides before a fight, and their whole armies. */
export interface Meeting {
  readonly ours: Side;
  readonly foes: Side;
  readonly full: Armies;
}

/** The two fights of the lesson: the first is lost, the second won, whoever plays. */
const lessonFights: readonly Armies[] = [
  { ours: 10_000_000, foes: 11_000_000 },
  { ours: 1_000_000, foes: 722_223 },
];
const lessonFoes = 11_000_000;

/** The player meets the foes of the section or, with the number of a fight from 0, those of the lesson. */
export function meet(lessonFight: number | undefined): Meeting {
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
