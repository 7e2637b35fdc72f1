import { day } from '../../../src/core/spans';
import { phaseAt, raidHours } from '../../../src/features/raids/rules';
import type { World } from '../../world';

export const phaseOf = ({ now, zone }: World) => phaseAt((now + zone) % day);

/** The day on which the last fleet landed. */
export const landing = (world: World): number => world.dayOf(world.now - raidHours().fleet.begin);
