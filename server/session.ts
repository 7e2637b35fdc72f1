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

/** A client that hears more than this in one breath stumbles. */
const mostAtOnce = 200;
const longestFrame = 64 * 1024;

/** One connection of a client, from its first frame to its end. */
export class Session {
  player: Player | undefined;
  private isOver = false;
  /** What goes out with the answer under way. */
  private outbox: Uint8Array[] | undefined;

  constructor(
    private readonly server: GameServer,
    private readonly pipe: Pipe,
  ) {
    this.send('S2C_CONNECTED', {});
  }

  /** Whatever a client sends, it can only end its own connection. */
  receive(frame: Uint8Array): void {
    if (this.isOver) return;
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
    if (this.isOver) return;
    const frame = this.server.protocol.encode(name, values);
    if (this.outbox) this.outbox.push(frame);
    else this.pipe.send(frame);
  };

  /** From now on what is sent waits for its release. */
  hold(): void {
    this.outbox = [];
  }

  release(): void {
    const frames = this.outbox ?? [];
    this.outbox = undefined;
    if (frames.length > mostAtOnce) this.end();
    else for (const frame of frames) this.pipe.send(frame);
  }

  /** Ends the connection, with a last word if there is a reason. */
  end(code = 0): void {
    if (this.isOver) return;
    if (code !== 0) this.send('S2C_ERROR', { code });
    this.closed();
    this.pipe.close();
  }

  /** The connection is gone. */
  closed(): void {
    if (this.isOver) return;
    this.isOver = true;
    this.server.left(this);
  }

  private read(frame: Uint8Array) {
    if (frame.length > longestFrame) return undefined;
    try {
      const received = this.server.protocol.decode(frame);
      return received?.name.startsWith('C2S_') ? received : undefined;
    } catch {
      return undefined;
    }
  }

  private authenticate(claim: Messages['C2S_AUTH']): void {
    const player = this.player ? undefined : this.server.admit(claim);
    if (!player) {
      this.end(codes.notIdentified);
      return;
    }
    this.player = player;
    this.server.joined(this, player);
    const { world, person } = player;
    this.send('S2C_AUTH', world.calendar);
    this.send('S2C_ENTER_GAME', { is_created: person.memberId !== 0 });
  }

  private answer(player: Player, name: RequestName, request: object): void {
    const trick = this.server.faults.take(name);
    const reply = replyOf(name as never) as MessageName;
    const frames: Uint8Array[] = [];
    this.outbox = frames;
    try {
      if (trick.code) refuse(trick.code);
      const values = this.server.handle(player, name, request);
      this.server.tellChanges();
      if (this.server.protocol.knows(reply)) this.send(reply, values);
    } catch (error) {
      if (!(error instanceof Refusal)) console.error(name, error);
      this.server.tellChanges();
      this.refuse(reply, request, error instanceof Refusal ? error.code : codes.unknown);
    }
    this.outbox = undefined;
    const deliver = trick.deliver ?? ((send) => send());
    deliver(() => {
      if (!this.isOver) for (const frame of frames) this.pipe.send(frame);
    });
  }

  /** Answers with the reply that belongs to the request, when it can carry a code. */
  private refuse(reply: MessageName, request: object, code: number): void {
    const blank = this.server.protocol.knows(reply) ? this.server.blank(reply) : {};
    if (!('code' in blank)) {
      this.send('S2C_ERROR', { code });
      return;
    }
    // What the request named goes back with the refusal, so that the client knows which one it was.
    const named = Object.entries(request).filter(
      ([field, value]) => typeof value === 'number' && typeof blank[field as never] === 'number',
    );
    this.send(reply, { ...Object.fromEntries(named), code });
  }
}
