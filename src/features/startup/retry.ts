import { ports } from '../../core/ports';

/** Doesn't end before the work has succeeded: the player decides when to try again. */
export async function retryWithAlert<T>(work: () => Promise<T>): Promise<T> {
  for (;;) {
    try {
      return await work();
    } catch (error) {
      console.error(error);
      await ports.alert('error_local_4', { confirm: 'loading_retry' });
    }
  }
}
