import type { Feature } from './feature';

const files = import.meta.glob<{ default?: Feature }>(['./features/**/*.ts', '!./features/**/*.test.ts'], {
  eager: true,
});

/** The server sides of all features: the files in `features/` with a default export. */
export const features: readonly (Feature & { readonly file: string })[] = Object.entries(files).flatMap(
  ([file, { default: parts }]) => (parts ? [{ ...parts, file }] : []),
);

/** Handlers, rankings and commands so far: a duplicate would silently replace the first one. */
const registered = new Set<string>();
for (const { file, handlers = {}, rankings = {}, commands = {} } of features) {
  const names = [
    ...Object.keys(handlers),
    ...Object.keys(rankings).map((type) => `Ranking ${type}`),
    ...Object.keys(commands).map((word) => `Command ${word}`),
  ];
  for (const name of names) {
    if (registered.has(name)) throw new Error(`Duplicate ${name} in ${file}`);
    registered.add(name);
  }
}
