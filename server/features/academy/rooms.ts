/*
 * Keeps the state of the study rooms: who sits where, since when, behind which shield, and what
 * happened at the table. A room's seats and the `scholar` record of its readers mirror each other,
 * and `sit` and `leaveSeat` change both together. `openRoom` also plans the closing, while `claim`
 * and `protect` add notices and push the new state to the readers. None of these functions charges
 * items or checks whether a person may study; callers do that first.
 */
import {
  hostSeat,
  minutesOf,
  percentOf,
  rateOf,
  seatCount,
  shieldTime,
  usefulShields,
} from '../../../src/features/academy/rules';
import { academySettings } from '../../../src/features/academy/tables';
import type { HanlinNotice } from '../../../src/net/protocol/messages';
import type { Person } from '../../people';
import type { Player } from '../../player';
import type { World } from '../../world';
import { meritOf } from '../profiles/profiles';

/** A table with four seats, open for a limited time. */
export interface Room {
  id: number;
  /** The host's rank when the room opened. Determines what all readers earn. */
  lv: number;
  /**
   * Can lie in the past for rooms that are added later; the end is counted from here.
   */
  begin: number;
  /** Player ids, the host first; 0 for a free seat. */
  seats: number[];
  /**
   * Oldest first, with the oldest dropped once there are more than `maxNotices`.
   */
  notices: HanlinNotice[];
}

declare module '../../people' {
  interface Person {
    scholar: {
      exp: number;
      /** Number of the academy's books read. */
      lv: number;
      /** Id of the current room, 0 for none, and the time of sitting down. */
      room: number;
      since: number;
      /**
       * Time at which the protection ends, 0 for none.
       */
      shield: number;
      /**
       * Time of last losing a seat to a challenger. The closing of a room leaves it unchanged.
       */
      drivenOut: number;
    };
  }
}

declare module '../../world' {
  interface Shared {
    studyRooms: Map<number, Room>;
  }
  interface Moments {
    studyRoomCloses: { id: number };
  }
}

declare module '../../player' {
  interface PlayerState {
    /** Result of the last study, until the client has confirmed it. */
    studied: { duration: number; exp: number; by: string };
  }
}

export const news = {
  opened: 10201,
  seated: 10202,
  drivenOut: 10203,
  stayed: 10204,
  shielded: 10205,
} as const;
const maxNotices = 30;

export const endOf = ({ begin }: Room): number => begin + academySettings().duration;

export function addNotice({ notices }: Room, type: number, time: number, ...args: (string | number)[]): void {
  // The time is the last argument, after the names and numbers: a name, 3 and the time 500 become
  // the name, "3" and "500".
  notices.push({ type, args: [...args, time].map(String) });
  if (notices.length > maxNotices) notices.shift();
}

/**
 * Overwrites the seat without looking, so a previous holder must have left through `leaveSeat`
 * before.
 */
export function sit(who: Person, room: Room, seat: number, time: number): void {
  room.seats[seat] = who.rid;
  Object.assign(who.scholar, { room: room.id, since: time, shield: 0 });
}

/** Frees a seat and credits the experience earned there. */
export function leaveSeat(who: Person, room: Room, until: number, world: World, by = ''): void {
  const { scholar } = who;
  // Looked up before the seat is cleared, since the host's seat earns more. The person must hold a
  // seat in this room.
  const seat = room.seats.indexOf(who.rid);
  const duration = Math.max(0, until - scholar.since);
  const percent = percentOf(who.titleId, seat === hostSeat);
  // Rounded down once, at the end: 150 minutes at 16 a minute and 110% give 2640.
  const exp = Math.floor((minutesOf(duration) * rateOf(room.lv) * percent) / 100);
  room.seats[seat] = 0;
  scholar.exp += exp;
  scholar.room = 0;
  scholar.shield = 0;
  // Only a challenger's name starts the rest; at the closing `by` is empty.
  if (by) scholar.drivenOut = until;
  const player = world.players.get(who.rid);
  // Replaces an earlier unconfirmed result. That loses only the message, because the experience is
  // credited above.
  if (player) player.state.studied = { duration, exp, by };
}

