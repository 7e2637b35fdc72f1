import { language } from '../../core/language';
import { phrase } from '../../core/phrases';
import { attributeLooks } from '../../game/attributes';
import type { HaloLevel } from './tables';

/** What a level of a halo adds, in percent. All attributes that it raises rise alike. */
export const bonusOf = ({ addAttributeType }: HaloLevel): number =>
  (addAttributeType.findLast(({ addPercent }) => addPercent !== 0)?.addPercent ?? 0) / 100;

/** The attributes it raises, by their short names; nothing when it raises all. */
export function attributesOf({ addAttributeType }: HaloLevel): string | undefined {
  const raised = addAttributeType.filter(({ addPercent }) => addPercent !== 0);
  if (raised.length === addAttributeType.length) return undefined;
  return raised.map(({ type }) => phrase(attributeLooks[type].phrase)).join(language.comma);
}
