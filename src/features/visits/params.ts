import type { Meeting } from './meetings';

declare module '../../core/ports' {
  interface ScreenParams {
    /** Results of visits, shown one after the other. */
    UI_FindEvent: { events: readonly Meeting[] };
    /** A house of the street. */
    UI_FindRoleList: { id: number };
  }
}
