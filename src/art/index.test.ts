import { expect, test } from 'vitest';
import { families } from '.';

test('no family takes a path that another one shows', () => {
  for (const family of families)
    for (const path of family.samples)
      expect(families.find(({ paths }) => paths.test(path))?.name, path).toBe(family.name);
});
