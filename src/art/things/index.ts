import type { Family } from '../picture';
import { atlases } from './atlases';
import { families as guide } from './guide';
import { honours } from './honours';
import { icons } from './icons';
import { items } from './items';
import { skins } from './skins';

export const families: Family[] = [skins, icons, items, ...guide, ...honours, ...atlases];
