/*
 * Fills a world with the progress of a year and then with results for its rankings. simulateYear
 * changes one player's state directly or through the server's own functions, gives the other
 * people a bot's progress, and ties them to the player through chats, marriages, raids, mails and
 * a feast; createAlliances does its part for the alliances. fillRankings then writes scores, hits
 * and kills into the shared activities. It copies alliance and title ids as they are at that
 * moment, so it has to run second to pick up those that simulateYear assigns.
 */
import { botProgress } from '../../server/bots';
import { admit, createAlliance, report } from '../../server/features/alliances/membership';
import { openRaid, strike } from '../../server/features/alliances/raids';
import { newSeries } from '../../server/features/arena/series';
import { sit, startFeast } from '../../server/features/banquets/feasts';
import { grantBeauty } from '../../server/features/beauties/beauties';
import { say } from '../../server/features/chat/rooms';
import { whisper } from '../../server/features/chat/whispers';
import { addMonster, queen } from '../../server/features/demonQueen/event';
import { newAdult, nextChild } from '../../server/features/family/adults';
import { createChild } from '../../server/features/family/children';
import { marry, propose } from '../../server/features/family/proposals';
import { grantHero } from '../../server/features/heroes/heroes';
import { heroesOf } from '../../server/features/heroes/strength';
import { sendMail } from '../../server/features/mail/mail';
import { grantTitle } from '../../server/features/player/titles';
import type { Person } from '../../server/people';
import type { Player } from '../../server/player';
import type { World } from '../../server/world';
import { NewsType } from '../../src/features/alliances/rules';
import { bosses } from '../../src/features/alliances/tables';
import { FightType } from '../../src/features/arena/rules';
import { beautyTemplates } from '../../src/features/beauties/tables';
import { fightsPerChapter } from '../../src/features/campaign/rules';
import { ChatType, ShareType, writeText } from '../../src/features/chat/rules';

import { monsters } from '../../src/features/demonQueen/tables';
import { heroTemplates } from '../../src/features/heroes/tables';
import { prisoners } from '../../src/features/offices/prison/tables';
import { itemTemplates, levels, titles } from '../../src/features/player/tables';
import { vipLevels } from '../../src/game/vip';

/** The longest possible names in each script. */
export const names = ['Montgomery Hammond', 'عبد الرحمن الدمشقي', '上官清和慕容云舟飞'];
/**
 * One alliance is created for each name, and the simulated player leads the first.
 */
const allianceNames = ['Night Owls 7', 'نجوم المدينة', '清风明月'];
const childNames = ['Wilhelmina Ashwor', 'عبد العزيز الصغير', '慕容清和小月'];
/**
 * Scores are counted down from this number, so the people ranked first have nine digits.
 */
const much = 987_654_321;
/**
 * The space at the end keeps the sentences apart when the text is repeated.
 */
const speech = 'Good evening to all who are still awake, and a good night to those who are not. ';

/**
 * Wraps around at the end of the list: with three names, position 4 gives index 1. The list must
 * not be empty, or the result is undefined in spite of its type.
 */
const each = (list: readonly string[], at: number): string => list[at % list.length]!;
/**
 * Shared by the children and adults below. Spreading it copies only the outer fields, so the same
 * attr object is handed on each time and should not be changed in place.
 */
const child = {
  standing: 7,
  sex: 1,
  attr: { force: 23_456, intelligence: 34_567, politics: 45_678, charm: 56_789 },
};

/**
 * Replaces the alliances of the world. Members and leaders come from the player's server: twelve
 * at a time from the front of the list, further leaders from its end. Three full alliances
 * therefore take 36 + 2 = 38 others; with fewer, the later ones get fewer members, and a leader
 * must still be left to pop.
 */
function createAlliances(world: World, people: readonly Person[], person: Person): void {
  const others = people.filter((other) => other.serverId === person.serverId && other !== person);
  // The ids of all people are reset along with the alliances, on other servers too, as they would
  // otherwise point to alliances that are gone.
  world.shared.alliances.clear();
  for (const other of people) other.allianceId = 0;
  for (const [at, name] of allianceNames.entries()) {
    const leader = at === 0 ? person : others.pop()!;
    const alliance = createAlliance(leader, { name, declaration: speech.repeat(2), isOpen: false }, world);
    Object.assign(alliance, {
      lv: 10,
      exp: 123_456,
      wealth: 12_345_678,
      notice: speech.repeat(2),
      beaten: 3,
    });
    // Splicing removes the admitted people from the list, so nobody is admitted to two alliances.
    for (const other of others.splice(0, 12)) admit(alliance, other, world);
    for (const other of people.slice(-3)) alliance.applicants.set(other.rid, world.now);
    for (const [at, rid] of alliance.members.entries()) {
      // Building runs through 1 to 5 and starts again: the member at position 7 gets 1 + 2 = 3.
      const membership = { earned: 1_234_567, building: 1 + (at % 5), builtAt: world.now };
      Object.assign(world.personOf(rid)!.membership, membership);
    }
    const [boss] = bosses.all;
    // The raid is opened before the loop below lets the members strike its boss.
    openRaid(alliance, boss!, 1, leader, world);
    for (const rid of alliance.members) {
      // The last member strikes about eighty times as hard as the others, so the final strike
      // stands out from those before it.
      const fighting = rid === alliance.members.at(-1) ? much : 12_345_678;
      strike(alliance, boss!, world.personOf(rid)!, { id: 900_001, fighting }, world);
    }
    report(alliance, NewsType.ChiefReplaced, undefined, world, each(names, at), each(names, at + 1));
  }
}

