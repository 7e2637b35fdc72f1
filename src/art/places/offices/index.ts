import type { Family } from '../../picture';
import { families as arrest } from './arrest';
import { families as assembly } from './assembly';
import { families as cell } from './cell';
import { families as council } from './council';
import { families as levy } from './levy';
import { families as measure } from './measure';
import { families as palace } from './palace';
import { families as petitions } from './petitions';
import { families as terrace } from './terrace';
import { families as throne } from './throne';
import { families as visitors } from './visitors';
import { families as voyage } from './voyage';

export const families: Family[] = [
  ...arrest,
  ...assembly,
  ...cell,
  ...council,
  ...levy,
  ...measure,
  ...palace,
  ...petitions,
  ...terrace,
  ...throne,
  ...visitors,
  ...voyage,
];
