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

function pass(seconds: number): void {
  now += seconds * 1000;
  const due = timers.filter((timer) => timer.at <= now);
  timers = timers.filter((timer) => timer.at > now);
  for (const timer of due) timer.run();
}

beforeEach(() => {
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

/** A client that only notes what it hears. */
class Visitor {
  heard: [name: string, message?: object][] = [];
  readonly session: Session = game.connect({
    send: (frame) => {
      const { name, message } = game.protocol.decode(frame)!;
      // Any deed may bring news of a quest.
      if (name !== 'S2C_ROLE_QUEST_NOTIFY') this.heard.push([name, message]);
    },
    close: () => this.heard.push(['closed']),
  });

  send<N extends MessageName>(name: N, values: Sendable<N>): typeof this.heard {
    this.heard = [];
    this.session.receive(game.protocol.encode(name, values));
    return this.heard;
  }

  join(uid = 1): this {
    const { Uid, Rid, Ts, Token } = game.invite(uid);
    this.send('C2S_AUTH', { uid: Uid, rid: Rid, ts: Ts, token: Token, serv_id: 1 });
    return this;
  }
}

it('lets in who has a ticket, once', () => {
  const { Uid, Rid, Ts, Token } = game.invite(1);
  const ticket = { uid: Uid, rid: Rid, ts: Ts, token: Token, serv_id: 1 };
  const refused = [['S2C_ERROR', { code: codes.notIdentified }], ['closed']];
  for (const wrong of [{ token: '' }, { uid: 2 }, { rid: 99 }, { ts: 0 }, { serv_id: 2 }]) {
    expect(new Visitor().send('C2S_AUTH', { ...ticket, ...wrong })).toEqual(refused);
  }
  expect(new Visitor().send('C2S_ROLE_INFO', {})).toEqual(refused);

  const visitor = new Visitor();
  expect(visitor.send('C2S_AUTH', ticket)).toEqual([
    ['S2C_AUTH', { serv_ts: now, offset: 28_800_000, open_server_day: 30 }],
    ['S2C_ENTER_GAME', { is_created: false }],
  ]);
  expect(new Visitor().send('C2S_AUTH', ticket)).toEqual(refused);
  expect(visitor.send('C2S_ROLE_INFO', {})[0]?.[0]).toBe('S2C_ROLE_INFO');
});

it('answers whatever one player asks, however absurd, and the others go on', () => {
  const random = new Random(5);
  const oddities: Record<ValueType, (record: Layout | undefined) => unknown> = {
    int32: () => random.pick([0, 1, -1, 2, 1001, 106025, 900003, 2 ** 31 - 1, -(2 ** 31)]),
    uint32: () => random.pick([0, 1, 7, 900003, 2 ** 32 - 1]),
    int64: () => random.pick([0, 1, -1, 10, 2 ** 53 - 1, '9223372036854775807', '-9223372036854775808']),
    bool: () => random.next() < 0.5,
    double: () => random.pick([0, -1, 1e300]),
    string: () => random.pick(['', 'a', '<b>', '__proto__', 'constructor', '{0}', '山'.repeat(2000)]),
    record: (record) => oddity(record!),
  };
  const oddity = ({ fields }: Layout): object =>
    Object.fromEntries(
      fields.map(({ name, form, type, record }) => {
        const one = () => oddities[type](record);
        return [name, form === 'one' ? one() : form === 'list' ? [one(), one()] : {}];
      }),
    );
  const failures = vi.spyOn(console, 'error').mockImplementation(() => {});
  const visitor = new Visitor().join();
  const other = new Visitor().join(2);
  const requests = [...layoutsOf(bundles.messages())].filter(
    ([name]) => name.startsWith('C2S_') && name !== 'C2S_AUTH',
  );
  for (let round = 0; round < 20; round++) {
    for (const [name, layout] of requests) {
      const heard = visitor.send(name as MessageName, oddity(layout));
      expect([name, heard.at(-1)?.[0]]).not.toEqual([name, 'closed']);
    }
  }
  expect(failures.mock.calls).toEqual([]);
  failures.mockRestore();
  expect(game.playerOf(1, 1)!.items.filter(({ amount }) => !(amount >= 0))).toEqual([]);
  expect(other.send('C2S_MAIL', {})).toHaveLength(1);
});

it('refuses what nobody handles', () => {
  const visitor = new Visitor().join();
  expect(visitor.send('C2S_APPLY_FRIEND', {})).toEqual([['S2C_ERROR', { code: codes.unknown }]]);
  expect(visitor.send('C2S_LEAGUE_SET_QQ_REQ', { qq: '10001' })).toEqual([
    ['S2C_LEAGUE_SET_QQ_RET', { qq: '', code: codes.unknown }],
  ]);
});

it('takes the price of a level from the table, and tells what is left before it answers', () => {
  const visitor = new Visitor().join();
  const player = game.playerOf(1, 1)!;
  gatherCourt(player);
  player.give({ id: 'money', amount: 500_000 - player.count('money') });
  const hero = player.state.heroes.get(900032)!;
  const levelUp = (values: Sendable<'C2S_HERO_LVUP_REQ'>) =>
    visitor.send('C2S_HERO_LVUP_REQ', { hero_id: 900032, ...values });

  // Levels 1 and 2 cost 100 and 159; 50 are paid ahead.
  expect(levelUp({ up_lv: 2, add_exp: 50 }).slice(-2)).toEqual([
    ['S2C_SYNC_NUM', { nums: [{ num_type: 1, num: 499_691, data1: 0 }] }],
    ['S2C_HERO_LVUP_RET', { hero_id: 900032, up_lv: 2, add_exp: 50, code: 0 }],
  ]);
  // A miracle at level 3 gives three levels for 228, of which 50 are paid.
  levelUp({ up_lv: 3, miracle_lv: [3] });
  expect([hero.lv, player.count('money')]).toEqual([6, 499_513]);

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

it('cuts off who never logs in', () => {
  const [silent, player] = [new Visitor(), new Visitor().join()];
  pass(31);
  expect(silent.heard.at(-1)).toEqual(['closed']);
  expect(player.heard.map(([name]) => name)).not.toContain('closed');
});

it('cuts off who would have to hear too much at once', () => {
  const visitor = new Visitor().join();
  const hear = (times: number) => {
    visitor.heard = [];
    game.world.during(() => {
      for (let n = 0; n < times; n++) game.world.pushAll('S2C_ERROR', { code: 0 });
    });
    return visitor.heard.length;
  };
  expect(hear(200)).toBe(200);
  expect(hear(201)).toBe(1);
  expect(visitor.heard).toEqual([['closed']]);
});

it('creates a role under a name that nobody has', () => {
  const visitor = new Visitor().join();
  const taken = [...game.world.people.values()][0]!.name;
  const choose = (name: string) => visitor.send('C2S_SELECT_MEMBER', { member_id: 1001, name });
  expect(choose(taken)).toEqual([['S2C_ERROR', { code: 2050 }]]);
  expect(choose(`${taken}\u200b`)).toEqual([['S2C_ERROR', { code: 2050 }]]);
  expect(choose('Admin')).toEqual([['S2C_ERROR', { code: codes.wrongAmount }]]);
  expect(choose('一二三四五六七八九十')).toEqual([['S2C_ERROR', { code: codes.wrongAmount }]]);
  expect(choose('一二三四五六七八九')).toEqual([['S2C_SELECT_MEMBER', {}]]);
  expect(choose('Another')).toEqual([['S2C_ERROR', { code: 205 }]]);
  expect(new Visitor().join().heard.at(-1)).toEqual(['S2C_ENTER_GAME', { is_created: true }]);
});

it('begins a day for everyone, also for those who come later', () => {
  const visitor = new Visitor().join();
  new Visitor().join(2).session.end();
  const days = () => [1, 2].map((uid) => game.playerOf(uid, 1)!.person.day - game.world.day);
  pass(3 * 3600);
  expect(days()).toEqual([0, 0]);
  pass(3600);
  expect(days()).toEqual([0, -1]);
  new Visitor().join(2);
  expect(days()).toEqual([0, 0]);
  expect(visitor.heard.map(([name]) => name)).not.toContain('closed');
});

it('does what is typed, and says so when it can not', () => {
  const visitor = new Visitor().join();
  const says = (line: string) => {
    visitor.heard = [];
    return command(game, line);
  };
  const num = game.playerOf(1, 1)!.count('money') + 9;
  expect(says('give money 9')).toBe('done');
  expect(visitor.heard).toEqual([['S2C_SYNC_NUM', { nums: [{ num_type: 1, num, data1: 0 }] }]]);
  expect(says('push S2C_ERROR {"code": 7}')).toBe('done');
  expect(visitor.heard).toEqual([['S2C_ERROR', { code: 7 }]]);
  expect(says('clock +2h')).toBe('done');
  expect(visitor.heard.at(-1)).toEqual([
    'S2C_AUTH',
    { serv_ts: now + 7_200_000, offset: 28_800_000, open_server_day: 30 },
  ]);
  expect(says('heroes 15')).toBe('done');
  expect(visitor.heard[0]).toMatchObject(['S2C_HEROS_RET', { arr_hero: { length: 15 } }]);
  expect(says('vip 6')).toBe('done');
  expect(visitor.heard[0]).toMatchObject(['S2C_VIP_NOTIFY', { vip_lev: 6 }]);
  expect(says('help')).toContain('\nvip N ');
  const mistakes = [
    'vip much',
    'give money -5',
    'give gold 5',
    'never C2S_NOTHING',
    'push S2C_ERROR {',
    'clock soon',
  ];
  for (const line of mistakes) expect(says(line)).not.toBe('done');
  for (const amount of [2 ** 53 - 1, 2 ** 53 - 1]) says(`give money ${amount}`);
  expect(visitor.send('C2S_ROLE_INFO', {})).toMatchObject([['S2C_ROLE_INFO', { res: { 1: 2 ** 53 - 1 } }]]);
  expect(says('never C2S_MAIL')).toBe('done');
  expect(visitor.send('C2S_MAIL', {})).toEqual([]);
  expect(says('drop')).toBe('done');
  expect(visitor.heard).toEqual([['closed']]);
});
