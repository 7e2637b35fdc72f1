import { expect, test } from 'vitest';
import { petitions } from '../../../features/offices/affairs/tables';
import { isKnown } from './visitors';

test('knows the looks of all petitioners, and no two petitions have the same', () => {
  const looks = petitions.all.map(({ visitors }) => visitors);
  expect(looks.flatMap((names) => names.split(' ')).filter((name) => !isKnown(name))).toEqual([]);
  expect(looks.filter((names, i) => looks.indexOf(names) !== i)).toEqual([]);
});
