/*
 * Celebrates a won chapter on loading and picks the follow-up on being destroyed. Loading fills in
 * the rewards and the fame and lets any tap close the dialog. Destruction then announces the end
 * of the checkpoint and starts one of three sequels: an arrest, a new beauty or the next chapter's
 * story. The screen of the boss stays open meanwhile and is closed from here by timers.
 */
import { hub } from '../../core/hub';
import { phraseRuns } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { time } from '../../engine/time';
import { itemGrid } from '../../parts/itemGrid';
import { floating } from '../../ui/frames';
import { screens } from '../../ui/screens';
import { view } from '../../ui/view';
import { column, group, label, picture, skin, space } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { tones } from '../../widgets/roles';
import { placeOf } from './ChapterProxy';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ChapterPass: object;
  }
}

const layout = {
  ...floating('QVUIChapterPass', {
    img_light: halo({ size: 1300, centerX: 0, centerY: 200 }),
    node_paper: column(
      {
        img_panel: skin('panelNoClose', fillParent),
        node_room: space(44),
        lab_fame: label('number', '', { width: 540 }),
        lab_use: label('note', 'chapter_40', { width: 540 }),
        lab_reward: label('name', 'tiptishi_4'),
        grid_reward: itemGrid({ columns: 4, cell: 116 }),
      },
      { width: 640, gap: 12, padding: [32, 40], centerX: 0, centerY: -368 },
    ),
    img_gate: picture('scene/conquest', { centerX: 0, centerY: 196 }),
    node_title: group(
      {
        img_plate: skin('plate', fillParent),
        lab_victory: label('title', 'tiptishi_3', { centerX: 0, centerY: 0, width: 540 }),
      },
      { width: 680, height: 84, centerX: 0, centerY: -218 },
    ),
  }),
  isDialog: true,
};

/** Value of `way` in `GetNewBeauty`. */
const fromChapter = 4;

/** Celebrates the defeat of a boss. A prisoner or a beauty follows, or else the next chapter's story. */
export class QVChapterPass extends view('UI_ChapterPass', layout) {
  protected override onLoad(): void {
    super.onLoad();
    const { ChapterProxy } = GameData;
    const { ui } = this;
    ui.grid_reward.show(ChapterProxy.getReward());
    ui.grid_reward.arrive();
    const gain = { add: ChapterProxy.getCurChapter().fame, daliy: ChapterProxy.getAddDailyFame() };
    // Recolours just the runs that have a colour in the phrase, here the highlighted parts; plain
    // runs pass through unchanged.
    ui.lab_fame.runs = phraseRuns('chapter_3', gain).map((run) =>
      run.color ? { ...run, color: tones.good } : run,
    );
    this.closeOnAnyTap();
  }

  protected override onDestroy(): void {
    super.onDestroy();
    // Not closed by the player, but because the game was left: nothing follows.
    if (this.isOpened) return;
    hub.send('CheckpointEnd', ...placeOf(GameData.ChapterProxy.record));
    this.showNext();
  }

  /**
   * The order is the priority: a prisoner comes before a beauty, and the story is the fallback. If
   * `arrest` returns false, the beauty still gets a chance.
   */
  private showNext(): void {
    const { ChapterProxy } = GameData;
    // Without a previous chapter both ids become 0, which skips both branches and leads to the
    // story.
    const { prisoner_id = 0, beautyID = 0 } = ChapterProxy.getBeforChapter() ?? {};
    if (prisoner_id && ChapterProxy.spoils.arrest(prisoner_id)) return;
    const boss = screens.get('UI_ChapterBoss');
    if (beautyID && !ChapterProxy.spoils.hasBeauty(beautyID)) {
      hub.send('GetNewBeauty', beautyID, { way: fromChapter });
      // No scope is passed, because this screen is being destroyed and the timer has to outlive
      // it.
      time.after(0.1, () => boss?.close());
      return;
    }
    ports.open('UI_ChapterSynopsis');
    // Closes only this boss, since the next one may be open by then.
    time.after(25, () => boss?.close());
  }
}
