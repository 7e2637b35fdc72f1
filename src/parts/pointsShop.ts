import { formatResourceNum } from '../core/numbers';
import type { Text } from '../core/phrases';
import { ports } from '../core/ports';
import { GameData } from '../core/services';
import { setGrey } from '../engine/grey';
import type { Picture } from '../engine/picture';
import type { ItemId } from '../game/items';
import { itemAndResourceIcon } from '../game/paths';
import type { Goods } from '../game/shop';
import { popup } from '../ui/frames';
import type { UIID } from '../ui/registry';
import { view } from '../ui/view';
import { column, group, label, picture, row, skin } from '../widgets/build';
import { button, pictureButton } from '../widgets/button';
import { type List, list } from '../widgets/list';
import { fillParent, type Parts } from '../widgets/part';
import { piece } from '../widgets/piece';
import type { TextLabel } from '../widgets/textLabel';
import { canPay, price as costRuns, priceTone } from './cost';
import { itemBox } from './itemBox';

const goods = group(
  {
    img_tag: picture('scene/exchange/tag', { left: 4, right: 4, top: 136, bottom: 0 }),
    img_niche: picture('scene/exchange/niche', { left: 0, top: 0 }),
    item_goods: itemBox(106, { centerX: 0, top: 22 }),
    node_count: row(
      { img_count: skin('namePlate', fillParent), lab_count: label('smallNumberOnLacquer') },
      { right: 12, top: 10, padding: [10, 1] },
    ),
    node_words: column(
      {
        lab_name: label('goods', '', { maxWidth: 200, lines: 2, height: 44 }),
        lab_price: label('body', '', { maxWidth: 190 }),
      },
      { centerX: 0, top: 149, height: 76, along: 'center' },
    ),
    btn_buy: button('clanshop_3_btn', { small: true, centerX: 0, bottom: 7, width: 184 }),
    lab_gone: label('note', '', { centerX: 0, bottom: 14, width: 190, lines: 2, hidden: true }),
    node_lock: group(
      {
        img_lock: skin('lock', { size: [72, 72], centerX: 0, top: 40 }),
        lab_lock: label('note', '', { centerX: 0, bottom: 14, width: 190, lines: 2 }),
      },
      { ...fillParent, hidden: true },
    ),
  },
  { width: 216, height: 290 },
);

interface ShopFrame {
  node: string;
  title: string;
  /** The shopkeeper: a picture in `scene/exchange/`. */
  scene: 'clan' | 'bar' | 'raid';
  /** Number of visible rows. */
  shelves: number;
  /** Height above the goods, for parts of the feature. */
  room?: number;
}

interface Counter {
  /** Number of the shop in messages. */
  type: number;
  /** The currency. */
  points: ItemId;
  /**
   * Phrases for the player's points and the price of a piece, with `{0}`, `{num}` or `{number}`. By default,
   * only the number is shown.
   */
  held?: string;
  price?: string;
  /** Shown instead of the button when today's limit has been reached. */
  gone: string;
  /** Describes why goods with a limit of 0 are locked. */
  locked?: (goods: Goods) => Text;
  /** Buys a piece, if the shop's own request isn't enough. */
  buy?: (goods: Goods) => boolean;
}

type Settings = ShopFrame & Counter;

const withNumber = (phrase: string, amount: number): Text => [
  phrase,
  { 0: amount, num: amount, number: amount },
];

