import type { Family } from '../../picture';
import { families as blow } from './blow';
import { families as briefing } from './briefing';
import { families as campfire } from './campfire';
import { families as clash } from './clash';
import { families as conquest } from './conquest';
import { families as journey } from './journey';
import { families as lair } from './lair';
import { families as lookout } from './lookout';
import { families as march } from './march';
import { families as triumph } from './triumph';

export const families: Family[] = [
  ...blow,
  ...briefing,
  ...campfire,
  ...clash,
  ...conquest,
  ...journey,
  ...lair,
  ...lookout,
  ...march,
  ...triumph,
];
