/*
 * Lists the proposals received from other players, to be rejected or taken further by choosing a
 * child. The list belongs to MarriageProxy: a rejection changes it there, and the ChildChange that
 * follows redraws this screen.
 */
import { formatItemNum } from '../../../core/numbers';
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { view } from '../../../ui/view';
import { button } from '../../../widgets/button';
import { appearStaggered } from '../../../widgets/several';
import { letters } from './letters';

const layout = letters('QVMarriageProposalFromOthers', 'marriage_20', 'marriage_47', {
  btn_rejectAll: button('marriage_22', { kind: 'quiet', right: 20, top: 20, width: 250 }),
});

/** Lists the proposals received from other players. */
export class QVMarriageProposalFromOthers extends view('UI_MarriageProposalFromOthers', layout) {
  protected override changesWith = ['ChildChange', 'ItemChange'] as const;

  protected override taps = this.onTaps({ btn_rejectAll: () => this.rejectAll() });

  override start(): void {
    appearStaggered(this.ui.list_letters.cells);
  }

  override refresh(): void {
    const { ui } = this;
    const { MarriageProxy, UserProxy } = GameData;
    const proposals = MarriageProxy.proposalListFromOthers;
    ui.node_none.active = proposals.length === 0;
    ui.list_letters.show(proposals, (cell, partnerInfo) => {
      // Shows the first of the possible prices, or 0 if there is none. It goes by the partner's
      // identity, since no child has been chosen yet; the price screen later goes by the child's.
      const [emoney] = MarriageProxy.getInterMarrigeCostsByIdentity(partnerInfo.identity);
      cell.show(partnerInfo, formatItemNum(emoney?.amount ?? 0));
      cell.ui.btn_reject.onTap = () => MarriageProxy.requestRejectMarriage(partnerInfo);
      cell.ui.btn_choose.onTap = () => ports.open('UI_MarriageChildSelection', { partnerInfo });
    });
    ui.node_emoney.show('emoney', UserProxy.userInfo.emoney);
  }

  /**
   * With an empty list only the toast appears and the loop has nothing to do.
   */
  private rejectAll(): void {
    const { MarriageProxy } = GameData;
    const proposals = MarriageProxy.proposalListFromOthers;
    if (proposals.length === 0) ports.toast('marriage_47');
    // The copy keeps reverse from turning round the proxy's own list. It also stays complete while
    // each rejection takes an entry away and triggers a redraw. The last proposal is rejected
    // first.
    for (const proposal of [...proposals].reverse()) MarriageProxy.requestRejectMarriage(proposal);
  }
}
