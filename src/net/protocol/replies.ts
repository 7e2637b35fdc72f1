import type { Replies, RequestName } from './messages';
import exceptions from './replies.json';

const named: Partial<Record<string, string>> = exceptions;

/** Returns the name of the message that answers a request. */
export const replyOf = <N extends keyof Replies & RequestName>(request: N): Replies[N] =>
  (named[request] ?? request.replace('C2S_', 'S2C_').replace(/_REQ$/, '_RET')) as Replies[N];
