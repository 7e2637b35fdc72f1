/*
 * Runs the client's proxies and screens against a server in the same process and checks that both
 * end with the same state. Before each test a new world is entered with three beauties and a stock
 * of items, so nothing carries over. Tests act through proxies, hub events or taps, then call
 * world.step to let time pass before they look at the outcome. Two short tests at the start check
 * the rules for experience and skills without such steps.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { grantBeauty } from '../../../server/features/beauties/beauties';
import { births } from '../../../server/features/beauties/greetings';
import { raiseVip } from '../../../server/features/vip/vip';
import { Random } from '../../../server/random';
import { TestWorld } from '../../../test/world';
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import type { Node } from '../../engine/node';
import { attributeNames, attributeTypes } from '../../game/attributes';
import { itemInfo } from '../../game/items';
import { sceneQueue } from '../../ui/sceneQueue';
import { screens } from '../../ui/screens';
import type { List } from '../../widgets/list';
import type { BeautyCard } from './BeautyCard';
import { greetingExp, openSkills } from './rules';
import { grades } from './tables';

const id = 910001;
const other = 910002;
const hairpin = 106009;
const flower = 106014;

let world: TestWorld;
let toasts: string[];

beforeEach(async () => {
  world = await TestWorld.enter({
    player(player) {
      for (const each of [id, other, 910003]) grantBeauty(player, each);
      player.give(
        itemInfo('emoney', 1e7),
        itemInfo(hairpin, 100),
        itemInfo(flower, 100),
        itemInfo(106015, 20),
        itemInfo(105008, 20),
        itemInfo(105014, 20),
      );
    },
  });
  toasts = [];
  // Collects the messages instead of showing them.
  vi.spyOn(ports, 'toast').mockImplementation((phrase) => void toasts.push(phrase));
});
// Restoring the mocks matters as much as ending the world: the spies on ports and births sit on
// shared objects and would reach into the next test.
afterEach(() => {
  vi.restoreAllMocks();
  world.end();
});

/**
 * The client's copy of a beauty. The function below it returns the server's, and the two may
 * differ until a reply has arrived.
 */
const beauty = (which = id) => GameData.BeautyProxy.getBeauty(which)!;
const onServer = (which = id) => world.player.state.beauties.get(which)!;

/** Returns the same values from the client and the server. */
const views = () => {
  const { player } = world;
  // The two sides name the same values differently, such as intimacy and favor, or skills and
  // skill_lev. They are listed as plain arrays, so the order must be the same on both sides.
  return {
    client: {
      beauties: [...GameData.BeautyProxy.beautyInfos.values()].map((each) => [
        ...[each.id, each.intimacy, each.charm, each.exp, each.grade, each.childrenNum],
        ...each.skills,
      ]),
      stamina: GameData.GreetingProxy.stamina.value,
      held: ['emoney' as const, hairpin, flower, 106015].map((item) => GameData.ItemProxy.getItemCount(item)),
      strength: attributeTypes.map((kind) => GameData.UserProxy.strength.heroes(kind)),
      intimacy: GameData.BeautyProxy.getTotalIntimacy(),
      training: GameData.GradeProxy.getChildAdd(),
    },
    server: {
      beauties: [...player.state.beauties.values()].map((each) => [
        ...[each.id, each.favor, each.charm, each.exp, each.grade, each.children_num],
        ...each.skill_lev,
      ]),
      stamina: world.server.handle(player, 'C2S_BEAUTY_GET_DATA', {}),
      held: ['emoney' as const, hairpin, flower, 106015].map((item) => player.count(item)),
      strength: attributeTypes.map(
        (kind) => world.server.world.strengthOf(player.person)[attributeNames[kind]],
      ),
      intimacy: player.person.intimacy,
      training: 0,
    },
  };
};
/**
 * Two server values are replaced before the comparison. The stamina arrives inside a whole reply,
 * from which the number is taken, and the training bonus, 0 in views, is summed here from the
 * grades of the server's beauties.
 */
const expectAgreement = () => {
  const { client, server } = views();
  const { stamina } = server.stamina as { stamina: number };
  const held = [...world.player.state.beauties.values()].map(
    ({ grade }) => grades.get(grade)!.add_son_attribute,
  );
  expect(client).toEqual({ ...server, stamina, training: held.reduce((sum, each) => sum + each, 0) });
};

// The result isn't proportional: 40 gives 2.8 per point, 100 gives 4 and 1000 gives 22. A linear
// shortcut would fail here.
it('rounds the experience of a greeting down', () => {
  expect([0, 40, 100, 1000].map(greetingExp)).toEqual([0, 112, 400, 22_000]);
});

