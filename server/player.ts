import { type ItemId, type ItemInfo, itemKey, mergeItemInfos } from '../src/game/items';
import type { MessageName, Sendable } from '../src/net/protocol/messages';
import type { Person } from './people';
import { codes, refuse, requireInt } from './refusal';
import type { World } from './world';

type Push = <N extends MessageName>(name: N, values: Sendable<N>) => void;

/** What the server keeps of a player. Each feature adds its own part. */
// biome-ignore lint/suspicious/noEmptyInterface: features extend it
export interface PlayerState {}

/** Resources and points have small numbers, and a message of their own. */
export const isCounter = (id: number): boolean => id > 0 && id < 100;

/** What counts for quests and activities when it is gained or spent. */
const counted: Partial<Record<ItemId, 'money' | 'rice' | 'soldiers' | 'emoney'>> = {
  money: 'money',
  rice: 'rice',
  soldier: 'soldiers',
  emoney: 'emoney',
};

/** Nobody has more of anything. */
const most = Number.MAX_SAFE_INTEGER;

/** What is stored of a player. */
export interface PlayerRecord {
  uid: number;
  person: Person;
  state: PlayerState;
  counts: Map<ItemId, number>;
  /** When the player last joined; 0 for never. */
  seenAt: number;
  /** The power that was told last. */
  power: number;
  /** The features that have given what a new player gets. */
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

/** A role of an account, with all that it has. */
export class Player {
  /** Sends to the player's client, while there is one. */
  link: Push | undefined;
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
    return this.link !== undefined;
  }

  /** Sends a message to the player, who may be away. */
  push: Push = (name, values) => this.link?.(name, values);

  count(id: ItemId): number {
    return this.record.counts.get(itemKey(id)) ?? 0;
  }

  give(...items: ItemInfo[]): void {
    for (const { id, amount } of items) this.set(id, Math.min(this.count(id) + requireInt(amount), most));
  }

  /** Takes all of these, or refuses and takes nothing. */
  pay(...costs: ItemInfo[]): void {
    const sums = mergeItemInfos(costs.map(({ id, amount }) => ({ id, amount: requireInt(amount) })));
    if (sums.some(({ id, amount }) => this.count(id) < amount)) refuse(codes.notEnough);
    for (const { id, amount } of sums) this.set(id, this.count(id) - amount);
  }

  /** Everything whose count the client doesn't know yet. */
  takeChanges(): ItemId[] {
    const ids = [...this.changed];
    this.changed.clear();
    return ids;
  }

  private set(id: ItemId, count: number): void {
    const gained = count - this.count(id);
    if (gained === 0) return;
    const name = counted[itemKey(id)];
    if (name) this.world.did(this, `${name}${gained > 0 ? 'Gained' : 'Spent'}`, Math.abs(gained));
    this.record.counts.set(itemKey(id), count);
    this.changed.add(itemKey(id));
  }
}
