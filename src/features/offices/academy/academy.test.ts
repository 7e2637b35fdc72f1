/*
 * Runs the academy against a test server, from the buttons on screen to the state of the player.
 * enter() prepares the seats, open() shows the screen, and expectAgreement() compares the client's
 * copy with the server's. The cases cover which actions are offered, a full round of study with a
 * refused request, the purchase of seats, and requests that the server must reject.
 */
import { afterEach, expect, it, vi } from 'vitest';
import type { PlayerState } from '../../../../server/player';
import { gatherCourt } from '../../../../test/court';
import { TestWorld } from '../../../../test/world';
import { ports, type ScreenParams } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { itemInfo } from '../../../game/items';
import { screens } from '../../../ui/screens';
import type { QVAcademy } from './QVAcademy';
import type { QVAcademyQuickSelectHero } from './studyPickers';

let world: TestWorld;
// The spies have to be removed, or the fixed Math.random would carry over into the next test.
afterEach(() => {
  vi.restoreAllMocks();
  world.end();
});

const hour = 3_600_000;
/**
 * Heroes of the gathered court. In the refusal cases `second` sits on seat 2 and `third` is free.
 */
const [second, third] = [900002, 900003];

/**
 * A seat takes the hero with the same index, and a free seat leaves that hero out. So 'free',
 * 'reading' puts the second hero on the second seat.
 */
async function enter(seats: ('free' | 'reading' | 'done')[]): Promise<void> {
  world = await TestWorld.enter({
    player: (player) => {
      gatherCourt(player);
      const { state, world } = player;
      const students = [...state.heroes.keys()];
      state.study = seats.map((seat, at) => ({
        hero: seat === 'free' ? 0 : students[at]!,
        until: seat === 'free' ? 0 : seat === 'done' ? world.now : world.now + hour,
      }));
    },
  });
  // High enough that no miracle happens by chance. A test that wants one returns 0 for a single
  // call.
  vi.spyOn(Math, 'random').mockReturnValue(0.9);
}

const open = async () => {
  const view = (await screens.open('UI_Academy')) as QVAcademy;
  await world.step(0.5);
  return view;
};

/**
 * Compares seats and hero experience in order, so a value on the wrong seat or hero fails too.
 */
const expectAgreement = () => {
  const { study, heroes } = world.player.state;
  const { AcademyProxy, HeroProxy } = GameData;
  expect(AcademyProxy.getSeatInfos().map(({ hero_id, finish_time }) => [hero_id, finish_time])).toEqual(
    study.map(({ hero, until }) => [hero, until]),
  );
  expect(HeroProxy.heroInfos.map(({ bookExp, skillExp }) => [bookExp, skillExp])).toEqual(
    [...heroes.values()].map(({ book_exp, skill_exp }) => [book_exp, skill_exp]),
  );
};

it.each([
  { seats: 'free free done reading', shown: ['btn_addSeat', 'node_tip'], todo: 3 },
  { seats: 'free reading reading reading reading', shown: ['btn_addSeat', 'btn_studyAll'], todo: 1 },
  { seats: 'free done reading reading reading', shown: ['btn_addSeat', 'btn_finishAll'], todo: 2 },
  { seats: `reading${' reading'.repeat(9)}`, shown: ['btn_finishAll'], todo: 0 },
])('shows the possible actions for $seats', async ({ seats, shown, todo }) => {
  await enter(seats.split(' ') as 'free'[]);
  const { ui } = await open();
  const buttons = ['btn_addSeat', 'btn_studyAll', 'btn_finishAll', 'node_tip'] as const;
  expect(buttons.filter((name) => ui[name].active)).toEqual(shown);
  expect(GameData.ReminderProxy.getReminderCount('Academy')).toBe(todo);
});

