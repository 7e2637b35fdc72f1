import { type Column, int, table, text } from '../core/table';

/** Features with settings; keys of `cfg_config`. */
export const ModuleID = {
  Hero: 0,
  Affair: 1,
  Child: 2,
  ImperialAcademy: 3,
  Prison: 6,
  Marriage: 7,
  Academy: 8,
  Find: 9,
  DungeonSelf: 10,
  Beauty: 11,
  YaMen: 12,
  Bar: 13,
  Imperial: 14,
  Cabinet: 16,
  Chapter: 17,
  DungeonServer: 18,
  ChatNomal: 19,
  ChatFamily: 20,
  ChatWorld: 21,
  BlackList: 22,
  DailyTask: 25,
  Clan: 26,
  ClanShop: 27,
  ClanDungeon: 29,
  Ranking: 30,
  User: 32,
  ActivityServer: 34,
  ChatPrivate: 35,
  Invite: 36,
  DemonQueen: 37,
} as const;

const help: Column<string> = (cell, row) => (cell === '0' ? '' : text(cell, row));

/** The meaning of `data1` to `data10` depends on the feature. */
const rows = table('cfg_config', {
  id: int,
  open_lv: int,
  help1: help,
  help2: help,
  data1: int,
  data2: int,
  data3: int,
  data4: int,
  data5: int,
  data6: int,
  data7: int,
  data8: int,
  data9: int,
  data10: int,
});

type ModuleSettings = (typeof rows.all)[number];

/** Returns the current settings of a feature. Don't store them: their texts depend on the language. */
export function moduleSettings(id: number): ModuleSettings {
  const found = rows.get(id);
  if (!found) throw new Error(`cfg_config has no row ${id}`);
  return found;
}
