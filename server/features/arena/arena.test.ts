/*
 * Tests the arena from single duels up to days of play by bots. The first two tests call duel
 * directly with seeded random numbers; the others send requests as a player with a full court, in
 * a world whose clock moves only when told to. begin and finish play a normal series from start to
 * end, and the tests check the replies, the player's state and the refusal codes.
 */
import { beforeEach, expect, it } from 'vitest';
import { BonusKind, firstWins, refusals } from '../../../src/features/arena/rules';
import type { Messages, Replies, RequestName, Sendable } from '../../../src/net/protocol/messages';
import { gatherCourt } from '../../../test/court';
import { refusal } from '../../../test/refusal';
import type { GameServer } from '../../game';
import { openWorld } from '../../play';
import type { Player } from '../../player';
import { Random } from '../../random';
import { codes } from '../../refusal';
import { grantHero } from '../heroes/heroes';
import { duel, type Fighter } from './duel';

/**
 * In seconds, as moveClock expects, whereas world.now is in milliseconds.
 */
const hour = 3600;
const [letter, token, warrant] = [106011, 106012, 106033];
let game: GameServer;
let player: Player;

beforeEach(() => {
  game = openWorld({ now: () => Date.UTC(2026, 4, 12, 4), after: () => () => {} }).game;
  player = game.world.newPlayer(1, 1);
  gatherCourt(player);
  ask('C2S_SELECT_MEMBER', { member_id: 1001, name: 'Wen Zhaoyi' });
});

function ask<N extends keyof Replies & RequestName>(name: N, values: Sendable<N>): Messages[Replies[N]] {
  return game.handle(player, name, values) as Messages[Replies[N]];
}

const yamen = () => player.state.yamen;
const begin = () => {
  ask('C2S_YAMEN_REQ', {});
  ask('C2S_YAMEN_NORMAL_READY_REQ', {});
};
/** Fights until the series is over. Returns the number of victories. */
function finish(): number {
  // Candidate 0 is enough to go on until the end. The loop stops because the series is removed
  // from the state once it is over.
  while (yamen().series?.hasBegun) ask('C2S_YAMEN_FIGHT_REQ', { enemy_hero_idx: 0 });
  return yamen().victories;
}

it('ends every duel after 2 to 10 hits, of which only the last is deadly', () => {
  const random = new Random(5);
  const fighter = (): Fighter => {
    // Strengths range from 1 to 10 million, so that very unequal pairs occur too. Our fighter may
    // start hurt.
    const strength = random.int(1, 10) ** random.int(1, 7);
    const health = random.int(1, strength);
    return { strength, health, aptitude: random.int(0, 300), attack: random.int(0, 9000), skill: 0 };
  };
  for (let times = 0; times < 2000; times++) {
    const [ours, theirs] = [fighter(), fighter()];
    theirs.health = theirs.strength + 1;
    const { hits, isOursFirst, isWon, health } = duel(ours, theirs, random);
    const left = [ours.health, theirs.health];
    // Replays the duel from its hits. Even positions belong to whoever began, so if we did, they
    // reduce the enemy's health at index 1. Both must be alive before each hit, which proves that
    // no earlier hit was deadly.
    for (const [at, { atk }] of hits.entries()) {
      expect(Math.min(...left)).toBeGreaterThan(0);
      left[(at % 2 === 0) === isOursFirst ? 1 : 0]! -= atk;
    }
    // The number of hits must agree with the result: if firstWins says that the beginner wins a
    // duel of this length, we won exactly when we began.
    expect([hits.length >= 2 && hits.length <= 10, firstWins(hits.length) === isOursFirst]).toEqual([
      true,
      isWon,
    ]);
    expect([Math.max(0, left[0]!), left[1]! <= 0]).toEqual([health, isWon]);
  }
});

it('wins more duels with a bonus', () => {
  const wins = (attack: number) => {
    // Both calls start from the same seed, so only the attack differs between them.
    const random = new Random(9);
    const each = { strength: 1000, health: 1000, aptitude: 50, skill: 0 };
    const fights = Array.from({ length: 300 }, () =>
      duel({ ...each, attack }, { ...each, health: 1001, attack: 0 }, random),
    );
    return fights.filter(({ isWon }) => isWon).length;
  };
  expect(wins(4000)).toBeGreaterThan(wins(0) * 1.3);
});

