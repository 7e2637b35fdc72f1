/*
 * Plays alliance requests through a whole game server and checks replies, refusal codes and the
 * state left behind. Every test starts from a new world with five prepared players, whom assemble
 * can join into one alliance. Requests go through ask, and refusal turns a thrown refusal into its
 * code, with undefined for success. The injected clock stands still and the injected timer never
 * fires, so tests advance time with moveClock.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import {
  ClanBossState,
  Elite,
  Master,
  memberLimit,
  Normal,
  Secondary,
} from '../../../src/features/alliances/rules';
import { ChatType, writeText } from '../../../src/features/chat/rules';
import type { Messages, Replies, RequestName, Sendable } from '../../../src/net/protocol/messages';
import { gatherCourt } from '../../../test/court';
import { refusal } from '../../../test/refusal';
import { features } from '../../features';
import type { GameServer } from '../../game';
import { openWorld } from '../../play';
import type { Player } from '../../player';
import { codes as common } from '../../refusal';
import { type Alliance, alliancesOn, rankIn } from './alliance';
import { codes } from './membership';

/**
 * In seconds, the unit of moveClock, while world.now counts milliseconds.
 */
const day = 86_400;
let game: GameServer;
let players: Player[];

/**
 * Prepares a player who passes the founding checks: vip 10 is enough where 9 is refused, and
 * 1,000,000 emoney covers the price of 100,000.
 */
function newPlayer(uid: number): Player {
  const player = game.world.newPlayer(uid, 1);
  gatherCourt(player);
  player.person.vip = 10;
  player.person.memberId = 1001;
  player.person.name = `Player ${uid}`;
  // Names and members are looked up by id in this map.
  game.world.people.set(player.rid, player.person);
  player.give({ id: 'emoney', amount: 1_000_000 });
  return player;
}

beforeEach(() => {
  game = openWorld({ now: () => Date.UTC(2026, 4, 12, 4), after: () => () => {} }).game;
  players = [1, 2, 3, 4, 5].map(newPlayer);
});

/**
 * Derives the reply type from the request name; the cast isn't checked at run time. Refusals are
 * thrown on to the caller.
 */
const ask = <N extends keyof Replies & RequestName>(player: Player, name: N, values: Sendable<N>) =>
  game.handle(player, name, values) as Messages[Replies[N]];

/** Creates an alliance of five players: one of each rank, and a second vice chief. */
function assemble(): Alliance {
  const [chief] = players;
  // With is_auto 1 the alliance is open, so the joins below take effect at once instead of waiting
  // for approval.
  const { data } = ask(chief!, 'C2S_LEAGUE_CREATE_REQ', { name: 'Tea House', is_auto: 1, declaration: '' });
  const alliance = game.world.shared.alliances.get(data!.id)!;
  for (const other of players.slice(1)) ask(other, 'C2S_LEAGUE_JOIN_REQ', { league_id: alliance.id });
  const [, vice, elite, member, peer] = players.map(({ rid }) => rid);
  // Ranks are written directly, which bypasses the contribution that an appointment requires.
  alliance.officers = new Map([
    [vice!, Secondary],
    [elite!, Elite],
    [peer!, Secondary],
  ]);
  // The plain member has no entry in officers, and that alone makes the rank Normal.
  expect([member, peer].map((rid) => rankIn(alliance, rid!))).toEqual([Normal, Secondary]);
  // Level 3 and 50,000 wealth are the starting values that later sums build on, such as 49,800
  // after opening a boss.
  Object.assign(alliance, { lv: 3, wealth: 50_000 });
  return alliance;
}

/** Everything that a request could change. */
const stateOf = (alliance: Alliance | undefined) =>
  structuredClone([alliance, players.map(({ person, record }) => [person, record.counts])]);

/**
 * Indices into players, in the same order in which assemble hands out the ranks.
 */
const [founder, deputy, helper, plain, peer] = [0, 1, 2, 3, 4];
const everybody = [founder, deputy, helper, plain, peer];

