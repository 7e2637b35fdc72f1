/*
 * Looks up a room by the id of its host and shows that host before the player goes there. A
 * successful search stores the room and reveals the card, and join then opens the stored room. No
 * seat is taken here: that happens in the room itself.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import type { HanlinTeam } from '../../net/protocol/messages';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { group, label, picture } from '../../widgets/build';
import { button } from '../../widgets/button';
import { input } from '../../widgets/input';
import { use } from '../../widgets/piece';
import { HostCard } from './HostCard';
import { seatCount } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ImperialAcademyJoin: object;
  }
}

const layout = dialog(
  'QVUIImperialAcademyJoin',
  { title: 'imperialacademy_17' },
  {
    img_lane: picture('scene/lane'),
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
    node_host: use(HostCard, { hidden: true }),
    btn_join: button('imperialacademy_14', { width: 280 }),
  },
);

/** Finds a room by its host's id. */
export class QVImperialAcademyJoin extends view('UI_ImperialAcademyJoin', layout) {
  /**
   * Result of the last successful search. A later search without a result leaves it and the card
   * as they are, so the button still leads to the room on display.
   */
  private found: HanlinTeam | undefined;
  protected override taps = this.onTaps({
    btn_search: () => void this.search(),
    btn_join: () => this.join(),
  });

  private async search(): Promise<void> {
    const { input_id, node_host } = this.ui;
    const { ImperialAcademyProxy } = GameData;
    const room = await this.whileValid(ImperialAcademyProxy.requestTeamInfo(input_id.text));
    // Nothing to show after an invalid id, a missing reply or an unknown host. For the first and
    // the last, the proxy has already displayed a message.
    if (!room) return;
    const { name, lv, member_id: memberId, title_id: titleId, count } = room;
    this.found = room;
    node_host.active = true;
    node_host.show(name, lv, { memberId, lv, titleId }, ['imperialacademy_29', [count, seatCount]]);
    // Runs down to the closing time, as this room is already open, unlike the fixed duration in
    // the dialog for creating one.
    node_host.ui.lab_time.show(ImperialAcademyProxy.endOf(room));
  }

  private join(): void {
    // The button can be tapped before any search has succeeded.
    if (!this.found) {
      ports.toast('imperialacademy_27');
      return;
    }
    ports.open('UI_ImperialAcademyRoom', { id: this.found.id });
    this.close();
  }
}