export function openRoom(host: Person, world: World, begin = world.now): Room {
  const { studyRooms } = world.shared;
  const { fee } = academySettings();
  // One above the highest open room: with 3 and 5 open the next is 6, and once 5 has closed it is
  // 4. Since ids come back, a room should disappear only through its own planned closing;
  // otherwise that moment could close a later room.
  const id = Math.max(0, ...studyRooms.keys()) + 1;
  const room = { id, lv: host.lv, begin, seats: Array<number>(seatCount).fill(0), notices: [] };
  studyRooms.set(id, room);
  sit(host, room, hostSeat, begin);
  addNotice(room, news.opened, begin, host.name, fee.amount);
  // The readers are paid by this moment, so a room without it would never credit those who stay.
  world.plan(endOf(room), 'studyRoomCloses', { id });
  return room;
}

export function roomDetails({ world }: Pick<Player, 'world'>, id: number) {
  const room = world.shared.studyRooms.get(id);
  if (!room) return { team_id: id, seats: [], notices: [] };
  // Free seats stay in the list as `rid` 0, so that positions match seat numbers. The host appears
  // with the rank that sets the room's rate.
  const seats = room.seats.map((rid, seat) => {
    const who = world.personOf(rid);
    if (!who) return { rid: 0 };
    return {
      rid,
      lv: seat === hostSeat ? room.lv : who.lv,
      name: who.name,
      title_id: who.titleId,
      begin_time: who.scholar.since,
      shield_time: who.scholar.shield,
      memeber_id: who.memberId,
    };
  });
  return { team_id: id, seats, notices: room.notices };
}

/** Pushes the room's state to its readers. */
function pushRoom(room: Room, world: World): void {
  for (const rid of room.seats) {
    if (world.players.get(rid)?.isOnline) {
      world.push(rid, 'S2C_HANLIN_TEAM_DETAILS_RET', roomDetails({ world }, room.id));
    }
  }
}

/** The higher rank wins; between equal ranks, the higher merit. */
const winsAgainst = (who: Person, other: Person, world: World): boolean =>
  who.lv === other.lv ? meritOf(who, world) > meritOf(other, world) : who.lv > other.lv;

/** Takes a seat, or challenges its holder. Returns whether that succeeded. */
export function claim(who: Person, room: Room, seat: number, world: World): boolean {
  const holder = world.personOf(room.seats[seat]!);
  // Equal rank and equal merit leave the seat to its holder.
  const isWon = !holder || winsAgainst(who, holder, world);
  // Both notices name the challenger first and the holder second.
  if (holder) addNotice(room, isWon ? news.drivenOut : news.stayed, world.now, who.name, holder.name);
  else addNotice(room, news.seated, world.now, who.name);
  if (holder && isWon) {
    // Must happen before `sit`, which would overwrite the seat that `leaveSeat` searches for. The
    // loser is then no longer among the readers and gets a separate message.
    leaveSeat(holder, room, world.now, world, who.name);
    world.push(holder.rid, 'S2C_HANLIN_KILLED', {});
  }
  if (isWon) sit(who, room, seat, world.now);
  // Sent after a lost challenge too, because the notices have changed.
  pushRoom(room, world);
  return isWon;
}

export function protect(who: Person, room: Room, count: number, world: World): number {
  const { scholar } = who;
  // New shields extend a running one instead of overlapping it.
  const from = Math.max(world.now, scholar.shield);
  const used = Math.min(count, usefulShields(from, endOf(room)));
  if (used === 0) return 0;
  scholar.shield = from + used * shieldTime;
  addNotice(room, news.shielded, world.now, who.name, used);
  pushRoom(room, world);
  // The caller charges exactly this number.
  return used;
}
