/*
 * Tests the family features with a real client and a test server that share one simulated world.
 * The helpers born and grown write children straight into the state of the server, and reload
 * makes the client fetch them. The tests then tap screens or call the proxies, and move time on
 * with world.step, without which no answer arrives. Many of them end with expectAgreement, which
 * compares what both sides believe. Faults such as late, refused or lost answers are set on the
 * server before the request they should hit.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { command } from '../../../server/console';
import { grantBeauty } from '../../../server/features/beauties/beauties';
import { type Adult, newAdult, nextChild, portraitOf } from '../../../server/features/family/adults';
import { createChild } from '../../../server/features/family/children';
import { propose } from '../../../server/features/family/proposals';
import { TestWorld } from '../../../test/world';
import { ports } from '../../core/ports';
import { type Refill, refill, spend } from '../../core/refill';
import { GameData } from '../../core/services';
import { storage } from '../../core/storage';
import { stage } from '../../engine/stage';
import { attributeNames, attributeTypes } from '../../game/attributes';
import { itemInfo } from '../../game/items';
import { screens } from '../../ui/screens';
import { beautyTemplates } from '../beauties/tables';
import { ChildInfo } from './children/ChildInfo';
import type { QVChildSetName } from './children/naming';
import type { QVChild } from './children/QVChild';
import type { QVChildBirth } from './children/QVChildBirth';
import { getChildDialogAudio } from './children/voices';
import { ChildAdultPartnerInfo } from './marriage/adults';
import type { QVMarriage } from './marriage/QVMarriage';
import { readShare, writeShare } from './marriage/share';
import {
  addExperience,
  childSettings,
  MarriagePartnerType,
  powerBottle,
  powerRule,
  ChildAdultMarriageStatus as Status,
} from './rules';
import { childLines } from './tables';

const hour = 3_600_000;
const attr = { force: 40, intelligence: 30, politics: 20, charm: 10 };
const mother = { id: 800001, favor: 100 };
let world: TestWorld;

beforeEach(async () => {
  world = await TestWorld.enter({
    player: (player) => {
      player.give(itemInfo('emoney', 90_000_000), itemInfo(powerBottle, 500), itemInfo(106018, 30));
      // The seat label in the birth test, 2/5, depends on this number.
      player.state.seats = 5;
    },
  });
});
afterEach(() => {
  // Spies on Math.random, the console and the ports are shared by all tests, so they must be
  // removed before the next one starts.
  vi.restoreAllMocks();
  world.end();
});

/**
 * Adds an adult to the player on the server only; the client learns of it with the next reload.
 * The standing runs from 1 to 7 with the id: 14 gives 1 and 20 gives 7. The fields in more are
 * assigned last and win.
 */
const grown = (sex: number, more: Partial<Adult> = {}): Adult => {
  const child_id = nextChild(world.server.world);
  const adult = newAdult({ child_id, standing: 1 + (child_id % 7), name: `No ${child_id}`, sex, attr });
  world.player.person.adults.push(Object.assign(adult, more));
  return adult;
};
/**
 * Creates a minor on the server and returns the server's own object, so tests can read later
 * changes from it. The level limit of 10 and the name are set here to give known texts such as
 * 4/10, unless more replaces them.
 */
const born = (more: object = {}) => {
  const child = world.player.state.children.get(createChild(world.player, mother))!;
  return Object.assign(child, { natural_type: 1, max_lev: 10, name: `Little ${child.child_id}` }, more);
};
/**
 * The three requests are sent together without waiting for each; the step afterwards gives their
 * answers time to arrive.
 */
async function reload(): Promise<void> {
  GameData.ChildProxy.requestChildInfos();
  GameData.MarriageProxy.requestChildInfos();
  GameData.MarriageProxy.requestProposalListFromOthers();
  await world.step(0.2);
}

