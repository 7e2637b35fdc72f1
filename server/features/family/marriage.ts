/*
 * Handles the marriages of grown children: proposals, answers, refunds, lists of candidates and
 * wedding gifts. The state of a proposal lies in the adult itself, in its status, its addressee
 * and the price that was paid for it, so both sides look up the child by the parent's rid and the
 * child's id. Requests pass the checks first, then the payment, and only then does the proposal or
 * marriage take effect. Two moments act without a request: one ends proposals whose time is up,
 * the other opens those shared in the chat.
 */
import { sortBy } from '../../../src/core/sort';
import { ShareType } from '../../../src/features/chat/rules';
import {
  isMatch,
  MarriagePartnerType,
  marriageCodes,
  marriageCosts,
  marriageSettings,
  ChildAdultMarriageStatus as Status,
} from '../../../src/features/family/rules';
import { identities, marriageReward } from '../../../src/features/family/tables';
import { type ItemInfo, itemNumber } from '../../../src/game/items';
import { feature } from '../../feature';
import type { Person } from '../../people';
import type { Player } from '../../player';
import { codes, refuse } from '../../refusal';
import type { World } from '../../world';
import { type Adult, matchOf, portraitOf, type Relative, relativeOf } from './adults';
import { endProposal, isOpen, marry, notifyProposal, propose } from './proposals';
import { candidatesFor, planAnswer } from './suitors';

/**
 * Candidates are kept as ids and looked up again for each answer, because they may marry or
 * withdraw after the list was drawn.
 */
declare module '../../player' {
  interface PlayerState {
    /** Candidates for each grown child, and when they were drawn. */
    candidates: Map<number, { since: number; found: { rid: number; childId: number }[] }>;
  }
}

/**
 * The search covers only the player's own children, so an id of somebody else's child is refused.
 */
const ownAdult = ({ world, rid }: Player, childId: number): Relative =>
  relativeOf(world, rid, childId) ?? refuse(codes.wrongAmount);

function singleOf(player: Player, childId: number): Relative {
  const own = ownAdult(player, childId);
  return own.adult.status === Status.Single ? own : refuse(codes.wrongAmount);
}

/**
 * The way of payment is an index into the costs for this standing, and an index without an entry
 * is refused.
 */
const costOf = ({ standing }: Adult, way: number): ItemInfo =>
  marriageCosts(standing)[way] ?? refuse(codes.wrongAmount);

/** Returns a child whose proposal the player may answer, or refuses. */
function suitorFor(player: Player, rid: number, childId: number, isFromChat = false): Relative {
  // A child that can't be found counts as married, since bots' children leave the world when they
  // marry.
  const suitor = relativeOf(player.world, rid, childId) ?? refuse(marriageCodes.tooLate);
  if (suitor.adult.status === Status.Married) refuse(marriageCodes.tooLate);
  const to = suitor.adult.propose_data?.propose_rid;
  // Rid 0 addresses everyone. A proposal to one player is open to others only if they come from
  // the chat and it was in fact shared there.
  const isAsked = to === 0 || to === player.rid || (isFromChat && suitor.adult.isShared);
  return isOpen(suitor.adult) && isAsked ? suitor : refuse(marriageCodes.proposalOver);
}

/** Withdraws a proposal, and refunds most of its price. */
function withdraw(player: Player, childId: number): { item_id: number; item_num: number } {
  const own = ownAdult(player, childId);
  const { adult } = own;
  if (adult.status === Status.Married) refuse(marriageCodes.tooLate);
  // The gift records that a proposal was paid for. It outlasts a rejection or expiry, and it is
  // cleared below, so a price can be refunded only once.
  if (!adult.gift) refuse(marriageCodes.proposalOver);
  const { id, amount } = adult.gift;
  // The rate is in ten thousandths and applies to gems only: at 8,000, a price of 54,000 returns
  // 43,200. Other items come back in full.
  const left = id === 'emoney' ? Math.floor((amount * marriageSettings.refund) / 10_000) : amount;
  // A proposal that was rejected or has expired is already over, so only an open one is announced
  // as withdrawn. This happens while the adult still names its addressee.
  if (isOpen(adult)) notifyProposal(player.world, own, 1);
  player.give({ id, amount: left });
  Object.assign(adult, { status: Status.Single, propose_data: null, gift: undefined });
  return { item_id: itemNumber(id), item_num: left };
}

/**
 * Returns the candidates who are still available. Draws new ones if none are left, if the list has expired,
 * or on request.
 */
function candidatesOf(player: Player, childId: number, wantsOthers: boolean) {
  const { world, state } = player;
  const own = ownAdult(player, childId);
  // Drops children who are no longer in the world as well as those whose proposal has closed.
  const stillOpen = (list: { found: { rid: number; childId: number }[] }): Relative[] =>
    list.found
      .flatMap(({ rid, childId: id }) => relativeOf(world, rid, id) ?? [])
      .filter(({ adult }) => isOpen(adult));
  const known = state.candidates.get(childId);
  const isOver = !known || world.now - known.since >= marriageSettings.listPeriod;
  // The previous candidates are passed on to the new draw. A list that is still valid is kept with
  // its old time, so looking at it doesn't prolong it.
  const list =
    isOver || wantsOthers || stillOpen(known).length === 0
      ? { since: world.now, found: candidatesFor(world, own, known?.found) }
      : known;
  state.candidates.set(childId, list);
  return {
    child_id: childId,
    blind_date_list: stillOpen(list).map(portraitOf),
    last_refresh_time: list.since,
  };
}

