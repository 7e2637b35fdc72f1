import { language } from '../core/language';
import { units } from '../core/numbers';
import { phrase } from '../core/phrases';
import { getStringLenth } from '../core/texts';
import type { Box } from '../engine/geometry';
import type { Node } from '../engine/node';
import { boxIn } from '../ui/nodes';

/** Parses an abbreviated number. Returns 0 if the text isn't one. */
export function analyseNumberFormat(text: string): number {
  const plain = text.replaceAll(',', '').trim();
  const unit = units().find(({ sign }) => plain.endsWith(sign));
  const value = Number.parseFloat(plain) || 0;
  return unit ? Math.round(value * unit.worth) : value;
}

/** Shortens a text that is too wide, and adds dots. */
export function getStringBreviary(text: string, width = 10): string {
  if (getStringLenth(text) <= width) return text;
  let cut = '';
  let used = 0;
  for (const letter of text) {
    used += /[\u4e00-\u9fa5]/.test(letter) ? 2 : letter.length;
    if (used > width - 2) return cut + (language.folder === 'ar' ? `......${phrase('none_1')}` : '...');
    cut += letter;
  }
  return text;
}

/** Places a frame over a node, or over a box in the coordinates of the reference. */
export function limitTarget(target: Node | Box, reference: Node, frame: Node): Box {
  const box = 'worldBox' in target ? boxIn(target, reference) : target;
  frame.pin({
    left: box.x,
    right: reference.width - box.x - box.width,
    top: reference.height - box.y - box.height,
    bottom: box.y,
  });
  return box;
}
