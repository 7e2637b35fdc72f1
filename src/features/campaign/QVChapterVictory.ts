/*
 * Shows what a won section has brought and animates the merit bar from the value before the fight
 * to the present one. Everything is read from the proxies when the dialog loads; it takes no
 * parameters. The end of the section is announced only when the dialog is destroyed. QVCheckPoint
 * opens it and carries on through a `backHandler`.
 */
import { hub, on } from '../../core/hub';
import { GameData } from '../../core/services';
import { time } from '../../engine/time';
import { resourcesIcon } from '../../game/paths';
import { itemGrid } from '../../parts/itemGrid';
import { playerFigure } from '../../parts/PlayerFigure';
import { floating } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, column, group, label, picture, skin, space } from '../../widgets/build';
import { pictureButton } from '../../widgets/button';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { progress } from '../../widgets/progress';
import { placeOf } from './ChapterProxy';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ChapterVictory: object;
  }
}

/**
 * The merit icon sits outside the bar: at left -62 and 56 wide, it ends 6 before the bar begins.
 */
const layout = {
  ...floating('QVUIChapterVichory', {
    img_light: halo({ size: 1000, centerX: 0, centerY: 220 }),
    img_wreath: picture('scene/triumph/wreath', { centerX: 0, centerY: 230 }),
    node_hero: clip(
      { MemberSmallBody: playerFigure('small', { width: 316, centerX: 0, top: 30 }) },
      { width: 340, height: 400, centerX: 0, centerY: 246 },
    ),
    node_paper: column(
      {
        img_panel: skin('panelNoClose', fillParent),
        node_room: space(16),
        lab_reward: label('heading', 'chapter_25'),
        grid_reward: itemGrid({ columns: 3, cell: 128, names: 180 }),
        img_line: skin('line', { width: 540, height: 2 }),
        lab_lv: label('item'),
        node_exp: group(
          {
            progress_exp: progress({ ...fillParent, height: 28 }),
            img_merit: picture(resourcesIcon('exp') ?? '', { size: [56, 56], left: -62, centerY: 0 }),
            lab_exp: label('overPicture', '', { centerX: 0, centerY: 0 }),
          },
          { width: 480, height: 28 },
        ),
      },
      { width: 640, gap: 18, padding: [32, 56], centerX: 0, centerY: -190 },
    ),
    node_word: group(
      {
        img_ribbon: picture('scene/triumph/ribbon', { centerX: 0, centerY: 0 }),
        lab_victory: label('title', 'tiptishi_3', { centerX: 0, centerY: 20, scale: 1.7 }),
      },
      { width: 640, height: 150, centerX: 0, centerY: 28 },
    ),
    btn_close: pictureButton('skin/close', { right: 16, centerY: 4 }),
  }),
  isDialog: true,
};

/** Rewards of a section, and the progress to the next rank. */
export class QVChapterVictory extends view('UI_ChapterVictory', layout) {
  protected override on = on({ EnterGameForHasRole: () => this.close('abnormal') });

  protected override onLoad(): void {
    super.onLoad();
    const { ChapterProxy, LevelProxy, UserProxy } = GameData;
    const { ui } = this;
    const { exp } = UserProxy.userInfo;
    const { name, exp: needed } = LevelProxy.getCurLvConfig();
    const isAtTop = LevelProxy.isMaxLv();
    ui.MemberSmallBody.show();
    const rewards = ChapterProxy.getReward();
    ui.grid_reward.show(rewards);
    ui.grid_reward.arrive();
    ui.lab_lv.text = name;
    // Rewards without an 'exp' entry count as 0, so the bar then stays where it is.
    const merit = rewards.find(({ id }) => id === 'exp')?.amount ?? 0;
    // The rewards of the lesson's battle are credited when this screen closes.
    const now = ChapterProxy.lesson.hasBattle() ? exp + merit : exp;
    // Starts at the value before the reward. With 120 exp and 30 merit, an ordinary fight has
    // already been credited, so the bar runs from 90 to 120. In the lesson the 30 are still to
    // come, so it runs from 120 to 150.
    ui.progress_exp.show(now - merit, needed);
    // At the top rank the maximum equals the value, which fills the bar. The scope drops the timer
    // if the dialog closes within the half second.
    time.after(0.5, () => ui.progress_exp.show(now, isAtTop ? now : needed, 0.8), this.scope);
    if (isAtTop) ui.lab_exp.text = 'Max';
    else ui.lab_exp.say('chapter_26', [now, needed]);
    // Taps beside the button reach the background, which closes the screen.
    this.wrapper.blocksTouches = false;
  }

  protected override onDestroy(): void {
    // Listeners learn of the end only now, so they don't interfere while the rewards are on
    // display.
    hub.send('CheckpointEnd', ...placeOf(GameData.ChapterProxy.record));
    super.onDestroy();
  }
}
