/*
 * Adds the parameters of the beauties' screens to the shared ScreenParams interface by declaration
 * merging, so that the compiler knows them for each screen id.
 */
import type { GreetingResult } from '../../net/protocol/messages';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_Beauty: { id: number };
    UI_BeautyAward: { id: number };
    UI_BeautySkill: { id: number };
    UI_BeautyUnlock: { id: number; isFrist?: boolean };
    /**
     * `type` tells the two forms apart: a random greeting brings its result along, an exact one
     * only the id.
     */
    UI_BeautyGreeting: { type: 'random'; data: GreetingResult } | { type: 'exact'; id: number };
    UI_BeautyQuick: { data: readonly GreetingResult[] };
    UI_BeautyGrade: { id: number; type: 'up' | 'down' };
    UI_BeautySetGrade: { id: number; type: 'up' | 'down' };
    /** `before` is the previous grade. */
    UI_BeautyGradeUp: { id: number; before: number };
    UI_BeautyGradeDown: { id: number; before: number };
  }
}
