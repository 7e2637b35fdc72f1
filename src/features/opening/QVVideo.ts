/*
 * Plays the opening film and sets a pair of timers for each subtitle, one to show it and one to
 * clear it. Film and timers are tied to the view's scope, so closing the view ends them.
 */
import { GameData } from '../../core/services';
import { time } from '../../engine/time';
import { scene } from '../../ui/frames';
import { view } from '../../ui/view';
import { label } from '../../widgets/build';
import { cinema } from './cinema';
import { openingFilm } from './VideoProxy';

const layout = scene('QVUIVideo', {
  lab_content: label('captionOverPicture', '', { centerX: 0, bottom: 120, width: 640, lines: 0 }),
});

/** The opening film with its subtitles. Closes at once if there is no film. */
export class QVVideo extends view('UI_Video', layout) {
  override start(): void {
    const stop = cinema.play(openingFilm, () => this.close());
    if (!stop) {
      this.close();
      return;
    }
    this.scope.add(stop);
    const { lab_content } = this.ui;
    for (const { time: begin, duration, talk_content } of GameData.VideoProxy.openingStorys) {
      const say = () => {
        lab_content.text = talk_content;
      };
      const end = () => {
        // Clears only its own words. If a line runs from 0 to 5 s and the next starts at 4 s, the
        // later one stays.
        if (lab_content.text === talk_content) lab_content.text = '';
      };
      time.after(begin / 1000, say, this.scope);
      time.after((begin + duration) / 1000, end, this.scope);
    }
  }
}
