/*
 * Plays the event against a simulated server and compares the client's state with the server's own
 * records. Each test enters a fresh world and changes server data directly where it needs a
 * special situation, such as a rival's kill or the end of the event. Time moves on through
 * `world.step`, so requests are often started without awaiting them and then given time to finish.
 * Several tests lose replies or connections on purpose, to exercise the reloading in
 * DemonQueenProxy.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { addMonster, strike } from '../../../server/features/demonQueen/event';
import { Random } from '../../../server/random';
import { gatherCourt } from '../../../test/court';
import { TestWorld } from '../../../test/world';
import { clock } from '../../core/clock';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { day } from '../../core/spans';
import { screens } from '../../ui/screens';
import type { DemonQueen } from './DemonQueen';
import type { DemonQueenBattle } from './DemonQueenBattle';
import type { DemonQueenFind } from './DemonQueenFind';
import { isChest } from './rules';

let world: TestWorld;
afterEach(() => world.end());

/**
 * Starts with a player who has 5 searches, heroes, plenty of gems and a few of each item the event
 * uses, so the actions aren't refused for lack of means.
 */
const enter = async () => {
  world = await TestWorld.enter({
    player(player) {
      player.person.lv = 6;
      player.state.demonQueen.searches = { value: 5, since: 0 };
      gatherCourt(player);
      player.give({ id: 'emoney', amount: 900_000 }, { id: 106025, amount: 50 });
      for (const id of [106076, 106077, 106078, 'demon_queen_integral'] as const)
        player.give({ id, amount: 9 });
    },
  });
  await world.step(0.5);
};
/** Advances to the next midnight of the server. */
const skipToMidnight = async () => {
  const { world: earth } = world.server;
  // The clock counts in milliseconds and `jump` takes seconds. The extra second lands just after
  // midnight, so the change of day has surely happened.
  world.jump((clock.midnight() + day - earth.now) / 1000 + 1);
  await world.step(1);
};
const shown = <V>(id: 'UI_DemonQueen' | 'UI_DemonQueenFind' | 'UI_DemonQueenBattle') =>
  screens.get(id) as unknown as V;

it('agrees with the server about searches, heroes, monsters and items, despite late and lost replies', async () => {
  await enter();
  // Nothing may open a screen here; this test is about the state alone.
  vi.spyOn(ports, 'open').mockImplementation(() => {});
  const { DemonQueenProxy, HeroProxy, ItemProxy } = GameData;
  const { faults } = world.server;
  // A fixed seed gives the same choices in every run, so a failure can be repeated.
  const random = new Random(5);
  const heroes = HeroProxy.heroInfos.map(({ heroID }) => heroID);
  // The keys are the names of the messages, so one name selects both the action and the request
  // that a fault is applied to.
  const acts = {
    C2S_DEMON_QUEEN_SEARCH_MONSTER: () => DemonQueenProxy.requestFind(),
    C2S_DEMON_QUEEN_BUY_SEARCH_TIMES: () => DemonQueenProxy.requestBuyTimes(),
    C2S_DEMON_QUEEN_INSPIRE: () => DemonQueenProxy.requestInspire(),
    C2S_DEMON_QUEEN_USE_BATTLE_TOKEN: () => DemonQueenProxy.roster.requestRecoverHero(random.pick(heroes)),
    async C2S_DEMON_QUEEN_ATTACK() {
      // Beaten demons stay in the choice, so attacks on a monster that is already dead are tried
      // as well.
      const foes = [...DemonQueenProxy.monsters.values()].filter(({ kind }) => !isChest(kind));
      const hero = random.pick(heroes);
      if (foes.length > 0 && DemonQueenProxy.roster.canFight(hero))
        await DemonQueenProxy.requestAttack(random.pick(foes), hero);
    },
    async C2S_DEMON_QUEEN_OPEN_TREASURE() {
      const chest = [...DemonQueenProxy.monsters.values()].find(({ kind, dead }) => isChest(kind) && !dead);
      if (chest) await DemonQueenProxy.requestOpen(chest);
    },
  };
  for (let times = 0; times < 200; times++) {
    const name = random.pick(Object.keys(acts)) as keyof typeof acts;
    const roll = random.next();
    // Out of 100 rounds about 10 are refused, 10 answered late, 5 never answered and 3 lose the
    // connection; the other 72 run undisturbed. A roll of 0.22, for example, loses the reply.
    if (roll < 0.1) faults.refuse(name, 2009);
    else if (roll < 0.2) faults.late(name, random.next());
    else if (roll < 0.25) faults.never(name);
    else if (roll < 0.28) world.server.drop();
    // Not awaited, so the next action can start while this one is still waiting for its reply.
    void acts[name]();
    await world.step(random.next() / 3);
  }
  // Leaves time for late replies, timeouts and reloads to finish; comparing earlier would catch
  // the two sides in the middle of an exchange.
  await world.step(25);

  const { demonQueen } = world.player.state;
  const { demonQueen: show } = world.server.world.shared;
  // Makes sure that enough has happened for the comparison to mean something: two untouched states
  // would agree as well.
  expect(demonQueen.drums).toBeGreaterThan(2);
  expect([DemonQueenProxy.inspireTimes, DemonQueenProxy.buyTimes]).toEqual([
    demonQueen.drums,
    demonQueen.bought,
  ]);
  expect(DemonQueenProxy.searches.value).toBe(demonQueen.searches.value);
  const score = show.scores.get(world.player.rid)?.value;
  expect(score).toBeGreaterThan(5);
  expect(DemonQueenProxy.contests?.personal.progress).toBe(score);
  for (const id of ['emoney', 'demon_queen_integral', 106025, 106076, 106077, 106078] as const)
    expect([id, ItemProxy.getItemCount(id)]).toEqual([id, world.player.count(id)]);
  // A hero is tired with more fights than revivals: 2 fights and 1 revival count, 2 and 2 don't.
  // Both lists are sorted the same way, since their order may differ.
  const tired = [...demonQueen.heroes]
    .filter(([, { fought, revived }]) => fought > revived)
    .map(([id]) => id);
  expect([...DemonQueenProxy.roster.wasBattleHeros].sort()).toEqual(tired.sort());
});

