import type { Text } from '../../core/phrases';
import type { TextLabel } from '../../widgets/textLabel';

/** Shows words of a letter: a phrase, or a text as it was written. */
export function sayWords(label: TextLabel, words: Text | string): void {
  if (typeof words === 'string') label.markup = words;
  else label.say(...words);
}
