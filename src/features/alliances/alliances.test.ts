/*
 * Plays alliance features through the client's screens and proxies against a test server in the
 * same process, then compares both sides. enter builds the world and has to come first in each
 * test; lead can prepare the player as a chief. Tests act by tapping, by calling proxies, or by
 * changing the server's objects directly, and step the world so that messages and timers can run.
 * The world is a shared variable, replaced by each test and ended after it.
 */
import { afterEach, expect, it } from 'vitest';
import { alliancesOn } from '../../../server/features/alliances/alliance';
import {
  admit,
  createAlliance,
  pushRecord,
  removeMember,
} from '../../../server/features/alliances/membership';
import { openRaid, pushRaids, strike as strikeBoss } from '../../../server/features/alliances/raids';
import { say } from '../../../server/features/chat/rooms';
import type { Player } from '../../../server/player';
import { gatherCourt } from '../../../test/court';
import { TestWorld } from '../../../test/world';
import { clock } from '../../core/clock';
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { day } from '../../core/spans';
import type { EditBox } from '../../engine/editBox';
import type { Node } from '../../engine/node';
import { ShopType } from '../../game/shop';
import type { UIID } from '../../ui/registry';
import { screens } from '../../ui/screens';
import type { List } from '../../widgets/list';
import type { Piece } from '../../widgets/piece';
import { ChatType, writeText } from '../chat/rules';
import { ClanViewMode } from './QVClan';
import { Elite, Secondary } from './rules';
import { bosses, constructions } from './tables';

let world: TestWorld;
afterEach(() => world.end());

/**
 * The callback runs last, when the court, the identity and the 500,000 emoney are in place, so it
 * can build on them or change them.
 */
async function enter(prepare: (player: Player) => void = () => {}): Promise<void> {
  world = await TestWorld.enter({
    player: (player) => {
      gatherCourt(player);
      const { person } = player;
      // The name matters later: the raid test looks for a report that starts with it.
      Object.assign(person, { memberId: 1001, name: 'Wen Zhaoyi', vip: 10, lv: 8 });
      player.give({ id: 'emoney', amount: 500_000 });
      prepare(player);
    },
  });
}

/**
 * Fetches the screen anew on each call, so use it while that screen is open. The cast gives up the
 * typed names, hence the exclamation marks where nodes are picked.
 */
const ui = (id: UIID) => (screens.get(id) as unknown as { ui: Record<string, Node> }).ui;
/**
 * Goes through the player's allianceId, so it works while the player is a member. Tests that
 * remove the player keep the alliance in a variable beforehand.
 */
const own = () => world.server.world.shared.alliances.get(world.player.person.allianceId)!;

/** Creates an alliance led by the player, with a vice chief, an elite and an ordinary member. */
function lead(player: Player): void {
  // Being closed to free entry, the alliance keeps its applicants waiting for a decision.
  const about = { name: 'Tea House', declaration: 'Come in', isOpen: false };
  const alliance = createAlliance(player.person, about, player.world);
  // Written straight onto the server's object, before the client enters. The notice turns up again
  // in the chat test as an announcement.
  Object.assign(alliance, { lv: 2, wealth: 50_000, notice: 'Soup at eight' });
  // Needs at least six people of server 1 without an alliance: three to admit and three to apply.
  const free = [...player.world.people.values()].filter((each) => each.serverId === 1 && !each.allianceId);
  // With the leader this makes four members, a number the test of the member list builds on.
  for (const person of free.slice(0, 3)) {
    admit(alliance, person, player.world);
    person.membership.earned = 5000;
  }
  // The third person gets no entry, which is what makes an ordinary member; expectSame reads a
  // missing entry as rank 3.
  alliance.officers = new Map([
    [free[0]!.rid, Secondary],
    [free[1]!.rid, Elite],
  ]);
  // These three stay outside the alliance, so accepting one of them later is a real admission.
  for (const { rid } of free.slice(3, 6)) alliance.applicants.set(rid, player.world.now);
}