it('searches once for two taps, and shows who has beaten the demon in the meantime', async () => {
  await enter();
  void GameData.DemonQueenProxy.requestLeft();
  await world.step(0.2);
  ports.open('UI_DemonQueen');
  await world.step(1);
  const stage = shown<DemonQueen>('UI_DemonQueen');
  await world.tap(stage.ui.btn_find);
  // The second tap may fail because the button can't be tapped any more, which is fine; what
  // matters is that the server counts one search.
  await world.tap(stage.ui.btn_find).catch(() => {});
  await world.step(2);
  expect(world.player.state.demonQueen.met.size).toBe(1);
  const { monster } = shown<DemonQueenFind>('UI_DemonQueenFind').params;
  const behind = world.server.world.shared.demonQueen.monsters.get(monster.id)!;
  expect(isChest(monster.kind)).toBe(false);
  await world.tap(shown<DemonQueenFind>('UI_DemonQueenFind').ui.btn_confirm);
  await world.step(1);
  const battle = shown<DemonQueenBattle>('UI_DemonQueenBattle');
  const rival = [...world.server.world.people.values()][5]!;
  // Changes the server's monster without telling the client, so the battle screen still believes
  // the demon is alive when the player attacks.
  Object.assign(behind, { hp: 0, dead: true, killer: rival.rid });
  await world.tap(battle.ui.btn_start);
  await world.step(2);
  expect(screens.opened.at(-1)).toBe('UI_DemonQueenKillReward');
  expect(world.texts).toContain(rival.name);
  ports.close('UI_DemonQueenKillReward');
  await world.step(1);
  // After the reward is closed the battle must show its result and offer no further attack.
  expect([battle.ui.node_result?.active, battle.ui.btn_start.active]).toEqual([true, false]);
});

it('shows the same gain in all places, and ends a fight when another player has beaten the demon', async () => {
  await enter();
  const { demonQueen } = world.server.world.shared;
  // Two monsters of the same kind: one for the player to beat, the other for somebody else.
  const found = [7, 7].map((kind) => addMonster(demonQueen, kind, world.player.rid, 0));
  const meet = async ({ id }: (typeof found)[number]) => {
    // Records on the server that the player has met the monster, as a search would have done.
    world.player.state.demonQueen.met.add(id);
    const monster = (await GameData.DemonQueenProxy.requestMonster(id))!;
    ports.open('UI_DemonQueenBattle', { monster });
    await world.step(1);
    return shown<DemonQueenBattle>('UI_DemonQueenBattle');
  };
  // Awaited only after the step, because the reply that `meet` waits for needs time to pass in the
  // test world.
  const answer = meet(found[0]!);
  await world.step(2);
  const battle = await answer;
  found[0]!.hp = 5_000_000;
  await world.tap(battle.ui.btn_start);
  await world.step(3);
  // The player has no earlier score, so the total on the server equals the gain of this one hit.
  const gain = `Event Score+${demonQueen.scores.get(world.player.rid)!.value}`;
  expect(world.texts).toContain(gain);
  ports.close('UI_DemonQueenKillReward');
  await world.step(1);
  // The same text must still be there after the reward screen has closed, now from the battle
  // screen.
  expect(world.texts).toContain(gain);
  battle.close();
  const next = meet(found[1]!);
  await world.step(2);
  const { world: earth } = world.server;
  const [alliance] = earth.shared.alliances.values();
  const [ally] = alliance!.members;
  // Puts the player in the same alliance as the one who strikes next.
  alliance!.members.push(world.player.rid);
  strike(demonQueen, found[1]!, earth.people.get(ally!)!, 1_000_000, earth, earth.random);
  await world.step(1);
  expect(GameData.DemonQueenProxy.monsters.get(found[1]!.id)!.hp).toBe(found[1]!.hp);
  // Far more damage than before, dealt by another person, so that the demon falls while the
  // player's battle screen is open.
  strike(demonQueen, found[1]!, [...earth.people.values()][5]!, 1e9, earth, earth.random);
  await world.step(1);
  expect((await next).ui.node_result?.active).toBe(true);
});

