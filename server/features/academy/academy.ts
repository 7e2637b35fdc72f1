/*
 * Answers the requests about study rooms, where players earn experience by sitting at a table and
 * spend it on books that strengthen their heroes. Handlers first check the request, with `refuse`
 * throwing on failure, and then leave seats, notices and pushes to the functions of `rooms`. Rooms
 * live in the shared state of the world, while each person's `scholar` record holds the seat,
 * experience and books. A planned moment closes a room and pays those still seated. The last
 * result waits in the player's state until the client confirms it.
 */
import { academyCodes, booksRead, hostSeat } from '../../../src/features/academy/rules';
import { academySettings, readings } from '../../../src/features/academy/tables';
import { feature } from '../../feature';
import type { Player } from '../../player';
import { codes, refuse, requireInt } from '../../refusal';
import type { World } from '../../world';
import { heroBonuses } from '../heroes/strength';
import { addPastRooms, study } from './readers';
import { claim, endOf, leaveSeat, openRoom, protect, type Room, roomDetails } from './rooms';

const maxListed = 120;
/**
 * Shared by all players without a result, so `studied` must be replaced as a whole and its fields
 * never changed in place.
 */
const noStudy = { duration: 0, exp: 0, by: '' };

function toMessage({ rid, person, state, world }: Player) {
  const { exp, lv, room, since, shield, drivenOut } = person.scholar;
  const { duration, exp: gained, by } = state.studied;
  // With a rest of 3600, somebody driven out at 1000 rests up to 4599 and is free at 4600. The
  // time is still reported after that while an unconfirmed result names the winner.
  const isResting = drivenOut + academySettings().rest > world.now;
  return {
    rid,
    team_id: room,
    study_duration: duration,
    add_exp: gained,
    murderer: by,
    killed_time: by || isResting ? drivenOut : 0,
    begin_time: since,
    exp,
    lv,
    book_lv: booksRead(lv),
    shield_time: shield,
  };
}

/**
 * The count includes the host. Empty values stand in if the host is not found.
 */
function roomSummary({ id, lv, begin, seats }: Room, world: World) {
  const host = world.personOf(seats[hostSeat]!);
  return {
    id,
    lv,
    begin_time: begin,
    name: host?.name ?? '',
    member_id: host?.memberId ?? 0,
    title_id: host?.titleId ?? 0,
    count: seats.filter((rid) => rid !== 0).length,
  };
}

/**
 * Room ids start at 1, so the 0 of somebody without a seat finds no room and is refused.
 */
const roomOf = ({ world, person }: Player): Room =>
  world.shared.studyRooms.get(person.scholar.room) ?? refuse(academyCodes.notSeated);

/**
 * Shared by opening a room and sitting down. Nothing is changed here, so callers run it before
 * they take payment or touch a seat.
 */
function requireCanStudy({ person, world }: Player): void {
  const { openLevel, rest } = academySettings();
  if (person.lv < openLevel) refuse(codes.wrongAmount);
  if (person.scholar.room) refuse(academyCodes.seated);
  if (person.scholar.drivenOut + rest > world.now) refuse(academyCodes.resting);
}

// Set when this module loads. A book that has not been read adds 0.
heroBonuses.academyLevel = ({ scholar }, bookID) => booksRead(scholar.lv)[bookID] ?? 0;

