/*
 * Plays both raids against a simulated server and compares what the client believes with what the
 * server holds. The tests share the world variable: enter creates it at a given hour, world.step
 * lets time and messages pass, and afterEach ends it. Steps are part of the tests' meaning, since
 * replies, animations and result screens need time to appear. The cases cover faulty connections,
 * the order of result screens, missing heroes, late data, the end of the dinner and the claim of a
 * place.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { Random } from '../../../server/random';
import { gatherCourt } from '../../../test/court';
import { TestWorld } from '../../../test/world';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { setReporter } from '../../engine/report';
import { itemInfo } from '../../game/items';
import { battleLook } from '../../parts/bossBattle';
import { findNode } from '../../ui/nodes';
import { screens } from '../../ui/screens';
import type { QVDungeonSelf } from './QVDungeonSelf';
import type { QVDungeonServer } from './QVDungeonServer';

/**
 * Set by enter, which a test must await before it touches GameData or the screens.
 */
let world: TestWorld;
afterEach(() => world.end());

const day = 86_400_000;

/** Advances to this hour of the server's day. */
async function until(hour: number): Promise<void> {
  const { world: earth } = world.server;
  // Milliseconds of the server's local day, turned into hours with a fraction, so half past eight
  // in the evening is 20.5.
  const now = ((earth.now + earth.zone) % day) / 3_600_000;
  // Adding 24 before the remainder keeps the jump forward: from 21.01 to 12.01 it is (12.01 -
  // 21.01 + 24) % 24 = 15 hours, or 54,000 seconds, which lands on the next day.
  world.jump(((hour - now + 24) % 24) * 3600);
  // Gives the client a moment to process what the jump has set off.
  await world.step(0.5);
}

const enter = async (hour: number) => {
  world = await TestWorld.enter({
    player(player) {
      gatherCourt(player);
      // A stock of the item whose count the first test compares at its end.
      player.give(itemInfo(106025, 99));
    },
  });
  await until(hour);
};

it.each([
  [12.1, 'fleet'],
  [20.1, 'dinner'],
] as const)('agrees with the server about the raid at %s, despite faults', async (hour, raid) => {
  await enter(hour);
  // Keeps result and reward screens from opening, as this test is about data alone.
  vi.spyOn(ports, 'open').mockImplementation(() => {});
  const { DungeonProxy, HeroProxy, ItemProxy } = GameData;
  const isFleet = raid === 'fleet';
  const [attack, revive] = isFleet
    ? ['C2S_MONGOLIA_ATTACK', 'C2S_MONGOLIA_USE_BATTLE_TOKEN']
    : ['C2S_GAERDAN_FIGHT_REQ', 'C2S_GAERDAN_HERO_USE_ITEM_REQ'];
  // A fixed seed makes the sequence of heroes and faults the same on each run, so a failure can be
  // repeated.
  const random = new Random(3);
  const { faults } = world.server;
  const heroes = HeroProxy.heroInfos.map(({ heroID }) => heroID);
  for (let hits = 0; hits < 150; hits++) {
    const hero = random.pick(heroes);
    const name = random.pick([attack!, revive!]);
    // Of the rolls, 10% refuse a request, 10% delay its answer, 5% leave it without one and 3%
    // drop the connection; from 0.28 upwards nothing is disturbed.
    const roll = random.next();
    if (roll < 0.1) faults.refuse(name, 2009);
    else if (roll < 0.2) faults.late(name, random.next());
    else if (roll < 0.25) faults.never(name);
    else if (roll < 0.28) world.server.drop();
    // Neither call is awaited, so reviving and attacking overlap with each other and with requests
    // from earlier rounds.
    void (isFleet ? DungeonProxy.sailors : DungeonProxy.hosts).requestRecoverHero(hero);
    void (isFleet ? DungeonProxy.attackFleet(hero) : DungeonProxy.attackBoss(hero));
    await world.step(random.next() / 4);
  }
  // Leaves time for delayed and unanswered requests to settle before the two sides are compared.
  await world.step(25);
  void DungeonProxy.requestUser();
  await world.step(1);
  const { raids } = world.player.state;
  const { person } = world.player;
  // Proves that enough hits got through; otherwise the comparisons below could agree on an
  // untouched state.
  expect(person.raidScore).toBeGreaterThan(5);
  expect(GameData.UserProxy.userInfo.chapter_score).toBe(person.raidScore);
  // The ID is part of both sides, so a failure names the item that differs.
  for (const id of ['chapter_integral', 'money', 106025] as const) {
    expect([id, ItemProxy.getItemCount(id)]).toEqual([id, world.player.count(id)]);
  }
  if (isFleet) {
    expect(DungeonProxy.fleet).toEqual({ wave: raids.fleet.wave, left: raids.fleet.left });
    // A hero is used up while the fights outnumber the revivals: 2 fights and 1 revival exclude
    // him, 2 and 2 do not.
    const foughtToday = [...raids.sailors]
      .filter(([, { fought, revived }]) => fought > revived)
      .map(([id]) => id);
    expect(new Set(foughtToday)).toEqual(DungeonProxy.sailors.wasBattleHeros);
  } else {
    const { left, whole } = world.server.world.shared.dinners.get(1)!;
    expect(DungeonProxy.boss).toEqual({ left, whole });
    expect(DungeonProxy.hosts.wasBattleHeros).toEqual(raids.fought);
  }
});

