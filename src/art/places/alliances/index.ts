import type { Family } from '../../picture';
import { families as caves } from './caves';
import { families as chiefRoom } from './chiefRoom';
import { families as crossroads } from './crossroads';
import { families as exchange } from './exchange';
import { families as hall } from './hall';
import { families as lair } from './lair';
import { families as lens } from './lens';
import { families as portrait } from './portrait';
import { families as scaffold } from './scaffold';
import { families as seats } from './seats';

export const families: Family[] = [
  ...caves,
  ...chiefRoom,
  ...crossroads,
  ...exchange,
  ...hall,
  ...lair,
  ...lens,
  ...portrait,
  ...scaffold,
  ...seats,
];
