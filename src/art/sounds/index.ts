import { sounds } from './effects';
import { music } from './music';
import { play, type Recipe } from './render';

export { wav } from './render';
export { rate } from './voices';

/** By file name below the sound folder, without extension. */
export const soundRecipes: Record<string, () => Recipe> = { ...sounds, ...music };

export const render = (name: string): Float32Array<ArrayBuffer> => play(soundRecipes[name]!());
