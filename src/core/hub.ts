import { report } from '../engine/report';
import type { Scope } from '../engine/scope';
import type { EventName, Events, Handlers } from './events';

/** Services receive every event before the views. */
export type Rank = 'service' | 'view';

interface Listener {
  call(...values: unknown[]): void;
  weight: number;
}

/** The event bus between features. Listeners run in order of priority. */
class Hub {
  private readonly listeners = new Map<EventName, Listener[]>();

  on<N extends EventName>(
    name: N,
    listener: (...values: Events[N]) => void,
    scope: Scope,
    { rank = 'view', priority = 0 }: { rank?: Rank; priority?: number } = {},
  ): void {
    const entry: Listener = {
      call: listener as Listener['call'],
      weight: priority * 2 + (rank === 'service' ? 1 : 0),
    };
    const list = this.listeners.get(name) ?? [];
    // Copy the list, so that events being sent aren't affected.
    const at = list.findIndex((other) => other.weight < entry.weight);
    this.listeners.set(name, at < 0 ? [...list, entry] : list.toSpliced(at, 0, entry));
    scope.add(() => {
      const left = (this.listeners.get(name) ?? []).filter((other) => other !== entry);
      this.listeners.set(name, left);
    });
  }

  onAll(handlers: Handlers, scope: Scope, rank: Rank): void {
    for (const name of Object.keys(handlers) as EventName[]) {
      this.on(name, handlers[name] as (...values: Events[typeof name]) => void, scope, { rank });
    }
  }

  send<N extends EventName>(name: N, ...values: Events[N]): void {
    for (const listener of this.listeners.get(name) ?? []) {
      try {
        listener.call(...values);
      } catch (error) {
        report(error, name);
      }
    }
  }
}

export const hub = new Hub();

/** Infers the types of a handler field: `on = on({ S2C_HEROS_RET: (reply) => ... })`. */
export const on = (handlers: Handlers): Handlers => handlers;
