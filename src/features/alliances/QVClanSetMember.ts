/*
 * Shows one member of the player's alliance above three seats, one for each rank that can be
 * given, and lets the player change the rank or expel the member. The member is looked up by the
 * id in params on each refresh, so the screen follows changes and closes once that id is gone.
 * Both actions wait for ClanManageProxy and close the screen on success. The ranks and their
 * limits come from the rules module.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { MemberFace } from '../../parts/MemberFace';
import { openProfile } from '../../parts/rankedList';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { Elite, mayAppoint, Normal, placesFor, rankWord, Secondary } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    /** Player id of a member. */
    UI_QVClanSetMember: { id: number };
  }
}

/**
 * The phrase may stay empty because refresh writes the vice and elite buttons, whose text includes
 * counts. The button for ordinary members has a fixed phrase.
 */
const rank = (phrase = '') => button(phrase, { kind: 'secondary', small: true, width: 188, lines: 2 });

const seatLayout = group(
  {
    img_seat: picture(),
    node_current: row(
      {
        img_sign: skin('namePlate', fillParent),
        lab_sign: label('plate', 'clan_73_button', { maxWidth: 150 }),
      },
      { centerX: 0, bottom: 8, padding: [12, 4], hidden: true },
    ),
  },
  { width: 188, height: 176 },
);

/** The seat of a rank, with a sign if it's the member's current one. */
class Seat extends piece(seatLayout) {
  /**
   * The name becomes the last part of the picture's path, so "vice" loads scene/clan/seat/vice.
   */
  show(name: string, isCurrent: boolean): void {
    this.ui.img_seat.path = `scene/clan/seat/${name}`;
    this.ui.node_current.active = isCurrent;
  }
}

const layout = dialog(
  'QVClanSetMember',
  { title: 'clan_68_title', gap: 26 },
  {
    node_member: row(
      {
        face_member: use(MemberFace),
        node_words: column(
          {
            lab_name: label('name', '', { maxWidth: 420, align: 'start' }),
            lab_current: label('body', '', { maxWidth: 420, align: 'start' }),
          },
          { gap: 6, across: 'start' },
        ),
      },
      { gap: 20 },
    ),
    node_seats: row(
      {
        node_vice: column({ seat_vice: use(Seat), btn_vice: rank() }, { gap: 14 }),
        node_elite: column({ seat_elite: use(Seat), btn_elite: rank() }, { gap: 14 }),
        node_plain: column({ seat_member: use(Seat), btn_member: rank('clan_7') }, { gap: 14 }),
      },
      { gap: 16 },
    ),
    btn_expel: button('clan_72_button', { kind: 'quiet', small: true, width: 240 }),
  },
);

/** Changes a member's rank, or expels the member. */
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
    // The member may have left or been expelled while the screen was open. Returning right away
    // matters, since the lines below read the member's fields.
    if (!member) {
      this.close();
      return;
    }
    const own = ClanProxy.getMyMemberType();
    // Pairs the holders of a rank with its places at the alliance's level, for example 1 of 2. The
    // numbers are for display: a full rank doesn't disable its button here.
    const count = (rank: number) => ({ cur: clan.holdersOf(rank), all: placesFor(rank, clan.lv) });
    const { rid, name, member_id: memberId, lv, title_id: titleId } = member;
    ui.face_member.show({ memberId, lv, titleId }, false, () => openProfile(rid));
    ui.lab_name.text = name;
    ui.btn_vice.say('clan_69_button', count(Secondary));
    ui.btn_elite.say('clan_70_button', count(Elite));
    // Hides the whole column, seat and button, if the player's own rank may not make this member a
    // vice chief. The other two columns stay visible.
    ui.node_vice.active = mayAppoint(own, member.type, Secondary);
    // The constant tuples keep the type of each position, so a seat and its button can be used
    // without casts. Inside the loop, name is the seat's name and hides the member's.
    for (const [rank, name, seat, each] of [
      [Secondary, 'vice', ui.seat_vice, ui.btn_vice],
      [Elite, 'elite', ui.seat_elite, ui.btn_elite],
      [Normal, 'member', ui.seat_member, ui.btn_member],
    ] as const) {
      seat.show(name, member.type === rank);
      // The rank already held can't be chosen again. For an elite, the elite seat carries the sign
      // and its button is disabled, while the other two are enabled.
      each.enable(member.type !== rank, 'clan_19', { type: rankWord(rank) });
    }
    ui.lab_current.say('clan_92', { type: rankWord(member.type) });
  }

  private async appoint(rank: number): Promise<void> {
    // A refusal leaves the screen open with nothing changed, so another rank can be tried.
    if (!(await GameData.ClanManageProxy.setMember(this.params.id, rank))) return;
    // Not awaited, so the screen closes at once and doesn't wait for the player to answer the
    // message.
    void ports.alert('clan_75', { values: { type: rankWord(rank) } });
    this.close();
  }

  private async expel(): Promise<void> {
    // The question comes before the request, so declining it sends nothing.
    if (!(await ports.alert('clan_74', { cancel: true }))) return;
    if (await GameData.ClanManageProxy.expelMember(this.params.id)) this.close();
  }
}
