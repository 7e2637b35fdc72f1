import { formatRewardResourceNum } from '../../core/numbers';
import { ports } from '../../core/ports';
import { int, table } from '../../core/table';
import { Node } from '../../engine/node';
import { type ItemInfo, itemNumber } from '../../game/items';
import { label, row } from '../../widgets/build';
import { itemCell } from '../../widgets/itemCell';
import { floating } from '../frames';
import { view } from '../view';
import { type Flight, inTurn, rise, takeOff } from './flight';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_FlyItem: { itemInfo: ItemInfo } & Flight;
  }
}

const items = table('cfg_item', { item_id: int, icon: int, quality: int });

const layout = floating('FlyItem', {
  container: row({ itembox: itemCell(76), lab_content: label('gain') }, { gap: 10 }),
});

/** An item that rises and fades, with how many there are more. */
export class FlyItem extends view('UI_FlyItem', layout) {
  override refresh(): void {
    const { id, amount } = this.params.itemInfo;
    const number = itemNumber(id);
    const { icon = number, quality = 1 } = items.get(number) ?? {};
    this.ui.itembox.show({ icon: `image/vamdo/items/${icon}`, quality });
    this.ui.lab_content.say('common_5', [formatRewardResourceNum(amount)]);
  }

  override start(): void {
    const { container } = this.ui;
    takeOff(this, container, this.params, 'get1', rise(container, 1.2, 200));
  }
}

/** Lets items fly up, one after the other. */
export const flyItems = (gains: readonly ItemInfo[], flight: Flight = {}): Promise<void> =>
  inTurn(
    gains,
    (itemInfo) => ports.open('UI_FlyItem', { ...flight, itemInfo }),
    flight.from instanceof Node ? flight.from.scope : undefined,
  );

ports.flyItems = (gains, from) => void flyItems(gains, from && { from });
