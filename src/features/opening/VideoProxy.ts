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
  /** Whoever runs the game has an opening film. */
  get hasFilm(): boolean {
    return cinema.has(openingFilm);
  }

  /** What is said in the opening film, and when, in milliseconds. */
  get openingStorys() {
    return lines.all;
  }
}