/** Simulates a player after a year, among others of the same age. */
export function simulateYear(player: Player): void {
  const { world, person, state, rid } = player;
  // The level is two below the number of rows in the table: 20 rows would give 18.
  Object.assign(person, {
    ...{
      name: names[0],
      lv: levels.all.length - 2,
      vip: vipLevels.all.length,
      memberId: 1001,
      language: 'en',
    },
    ...{
      fightsWon: 80 * fightsPerChapter,
      yamen: { score: 12_345, since: 0 },
      hot: 123_456,
      raidScore: 1_234_567,
    },
  });
  // Entered before the list is made, so that the player is among the people and can be found by
  // rid in the calls below.
  world.people.set(rid, person);
  const people = [...world.people.values()];
  for (const [at, other] of people.entries()) {
    if (other === person) continue;
    // Later sources win in Object.assign, so the name and hot replace whatever the bot's progress
    // holds for them.
    Object.assign(other, botProgress(other.rid, 365), { name: each(names, at), hot: 123_456 });
    grantTitle(other, titles.all[at % titles.all.length]!.title_id, world);
    other.titleId = titles.all[at % titles.all.length]!.title_id;
    // Adding the position gives each of them a different score, which avoids ties.
    other.yamen.score = 10_000 + at;
  }
  for (const { title_id } of titles.all) grantTitle(person, title_id, world);

  for (const { item_id } of itemTemplates.all) player.give({ id: item_id, amount: 12_345 });
  for (const id of ['money', 'rice', 'soldier', 'emoney', 'fame'] as const)
    player.give({ id, amount: 987_654_321_098 });
  for (const { hero_id } of heroTemplates.all) {
    // Granting creates the entry that the next line reads; the progress is then written over it.
    grantHero(player, hero_id);
    const hero = state.heroes.get(hero_id)!;
    const extr_attr = { force: 234_567, intelligence: 123_456, politics: 98_765, charm: 87_654 };
    const progress = { lv: 150, peerage_lv: 2, book_exp: 12_345_678, skill_exp: 1_234_567 };
    Object.assign(hero, { ...progress, skill_lv: [123, 123], extr_attr });
    for (const book of hero.books) book.lv = 65;
  }
  // The cards of the remaining ones show how to meet them.
  for (const { beauty_id } of beautyTemplates.all.slice(0, 28)) {
    grantBeauty(player, beauty_id);
    const fondness = { favor: 12_345, charm: 23_456, exp: 1_234_567, children_num: 12 };
    Object.assign(state.beauties.get(beauty_id)!, { ...fondness, skill_lev: Array(6).fill(123) });
  }

  // Matches the number of children that the loop creates.
  state.seats = 10;
  for (let at = 0; at < 10; at++) {
    // Every third beauty is the mother, at indexes 0 to 27, which stay within the 28 granted
    // above.
    const born = state.children.get(
      createChild(player, { id: beautyTemplates.all[at * 3]!.beauty_id, favor: 12_345 }),
    )!;
    // The first eight are 0 to 7 levels below their maximum, the last two are at level 1.
    Object.assign(born, {
      name: each(childNames, at),
      attr: child.attr,
      lev: at < 8 ? born.max_lev - at : 1,
    });
  }
  // The rid is renamed in the callback because it is compared with the player's own, which it
  // would otherwise hide.
  const neighbours = people.filter(({ serverId, rid: each }) => serverId === person.serverId && each !== rid);
  for (const other of neighbours.slice(0, 12)) {
    for (const channel of [ChatType.Nomal, ChatType.Family, ChatType.World])
      say(world, other, channel, writeText(speech));
  }
  // Pairs six of the player's adults with one adult each of six neighbours, who must exist. Pairs
  // 0 and 1 marry; in pairs 2 to 5 the neighbour proposes to the player, and in pair 5 the player
  // also proposes in return, with 1000 emoney.
  for (let at = 0; at < 6; at++) {
    const adult = newAdult({ child_id: nextChild(world), name: each(childNames, at), ...child });
    // Object.assign returns the adult itself, so the calls below work on the same object that is
    // in the player's list.
    person.adults.push(
      Object.assign(adult, { beauty_id: beautyTemplates.all[at]!.beauty_id, birthday: world.now }),
    );
    const parent = neighbours[at]!;
    const other = newAdult({ child_id: nextChild(world), name: each(childNames, at + 1), ...child, sex: 0 });
    parent.adults = [other];
    if (at < 2) marry(world, { parent: person, adult }, { parent, adult: other });
    else propose(world, { parent, adult: other }, rid);
    // The card repeats the adult's data under the field names of a shared marriage message and is
    // sent as JSON. Standing becomes identity here.
    const suitor = { rid: parent.rid, child_id: other.child_id, base_attribute: child.attr };
    const { standing: identity, name, sex } = other;
    const card = { type: ShareType.Marriage, ...suitor, identity, name, sex };
    say(world, parent, ChatType.Nomal, JSON.stringify(card));
    if (at === 5) propose(world, { parent: person, adult }, parent.rid, { id: 'emoney', amount: 1000 });
  }

  createAlliances(world, people, person);
  state.prison.prisoners = prisoners.all.map(({ id }) => id);
  // Each of the twelve neighbours adds one whisper, one mail, one foe and one log entry.
  for (const other of neighbours.slice(0, 12)) {
    whisper(world, other, person, writeText(speech));
    sendMail(player, { title: 'mail_4', text: 'mail_1', items: [{ id: 101001, num: 123_456 }] });
    const foe = { rid: other.rid, name: other.name, lv: other.lv, time: world.now };
    state.yamen.foes.push({ ...foe, combat: world.powerOf(other) });
    const visit = { hero_id: 900001, kill_count: 12, fight_type: 1, is_kill_all: true };
    state.yamen.log.push({ rid: other.rid, name: other.name, time: world.now, ...visit });
  }
  // Blocked people are taken from other servers, so those who chat and whisper above are not among
  // them.
  for (const { rid, name, serverId } of people
    .filter((other) => other.serverId !== person.serverId)
    .slice(0, 3))
    state.blocked.set(rid, { rid, name, server_id: serverId });
  state.banquets.history = [{ type: 1, hero_num: 10, total_combat: much, time: world.now, score: 123_456 }];
  // Keeps the number of places and fills each with a different hero. The first is due at once,
  // each further one 10,000,000 later than the one before, in the unit of world.now.
  state.study = state.study.map((_, at) => ({
    hero: heroTemplates.all[at]!.hero_id,
    until: world.now + 1e7 * at,
  }));
  // Somebody else with at least six heroes has to exist, as the series is created against that
  // person.
  const foes = people.find((other) => other !== person && other.heroes.length > 5)!;
  const series = newSeries(person, 900_001, foes, FightType.Normal, world, world.random);
  // The series is copied with hasBegun set, so it counts as one that is under way.
  Object.assign(state.yamen, { pills: 1234, hero: 900_001, series: { ...series, hasBegun: true } });
  const feast = startFeast(person, 1, false, world);
  // The first four people take places 0 to 3; the place of someone without heroes stays empty.
  for (const [place, other] of people.slice(0, 4).entries()) {
    const [hero] = heroesOf(other, world);
    if (hero) sit(feast, place, other, hero, world);
  }
}

