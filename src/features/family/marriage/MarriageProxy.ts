/*
 * Holds the player's grown children and the proposals made to them, and keeps both in step with
 * the server. Replies and pushed messages change the map and the list, and hub events then tell
 * screens and badges to redraw. Proposals, acceptances and refunds are applied here once the
 * server has agreed, whereas a rejection is applied at once. A marriage may be noticed through a
 * pushed message or through the reply to an acceptance; both ways lead to becomeMarried, and
 * checkMarriedReward then picks the wedding to present.
 */
import { ask } from '../../../core/ask';
import { clock } from '../../../core/clock';
import { hub, on } from '../../../core/hub';
import { ports } from '../../../core/ports';
import { GameData, Service } from '../../../core/services';
import { descending, sortBy } from '../../../core/sort';
import { type Attributes, attributeNames } from '../../../game/attributes';
import { FeatureUnlockID } from '../../../game/featureIds';
import type { ItemInfo } from '../../../game/items';
import type { ChildAdultData, ChildKey, ChildPartnerData } from '../../../net/protocol/messages';
import { canPay, pay } from '../../../parts/cost';
import { renameChild } from '../renameChild';
import {
  isMatch,
  MarriagePartnerType,
  type MarriageStatus,
  marriageCodes,
  marriageCosts,
  marriageSettings,
  ChildAdultMarriageStatus as Status,
  sumOf,
} from '../rules';
import { identities, marriageReward } from '../tables';
import { ChildAdultInfo, ChildAdultPartnerInfo } from './adults';
import { readShare, writeShare } from './share';

declare module '../../../core/services' {
  interface Services {
    MarriageProxy: MarriageProxy;
  }
}

/**
 * Refusal code for which requestInterMarriage shows the same phrase as for an ID that it turns
 * down itself.
 */
const unknownRole = 2009;

/**
 * Player and child are compared together: two children of one player share the rid and still count
 * as separate proposals.
 */
const isSame = (one: ChildAdultPartnerInfo, other: Pick<ChildPartnerData, 'rid' | 'child_id'>): boolean =>
  one.rid === other.rid && one.child_id === other.child_id;

/** The grown children, their proposals and their marriages. */
export class MarriageProxy extends Service {
  /**
   * Keyed by child_id. A child who is already known keeps the same object when new data arrives,
   * so a ChildAdultInfo held elsewhere stays current.
   */
  readonly childInfoDic = new Map<number, ChildAdultInfo>();
  /** Proposals received from other players. */
  proposalListFromOthers: ChildAdultPartnerInfo[] = [];
  /** States of children who were shared in the chat, by player and child. */
  readonly marriageChildState = new Map<number, Map<number, MarriageStatus>>();
  /** Shares a proposal in the server's chat. Set by the chat; the option is hidden while undefined. */
  share: ((childId: number) => void) | undefined;

  /** Converts grown children from and to chat messages. */
  readonly readShare = readShare;
  readonly writeShare = writeShare;

  /** Marriages that were presented already, and those that are presented on any screen. */
  private readonly presented = new Set<number>();
  /**
   * Both sets hold child ids. Nothing is taken out of this one after a wedding; the read flag and
   * the presented set are what keep it from being shown again.
   */
  private readonly urgent = new Set<number>();

  override readonly initialRequests = {
    C2S_CHILDREN_ADULT_GET_LIST: {},
    C2S_MARRIAGE_GET_REQUEST_LIST: {},
  };
  protected override on = on({
    // A reply with an error code leaves the known children as they are instead of emptying the
    // map.
    S2C_CHILDREN_ADULT_GET_LIST: ({ code, children }) => code === 0 && this.setChildInfos(children),
    S2C_CHILDREN_ADULT_DATA_MODIFY: ({ child }) => child && this.update(child),
    S2C_MARRIAGE_GET_REQUEST_LIST: ({ code, req_list }) => {
      if (code !== 0) return;
      // The whole list is replaced by new objects. A partner held by an open screen is therefore
      // no longer a member of it, which is why later lookups compare ids through isSame and not
      // references.
      this.proposalListFromOthers = req_list.map((data) => new ChildAdultPartnerInfo(data));
      hub.send('ChildChange');
    },
    S2C_MARRIAGE_REQUEST_MODIFY: ({ type, req }) => req && this.changeProposal(type, req),
    S2C_MARRIAGE_BLIND_DATE_LIST: (reply) => this.setCandidates(reply),
    S2C_MARRIAGE_BLIND_DATE_REFRESH: (reply) => this.setCandidates(reply),
    S2C_MARRIAGE_GET_CHILD_STATUS: ({ status }) => {
      // States accumulate: a reply about one child leaves those of other children untouched. An
      // entry without a key can't be filed and is skipped.
      for (const { key, status: state } of status) {
        if (!key) continue;
        const states = this.marriageChildState.get(key.rid) ?? new Map();
        // Map.set returns the map itself, so one line stores the state and also files the inner
        // map, which is new for a player not met before.
        this.marriageChildState.set(key.rid, states.set(key.child_id, state as MarriageStatus));
      }
    },
    // Presents waiting weddings one after another: closing one looks for the next. The closed one
    // is passed over because requestGetReward has put its child into the presented set; without
    // that the same view would open again.
    OnViewClosed: (id) => id === 'UI_MarriageSuccess' && this.checkMarriedReward(),
  });

