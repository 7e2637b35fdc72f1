import { type ItemId, type ItemInfo, itemKey, mergeItemInfos } from '../src/game/items';
import type { MessageName, Sendable } from '../src/net/protocol/messages';
import type { Person } from './people';
import { codes, refuse, requireInt } from './refusal';
import type { World } from './world';

type Push = <N extends MessageName>(name: N, values: Sendable<N>) => void;

/** A player's saved state. Features extend it. */
// biome-ignore lint/suspicious/noEmptyInterface: features extend it
export interface PlayerState {}

/** Resources and points have ids below 100, and are sent in a message of their own. */
export const isCounter = (id: number): boolean => id > 0 && id < 100;

/** Resources that count for quests and activities when they are gained or spent. */
const deedNames: Partial<Record<ItemId, 'money' | 'rice' | 'soldiers' | 'emoney'>> = {
  money: 'money',
  rice: 'rice',
  soldier: 'soldiers',
  emoney: 'emoney',
};

const maxCount = Number.MAX_SAFE_INTEGER;

/** The saved data of a player. */
export interface PlayerRecord {
  uid: number;
  person: Person;
  state: PlayerState;
  counts: Map<ItemId, number>;
  /** Time of the last login, or 0. */
  seenAt: number;
  /** The power after the last request, to detect gains. */
  power: number;
  /** Files of the features whose `begin` has run. */
  begun: Set<string>;
}

export const newRecord = (uid: number, person: Person): PlayerRecord => ({
  uid,
  person,
  state: {} as PlayerState,
  counts: new Map(),
  seenAt: 0,
  power: 0,
  begun: new Set(),
});

/** An account's role on a home server. */
export class Player {
  /** Sends a message to the client. Undefined while the player is offline. */
  sendToClient: Push | undefined;
  private readonly changed = new Set<ItemId>();

  constructor(
    readonly world: World,
    readonly record: PlayerRecord,
  ) {}

  get uid(): number {
    return this.record.uid;
  }
  get rid(): number {
    return this.person.rid;
  }
  get person(): Person {
    return this.record.person;
  }
  get state(): PlayerState {
    return this.record.state;
  }

  get items(): ItemInfo[] {
    return [...this.record.counts].map(([id, amount]) => ({ id, amount }));
  }

  get isOnline(): boolean {
    return this.sendToClient !== undefined;
  }

  /** Sends a message if the player is online. */
  push: Push = (name, values) => this.sendToClient?.(name, values);

  count(id: ItemId): number {
    return this.record.counts.get(itemKey(id)) ?? 0;
  }

  give(...items: ItemInfo[]): void {
    for (const { id, amount } of items) this.set(id, Math.min(this.count(id) + requireInt(amount), maxCount));
  }

  /** Deducts all costs, or refuses the request and deducts nothing. */
  pay(...costs: ItemInfo[]): void {
    const sums = mergeItemInfos(costs.map(({ id, amount }) => ({ id, amount: requireInt(amount) })));
    if (sums.some(({ id, amount }) => this.count(id) < amount)) refuse(codes.notEnough);
    for (const { id, amount } of sums) this.set(id, this.count(id) - amount);
  }

  /** Returns the items whose counts have changed since the last call. */
  takeChanges(): ItemId[] {
    const ids = [...this.changed];
    this.changed.clear();
    return ids;
  }

  private set(id: ItemId, count: number): void {
    const gained = count - this.count(id);
    if (gained === 0) return;
    const name = deedNames[itemKey(id)];
    if (name) this.world.did(this, `${name}${gained > 0 ? 'Gained' : 'Spent'}`, Math.abs(gained));
    this.record.counts.set(itemKey(id), count);
    this.changed.add(itemKey(id));
    this.world.changedPlayers.add(this);
  }
}
