import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { label } from '../../widgets/build';
import { button } from '../../widgets/button';
import { Elite, mayAppoint, Normal, placesFor, rankWord, Secondary } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    /** A member of the own alliance. */
    UI_QVClanSetMember: { id: number };
  }
}

const rank = (phrase = '') => button(phrase, { kind: 'secondary', width: 360 });

const layout = dialog(
  'QVClanSetMember',
  { title: 'clan_68_title', width: 560, gap: 18 },
  {
    lab_name: label('name', '', { width: 420 }),
    btn_vice: rank(),
    btn_elite: rank(),
    btn_member: rank('clan_7'),
    lab_current: label('note', '', { width: 420 }),
    btn_expel: button('clan_72_button', { kind: 'quiet', width: 360 }),
  },
);

/** Gives a member another rank, or shows him the gate. */
export class QVClanSetMember extends view('UI_QVClanSetMember', layout) {
  protected override readonly changesWith = ['ClanChange'] as const;

  protected override taps = this.onTaps({
    btn_vice: () => void this.appoint(Secondary),
    btn_elite: () => void this.appoint(Elite),
    btn_member: () => void this.appoint(Normal),
    btn_expel: () => void this.expel(),
  });

  override refresh(): void {
    const { ui } = this;
    const { ClanProxy } = GameData;
    const clan = ClanProxy.getMyClan();
    const member = clan.members.get(this.params.id);
    if (!member) {
      this.close();
      return;
    }
    const own = ClanProxy.getMyMemberType();
    const count = (rank: number) => ({ cur: clan.holdersOf(rank), all: placesFor(rank, clan.lv) });
    ui.lab_name.text = member.name;
    ui.btn_vice.say('clan_69_button', count(Secondary));
    ui.btn_elite.say('clan_70_button', count(Elite));
    ui.btn_vice.active = mayAppoint(own, member.type, Secondary);
    for (const [rank, each] of [
      [Secondary, ui.btn_vice],
      [Elite, ui.btn_elite],
      [Normal, ui.btn_member],
    ] as const) {
      each.enable(member.type !== rank, 'clan_19', { type: rankWord(rank) });
    }
    ui.lab_current.say('clan_92', { type: rankWord(member.type) });
  }

  private async appoint(rank: number): Promise<void> {
    if (!(await GameData.ClanManageProxy.setMember(this.params.id, rank))) return;
    void ports.alert('clan_75', { values: { type: rankWord(rank) } });
    this.close();
  }

  private async expel(): Promise<void> {
    if (!(await ports.alert('clan_74', { cancel: true }))) return;
    if (await GameData.ClanManageProxy.expelMember(this.params.id)) this.close();
  }
}
