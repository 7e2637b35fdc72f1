import { Service } from '../../core/services';
import { int, table, text } from '../../core/table';
import { cinema } from './cinema';

declare module '../../core/services' {
  interface Services {
    VideoProxy: VideoProxy;
  }
}

const lines = table('cfg_opening_story', { id: int, talk_content: text, time: int, duration: int });

export const openingFilm = 'video/newuser';

export class VideoProxy extends Service {
  /** The film is optional: operators add their own. */
  get hasFilm(): boolean {
    return cinema.has(openingFilm);
  }

  /** Subtitles of the opening film, with times in ms. */
  get openingStorys() {
    return lines.all;
  }
}
