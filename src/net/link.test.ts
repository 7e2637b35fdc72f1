import { afterEach, beforeEach, expect, it } from 'vitest';
import { bundles } from '../../server/data';
import type { GameServer } from '../../server/game';
import { openWorld } from '../../server/play';
import { Random } from '../../server/random';
import { gatherCourt } from '../../test/court';
import { flushTasks, Mailbox } from '../../test/mailbox';
import { pipeTo } from '../../test/pipe';
import { ask } from '../core/ask';
import { clock } from '../core/clock';
import { hub } from '../core/hub';
import { setPhrases } from '../core/phrases';
import { ports } from '../core/ports';
import { waits } from '../core/waits';
import { Scope } from '../engine/scope';
import { time } from '../engine/time';
import { link } from './link';
import { login } from './login';
import { startNet } from './start';

const messages = bundles.messages();
/** 20:00 in the server's time zone. */
const evening = Date.UTC(2024, 4, 10, 12);

let scope: Scope;
let mailbox: Mailbox;
let game: GameServer;
/** Drops all frames without closing the connection, and refuses new connections. */
let isDead: boolean;
/** Connections neither open nor fail. */
let isSilent: boolean;
let log: string[];
let sent: string[];

async function pass(seconds: number): Promise<void> {
  for (let step = 0; step < Math.round(seconds * 10); step++) {
    await mailbox.open();
    time.step(0.1);
    await flushTasks();
  }
}

const enter = ({ uid, serverId } = { uid: 1, serverId: 1 }) => {
  const { Uid, Rid, Ts, Token } = game.issueTicket(uid, serverId);
  return { uid: Uid, rid: Rid, ts: Ts, token: Token, serv_id: serverId };
};

beforeEach(async () => {
  time.setWall(evening);
  setPhrases({});
  scope = new Scope();
  mailbox = new Mailbox();
  isDead = false;
  isSilent = false;
  log = [];
  sent = [];
  ({ game } = openWorld({ now: () => time.wall, after: (seconds, run) => time.after(seconds, run, scope) }));
  const openPipe = pipeTo(game, mailbox.post);
  startNet(messages, (address, events) => {
    const pipe = openPipe(address, {
      ...events,
      opened: () => isSilent || (isDead ? events.closed() : events.opened()),
      received: (frame) => isSilent || isDead || events.received(frame),
    });
    return {
      close: pipe.close,
      send(frame) {
        sent.push(`${game.protocol.decode(frame)?.name} ${frame.length}`);
        if (!isDead) pipe.send(frame);
      },
    };
  });
  ports.toast = (phrase) => log.push(phrase);
  login.retry = () => link.connect('local');
  login.alert = async (phrase) => void log.push(`alert ${phrase}`);
  login.leave = () => log.push('login scene');
  hub.on('S2C_CONNECTED', () => ports.send('C2S_AUTH', enter()), scope);
  hub.on('S2C_AUTH', ({ serv_ts, offset }) => clock.set(serv_ts, offset / 3_600_000), scope);
  hub.on('S2C_ENTER_GAME', () => clock.enterGame(), scope);
  for (const name of ['S2C_ENTER_GAME', 'ConnectClosed', 'NEW_DAY_COME'] as const) {
    hub.on(name, () => log.push(name), scope);
  }
  link.connect('local');
  await pass(0.5);
  expect(log).toEqual(['S2C_ENTER_GAME']);
  log = [];
  sent = [];
});

afterEach(() => {
  link.close();
  scope.end();
  time.clear();
  waits.clear();
  clock.reset();
});

it('sends a heartbeat 30 seconds after the last frame', async () => {
  await pass(19);
  void ask('C2S_ROLE_ITEMS', {});
  await pass(29);
  expect(sent).toEqual(['C2S_ROLE_ITEMS 4']);
  await pass(32);
  expect(sent).toEqual(['C2S_ROLE_ITEMS 4', 'C2S_HEARTBEAT 4', 'C2S_HEARTBEAT 4']);
  expect(log).toEqual([]);
});

