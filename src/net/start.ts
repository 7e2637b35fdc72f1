import { ports } from '../core/ports';
import { waits } from '../core/waits';
import { dispatch, refused } from './dispatch';
import { link } from './link';
import { Protocol } from './protocol/codec';
import { type OpenSocket, webSocket } from './socket';

/** Puts the game link under the core. The schemas are the texts of data/protobuf. */
export function startNet(schemas: Iterable<string>, openSocket: OpenSocket = webSocket): void {
  const protocol = new Protocol(schemas);
  link.start(protocol, openSocket);
  link.onMessage = (received) => dispatch(received, protocol);
  ports.send = link.send;
  ports.isConnecting = link.isConnecting;
  ports.refused = refused;
  waits.onTimeout = () => link.timedOut();
}
