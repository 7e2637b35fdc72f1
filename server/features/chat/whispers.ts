/*
 * Keeps private conversations and each player's contacts. Both people of a conversation share one
 * list of messages, while a contact, with its unread mark and paging position, belongs to one
 * player. Messages of players and bots alike pass through whisper(), which stores them and
 * notifies a receiving player. A player's message is then also planned as a "heard" moment, so
 * that a bot can answer it.
 */
import { ChatType, notOpen } from '../../../src/features/chat/rules';
import type { PrivateChatContact, PrivateChatContent } from '../../../src/net/protocol/messages';
import { feature } from '../../feature';
import type { Person } from '../../people';
import type { Player } from '../../player';
import { codes, refuse } from '../../refusal';
import type { World } from '../../world';
import { checkSpeech } from './rooms';

declare module '../../world' {
  interface Shared {
    /** Private messages by the ids of both people. */
    whispers: Map<string, PrivateChatContent[]>;
    lastWhisper: number;
  }
  interface Deeds {
    whispers: number;
  }
}

declare module '../../player' {
  interface PlayerState {
    contacts: Map<number, Contact>;
  }
}

interface Contact {
  /** Time of the last message. */
  time: number;
  /**
   * Set for the receiver by whisper(), and cleared by a history request with a count of 0.
   */
  isNew: boolean;
  /** Id of the oldest message that the client has requested; 0 for none. */
  oldest: number;
}

const maxMessages = 300;
const maxPageLength = 50;

function wordsOf({ shared }: World, one: number, other: number): PrivateChatContent[] {
  // The smaller id comes first, so that both people find the same list: 7 and 3 share the key 3/7.
  const key = `${Math.min(one, other)}/${Math.max(one, other)}`;
  const words = shared.whispers.get(key) ?? [];
  shared.whispers.set(key, words);
  return words;
}

const toContactInfo = (who: Person, { time, isNew }: Contact): PrivateChatContact => ({
  server_id: who.serverId,
  role_id: who.rid,
  name: who.name,
  time,
  vip: who.vip,
  title_id: who.titleId,
  lv: who.lv,
  member_id: who.memberId,
  new_message: isNew,
});

/** Adds a contact, if it is new. The client must know it before the first message arrives. */
function addContact({ state, world, push }: Player, other: Person): Contact {
  const known = state.contacts.get(other.rid);
  if (known) return known;
  const contact = { time: world.now, isNew: false, oldest: 0 };
  state.contacts.set(other.rid, contact);
  push('S2C_PRIVATE_CHAT_NEW_CONTACT_NOTIFY', { contact: toContactInfo(other, contact) });
  return contact;
}

/** Sends a private message. */
export function whisper(world: World, from: Person, to: Person, content: string): PrivateChatContent {
  // Ids rise across all conversations, so within one they may have gaps but stay in order, which
  // the paging by id relies on.
  const id = ++world.shared.lastWhisper;
  const word = { id, rid: from.rid, content, time: world.now };
  const words = wordsOf(world, from.rid, to.rid);
  words.push(word);
  if (words.length > maxMessages) words.shift();
  const speaker = world.players.get(from.rid);
  if (speaker) addContact(speaker, to).time = world.now;
  const listener = world.players.get(to.rid);
  if (listener) {
    Object.assign(addContact(listener, from), { time: world.now, isNew: true });
    listener.push('S2C_PRIVATE_CHAT_NEW_MESSAGE_NOTIFY', { content: word });
  }
  return word;
}

/** Every 25th bot refuses private messages. */
const isShy = (rid: number): boolean => rid > 100_000 && rid % 25 === 13;

/** Whether a person accepts private messages. */
export const isOpenTo = (world: World, { rid }: Person): boolean =>
  world.players.get(rid)?.state.chat.switches.private_chat_switch !== 0 && !isShy(rid);

export default feature({
  shared: () => ({ whispers: new Map(), lastWhisper: 0 }),
  newState: () => ({ contacts: new Map() }),
  handlers: {
    C2S_PRIVATE_CHAT_GET_CONTACT_LIST({ state, world }) {
      const known = [...state.contacts].flatMap(([rid, contact]) => {
        const person = world.people.get(rid);
        // The next history request then starts from the newest message, whatever its begin_id.
        contact.oldest = 0;
        return person ? [toContactInfo(person, contact)] : [];
      });
      return { contact_list: known };
    },

    C2S_PRIVATE_CHAT_GET_HISTORY({ rid, state, world }, { contact_rid, begin_id, count }) {
      const contact = state.contacts.get(contact_rid);
      if (!contact || count <= 0) {
        // A request for no messages marks the contact as read; loading a page doesn't.
        if (contact) contact.isNew = false;
        return { contact_rid, begin_id, count: 0, content: [] };
      }
      // A begin_id other than 0 just means further back: the position itself comes from the stored
      // id. With ids 1 to 120 and a count of 80, capped at 50, the pages are 71 to 120, 21 to 70,
      // 1 to 20 and then nothing.
      const before = begin_id === 0 ? 0 : contact.oldest;
      const older = wordsOf(world, rid, contact_rid).filter(({ id }) => before === 0 || id < before);
      const content = older.slice(-Math.min(count, maxPageLength));
      // An empty page keeps the position, since 0 would start again at the newest message.
      contact.oldest = content[0]?.id ?? before;
      return { contact_rid, begin_id, count, content };
    },

    C2S_PRIVATE_CHAT_SEND(player, { rid, content }) {
      const { world, person } = player;
      // Comes first and counts the message towards the rate limit, even if the recipient then
      // turns out to be missing or closed to messages.
      const speech = checkSpeech(player, ChatType.Private, content);
      const other = world.people.get(rid);
      if (!other || rid === player.rid) refuse(codes.wrongAmount);
      if (!isOpenTo(world, other)) refuse(notOpen);
      const { type, text } = speech;
      const { id } = whisper(world, person, other, speech.content);
      world.did(player, 'whispers');
      world.plan(world.now, 'heard', { rid: player.rid, channel: ChatType.Private, type, text, to: rid });
      return { id, rid, content: speech.content };
    },
  },
});
