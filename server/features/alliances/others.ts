import { day } from '../../../src/core/spans';
import { ClanBossState, Master, Normal, Secondary } from '../../../src/features/alliances/rules';
import { allianceSettings, bosses, constructions } from '../../../src/features/alliances/tables';
import { feature } from '../../feature';
import type { Person } from '../../people';
import type { Random } from '../../random';
import type { World } from '../../world';
import { anyHero, fightingOf } from '../heroes/strength';
import {
  type Alliance,
  absenceOf,
  allianceOf,
  alliancesOn,
  isFull,
  isRaiding,
  membersOf,
  rankIn,
} from './alliance';
import { build, canBuild } from './building';
import {
  admit,
  appoint,
  crown,
  found,
  isNameTaken,
  isResting,
  release,
  report,
  tellMembers,
} from './membership';
import { ranksByMerit } from './merit';
import { wordsFor } from './past';
import { isRaidTime, openRaid, strike, tellRaids } from './raids';

/** A chief who stays away for longer is replaced. */
const longestReign = 15 * day;
const blowsAtOnce = 3;
/** A server has about so many people for each alliance. */
const peoplePerAlliance = 9;

const isOther = ({ rid }: Person, { players }: World): boolean => !players.has(rid);
/** What a player leads is governed by him alone. */
const isOurs = ({ leader }: Alliance, { players }: World): boolean => players.has(leader);

/** Whether somebody who isn't a player can decide for the alliance, and who. */
const officerOf = (alliance: Alliance, world: World): Person | undefined =>
  membersOf(alliance, world).find(
    (who) => isOther(who, world) && rankIn(alliance, who.rid) <= Secondary && !isOurs(alliance, world),
  );

/** Comes in where anybody may, or asks; an alliance of others has the answer at once. */
function apply(person: Person, alliance: Alliance, world: World): void {
  if (alliance.isOpen || !isOurs(alliance, world)) admit(alliance, person, world);
  else alliance.applicants.set(person.rid, world.now);
  tellMembers(alliance, world);
}

/** Somebody without an alliance looks around. New ones of players are what everybody talks about. */
function lookAround(person: Person, world: World, random: Random): void {
  if (isResting(person, world)) return;
  const near = alliancesOn(person.serverId, world);
  const free = near.filter((each) => !isFull(each) && !each.applicants.has(person.rid));
  const young = free.filter((each) => isOurs(each, world));
  if (young.length > 0 && random.next() < 0.5) apply(person, random.pick(young), world);
  else if (free.length > 0 && random.next() < 0.08) apply(person, random.pick(free), world);
  else if (near.length * peoplePerAlliance < peopleOn(person.serverId, world) && random.next() < 0.02) {
    const [name, declaration] = [wordsFor('name', person, random), wordsFor('declaration', person, random)];
    if (!isNameTaken(name, world)) found(person, { name, declaration, isOpen: random.next() < 0.5 }, world);
  }
}

const peopleOn = (serverId: number, { people }: World): number =>
  [...people.values()].filter((person) => person.serverId === serverId).length;

/** Some are never content; more of them when a player's alliance has room. */
function leaveSometimes(person: Person, alliance: Alliance, world: World, random: Random): boolean {
  if (alliance.leader === person.rid || isOurs(alliance, world)) return false;
  const isTempted = alliancesOn(person.serverId, world).some((each) => isOurs(each, world) && !isFull(each));
  if (random.next() > (isTempted ? 0.04 : 0.005)) return false;
  report(alliance, 7003, person, world);
  release(alliance, person, world);
  tellMembers(alliance, world);
  return true;
}

function help(person: Person, alliance: Alliance, world: World, random: Random): boolean {
  if (!canBuild(person, alliance, world) || random.next() < 0.4) return false;
  const generosity = random.next() * (1 + person.vip / 6);
  const row = constructions.all.findLast((_, at) => generosity > [0, 0.9, 1.6, 2.2, 2.7][at]!);
  build(person, alliance, row ?? constructions.all[0]!, world);
  return true;
}

/** The chief looks after the ranks. */
function govern(chief: Person, alliance: Alliance, world: World): void {
  const members = membersOf(alliance, world);
  const ranks = ranksByMerit(
    alliance,
    members.map((who) => ({ rid: who.rid, earned: who.membership.earned, isPlayer: !isOther(who, world) })),
  );
  for (const who of members) {
    const rank = ranks.get(who.rid) ?? Normal;
    if (who !== chief && rankIn(alliance, who.rid) !== rank) appoint(alliance, who, rank, chief, world);
  }
}