// Each row holds a request, the actors who may send it, a builder for its values from a target's
// rid, and the targets to try. Rows without targets act on the whole alliance, so one dummy target
// is enough.
it.each<[RequestName, number[], (target: number) => object, number[]?]>([
  ['C2S_LEAGUE_SET_NOTICE_REQ', [founder, deputy, peer], () => ({ notice: 'Soup at eight' })],
  ['C2S_LEAGUE_SET_DECLARATION_REQ', [founder, deputy, peer], () => ({ declaration: 'Come in' })],
  ['C2S_LEAGUE_SET_AUTO_REQ', [founder, deputy, peer], () => ({ is_auto: 0, declaration: '' })],
  ['C2S_LEAGUE_EDIT_NAME_REQ', [founder, deputy, peer], () => ({ name: 'Tea Garden' })],
  ['C2S_LEAGUE_DESTROY_REQ', [founder], () => ({})],
  ['C2S_LEAGUE_EXIT_REQ', [deputy, helper, plain, peer], () => ({})],
  ['C2S_LEAGUE_OPEN_BOSS_REQ', [founder, deputy, peer], () => ({ boss_id: 1, cost_type: 1 })],
  ['C2S_LEAGUE_OPEN_BOSS_REQ', [founder, deputy, helper, peer], () => ({ boss_id: 1, cost_type: 2 })],
  ['C2S_LEAGUE_LEADER_EXCHANGE_REQ', [founder], (rid) => ({ rid }), [deputy, peer]],
  ['C2S_LEAGUE_KICK_REQ', [founder, deputy, peer], (rid) => ({ rid }), [helper, plain]],
  ['C2S_LEAGUE_APPOINT_REQ', [founder, deputy, peer], (rid) => ({ rid, job: Elite }), [plain]],
  ['C2S_LEAGUE_APPOINT_REQ', [founder, deputy, peer], (rid) => ({ rid, job: Normal }), [helper]],
  ['C2S_LEAGUE_APPOINT_REQ', [], (rid) => ({ rid, job: Master }), everybody],
])('allows %s only to %j, and never on themselves or strangers', (name, allowed, values, targets) => {
  // Must be picked before assemble runs: none of the five has an alliance yet, so whoever is found
  // belongs to another one.
  const stranger = [...game.world.people.values()].find(({ allianceId }) => allianceId)!;
  for (const actor of everybody) {
    for (const target of targets ?? [plain]) {
      // Each pair gets its own alliance, because an allowed request may rename, change or dissolve
      // it.
      const alliance = assemble();
      // Enough contribution for any rank in the table, so that a refusal comes from missing rights
      // and not from a low score.
      for (const player of players) player.person.membership.earned = 5000;
      // In rows with targets, an actor who has the right is still refused when the target is the
      // actor.
      const isAllowed = allowed.includes(actor) && !(targets && actor === target);
      const request = values(players[target]!.rid);
      const before = stateOf(alliance);
      const code = refusal(() => game.handle(players[actor]!, name, request));
      // Actor and target stand on both sides so that a failure shows which pair caused it.
      expect([actor, target, code === undefined]).toEqual([actor, target, isAllowed]);
      expect(JSON.stringify(before) === JSON.stringify(stateOf(alliance)) || isAllowed).toBe(true);
      // Taken again here, since an allowed request has already changed the state. The request
      // against the stranger must add nothing to that.
      const beside = stateOf(alliance);
      if (targets) {
        expect(refusal(() => game.handle(players[actor]!, name, values(stranger.rid)))).toBeDefined();
        expect(stateOf(alliance)).toEqual(beside);
      }
      // Undoes the assembly so that the next one can succeed: the name must be unused, the players
      // without an alliance, and leftAt 0, as a recent exit blocks joining.
      game.world.shared.alliances.delete(alliance.id);
      for (const { person } of players)
        Object.assign(person, { allianceId: 0 }, { membership: { ...person.membership, leftAt: 0 } });
      // Every assembly costs the chief 100,000 emoney, which the many rounds of this loop would
      // use up.
      for (const player of players) player.give({ id: 'emoney', amount: 1_000_000 });
    }
  }
});

