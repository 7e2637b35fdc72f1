import { abandonRequests, ask } from '../core/ask';
import { hub } from '../core/hub';
import { ports } from '../core/ports';
import { waits } from '../core/waits';
import { report, runSafely } from '../engine/report';
import { Scope } from '../engine/scope';
import { time } from '../engine/time';
import { leaveGame, login } from './login';
import type { Protocol, Received } from './protocol/codec';
import type { RequestName, Sendable } from './protocol/messages';
import { type OpenSocket, type Socket, webSocket } from './socket';

const connectionWait = 'connection';
const firstDelay = 0.1;
const laterDelay = 3.33;
const heartbeatInterval = 30;
const maxRetries = 3;

/**
 * `closed` is intended. After a loss, it is `loggingIn` again, or `lost` until the player returns. While
 * `open`, the server accepts only the login; then it is `joined`.
 */
type State = 'closed' | 'connecting' | 'open' | 'joined' | 'lost' | 'loggingIn';

/** The connection to the game server. */
class Link {
  /** Receives every message. */
  onMessage: (received: Received) => void = () => {};
  private state: State = 'closed';
  private protocol: Protocol | undefined;
  private openSocket: OpenSocket = webSocket;
  private socket: Socket | undefined;
  private retries = 0;
  private hasConnected = false;
  /** The connection was closed on purpose, to log in again. */
  private isReconnecting = false;
  private isPaused = false;
  private stopConnecting = () => {};
  private dropSocket = () => {};
  private stopHeartbeat = () => {};

  start(protocol: Protocol, openSocket: OpenSocket): void {
    this.protocol = protocol;
    this.openSocket = openSocket;
  }

  /** Whether the connection is open or being opened. */
  private get isActive(): boolean {
    return this.state === 'connecting' || this.state === 'open' || this.state === 'joined';
  }

  isConnecting = (): boolean => this.hasConnected && this.state !== 'joined';

  /** Does nothing if already connected or connecting. */
  connect(address: string): void {
    if (this.isActive) return;
    this.state = 'connecting';
    waits.add(connectionWait);
    const delay = this.hasConnected && !this.isReconnecting ? laterDelay : firstDelay;
    this.stopConnecting = time.after(delay, () => this.open(address));
    this.hasConnected = true;
    this.isReconnecting = false;
  }

  /** Ends the connection or the attempt, without reconnecting. */
  close(): void {
    this.drop('closed');
    this.hasConnected = false;
    this.retries = 0;
    waits.remove(connectionWait);
    abandonRequests();
  }

  send = <N extends RequestName>(name: N, values: Sendable<N>): boolean => {
    if (this.state !== 'joined' && !(this.state === 'open' && name === 'C2S_AUTH')) {
      // The player has returned, although the app hasn't reported it.
      if (this.state === 'lost') this.resume();
      return false;
    }
    try {
      this.socket!.send(this.protocol!.encode(name, values));
    } catch (error) {
      report(error, name);
      return false;
    }
    this.scheduleHeartbeat();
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
    this.isReconnecting = true;
    this.handleLoss();
  }

  pause(): void {
    this.isPaused = true;
  }

  resume(): void {
    if (!this.isPaused) return;
    this.isPaused = false;
    if (this.state === 'joined') this.sendHeartbeat();
    if (this.state !== 'lost') return;
    this.retries = 0;
    this.retry();
  }

  private open(address: string): void {
    waits.add(connectionWait);
    let isCurrent = true;
    let socket: Socket | undefined;
    this.dropSocket = () => {
      isCurrent = false;
      socket?.close();
    };
    const current =
      <V extends unknown[]>(step: (...values: V) => void) =>
      (...values: V) => {
        if (isCurrent) step(...values);
      };
    try {
      socket = this.openSocket(address, {
        opened: current(() => this.handleOpen()),
        received: current((frame) => runSafely('message', () => this.receive(frame))),
        failed: current(() => hub.send('ConnectError')),
        closed: current(() => this.handleLoss()),
      });
      this.socket = socket;
    } catch (error) {
      report(error, 'connect');
      this.handleLoss();
    }
  }

  private handleOpen(): void {
    this.state = 'open';
    waits.add(connectionWait);
  }

  private receive(frame: Uint8Array): void {
    const received = this.protocol?.decode(frame);
    if (!received) return;
    if (received.name === 'S2C_ENTER_GAME') {
      this.state = 'joined';
      this.retries = 0;
      waits.remove(connectionWait);
    }
    this.onMessage(received);
  }

  private handleLoss(): void {
    // Not lost yet: requests from listeners aren't a sign of the player's return.
    this.drop('closed');
    hub.send('ConnectClosed');
    abandonRequests();
    // A listener may have closed the connection.
    if (!this.hasConnected) return;
    this.state = 'lost';
    this.retry();
  }

  /**
   * Reconnects in the background. After too many failures, returns to the login. Waits while the page is
   * hidden.
   */
  private retry(): void {
    if (this.isPaused) return;
    if (this.retries === maxRetries) {
      this.close();
      void leaveGame('error_local_4');
      return;
    }
    this.retries++;
    this.state = 'loggingIn';
    waits.add(connectionWait);
    login.retry();
  }

  private drop(state: 'closed' | 'lost'): void {
    this.state = state;
    this.stopConnecting();
    this.stopHeartbeat();
    this.dropSocket();
    this.socket = undefined;
  }

  private scheduleHeartbeat(): void {
    this.stopHeartbeat();
    this.stopHeartbeat = time.after(heartbeatInterval, () => this.sendHeartbeat());
  }

  private sendHeartbeat(): void {
    if (!this.isPaused) void ask('C2S_HEARTBEAT', {}, { isQuiet: true });
  }
}

export const link = new Link();
const always = new Scope();
hub.on('EnterBackground', () => link.pause(), always, { rank: 'service' });
hub.on('EnterForeground', () => link.resume(), always, { rank: 'service' });
