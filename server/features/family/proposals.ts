import { marriageSettings, ChildAdultMarriageStatus as Status } from '../../../src/features/family/rules';
import type { ItemInfo } from '../../../src/game/items';
import type { World } from '../../world';
import { type Adult, portraitOf, type Relative, sendAdult } from './adults';

declare module '../../world' {
  interface Moments {
    proposalEnds: { rid: number; childId: number; until: number };
  }
  interface Deeds {
    proposals: number;
    marriages: number;
  }
}

export const isOpen = ({ status }: Adult): boolean => status === Status.Propose;

/** Notifies a player that a proposal has arrived (0) or ended (1). */
export function notifyProposal(world: World, suitor: Relative, type: 0 | 1): void {
  const rid = suitor.adult.propose_data?.propose_rid;
  if (rid) world.push(rid, 'S2C_MARRIAGE_REQUEST_MODIFY', { type, req: portraitOf(suitor) });
}

/** Proposes to a person, or with 0 to everyone. */
export function propose(world: World, suitor: Relative, rid: number, gift?: ItemInfo): void {
  const { parent, adult } = suitor;
  const until = world.now + marriageSettings.proposalTimeout;
  adult.status = Status.Propose;
  adult.gift = gift;
  adult.isShared = false;
  adult.propose_data = {
    propose_rid: rid,
    propose_name: world.personOf(rid)?.name ?? '',
    propose_expire_time: until,
  };
  world.plan(until, 'proposalEnds', { rid: parent.rid, childId: adult.child_id, until });
  world.did(parent, 'proposals');
  notifyProposal(world, suitor, 0);
}

/**
 * Ends a proposal without a marriage. Players see the result and can get a refund; children of bots become
 * single again.
 */
export function endProposal(
  world: World,
  suitor: Relative,
  status: typeof Status.Expire | typeof Status.Rejected,
): void {
  notifyProposal(world, suitor, 1);
  suitor.adult.status = world.isBot(suitor.parent) ? Status.Single : status;
  if (suitor.adult.status === Status.Single) suitor.adult.propose_data = null;
  sendAdult(world, suitor);
}

/** Marries two children, and notifies the suitor's parent. Married children of bots are removed. */
export function marry(world: World, chosen: Relative, suitor: Relative): void {
  notifyProposal(world, suitor, 1);
  const pairs = [
    [chosen, portraitOf(suitor)],
    [suitor, portraitOf(chosen)],
  ] as const;
  for (const [{ parent, adult }, partner] of pairs) {
    const marriage = { partner, marriage_time: world.now, propose_data: null, gift: undefined };
    Object.assign(adult, marriage, { status: Status.Married });
    if (world.isBot(parent)) parent.adults.splice(parent.adults.indexOf(adult), 1);
    world.did(parent, 'marriages');
  }
  sendAdult(world, suitor);
}
