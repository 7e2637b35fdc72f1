/*
 * Tests public and private chat, with players whose outgoing messages are recorded and a clock
 * that the tests move by hand. The world gets its time and its timers from the variables time and
 * timers, which pass advances together, so minutes of bot talk run at once. Requests go through
 * ask and talk, and messagesTo reads what the server pushed to a player.
 */
import { beforeEach, expect, it, test, vi } from 'vitest';
import { ChatType, channelRules, ShareType, writeText } from '../../../src/features/chat/rules';
import type {
  ChatContent,
  Messages,
  Replies,
  RequestName,
  Sendable,
} from '../../../src/net/protocol/messages';
import type { GameServer } from '../../game';
import { openWorld } from '../../play';
import type { Player } from '../../player';
import { Refusal } from '../../refusal';
import { linesAbout } from './lines';
import { messagesIn, say } from './rooms';

let game: GameServer;
let time: number;
let timers: { at: number; run: () => void }[];

const { Nomal, World } = ChatType;

/**
 * Creates an online player who meets the level and VIP rules of the normal channel, so that a test
 * can break one condition at a time.
 */
function join(uid: number): Player {
  const player = game.world.newPlayer(uid, 1);
  Object.assign(player.person, { name: `Player ${uid}`, memberId: 1001, language: 'en', vip: 10, lv: 5 });
  // Makes this very person the one found by id, so later changes to the language or level also
  // apply to lookups in the world.
  game.world.people.set(player.rid, player.person);
  player.sendToClient = vi.fn();
  return player;
}

beforeEach(() => {
  time = Date.UTC(2026, 4, 12, 4);
  timers = [];
  const after = (seconds: number, run: () => void) => {
    // The due time is fixed when the timer is created. The function returned below cancels it by
    // removing this same object.
    const timer = { at: time + seconds * 1000, run };
    timers.push(timer);
    return () => {
      timers = timers.filter((other) => other !== timer);
    };
  };
  game = openWorld({ now: () => time, after }).game;
});

/** Advances the time, and runs each timer when it is due. */
function pass(seconds: number): void {
  const end = time + seconds * 1000;
  for (;;) {
    // Sorts again in each round, because a timer that runs can add or cancel others. With timers
    // due in 10 and 30 seconds, pass(20) runs the first at 10, keeps the second, and ends at 20.
    const [next] = timers.toSorted((a, b) => a.at - b.at);
    if (!next || next.at > end) break;
    // Removed before it runs; otherwise the loop would pick the same timer forever.
    timers = timers.filter((timer) => timer !== next);
    // Some tests move the time directly, so a timer can be overdue. The clock must not go back to
    // its due time.
    time = Math.max(time, next.at);
    next.run();
  }
  time = end;
  game.world.catchUp();
}

const ask = <N extends RequestName & keyof Replies>(player: Player, name: N, values: Sendable<N>) =>
  game.handle(player, name, values) as Messages[Replies[N]];
const talk = (player: Player, content: string, channel_id: number = Nomal) =>
  ask(player, 'C2S_CHAT_TALK_REQ', { channel_id, room_id: 1, content });
const messagesTo = (player: Player, name: string) =>
  vi
    .mocked(player.sendToClient!)
    .mock.calls.flatMap(([each, values]) => (each === name ? [values as object] : []));

test.each<[string, string, number, (player: Player) => void]>([
  ['an empty message', writeText('  '), Nomal, () => {}],
  ['invisible characters', writeText('\u200b'), Nomal, () => {}],
  ['an invalid card', JSON.stringify({ type: ShareType.Hero, name: 'W'.repeat(2000) }), Nomal, () => {}],
  ['a message that is too long', writeText('a'.repeat(101)), Nomal, () => {}],
  ['an unknown channel', writeText('Hi'), 9, () => {}],
  ["the alliance's channel without an alliance", writeText('Hi'), ChatType.Family, () => {}],
  ['a message to all servers without the item that it costs', writeText('Hi'), World, () => {}],
  ["another player's child", JSON.stringify({ type: ShareType.Marriage, rid: 7 }), Nomal, () => {}],
  [
    'a child under another name',
    JSON.stringify({ type: ShareType.Marriage, rid: 1001, child_id: 1, name: 'Buy gems' }),
    Nomal,
    ({ person }) => person.adults.push({ child_id: 1, name: 'Wen' } as never),
  ],
  ['a low VIP level', writeText('Hi'), Nomal, ({ person }) => Object.assign(person, { vip: 3 })],
  [
    'a disabled channel',
    writeText('Hi'),
    Nomal,
    (player) => void ask(player, 'C2S_SET_SETTINGS', { chat_settings: { private_chat_switch: 1 } as never }),
  ],
  ['a muted player', writeText('Hi'), Nomal, ({ state }) => Object.assign(state.chat, { mutedUntil: -1 })],
])('refuses %s', (_, content, channel, prepare) => {
  const player = join(1);
  prepare(player);
  // Forgets whatever join and prepare caused to be sent, so the last check sees only effects of
  // the refused message.
  vi.mocked(player.sendToClient!).mockClear();
  expect(() => talk(player, content, channel)).toThrow(Refusal);
  expect(messagesTo(player, 'S2C_CHAT_CONTENT_RET')).toEqual([]);
});