/** Compares the children, the money and the strength on client and server. */
function expectAgreement(): void {
  // Both sides are reduced to plain lists of the same shape, so that one comparison reports every
  // difference. The letters are sorted on both sides, because the server's are gathered person by
  // person, in an order that the client's list need not share. Strength is added up from the
  // client's shares for each attribute and compared with the server's total.
  const { player, server } = world;
  const { ChildProxy, MarriageProxy, ItemProxy, UserProxy } = GameData;
  const rule = powerRule(player.person.vip);
  // The server keeps stamina as it was at last_stamina_calc_time, while the client gives the
  // present power. The server's value is therefore refilled up to this moment before the two are
  // compared.
  const { now } = server.world;
  expect({
    minors: ChildProxy.getChildInfos().map((child) => [
      ...[child.child_id, child.name, child.lev, child.exp, child.power, child.base_attribute],
    ]),
    seats: ChildProxy.ownSeatNum,
    adults: MarriageProxy.getChildInfos().map((adult) => [
      ...[adult.child_id, adult.name, adult.status, adult.read, adult.partner?.child_id],
    ]),
    letters: MarriageProxy.proposalListFromOthers.map(({ child_id }) => child_id).sort(),
    money: [ItemProxy.getItemCount('emoney'), ItemProxy.getItemCount(powerBottle)],
    strength: attributeTypes.map((kind) =>
      Object.values(UserProxy.strength).reduce((sum, share) => sum + share(kind), 0),
    ),
  }).toEqual({
    minors: [...player.state.children.values()].map((child) => [
      ...[child.child_id, child.name, child.lev, child.exp],
      refill({ value: child.stamina, since: child.last_stamina_calc_time }, rule, now).value,
      child.attr,
    ]),
    seats: player.state.seats,
    adults: player.person.adults.map((adult) => [
      ...[adult.child_id, adult.name, adult.status, adult.read, adult.partner?.child_id],
    ]),
    letters: [...server.world.people.values()]
      .flatMap(({ adults }) => adults)
      .filter(({ propose_data }) => propose_data?.propose_rid === player.rid)
      .map(({ child_id }) => child_id)
      .sort(),
    money: [player.count('emoney'), player.count(powerBottle)],
    strength: attributeTypes.map((kind) => server.world.strengthOf(player.person)[attributeNames[kind]]),
  });
}

// The expected values show a period of three hours. In the first case seven hours pass: two
// periods give 2 power and move the start from hour 1 to hour 7, and the seventh hour counts
// towards the next. In the second, ten hours would hold three periods, but the value stops at 4
// and the start moves by one period only. In the third, two hours are too short for a refill, and
// the lesson moves the start to hour 3, so they are lost.
it.each<{ what: string; vip: number; state: Refill; lessons?: number; hours: number; after: Refill }>([
  {
    what: 'refills, and keeps the time of the next period',
    vip: 0,
    state: { value: 0, since: hour },
    hours: 8,
    after: { value: 2, since: 7 * hour },
  },
  {
    what: 'grows at once with a higher limit',
    vip: 5,
    state: { value: 3, since: hour },
    hours: 11,
    after: { value: 4, since: 4 * hour },
  },
  {
    what: 'restarts its period with each lesson',
    vip: 0,
    state: { value: 1, since: hour },
    lessons: 1,
    hours: 3,
    after: { value: 0, since: 3 * hour },
  },
])('the power of a child $what', ({ vip, state, lessons, hours, after }) => {
  const rule = powerRule(vip);
  // A case without lessons only refills; one with lessons goes through spend.
  expect(lessons ? spend(state, rule, lessons, hours * hour) : refill(state, rule, hours * hour)).toEqual(
    after,
  );
});

it('adds experience over several levels, and drops the rest at the highest one', () => {
  // 15 + 40 makes 55 points. Levels 9 and 10 take 50 of them together, which leaves 5 at level 11.
  expect(addExperience({ lev: 9, exp: 15, max_lev: 20 }, 40)).toEqual({ lev: 11, exp: 5 });
  // With 10 as the highest level only one step is possible, and the points left over become 0
  // instead of being kept.
  expect(addExperience({ lev: 9, exp: 15, max_lev: 10 }, 40)).toEqual({ lev: 10, exp: 0 });
});

