/*
 * Draws the goods of the shop as two kinds of cells, one for a single item and one for a pack.
 * Both fill their shared parts through one function, which asks the shop service for name, cost
 * and purchases, and then add what is their own. Each also offers the node that displays its goods
 * as its source.
 */
import { GameData } from '../../core/services';
import type { Node } from '../../engine/node';
import type { Goods } from '../../game/shop';
import { canPay, price } from '../../parts/cost';
import { itemBox } from '../../parts/itemBox';
import { itemGrid } from '../../parts/itemGrid';
import { column, fillColor, group, label, row, skin } from '../../widgets/build';
import { type Button, button } from '../../widgets/button';
import { fillParent, type Place } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import type { TextLabel } from '../../widgets/textLabel';
import type { ListedGoods } from './ShopProxy';

const vip = (where: Place) =>
  row(
    { img_vip: skin('namePlate', fillParent), lab_vip: label('smallNumberOnLacquer') },
    { padding: [12, 2], ...where },
  );

/**
 * The parts that both layouts need under the same names, so that one function can fill either of
 * them.
 */
interface Shown {
  readonly lab_name: TextLabel;
  readonly node_vip: Node;
  readonly lab_vip: TextLabel;
  readonly lab_limit: TextLabel;
  readonly btn_buy: Button;
}

/** Shows what single items and packs have in common: name, price, limit and VIP level. */
function showCommon(ui: Shown, type: number, goods: Goods, vipPhrase: string): void {
  const { ShopProxy } = GameData;
  const bought = ShopProxy.getBuyCount(type, goods.id);
  ui.lab_name.text = ShopProxy.getShopName(goods.id);
  ui.node_vip.active = (goods.vip ?? 0) > 0;
  ui.lab_vip.say(vipPhrase, [goods.vip ?? 0]);
  // Goods without a finite limit, missing or Infinity, show no count; the text set next then stays
  // hidden.
  ui.lab_limit.active = Number.isFinite(goods.limit);
  ui.lab_limit.say('shop_5', [bought, goods.limit]);
  const cost = ShopProxy.getCost(type, goods);
  ui.btn_buy.caption.runs = price(cost);
  // Two separate questions: whether the player can pay sets isReady, while having no purchases
  // left disables the button, with 'shop_3'.
  ui.btn_buy.isReady = canPay([cost]);
  ui.btn_buy.enable(ShopProxy.canBuyCount(type, goods.id) > 0, 'shop_3');
}

const goods = group(
  {
    img_paper: skin('strip', fillParent),
    item_goods: itemBox(116, { left: 16, top: 16 }),
    node_vip: vip({ left: 12, top: 6 }),
    node_words: column(
      {
        lab_name: label('item', '', { width: 174, lines: 2, align: 'start' }),
        lab_description: label('note', '', { width: 174, lines: 4, height: 108, align: 'start' }),
      },
      { left: 144, top: 14, across: 'start', gap: 2 },
    ),
    lab_topUps: label('note', '', { left: 16, bottom: 80, width: 300, align: 'start', color: tones.proud }),
    lab_limit: label('heading', '', { left: 18, bottom: 22, width: 106 }),
    btn_buy: button('', { small: true, right: 18, bottom: 16, width: 178 }),
  },
  { width: 332, height: 256 },
);

/** A single item. */
export class GoodsCell extends piece(goods) {
  /**
   * Shows only the first of the goods' items. If there is none, or its template has no
   * explanation, the description is cleared, so no text of earlier goods remains.
   */
  show(type: number, goods: Goods): void {
    const { ui } = this;
    const [item] = goods.items;
    showCommon(ui, type, goods, 'shop_7');
    ui.item_goods.setItem(item, { opensDetail: true });
    ui.lab_description.text = (item && GameData.ItemProxy.getItemTemplate(item.id)?.explain) ?? '';
    ui.lab_topUps.active = (goods.topUps ?? 0) > 0;
    ui.lab_topUps.say('shop_16', [goods.topUps ?? 0]);
  }

  get source(): Node {
    return this.ui.item_goods;
  }
}

/**
 * Height that each further row of items adds to a pack.
 */
const line = 102;
const columns = 4;
const height = 176;

const pack = group(
  {
    img_paper: skin('strip', fillParent),
    lab_name: label('heading', '', { left: 24, top: 16, width: 430, align: 'start' }),
    node_vip: vip({ left: 470, top: 14 }),
    lab_limit: label('heading', '', { right: 24, top: 16, align: 'end' }),
    grid_goods: itemGrid({ columns, cell: 90, left: 24, top: 64 }),
    lab_oldPrice: label('note', '', { right: 36, bottom: 80, align: 'end' }),
    img_crossed: fillColor(0xb8301f, { right: 30, bottom: 94, width: 84, height: 3 }),
    btn_buy: button('', { small: true, right: 20, bottom: 20, width: 184 }),
  },
  { width: 678, height },
);

/** Several items for one price. */
export class PackCell extends piece(pack) {
  show(type: number, goods: ListedGoods): void {
    const { ui } = this;
    showCommon(ui, type, goods, 'shop_8');
    ui.grid_goods.show(goods.items, { opensDetail: true });
    // The basic height includes one row: 4 items give 176, 5 give 176 + 102 = 278, and 9 give 380.
    // This expects at least one item.
    this.height = height + line * (Math.ceil(goods.items.length / columns) - 1);
    // The old price appears, crossed out, only if it is higher: 100 against 80 is shown, 80
    // against 80 is not.
    const isCheaper = goods.oldPrice > goods.price.amount;
    ui.lab_oldPrice.active = isCheaper;
    ui.img_crossed.active = isCheaper;
    ui.lab_oldPrice.text = String(goods.oldPrice);
    // Measured after the text is set, as the width depends on it. The extra 12 lets the line stand
    // out by 6 on both sides, matching the right edges of 30 and 36.
    ui.img_crossed.width = ui.lab_oldPrice.width + 12;
  }

  get source(): Node {
    return this.ui.grid_goods;
  }
}
