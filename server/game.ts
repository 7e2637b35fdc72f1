import { randomBytes } from 'node:crypto';
import { itemNumber } from '../src/game/items';
import type { Protocol } from '../src/net/protocol/codec';
import type { MessageName, Messages, RequestName } from '../src/net/protocol/messages';
import { inSeconds } from './clock';
import { FaultInjector } from './faults';
import { features } from './features';
import { isCounter, type Player } from './player';
import { codes, refuse } from './refusal';
import { type Pipe, Session } from './session';
import type { World } from './world';

/** What the gate gives to someone who may join the game. */
export interface Ticket {
  Uid: number;
  Rid: number;
  Ts: number;
  Token: string;
}

type AnyHandler = (player: Player, request: object) => object | undefined;
const handlers = new Map(
  features.flatMap(({ handlers = {} }) => Object.entries(handlers) as [string, AnyHandler][]),
);

/** Seconds that a new connection has to log in. */
const longestSilence = 30;
const ticketSeconds = 600;

/** The game server: knows its players and speaks with those who are connected. */
export class GameServer {
  readonly faults: FaultInjector;
  private readonly tickets = new Map<number, { ticket: Ticket; player: Player }>();
  private readonly sessions = new Set<Session>();

  constructor(
    readonly world: World,
    readonly protocol: Protocol,
  ) {
    this.faults = new FaultInjector((seconds, run) => world.after(seconds, run));
    world.during = (work) => this.gather(work);
  }

  /** A client has connected; the session takes what it sends. */
  connect(pipe: Pipe): Session {
    const session = new Session(this, pipe);
    this.sessions.add(session);
    // Whoever never says who he is only takes up room.
    this.world.after(longestSilence, () => session.player || session.end());
    return session;
  }

  /** The role of an account on one of the servers, if it has ever entered there. */
  playerOf(uid: number, serverId: number): Player | undefined {
    return [...this.world.players.values()].find(
      (player) => player.uid === uid && player.person.serverId === serverId,
    );
  }

  /** Lets an account join once. Its role is made when it comes for the first time. */
  invite(uid: number, serverId = 1): Ticket {
    const player = this.playerOf(uid, serverId) ?? this.world.newPlayer(uid, serverId);
    const ticket = {
      Uid: uid,
      Rid: player.rid,
      Ts: inSeconds(this.world.now),
      Token: randomBytes(16).toString('hex'),
    };
    this.tickets.set(ticket.Rid, { ticket, player });
    return ticket;
  }

  /** Sends what happens meanwhile all at once. Who would have to hear too much is cut off, and comes back. */
  private gather(work: () => void): void {
    const sessions = [...this.sessions];
    for (const session of sessions) session.hold();
    work();
    this.tellChanges();
    for (const session of sessions) session.release();
  }

  /** Cuts every connection without a word. */
  drop(): void {
    for (const session of this.sessions) session.end();
  }

  /** The server stops. */
  end(): void {
    this.drop();
    this.world.end();
  }

  /** The player who may join with this ticket. It holds once, and not for long. */
  admit(claim: Messages['C2S_AUTH']): Player | undefined {
    const { ticket, player } = this.tickets.get(claim.rid) ?? {};
    const isRight =
      ticket?.Token === claim.token &&
      ticket.Uid === claim.uid &&
      ticket.Ts === claim.ts &&
      player?.person.serverId === claim.serv_id &&
      inSeconds(this.world.now) - ticket.Ts < ticketSeconds;
    if (!isRight) return undefined;
    this.tickets.delete(claim.rid);
    return player;
  }

  joined(session: Session, player: Player): void {
    for (const other of this.sessions) {
      if (other !== session && other.player === player) other.end(codes.loggedInElsewhere);
    }
    player.link = session.send;
    player.takeChanges();
    player.record.seenAt = this.world.now;
    if (player.person.day !== this.world.day) this.world.beginDay(player);
  }

  left(session: Session): void {
    this.sessions.delete(session);
    if (session.player?.link === session.send) session.player.link = undefined;
  }

  /** The values of the answer. What nobody handles is refused. */
  handle(player: Player, name: RequestName, request: object): object {
    // The world needn't be looked at for it.
    if (name === 'C2S_HEARTBEAT') return {};
    return this.world.act(() => {
      const handler = handlers.get(name) ?? refuse(codes.unknown);
      const reply = handler(player, request) ?? {};
      const power = this.world.powerOf(player.person);
      this.world.did(player, 'powerGained', power - player.record.power);
      player.record.power = power;
      return reply;
    });
  }

  /** Tells every player which of their counts have changed. */
  tellChanges(): void {
    for (const player of this.world.online) tellCounts(player);
  }

  /** A message in which nothing is set. */
  blank(name: MessageName): object {
    return this.protocol.decode(this.protocol.encode(name, {}))?.message ?? {};
  }
}

function tellCounts(player: Player): void {
  const changes = player.takeChanges().map((id) => ({ id: itemNumber(id), count: player.count(id) }));
  const nums = changes
    .filter(({ id }) => isCounter(id))
    .map(({ id, count }) => ({ num_type: id, num: count }));
  const items = changes.filter(({ id }) => id !== 0 && !isCounter(id));
  const held = items.filter(({ count }) => count > 0).map(({ id, count }) => ({ item_id: id, num: count }));
  const gone = items.filter(({ count }) => count === 0).map(({ id }) => id);
  if (nums.length > 0) player.push('S2C_SYNC_NUM', { nums });
  if (held.length > 0) player.push('S2C_SYNC_ITEMS', { items: held });
  if (gone.length > 0) player.push('S2C_SYNC_ITEMS_DEL', { del_ids: gone });
}
