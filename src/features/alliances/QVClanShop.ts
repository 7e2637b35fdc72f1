/*
 * Sets up the shared points shop for alliances, with goods of ShopType.Clan paid for in
 * personal_contribution.
 */
import { type Goods, ShopType } from '../../game/shop';
import { pointsShop } from '../../parts/pointsShop';
import { allianceGoods } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ClanShop: object;
  }
}

/** The alliance's shop, where contribution is spent. */
export const QVClanShop = pointsShop('UI_ClanShop', {
  node: 'QVClanShop',
  title: 'clanshop_1_title',
  scene: 'clan',
  shelves: 3,
  type: ShopType.Clan,
  points: 'personal_contribution',
  held: 'clanshop_2',
  price: 'clanshop_4',
  gone: 'clanshop_6',
  // Names the alliance level from the goods table for the locked phrase; goods without an entry
  // there give 0.
  locked: ({ id }: Goods) => ['clanshop_5', [allianceGoods.get(id)?.lv ?? 0]],
});
