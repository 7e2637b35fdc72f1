/*
 * Lets the player pick which child accepts a given proposal. MarriageProxy supplies the single
 * children who match the partner, and the choice moves on to the screen for the price, which sends
 * the acceptance. The list follows ChildChange, so a child who is no longer single drops out while
 * the screen is open.
 */
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { view } from '../../../ui/view';
import { button } from '../../../widgets/button';
import { appearStaggered } from '../../../widgets/several';
import { MarriagePartnerType } from '../rules';
import type { ChildAdultPartnerInfo } from './adults';
import { letters } from './letters';

declare module '../../../core/ports' {
  interface ScreenParams {
    UI_MarriageChildSelection: { partnerInfo: ChildAdultPartnerInfo };
  }
}

const layout = letters('QVMarriageChildSelection', 'marriage_23', 'marriage_48', {
  btn_order: button('marriage_24', { kind: 'quiet', right: 20, top: 20, width: 280 }),
});

/** Selects the child that accepts a proposal. */
export class QVMarriageChildSelection extends view('UI_MarriageChildSelection', layout) {
  /**
   * False means the strongest first, the order in which getMatches delivers. It lasts as long as
   * this view object and isn't saved.
   */
  private isRising = false;

  protected override changesWith = ['ChildChange', 'ItemChange'] as const;

  protected override taps = this.onTaps({
    btn_order: () => {
      this.isRising = !this.isRising;
      this.refresh();
    },
  });

  override start(): void {
    appearStaggered(this.ui.list_letters.cells);
  }

  override refresh(): void {
    const { ui } = this;
    const { partnerInfo } = this.params;
    const { MarriageProxy, UserProxy } = GameData;
    const matches = MarriageProxy.getMatches(partnerInfo);
    ui.btn_order.say(this.isRising ? 'marriage_25' : 'marriage_24');
    ui.node_none.active = matches.length === 0;
    // reverse works in place, which is possible here because getMatches builds a new array for
    // each call.
    ui.list_letters.show(this.isRising ? matches.reverse() : matches, (cell, adult) => {
      cell.show(adult);
      // The type Personal is passed through the next screen to requestAcceptMarriage, where it
      // tells the server that the partner comes from a received proposal.
      cell.ui.btn_choose.onTap = () =>
        ports.open('UI_MarriageCostSelection', {
          child_id: adult.child_id,
          partnerInfo,
          partnerType: MarriagePartnerType.Personal,
        });
    });
    ui.node_emoney.show('emoney', UserProxy.userInfo.emoney);
  }
}