/** Gives all players and bots a result in all current activities. */
export function fillRankings(world: World): void {
  const { runs, demonQueen, dinners, fleetNews } = world.shared;
  const people = [...world.people.values()];
  // Builds new maps at each call, so that no two activities share one. Values fall by one per
  // person, 987,654,321 then 987,654,320, which makes the order of people the order of the
  // ranking.
  const scores = () =>
    new Map(people.map(({ rid, allianceId }, at) => [rid, { value: much - at, since: at, allianceId }]));
  for (const run of runs.values()) run.scores = scores();
  demonQueen.scores = scores();
  const [person] = people.slice(-1);
  // The monsters are added first because the loop below fills the hits of those that are present.
  // The last person counts as their finder.
  for (const { id } of monsters.all) addMonster(demonQueen, id, person!.rid, person!.allianceId);
  for (const { hits } of demonQueen.monsters.values()) {
    for (const [at, { rid }] of people.entries()) hits.set(rid, much - at);
  }
  // Overwrites the queen's entry as defeated, so she has to be among the monsters just added.
  Object.assign(demonQueen.monsters.get(queen)!, {
    hp: 0,
    dead: true,
    killer: person!.rid,
    diedAt: world.now,
  });
  for (const dinner of dinners.values()) {
    dinner.hits = new Map(people.map(({ rid }, at) => [rid, { damage: much - at, since: at }]));
    dinner.kills = people.slice(0, 3).map(({ rid, name }) => ({ rid, name, time: world.now }));
  }
  const wins = people.slice(0, 3).map(({ rid, name, titleId }) => ({
    ...{ rid, name, title_id: titleId, wave: 3, extra_reward: [{ id: 101_001, num: 12 }] },
  }));
  fleetNews.set(1, wins);
}