it('presents each newborn child, and opens the nursery with the selected one', async () => {
  const { player, server } = world;
  grantBeauty(player, beautyTemplates.all[0]!.beauty_id);
  GameData.BeautyProxy.requestInfos();
  await world.step(0.2);
  // The server draws 0 only during the greeting; normal chance returns before the command below.
  const next = vi.spyOn(server.world.random, 'next').mockReturnValue(0);
  // The greeting runs beside the step, not before it, because its answer needs the time that the
  // step provides.
  await Promise.all([GameData.GreetingProxy.greet(false), world.step(1)]);
  next.mockRestore();
  expect(command(server, 'bear 1')).toBe('done');
  await world.step(1);
  const [first, second] = [...player.state.children.keys()];
  // The card is looked up at each use, as the second child may be shown by another screen object
  // than the first.
  const card = () => screens.get('UI_ChildBirth') as QVChildBirth;
  expect(card().params.child_id).toBe(first);
  await world.tap(card().ui.btn_no);
  await world.step(1);
  // The second child had to wait: its card appears only after the first one is closed.
  expect(card().params.child_id).toBe(second);
  await world.tap(card().ui.btn_yes);
  await world.step(1);
  expect(screens.isOpen('UI_ChildBirth')).toBe(false);
  expect((screens.get('UI_Child') as QVChild).ui.lab_seats.text).toBe('Offspring: 2/5');
  expectAgreement();
});

it('raises a child by taps, and shows the gains sent by the server', async () => {
  // The empty name matters, because the test gives the child its first name through the dialog.
  const child = born({ lev: 4, exp: 10, name: '' });
  await reload();
  const hall = (await screens.open('UI_Child')) as QVChild;
  await world.step(3);
  await world.tap(hall.ui.node_name.ui.btn_setname);
  await world.step(0.5);
  const naming = screens.get('UI_ChildSetName') as QVChildSetName;
  // The suggestion is random, so it is read from the field and later compared with both the server
  // and the hall.
  const offered = naming.ui.input_name.text;
  await world.tap(naming.ui.btn_ok);
  await world.step(1);
  expect([child.name, hall.ui.node_name.ui.lab_name.text]).toEqual([offered, offered]);
  const { btn_foster: train } = hall.ui.node_details.ui;
  const before = child.attr.force;
  // The new data of the child comes a second late. Half a second after the tap the hall must still
  // show level 4; one more second brings level 5 together with the gain.
  world.server.faults.late('C2S_CHILDREN_GET_MINOR', 1);
  await world.tap(train);
  await world.step(0.5);
  expect(world.texts).toContain('Level: 4/10');
  await world.step(1);
  // The gain is measured on the server's child, so the test need not know how large a lesson's
  // gain is.
  const gain = child.attr.force - before;
  expect(world.texts).toEqual(expect.arrayContaining(['Level: 5/10', `Force +${gain}`]));

  await world.tap(train);
  await world.step(2);
  // The second lesson uses up the power, so the button for lessons gives way to the one that
  // restores it.
  expect([train.active, hall.ui.node_details.ui.btn_recover.active]).toEqual([false, true]);
  expectAgreement();
});

it('shows the selected child, even while the server is late with a new level', async () => {
  for (const lev of [5, 7]) born({ lev, exp: 10 });
  await reload();
  const { ui } = (await screens.open('UI_Child')) as QVChild;
  await world.step(1);
  // The answer stays away for five seconds. Both visits below happen within the first two, so they
  // show what the hall does while it waits.
  world.server.faults.late('C2S_CHILDREN_GET_MINOR', 5);
  await world.tap(ui.node_details.ui.btn_foster);
  await world.step(1);
  const levels: string[] = [];
  // The test goes to the other child and back: seat 1 must show its own level 7, and seat 0 still
  // the old level 5.
  for (const seat of [1, 0]) {
    await world.tap(ui.list_seat.cellAt(seat)!);
    await world.step(0.5);
    levels.push(ui.node_details.ui.lab_lv.text);
  }
  // Now the late answer has arrived, and the selected child moves from 5 to 6.
  await world.step(5);
  levels.push(ui.node_details.ui.lab_lv.text);
  expect(levels).toEqual(['Level: 7/10', 'Level: 5/10', 'Level: 6/10']);
});

