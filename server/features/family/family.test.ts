/*
 * Tests children and marriages by sending requests to a game server, with two fresh players and a
 * new world for each test. The helpers put children directly into the state, so a test can start
 * at the stage it needs, and then send requests as a client would. A table covers the refusals and
 * checks that they change nothing, and the other tests follow children through lessons, exam,
 * proposals, refunds and dealings with bots.
 */
import { beforeEach, expect, it } from 'vitest';
import { ShareType } from '../../../src/features/chat/rules';
import {
  marriageCodes,
  powerBottle,
  ChildAdultMarriageStatus as Status,
} from '../../../src/features/family/rules';
import { itemInfo } from '../../../src/game/items';
import type { Messages, RequestName } from '../../../src/net/protocol/messages';
import type { GameServer } from '../../game';
import { openWorld } from '../../play';
import type { Player } from '../../player';
import { codes, Refusal } from '../../refusal';
import { type Adult, newAdult, nextChild } from './adults';
import { childCodes, createChild } from './children';

const day = 86_400;
const { Single, Propose, Expire, Rejected, Married } = Status;
const [boy, girl] = [0, 1];
const attr = { force: 4, intelligence: 3, politics: 2, charm: 1 };
let game: GameServer;
let player: Player;
let rival: Player;

function enter(uid: number): Player {
  const one = game.world.newPlayer(uid, 1);
  Object.assign(one.person, { memberId: 1001, name: `player ${uid}` });
  // Proposals look up their addressee among the people of the world, so the person has to be
  // registered there.
  one.world.people.set(one.rid, one.person);
  one.give(itemInfo('emoney', 1_000_000), itemInfo(powerBottle, 10), itemInfo(106018, 3));
  return one;
}

beforeEach(() => {
  // The clock stands still and `after` never calls back, so time passes only where a test moves
  // it.
  game = openWorld({ now: () => Date.UTC(2026, 4, 12), after: () => () => {} }).game;
  player = enter(1);
  rival = enter(2);
});

/**
 * Skips childhood and exam. The child is single and has no name, and all such children have the
 * same attributes.
 */
const grown = (parent: Player, sex: number, standing = 2): Adult => {
  const adult = newAdult({ child_id: nextChild(game.world), standing, name: '', sex, attr });
  parent.person.adults.push(adult);
  return adult;
};
/**
 * If no seat is free, createChild returns 0, the lookup finds nothing and the test fails at once.
 */
const born = (parent = player) =>
  parent.state.children.get(createChild(parent, { id: 800001, favor: 10 })) ?? expect.fail('no seat');

const ask = <N extends RequestName>(who: Player, name: N, values: Messages[N]) =>
  game.handle(who, name, values);
/**
 * By default the proposal is open to everyone, which is what rid 0 means, and is paid in the first
 * way.
 */
const propose = (who: Player, adult: Adult, rid = 0, cost_type = 0) =>
  ask(who, 'C2S_MARRIAGE_REQUEST', { child_id: adult.child_id, rid, cost_type });
const accept = (who: Player, adult: Adult, of: Player, suitor: Adult, target_type = 1) =>
  ask(who, 'C2S_MARRIAGE_ACCEPT', {
    child_id: adult.child_id,
    target_rid: of.rid,
    target_child_id: suitor.child_id,
    cost_type: 0,
    target_type,
  });
/**
 * The children are spread into an array because JSON.stringify writes a Map as an empty object,
 * which would hide changes to them.
 */
const everything = () =>
  JSON.stringify(
    [player, rival].map(({ items, state, person }) => [items, [...state.children], state.seats, person]),
  );

