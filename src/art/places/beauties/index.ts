import type { Family } from '../../picture';
import { families as arrival } from './arrival';
import { families as chamber } from './chamber';
import { families as cord } from './cord';
import { families as gallery } from './gallery';
import { families as parlour } from './parlour';
import { families as plumes } from './plumes';
import { families as shrine } from './shrine';
import { families as street } from './street';

export const families: Family[] = [
  ...arrival,
  ...chamber,
  ...cord,
  ...gallery,
  ...parlour,
  ...plumes,
  ...shrine,
  ...street,
];
