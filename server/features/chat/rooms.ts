import { minute } from '../../../src/core/spans';
import { ChatType, channelRules, ShareType } from '../../../src/features/chat/rules';
import type { ChatContent } from '../../../src/net/protocol/messages';
import { feature } from '../../feature';
import type { Person } from '../../people';
import type { Player } from '../../player';
import { codes, refuse } from '../../refusal';
import type { World } from '../../world';
import { allianceOf, rankIn } from '../alliances/alliance';
import { parseContent } from './content';

declare module '../../world' {
  interface Shared {
    /** The latest messages by room. */
    rooms: Map<string, ChatContent[]>;
  }
  interface Deeds {
    words: number;
    /** Heroes, beauties and children shown in the chat. */
    cards: number;
  }
  interface Moments {
    muteEnds: { rid: number; until: number };
    /** A player has written, in a channel or privately. */
    heard: { rid: number; channel: ChatType; type: ShareType; text: string; to?: number };
  }
}

declare module '../../player' {
  interface PlayerState {
    chat: {
      /** 1 for channels that are on, otherwise 0. */
      switches: { private_chat_switch: number; chat_switch: number; global_chat_switch: number };
      /** End of the last ban, -1 if it is permanent; 0 once the client knows that there is none. */
      mutedUntil: number;
    };
    /** Time of the last change of alliance; 0 if there was none. */
    allianceHeardSince: number;
  }
}

/** Functions of the bots, which replace these defaults. */
export const bots = {
  /** Returns earlier messages for a room that is still empty. */
  earlierMessages: (_world: World, _listener: Person, _channel: ChatType): ChatContent[] => [],
  startTalking: (_world: World): void => {},
};

const maxMessages = 300;
const maxPageLength = 50;
/** Sender id of announcements to an alliance. */
const announcer = -1;

/** Returns the room of a person's channel; 0 if there is none. */
export function roomOf({ serverId, allianceId }: Person, channel: number): number {
  if (channel === ChatType.Nomal) return serverId;
  return channel === ChatType.Family ? allianceId : 1;
}

export function messagesIn({ shared }: World, channel: number, room: number): ChatContent[] {
  const key = `${channel}/${room}`;
  const words = shared.rooms.get(key) ?? [];
  shared.rooms.set(key, words);
  return words;
}

/** Messages of players reach everyone, those of bots only players who speak the same language. */
function reaches({ people, players }: World, { role_id }: ChatContent, { language }: Person): boolean {
  const speaker = players.has(role_id) ? undefined : people.get(role_id);
  return !speaker || !language || speaker.language === language;
}

/** Stores a message and sends it to everyone in the room, including the sender. */
function broadcast(world: World, channel_id: number, room_id: number, word: ChatContent): void {
  const words = messagesIn(world, channel_id, room_id);
  // Times are unique, so that pages neither overlap nor leave messages out.
  word.time = Math.max(word.time, (words.at(-1)?.time ?? 0) + 1);
  words.push(word);
  if (words.length > maxMessages) words.shift();
  for (const player of world.online) {
    if (roomOf(player.person, channel_id) !== room_id || !reaches(world, word, player.person)) continue;
    player.push('S2C_CHAT_CONTENT_RET', { channel_id, room_id, arr_content: [word] });
  }
}

export function messageOf(world: World, who: Person, content: string, time = world.now): ChatContent {
  const alliance = allianceOf(who, world);
  return {
    server_id: who.serverId,
    role_id: who.rid,
    name: who.name,
    content,
    time,
    vip: who.vip,
    title_id: who.titleId,
    extra: alliance ? [rankIn(alliance, who.rid)] : [],
    lv: who.lv,
    member_id: who.memberId,
  };
}

export function say(world: World, who: Person, channel: number, content: string): void {
  const room = roomOf(who, channel);
  if (room > 0) broadcast(world, channel, room, messageOf(world, who, content));
}

const announcement = (content: string, time: number): ChatContent => {
  const nobody = { name: '', vip: 0, title_id: 0, extra: [], lv: 0, member_id: 0, server_id: 0 };
  return { ...nobody, role_id: announcer, content, time };
};

/** Sends an announcement to an alliance's channel. */
export function announce(world: World, allianceId: number, content: string): void {
  broadcast(world, ChatType.Family, allianceId, announcement(content, world.now));
}

/** Called when a person has joined or left an alliance. */
export function moveRooms(who: Person, world: World): void {
  const player = world.players.get(who.rid);
  if (!player) return;
  player.state.allianceHeardSince = world.now;
  sendRooms(player);
}

function sendRooms({ person, push }: Player): void {
  const rooms = [ChatType.Nomal, ChatType.Family, ChatType.World].map((type) => [type, roomOf(person, type)]);
  push('S2C_SYNC_GLOBAL_CHAT_ROOM', { data: { map_global_room_id: Object.fromEntries(rooms) } });
}

const isMuted = ({ state: { chat }, world }: Player): boolean =>
  chat.mutedUntil === -1 || chat.mutedUntil > world.now;

function reportMute(player: Player): void {
  const forbid = isMuted(player);
  player.push('S2C_FORBID_CHAT', { forbid, expire_time: forbid ? player.state.chat.mutedUntil : 0 });
}