it("restores the heroes and the demon's health when the connection is lost with the reply", async () => {
  await enter();
  const { DemonQueenProxy, HeroProxy } = GameData;
  void DemonQueenProxy.requestLeft();
  await world.step(0.5);
  // Keeps the object itself. The last check reads its health again, so it also proves that a
  // reload updates monsters in place.
  const monster = DemonQueenProxy.boss!;
  ports.open('UI_DemonQueenBattle', { monster });
  await world.step(1);
  const { heroID } = HeroProxy.heroInfos[0]!;
  const before = monster.hp;
  // The attack reaches the server and only the reply is lost, so the client can learn of the
  // damage only by asking again.
  world.server.faults.never('C2S_DEMON_QUEEN_ATTACK');
  void DemonQueenProxy.requestAttack(monster, heroID);
  await world.step(0.2);
  world.server.drop();
  await world.step(10);
  // The hero must count as having fought although requestAttack never got as far as adding him.
  expect([...DemonQueenProxy.roster.wasBattleHeros]).toEqual([heroID]);
  expect(monster.hp).toBeLessThan(before);
});

it('lets winners claim once after the event, even after reconnecting', async () => {
  await enter();
  const { shared, people } = world.server.world;
  const { rid, person } = world.player;
  people.set(rid, person);
  shared.demonQueen.scores.set(rid, { value: 1e9, since: 1, allianceId: 0 });
  // Moves the server's clock to 60 seconds after the end of the event; dropping the connection
  // then makes the client return to a finished contest.
  world.server.world.moveClock((shared.demonQueen.endsAt - clock.now()) / 1000 + 60);
  world.server.drop();
  await world.step(10);
  // Still the 9 points given at the start: winning alone pays nothing until the player claims.
  expect(GameData.ItemProxy.getItemCount('demon_queen_integral')).toBe(9);
  const { personal, team } = GameData.DemonQueenProxy.contests!;
  expect([personal.place, GameData.DemonQueenProxy.reminderCnt]).toEqual([1, 1]);
  const before = world.player.items.length;
  // Claims both contests twice. Only the personal one was won, so the server must record a single
  // claim and the reminder must go back to 0.
  for (let times = 0; times < 2; times++) {
    void personal.requestGet();
    void team.requestGet();
    await world.step(0.5);
  }
  expect(world.player.items.length).toBeGreaterThan(before);
  expect([shared.demonQueen.taken.get(rid), GameData.DemonQueenProxy.reminderCnt]).toEqual([[0], 0]);
});

it('congratulates the members of the best alliance', async () => {
  await enter();
  const { shared, people } = world.server.world;
  const { rid, person } = world.player;
  people.set(rid, person);
  const [alliance] = shared.alliances.values();
  alliance!.members.push(rid);
  // Membership is recorded in both places, with the alliance and with the person, and the score
  // below carries the same alliance id.
  person.allianceId = alliance!.id;
  shared.demonQueen.scores.set(rid, { value: 1e9, since: 1, allianceId: alliance!.id });
  world.server.world.moveClock((shared.demonQueen.endsAt - clock.now()) / 1000 + 60);
  await world.reload();
  await world.step(1);
  void GameData.DemonQueenProxy.contests!.team.requestGet();
  await world.step(1);
  expect(world.texts).toContain('Congratulations, you got 1 place in your alliance.');
});

it('replaces the event by the next one at midnight, and lets the same player win it', async () => {
  await enter();
  const { world: earth } = world.server;
  const tonight = clock.midnight() + day;
  // Puts the event's end at the last midnight and its closing at the next one: it is over but
  // still in place until then.
  Object.assign(earth.shared.demonQueen, { endsAt: tonight - day, closesAt: tonight });
  const { DemonQueenProxy } = GameData;
  DemonQueenProxy.requestInfos();
  void DemonQueenProxy.requestFind();
  await world.step(0.5);
  await skipToMidnight();
  // Ids of the old event belong to other monsters in the new one.
  expect([earth.shared.demonQueen.startsAt, DemonQueenProxy.monsters.size]).toEqual([tonight, 0]);
  earth.people.set(world.player.rid, world.player.person);
  // Scores in the new event, which takes the place of the old one under the same shared field.
  earth.shared.demonQueen.scores.set(world.player.rid, { value: 1e9, since: 1, allianceId: 0 });
  // Ends the new event one day after it began, so the second jump passes its end and leaves one
  // reward to claim.
  earth.shared.demonQueen.endsAt = tonight + day;
  await skipToMidnight();
  expect(DemonQueenProxy.reminderCnt).toBe(1);
});
