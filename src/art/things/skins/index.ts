/*
 * Merges three sets of drawing functions into one map, from which the paths, the drawing and the
 * samples derive, so that they agree.
 */
import type { Family } from '../../picture';
import { controls } from './controls';
import { frames } from './frames';
import { surfaces } from './surfaces';

const all = new Map(Object.entries({ ...surfaces, ...controls, ...frames }));

/** Panels, buttons and frames of the interface. */
export const skins: Family = {
  name: 'skins',
  paths: new RegExp(`^skin/(${[...all.keys()].join('|')})$`),
  draw: (match) => all.get(match[1]!)!(),
  samples: [...all.keys()].map((name) => `skin/${name}`),
};
