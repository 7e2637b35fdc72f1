import { ports } from '../../core/ports';
import type { RawTable } from '../../core/table';

interface Bundles {
  settings: object;
  phrases: Record<string, { zh: string; en: string; ar: string }>;
  tables: Record<string, RawTable>;
  schemas: Record<string, string>;
}

type Modules = Record<string, unknown>[];

/** Where the client gets itself from. */
export const source = {
  async load<N extends keyof Bundles>(name: N): Promise<Bundles[N]> {
    const response = await fetch(`data/${name}.json`);
    if (!response.ok) throw new Error(`${name}: ${response.status}`);
    return response.json();
  },
  /** The screens and services of the game. */
  features: async (): Promise<Modules> => [],
};

/** Doesn't end before the work has succeeded: the player decides when to try again. */
export async function insist<T>(work: () => Promise<T>): Promise<T> {
  for (;;) {
    try {
      return await work();
    } catch (error) {
      console.error(error);
      await ports.alert('error_local_4', { confirm: 'loading_retry' });
    }
  }
}