// An empty list is filled up to six closed skills. In the second case 55 opens the first three at
// level 1, the fourth keeps its 5 and the last two stay closed.
it('opens skills by intimacy, and never closes one', () => {
  expect([openSkills([], 1), openSkills([0, 0, 0, 5, 0, 0], 55)]).toEqual([
    [0, 0, 0, 0, 0, 0],
    [1, 1, 1, 5, 0, 0],
  ]);
});

it('matches the server after random actions and faults', async () => {
  // The fixed seed repeats the same run each time. Every pick draws from this one generator, so an
  // added or removed draw changes all that follows.
  const random = new Random(5);
  // Nobody taps in this test, so the dialog for using an item is confirmed at once and other
  // screens stay closed.
  vi.spyOn(ports, 'open').mockImplementation((screen, ...[params]) => {
    if (screen === 'UI_UseItem') (params as unknown as { onConfirm(): void }).onConfirm();
  });
  vi.spyOn(births, 'conceive').mockReturnValue(77);
  const { CareProxy, GradeProxy, GreetingProxy, ItemProxy } = GameData;
  const each = () => beauty(random.pick([id, other, 910003]));
  // The acts aren't awaited, so a new one can start while earlier requests are still under way.
  // The last act changes the player directly on the server, without a request from the client.
  const acts = [
    () => void GreetingProxy.greet(false),
    () => void GreetingProxy.greet(true),
    () => void GreetingProxy.requestExactGreeting(each().id),
    () => CareProxy.give(each().id, hairpin),
    () => CareProxy.give(each().id, flower),
    () => CareProxy.raiseSkill(each().id, random.int(0, 5)),
    () => void GradeProxy.setGrade(each().id, random.pick(grades.all)),
    () => void GreetingProxy.requestAddStamina(true),
    () => void ItemProxy.requestUseItem(105008, 1),
    () => void ItemProxy.requestUseItem(105014, 1, { beautyID: each().id }),
    () => raiseVip(world.player, { level: world.player.person.vip + 1 }),
  ];
  // The requests that a fault can strike. The fault and the next act are picked independently, so
  // a fault may wait for a later request.
  const requests = [
    'C2S_BEAUTY_RANDOM_GREETING',
    'C2S_BEAUTY_EXACT_GREETING',
    'C2S_BEAUTY_AWARD',
    'C2S_BEAUTY_UPGRADE_SKILL',
    'C2S_BEAUTY_SET_GRADE',
    'C2S_BEAUTY_RECOVER_STAMINA',
    'C2S_USE_PROP',
  ];
  const { faults } = world.server;
  // Besides refused, late and unanswered requests, these reload all beauties in the middle of
  // other actions or drop the connection.
  const troubles = [
    () => faults.refuse(random.pick(requests), 2009),
    () => faults.late(random.pick(requests), 2),
    () => faults.never(random.pick(requests)),
    () => GameData.BeautyProxy.requestInfos(),
    () => world.server.drop(),
  ];
  // At a chance of 0.12, the 250 rounds bring about 30 troubles.
  for (let n = 0; n < 250; n++) {
    if (random.next() < 0.12) random.pick(troubles)();
    random.pick(acts)();
    // Two of the five choices are 0, so about 40% of the acts are followed by the next one without
    // any time between.
    await world.step(random.pick([0, 0, 0.05, 0.3, 1.2]));
  }
  // Leaves time for late replies and recovery. The two sides are compared only once, after this.
  await world.step(25);
  expectAgreement();
  // Agreement alone would also hold if every act had failed, so this proves that some greetings or
  // gifts got through.
  expect(onServer().favor).toBeGreaterThan(20);
});

/**
 * These aren't among the beauties granted before each test, so they are new to the client.
 */
const strangers = [910010, 910011, 910012];
/** Closes the current introduction and returns the next one. */
async function next(): Promise<object | undefined> {
  // The current screen has to close first, because the following introduction waits for it. The
  // result is undefined when none is left.
  screens.close('UI_BeautyUnlock');
  await world.step(1.5);
  return screens.get('UI_BeautyUnlock')?.params;
}

it('introduces beauties one by one, then runs `next`', async () => {
  const follow = vi.fn();
  const { BeautyProxy } = GameData;
  const changes: string[] = [];
  for (const event of ['BeautyInit', 'BeautyNumChange'] as const) {
    hub.on(event, () => changes.push(event), world.scope);
  }
  // The player already has this beauty, so there is nothing to introduce and `next` runs at once.
  hub.send('GetNewBeauty', id, { next: follow });
  expect(follow).toHaveBeenCalledTimes(1);
  for (const each of strangers) grantBeauty(world.player, each);
  // Loading them before the introductions doesn't cancel these.
  BeautyProxy.requestInfos();
  await world.step(0.5);
  hub.send('GetNewBeauty', strangers, { next: follow });
  await world.step(1.5);
  // Each event has come exactly once by now, and only the first of the three strangers is on the
  // screen.
  expect([screens.get('UI_BeautyUnlock')?.params, changes]).toEqual([
    { id: 910010, isFrist: false },
    ['BeautyInit', 'BeautyNumChange'],
  ]);
  expect(await next()).toMatchObject({ id: 910011 });
  expect(await next()).toMatchObject({ id: 910012 });
  // Still the one call from before: `next` has to wait until the last introduction is closed.
  expect(follow).toHaveBeenCalledTimes(1);
  expect(await next()).toBeUndefined();
  expect([follow.mock.calls.length, BeautyProxy.newBeauty]).toEqual([2, strangers]);
  // An id of 0 stands for no new beauty, so `next` runs immediately again.
  hub.send('GetNewBeauty', 0, { next: follow });
  expect(follow).toHaveBeenCalledTimes(3);
});

