import { int, raw, table, text } from '../../core/table';
import { tiersIn } from '../../game/activities/tiers';
import { itemInfo } from '../../game/items';
import { ModuleID, moduleSettings } from '../../game/modules';

/** The levels of an alliance: its places, and what the next level takes. */
export const allianceLevels = table('cfg_clan_exp', {
  lv: int,
  secondary_num: int,
  elite_num: int,
  /** Members, and constructions a day. */
  limit_number: int,
  /** 0 at the top. */
  lv_exp: int,
});

/** The ways to help build. */
export const constructions = table('cfg_clan_day_create', {
  type: int,
  name: text,
  explain: text,
  clan_exp: int,
  clan_money: int,
  personal_contribution: int,
  cost: (_, row) => itemInfo(int(row.cost_item, row), int(row.num, row)),
});
export type Construction = (typeof constructions.all)[number];

export const allianceGoods = table('cfg_clan_shop', {
  site_id: int,
  /** The level of the alliance that opens it. */
  lv: int,
  item_id: int,
  number: int,
  personal_contribution: int,
  /** How many a day; below 1 the number grows with the alliance. */
  exchange_times: int,
});

export const newsTemplates = table('cfg_clan_news', { id: int, type: int, description: raw });

export const bosses = table('cfg_clan_boss', {
  boss_id: int,
  type: int,
  name: text,
  icon: raw,
  open_lv: int,
  /** In wealth of the alliance, or in gems. */
  open_cost1: int,
  open_cost2: int,
  hp: int,
  contribution: int,
  clan_exp: int,
  reward_id: int,
});
export type Boss = (typeof bosses.all)[number];

/** What the alliances' settings say. */
export function allianceSettings() {
  const own = moduleSettings(ModuleID.Clan);
  const shop = moduleSettings(ModuleID.ClanShop);
  const raid = moduleSettings(ModuleID.ClanDungeon);
  return {
    longestName: own.data1,
    mostApplications: own.data4,
    foundingVip: own.data6,
    foundingPrice: own.data7,
    /** How long somebody waits after he has left an alliance. */
    pause: own.data8,
    applicationLasts: own.data9,
    longestNotice: shop.data2,
    longestDeclaration: shop.data3,
    viceChiefAsks: shop.data4,
    eliteAsks: shop.data5,
    raidBegins: raid.data1,
    raidEnds: raid.data2,
    transferPrice: raid.data3,
    longestAbsence: raid.data4,
    renamingPrice: raid.data6,
    revivalItem: raid.data7,
  };
}

/** What everybody gets when so many members have topped up. */
export const rechargeTiers = tiersIn('cfg_activity_clan_product');