it.each<{ what: string; code: number; act: () => void; given?: () => void }>([
  {
    what: "lessons for another player's child",
    code: childCodes.missing,
    // The child is born while the arguments are built, so before the request is handled and the
    // state is recorded.
    act: () =>
      ask(player, 'C2S_CHILDREN_TRAIN_TRAIN', { param: [{ child_id: born(rival).child_id, times: 1 }] }),
  },
  {
    what: 'more lessons than the child has power for, in two parts',
    code: codes.wrongAmount,
    // Two lessons are within the child's power, so each entry would pass alone. The refusal is due
    // to the child being listed twice.
    act: () => {
      const lesson = { child_id: born().child_id, times: 2 };
      ask(player, 'C2S_CHILDREN_TRAIN_TRAIN', { param: [lesson, lesson] });
    },
  },
  {
    what: 'more lessons than the child has power for',
    code: childCodes.tired,
    // Three lessons are one more than a new child has stamina for; the test of the whole
    // upbringing gives two at a time.
    act: () => ask(player, 'C2S_CHILDREN_TRAIN_TRAIN', { param: [{ child_id: born().child_id, times: 3 }] }),
  },
  {
    what: 'an exam for a baby',
    code: childCodes.tooYoung,
    act: () => ask(player, 'C2S_CHILDREN_TRAIN_EXAM', { child_id: born().child_id }),
  },
  {
    what: 'an eleventh seat',
    code: childCodes.noMoreSeats,
    given: () => {
      player.state.seats = 10;
    },
    act: () => ask(player, 'C2S_CHILDREN_TRAIN_EXPAND', {}),
  },
  {
    what: 'a forbidden name for a grown child',
    code: childCodes.badName,
    act: () => {
      const { child_id } = grown(player, boy);
      ask(player, 'C2S_CHILDREN_SET_NAME', { child_id, child_type: 1, name: 'Admin' });
    },
  },
  {
    what: "a name that only differs from a sibling's by a line feed",
    code: childCodes.badName,
    // The first child gets its name directly, and a second one asks for the same name with a line
    // feed in it. Cleaning removes the line feed, so the names collide.
    act: () => {
      born().name = 'Wen';
      ask(player, 'C2S_CHILDREN_SET_NAME', { child_id: born().child_id, child_type: 0, name: 'We\nn' });
    },
  },
  {
    what: 'a proposal to oneself',
    code: codes.wrongAmount,
    act: () => propose(player, grown(player, boy), player.rid),
  },
  {
    what: 'a proposal to an unknown player',
    code: codes.wrongAmount,
    act: () => propose(player, grown(player, boy), 77),
  },
  {
    what: 'a marriage of two sons',
    code: marriageCodes.noMatch,
    // The suitor gets an open proposal to everyone. The request thus passes the checks of the
    // proposal and fails only because both are boys.
    act: () => {
      const suitor = grown(rival, boy);
      Object.assign(suitor, { status: Propose, propose_data: { propose_rid: 0 } });
      accept(player, grown(player, boy), rival, suitor);
    },
  },
  {
    what: 'an answer to a proposal for another player',
    code: marriageCodes.proposalOver,
    // Target type 2 claims that the proposal was seen in the chat. Since it was never shared
    // there, only its addressee could answer.
    act: () => {
      const suitor = grown(rival, girl);
      Object.assign(suitor, { status: Propose, propose_data: { propose_rid: 100_001 } });
      accept(player, grown(player, boy), rival, suitor, 2);
    },
  },
  {
    what: 'a second claim of the gifts of a marriage',
    code: marriageCodes.collected,
    // For a married child, `read` means that the gifts have been collected.
    act: () => {
      const adult = Object.assign(grown(player, boy), { status: Married, read: true });
      ask(player, 'C2S_MARRIAGE_GET_REWARD', { child_id: adult.child_id });
    },
  },
  {
    what: 'a refund without a proposal',
    code: marriageCodes.proposalOver,
    act: () => ask(player, 'C2S_MARRIAGE_GET_REFUND', { child_id: grown(player, boy).child_id }),
  },
])('refuses $what and changes nothing', ({ act, code, given }) => {
  given?.();
  let before = '';
  // Many cases create children before their request, which changes the state by itself. Wrapping
  // the handler records the state at the moment when the request arrives, after that preparation.
  // If a case sent no request, `before` would stay empty and the last comparison would fail.
  const handle = game.handle.bind(game);
  game.handle = (...request) => {
    before = everything();
    return handle(...request);
  };
  expect(act).toThrow(new Refusal(code));
  expect(everything()).toBe(before);
});