/** Returns the proposals to a person, in the order of their arrival. */
function suitorsOf(world: World, { rid }: Person): Relative[] {
  // Only proposals addressed to this person count; those open to everyone have rid 0 and don't
  // appear here.
  const asks = (adult: Adult) => isOpen(adult) && adult.propose_data?.propose_rid === rid;
  const all = [...world.people.values()].flatMap((parent) =>
    parent.adults.filter(asks).map((adult) => ({ parent, adult })),
  );
  // The order of expiry is the order of arrival as long as all proposals last equally long.
  return sortBy(all, ({ adult }) => adult.propose_data?.propose_expire_time ?? 0);
}

export default feature({
  newState: () => ({ candidates: new Map() }),
  // Bots get no strength from their adults. For players, a married child also contributes the
  // attributes of its partner.
  strength: ({ rid, adults }, { players }) =>
    players.has(rid)
      ? adults.flatMap(({ attr, partner }) => (partner?.attr ? [attr, partner.attr] : [attr]))
      : [],
  moments: {
    proposalEnds({ rid, childId, until }, world) {
      const suitor = relativeOf(world, rid, childId);
      // The time must match as well. If a proposal was withdrawn and a new one made, the moment
      // planned for the first finds a later expiry time and leaves the second alone.
      const isStill =
        suitor && isOpen(suitor.adult) && suitor.adult.propose_data?.propose_expire_time === until;
      if (isStill) endProposal(world, suitor, Status.Expire);
    },
    heard({ rid, type, text }, world) {
      if (type !== ShareType.Marriage) return;
      // The child is looked up under the rid of the message, not the one within the shared text,
      // so a text can't open the proposal of another parent's child.
      const suitor = relativeOf(world, rid, JSON.parse(text).child_id);
      if (suitor) suitor.adult.isShared = true;
    },
  },
  handlers: {
    C2S_CHILDREN_ADULT_GET_LIST: ({ person }) => ({ children: person.adults }),

    C2S_MARRIAGE_GET_REQUEST_LIST: ({ world, person }) => ({
      req_list: suitorsOf(world, person).map(portraitOf),
    }),

    C2S_MARRIAGE_BLIND_DATE_LIST: (player, { child_id }) => candidatesOf(player, child_id, false),
    C2S_MARRIAGE_BLIND_DATE_REFRESH(player, { child_id }) {
      // candidatesOf makes the same check, but only after the price would have been paid.
      ownAdult(player, child_id);
      player.pay(marriageSettings.listPrice);
      return candidatesOf(player, child_id, true);
    },

    C2S_MARRIAGE_REQUEST(player, { child_id, rid, cost_type }) {
      const { world } = player;
      const suitor = singleOf(player, child_id);
      const cost = costOf(suitor.adult, cost_type);
      // Rid 0 is a proposal to everyone; any other must belong to a known person who isn't the
      // player.
      if (rid !== 0 && (rid === player.rid || !world.people.has(rid))) refuse(codes.wrongAmount);
      player.pay(cost);
      propose(world, suitor, rid, cost);
      planAnswer(world, suitor);
      return {};
    },

    C2S_MARRIAGE_CANCEL_REQUEST: (player, { child_id }) => withdraw(player, child_id),
    C2S_MARRIAGE_GET_REFUND: (player, { child_id }) => withdraw(player, child_id),

    C2S_MARRIAGE_ACCEPT(player, { child_id, target_rid, target_child_id, cost_type, target_type }) {
      const isFromChat = target_type === MarriagePartnerType.Chat;
      // All checks come before the payment, so whoever is too late or doesn't match pays nothing.
      const suitor = suitorFor(player, target_rid, target_child_id, isFromChat);
      const own = singleOf(player, child_id);
      const isFitting = target_rid !== player.rid && isMatch(matchOf(own.adult), matchOf(suitor.adult));
      if (!isFitting) refuse(marriageCodes.noMatch);
      player.pay(costOf(own.adult, cost_type));
      marry(player.world, own, suitor);
      return { target_type };
    },

    C2S_MARRIAGE_REJECT(player, { target_rid, target_child_id }) {
      const suitor = suitorFor(player, target_rid, target_child_id);
      // suitorFor also lets proposals to everyone pass. Those may be accepted by anyone, but only
      // a direct addressee may reject.
      if (suitor.adult.propose_data?.propose_rid !== player.rid) refuse(marriageCodes.proposalOver);
      endProposal(player.world, suitor, Status.Rejected);
      return {};
    },

    C2S_MARRIAGE_GET_REWARD(player, { child_id }) {
      const { adult } = ownAdult(player, child_id);
      if (adult.status !== Status.Married) refuse(codes.wrongAmount);
      // For a married child, `read` serves as the mark that the gifts were collected, and it is
      // set before they are handed out.
      if (adult.read) refuse(marriageCodes.collected);
      adult.read = true;
      player.give(...marriageReward(identities.get(adult.standing)?.reward_id ?? 0));
      return { child_id };
    },

    C2S_MARRIAGE_GET_CHILD_STATUS: ({ world }, { children }) => ({
      // Married children of bots are removed from the world.
      status: children.map((key) => ({
        key,
        status: relativeOf(world, key.rid, key.child_id)?.adult.status ?? Status.Married,
      })),
    }),
  },
});
