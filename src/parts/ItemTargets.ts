/*
 * Builds dialogs in which an item is given to one of several heroes or beauties. `itemTargets`
 * receives what differs, such as a function that lists the candidates and one that makes the use
 * context, and returns a view class around a shared layout. On `refresh`, the view asks for the
 * candidates again, puts them in the order remembered from its first run, and fills the item
 * summary and the rows. A tap on a row's button passes the item, the context and that button to
 * `ItemProxy.useFor`.
 */
import { phrase, type Text } from '../core/phrases';
import { GameData } from '../core/services';
import type { UseContext } from '../features/player/ItemProxy';
import { peerageLvPath } from '../game/paths';
import { addTip } from '../ui/feedback/Tip';
import { dialog } from '../ui/frames';
import { type ViewClass, view } from '../ui/view';
import { column, cutout, group, label, picture, row, skin } from '../widgets/build';
import { button } from '../widgets/button';
import { list } from '../widgets/list';
import { fillParent } from '../widgets/part';
import { piece, use } from '../widgets/piece';
import { ItemSummary } from './ItemSummary';

/** A hero or a beauty who can receive an item. */
export interface ItemTarget {
  id: number;
  picture: string;
  /** Quality of the frame, 1 to 6. */
  rank: number;
  name: string;
  level?: Text;
  note?: Text;
  /** Current value of what the item raises. */
  value?: Text;
  /** Lines of the tooltip on the portrait. */
  details?: readonly Text[];
}

const words = { width: 300, align: 'start' } as const;

const rowLayout = group(
  {
    img_row: skin('row', fillParent),
    node_ground: cutout(
      { img_ground: picture('', { size: [112, 140], centerX: 0, top: 0 }) },
      { left: 13, width: 106, top: 21, bottom: 13, shape: { radius: 10 } },
    ),
    img_frame: skin('frame-1', { left: 10, width: 112, top: 18, bottom: 10 }),
    node_portrait: cutout(
      { img_head: picture('', { size: [122, 152], top: 4, centerX: 0 }) },
      { left: 14, width: 104, top: -12, bottom: 14, shape: { radius: 9 } },
    ),
    node_words: column(
      {
        node_name: row(
          { lab_name: label('item', '', { maxWidth: 176, align: 'start' }), lab_level: label('note') },
          { gap: 12 },
        ),
        lab_note: label('note', '', { ...words, lines: 2, height: 54 }),
        lab_value: label('item', '', words),
      },
      { left: 138, centerY: 0, across: 'start' },
    ),
    btn_use: button('item_14', { kind: 'secondary', small: true, width: 132, right: 16, centerY: 0 }),
  },
  { width: 608, height: 128 },
);

class TargetRow extends piece(rowLayout) {
  private details: readonly Text[] = [];

  protected override onLoad(): void {
    super.onLoad();
    // Registered once per row. The function reads `details` when it is called and gives one line
    // per entry, so `show` can switch the row to another target without adding a new tip.
    addTip(this.ui.node_portrait, () => this.details.map((text) => phrase(...text)).join('\n'));
  }

  show(target: ItemTarget, give: () => void): void {
    const { ui } = this;
    // The defaults let each `say` below run for an absent field too, so that no text of the row's
    // previous target remains.
    const { level = [''], note = [''], value = [''], details = [] } = target;
    this.details = details;
    ui.img_head.path = target.picture;
    ui.img_ground.path = peerageLvPath(target.rank);
    ui.img_frame.path = `skin/frame-${target.rank}`;
    ui.lab_name.text = target.name;
    ui.lab_level.say(...level);
    ui.lab_note.say(...note);
    // The label has a fixed height of 54, which it would take up even without a note.
    ui.lab_note.active = target.note !== undefined;
    ui.lab_value.say(...value);
    ui.btn_use.onTap = give;
  }
}

const layoutOf = (node: string, title: string) =>
  dialog(
    node,
    { title },
    {
      node_item: use(ItemSummary),
      list_target: list(TargetRow, {
        gap: 14,
        padding: 16,
        width: 624,
        height: 680,
        empty: 'item_37',
        fadesInto: 'panel',
      }),
    },
  );

interface Settings {
  node: string;
  title: string;
  /** Returns everyone who can receive the item, best first. */
  targets: (itemID: number) => readonly ItemTarget[];
  context: (targetId: number) => UseContext;
}

/** Creates the screen for giving an item to one of several heroes or beauties. */
export function itemTargets(
  uiId: 'UI_ItemUseHeroSelect' | 'UI_ItemUseBeautySelect',
  { node, title, targets, context }: Settings,
): ViewClass {
  return class extends view(uiId, layoutOf(node, title)) {
    /** The initial order. Rows must not move while the player is giving items. */
    private rowOrder: number[] | undefined;

    protected override changesWith = ['S2C_USE_PROP', 'S2C_SYNC_ITEMS', 'S2C_SYNC_ITEMS_DEL'] as const;

    override refresh(): void {
      const { ItemProxy } = GameData;
      const { id } = this.params;
      // A Map keeps insertion order, so its keys come best first, as `targets` returned them. It
      // also gives the lookup by id that the next steps need.
      const found = new Map(targets(id).map((target) => [target.id, target]));
      // Set on the first refresh only. If the candidates first come as 7, 3, 9 and later as 3, 7,
      // 9, the rows stay 7, 3, 9, so a second tap in the same place reaches the same target.
      this.rowOrder ??= [...found.keys()];
      // An id that is no longer among the candidates yields an empty array, which `flatMap` drops,
      // so no empty row is left.
      const shown = this.rowOrder.flatMap((each) => found.get(each) ?? []);
      this.ui.node_item.show({ id, amount: ItemProxy.getItemCount(id) });
      this.ui.list_target.show(shown, (cell, target) =>
        cell.show(target, () => ItemProxy.useFor(id, context(target.id), cell.ui.btn_use)),
      );
    }
  };
}
