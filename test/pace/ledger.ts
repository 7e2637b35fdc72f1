import type { Player } from '../../server/player';
import { formatBriefly } from '../../src/core/numbers';

const resources = { money: 'silver', rice: 'grain', soldier: 'soldiers', emoney: 'gems' } as const;
export type Resource = keyof typeof resources;
const all = Object.keys(resources) as Resource[];

/** A gain, or a cost if the amount is negative. */
interface Flow {
  day: number;
  /** Minute of play on that day. */
  minute: number;
  source: string;
  resource: Resource;
  amount: number;
}

/** Records where a player's resources come from and what they are spent on. */
export class Ledger {
  private readonly flows: Flow[] = [];
  private readonly held = new Map<Resource, number>();

  constructor(private readonly player: Player) {}

  /** Attributes all changes since the last call to a source. */
  note(source: string, day: number, minute: number): void {
    for (const resource of all) {
      const count = this.player.count(resource);
      const amount = count - (this.held.get(resource) ?? 0);
      if (amount !== 0) this.flows.push({ day, minute, source, resource, amount });
      this.held.set(resource, count);
    }
  }

  /** Share of a source in all gains since a moment. */
  shareOf(source: string, resource: Resource, day: number, minute: number): number {
    const gains = this.flows.filter(
      (flow) =>
        flow.resource === resource &&
        flow.amount > 0 &&
        (flow.day > day || (flow.day === day && flow.minute >= minute)),
    );
    return sum(gains.filter((flow) => flow.source === source)) / sum(gains);
  }

  /** Prints the first hour in steps of ten minutes, then each day. */
  print(): void {
    const spanOf = ({ day, minute }: Flow) =>
      day === 1 ? `day 1, from ${Math.floor(minute / 10) * 10}'` : `day ${day}`;
    for (const span of new Set(this.flows.map(spanOf))) {
      console.log(span);
      for (const resource of all) {
        const own = this.flows.filter((flow) => flow.resource === resource && spanOf(flow) === span);
        const came = listOf(own.filter(({ amount }) => amount > 0));
        const went = listOf(own.filter(({ amount }) => amount < 0));
        console.log(`  ${resources[resource]}: ${came || 'nothing'}; spent: ${went || 'nothing'}`);
      }
    }
  }
}

const sum = (flows: readonly Flow[]): number =>
  flows.reduce((total, { amount }) => total + Math.abs(amount), 0);

/** Sums by source, largest first. */
const listOf = (flows: readonly Flow[]): string =>
  [...new Set(flows.map(({ source }) => source))]
    .map((source) => ({ source, total: sum(flows.filter((flow) => flow.source === source)) }))
    .sort((a, b) => b.total - a.total)
    .map(({ source, total }) => `${source} ${formatBriefly(total)}`)
    .join(', ');
