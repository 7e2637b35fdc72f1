/** Whoever sends faster than so much can be done doesn't play. */
const mostWaiting = 1000;

/**
 * Does the work of one connection piece by piece, in order, and lets the others have their turn in between. One that
 * brings too much is cut off, and what still waited is forgotten.
 */
export function createWorkQueue(cutOff: () => void): (work: () => void) => void {
  let waiting: (() => void)[] = [];
  const next = () => {
    waiting[0]?.();
    waiting.shift();
    if (waiting.length > 0) setImmediate(next);
  };
  return (work) => {
    if (waiting.push(work) === 1) setImmediate(next);
    if (waiting.length <= mostWaiting) return;
    waiting = [];
    cutOff();
  };
}
