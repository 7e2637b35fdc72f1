/*
 * Shows two shops on one screen, chosen by tab: goods for gems together with the drums, or goods
 * for event points. Each refresh picks one of two shop descriptions, moves the list to fit and
 * works out the offer for the next drum from the number already bought. Buying goes through
 * DemonQueenProxy, whose change event then refreshes the screen.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { price } from '../../parts/cost';
import { shopEvents, shopLayout, showGoods } from '../../parts/pointsShop';
import { view } from '../../ui/view';
import { column, group, label, picture, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { fillParent } from '../../widgets/part';
import { tabs } from '../../widgets/tabs';
import { EventShop } from './rules';
import { inspirations } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_DemonQueenShop: object;
  }
}

const gems = { type: EventShop.Gems, points: 'emoney', gone: 'shop_3' } as const;
const exchange = {
  type: EventShop.Points,
  points: 'demon_queen_integral',
  held: 'activity_79',
  price: 'activity_92',
  gone: 'shop_3',
} as const;

const room = 206;
/**
 * Height that the list gains when the row of drums is hidden.
 */
const roomForDrums = 122;

const layout = shopLayout(
  { node: 'DemonQueenShop', title: 'activity_93', scene: 'raid', shelves: 2, room },
  {
    tab_shop: tabs(['demonqueen_5', 'activity_83'], { left: 32, right: 32, top: 334, height: 60 }),
    node_drums: group(
      {
        img_row: skin('row', fillParent),
        img_drum: picture('scene/raid/drum', { size: [92, 92], left: 14, centerY: 0 }),
        node_words: column(
          {
            lab_name: label('item', 'demonqueen_37', { align: 'start', maxWidth: 300 }),
            lab_desc: label('note', '', { align: 'start', maxWidth: 300 }),
            lab_left: label('note', '', { align: 'start', maxWidth: 300 }),
          },
          { left: 118, centerY: 0, gap: 2, across: 'start' },
        ),
        btn_drum: button('', { small: true, right: 16, centerY: 0, width: 190 }),
      },
      { left: 32, right: 32, top: 404, height: 112 },
    ),
  },
);

/** The shops of the event: one for gems, with drums that strengthen heroes, and one for points. */
export class DemonQueenShop extends view('UI_DemonQueenShop', layout) {
  protected override changesWith = [...shopEvents, 'DemonQueenChange'] as const;
  protected override taps = this.onTaps({ btn_drum: () => void this.buyDrum() });

  protected override onLoad(): void {
    super.onLoad();
    this.ui.tab_shop.onSelect = () => this.refresh();
  }

  override refresh(): void {
    const { ui } = this;
    const isForGems = ui.tab_shop.selected === 0;
    showGoods(ui, isForGems ? gems : exchange);
    ui.node_drums.active = isForGems;
    // The list starts at 300 + 206 = 506 below the drums, and at 506 - 122 = 384 in the points
    // shop. The other edges are kept.
    ui.list_goods.pin({ ...ui.list_goods.edges, top: 300 + room - (isForGems ? 0 : roomForDrums) });
    const { inspireTimes } = GameData.DemonQueenProxy;
    const { all } = inspirations;
    const next = all[inspireTimes];
    // The percentages in the table are totals, so the next drum adds the difference to the one
    // before. With totals of 10, 25 and 45 and one drum bought, that is 25 - 10 = 15. Before the
    // first purchase there is no earlier entry and 0 is subtracted.
    const step = (next ?? all.at(-1)!).percent - (all[inspireTimes - 1]?.percent ?? 0);
    // Once all drums are bought the difference would be 0, so the first drum's percentage is shown
    // instead. The text takes a fraction: 15 becomes 0.15.
    ui.lab_desc.say('demonqueen_38', [(next ? step : all[0]!.percent) / 100]);
    ui.lab_left.say('demonqueen_39', [all.length - inspireTimes]);
    if (next) ui.btn_drum.caption.runs = price({ id: 'emoney', amount: next.emoney_price });
    else ui.btn_drum.say('recharge_11');
  }

  private async buyDrum(): Promise<void> {
    // Only a successful purchase is confirmed; requestInspire itself tells the player when no drum
    // is left.
    if (await this.whileValid(GameData.DemonQueenProxy.requestInspire())) ports.toast('demonqueen_46');
  }
}
