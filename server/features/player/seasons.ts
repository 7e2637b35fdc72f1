import type { World } from '../../world';

/** Filled by the activities: whether one of these runs. */
export const seasons = {
  isOpen: (_activityIds: readonly number[], _world: World): boolean => false,
};
