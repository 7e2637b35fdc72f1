export { startNet } from './net/start';

/** Loads the screens and services of all features. Drawings are found by `art/`. */
const files = import.meta.glob<Record<string, unknown>>(
  ['./features/**/*.ts', './{core,game,parts,ui,widgets}/**/*.ts', '!./**/{*.test,drawings}.ts'],
  { eager: true },
);

export const features = Object.values(files);
