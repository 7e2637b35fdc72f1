import { hub } from '../core/hub';
import { ports } from '../core/ports';
import { Scope } from '../engine/scope';
import type { UIID } from '../ui/registry';

/** Runs a function when a screen has closed, or at once if it isn't open. */
export function runAfterClosing(id: UIID, run: () => void, owner: Scope): void {
  if (!ports.isOpen(id)) {
    run();
    return;
  }
  const waiting = new Scope();
  owner.add(() => waiting.end());
  hub.on(
    'OnViewClosed',
    (closed) => {
      if (closed !== id) return;
      waiting.end();
      run();
    },
    waiting,
  );
}
