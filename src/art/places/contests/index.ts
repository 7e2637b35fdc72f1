import type { Family } from '../../picture';
import { families as academy } from './academy';
import { families as bench } from './bench';
import { families as campus } from './campus';
import { families as deal } from './deal';
import { families as grudges } from './grudges';
import { families as library } from './library';
import { families as quarrel } from './quarrel';
import { families as ranking } from './ranking';
import { families as stall } from './stall';
import { families as winners } from './winners';
import { families as worship } from './worship';
import { families as yamen } from './yamen';

export const families: Family[] = [
  ...academy,
  ...bench,
  ...campus,
  ...deal,
  ...grudges,
  ...library,
  ...quarrel,
  ...ranking,
  ...stall,
  ...winners,
  ...worship,
  ...yamen,
];
