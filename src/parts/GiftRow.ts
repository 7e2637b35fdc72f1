import type { Text } from '../core/phrases';
import { ActivityRewardState } from '../game/activities/ClaimBook';
import type { ItemInfo } from '../game/items';
import { badge } from '../widgets/badge';
import { column, group, label, skin } from '../widgets/build';
import { button } from '../widgets/button';
import { whole } from '../widgets/part';
import { piece } from '../widgets/piece';
import { progress } from '../widgets/progress';
import { itemGrid } from './itemGrid';

const columns = 5;

const layout = group(
  {
    img_row: skin('row', whole),
    node_told: column(
      {
        lab_title: label('heading', '', { maxWidth: 430, align: 'start' }),
        lab_progress: label('note', '', { maxWidth: 430, align: 'start', lines: 2, height: 56 }),
        progress_exp: progress({ height: 14, width: 430 }),
        node_goods: itemGrid({ columns, cell: 78 }),
      },
      { left: 20, top: 14, gap: 8, across: 'start' },
    ),
    btn_go: button('activityrechage_4', {
      kind: 'secondary',
      small: true,
      right: 16,
      centerY: 0,
      width: 140,
    }),
    btn_get: button('activity_11', { small: true, right: 14, centerY: 0, width: 136 }),
    lab_got: label('heading', 'activity_10', { right: 14, centerY: 0, width: 136 }),
    badge: badge([], undefined, { right: 8, top: 8 }),
  },
  { width: 624, height: 208 },
);

interface Gift {
  title: Text;
  /** How far the player is, in words. */
  told: Text;
  progress: number;
  limit: number;
  items: readonly ItemInfo[];
  state: ActivityRewardState;
  /** Leads to where progress is made; without it, the claim button waits in grey. */
  go?: (() => void) | undefined;
  claim: () => void;
}

/** A gift for reaching something: what it takes, how far the player is, and what it holds. */
export class GiftRow extends piece(layout) {
  show({ title, told, progress, limit, items, state, go, claim }: Gift): void {
    const { ui } = this;
    const canGet = state === ActivityRewardState.canGet;
    const isOpen = state === ActivityRewardState.inProcess;
    ui.lab_title.say(...title);
    ui.lab_progress.say(...told);
    ui.progress_exp.show(progress, limit);
    ui.node_goods.show(items, { opensDetail: true, isCalling: canGet });
    ui.btn_go.active = isOpen && go !== undefined;
    ui.btn_go.onTap = go;
    ui.btn_get.active = canGet || (isOpen && !go);
    ui.btn_get.enable(canGet, 'activity_21');
    ui.btn_get.onTap = claim;
    ui.lab_got.active = state === ActivityRewardState.got;
    ui.badge.show(Number(canGet));
    this.height = ui.node_told.height + 30;
  }
}
