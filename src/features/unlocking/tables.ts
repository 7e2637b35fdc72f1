import { flag, int, raw, table, text } from '../../core/table';
import type { UIID } from '../../ui/registry';

/** Features that unlock during the game, with their conditions. */
export const features = table('cfg_function_module', {
  id: int,
  name: text,
  description: text,
  foreshow_description: text,
  openshow_description: text,
  openshow_title: text,
  /** The condition as text. */
  condition: text,
  back_icon: raw,
  /** Whether it is announced. */
  is_show: flag,
  position: int,
  prisoner_num: int,
  open_lv: int,
  baby: int,
  adult: int,
  married: int,
  hero: int,
  beauty: int,
  chapter_checkpoint: int,
  days: int,
});
export type Feature = (typeof features.all)[number];

export const powerUps = table('cfg_power_up_help', {
  id: int,
  description: text,
  show_ui: (cell) => raw(cell, {}) as UIID,
  /** The feature that it requires; 0 means none. */
  show_condition: int,
  position: int,
});
export type PowerUp = (typeof powerUps.all)[number];

/** Texts for places that the player enters for the first time. */
export const firstShows = table('cfg_first_openshow', {
  id: int,
  openshow_title: text,
  description: text,
  openshow_icon: raw,
});
