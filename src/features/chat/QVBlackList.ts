/*
 * Shows the blocked players in a dialog, with their number and the limit, and unblocks one or all
 * of them. The dialog keeps no list of its own: the buttons only call BlackProxy, and refresh,
 * tied to BlackChange, draws the rows from what the proxy then holds.
 */
import { GameData } from '../../core/services';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { group, label, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { maxBlocked } from './rules';

const row = group(
  {
    img_row: skin('row', fillParent),
    lab_number: label('number', '', { left: 14, centerY: 0, width: 56 }),
    lab_name: label('item', '', { left: 80, top: 14, width: 380, align: 'start' }),
    lab_id: label('note', '', { left: 80, bottom: 12, width: 380, align: 'start' }),
    btn_delete: button('blackList_11', { small: true, kind: 'secondary', right: 14, centerY: 0, width: 130 }),
  },
  { width: 620, height: 96 },
);
/**
 * Has no method to show data; refresh below fills its labels directly.
 */
class BlackRow extends piece(row) {}

const layout = dialog(
  'QVUIBlackList',
  { title: 'blackList_1', width: 680, gap: 18 },
  {
    lab_count: label('heading'),
    list_black: list(BlackRow, {
      gap: 10,
      padding: 10,
      width: 640,
      height: 640,
      empty: 'blackList_12',
      fadesInto: 'panel',
    }),
    btn_clear: button('blackList_3', { width: 360 }),
  },
);

/** Lists the blocked players, and unblocks them. */
export class QVBlackList extends view('UI_BlackList', layout) {
  protected override changesWith = ['BlackChange'] as const;
  protected override taps = this.onTaps({ btn_clear: () => void GameData.BlackProxy.clearArrBlack() });

  override refresh(): void {
    const { ui } = this;
    const { BlackProxy } = GameData;
    const { blackPlayers } = BlackProxy;
    ui.lab_count.say('blackList_2', [blackPlayers.length, maxBlocked()]);
    // With nobody blocked, the button for clearing the list disappears and the list shows its own
    // text for being empty.
    ui.btn_clear.active = blackPlayers.length > 0;
    ui.list_black.show(blackPlayers, ({ ui: cell }, { id, name }, at) => {
      cell.lab_number.text = String(at + 1);
      cell.lab_name.say('blackList_4', [name]);
      cell.lab_id.say('blackList_5', [id]);
      // Set again each time a row is drawn, so the button belongs to the player whose name the row
      // shows now.
      cell.btn_delete.onTap = () => void BlackProxy.clearBlack(id);
    });
  }
}