it("shows the next child's line when the eldest has left", async () => {
  // Level 10 is the limit set by born, so this child can take its exam and leave.
  const { child_id } = born({ lev: 10 });
  born();
  await reload();
  const { ui } = (await screens.open('UI_Child', { child_id })) as QVChild;
  await world.step(3);
  await world.tap(ui.node_details.ui.btn_exam);
  await world.step(5);
  // All babies share the first line, so the expected text does not depend on chance.
  expect(ui.node_stage.ui.lab_talk.text).toBe(childLines.get(1)!.description);
});

it('counts two quick taps as two lessons', async () => {
  const child = born();
  await reload();
  const { ChildProxy } = GameData;
  // No time passes between the three calls, so no answer can have come. The client must count its
  // own open requests against the 2 power of the child, and refuse the third.
  expect([1, 2, 3].map(() => ChildProxy.requestFoster(child.child_id))).toEqual([true, true, false]);
  await world.step(1);
  expect([child.lev, child.stamina]).toEqual([2, 0]);
  expectAgreement();
});

it('counts no power twice that refills during a lesson', async () => {
  const { now } = world.server.world;
  // The next power is due three seconds from now.
  const child = born({ stamina: 1, last_stamina_calc_time: now - childSettings.powerPeriod + 3000 });
  await reload();
  await world.step(2);
  // About 2.2 seconds have passed when the lesson is asked for, and its answer takes three more.
  // The due time of the old period falls in between. The lesson restarts the period, so the client
  // must not add that power when the answer comes.
  world.server.faults.late('C2S_CHILDREN_TRAIN_TRAIN', 3);
  GameData.ChildProxy.requestFoster(child.child_id);
  await world.step(5);
  expect(child.stamina).toBe(0);
  expectAgreement();
});

it('teaches all other children while one has its last lesson', async () => {
  // The eldest is one lesson away from its limit of 50; the other child is new.
  const [eldest, other] = [born({ max_lev: 50, lev: 49, exp: 95 }), born()];
  await reload();
  const { ChildProxy } = GameData;
  ChildProxy.requestFoster(eldest.child_id);
  // Power is left, but the lesson under way already leads to the highest level, so a second one is
  // refused.
  expect(ChildProxy.requestFoster(eldest.child_id)).toBe(false);
  ChildProxy.requestQuickFoster();
  await world.step(1);
  // The eldest keeps 1 of its 2 power, as only its single lesson was counted. The other child
  // spends both.
  expect([eldest.lev, eldest.stamina, other.lev, other.stamina]).toEqual([50, 1, 2, 0]);
  expectAgreement();
});

it('shows the progress of the only child that learns, also if another one is selected', async () => {
  // The selected child is at its limit and cannot learn, so the progress can only come from the
  // one at level 6.
  const { child_id } = born({ lev: 10 });
  born({ lev: 6 });
  await reload();
  const { ui } = (await screens.open('UI_Child', { child_id })) as QVChild;
  await world.step(1);
  await world.tap(ui.btn_quickfoster);
  await world.step(0.5);
  expect(world.texts).toContain('Upgrade');
});

