/*
 * Plays through the academy against a simulated server: duels for seats, losing a seat, creating
 * and closing rooms, shields and reading books. Each test enters a new world, acts through taps,
 * proxy requests or direct changes to the server's state, and then steps time so that answers and
 * screens can follow. Checks compare the open screens, the client's record and the server's own
 * data.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { gatherCourt } from '../../../test/court';
import { TestWorld } from '../../../test/world';
import { clock } from '../../core/clock';
import { language } from '../../core/language';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import type { Node } from '../../engine/node';
import type { UIID } from '../../ui/registry';
import { screens } from '../../ui/screens';
import { academySettings, readings } from './tables';

/**
 * Set by enter, which each test must call first; the helpers below and the cleanup all use it.
 */
let world: TestWorld;
afterEach(() => world.end());

const [tea, shield] = [106161, 106090];

/**
 * The player's level of 9 matters: the duels below use rivals of level 8 and 12 to get one win and
 * one defeat. The two items pay for a room and for protection.
 */
async function enter(): Promise<void> {
  world = await TestWorld.enter({
    player: (player) => {
      gatherCourt(player);
      Object.assign(player.person, { memberId: 1001, name: 'Wen Zhaoyi', lv: 9 });
      player.give({ id: tea, amount: 2 }, { id: shield, amount: 9 });
    },
  });
}

const ui = (id: UIID) => (screens.get(id) as unknown as { ui: Record<string, Node> }).ui;
/**
 * Lists open academy screens in the order of screens.opened, so the tests can read the latest one
 * from the end.
 */
const academy = () => screens.opened.filter((id) => id.startsWith('UI_ImperialAcademy'));
const shared = () => world.server.world.shared.studyRooms;

async function open(): Promise<void> {
  ports.open('UI_ImperialAcademy');
  await world.step(1);
}

/** Opens the newest room of another host, with one guest of this rank. */
async function visit(lv: number): Promise<number> {
  await open();
  // Sorting by begin in descending order puts the room that started last in front.
  const room = [...shared().values()].sort((a, b) => b.begin - a.begin)[0]!;
  const { people, now } = world.server.world;
  // The guest must be free and must not be the player, or the same person would end up in two
  // places.
  const guest = [...people.values()].find(({ scholar, rid }) => !scholar.room && rid !== world.player.rid)!;
  Object.assign(guest, { lv });
  Object.assign(guest.scholar, { room: room.id, since: now });
  // Keeps the host in seat 0, puts the guest in seat 1 and empties the other two, so seat 3 is
  // free for the tests that join. The guest's own record was set to the same room just before, as
  // both sides have to agree.
  room.seats = [room.seats[0]!, guest.rid, 0, 0];
  ports.open('UI_ImperialAcademyRoom', { id: room.id });
  await world.step(1);
  return room.id;
}

/**
 * Jumps over the given time at once, then steps two more seconds so that timers and messages can
 * run. The total is therefore slightly longer than the argument.
 */
const pass = async (seconds: number) => {
  world.jump(seconds);
  await world.step(2);
};

it.each([
  { lv: 8, news: 'UI_ImperialAcademyBattleWin', seat: true },
  { lv: 12, news: 'UI_ImperialAcademyBattleLose', seat: false },
])('challenges a reader of rank $lv', async ({ lv, news, seat }) => {
  await enter();
  const toast = vi.spyOn(ports, 'toast');
  const id = await visit(lv);
  await world.tap(ui('UI_ImperialAcademyRoom').item_right!);
  await world.step(10);
  expect(academy().slice(-2)).toEqual(['UI_ImperialAcademyRoom', news]);
  // A win puts the player in the room, a defeat leaves team_id at 0. Neither may raise a toast,
  // since the news screen already tells the result.
  expect([GameData.ImperialAcademyProxy.record!.team_id, toast.mock.calls]).toEqual([seat ? id : 0, []]);
});

it.each(['in the room', 'elsewhere', 'gone'])(
  'reports the loss of a seat once to a player who is %s',
  async (where) => {
    await enter();
    const id = await visit(8);
    void GameData.ImperialAcademyProxy.requestJoinTeam(id, 3);
    await world.step(0.5);
    // Closes the screen only after the join request has had time to be answered, so the player
    // holds the seat while being elsewhere.
    if (where !== 'in the room') screens.close('UI_ImperialAcademyRoom');
    await world.step(0.5);
    const { server } = world;
    const rival = server.world.newPlayer(2, 1);
    Object.assign(rival.person, { lv: 18, name: 'Ann Rival' });
    await pass(600);
    // The rival acts on the server directly and takes the player's seat 3; the client learns of it
    // only through what the server sends or what it loads later.
    server.handle(rival, 'C2S_HANLIN_SIT_REQ', { team_id: id, idx: 3 });
    // A reload stands for a player who was not there when the seat was lost, so the report has to
    // come from stored state.
    if (where === 'gone') await world.reload();
    if (where !== 'in the room') await open();
    await world.step(1);
    // Exactly one text is expected, which also catches a report shown both by a message and by
    // opening the academy.
    expect(world.texts.filter((text) => text.includes('Ann Rival has taken your seat'))).toHaveLength(1);
    await world.tap(ui('UI_Alert').btn_confirm!);
    await world.step(1);
    expect(academy()).toEqual(['UI_ImperialAcademy']);
    expect(world.texts.some((text) => text.startsWith('You may sit again'))).toBe(true);
    // Opening the academy again must not repeat a report that has been confirmed.
    screens.close('UI_ImperialAcademy');
    await open();
    expect(screens.isOpen('UI_Alert')).toBe(false);
  },
);