it('reconnects, and gives up after three attempts', async () => {
  game.drop();
  await pass(5);
  expect(log).toEqual(['ConnectClosed', 'S2C_ENTER_GAME']);

  isDead = true;
  log = [];
  await pass(35);
  expect(log).toEqual([]);
  await pass(25);
  const attempts = ['ConnectClosed', 'ConnectClosed', 'ConnectClosed', 'ConnectClosed'];
  expect(log).toEqual(['common_7', ...attempts, 'alert error_local_4', 'login scene']);
  await pass(60);
  expect(log).toHaveLength(7);
});

it('gives up on a server that never responds', async () => {
  isSilent = true;
  game.drop();
  await pass(12);
  expect([log, waits.isVisible]).toEqual([['ConnectClosed'], true]);
  isSilent = false;
  await pass(6);
  expect(log).toEqual(['ConnectClosed', 'common_7', 'ConnectClosed', 'S2C_ENTER_GAME']);

  isSilent = true;
  log = [];
  game.drop();
  await pass(60);
  expect(log.slice(-2)).toEqual(['alert error_local_4', 'login scene']);
  expect(waits.isEmpty).toBe(true);
});

it('settles each request once, even if its reply is late, repeated or lost', async () => {
  const levelUp = () =>
    ask('C2S_HERO_LVUP_REQ', { hero_id: 900003, up_lv: 1 }, { reload: () => void log.push('reload') });
  const outcomes: unknown[] = [];
  const request = async (seconds: number) => {
    void levelUp().then((reply) => outcomes.push(reply?.up_lv));
    await pass(seconds);
  };
  gatherCourt(game.playerOf(1, 1)!);
  game.playerOf(1, 1)!.give({ id: 'money', amount: 10_000 });
  const hero = game.playerOf(1, 1)!.state.heroes.get(900003)!;

  game.faults.refuse('C2S_HERO_LVUP_REQ', 3001);
  await request(1);
  expect([outcomes, log, hero.lv]).toEqual([[undefined], ['Error #3001', 'reload'], 8]);

  outcomes.length = 0;
  log = [];
  game.faults.late('C2S_HERO_LVUP_REQ', 8);
  await request(7);
  expect(outcomes).toEqual([]);
  await pass(2);
  game.faults.twice('C2S_HERO_LVUP_REQ');
  await request(1);
  expect([outcomes, log, hero.lv]).toEqual([[1, 1], [], 10]);

  // The server has processed the request, so it must not be sent again after a lost reply.
  game.faults.never('C2S_HERO_LVUP_REQ');
  await request(11);
  expect(waits.isVisible).toBe(true);
  await pass(4);
  expect(outcomes).toEqual([1, 1, undefined]);
  expect(log).toEqual(['common_7', 'ConnectClosed', 'reload', 'S2C_ENTER_GAME']);
  expect(hero.lv).toBe(11);
});

it('stays disconnected after a login with the same role elsewhere', async () => {
  const frames: string[] = [];
  const other = game.connect({
    send: (frame) => frames.push(game.protocol.decode(frame)?.name ?? ''),
    close: () => frames.push('closed'),
  });
  other.receive(game.protocol.encode('C2S_AUTH', enter()));
  await pass(20);
  expect(log).toEqual(['alert error_server_204', 'login scene']);
  expect(frames).toEqual(['S2C_CONNECTED', 'S2C_AUTH', 'S2C_ENTER_GAME']);
});

it('cancels a connection attempt when the player leaves', async () => {
  link.close();
  await pass(1);
  link.connect('local');
  link.close();
  await pass(5);
  expect(log).toEqual([]);
  expect(game.world.online).toEqual([]);
  expect(waits.isEmpty).toBe(true);
});