it('agrees with the server about all children, despite errors and lost connections', async () => {
  const { ChildProxy, MarriageProxy } = GameData;
  const { faults, world: realm } = world.server;
  // Errors are kept silent here but collected, and the last check demands that there were none.
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
  let seed = 5;
  const draw = (count: number) => {
    // A small generator with a constant start gives the same sequence of choices on each run, so a
    // failure can be repeated. The first call turns 5 into 241355, and draw(1000) then returns
    // 355. Products stay far below the limit of exact integers.
    seed = (seed * 48_271) % 2_147_483_647;
    return seed % count;
  };
  // Chance on the client uses the same sequence, so one more or one less call changes every later
  // choice.
  vi.spyOn(Math, 'random').mockImplementation(() => draw(1000) / 1000);
  // Questions are answered at once: alerts with yes, and opened screens by calling their
  // onConfirm, without showing anything. Otherwise an action that asks first would wait for a tap.
  vi.spyOn(ports, 'alert').mockResolvedValue(true);
  vi.spyOn(ports, 'open').mockImplementation((_, ...[params]) => {
    (params as { onConfirm?: () => void } | undefined)?.onConfirm?.();
  });
  for (let n = 0; n < 3; n++) born();
  for (let n = 0; n < 6; n++) grown(n % 2);
  await reload();
  // An empty list counts as length 1, since a remainder by 0 is NaN. The result is then undefined,
  // and the callers below turn it into id 0 or skip the action.
  const anyone = <T>(list: readonly T[]): T | undefined => list[draw(list.length || 1)];
  const minor = () => anyone(ChildProxy.getChildInfos())?.child_id ?? 0;
  const adult = () => anyone(MarriageProxy.getChildInfos());
  // Actions are drawn without asking whether they make sense at the time. Lessons without power,
  // exams too early and ids of 0 are part of the test.
  const actions = [
    () => ChildProxy.requestFoster(minor(), 1 + draw(2)),
    () => ChildProxy.requestFoster(minor()),
    () => ChildProxy.requestQuickFoster(),
    () => ChildProxy.requestQuickRecover(),
    () => ChildProxy.requestRecoverPower(minor()),
    () => ChildProxy.requestRename(minor(), `Name ${draw(20)}`),
    () => ChildProxy.requestExam(minor()),
    () => ChildProxy.requestAddSeat(),
    () => MarriageProxy.requestInterMarriage(0, adult()?.child_id ?? 0, draw(2)),
    () => MarriageProxy.endProposal(adult()?.child_id ?? 0),
    () => MarriageProxy.requestRefreshProposalListFromWorld(adult()?.child_id ?? 0),
    () => {
      const one = adult();
      const partner = one && anyone(one.proposalFromWorlds);
      if (partner) void MarriageProxy.requestAcceptMarriage(one.child_id, partner, 0, 1);
    },
    () => {
      const letter = anyone(MarriageProxy.proposalListFromOthers);
      if (letter) MarriageProxy.requestRejectMarriage(letter);
    },
    () => MarriageProxy.requestGetReward(adult()?.child_id ?? 0),
    () => void realm.plan(realm.now + 1000, 'suitorComes', { rid: world.player.rid }),
  ];
  const names = [
    ...(['C2S_CHILDREN_TRAIN_TRAIN', 'C2S_CHILDREN_GET_MINOR', 'C2S_CHILDREN_TRAIN_EXAM'] as const),
    ...(['C2S_MARRIAGE_REQUEST', 'C2S_MARRIAGE_ACCEPT', 'C2S_CHILDREN_TRAIN_GET_DATA'] as const),
    ...(['C2S_CHILDREN_SET_NAME', 'C2S_MARRIAGE_GET_REWARD', 'C2S_CHILDREN_TRAIN_EXPAND'] as const),
  ];
  // The intervals differ, so the faults meet in changing combinations. The first request to get no
  // answer is set in turn 60, and the connection drops in turns 89, 179, 269 and 359.
  for (let turn = 0; turn < 400; turn++) {
    void anyone(actions)!();
    if (turn % 9 === 0) faults.refuse(anyone(names)!, 3502);
    if (turn % 13 === 0) faults.late(anyone(names)!, 1);
    if (turn % 61 === 60) faults.never(anyone(names)!);
    if (turn % 90 === 89) world.server.drop();
    // A step lasts 0 to 0.75 seconds. With 0 the next action starts before any answer, so requests
    // overlap.
    await world.step(draw(4) / 4);
  }
  // Late answers and new connections need time to settle before both sides are compared.
  await world.step(25);
  // Without a marriage the comparison would say little about adults, so the run must have reached
  // at least one.
  expect(world.player.person.adults.some(({ status }) => status === Status.Married)).toBe(true);
  expectAgreement();
  expect(errors.mock.calls).toEqual([]);
});

