/*
 * Plays the bots' side of alliances and does the daily upkeep. On its turn, a bot without an
 * alliance may join or found one; a bot with one may leave, contribute, assign ranks, open a raid
 * and fight, in this order. Bots go through the same membership and building functions as players,
 * so the same limits hold for them. Decisions that belong to a chief or officer are made only
 * where no player leads. The two moments answer applications and draw new members, and
 * `findOpenAlliance` finds a place for a newcomer.
 */
import { sortBy } from '../../../src/core/sort';
import { day } from '../../../src/core/spans';
import { ClanBossState, Master, NewsType, Normal, Secondary } from '../../../src/features/alliances/rules';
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
  createAlliance,
  hasJoinCooldown,
  isNameTaken,
  makeLeader,
  pushRecord,
  removeMember,
  report,
} from './membership';
import { namesFrom, pickText } from './past';
import { isRaidTime, openRaid, pushRaids, strike } from './raids';
import { ranksByContribution } from './ranks';

/**
 * Applies to chiefs and possible heirs alike: an absence of exactly 15 days is already too long.
 */
const maxLeaderAbsence = 15 * day;
const attacksPerTurn = 3;
/** Bots found alliances until there is one for this many people. */
const peoplePerAlliance = 9;

/** Bots make no decisions for a player's alliance. */
const isPlayerLed = ({ leader }: Alliance, { players }: World): boolean => players.has(leader);

/** Returns a bot that can decide on applications. */
const botOfficerOf = (alliance: Alliance, world: World): Person | undefined =>
  membersOf(alliance, world).find(
    (who) => world.isBot(who) && rankIn(alliance, who.rid) <= Secondary && !isPlayerLed(alliance, world),
  );

/** Joins an open or bot-led alliance at once; otherwise applies. */
function apply(person: Person, alliance: Alliance, world: World): void {
  // `admit` refuses people who have an alliance, and full alliances, so callers must rule out both
  // beforehand.
  if (alliance.isOpen || !isPlayerLed(alliance, world)) admit(alliance, person, world);
  else alliance.applicants.set(person.rid, world.now);
  pushRecord(alliance, world);
}

/** Lets a bot without an alliance join or found one. Prefers alliances led by players. */
function joinOrFound(person: Person, world: World, random: Random): void {
  if (hasJoinCooldown(person, world)) return;
  const near = alliancesOn(person.serverId, world);
  const free = near.filter((each) => !isFull(each) && !each.applicants.has(person.rid));
  const playerLed = free.filter((each) => isPlayerLed(each, world));
  // Each branch draws its own number, and a failed draw falls through to the next. With free
  // places on both kinds, a bot picks a player's alliance in 50% of turns and any free one in 8%
  // of the rest, so 4%. Founding needs more than nine people per alliance: with 5 alliances, the
  // server must have at least 46 people.
  if (playerLed.length > 0 && random.next() < 0.5) apply(person, random.pick(playerLed), world);
  else if (free.length > 0 && random.next() < 0.08) apply(person, random.pick(free), world);
  else if (near.length * peoplePerAlliance < peopleOn(person.serverId, world) && random.next() < 0.02)
    found(person, random.next() < 0.5, world, random);
}

/** Lets a bot found an alliance, and leave another one for it. Returns undefined if no name is left. */
function found(leader: Person, isOpen: boolean, world: World, random: Random): Alliance | undefined {
  const names = namesFrom(leader).filter((name) => !isNameTaken(name, world));
  if (names.length === 0) return undefined;
  const previous = allianceOf(leader, world);
  // The bot leaves only when a name is certain, so it can't lose its alliance for nothing. Leaving
  // starts the join cooldown, but `createAlliance` doesn't check it.
  if (previous) leave(leader, previous, world);
  const declaration = pickText('declaration', leader, random);
  return createAlliance(leader, { name: random.pick(names), declaration, isOpen }, world);
}

/**
 * Returns an open alliance with a free place. If there is none, a bot founds one: alliances must not run out when
 * many players arrive at once.
 */
export function findOpenAlliance({ serverId, language }: Person, world: World): Alliance | undefined {
  const { random, people } = world;
  const open = alliancesOn(serverId, world).filter((each) => each.isOpen && !isFull(each));
  if (open.length > 0) return random.pick(open);
  const canFound = (who: Person) => {
    const alliance = allianceOf(who, world);
    // Nobody is taken from an alliance led by a player, and no alliance loses its chief this way.
    return !alliance || (alliance.leader !== who.rid && !isPlayerLed(alliance, world));
  };
  const founders = [...people.values()].filter(
    (who) => who.serverId === serverId && world.isBot(who) && canFound(who),
  );
  // Language is compared first; whether the bot would have to leave an alliance matters only
  // between bots equal in that.
  const byPreference = sortBy(
    random.some(founders, founders.length),
    (who) => who.language !== language,
    (who) => who.allianceId !== 0,
  );
  for (const founder of byPreference) {
    const alliance = found(founder, true, world, random);
    // A founder whose possible names are all taken yields nothing, so the next one gets a try.
    if (alliance) return alliance;
  }
  return undefined;
}

