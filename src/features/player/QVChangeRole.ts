/*
 * Previews the figures that a card offers and requests the change to the chosen one. The tabs
 * switch between the sexes and refill the list, while the large figure keeps showing the current
 * choice. That choice starts as the player's present figure and stays local until the button is
 * tapped.
 */
import { GameData } from '../../core/services';
import { MemberFace } from '../../parts/MemberFace';
import { playerFigure } from '../../parts/PlayerFigure';
import { footer, fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { label } from '../../widgets/build';
import { button } from '../../widgets/button';
import { list } from '../../widgets/list';
import { tabs } from '../../widgets/tabs';

const layout = fullScreen(
  'QVUIChangeRole',
  { title: 'itemUse_17', background: 'scene/room/study' },
  {
    MemberBody: playerFigure('large', { width: 236, centerX: 0, top: 124 }),
    tab_type: tabs(['createrole_boy', 'createrole_girl'], { width: 420, centerX: 0, bottom: 320 }),
    list_member: list(MemberFace, {
      rows: 1,
      gap: 12,
      padding: 24,
      width: 720,
      height: 164,
      centerX: 0,
      bottom: 136,
    }),
    node_footer: footer({ lab_hint: label('noteOnLacquer', 'createrole_3', { left: 28, centerY: 0 }) }),
    btn_ok: button('itemUse_19', { right: 24, bottom: 18, width: 240 }),
  },
);

/** Previews a figure in the clothes of the player's title, or else in its own. */
const lookOf = (memberId: number) => {
  const { title_id: titleId } = GameData.UserProxy.userInfo;
  // A title id of 0 means that no title is worn.
  return { memberId, titleId, isOffered: titleId === 0 };
};

/** Lets the player choose one of the figures that a card offers. */
export class QVChangeRole extends view('UI_ChangeRole', layout) {
  private memberId = GameData.UserProxy.userInfo.member_id;

  protected override taps = this.onTaps({ btn_ok: () => this.change() });

  override start(): void {
    this.ui.MemberBody.show(lookOf(this.memberId));
    this.ui.tab_type.onSelect = () => {
      this.refresh();
      // The choice survives a change of tab, so the same figure slides in again.
      this.slide(-1);
    };
  }

  override refresh(): void {
    const { ItemProxy } = GameData;
    // An item that isn't a known card falls back to group 0.
    const group = ItemProxy.getHeadItem(this.params.itemID)?.head_group ?? 0;
    // Tabs count from 0 and the `sex` values from 1, so the first tab asks for 1 and the second
    // for 2.
    const faces = ItemProxy.getHeadItemGroup(group, this.ui.tab_type.selected + 1);
    this.ui.list_member.show(faces, (cell, { face_id: memberId }) =>
      cell.show(lookOf(memberId), memberId === this.memberId, () => this.choose(memberId)),
    );
  }

  private choose(memberId: number): void {
    const before = this.memberId;
    if (memberId === before) return;
    this.memberId = memberId;
    this.refresh();
    // Higher ids slide one way and lower ones the other: going from 4 to 6 gives 1, and back gives
    // -1.
    this.slide(memberId > before ? 1 : -1);
  }

  private slide(direction: number): void {
    this.ui.MemberBody.slideTo(lookOf(this.memberId), direction);
  }

  private async change(): Promise<void> {
    const { itemID } = this.params;
    // The dialog stays open if the change fails, so the player can choose again.
    if (await this.whileValid(GameData.UserProxy.changeMember(this.memberId, itemID))) this.close();
  }
}