it('updates the state of a partner from the chat after the marriage', async () => {
  const { world: realm } = world.server;
  const own = grown(0, { standing: 1 });
  const parent = [...realm.people.values()].find(({ rid }) => rid !== world.player.rid)!;
  const adult = newAdult({ child_id: nextChild(realm), standing: 1, name: 'Ann', sex: 1, attr });
  parent.adults.push(adult);
  propose(realm, { parent, adult }, 0);
  await reload();
  const { MarriageProxy } = GameData;
  // The suitor is built from the portrait alone and is not one of the proposals the client has
  // loaded, like a child seen in the chat.
  const suitor = new ChildAdultPartnerInfo(portraitOf({ parent, adult }));
  // The state of a shared child has to be asked for before isShareOpen can confirm it.
  MarriageProxy.requestChildState([{ rid: suitor.rid, child_id: suitor.child_id }]);
  await world.step(0.1);
  expect(MarriageProxy.isShareOpen(suitor)).toBe(true);
  void MarriageProxy.requestAcceptMarriage(own.child_id, suitor, 0, MarriagePartnerType.Chat);
  await world.step(1);
  expect(own.status).toBe(Status.Married);
  // The state is not requested a second time, so the accepted marriage itself must have changed it
  // from open to married.
  expect([MarriageProxy.isShareOpen(suitor), MarriageProxy.isShareMarried(suitor)]).toEqual([false, true]);
});

it('presents marriages one after the other, and claims the gifts of each once', async () => {
  const { child_id } = grown(0);
  // The copied partner gets an id of its own, from 901 to 903, so that it cannot be mistaken for
  // the player's child.
  const married = [1, 2, 3].map((birthday) => {
    const adult = grown(0, { status: Status.Married, birthday });
    adult.partner = { ...adult, rid: 100_001, parent_name: 'Wren', child_id: 900 + birthday };
    return adult;
  });
  await reload();
  // Loading the data is not enough to present a marriage; that waits for the UI_Marriage screen.
  expect(screens.isOpen('UI_MarriageSuccess')).toBe(false);
  // Only the first claim is refused, which is why the first of the three stays unread below while
  // the others go through.
  world.server.faults.refuse('C2S_MARRIAGE_GET_REWARD', 1);
  await screens.open('UI_Marriage');
  await world.step(0.2);
  const shownIds: number[] = [];
  while (screens.isOpen('UI_MarriageSuccess')) {
    await world.step(0.4);
    const card = screens.get('UI_MarriageSuccess')!;
    shownIds.push((card.params as { child_id: number }).child_id);
    // The first tap comes too early, after 0.4 seconds, and must not close the card. After 1.5
    // more seconds the same tap closes it, and the next card has 0.4 seconds to appear.
    await world.tap(card.wrapper);
    expect(screens.isOpen('UI_MarriageSuccess')).toBe(true);
    await world.step(1.5);
    await world.tap(card.wrapper);
    await world.step(0.4);
  }
  // Each marriage is shown once, in the order of the adults, even though the first claim failed.
  expect(shownIds).toEqual(married.map((adult) => adult.child_id));
  expect(married.map(({ read }) => read)).toEqual([false, true, true]);

  // Gifts that the server has refused are claimed at the next visit.
  screens.close('UI_Marriage');
  await world.step(0.1);
  await screens.open('UI_Marriage');
  await world.step(1);
  expect(married[0]!.read).toBe(true);
  // The unmarried child has no gifts to claim and must stay unread.
  expect(GameData.MarriageProxy.getChildInfo(child_id)?.read).toBe(false);
  expectAgreement();
});

