/*
 * Plays days of the cabinet in a simulated world, covering phases, sending, ranking, payment and
 * refusals. Each test enters a world of its own at a time when seats can be taken, and those that
 * need a later phase move the clock there. The long test taps through the screens as a player
 * would, while the ranking and refusal tests work on the server's state and handlers directly.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { gatherCourt } from '../../../../test/court';
import { TestWorld } from '../../../../test/world';
import { GameData } from '../../../core/services';
import { itemInfo } from '../../../game/items';
import type { UIID } from '../../../ui/registry';
import { screens } from '../../../ui/screens';
import type { ItemUse } from '../../player/ItemUse';
import type { QVCabinet } from './QVCabinet';
import type { QVCabinetDispatch } from './QVCabinetDispatch';
import type { QVCabinetInEvent } from './QVCabinetInEvent';
import { phaseAt } from './rules';
import { seatCost } from './tables';

let world: TestWorld;
// `world` is still undefined if the very first `enter` fails, hence the optional call.
afterEach(() => {
  vi.restoreAllMocks();
  world?.end();
});

/** In seconds. */
const minute = 60;
const hour = 60 * minute;
const day = 24 * hour;

/**
 * The step after the jump gives timers and messages a second to react to the new time.
 */
const moveClock = async (seconds: number) => {
  world.jump(seconds);
  await world.step(1);
};

/** Starts at noon, when new matters are drawn. */
async function enter(tokens = 2): Promise<void> {
  world = await TestWorld.enter({
    player(player) {
      gatherCourt(player);
      player.give(...[106118, 106119, 106120].map((id) => itemInfo(id, tokens)));
    },
  });
  // Dispatch begins at 12:05, so 12:06 lies just inside it.
  await moveClock(6 * minute);
}

/**
 * The opening is started, the world runs for a second, and just then the view is awaited, so that
 * loading can proceed meanwhile.
 */
async function open<V>(id: UIID, params?: object): Promise<V> {
  const view = screens.open(id, params as never);
  await world.step(1);
  return (await view) as V;
}

/**
 * A function, so that each use reads the proxy's current state.
 */
const first = () => GameData.CabinetProxy.getEventStatusInfos()[0]!;

/**
 * Stops at the item prompt: the request goes out when `confirm` is called afterwards. That gap
 * lets a test change the server in between.
 */
async function chooseHeroes(matter: QVCabinetInEvent, position: number, rows: number[]): Promise<void> {
  await world.tap(matter.ui.list_seat.cellAt(position)!);
  await world.step(1);
  const { list_heroes, btn_confirm } = (screens.get('UI_CabinetDispatch') as QVCabinetDispatch).ui;
  for (const row of rows) await world.tap(list_heroes.cellAt(row)!.ui.btn_send);
  await world.tap(btn_confirm);
  await world.step(1);
}
const confirm = async () => {
  await world.tap((screens.get('UI_UseItem') as ItemUse).ui.btn_confirm);
  await world.step(1);
};

it('changes its phase at the configured times', async () => {
  await enter();
  const at = (hours: number, minutes: number, seconds = 0) =>
    phaseAt(((hours * 60 + minutes) * 60 + seconds) * 1000);
  // At 12:04:59 one second is left. The award phase runs past midnight: from 22:05 it's 13 h 55
  // min until noon, or 50,100,000 ms, and from 2:00 it's 10 h.
  expect([at(12, 4, 59), at(12, 5), at(22, 0), at(22, 5), at(2, 0)]).toEqual([
    { phase: 'over', left: 1000 },
    { phase: 'dispatch', left: 35_700_000 },
    { phase: 'counting', left: 300_000 },
    { phase: 'award', left: 50_100_000 },
    { phase: 'award', left: 36_000_000 },
  ]);
});

