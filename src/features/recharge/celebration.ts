import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { Scope } from '../../engine/scope';

/** What a purchase brings is shown when its new VIP level has been celebrated. */
export function afterCelebration(show: () => void, owner: Scope): void {
  if (!ports.isOpen('UI_VIPLevelUp')) {
    show();
    return;
  }
  const waiting = new Scope();
  owner.add(() => waiting.end());
  hub.on(
    'OnViewClosed',
    (id) => {
      if (id !== 'UI_VIPLevelUp') return;
      waiting.end();
      show();
    },
    waiting,
  );
}
