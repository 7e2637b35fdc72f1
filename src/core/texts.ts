const ideographs = /[\u4e00-\u9fa5]/g;

/** Line breaks, and what takes no room: a name with it would look like another one. */
const unseen = /[\p{Cc}\p{Zl}\p{Zp}\p{Default_Ignorable_Code_Point}\u2800]/gu;

/** A text that others will read, as they see it: in one line, without letters that can't be seen. */
export const sanitizeLine = (text: string): string =>
  text
    .normalize('NFC')
    .replace(unseen, '')
    .replace(/\p{Zs}/gu, ' ');

const countIdeographs = (text: string): number => text.match(ideographs)?.length ?? 0;

/** The length by which names of players are limited: a Chinese character counts 2. */
export const getCharLength = (text: string): number => text.length + countIdeographs(text);

/** The length by which names of children and alliances are limited: a Chinese character counts 3. */
export const getStringLenth = (text: string): number => text.length + 2 * countIdeographs(text);
