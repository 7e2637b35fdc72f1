import { anyOf } from '../../core/chance';
import { Service } from '../../core/services';
import { type DramaLine, dramaLines, dramaPlays, heroTalks, synopses } from './tables';

declare module '../../core/services' {
  interface Services {
    DramaProxy: DramaProxy;
  }
}

/** The stories that are played above the game, and where they belong. */
export class DramaProxy extends Service {
  /** The picture of the chapter that is being played; the campaign tells it. */
  chapterMap = (): string => '';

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

  /** A greeting between a new hero and the player. */
  getHeroDramaTack() {
    return anyOf(heroTalks.all);
  }
}