/** Compares the client's state with the server's. */
function expectSame(): void {
  const clan = GameData.ClanProxy.getMyClan();
  const alliance = own();
  // Compares just the fields named here; the client's record may hold others.
  expect(clan).toMatchObject({
    id: alliance.id,
    name: alliance.name,
    lv: alliance.lv,
    exp: alliance.exp,
    wealth: alliance.wealth,
    notice: alliance.notice,
    declaration: alliance.declaration,
    isOpen: alliance.isOpen,
    built: alliance.built,
    memberNumber: alliance.members.length,
  });
  const ranks = new Map([...clan.members.values()].map(({ rid, type }) => [rid, type]));
  for (const rid of alliance.members) {
    // The server stores no number for the leader or for ordinary members, so the client's 0 and 3
    // are derived here. Officers keep the rank stored for them.
    const rank = rid === alliance.leader ? 0 : (alliance.officers.get(rid) ?? 3);
    expect(ranks.get(rid)).toBe(rank);
  }
  // Compared as arrays, so the applications have to be in the same order too.
  expect([...GameData.ClanProxy.applications.keys()]).toEqual([...alliance.applicants.keys()]);
}

// Follows a player from the entrance through search and application to admission, with a lost
// connection in between.
it('shows ways to join without an alliance, and opens the hall once after admission', async () => {
  await enter();
  const opened: UIID[] = [];
  // Collects each opening during the test, whereas screens.opened tells what is open at the
  // moment.
  hub.on('OnViewOpened', (id) => opened.push(id), world.scope);
  ports.open('UI_QVClan');
  await world.step(1);
  expect(opened).toContain('UI_QVClanEnter');
  // A closed alliance is needed so that the application stays pending and can be looked at before
  // admission.
  const closed = alliancesOn(1, world.server.world).find(({ isOpen }) => !isOpen)!;
  await world.tap(ui('UI_QVClanEnter').btn_search!);
  await world.step(0.5);
  const { input_id, btn_search, btn_apply } = ui('UI_QVClanSearch');
  // Letters fail the check for digits, so this tap brings the toast.
  (input_id as unknown as EditBox).text = 'tea';
  await world.tap(btn_search!);
  expect(world.texts).toContain('Please input alliance ID');
  (input_id as unknown as EditBox).text = String(closed.id);
  await world.tap(btn_search!);
  await world.step(0.3);
  await world.tap(btn_apply!);
  await world.step(0.3);
  expect(GameData.ClanProxy.applyClans).toEqual([closed.id]);
  // After a reconnect, a record without an alliance keeps the application.
  world.server.drop();
  await world.step(3);
  expect(GameData.ClanProxy.applyClans).toEqual([closed.id]);
  // A long stretch of time, in which the server has to admit the player without further action by
  // the test.
  await world.step(400);
  expect(closed.members).toContain(world.player.rid);
  // Counts over the whole test: the first request for the hall led to the entrance, so admission
  // accounts for the single opening.
  expect(opened.filter((id) => id === 'UI_QVClan')).toHaveLength(1);
  // The entrance and the search have to be gone, leaving the hall alone.
  expect(screens.opened.filter((id) => id.startsWith('UI_QVClan'))).toEqual(['UI_QVClan']);
  expectSame();
});

it('allows another application after one of three was declined', async () => {
  await enter();
  const alliances = alliancesOn(1, world.server.world);
  // In an open alliance an application could end in joining; closing them all keeps each one
  // pending.
  for (const each of alliances) each.isOpen = false;
  const [first, second, third, last] = alliances;
  // The request and the step run side by side, so the reply can arrive while the request is being
  // awaited.
  await Promise.all([GameData.ClanJoinProxy.requestRanking(), world.step(0.3)]);
  // Judges by the client's own list of applications, after giving the reply time to arrive.
  const apply = async (id: number) => {
    void GameData.ClanJoinProxy.applyAddClan(id);
    await world.step(0.3);
    return GameData.ClanProxy.applyClans.includes(id);
  };
  for (const { id } of [first!, second!, third!]) expect(await apply(id)).toBe(true);
  // Three applications are pending by now, so the fourth has to fail.
  expect(await apply(last!.id)).toBe(false);
  // Declines on the server without a push to the client, which still counts three. The next
  // application must succeed all the same.
  second!.applicants.delete(world.player.rid);
  expect(await apply(last!.id)).toBe(true);
});

