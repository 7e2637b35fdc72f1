import type { Family } from '../../picture';
import { families as farewell } from './farewell';
import { families as garden } from './garden';
import { families as street } from './street';
import { families as tables } from './tables';

export const families: Family[] = [...farewell, ...garden, ...street, ...tables];
