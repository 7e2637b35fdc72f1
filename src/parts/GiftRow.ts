/*
 * Shows one reward whose look follows a single `state`: in progress, ready to claim or already
 * claimed. `show` fills the texts, the bar and the item grid, and derives from the state which of
 * the go button, the claim button and the claimed mark is visible on the right. Finally it fits
 * its own height to the filled column.
 */
import type { Text } from '../core/phrases';
import { ActivityRewardState } from '../game/activities/ClaimBook';
import type { ItemInfo } from '../game/items';
import { badge } from '../widgets/badge';
import { column, group, label, picture, row, skin } from '../widgets/build';
import { button } from '../widgets/button';
import { fillParent } from '../widgets/part';
import { piece } from '../widgets/piece';
import { progress } from '../widgets/progress';
import { tones } from '../widgets/roles';
import { itemGrid } from './itemGrid';

/** Opacity of claimed items. */
const claimedOpacity = 140;
const buttonPlace = { small: true, right: 16, top: 18, width: 140 };

const layout = group(
  {
    img_row: skin('row', fillParent),
    node_told: column(
      {
        lab_title: label('heading', '', { maxWidth: 432, align: 'start' }),
        lab_progress: label('note', '', { maxWidth: 432, align: 'start', lines: 2, height: 56 }),
        progress_exp: progress({ height: 14, width: 584 }),
        lab_goods: label('note', '', { maxWidth: 584, align: 'start' }),
        node_goods: itemGrid({ columns: 6, cell: 84 }),
      },
      { left: 20, top: 14, gap: 10, across: 'start' },
    ),
    btn_go: button('activityrechage_4', { ...buttonPlace, kind: 'secondary' }),
    btn_get: button('activity_11', buttonPlace),
    node_got: row(
      {
        img_got: picture('icon/check', { size: [36, 36], tint: 0x286b54 }),
        lab_got: label('heading', 'activity_10', { maxWidth: 120, color: tones.good }),
      },
      { right: 20, top: 24, gap: 4 },
    ),
    badge: badge([], undefined, { right: 8, top: 8 }),
  },
  { width: 624, height: 208 },
);

interface Gift {
  title: Text;
  /** Describes the progress. */
  note: Text;
  progress: number;
  limit: number;
  /** Phrase above the items. */
  caption?: string | undefined;
  items: readonly ItemInfo[];
  state: ActivityRewardState;
  /** Opens the screen where progress is made. Without it, a disabled claim button is shown. */
  go?: (() => void) | undefined;
  claim: () => void;
}

/** A gift for reaching something: its condition, the progress, and its items. */
export class GiftRow extends piece(layout) {
  show({ title, note, progress, limit, caption, items, state, go, claim }: Gift): void {
    const { ui } = this;
    const canGet = state === ActivityRewardState.canGet;
    const isOpen = state === ActivityRewardState.inProcess;
    ui.lab_title.say(...title);
    ui.lab_progress.say(...note);
    ui.progress_exp.show(progress, limit);
    ui.lab_goods.active = caption !== undefined;
    if (caption) ui.lab_goods.say(caption);
    ui.node_goods.show(items, { opensDetail: true, isPulsing: canGet });
    // Dims the items once they are claimed. The full 255 has to be set too, since an earlier call
    // may have dimmed them.
    ui.node_goods.opacity = state === ActivityRewardState.got ? claimedOpacity : 255;
    ui.btn_go.active = isOpen && go !== undefined;
    ui.btn_go.onTap = go;
    // The claim button also stands in for a missing `go`. In progress with `go`: just the go
    // button. In progress without it: the claim button, disabled by the next line. Ready: the
    // claim button, enabled. Claimed: neither.
    ui.btn_get.active = canGet || (isOpen && !go);
    ui.btn_get.enable(canGet, 'activity_21');
    ui.btn_get.onTap = claim;
    ui.node_got.active = state === ActivityRewardState.got;
    ui.badge.show(Number(canGet));
    // The column starts at 14, so 30 leaves 16 below it: a column of 178 gives a row of 208. This
    // comes last, because the caption and the items set above determine the column's height.
    this.height = ui.node_told.height + 30;
  }
}