  /**
   * Gives other services functions instead of numbers, so each count or sum is taken from the
   * current data at the moment it is wanted.
   */
  override start(): void {
    const { ReminderProxy, FeatureUnlockProxy, UserProxy } = GameData;
    // The badge relies on ChildChange, so whatever changes proposalListFromOthers has to send that
    // event afterwards. While the feature is locked the count is 0, even if proposals are waiting.
    ReminderProxy.registerCommand(
      'MarriageProposalFromOthers',
      () =>
        FeatureUnlockProxy.hasUnlocked(FeatureUnlockID.Marriage) ? this.proposalListFromOthers.length : 0,
      ['ChildChange', 'FeatureHasUnlocked'],
    );
    FeatureUnlockProxy.progress.adult = () => this.childInfoDic.size;
    FeatureUnlockProxy.progress.married = () => this.getMarriedChildInfos().length;
    UserProxy.strength.marriages = (kind) => this.getSumOfAttribute()[attributeNames[kind]];
  }

  /**
   * An arrow function in a field keeps its `this`, so it can be handed over bare as the reload
   * option of a request. The same holds for requestProposalListFromOthers.
   */
  readonly requestChildInfos = (): void => {
    void ask('C2S_CHILDREN_ADULT_GET_LIST', {}, { isQuiet: true });
  };

  readonly requestProposalListFromOthers = (): void => {
    void ask('C2S_MARRIAGE_GET_REQUEST_LIST', {}, { isQuiet: true });
  };

  /**
   * Takes the server's list as complete. With children 1 and 2 known and a list of 2 and 3, child
   * 2 is updated in place, 3 is created and 1 is dropped. Unlike update, it doesn't call
   * becomeMarried; a wedding first seen here waits for a later checkMarriedReward.
   */
  private setChildInfos(children: readonly ChildAdultData[]): void {
    // The copy has to be made before clear, which empties the very map that the known children are
    // looked up in.
    const before = new Map(this.childInfoDic);
    this.childInfoDic.clear();
    for (const data of children) {
      const known = before.get(data.child_id);
      known?.update(data);
      this.childInfoDic.set(data.child_id, known ?? new ChildAdultInfo(data));
    }
    hub.send('ChildAdultInit');
    hub.send('ChildChange');
  }

  /**
   * Handles a pushed change of one child. An unknown id means that the child has just grown up: it
   * moves from ChildProxy to this map, and the event for a new number is sent instead of
   * ChildChange.
   */
  private update(data: ChildAdultData): void {
    const known = this.getChildInfo(data.child_id);
    if (!known) {
      // Stored before the screen opens and the event goes out, so that whatever they trigger can
      // already find the child by id.
      this.childInfoDic.set(data.child_id, new ChildAdultInfo(data));
      GameData.ChildProxy.leave(data.child_id);
      ports.open('UI_ChildBecomeAdult', { child_id: data.child_id });
      hub.send('ChildAdultNumChange');
      return;
    }
    // Read before the update, which changes this same object. Only the step into Married counts:
    // if requestAcceptMarriage has already set that status, the server's later message doesn't
    // celebrate the wedding twice.
    const { status } = known;
    known.update(data);
    if (known.status !== status && known.status === Status.Married) this.becomeMarried(known);
    hub.send('ChildChange');
  }

  /**
   * Type 0 adds or replaces a proposal and type 1 removes it. Other types leave the list alone,
   * and removing an unknown proposal does nothing.
   */
  private changeProposal(type: number, data: ChildPartnerData): void {
    const others = this.proposalListFromOthers;
    const at = others.findIndex((other) => isSame(other, data));
    // One splice serves both cases. With three proposals and no match it is splice(3, 1, ...),
    // which finds nothing to remove and appends; with a match at 1 it replaces that entry, so a
    // repeated message makes no duplicate.
    if (type === 0) others.splice(at < 0 ? others.length : at, 1, new ChildAdultPartnerInfo(data));
    if (type === 1 && at >= 0) others.splice(at, 1);
    hub.send('ChildChange');
  }

