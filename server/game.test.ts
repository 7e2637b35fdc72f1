/*
 * Tests the game server through whole connections: `TestClient` encodes a request, hands it to its
 * session and collects the decoded frames that come back. Before each test a new world is opened
 * on a simulated clock, where `now` and `timers` stand still until `pass` moves them. Requests are
 * answered synchronously, so a test can compare what `send` returns at once. Some tests also read
 * or change the world directly through `game`.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { type Layout, layoutsOf, type ValueType } from '../src/net/protocol/layout';
import type { MessageName, Sendable } from '../src/net/protocol/messages';
import { gatherCourt } from '../test/court';
import { command } from './console';
import { bundles } from './data';
import { heroCodes } from './features/heroes/heroes';
import type { GameServer } from './game';
import { openWorld } from './play';
import { Random } from './random';
import { codes } from './refusal';
import type { Session } from './session';

let game: GameServer;
let now: number;
let timers: { at: number; run: () => void }[];

/**
 * Sets the clock to its final value first, so a timer that runs late sees the new time. Due timers
 * leave the list before any of them runs; one that is set meanwhile stays for a later call.
 */
function pass(seconds: number): void {
  now += seconds * 1000;
  const due = timers.filter((timer) => timer.at <= now);
  timers = timers.filter((timer) => timer.at > now);
  for (const timer of due) timer.run();
}

beforeEach(() => {
  // 20:00 at the server's offset of eight hours, so midnight is four hours away.
  now = Date.UTC(2024, 4, 10, 12);
  timers = [];
  game = openWorld({
    now: () => now,
    after(seconds, run) {
      const timer = { at: now + seconds * 1000, run };
      timers.push(timer);
      return () => {
        timers = timers.filter((other) => other !== timer);
      };
    },
  }).game;
});

/** Records the messages it receives. */
class TestClient {
  received: [name: string, message?: object][] = [];
  readonly session: Session = game.connect({
    send: (frame) => {
      const { name, message } = game.protocol.decode(frame)!;
      // Almost any deed can update a quest.
      if (name !== 'S2C_ROLE_QUEST_NOTIFY') this.received.push([name, message]);
    },
    close: () => this.received.push(['closed']),
  });

  /**
   * Returns just what arrives during this request, pushed messages included, since the earlier
   * ones are cleared first.
   */
  send<N extends MessageName>(name: N, values: Sendable<N>): typeof this.received {
    this.received = [];
    this.session.receive(game.protocol.encode(name, values));
    return this.received;
  }

  /**
   * Leaves the login's messages in `received`. A second client that joins with the same `uid`
   * takes over the player, and the first is disconnected.
   */
  join(uid = 1): this {
    const { Uid, Rid, Ts, Token } = game.issueTicket(uid);
    this.send('C2S_AUTH', { uid: Uid, rid: Rid, ts: Ts, token: Token, serv_id: 1 });
    return this;
  }
}

it('accepts a ticket once', () => {
  const { Uid, Rid, Ts, Token } = game.issueTicket(1);
  const ticket = { uid: Uid, rid: Rid, ts: Ts, token: Token, serv_id: 1 };
  const refused = [['S2C_ERROR', { code: codes.notIdentified }], ['closed']];
  // Each entry spoils one field of a valid ticket. Failed attempts don't use it up, so the correct
  // one below still works.
  for (const wrong of [{ token: '' }, { uid: 2 }, { rid: 99 }, { ts: 0 }, { serv_id: 2 }]) {
    expect(new TestClient().send('C2S_AUTH', { ...ticket, ...wrong })).toEqual(refused);
  }
  expect(new TestClient().send('C2S_ROLE_INFO', {})).toEqual(refused);

  const client = new TestClient();
  expect(client.send('C2S_AUTH', ticket)).toEqual([
    ['S2C_AUTH', { serv_ts: now, offset: 28_800_000, open_server_day: 30 }],
    ['S2C_ENTER_GAME', { is_created: false }],
  ]);
  // The ticket is gone after its first use, and the failed attempt must not disconnect the player
  // who is logged in.
  expect(new TestClient().send('C2S_AUTH', ticket)).toEqual(refused);
  expect(client.send('C2S_ROLE_INFO', {})[0]?.[0]).toBe('S2C_ROLE_INFO');
});

