/*
 * Shows what a quick battle would bring and cost, and starts it on confirmation. The caller hands
 * over a finished plan, which is displayed and then passed on unchanged to ChapterProxy, so the
 * numbers the player agrees to are the ones used. Nothing is computed here except whether to warn
 * about the soldiers.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { itemIcon } from '../../game/paths';
import { buttons, floating } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, row, skin, space } from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { fillParent } from '../../widgets/part';
import { tones } from '../../widgets/roles';
import type { QuickBattlePlan } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ChapterQuick: { value: QuickBattlePlan };
  }
}

const layout = {
  ...floating('QVUIChapterQuick', {
    node_paper: column(
      {
        img_panel: skin('panel', fillParent),
        node_question: group(
          { lab_question: label('name', 'chapter_28', { centerX: 0, centerY: 0, width: 540, lines: 2 }) },
          { width: 540, height: 76 },
        ),
        node_cost: column(
          {
            img_inset: skin('inset', fillParent),
            node_times: row(
              {
                img_swords: picture('icon/fight', { size: [52, 52], tint: 0xb8301f }),
                lab_times: label('number', '', { width: 400, align: 'start' }),
              },
              { gap: 20 },
            ),
            img_line: skin('line', { width: 500, height: 2 }),
            node_soldier: row(
              {
                img_soldier: picture(itemIcon('3'), { size: [60, 60] }),
                lab_soldier: label('number', '', { width: 400, align: 'start' }),
              },
              { gap: 16 },
            ),
          },
          { width: 560, gap: 14, padding: [24, 22] },
        ),
        lab_last: label('body', 'chapter_37', { width: 540, lines: 2, color: tones.bad }),
        node_room: space(2),
        node_buttons: buttons({
          btn_cancel: button('alert_2', { kind: 'quiet', width: 230 }),
          btn_ok: button('alert_3', { width: 306 }),
        }),
      },
      { width: 660, gap: 24, padding: [32, 48], centerX: 0, centerY: -190 },
    ),
    img_march: picture('scene/march/out', { centerX: 0, centerY: 264 }),
    btn_close: pictureButton('skin/close', { right: 14, centerY: 40 }),
  }),
  isDialog: true,
};

/** Asks whether to fight the rest of the chapter at once. */
export class QVChapterQuick extends view('UI_ChapterQuick', layout) {
  /**
   * Cancelling just closes the dialog; nothing has been started or reserved by then.
   */
  protected override taps = this.onTaps({
    btn_cancel: () => this.close(),
    btn_ok: () => this.confirm(),
  });

  override refresh(): void {
    const { times, costSoldier } = this.params.value;
    this.ui.lab_times.say('chapter_29', [times]);
    this.ui.lab_soldier.say('chapter_30', [costSoldier]);
    // The warning appears as soon as the cost takes the last soldier. With 500 soldiers, a cost of
    // 500 shows it and a cost of 499 hides it.
    this.ui.lab_last.active = costSoldier >= GameData.UserProxy.userInfo.soldier;
  }

  /**
   * Closes the dialog in both cases. The battle isn't awaited, so the dialog is gone before its
   * result arrives.
   */
  private confirm(): void {
    const { value } = this.params;
    // A plan with 0 times means that no fight is possible, so the player gets the tip about
    // soldiers and no battle is requested.
    if (value.times > 0) void GameData.ChapterProxy.fightQuickly(value);
    else ports.open('UI_BOTTOMTIP', { type: 'soldier' });
    this.close();
  }
}
