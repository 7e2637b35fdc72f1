/*
 * Turns the server's alliances and people into the records that clients receive: the alliance for
 * its members, a player's own membership, the member list and the public view. These functions
 * compute everything afresh from the current state and, except for ownRecordOf, change nothing.
 * That one hands over the pending event and clears it. pageOf cuts a page out of a list of news.
 */
import { memberLimit } from '../../../src/features/alliances/rules';
import type {
  GlobalLeague,
  LeagueHistory,
  LeagueMember,
  UserLeague,
} from '../../../src/net/protocol/messages';
import type { Person } from '../../people';
import type { Player } from '../../player';
import type { World } from '../../world';
import { type Alliance, absenceOf, allianceOf, alliancesOn, membersOf, powerOf, rankIn } from './alliance';

/**
 * Must stay in ascending order from 0, because recordOf sends jobs as an array in which the
 * position is the rank.
 */
const ranks = [0, 1, 2, 3];

/** Returns the alliance's record for its members. */
export const recordOf = (alliance: Alliance): GlobalLeague => ({
  id: alliance.id,
  name: alliance.name,
  jobs: ranks.map((rank) => ({
    members: Object.fromEntries(
      alliance.members.filter((rid) => rankIn(alliance, rid) === rank).map((rid) => [rid, rank]),
    ),
  })),
  lv: alliance.lv,
  exp: alliance.exp,
  money: alliance.wealth,
  notice: alliance.notice,
  join_req_list: Object.fromEntries(alliance.applicants),
  is_auto_join: alliance.isOpen ? 1 : 0,
  qq: '',
  vx: '',
  declaration: alliance.declaration,
  create_time: alliance.foundedAt,
  chat_room_id: alliance.id,
  cur_member_count: alliance.members.length,
  max_member_count: memberLimit(alliance.lv),
  last_refresh_time: 0,
  history_idx: 0,
  boss_begin_time: 0,
  boss_state: 0,
  boss_his_idx: 0,
  build_count: alliance.built,
  map_killer_name: {},
});

/**
 * Encodes a set of ids as an object: 3 and 7 become { 3: 1, 7: 1 }.
 */
const numbers = (ids: Iterable<number>) => Object.fromEntries([...ids].map((id) => [id, 1]));

/** Returns the player's membership, with the pending event, which is sent only once. */
export function ownRecordOf({ rid, person, state, world }: Player): UserLeague {
  const extra_msg = state.allianceEvent;
  // Assigns a new array instead of emptying the old one, which is now part of the reply.
  state.allianceEvent = [];
  const { membership, allianceId, serverId } = person;
  // Applications are stored with the alliances, so all those on the player's server are searched.
  // Comparing with undefined keeps an application whose time is 0.
  const applied = alliancesOn(serverId, world).flatMap(({ id, applicants }) => {
    const time = applicants.get(rid);
    return time === undefined ? [] : [[id, time] as const];
  });
  return {
    rid,
    league_id: allianceId,
    join_req_list: Object.fromEntries(applied),
    contribution: membership.earned,
    exit_time: membership.leftAt,
    is_build: world.dayOf(membership.builtAt) === world.day,
    boss_begin_time: 0,
    hero_played: numbers(state.raiders.fought),
    extra_msg,
    hero_use_item: numbers(state.raiders.revived),
    is_db: false,
  };
}

/** Bots spend their contribution when they have saved this much. */
const botSavings = 850;

/**
 * Someone who isn't among world.players has no counters, so the total is made up from the
 * contribution: with 2000 earned, the remainder after two savings of 850 is 300.
 */
function memberOf(alliance: Alliance, who: Person, world: World): LeagueMember {
  const { rid, membership } = who;
  const { earned, building, builtAt, seenAt } = membership;
  const player = world.players.get(rid);
  // Only one of the two times below is set: someone present gets the current time as login_time,
  // someone absent gets seenAt as logout_time.
  const isHere = absenceOf(who, world) === 0;
  return {
    league_id: alliance.id,
    rid,
    job: rankIn(alliance, rid),
    login_time: isHere ? world.now : 0,
    logout_time: isHere ? 0 : seenAt,
    combat: world.powerOf(who),
    lv: who.lv,
    name: who.name,
    contribution: earned,
    total_contribution: player ? player.count('personal_contribution') : earned % botSavings,
    member_id: who.memberId,
    build_type: building,
    build_time: builtAt,
    title: who.titleId,
  };
}

export const listMembers = (world: World, person: Person): LeagueMember[] => {
  const alliance = allianceOf(person, world);
  // Without an alliance the list is empty rather than a refusal.
  return alliance ? membersOf(alliance, world).map((who) => memberOf(alliance, who, world)) : [];
};

export function publicRecordOf(alliance: Alliance, world: World) {
  // Fetched once, then filtered for each rank. A rank that nobody holds still gets an entry with
  // an empty list.
  const members = membersOf(alliance, world);
  return {
    league_id: alliance.id,
    name: alliance.name,
    leader_name: world.personOf(alliance.leader)?.name ?? '',
    exp: alliance.exp,
    money: alliance.wealth,
    combat: powerOf(alliance, world),
    member_count: members.length,
    declaration: alliance.declaration,
    lv: alliance.lv,
    map_jobs: Object.fromEntries(
      ranks.map((rank) => [
        rank,
        {
          members: members
            .filter(({ rid }) => rankIn(alliance, rid) === rank)
            .map(({ rid, name }) => ({ rid, name })),
        },
      ]),
    ),
  };
}

/**
 * Upper limit for pageOf, which raises a count of 0 to 1 and cuts 200 to 50. The lower limit
 * matters because slice(-0) would return the whole list. The news must be sorted from old to new,
 * since the page is taken from the end.
 */
const maxPageSize = 50;

/** Returns the newest entries up to a time. */
export const pageOf = (news: readonly LeagueHistory[], until: number, count: number): LeagueHistory[] =>
  news.filter(({ time }) => time <= until).slice(-Math.min(Math.max(1, count), maxPageSize));
