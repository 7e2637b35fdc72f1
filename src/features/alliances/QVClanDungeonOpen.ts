/*
 * Offers two ways to pay for opening a raid on one boss: the alliance's wealth or the player's own
 * gems. `refresh` fills one `PaymentRow` for each, comparing cost with what is held, and wires its
 * button to `pay`. `pay` asks the server proxy to open the raid and, on success, replaces this
 * dialog with the raid screen.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { imgFilePath } from '../../game/paths';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { bosses } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_QVClanDungeonOpen: { id: number };
  }
}

const rowLayout = group(
  {
    img_row: skin('row', fillParent),
    img_icon: picture('', { size: [96, 96], left: 16, centerY: 0 }),
    node_words: column(
      {
        lab_way: label('item', '', { maxWidth: 304, align: 'start' }),
        lab_price: label('body', '', { maxWidth: 304, align: 'start' }),
        lab_held: label('note', '', { maxWidth: 304, align: 'start' }),
      },
      { left: 128, centerY: 0, gap: 4, across: 'start' },
    ),
    btn_select: button('clandungeon_19_button', { small: true, right: 16, centerY: 0, width: 140 }),
  },
  { width: 608, height: 136 },
);

class PaymentRow extends piece(rowLayout) {
  /**
   * The three phrase keys are positional: the way to pay, then the price, then the amount held.
   * The price phrase receives `cost` and the last one `have`, both under the name `number`.
   */
  show(
    icon: string,
    [way, price, held]: readonly [string, string, string],
    cost: number,
    have: number,
  ): void {
    const { ui } = this;
    ui.img_icon.path = imgFilePath(`vamdo/clan/${icon}`);
    ui.lab_way.say(way);
    ui.lab_price.say(price, { number: cost });
    ui.lab_held.say(held, { number: have });
  }
}

const layout = dialog(
  'QVClanDungeonOpen',
  { title: 'clandungeon_17_title', gap: 18 },
  {
    img_door: picture('scene/clan/threshold'),
    lab_boss: label('name', '', { width: 600 }),
    row_wealth: use(PaymentRow),
    row_gems: use(PaymentRow),
  },
);

/** Starts a raid, paid by the alliance or the player. */
export class QVClanDungeonOpen extends view('UI_QVClanDungeonOpen', layout) {
  override refresh(): void {
    const { row_wealth, row_gems, lab_boss } = this.ui;
    const boss = bosses.get(this.params.id);
    // For an id without a table entry the dialog stays unfilled and its buttons get no handler.
    if (!boss) return;
    const { wealth } = GameData.ClanProxy.getMyClan();
    const gems = GameData.ItemProxy.getItemCount('emoney');
    lab_boss.say('clandungeon_18', { name: boss.name });
    // Both tuples follow the order that `PaymentRow.show` destructures. `as const` keeps them
    // tuples of three, as its parameter requires.
    const byWealth = ['clandungeon_20', 'clandungeon_24', 'clandungeon_25'] as const;
    const byGems = ['clandungeon_21', 'clandungeon_22', 'clandungeon_23'] as const;
    row_wealth.show('lm_cfkq', byWealth, boss.open_cost1, wealth);
    row_gems.show('lm_zs', byGems, boss.open_cost2, gems);
    // An exact amount is enough: with a cost of 500, holding 500 makes the button ready and 499
    // does not. Each row is judged by its own purse.
    row_wealth.ui.btn_select.isReady = wealth >= boss.open_cost1;
    row_gems.ui.btn_select.isReady = gems >= boss.open_cost2;
    row_wealth.ui.btn_select.onTap = () => void this.pay('money');
    row_gems.ui.btn_select.onTap = () => void this.pay('emoney');
  }

  private async pay(payment: 'money' | 'emoney'): Promise<void> {
    const { id } = this.params;
    // A falsy result ends the attempt here and leaves the dialog open, so the other way to pay
    // remains available.
    if (!(await this.whileValid(GameData.ClanDungeonProxy.openDungeon(id, payment)))) return;
    ports.open('UI_QVClanDungeon', { id });
    this.close();
  }
}
