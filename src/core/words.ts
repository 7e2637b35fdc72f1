import { raw, table } from './table';

/** Found wherever their characters stand, also inside longer words. */
const anywhere = table('shieldcn', { word: raw });
/** Found only as whole words. */
const phrases = table('shield', { word: raw });

const escaped = (text: string): string => text.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&');

/** Any of the words, the longest first. */
function anyOf(rows: readonly { word: string }[]): string {
  const words = rows.map(({ word }) => word).filter(Boolean);
  const pattern = words.sort((a, b) => b.length - a.length).map(escaped);
  return pattern.join('|') || '(?!)';
}

let read: readonly unknown[] = [];
let filters: readonly RegExp[] = [];

function current(): readonly RegExp[] {
  if (read[0] !== anywhere.all || read[1] !== phrases.all) {
    read = [anywhere.all, phrases.all];
    filters = [
      new RegExp(anyOf(anywhere.all), 'g'),
      new RegExp(`(?<![^ ])(?:${anyOf(phrases.all)})(?![^ ])`, 'g'),
    ];
  }
  return filters;
}

/** The text with stars in place of what nobody should read. */
export const filterWord = (text: string): string =>
  current().reduce((rest, filter) => rest.replace(filter, (found) => '*'.repeat(found.length)), text);

/** Whether a text has words that no name may have. */
export const checkWord = (text: string): boolean => current().some((filter) => text.search(filter) >= 0);
