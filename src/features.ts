export { startNet } from './net/start';

/** Screens, services and whatever else a feature brings are found by their folders; its drawings, by `art/`. */
const files = import.meta.glob<Record<string, unknown>>(
  ['./features/**/*.ts', './{core,game,parts,ui,widgets}/**/*.ts', '!./**/{*.test,drawings}.ts'],
  { eager: true },
);

export const features = Object.values(files);
