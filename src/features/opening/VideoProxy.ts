import { Service } from '../../core/services';
import { int, table, text } from '../../core/table';

declare module '../../core/services' {
  interface Services {
    VideoProxy: VideoProxy;
  }
}

const lines = table('cfg_opening_story', { id: int, talk_content: text, time: int, duration: int });

export class VideoProxy extends Service {
  /** What is said in the opening film, and when, in milliseconds. */
  get openingStorys() {
    return lines.all;
  }
}
