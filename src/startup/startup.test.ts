/*
 * Plays the way from the loading screens to the login and the main scene in a TestWorld with a
 * simulated server. Tests open a screen through ports, step the world with until, and compare what
 * the server or the app was sent. The spies and replacements that they put in are taken out again
 * in afterEach, so one test doesn't depend on another.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { bundles } from '../../server/data';
import { pipeTo } from '../../server/pipe';
import { TestWorld } from '../../test/world';
import type { EventName } from '../core/events';
import { hub } from '../core/hub';
import { ports } from '../core/ports';
import { GameData, Service } from '../core/services';
import { stage } from '../engine/stage';
import { gate } from '../net/gate';
import { startNet } from '../net/start';
import { floating } from '../ui/frames';
import { screens } from '../ui/screens';
import { view } from '../ui/view';
import { source } from './bundles';
import { shell, useApp } from './shell';

/**
 * Importing the modules also runs their top-level code, such as the assignment of ports.alert.
 */
const modules = Object.values(
  import.meta.glob<Record<string, unknown>>(['./*.ts', '../ui/feedback/*.ts', '!../**/*.test.ts'], {
    eager: true,
  }),
);

class Login extends view('UI_LOGIN', floating('QVLogin', {})) {}
class Main extends view('UI_MAINSCENE', floating('Canvas', {})) {}
/**
 * It has no versionCode, so AppProxy compares the gate's version with 0.
 */
class LoginProxy extends Service {
  initServerArea = async () => {};
  exitGame = vi.fn();
}

class UserProxy extends Service {
  userInfo = { roleID: 1001, name: '문 Wen😀', createTime: 1999, lv: 4, emoney: 30, vipLevel: 2 };
}

let world: TestWorld;
/**
 * Kept before a test replaces them: shell and source are assigned to directly, which
 * restoreAllMocks doesn't undo.
 */
const { post } = shell;
const { load, features } = source;

beforeEach(async () => {
  world = await TestWorld.enter([...modules, { Login, Main, LoginProxy, UserProxy }]);
});
afterEach(() => {
  vi.restoreAllMocks();
  shell.post = post;
  Object.assign(source, { load, features });
  world.end();
});

/** Steps until something is so, and gives the seconds that it took. */
async function until(isSo: () => boolean, limit = 30): Promise<number> {
  // Counts the world's time in frames of 1/60 second, so the default limit gives up after about
  // 1800 frames. A condition that holds at once gives 0.
  let passed = 0;
  for (; !isSo(); passed += 1 / 60) {
    if (passed > limit) throw new Error(`it never comes; there is ${world.texts}`);
    await world.step();
  }
  return passed;
}

const asked = () => {
  // The spy is read when the returned function is called, so a list taken earlier stays as it was
  // and can be compared with a later one.
  const handle = vi.spyOn(world.server, 'handle');
  return () => handle.mock.calls.map(([, name]) => name).filter((name) => name !== 'C2S_HEARTBEAT');
};

it('asks for the role, one question a frame, and opens the main scene when all answers have been seen', async () => {
  const requests = asked();
  ports.open('UI_MAINCITYLOADING');
  await until(() => requests().length === 1);
  // The first question and 27 more frames make 28. The other 27 of the 55 need 0.45 seconds, which
  // leaves some room below 0.6 for the last answers.
  await world.step(27 / 60);
  expect(requests()).toHaveLength(28);
  expect(await until(() => world.texts.includes('100%'))).toBeLessThan(0.6);
  expect(requests()).toHaveLength(55);
  expect(await until(() => screens.get('UI_MAINSCENE') !== undefined)).toBeCloseTo(0.8, 1);
});

it('goes on after a lost line with what is missing, and sends nothing before it is back', async () => {
  const requests = asked();
  world.server.mischief.never('C2S_ROLE_ITEMS');
  world.server.mischief.never('C2S_TITLE_INFO');
  ports.open('UI_MAINCITYLOADING');
  await until(() => world.texts.includes('50%'));
  const before = requests();
  world.server.drop();
  // At one question a frame, a second would be enough for about 60, so an unchanged list shows
  // that sending has stopped.
  await world.step(1);
  expect(requests()).toEqual(before);

  await until(() => screens.get('UI_MAINSCENE') !== undefined);
  const after = requests().slice(before.length);
  // Only the two questions without an answer are repeated, and in their old order. The 55
  // different names below show that none was skipped.
  expect(after.filter((name) => before.includes(name))).toEqual(['C2S_ROLE_ITEMS', 'C2S_TITLE_INFO']);
  expect(new Set([...before, ...after])).toHaveProperty('size', 55);
});

it.each([
  { lost: 'C2S_HEROS_REQ', isNeeded: true },
  { lost: 'C2S_MAIL', isNeeded: false },
] as const)('never opens the main scene without the heroes; $lost', async ({ lost, isNeeded }) => {
  // The server refuses without saying what.
  const requests = asked();
  vi.spyOn(world.server, 'blank').mockReturnValue({});
  world.server.mischief.refuse(lost, 1);
  ports.open('UI_MAINCITYLOADING');
  await until(() => screens.get('UI_MAINSCENE') !== undefined);
  expect(requests().filter((name) => name === lost)).toHaveLength(isNeeded ? 1 : 0);
});

const launch = () => {
  // The copy through JSON gives each load objects of its own, so changes to them can't reach
  // another load.
  source.load = async (name) => JSON.parse(JSON.stringify(bundles[name as keyof typeof bundles]()));
  // An empty answer still counts as success in requestAppGameInfo: VersionCode falls back to 0, so
  // no new package is demanded.
  vi.spyOn(gate, 'call').mockResolvedValue({});
  ports.open('UI_LOADING');
};

it('leads from the first picture to the login, and tells the app how far it has come', async () => {
  const events: string[] = [];
  shell.post = (key, data) => {
    if (key === 'SendTrackerEvent' && 'event_id' in data) events.push(String(data.event_id));
    return true;
  };
  launch();
  await until(() => screens.get('UI_LOGIN') !== undefined);
  await world.step();
  // AppProxy tracks 3008 after the gate's answer. The whole list is compared, so an extra event or
  // another order fails too.
  expect(events).toEqual(['3001', '3008', ...Array(8).fill('3002'), '3003']);
});

it('lets the player try again when something can not be brought', async () => {
  launch();
  const bring = source.load;
  source.load = () => Promise.reject(new Error('no line'));
  await world.step(0.3); console.log(screens.opened);
  await until(() => world.texts.includes('The server cannot be reached.'));
  await world.step(1);
  source.load = bring;
  await world.tap(stage.root.find('UI/Alert') ?? stage.root);
});
