import { afterEach, expect, it, vi } from 'vitest';
import { newAdult, nextChild, sendAdult } from '../../../../server/features/family/adults';
import { GameServer } from '../../../../server/game';
import { Random } from '../../../../server/random';
import { TestWorld } from '../../../../test/world';
import { hub } from '../../../core/hub';
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { time } from '../../../engine/time';
import { itemInfo } from '../../../game/items';
import { screens } from '../../../ui/screens';
import type { QVManage } from './QVManage';
import { businesses, businessTypes, collectPeriod } from './rules';

let world: TestWorld;
afterEach(() => {
  vi.restoreAllMocks();
  world?.end();
});

async function enter(lv = 1): Promise<QVManage> {
  world = await TestWorld.enter({
    player: (player) => {
      player.person.lv = lv;
      for (const type of businessTypes) player.state.levy.counts[type] = { value: lv + 2, since: 0 };
      player.give(itemInfo(106026, 30));
    },
  });
  const view = (await screens.open('UI_Manage')) as QVManage;
  await world.step(0.5);
  return view;
}

const held = () => businessTypes.map((type) => GameData.UserProxy.userInfo[businesses[type]]);
const left = () => businessTypes.map((type) => GameData.ManageProxy.getTimes(type));

/** Adds an adult child with this intelligence. */
function addWisdom(intelligence: number): void {
  const { person, world: realm } = world.player;
  const attr = { force: 0, intelligence, politics: 0, charm: 0 };
  const adult = newAdult({ child_id: nextChild(realm), standing: 1, name: 'Wen', sex: 0, attr });
  person.adults.push(adult);
  sendAdult(realm, { parent: person, adult });
}

function expectAgreement(): void {
  const { player } = world;
  expect(held()).toEqual(businessTypes.map((type) => player.count(businesses[type])));
  expect(left()).toEqual(businessTypes.map((type) => player.state.levy.counts[type].value));
}

it.each([
  { brains: 0, minutes: 1 },
  { brains: 10_000, minutes: 1 },
  { brains: 10_001, minutes: 2 },
  { brains: 290_001, minutes: 30 },
  { brains: 9_000_000, minutes: 30 },
])('adds a collect every $minutes minutes at intelligence $brains', ({ brains, minutes }) => {
  expect(collectPeriod(brains)).toBe(minutes * 60_000);
});

it('sends the first tap at once and the rest in batches, even on a bad connection', async () => {
  await enter(10);
  vi.spyOn(Math, 'random').mockReturnValue(0.9);
  const handle = vi.spyOn(world.server, 'handle');
  const { faults } = world.server;
  faults.late('C2S_BUSINESS_COLLECT', 3);
  let before = held();
  for (let tap = 0; tap < 30; tap++) {
    if (tap === 12) faults.refuse('C2S_BUSINESS_COLLECT', 2002);
    if (tap === 20) world.server.drop();
    if (tap === 25) hub.send('EnterBackground');
    const type = businessTypes[tap % 3]!;
    const times = left()[type - 1]!;
    if (GameData.ManageProxy.requestGet(type)) {
      expect(left()[type - 1]).toBe(times - 1);
      expect(held()[type - 1]).toBeGreaterThan(before[type - 1]!);
    }
    before = held();
    await world.step(tap % 4 === 3 ? 1.1 : 0.05);
  }
  await world.step(12);
  const requests = handle.mock.calls.filter(([, name]) => name === 'C2S_BUSINESS_COLLECT');
  expect(requests.length).toBeLessThan(30);
  expectAgreement();
});

it('collects everything at once; recruits use the new rice', async () => {
  const view = await enter(10);
  vi.spyOn(Math, 'random').mockReturnValue(0.9);
  const { userInfo } = GameData.UserProxy;
  const { money, rice, soldier } = userInfo;
  const { brains, politics, charm } = userInfo;
  await world.tap(view.ui.btn_all);
  expect(held()).toEqual([money + 12 * brains, rice + 12 * (politics - charm), soldier + 12 * charm]);
  expect(left()).toEqual([0, 0, 0]);
  expect(view.ui.list_manage.cellAt(1)!.ui.btn_add.active).toBe(true);
  await world.step(10);
  expectAgreement();

  await world.tap(view.ui.btn_all);
  expect(world.texts).toContain('There is nothing to collect.');
});

it('names the factor of one collect when several are multiplied', async () => {
  const view = await enter(10);
  vi.spyOn(Math, 'random').mockReturnValue(0);
  world.player.person.vip = 4;
  GameData.UserProxy.userInfo.vipLevel = 4;
  await world.tap(view.ui.btn_all);
  await world.step(0.5);
  expect(world.texts).toContain('10 times the silver!');
});

it('adds collects over time, by items and by rank', async () => {
  await enter();
  const { ManageProxy, ItemProxy, LevelProxy } = GameData;
  for (let tap = 0; tap < 3; tap++) ManageProxy.requestGet(1);
  expect(ManageProxy.untilNext(1)).toBe(60_000);
  await world.step(30);
  world.jump(60);
  await world.step(1);
  expect(left()).toEqual([1, 3, 3]);

  ItemProxy.special.get(106026)!.use(2, { manage_type: 2 });
  await world.step(0.5);
  expect(left()).toEqual([1, 5, 3]);

  world.player.give(itemInfo('exp', 60));
  world.server.sendChanges();
  await world.step(0.5);
  void LevelProxy.onUpgrade();
  await world.step(0.5);
  expect(left()).toEqual([2, 4, 4]);
  expectAgreement();
});

