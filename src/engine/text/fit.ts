import { briefRuns } from './briefly';
import { breakLines, cutLine, type Line, type Measure } from './lines';
import type { Run } from './markup';

/** Constraints of a text. */
export interface Fit {
  /** If undefined, lines aren't wrapped. */
  width?: number;
  /** Maximum number of lines; 0 for no limit. */
  lines?: number;
  /** Text on several lines shrinks to this height. */
  height?: number;
  /** Allows an ellipsis: only for what players have written, never for the game's texts, names or numbers. */
  mayBeCut?: boolean;
  /** Makes `width` a maximum. */
  hugs?: boolean;
}

export interface Fitted {
  lines: Line[];
  /** Font size relative to the style's. */
  scale: number;
}

/** Smallest scale that is as easy to read. */
export const comfortableScale = 0.85;
/** For text that fits in no other way and may not be cut. */
const fallbackScales = [0.75, 0.65, 0.55, 0.45];

const widest = (lines: readonly Line[]): number => Math.max(0, ...lines.map((line) => line.width));

/**
 * Fits a text into its box. Shrinks it slightly, then wraps it, then shortens its numbers; finally ends it
 * with an ellipsis if it may be cut, otherwise shrinks it further.
 */
export function fitText(
  runs: readonly Run[],
  { width = 0, lines: most = 1, height = Number.POSITIVE_INFINITY, mayBeCut }: Fit,
  measureAt: (scale: number) => Measure,
  heightOf: (lines: readonly Line[]) => number,
): Fitted {
  const within = (room: number, content: readonly Run[], scale: number): Fitted => ({
    lines: breakLines(content, room, measureAt(scale)),
    scale,
  });
  const onOwnLines = (content: readonly Run[], scale = 1) => within(Number.POSITIVE_INFINITY, content, scale);
  const firstWhole = (content: readonly Run[], scales: readonly number[], limit: number) => {
    for (const scale of scales) {
      const { lines } = within(width, content, scale);
      const isLow = scale < 1 || lines.length === 1 || heightOf(lines) <= height;
      const isTorn = !mayBeCut && lines.some((line) => line.breaksWord);
      if (lines.length <= limit && isLow && !isTorn) return { lines, scale };
    }
    return undefined;
  };

  if (width <= 0) return onOwnLines(runs);
  const usual = [1, comfortableScale];
  if (most === 0) return firstWhole(runs, usual, Number.POSITIVE_INFINITY) ?? within(width, runs, 1);

  const own = onOwnLines(runs).lines;
  if (widest(own) <= width && (most === 1 || own.length <= most)) return { lines: own, scale: 1 };
  const inLittleRoom = (content: readonly Run[], length: number) => {
    const scale = Math.min(1, width / length);
    if (own.length === 1 && scale >= comfortableScale) return onOwnLines(content, scale);
    return most > 1 ? firstWhole(content, usual, most) : undefined;
  };
  const found = inLittleRoom(runs, widest(own));
  if (found) return found;

  const brief = briefRuns(runs);
  const length = widest(onOwnLines(brief).lines);
  const shorter = inLittleRoom(brief, length);
  if (shorter) return shorter;
  if (!mayBeCut) {
    if (most === 1) return onOwnLines(brief, width / length);
    const limit = Math.max(most, own.length);
    return firstWhole(brief, fallbackScales, limit) ?? within(width, brief, fallbackScales.at(-1)!);
  }
  const { lines, scale } = within(most === 1 ? Number.POSITIVE_INFINITY : width, brief, comfortableScale);
  const rest = lines.splice(most - 1).flatMap((line) => line.pieces);
  return { lines: [...lines, cutLine({ pieces: rest, width: 0 }, width, measureAt(scale))], scale };
}
