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

/** The story that greets a new player. */
export const openingDrama = 99999;

/** The stories that are played above the game, and where they belong. */
export class DramaProxy extends Service {
  /** The picture of the chapter that is being played; the campaign tells it. */
  chapterMap = (): string => '';
  /** The greetings that new heroes have used. */
  private readonly heard = new Set<number>();

  protected override on = on({
    // What a new player meets first is painted while he still looks for a face.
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

  /** The dramas around the first fight of a checkpoint, or around the chapter's boss when there is no node. */
  getChapterDramaTpl(chapter: number, level: number, node?: number) {
    return dramaPlays.get([chapter, level, ...(node === undefined ? [] : [node])].join('_'));
  }

  getSynopsisTpl(chapterID: number) {
    return synopses.get(chapterID);
  }

  /** A greeting between a new hero and the player. None comes again before all were heard. */
  getHeroDramaTack() {
    if (this.heard.size === heroTalks.all.length) this.heard.clear();
    const talk = pickRandom(heroTalks.all.filter(({ id }) => !this.heard.has(id)));
    if (talk) this.heard.add(talk.id);
    return talk;
  }
}
