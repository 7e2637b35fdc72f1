import { int, table } from '../../../core/table';
import { ModuleID, moduleSettings } from '../../../game/modules';

/** What each seat costs; the first one is there from the beginning. */
export const seatCosts = table('cfg_academy_cost', { id: int, emoney: int });

/** How long a study takes, in milliseconds, what it brings, and with how many seats all can go at once. */
export const studySettings = () => {
  const { data1, data2, data3, data4 } = moduleSettings(ModuleID.Academy);
  return { duration: data1, seatsForAll: data2, bookExp: data3, skillExp: data4 };
};
