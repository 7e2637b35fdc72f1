import { report } from '../engine/report';
import type { Scope } from '../engine/scope';
import type { EventName, Events, Handlers } from './events';

/** Services hear everything before the views, whenever they were made. */
export type Rank = 'service' | 'view';

interface Listener {
  call(...values: unknown[]): void;
  weight: number;
}

/** The one channel between the features: an event goes to all who listen, in order of priority. */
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
    // The list is replaced, never changed: a send under way goes on with the one it began with.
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

/** Types the handlers of a field: `on = on({ S2C_HEROS_RET: (reply) => ... })`. */
export const on = (handlers: Handlers): Handlers => handlers;
