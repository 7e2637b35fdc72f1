import { hub } from '../../core/hub';
import { formatResourceNum } from '../../core/numbers';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { canPay, price, priceTone } from '../../parts/cost';
import { itemBox } from '../../parts/itemBox';
import { topUp } from '../../parts/topUp';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { tabs } from '../../widgets/tabs';
import { toolShop, toolsOf } from './rules';
import type { Tool } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ActivityGameShop: {
      id: number;
      /** Lets the player select a tool for the dig that is open below. */
      hasGo: boolean;
      selectedIndex?: number;
    };
  }
}

const beside = { align: 'start', maxWidth: 154 } as const;

const tool = group(
  {
    img_row: skin('row', fillParent),
    node_name: column(
      { lab_name: label('item', '', { maxWidth: 290, lines: 2, height: 56 }) },
      { centerX: 0, top: 8, height: 56, along: 'center' },
    ),
    item_tool: itemBox(112, { left: 16, top: 68 }),
    node_worth: column(
      { lab_pack: label('note', '', beside), lab_score: label('heading', '', beside) },
      { left: 142, top: 68, height: 112, gap: 8, across: 'start', along: 'center' },
    ),
    lab_explain: label('note', '', { centerX: 0, top: 188, maxWidth: 290, lines: 2, height: 64 }),
    node_buy: column(
      {
        lab_limit: label('note', '', { maxWidth: 296 }),
        lab_price: label('number', '', { maxWidth: 276 }),
        btn_act: button('', { small: true, width: 220 }),
        btn_elsewhere: button('', { kind: 'secondary', small: true, width: 220 }),
      },
      { centerX: 0, bottom: 18, gap: 6 },
    ),
  },
  { width: 314, height: 412 },
);

const numerals = ['I', 'II', 'III', 'IV'];

class ToolCard extends piece(tool) {
  private showTool({ item_id, integral }: Tool, amount?: number): void {
    const { ui } = this;
    ui.item_tool.setItem({ id: item_id, amount }, { opensDetail: true });
    ui.lab_explain.text = GameData.ItemProxy.getItemTemplate(item_id)?.explain ?? '';
    ui.lab_score.say(amount === undefined ? 'activity_101' : 'activity_103', { number: integral });
  }

  /** Shows a tool of the shop, or where else to get it. */
  sell(digId: number, each: Tool, index: number): void {
    const { ui } = this;
    const { ShopProxy, ActivityGameProxy, ItemProxy } = GameData;
    const shop = toolShop(digId);
    const goods = ShopProxy.getShopItemInfo(shop, each.item_id);
    this.showTool(each);
    ui.lab_pack.active = true;
    ui.lab_pack.say('activity_100', { number: numerals[index]! });
    ui.lab_name.text = ItemProxy.getItemName(each.item_id);
    ui.lab_limit.active = goods !== undefined && Number.isFinite(goods.limit);
    ui.lab_limit.say('activity_102', { number: ShopProxy.canBuyCount(shop, each.item_id) });
    ui.node_buy.active = true;
    ui.lab_price.active = goods !== undefined;
    if (goods) {
      ui.lab_price.runs = price(goods.price);
      ui.lab_price.color = priceTone(goods.price);
    }
    const isElsewhere = index >= 2;
    ui.btn_act.active = !isElsewhere;
    ui.btn_act.say('activity_98');
    ui.btn_act.isReady = goods !== undefined && canPay([goods.price]);
    ui.btn_act.onTap = () => {
      if (goods && ActivityGameProxy.buyTool(digId, goods.id)) ports.flyItems(goods.items, ui.btn_act);
    };
    ui.btn_elsewhere.active = isElsewhere;
    ui.btn_elsewhere.say(index === 2 ? 'activity_97' : 'activity_99');
    ui.btn_elsewhere.onTap = () => (index === 2 ? ports.open('UI_Shop', { goods: each.item_id }) : topUp());
  }

  /** Shows a tool that the player has. */
  store(each: Tool, choose?: () => void): void {
    const { ui } = this;
    const name = GameData.ItemProxy.getItemName(each.item_id);
    this.showTool(each, GameData.ItemProxy.getItemCount(each.item_id));
    for (const node of [ui.lab_pack, ui.lab_limit, ui.lab_price, ui.btn_elsewhere]) node.active = false;
    if (each.limit_storage > 0) ui.lab_name.say('activity_107', { name, number: each.limit_storage });
    else ui.lab_name.text = name;
    ui.node_buy.active = choose !== undefined;
    ui.btn_act.active = ui.btn_act.isReady = true;
    ui.btn_act.say('activity_137');
    ui.btn_act.onTap = choose;
  }
}

const layout = dialog(
  'QVUIActivityGameShop',
  { title: 'activity_95', gap: 14, width: 690 },
  {
    tab_shop: tabs(['activity_93', 'activity_94'], { width: 638, height: 60 }),
    node_gems: row(
      {
        img_gems: skin('pill', fillParent),
        img_gem: picture('icon/ingot', { size: [40, 40] }),
        lab_gems: label('smallNumberOnLacquer'),
      },
      { gap: 8, padding: [20, 0], height: 44 },
    ),
    list_tool: list(ToolCard, {
      columns: 2,
      width: 644,
      height: 842,
      gap: 10,
      padding: 3,
      empty: 'activity_96',
    }),
  },
);

/** The tools of a dig: the shop, and those that the player has. */
export class QVUIActivityGameShop extends view('UI_ActivityGameShop', layout) {
  protected override changesWith = [
    'S2C_SHOP_INFO_RET',
    'S2C_SHOP_GOODS_RET',
    'S2C_USER_SHOP_RET',
    'S2C_BUY_RET',
    'ItemChange',
    'ActivityChange',
    'NEW_DAY_COME',
  ] as const;

  protected override onLoad(): void {
    super.onLoad();
    const { tab_shop, list_tool } = this.ui;
    tab_shop.select(this.params.selectedIndex ?? 0);
    tab_shop.onSelect = () => {
      this.refresh();
      list_tool.scrollTo({ y: 0 });
    };
  }

  override refresh(): void {
    const { ui } = this;
    const { id, hasGo } = this.params;
    const isShop = ui.tab_shop.selected === 0;
    ui.node_gems.active = isShop;
    ui.lab_gems.text = formatResourceNum(GameData.ItemProxy.getItemCount('emoney'));
    if (isShop) ui.list_tool.show(toolsOf(id), (cell, each, index) => cell.sell(id, each, index));
    else {
      ui.list_tool.show(GameData.ActivityGameProxy.ownTools(id), (cell, each) =>
        cell.store(each, hasGo ? () => this.choose(each) : undefined),
      );
    }
  }

  private choose({ item_id }: Tool): void {
    hub.send('DigToolChosen', item_id);
    this.close();
  }
}
