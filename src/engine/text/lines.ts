import type { Run } from './markup';

/** The part of a run on one line. */
export interface Piece {
  run: Run;
  text: string;
  width: number;
}

export interface Line {
  pieces: Piece[];
  width: number;
  /** Ends within a word that is wider than the line. */
  breaksWord?: boolean;
}

export type Measure = (run: Run, text: string) => number;

const wide = /[\u2e80-\u9fff\uac00-\ud7af\uf900-\ufaff\uff00-\uffef\u3000-\u303f]/;
const closing =
  /[\u3001\u3002\uff0c\uff0e\uff1a\uff1b\uff01\uff1f\uff09\u300d\u300f\u3011\u300b\u201d\u2019',.:;!?)%\]]/;
const opening = /[\uff08\u300c\u300e\u3010\u300a\u201c\u2018([]/;

interface Letter {
  run: Run;
  char: string;
}

/** Short endings, as in "top-up", stay with their word. */
const isLongEnd = (content: readonly Letter[], at: number): boolean =>
  content.length >= at + 3 && content.slice(at, at + 3).every(({ char }) => /\p{L}/u.test(char));

/** In other scripts, a Chinese name of up to this many characters stays on one line. */
const maxNameLength = 4;

/** Whether `at` is within a short run of Chinese characters, between others. */
function isInName(content: readonly Letter[], at: number): boolean {
  const isWide = (index: number) => wide.test(content[index]?.char ?? '');
  let start = at;
  while (at - start < maxNameLength && isWide(start - 1)) start--;
  let end = at;
  while (end - start <= maxNameLength && isWide(end)) end++;
  return start < at && at < end && end - start <= maxNameLength && end - start < content.length;
}

function canBreak(content: readonly Letter[], at: number): boolean {
  const before = content[at - 1]!.char;
  const after = content[at]!.char;
  if (before === ' ') return true;
  if (before === '-') return isLongEnd(content, at);
  const isWide = wide.test(before) || wide.test(after);
  return isWide && !closing.test(after) && !opening.test(before) && after !== ' ' && !isInName(content, at);
}

const letters = (runs: readonly Run[]): Letter[] =>
  runs.flatMap((run) => (run.image ? [{ run, char: '' }] : [...run.text].map((char) => ({ run, char }))));

function toLine(content: readonly Letter[], measure: Measure): Line {
  const pieces: Piece[] = [];
  for (const { run, char } of content) {
    const last = pieces[pieces.length - 1];
    if (last && last.run === run && !run.image) last.text += char;
    else pieces.push({ run, text: char, width: 0 });
  }
  for (const piece of pieces) piece.width = measure(piece.run, piece.text);
  return { pieces, width: pieces.reduce((sum, piece) => sum + piece.width, 0) };
}

const trim = (content: readonly Letter[]): readonly Letter[] => {
  const end = content.findLastIndex((letter) => letter.char !== ' ');
  return content.slice(0, end + 1);
};

/** One line per paragraph, without wrapping. */
function paragraphLines(runs: readonly Run[], measure: Measure): Line[] {
  const lines: Line[] = [{ pieces: [], width: 0 }];
  for (const run of runs) {
    for (const [at, text] of (run.image ? [''] : run.text.split('\n')).entries()) {
      if (at > 0) lines.push({ pieces: [], width: 0 });
      if (!text && !run.image) continue;
      const line = lines[lines.length - 1]!;
      const width = measure(run, text);
      line.pieces.push({ run, text, width });
      line.width += width;
    }
  }
  return lines;
}

const punctuation = /[\u3001\u3002\uff0c\uff1a\uff1b\uff01\uff1f\u2026]/;
/** Fewer characters on the last line, or left on the line before it, are a widow. */
const widowLimits = { last: 4, before: 5 };

/** Moves the last line break of a Chinese text to avoid a widow, if possible after punctuation. */
function avoidWidow(content: readonly Letter[], cut: number, hasRoom: (at: number) => boolean): number {
  const after = content.findLastIndex(({ char }, at) => at < cut && punctuation.test(char)) + 1;
  const isForlorn = content.length - cut <= widowLimits.last || cut - after <= widowLimits.before;
  if (!wide.test(content[cut]!.char) || after === cut || !isForlorn) return cut;
  if (after > widowLimits.last && canBreak(content, after) && hasRoom(after)) return after;
  const fuller = Math.min(cut, Math.max(content.length - widowLimits.last, Math.ceil(content.length / 2)));
  return fuller > 0 && canBreak(content, fuller) ? fuller : cut;
}

/** Returns the next position after `start` where a line can end. */
function nextBreak(content: readonly Letter[], start: number): number {
  let at = start + 1;
  while (at < content.length && !canBreak(content, at)) at++;
  return at;
}

interface Row {
  content: readonly Letter[];
  breaksWord?: boolean;
}

/** Returns what fits on the first row: whole words, or the start of a word that is wider than the row. */
function firstRow(content: readonly Letter[], fits: (part: readonly Letter[]) => boolean): Row {
  const word = nextBreak(content, 0);
  if (!fits(trim(content.slice(0, word)))) {
    let length = 1;
    while (length < word && fits(content.slice(0, length + 1))) length++;
    return { content: content.slice(0, length), breaksWord: length < word };
  }
  let length = word;
  while (length < content.length) {
    const next = nextBreak(content, length);
    if (!fits(trim(content.slice(0, next)))) break;
    length = next;
  }
  return { content: content.slice(0, length) };
}

function wrapParagraph(paragraph: readonly Letter[], width: number, measure: Measure): Line[] {
  const fits = (part: readonly Letter[]) => toLine(part, measure).width <= width;
  const rows: Row[] = [];
  let rest = paragraph;
  do {
    const row = firstRow(rest, fits);
    rows.push(row);
    rest = rest.slice(row.content.length);
  } while (rest.length > 0);
  const [before, last] = rows.slice(-2);
  if (before && last) {
    const both = [...before.content, ...last.content];
    const cut = avoidWidow(both, before.content.length, (at) => fits(both.slice(at)));
    if (cut < before.content.length)
      rows.splice(-2, 2, { content: both.slice(0, cut) }, { content: both.slice(cut) });
  }
  return rows.map(({ content, breaksWord }, at) => {
    const line = toLine(at < rows.length - 1 ? trim(content) : content, measure);
    return breaksWord ? { ...line, breaksWord } : line;
  });
}

/** Wraps text at spaces and between Chinese characters. */
export function breakLines(runs: readonly Run[], width: number, measure: Measure): Line[] {
  if (width === Number.POSITIVE_INFINITY) return paragraphLines(runs, measure);
  const paragraphs: Letter[][] = [[]];
  for (const letter of letters(runs)) {
    if (letter.char === '\n') paragraphs.push([]);
    else paragraphs[paragraphs.length - 1]!.push(letter);
  }
  return paragraphs.flatMap((paragraph) => wrapParagraph(paragraph, width, measure));
}

/** Shortens a line to fit the width with an ellipsis. */
export function cutLine(line: Line, width: number, measure: Measure): Line {
  const content = line.pieces.flatMap((piece) =>
    letters([{ ...piece.run, text: piece.text }]).map((letter) => ({ ...letter, run: piece.run })),
  );
  const last = content[content.length - 1];
  if (!last) return line;
  const cut = (length: number) => {
    const kept = trim(content.slice(0, length));
    return toLine([...kept, { run: (kept[kept.length - 1] ?? last).run, char: '\u2026' }], measure);
  };
  // Binary search from the end of the line, so that long texts cost little more than short ones.
  let fits = 0;
  let step = 32;
  while (fits + step <= content.length && cut(fits + step).width <= width) fits += step;
  for (step /= 2; step >= 1; step /= 2) {
    if (fits + step <= content.length && cut(fits + step).width <= width) fits += step;
  }
  return cut(fits);
}
