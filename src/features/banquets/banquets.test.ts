/*
 * Plays the feast feature from end to end: a real client with its screens and proxies talks to a
 * simulated server inside a TestWorld. Tests call enter first, which builds the world and opens
 * the street, then act through taps or BarProxy and let time pass with world.step. Many checks
 * compare the client's state with the server's own records, above all after replies were refused
 * or lost. The variable world is shared by the helpers and replaced by each enter, so helpers work
 * only after it.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { startFeast } from '../../../server/features/banquets/feasts';
import { gatherCourt } from '../../../test/court';
import { TestWorld } from '../../../test/world';
import { clock } from '../../core/clock';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { ShopType } from '../../game/shop';
import { screens } from '../../ui/screens';
import type { QVBarIdGoTo } from './dialogs';
import type { QVBarHeroSel } from './guests';
import type { QVBarMyCreateFeast } from './hosts';
import type { QVBarInfield } from './QVBarInfield';
import type { QVBarMain } from './QVBarMain';
import { feastCodes } from './rules';
import { feastTypes } from './tables';

let world: TestWorld;
// Spies on ports would otherwise leak into the next test, and the world has to be ended before
// another one is entered.
afterEach(() => {
  vi.restoreAllMocks();
  world.end();
});

/**
 * The starting amounts matter to later checks: 300 feast points are the base for the shop and
 * score tests, and 5 of item 106034 are used up by opening one feast.
 */
const enter = async () => {
  world = await TestWorld.enter({
    player(player) {
      gatherCourt(player);
      Object.assign(player.person, { lv: 6, name: 'Wen', memberId: 1001 });
      player.give({ id: 'emoney', amount: 90_000 }, { id: 'feastScore', amount: 300 });
      player.give({ id: 106034, amount: 5 }, { id: 106035, amount: 5 });
    },
  });
  ports.open('UI_BarMain');
  await world.step(1);
};
/**
 * The cast is unchecked, so the caller must name the class that belongs to the id and make sure
 * that the screen is open.
 */
const view = <V>(id: 'UI_BarMain' | 'UI_BarInfield') => screens.get(id) as unknown as V;
/**
 * Reads the first entry of the first page anew at each call, so after a refetch it may be another
 * feast. Tests that need the old one keep its rid.
 */
const host = () => GameData.BarProxy.pages[0]![0]!;
/**
 * The jump is in seconds, so 24 hours become 86,400. The steps afterwards give timers and requests
 * a chance to react to the new time.
 */
const moveClock = async (hours: number) => {
  world.jump(hours * 3600);
  await world.step(2);
};
/** Opens the first listed feast. */
async function visit(): Promise<QVBarInfield> {
  // Goes the way a player would: tap the house, then close the transition by hand so that the test
  // need not wait for its fades.
  await world.tap(view<QVBarMain>('UI_BarMain').ui.list_feast.cellAt(0)!.ui.btn_house);
  await world.step(1);
  ports.close('UI_BarTransition');
  await world.step(1);
  return view<QVBarInfield>('UI_BarInfield');
}
/**
 * Tries the places from 0 up to people_number - 1 and takes the first one without a guest on the
 * client. With places 0 and 1 taken it gives 2. The feast must have room, or the result is
 * undefined in spite of the assertion.
 */
const freeSeat = () => {
  const feast = GameData.BarProxy.feastOf(host().rid)!;
  return Array.from({ length: feast.type.people_number }, (_, place) => place).find(
    (place) => !feast.seatAt(place),
  )!;
};

// Each row holds a name, the disturbance to set up and whether the join yields gifts. 4503 is the
// code for a seat that is already taken.
it.each([
  ['granted', () => {}, true],
  ['refused', () => world.server.faults.refuse('C2S_DINNER_JOIN', 4503), false],
  ['lost', () => world.server.faults.never('C2S_DINNER_JOIN'), false],
] as const)('matches the server after a seat was %s, and the feast can end', async (_, meddle, hasGift) => {
  await enter();
  await visit();
  const place = freeSeat();
  const [hero] = GameData.BarProxy.getCanDispatchHero();
  // The fault has to be in place before the request goes out, but after visit, whose own requests
  // should run normally.
  meddle();
  const feast = GameData.BarProxy.feastOf(host().rid)!;
  const gifts = GameData.BarProxy.requestBarJoin(feast, place, hero!.heroID);
  // Lets enough time pass for the request without a reply to settle too; the promise is awaited
  // only afterwards, since the world's time moves only through steps and jumps.
  await world.step(25);
  expect((await gifts) !== undefined).toBe(hasGift);
  // The expected state is read from the server instead of being written into the table. Seat and
  // hero must both agree with it, so a lost reply may not leave the client believing something
  // else.
  const there = world.server.world.shared.feasts.get(host().rid)!.seats.has(place);
  expect(GameData.BarProxy.feastOf(host().rid)!.seatAt(place) !== undefined).toBe(there);
  expect(GameData.BarProxy.wasSent(hero!.heroID)).toBe(there);
});

