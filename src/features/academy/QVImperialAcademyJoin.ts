import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import type { HanlinTeam } from '../../net/protocol/messages';
import { playerFigure } from '../../parts/PlayerFigure';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, row } from '../../widgets/build';
import { button } from '../../widgets/button';
import { countdown } from '../../widgets/countdown';
import { input } from '../../widgets/input';
import { rateOf, seatCount } from './rules';

const fact = { width: 270, align: 'start' } as const;

const layout = dialog(
  'QVUIImperialAcademyJoin',
  { title: 'imperialacademy_17' },
  {
    node_search: group(
      {
        lab_search: label('item', 'imperialacademy_15', {
          left: 0,
          centerY: 0,
          align: 'start',
          maxWidth: 140,
        }),
        input_id: input('imperialacademy_16', { left: 148, centerY: 0, width: 290 }),
        btn_search: button('imperialacademy_13', {
          kind: 'secondary',
          small: true,
          right: 0,
          centerY: 0,
          width: 150,
        }),
      },
      { width: 600, height: 70 },
    ),
    node_room: group(
      {
        img_window: picture('scene/campus/2', { left: -8, top: 0, scale: 0.94 }),
        MemberBody: playerFigure('small', { width: 216, left: 32, top: 4, hidden: true }),
        node_facts: column(
          {
            lab_name: label('name', '', fact),
            lab_lv: label('body', '', fact),
            node_income: row(
              { lab_caption: label('body', 'imperialacademy_8'), lab_income: label('number') },
              { gap: 8 },
            ),
            lab_time: countdown('body', { phrase: 'imperialacademy_11', ...fact }),
            lab_seats: label('item', '', fact),
          },
          { right: 0, centerY: 0, gap: 10, across: 'start', hidden: true },
        ),
      },
      { width: 600, height: 290 },
    ),
    btn_join: button('imperialacademy_14', { width: 280 }),
  },
);

/** A friend's room, by the number on his door. */
export class QVImperialAcademyJoin extends view('UI_ImperialAcademyJoin', layout) {
  private found: HanlinTeam | undefined;
  protected override taps = this.onTaps({
    btn_search: () => void this.search(),
    btn_join: () => this.join(),
  });

  private async search(): Promise<void> {
    const { ui } = this;
    const { ImperialAcademyProxy, LevelProxy } = GameData;
    const room = await this.whileHere(ImperialAcademyProxy.requestTeamInfo(ui.input_id.text));
    if (!room) return;
    this.found = room;
    const { name, lv, member_id, title_id, count } = room;
    ui.MemberBody.active = true;
    ui.node_facts.active = true;
    ui.MemberBody.show({ memberId: member_id, lv, titleId: title_id });
    ui.lab_name.text = name;
    ui.lab_lv.text = LevelProxy.getLvConfig(lv).name;
    ui.lab_income.say('imperialacademy_9', [rateOf(lv)]);
    ui.lab_time.show(ImperialAcademyProxy.endOf(room));
    ui.lab_seats.say('imperialacademy_29', [count, seatCount]);
  }

  private join(): void {
    if (!this.found) {
      ports.toast('imperialacademy_27');
      return;
    }
    ports.open('UI_ImperialAcademyRoom', { id: this.found.id });
    this.close();
  }
}
