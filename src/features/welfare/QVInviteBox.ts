/*
 * Shows what the box at a given number of points may contain, as listed by InviteProxy.itemsIn, in
 * a grid whose last line is filled up with empty places.
 */
import { GameData } from '../../core/services';
import { itemGrid } from '../../parts/itemGrid';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { label } from '../../widgets/build';

declare module '../../core/ports' {
  interface ScreenParams {
    /** Points at which the box opens. */
    UI_InviteBox: { point: number };
  }
}

const layout = dialog(
  'QVInviteBox',
  { title: 'dailytask_1', gap: 20 },
  {
    lab_unlock: label('heading'),
    lab_chance: label('body', 'dailytask_2', { width: 560, lines: 2 }),
    grid_reward: itemGrid({ columns: 4, cell: 116 }),
  },
);

/**
 * Must equal the columns of grid_reward, or the last line would not be filled correctly.
 */
const perLine = 4;

/** The possible contents of a box. */
export class QVInviteBox extends view('UI_InviteBox', layout) {
  override refresh(): void {
    const { point } = this.params;
    const items = GameData.InviteProxy.itemsIn(point);
    // Rounds up to whole lines: 5 items take 8 places, 3 of them undefined, while 0 items take
    // none.
    const places = Math.ceil(items.length / perLine) * perLine;
    this.ui.lab_unlock.say('invite_21', { num: point });
    this.ui.grid_reward.show([...items, ...Array(places - items.length).fill(undefined)], {
      opensDetail: true,
    });
  }
}
