/*
 * Shows what a chest of the given activity may contain, in a dialog drawn as an open coffer. The
 * activeNum param is both the key of the chest's table row and the number on the lock. Nothing is
 * requested or claimed here; refresh derives the items from the table alone.
 */
import { itemGrid } from '../../parts/itemGrid';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { group, label, picture, row, skin, space } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { chestItems } from './rules';
import { chests } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    /** The activity that the chest requires. */
    UI_DailyBox: { activeNum: number };
  }
}

const layout = dialog(
  'QVDailyBox',
  // Leaves room for the open lid.
  { title: 'dailytask_1', gap: 22, width: 636, centerY: -110 },
  {
    img_light: halo({ size: 980, centerX: 0, top: -480, z: -3 }),
    img_sparks: picture('coffer/sparks', { centerX: 0, top: -470, z: -2 }),
    img_lid: picture('coffer/lid', { centerX: 0, top: -262, z: -1 }),
    img_heap: picture('coffer/heap', { centerX: 0, top: -230, z: -1 }),
    lab_chance: label('body', 'dailytask_2', { width: 560, lines: 2 }),
    goods_layer: itemGrid({ columns: 4, cell: 126 }),
    node_room: space(128),
    node_front: group(
      {
        img_front: picture('coffer/front', fillParent),
        node_lock: row(
          {
            img_lock: skin('toast', fillParent),
            img_lantern: picture('image/vamdo/common/common_box.plist/7', { size: [56, 56] }),
            txt_active: label('numberOnLacquer', '', { maxWidth: 300 }),
          },
          { centerX: 0, top: 80, height: 84, gap: 10, padding: [26, 0] },
        ),
      },
      { centerX: 0, bottom: -40, width: 712, height: 236 },
    ),
  },
);

/**
 * Has to equal the columns of goods_layer above, or the padding in refresh no longer ends at the
 * end of a line.
 */
const perLine = 4;

/** The possible contents of a chest. */
export class QVDailyBox extends view('UI_DailyBox', layout) {
  override refresh(): void {
    const { activeNum } = this.params;
    const chest = chests.get(activeNum);
    // An activity without a chest in the table gives an empty grid instead of an error.
    const items = chest ? chestItems(chest).map((id) => ({ id })) : [];
    // Rounds up to full lines, and undefined fills the places left over. Five items give ceil(5 /
    // 4) * 4 = 8 places, three of them empty. No items give no places.
    const places = Math.ceil(items.length / perLine) * perLine;
    this.ui.goods_layer.show([...items, ...Array(places - items.length).fill(undefined)], {
      hidesNumber: true,
      opensDetail: true,
    });
    this.ui.txt_active.say('dailytask_3', { num: activeNum });
  }

  override start(): void {
    this.ui.goods_layer.arrive();
  }
}
