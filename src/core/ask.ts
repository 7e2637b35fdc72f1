import { guarded } from '../engine/report';
import { time } from '../engine/time';
import type { Messages, Replies, RequestName, Sendable } from '../net/protocol/messages';
import { replyOf } from '../net/protocol/replies';
import { ports } from './ports';
import { waitLimit, waits } from './waits';

export type Reply<N extends keyof Replies> = Messages[Replies[N]];

export interface AskOptions<N extends keyof Replies> {
  /** Shows no waiting overlay. */
  isQuiet?: boolean;
  /** Tells the answer to this request from others of the same name. */
  matches?: (reply: Reply<N>) => boolean;
}

interface Question {
  /** A quiet question has a time-out of its own: the player goes on asking meanwhile. */
  stopCounting: () => void;
  reply: string;
  matches: (reply: object) => boolean;
  end: (reply: object | undefined) => void;
}

let questions: Question[] = [];

/**
 * Sends a request and gives its reply, after the services have applied it. It gives nothing when the server
 * refused (the player has been told) and when the outcome is unknown: no answer in time, or a lost link. Then
 * nothing is undone and nothing sent again, for the server may have done it; `reload` asks how things stand.
 */
export function ask<N extends keyof Replies & RequestName>(
  name: N,
  values: Sendable<N>,
  options: AskOptions<N> = {},
  reload?: () => void,
): Promise<Reply<N> | undefined> {
  const reply = replyOf(name);
  return new Promise((resolve) => {
    const end = (answer: object | undefined) => {
      const code = answer && 'code' in answer ? Number(answer.code) : 0;
      if (code !== 0) ports.refused(code);
      const isAccepted = answer !== undefined && code === 0;
      if (!isAccepted && reload) guarded('reload', reload);
      resolve(isAccepted ? (answer as Reply<N>) : undefined);
    };
    const question: Question = {
      stopCounting: options.isQuiet ? time.after(waitLimit, () => waits.giveUp()) : () => {},
      reply,
      end,
      matches: (options.matches ?? (() => true)) as Question['matches'],
    };
    questions.push(question);
    waits.add(reply, { isQuiet: options.isQuiet ?? false });
    if (!ports.send(name, values)) finish(question, undefined);
  });
}

function finish(question: Question, reply: object | undefined): void {
  question.stopCounting();
  questions = questions.filter((other) => other !== question);
  if (!questions.some((other) => other.reply === question.reply)) waits.remove(question.reply);
  question.end(reply);
}

/** Hands a message to the first who waits for it. Called when all listeners have heard it. */
export function answer(name: string, message: object): void {
  const question = questions.find((each) => each.reply === name && each.matches(message));
  if (question) finish(question, message);
  else if (!questions.some((each) => each.reply === name)) waits.remove(name);
}

/** Ends every open question: the time has passed, the link is lost or the server gave a general error. */
export function abandonQuestions(): void {
  for (const question of questions) finish(question, undefined);
}
