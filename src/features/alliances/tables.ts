import { int, raw, table, text } from '../../core/table';
import { tiersIn } from '../../game/activities/tiers';
import { itemInfo } from '../../game/items';
import { ModuleID, moduleSettings } from '../../game/modules';

export const allianceLevels = table('cfg_clan_exp', {
  lv: int,
  secondary_num: int,
  elite_num: int,
  /** Limits the members, and the constructions a day. */
  limit_number: int,
  /** Experience to the next level; 0 at the highest. */
  lv_exp: int,
});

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
  /** Level of the alliance that unlocks it. */
  lv: int,
  item_id: int,
  number: int,
  personal_contribution: int,
  /** Daily limit. Below 1, the limit grows with the alliance's level. */
  exchange_times: int,
});

export const newsTemplates = table('cfg_clan_news', { id: int, type: int, description: raw });

export const bosses = table('cfg_clan_boss', {
  boss_id: int,
  type: int,
  name: text,
  icon: raw,
  open_lv: int,
  /** In the alliance's wealth, and in gems. */
  open_cost1: int,
  open_cost2: int,
  hp: int,
  contribution: int,
  clan_exp: int,
  reward_id: int,
});
export type Boss = (typeof bosses.all)[number];

export function allianceSettings() {
  const own = moduleSettings(ModuleID.Clan);
  const shop = moduleSettings(ModuleID.ClanShop);
  const raid = moduleSettings(ModuleID.ClanDungeon);
  return {
    maxNameLength: own.data1,
    maxApplications: own.data4,
    foundingVip: own.data6,
    foundingPrice: own.data7,
    /** In ms between leaving an alliance and joining another. */
    joinCooldown: own.data8,
    applicationLifetime: own.data9,
    maxNoticeLength: shop.data2,
    maxDeclarationLength: shop.data3,
    viceChiefContribution: shop.data4,
    eliteContribution: shop.data5,
    raidBegins: raid.data1,
    raidEnds: raid.data2,
    transferPrice: raid.data3,
    maxAbsence: raid.data4,
    renamingPrice: raid.data6,
    revivalItem: raid.data7,
  };
}

/** Gifts by the number of members who have topped up. */
export const rechargeTiers = tiersIn('cfg_activity_clan_product');