it('accepts heroes by day and pays at night, each hero once a week', async () => {
  await enter();
  const cabinet = await open<QVCabinet>('UI_Cabinet');
  await world.tap(cabinet.ui.list_event.cellAt(0)!);
  await world.step(1);
  const matter = screens.get('UI_CabinetInEvent') as QVCabinetInEvent;
  await chooseHeroes(matter, 3, [0, 1]);
  // Another player takes the seat meanwhile.
  const { person } = world.player;
  const other = [...world.server.world.people.values()].find(({ serverId }) => serverId === person.serverId)!;
  const { seats } = world.server.world.shared.cabinets.get(person.serverId)![0]!;
  const heroes = other.heroes.slice(0, 1).map(({ id }) => id);
  // Planted between choosing and confirming, so the client still takes seat 3 for free and the
  // server has to refuse.
  seats.set(3, { rid: other.rid, heroes, total: 0, place: 0, isPaid: false });
  await confirm();
  // The refusal closes the dispatch screen and brings the new holder's name onto the seat.
  expect([screens.isOpen('UI_CabinetDispatch'), matter.ui.list_seat.cellAt(3)!.ui.lab_name.text]).toEqual([
    false,
    other.name,
  ]);

  await chooseHeroes(matter, 4, [1, 0]);
  await confirm();
  const [best, next] = first().own!.hero_brief.map(({ hero_id }) => GameData.HeroProxy.getHero(hero_id)!);
  // Of 30 seats, one went to the other player and one to this player, which leaves 28.
  expect([first().own!.pos, first().is_dispatch, first().idle_seat]).toEqual([4, true, 28]);
  expect([best, next].map((hero) => GameData.CabinetProxy.hasDispatched(hero!.heroID))).toEqual([true, true]);
  const { event_type } = first().event;
  // Two tokens were given and one is left, so the refused attempt cost nothing.
  expect(world.player.count(seatCost(event_type).id)).toBe(1);

  await world.step(3);
  // Goes to about 22:01, in the counting phase, and then to about 22:07, in the award phase, so
  // that the phases pass in turn.
  await moveClock(9 * hour + 55 * minute);
  await moveClock(6 * minute);
  expect(GameData.ReminderProxy.getReminderCount('Cabinet')).toBe(1);
  // This screen was opened during dispatch and keeps that phase, so the reward is taken from the
  // list instead.
  matter.close();
  await world.step(1);
  const { exp } = GameData.UserProxy.userInfo;
  const bookExp = best!.bookExp;
  await world.tap(cabinet.ui.list_event.cellAt(0)!.ui.btn_reward);
  await world.step(2);
  const reward = first().reward!;
  expect(world.texts).toContain('Received');
  expect([GameData.UserProxy.userInfo.exp - exp, best!.bookExp - bookExp]).toEqual([
    reward.number,
    reward.book_exp,
  ]);
  // The server must hold the same book experience as the client.
  expect(world.player.state.heroes.get(best!.heroID)!.book_exp).toBe(best!.bookExp);
  expect(GameData.ReminderProxy.getReminderCount('Cabinet')).toBe(0);

  // The test starts on a Tuesday.
  await moveClock(5 * day);
  // Five days after Tuesday is Sunday, still in the same week. One more day reaches Monday, and
  // the hero is available again.
  expect(GameData.CabinetProxy.hasDispatched(best!.heroID)).toBe(true);
  await moveClock(1 * day);
  expect(GameData.CabinetProxy.hasDispatched(best!.heroID)).toBe(false);
});

it('ranks the stronger hero higher', async () => {
  await enter();
  const { world: all } = world.server;
  const rivals = [...all.people.values()].filter(
    ({ rid, serverId }) => serverId === 1 && !all.players.has(rid),
  );
  // The weak hero can be placed below first only if others take part, hence the rounds of bot play
  // beforehand.
  for (let visits = 0; visits < 6; visits++) for (const person of rivals) all.playBot(person);
  // Sets all four attributes alike, so the result doesn't depend on which one the matter asks for.
  // Ten hours lead to about 22:06, after the ranking; the place is read there, and 14 h 6 min more
  // reach the next day's dispatch phase, where the next call finds new matters.
  const placeOf = async (power: number) => {
    const [matter] = all.shared.cabinets.get(1)!;
    const [hero] = world.player.state.heroes.values();
    hero!.extr_attr = { force: power, intelligence: power, politics: power, charm: power };
    // Written straight into the last seat, past the server's checks, since the same hero serves on
    // two days of one week.
    matter!.seats.set(29, {
      rid: world.player.rid,
      heroes: [hero!.hero_id],
      total: 0,
      place: 0,
      isPaid: false,
    });
    await moveClock(10 * hour);
    const { place } = matter!.seats.get(29)!;
    await moveClock(14 * hour + 6 * minute);
    return place;
  };
  const [weak, strong] = [await placeOf(0), await placeOf(1e9)];
  expect(strong).toBe(1);
  expect(weak).toBeGreaterThan(1);
});

it('rejects invalid requests', async () => {
  await enter();
  const [matter] = world.server.world.shared.cabinets.get(1)!;
  const event_id = matter!.id;
  const [one, two] = [...world.player.state.heroes.keys()] as [number, number];
  // Returns a function because `toThrow` must make the call itself. Without overrides the request
  // is valid: one hero for seat 0 of the first matter.
  const send = (values: object) => () =>
    world.server.handle(world.player, 'C2S_NEIGE_DISPATCH', { event_id, pos: 0, hero_id: [one], ...values });
  // Each case breaks the valid request in one way: an unknown matter, a position outside 0 to 29,
  // no hero, a hero named twice, an unknown hero, or six heroes where five are allowed.
  for (const [values, code] of [
    [{ event_id: 1 }, 3801],
    [{ pos: 30 }, 2009],
    [{ pos: -1 }, 2009],
    [{ hero_id: [] }, 3804],
    [{ hero_id: [one, one] }, 2009],
    [{ hero_id: [1] }, 3000],
    [{ hero_id: [...world.player.state.heroes.keys()].slice(0, 6) }, 2009],
  ] as const) {
    expect(send(values)).toThrow(`refused with ${code}`);
  }
  expect(matter!.seats.size).toBe(0);
  send({})();
  // A different hero and a free seat don't help: a player gets one seat per matter.
  expect(send({ pos: 1, hero_id: [two] })).toThrow('refused with 3802');
  const other = world.server.world.shared.cabinets.get(1)![1]!.id;
  // The hero already sent can't serve in a second matter.
  expect(send({ event_id: other })).toThrow('refused with 3805');
  const claim = () => world.server.handle(world.player, 'C2S_NEIGE_GET_REWARD', { event_id });
  expect(claim).toThrow('refused with 3800');
  await moveClock(10 * hour);
  // By now it's about 22:06, so sending is refused with the code that claiming got during
  // dispatch.
  expect(send({ event_id: other, hero_id: [two] })).toThrow('refused with 3800');
  claim();
  // The reward is paid once; a repeated claim is refused.
  expect(claim).toThrow('refused with 3806');
});