it('reports the end of a feast once, and returns to the street', async () => {
  await enter();
  await visit();
  // The mocked alert resolves at once, as if the player had confirmed it, so code that waits for
  // the answer can go on.
  const alerts = vi.spyOn(ports, 'alert').mockResolvedValue(true);
  await moveClock(24);
  expect(alerts.mock.calls).toEqual([['bar_51']]);
  expect(screens.isOpen('UI_BarInfield')).toBe(false);
});

it('claims the score of a feast that ends while the clock of the device is fast', async () => {
  await enter();
  const { endsAt } = startFeast(world.player.person, 1, true, world.server.world);
  void GameData.BarProxy.requestBarInfo(world.player.rid);
  // Stops 4 seconds before the end, and the next step leaves about 3.
  world.jump((endsAt - world.server.world.now) / 1000 - 4);
  await world.step(1);
  // Puts the client's clock 1.4 seconds ahead of the server, so the client believes the feast is
  // over while the server still has it running. The 7 seconds that follow carry both past the end.
  clock.set(world.server.world.now + 1400, 8);
  await world.step(7);
  expect(screens.opened.at(-1)).toBe('UI_BarRecord');
});

it('thanks the last guest before reporting the end of the feast', async () => {
  await enter();
  const { seats, type } = world.server.world.shared.feasts.get(host().rid)!;
  const guest = { rid: host().rid, heroId: 900001, worth: 1, time: 0 };
  const places = feastTypes.get(type)!.people_number;
  // Fills places 1 and up with one shared guest object and frees place 0, so the player takes the
  // last seat. With 10 places that makes 9 guests before the tap.
  for (let place = 1; place < places; place++) seats.set(place, guest);
  seats.delete(0);
  const { ui } = await visit();
  const alerts = vi.spyOn(ports, 'alert').mockResolvedValue(true);
  await world.tap(ui.list_seat.cellAt(0)!.ui.btn_desk);
  await world.step(1);
  const { list_heroes } = (screens.get('UI_BarHeroSel') as unknown as QVBarHeroSel).ui;
  await world.tap(list_heroes.cellAt(0)!.ui.btn_send);
  await world.step(7);
  // seats is the server's live map, so its size proves that the player was seated. No alert may
  // have come while the thanks are open; it follows once they are closed.
  expect([screens.opened.at(-1), seats.size, alerts.mock.calls.length]).toEqual(['UI_BarThanks', places, 0]);
  ports.close('UI_BarThanks');
  await world.step(2);
  expect([alerts.mock.calls, screens.isOpen('UI_BarInfield')]).toEqual([[['bar_51']], false]);
});

it('reports that a listed feast has ended, and refetches the list', async () => {
  await enter();
  const alerts = vi.spyOn(ports, 'alert').mockResolvedValue(true);
  const { rid } = host();
  // Removes the feast on the server only, so the client's list still offers it when visit taps the
  // first house.
  world.server.world.shared.feasts.delete(rid);
  await visit();
  expect(alerts.mock.calls).toEqual([['bar_51']]);
  expect(screens.isOpen('UI_BarInfield')).toBe(false);
  expect(GameData.BarProxy.pages.flat().map((each) => each.rid)).not.toContain(rid);
});

