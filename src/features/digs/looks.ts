import { imgFilePath } from '../../core/paths';
import { digs } from './tables';

export const groundOf = (name: string): string => imgFilePath(`vamdo/activity/map_bg/${name}`);

export const iconOf = (digId: number): string =>
  imgFilePath(`vamdo/activity/activity.plist/${digs.get(digId)?.enter_icon}`);

/** What comes up at a dig, and who looks after the place. */
export const findOf = (_digId: number): string => 'scene/dig/fortune';
export const keeperOf = (_digId: number): string => 'scene/dig/gardener';
