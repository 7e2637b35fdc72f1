import type { MessageName, Messages, RequestName, Sendable } from '../src/net/protocol/messages';
import { replyOf } from '../src/net/protocol/replies';
import type { GameServer } from './game';
import type { Player } from './player';
import { codes, Refusal, refuse } from './refusal';

/** The server's end of a connection. */
export interface Pipe {
  send(frame: Uint8Array): void;
  close(): void;
}

/** A client with more queued messages than this is disconnected. */
const maxQueuedMessages = 200;
const maxFrameSize = 64 * 1024;

/** A client's connection. */
export class Session {
  player: Player | undefined;
  private isClosed = false;
  /** Frames that wait for `release`, or for the reply to the current request. */
  private outbox: Uint8Array[] | undefined;

  constructor(
    private readonly server: GameServer,
    private readonly pipe: Pipe,
  ) {
    this.send('S2C_CONNECTED', {});
  }

  /** Handles a frame. Any error closes only this connection. */
  receive(frame: Uint8Array): void {
    if (this.isClosed) return;
    try {
      const received = this.read(frame);
      if (!received) this.end(codes.unknown);
      else if (received.name === 'C2S_AUTH') this.authenticate(received.message);
      else if (!this.player) this.end(codes.notIdentified);
      else this.answer(this.player, received.name as RequestName, received.message);
    } catch (error) {
      console.error(error);
      this.outbox = undefined;
      this.end(codes.unknown);
    }
  }

  send = <N extends MessageName>(name: N, values: Sendable<N>): void => {
    if (this.isClosed) return;
    const frame = this.server.protocol.encode(name, values);
    if (this.outbox) this.outbox.push(frame);
    else this.pipe.send(frame);
  };

  /** Queues messages until `release`. */
  hold(): void {
    this.outbox = [];
  }

  release(): void {
    const frames = this.outbox ?? [];
    this.outbox = undefined;
    if (frames.length > maxQueuedMessages) this.end();
    else for (const frame of frames) this.pipe.send(frame);
  }

  /** Closes the connection, after sending an error code unless it is 0. */
  end(code = 0): void {
    if (this.isClosed) return;
    if (code !== 0) this.send('S2C_ERROR', { code });
    this.onClose();
    this.pipe.close();
  }

  onClose(): void {
    if (this.isClosed) return;
    this.isClosed = true;
    this.server.onLeave(this);
  }

  private read(frame: Uint8Array) {
    if (frame.length > maxFrameSize) return undefined;
    try {
      const received = this.server.protocol.decode(frame);
      return received?.name.startsWith('C2S_') ? received : undefined;
    } catch {
      return undefined;
    }
  }

  private authenticate(claim: Messages['C2S_AUTH']): void {
    const player = this.player ? undefined : this.server.redeemTicket(claim);
    if (!player) {
      this.end(codes.notIdentified);
      return;
    }
    this.player = player;
    this.server.onJoin(this, player);
    const { world, person } = player;
    this.send('S2C_AUTH', world.calendar);
    this.send('S2C_ENTER_GAME', { is_created: person.memberId !== 0 });
  }

  private answer(player: Player, name: RequestName, request: object): void {
    const fault = this.server.faults.take(name);
    const reply = replyOf(name as never) as MessageName;
    const frames: Uint8Array[] = [];
    this.outbox = frames;
    try {
      if (fault.code) refuse(fault.code);
      const values = this.server.handle(player, name, request);
      this.server.sendChanges();
      if (this.server.protocol.knows(reply)) this.send(reply, values);
    } catch (error) {
      if (!(error instanceof Refusal)) console.error(name, error);
      this.server.sendChanges();
      this.refuse(reply, request, error instanceof Refusal ? error.code : codes.unknown);
    }
    this.outbox = undefined;
    const deliver = fault.deliver ?? ((send) => send());
    deliver(() => {
      if (!this.isClosed) for (const frame of frames) this.pipe.send(frame);
    });
  }

  /** Sends an error code in the request's own reply, or in S2C_ERROR if that has no field for it. */
  private refuse(reply: MessageName, request: object, code: number): void {
    const blank = this.server.protocol.knows(reply) ? this.server.defaultMessage(reply) : {};
    if (!('code' in blank)) {
      this.send('S2C_ERROR', { code });
      return;
    }
    // Repeats the request's numbers, by which the client recognizes its request.
    const numbers = Object.entries(request).filter(
      ([field, value]) => typeof value === 'number' && typeof blank[field as never] === 'number',
    );
    this.send(reply, { ...Object.fromEntries(numbers), code });
  }
}
