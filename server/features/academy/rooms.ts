import {
  academyCodes,
  booksRead,
  hostSeat,
  minutesOf,
  percentOf,
  rateOf,
  seatCount,
  shieldTime,
  usefulShields,
} from '../../../src/features/academy/rules';
import { academySettings, readings } from '../../../src/features/academy/tables';
import type { HanlinNotice } from '../../../src/net/protocol/messages';
import { feature } from '../../feature';
import type { Person } from '../../people';
import type { Player } from '../../player';
import type { Random } from '../../random';
import { codes, refuse, whole } from '../../refusal';
import type { World } from '../../world';
import { heroBonuses } from '../heroes/strength';
import { meritOf } from '../profiles/profiles';

/** Four seats round a table, open for some hours. */
interface Room {
  id: number;
  /** The rank of the host when it was opened: it sets what everybody earns. */
  lv: number;
  begin: number;
  /** Who sits where, 0 for nobody; the host first. */
  seats: number[];
  notices: HanlinNotice[];
}

declare module '../../people' {
  interface Person {
    scholar: {
      exp: number;
      /** How many of the academy's books have been read. */
      lv: number;
      /** The room, 0 for none, and since when. */
      room: number;
      since: number;
      shield: number;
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
    /** What the last study has brought, until the player has been told. */
    studied: { duration: number; exp: number; by: string };
  }
}

const news = { opened: 10201, seated: 10202, drivenOut: 10203, stayed: 10204, shielded: 10205 } as const;
const mostNews = 30;
const usualRooms = 30;
const mostListed = 120;

const untold = { duration: 0, exp: 0, by: '' };

const personOf = (world: World, rid: number): Person | undefined =>
  world.people.get(rid) ?? world.players.get(rid)?.person;

const endOf = ({ begin }: Room): number => begin + academySettings().duration;

function note({ notices }: Room, type: number, time: number, ...args: (string | number)[]): void {
  notices.push({ type, args: [...args, time].map(String) });
  if (notices.length > mostNews) notices.shift();
}

function sit(who: Person, room: Room, seat: number, time: number): void {
  room.seats[seat] = who.rid;
  Object.assign(who.scholar, { room: room.id, since: time, shield: 0 });
}

/** Gets up, and has earned what the minutes brought. */
function getUp(who: Person, room: Room, until: number, world: World, by = ''): void {
  const { scholar } = who;
  const seat = room.seats.indexOf(who.rid);
  const duration = Math.max(0, until - scholar.since);
  const percent = percentOf(who.titleId, seat === hostSeat);
  const exp = Math.floor((minutesOf(duration) * rateOf(room.lv) * percent) / 100);
  room.seats[seat] = 0;
  scholar.exp += exp;
  scholar.room = 0;
  scholar.shield = 0;
  if (by) scholar.drivenOut = until;
  const player = world.players.get(who.rid);
  if (player) player.state.studied = { duration, exp, by };
}

function openRoom(host: Person, world: World, begin = world.now): Room {
  const { studyRooms } = world.shared;
  const { fee } = academySettings();
  const id = Math.max(0, ...studyRooms.keys()) + 1;
  const room = { id, lv: host.lv, begin, seats: Array<number>(seatCount).fill(0), notices: [] };
  studyRooms.set(id, room);
  sit(host, room, hostSeat, begin);
  note(room, news.opened, begin, host.name, fee.amount);
  world.plan(endOf(room), 'studyRoomCloses', { id });
  return room;
}

function showRoom({ world }: Pick<Player, 'world'>, id: number) {
  const room = world.shared.studyRooms.get(id);
  if (!room) return { team_id: id, seats: [], notices: [] };
  const seats = room.seats.map((rid, seat) => {
    const who = personOf(world, rid);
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

/** Everybody at the table sees at once what has happened. */
function tell(room: Room, world: World): void {
  for (const rid of room.seats) {
    if (world.players.get(rid)?.isPresent) {
      world.push(rid, 'S2C_HANLIN_TEAM_DETAILS_RET', showRoom({ world }, room.id));
    }
  }
}

/** The higher rank wins the argument, and of two with the same the greater merit. */
const outargues = (who: Person, other: Person, world: World): boolean =>
  who.lv === other.lv ? meritOf(who, world) > meritOf(other, world) : who.lv > other.lv;

/** Takes a seat, or argues for it. It tells whether he sits there now. */
function claim(who: Person, room: Room, seat: number, world: World): boolean {
  const holder = personOf(world, room.seats[seat]!);
  const isWon = !holder || outargues(who, holder, world);
  if (holder) note(room, isWon ? news.drivenOut : news.stayed, world.now, who.name, holder.name);
  else note(room, news.seated, world.now, who.name);
  if (holder && isWon) {
    getUp(holder, room, world.now, world, who.name);
    world.push(holder.rid, 'S2C_HANLIN_KILLED', {});
  }
  if (isWon) sit(who, room, seat, world.now);
  tell(room, world);
  return isWon;
}

function protect(who: Person, room: Room, count: number, world: World): number {
  const { scholar } = who;
  const from = Math.max(world.now, scholar.shield);
  const used = Math.min(count, usefulShields(from, endOf(room)));
  if (used === 0) return 0;
  scholar.shield = from + used * shieldTime;
  note(room, news.shielded, world.now, who.name, used);
  tell(room, world);
  return used;
}

const isFree = ({ lv, scholar }: Person, now: number): boolean =>
  lv >= academySettings().openLevel &&
  scholar.room === 0 &&
  scholar.drivenOut + academySettings().rest <= now;

/** There is always somebody who still reads: where rooms are missing, they have been open for a while. */
function furnish(world: World): void {
  const { random, shared, players } = world;
  const missing = usualRooms - 6 - shared.studyRooms.size;
  if (missing <= 0) return;
  const people = [...world.people.values()].filter(
    (person) => !players.has(person.rid) && isFree(person, world.now),
  );
  const waiting = random.some(people, people.length);
  for (const host of waiting.splice(0, Math.min(missing + 6, Math.ceil(people.length / 2)))) {
    const begin = world.now - random.next() * 0.9 * academySettings().duration;
    const room = openRoom(host, world, Math.round(begin));
    for (const guest of waiting.splice(0, random.whole(0, 2))) {
      const since = Math.round(begin + random.next() * (world.now - begin));
      const seat = room.seats.indexOf(0);
      sit(guest, room, seat, since);
      note(room, news.seated, since, guest.name);
    }
  }
}

/** One of the others opens a room, finds a seat or argues for one. */
function study(who: Person, world: World, random: Random): void {
  const { studyRooms } = world.shared;
  while (who.scholar.exp > (readings.all[who.scholar.lv]?.national_academy_exp ?? Number.POSITIVE_INFINITY)) {
    who.scholar.exp -= readings.all[who.scholar.lv++]!.national_academy_exp;
  }
  if (!isFree(who, world.now)) return;
  if (studyRooms.size < usualRooms) {
    openRoom(who, world);
    return;
  }
  const places = [...studyRooms.values()].flatMap((room) =>
    room.seats.slice(1).map((rid, at) => ({ room, seat: at + 1, holder: personOf(world, rid) })),
  );
  const taken = places.filter(({ holder }) => holder && holder.scholar.shield < world.now);
  const free = places.filter(({ holder }) => !holder);
  const wished = random.next() < quarrelsome && taken.length > 0 ? taken : free;
  if (wished.length === 0) return;
  const { room, seat } = random.pick(wished);
  if (claim(who, room, seat, world) && random.next() < careful) protect(who, room, random.whole(1, 2), world);
}

/** How many rather argue for a seat than take a free one, and how many put up a shield. */
const quarrelsome = 0.6;
const careful = 0.4;

function show({ rid, person, state, world }: Player) {
  const { exp, lv, room, since, shield, drivenOut } = person.scholar;
  const { duration, exp: gained, by } = state.studied;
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

function showTeam({ id, lv, begin, seats }: Room, world: World) {
  const host = personOf(world, seats[hostSeat]!);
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

const roomOf = ({ world, person }: Player): Room =>
  world.shared.studyRooms.get(person.scholar.room) ?? refuse(academyCodes.notSeated);

function mayStudy({ person, world }: Player): void {
  const { openLevel, rest } = academySettings();
  if (person.lv < openLevel) refuse(codes.wrongAmount);
  if (person.scholar.room) refuse(academyCodes.seated);
  if (person.scholar.drivenOut + rest > world.now) refuse(academyCodes.resting);
}

heroBonuses.academyLevel = ({ scholar }, bookId) => booksRead(scholar.lv)[bookId] ?? 0;

export default feature({
  shared: () => ({ studyRooms: new Map() }),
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
  fresh: () => ({ studied: untold }),
  visit: study,
  moments: {
    studyRoomCloses({ id }, world) {
      const room = world.shared.studyRooms.get(id);
      if (!room) return;
      world.shared.studyRooms.delete(id);
      for (const rid of [...room.seats]) {
        const who = personOf(world, rid);
        if (who) getUp(who, room, endOf(room), world);
      }
    },
  },
  handlers: {
    C2S_HANLIN_REQ(player, { is_clear }) {
      const data = show(player);
      if (is_clear) player.state.studied = untold;
      return { data };
    },

    C2S_HANLIN_TEAM_REQ({ world }, { begin_id, count }) {
      furnish(world);
      const rooms = [...world.shared.studyRooms.values()].sort((a, b) => a.begin - b.begin);
      const from = Math.max(
        0,
        rooms.findIndex(({ id }) => id === begin_id),
      );
      const page = rooms.slice(from, from + whole(count, 0, mostListed));
      return { teams: page.map((room) => showTeam(room, world)), total_count: rooms.length };
    },

    C2S_HANLIN_TEAM_SEARCH_REQ({ world }, { rid }) {
      const room = [...world.shared.studyRooms.values()].find(
        ({ seats }) => rid !== 0 && seats[hostSeat] === rid,
      );
      return room ? { team: showTeam(room, world) } : {};
    },

    C2S_HANLIN_TEAM_DETAILS_REQ: (player, { team_id }) => showRoom(player, team_id),

    C2S_HANLIN_CREATE_TEAM_REQ(player) {
      mayStudy(player);
      player.pay(academySettings().fee);
      openRoom(player.person, player.world);
      return { data: show(player) };
    },

    C2S_HANLIN_SIT_REQ(player, { team_id, idx }) {
      const { world, person } = player;
      const room = world.shared.studyRooms.get(team_id) ?? refuse(academyCodes.noRoom);
      const holder = personOf(world, room.seats[idx] ?? refuse(academyCodes.noSeat));
      if (idx === hostSeat) refuse(academyCodes.noSeat);
      mayStudy(player);
      if (holder && holder.scholar.shield > world.now) refuse(academyCodes.otherShielded);
      const code = claim(person, room, idx, world) ? 0 : academyCodes.duelLost;
      return { code, team_id, idx, data: show(player) };
    },

    C2S_HANLIN_LVUP_REQ({ person }) {
      const { scholar } = person;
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
      if (player.count(id) < whole(count, 1)) refuse(codes.notEnough);
      const used = room.seats[hostSeat] === person.rid ? 0 : protect(person, room, count, world);
      if (used === 0) refuse(academyCodes.shielded);
      player.pay({ id, amount: used });
      return { finish_time: person.scholar.shield, count: used };
    },
  },
});
