import { pickUnused } from '../../core/chance';
import { on } from '../../core/hub';
import { Service } from '../../core/services';
import { storage } from '../../core/storage';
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

/** Ids of the greetings that were already shown. */
const usedTalksKey = 'UsedHeroTalks';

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

  /**
   * Returns the greeting between a new hero and the player: the hero's own, or a random one. None of those
   * repeats before all were used.
   */
  getHeroDramaTack(heroID = 0) {
    const [own] = heroID ? heroTalks.with('hero_id', heroID) : [];
    if (own) return own;
    const used = new Set(storage.ofRole.get<number[]>(usedTalksKey, []));
    const id = pickUnused(
      heroTalks.with('hero_id', 0).map((talk) => talk.id),
      used,
    );
    storage.ofRole.set(usedTalksKey, [...used]);
    return heroTalks.get(id ?? 0);
  }
}
