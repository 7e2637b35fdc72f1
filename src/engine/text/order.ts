import createBidi from 'bidi-js';
import { isTextRtl } from './direction';
import type { Line, Piece } from './lines';

/** A piece in visual order, with one text direction. */
export interface Ordered {
  piece: Piece;
  isRtl: boolean;
}

const bidi = createBidi();
export const arabic = /[\u0590-\u08ff\ufb1d-\ufdff\ufe70-\ufefc]/;
const arabicLetters = new RegExp(arabic, 'g');
const number = String.raw`\d+(?:[.,]\d+)*[KMB]?%?`;
/** Numbers with their signs and what joins them: +15%, × 3, 12.3K/20K, 123/MAX, 1-10, 2025/01/31 08:00. */
const figures = new RegExp(
  `(?:[+-]|× ?)?${number}(?:(?:[/:×-]| (?=\\d+:\\d))${number})*(?:/\u2068?MAX\u2069?)?`,
  'g',
);
/** Object replacement character, for an inline picture. */
const picture = '\ufffc';
const isolated = /\u2068[^\u2069]*\u2069?/g;
/** Single letters belong to numbers, as in 12.3K. */
const word = /\p{L}{2,}/gu;

/** The base direction: that of most words, not counting inserted names. */
function isRtlText(text: string): boolean {
  const words = text.replace(isolated, '').match(word)?.join('') ?? '';
  if (words === '') return isTextRtl();
  return 2 * (words.match(arabicLetters)?.length ?? 0) > words.length;
}

/**
 * The bidi embedding level of each character; undefined if all text is LTR. Figures are always LTR, as they are without
 * words.
 */
function embeddingLevels(text: string): Uint8Array | undefined {
  const isTurned = arabic.test(text) || (isTextRtl() && /[\u2068\ufffc]/.test(text));
  if (!isTurned) return undefined;
  const { levels } = bidi.getEmbeddingLevels(text, isRtlText(text) ? 'rtl' : 'ltr');
  for (const { index, 0: found } of text.matchAll(figures)) {
    levels.fill(levels[index + found.search(/\d/)]!, index, index + found.length);
  }
  return levels;
}

function order(
  { pieces }: Line,
  levels: Uint8Array,
  from: number,
  measure: (piece: Piece) => number,
): Ordered[] {
  const items: { piece: Piece; level: number }[] = [];
  let at = from;
  for (const piece of pieces) {
    const length = Math.max(1, piece.text.length);
    for (let start = 0; start < length; ) {
      const level = levels[at + start]!;
      let end = start + 1;
      while (end < length && levels[at + end] === level) end++;
      const part = { ...piece, text: piece.text.slice(start, end) };
      if (end - start < length) part.width = measure(part);
      items.push({ piece: part, level });
      start = end;
    }
    at += length;
  }
  const highest = Math.max(0, ...items.map((item) => item.level));
  for (let level = highest; level > 0; level--) {
    for (let first = 0; first < items.length; first++) {
      if (items[first]!.level < level) continue;
      let end = first;
      while (end < items.length && items[end]!.level >= level) end++;
      items.splice(first, end - first, ...items.slice(first, end).reverse());
      first = end;
    }
  }
  return items.map(({ piece, level }) => ({ piece, isRtl: level % 2 === 1 }));
}

/**
 * Orders the pieces of each line from left to right. The base direction is that of the whole text, even for a
 * line with only a foreign name.
 */
export function toVisualOrder(lines: readonly Line[], measure: (piece: Piece) => number): Ordered[][] {
  const texts = lines.map(({ pieces }) => pieces.map(({ text }) => text || picture).join(''));
  const levels = embeddingLevels(texts.join(' '));
  if (!levels) return lines.map(({ pieces }) => pieces.map((piece) => ({ piece, isRtl: false })));
  let from = 0;
  return lines.map((line, at) => {
    const ordered = order(line, levels, from, measure);
    from += texts[at]!.length + 1;
    return ordered;
  });
}
