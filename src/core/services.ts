import { Scope } from '../engine/scope';
import type { Replies, RequestName, Sendable } from '../net/protocol/messages';
import { ask } from './ask';
import type { Handlers } from './events';
import { hub } from './hub';

/**
 * All services by name. Each feature adds its own: `declare module './services' { interface Services { ... }
 * }`.
 */
// biome-ignore lint/suspicious/noEmptyInterface: features extend it
export interface Services {}

export type RequestWithReply = keyof Replies & RequestName;
/** Requests with their values; a function is called for each request. */
type RequestValues = { readonly [N in RequestWithReply]?: Sendable<N> | (() => Sendable<N>) };

/**
 * A feature's state and actions. Created on first use and ended on return to the login scene, except for
 * services with `survivesReset`.
 */
export abstract class Service {
  static readonly survivesReset: boolean = false;
  readonly scope = new Scope();
  /** Sent before the player enters the game. `on` handles the replies. */
  readonly initialRequests: RequestValues = {};
  /** Event handlers, active for the whole life of the service. */
  protected readonly on?: Handlers;

  /** Runs once, after the constructor. */
  start(): void {}

  /** Called by the registry. */
  begin(): void {
    if (this.on) hub.onAll(this.on, this.scope, 'service');
    // Refetch after reconnecting, unless the service has its own handler.
    if (!this.on?.EnterGameForHasRole) {
      hub.on('EnterGameForHasRole', () => this.refetch(), this.scope, { rank: 'service' });
    }
    this.start();
  }

  /** Repeats the initial requests. */
  protected refetch(options?: { isQuiet: boolean }): void {
    for (const question of entriesOf(this.initialRequests)) void ask(...question, options);
  }
}

const entriesOf = (questions: RequestValues) =>
  Object.entries(questions).map(
    ([name, values]) =>
      [name, typeof values === 'function' ? values() : values] as [RequestWithReply, object],
  );

type ServiceClass = (new () => Service) & { survivesReset: boolean };

const classes = new Map<string, ServiceClass>();
const instances = new Map<string, Service>();

const isService = (value: unknown): value is ServiceClass =>
  typeof value === 'function' && value.prototype instanceof Service;

/**
 * Registers the services of these modules under their class names. The returned function restores the
 * previous ones.
 */
export function provide(...modules: Record<string, unknown>[]): () => void {
  const before = new Map(classes);
  const made = new Map<string, ServiceClass>();
  for (const [name, value] of modules.flatMap((module) => Object.entries(module))) {
    if (!isService(value)) continue;
    if ((made.get(name) ?? value) !== value) throw new Error(`Duplicate service ${name}`);
    made.set(name, value);
  }
  for (const [name, Type] of made) classes.set(name, Type);
  return () => {
    classes.clear();
    for (const [name, value] of before) classes.set(name, value);
  };
}

function service(name: string): Service | undefined {
  const existing = instances.get(name);
  if (existing) return existing;
  const Type = classes.get(name);
  if (!Type) return undefined;
  const made = new Type();
  instances.set(name, made);
  made.begin();
  return made;
}

/** All services, created on first access. */
export const GameData = new Proxy({} as Services, {
  get(_, name) {
    const found = typeof name === 'string' ? service(name) : undefined;
    if (!found && /Proxy$/.test(String(name))) throw new Error(`Unknown service ${String(name)}`);
    return found;
  },
  has: (_, name) => typeof name === 'string' && classes.has(name),
});

/** Creates all services, so that none misses a message. */
export function createServices(): void {
  for (const name of classes.keys()) service(name);
}

/** Ends the services of a role; with `all`, also those that survive a logout. */
export function resetServices(all = false): void {
  const ending = [...instances].filter(([name]) => all || !classes.get(name)?.survivesReset);
  // End all scopes first: cleanups may still use other services.
  for (const [, each] of ending) each.scope.end();
  for (const [name] of ending) instances.delete(name);
}

/** The initial requests of all services, without duplicates. */
export const initialRequests = (): [name: RequestWithReply, values: object][] =>
  entriesOf(Object.assign({}, ...Array.from(instances.values(), (each) => each.initialRequests)));