it('creates no child without a seat, and fills seats that were bought', () => {
  // Two children fill the seats of a new player, so the third attempt returns 0.
  for (let child = 0; child < 2; child++) born();
  expect(createChild(player, { id: 800001, favor: 10 })).toBe(0);
  const gems = player.count('emoney');
  ask(player, 'C2S_CHILDREN_TRAIN_EXPAND', {});
  // The third seat costs 90,000, and the birth that follows proves that it can be used.
  expect([player.count('emoney'), born().lev]).toEqual([gems - 90_000, 1]);
});

it('raises a child until its exam', () => {
  // The talent and the highest level are drawn at birth, so they are fixed here to make the number
  // of lessons predictable.
  const child = Object.assign(born(), { natural_type: 1, max_lev: 10, name: 'Wen' });
  const { child_id } = child;
  const strength = game.world.powerOf(player.person);
  const before = child.attr.force;
  // Two lessons use up the stamina, and a bottle restores it for the next round. The level is
  // checked again because a grown child can't recover and the request would be refused.
  while (child.lev < 10) {
    ask(player, 'C2S_CHILDREN_TRAIN_TRAIN', { param: [{ child_id, times: 2 }] });
    if (child.lev < 10) ask(player, 'C2S_CHILDREN_TRAIN_RECOVER_STAMINA', { child_id: [child_id] });
  }
  expect([child.exp, child.attr.force > before]).toEqual([0, true]);
  const power = game.world.powerOf(player.person);
  expect(power).toBeGreaterThan(strength);
  ask(player, 'C2S_CHILDREN_TRAIN_EXAM', { child_id });
  const [adult] = player.person.adults;
  expect(adult).toMatchObject({ child_id, name: 'Wen', status: Single, attr: child.attr });
  // The strength stays the same across the exam: the child's attributes move from the children to
  // the adults and are neither lost nor counted twice.
  expect([player.state.children.size, game.world.powerOf(player.person)]).toEqual([0, power]);
});

it('marries a child to the first of two players, and charges the other one nothing', () => {
  const suitor = grown(player, girl);
  const third = enter(3);
  const [first, second] = [grown(rival, boy), grown(third, boy)];
  propose(player, suitor);
  accept(rival, first, player, suitor);
  // The money is read before the attempt, as the refusal must come before the payment.
  const money = third.count('emoney');
  expect(() => accept(third, second, player, suitor)).toThrow(new Refusal(marriageCodes.tooLate));
  expect([third.count('emoney'), second.status]).toEqual([money, Single]);
  expect(suitor).toMatchObject({ status: Married, partner: { rid: rival.rid, child_id: first.child_id } });
  expect(first).toMatchObject({ status: Married, partner: { rid: player.rid, child_id: suitor.child_id } });
});

it('lets everyone accept a proposal to one player once it is shared in the chat', () => {
  const suitor = grown(player, girl);
  const third = enter(3);
  const chosen = grown(third, boy);
  propose(player, suitor, rival.rid);
  // The same request is sent twice, and only the sharing in between decides whether it is refused.
  const acceptInChat = () => accept(third, chosen, player, suitor, 2);
  expect(acceptInChat).toThrow(new Refusal(marriageCodes.proposalOver));
  player.person.lv = 3;
  const card = { type: ShareType.Marriage, rid: player.rid, child_id: suitor.child_id, name: suitor.name };
  ask(player, 'C2S_CHAT_TALK_REQ', { channel_id: 0, room_id: 1, content: JSON.stringify(card) });
  // The share is noted by the `heard` moment of the marriages, so the world has to catch up before
  // the proposal is open to everyone.
  game.world.catchUp();
  acceptInChat();
  expect(suitor).toMatchObject({ status: Married, partner: { rid: third.rid } });
});