it("opens the host's new feast, even if the reply was lost", async () => {
  await enter();
  ports.open('UI_BarMyCreateFeast');
  await world.step(1);
  world.server.faults.never('C2S_DINNER_OPEN');
  const cards = screens.get('UI_BarMyCreateFeast') as unknown as QVBarMyCreateFeast;
  await world.tap(cards.ui.list_feast.cellAt(0)!.ui.btn_hold);
  await world.step(25);
  // The first entry is skipped. The screen for choosing a feast must be gone without a tap, and
  // the spent ingredients show that the server did carry out the request.
  expect(screens.opened.slice(1)).toEqual(['UI_BarMain', 'UI_BarInfield']);
  expect([GameData.BarProxy.own?.hostId, world.player.count(106034)]).toEqual([world.player.rid, 0]);
  // After a reconnect, the street leads to the player's own feast.
  ports.close('UI_BarInfield');
  await world.step(1);
  world.server.drop();
  await world.step(4);
  expect(screens.isOpen('UI_BarInfield')).toBe(true);
});

it('shows the host each guest once, and the score at the end, even after a reconnect', async () => {
  await enter();
  void GameData.BarProxy.requestOpenBar(GameData.BarProxy.getCreateBarTypeInfo()[0]!, false);
  await world.step(0.5);
  ports.open('UI_BarInfield', { feast: GameData.BarProxy.own! });
  await world.step(60);
  const { rid } = world.player;
  const behind = world.server.world.shared.feasts.get(rid)!;
  const { own } = GameData.BarProxy;
  // A minute brings in one guest. A guest counted twice on the client would show up here as a
  // length of 2, or below as an attribute above the guest's worth.
  expect([own!.guests.length, behind.seats.size]).toEqual([1, 1]);
  expect(own!.attribute).toBe([...behind.seats.values()][0]!.worth);
  // The server grants the score, but its reply does not arrive. The count rises above 300 all the
  // same, and the reconnect must then open the record without granting the score again.
  world.server.faults.never('C2S_DINNER_GET_REWARD');
  await moveClock(25);
  expect(world.player.count('feastScore')).toBeGreaterThan(300);
  const score = world.player.count('feastScore');
  await world.step(25);
  world.server.drop();
  await world.step(4);
  expect(screens.opened.at(-1)).toBe('UI_BarRecord');
  expect(world.player.count('feastScore')).toBe(score);
  ports.close('UI_BarRecord');
  await world.step(1);
  expect([screens.isOpen('UI_BarInfield'), GameData.BarProxy.own]).toEqual([false, undefined]);
});

it('lists feasts of the alliance first, and raises the price with each purchase', async () => {
  await enter();
  const { BarProxy, ShopProxy } = GameData;
  const { world: earth } = world.server;
  // Picks somebody of server 1 who is not the player and holds no feast yet, so that startFeast
  // can give this person one.
  const [friend] = [...earth.people.values()].filter(
    ({ rid, serverId }) => serverId === 1 && rid !== world.player.rid && !earth.shared.feasts.has(rid),
  );
  // Joins the friend's alliance if there is one, and otherwise puts both into number 77, so the
  // two ids are equal in either case.
  world.player.person.allianceId = friend!.allianceId || 77;
  friend!.allianceId = world.player.person.allianceId;
  startFeast(friend!, 1, false, earth);
  BarProxy.requestBarListInfo();
  await world.step(0.5);
  expect(host().same_league).toBe(true);
  // Pages are filled completely before a new one begins; only the last may hold fewer than 6
  // feasts.
  expect(BarProxy.pages.slice(0, -1).every(({ length }) => length === 6)).toBe(true);
  // The calls follow each other without waiting for the server, so the client must reckon with
  // purchases under way. The first costs 100 and the second 100 * 1.4 = 140, which leaves 60 of
  // the 300 points for the third.
  expect([1, 1, 1].map(() => ShopProxy.requestBuy(ShopType.BarShop, 1))).toEqual([true, true, false]);
  await world.step(2);
  expect(world.player.count('feastScore')).toBe(300 - 100 - 140);
});

it('reports an unknown host, even for a very long number', async () => {
  await enter();
  ports.open('UI_BarIdGoTo');
  await world.step(0.5);
  const { edit_id, btn_search } = (screens.get('UI_BarIdGoTo') as QVBarIdGoTo).ui;
  // Eleven digits fit the field's limit of 12 but exceed 32 bits, so the number must survive
  // typing, sending and lookup to be answered with the code for an unknown host.
  edit_id.type('13800138000');
  const refusal = vi.spyOn(ports, 'handleRefusal');
  await world.tap(btn_search);
  await world.step(0.5);
  expect(refusal).toHaveBeenCalledWith(feastCodes.unknown);
});
