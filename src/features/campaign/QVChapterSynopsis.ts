/*
 * Tells the story of the current chapter in front of a map of it. `refresh` fills in the texts and
 * the map, then `onOpened` fades from dark and only afterwards unlocks closing. On the way out it
 * takes the boss's screen with it, so the player doesn't return to a boss who is already beaten.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { play } from '../../engine/clips';
import { fade, run } from '../../engine/motion';
import { chapterMap } from '../../game/paths';
import { scene } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, fillColor, group, label, picture, skin } from '../../widgets/build';
import { pictureButton } from '../../widgets/button';
import { pulse } from '../../widgets/clips';
import { fillParent } from '../../widgets/part';
import { seenSynopses } from './stories';

/**
 * `img_dark` comes last so that it covers everything else during the fade. The title plate is
 * centred on the sheet's upper edge: 436 + 80 / 2 = 476.
 */
const layout = scene('QVUIChapterSynopsis', {
  img_tent: picture('scene/briefing/tent', { centerX: 0, centerY: 0 }),
  img_canopy: picture('scene/briefing/canopy', { centerX: 0, top: 0 }),
  node_map: group(
    {
      img_mount: picture('scene/briefing/mount', fillParent),
      node_window: clip(
        { img_map: picture('', { size: [520, 1127], centerX: 0, centerY: -6 }) },
        { left: 26, right: 26, top: 26, bottom: 26 },
      ),
      img_rod: picture('task/rod', { left: -26, right: -26, top: -18, height: 44 }),
    },
    { centerX: 0, top: 112, bottom: 464, width: 536 },
  ),
  img_council: picture('scene/briefing/council', { centerX: 0, bottom: 440 }),
  img_sheet: skin('sheet', { left: 0, right: 0, bottom: 0, height: 476 }),
  node_title: group(
    {
      img_plate: skin('plate', fillParent),
      txt_title: label('title', '', { centerX: 0, centerY: 0, width: 420 }),
    },
    { centerX: 0, bottom: 436, width: 560, height: 80 },
  ),
  node_story: group(
    { txt_content: label('story', '', { centerX: 0, centerY: 0, width: 648, lines: 0 }) },
    { centerX: 0, bottom: 244, width: 648, height: 188 },
  ),
  btn_drum: pictureButton('scene/briefing/drum', { centerX: 0, bottom: 60 }),
  lab_enter: label('item', 'drama_4', { centerX: 0, bottom: 20 }),
  img_dark: fillColor(0x0c0504, fillParent),
});

/** The story of a new chapter. */
export class QVChapterSynopsis extends view('UI_ChapterSynopsis', layout) {
  /**
   * Guards the drum, whose tap handler exists from the start; other taps get theirs after the
   * fade.
   */
  private canClose = false;

  protected override taps = this.onTaps({
    btn_drum: () => this.canClose && this.close(),
  });

  override refresh(): void {
    const { ui } = this;
    const { id, name, backIcon } = GameData.ChapterProxy.getCurChapter();
    ui.txt_title.text = name;
    // A chapter without a synopsis shows an empty text instead of failing.
    ui.txt_content.text = GameData.DramaProxy.getSynopsisTpl(id)?.synopsis_content ?? '';
    ui.img_map.path = chapterMap(backIcon);
    // Counts as seen once displayed, not once closed.
    seenSynopses.add(id);
  }

  /** Fades in. The screen can't be closed before. */
  protected override async onOpened(): Promise<void> {
    // If the fade doesn't run to its end, nothing below may happen, so the screen isn't unlocked.
    if (!(await run(this.scope, fade(this.ui.img_dark, 1, 0)))) return;
    this.ui.img_dark.active = false;
    this.canClose = true;
    this.closeOnAnyTap(true);
    ports.close('UI_PrisonerArrest');
    play(this.ui.btn_drum, pulse, { isLooped: true });
  }

  protected override onDestroy(): void {
    super.onDestroy();
    // QVChapterPass also has a timer for its boss, which matters when the story stays open for
    // longer.
    ports.close('UI_ChapterBoss');
  }
}