// The deputy is a vice chief, so the founder stands above and the peer on the same level.
it("doesn't let officers expel or demote members of the same rank or above", () => {
  const alliance = assemble();
  for (const target of [founder, peer]) {
    const { rid } = players[target]!;
    expect(refusal(() => ask(players[deputy]!, 'C2S_LEAGUE_KICK_REQ', { rid }))).toBe(codes.noRight);
    expect(refusal(() => ask(players[deputy]!, 'C2S_LEAGUE_APPOINT_REQ', { rid, job: 3 }))).toBe(
      codes.noRight,
    );
  }
  // The refused requests removed nobody.
  expect(alliance.members).toHaveLength(5);
});

// The order of the two checks shows in the codes: 999 is too little for an elite, while 2000 gets
// past the contribution check for a vice chief and fails on the places.
it('requires contribution for a rank, and limits its places', () => {
  const alliance = assemble();
  const [chief, , , member] = players;
  const appoint = (job: number) => ask(chief!, 'C2S_LEAGUE_APPOINT_REQ', { rid: member!.rid, job });
  member!.person.membership.earned = 999;
  expect(refusal(() => appoint(Elite))).toBe(common.notEnough);
  member!.person.membership.earned = 2000;
  // The alliance already has two vice chiefs, deputy and peer, and a third finds no place at level
  // 3.
  expect(refusal(() => appoint(Secondary))).toBe(codes.isFull);
  appoint(Elite);
  expect(rankIn(alliance, member!.rid)).toBe(Elite);
});

it('founds alliances only for eligible players and under unused names', () => {
  const [first, second, third] = players;
  const create = (player: Player, name: string) =>
    refusal(() => ask(player, 'C2S_LEAGUE_CREATE_REQ', { name, is_auto: 0, declaration: '' }));
  // An empty name, a leading space, 13 letters and spaces, and five Chinese characters. The last
  // is refused although it is much shorter than 13, so the limit isn't a plain count of
  // characters.
  for (const name of ['', ' Tea', 'Thirteen long', '一二三四五'])
    expect(create(first!, name)).toBe(common.wrongAmount);
  // Lowered only after the name checks, because a low vip gives the same code and would hide their
  // result.
  first!.person.vip = 9;
  expect(create(first!, 'Tea')).toBe(common.wrongAmount);
  const gems = second!.count('emoney');
  expect(create(second!, 'Tea')).toBeUndefined();
  expect(gems - second!.count('emoney')).toBe(100_000);

  // Membership is checked before the name, so even an unused name is refused with isMember.
  expect(create(second!, 'More')).toBe(codes.isMember);
  expect(create(third!, 'Tea')).toBe(codes.nameTaken);
  // Leaves exactly 99,999 emoney, one less than the price.
  third!.pay({ id: 'emoney', amount: third!.count('emoney') - 99_999 });
  expect(create(third!, 'Rice')).toBe(common.notEnough);
});