  /**
   * Shared by the replies to the free and the paid request. A failed reply, or one for a child who
   * is no longer known, keeps the old candidates.
   */
  private setCandidates(reply: {
    code: number;
    child_id: number;
    blind_date_list: ChildPartnerData[];
    last_refresh_time: number;
  }): void {
    const adult = this.getChildInfo(reply.child_id);
    if (!adult || reply.code !== 0) return;
    adult.proposalFromWorlds = reply.blind_date_list.map((data) => new ChildAdultPartnerInfo(data));
    // A reply with the time 0 counts as refreshed just now.
    adult.proposalFromWorldLastRefreshTime = reply.last_refresh_time || clock.now();
    hub.send('ChildChange');
  }

  getChildInfo(childId: number): ChildAdultInfo | undefined {
    return this.childInfoDic.get(childId);
  }

  /** The eldest first. */
  getChildInfos(): ChildAdultInfo[] {
    return sortBy(this.childInfoDic.values(), ({ birthday }) => birthday);
  }

  /** The latest marriage first. */
  getMarriedChildInfos(): ChildAdultInfo[] {
    // Filters the list of getChildInfos and sorts it anew, so callers get an array of their own
    // and not the map's contents.
    return sortBy(
      this.getChildInfos().filter(({ status }) => status === Status.Married),
      descending(({ marriage_time }) => marriage_time),
    );
  }

  /** The highest identity first, then the strongest. */
  getUnmarriedChildInfos(): ChildAdultInfo[] {
    return sortBy(
      this.getChildInfos().filter(({ status }) => status !== Status.Married),
      descending(({ identity }) => identity),
      descending(({ attributeValue }) => attributeValue),
    );
  }

  /** Returns the children who can marry this partner, the strongest first. */
  getMatches(partner: ChildAdultPartnerInfo): ChildAdultInfo[] {
    // Only single children qualify, so a child with a proposal of its own under way isn't offered
    // to a suitor.
    const free = this.getChildInfos().filter(({ status }) => status === Status.Single);
    return sortBy(
      free.filter((adult) => isMatch(adult, partner)),
      descending(({ attributeValue }) => attributeValue),
    );
  }

  /**
   * The position of a price in this list is the `way` that requests send as cost_type, so callers
   * must neither filter nor reorder it. An unknown child is priced like identity 1.
   */
  getInterMarrigeCosts(childId: number): ItemInfo[] {
    return this.getInterMarrigeCostsByIdentity(this.getChildInfo(childId)?.identity ?? 1);
  }

  getInterMarrigeCostsByIdentity(identity: number): ItemInfo[] {
    return marriageCosts(identity);
  }

  /** Returns the wedding gifts for a child of this identity. */
  getReward(identity: number): ItemInfo[] {
    // An identity that is missing from the table is looked up with reward id 0.
    return marriageReward(identities.get(identity)?.reward_id ?? 0);
  }

  /**
   * Adds up the base attributes of the children and of their partners. Two children, one of them
   * married, contribute three sets. The result also feeds the player's strength through the
   * function set in start.
   */
  getSumOfAttribute(): Attributes {
    return sumOf(
      [...this.childInfoDic.values()].flatMap(({ base_attribute, partner }) =>
        partner ? [base_attribute, partner.base_attribute] : [base_attribute],
      ),
    );
  }

  requestProposalListFromWorld(childId: number): void {
    if (this.getChildInfo(childId)) void ask('C2S_MARRIAGE_BLIND_DATE_LIST', { child_id: childId });
  }

  /** Loads other candidates, for free if the list has expired. */
  async requestRefreshProposalListFromWorld(childId: number): Promise<void> {
    // An expired list is simply requested again. One that is still valid costs listPrice, and the
    // refresh is sent only if pay resolves to a truthy value. Both replies end up in
    // setCandidates.
    const adult = this.getChildInfo(childId);
    if (!adult) return;
    if (adult.willRefreshProposalFromWorld) this.requestProposalListFromWorld(childId);
    else if (await pay(marriageSettings.listPrice, 'marriage_60')) {
      void ask('C2S_MARRIAGE_BLIND_DATE_REFRESH', { child_id: childId });
    }
  }