it('founds an alliance, and celebrates it in its hall', async () => {
  await enter();
  ports.open('UI_QVClan');
  await world.step(1);
  await world.tap(ui('UI_QVClanEnter').btn_create!);
  await world.step(0.5);
  const { input_name, btn_create } = ui('UI_QVClanCreate');
  const name = input_name as unknown as EditBox;
  // Both attempts fail and leave the screen open for the next. The first name has 13 characters,
  // one of them a space; the second is taken from an existing alliance.
  for (const [wish, refusal] of [
    ['Thirteen long', 'The name is too long.'],
    [alliancesOn(1, world.server.world)[0]!.name, 'Name repeated'],
  ] as const) {
    name.text = wish;
    await world.tap(btn_create!);
    await world.step(0.2);
    expect(world.texts).toContain(refusal);
  }
  name.text = 'Tea House';
  await world.tap(btn_create!);
  await world.step(1.5);
  // The order matters: the celebration lies above the hall, and the entrance and the form are
  // closed.
  expect(screens.opened.filter((id) => id.startsWith('UI_QVClan'))).toEqual(['UI_QVClan', 'UI_QVClanLvUp']);
  // Compares the client's balance with the server's, so a cost booked on one side alone would
  // show.
  expect(GameData.ItemProxy.getItemCount('emoney')).toBe(world.player.count('emoney'));
  expectSame();
});

it('adds a member who joins while the list is open', async () => {
  await enter(lead);
  // Loads the members before the screen opens, so that the guest arrives as a change to a known
  // list.
  await Promise.all([GameData.ClanProxy.requestMembers(), world.step(0.3)]);
  ports.open('UI_QVClanMember');
  await world.step(1);
  const { world: court } = world.server;
  const guest = [...court.people.values()].find((each) => each.serverId === 1 && !each.allianceId)!;
  // Admission changes the server's record; the push then carries it to the client, with no request
  // from the player.
  admit(own(), guest, court);
  pushRecord(own(), court);
  await world.step(0.5);
  // The leader, the three members from lead and the guest make five.
  expect((ui('UI_QVClanMember').list_member as unknown as { count: number }).count).toBe(5);
});

it('updates all events when the player joins or loses an alliance', async () => {
  await enter();
  // Founds the alliance through the proxy, without its screens, since this test is about what
  // other features make of it.
  void GameData.ClanJoinProxy.createClan('Tea House', 'Come in', false);
  await world.step(1);
  const [id] = [...GameData.ActivityClanProxy.activities.keys()];
  ports.open('UI_ActivityClanRank', { id: id! });
  await world.step(1);
  expect(world.texts).toContain('My alliance: Tea House');
  // The pool depends on having an alliance: present after founding, gone again after dissolving.
  expect(GameData.DemonQueenProxy.hasPool).toBe(true);
  void GameData.ClanManageProxy.dissolve();
  await world.step(1);
  expect(GameData.DemonQueenProxy.hasPool).toBe(false);
});