it('assigns heroes to free seats in order of selection, and frees the seats afterwards', async () => {
  await enter(['free', 'reading', 'free', 'reading', 'reading']);
  const view = await open();
  await world.tap(view.ui.btn_studyAll);
  await world.step(0.5);
  const picker = screens.get('UI_AcademyQuickSelectHero') as QVAcademyQuickSelectHero;
  const toast = vi.spyOn(ports, 'toast');
  // Picks the second row before the first, to tell order of selection from order in the list. The
  // third pick is one too many for two free seats and brings the message.
  for (const at of [1, 0, 2]) await world.tap(picker.ui.list_heroes.cellAt(at)!);
  expect(toast.mock.calls).toEqual([['academy_20']]);
  // `next` was picked first and so belongs on seat 1, while `best` goes to seat 3.
  const [best, next] = GameData.AcademyProxy.candidates.map(({ heroID }) => heroID);
  await world.tap(picker.ui.btn_confirm);
  await world.step(1);
  expect([
    screens.isOpen('UI_AcademyQuickSelectHero'),
    world.player.state.study.map(({ hero }) => hero),
  ]).toEqual([false, [next, 900002, best, 900004, 900005]]);
  expectAgreement();

  // Taken before the study ends, to measure the gain further down.
  const { bookExp, skillExp } = GameData.HeroProxy.getHero(next!)!;
  world.jump(3 * 3600);
  // Slightly over a second, so that the screen's own refresh has run and offers the finish button.
  await world.step(1.1);
  // Gives the miracle to the first seat only, the same one whose request is refused next.
  vi.mocked(Math.random).mockReturnValueOnce(0);
  world.server.faults.refuse('C2S_ACADEMY_FINISH_REQ', 2009);
  await world.tap(view.ui.btn_finishAll);
  // This second tap comes while the heroes are leaving and must not collect anything again.
  view.ui.btn_finishAll.tap();
  // Long enough for all five seats, which start half a second apart, and for the reload after the
  // refusal.
  await world.step(10);
  // The server has refused the first one, with the miracle, so it is still finished.
  expect(GameData.AcademyProxy.finishedSeats.map(({ hero_id }) => hero_id)).toEqual([next]);
  expectAgreement();
  // The refused seat is collected once more, again with a miracle.
  vi.mocked(Math.random).mockReturnValueOnce(0);
  await world.tap(view.ui.list_seats.cellAt(0)!);
  const hero = GameData.HeroProxy.getHero(next!)!;
  // The gain since before the first attempt is that of one collection, so the refused one has left
  // nothing behind.
  expect([hero.bookExp - bookExp, hero.skillExp - skillExp]).toEqual([60, 600]);
  await world.step(1);
  expectAgreement();
});

it('sells seats until all are bought', async () => {
  await enter(['free', 'free', 'free']);
  world.player.give(itemInfo('emoney', 10_000_000));
  world.server.sendChanges();
  await world.step(0.1);
  const prices: number[] = [];
  // Stands in for the payment dialog: notes the price and confirms at once. Other screens are not
  // opened.
  vi.spyOn(ports, 'open').mockImplementation((id, ...[params]) => {
    if (id !== 'UI_UseItem') return;
    const { itemInfo: price, onConfirm } = params as ScreenParams['UI_UseItem'];
    prices.push(price.amount);
    onConfirm?.();
  });
  const buy = async () => {
    void GameData.AcademyProxy.requestAcademyOpenSeat();
    await world.step(0.2);
  };
  // Eight attempts from 3 seats: seven bring the number to 10, and the eighth finds no price, so
  // no dialog asks for payment.
  for (let seat = 4; seat <= 11; seat++) await buy();
  expect(prices.slice(0, 3)).toEqual([300_000, 600_000, 900_000]);
  expect([prices.length, GameData.AcademyProxy.ownSeatNum]).toEqual([7, 10]);
  expect(world.player.state.study).toHaveLength(10);
});

it.each<{ what: string; name: 'C2S_ACADEMY_STUDY_REQ' | 'C2S_ACADEMY_FINISH_REQ'; values: object }>([
  {
    what: 'the same hero on two seats',
    name: 'C2S_ACADEMY_STUDY_REQ',
    values: { map_seat_hero: { 1: third, 3: third } },
  },
  {
    what: 'a hero that is studying',
    name: 'C2S_ACADEMY_STUDY_REQ',
    values: { map_seat_hero: { 1: second } },
  },
  { what: 'a taken seat', name: 'C2S_ACADEMY_STUDY_REQ', values: { map_seat_hero: { 2: third } } },
  {
    what: 'an unknown seat',
    name: 'C2S_ACADEMY_STUDY_REQ',
    values: { map_seat_hero: { 4: third } },
  },
  {
    what: 'an unknown hero',
    name: 'C2S_ACADEMY_STUDY_REQ',
    values: { map_seat_hero: { 1: 900057 } },
  },
  {
    what: 'an end before the time is up',
    name: 'C2S_ACADEMY_FINISH_REQ',
    values: { seat_id: 2, miracle: false },
  },
  { what: 'an end without a study', name: 'C2S_ACADEMY_FINISH_REQ', values: { seat_id: 1, miracle: false } },
])('the server refuses $what', async ({ name, values }) => {
  // Seats 1 and 3 are free and seat 2 is in use, which the values in the cases above rely on.
  await enter(['free', 'reading', 'free']);
  // A deep copy, since comparing the state with itself would hide a change.
  const before: PlayerState['study'] = structuredClone(world.player.state.study);
  // Calls the server directly, because AcademyProxy would hold back some of these requests.
  expect(() => world.server.handle(world.player, name, values)).toThrow();
  expect([before[1]!.hero, world.player.state.study]).toEqual([second, before]);
});
