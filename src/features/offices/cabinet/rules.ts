import { day } from '../../../core/spans';
import { ModuleID, moduleSettings } from '../../../game/modules';

/** Heroes are sent, ranked, then rewarded; `over` lasts until the next matters. */
type Phase = 'over' | 'dispatch' | 'counting' | 'award';

/** Start of each phase, in ms after midnight. */
export function phases(): [phase: Phase, start: number][] {
  const { data3, data4, data5, data6 } = moduleSettings(ModuleID.Cabinet);
  return [
    ['over', (data5 + data6) % day],
    ['dispatch', data3],
    ['counting', data3 + data4],
    ['award', data5],
  ];
}

/** The phase at a time of day, and the ms until the next one. */
export function phaseAt(time: number): { phase: Phase; left: number } {
  const all = phases();
  const at = all.findLastIndex(([, start]) => start <= time);
  const [phase] = all.at(at)!;
  const [, next] = all[(at + 1) % all.length]!;
  return { phase, left: (next - time + day) % day };
}

export const seatsPerMatter = (): number => moduleSettings(ModuleID.Cabinet).data1;
export const maxHeroes = 5;
