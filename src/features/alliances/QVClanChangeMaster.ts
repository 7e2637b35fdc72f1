/*
 * Lists the members who may take over the leadership, along with the alliance's wealth, the price
 * and the absence rule. The heirs come ready-made from ClanManageProxy; choosing one leads through
 * a confirmation to the request.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { day } from '../../core/spans';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { label, picture } from '../../widgets/build';
import { list } from '../../widgets/list';
import { MemberCell } from './MemberCell';
import { allianceSettings } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_QVClanChangeMaster: object;
  }
}

const layout = dialog(
  'QVClanChangeMaster',
  { title: 'clan_132', gap: 16 },
  {
    img_seat: picture('scene/clan/seat/handover'),
    lab_wealth: label('heading', '', { width: 600 }),
    lab_rules: label('note', '', { width: 600, lines: 0 }),
    list_heir: list(MemberCell, {
      width: 624,
      maxHeight: 500,
      gap: 10,
      padding: 4,
      fadesInto: 'panel',
      empty: 'clanTip_7',
    }),
  },
);

/** Transfers the leadership to a vice chief. */
export class QVClanChangeMaster extends view('UI_QVClanChangeMaster', layout) {
  protected override readonly changesWith = ['ClanChange'] as const;

  override refresh(): void {
    const { ui } = this;
    const { transferPrice, maxAbsence } = allianceSettings();
    ui.lab_wealth.say('clan_84', { num: GameData.ClanProxy.getMyClan().wealth });
    // Dividing by day turns the span into a number of days: a maxAbsence of 3 * day is shown as 3.
    ui.lab_rules.say('clan_85', { money: transferPrice, day: maxAbsence / day });
    ui.list_heir.show(GameData.ClanManageProxy.heirs, (cell, heir) => {
      cell.showMember(heir);
      cell.setActions('clan_147', () => void this.handOver(heir.rid));
    });
  }

  /**
   * Cancelling the question or a failed request ends here and leaves the dialog open for another
   * choice. After success the manager screen is closed as well as this dialog.
   */
  private async handOver(rid: number): Promise<void> {
    if (!(await ports.alert('clan_109', { cancel: true }))) return;
    if (!(await GameData.ClanManageProxy.changeMaster(rid))) return;
    ports.close('UI_QVClanManager');
    this.close();
  }
}
