/*
 * Holds the changes to alliance membership, rank, experience and news that the request handlers
 * and the bots share. A membership is stored on both sides, as `person.allianceId` and in
 * `alliance.members`, and the functions here keep the two in step. They add news where it belongs
 * to the change, but they don't push the record: callers do that once, after their last change.
 * Since `refuse` ends the call, checks come before changes.
 */
import {
  addExp,
  MembershipEvent,
  may,
  NewsType,
  Normal,
  refusals,
} from '../../../src/features/alliances/rules';
import { allianceSettings } from '../../../src/features/alliances/tables';
import type { LeagueHistory } from '../../../src/net/protocol/messages';
import type { Person } from '../../people';
import type { Player } from '../../player';
import { refuse } from '../../refusal';
import type { World } from '../../world';
import { moveRooms } from '../chat/rooms';
import { type Alliance, allianceOf, isFull, membersOf, newAlliance, rankIn } from './alliance';
import { recordOf } from './records';

/**
 * `nameTaken`, which the renaming handler uses, comes from `refusals`.
 */
export const codes = {
  noAlliance: 3150,
  noRight: 3152,
  isFull: 3153,
  isMember: 3154,
  joinCooldown: 3155,
  notAsked: 3156,
  isDone: 3157,
  nobodyOpen: 3158,
  isClosed: 3159,
  tooPoor: 3160,
  ...refusals,
} as const;

const maxNews = 200;

/** Returns the player's alliance. Refuses if there is none, or if the player's rank lacks the right. */
export function allianceFor(player: Player, right?: Parameters<typeof may>[1]): Alliance {
  const alliance = allianceOf(player.person, player.world) ?? refuse(codes.noAlliance);
  if (right && !may(rankIn(alliance, player.rid), right)) refuse(codes.noRight);
  return alliance;
}

/**
 * A `leftAt` of 0 means that the person has never left an alliance. The cooldown is over at the
 * exact moment when it has run its full length.
 */
export const hasJoinCooldown = ({ membership: { leftAt } }: Person, { now }: World): boolean =>
  leftAt !== 0 && now < leftAt + allianceSettings().joinCooldown;

/** Creates a news entry. System news has no actor. */
export function newsOf(
  alliance: Alliance,
  type: number,
  actor: Person | undefined,
  { shared, now }: World,
  ...values: readonly (string | number)[]
): LeagueHistory {
  const who = actor ? [rankIn(alliance, actor.rid), actor.name] : [];
  // Everything becomes a string, in a fixed order: rank and name of the actor, if there is one,
  // then the values. The rank is the one held now, so callers must report before they change it.
  const content = [...who, ...values].map(String);
  return { league_id: alliance.id, id: ++shared.lastAllianceNews, type, time: now, content };
}

/**
 * Returns a new list and drops the oldest entries: adding one to 200 removes the first.
 */
export const addNews = (news: readonly LeagueHistory[], entry: LeagueHistory): LeagueHistory[] =>
  [...news, entry].slice(-maxNews);

/** Adds a news entry for all members. */
export function report(
  alliance: Alliance,
  type: number,
  actor: Person | undefined,
  world: World,
  ...values: readonly (string | number)[]
): void {
  alliance.news = addNews(alliance.news, newsOf(alliance, type, actor, world, ...values));
}

/** Pushes the new record to all members online except the actor, whose client refetches it. */
export function pushRecord(alliance: Alliance, world: World, actor = 0): void {
  for (const rid of alliance.members) {
    // The default actor 0 skips nobody, which relies on no member having the rid 0.
    if (rid !== actor) world.push(rid, 'S2C_GLOBAL_LEAGUE_RET', { data: recordOf(alliance) });
  }
}

/** Sets the membership and withdraws all applications. */
function enter(alliance: Alliance, person: Person, world: World): void {
  // An application to any alliance would otherwise remain open after the person has joined this
  // one.
  for (const { applicants } of world.shared.alliances.values()) applicants.delete(person.rid);
  person.allianceId = alliance.id;
  const state = world.players.get(person.rid)?.state;
  // Clears an event left from an earlier alliance, such as an expulsion.
  if (state) state.allianceEvent = [];
  moveRooms(person, world);
}

