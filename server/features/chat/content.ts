/*
 * Checks a chat message from a client and reduces it to what other clients may see. Ordinary text
 * becomes a single clean line within the given length; cards lose unknown fields and must stay
 * short. Invalid messages are refused, not shortened.
 */
import { sanitizeLine } from '../../../src/core/texts';
import { plainLine, ShareType, writeText } from '../../../src/features/chat/rules';
import type { Person } from '../../people';
import { codes, refuse } from '../../refusal';
import type { Adult } from '../family/adults';

/** Fields of cards. Others can only come from modified clients, and are removed. */
const cardFields = new Set([
  ...['type', 'id', 'lv', 'attribute', 'peerage', 'force', 'brains', 'politics', 'charm', 'intelligence'],
  ...['books', '_keys', '_values', 'intimacy', 'shout', 'child', 'parent', 'childIsAdult', 'max_lev'],
  ...['isBaby', 'figure_id', 'sex', 'name', 'child_id', 'beauty_id', 'birthday', 'identity'],
  ...['base_attribute', 'partner', 'marriage_time', 'read', '_status', 'propose_data', 'rid'],
]);
/**
 * JSON.stringify passes array positions as names, and an empty name for the whole value, so both
 * must match or the card would vanish.
 */
const isIndex = (name: string): boolean => /^\d*$/.test(name);
const maxCardLength = 1000;

interface Speech {
  type: ShareType;
  text: string;
  /** As sent to other clients. */
  content: string;
}

/** Parses a message and removes hidden parts. Refuses invalid ones. */
export function parseContent(content: string, { rid, adults }: Person, maxLength: number): Speech {
  let card: Record<string, unknown> = {};
  try {
    // Text that is not JSON leaves the card empty and is treated as a plain message. Object turns
    // null into an empty object, so reading the type below cannot fail.
    card = Object(JSON.parse(content));
  } catch {}
  const type = Object.values(ShareType).find((each) => each === card.type) ?? ShareType.Common;
  if (type === ShareType.Common) {
    const isCard = typeof card.content === 'string';
    const text = plainLine(isCard ? String(card.content) : content);
    if (sanitizeLine(text).trim() === '' || text.length > maxLength) refuse(codes.wrongAmount);
    return { type, text, content: isCard ? writeText(text) : text };
  }
  // Players can only offer their own children.
  const isOwn = ({ child_id, name }: Adult) => child_id === card.child_id && name === card.name;
  if (type === ShareType.Marriage && !(card.rid === rid && adults.some(isOwn))) refuse(codes.wrongAmount);
  // Applies at every depth, so unknown fields inside books disappear too. The length is measured
  // after that.
  const text = JSON.stringify(card, (name, value) =>
    isIndex(name) || cardFields.has(name) ? value : undefined,
  );
  return text.length > maxCardLength ? refuse(codes.wrongAmount) : { type, text, content: text };
}