it('reports a midnight during a lost connection after the reconnect', async () => {
  link.pause();
  game.drop();
  await pass(1);
  expect(log).toEqual(['ConnectClosed']);
  time.setWall(evening + 5 * 3_600_000);
  await pass(10);
  expect(log).toEqual(['ConnectClosed']);
  link.resume();
  await pass(5);
  expect(log).toEqual(['ConnectClosed', 'NEW_DAY_COME', 'S2C_ENTER_GAME']);
});

it("reconnects for a request if the app hasn't reported the player's return", async () => {
  hub.send('EnterBackground');
  game.faults.never('C2S_HEROS_REQ');
  // The refetch isn't a request of the player.
  void ask('C2S_HEROS_REQ', {}, { reload: () => void ask('C2S_HEROS_REQ', {}) });
  game.drop();
  await pass(10);
  expect(log).toEqual(['ConnectClosed']);
  void ask('C2S_HEROS_REQ', {});
  await pass(5);
  expect(log).toEqual(['ConnectClosed', 'S2C_ENTER_GAME']);
});

it('sends a heartbeat when the app returns to the foreground', async () => {
  hub.send('EnterBackground');
  await pass(100);
  expect(sent).toEqual([]);
  isDead = true;
  hub.send('EnterForeground');
  await pass(9);
  expect(sent).toEqual(['C2S_HEARTBEAT 4']);
  expect(log).toEqual([]);
  isDead = false;
  await pass(6);
  expect(log).toEqual(['common_7', 'ConnectClosed', 'S2C_ENTER_GAME']);
});

it("ends with the server's state, however often the connection is lost", async () => {
  const random = new Random(3);
  const player = game.playerOf(1, 1)!;
  player.give({ id: 'money', amount: 10 ** 12 });
  const levels = new Map<number, number>();
  let money = 0;
  let answers = 0;
  const reload = () => {
    void ask('C2S_HEROS_REQ', {});
    void ask('C2S_ROLE_INFO', {});
  };
  hub.on('S2C_ENTER_GAME', reload, scope);
  hub.on(
    'S2C_HEROS_RET',
    (reply) => {
      for (const hero of reply.arr_hero) levels.set(hero.hero_id, hero.lv);
    },
    scope,
  );
  hub.on('S2C_ROLE_INFO', (reply) => (money = reply.res[1]!), scope);
  hub.on(
    'S2C_SYNC_NUM',
    (push) => (money = push.nums.find((each) => each.num_type === 1)?.num ?? money),
    scope,
  );
  const levelUp = async () => {
    const hero_id = random.pick([...levels.keys()]);
    const reply = await ask('C2S_HERO_LVUP_REQ', { hero_id, up_lv: 1 }, { reload });
    if (!reply) return;
    answers++;
    levels.set(hero_id, levels.get(hero_id)! + reply.up_lv);
  };
  const levelsOnServer = () => [...player.state.heroes.values()].map((hero) => [hero.hero_id, hero.lv]);
  const sum = () => levelsOnServer().reduce((total, [, lv]) => total + lv!, 0);

  reload();
  await pass(1);
  const before = sum();
  for (let cut = 0; cut < 200; cut++) {
    const quiet = random.int(1, 45);
    for (let step = 0; step < quiet; step++) {
      if (random.next() < 0.3) void levelUp();
      await pass(0.1);
    }
    // Frames in transit are lost in both directions.
    isDead = true;
    await pass(0.1);
    game.drop();
    isDead = false;
  }
  await pass(20);
  const requests = sent.filter((frame) => frame.startsWith('C2S_HERO_LVUP_REQ')).length;
  expect([...levels]).toEqual(levelsOnServer());
  expect(money).toBe(player.count('money'));
  expect(answers).toBeGreaterThan(100);
  expect(sum() - before).toBeGreaterThan(answers);
  expect(sum() - before).toBeLessThanOrEqual(requests);
});
