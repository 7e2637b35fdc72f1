import { rejectOldest, resolveRequest } from '../core/ask';
import { hub } from '../core/hub';
import { hasPhrase } from '../core/phrases';
import { ports } from '../core/ports';
import { link } from './link';
import { leaveGame } from './login';
import type { Protocol, Received } from './protocol/codec';

const loggedInElsewhere = 204;

/** Shows why the server has refused a request. */
export function showRefusal(code: number): void {
  const phrase = `error_server_${code}`;
  if (code === loggedInElsewhere) {
    link.close();
    void leaveGame(phrase);
  } else {
    ports.toast(hasPhrase(phrase) ? phrase : `Error #${code}`);
  }
}

/** Sends a message to its listeners first, then resolves its request. */
export function dispatch({ name, message }: Received, protocol: Protocol): void {
  if (name === 'S2C_ERROR' && message.code !== 0) {
    rejectOldest(message.code, (reply) => protocol.has(reply, 'code'));
  }
  // A received message always matches its name, but TypeScript can't infer that from a union.
  hub.send(name, message as never);
  resolveRequest(name, message);
}
