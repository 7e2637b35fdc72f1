/*
 * Shows the terms of a new room before the player pays for it: the host's bonus, the duration and
 * the fee. Values come from the settings and the player's own data in refresh, and confirm leaves
 * the payment check and the request to the proxy. On success the new room opens and the dialog
 * closes.
 */
import { formatDuration } from '../../core/clock';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { canPay, price } from '../../parts/cost';
import { buttons, dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { label, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { fillParent } from '../../widgets/part';
import { use } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import { HostCard } from './HostCard';
import { academySettings } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ImperialAcademyCreate: object;
  }
}

const layout = dialog(
  'QVUIImperialAcademyCreate',
  { title: 'imperialacademy_4' },
  {
    node_host: use(HostCard),
    node_cost: row({ img_cost: skin('inset', fillParent), lab_cost: label('number') }, { padding: [28, 10] }),
    node_buttons: buttons({
      btn_cancel: button('imperialacademy_7', { kind: 'secondary', width: 240 }),
      btn_confirm: button('imperialacademy_6', { width: 260 }),
    }),
  },
);

/** Opens a room of the player's own. */
export class QVImperialAcademyCreate extends view('UI_ImperialAcademyCreate', layout) {
  /**
   * The colour of the fee depends on what the player owns, which can change while the dialog is
   * open.
   */
  protected override readonly changesWith = ['ItemChange'] as const;
  protected override taps = this.onTaps({
    btn_cancel: () => this.close(),
    btn_confirm: () => void this.confirm(),
  });

  override refresh(): void {
    const { node_host, lab_cost } = this.ui;
    const { name, lv } = GameData.UserProxy.userInfo;
    const { fee, hostBonus, duration } = academySettings();
    // The bonus is in ten-thousandths on top of the normal rate: 5000 would be shown as a factor
    // of 1.5.
    node_host.show(name, lv, {}, ['imperialacademy_5', [1 + hostBonus / 10_000]]);
    node_host.ui.lab_time.say('imperialacademy_11', [formatDuration(duration)]);
    lab_cost.runs = price(fee, true);
    lab_cost.color = canPay([fee]) ? tones.good : tones.bad;
  }

  private async confirm(): Promise<void> {
    const { ImperialAcademyProxy } = GameData;
    // Without enough for the fee or without a reply, the dialog stays open, so the player can try
    // again.
    if (!(await this.whileValid(ImperialAcademyProxy.requestCreateTeam()))) return;
    // The id comes from the record, which the proxy replaces when the creation succeeds.
    ports.open('UI_ImperialAcademyRoom', { id: ImperialAcademyProxy.record?.team_id ?? 0 });
    ports.toast('imperialacademy_23');
    this.close();
  }
}