function mute(player: Player, minutes: number): void {
  const { world, rid, state } = player;
  const until = minutes < 0 ? -1 : world.now + minutes * minute;
  state.chat.mutedUntil = until;
  if (minutes > 0) world.plan(until, 'muteEnds', { rid, until });
  reportMute(player);
}

/** Messages per minute. Only scripts send more. */
const maxPerMinute = 300;
const rates = new WeakMap<Player, { since: number; words: number }>();

function limitRate(player: Player): void {
  const { now } = player.world;
  const known = rates.get(player);
  const current = known && Math.abs(now - known.since) < minute ? known : { since: now, words: 0 };
  if (current.words === maxPerMinute) refuse(codes.wrongAmount);
  rates.set(player, { ...current, words: current.words + 1 });
}

/** Whether a person's level and VIP level suffice for messages in a channel. */
export function canSpeak({ lv, vip }: Person, channel: ChatType): boolean {
  const rules = channelRules(channel);
  return lv >= rules.level && vip >= rules.vip;
}

/** Repeats the checks of the client, and returns the parsed message. */
export function checkSpeech(player: Player, channel: ChatType, content: string) {
  const { person, state } = player;
  const { level, vip, maxLength } = channelRules(channel);
  const { chat_switch, private_chat_switch } = state.chat.switches;
  const isOff =
    (channel === ChatType.Nomal && !chat_switch) || (channel === ChatType.Private && !private_chat_switch);
  if (isOff || isMuted(player) || person.lv < level) refuse(codes.wrongAmount);
  const speech = parseContent(content, person, maxLength);
  // Marriage offers require no VIP level.
  if (person.vip < vip && speech.type !== ShareType.Marriage) refuse(codes.wrongAmount);
  limitRate(player);
  return speech;
}

/** Returns earlier messages for a room that is still empty. */
function earlierMessages(world: World, person: Person, channel: ChatType): ChatContent[] {
  if (channel !== ChatType.Family) return bots.earlierMessages(world, person, channel);
  const { notice = '', foundedAt = 0 } = allianceOf(person, world) ?? {};
  return notice ? [announcement(notice, foundedAt)] : [];
}

const isPublic = (channel: number): channel is 0 | 1 | 2 => [0, 1, 2].includes(channel);
const bit = (value = 0): number => (value === 0 ? 0 : 1);

export default feature({
  shared: () => ({ rooms: new Map() }),
  newState: () => ({
    allianceHeardSince: 0,
    chat: {
      switches: { private_chat_switch: 1, chat_switch: 1, global_chat_switch: 1 },
      mutedUntil: 0,
    },
  }),
  moments: {
    muteEnds({ rid, until }, { players }) {
      const player = players.get(rid);
      if (player?.state.chat.mutedUntil === until) reportMute(player);
    },
  },
  commands: {
    mute: {
      help: 'mute N               mute all players for N minutes; 0 ends it, -1 is forever',
      run: mute,
    },
  },
  handlers: {
    C2S_CHAT_CONTENT_REQ(player, { channel_id, room_id, time, count }) {
      const { world, person, record, state } = player;
      if (!isPublic(channel_id)) refuse(codes.wrongAmount);
      const room = roomOf(person, channel_id);
      if (room_id !== room) sendRooms(player);
      if (room === 0) refuse(codes.wrongAmount);
      const words = messagesIn(world, channel_id, room);
      if (!words.some((word) => reaches(world, word, person))) {
        words.push(...earlierMessages(world, person, channel_id));
        words.sort((a, b) => a.time - b.time);
      }
      bots.startTalking(world);
      // Messages since the login have been pushed already.
      const isNewThere = channel_id === ChatType.Family && state.allianceHeardSince > record.seenAt;
      const heardSince = isNewThere ? state.allianceHeardSince : record.seenAt;
      const older = words.filter(
        (word) => word.time < time && word.time <= heardSince && reaches(world, word, person),
      );
      const page = Math.min(Math.max(count, 1), maxPageLength);
      return { channel_id, room_id: room, arr_content: older.slice(-page) };
    },

    C2S_CHAT_TALK_REQ(player, { channel_id, content }) {
      const { world, person } = player;
      if (!isPublic(channel_id) || roomOf(person, channel_id) === 0) refuse(codes.wrongAmount);
      const speech = checkSpeech(player, channel_id, content);
      const { price } = channelRules(channel_id);
      if (price.id) player.pay(price);
      const { type, text } = speech;
      say(world, person, channel_id, speech.content);
      world.did(player, type === ShareType.Common ? 'words' : 'cards');
      world.plan(world.now, 'heard', { rid: player.rid, channel: channel_id, type, text });
      return {};
    },

    C2S_GET_SETTINGS(player) {
      const { chat } = player.state;
      // The client may have been offline when this changed.
      if (chat.mutedUntil !== 0) reportMute(player);
      if (!isMuted(player)) chat.mutedUntil = 0;
      return { chat_settings: chat.switches };
    },
    C2S_SET_SETTINGS({ state }, { chat_settings }) {
      state.chat.switches = {
        private_chat_switch: bit(chat_settings?.private_chat_switch),
        chat_switch: bit(chat_settings?.chat_switch),
        global_chat_switch: bit(chat_settings?.global_chat_switch),
      };
      return { chat_settings: state.chat.switches };
    },
  },
});
