import { type ItemId, type ItemInfo, itemKey, mergeItemInfos } from '../src/core/items';
import type { MessageName, Sendable } from '../src/net/protocol/messages';
import type { Person } from './people';
import { codes, refuse, whole } from './refusal';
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

/** A role of an account, with all that it has. */
export class Player {
  readonly state = {} as PlayerState;
  /** The last day on which the daily changes were made. */
  day: number;
  /** When the player last joined; 0 for never. */
  seenAt = 0;
  /** Sends to the player's client, while there is one. */
  link: Push | undefined;
  private readonly counts = new Map<ItemId, number>();
  private readonly changed = new Set<ItemId>();

  constructor(
    readonly world: World,
    readonly uid: number,
    readonly serverId: number,
    readonly person: Person,
  ) {
    this.day = world.day;
  }

  get rid(): number {
    return this.person.rid;
  }

  get items(): ItemInfo[] {
    return [...this.counts].map(([id, amount]) => ({ id, amount }));
  }

  get isPresent(): boolean {
    return this.link !== undefined;
  }

  /** Sends a message to the player, who may be away. */
  push: Push = (name, values) => this.link?.(name, values);

  count(id: ItemId): number {
    return this.counts.get(itemKey(id)) ?? 0;
  }

  give(...items: ItemInfo[]): void {
    for (const { id, amount } of items) this.set(id, Math.min(this.count(id) + whole(amount), most));
  }

  /** Takes all of these, or refuses and takes nothing. */
  pay(...costs: ItemInfo[]): void {
    const sums = mergeItemInfos(costs.map(({ id, amount }) => ({ id, amount: whole(amount) })));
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
    this.counts.set(itemKey(id), count);
    this.changed.add(itemKey(id));
  }
}
