import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import type { ChildAdultPartnerInfo } from '../family/marriage/adults';

/** Handles a tap on a child offered in the chat. */
export function answerProposal(suitor: ChildAdultPartnerInfo): void {
  const { MarriageProxy, UserProxy } = GameData;
  if (suitor.rid === UserProxy.userInfo.roleID) return;
  if (MarriageProxy.isShareMarried(suitor)) ports.toast('share_29');
  else if (!MarriageProxy.isShareOpen(suitor)) ports.toast('share_30');
  else if (MarriageProxy.getMatches(suitor).length === 0) ports.toast('share_28');
  else ports.open('UI_ChatMarriageChild', { partnerInfo: suitor });
}
