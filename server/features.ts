import type { Feature } from './feature';

const files = import.meta.glob<{ default?: Feature }>(['./features/**/*.ts', '!./features/**/*.test.ts'], {
  eager: true,
});

/** Every feature's half, found by its default export; the other files of its folder help it. */
export const features: readonly (Feature & { readonly file: string })[] = Object.entries(files).flatMap(
  ([file, { default: parts }]) => (parts ? [{ ...parts, file }] : []),
);