const peopleOn = (serverId: number, { people }: World): number =>
  [...people.values()].filter((person) => person.serverId === serverId).length;

/** Bots leave at random, more often while a player's alliance has room. */
function leaveAtRandom(person: Person, alliance: Alliance, world: World, random: Random): boolean {
  // A chief can't leave, and bots stay loyal to alliances led by players.
  if (alliance.leader === person.rid || isPlayerLed(alliance, world)) return false;
  const hasPlayerAlliance = alliancesOn(person.serverId, world).some(
    (each) => isPlayerLed(each, world) && !isFull(each),
  );
  // The chance per turn is 4% while a player's alliance on this server has room, and 0.5%
  // otherwise.
  if (random.next() > (hasPlayerAlliance ? 0.04 : 0.005)) return false;
  leave(person, alliance, world);
  return true;
}

function leave(person: Person, alliance: Alliance, world: World): void {
  // Reporting comes first so that the entry still shows the leaver's rank. The push comes last and
  // reaches only those who stay.
  report(alliance, NewsType.Left, person, world);
  removeMember(alliance, person, world);
  pushRecord(alliance, world);
}

function contribute(person: Person, alliance: Alliance, world: World, random: Random): boolean {
  // A bot that may build does so in 60% of its turns, until it has contributed for the day.
  if (!canBuild(person, alliance, world) || random.next() < 0.4) return false;
  const generosity = random.next() * (1 + person.lv / 12);
  // Picks the last row whose threshold lies below the generosity. At level 12, a draw of 0.7 gives
  // 0.7 * 2 = 1.4, which is above 0.9 but not 1.6, so the second row is taken. The fifth row needs
  // level 21, where generosity can reach 2.75. Rows after the fifth have no threshold and never
  // match.
  const row = constructions.all.findLast((_, at) => generosity > [0, 0.9, 1.6, 2.2, 2.7][at]!);
  // A generosity of exactly 0 passes no threshold and falls back to the first row. The bot isn't
  // charged, as `build` leaves payment to its caller.
  build(person, alliance, row ?? constructions.all[0]!, world);
  return true;
}

/** Updates the ranks by contribution. */
function assignRanks(chief: Person, alliance: Alliance, world: World): void {
  const members = membersOf(alliance, world);
  const ranks = ranksByContribution(
    alliance,
    members.map((who) => ({ rid: who.rid, earned: who.membership.earned, isPlayer: !world.isBot(who) })),
  );
  for (const who of members) {
    const rank = ranks.get(who.rid) ?? Normal;
    // Only real changes are appointed, because each appointment adds a news entry. The chief has
    // no rank to be given here.
    if (who !== chief && rankIn(alliance, who.rid) !== rank) appoint(alliance, who, rank, chief, world);
  }
}

/** Opens a raid on a boss that the alliance can beat, sometimes on the next one. */
function startRaid(officer: Person, alliance: Alliance, world: World, random: Random): void {
  // Any raid still in the map, finished or not, prevents a new one. Otherwise half of the turns
  // pass without opening any.
  if (isRaiding(alliance) || alliance.raids.size > 0 || random.next() < 0.5) return;
  // With 4 bosses beaten, the wish is boss 4, or boss 5 in 30% of cases. With none beaten it is
  // always boss 1.
  const wish = Math.max(1, alliance.beaten + (random.next() < 0.3 ? 1 : 0));
  // If level or wealth doesn't suffice for the wish, the search goes back to the nearest earlier
  // boss that fits. This relies on the table being sorted by `boss_id`.
  const boss = bosses.all.findLast(
    ({ boss_id, open_lv, open_cost1 }) =>
      boss_id <= wish && open_lv <= alliance.lv && open_cost1 <= alliance.wealth,
  );
  if (!boss) return;
  alliance.wealth -= boss.open_cost1;
  openRaid(alliance, boss, 1, officer, world);
}