it.each([
  ['a hundred lines', writeText(`Hi${'\n'.repeat(90)}x`), writeText('Hi x')],
  [
    'a text with extra fields',
    JSON.stringify({ type: ShareType.Common, content: 'Hi', more: 'x'.repeat(9000) }),
    writeText('Hi'),
  ],
  [
    'a card with extra fields',
    '{"type":1,"id":900001,"books":{"_keys":[1],"x":[2]}}',
    '{"type":1,"id":900001,"books":{"_keys":[1]}}',
  ],
])('forwards only the visible part of %s', (_, content, received) => {
  talk(join(1), content);
  // Compares the stored text itself, so a leftover field would show. In the last case, x is
  // removed from inside books while the array in _keys keeps its element.
  expect(messagesIn(game.world, Nomal, 1).at(-1)?.content).toBe(received);
});

it('limits the number of messages per minute', () => {
  const player = join(1);
  const talkAgain = () => talk(player, writeText('Hi'));
  // The clock stands still here, so all 300 messages fall into the same minute and the next one is
  // too many.
  for (let n = 0; n < 300; n++) talkAgain();
  expect(talkAgain).toThrow(Refusal);
  time += 60_000;
  expect(talkAgain).not.toThrow();
});

it('returns older messages page by page, without duplicates or gaps', () => {
  const player = join(1);
  for (let n = 0; n < 25; n++) say(game.world, player.person, Nomal, writeText(`word ${n}`));
  player.record.seenAt = time + 1000;
  const pages: ChatContent[][] = [];
  // Starts later than all messages, then moves back to the first and oldest message of each page.
  // An empty page ends the loop.
  let before = time + 60_000;
  for (;;) {
    const request = { channel_id: Nomal, room_id: 1, time: before, count: 10 };
    const { arr_content: page } = ask(player, 'C2S_CHAT_CONTENT_REQ', request);
    if (page.length === 0) break;
    // Each page is older than those before it, so it goes to the front; the pages then read in the
    // order of writing.
    pages.unshift(page);
    before = page[0]!.time;
  }
  expect(pages.flat().map(({ content }) => JSON.parse(content).content)).toEqual(
    Array.from({ length: 25 }, (_, n) => `word ${n}`),
  );
});

it('sends a new contact before the first private message, and keeps messages for offline players', () => {
  const [one, other] = [join(1), join(2)];
  ask(one, 'C2S_PRIVATE_CHAT_SEND', { rid: other.rid, content: 'Are you there?' });
  const names = vi.mocked(other.sendToClient!).mock.calls.map(([name]) => name);
  const meeting = names.indexOf('S2C_PRIVATE_CHAT_NEW_CONTACT_NOTIFY');
  // indexOf returns -1 for a missing message, which would also pass the comparison below. This
  // line rules that out.
  expect(meeting).toBeGreaterThanOrEqual(0);
  expect(names.indexOf('S2C_PRIVATE_CHAT_NEW_MESSAGE_NOTIFY')).toBeGreaterThan(meeting);
  // Without this function the player counts as offline, so the following messages can only be read
  // later, from the contact list and the history.
  other.sendToClient = undefined;
  for (let n = 0; n < 14; n++) ask(one, 'C2S_PRIVATE_CHAT_SEND', { rid: other.rid, content: `word ${n}` });
  expect(ask(other, 'C2S_PRIVATE_CHAT_GET_CONTACT_LIST', {}).contact_list).toMatchObject([
    { role_id: one.rid, new_message: true },
  ]);
  // A begin_id of 0 asks for the newest messages; the id of a message already received asks for
  // those before them.
  const read = (begin_id: number, count: number) =>
    ask(other, 'C2S_PRIVATE_CHAT_GET_HISTORY', { contact_rid: one.rid, begin_id, count }).content;
  const newest = read(0, 10);
  const older = read(newest.at(-1)!.id, 10);
  // There are 15 messages in total: the first question and 14 numbered words. Two requests of up
  // to ten must return them all, once each and in order.
  expect([...older, ...newest].map(({ content }) => content)).toEqual([
    'Are you there?',
    ...Array.from({ length: 14 }, (_, n) => `word ${n}`),
  ]);
  read(0, 0);
  // Reading the history has removed the mark for new messages that the list showed above.
  expect(ask(other, 'C2S_PRIVATE_CHAT_GET_CONTACT_LIST', {}).contact_list[0]!.new_message).toBe(false);
  // Some bots do not accept private messages from the player: those whose rid leaves 13 when
  // divided by 25, as 100013 would.
  const shy = [...game.world.people.values()].find(({ rid }) => rid > 100_000 && rid % 25 === 13)!;
  expect(() => ask(one, 'C2S_PRIVATE_CHAT_SEND', { rid: shy.rid, content: 'Hello' })).toThrow(Refusal);
});

