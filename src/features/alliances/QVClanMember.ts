/*
 * Lists the members of the player's own alliance and lets the player leave it. `refresh` sorts the
 * members, fills a `MemberCell` for each and adds an action to those the player may govern. It
 * runs again when the alliance changes, so ranks and permissions stay current. `quit` leaves after
 * a confirmation and then closes the alliance's screens.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { descending, sortBy } from '../../core/sort';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { label, row } from '../../widgets/build';
import { button } from '../../widgets/button';
import { list } from '../../widgets/list';
import { closeAllianceScreens } from './ClanProxy';
import { clanPortrait } from './clanPortrait';
import { MemberCell } from './MemberCell';
import { Master } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_QVClanMember: object;
  }
}

const layout = dialog(
  'QVClanMember',
  { title: 'clan_57_title', gap: 14 },
  {
    node_portrait: clanPortrait,
    list_member: list(MemberCell, { width: 624, maxHeight: 652, gap: 10, padding: 4, fadesInto: 'panel' }),
    node_foot: row(
      {
        lab_note: label('note', 'clan_55', { width: 400, lines: 3, align: 'start' }),
        btn_leave: button('clan_56_button', { kind: 'quiet', width: 192 }),
      },
      { gap: 24 },
    ),
  },
);

/** The alliance's members, by rank and power. */
export class QVClanMember extends view('UI_QVClanMember', layout) {
  protected override readonly changesWith = ['ClanChange'] as const;

  protected override taps = this.onTaps({ btn_leave: () => void this.quit() });

  override refresh(): void {
    const { ui } = this;
    const { ClanProxy } = GameData;
    const clan = ClanProxy.getMyClan();
    // Rank comes first, in ascending order; power, level and contribution follow, each from high
    // to low, to separate equals. Of two members with the same rank, power 900 stands before 700,
    // and at equal power the higher level wins.
    const members = sortBy(
      // The details of new members may not have loaded yet.
      [...clan.members.values()].filter(({ name }) => name !== ''),
      ({ type }) => type,
      descending(({ battleValue }) => battleValue),
      descending(({ lv }) => lv),
      descending(({ contribution }) => contribution),
    );
    // Takes the alliance's own count rather than the length of the list, so it can exceed the rows
    // while some details are still loading.
    ui.lab_portrait.say('clan_63', { cur: clan.memberNumber, all: clan.memberLimit });
    // The chief gets no button to leave; `QVClanManager` offers handing over or disbanding
    // instead.
    ui.btn_leave.active = ClanProxy.getMyMemberType() !== Master;
    ui.list_member.show(members, (cell, member) => {
      const { rid: id, type } = member;
      cell.showMember(member);
      // Permission is checked against the rank of the member in this row. Passing undefined,
      // instead of skipping the call, also clears an action the cell may have had before.
      cell.setActions(
        'clan_58_button',
        ClanProxy.may('govern', type) ? () => ports.open('UI_QVClanSetMember', { id }) : undefined,
      );
    });
  }

  private async quit(): Promise<void> {
    if (!(await ports.alert('clan_64', { cancel: true }))) return;
    // The screens close only if leaving succeeded; otherwise the list stays open.
    if (await GameData.ClanManageProxy.leave()) closeAllianceScreens();
  }
}