// Each request runs through three outcomes in one world, and after each of them the client has to
// agree with the server.
it.each([
  'C2S_LEAGUE_APPOINT_REQ',
  'C2S_LEAGUE_KICK_REQ',
  'C2S_LEAGUE_BUILD_REQ',
  'C2S_LEAGUE_CHECK_JOIN_REQ',
] as const)('matches the server after %s is accepted, refused or lost', async (request) => {
  await enter(lead);
  const { ClanProxy, ClanManageProxy } = GameData;
  await Promise.all([ClanProxy.requestMembers(), world.step(0.3)]);
  // The leader stands first and is skipped; the next two are the vice chief and the elite, in the
  // order lead admitted them.
  const [, vice, elite] = own().members;
  // Functions, so each round picks its target when it runs. The first applicant, for instance, is
  // read from the list as it then is.
  const acts = {
    C2S_LEAGUE_APPOINT_REQ: () => ClanManageProxy.setMember(elite!, 3),
    C2S_LEAGUE_KICK_REQ: () => ClanManageProxy.expelMember(vice!),
    C2S_LEAGUE_BUILD_REQ: () => ClanProxy.requestCreate(constructions.all[0]!),
    C2S_LEAGUE_CHECK_JOIN_REQ: () => ClanManageProxy.accept([...own().applicants.keys()][0]!),
  };
  const { faults } = world.server;
  // A refusal, then a missing reply, then no fault. Success comes last, so it also shows that the
  // two failures left the client able to carry on.
  for (const trouble of [() => faults.refuse(request, 1), () => faults.never(request), () => {}]) {
    trouble();
    void acts[request]();
    // Stepping this far leaves time to recover from the reply that never comes.
    await world.step(20);
    expectSame();
  }
});

it('shows the latest chat message in the hall, and an expelled player the reason', async () => {
  await enter(lead);
  // The second member, whom lead made vice chief.
  const friend = world.server.world.people.get(own().members[1]!)!;
  say(world.server.world, friend, ChatType.Family, writeText('Who brings spoons?'));
  ports.open('UI_QVClan');
  await world.step(1);
  expect(world.texts).toEqual(expect.arrayContaining([friend.name, 'Who brings spoons?']));
  await world.tap(ui('UI_QVClan').btn_chat!);
  await world.step(1);
  expect(GameData.ChatProxy.shown).toBe(ChatType.Family);
  // The chat has to survive a reconnect: the message must still be there, and once, not twice.
  world.server.drop();
  await world.step(4);
  expect(GameData.ChatProxy.getWords(ChatType.Family)).toHaveLength(1);
  expect(world.texts).toContain('Alliance Announcement: Soup at eight');
  const alliance = own();
  // The player led the alliance, so the lead passes to the friend before the player is removed.
  alliance.leader = friend.rid;
  removeMember(alliance, world.player.person, world.server.world);
  // Set on the server's state without a push, so the client learns of it through its next contact,
  // here by sending a message. The first entry, "3", goes with an expulsion, and the name is the
  // one the text must mention.
  world.player.state.allianceEvent = ['3', friend.name, alliance.name];
  (ui('UI_Chat').input_content as unknown as EditBox).text = 'I do';
  await world.tap(ui('UI_Chat').btn_sent!);
  await world.step(1);
  expect(world.texts.some((text) => text.includes(`by ${friend.name}`))).toBe(true);
  // The alliance's channel is no longer open to the player, so the chat falls back to another one.
  expect(GameData.ChatProxy.shown).toBe(ChatType.Nomal);
});