it('rests for an hour after each of 5 free series, then sells some for tokens until midnight', () => {
  const { world } = game;
  player.give({ id: token, amount: 3 });
  for (let play = 1; play <= 5; play++) {
    begin();
    // A second series can't start while one is running.
    expect(refusal(() => ask('C2S_YAMEN_NORMAL_READY_REQ', {}))).toBe(refusals.busy);
    finish();
    const { data } = ask('C2S_YAMEN_REQ', {});
    // While the player rests, no series is prepared, which shows as hero 0 and type -1.
    expect([data!.play_count, data!.ready_hero_id, data!.fight_type]).toEqual([play, 0, -1]);
    // After the first four series the rest is an hour; after the fifth it lasts until midnight.
    expect(data!.next_free_time).toBe(play < 5 ? world.now + hour * 1000 : world.next('00:00'));
    // Tokens are refused as long as free series remain, even during a rest.
    if (play < 5) expect(refusal(() => ask('C2S_YAMEN_ITEM_FIGHT_REQ', {}))).toBe(codes.wrongAmount);
    world.moveClock(hour);
  }
  ask('C2S_YAMEN_ITEM_FIGHT_REQ', {});
  finish();
  expect(refusal(() => ask('C2S_YAMEN_ITEM_FIGHT_REQ', {}))).toBe(refusals.usedToday);
  // One of the three tokens was paid; the refused second attempt cost nothing.
  expect(player.count(token)).toBeGreaterThanOrEqual(2);
  // Goes to midnight exactly, converting milliseconds to seconds. beginDay then resets the counts,
  // so a free series is prepared again.
  world.moveClock((world.next('00:00') - world.now) / 1000);
  world.beginDay(player);
  expect(ask('C2S_YAMEN_REQ', {}).data!.ready_hero_id).not.toBe(0);
});

it('chooses the strongest hero while none has the required level, and updates his strength', () => {
  const heroes = [...player.state.heroes.values()];
  // Puts all heroes below the required level, so that strength alone decides.
  for (const hero of heroes) hero.lv = 1;
  const wise = heroes[5]!;
  wise.extr_attr = { force: 5000, intelligence: 0, politics: 0, charm: 0 };
  const asking = () => ask('C2S_YAMEN_REQ', {}).data!;
  const before = asking();
  // Asking twice must not change the waiting hero or his health.
  expect([before.ready_hero_id, asking().hero_base_hp]).toEqual([wise.hero_id, before.hero_base_hp]);
  wise.extr_attr.force += 20_000;
  const after = asking();
  // The waiting series is replaced when its hero grows, and the added force shows in full as
  // health.
  expect([after.ready_hero_id, after.hero_base_hp]).toEqual([wise.hero_id, before.hero_base_hp + 20_000]);
  const strong = heroes[2]!;
  strong.extr_attr = { force: 90_000, intelligence: 0, politics: 0, charm: 0 };
  expect(asking().ready_hero_id).toBe(strong.hero_id);
});

it('rewards victories, applies bonuses, and gives a card for every third victory in a row', () => {
  const hero = player.state.heroes.get(900047)!;
  // Enough force to win every duel of this test.
  hero.extr_attr = { force: 1e8, intelligence: 0, politics: 0, charm: 0 };
  begin();
  const series = yamen().series!;
  const experience = hero.book_exp;
  const pills = yamen().pills;
  for (let victory = 1; victory <= 3; victory++) {
    expect(ask('C2S_YAMEN_FIGHT_REQ', { enemy_hero_idx: 0 }).data!.is_combo_reward).toBe(victory === 3);
  }
  // Three victories are worth 6 points, 6 book_exp and 3 pills. This is checked before the card is
  // drawn, since a card can add to the last two.
  expect([player.person.yamen.score, hero.book_exp - experience, yamen().pills - pills]).toEqual([6, 6, 3]);
  ask('C2S_YAMEN_WIN_COMBO_REQ', {});
  expect(refusal(() => ask('C2S_YAMEN_WIN_COMBO_REQ', {}))).toBe(codes.wrongAmount);

  // The offer is random, so the grade that holds the health bonus has to be looked up.
  const [grade] = Object.entries(series.offer).find(([, { type }]) => type === BonusKind.Health)!;
  series.health = 1;
  player.give({ id: 'emoney', amount: 1000 });
  const { extra_attr } = ask('C2S_YAMEN_EXTRA_ATTR_REQ', { lv_type: Number(grade) });
  // Bonuses are in ten-thousandths: 1000 would restore a tenth of the full health.
  const share = extra_attr[BonusKind.Health]! / 10_000;
  expect(series.health).toBe(1 + Math.floor(series.fullHealth * share));
  // Only one bonus can be taken from an offer.
  expect(refusal(() => ask('C2S_YAMEN_EXTRA_ATTR_REQ', { lv_type: 1 }))).toBe(codes.wrongAmount);

  expect(refusal(() => ask('C2S_YAMEN_ONEKEY_FIGHT_REQ', {}))).toBe(codes.wrongAmount);
  player.person.vip = 6;
  series.health = series.fullHealth;
  const { kill_num, is_finish } = ask('C2S_YAMEN_ONEKEY_FIGHT_REQ', {});
  // kill_num leaves out the three victories before this request. The local series is still
  // readable after the state has dropped it.
  expect([kill_num + 3, is_finish, yamen().series]).toEqual([series.team.length, true, undefined]);
});

