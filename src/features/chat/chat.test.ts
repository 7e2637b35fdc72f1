/*
 * Runs the chat client against a simulated server in a `TestWorld` and checks sending, muting,
 * history, blocking, private messages and the parsing of cards. Each test gets a new world and a
 * `friend` who speaks through the server's own functions. The tests move time on with
 * `world.step`, and nothing can be expected to have arrived before such a step. Faults are set
 * just before the request they are meant to hit.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { command } from '../../../server/console';
import { say } from '../../../server/features/chat/rooms';
import { whisper } from '../../../server/features/chat/whispers';
import type { Person } from '../../../server/people';
import { gatherCourt } from '../../../test/court';
import { TestWorld } from '../../../test/world';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { screens } from '../../ui/screens';
import { heroTemplates } from '../heroes/tables';
import { readContent, runsOf, writeHero } from './content';
import type { QVChat } from './QVChat';
import { ChatType, ShareType, writeText } from './rules';

let world: TestWorld;
let friend: Person;
const { Nomal, World, Private } = ChatType;

// VIP 10 is just enough for the normal channel, as the test of the hint shows, so the tests can
// write there without further preparation.
beforeEach(async () => {
  world = await TestWorld.enter({
    player(player) {
      gatherCourt(player);
      Object.assign(player.person, { name: 'Wen', memberId: 1001, vip: 10, lv: 8 });
    },
  });
  const { people } = world.server.world;
  // Takes the first person who fits. The `!` assumes that the world has one; otherwise the tests
  // would fail later, on an undefined friend.
  friend = [...people.values()].find(
    ({ rid, serverId, language }) => serverId === 1 && language === 'en' && rid > 100_000 && rid % 25 !== 13,
  )!;
});
afterEach(() => world.end());

/**
 * Looks the screen up on each call, so it has to be open already.
 */
const chat = () => (screens.get('UI_Chat') as unknown as QVChat).ui;
/**
 * Joins the runs of each message to plain text, so that tests can compare words without regard to
 * how a message is split.
 */
const said = (channel: ChatType) =>
  GameData.ChatProxy.getWords(channel).map(({ content }) =>
    runsOf(content)
      .map(({ text }) => text)
      .join(''),
  );

it('keeps the input until the server has accepted it, sends it once, and scrolls to it', async () => {
  // Thirty messages make the list long enough for scrolling to 0 to leave the end, so the later
  // check of the last row means something.
  for (let n = 0; n < 30; n++) say(world.server.world, friend, Nomal, writeText(`old ${n}`));
  ports.open('UI_Chat', { type: Nomal });
  await world.step(1);
  const { list_chatCommon: list } = chat();
  list.scrollToIndex(0);
  const input = chat().input_content;
  input.text = 'Good evening!';
  // The refusal hits the first tap alone: the text must still be in the input and must not be
  // among the messages. The next tap then goes through.
  world.server.faults.refuse('C2S_CHAT_TALK_REQ', 2009);
  await world.tap(chat().btn_sent);
  await world.step(0.5);
  expect([input.text, said(Nomal).includes('Good evening!')]).toEqual(['Good evening!', false]);
  // Two taps in a row stand for an impatient player. The filter below must find the words exactly
  // once.
  await world.tap(chat().btn_sent);
  await world.tap(chat().btn_sent);
  await world.step(0.5);
  expect([input.text, said(Nomal).filter((words) => words === 'Good evening!')]).toEqual([
    '',
    ['Good evening!'],
  ]);
  await world.step(0.5);
  expect(list.isWhollyVisible(list.count - 1)).toBe(true);

  // The world channel refuses this player for lack of something, so the input has to survive there
  // as well.
  GameData.ChatProxy.show(World);
  await world.step(0.5);
  input.text = 'Hello, everybody!';
  await world.tap(chat().btn_sent);
  await world.step(0.5);
  expect(input.text).toBe('Hello, everybody!');
  expect(world.texts.join()).toMatch(/Insufficient/);
});

it('shows the requirement of a channel before the player writes', async () => {
  // One level below the required 10, which is the nearest case that must show the hint.
  GameData.UserProxy.userInfo.vipLevel = 9;
  ports.open('UI_Chat', { type: Nomal });
  await world.step(1);
  expect(chat().lab_hint.text).toBe('Speaking here opens at VIP10.');
});

it('keeps a player muted after a reload, but not after the end while offline', async () => {
  const isMuted = () => GameData.ChatProxy.isChatProhibit;
  command(world.server, 'mute 10');
  await world.reload();
  expect(isMuted()).toBe(true);
  // The connection is cut before the clock jumps, so the mute runs out while the client is
  // offline. The five seconds afterwards leave it time to notice.
  world.server.drop();
  command(world.server, 'clock +1h');
  await world.step(5);
  expect(isMuted()).toBe(false);
});

it('loads older messages once, even if others write meanwhile and the player asks twice', async () => {
  const earth = world.server.world;
  for (let n = 0; n < 30; n++) say(earth, friend, Nomal, writeText(`old ${n}`));
  await world.reload();
  const before = said(Nomal);
  // The late answer opens a gap in which the second request and the friend's new message both fall
  // before the first page arrives.
  world.server.faults.late('C2S_CHAT_CONTENT_REQ', 0.5);
  const page = GameData.ChatProxy.requestHistory(Nomal);
  void GameData.ChatProxy.requestHistory(Nomal);
  say(earth, friend, Nomal, writeText('just now'));
  await world.step(1);
  expect(await page).toBe(true);
  const words = said(Nomal);
  // The 11 are ten older messages and `just now`. A page loaded twice would add more or leave
  // duplicates, which the comparison with the set would reveal.
  expect(words.length).toBe(before.length + 11);
  expect(new Set(words).size).toBe(words.length);
  expect(words.at(-1)).toBe('just now');
});

