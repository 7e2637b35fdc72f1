import { vipMiracles } from './tables';

/** How many miracles of a kind may happen in a day. */
export const miracleLimit = (vipLevel: number): number => 1 + (vipMiracles.get(vipLevel)?.miracles ?? 0);