it('answers all kinds of invalid requests, without effect on other players', () => {
  // A fixed seed repeats the same values in each run, so a failure can be reproduced.
  const random = new Random(5);
  // Mixes the limits of the integer types with plausible IDs, names inherited by plain objects and
  // an overlong text. The 64-bit limits are strings because numbers are exact only up to about 2
  // ** 53.
  const invalidValues: Record<ValueType, (record: Layout | undefined) => unknown> = {
    int32: () => random.pick([0, 1, -1, 2, 1001, 106025, 900003, 2 ** 31 - 1, -(2 ** 31)]),
    uint32: () => random.pick([0, 1, 7, 900003, 2 ** 32 - 1]),
    int64: () => random.pick([0, 1, -1, 10, 2 ** 53 - 1, '9223372036854775807', '-9223372036854775808']),
    bool: () => random.next() < 0.5,
    double: () => random.pick([0, -1, 1e300]),
    string: () => random.pick(['', 'a', '<b>', '__proto__', 'constructor', '{0}', '山'.repeat(2000)]),
    record: (record) => invalidRecord(record!),
  };
  const invalidRecord = ({ fields }: Layout): object =>
    Object.fromEntries(
      fields.map(({ name, form, type, record }) => {
        // A record's fields lead back to `invalidRecord`, so nested messages are filled too. Lists
        // get two values, and the remaining form gets an empty object.
        const one = () => invalidValues[type](record);
        return [name, form === 'one' ? one() : form === 'list' ? [one(), one()] : {}];
      }),
    );
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
  const client = new TestClient().join();
  const other = new TestClient().join(2);
  const requests = [...layoutsOf(bundles.messages())].filter(
    ([name]) => name.startsWith('C2S_') && name !== 'C2S_AUTH',
  );
  for (let round = 0; round < 20; round++) {
    for (const [name, layout] of requests) {
      const received = client.send(name as MessageName, invalidRecord(layout));
      // Comparing the pair puts the request's name into the failure message. A refusal is fine, a
      // closed connection is not.
      expect([name, received.at(-1)?.[0]]).not.toEqual([name, 'closed']);
    }
  }
  expect(errors.mock.calls).toEqual([]);
  errors.mockRestore();
  // Written as a negation to catch `NaN` too, which `amount < 0` would miss.
  expect(game.playerOf(1, 1)!.items.filter(({ amount }) => !(amount >= 0))).toEqual([]);
  expect(other.send('C2S_MAIL', {})).toHaveLength(1);
});

it('refuses unknown requests', () => {
  const client = new TestClient().join();
  expect(client.send('C2S_APPLY_FRIEND', {})).toEqual([['S2C_ERROR', { code: codes.unknown }]]);
  // This request has a reply with a `code` field, so the refusal arrives there and not in
  // `S2C_ERROR`.
  expect(client.send('C2S_LEAGUE_SET_QQ_REQ', { qq: '10001' })).toEqual([
    ['S2C_LEAGUE_SET_QQ_RET', { qq: '', code: codes.unknown }],
  ]);
});

it('takes the price of a level from the table, and sends the new counts before the reply', () => {
  const client = new TestClient().join();
  const player = game.playerOf(1, 1)!;
  gatherCourt(player);
  // Gives the difference, which makes the balance exactly 500,000.
  player.give({ id: 'money', amount: 500_000 - player.count('money') });
  const hero = player.state.heroes.get(900032)!;
  const levelUp = (values: Sendable<'C2S_HERO_LVUP_REQ'>) =>
    client.send('C2S_HERO_LVUP_REQ', { hero_id: 900032, ...values });

  // Levels 1 and 2 cost 100 and 159; 50 are paid in advance.
  expect(levelUp({ up_lv: 2, add_exp: 50 }).slice(-2)).toEqual([
    ['S2C_SYNC_NUM', { nums: [{ num_type: 1, num: 499_691, data1: 0 }] }],
    ['S2C_HERO_LVUP_RET', { hero_id: 900032, up_lv: 2, add_exp: 50, code: 0 }],
  ]);
  // With a miracle at level 3, three levels cost 228, of which 50 are paid.
  levelUp({ up_lv: 3, miracle_lv: [3] });
  // Level 1 + 2 + 3 = 6. The balance was 500,000 - 259 - 50 = 499,691, and 228 - 50 = 178 more are
  // taken.
  expect([hero.lv, player.count('money')]).toEqual([6, 499_513]);

  // The hero is at level 6: 90 more levels end at 96 and fail on the price, while 95 more would
  // end at 101, past the top.
  const refusals: [Sendable<'C2S_HERO_LVUP_REQ'>, number][] = [
    [{ hero_id: 900058 + 1 }, heroCodes.missing],
    [{ up_lv: 95 }, heroCodes.atTop],
    [{ up_lv: 4_000_000_000 }, heroCodes.atTop],
    [{ up_lv: 1, add_exp: -100_000 }, codes.wrongAmount],
    [{ up_lv: 0, add_exp: 10 ** 9 }, codes.wrongAmount],
    [{ up_lv: 1, miracle_lv: [6] }, codes.wrongAmount],
    [{ up_lv: 90 }, codes.notEnough],
  ];
  for (const [values, code] of refusals) {
    const { miracle_lv, ...echo } = { hero_id: 900032, ...values };
    expect(levelUp(values)).toMatchObject([['S2C_HERO_LVUP_RET', { ...echo, code }]]);
  }
  expect([hero.lv, hero.exp, player.count('money')]).toEqual([6, 0, 499_513]);
});