  /** Proposes to a player, or with 0 to everyone. Returns whether the server has accepted it. */
  async requestInterMarriage(target: string | number, childId: number, way: number): Promise<boolean> {
    // Text without leading digits becomes NaN, which fails the comparison with 0 below and is
    // turned down like any other bad ID.
    const rid = Number.parseInt(String(target), 10);
    const cost = this.getInterMarrigeCosts(childId)[way];
    const adult = this.getChildInfo(childId);
    // Accepts 0, which stands for everyone, up to 2147483647. The limit matters because ten typed
    // digits can exceed it: 9999999999 is refused here without asking the server. The player's own
    // ID is refused too.
    const isRole = rid >= 0 && rid < 2 ** 31 && rid !== GameData.UserProxy.userInfo.roleID;
    if (!isRole) {
      void ports.alert('marriage_49');
      return false;
    }
    // The price is undefined if `way` lies outside the list, so it has to be tested before canPay
    // receives it.
    if (!adult || !cost || !canPay([cost], true)) return false;
    const request = { child_id: childId, rid, cost_type: way };
    const refusalPhrases = { [unknownRole]: 'marriage_49' };
    if (!(await ask('C2S_MARRIAGE_REQUEST', request, { refusalPhrases, reload: this.requestChildInfos })))
      return false;
    // The accepted proposal is entered by hand, so the screens show it without waiting for a
    // message from the server. The reply supplies no name here, so propose_name stays empty, and
    // the expiry is counted from the present moment.
    adult.status = Status.Propose;
    adult.propose_data = {
      propose_rid: rid,
      propose_name: '',
      propose_expire_time: clock.now() + marriageSettings.proposalTimeout,
    };
    hub.send('ChildChange');
    // Not awaited: the caller learns of the success at once and can close its dialogs while the
    // player's name is still being loaded. If no details come back, no toast appears.
    void this.confirmProposal(rid);
    return true;
  }

  /** Shows who has received the proposal. */
  private async confirmProposal(rid: number): Promise<void> {
    if (rid === 0) return ports.toast('marriage_66');
    const host = await GameData.PlayerProxy.getDetails(rid);
    if (host) ports.toast('marriage_65', { name: host.name });
  }

  /** Ends a proposal, answered or not, and refunds most of its price. */
  async endProposal(childId: number): Promise<void> {
    const adult = this.getChildInfo(childId);
    // Only a child who is neither single nor married has something to end. This also stops a call
    // that was prepared before the status changed.
    if (!adult || adult.status === Status.Single || adult.status === Status.Married) return;
    const request = { child_id: childId };
    const options = { reload: this.requestChildInfos };
    // A proposal still under way is cancelled, while the remaining states collect their refund
    // through a different request. Both replies name an item and an amount, which the alert below
    // shows.
    const reply =
      adult.status === Status.Propose
        ? await ask('C2S_MARRIAGE_CANCEL_REQUEST', request, options)
        : await ask('C2S_MARRIAGE_GET_REFUND', request, options);
    if (!reply) return;
    adult.status = Status.Single;
    hub.send('ChildChange');
    void ports.alert('marriage_44', {
      values: [GameData.ItemProxy.getItemName(reply.item_id), reply.item_num],
    });
  }

  /** Marries a child to a suitor, or to a candidate from the list or the chat. */
  async requestAcceptMarriage(
    childId: number,
    partner: ChildAdultPartnerInfo,
    way: number,
    type: MarriagePartnerType,
  ): Promise<boolean> {
    const request = {
      child_id: childId,
      target_rid: partner.rid,
      target_child_id: partner.child_id,
      cost_type: way,
      target_type: type,
    };
    // Covers all that the acceptance depends on: the children, the received proposals and, for a
    // candidate from the list, that list as well.
    const reload = () => {
      this.requestChildInfos();
      this.requestProposalListFromOthers();
      if (type === MarriagePartnerType.World) this.requestProposalListFromWorld(childId);
    };
    const reply = await ask('C2S_MARRIAGE_ACCEPT', request, { reload });
    // The message in the chat still shows the partner as single.
    const { rid, child_id } = partner;
    // Asked before the reply is examined, so the chat is brought up to date after a refusal too,
    // for example when the partner has married someone else meanwhile.
    if (type === MarriagePartnerType.Chat) this.requestChildState([{ rid, child_id }]);
    if (!reply) return false;
    const adult = this.getChildInfo(childId);
    // The pushed message may arrive during the wait, and update has then married the child
    // already. The acceptance still counts as a success, but becomeMarried mustn't run a second
    // time.
    if (!adult || adult.status === Status.Married) return true;
    // Has to come before becomeMarried, which reads the partner to drop the matching proposal and
    // looks for children whose status is Married.
    Object.assign(adult, { status: Status.Married, partner, marriage_time: clock.now() });
    this.becomeMarried(adult, type === MarriagePartnerType.Chat);
    hub.send('ChildChange');
    return true;
  }

