const ideographs = /[\u4e00-\u9fa5]/g;

/** Line breaks and invisible characters, which would make two different names look the same. */
const invisible = /[\p{Cc}\p{Zl}\p{Zp}\p{Default_Ignorable_Code_Point}\u2800]/gu;

/** Cleans up a text for other players: one line, without invisible characters. */
export const sanitizeLine = (text: string): string =>
  text
    .normalize('NFC')
    .replace(invisible, '')
    .replace(/\p{Zs}/gu, ' ');

const countIdeographs = (text: string): number => text.match(ideographs)?.length ?? 0;

/** Length of player names: Chinese characters count 2. */
export const getCharLength = (text: string): number => text.length + countIdeographs(text);

/** Length of names of children and alliances: Chinese characters count 3. */
export const getStringLenth = (text: string): number => text.length + 2 * countIdeographs(text);