it('closes connections that never log in', () => {
  const [silent, active] = [new TestClient(), new TestClient().join()];
  // One second past the login timeout. Both clients' timers run, but the one that joined has a
  // player and stays.
  pass(31);
  expect(silent.received.at(-1)).toEqual(['closed']);
  expect(active.received.map(([name]) => name)).not.toContain('closed');
});

it('closes connections with too many queued messages', () => {
  const client = new TestClient().join();
  const receive = (times: number) => {
    client.received = [];
    // The batch holds the messages back until its end, so they queue up. 200 still go out; with
    // 201 the client gets none of them and is closed.
    game.world.batch(() => {
      for (let n = 0; n < times; n++) game.world.pushAll('S2C_ERROR', { code: 0 });
    });
    return client.received.length;
  };
  expect(receive(200)).toBe(200);
  expect(receive(201)).toBe(1);
  expect(client.received).toEqual([['closed']]);
});

it('creates a role under a unique and valid name', () => {
  const client = new TestClient().join();
  const taken = [...game.world.people.values()][0]!.name;
  const choose = (name: string) => client.send('C2S_SELECT_MEMBER', { member_id: 1001, name });
  expect(choose(taken)).toEqual([['S2C_ERROR', { code: 2050 }]]);
  // An invisible zero-width space doesn't make a name different.
  expect(choose(`${taken}\u200b`)).toEqual([['S2C_ERROR', { code: 2050 }]]);
  expect(choose('Admin')).toEqual([['S2C_ERROR', { code: codes.wrongAmount }]]);
  expect(choose('一二三四五六七八九十')).toEqual([['S2C_ERROR', { code: codes.wrongAmount }]]);
  expect(choose('一二三四五六七八九')).toEqual([['S2C_SELECT_MEMBER', {}]]);
  expect(choose('Another')).toEqual([['S2C_ERROR', { code: 205 }]]);
  expect(new TestClient().join().received.at(-1)).toEqual(['S2C_ENTER_GAME', { is_created: true }]);
});

it('starts the day for online players at midnight, and for others at their next login', () => {
  const client = new TestClient().join();
  // Logs the second player in and out, so that it exists but is offline at midnight.
  new TestClient().join(2).session.end();
  const days = () => [1, 2].map((uid) => game.playerOf(uid, 1)!.person.day - game.world.day);
  // Reaches 23:00; the next hour brings midnight.
  pass(3 * 3600);
  expect(days()).toEqual([0, 0]);
  pass(3600);
  expect(days()).toEqual([0, -1]);
  new TestClient().join(2);
  expect(days()).toEqual([0, 0]);
  expect(client.received.map(([name]) => name)).not.toContain('closed');
});

it('runs console commands, and reports invalid ones', () => {
  const client = new TestClient().join();
  const run = (line: string) => {
    client.received = [];
    return command(game, line);
  };
  // Read before the command runs, since the push carries the new total and not the 9 added.
  const num = game.playerOf(1, 1)!.count('money') + 9;
  expect(run('give money 9')).toBe('done');
  expect(client.received).toEqual([['S2C_SYNC_NUM', { nums: [{ num_type: 1, num, data1: 0 }] }]]);
  expect(run('push S2C_ERROR {"code": 7}')).toBe('done');
  expect(client.received).toEqual([['S2C_ERROR', { code: 7 }]]);
  expect(run('clock +2h')).toBe('done');
  expect(client.received.at(-1)).toEqual([
    'S2C_AUTH',
    { serv_ts: now + 7_200_000, offset: 28_800_000, open_server_day: 30 },
  ]);
  expect(run('heroes 15')).toBe('done');
  expect(client.received[0]).toMatchObject(['S2C_HEROS_RET', { arr_hero: { length: 15 } }]);
  expect(run('vip 6')).toBe('done');
  expect(client.received[0]).toMatchObject(['S2C_VIP_NOTIFY', { vip_lev: 6 }]);
  expect(run('help')).toContain('\nvip N ');
  const mistakes = [
    'vip much',
    'give money -5',
    'give gold 5',
    'never C2S_NOTHING',
    'push S2C_ERROR {',
    'clock soon',
    'clock +999999d',
    'clock -999999d',
  ];
  for (const line of mistakes) expect(run(line)).not.toBe('done');
  // The second gift would exceed the largest exact integer; the count stays at that limit.
  for (const amount of [2 ** 53 - 1, 2 ** 53 - 1]) run(`give money ${amount}`);
  expect(client.send('C2S_ROLE_INFO', {})).toMatchObject([['S2C_ROLE_INFO', { res: { 1: 2 ** 53 - 1 } }]]);
  expect(run('never C2S_MAIL')).toBe('done');
  expect(client.send('C2S_MAIL', {})).toEqual([]);
  expect(run('drop')).toBe('done');
  expect(client.received).toEqual([['closed']]);
});
