import type { Feature } from './feature';

const files = import.meta.glob<{ default: Feature }>(['./features/*.ts', '!./features/*.test.ts'], {
  eager: true,
});

/** Every feature of the server, found by its file. */
export const features: readonly Feature[] = Object.values(files).map((file) => file.default);