it('keeps a ship visible until its defeat has been shown, then proposes a hero for the next one', async () => {
  await enter(12.1);
  ports.open('UI_DungeonEnter');
  await world.step(1);
  await world.tap(findNode('QVUIDungeonEnter/wrapper/btn_start')!);
  await world.step(1);
  const { ui } = screens.get('UI_DungeonSelf') as unknown as QVDungeonSelf;
  // Remembered before the attack, to tell this ship from the next one.
  const title = ui.lab_name.text;
  await world.tap(ui.btn_start);
  await world.step(3);
  // The ship is beaten by now, but its name must stay until the victory screen has been closed.
  expect([ui.lab_name.text, screens.opened.at(-1)]).toEqual([title, 'UI_DungeonSelfVictory']);
  expect(world.player.items.map(({ id }) => id)).toEqual(expect.arrayContaining(['chapter_integral']));
  ports.close('UI_DungeonSelfVictory');
  await world.step(1);
  expect(ui.lab_name.text).not.toBe(title);
  expect(ui.btn_start.active).toBe(true);
});

it.each([
  [12.1, 'UI_DungeonSelf'],
  [20.1, 'UI_DungeonServer'],
] as const)('offers to revive a hero when all have fought in %s', async (hour, id) => {
  await enter(hour);
  const { DungeonProxy, HeroProxy } = GameData;
  // Needed for the dinner, whose enemy would otherwise be unknown; the fleet case just ignores it.
  DungeonProxy.requestBoss();
  await world.step(0.5);
  // Marks the heroes as used in both rosters, so the same steps serve either raid.
  for (const roster of [DungeonProxy.sailors, DungeonProxy.hosts])
    roster.take(HeroProxy.heroInfos.map(({ heroID }) => heroID));
  ports.open(id);
  await world.step(1);
  // The cast to QVDungeonSelf covers both cases, since the nodes used here exist in either screen.
  const { btn_hero, btn_start } = (screens.get(id) as unknown as QVDungeonSelf).ui;
  await world.tap(btn_hero.ui.lab_hero);
  await world.step(1);
  expect([screens.opened.at(-1), btn_start.active]).toEqual(['UI_DungeonHeroSelect', false]);
  // Without IDs, take frees the heroes again, which must bring the start button back.
  for (const roster of [DungeonProxy.sailors, DungeonProxy.hosts]) roster.take();
  ports.close('UI_DungeonHeroSelect');
  await world.step(1);
  expect(btn_start.active).toBe(true);
});

it('lets the admiral speak only when he is visible, even if his data comes late', async () => {
  await enter(20.1);
  // Starts the client afresh, so that no data of the admiral is left from before.
  await world.reload();
  // The answer takes 3 seconds: after a step of 2 he must still be hidden, and after 2 more he
  // must be there, together with his speech.
  world.server.faults.late('C2S_GLOBAL_GAERDAN_REQ', 3);
  GameData.DungeonProxy.requestBoss();
  ports.open('UI_DungeonServer');
  await world.step(2);
  const { img_boss, node_shout } = (screens.get('UI_DungeonServer') as unknown as QVDungeonServer).ui;
  expect([img_boss.active, node_shout!.active]).toEqual([false, false]);
  await world.step(2);
  expect([img_boss.active, node_shout!.active]).toEqual([true, true]);
});

it('ends a running fight on time, and has all heroes available on the next day', async () => {
  // 20.98 is 20:58:48, a little over a minute before the hour at which the test expects the dinner
  // to end.
  await enter(20.98);
  ports.open('UI_DungeonServer');
  GameData.DungeonProxy.requestBoss();
  await world.step(1);
  const { ui } = screens.get('UI_DungeonServer') as unknown as QVDungeonServer;
  // The tap depends on the button, as the fight may not be ready to start at this point.
  if (ui.btn_start.active) await world.tap(ui.btn_start);
  await until(21.01);
  await world.step(4);
  ports.close('UI_DungeonServerDamage');
  await world.step(1);
  expect(screens.isOpen('UI_Alert')).toBe(true);
  // No error is shown without a place to claim.
  const refused = vi.spyOn(ports, 'handleRefusal');
  void GameData.DungeonProxy.claimPlace();
  // Noon lies behind the current hour, so this passes midnight and reaches the fleet of the next
  // day.
  await until(12.01);
  expect(refused).not.toHaveBeenCalled();
  expect(GameData.DungeonProxy.isOpen).toBe(true);
  // A new day means no used heroes and a fleet back at its first wave.
  expect([GameData.DungeonProxy.sailors.wasBattleHeros.size, GameData.DungeonProxy.fleet?.wave]).toEqual([
    0, 1,
  ]);
});

