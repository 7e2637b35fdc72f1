import type { Family } from '../../picture';
import { families as adult } from './adult';
import { families as birth } from './birth';
import { families as gifts } from './gifts';
import { families as naming } from './naming';
import { families as news } from './news';
import { families as nursery } from './nursery';
import { families as portraits } from './portraits';
import { families as relatives } from './relatives';
import { families as suitors } from './suitors';
import { families as toys } from './toys';
import { families as ways } from './ways';
import { families as wedding } from './wedding';
import { families as wishtree } from './wishtree';

export const families: Family[] = [
  ...adult,
  ...birth,
  ...gifts,
  ...naming,
  ...news,
  ...nursery,
  ...portraits,
  ...relatives,
  ...suitors,
  ...toys,
  ...ways,
  ...wedding,
  ...wishtree,
];
