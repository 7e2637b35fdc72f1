import type { Feature } from './feature';

const files = import.meta.glob<{ default?: Feature }>(['./features/**/*.ts', '!./features/**/*.test.ts'], {
  eager: true,
});

/** Every feature's half, found by its default export; the other files of its folder help it. */
export const features: readonly (Feature & { readonly file: string })[] = Object.entries(files).flatMap(
  ([file, { default: parts }]) => (parts ? [{ ...parts, file }] : []),
);

/** Whoever takes what another feature has would answer in its place. */
const taken = new Set<string>();
for (const { file, handlers = {}, rankings = {}, commands = {} } of features) {
  const names = [
    ...Object.keys(handlers),
    ...Object.keys(rankings).map((type) => `Ranking ${type}`),
    ...Object.keys(commands).map((word) => `Command ${word}`),
  ];
  for (const name of names) {
    if (taken.has(name)) throw new Error(`${name} is answered twice, also by ${file}`);
    taken.add(name);
  }
}
