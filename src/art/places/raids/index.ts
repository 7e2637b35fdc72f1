import type { Family } from '../../picture';
import { families as dinner } from './dinner';
import { families as opera } from './opera';
import { families as river } from './river';

export const families: Family[] = [...dinner, ...opera, ...river];