  /**
   * The proposal disappears from the list before the server answers. The code proposalOver is
   * accepted as well, since a proposal that has ended anyway needs no rejection.
   */
  requestRejectMarriage(partner: ChildAdultPartnerInfo): void {
    this.dropProposal(partner);
    const request = { target_rid: partner.rid, target_child_id: partner.child_id };
    const reload = this.requestProposalListFromOthers;
    void ask('C2S_MARRIAGE_REJECT', request, {
      isQuiet: true,
      acceptedCodes: [marriageCodes.proposalOver],
      reload,
    });
    hub.send('ChildChange');
  }

  /**
   * Assigns a new array and leaves the old one unchanged, so a caller that is still walking
   * through it isn't disturbed; changeProposal, in contrast, edits the array in place. A partner
   * who isn't in the list, such as a candidate, changes nothing.
   */
  private dropProposal(partner: ChildAdultPartnerInfo): void {
    this.proposalListFromOthers = this.proposalListFromOthers.filter((other) => !isSame(other, partner));
  }

  requestRename(childId: number, wish: string): Promise<boolean> {
    const generation = { child_type: 1, unchanged: 'marriage_59', reload: this.requestChildInfos };
    return renameChild(this.getChildInfo(childId), wish, generation);
  }

  /** Whether a child shared in the chat is still looking for a partner. */
  isShareOpen({ rid, child_id }: ChildAdultPartnerInfo): boolean {
    // A state that hasn't been loaded is undefined, so this and isShareMarried both return false
    // until requestChildState has been answered.
    return this.marriageChildState.get(rid)?.get(child_id) === Status.Propose;
  }
  isShareMarried({ rid, child_id }: ChildAdultPartnerInfo): boolean {
    return this.marriageChildState.get(rid)?.get(child_id) === Status.Married;
  }

  /** Loads the states of children who were shared in the chat. */
  requestChildState(children: ChildKey[]): void {
    if (children.length > 0) void ask('C2S_MARRIAGE_GET_CHILD_STATUS', { children }, { isQuiet: true });
  }

  /**
   * Expects the status and the partner to be set already. It clears the candidates and the
   * accepted proposal, but leaves sending ChildChange to its callers, which do so right after.
   */
  private becomeMarried(adult: ChildAdultInfo, isUrgent = false): void {
    adult.proposalFromWorlds = [];
    if (adult.partner) this.dropProposal(adult.partner);
    // Must be recorded before checkMarriedReward at the end, which passes over children who aren't
    // urgent while the hall is closed.
    if (isUrgent) this.urgent.add(adult.child_id);
    hub.send('ChildBecomeMarried', adult.child_id);
    this.checkMarriedReward();
  }

  /** Presents marriages again if their gifts haven't been claimed. */
  enterHall(): void {
    this.presented.clear();
    this.checkMarriedReward();
  }

  /**
   * Presents the next marriage: in the marriage hall, or on any screen if the partner was found in the chat.
   */
  checkMarriedReward(): void {
    // One wedding is shown at a time. Stopping here loses nothing, because closing that view runs
    // this method again.
    if (ports.isOpen('UI_MarriageSuccess')) return;
    const isInHall = ports.isOpen('UI_Marriage');
    // Picks the eldest child who qualifies. In the hall, if the first has read set and the second
    // is in the presented set, the third is shown; elsewhere the third must be in the urgent set
    // too.
    const next = this.getChildInfos().find(
      ({ child_id, status, read }) =>
        status === Status.Married &&
        !read &&
        !this.presented.has(child_id) &&
        (isInHall || this.urgent.has(child_id)),
    );
    if (next) ports.open('UI_MarriageSuccess', { child_id: next.child_id });
  }

  /** Claims the gifts of a marriage, and returns them if the server has accepted it. */
  async requestGetReward(childId: number): Promise<ItemInfo[]> {
    const adult = this.getChildInfo(childId);
    // Noted before the request and whatever its outcome. If the claim fails, closing the view
    // doesn't reopen it at once, and the wedding returns with the next enterHall.
    this.presented.add(childId);
    if (!adult || adult.read) return [];
    const request = { child_id: childId };
    if (!(await ask('C2S_MARRIAGE_GET_REWARD', request, { isQuiet: true, reload: this.requestChildInfos }))) {
      return [];
    }
    // Set only after the server has agreed. From then on checkMarriedReward skips this child for
    // good, and another claim returns an empty list.
    adult.read = true;
    return this.getReward(adult.identity);
  }
}
