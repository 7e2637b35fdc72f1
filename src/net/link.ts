import { abandonRequests, ask } from '../core/ask';
import { hub } from '../core/hub';
import { ports } from '../core/ports';
import { waits, waitTimeout } from '../core/waits';
import { report, runSafely } from '../engine/report';
import { Scope } from '../engine/scope';
import { time } from '../engine/time';
import { Failure, leaveGame, login } from './login';
import type { Protocol, Received } from './protocol/codec';
import type { RequestName, Sendable } from './protocol/messages';
import { type OpenSocket, type Socket, webSocket } from './socket';

const connectionWait = 'connection';
const firstDelay = 0.1;
const laterDelay = 3.33;
const heartbeatInterval = 30;
const maxRetries = 3;

/**
 * `closed` until the player enters the game, and after leaving it. While `open`, the server accepts only the
 * login; then it is `joined`. After a loss, the client is `loggingIn` again, or `away` until the player returns.
 */
type State = 'closed' | 'connecting' | 'open' | 'joined' | 'loggingIn' | 'away';

/** Keeps the player connected to the game server, from entering the game to leaving it. */
class Link {
  /** Receives every message. */
  onMessage: (received: Received) => void = () => {};
  private state: State = 'closed';
  private protocol: Protocol | undefined;
  private openSocket: OpenSocket = webSocket;
  private socket: Socket | undefined;
  /** Owns the socket and the timers of the current connection. */
  private connection = new Scope();
  private cancelTimer = () => {};
  private delay = firstDelay;
  private retries = 0;
  private isPaused = false;

  start(protocol: Protocol, openSocket: OpenSocket): void {
    this.protocol = protocol;
    this.openSocket = openSocket;
  }

  isConnecting = (): boolean => this.state !== 'closed' && this.state !== 'joined';

  /** Whether the connection is open or being opened. */
  private get isActive(): boolean {
    return this.state === 'connecting' || this.state === 'open' || this.state === 'joined';
  }

  /** Does nothing if already connected or connecting. */
  connect(address: string): void {
    if (this.isActive) return;
    this.state = 'connecting';
    this.connection = new Scope();
    waits.add(connectionWait);
    time.after(this.delay, () => this.open(address), this.connection);
    this.delay = laterDelay;
  }

  /** Ends the connection or the attempt, without reconnecting. */
  close(): void {
    this.drop('closed');
    this.delay = firstDelay;
    this.retries = 0;
    waits.remove(connectionWait);
    abandonRequests();
  }

  send = <N extends RequestName>(name: N, values: Sendable<N>): boolean => {
    if (this.state !== 'joined' && !(this.state === 'open' && name === 'C2S_AUTH')) {
      // The player has returned, although the app hasn't reported it.
      if (this.state === 'away') this.resume();
      return false;
    }
    try {
      this.socket!.send(this.protocol!.encode(name, values));
    } catch (error) {
      report(error, name);
      return false;
    }
    if (this.state === 'joined') this.startTimer(heartbeatInterval, () => this.sendHeartbeat());
    return true;
  };

  /** Called when a request has timed out: the connection is dead, whatever the socket's state. */
  timedOut(): void {
    ports.toast('common_7');
    if (this.isActive) this.handleLoss();
    else abandonRequests();
  }

  /** Logs in again in the background, for data that only a login returns. */
  reconnect(): void {
    if (this.state !== 'joined') return;
    this.delay = firstDelay;
    this.handleLoss();
  }

  /** Called when the login after a loss has failed. */
  fail({ phrase, values, isUnreachable }: Failure): void {
    if (this.isPaused && isUnreachable) {
      this.awaitReturn();
      return;
    }
    this.close();
    void leaveGame(phrase, values);
  }

  pause(): void {
    this.isPaused = true;
  }

  resume(): void {
    if (!this.isPaused) return;
    this.isPaused = false;
    if (this.state === 'joined') this.sendHeartbeat();
    if (this.state !== 'away') return;
    this.retries = 0;
    this.retry();
  }

  private open(address: string): void {
    const { connection } = this;
    /** Drops the events of a connection that has ended. */
    const current =
      <V extends unknown[]>(step: (...values: V) => void) =>
      (...values: V) => {
        if (!connection.isOver) step(...values);
      };
    this.awaitServer();
    try {
      const socket = this.openSocket(address, {
        opened: current(() => this.handleOpen()),
        received: current((frame) => runSafely('message', () => this.receive(frame))),
        failed: current(() => hub.send('ConnectError')),
        closed: current(() => this.handleLoss()),
      });
      connection.add(() => socket.close());
      this.socket = socket;
    } catch (error) {
      report(error, 'connect');
      this.handleLoss();
    }
  }

  private handleOpen(): void {
    this.state = 'open';
    this.awaitServer();
  }

  /** The server may accept the connection, but never reply. */
  private awaitServer(): void {
    waits.add(connectionWait);
    this.startTimer(waitTimeout, () => this.timedOut());
  }

  private receive(frame: Uint8Array): void {
    const received = this.protocol?.decode(frame);
    if (!received) return;
    if (received.name === 'S2C_ENTER_GAME') {
      this.state = 'joined';
      this.retries = 0;
      this.startTimer(heartbeatInterval, () => this.sendHeartbeat());
      waits.remove(connectionWait);
    }
    this.onMessage(received);
  }

  private handleLoss(): void {
    // Not `away` yet: requests from listeners aren't a sign of the player's return.
    this.drop('loggingIn');
    hub.send('ConnectClosed');
    abandonRequests();
    // A listener may have closed the connection.
    if (this.state === 'loggingIn') this.retry();
  }

  /** Reconnects in the background. After too many failures, returns to the login. */
  private retry(): void {
    if (this.isPaused) {
      this.awaitReturn();
      return;
    }
    if (this.retries === maxRetries) {
      this.fail(new Failure('error_local_4'));
      return;
    }
    this.retries++;
    this.state = 'loggingIn';
    waits.add(connectionWait);
    login.retry();
  }

  private awaitReturn(): void {
    this.state = 'away';
    waits.remove(connectionWait);
  }

  private drop(state: 'closed' | 'loggingIn'): void {
    this.state = state;
    this.connection.end();
    this.socket = undefined;
  }

  /** Replaces the connection's timer. */
  private startTimer(seconds: number, run: () => void): void {
    this.cancelTimer();
    this.cancelTimer = time.after(seconds, run, this.connection);
  }

  private sendHeartbeat(): void {
    if (!this.isPaused) void ask('C2S_HEARTBEAT', {}, { isQuiet: true });
  }
}

export const link = new Link();
const always = new Scope();
hub.on('EnterBackground', () => link.pause(), always, { rank: 'service' });
hub.on('EnterForeground', () => link.resume(), always, { rank: 'service' });
