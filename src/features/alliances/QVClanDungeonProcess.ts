/*
 * Reports a single attack on a boss through the shared hit dialog; an unknown boss id gives an
 * empty name in the text, but the contribution line needs a table entry.
 */
import { hitDialog } from '../../parts/hitDialog';
import { contributionOf } from './rules';
import { bosses } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_QVClanDungeonProcess: { id: number; damage: number };
  }
}

/** The result of an attack on a boss. */
export const QVClanDungeonProcess = hitDialog('UI_QVClanDungeonProcess', {
  node: 'QVClanDungeonProcess',
  text: ({ id, damage }) => ['chapter_4', { name: bosses.get(id)?.name ?? '', value: damage }],
  gains: ({ id, damage }) => [['clandungeon_26', { number: contributionOf(bosses.get(id)!, damage) }]],
});