/** An officer lets a boss come: one they can beat, or now and then the next one. */
function callBoss(officer: Person, alliance: Alliance, world: World, random: Random): void {
  if (isRaiding(alliance) || alliance.raids.size > 0 || random.next() < 0.5) return;
  const wish = Math.max(1, alliance.beaten + (random.next() < 0.3 ? 1 : 0));
  const boss = bosses.all.findLast(
    ({ boss_id, open_lv, open_cost1 }) =>
      boss_id <= wish && open_lv <= alliance.lv && open_cost1 <= alliance.wealth,
  );
  if (!boss) return;
  alliance.wealth -= boss.open_cost1;
  openRaid(alliance, boss, 1, officer, world);
}

/** The next heroes, the best first. Each fights once a day. */
function fight(person: Person, alliance: Alliance, world: World): boolean {
  const raids = [...alliance.raids.values()];
  const blows = raids.reduce((sum, { hits }) => sum + (hits.get(person.rid)?.blows ?? 0), 0);
  const heroes = [...person.heroes].sort((a, b) => b.lv - a.lv).slice(blows, blows + blowsAtOnce);
  for (const { id } of heroes) {
    const boss = bosses.all.find(({ boss_id }) => alliance.raids.get(boss_id)?.state === ClanBossState.Alive);
    const hero = anyHero(person, id, world);
    if (!boss || !hero) break;
    strike(alliance, boss, person, { id, fighting: fightingOf(person, hero, world) }, world);
  }
  return heroes.length > 0;
}

/** Whoever has contributed most takes the place of a chief who doesn't come any more. */
function replaceChief(alliance: Alliance, world: World): void {
  const chief = world.personOf(alliance.leader);
  if (!chief || absenceOf(chief, world) < longestReign) return;
  const [heir] = membersOf(alliance, world)
    .filter((who) => who !== chief && absenceOf(who, world) < longestReign)
    .sort((a, b) => b.membership.earned - a.membership.earned);
  if (!heir) return;
  crown(alliance, heir, world);
  report(alliance, 7012, undefined, world, chief.name, heir.name);
  tellMembers(alliance, world);
}

export default feature({
  daily: {
    '00:00': (world) => {
      const oldest = world.now - allianceSettings().applicationLasts;
      for (const alliance of world.shared.alliances.values()) {
        alliance.built = 0;
        for (const [rid, time] of alliance.applicants) if (time <= oldest) alliance.applicants.delete(rid);
        replaceChief(alliance, world);
      }
    },
  },
  playBot(person, world, random) {
    person.membership.seenAt = world.now;
    const alliance = allianceOf(person, world);
    if (!alliance) {
      lookAround(person, world, random);
      return;
    }
    if (leaveSometimes(person, alliance, world, random)) return;
    const rank = rankIn(alliance, person.rid);
    const isTheirs = !isOurs(alliance, world);
    const hasHelped = help(person, alliance, world, random);
    if (isTheirs && rank === Master) govern(person, alliance, world);
    const raidsBefore = alliance.raids.size;
    if (isTheirs && rank <= Secondary && isRaidTime(world)) callBoss(person, alliance, world, random);
    const hasFought = isRaiding(alliance) && isRaidTime(world) && fight(person, alliance, world);
    const hasCalled = alliance.raids.size > raidsBefore;
    if (hasHelped || hasFought || hasCalled) tellMembers(alliance, world);
    if (hasFought || hasCalled) tellRaids(alliance, world);
  },
  moments: {
    allianceAnswers({ id, rid }, world) {
      const alliance = world.shared.alliances.get(id);
      const person = world.personOf(rid);
      if (!alliance?.applicants.has(rid) || !person || !officerOf(alliance, world)) return;
      if (isFull(alliance)) alliance.applicants.delete(rid);
      else admit(alliance, person, world);
      tellMembers(alliance, world);
    },
    allianceDraws({ id }, world) {
      const alliance = world.shared.alliances.get(id);
      if (!alliance || isFull(alliance)) return;
      const [strongest] = [...world.people.values()]
        .filter(
          (who) =>
            who.serverId === alliance.serverId &&
            who.allianceId === 0 &&
            isOther(who, world) &&
            !isResting(who, world) &&
            !alliance.applicants.has(who.rid),
        )
        .sort((a, b) => world.powerOf(b) - world.powerOf(a));
      if (strongest) apply(strongest, alliance, world);
    },
  },
});
