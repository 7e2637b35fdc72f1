import { on } from '../core/hub';
import type { TextValues } from '../core/phrases';
import { GameData } from '../core/services';
import type { UseContext } from '../player/ItemProxy';
import { dialog } from '../ui/frames';
import { type ViewClass, view } from '../ui/view';
import { clip, group, label, picture, skin } from '../widgets/build';
import { button } from '../widgets/button';
import { list } from '../widgets/list';
import { whole } from '../widgets/part';
import { piece, use } from '../widgets/piece';
import { ItemSummary } from './ItemSummary';

type Text = readonly [phrase: string, values?: TextValues];

/** One who can be given an item. */
export interface ItemTarget {
  id: number;
  picture: string;
  ground?: string;
  name: string;
  note?: Text;
  /** What the item raises, as it is now. */
  value?: Text;
}

const rowLayout = group(
  {
    img_row: skin('row', whole),
    node_portrait: clip(
      {
        img_ground: picture('', whole),
        img_head: picture('', { size: [92, 115], top: 2, centerX: 0 }),
      },
      { left: 12, top: 12, width: 92, height: 92, shape: { radius: 10 } },
    ),
    lab_name: label('item', '', { left: 120, top: 8, width: 320, align: 'start' }),
    lab_note: label('note', '', { left: 120, top: 44, width: 330, align: 'start' }),
    lab_value: label('smallNumber', '', { left: 120, top: 78, width: 330, align: 'start' }),
    btn_use: button('item_14', { kind: 'secondary', small: true, width: 130, right: 16, centerY: 0 }),
  },
  { width: 608, height: 116 },
);

class TargetRow extends piece(rowLayout) {
  show({ picture, ground = '', name, note = [''], value = [''] }: ItemTarget, give: () => void): void {
    this.ui.img_head.path = picture;
    this.ui.img_ground.path = ground;
    this.ui.lab_name.text = name;
    this.ui.lab_note.say(...note);
    this.ui.lab_value.say(...value);
    this.ui.btn_use.onTap = give;
  }
}

const layoutOf = (node: string, title: string) =>
  dialog(
    node,
    { title },
    {
      node_item: use(ItemSummary),
      list_target: list(TargetRow, { gap: 12, padding: 4, width: 624, height: 640, empty: 'item_3' }),
    },
  );

interface Settings {
  node: string;
  title: string;
  /** Everyone who can be given this item, the most deserving first. */
  targets: (itemId: number) => readonly ItemTarget[];
  context: (targetId: number) => UseContext;
}

/** The screen on which an item is given to one of several: heroes, beauties. */
export function itemTargets(
  uiId: 'UI_ItemUseHeroSelect' | 'UI_ItemUseBeautySelect',
  { node, title, targets, context }: Settings,
): ViewClass {
  return class extends view(uiId, layoutOf(node, title)) {
    /** Nobody changes places while he is being fed. */
    private line: number[] | undefined;

    protected override on = on({
      S2C_USE_PROP: () => this.refresh(),
      S2C_SYNC_ITEMS: () => this.refresh(),
      S2C_SYNC_ITEMS_DEL: () => this.refresh(),
    });

    override refresh(): void {
      const { ItemProxy } = GameData;
      const { id } = this.params;
      const found = new Map(targets(id).map((target) => [target.id, target]));
      this.line ??= [...found.keys()];
      const shown = this.line.flatMap((each) => found.get(each) ?? []);
      this.ui.node_item.show({ id, amount: ItemProxy.getItemCount(id) });
      this.ui.list_target.show(shown, (row, target) =>
        row.show(target, () => ItemProxy.useFor(id, context(target.id), row.ui.btn_use)),
      );
    }
  };
}