/** Attacks with the next heroes, the strongest first. Each fights once a day. */
function fight(person: Person, alliance: Alliance, world: World): boolean {
  const raids = [...alliance.raids.values()];
  // The number of blows over all raids tells how many heroes are already used up. After 3 blows,
  // the slice from 3 to 6 takes the fourth to sixth strongest.
  const blows = raids.reduce((sum, { hits }) => sum + (hits.get(person.rid)?.blows ?? 0), 0);
  // Sorts a copy, because `sort` would reorder the person's own heroes.
  const heroes = [...person.heroes].sort((a, b) => b.lv - a.lv).slice(blows, blows + attacksPerTurn);
  for (const { id } of heroes) {
    // Looked up anew for each hero, since the previous strike may have beaten the boss. The next
    // living one then takes its place, and the turn ends when none is left.
    const boss = bosses.all.find(({ boss_id }) => alliance.raids.get(boss_id)?.state === ClanBossState.Alive);
    const hero = anyHero(person, id, world);
    if (!boss || !hero) break;
    strike(alliance, boss, person, { id, fighting: fightingOf(person, hero, world) }, world);
  }
  return heroes.length > 0;
}

/** Replaces an absent chief by the member with the highest contribution. */
function replaceChief(alliance: Alliance, world: World): void {
  const chief = world.personOf(alliance.leader);
  if (!chief || absenceOf(chief, world) < maxLeaderAbsence) return;
  const [heir] = membersOf(alliance, world)
    .filter((who) => who !== chief && absenceOf(who, world) < maxLeaderAbsence)
    .sort((a, b) => b.membership.earned - a.membership.earned);
  // If everybody else has been away too long as well, the old chief stays.
  if (!heir) return;
  makeLeader(alliance, heir, world);
  // Without an actor this is system news, so both names are passed as values.
  report(alliance, NewsType.ChiefReplaced, undefined, world, chief.name, heir.name);
  pushRecord(alliance, world);
}

export default feature({
  daily: {
    '00:00': (world) => {
      const oldest = world.now - allianceSettings().applicationLifetime;
      for (const alliance of world.shared.alliances.values()) {
        // Opens the alliance's building limit for the new day. The limit per person needs no
        // reset, because `canBuild` compares days.
        alliance.built = 0;
        // Removing entries from a `Map` while looping over it is allowed and skips none of the
        // others.
        for (const [rid, time] of alliance.applicants) if (time <= oldest) alliance.applicants.delete(rid);
        replaceChief(alliance, world);
      }
    },
  },
  playBot(person, world, random) {
    person.membership.seenAt = world.now;
    const alliance = allianceOf(person, world);
    if (!alliance) {
      joinOrFound(person, world, random);
      return;
    }
    // After leaving, `alliance` still refers to the old alliance, so the turn must end here.
    if (leaveAtRandom(person, alliance, world, random)) return;
    const rank = rankIn(alliance, person.rid);
    const isBotLed = !isPlayerLed(alliance, world);
    const hasContributed = contribute(person, alliance, world, random);
    if (isBotLed && rank === Master) assignRanks(person, alliance, world);
    // `startRaid` returns nothing; whether it opened a raid shows in the size of the map.
    const raidsBefore = alliance.raids.size;
    if (isBotLed && rank <= Secondary && isRaidTime(world)) startRaid(person, alliance, world, random);
    // Checked after `startRaid`, so that a bot can fight in a raid it has just opened.
    const hasFought = isRaiding(alliance) && isRaidTime(world) && fight(person, alliance, world);
    const hasStartedRaid = alliance.raids.size > raidsBefore;
    if (hasContributed || hasFought || hasStartedRaid) pushRecord(alliance, world);
    if (hasFought || hasStartedRaid) pushRaids(alliance, world);
  },
  moments: {
    allianceAnswers({ id, rid }, world) {
      const alliance = world.shared.alliances.get(id);
      const person = world.personOf(rid);
      // Things may have changed since the application: the alliance can be gone, the person can
      // have joined another, or no bot may be left to decide.
      if (!alliance?.applicants.has(rid) || !person || !botOfficerOf(alliance, world)) return;
      // `admit` would refuse here, so the application is dropped instead.
      if (isFull(alliance)) alliance.applicants.delete(rid);
      else admit(alliance, person, world);
      pushRecord(alliance, world);
    },
    allianceDraws({ id }, world) {
      const alliance = world.shared.alliances.get(id);
      if (!alliance || isFull(alliance)) return;
      // Bots that have already applied here are left out, so a second draw finds somebody else.
      const [strongest] = [...world.people.values()]
        .filter(
          (who) =>
            who.serverId === alliance.serverId &&
            who.allianceId === 0 &&
            world.isBot(who) &&
            !hasJoinCooldown(who, world) &&
            !alliance.applicants.has(who.rid),
        )
        .sort((a, b) => world.powerOf(b) - world.powerOf(a));
      // An open alliance gets the bot at once. A closed one led by a player gets an application to
      // decide on.
      if (strongest) apply(strongest, alliance, world);
    },
  },
});
