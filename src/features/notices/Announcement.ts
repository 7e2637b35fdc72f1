import { GameData } from '../../core/services';
import { stage } from '../../engine/stage';
import { floating } from '../../ui/frames';
import { screens } from '../../ui/screens';
import { view } from '../../ui/view';
import { group, picture, skin } from '../../widgets/build';
import { fillParent } from '../../widgets/part';
import { runningText } from '../../widgets/runningText';

const layout = floating('QVUIAnnouncement', {
  container: group({
    img_ground: skin('namePlate', fillParent),
    img_horn: picture('icon/megaphone', { size: [28, 28], left: 16, centerY: 0, tint: 0xf6dc94 }),
    txt_content: runningText('toast', { left: 56, right: 20, top: 0, bottom: 0 }),
  }),
});

/** In seconds. Long texts run a little slower than short ones. */
const durationOf = (textWidth: number): number => (10 * (238 + textWidth)) / 463;

/** Shows broadcasts one after the other, as running text. */
export class Announcement extends view('UI_Announcement', layout) {
  protected override changesWith = ['OnViewOpened', 'OnViewClosed'] as const;

  override start(): void {
    void this.showAll();
  }

  /** On the main scene, it covers the latest chat message; elsewhere, the whole title of the screen. */
  override refresh(): void {
    const { container } = this.ui;
    const isAtHome = screens.isFree(['First', 'Second', 'Dialog', 'Drama', 'Alert']);
    container.setSize(isAtHome ? stage.width - 28 : 510, isAtHome ? 48 : 84);
    container.pin({ centerX: 0, ...(isAtHome ? { bottom: 138 - stage.margin } : { top: 9 }) });
  }

  private async showAll(): Promise<void> {
    const { txt_content: words } = this.ui;
    const { announcements } = GameData.NoticeProxy;
    for (let horn = announcements[0]; horn; horn = announcements[0]) {
      words.caption.text = GameData.NoticeProxy.hornText(horn);
      if (!(await words.run(durationOf(words.caption.width)))) return;
      announcements.shift();
    }
    this.close();
  }
}