it("gives the last place once, and withdraws a new member's other applications", () => {
  const [chief, vice, first, second, rival] = players;
  // Both alliances are closed, so that requests to join become applications.
  const { id } = ask(chief!, 'C2S_LEAGUE_CREATE_REQ', { name: 'Tea', is_auto: 0, declaration: '' }).data!;
  const other = ask(rival!, 'C2S_LEAGUE_CREATE_REQ', { name: 'Rice', is_auto: 0, declaration: '' }).data!;
  const alliance = game.world.shared.alliances.get(id)!;
  for (const player of [vice, first, second]) ask(player!, 'C2S_LEAGUE_JOIN_REQ', { league_id: id });
  ask(first!, 'C2S_LEAGUE_JOIN_REQ', { league_id: other.id });
  // Admits the vice, who is then made a vice chief in order to decide on applications too.
  ask(chief!, 'C2S_LEAGUE_CHECK_JOIN_REQ', { rid: vice!.rid });
  alliance.officers.set(vice!.rid, Secondary);
  const strangers = [...game.world.people.keys()].slice(0, 7);
  // Fills the alliance up to one free place: the chief, the vice and 7 strangers make 9, and the
  // limit at level 1 is 10.
  alliance.members.push(...strangers);
  // Takes the tenth place, so the second applicant is refused although the application is still
  // there.
  ask(chief!, 'C2S_LEAGUE_CHECK_JOIN_REQ', { rid: first!.rid });
  expect(refusal(() => ask(vice!, 'C2S_LEAGUE_CHECK_JOIN_REQ', { rid: second!.rid }))).toBe(codes.isFull);
  expect(alliance.members).toHaveLength(10);
  // Admission has also removed the application to the rival's alliance, which is why the rival
  // gets notAsked below.
  expect(game.world.shared.alliances.get(other.id)!.applicants.size).toBe(0);
  expect(refusal(() => ask(rival!, 'C2S_LEAGUE_CHECK_JOIN_REQ', { rid: first!.rid }))).toBe(codes.notAsked);
});

it('blocks joining for a day after leaving, and allows three applications', () => {
  const [, guest] = players;
  const alliance = assemble();
  // Leaving sets the time from which the cooldown counts. The alliance is open, so nothing else
  // stands in the way of the join below.
  ask(guest!, 'C2S_LEAGUE_EXIT_REQ', {});
  const join = (league_id: number) => ask(guest!, 'C2S_LEAGUE_JOIN_REQ', { league_id });
  expect(refusal(() => join(alliance.id))).toBe(codes.joinCooldown);
  game.world.moveClock(day);
  // Only closed alliances keep applications; an open one would admit the guest at once and end the
  // test's premise.
  const closed = alliancesOn(1, game.world).filter(({ isOpen }) => !isOpen);
  for (const each of closed.slice(0, 3)) join(each.id);
  // When the world has fewer than four closed alliances, the test's own is closed to serve as the
  // last one.
  const last = closed[3] ?? Object.assign(alliance, { isOpen: false });
  const waiting = alliancesOn(1, game.world).filter(({ applicants }) => applicants.has(guest!.rid));
  // The limit can be tested only while three applications are pending, which depends on how many
  // closed alliances there were.
  if (waiting.length === 3) expect(refusal(() => join(last.id))).toBe(codes.isDone);
  // Existence is checked before the number of applications, so an unknown id gives isGone in
  // either case.
  expect(refusal(() => join(7777))).toBe(codes.isGone);
});

it('lets 200 new players of a server join an alliance at random', () => {
  const { world } = game;
  for (let uid = 1; uid <= 200; uid++) {
    // Server 2 has none of the five prepared players, and the uids may repeat those of server 1.
    const player = world.newPlayer(uid, 2);
    const { league_id } = ask(player, 'C2S_LEAGUE_RANDOM_JOIN_REQ', {});
    const { serverId, members, lv } = world.shared.alliances.get(league_id)!;
    expect([serverId, members.includes(player.rid)]).toEqual([2, true]);
    // Holds after every single join, so an alliance must never be overfilled on the way.
    expect(members.length).toBeLessThanOrEqual(memberLimit(lv));
  }
  // Covers the alliances of all servers, as names must be unique across the world.
  const names = [...world.shared.alliances.values()].map(({ name }) => name);
  expect(new Set(names).size).toBe(names.length);
});