it('shares a grown child in the chat, and rejects forged messages', async () => {
  const { child_id, name, standing } = grown(1, { status: Status.Propose });
  await reload();
  const text = writeShare(GameData.MarriageProxy.getChildInfo(child_id)!);
  const sender = { rid: world.player.rid, name: 'Quinn' };
  // The comparison covers the order of the keys as well as their names, so moving a field in the
  // written message fails here.
  expect(Object.keys(JSON.parse(text))).toEqual([
    ...['_proposalFromWorldLastRefreshTime', 'proposalFromWorlds', 'child_id', 'beauty_id', 'birthday'],
    ...['identity', 'name', 'sex', 'base_attribute', 'partner', 'marriage_time', 'read', '_status'],
    ...['propose_data', 'type', 'rid'],
  ]);
  // The name of the parent is not among the keys of the message; it comes from the sender.
  expect(readShare(text, sender)).toMatchObject({ child_id, name, identity: standing, parent_name: 'Quinn' });
  // Each forgery starts from a valid message and changes one field, so only that field can be the
  // reason for its rejection.
  const forged = (change: object) => JSON.stringify({ ...JSON.parse(text), ...change });
  // The first three are no message objects at all. The others have a foreign rid, an identity
  // above 7, the highest that grown assigns, or a value of the wrong type or range.
  const forgeries = [
    ...['', 'null', '[]', forged({ rid: 5 }), forged({ identity: 8 }), forged({ sex: '1' })],
    ...[forged({ child_id: 1.5 }), forged({ base_attribute: { ...attr, charm: -1 } }), forged({ name: {} })],
  ];
  for (const forgery of forgeries) expect(readShare(forgery, sender)).toBeUndefined();
});

it.each([
  { lv: 2, offered: 0 },
  { lv: 3, offered: 1 },
])('offers a child to the whole server from rank 3 on, without VIP: rank $lv', async ({ lv, offered }) => {
  const { player, server } = world;
  // These fields belong to the person, not to the children, so the whole world is reloaded instead
  // of only the lists of children.
  Object.assign(player.person, { lv, name: 'Quinn', memberId: 1001 });
  const { child_id } = grown(1);
  await world.reload();
  const toast = vi.spyOn(ports, 'toast');
  // This makes sure that the client knows the rank; otherwise the case without an offer could pass
  // for the wrong reason.
  expect(GameData.UserProxy.userInfo.lv).toBe(lv);
  GameData.MarriageProxy.share?.(child_id);
  await world.step(0.5);
  // All rooms are searched, and an offer counts only if both the sender and the child match.
  const offers = [...server.world.shared.rooms.values()]
    .flat()
    .filter(({ role_id, content }) => role_id === player.rid && JSON.parse(content).child_id === child_id);
  // Below rank 3 nothing is sent, and no toast appears in either case.
  expect([offers.length, toast.mock.calls]).toEqual([offered, []]);
});

it('replaces a saved voice that belongs to a child of another server', () => {
  const girl = new ChildInfo(born({ sex: 1, lev: 5 }));
  // The saved line decides which voices are possible, so the test knows the three candidates.
  storage.ofDevice.set(`ChildDialog${girl.child_id}`, 2);
  // This voice is not among those of the line for a girl, as if another child with the same id had
  // left it.
  storage.ofDevice.set(`ChildTalkAudio${girl.child_id}`, 20001);
  const voice = getChildDialogAudio(girl);
  expect([20016, 20021, 20026]).toContain(voice);
  // The first call has saved its choice, so the second must return it instead of drawing again.
  expect(getChildDialogAudio(girl)).toBe(voice);
});

it('shows 200 grown children with a few cells, and only updates them after changes', async () => {
  for (let n = 0; n < 200; n++) grown(n % 2, n === 0 ? { status: Status.Propose } : {});
  // The proposal of the first adult runs out ten seconds from now, which is the only change the
  // list should see during the test.
  world.player.person.adults[0]!.propose_data = {
    propose_rid: 0,
    propose_name: '',
    propose_expire_time: world.server.world.now + 10_000,
  };
  await reload();
  const hall = (await screens.open('UI_Marriage')) as QVMarriage;
  await world.step(1);
  const { list_unmarried: list } = hall.ui;
  // The nodes are recorded after the list has filled. Three quiet seconds later each place in the
  // tree must hold the same object, so nothing was rebuilt.
  const nodes = [...stage.root.tree()];
  const show = vi.spyOn(list, 'show');
  await world.step(3);
  expect([...stage.root.tree()].every((node, at) => node === nodes[at])).toBe(true);
  // Fewer than 12 cells serve all 200 adults, and show was not called while nothing changed.
  expect([list.count, list.cells.length < 12, show.mock.calls.length]).toEqual([200, true, 0]);
  // Eight more seconds pass the end of the proposal, and that one change must update the list
  // once.
  await world.step(8);
  expect(show).toHaveBeenCalledOnce();
});
