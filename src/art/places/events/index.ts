import type { Family } from '../../picture';
import { families as barge } from './barge';
import { families as hill } from './hill';
import { families as muster } from './muster';
import { families as orchard } from './orchard';
import { families as pavilion } from './pavilion';
import { families as peak } from './peak';
import { families as sea } from './sea';
import { families as stage } from './stage';
import { families as vault } from './vault';

export const families: Family[] = [
  ...barge,
  ...muster,
  ...orchard,
  ...hill,
  ...peak,
  ...sea,
  ...pavilion,
  ...stage,
  ...vault,
];
