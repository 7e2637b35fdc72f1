/*
 * Lets the alliance's managers answer applications one by one, refuse them together, or switch
 * automatic joining. Both the list and refuseAll go through the applicants getter, so they apply
 * the same expiry rule.
 */
import { clock } from '../../core/clock';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { label, row } from '../../widgets/build';
import { button } from '../../widgets/button';
import { check } from '../../widgets/check';
import { list } from '../../widgets/list';
import { MemberCell } from './MemberCell';
import { allianceSettings } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_QVClanApply: object;
  }
}

const layout = dialog(
  'QVClanApply',
  { title: 'clan_86_title', gap: 16 },
  {
    check_auto: check('clan_38', { maxWidth: 500 }),
    list_applicant: list(MemberCell, {
      width: 624,
      maxHeight: 640,
      gap: 10,
      padding: 4,
      fadesInto: 'panel',
      empty: 'clan_128',
    }),
    node_foot: row(
      {
        lab_count: label('body', '', { width: 320, align: 'start' }),
        btn_refuse: button('clan_87_button', { kind: 'quiet', width: 240 }),
      },
      { gap: 24 },
    ),
  },
);

/** Applications to the alliance. */
export class QVClanApply extends view('UI_QVClanApply', layout) {
  protected override readonly changesWith = ['ClanChange', 'S2C_MESSAGE_ROLE_RET'] as const;

  protected override taps = this.onTaps({ btn_refuse: () => void this.refuseAll() });

  override start(): void {
    // Sends the player's choice on without waiting for the reply. refresh later sets the box from
    // the alliance's isOpen, so the stored value wins.
    this.ui.check_auto.onChange = (isOn) => void GameData.ClanManageProxy.setAutoJoin(isOn);
  }

  /** Without expired applications. */
  private get applicants(): number[] {
    // Applications are pairs of player id and time. With now at 1000 and a lifetime of 300 the
    // limit is 700: a time of 701 stays, 700 is dropped. Nothing is deleted, and the limit moves
    // on with each read.
    const oldest = clock.now() - allianceSettings().applicationLifetime;
    return [...GameData.ClanProxy.applications].filter(([, time]) => time > oldest).map(([rid]) => rid);
  }

  override refresh(): void {
    // Reading the getter once keeps the count and the list in agreement.
    const { ui, applicants } = this;
    const { ClanProxy, ClanManageProxy, PlayerProxy, LevelProxy } = GameData;
    ui.check_auto.isOn = ClanProxy.getMyClan().isOpen;
    ui.lab_count.say('clan_88', { num: applicants.length });
    ui.list_applicant.show(applicants, (cell, rid) => {
      const player = PlayerProxy.getPlayer(rid);
      // An unknown player is requested while the row is drawn with defaults: no name, level 1 and
      // zeros. Level 1 also gives getLvConfig a level to look up.
      if (!player) void PlayerProxy.getDetails(rid);
      const { name = '', lv = 1, member_id: memberId = 0, title = 0, battlevalue = 0 } = player ?? {};
      cell.show({
        rid,
        name,
        look: { memberId, lv, titleId: title },
        facts: [
          ['clan_105', { num: battlevalue }],
          ['clan_106', { lv: LevelProxy.getLvConfig(lv).name }],
        ],
      });
      cell.setActions(
        'clan_89_button',
        () => void ClanManageProxy.accept(rid),
        () => void ClanManageProxy.refuse(rid),
      );
    });
  }

  /**
   * Works on the applicants present at the tap, with all refusals sent side by side. An empty list
   * shows the toast and sends nothing, since Promise.all then has nothing to wait for.
   */
  private async refuseAll(): Promise<void> {
    const { applicants } = this;
    if (applicants.length === 0) ports.toast('clan_128');
    await Promise.all(applicants.map((rid) => GameData.ClanManageProxy.refuse(rid)));
  }
}
