import { int, raw, table, text } from '../../core/table';

export const dramaLines = table('cfg_drama_content', {
  id: int,
  group: int,
  name: text,
  position: int,
  head_id: raw,
  talk_content: text,
  background_id: raw,
  is_background: int,
  jump_btn: int,
  continue_btn: int,
  music: int,
  is_print: int,
  music_bgm: int,
});
/** Placeholder for a missing name or scene. */
export const none = '0';
export type DramaLine = (typeof dramaLines.all)[number];

/** Dramas before and after the fights of the campaign. */
export const dramaPlays = table('cfg_drama_play', {
  chapter_checkpoint: raw,
  before_story_group: int,
  end_story_group: int,
});

export const synopses = table('cfg_chapter_synopsis', { id: int, synopsis_content: text });

/** Greetings between the player and a new hero. */
export const heroTalks = table('cfg_hero_get_talk', { id: int, role: text, hero: text });

export const shouts = table('cfg_home_npc_shout', { id: int, type: int, description: text });

export const heroes = table('cfg_hero', { hero_id: int, name: text, icon: raw });
