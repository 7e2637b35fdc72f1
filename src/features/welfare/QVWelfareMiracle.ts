import { GameData } from '../../core/services';
import { column, group, label, picture, skin } from '../../widgets/build';
import { list } from '../../widgets/list';
import { whole } from '../../widgets/part';
import { piece } from '../../widgets/piece';

const line = { width: 620, align: 'start' } as const;

const kind = group(
  {
    img_row: skin('row', whole),
    node_told: column(
      {
        lab_name: label('name', '', line),
        lab_limit: label('body', '', line),
        lab_effect: label('note', 'welfare_19', line),
        lab_describe: label('body', '', { ...line, lines: 0 }),
      },
      { left: 28, top: 18, gap: 6, across: 'start' },
    ),
  },
  { width: 680, height: 160 },
);
class MiracleRow extends piece(kind) {}

const layout = group(
  {
    img_bg: picture('scene/outdoor/dusk', { centerX: 0, top: 0 }),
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
  whole,
);

/** What the heavens may do for the player, and how often a day. */
export class QVWelfareMiracle extends piece(layout) {
  protected override changesWith = ['VipChange'] as const;

  override refresh(): void {
    const { MiracleProxy } = GameData;
    const limit = MiracleProxy.getLimit();
    this.ui.scroll_miracle.show(
      MiracleProxy.getConfigs(),
      (cell, { name, description, probability, data }) => {
        const { ui } = cell;
        ui.lab_name.text = name;
        ui.lab_limit.say('welfare_18', [limit]);
        ui.lab_describe.say(description, [`${Math.floor(probability / 100)}%`, data, limit]);
        cell.height = ui.node_told.height + 36;
      },
    );
  }
}
