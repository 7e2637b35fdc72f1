import type { ItemId } from '../core/items';
import { itemAndResourceIcon } from '../core/paths';
import type { Text } from '../core/phrases';
import { ports } from '../core/ports';
import { GameData } from '../core/services';
import type { Goods } from '../core/shop';
import { setGrey } from '../engine/grey';
import { popup } from '../ui/frames';
import type { UIID } from '../ui/registry';
import { view } from '../ui/view';
import { column, group, label, picture, row, skin } from '../widgets/build';
import { button, pictureButton } from '../widgets/button';
import { list } from '../widgets/list';
import { whole } from '../widgets/part';
import { piece } from '../widgets/piece';
import { itemBox } from './itemBox';

const goods = group(
  {
    img_tag: picture('scene/exchange/tag', { left: 4, right: 4, top: 136, bottom: 0 }),
    img_niche: picture('scene/exchange/niche', { left: 0, top: 0 }),
    item_goods: itemBox(106, { centerX: 0, top: 22 }),
    node_count: row(
      { img_count: skin('namePlate', whole), lab_count: label('smallNumberOnLacquer') },
      { right: 12, top: 10, padding: [10, 1] },
    ),
    node_words: column(
      {
        lab_name: label('item', '', { maxWidth: 196 }),
        lab_price: label('body', '', { maxWidth: 190, color: '#A92D23' }),
      },
      { centerX: 0, top: 148, height: 74, along: 'center' },
    ),
    btn_buy: button('clanshop_3_btn', { small: true, centerX: 0, bottom: 10, width: 184 }),
    lab_gone: label('note', '', { centerX: 0, bottom: 14, width: 190, lines: 2, hidden: true }),
    node_lock: group(
      {
        img_lock: skin('lock', { size: [72, 72], centerX: 0, top: 40 }),
        lab_lock: label('note', '', { centerX: 0, bottom: 14, width: 190, lines: 2 }),
      },
      { ...whole, hidden: true },
    ),
  },
  { width: 216, height: 290 },
);

interface Settings {
  node: string;
  title: string;
  /** Who keeps the shop: a picture of `scene/exchange/`. */
  scene: 'clan' | 'bar' | 'raid';
  /** How many rows of goods can be seen at once. */
  shelves: number;
  /** The number that the messages have for this shop. */
  type: number;
  /** What is paid with. */
  points: ItemId;
  /** Says how many points there are, and what a piece costs: {0} or {num}. */
  held: string;
  price: string;
  /** Said in place of the button when there is nothing left today. */
  gone: string;
  /** Why goods with a limit of 0 can't be had yet. */
  locked?: (goods: Goods) => Text;
}

const numbered = (phrase: string, amount: number): Text => [phrase, { 0: amount, num: amount }];

class GoodsCell extends piece(goods) {
  show(settings: Settings, each: Goods): void {
    const { ShopProxy, ItemProxy } = GameData;
    const { type, price, gone, locked } = settings;
    const { ui } = this;
    const [item] = each.items;
    const left = ShopProxy.canBuyCount(type, each.id);
    const lock = each.limit === 0 ? locked?.(each) : undefined;
    ui.item_goods.setItem(item && { id: item.id }, { opensDetail: left > 0 });
    setGrey(ui.item_goods, left === 0);
    ui.node_count.active = Number.isFinite(each.limit) && !lock;
    ui.lab_count.say('shop_5', [left, each.limit]);
    ui.lab_name.text = item ? ItemProxy.getItemName(item.id) : '';
    ui.lab_price.say(...numbered(price, ShopProxy.getCost(type, each).amount));
    ui.btn_buy.active = left > 0;
    ui.lab_gone.active = left === 0 && !lock;
    ui.lab_gone.say(gone);
    ui.node_lock.active = lock !== undefined;
    if (lock) ui.lab_lock.say(...lock);
  }
}

const layoutOf = ({ node, scene, title, shelves }: Settings) =>
  popup(node, {
    node_shop: group(
      {
        img_cabinet: picture('scene/exchange/cabinet', { left: 0, right: 0, top: 304, bottom: 0 }),
        img_shop: picture(`scene/exchange/${scene}`, { left: 0, top: 0 }),
        list_goods: list(GoodsCell, {
          left: 14,
          right: 14,
          top: 300,
          bottom: 8,
          columns: 3,
          gap: 8,
          padding: 16,
        }),
        node_points: row(
          {
            img_points: skin('namePlate', whole),
            img_icon: picture('', { size: [38, 38] }),
            lab_points: label('plate', '', { maxWidth: 420 }),
          },
          { centerX: 0, top: 274, gap: 10, padding: [22, 4], height: 48 },
        ),
        node_title: group(
          {
            img_title: skin('plate', whole),
            lab_title: label('title', title, { centerX: 0, centerY: 0, maxWidth: 350 }),
          },
          { centerX: 0, top: -32, width: 470, height: 76 },
        ),
        btn_close: pictureButton('skin/close', { right: 0, top: -28 }),
      },
      { width: 704, height: 336 + shelves * 296, centerX: 0, centerY: 14 },
    ),
  });

/** The dialog of a shop that takes points. Its goods hang in `ShopProxy.shelves` and the server's `shops`. */
export function pointsShop<K extends UIID>(uiId: K, settings: Settings) {
  const { type, points, held } = settings;
  return class PointsShop extends view(uiId, layoutOf(settings)) {
    protected override changesWith = [
      'S2C_USER_SHOP_RET',
      'S2C_SHOP_INFO_RET',
      'S2C_BUY_RET',
      'ItemChange',
      'NEW_DAY_COME',
      'LocaleChange',
    ] as const;

    override refresh(): void {
      const { ShopProxy, ItemProxy } = GameData;
      this.ui.img_icon.path = itemAndResourceIcon(points);
      this.ui.lab_points.say(...numbered(held, ItemProxy.getItemCount(points)));
      this.ui.list_goods.show(ShopProxy.getGoods(type), (cell, goods) => {
        cell.show(settings, goods);
        cell.ui.btn_buy.onTap = () => {
          if (ShopProxy.requestBuy(type, goods.id)) ports.flyItems(goods.items, cell.ui.btn_buy);
        };
      });
    }
  };
}