// Each row is a way for the client to come into contact with the server after the expulsion. The
// steps are functions because the world and its screens don't exist yet when this table is built.
it.each([
  ['builds', () => void GameData.ClanProxy.requestCreate(constructions.all[0]!)],
  ['buys', () => void GameData.ShopProxy.requestBuy(ShopType.Clan, 1)],
  ['opens the list of members', () => void world.tap(ui('UI_QVClan').btn_member!)],
  ['reconnects', () => world.server.drop()],
])('reports an expulsion when the player %s, and closes the hall', async (_, step) => {
  await enter((player) => {
    lead(player);
    // Contribution for the row that buys, since the alliance's shop is paid in it.
    player.give({ id: 'personal_contribution', amount: 100 });
  });
  ports.open('UI_QVClan', { viewMode: ClanViewMode.Menu });
  await world.step(1);
  const alliance = own();
  // A new leader is named first, as the player about to be removed is the current one.
  alliance.leader = alliance.members[1]!;
  removeMember(alliance, world.player.person, world.server.world);
  world.player.state.allianceEvent = ['3', 'Rowan Vale', 'Tea House'];
  // Up to here the client still believes in its alliance; this step brings the news.
  step();
  await world.step(4);
  expect(world.texts.some((text) => text.includes('by Rowan Vale'))).toBe(true);
  // Not just the hall but each screen whose id starts with UI_QVClan has to be closed.
  expect(screens.opened.filter((id) => id.startsWith('UI_QVClan'))).toEqual([]);
  expect(GameData.ClanProxy.clanID).toBe(0);
});

// One raid goes through a refused attack, a normal one, one without a reply and a final blow, with
// another member attacking in between.
it('counts the attacks of all members, and recovers from lost replies', async () => {
  await enter((player) => {
    lead(player);
    player.give({ id: 106025, amount: 1 });
    player.state.heroes.get(900047)!.extr_attr = { force: 2e8, intelligence: 0, politics: 0, charm: 0 };
  });
  ports.open('UI_QVClan');
  await world.step(1);
  const opened: UIID[] = [];
  hub.on('OnViewOpened', (id) => opened.push(id), world.scope);
  ports.open('UI_QVClanDungeonList');
  await world.step(0.6);
  const list = ui('UI_QVClanDungeonList').list_boss as unknown as List<Piece<Record<string, Node>>>;
  await world.tap(list.cellAt(0)!.ui.btn_open!);
  await world.step(0.5);
  const wealth = ui('UI_QVClanDungeonOpen').row_wealth as unknown as Piece<Record<string, Node>>;
  await world.tap(wealth.ui.btn_select!);
  await world.step(1);
  expect(screens.opened).not.toContain('UI_QVClanDungeonOpen');
  // The server's live object for boss 1. It is read again after each attack, so it shows the
  // current damage.
  const raid = own().raids.get(1)!;
  const { ClanDungeonProxy, HeroProxy } = GameData;
  // An attack by the player through the screen; strikeBoss below is the server's function, used
  // for the other member.
  const strike = async () => {
    await world.tap(ui('UI_QVClanDungeon').btn_start!);
    await world.step(3);
  };
  world.server.faults.refuse('C2S_LEAGUE_PLAY_BOSS_REQ', 1);
  await strike();
  // A refused attack must count on neither side.
  expect([raid.damage, ClanDungeonProxy.getState(1).damage]).toEqual([0, 0]);
  // Another member attacks meanwhile.
  const friend = world.server.world.people.get(own().members[1]!)!;
  // No push follows, so the client doesn't know of this million until the reply to its own attack.
  strikeBoss(own(), bosses.get(1)!, friend, { id: 900001, fighting: 1_000_000 }, world.server.world);
  await strike();
  expect(opened.at(-1)).toBe('UI_QVClanDungeonProcess');
  // Both attacks add up: the friend's 1,000,000 and the fighting value of the player's hero.
  expect(raid.damage).toBe(1_000_000 + HeroProxy.getHero(900047)!.fighting);
  screens.close('UI_QVClanDungeonProcess');
  await world.step(1);
  expect(ClanDungeonProxy.getState(1).damage).toBe(raid.damage);
  // The reply to the next attack is lost, and meanwhile another member attacks.
  world.server.faults.never('C2S_LEAGUE_PLAY_BOSS_REQ');
  await strike();
  // Dropping the connection makes the client fetch the state again. It then has to include its own
  // attack and the friend's second one, made while it was away.
  world.server.drop();
  strikeBoss(own(), bosses.get(1)!, friend, { id: 900002, fighting: 1_000_000 }, world.server.world);
  await world.step(4);
  expect(ClanDungeonProxy.getState(1).damage).toBe(raid.damage);
  // The heroes that have fought must agree too, or the client would offer one the server counts as
  // used.
  expect(ClanDungeonProxy.roster.wasBattleHeros).toEqual(world.player.state.raiders.fought);
  // Leaves the boss 10 points of health, so the next attack kills it and brings the other closing
  // screen.
  raid.damage = bosses.get(1)!.hp - 10;
  await strike();
  expect(opened.at(-1)).toBe('UI_QVClanDungeonKill');
  screens.close('UI_QVClanDungeonKill');
  await world.step(1);
  expect(world.texts).toContain('The BOSS has been assailed, please read the dungeon report.');
  // Rewards were booked on both sides separately, so their totals are compared.
  expect(GameData.ItemProxy.getItemCount('personal_contribution')).toBe(
    world.player.count('personal_contribution'),
  );
  expectSame();
  await world.tap(ui('UI_QVClanDungeon').btn_ranking!);
  await world.step(0.5);
  expect(world.texts.some((text) => text.startsWith('Wen Zhaoyi beat'))).toBe(true);
});