it("opens the player's room, and leaves it when it closes", async () => {
  await enter();
  await open();
  await world.tap(ui('UI_ImperialAcademy').btn_create!);
  await world.step(0.6);
  await world.tap(ui('UI_ImperialAcademyCreate').btn_confirm!);
  await world.step(1);
  // One of the two tea items is left, so creating the room has cost one.
  expect([academy(), world.player.count(tea)]).toEqual([['UI_ImperialAcademyRoom'], 1]);
  screens.close('UI_ImperialAcademyRoom');
  await open();
  // While the player sits in a room, opening the academy leads straight to that room.
  expect(academy()).toEqual(['UI_ImperialAcademyRoom']);
  await pass(3 * 3600);
  expect(academy()).toEqual(['UI_ImperialAcademyRoom', 'UI_ImperialAcademyEnd']);
  await world.tap(screens.get('UI_ImperialAcademyEnd')!);
  await world.step(1);
  expect([academy(), GameData.ImperialAcademyProxy.record!.exp]).toEqual([['UI_ImperialAcademy'], 1728]);
});

// Each case pairs the words for the test's name with what happens in the room before it closes.
it.each<[string, (room: number) => void]>([
  ['the connection was lost', () => world.server.drop()],
  [
    'an update arrived',
    (room) => {
      // Fetches the room's details from the server and pushes them to the client as an unrequested
      // update, without changing the room itself.
      const news = world.server.handle(world.player, 'C2S_HANLIN_TEAM_DETAILS_REQ', { team_id: room });
      world.player.push('S2C_HANLIN_TEAM_DETAILS_RET', news);
    },
  ],
])('leaves a room that closed while %s', async (_, happen) => {
  await enter();
  await open();
  void GameData.ImperialAcademyProxy.requestCreateTeam();
  await world.step(0.5);
  const { room } = world.player.person.scholar;
  ports.open('UI_ImperialAcademyRoom', { id: room });
  await world.step(1);
  happen(room);
  await pass(3 * 3600);
  await world.step(18);
  // Checks both sides: the client shows the end, and the server no longer has the player in a
  // room.
  expect([academy().at(-1), world.player.person.scholar.room]).toEqual(['UI_ImperialAcademyEnd', 0]);
});

it('leaves a room that closes while the clock of the device is fast', async () => {
  await enter();
  const { ImperialAcademyProxy } = GameData;
  void ImperialAcademyProxy.requestCreateTeam();
  await world.step(0.5);
  ports.open('UI_ImperialAcademyRoom', { id: ImperialAcademyProxy.record!.team_id });
  // Stops a few seconds before closing time: the jump leaves about 6 seconds, of which pass uses
  // 2.
  await pass(academySettings().duration / 1000 - 6);
  // Puts the client's clock 1.4 seconds ahead of the server, so the client reaches the closing
  // time while the server still has the room open. The 7 seconds that follow take both past it.
  clock.set(world.server.world.now + 1400, 8);
  await world.step(7);
  expect(academy().at(-1)).toBe('UI_ImperialAcademyEnd');
});

it('offers as many shields as help, counted from the first minute', async () => {
  await enter();
  const { ImperialAcademyProxy } = GameData;
  const id = await visit(8);
  const { begin } = shared().get(id)!;
  const { now } = world.server.world;
  expect(ImperialAcademyProxy.getSelfShieldCanUseNum()).toBe(0);
  // Moves to 130 minutes after the room began, whatever its age was; begin - now is negative for a
  // room that is already open.
  await pass((begin - now) / 1000 + 130 * 60);
  void ImperialAcademyProxy.requestJoinTeam(id, 3);
  await world.step(0.5);
  // Joining late leaves one useful shield although the player owns nine: the number follows the
  // time left, not the stock.
  expect(ImperialAcademyProxy.getSelfShieldCanUseNum()).toBe(1);
  void ImperialAcademyProxy.requestProtect(1);
  await world.step(0.5);
  expect([ImperialAcademyProxy.getSelfShieldCanUseNum(), ImperialAcademyProxy.canProtect]).toEqual([
    0,
    false,
  ]);
});

it('raises a book for all heroes, and keeps it after a change of language', async () => {
  await enter();
  const [next] = readings.all;
  const { ImperialAcademyProxy, HeroProxy } = GameData;
  const { scholar } = world.player.person;
  const strength = () => HeroProxy.heroInfos.reduce((sum, hero) => sum + hero.attribute, 0);
  const before = strength();
  // Writes the experience on the server, lets the client load it, and only then asks for the
  // upgrade, so that the client decides with the new amount.
  const learn = async (exp: number) => {
    scholar.exp = exp;
    void ImperialAcademyProxy.requestSelfInfo();
    await world.step(0.2);
    void ImperialAcademyProxy.requestUpgrade();
    await world.step(0.2);
  };
  // An amount equal to the price is not enough; the level stays at 0.
  await learn(next!.national_academy_exp);
  expect([scholar.lv, ImperialAcademyProxy.canRead]).toEqual([0, false]);
  // One point more suffices, and that point is what remains after paying.
  await learn(next!.national_academy_exp + 1);
  language.choose('ar_SD');
  expect([scholar, ImperialAcademyProxy.record]).toMatchObject([
    { lv: 1, exp: 1 },
    { lv: 1, exp: 1 },
  ]);
  expect(strength()).toBeGreaterThan(before);
  expect(ImperialAcademyProxy.getSelfBookLv(next!.book_id)).toBe(1);
});
