import { GameConfig } from '../core/settings';
import { type Button, button } from '../widgets/button';
import type { Part } from '../widgets/part';

/** Occasions for sharing the game with friends. */
export const ShareType = { hero: 1, beauty: 2, uplv: 3, invite: 4 } as const;

/** Hidden if sharing is disabled. */
export const shareButton: Part<Button> = {
  make: (found) => {
    const made = button('share_33', { kind: 'secondary', width: 200, pause: 1 }).make(found);
    made.active = !GameConfig.banShare;
    return made;
  },
};