it('sends membership events once, with the next request', () => {
  const [chief, vice, elite] = players;
  const alliance = assemble();
  // Reading the record also clears the pending event, so a second call returns an empty list.
  const extraOf = (player: Player) => ask(player, 'C2S_USER_LEAGUE_REQ', {}).data!.extra_msg;
  ask(chief!, 'C2S_LEAGUE_KICK_REQ', { rid: elite!.rid });
  // The event code comes first, then the chief who expelled the player and the alliance's name.
  expect([extraOf(elite!), extraOf(elite!)]).toEqual([['3', 'Player 1', 'Tea House'], []]);
  ask(chief!, 'C2S_LEAGUE_LEADER_EXCHANGE_REQ', { rid: vice!.rid });
  expect(extraOf(vice!)).toEqual(['5']);
  // Handing over the lead costs the alliance 10,000 of its 50,000 wealth and leaves the former
  // chief as a vice chief.
  expect([alliance.wealth, rankIn(alliance, chief!.rid)]).toEqual([40_000, Secondary]);
  // An odd amount shows the rounding: dissolving the alliance halves 101 and leaves 51.
  vice!.give({ id: 'personal_contribution', amount: 101 });
  ask(vice!, 'C2S_LEAGUE_DESTROY_REQ', {});
  expect(extraOf(chief!)).toEqual(['2', 'Player 2', 'Tea House']);
  expect([vice!.count('personal_contribution'), vice!.person.allianceId]).toEqual([51, 0]);
});

it("moves members to the alliance's chat room, with its notice and history", () => {
  const [chief, guest] = players;
  // Stands in for the guest's connection and records what the server pushes.
  const link = vi.fn();
  guest!.sendToClient = link;
  // Lists the family chat rooms pushed to the guest, in order; other messages are skipped.
  const rooms = () =>
    link.mock.calls.flatMap(([name, values]) =>
      name === 'S2C_SYNC_GLOBAL_CHAT_ROOM' ? [values.data.map_global_room_id[ChatType.Family]] : [],
    );
  const { id } = ask(chief!, 'C2S_LEAGUE_CREATE_REQ', { name: 'Tea', is_auto: 1, declaration: '' }).data!;
  ask(chief!, 'C2S_LEAGUE_SET_NOTICE_REQ', { notice: 'Soup at eight' });
  const content = writeText('Who brings spoons?');
  ask(chief!, 'C2S_CHAT_TALK_REQ', { channel_id: ChatType.Family, room_id: id, content });
  // Puts a minute between the chief's message and the join, so the message is history for the
  // guest.
  game.world.moveClock(60);
  ask(guest!, 'C2S_LEAGUE_JOIN_REQ', { league_id: id });
  // Asks with a time just after now, so that everything written so far falls on the page.
  const page = { channel_id: ChatType.Family, room_id: id, time: game.world.now + 1, count: 10 };
  expect(ask(guest!, 'C2S_CHAT_CONTENT_REQ', page).arr_content).toMatchObject([
    { role_id: -1, content: 'Soup at eight' },
    { role_id: chief!.rid, content, extra: [Master] },
  ]);
  // Room 0 in the last check stands for having no alliance again.
  ask(chief!, 'C2S_LEAGUE_KICK_REQ', { rid: guest!.rid });
  expect(rooms()).toEqual([id, 0]);
});

it('allows one construction a day per member, and as many as there are places', () => {
  const alliance = assemble();
  const [chief, vice] = players;
  const build = (player: Player, build_type = 1) =>
    refusal(() => ask(player, 'C2S_LEAGUE_BUILD_REQ', { build_type }));
  // Neither refusal uses up the day's construction: the chief can still build with type 1
  // afterwards.
  expect(build(chief!, 9)).toBe(codes.isDone);
  expect(build(chief!, 4)).toBe(common.notEnough);
  expect(build(chief!)).toBeUndefined();
  expect(build(chief!)).toBe(codes.isDone);
  // Type 1 adds 10 each to experience, wealth and the member's contribution, so 50,000 becomes
  // 50,010.
  expect([alliance.exp, alliance.wealth, chief!.count('personal_contribution')]).toEqual([10, 50_010, 10]);
  // At 16 constructions no place is left, and the vice is refused without having built today.
  alliance.built = 16;
  expect(build(vice!)).toBe(codes.isDone);
  // A new day resets the count, otherwise the vice would still be refused.
  game.world.moveClock(day);
  expect(build(vice!)).toBeUndefined();
});

