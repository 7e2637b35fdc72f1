/*
 * Runs the palace screens against a simulated server whose clock the tests can move. The helper
 * enter sets up who holds which title and for how long, open and openHall bring up a screen, and
 * moveClock lets titles expire or a new day begin. The cases cover paging, the daily wage, the
 * expiry of titles, refused bows and the ranking of each home server. A test must create its world
 * first, since the helpers and the cleanup use the shared variable.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { TestWorld } from '../../../../test/world';
import { GameData } from '../../../core/services';
import type { Messages } from '../../../net/protocol/messages';
import type { UIID } from '../../../ui/registry';
import { screens } from '../../../ui/screens';
import type { QVImperial } from './QVImperial';
import type { QVImperialRoom } from './QVImperialRoom';

let world: TestWorld;
afterEach(() => {
  vi.restoreAllMocks();
  world.end();
});

/**
 * In seconds, as the clock jumps take it. Expiry times are in milliseconds and need another factor
 * of 1000.
 */
const day = 86_400;
const letters = 103012;

/** Fills the hall of letters with lords whose titles last for these days, and empties the other halls. */
async function enter(...days: number[]): Promise<number[]> {
  let lords: number[] = [];
  world = await TestWorld.enter({
    player(player) {
      const { people, now } = player.world;
      // Titles from the generated world would add lords and light other halls, so they are removed
      // before the test's own are set.
      for (const person of people.values()) person.titles.clear();
      lords = [...people.keys()].slice(0, days.length);
      for (const [at, rid] of lords.entries()) {
        const lord = people.get(rid)!;
        lord.titles.set(letters, now + days[at]! * day * 1000);
        lord.hot = 40;
      }
      // Without a palace title the wage goes by level, so the amount expected for the first bow
      // depends on this.
      player.person.lv = 7;
    },
  });
  return lords;
}

async function open<V>(id: UIID, params?: object): Promise<V> {
  const view = screens.open(id, params as never);
  // The opening only settles while the world's clock runs, so the promise is awaited after the
  // step and not before it.
  await world.step(1);
  return (await view) as V;
}
const openHall = () => {
  const roomInfo = GameData.ImperialProxy.halls.find(({ title_id }) => title_id === letters)!;
  return open<QVImperialRoom>('UI_ImperialRoom', { roomInfo });
};
const moveClock = async (seconds: number) => {
  world.jump(seconds);
  // The extra second lets the screens' one-second timers fire, which is what makes them notice an
  // expired title.
  await world.step(1);
};

it('pages through the lords of a hall, and pays for one bow a day', async () => {
  const [low, , high] = await enter(9, 9, 9);
  const room = await openHall();
  const { ui } = room;
  const { people } = world.server.world;
  const withName = (rid: number) => expect.stringContaining(people.get(rid)!.name);
  const isDue = () => GameData.ReminderProxy.getReminderCount('Imperial');
  // The lords come in the reverse of the order of creation here, so the third is on page 0. Going
  // left wraps round to the last page, where the first one is.
  expect(ui.lord_old.ui.lab_name.text).toEqual(withName(high!));
  await world.tap(ui.btn_left);
  await world.step(0.5);
  expect(ui.lord_new.ui.lab_name.text).toEqual(withName(low!));

  const { emoney } = GameData.UserProxy.userInfo;
  expect(isDue()).toBe(1);
  await world.tap(ui.btn_bow);
  await world.step(0.5);
  // The first bow pays 70, raises the lord's popularity from 40 to 42 and clears the reminder.
  expect([GameData.UserProxy.userInfo.emoney - emoney, people.get(low!)!.hot, isDue()]).toEqual([70, 42, 0]);
  expect([ui.lord_new.ui.lab_popularity.text, ui.btn_bow.active]).toEqual(['Popularity: 42', false]);

  // With a palace title, the bow pays more.
  world.player.person.titles.set(letters, 0);
  // The title has to be set both on the server's person and in the client's user info, because the
  // two are separate states.
  world.player.person.titleId = letters;
  GameData.UserProxy.userInfo.title_id = letters;
  await moveClock(day);
  expect([isDue(), ui.btn_bow.active]).toEqual([1, true]);
  await world.tap(ui.btn_bow);
  await world.step(0.5);
  // The sum of both days: 70 by rank and then 200 with the title.
  expect(GameData.UserProxy.userInfo.emoney - emoney).toBe(270);
});

it('darkens a hall when its last title has expired', async () => {
  const [first] = await enter(1, 3);
  const palace = await open<QVImperial>('UI_Imperial');
  const halls = [palace.ui.hall_1, palace.ui.hall_2];
  const lit = () => halls.map(({ ui }) => ui.img_light.active);
  expect(lit()).toEqual([false, true]);
  // The call for a bow skips the first hall, which is dark, and goes to the second, the first one
  // with a lord.
  const calls = halls.map(({ ui }) => ui.badge_bow.children.some(({ active }) => active));
  expect(calls).toEqual([false, true]);
  const room = await openHall();
  // The lord whose title lasts one day is on the second page, so his expiry leaves page pointing
  // past the end of the list.
  await world.tap(room.ui.btn_right);
  await world.step(0.5);
  expect(room.ui.lord_new.ui.lab_name.text).toContain(world.server.world.people.get(first!)!.name);
  // Only one lord is left, and is shown.
  await moveClock(2 * day);
  const [left] = GameData.ImperialProxy.lordsOf(letters);
  expect(room.ui.lord_new.ui.lab_name.text).toContain(left!.name);
  expect(room.ui.btn_right.active).toBe(false);
  await moveClock(2 * day);
  // After four days the three-day title is gone too. The bow is still open, as none was made.
  expect([room.ui.node_free.active, room.ui.btn_bow.active, ...lit()]).toEqual([true, true, false, false]);
});

it.each([
  { what: 'a lord of another hall', at: 103011, whom: 0 },
  { what: 'a player without a hall', at: letters, whom: 1 },
  { what: 'a title without a hall', at: 103001, whom: -1 },
])('the server refuses a bow to $what', async ({ at, whom }) => {
  const lords = await enter(9);
  const others = [...world.server.world.people.keys()];
  // With one lord set up, index 0 finds him and index 1 finds nobody, which falls back to the
  // sixth person, who has no title. A negative value stands for no target and sends 0.
  const target_rid = whom < 0 ? 0 : (lords[whom] ?? others[5]!);
  const bow = () =>
    world.server.handle(world.player, 'C2S_RECEIVE_REWARD_REQ', { target_rid, target_title_id: at });
  expect(bow).toThrow('refused with 2009');
  // A refused bow must not use up the day's bow.
  expect(world.player.state.hasBowed).toBe(false);
});

it('gives every home server popular players', async () => {
  world = await TestWorld.enter();
  const { player, server } = world;
  // Moves the player to the given home server before asking, so that one player can query the
  // ranking of several servers.
  const count = (serverId: number): number => {
    player.person.serverId = serverId;
    const request = { begin_idx: 0, count: 100, rank_type: 3, self_id: player.rid };
    return (server.handle(player, 'C2S_RANK_REQ', request) as Messages['S2C_RANK_RET']).objs.length;
  };
  // The smallest of the six counts is checked, so a single server with five or fewer entries fails
  // the test.
  expect(Math.min(...[1, 2, 3, 4, 5, 6].map(count))).toBeGreaterThan(5);
});
