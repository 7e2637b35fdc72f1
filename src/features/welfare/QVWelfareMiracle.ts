/*
 * Lists the miracles with a pearl for each use, as a page of the welfare screen. `onLoad` requests
 * the current counts, and `refresh` fills the rows from what `MiracleProxy` holds, again on each
 * event in `changesWith`. The row class has no logic of its own; `refresh` sets its pictures,
 * texts and height.
 */
import { GameData } from '../../core/services';
import { Picture } from '../../engine/picture';
import type { MiracleType } from '../../game/miracleTypes';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { several } from '../../widgets/several';

const line = { width: 468, align: 'start' } as const;

/**
 * Sets its size in the constructor because `several` gets the bare class and creates the pearls
 * itself.
 */
class Pearl extends Picture {
  constructor() {
    super();
    this.setSize(30, 30);
  }
}

/**
 * The height is a starting value. `refresh` replaces it for each cell to fit the text column.
 */
const rowLayout = group(
  {
    img_row: skin('row', fillParent),
    node_told: column(
      {
        lab_name: label('name', '', line),
        node_limit: row(
          { lab_limit: label('body', '', { maxWidth: 350 }), node_left: several(Pearl, { gap: 4 }) },
          { gap: 12 },
        ),
        lab_effect: label('note', 'welfare_19', line),
        lab_describe: label('body', '', { ...line, lines: 0 }),
      },
      { left: 184, top: 18, gap: 6, across: 'start' },
    ),
    img_miracle: picture('', { left: 18, centerY: 0 }),
  },
  { width: 680, height: 160 },
);
class MiracleRow extends piece(rowLayout) {}

const layout = group(
  {
    img_paper: skin('sheet', fillParent),
    scroll_miracle: list(MiracleRow, {
      left: 20,
      right: 20,
      top: 0,
      bottom: 76,
      gap: 14,
      padding: 18,
      measured: true,
    }),
    img_foot: skin('bar', { left: 0, right: 0, bottom: 0, height: 76 }),
    lab_note: label('noteOnLacquer', 'welfare_20', { centerX: 0, bottom: 12, width: 660, lines: 2 }),
  },
  fillParent,
);

export class QVWelfareMiracle extends piece(layout) {
  protected override changesWith = ['VipChange', 'S2C_MIRACLE_GET_DATA'] as const;

  protected override onLoad(): void {
    super.onLoad();
    // The server doesn't report the miracles that it causes itself.
    GameData.MiracleProxy.requestMiracleData();
  }

  override refresh(): void {
    const { MiracleProxy } = GameData;
    const limit = MiracleProxy.getLimit();
    this.ui.scroll_miracle.show(
      MiracleProxy.getConfigs(),
      (cell, { miracles_id: type, name, description, probability, data }) => {
        const { ui } = cell;
        // One limit applies to each miracle separately. With a limit of 3 and 1 use, `left` is 2,
        // so the pearls at 0 and 1 are full and the one at 2 is spent. If the uses exceed the
        // limit, `left` is negative and all are spent.
        const left = limit - MiracleProxy.getTimes(type as MiracleType);
        ui.img_miracle.path = `miracle/${type}`;
        ui.lab_name.text = name;
        // The array has no values, just a length, so the callback works from the index.
        ui.node_left.show(Array.from({ length: limit }), (pearl, _, index) => {
          pearl.path = `miracle/${index < left ? 'pearl' : 'spent'}`;
        });
        ui.lab_limit.say('welfare_18', [limit]);
        // `probability` is in hundredths of a percent and is rounded down: 2550 becomes 25%.
        ui.lab_describe.say(description, [`${Math.floor(probability / 100)}%`, data, limit]);
        // Comes after the texts, since their length decides the height of `node_told`. The 36 is
        // its top margin of 18, once above and once below: a column of 200 gives 236, and one of
        // 120 gives 156, which is raised to 180.
        cell.height = Math.max(180, ui.node_told.height + 36);
      },
    );
  }
}