it('follows the dinner during hits of other players, and rewards the place when one of them ends it', async () => {
  await enter(20.01);
  // A second player on the same server, who acts without a client of his own.
  const other = world.server.world.newPlayer(2, 1);
  gatherCourt(other);
  other.person.name = 'Emery';
  GameData.DungeonProxy.requestBoss();
  ports.open('UI_DungeonServer');
  await world.step(1);
  await world.tap((screens.get('UI_DungeonServer') as unknown as QVDungeonServer).ui.btn_start);
  await world.step(3);
  const strike = async (hero_id: number) => {
    // Hands the request straight to the server as if the other player had sent it, then leaves
    // time for the news to reach this client.
    world.server.world.act(() => world.server.handle(other, 'C2S_GAERDAN_FIGHT_REQ', { hero_id }));
    await world.step(2);
  };
  await strike(900047);
  // The player's own hit is still being shown.
  expect(world.texts.some((text) => text.includes('Emery'))).toBe(true);
  const dinner = world.server.world.shared.dinners.get(1)!;
  // With 1 health left, the next strike is sure to end the dinner.
  dinner.left = 1;
  await strike(900030);
  // The player's own damage report is still open, so the reward for the place has to wait until it
  // is closed.
  expect(screens.isOpen('UI_DungeonServerRankingReward')).toBe(false);
  ports.close('UI_DungeonServerDamage');
  await world.step(2);
  expect(screens.isOpen('UI_DungeonServerRankingReward')).toBe(true);
  // On the server, -1 shows that the place has been claimed.
  expect(world.player.state.raids.place).toBe(-1);
  ports.close('UI_DungeonServerRankingReward');
  await world.step(1);
  expect(world.texts).toContain(`Participants amount: ${dinner.hits.size}`);
  expect(world.texts).toContain('Emery has sent Never-Full Bao home. Leftovers for everyone!');
});

it('rewards the place of a player who has left the dinner early', async () => {
  await enter(20.01);
  const [hero] = GameData.HeroProxy.heroInfos;
  // Attacks through the proxy without opening the dinner, so the claim has to work from the
  // entrance screen.
  void GameData.DungeonProxy.attackBoss(hero!.heroID);
  ports.open('UI_DungeonEnter');
  await world.step(1);
  await until(21.01);
  await world.step(1);
  expect(screens.isOpen('UI_DungeonServerRankingReward')).toBe(true);
  expect(world.player.state.raids.place).toBe(-1);
});

// The columns are the case's name, the enemy, the hero, whether an attack is running, and the
// expected look. A hero of 0 means nobody can attack. Health of 0 counts as beaten once the attack
// is over; during it the enemy remains visible.
it.each([
  ['unknown', undefined, 1, false, { isThere: false, isBeaten: false, canStart: false }],
  ['alive', { left: 5 }, 1, false, { isThere: true, isBeaten: false, canStart: true }],
  [
    'alive, without heroes to attack',
    { left: 5 },
    0,
    false,
    { isThere: true, isBeaten: false, canStart: false },
  ],
  ['under attack', { left: 0 }, 1, true, { isThere: true, isBeaten: false, canStart: false }],
  ['defeated', { left: 0 }, 1, false, { isThere: false, isBeaten: true, canStart: false }],
])('returns the state of an enemy: %s', (_, enemy, hero, isAttacking, look) => {
  expect(battleLook(enemy, hero, isAttacking)).toEqual(look);
});

it('leaves the fleet without errors when all heroes have fought', async () => {
  await enter(12.1);
  const reported = vi.fn();
  // setReporter hands back the previous reporter, which is put in place again before the
  // expectation, so that a failure here cannot affect later tests.
  const before = setReporter(reported);
  // Simulates a roster in which nobody is left to fight.
  vi.spyOn(GameData.DungeonProxy.sailors, 'getNextHero').mockReturnValue(0);
  ports.open('UI_DungeonSelf');
  await world.step(1);
  await world.tap((screens.get('UI_DungeonSelf') as QVDungeonSelf).ui.btn_close);
  await world.step(0.5);
  setReporter(before);
  // An empty list of calls means that closing the screen reported no error.
  expect([screens.isOpen('UI_DungeonSelf'), reported.mock.calls]).toEqual([false, []]);
});
