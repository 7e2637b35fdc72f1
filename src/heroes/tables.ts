import { int, ints, pairs, raw, table, text } from '../core/table';

/** Zeros in a list of ids stand for nothing. */
const ids = (cell: string | number | null | undefined) => ints(cell, {}).filter((id) => id > 0);

export const heroTemplates = table('cfg_hero', {
  hero_id: int,
  name: text,
  icon: raw,
  description: text,
  speciality: text,
  speciality_icon1: ids,
  book_id: ids,
  fetter_id: ids,
  music_id: int,
});

export const bookTemplates = table('cfg_hero_book', { book_id: int, book_name: text, type: int, star: int });

export const peerages = table('cfg_hero_peerage', {
  peerage_id: int,
  peerage_name: text,
  book_lv_max: int,
  hero_lv_max: int,
  book_exp: int,
  cost: pairs('id', 'number'),
});
