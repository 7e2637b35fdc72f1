/*
 * Carries out changes to the player's own alliance, and ends the membership. The methods hold no
 * state: they check rights and limits against `ClanProxy` and the rules, ask the server, and then
 * patch the cached `ClanInfo`. Most finish with `notifyChange`, which redraws at once and
 * refetches the record to correct the patch. Leaving and dissolving go through `handleLeave`
 * instead, and a change of chief waits for the new record.
 */
import { ask } from '../../core/ask';
import { clock } from '../../core/clock';
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { sanitizeLine } from '../../core/texts';
import type { ClanMemberInfo } from './ClanInfo';
import {
  contributionFor,
  faultOfDeclaration,
  faultOfName,
  faultOfNotice,
  mayAppoint,
  placesFor,
  rankWord,
  refusals,
  Secondary,
} from './rules';
import { allianceSettings } from './tables';

declare module '../../core/services' {
  interface Services {
    ClanManageProxy: ClanManageProxy;
  }
}

/** The officers' actions: ranks, texts, applications and leadership. */
export class ClanManageProxy extends Service {
  /** A refusal may mean that the player's rank has changed. */
  private get options() {
    // `resync` is an arrow function stored in a field, so it keeps its `this` when handed over
    // like this.
    return { reload: GameData.ClanProxy.resync };
  }

  async setMember(rid: number, rank: number): Promise<boolean> {
    const { ClanProxy } = GameData;
    const clan = ClanProxy.getMyClan();
    const member = clan.members.get(rid);
    if (!member) return false;
    const needed = contributionFor(rank);
    // The first failing check decides the message. As a member who already has the rank stops
    // here, the later count of holders covers only others: with two places, one holder still lets
    // the request through, two don't.
    if (member.type === rank) ports.toast('clan_19', { type: rankWord(rank) });
    else if (!mayAppoint(ClanProxy.getMyMemberType(), member.type, rank)) ports.toast('clan_1');
    else if (member.maxContribution < needed) ports.toast('clan_20', { number: needed });
    else if (clan.holdersOf(rank) >= placesFor(rank, clan.lv)) ports.toast('clan_125');
    else if (await ask('C2S_LEAGUE_APPOINT_REQ', { job: rank, rid }, this.options)) {
      member.type = rank;
      this.notifyChange();
      return true;
    }
    return false;
  }

  async expelMember(rid: number): Promise<boolean> {
    const { ClanProxy } = GameData;
    if (!ClanProxy.may('govern', ClanProxy.getMember(rid)?.type)) {
      ports.toast('clan_1');
      return false;
    }
    if (!(await ask('C2S_LEAGUE_KICK_REQ', { rid }, this.options))) return false;
    const clan = ClanProxy.getMyClan();
    // Goes through `setMembers` instead of deleting from the map, because that also recounts
    // `memberNumber`, on which `isFull` depends.
    clan.setMembers([...clan.members.values()].filter((member) => member.rid !== rid));
    this.notifyChange();
    return true;
  }

  /** Vice chiefs active recently enough to become chief. */
  get heirs(): ClanMemberInfo[] {
    const { maxAbsence } = allianceSettings();
    // Worked out anew on each read, as absence grows with the clock. Members online have an
    // absence of 0, and one of exactly `maxAbsence` still qualifies.
    return [...GameData.ClanProxy.getMyClan().members.values()].filter(
      (member) => member.type === Secondary && absenceOf(member) <= maxAbsence,
    );
  }

  async changeMaster(rid: number): Promise<boolean> {
    const { ClanProxy } = GameData;
    if (ClanProxy.getMyClan().wealth < allianceSettings().transferPrice) {
      ports.toast('clan_108');
      return false;
    }
    if (!(await ask('C2S_LEAGUE_LEADER_EXCHANGE_REQ', { rid }, this.options))) return false;
    // Nothing is patched here: the record brings the new ranks and the remaining wealth, so it is
    // awaited before reporting success. The members' details may follow later.
    await ClanProxy.requestInfos(false);
    void ClanProxy.requestMembers(true);
    return true;
  }

  async leave(): Promise<boolean> {
    if (!(await ask('C2S_LEAGUE_EXIT_REQ', {}, this.options))) return false;
    // Clears the membership locally and sets the time of leaving to now, so the wait before
    // joining again starts at once.
    GameData.ClanProxy.handleLeave();
    return true;
  }

