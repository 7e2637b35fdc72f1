import { expect, test } from 'vitest';
import { families } from '.';

test('no family shadows the paths of another', () => {
  for (const family of families)
    for (const path of family.samples)
      expect(families.find(({ paths }) => paths.test(path))?.name, path).toBe(family.name);
});