export default feature({
  shared: () => ({ studyRooms: new Map() }),
  // Only a `rid` already among the players starts without books. Others get a number that fits
  // their rank: if the academy opened at level 7, rank 10 would start with 6 and rank 5 with 0.
  person: ({ rid, lv }, { players }) => ({
    scholar: {
      exp: 0,
      lv: players.has(rid) ? 0 : Math.max(0, 2 * (lv - academySettings().openLevel)),
      room: 0,
      since: 0,
      shield: 0,
      drivenOut: 0,
    },
  }),
  newState: () => ({ studied: noStudy }),
  playBot: study,
  moments: {
    studyRoomCloses({ id }, world) {
      const room = world.shared.studyRooms.get(id);
      // The moment carries only an id, so a room that no longer exists is skipped.
      if (!room) return;
      world.shared.studyRooms.delete(id);
      // Walks over a copy because `leaveSeat` writes zeros into the seats. Experience is counted
      // up to the planned end, not to the current time, so a late call pays nothing extra.
      for (const rid of [...room.seats]) {
        const who = world.personOf(rid);
        if (who) leaveSeat(who, room, endOf(room), world);
      }
    },
  },
  handlers: {
    C2S_HANLIN_REQ(player, { is_clear }) {
      // Must come before the result is cleared, as the confirming reply still contains it.
      const data = toMessage(player);
      if (is_clear) player.state.studied = noStudy;
      return { data };
    },

    C2S_HANLIN_TEAM_REQ({ world }, { begin_id, count }) {
      addPastRooms(world);
      const rooms = [...world.shared.studyRooms.values()].sort((a, b) => a.begin - b.begin);
      // The page starts with the room `begin_id` itself. An unknown id gives -1, which becomes 0
      // and so the first page.
      const from = Math.max(
        0,
        rooms.findIndex(({ id }) => id === begin_id),
      );
      const page = rooms.slice(from, from + requireInt(count, 0, maxListed));
      return { teams: page.map((room) => roomSummary(room, world)), total_count: rooms.length };
    },

    C2S_HANLIN_TEAM_SEARCH_REQ({ world }, { rid }) {
      // A `rid` of 0 marks a free seat and must not match one.
      const room = [...world.shared.studyRooms.values()].find(
        ({ seats }) => rid !== 0 && seats[hostSeat] === rid,
      );
      return room ? { team: roomSummary(room, world) } : {};
    },

    C2S_HANLIN_TEAM_DETAILS_REQ: (player, { team_id }) => roomDetails(player, team_id),

    C2S_HANLIN_CREATE_TEAM_REQ(player) {
      requireCanStudy(player);
      // Paid before the room exists, so a payment that throws leaves no room behind.
      player.pay(academySettings().fee);
      openRoom(player.person, player.world);
      return { data: toMessage(player) };
    },

    C2S_HANLIN_SIT_REQ(player, { team_id, idx }) {
      const { world, person } = player;
      const room = world.shared.studyRooms.get(team_id) ?? refuse(academyCodes.noRoom);
      // A free seat holds 0, which `??` lets through; only an index outside the table is refused
      // here.
      const holder = world.personOf(room.seats[idx] ?? refuse(academyCodes.noSeat));
      if (idx === hostSeat) refuse(academyCodes.noSeat);
      requireCanStudy(player);
      if (holder && holder.scholar.shield > world.now) refuse(academyCodes.otherShielded);
      // Losing is a normal outcome and not a refusal, because the attempt has already left a
      // notice in the room.
      const code = claim(person, room, idx, world) ? 0 : academyCodes.duelLost;
      return { code, team_id, idx, data: toMessage(player) };
    },

    C2S_HANLIN_LVUP_REQ({ person }) {
      const { scholar } = person;
      // The number of books read is also the index of the next one. After the last book there is
      // no entry, and the request is refused.
      const price = readings.all[scholar.lv]?.national_academy_exp ?? refuse(codes.wrongAmount);
      if (scholar.exp < price) refuse(academyCodes.notEnough);
      scholar.exp -= price;
      scholar.lv++;
      return {};
    },

    C2S_HANLIN_SHIELD_REQ(player, { count }) {
      const { world, person } = player;
      const room = roomOf(player);
      const id = academySettings().shield;
      if (player.count(id) < requireInt(count, 1)) refuse(codes.notEnough);
      // The host's seat cannot be challenged, so shields have no use there. Elsewhere `protect`
      // may use fewer than requested, and only those are paid: 5 requested with 2 useful costs 2.
      const used = room.seats[hostSeat] === person.rid ? 0 : protect(person, room, count, world);
      if (used === 0) refuse(academyCodes.shielded);
      player.pay({ id, amount: used });
      return { finish_time: person.scholar.shield, count: used };
    },
  },
});