  async dissolve(): Promise<boolean> {
    if (!(await ask('C2S_LEAGUE_DESTROY_REQ', {}, this.options))) return false;
    GameData.ClanProxy.handleLeave();
    return true;
  }

  /** Accepts an applicant. If the alliance is full, only removes the application from the list. */
  async accept(rid: number): Promise<void> {
    const { ClanProxy } = GameData;
    if (ClanProxy.getMyClan().isFull) {
      ports.toast('clan_125');
      // The server keeps the application, so the alliance isn't requested again.
      ClanProxy.applications.delete(rid);
      hub.send('ClanChange');
      return;
    }
    // The application leaves the list whatever the answer. The refetched record rebuilds the list,
    // so one that the server still holds comes back.
    await ask('C2S_LEAGUE_CHECK_JOIN_REQ', { rid }, this.options);
    this.removeApplication(rid);
  }

  async refuse(rid: number): Promise<void> {
    await ask('C2S_LEAGUE_CANCEL_JOIN_REQ', { rid }, this.options);
    this.removeApplication(rid);
  }

  private removeApplication(rid: number): void {
    GameData.ClanProxy.applications.delete(rid);
    this.notifyChange();
  }

  async setAutoJoin(isOpen: boolean): Promise<void> {
    const request = { is_auto: isOpen ? 1 : 0 };
    if (await ask('C2S_LEAGUE_SET_AUTO_REQ', request, this.options))
      GameData.ClanProxy.getMyClan().isOpen = isOpen;
    // Sent after a refusal too, so that listeners can return to the value that still applies.
    this.notifyChange();
  }

  /** Empty texts stay unchanged. */
  async setTexts(declarationWish: string, noticeWish: string): Promise<boolean> {
    const { ClanProxy } = GameData;
    const [declaration, notice] = [sanitizeLine(declarationWish), sanitizeLine(noticeWish)];
    const clan = ClanProxy.getMyClan();
    // Both texts are checked before either is sent, so a fault in one holds back the other as
    // well.
    const fault = ClanProxy.may('manage')
      ? (faultOfNotice(notice) ?? faultOfDeclaration(declaration))
      : 'clan_1';
    if (fault) {
      ports.toast(fault);
      return false;
    }
    // Each text has its own request and is stored as soon as that succeeds. If the notice is then
    // refused, the new declaration stays although the result is false.
    if (declaration && declaration !== clan.declaration) {
      if (!(await ask('C2S_LEAGUE_SET_DECLARATION_REQ', { declaration }, this.options))) return false;
      clan.declaration = declaration;
    }
    if (notice && notice !== clan.notice) {
      if (!(await ask('C2S_LEAGUE_SET_NOTICE_REQ', { notice }, this.options))) return false;
      clan.notice = notice;
    }
    // Also reached when both texts are empty or unchanged: nothing was sent, and that counts as
    // success.
    this.notifyChange();
    return true;
  }

  async rename(wish: string): Promise<boolean> {
    const clan = GameData.ClanProxy.getMyClan();
    const { renamingPrice, maxNameLength } = allianceSettings();
    const name = sanitizeLine(wish);
    // Compared after cleaning, so a wish that differs only in what cleaning removes counts as the
    // same name.
    if (name === clan.name) {
      ports.toast('clan_126');
      return false;
    }
    if (!GameData.ItemProxy.hasEnoughItem('emoney', renamingPrice, true)) return false;
    const fault = faultOfName(name);
    if (fault) {
      ports.toast(fault, { number: maxNameLength });
      return false;
    }
    const taken = { [refusals.nameTaken]: 'clanName_1' };
    // Adds a phrase for a taken name to the usual options, keeping their reload.
    if (!(await ask('C2S_LEAGUE_EDIT_NAME_REQ', { name }, { ...this.options, refusalPhrases: taken })))
      return false;
    clan.name = name;
    this.notifyChange();
    return true;
  }

  /**
   * Listeners hear of the local patch immediately, and again when the quietly requested record
   * arrives.
   */
  private notifyChange(): void {
    hub.send('ClanChange');
    void GameData.ClanProxy.requestInfos();
  }
}

/** In ms; 0 for members online. */
export const absenceOf = ({ login, logout }: ClanMemberInfo): number =>
  login >= logout ? 0 : Math.max(0, clock.now() - logout);
