import { pickRandom } from '../../core/chance';
import { on } from '../../core/hub';
import { Service } from '../../core/services';
import { pictures } from '../../engine/pictures';
import { screens } from '../../ui/screens';
import { type DramaLine, dramaLines, dramaPlays, heroTalks, none, synopses } from './tables';

declare module '../../core/services' {
  interface Services {
    DramaProxy: DramaProxy;
  }
}

/** The opening story for new players. */
export const openingDrama = 99999;

/** Looks up stories, and when they are played. */
export class DramaProxy extends Service {
  /** Path of the current chapter's map. Set by the campaign. */
  chapterMap = (): string => '';

  protected override on = on({
    // Preloads the opening story while a new player creates a character.
    S2C_ENTER_GAME: ({ is_created }) => {
      if (is_created) return;
      const scene = this.getDramaGroupTpl(openingDrama)[0]?.background_id ?? none;
      if (scene !== none) void pictures.load(scene);
      for (const id of ['UI_GameDrama', 'UI_GUIDE'] as const) void screens.preload(id);
    },
  });

  getDramaGroupTpl(group: number): readonly DramaLine[] {
    return dramaLines.with('group', group);
  }

  /**
   * Returns the dramas before and after the first fight of a checkpoint, or the chapter's boss fight if
   * `node` is undefined.
   */
  getChapterDramaTpl(chapter: number, level: number, node?: number) {
    return dramaPlays.get([chapter, level, ...(node === undefined ? [] : [node])].join('_'));
  }

  getSynopsisTpl(chapterID: number) {
    return synopses.get(chapterID);
  }

  /** Returns a random greeting between a new hero and the player. */
  getHeroDramaTack() {
    return pickRandom(heroTalks.all);
  }
}
