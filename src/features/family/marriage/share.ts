/*
 * Turns a grown child into the text of a chat message, and such a text back into a person to
 * marry. Writing includes the child's whole record, whereas reading takes just the fields that a
 * partner needs and checks them before it builds one.
 */
import { GameData } from '../../../core/services';
import type { Attributes } from '../../../game/attributes';
import { identities } from '../tables';
import { type ChildAdultInfo, ChildAdultPartnerInfo } from './adults';

const maxNameLength = 60;

/** Type of marriage offers in chat messages. */
const marriage = 5;

const partnerForm = ({
  rid,
  child_id,
  parent_name,
  identity,
  name,
  sex,
  base_attribute,
}: ChildAdultPartnerInfo) => ({ rid, child_id, parent_name, identity, name, sex, base_attribute });

/**
 * Copies the four known attributes and drops other keys. It throws for undefined or null, which
 * `readShare` relies on.
 */
const attributesOf = ({ force, intelligence, politics, charm }: Attributes): Attributes => ({
  force,
  intelligence,
  politics,
  charm,
});

/** Returns a grown child as a chat message. All clients know this format. */
export const writeShare = (adult: ChildAdultInfo): string =>
  JSON.stringify({
    _proposalFromWorldLastRefreshTime: adult.proposalFromWorldLastRefreshTime,
    proposalFromWorlds: adult.proposalFromWorlds.map(partnerForm),
    child_id: adult.child_id,
    beauty_id: adult.beauty_id,
    birthday: adult.birthday,
    identity: adult.identity,
    name: adult.name,
    sex: adult.sex,
    base_attribute: attributesOf(adult.base_attribute),
    partner: adult.partner ? partnerForm(adult.partner) : {},
    marriage_time: adult.marriage_time,
    read: adult.read,
    _status: adult.storedStatus,
    propose_data: adult.propose_data ?? {},
    type: marriage,
    rid: GameData.UserProxy.userInfo.roleID,
  });

/**
 * Strings, fractions and NaN fail the first test, so the comparisons see only whole numbers. Both
 * limits are included.
 */
const isInt = (value: unknown, min: number, max = Number.MAX_SAFE_INTEGER): value is number =>
  Number.isSafeInteger(value) && (value as number) >= min && (value as number) <= max;

/** Parses a shared child. Returns undefined if it is invalid, or isn't the sender's own. */
export function readShare(
  content: string,
  sender: { rid: number; name: string },
): ChildAdultPartnerInfo | undefined {
  // Broken JSON, a content of null and missing attributes all throw here, and end in the same
  // undefined as a failed check.
  try {
    const { type, rid, child_id, identity, name, sex, base_attribute } = JSON.parse(content);
    const attr = attributesOf(base_attribute);
    // One failed condition rejects the whole message: a `sex` of 2 or a `child_id` of 0 is enough.
    // An attribute that is absent arrives as undefined and fails `isInt`.
    const isValid =
      type === marriage &&
      rid === sender.rid &&
      isInt(child_id, 1, 2 ** 31 - 1) &&
      isInt(identity, 1, identities.all.length) &&
      isInt(sex, 0, 1) &&
      typeof name === 'string' &&
      name.length <= maxNameLength &&
      Object.values(attr).every((value) => isInt(value, 0));
    if (!isValid) return undefined;
    // The parent's name is taken from the sender, not from the message, which may claim another
    // one.
    return new ChildAdultPartnerInfo({
      rid,
      child_id,
      parent_name: sender.name,
      standing: identity,
      name,
      sex,
      attr,
    });
  } catch {
    return undefined;
  }
}
