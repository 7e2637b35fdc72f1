import { type Match, ChildAdultMarriageStatus as Status } from '../../../src/features/family/rules';
import type { Attributes } from '../../../src/game/attributes';
import type { ItemInfo } from '../../../src/game/items';
import type { ChildAdultData, ChildPartnerData } from '../../../src/net/protocol/messages';
import type { Person } from '../../people';
import type { World } from '../../world';

/** A grown child of a player or bot. */
export interface Adult extends ChildAdultData {
  attr: Attributes;
  /** Payment for the child's own proposal. */
  gift: ItemInfo | undefined;
  /** The proposal was shared in the chat, so that everyone may accept it. */
  isShared?: boolean;
}

/** A grown child and its parent. */
export interface Relative {
  parent: Person;
  adult: Adult;
}

declare module '../../world' {
  interface Shared {
    /** Id of the youngest child in the world. */
    lastChild: number;
  }
}
declare module '../../people' {
  interface Person {
    adults: Adult[];
  }
}

export const nextChild = ({ shared }: World): number => ++shared.lastChild;

export const newAdult = (child: Pick<Adult, 'child_id' | 'standing' | 'name' | 'sex' | 'attr'>): Adult => ({
  beauty_id: 0,
  birthday: 0,
  partner: null,
  marriage_time: 0,
  read: false,
  status: Status.Single,
  propose_data: null,
  gift: undefined,
  ...child,
});

export function relativeOf(world: World, rid: number, childId: number): Relative | undefined {
  const parent = world.personOf(rid);
  const adult = parent?.adults.find(({ child_id }) => child_id === childId);
  return parent && adult && { parent, adult };
}

export const matchOf = ({ sex, standing }: Adult): Match => ({ sex, identity: standing });

/** Returns a grown child as other players see it. */
export const portraitOf = ({ parent, adult }: Relative): ChildPartnerData => ({
  rid: parent.rid,
  parent_name: parent.name,
  child_id: adult.child_id,
  standing: adult.standing,
  name: adult.name,
  sex: adult.sex,
  attr: adult.attr,
});

/** Sends the new state of a grown child to its parent. */
export const sendAdult = (world: World, { parent, adult }: Relative): void =>
  world.push(parent.rid, 'S2C_CHILDREN_ADULT_DATA_MODIFY', { child: adult });