it('hides messages of a blocked player after the server has accepted it', async () => {
  say(world.server.world, friend, Nomal, writeText('It is me'));
  await world.step(0.2);
  // Tries to block the friend and returns whether the message is still shown afterwards.
  const block = async () => {
    void GameData.BlackProxy.addBlack({ rid: friend.rid, name: friend.name, server_id: 1 } as never);
    await world.step(0.5);
    return said(Nomal).includes('It is me');
  };
  world.server.faults.refuse('C2S_BLACKLIST_ADD_REQ', 2009);
  // Array elements are evaluated in order: the first attempt is refused and the message stays, the
  // second is accepted and the message goes.
  expect([await block(), await block()]).toEqual([true, false]);
});

it('marks private messages until they are read, and sends the reply to their sender', async () => {
  const { PrivateChatProxy, ReminderProxy } = GameData;
  whisper(world.server.world, friend, world.player.person, 'May I ask something?');
  await world.step(0.5);
  expect(ReminderProxy.getReminderCount('PrivateChat')).toBe(1);
  PrivateChatProxy.openPrivateChat(friend);
  await world.step(1);
  expect(ReminderProxy.getReminderCount('PrivateChat')).toBe(0);
  chat().input_content.text = 'Of course!';
  await world.tap(chat().btn_sent);
  // Leaves the friend time to answer. More than two messages means that something followed the
  // question and the player's reply, which must stand second.
  await world.step(15);
  const words = PrivateChatProxy.getMessages(friend.rid);
  expect(words.length).toBeGreaterThan(2);
  expect(words[1]!.rid).toBe(world.player.rid);
  expect(GameData.ChatProxy.shown).toBe(Private);
  // Another partner is shown at once, and messages of blocked players are hidden.
  PrivateChatProxy.openPrivateChat({ rid: friend.rid + 1, name: 'Quinn' });
  await world.step(0.1);
  expect(world.texts).toContain('Quinn');
  // A tap on the partner's name opens the contacts.
  const { btn_more, mask_more } = chat().node_private.ui;
  await world.tap(btn_more);
  expect(mask_more.active).toBe(true);
  void GameData.BlackProxy.addBlack({ rid: friend.rid, name: friend.name, server_id: 1 } as never);
  await world.step(0.5);
  // Of the whole conversation just the player's own reply is left, because the friend's messages
  // are filtered out by sender.
  expect(PrivateChatProxy.getMessages(friend.rid).map(({ rid }) => rid)).toEqual([world.player.rid]);
});

/**
 * A card that would be valid together with `values`. The cases spread both first and then override
 * one field, such as `id: 7`, so each fails for a single reason.
 */
const card = { type: ShareType.Hero, id: 900001, lv: 1, attribute: 4, peerage: 1 };
const values = { force: 1, brains: 1, politics: 1, charm: 1 };
it.each([
  ['lists of different lengths', { ...card, ...values, books: { _keys: [1], _values: [] } }],
  ['an unknown hero', { ...card, ...values, id: 7, books: { _keys: [], _values: [] } }],
  ['a fractional level', { ...card, ...values, lv: 1.5, books: { _keys: [], _values: [] } }],
  ["a proposal for another player's child", { type: ShareType.Marriage, rid: 5, child_id: 1 }],
  ['a hundred lines', { type: ShareType.Common, content: `x${'\n'.repeat(99)}y` }],
  ['a card that is too long', { type: ShareType.Hero, name: 'W'.repeat(7900) }],
  ['markup', { type: ShareType.Common, content: '<color=red>red</c>' }],
])('shows a message with %s as a plain line', (_, content) => {
  const read = readContent(JSON.stringify(content), { rid: 9, name: 'Li' });
  expect(read.type).toBe(ShareType.Common);
  // One run of 1 to 200 characters. The dot does not match a line break, so the text must also fit
  // on a single line.
  expect(runsOf(read)).toEqual([{ text: expect.stringMatching(/^.{1,200}$/) }]);
});

it('parses the cards that it writes', () => {
  // A round trip through writer and reader, which catches a change made to one of them alone.
  const hero = GameData.HeroProxy.heroInfos[0]!;
  const read = readContent(writeHero(hero), { rid: 9, name: 'Li' });
  expect(read).toMatchObject({ type: ShareType.Hero, id: hero.heroID, attribute: hero.attribute });
});

it('parses the card of every hero, however many books the hero has', () => {
  // Collects the heroes whose card is not read as a hero, so a failure names them. Renaming
  // `book_id` to `_keys` gives the field the name it has in the written card, and `_values` gets a
  // 1 for each key because lists of unequal length are refused.
  const unread = heroTemplates.all.filter(({ hero_id: id, book_id: _keys }) => {
    const content = JSON.stringify({ ...card, ...values, id, books: { _keys, _values: _keys.map(() => 1) } });
    return readContent(content, { rid: 9, name: 'Li' }).type !== ShareType.Hero;
  });
  expect(unread).toEqual([]);
});