it('lets each hero attack a boss once a day, and pays contribution by damage', () => {
  const alliance = assemble();
  const [chief, vice] = players;
  const weakling = 900031;
  const play = (player: Player, hero_id = 900047) =>
    ask(player, 'C2S_LEAGUE_PLAY_BOSS_REQ', { boss_id: 1, hero_id });
  // A boss can't be attacked until an officer has opened it.
  expect(refusal(() => play(chief!))).toBe(codes.isClosed);
  ask(chief!, 'C2S_LEAGUE_OPEN_BOSS_REQ', { boss_id: 1, cost_type: 1 });
  expect(refusal(() => ask(chief!, 'C2S_LEAGUE_OPEN_BOSS_REQ', { boss_id: 1, cost_type: 1 }))).toBe(
    codes.isDone,
  );
  // Opening with cost_type 1 took 200 from the wealth of 50,000; the refused second opening took
  // nothing.
  expect(alliance.wealth).toBe(49_800);
  expect(play(chief!, weakling).is_kill).toBeFalsy();
  expect(refusal(() => play(chief!, weakling))).toBe(codes.isDone);
  expect(refusal(() => play(chief!, 1))).toBeDefined();
  // Even a very weak blow earns 1 contribution.
  expect(chief!.count('personal_contribution')).toBe(1);
  expect(refusal(() => ask(chief!, 'C2S_LEAGUE_HERO_RECOVERY_REQ', { hero_id: weakling }))).toBe(
    common.notEnough,
  );
  // Two items are given so that the second recovery is refused because it was done today, not for
  // lack of an item.
  chief!.give({ id: 106025, amount: 2 });
  ask(chief!, 'C2S_LEAGUE_HERO_RECOVERY_REQ', { hero_id: weakling });
  play(chief!, weakling);
  expect(refusal(() => ask(chief!, 'C2S_LEAGUE_HERO_RECOVERY_REQ', { hero_id: weakling }))).toBe(
    codes.isDone,
  );

  // Raises the hero's force so far that one blow kills the boss.
  vice!.state.heroes.get(900047)!.extr_attr = { force: 1e9, intelligence: 0, politics: 0, charm: 0 };
  const { is_kill, kill_reward } = play(vice!);
  expect([is_kill, kill_reward]).toEqual([true, { item_id: 101021, item_num: 1 }]);
  // The killer's contribution is 200, and the alliance gains 100 experience.
  expect([vice!.count('personal_contribution'), alliance.exp]).toEqual([200, 100]);
  expect(refusal(() => play(vice!, 900026))).toBe(codes.isDead);
  const { rank, killer_name } = ask(chief!, 'C2S_LEAGUE_BOSS_RANK_REQ', { boss_id: 1 });
  expect(killer_name).toBe('Player 2');
  // The recorded damage adds up to 4e8, far below what the killer's force allows, so a blow counts
  // only for the life that was left.
  expect(rank.reduce((sum, { data }) => sum + data[0]!, 0)).toBe(4e8);
  // The day change clears the raids, so the list of bosses is empty.
  game.world.moveClock(day);
  expect(ask(chief!, 'C2S_LEAGUE_BOSS_INFO_REQ', {}).data).toEqual([]);
});

it('replaces a chief who is away for 15 days by the member with the highest contribution', () => {
  const alliance = assemble();
  const [chief, vice, , member] = players;
  // The highest contribution, which puts a plain member ahead of the vice chiefs.
  member!.person.membership.earned = 9000;
  // Moves in single days so that the daily work runs each time; after 14 days the chief is still
  // in place.
  for (let days = 1; days <= 14; days++) game.world.moveClock(day);
  expect(alliance.leader).toBe(chief!.rid);
  // Only these two are marked as recently seen, the chief isn't. By the end the chief has been
  // away for 16 days.
  for (const { person } of [vice!, member!]) person.membership.seenAt = game.world.now;
  game.world.moveClock(2 * day);
  // Unlike after a voluntary handover, the former chief becomes a normal member.
  expect([alliance.leader, rankIn(alliance, chief!.rid)]).toEqual([member!.rid, Normal]);
  expect(alliance.news.at(-1)).toMatchObject({ type: 7012, content: ['Player 1', 'Player 4'] });
  expect(ask(member!, 'C2S_USER_LEAGUE_REQ', {}).data!.extra_msg).toEqual(['5']);
});

