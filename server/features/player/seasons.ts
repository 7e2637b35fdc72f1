import type { World } from '../../world';

/** Whether one of the activities is running. Set by the activities feature. */
export const seasons = {
  isOpen: (_activityIds: readonly number[], _world: World): boolean => false,
};
