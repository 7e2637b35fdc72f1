import { Scope } from '../engine/scope';
import type { Replies, RequestName, Sendable } from '../net/protocol/messages';
import { ask } from './ask';
import type { Handlers } from './events';
import { hub } from './hub';

/** The services by name. Each feature adds its own: `declare module './services' { interface Services { ... } }`. */
// biome-ignore lint/suspicious/noEmptyInterface: features extend it
export interface Services {}

export type Question = keyof Replies & RequestName;
/** What is asked, with its values; a function gives those of the moment. */
type Questions = { readonly [N in Question]?: Sendable<N> | (() => Sendable<N>) };

/**
 * The state of a feature and what can be done with it. It lives from its first use to the next return to the
 * login scene; only the few that say so live on.
 */
export abstract class Service {
  static readonly survivesReset: boolean = false;
  readonly scope = new Scope();
  /** What it must know before the player can begin. `on` takes the replies. */
  readonly initialRequests: Questions = {};
  /** What it listens to, from the moment it exists. */
  protected readonly on?: Handlers;

  /** Runs once, right after it was made. */
  start(): void {}

  /** Called by the registry. */
  begin(): void {
    if (this.on) hub.onAll(this.on, this.scope, 'service');
    // After a lost line much may have changed. Some ask in a way of their own.
    if (!this.on?.EnterGameForHasRole) {
      hub.on('EnterGameForHasRole', () => this.refetch(), this.scope, { rank: 'service' });
    }
    this.start();
  }

  /** Asks its first questions again. */
  protected refetch(options?: { isQuiet: boolean }): void {
    for (const question of listed(this.initialRequests)) void ask(...question, options);
  }
}

const listed = (questions: Questions) =>
  Object.entries(questions).map(
    ([name, values]) => [name, typeof values === 'function' ? values() : values] as [Question, object],
  );

type ServiceClass = (new () => Service) & { survivesReset: boolean };

const classes = new Map<string, ServiceClass>();
const living = new Map<string, Service>();

const isService = (value: unknown): value is ServiceClass =>
  typeof value === 'function' && value.prototype instanceof Service;

/**
 * Makes the services of these modules known; their names are those of their classes. The returned function
 * takes them back.
 */
export function provide(...modules: Record<string, unknown>[]): () => void {
  const before = new Map(classes);
  const made = new Map<string, ServiceClass>();
  for (const [name, value] of modules.flatMap((module) => Object.entries(module))) {
    if (!isService(value)) continue;
    if ((made.get(name) ?? value) !== value) throw new Error(`Two services are called ${name}`);
    made.set(name, value);
  }
  for (const [name, Type] of made) classes.set(name, Type);
  return () => {
    classes.clear();
    for (const [name, value] of before) classes.set(name, value);
  };
}

function service(name: string): Service | undefined {
  const existing = living.get(name);
  if (existing) return existing;
  const Type = classes.get(name);
  if (!Type) return undefined;
  const made = new Type();
  living.set(name, made);
  made.begin();
  return made;
}

/** Every service, made when it is first asked for. */
export const GameData = new Proxy({} as Services, {
  get(_, name) {
    const found = typeof name === 'string' ? service(name) : undefined;
    if (!found && /Proxy$/.test(String(name))) throw new Error(`There is no service ${String(name)}`);
    return found;
  },
  has: (_, name) => typeof name === 'string' && classes.has(name),
});

/** Makes all services, so that none misses a message. */
export function createServices(): void {
  for (const name of classes.keys()) service(name);
}

/** Ends the services of a role. With `all`, also those that outlive a login. */
export function resetServices(all = false): void {
  const ending = [...living].filter(([name]) => all || !classes.get(name)?.survivesReset);
  // Their last words may need one another.
  for (const [, each] of ending) each.scope.end();
  for (const [name] of ending) living.delete(name);
}

/** What the server is asked before the player can begin, each question once. */
export const initialRequests = (): [name: Question, values: object][] =>
  listed(Object.assign({}, ...Array.from(living.values(), (each) => each.initialRequests)));
