/*
 * Lays out the shop screen and draws it from `GameData`; the goods themselves stay in `ShopProxy`.
 * Choosing a tab runs `enterTab`, which asks the server for a shop's goods once and then calls
 * `refresh`, without waiting for the reply. `refresh` decides which further tabs show, which of
 * the two lists is visible and what a tap on a card buys. Purchases go through `buy`, which lets
 * the items fall across `node_flight` if `ShopProxy` accepts.
 */
import { on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { GameConfig } from '../../core/settings';
import type { Node } from '../../engine/node';
import { furtherShops, type Goods, mallShops, ShopType } from '../../game/shop';
import { fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { group, label, picture, row, skin } from '../../widgets/build';
import { countdown } from '../../widgets/countdown';
import { counter } from '../../widgets/counter';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { tabs } from '../../widgets/tabs';
import { tapArea } from '../../widgets/tapArea';
import { dropGoods } from './dropGoods';
import { GoodsCell, PackCell } from './GoodsCell';

declare module '../../core/ports' {
  interface ScreenParams {
    /** Scrolls to these goods on the first tab. */
    UI_Shop: { goods?: number };
  }
}

/**
 * Both lists fill this same area, so `refresh` must show only one of them at a time.
 */
const shelf = { left: 0, right: 0, top: 452, bottom: 0 };
/**
 * Further shops take the tabs from here on, in the order of `furtherShops`: index 2 there gets tab
 * 4, labelled 'GM3'. `mallShops` has to follow the same order, as `type` reads it by tab index.
 */
const firstFurtherTab = 2;

const layout = fullScreen(
  'QVShop',
  { title: 'shop_14', background: 'scene/shop' },
  {
    node_gems: row(
      {
        img_pill: skin('pill', fillParent),
        img_gem: picture('icon/ingot', { size: [44, 44] }),
        lab_gems: counter('smallNumberOnLacquer'),
        img_more: picture('icon/plus'),
        btn_recharge: tapArea({ left: 0, right: 0, top: -8, bottom: -8 }),
      },
      { left: 22, top: 334, gap: 6, padding: [8, 0], height: 44 },
    ),
    node_countdown: row(
      {
        img_time: skin('toast', fillParent),
        img_clock: picture('icon/clock', { size: [28, 28], tint: 0xf9e3a4 }),
        lab_time: countdown('noteOnLacquer', { phrase: 'shop_10', pattern: 'h:mm:ss' }),
      },
      { right: 22, top: 334, gap: 10, padding: [18, 4], hidden: true },
    ),
    tab_type: tabs(['shop_12', 'shop_13', 'GM1', 'GM2', 'GM3', 'GM4', 'GM5', 'GM6'], {
      top: 386,
      centerX: 0,
    }),
    list_common: list(GoodsCell, { columns: 2, gap: 14, padding: 10, ...shelf }),
    node_discount: group(
      {
        list_discount: list(PackCell, { measured: true, gap: 14, padding: 10, ...fillParent }),
        lab_empty: label('noteOnLacquer', 'shop_15', { centerX: 0, centerY: 0, hidden: true }),
      },
      shelf,
    ),
    node_flight: group({}, fillParent),
  },
);

/** The mall: single items, daily packs, and further shops while they sell something. */
export class QVShop extends view('UI_Shop', layout) {
  protected override changesWith = [
    'S2C_SHOP_INFO_RET',
    'S2C_SHOP_GOODS_RET',
    'S2C_USER_SHOP_RET',
    'ItemChange',
    'VipChange',
    'NEW_DAY_COME',
  ] as const;
  // Some further shops sell only on certain days.
  protected override on = on({ NEW_DAY_COME: () => GameData.ShopProxy.requestGMShopInfo() });
  protected override taps = this.onTaps({ btn_recharge: () => ports.open('UI_Recharge') });
  /**
   * Starts with the further shops because `start` requests all of them itself, so opening their
   * tabs sends no second request.
   */
  private readonly requestedTypes = new Set(furtherShops);
  private target: number | undefined;

  private get type(): number {
    return mallShops[this.ui.tab_type.selected] ?? ShopType.CommonShop;
  }

  override start(): void {
    const { ui } = this;
    this.target = this.params.goods;
    ui.tab_type.onSelect = () => {
      ui.node_flight.destroyChildren();
      this.enterTab();
      for (const list of [ui.list_common, ui.list_discount]) list.scrollToIndex(0);
    };
    ui.lab_time.onEnd = () => {
      // Asks `ShopProxy` directly, since `enterTab` would skip the types already in
      // `requestedTypes`.
      for (const type of [ShopType.DiscountShop, ShopType.CommonShop, ...furtherShops]) {
        GameData.ShopProxy.requestShopInfo(type);
      }
    };
    // Only these tell which further tabs to show.
    GameData.ShopProxy.requestGMShopInfo();
    this.enterTab();
  }

  private enterTab(): void {
    const { type } = this;
    if (!this.requestedTypes.has(type)) GameData.ShopProxy.requestShopInfo(type);
    this.requestedTypes.add(type);
    this.refresh();
  }

  override refresh(): void {
    const { ui, type } = this;
    const { ShopProxy, UserProxy } = GameData;
    ui.lab_gems.show(UserProxy.userInfo.emoney);
    ui.btn_recharge.active = GameConfig.EnableRecharge;
    for (const [at, each] of furtherShops.entries()) {
      ui.tab_type.showTab(firstFurtherTab + at, ShopProxy.HasGMShopGoods(each));
    }
    // The selected shop may have just lost its tab. `enterTab` calls `refresh` again for tab 0,
    // and the return keeps this call from drawing with the old `type`.
    if (!ui.tab_type.tabs[ui.tab_type.selected]?.active) {
      ui.tab_type.select(0);
      this.enterTab();
      return;
    }
    // This is the discount shop's time, whichever tab is selected; 0 hides the countdown.
    const until = ShopProxy.getRefreshTime(ShopType.DiscountShop);
    ui.node_countdown.active = until > 0;
    if (until > 0) ui.lab_time.show(until);

    const isDiscount = type === ShopType.DiscountShop;
    const goods = ShopProxy.getListedGoods(type);
    ui.list_common.active = !isDiscount;
    ui.node_discount.active = isDiscount;
    // Without the `isListed` check, the empty note would show while the goods are still on their
    // way.
    ui.lab_empty.active = isDiscount && ShopProxy.isListed(type) && goods.length === 0;
    if (isDiscount) {
      ui.list_discount.show(goods, (cell, each) => {
        cell.show(type, each);
        cell.ui.btn_buy.onTap = () => this.buy(each, cell.source);
      });
    } else {
      ui.list_common.show(goods, (cell, each) => {
        cell.show(type, each);
        cell.ui.btn_buy.onTap = () => this.buy(each, cell.source);
      });
      // The target survives refreshes until a listing contains its id, and is then cleared so that
      // later refreshes no longer look for it.
      const at = goods.findIndex(({ id }) => id === this.target);
      if (at >= 0) this.target = undefined;
      ui.list_common.scrollToIndex(at);
    }
  }

  /**
   * When `requestBuy` returns false, it has told the player why itself, so nothing falls and
   * nothing more is shown.
   */
  private buy(goods: Goods, from: Node): void {
    if (GameData.ShopProxy.requestBuy(this.type, goods.id)) dropGoods(this.ui.node_flight, goods.items, from);
  }
}
