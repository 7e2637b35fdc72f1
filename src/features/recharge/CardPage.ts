/*
 * Presents one card, with a button to buy it or, while it is running, its expiry date. The owner
 * picks the card through show, and later events refresh the page for that same card. Buying just
 * sends a request; whether the card runs is read from RechargeProxy at each refresh.
 * RechargeSuccess is handled separately, to let the gems of the purchase fly.
 */
import { clock } from '../../core/clock';
import { on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { itemInfo } from '../../game/items';
import { imgFilePath } from '../../game/paths';
import { runAfterClosing } from '../../parts/afterClosing';
import { itemBox } from '../../parts/itemBox';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import { CardProductID, products } from './tables';

/**
 * The keys are product ids, so one value finds both the texts here and the row in products. The
 * quest leads to the daily reward.
 */
const cards = {
  [CardProductID.MonthCard]: { quest: 1100, note: 'card_3', sign: 'yk_tb', name: 'welfare_11' },
  [CardProductID.YearCard]: { quest: 1102, note: 'card_6', sign: 'nk_tb', name: 'welfare_12' },
};
/**
 * Limits show to ids that have an entry above, so the lookup in refresh can't miss.
 */
export type Card = keyof typeof cards;

const layout = group(
  {
    img_bg: picture('scene/vault', { centerX: 0, top: -104 }),
    node_card: column(
      {
        img_paper: skin('panelNoClose', fillParent),
        node_name: row(
          {
            img_card: picture('', { size: [76, 76] }),
            lab_name: label('name', '', { maxWidth: 420 }),
          },
          { gap: 16 },
        ),
        node_gains: row(
          {
            node_now: column(
              {
                lab_now: label('body', 'card_1', { width: 260, lines: 2 }),
                img_item1: itemBox(132),
              },
              { gap: 8 },
            ),
            node_daily: column(
              {
                lab_daily: label('body', 'card_2', { width: 260, lines: 2 }),
                img_item2: itemBox(132),
              },
              { gap: 8 },
            ),
          },
          { gap: 20 },
        ),
        lab_addExp: label('heading'),
        lab_expireTime: label('heading', '', { color: tones.good }),
        lab_cost: label('name'),
        btn_buy: button('card_7', { width: 360 }),
        btn_has: button('card_5', { kind: 'quiet', width: 360 }),
        lab_note: label('note', '', { width: 540, lines: 2 }),
        lab_help: label('note', 'card_4', { width: 540, lines: 3 }),
      },
      { centerX: 0, top: 300, width: 640, padding: [36, 36], gap: 14 },
    ),
  },
  fillParent,
);
/** A card that pays gems at once, and daily while it is valid. */
export class CardPage extends piece(layout) {
  /**
   * Gives refresh a valid card even if an event arrives before show is called.
   */
  private card: Card = CardProductID.MonthCard;

  protected override changesWith = ['S2C_PRODUCT', 'S2C_RECHARGE_NOTIFY', 'NEW_DAY_COME'] as const;
  protected override on = on({
    RechargeSuccess: (product) => {
      // Success is announced with the product id, so purchases of other products, including the
      // other card, are ignored here.
      if (product !== this.card) return;
      const gems = itemInfo('emoney', products.get(product)?.token);
      // Tied to the closing of UI_VIPLevelUp, so that the gems don't fly behind that view. They
      // start from the button that replaces btn_buy once the card is running.
      runAfterClosing('UI_VIPLevelUp', () => ports.flyItems([gems], this.ui.btn_has), this.scope);
    },
  });
  protected override taps = this.onTaps({
    // Reads the card at the time of the tap, so the handler needn't be set again when show changes
    // it.
    btn_buy: () => void GameData.RechargeProxy.requestRecharge(this.card),
  });

  show(card: Card): void {
    this.card = card;
    this.refresh();
  }

  override refresh(): void {
    const { ui, card } = this;
    const { RechargeProxy, DailyTaskProxy } = GameData;
    const { name, sign, quest, note } = cards[card];
    // A card without a product row shows zeros instead of failing.
    const { token = 0, price = 0, vip_exp = 0 } = products.get(card) ?? {};
    const isRunning = RechargeProxy.hasCard(card);
    ui.img_card.path = imgFilePath(`vamdo/welfare/welfare.plist/${sign}`);
    ui.lab_name.say(name);
    ui.img_item1.setItem(itemInfo('emoney', token));
    // Shows just the first reward of the quest.
    ui.img_item2.setItem(DailyTaskProxy.getRewards(quest)[0]);
    ui.lab_addExp.say('card_10', [vip_exp]);
    ui.lab_expireTime.active = isRunning;
    // The text is set even while the label is hidden, so the card info may be missing here.
    ui.lab_expireTime.say('card_9', [
      clock.formatDate(RechargeProxy.getCardInfo(card)?.card_expire_time, 'YYYY-MM-DD'),
    ]);
    ui.btn_has.active = isRunning;
    // The opposite of btn_has, so exactly one of the two buttons is visible.
    ui.btn_buy.active = !isRunning;
    ui.lab_cost.text = `¥${price}`;
    ui.lab_note.say(note);
  }
}