it("shows other members' actions in the hall and in battle", async () => {
  await enter(lead);
  const { world: court } = world.server;
  const guest = [...court.people.values()].find((each) => each.serverId === 1 && !each.allianceId)!;
  ports.open('UI_QVClan');
  await world.step(1);
  admit(own(), guest, court);
  pushRecord(own(), court);
  await world.step(0.5);
  expect(world.texts).toContain(`Ally: ${guest.name}`);
  // To one second past the next midnight. The clock counts milliseconds and jump takes seconds: at
  // 20:00, 14,400,000 ms are left, which gives 14,401.
  world.jump((clock.midnight() + day - clock.now()) / 1000 + 1);
  await world.step(6);
  // The line about the new member has to outlast the change of day.
  expect(world.texts).toContain(`Ally: ${guest.name}`);
  const boss = bosses.get(1)!;
  // Opened by the guest on the server, then pushed, so the player sees a raid begun by someone
  // else.
  openRaid(own(), boss, 1, guest, court);
  pushRaids(own(), court);
  ports.open('UI_QVClanDungeon', { id: 1 });
  await world.step(1);
  strikeBoss(own(), boss, guest, { id: 900001, fighting: 1_234_567 }, court);
  pushRaids(own(), court);
  await world.step(0.5);
  // The damage is looked for as plain digits, without separators.
  expect(world.texts.some((text) => text.includes('1234567'))).toBe(true);
});

it('ends the raid every day, even in a long session', async () => {
  await enter(lead);
  // The second round checks that the end of a raid is planned anew when the session simply goes
  // on.
  for (const night of [1, 2]) {
    ports.open('UI_QVClan');
    await world.step(0.5);
    // Restores the same wealth before each opening, whatever the night before has used up.
    own().wealth = 50_000;
    void GameData.ClanDungeonProxy.openDungeon(1, 'money');
    await world.step(0.5);
    ports.open('UI_QVClanDungeon', { id: 1 });
    await world.step(0.5);
    // To 23:30.
    const half = night === 1 ? 11.5 : 22.5;
    // The first night starts at about noon, so 11.5 hours lead to 23:30. The jump at the end of
    // the loop adds 1.5 hours and leads to 01:00, from where 22.5 hours lead to 23:30 again.
    world.jump(half * 3600);
    await world.step(7);
    expect(world.texts).toContain('Event of alliance dungeon has been done.');
    // Confirming the message is what should close the battle screen, which is checked next.
    await world.tap(ui('UI_Alert').btn_confirm!);
    await world.step(0.6);
    expect(screens.isOpen('UI_QVClanDungeon')).toBe(false);
    // 5400 seconds, past midnight, so that the next round can open the same boss on a new day.
    world.jump(1 * 3600 + 1800);
    await world.step(7);
  }
});
