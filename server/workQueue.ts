/** Pending messages after which a connection is closed. */
const maxPending = 1000;

/**
 * Runs the work of one connection in order, one piece per turn of the event loop, so that other connections
 * get their turn. Calls `disconnect` and drops the pending work if there is too much.
 */
export function createWorkQueue(disconnect: () => void): (work: () => void) => void {
  let pending: (() => void)[] = [];
  const runNext = () => {
    pending[0]?.();
    pending.shift();
    if (pending.length > 0) setImmediate(runNext);
  };
  return (work) => {
    if (pending.push(work) === 1) setImmediate(runNext);
    if (pending.length <= maxPending) return;
    pending = [];
    disconnect();
  };
}
