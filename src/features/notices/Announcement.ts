import { GameData } from '../../core/services';
import { floating } from '../../ui/frames';
import { view } from '../../ui/view';
import { group, skin } from '../../widgets/build';
import { whole } from '../../widgets/part';
import { runningText } from '../../widgets/runningText';

const layout = floating('QVUIAnnouncement', {
  container: group(
    {
      img_ground: skin('toast', whole),
      txt_content: runningText('toast', { left: 24, right: 24, top: 0, bottom: 0 }),
    },
    { width: 560, height: 56, top: 190, centerX: 0 },
  ),
});

/** The heralds' words run past, one after the other. */
export class Announcement extends view('UI_Announcement', layout) {
  override start(): void {
    void this.call();
  }

  private async call(): Promise<void> {
    const { txt_content: words } = this.ui;
    const { announcements } = GameData.NoticeProxy;
    for (let horn = announcements[0]; horn; horn = announcements[0]) {
      words.caption.text = GameData.NoticeProxy.hornText(horn);
      if (!(await words.run())) return;
      announcements.shift();
    }
    this.close();
  }
}
