import { guarded } from '../engine/report';
import { time } from '../engine/time';
import type { Messages, Replies, RequestName, Sendable } from '../net/protocol/messages';
import { replyOf } from '../net/protocol/replies';
import { flushBatches } from './batch';
import { ports } from './ports';
import { waitLimit, waits } from './waits';

export type Reply<N extends keyof Replies> = Messages[Replies[N]];

export interface AskOptions<N extends keyof Replies> {
  /** Shows no waiting overlay. When the player has to wait after all, `waits.until(answer)` shows it. */
  isQuiet?: boolean;
  /** Tells the answer to this request from others of its name, where it doesn't name what was asked. */
  matches?: (reply: Reply<N>) => boolean;
  /** Codes that are answers and no refusals, such as a lost duel: the reply is given with them. */
  acceptedCodes?: readonly number[];
  /** Phrases for refusals that have their own words here. */
  refusalPhrases?: Readonly<Record<number, string>>;
  /** Asks how things stand, when the server has refused or nobody knows what it has done. */
  reload?: () => void;
}

interface Question {
  reply: string;
  matches: (reply: object) => boolean;
  /** Ends with a reply, with the code of a refusal, or with neither. */
  end: (reply: object | undefined, code: number) => void;
}

let questions: Question[] = [];

/** How much was wanted. The server may have done less. */
const amounts = ['count', 'up_lv', 'uplv', 'add_exp'];

/** What names somebody or something else answers another request, or comes unasked. */
const answersTo =
  (request: object) =>
  (reply: object): boolean =>
    Object.entries(request).every(([field, asked]) => {
      const told = reply[field as keyof typeof reply] as unknown;
      return amounts.includes(field) || typeof asked !== 'number' || !told || told === asked;
    });

/**
 * Sends a request and gives its reply, after the services have applied it. Taps that wait in a batch go first.
 * It gives nothing when the server refused (the player has been told) and when the outcome is unknown: no answer in
 * time, or a lost link. Then nothing is undone and nothing sent again, for the server may have done it; `reload`
 * asks how things stand.
 */
export function ask<N extends keyof Replies & RequestName>(
  name: N,
  values: Sendable<N>,
  {
    isQuiet = false,
    matches = answersTo(values),
    acceptedCodes = [],
    refusalPhrases = {},
    reload,
  }: AskOptions<N> = {},
): Promise<Reply<N> | undefined> {
  flushBatches();
  return new Promise((resolve) => {
    // A quiet question has a time-out of its own: the player goes on asking meanwhile.
    const stopCounting = isQuiet ? time.after(waitLimit, () => waits.giveUp()) : () => {};
    const question: Question = {
      reply: replyOf(name),
      matches: matches as Question['matches'],
      end(reply, code) {
        stopCounting();
        const isAnswer = reply !== undefined && (code === 0 || acceptedCodes.includes(code));
        if (code !== 0 && !isAnswer) tellRefusal(code, refusalPhrases[code]);
        const answer = isAnswer ? (reply as Reply<N>) : undefined;
        if (!answer && reload) guarded('reload', reload);
        resolve(answer);
      },
    };
    questions.push(question);
    waits.add(question, { isQuiet });
    if (!ports.send(name, values)) finish(question);
  });
}

/** Whatever else the player waits for goes on without a sign. */
function tellRefusal(code: number, phrase?: string): void {
  waits.hideIndicator();
  if (phrase) ports.toast(phrase);
  else ports.refused(code);
}

function finish(question: Question, reply?: object, code = 0): void {
  questions = questions.filter((other) => other !== question);
  waits.remove(question);
  question.end(reply, code);
}

/** Hands a message to the first who waits for it. Called when all listeners have heard it. */
export function resolveRequest(name: string, message: object): void {
  const waiting = questions.filter(({ reply }) => reply === name);
  const code = 'code' in message ? Number(message.code) : 0;
  // A refusal needn't say what it refuses.
  const question = waiting.find(({ matches }) => matches(message)) ?? (code === 0 ? undefined : waiting[0]);
  if (question) finish(question, message, code);
}

/**
 * The server has refused without saying what. It was the oldest question whose reply has no room for a code;
 * the others go on.
 */
export function rejectOldest(code: number, hasCode: (reply: string) => boolean): void {
  const question = questions.find(({ reply }) => !hasCode(reply));
  if (question) finish(question, undefined, code);
  else tellRefusal(code);
}

/** Ends every open question: the time has passed, or the link is lost. */
export function abandonRequests(): void {
  for (const question of questions) finish(question);
}