it('collects as soon as the countdown ends, also after all offices were emptied quickly', async () => {
  const { list_manage } = (await enter()).ui;
  const [trade, farm, barracks] = businessTypes.map((type) => list_manage.cellAt(type - 1)!.ui.btn_get);
  for (const office of [trade!, farm!, barracks!]) {
    for (let tap = 0; tap < 3; tap++) {
      await world.tap(office);
      await world.step(0.2);
    }
  }
  while (!farm!.active) await world.step(0.1);
  const rice = world.player.count('rice');
  await world.tap(farm!);
  await world.step(2);
  expect(world.player.count('rice')).toBe(rice + GameData.UserProxy.userInfo.politics);
});

/** Delays each request by up to two seconds, in order. */
function slowDown(random: Random): void {
  const { connect } = GameServer.prototype;
  vi.spyOn(GameServer.prototype, 'connect').mockImplementation(function (this: GameServer, pipe) {
    const session = connect.call(this, pipe);
    const { receive } = session;
    let last = 0;
    session.receive = (frame) => {
      last = Math.max(last, time.now + 2 * random.next() ** 3);
      this.world.after(last - time.now, () => receive.call(session, frame));
    };
    return session;
  });
}

it.each([3, 4, 5])(
  'accepts all collects that were shown, on slow and lost connections (%i)',
  async (seed) => {
    const random = new Random(seed);
    slowDown(random);
    await enter();
    await world.step(5);
    const { AffairProxy, ManageProxy } = GameData;
    const refuse = vi.spyOn(ports, 'handleRefusal');
    let collects = 0;
    for (let turn = 0; turn < 150; turn++) {
      const type = random.pick(businessTypes);
      const what = random.int(1, 30);
      if (what === 1) world.server.drop();
      else if (what === 2) {
        addWisdom(4000);
        AffairProxy.requestAffairsData();
      } else if (ManageProxy.getTimes(type) > 0 && ManageProxy.requestGet(type)) collects++;
      // Half of the taps are close to a refill.
      const next = Math.min(...businessTypes.map((each) => ManageProxy.untilNext(each) || 2000)) / 1000;
      await world.step(Math.max(0.1, random.int(0, 1) ? next + 1 - 2 * random.next() : 3 * random.next()));
    }
    expect(collects).toBeGreaterThan(50);
    expect(refuse).not.toHaveBeenCalled();
  },
);

it('finishes the current period as planned when the state is reloaded with more intelligence', async () => {
  await enter();
  const { ManageProxy, UserProxy } = GameData;
  for (let tap = 0; tap < 3; tap++) ManageProxy.requestGet(1);
  await world.step(10);
  addWisdom(10_001 - UserProxy.userInfo.brains);
  await world.step(10);
  ManageProxy.requestInfos();
  await world.step(1);
  expect(ManageProxy.untilNext(1)).toBeCloseTo(39_000, -3);
  await world.step(40);
  expect([left()[0], ManageProxy.untilNext(1)]).toEqual([1, expect.closeTo(119_000, -3)]);
});

it('keeps a collect that was refilled while the player chose an amount of items', async () => {
  await enter();
  const { ManageProxy, ItemProxy } = GameData;
  for (let tap = 0; tap < 3; tap++) ManageProxy.requestGet(1);
  await world.step(65);
  ItemProxy.special.get(106026)!.use(3, { manage_type: 1 });
  await world.step(0.5);
  expect(left()[0]).toBe(4);
  for (let tap = 0; tap < 4; tap++) ManageProxy.requestGet(1);
  await world.step(2);
  expectAgreement();
});

it('recruits the amount shown when new rice arrives between two taps', async () => {
  await enter();
  const { ManageProxy, UserProxy } = GameData;
  const { player } = world;
  player.pay({ id: 'rice', amount: player.count('rice') - Math.floor(1.5 * UserProxy.userInfo.charm) });
  world.server.sendChanges();
  await world.step(0.5);
  for (const type of [3, 3, 2, 3] as const) ManageProxy.requestGet(type);
  const shown = held();
  await world.step(3);
  expect(held()).toEqual(shown);
  expectAgreement();
});

it("agrees with the server after the court's intelligence has grown a lot", async () => {
  await enter();
  const { ManageProxy } = GameData;
  for (let tap = 0; tap < 3; tap++) ManageProxy.requestGet(1);
  await world.step(2);
  addWisdom(50_000);
  for (let second = 0; second < 300; second++) {
    await world.step(1);
    ManageProxy.getTimes(1);
  }
  const counted = left();
  ManageProxy.requestInfos();
  await world.step(0.5);
  expect(left()).toEqual(counted);
});

it('keeps refilled collects when a level-up makes the refill slower', async () => {
  await enter();
  const { HeroProxy, ManageProxy, TrainingProxy, UserProxy } = GameData;
  addWisdom(9_999 - UserProxy.userInfo.brains);
  for (let tap = 0; tap < 3; tap++) ManageProxy.requestGet(1);
  await world.step(185);
  for (const { heroID } of HeroProxy.heroInfos) TrainingProxy.levelUp(heroID, 5);
  await world.step(1);
  expect([collectPeriod(UserProxy.userInfo.brains), left()]).toEqual([120_000, [3, 3, 3]]);
  ManageProxy.requestInfos();
  await world.step(0.5);
  expect(left()).toEqual([3, 3, 3]);
});

it("raises the next collect after a hero's level-up, on client and server", async () => {
  await enter();
  vi.spyOn(Math, 'random').mockReturnValue(0.9);
  const { HeroProxy, ManageProxy, TrainingProxy, UserProxy } = GameData;
  const before = ManageProxy.getYield(1);
  for (const { heroID } of HeroProxy.heroInfos) TrainingProxy.levelUp(heroID, 5);
  const { money } = UserProxy.userInfo;
  ManageProxy.requestGet(1);
  expect(UserProxy.userInfo.money - money).toBeGreaterThan(before);
  await world.step(2);
  expectAgreement();
});