it('sends a hero to chosen enemies once a day, who lose points and log the visit', () => {
  const other = game.world.newPlayer(2, 1);
  gatherCourt(other);
  other.person.memberId = 1001;
  other.person.yamen.score = 100;
  game.world.people.set(other.rid, other.person);
  const hero = player.state.heroes.get(900047)!;
  hero.extr_attr = { force: 1e8, intelligence: 0, politics: 0, charm: 0 };
  const hunt = (prey_rid: number, hero_id: number, hunt_type = 0) =>
    ask('C2S_YAMEN_HUNT_READY_REQ', { prey_rid, hero_id, hunt_type });
  // This refusal must not use up the hero's turn for the day, because he is sent successfully
  // below.
  expect(refusal(() => hunt(other.rid, 900047))).toBe(codes.notEnough);
  player.give({ id: warrant, amount: 3 }, { id: letter, amount: 3 });
  expect(refusal(() => hunt(player.rid, 900047))).toBe(refusals.nobodyThere);
  expect(refusal(() => hunt(other.rid, 900002))).toBe(refusals.noHero);
  hunt(other.rid, 900047);
  expect(refusal(() => hunt(other.rid, 900047))).toBe(refusals.busy);
  const beaten = finish();
  // Each of the 14 victories costs the enemy 2 points.
  expect([beaten, other.person.yamen.score]).toEqual([14, 100 - 28]);
  expect(other.state.yamen).toMatchObject({
    log: [{ rid: player.rid, kill_count: 14, fight_type: 2, is_kill_all: true }],
    foes: [{ rid: player.rid }],
  });
  // The hero has been sent today, and paying with another item doesn't change that.
  expect(refusal(() => hunt(other.rid, 900047, 1))).toBe(refusals.usedToday);
  // The other player never attacked, so the list of foes is empty and index 0 finds nobody.
  expect(refusal(() => ask('C2S_YAMEN_REVENGE_READY_REQ', { foe_idx: 0, hero_id: 900047 }))).toBe(
    refusals.nobodyThere,
  );
  // One warrant was paid and no letter. Victories may have added some of both, hence the lower
  // bounds.
  expect([player.count(warrant) >= 2, player.count(letter) >= 3]).toEqual([true, true]);
});

it('continues for days without the player', () => {
  const { world } = game;
  grantHero(player, 900010);
  world.startBots();
  const board = () => ask('C2S_RANK_REQ', { begin_idx: 0, count: 10, rank_type: 0, self_id: 0 }).objs;
  const before = board().map(({ id }) => id);
  world.moveClock(3 * 24 * hour);
  const { log, foes } = yamen();
  expect(board().map(({ id }) => id)).not.toEqual(before);
  // Log and foes are capped at 30, and a foe who attacks repeatedly is listed once.
  expect([
    log.length > 0,
    log.length <= 30,
    foes.length <= 30,
    new Set(foes.map(({ rid }) => rid)).size,
  ]).toEqual([true, true, true, foes.length]);
  expect(ask('C2S_YAMEN_NOTICE_REQ', {}).list.length).toBeLessThanOrEqual(30);
  // A seat with 0 is empty. Nobody may occupy two seats, in the same room or in different ones.
  const seats = [...world.shared.studyRooms.values()].flatMap((room) =>
    room.seats.filter((rid) => rid !== 0),
  );
  expect([seats.length > 20, new Set(seats).size]).toEqual([true, seats.length]);
});