export function admit(alliance: Alliance, person: Person, world: World): void {
  // Both checks come before `enter`, so a refusal leaves the person and the applications
  // untouched.
  if (person.allianceId !== 0) refuse(codes.isMember);
  if (isFull(alliance)) refuse(codes.isFull);
  enter(alliance, person, world);
  // `enter` does not touch `members`. `createAlliance` has no such step, as `newAlliance` is given
  // the leader.
  alliance.members.push(person.rid);
  report(alliance, NewsType.Joined, person, world);
}

/** The name must be free. */
export function createAlliance(
  leader: Person,
  about: Pick<Alliance, 'name' | 'declaration' | 'isOpen'>,
  world: World,
): Alliance {
  const alliance = { ...newAlliance(++world.shared.lastAlliance, leader, world.now), ...about };
  world.shared.alliances.set(alliance.id, alliance);
  enter(alliance, leader, world);
  report(alliance, NewsType.Founded, leader, world, alliance.name);
  return alliance;
}

export const isNameTaken = (name: string, { shared }: World): boolean =>
  [...shared.alliances.values()].some((alliance) => alliance.name === name);

/**
 * Does not report, push or choose a new chief; callers take care of that. Setting `leftAt` starts
 * the join cooldown, also for people who were expelled or whose alliance was dissolved.
 */
export function removeMember(alliance: Alliance, person: Person, world: World): void {
  alliance.members = alliance.members.filter((rid) => rid !== person.rid);
  alliance.officers.delete(person.rid);
  person.allianceId = 0;
  person.membership.leftAt = world.now;
  moveRooms(person, world);
}

/** Other members learn of it from their next `C2S_USER_LEAGUE_REQ`. */
export function dissolve(alliance: Alliance, chief: Person, world: World): void {
  // `removeMember` puts a new array in `alliance.members` instead of changing the old one, so the
  // loop still reaches everybody.
  for (const person of membersOf(alliance, world)) {
    removeMember(alliance, person, world);
    const state = world.players.get(person.rid)?.state;
    if (state && person !== chief) {
      state.allianceEvent = [String(MembershipEvent.Dissolved), chief.name, alliance.name];
    }
  }
  world.shared.alliances.delete(alliance.id);
}

export function appoint(alliance: Alliance, person: Person, rank: number, by: Person, world: World): void {
  // `Normal` is not stored: a member without an entry in `officers` has this rank.
  if (rank === Normal) alliance.officers.delete(person.rid);
  else alliance.officers.set(person.rid, rank);
  report(alliance, NewsType.Appointed, by, world, person.name, rank);
}

/** Makes a member the chief. The old chief becomes an ordinary member. */
export function makeLeader(alliance: Alliance, person: Person, { players }: World): void {
  // The chief is known by `leader` alone and must not keep an officer entry, which would go on
  // taking up a place of that rank.
  alliance.officers.delete(person.rid);
  alliance.leader = person.rid;
  const state = players.get(person.rid)?.state;
  if (state) state.allianceEvent = [String(MembershipEvent.BecameChief)];
}

/** Adds experience, and reports a new level. */
export function gainExp(alliance: Alliance, exp: number, by: Person, world: World): void {
  // The old level has to be read before `Object.assign` overwrites it. Gaining several levels at
  // once gives a single entry with the last one.
  const { lv } = alliance;
  Object.assign(alliance, addExp(alliance, exp));
  if (alliance.lv > lv) report(alliance, NewsType.LevelReached, by, world, alliance.lv);
}

export function addContribution(person: Person, amount: number, { players }: World): void {
  // The amount counts twice: in `earned`, which decides ranks, and as an item that can be spent.
  // Bots have no entry in `players` and get only the first.
  person.membership.earned += amount;
  players.get(person.rid)?.give({ id: 'personal_contribution', amount });
}
