/*
 * Wires the network layer into the core's ports when called; importing it connects nothing.
 */
import { ports } from '../core/ports';
import { waits } from '../core/waits';
import { dispatch, showRefusal } from './dispatch';
import { link } from './link';
import { Protocol } from './protocol/codec';
import type { Shapes } from './protocol/layout';
import { type OpenSocket, webSocket } from './socket';

/** Connects the core to the game server's connection. */
export function startNet(shapes: Shapes, openSocket: OpenSocket = webSocket): void {
  // The link and dispatch share this one codec, so both work with the same schemas.
  const protocol = new Protocol(shapes);
  link.start(protocol, openSocket);
  link.onMessage = (received) => dispatch(received, protocol);
  ports.send = link.send;
  ports.isConnecting = link.isConnecting;
  ports.handleRefusal = showRefusal;
  // Looks up timedOut on link at each call, which keeps its this.
  waits.onTimeout = () => link.timedOut();
}
