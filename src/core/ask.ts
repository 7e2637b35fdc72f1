import { runSafely } from '../engine/report';
import { time } from '../engine/time';
import type { Messages, Replies, RequestName, Sendable } from '../net/protocol/messages';
import { replyOf } from '../net/protocol/replies';
import { flushBatches } from './batch';
import { ports } from './ports';
import { waits, waitTimeout } from './waits';

export type Reply<N extends keyof Replies> = Messages[Replies[N]];

export interface AskOptions<N extends keyof Replies> {
  /** Doesn't show the waiting indicator. `waits.showUntil(answer)` shows it later, if needed. */
  isQuiet?: boolean;
  /** Recognizes the reply to this request when several with the same name are pending. */
  matches?: (reply: Reply<N>) => boolean;
  /** Codes that aren't errors, such as a lost duel: the reply is returned with them. */
  acceptedCodes?: readonly number[];
  /** Messages for error codes that need their own text here. */
  refusalPhrases?: Readonly<Record<number, string>>;
  /** Refetches the state after a refusal or an unknown outcome. */
  reload?: () => void;
}

/** Rejects misnamed options in variables as well, where TypeScript allows additional properties. */
export type ExactOptions<N extends keyof Replies, O> = O &
  Record<Exclude<keyof O, keyof AskOptions<N>>, never>;

interface PendingRequest {
  reply: string;
  matches: (reply: object) => boolean;
  /** Settles the request with a reply, an error code, or neither. */
  end: (reply: object | undefined, code: number) => void;
}

let pending: PendingRequest[] = [];

/** Requested amounts, which the server may reduce in its reply. */
const amounts = ['count', 'up_lv', 'uplv', 'add_exp'];

/** A reply with a different id belongs to another request, or is a push message. */
const matchesRequest =
  (request: object) =>
  (reply: object): boolean =>
    Object.entries(request).every(([field, sent]) => {
      const received = reply[field as keyof typeof reply] as unknown;
      return amounts.includes(field) || typeof sent !== 'number' || !received || received === sent;
    });

/**
 * Sends a request and returns its reply, after the services have applied it. Flushes pending batches first.
 *
 * Returns undefined if the server refused (the player has seen the error), or if the outcome is unknown
 * because of a timeout or a lost connection. The request is then neither undone nor repeated, since the
 * server may have executed it; use `reload` to refetch the state.
 */
export function ask<N extends keyof Replies & RequestName, O extends AskOptions<N>>(
  name: N,
  values: Sendable<N>,
  options?: ExactOptions<N, O>,
): Promise<Reply<N> | undefined> {
  const {
    isQuiet = false,
    matches = matchesRequest(values),
    acceptedCodes = [],
    refusalPhrases = {},
    reload,
  }: AskOptions<N> = options ?? {};
  flushBatches();
  return new Promise((resolve) => {
    // A quiet request has its own timeout, which later requests don't extend.
    const stopCounting = isQuiet ? time.after(waitTimeout, () => waits.timeOut()) : () => {};
    const request: PendingRequest = {
      reply: replyOf(name),
      matches: matches as PendingRequest['matches'],
      end(reply, code) {
        stopCounting();
        const isAnswer = reply !== undefined && (code === 0 || acceptedCodes.includes(code));
        if (code !== 0 && !isAnswer) showRefusal(code, refusalPhrases[code]);
        const answer = isAnswer ? (reply as Reply<N>) : undefined;
        if (!answer && reload) runSafely('reload', reload);
        resolve(answer);
      },
    };
    pending.push(request);
    waits.add(request, { isQuiet });
    if (!ports.send(name, values)) settle(request);
  });
}

/** Hides the waiting indicator; other requests continue. */
function showRefusal(code: number, phrase?: string): void {
  waits.hideIndicator();
  if (phrase) ports.toast(phrase);
  else ports.handleRefusal(code);
}

function settle(request: PendingRequest, reply?: object, code = 0): void {
  pending = pending.filter((other) => other !== request);
  waits.remove(request);
  request.end(reply, code);
}

/** Settles the first request that matches a message. Called after all listeners. */
export function resolveRequest(name: string, message: object): void {
  const waiting = pending.filter(({ reply }) => reply === name);
  const code = 'code' in message ? Number(message.code) : 0;
  // An error reply may lack the ids of its request.
  const request = waiting.find(({ matches }) => matches(message)) ?? (code === 0 ? undefined : waiting[0]);
  if (request) settle(request, message, code);
}

/** Handles an error without a request: it belongs to the oldest one whose reply has no field for a code. */
export function rejectOldest(code: number, hasCode: (reply: string) => boolean): void {
  const request = pending.find(({ reply }) => !hasCode(reply));
  if (request) settle(request, undefined, code);
  else showRefusal(code);
}

/** Settles all pending requests, after a timeout or a lost connection. */
export function abandonRequests(): void {
  for (const request of pending) settle(request);
}