// Of 54,000 gems four fifths return, which makes 43,200, whereas an item comes back whole.
it.each([
  { way: 0, item: 'emoney', back: 54_000 * 0.8 },
  { way: 1, item: 106018, back: 1 },
] as const)('refunds $back of $item for a proposal without success', ({ way, item, back }) => {
  const adult = grown(player, girl);
  // The same child goes through all three endings in turn. This works because each refund makes it
  // single again, ready for the next proposal.
  for (const end of ['reject', 'expire', 'withdraw']) {
    propose(player, adult, rival.rid, way);
    // Counted after the payment, so the difference at the end is the refund alone.
    const held = player.count(item);
    if (end === 'reject')
      ask(rival, 'C2S_MARRIAGE_REJECT', { target_rid: player.rid, target_child_id: adult.child_id });
    if (end === 'expire') game.world.moveClock(3 * day);
    // In the last case nothing has happened to the proposal yet. The refund request itself
    // withdraws it.
    expect(adult.status).toBe({ reject: Rejected, expire: Expire, withdraw: Propose }[end]);
    ask(player, 'C2S_MARRIAGE_GET_REFUND', { child_id: adult.child_id });
    expect([adult.status, player.count(item)]).toEqual([Single, held + back]);
  }
});

it('lets bots answer, propose and marry, and always offers candidates', () => {
  const { world } = game;
  world.startBots();
  // Eight children of alternating sex cover the standings from 1 to 7, with 1 used twice.
  const hopeful = Array.from({ length: 8 }, (_, at) => grown(player, at % 2, 1 + (at % 7)));
  const waiting = grown(player, boy, 7);
  // These children never took the exam that would make the player await suitors, so the visit is
  // planned by hand.
  world.plan(world.now, 'suitorComes', { rid: player.rid });
  player.give(itemInfo('emoney', 9_000_000));
  for (const adult of hopeful) propose(player, adult);
  world.moveClock(2 * day);

  const states = hopeful.map(({ status }) => status);
  expect(states).toContain(Married);
  // Each proposal has either been accepted or is still waiting. None has expired after two days.
  expect(states.every((status) => status === Married || status === Propose)).toBe(true);
  const letters = ask(
    player,
    'C2S_MARRIAGE_GET_REQUEST_LIST',
    {},
  ) as Messages['S2C_MARRIAGE_GET_REQUEST_LIST'];
  expect(letters.req_list.length).toBeGreaterThan(3);

  const request = { child_id: waiting.child_id };
  const list = () =>
    ask(player, 'C2S_MARRIAGE_BLIND_DATE_LIST', request) as Messages['S2C_MARRIAGE_BLIND_DATE_LIST'];
  const first = list().blind_date_list;
  expect(first.length).toBeGreaterThan(2);
  expect(first.every(({ sex, standing }) => sex === girl && standing === 7)).toBe(true);
  const [chosen] = first;
  // Makes a candidate unavailable by marrying it to a new son of the rival with the same standing.
  const takeAway = ({ rid, child_id }: (typeof first)[number]) =>
    ask(rival, 'C2S_MARRIAGE_ACCEPT', {
      child_id: grown(rival, boy, 7).child_id,
      target_rid: rid,
      target_child_id: child_id,
      cost_type: 0,
      target_type: 1,
    });
  takeAway(chosen!);
  // A list with candidates left isn't drawn again. Only the one who was taken disappears, and the
  // order stays.
  expect(list().blind_date_list).toEqual(first.slice(1));
  rival.give(itemInfo('emoney', 9_000_000));
  for (const other of first.slice(1)) takeAway(other);
  // Once the last candidate is gone, the next request draws a new list without waiting for the old
  // one to expire.
  expect(list().blind_date_list.length).toBeGreaterThan(2);
});
