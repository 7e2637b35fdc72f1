/*
 * Lets gained items rise from where they were earned, one after the other. Before flyItems opens a
 * screen for a gain, it looks through the shared set of flying items for one that shows the same
 * item from the same node, and adds the amount there. Screens enter the set in start and leave it
 * when their scope ends.
 */
import { formatRewardResourceNum } from '../../core/numbers';
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { int, table } from '../../core/table';
import { Node } from '../../engine/node';
import { type ItemInfo, itemNumber } from '../../game/items';
import { row } from '../../widgets/build';
import { counter } from '../../widgets/counter';
import { halo } from '../../widgets/halo';
import { itemCell } from '../../widgets/itemCell';
import { floating } from '../frames';
import { view } from '../view';
import { type Flight, flyUp, openStaggered } from './flight';

interface GainFlight extends Flight {
  /** For lucky gains: larger, with a halo. */
  isGreat?: boolean;
}

declare module '../../core/ports' {
  interface ScreenParams {
    UI_FlyItem: { itemInfo: ItemInfo } & GainFlight;
  }
}

const items = table('cfg_item', { item_id: int, icon: int, quality: int });

const layout = floating('FlyItem', {
  container: row(
    {
      img_light: halo({ size: 250, left: -87, centerY: 0, hidden: true }),
      itembox: itemCell(76),
      lab_content: counter('gain', { format: (sum) => phrase('common_5', [formatRewardResourceNum(sum)]) }),
    },
    { gap: 10 },
  ),
});

const greatSize = 1.4;
const flying = new Set<FlyItem>();

/** A gained item that rises and fades. Further gains from the same place are added to its amount. */
export class FlyItem extends view('UI_FlyItem', layout) {
  private sum = 0;
  /**
   * Comes from flyUp and prolongs the flight under way. It is still undefined during the first
   * count, which therefore prolongs nothing.
   */
  private extendStay: (() => void) | undefined;

  override refresh(): void {
    const number = itemNumber(this.params.itemInfo.id);
    // An item without a row in the table uses its own number as the icon and quality 1.
    const { icon = number, quality = 1 } = items.get(number) ?? {};
    this.ui.itembox.show({ icon: `image/vamdo/items/${icon}`, quality });
  }

  override start(): void {
    this.count(this.params.itemInfo.amount, this.params.isGreat);
    this.extendStay = flyUp(this, this.ui.container, this.params, {
      sound: 'get1',
      seconds: 1.2,
      distance: 80,
    });
    flying.add(this);
    this.scope.add(() => flying.delete(this));
  }

  /** Whether it shows this item, gained from the same node. */
  shows({ id }: ItemInfo, from: Flight['from']): boolean {
    // Only gains from a Node can be joined; those from another kind of place, or from none, get a
    // screen each. A screen that is no longer open doesn't take any more.
    const { params, isOpened } = this;
    return isOpened && from instanceof Node && from === params.from && id === params.itemInfo.id;
  }

  /**
   * Adds to the sum and keeps the item up for longer: 5 and then 3 show 8. One great gain is
   * enough for the halo and the larger size, which later ordinary gains don't take back.
   */
  count(amount: number, isGreat = false): void {
    const { container, img_light, lab_content } = this.ui;
    this.sum += amount;
    lab_content.show(this.sum);
    if (isGreat) {
      img_light.active = true;
      container.scale = greatSize;
    }
    this.extendStay?.();
  }
}

/** Shows gained items one after the other. */
export const flyItems = (gains: readonly ItemInfo[], flight: GainFlight = {}): Promise<void> =>
  openStaggered(
    gains,
    (itemInfo) => {
      // Searched when the gain has its turn, not when the list is given. Two gains of one item in
      // the same list, 2 and 3, thus become a single 5 if the first is still open.
      const same = [...flying].find((each) => each.shows(itemInfo, flight.from));
      if (same) same.count(itemInfo.amount, flight.isGreat);
      else ports.open('UI_FlyItem', { ...flight, itemInfo });
    },
    flight.from instanceof Node ? flight.from.scope : undefined,
  );

// Without a place, from && { from } is undefined and flyItems falls back to its empty flight.
ports.flyItems = (gains, from) => void flyItems(gains, from && { from });
