import { language } from './language';
import { phrase } from './phrases';

const ideograph = /[\u4e00-\u9fa5]/;
const ideographs = /[\u4e00-\u9fa5]/g;

const countIdeographs = (text: string): number => text.match(ideographs)?.length ?? 0;

/** The length by which names of players are limited: a Chinese character counts 2. */
export const getCharLength = (text: string): number => text.length + countIdeographs(text);

/** The length by which names of children and alliances are limited: a Chinese character counts 3. */
export const getStringLenth = (text: string): number => text.length + 2 * countIdeographs(text);

/** Cuts a text that is too wide and says so with dots. */
export function getStringBreviary(text: string, width = 10): string {
  if (getStringLenth(text) <= width) return text;
  let cut = '';
  let used = 0;
  for (const letter of text) {
    used += ideograph.test(letter) ? 2 : letter.length;
    if (used > width - 2) return cut + (language.folder === 'ar' ? `......${phrase('none_1')}` : '...');
    cut += letter;
  }
  return text;
}
