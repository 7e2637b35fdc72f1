import { GameData } from '../../core/services';
import { call, run, to } from '../../engine/motion';
import { floating } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, group, label, skin } from '../../widgets/build';
import { whole } from '../../widgets/part';

const width = 560;
/** Seconds for the width of the strip. */
const pace = 10;

const layout = floating('QVUIAnnouncement', {
  container: group(
    {
      img_ground: skin('toast', whole),
      node_window: clip(
        { lab_content: label('toast', '', { align: 'start' }) },
        { left: 24, right: 24, top: 0, bottom: 0 },
      ),
    },
    { width, height: 56, top: 190, centerX: 0 },
  ),
});

/** The heralds' words run past, one after the other. */
export class Announcement extends view('UI_Announcement', layout) {
  override start(): void {
    this.callNext();
  }

  private callNext(): void {
    const { announcements } = GameData.NoticeProxy;
    const [horn] = announcements;
    if (!horn) {
      this.close();
      return;
    }
    const { lab_content: words, node_window: window } = this.ui;
    words.text = GameData.NoticeProxy.hornText(horn);
    words.setPosition(window.width / 2, 0);
    const way = window.width + words.width + 16;
    run(
      this.scope,
      to(words, (pace * way) / window.width, { x: words.x - way }),
      call(() => {
        announcements.shift();
        this.callNext();
      }),
    );
  }
}
