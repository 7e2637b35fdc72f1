import { ports } from '../../core/ports';

/** Repeats the work until it succeeds. The player starts each retry. */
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
