import { expect, test } from 'vitest';
import { petitions } from '../../../features/offices/affairs/tables';
import { isKnown } from './visitors';

test('the court knows how all who come look, and nobody comes with what another has brought', () => {
  const looks = petitions.all.map(({ visitors }) => visitors);
  expect(looks.flatMap((names) => names.split(' ')).filter((name) => !isKnown(name))).toEqual([]);
  expect(looks.filter((names, i) => looks.indexOf(names) !== i)).toEqual([]);
});
