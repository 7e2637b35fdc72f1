import { language } from '../../core/language';
import { phrase } from '../../core/phrases';
import { attributeLooks } from '../../game/attributes';
import type { HaloLevel } from './tables';

/** Returns the bonus of a halo's level in percent. It is the same for all attributes that the halo raises. */
export const bonusOf = ({ addAttributeType }: HaloLevel): number =>
  (addAttributeType.findLast(({ addPercent }) => addPercent !== 0)?.addPercent ?? 0) / 100;

/** Returns the short names of the raised attributes, or undefined if all are raised. */
export function attributesOf({ addAttributeType }: HaloLevel): string | undefined {
  const raised = addAttributeType.filter(({ addPercent }) => addPercent !== 0);
  if (raised.length === addAttributeType.length) return undefined;
  return raised.map(({ type }) => phrase(attributeLooks[type].phrase)).join(language.comma);
}
