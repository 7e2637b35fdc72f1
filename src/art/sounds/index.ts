import { sounds } from './effects';
import { music } from './music';
import { type Recipe, steps } from './render';

export { wav } from './render';
export { rate } from './voices';

/** How each sound is made, by its file name below the sound folder and without the ending. */
export const soundRecipes: Record<string, () => Recipe> = { ...sounds, ...music };

/** Makes a sound in steps of a few milliseconds; the last one gives the samples. Nothing for an unknown name. */
export function renderSteps(name: string): Generator<void, Float32Array<ArrayBuffer>> | undefined {
  const recipe = soundRecipes[name];
  return recipe && steps(recipe());
}

export function render(name: string): Float32Array<ArrayBuffer> {
  const work = renderSteps(name);
  if (!work) return new Float32Array(0);
  for (;;) {
    const step = work.next();
    if (step.done) return step.value;
  }
}
