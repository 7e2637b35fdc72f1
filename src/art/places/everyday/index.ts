import type { Family } from '../../picture';
import { families as bounty } from './bounty';
import { families as callers } from './callers';
import { families as classroom } from './classroom';
import { families as coffer } from './coffer';
import { families as daybreak } from './daybreak';
import { families as decree } from './decree';
import { families as gala } from './gala';
import { families as gate } from './gate';
import { families as honour } from './honour';
import { families as lane } from './lane';
import { families as lid } from './lid';
import { families as market } from './market';
import { families as portrait } from './portrait';
import { families as post } from './post';
import { families as quiet } from './quiet';
import { families as study } from './study';
import { families as teahouse } from './teahouse';
import { families as tower } from './tower';
import { families as trophies } from './trophies';

export const families: Family[] = [
  ...bounty,
  ...callers,
  ...classroom,
  ...coffer,
  ...daybreak,
  ...decree,
  ...gala,
  ...gate,
  ...honour,
  ...lane,
  ...lid,
  ...market,
  ...portrait,
  ...post,
  ...quiet,
  ...study,
  ...teahouse,
  ...tower,
  ...trophies,
];