it('lets bots talk for ten minutes without repeating a line, and answer in the language of the question', () => {
  const player = join(1);
  game.world.startBots();
  ask(player, 'C2S_CHAT_CONTENT_REQ', { channel_id: Nomal, room_id: 1, time, count: 10 });
  pass(300);
  // From here on, only the second half of the ten minutes is recorded: the 60 seconds after the
  // question and the 240 that follow.
  vi.mocked(player.sendToClient!).mockClear();
  talk(player, writeText('Good evening! How do I get more silver?'));
  pass(60);
  const received = () =>
    messagesTo(player, 'S2C_CHAT_CONTENT_RET').flatMap(
      (each) => (each as Messages['S2C_CHAT_CONTENT_RET']).arr_content,
    );
  // The question itself contains the word silver and comes back to its sender, so it would pass
  // the check below if it were not left out.
  const answers = received().filter(({ role_id }) => role_id !== player.rid);
  expect(answers.some(({ content }) => /silver|levy|wisdom|treasury/i.test(content))).toBe(true);
  pass(240);
  const lines = received().map(({ content }) => content);
  expect(lines.length).toBeGreaterThan(8);
  expect(new Set(lines).size).toBe(lines.length);
});

it('requires the same level and VIP level of bots as of players', () => {
  const player = join(1);
  game.world.startBots();
  ask(player, 'C2S_CHAT_CONTENT_REQ', { channel_id: Nomal, room_id: 1, time, count: 10 });
  pass(600);
  const { level, vip } = channelRules(Nomal);
  const words = messagesIn(game.world, Nomal, 1);
  // Without enough messages, the search for unqualified speakers would succeed on an empty list.
  expect(words.length).toBeGreaterThan(8);
  expect(words.filter((word) => word.lv < level || word.vip < vip)).toEqual([]);
});

it('shows every player only bots who speak the same language', () => {
  const players = (['cn', 'en', 'ar'] as const).map((language, index) => {
    const player = join(index + 1);
    player.person.language = language;
    player.record.seenAt = time;
    return player;
  });
  game.world.startBots();
  const before = players.map(
    (player) =>
      ask(player, 'C2S_CHAT_CONTENT_REQ', { channel_id: Nomal, room_id: 1, time, count: 10 }).arr_content,
  );
  pass(600);
  for (const [index, player] of players.entries()) {
    const received = messagesTo(player, 'S2C_CHAT_CONTENT_RET').flatMap(
      (each) => (each as Messages['S2C_CHAT_CONTENT_RET']).arr_content,
    );
    // Checks both ways in which messages arrive: the history returned on request, and the lines
    // pushed during the ten minutes.
    for (const words of [before[index]!, received]) {
      // A sender missing from the world gives undefined, which makes the comparison fail as well.
      const languages = words.map(({ role_id }) => game.world.people.get(role_id)?.language);
      expect(new Set(languages)).toEqual(new Set([player.person.language]));
      expect(words.length).toBeGreaterThan(8);
    }
  }
});

it('only uses names that have the same writing direction as the line', () => {
  const lines = (language: 'en' | 'ar', name: string) => linesAbout('answer_greeting', language, { name });
  expect(lines('en', 'Ann')).toContain('Hey Ann!');
  for (const [language, name] of [
    ['en', 'سلمى'],
    ['ar', 'Ann'],
  ] as const) {
    // Lines that contain the name are left out when the scripts differ, and enough others must
    // remain to choose from.
    expect(lines(language, name).length).toBeGreaterThan(5);
    expect(lines(language, name).join()).not.toContain(name);
  }
});
