import type { Family } from '../../picture';
import { families as chests } from './chests';
import { families as demonQueen } from './demonQueen';
import { families as dinner } from './dinner';
import { families as river } from './river';

export const families: Family[] = [...chests, ...dinner, ...demonQueen, ...river];
