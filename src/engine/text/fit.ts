import { briefRuns } from './briefly';
import { breakLines, cutLine, type Line, type Measure } from './lines';
import type { Run } from './markup';

/** The room a text has. */
export interface Fit {
  /** Without one, the text stays on its own lines. */
  width?: number;
  /** How many lines it may take; 0 for as many as it needs. */
  lines?: number;
  /** Where several lines of full size are higher, they become smaller. */
  height?: number;
  /** Words of others may end in an ellipsis. What the game says, names and numbers never do. */
  mayBeCut?: boolean;
  /** The width is only the most it may have. */
  hugs?: boolean;
}

export interface Fitted {
  lines: Line[];
  /** The size of the letters against their full one. */
  scale: number;
}

/** Still as easy to read. */
export const littleSmaller = 0.85;
/** For what has too little room and yet must be there. */
const muchSmaller = [0.75, 0.65, 0.55, 0.45];

const widest = (lines: readonly Line[]): number => Math.max(0, ...lines.map((line) => line.width));

/**
 * The one rule for a text that is too long: it becomes a little smaller, then takes the further lines it may have,
 * then its numbers become shorter. At last it ends in an ellipsis if it may, and else becomes much smaller.
 */
export function fitted(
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
      const isTorn = !mayBeCut && lines.some((line) => line.isTorn);
      if (lines.length <= limit && isLow && !isTorn) return { lines, scale };
    }
    return undefined;
  };

  if (width <= 0) return onOwnLines(runs);
  const usual = [1, littleSmaller];
  if (most === 0) return firstWhole(runs, usual, Number.POSITIVE_INFINITY) ?? within(width, runs, 1);

  const own = onOwnLines(runs).lines;
  if (widest(own) <= width && (most === 1 || own.length <= most)) return { lines: own, scale: 1 };
  const inLittleRoom = (content: readonly Run[], length: number) => {
    const scale = Math.min(1, width / length);
    if (own.length === 1 && scale >= littleSmaller) return onOwnLines(content, scale);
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
    return firstWhole(brief, muchSmaller, limit) ?? within(width, brief, muchSmaller.at(-1)!);
  }
  const { lines, scale } = within(most === 1 ? Number.POSITIVE_INFINITY : width, brief, littleSmaller);
  const rest = lines.splice(most - 1).flatMap((line) => line.pieces);
  return { lines: [...lines, cutLine({ pieces: rest, width: 0 }, width, measureAt(scale))], scale };
}
