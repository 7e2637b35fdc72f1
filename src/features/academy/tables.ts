import { int, table, text } from '../../core/table';
import { itemInfo } from '../../game/items';
import { ModuleID, moduleSettings } from '../../game/modules';

/** Experience per minute, by the host's rank. */
export const rates = table('cfg_national_academy_exp', { lv: int, national_academy_exp: int });

/** Books in reading order. Each reading raises its book by a level, for all heroes. */
export const readings = table('cfg_national_academy_skill', {
  lv: int,
  book_id: int,
  national_academy_exp: int,
});

/** In ten thousandths. */
export const titleBonuses = table('cfg_national_academy_title_addition', { title_id: int, percent: int });

export const newsTexts = table('cfg_national_academy_news', { id: int, description: text });

export const quarrels = table('cfg_national_academy_battle', {
  id: int,
  group: int,
  role: int,
  description: text,
});

export const academySettings = () => {
  const { open_lv, data1, data2, data4, data5, data6, data7 } = moduleSettings(ModuleID.ImperialAcademy);
  return {
    openLevel: open_lv,
    /** In ms: how long rooms are open, and the pause after losing a seat. */
    duration: data1,
    rest: data2,
    /** In ten thousandths. */
    hostBonus: data4,
    fee: itemInfo(data5, data6),
    shield: data7,
  };
};
