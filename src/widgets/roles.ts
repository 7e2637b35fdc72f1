import { type LocaleID, language } from '../core/language';
import type { TextStyle } from '../engine/text/painter';

type Sizes = Record<LocaleID, number>;

/** Text sizes by language, for equal readability. */
const sizes = {
  Size_1: { ar_SD: 34, zh_CN: 32, en_US: 28 },
  Size_2: { ar_SD: 30, zh_CN: 28, en_US: 24 },
  Size_3: { ar_SD: 26, zh_CN: 26, en_US: 24 },
  Size_4: { ar_SD: 24, zh_CN: 24, en_US: 22 },
  Size_5: { ar_SD: 22, zh_CN: 22, en_US: 18 },
  Size_6: { ar_SD: 28, zh_CN: 26, en_US: 22 },
  Size_7: { ar_SD: 20, zh_CN: 20, en_US: 20 },
} satisfies Record<string, Sizes>;

const minSize = 20;
const lineGap = 8;

export const ink = '#2A1D18';
const cream = '#FFF3D6';
const outline = { color: ink, width: 5 };

interface Role extends Omit<TextStyle, 'size' | 'line'> {
  type: keyof typeof sizes | number;
  /** Space between lines. */
  gap?: number;
}

/** Colors with a meaning, by background. */
export const tones = {
  good: '#286B54',
  bad: '#B8301F',
  /** For names and prizes that are worth a celebration. */
  proud: '#8C1F1A',
  goodOnLacquer: '#8CC7AE',
  badOnLacquer: '#FF9A7E',
  proudOnLacquer: '#F9E3A4',
};

/** The styles of all texts of the interface. */
const roles = {
  title: { type: 36, face: 'title', bold: true, color: tones.proudOnLacquer, shadow: '#2A0B0A' },
  gameName: { type: 72, face: 'title', bold: true, color: tones.proudOnLacquer, shadow: '#10291F' },
  plate: { type: 'Size_6', face: 'title', bold: true, color: '#FBE9BC' },
  name: { type: 'Size_1', face: 'title', bold: true, color: ink },
  heading: { type: 'Size_2', face: 'title', bold: true, color: ink },
  button: { type: 'Size_2', face: 'title', bold: true, color: cream },
  smallButton: { type: 'Size_4', face: 'title', bold: true, color: cream },
  item: { type: 'Size_3', face: 'title', bold: true, color: ink },
  goods: { type: 'Size_3', face: 'title', bold: true, color: ink, gap: 2 },
  itemOnColor: { type: 'Size_3', face: 'title', bold: true, color: cream },
  body: { type: 'Size_3', face: 'text', color: '#5A3A26' },
  note: { type: 'Size_4', face: 'text', color: '#7A5A40' },
  noteOnLacquer: { type: 'Size_4', face: 'text', color: '#E0BE92' },
  story: { type: 'Size_1', face: 'text', color: ink },
  damage: { type: 88, face: 'title', bold: true, color: '#FFE9A8', outline: { color: ink, width: 12 } },
  number: { type: 30, face: 'text', bold: true, color: ink },
  numberOnLacquer: { type: 30, face: 'text', bold: true, color: '#FFE39A' },
  smallNumber: { type: 'Size_7', face: 'text', bold: true, color: ink },
  smallNumberOnLacquer: { type: 'Size_7', face: 'text', bold: true, color: cream },
  overPicture: { type: 22, face: 'text', bold: true, color: cream, outline },
  captionOverPicture: { type: 'Size_4', face: 'title', bold: true, color: cream, outline },
  sign: { type: 'Size_4', face: 'title', bold: true, color: cream, gap: 1 },
  gain: { type: 30, face: 'text', bold: true, color: '#FFE39A', outline },
  toast: { type: 25, face: 'text', color: cream },
} satisfies Record<string, Role>;

export type TextRole = keyof typeof roles;

export function styleOf(name: TextRole): TextStyle {
  const { type, gap = lineGap, ...look }: Role = roles[name];
  const size = typeof type === 'number' ? type : Math.max(minSize, sizes[type][language.locale]);
  return { ...look, size, line: size + gap };
}
