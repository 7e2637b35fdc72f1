import type { Run } from './markup';

/** Such as 123.456K. Numbers without a unit may be ids and are never shortened. */
const amount = /(\d+)\.(\d+)(?=[KMB万亿])/g;
const digits = 4;

/** Shortens the amounts in a text to four digits: 123.4K. */
export const briefly = (text: string): string =>
  text.replace(amount, (_, whole: string, decimals: string) => {
    const kept = decimals.slice(0, Math.max(0, digits - whole.length));
    return kept ? `${whole}.${kept}` : whole;
  });

export const briefRuns = (runs: readonly Run[]): Run[] =>
  runs.map((run) => ({ ...run, text: briefly(run.text) }));