it("shows a beauty's story once, when the player has enough power", async () => {
  await screens.open('UI_MAINSCENE');
  screens.close('UI_Notice');
  await world.step(1);
  // Leaves the home view, since the story must wait until the player is back there.
  GameData.MainProxy.turn();
  // The levels are raised on the server only, so the client has to load its heroes again before
  // the event makes it look at the power.
  for (const hero of world.player.state.heroes.values()) hero.lv = 200;
  GameData.HeroProxy.requestInfos();
  await world.step(0.5);
  hub.send('HeroLevelUp', 900001, 60);
  await world.step(3);
  // The gift is already recorded on the server, but the story isn't shown away from home.
  expect([...world.player.state.powerGifts]).toEqual([1]);
  expect(screens.isOpen('UI_GameDrama')).toBe(false);
  GameData.MainProxy.turn();
  await world.step(1);
  expect(screens.get('UI_GameDrama')?.params).toMatchObject({ dramaGroup: 30001 });
  expect(sceneQueue.isFree).toBe(false);
  screens.close('UI_GameDrama');
  await world.step(1);
  // The introduction follows the story once that is closed. It comes without `isFrist`, so it ends
  // like an ordinary one.
  expect(screens.get('UI_BeautyUnlock')?.params).toEqual({ id: 910020 });
  expect(await next()).toBeUndefined();
  // Waits once more to prove that the story doesn't return.
  await world.step(3);
  expect(screens.isOpen('UI_GameDrama')).toBe(false);
});

it("announces a child when the greeting is over, even if it wasn't shown", async () => {
  vi.spyOn(births, 'conceive').mockReturnValue(77);
  // Fixes the server's draws at their lowest value, so the outcome no longer depends on chance.
  world.player.world.random.next = () => 0;
  const born: number[][] = [];
  hub.on('ChildConceived', (...values) => born.push(values), world.scope);
  await screens.open('UI_BeautyList');
  await world.tap((screens.get('UI_BeautyList') as unknown as { ui: { btn_quick: Node } }).ui.btn_quick);
  await world.step(3);
  // The child must not be announced while the greeting is still on the screen. The tap on the
  // wrapper below ends it.
  expect([screens.isOpen('UI_BeautyGreeting'), born]).toEqual([true, []]);
  await world.step(2);
  await world.tap(screens.get('UI_BeautyGreeting')!.wrapper);
  await world.step(1);
  expect([born, beauty().childrenNum]).toEqual([[[77, id]], 1]);
  screens.close('UI_BeautyList');
  await world.step(0.5);
  // The list is closed now, so this greeting runs without its screen, yet the second child must
  // still be announced.
  void GameData.GreetingProxy.greet(false);
  await world.step(0.5);
  expect(born).toHaveLength(2);
});

it('creates hardly more nodes for 37 beauties than for 3, and scrolls to the greeted one', async () => {
  const count = () => [...screens.get('UI_BeautyList')!.tree()].length;
  await screens.open('UI_BeautyList');
  const few = count();
  screens.close('UI_BeautyList');
  // The range includes the three beauties granted at the start, which makes 37 in total.
  for (let each = 910001; each <= 910037; each++) grantBeauty(world.player, each);
  GameData.BeautyProxy.requestInfos();
  await world.step(0.5);
  await screens.open('UI_BeautyList');
  // Twelve times as many beauties may not even double the nodes, which holds only if the list
  // creates cells just for the visible part.
  expect(count()).toBeLessThan(few * 2);
  const list = screens.get('UI_BeautyList') as unknown as {
    ui: { sv_beauty: List<BeautyCard>; btn_quick: Node };
  };
  // A draw of 0.99 picks the last of 37: 0.99 × 37 = 36.63, rounded down to 36, the index checked
  // below.
  world.player.world.random.next = () => 0.99;
  await world.tap(list.ui.btn_quick);
  await world.step(0.6);
  // The whole cell has to lie between 0 and 1280 in height, not just a part of it.
  const { y, height } = list.ui.sv_beauty.cellAt(36)!.worldBox;
  expect([y > 0, y + height < 1280]).toEqual([true, true]);
});
