import { raw, table } from './table';

/** Matched anywhere, also inside longer words. */
const anywhere = table('shieldcn', { word: raw });
/** Matched only as whole words. */
const phrases = table('shield', { word: raw });

const escapePattern = (text: string): string => text.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&');

/** A pattern for any of the words, longest first. */
function alternation(rows: readonly { word: string }[]): string {
  const words = rows.map(({ word }) => word).filter(Boolean);
  const pattern = words.sort((a, b) => b.length - a.length).map(escapePattern);
  return pattern.join('|') || '(?!)';
}

let read: readonly unknown[] = [];
let filters: readonly RegExp[] = [];

function currentFilters(): readonly RegExp[] {
  if (read[0] !== anywhere.all || read[1] !== phrases.all) {
    read = [anywhere.all, phrases.all];
    filters = [
      new RegExp(alternation(anywhere.all), 'g'),
      new RegExp(`(?<![^ ])(?:${alternation(phrases.all)})(?![^ ])`, 'g'),
    ];
  }
  return filters;
}

/** Replaces forbidden words with asterisks. */
export const filterWord = (text: string): string =>
  currentFilters().reduce((rest, filter) => rest.replace(filter, (found) => '*'.repeat(found.length)), text);

/** Whether a text contains words that are forbidden in names. */
export const checkWord = (text: string): boolean =>
  currentFilters().some((filter) => text.search(filter) >= 0);
