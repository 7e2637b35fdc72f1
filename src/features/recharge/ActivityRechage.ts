/*
 * Shows the packs of one combo activity, keeps track of the chosen one and starts its purchase. A
 * refresh takes the first activity from ActivityRechargeProxy, sorts its packs by price and
 * settles the choice, then fills the list and the details below it. A tap on a cell changes the
 * choice and refreshes again. Buying just sends a request through RechargeProxy; the reward screen
 * opens later, when S2C_RECHARGE_NOTIFY names a product of this offer.
 */
import { clock } from '../../core/clock';
import { hub, on } from '../../core/hub';
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { hour } from '../../core/spans';
import { storage } from '../../core/storage';
import { itemBox } from '../../parts/itemBox';
import { itemGrid } from '../../parts/itemGrid';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { chosenMark, column, group, label, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { products } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ActivityRecharge: object;
  }
}

const pack = group(
  {
    img_card: skin('row', fillParent),
    box_first: itemBox(76, { centerX: 0, top: 12 }),
    lab_name: label('note', '', { centerX: 0, bottom: 10, width: 168, lines: 2 }),
    img_chosen: chosenMark,
  },
  { width: 182, height: 168 },
);
class PackCell extends piece(pack) {}

const layout = dialog(
  'QVUIActivityRechage',
  { title: 'activity_156', gap: 16 },
  {
    list_pack: list(PackCell, {
      rows: 1,
      width: 600,
      height: 184,
      gap: 10,
      padding: 12,
      fadesInto: 'panel',
    }),
    lab_name: label('name'),
    grid_items: itemGrid({ columns: 5, cell: 100 }),
    node_told: column(
      { lab_limit: label('body'), lab_time: label('body'), lab_vipExp: label('body') },
      { gap: 6 },
    ),
    node_buy: row({ lab_price: label('number'), btn_buy: button('card_7', { width: 260 }) }, { gap: 24 }),
  },
);

/**
 * Floors before padding, so the fraction left by a division is dropped: 3.9 becomes '03'.
 */
const twoDigits = (value: number) => String(Math.floor(value)).padStart(2, '0');

/** Sells item packs for real money, for a limited time. */
export class ActivityRechage extends view('UI_ActivityRecharge', layout) {
  /**
   * Product id of the chosen pack, or 0 when there is nothing to choose.
   */
  private chosen = 0;

  protected override changesWith = ['ActivityChange', 'S2C_DAILY_RECHARGE', 'S2C_RECHARGE_NOTIFY'] as const;
  protected override on = on({
    S2C_RECHARGE_NOTIFY: ({ product_id }) => {
      // Skips purchases of products outside the offer, and those that arrive while there is no
      // offer.
      if (!this.offer?.base.has(product_id)) return;
      ports.open('UI_ActivityGetReward', { rewards: this.offer.getCfg(product_id) });
    },
  });
  protected override taps = this.onTaps({ btn_buy: () => this.buy() });

  protected override onLoad(): void {
    super.onLoad();
    storage.ofRole.set('NewActivityRechargeOpenTime', clock.now());
    hub.send('ActivityChange');
  }

  /**
   * The first activity in the order the map received them, or undefined while the map is empty.
   */
  private get offer() {
    return [...GameData.ActivityRechargeProxy.activitys.values()][0];
  }

  override refresh(): void {
    const { ui, offer } = this;
    const priceOf = (id: number) => products.get(id)?.price ?? 0;
    const packs = [...(offer?.base.values() ?? [])].sort((a, b) => priceOf(a.id) - priceOf(b.id));
    const chosen = packs.find(({ id }) => id === this.chosen) ?? packs[0];
    // Keeps the choice across refreshes while its pack is on sale, and otherwise falls back to the
    // cheapest. It is settled before the list is filled, because the cells compare their id with
    // this field.
    this.chosen = chosen?.id ?? 0;
    ui.list_pack.show(packs, (cell, { id }) => {
      cell.ui.lab_name.text = products.get(id)?.name ?? '';
      cell.ui.box_first.setItem(offer?.getCfg(id)[0], { hidesNumber: true });
      cell.ui.img_chosen.active = id === this.chosen;
      cell.onTap = () => {
        this.chosen = id;
        this.refresh();
      };
    });
    const product = products.get(this.chosen);
    ui.node_told.active = product !== undefined;
    ui.node_buy.active = product !== undefined;
    if (!offer || !chosen || !product) return;
    // Stops at zero, so an offer that has ended shows 00 days and 00 hours instead of negative
    // numbers.
    const left = Math.max(0, offer.overTime - clock.now());
    // With 53 hours left, 53 / 24 gives '02' for DD, and the remainder of 5 hours gives '05' for
    // HH.
    const time = phrase('activity_153')
      .replace('DD', twoDigits(left / (24 * hour)))
      .replace('HH', twoDigits((left % (24 * hour)) / hour));
    ui.lab_name.text = product.name;
    ui.grid_items.show(offer.getCfg(chosen.id), { opensDetail: true });
    ui.lab_limit.say('activity_151', [chosen.buyTimes, chosen.limit_buy]);
    ui.lab_time.say('activity_152', [time]);
    ui.lab_vipExp.say('activity_154', [product.vip_exp]);
    ui.lab_price.say('recharge_9', [product.price]);
  }

  private buy(): void {
    const pack = this.offer?.base.get(this.chosen);
    if (!pack) return;
    // The count must stay below the limit: with a limit of 3, a fourth attempt gets the toast. The
    // count isn't raised here but by the proxy, once the purchase is notified.
    if (pack.buyTimes >= pack.limit_buy) ports.toast('activity_155');
    else void GameData.RechargeProxy.requestRecharge(pack.id);
  }
}
