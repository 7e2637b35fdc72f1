import type { Player } from '../../server/player';
import { formatBriefly } from '../../src/core/numbers';

const resources = { money: 'silver', rice: 'grain', soldier: 'soldiers', emoney: 'gems' } as const;
export type Resource = keyof typeof resources;
const all = Object.keys(resources) as Resource[];

/** Something that came in or, below zero, went out. */
interface Flow {
  day: number;
  /** Of the play, not of the clock. */
  minute: number;
  source: string;
  resource: Resource;
  amount: number;
}

/** Knows where a player's resources came from and went. */
export class Ledger {
  private readonly flows: Flow[] = [];
  private readonly held = new Map<Resource, number>();

  constructor(private readonly player: Player) {}

  /** Whatever has changed since the last time is laid to this. */
  note(source: string, day: number, minute: number): void {
    for (const resource of all) {
      const count = this.player.count(resource);
      const amount = count - (this.held.get(resource) ?? 0);
      if (amount !== 0) this.flows.push({ day, minute, source, resource, amount });
      this.held.set(resource, count);
    }
  }

  /** How much of what came in from then on came from there. */
  shareOf(source: string, resource: Resource, day: number, minute: number): number {
    const gains = this.flows.filter(
      (flow) =>
        flow.resource === resource &&
        flow.amount > 0 &&
        (flow.day > day || (flow.day === day && flow.minute >= minute)),
    );
    return sum(gains.filter((flow) => flow.source === source)) / sum(gains);
  }

  /** Each ten minutes of the first hour, and each day after it. */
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

/** Sums by source, the greatest first. */
const listOf = (flows: readonly Flow[]): string =>
  [...new Set(flows.map(({ source }) => source))]
    .map((source) => ({ source, total: sum(flows.filter((flow) => flow.source === source)) }))
    .sort((a, b) => b.total - a.total)
    .map(({ source, total }) => `${source} ${formatBriefly(total)}`)
    .join(', ');
