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

/** Sent by the gate; lets a client log in to the game server. */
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

/** In seconds. */
const loginTimeout = 30;
const ticketSeconds = 600;

/** Manages connections and login tickets, and passes requests to the features. */
export class GameServer {
  readonly faults: FaultInjector;
  private readonly tickets = new Map<number, { ticket: Ticket; player: Player }>();
  private readonly sessions = new Set<Session>();

  constructor(
    readonly world: World,
    readonly protocol: Protocol,
  ) {
    this.faults = new FaultInjector((seconds, run) => world.after(seconds, run));
    world.batch = (work) => this.batchMessages(work);
  }

  /** Creates the session of a new connection. */
  connect(pipe: Pipe): Session {
    const session = new Session(this, pipe);
    this.sessions.add(session);
    // Closes connections that never log in.
    this.world.after(loginTimeout, () => session.player || session.end());
    return session;
  }

  /** Returns an account's player on a home server, if it has one there. */
  playerOf(uid: number, serverId: number): Player | undefined {
    return [...this.world.players.values()].find(
      (player) => player.uid === uid && player.person.serverId === serverId,
    );
  }

  /** Issues a ticket for one login. Creates the player at the account's first login to a home server. */
  issueTicket(uid: number, serverId = 1): Ticket {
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

  /**
   * Sends the messages of `work` together at its end. A client with too many is disconnected, and reloads the
   * state when it reconnects.
   */
  private batchMessages(work: () => void): void {
    const sessions = [...this.sessions];
    for (const session of sessions) session.hold();
    work();
    this.sendChanges();
    for (const session of sessions) session.release();
  }

  /** Closes all connections without an error code. */
  drop(): void {
    for (const session of this.sessions) session.end();
  }

  end(): void {
    this.drop();
    this.world.end();
  }

  /** Returns the player of a valid ticket, which then expires. */
  redeemTicket(claim: Messages['C2S_AUTH']): Player | undefined {
    const { ticket, player } = this.tickets.get(claim.rid) ?? {};
    const isValid =
      ticket?.Token === claim.token &&
      ticket.Uid === claim.uid &&
      ticket.Ts === claim.ts &&
      player?.person.serverId === claim.serv_id &&
      inSeconds(this.world.now) - ticket.Ts < ticketSeconds;
    if (!isValid) return undefined;
    this.tickets.delete(claim.rid);
    return player;
  }

  onJoin(session: Session, player: Player): void {
    for (const other of this.sessions) {
      if (other !== session && other.player === player) other.end(codes.loggedInElsewhere);
    }
    player.sendToClient = session.send;
    player.takeChanges();
    player.record.seenAt = this.world.now;
    if (player.person.day !== this.world.day) this.world.beginDay(player);
  }

  onLeave(session: Session): void {
    this.sessions.delete(session);
    if (session.player?.sendToClient === session.send) session.player.sendToClient = undefined;
  }

  /** Runs a request and returns the fields of its reply. Unknown requests are refused. */
  handle(player: Player, name: RequestName, request: object): object {
    // Skips `act`, which marks the world as changed.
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

  /** Sends changed item counts to all online players. */
  sendChanges(): void {
    const { changedPlayers } = this.world;
    for (const player of changedPlayers) if (player.isOnline) sendCounts(player);
    changedPlayers.clear();
  }

  /** Returns a message with default values. */
  defaultMessage(name: MessageName): object {
    return this.protocol.decode(this.protocol.encode(name, {}))?.message ?? {};
  }
}

function sendCounts(player: Player): void {
  const ids = player.takeChanges();
  const changes = ids.map((id) => ({ id: itemNumber(id), count: player.count(id) }));
  const nums = changes
    .filter(({ id }) => isCounter(id))
    .map(({ id, count }) => ({ num_type: id, num: count }));
  const items = changes.filter(({ id }) => id !== 0 && !isCounter(id));
  const held = items.filter(({ count }) => count > 0).map(({ id, count }) => ({ item_id: id, num: count }));
  const removed = items.filter(({ count }) => count === 0).map(({ id }) => id);
  if (nums.length > 0) player.push('S2C_SYNC_NUM', { nums });
  if (held.length > 0) player.push('S2C_SYNC_ITEMS', { items: held });
  if (removed.length > 0) player.push('S2C_SYNC_ITEMS_DEL', { del_ids: removed });
}
