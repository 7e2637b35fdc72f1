/*
 * Proposes a child either to one player, whose ID is typed in, or to everyone, and offers the
 * prices as rows to choose from. The choice of target shows or hides the ID field, and selecting a
 * price sends the proposal through MarriageProxy, which checks ID and price. Only after the server
 * has accepted is the proposal shared in the chat, if wanted, and the dialog closed.
 */
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { setGrey } from '../../../engine/grey';
import type { ItemInfo } from '../../../game/items';
import { childAdultBodyUnknown } from '../../../game/paths';
import { itemBox } from '../../../parts/itemBox';
import { dialog } from '../../../ui/frames';
import { screens } from '../../../ui/screens';
import { view } from '../../../ui/view';
import { clip, column, group, label, picture, row, skin } from '../../../widgets/build';
import { button } from '../../../widgets/button';
import { check, choice } from '../../../widgets/check';
import { input } from '../../../widgets/input';
import { fillParent } from '../../../widgets/part';
import { piece } from '../../../widgets/piece';
import { several } from '../../../widgets/several';
import { Sex } from '../rules';
import { introduce } from './introduce';
import { sayCost } from './QVMarriageCostSelection';

declare module '../../../core/ports' {
  interface ScreenParams {
    UI_MarriageProposalFromSelf: { child_id: number };
  }
}

const costRow = group(
  {
    img_row: skin('row', fillParent),
    item_cost: itemBox(84, { left: 14, centerY: 0 }),
    lab_cost: label('item', '', { left: 114, top: 18, align: 'start', maxWidth: 300 }),
    lab_current: label('body', '', { left: 114, top: 56, align: 'start', maxWidth: 300 }),
    btn_select: button('marriage_13', { small: true, right: 14, centerY: 0, width: 160 }),
  },
  { width: 608, height: 108 },
);

/**
 * Presents a price like PriceCell in the selection of costs, but as a wide row. Both use sayCost,
 * so wording and colour stay the same.
 */
class CostRow extends piece(costRow) {
  show(cost: ItemInfo): void {
    this.ui.item_cost.setItem({ id: cost.id });
    sayCost(this.ui, cost);
  }
}

/**
 * Each figure stands 180 from the middle and is 224 wide, so it ends at 180 + 112 = 292, which
 * leaves 16 to the edge of the 616 wide frame.
 */
const figure = { size: [224, 360] as [number, number], bottom: 10 };
const words = { maxWidth: 320 };

/**
 * Ten characters are just enough for the highest ID that requestInterMarriage accepts, 2147483647.
 * Since longer numbers of ten digits fit too, the field doesn't replace the range check there.
 */
const layout = dialog(
  'QVMarriageProposalFromSelf',
  { title: 'marriage_41', gap: 16 },
  {
    node_match: clip(
      {
        img_view: picture('scene/wishtree', { centerX: 0, bottom: -40 }),
        img_adult: picture('', { ...figure, centerX: -180 }),
        img_wanted: picture('', { ...figure, centerX: 180 }),
        img_joy: picture('scene/wedding/joy', { size: [110, 110], centerX: 0, bottom: 210 }),
        node_adult: column(
          {
            img_letter: skin('strip', fillParent),
            lab_name: label('name', '', words),
            lab_father: label('body', '', words),
            lab_identity: label('body', '', words),
            lab_attribute: label('body', '', words),
          },
          { centerX: 0, bottom: 12, padding: [16, 10] },
        ),
      },
      { width: 616, height: 380, shape: { radius: 14 } },
    ),
    tab_target: choice(['marriage_18', 'marriage_15'], { gap: 32 }),
    node_id: row(
      {
        lab_id: label('item', 'marriage_16'),
        input_id: input('marriage_17', { width: 360, maxLength: 10, keyboard: 'number' }),
      },
      { gap: 12 },
    ),
    check_share: check('marriage_63'),
    lab_costs: label('heading', 'marriage_19'),
    list_costs: several(CostRow, { columns: 1, gap: 10 }),
  },
);

/** Proposes to one player, or to everyone. */
export class QVMarriageProposalFromSelf extends view('UI_MarriageProposalFromSelf', layout) {
  protected override changesWith = ['ItemChange'] as const;

  protected override onLoad(): void {
    super.onLoad();
    this.ui.tab_target.onSelect = () => this.refresh();
    // Set once on loading and not in refresh, so a tick removed by the player survives a redraw.
    this.ui.check_share.isOn = true;
    setGrey(this.ui.img_joy, true);
  }

  /**
   * The second option is the one that needs an ID; the first goes to everyone.
   */
  private get isForOne(): boolean {
    return this.ui.tab_target.selected === 1;
  }

  override refresh(): void {
    const { ui } = this;
    const { MarriageProxy } = GameData;
    const adult = MarriageProxy.getChildInfo(this.params.child_id);
    // If the child is no longer known, the widgets keep what they showed last.
    if (!adult) return;
    ui.img_adult.path = adult.getBody();
    ui.img_wanted.path = childAdultBodyUnknown(adult.sex === Sex.Boy);
    introduce(ui, adult);
    ui.node_id.active = this.isForOne;
    // The chat sets the function for sharing. Until then the option is hidden, although its tick
    // remains on.
    ui.check_share.active = MarriageProxy.share !== undefined;
    // The position in the list is kept as `way`, because requestInterMarriage uses it to find the
    // price again and sends it as cost_type.
    ui.list_costs.show(MarriageProxy.getInterMarrigeCosts(adult.child_id), (cell, cost, way) => {
      cell.show(cost);
      cell.ui.btn_select.onTap = () => void this.propose(way);
    });
  }

  private async propose(way: number): Promise<void> {
    const { ui } = this;
    const { MarriageProxy } = GameData;
    const { child_id: id } = this.params;
    // The field holds text and everyone is the number 0, so the strict comparison with an empty
    // text below can only be true for a single player.
    const target = this.isForOne ? ui.input_id.text : 0;
    // Catches just the empty field. Other unusable IDs are turned down by requestInterMarriage
    // with the same phrase.
    if (target === '') {
      ports.toast('marriage_49');
      return;
    }
    // After a refusal the dialog stays open, so the player can correct the ID or pick another
    // price. Sharing and closing wait for the acceptance, as otherwise the chat might announce a
    // proposal that doesn't exist.
    if (!(await this.whileValid(MarriageProxy.requestInterMarriage(target, id, way)))) return;
    // The optional call is needed because the tick is on from the start, even while the option is
    // hidden and there is no function to call.
    if (ui.check_share.isOn) MarriageProxy.share?.(id);
    screens.closeLayer(['Dialog']);
  }
}
