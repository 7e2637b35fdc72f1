import type { Family } from '../../picture';
import { families as chests } from './chests';
import { families as dinner } from './dinner';
import { families as opera } from './opera';
import { families as river } from './river';

export const families: Family[] = [...chests, ...dinner, ...opera, ...river];