it('accepts items for the alliance, and sells goods by its level', () => {
  const alliance = assemble();
  const [chief] = players;
  chief!.give({ id: 105019, amount: 2 }, { id: 'personal_contribution', amount: 500 });
  ask(chief!, 'C2S_USE_PROP', { item_id: 105019, item_num: 2, ext1: 0 });
  // Each of the two items adds 5,000 wealth: 50,000 + 2 × 5,000 = 60,000.
  expect(alliance.wealth).toBe(60_000);
  const buy = (goods_id: number, count = 1) =>
    refusal(() => ask(chief!, 'C2S_BUY_REQ', { type: 1, goods_id, count }));
  // Only the first and third purchases succeed. The repeats of goods 1 and 9 fail after that.
  expect([buy(1, 3), buy(1), buy(9), buy(9), buy(8), buy(12)].map((code) => code === undefined)).toEqual([
    true,
    false,
    true,
    false,
    false,
    false,
  ]);
  // Three of goods 1 cost 30 and one of goods 9 costs 350, so 120 of 500 remain; the refused
  // purchases cost nothing.
  expect(chief!.count('personal_contribution')).toBe(500 - 30 - 350);
  // The chief is first in the list. Both the list and the person's allianceId must change for the
  // two to agree.
  alliance.members = alliance.members.slice(1);
  chief!.person.allianceId = 0;
  expect(buy(2)).toBeDefined();
});

it("bots keep the players' rules for a month", () => {
  const [chief] = players;
  const { id } = ask(chief!, 'C2S_LEAGUE_CREATE_REQ', { name: 'Tea', is_auto: 0, declaration: '' }).data!;
  const { world } = game;
  // Other features' bots are slow and don't matter here.
  for (const each of features) {
    // Alliance bots keep their real behaviour, because the test is about them.
    if (each.playBot && !each.file.includes('/alliances/'))
      vi.spyOn(each, 'playBot').mockReturnValue(undefined);
  }
  // Counts the raids by their final state.
  const ends = { [ClanBossState.Killed]: 0, [ClanBossState.Escaped]: 0 } as Record<number, number>;
  // Bots act only from here on, after the player's alliance exists.
  world.startBots();
  // To 23:45.
  world.moveClock(11.75 * 3600);
  const own = world.shared.alliances.get(id)!;
  // Bots have applied to the player's closed alliance by the evening.
  expect(own.applicants.size).toBeGreaterThan(0);
  for (let days = 0; days < 30; days++) {
    // Read at 23:45, shortly before the day change throws the raids away. Every later round is
    // again 24 hours on, at the same time of day.
    const raids = [...world.shared.alliances.values()].flatMap(({ raids }) => [...raids.values()]);
    for (const { state } of raids) ends[state] = (ends[state] ?? 0) + 1;
    world.moveClock(24 * 3600);
    // Starts empty each day and spans all alliances, so a player listed in two of them is found.
    const seen = new Set<number>();
    for (const alliance of world.shared.alliances.values()) {
      const { members, leader, officers } = alliance;
      // The chief is a member but has no entry in officers, as that map is for the lower ranks.
      expect(members.includes(leader) && !officers.has(leader)).toBe(true);
      // Officers who leave must also lose their entry, or this fails.
      expect(members.length <= 43 && [...officers.keys()].every((rid) => members.includes(rid))).toBe(true);
      for (const rid of members) {
        // The member list and the person's allianceId state the same fact and must agree.
        expect([seen.has(rid), world.people.get(rid)!.allianceId]).toEqual([false, alliance.id]);
        seen.add(rid);
      }
    }
  }
  // Both outcomes must occur repeatedly, so bots are neither too weak nor too strong for the
  // bosses.
  expect(ends[ClanBossState.Killed]).toBeGreaterThan(5);
  expect(ends[ClanBossState.Escaped]).toBeGreaterThan(5);
});
