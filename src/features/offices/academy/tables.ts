import { int, table } from '../../../core/table';
import { ModuleID, moduleSettings } from '../../../game/modules';

/** By seat number. The first seat is free. */
export const seatCosts = table('cfg_academy_cost', { id: int, emoney: int });

/** Duration in ms, rewards, and the number of seats from which all can be used at once. */
export const studySettings = () => {
  const { data1, data2, data3, data4 } = moduleSettings(ModuleID.Academy);
  return { duration: data1, seatsForAll: data2, bookExp: data3, skillExp: data4 };
};
