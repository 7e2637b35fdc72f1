import { type Column, int, ints, table, text } from '../../core/table';

const from =
  <T>(column: string, read: Column<T>): Column<T> =>
  (_, row) =>
    read(row[column], row);

export const chapters = table('cfg_chapter', {
  id: int,
  name: text,
  bossName: from('boss_name', text),
  /** Layout of the stops on the screen, one of seven. */
  layout: from('chapter_layout', int),
  backIcon: from('back_icon', int),
  bossIcon: from('boss_icon', int),
  bossHP: from('boss_hp', int),
  /** Prisoner taken after the defeat of the boss; 0 for none. */
  prisoner_id: int,
  beautyID: from('beauty_id', int),
  fame: int,
  dayFame: from('day_fame', int),
});
export type Chapter = (typeof chapters.all)[number];

export const checkpoints = table('cfg_chapter_checkpoint', {
  id: int,
  chapterID: from('chapter_id', int),
  /** Position in the chapter, from 1. */
  index: from('checkpoint_id', int),
  name: from('point_name', text),
  map: from('map_id', int),
  /** Foes and their soldiers' skins, by section. */
  monsters: from('monster', ints),
  monster_figure: ints,
  base: int,
});
export type Checkpoint = (typeof checkpoints.all)[number];

export const monsterNames = table('cfg_chapter_monster_name', { monster: int, description: text });
export const monsterShouts = table('cfg_chapter_monster_shout', { id: int, description: text });
export const sectionRewards = table('cfg_chapter_reward', { id: int, money: int, exp: int });
