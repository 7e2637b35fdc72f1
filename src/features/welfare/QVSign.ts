/*
 * Shows a stretch of the sign-in book around the current day and lets the player take a gift by
 * tapping an entry. SignProxy holds the progress and decides whether a gift is granted. The page
 * refreshes on the sign-in messages and on a new day, and `sign` also refreshes by itself before
 * it plays the stamp.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { play } from '../../engine/clips';
import { itemGrid } from '../../parts/itemGrid';
import { group, label, picture, skin } from '../../widgets/build';
import { stamp } from '../../widgets/clips';
import { halo } from '../../widgets/halo';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { signOf } from './tables';

const day = group(
  {
    img_row: skin('row', fillParent),
    img_light: halo({ size: 260, right: -36, centerY: 0 }),
    img_today: skin('button-primary-small', { right: 16, centerY: 0, width: 164, height: 60 }),
    lab_day: label('name', '', { left: 20, centerY: 0, maxWidth: 98, align: 'start' }),
    list_gift: itemGrid({ columns: 4, cell: 78, left: 132, centerY: 0 }),
    img_taken: picture('scene/muster/stamp', { size: [112, 112], left: 290, centerY: 0 }),
    lab_title: label('item', '', { right: 24, centerY: 0, width: 148 }),
    lab_sign: label('itemOnColor', 'sign_3', { right: 24, centerY: 0, width: 148 }),
    img_mask: skin('rowShade', fillParent),
  },
  { width: 680, height: 112 },
);

/** An entry of the sign-in book. */
class SignDay extends piece(day) {
  show(entry: number): void {
    const { ui } = this;
    const { SignProxy } = GameData;
    // An entry is in one of three states: taken, today's or still to come. Today's is highlighted
    // only until the player has signed, and the shade covers those to come.
    const isToday = entry === SignProxy.today && !SignProxy.hasSign();
    const isTaken = entry <= SignProxy.day;
    ui.lab_day.say('sign_1', [entry]);
    ui.list_gift.active = !isTaken;
    ui.list_gift.show(signOf(entry)?.gift ?? [], { opensDetail: true, isPulsing: isToday });
    ui.img_light.active = isToday;
    ui.img_today.active = isToday;
    ui.lab_sign.active = isToday;
    ui.img_taken.active = isTaken;
    ui.lab_title.active = !isToday;
    ui.lab_title.say(isTaken ? 'sign_2' : 'sign_3');
    ui.img_mask.active = !isTaken && !isToday;
  }
}

const layout = group(
  {
    img_bg: picture('scene/muster', { centerX: 0, top: 0 }),
    list_sign: list(SignDay, { left: 20, right: 20, top: 322, bottom: 0, gap: 12, padding: 8 }),
  },
  fillParent,
);

/** Number of entries before and after today's. */
const around = 5;

export class QVSign extends piece(layout) {
  protected override changesWith = [
    'S2C_DAILY_SIGN_GET_DATA',
    'S2C_DAILY_SIGN_REWARD',
    'NEW_DAY_COME',
  ] as const;

  protected override onEnable(): void {
    super.onEnable();
    const { SignProxy } = GameData;
    // `day` is the last entry taken. Before the first one it is not in the list, indexOf gives -1,
    // and Math.max starts the list at the top.
    const at = this.entries.indexOf(SignProxy.day);
    // Leaves two entries above the last one taken if today is signed, otherwise one, so that the
    // next entry has more room.
    this.ui.list_sign.scrollToIndex(Math.max(0, at - (SignProxy.hasSign() ? 2 : 1)));
  }

  private get entries(): number[] {
    // The list has eleven entries and never starts below 1. Day 8 gives 3 to 13, day 3 gives 1 to
    // 11.
    const first = Math.max(1, GameData.SignProxy.day - around);
    return Array.from({ length: 2 * around + 1 }, (_, at) => first + at);
  }

  override refresh(): void {
    this.ui.list_sign.show(this.entries, (cell, entry) => {
      cell.show(entry);
      // Every entry can be tapped; requestGift returns nothing for one that grants no gift.
      cell.onTap = () => void this.sign(entry);
    });
  }

  private async sign(entry: number): Promise<void> {
    const gift = await GameData.SignProxy.requestGift(entry);
    // The page may have closed during the request, and its cells must not be used then.
    if (!gift || !this.isLive) return;
    // Needed before the cell is looked up, so that the stamp picture is active when its motion
    // starts.
    this.refresh();
    // The index is worked out again because the list moves with the day. When `day` goes from 8 to
    // 9, entry 9 moves from index 6 to 5.
    const cell = this.ui.list_sign.cellAt(this.entries.indexOf(entry));
    GameData.SoundProxy.playSound(audioID.seal, this.scope);
    // The list may have no cell for this index. The stamp is then skipped, but the gift still
    // flies.
    if (cell) void play(cell.ui.img_taken, stamp);
    ports.flyItems(gift, cell);
  }
}