class GoodsCell extends piece(goods) {
  show({ type, price, gone, locked }: Counter, each: Goods): void {
    const { ShopProxy, ItemProxy } = GameData;
    const { ui } = this;
    const [item] = each.items;
    const left = ShopProxy.canBuyCount(type, each.id);
    const lock = each.limit === 0 ? locked?.(each) : undefined;
    ui.item_goods.setItem(item && { id: item.id }, { opensDetail: left > 0 });
    setGrey(ui.item_goods, left === 0);
    ui.node_count.active = Number.isFinite(each.limit) && !lock;
    ui.lab_count.say('shop_5', [left, each.limit]);
    ui.lab_name.text = item ? ItemProxy.getItemName(item.id) : '';
    const cost = ShopProxy.getCost(type, each);
    ui.lab_price.color = priceTone(cost);
    if (price) ui.lab_price.say(...withNumber(price, cost.amount));
    else ui.lab_price.runs = costRuns(cost);
    ui.btn_buy.active = left > 0;
    ui.btn_buy.isReady = canPay([cost]);
    ui.lab_gone.active = left === 0 && !lock;
    ui.lab_gone.say(gone);
    ui.node_lock.active = lock !== undefined;
    if (lock) ui.lab_lock.say(...lock);
  }
}

/** A cabinet with the goods, the player's points above it, and further parts of the feature. */
export const shopLayout = <P extends Parts = Record<never, never>>(
  { node, scene, title, shelves, room = 0 }: ShopFrame,
  more: P = {} as P,
) =>
  popup(node, {
    node_shop: group(
      {
        img_cabinet: picture('scene/exchange/cabinet', { left: 0, right: 0, top: 304, bottom: 0 }),
        img_shop: picture(`scene/exchange/${scene}`, { left: 0, top: 0 }),
        list_goods: list(GoodsCell, {
          left: 14,
          right: 14,
          top: 300 + room,
          bottom: 8,
          columns: 3,
          gap: 8,
          padding: 16,
        }),
        node_points: row(
          {
            img_points: skin('namePlate', fillParent),
            img_icon: picture('', { size: [38, 38] }),
            lab_points: label('plate', '', { maxWidth: 420 }),
          },
          { centerX: 0, top: 274, gap: 10, padding: [22, 4], height: 48 },
        ),
        node_title: group(
          {
            img_title: skin('plate', fillParent),
            lab_title: label('title', title, { centerX: 0, centerY: 0, maxWidth: 350 }),
          },
          { centerX: 0, top: -32, width: 470, height: 76 },
        ),
        btn_close: pictureButton('skin/close', { right: 0, top: -28 }),
        ...more,
      },
      { width: 704, height: 336 + room + shelves * 296, centerX: 0, centerY: -12 },
    ),
  });

interface ShopNodes {
  readonly img_icon: Picture;
  readonly lab_points: TextLabel;
  readonly list_goods: List<GoodsCell>;
}

/** Shows the goods of a shop and the player's points. */
export function showGoods(ui: ShopNodes, counter: Counter): void {
  const { ShopProxy, ItemProxy } = GameData;
  const { type, points, held, buy = ({ id }) => ShopProxy.requestBuy(type, id) } = counter;
  ui.img_icon.path = itemAndResourceIcon(points);
  const amount = ItemProxy.getItemCount(points);
  if (held) ui.lab_points.say(...withNumber(held, amount));
  else ui.lab_points.text = formatResourceNum(amount);
  ui.list_goods.show(ShopProxy.getGoods(type), (cell, goods) => {
    cell.show(counter, goods);
    cell.ui.btn_buy.onTap = () => {
      if (buy(goods)) ports.flyItems(goods.items, cell.ui.btn_buy);
    };
  });
}

/** Events that change the goods or the player's points. */
export const shopEvents = [
  'S2C_USER_SHOP_RET',
  'S2C_SHOP_INFO_RET',
  'S2C_BUY_RET',
  'ItemChange',
  'NEW_DAY_COME',
  'LocaleChange',
] as const;

/**
 * Creates the dialog of a shop that takes points. Its goods come from `ShopProxy.shelves` and the server's
 * `shops`.
 */
export function pointsShop<K extends UIID>(uiId: K, settings: Settings) {
  return class PointsShop extends view(uiId, shopLayout(settings)) {
    protected override changesWith = shopEvents;

    override refresh(): void {
      showGoods(this.ui, settings);
    }
  };
}
