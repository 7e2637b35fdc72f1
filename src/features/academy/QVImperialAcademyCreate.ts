import { formatDuration } from '../../core/clock';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { canPay, price } from '../../parts/cost';
import { playerFigure } from '../../parts/PlayerFigure';
import { buttons, dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { halo } from '../../widgets/halo';
import { whole } from '../../widgets/part';
import { tones } from '../../widgets/roles';
import { rateOf } from './rules';
import { academySettings } from './tables';

const fact = { width: 270, align: 'start' } as const;

const layout = dialog(
  'QVUIImperialAcademyCreate',
  { title: 'imperialacademy_4' },
  {
    node_host: group(
      {
        img_window: picture('scene/campus/1', { left: -8, top: 0, scale: 0.94 }),
        img_light: halo({ size: 300, left: -10, top: -20, opacity: 150 }),
        MemberBody: playerFigure('small', { width: 216, left: 32, top: 4 }),
        node_facts: column(
          {
            lab_name: label('name', '', fact),
            lab_lv: label('body', '', fact),
            node_income: row(
              { lab_caption: label('body', 'imperialacademy_8'), lab_income: label('number') },
              { gap: 8 },
            ),
            lab_bonus: label('note', '', { ...fact, lines: 2 }),
            lab_time: label('body', '', fact),
          },
          { right: 0, centerY: 0, gap: 10, across: 'start' },
        ),
      },
      { width: 600, height: 290 },
    ),
    node_cost: row({ img_cost: skin('inset', whole), lab_cost: label('number') }, { padding: [28, 10] }),
    node_buttons: buttons({
      btn_cancel: button('imperialacademy_7', { kind: 'secondary', width: 240 }),
      btn_confirm: button('imperialacademy_6', { width: 260 }),
    }),
  },
);

/** A room of one's own: what it costs, and what it brings. */
export class QVImperialAcademyCreate extends view('UI_ImperialAcademyCreate', layout) {
  protected override readonly changesWith = ['ItemChange'] as const;
  protected override taps = this.onTaps({
    btn_cancel: () => this.close(),
    btn_confirm: () => void this.confirm(),
  });

  override refresh(): void {
    const { ui } = this;
    const { UserProxy, LevelProxy } = GameData;
    const { name, lv } = UserProxy.userInfo;
    const { fee, hostBonus, duration } = academySettings();
    ui.MemberBody.show();
    ui.lab_name.text = name;
    ui.lab_lv.text = LevelProxy.getLvConfig(lv).name;
    ui.lab_income.say('imperialacademy_9', [rateOf(lv)]);
    ui.lab_bonus.say('imperialacademy_5', [1 + hostBonus / 10_000]);
    ui.lab_time.say('imperialacademy_11', [formatDuration(duration)]);
    ui.lab_cost.runs = price(fee, true);
    ui.lab_cost.color = canPay([fee]) ? tones.good : tones.bad;
  }

  private async confirm(): Promise<void> {
    const { ImperialAcademyProxy } = GameData;
    if (!(await this.whileHere(ImperialAcademyProxy.requestCreateTeam()))) return;
    ports.open('UI_ImperialAcademyRoom', { id: ImperialAcademyProxy.record?.team_id ?? 0 });
    ports.toast('imperialacademy_23');
    this.close();
  }
}
