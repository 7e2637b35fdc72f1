/*
 * Shows a beauty's grade with the bonus it brings, and two bars that compare her intimacy and
 * charm with what the next grade needs. The type in the parameters, 'up' or 'down', decides the
 * words on the button and whether a free tap is allowed. start fills the portrait and the button,
 * refresh the parts that follow the grade and her values. confirm hands the same id and type on to
 * the screen where the grade is chosen, or offers the way to her room if no higher grade can be
 * had.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { clipMotion } from '../../engine/clips';
import { type Motion, parallel } from '../../engine/motion';
import { beautyBg, beautyHead } from '../../game/paths';
import { screens } from '../../ui/screens';
import { view } from '../../ui/view';
import { clip, column, group, label, picture, row, skin } from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { appear } from '../../widgets/clips';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { type Progress, progress } from '../../widgets/progress';
import { tones } from '../../widgets/roles';
import type { TextLabel } from '../../widgets/textLabel';
import type { BeautyInfo } from './BeautyInfo';
import { gradePicture, inPercent } from './GradeItem';
import { grades } from './tables';

const sign = (name: string) => picture(`image/vamdo/common/common_box.plist/${name}`, { size: [52, 52] });
const bar = () => progress({ width: 290, height: 28 });
const value = () => label('number', '', { width: 204, align: 'end' });

/** The panel starts at the lower edge of the portrait. */
const paper = { left: 0, right: 0, top: 420 };

/**
 * Built from a plain group marked as a dialog, so close button and panel are placed here. The
 * radius of 150 is half the portrait's 300 and makes the clip a circle. Its lower edge at 128 +
 * 300 = 428 reaches 8 below the panel's top at 420, and the name plate, from 394 to 470, covers
 * that join.
 */
const layout = {
  node: 'QVUIBeautyGrade',
  isDialog: true,
  ...group(
    {
      img_light: halo({ size: 1040, centerX: 0, top: -280, opacity: 110 }),
      img_plumes: picture('', { centerX: 0, top: 0 }),
      img_panel: skin('panel', { ...paper, bottom: 0 }),
      node_portrait: clip(
        {
          img_bg: picture('', { size: [1100, 337], left: -38, top: -12 }),
          img_head: picture('', { size: [296, 370], centerX: 0, top: 12 }),
        },
        { centerX: 0, top: 128, width: 300, height: 300, shape: { radius: 150 } },
      ),
      img_ring: picture('scene/plumes/ring', { centerX: 0, top: 98 }),
      node_name: row(
        { img_name: skin('plate', fillParent), lab_name: label('title', '', { maxWidth: 400 }) },
        { centerX: 0, top: 394, height: 76, padding: [75, 0] },
      ),
      btn_close: pictureButton('skin/close', { right: -14, top: 392 }),
      node_words: column(
        {
          img_grade: picture('', { size: [250, 60] }),
          lab_training: label('name', '', { maxWidth: 560 }),
          img_line: skin('line', { width: 560, height: 2 }),
          node_intimacy: row(
            { img_heart: sign('qmd_hy'), bar_intimacy: bar(), lab_intimacy: value() },
            { gap: 16 },
          ),
          node_charm: row({ img_flower: sign('mlz_hy'), bar_charm: bar(), lab_charm: value() }, { gap: 16 }),
          btn_set: button('', { width: 360 }),
        },
        { centerX: 0, top: 492, gap: 20 },
      ),
    },
    { width: 672, height: 916, centerX: 0, centerY: 0 },
  ),
};

/** A beauty's grade, and her progress to the next one. */
export class QVBeautyGrade extends view('UI_BeautyGrade', layout) {
  protected override changesWith = ['BeautyChange'] as const;
  protected override taps = this.onTaps({ btn_set: () => void this.confirm() });

  private get beauty(): BeautyInfo {
    return GameData.BeautyProxy.getBeauty(this.params.id)!;
  }

  /**
   * The type doesn't change while the dialog is open, so the button's words can be set once here.
   */
  override start(): void {
    const { icon, background, name } = this.beauty.template;
    const { ui } = this;
    ui.img_bg.path = beautyBg(background);
    ui.img_head.path = beautyHead(icon);
    ui.lab_name.text = name;
    ui.btn_set.say(this.params.type === 'up' ? 'beauty_66' : 'beauty_67');
  }

  /**
   * Lets the plumes appear together with the dialog's own opening. The base motion is taken to
   * exist; if there were none, parallel would be handed undefined.
   */
  protected override opening(): Motion {
    return parallel(super.opening()!, clipMotion(this.ui.img_plumes, appear));
  }

  override refresh(): void {
    const { ui } = this;
    const { grade, intimacy, charm } = this.beauty;
    // Undefined when the table has no entry one above the current grade. showProgress relies on
    // that to recognize the highest grade.
    const next = grades.get(grade + 1);
    ui.img_plumes.path = `scene/plumes/${grade}`;
    ui.img_grade.path = gradePicture(grade);
    ui.lab_training.say('beauty_60', [inPercent(grades.get(grade)?.add_son_attribute ?? 0)]);
    // Going down needs no further condition. Going up needs a grade that highestFor finds for her,
    // and confirm asks for the same again when the button is tapped.
    ui.btn_set.isReady =
      this.params.type === 'down' || GameData.GradeProxy.highestFor(this.beauty) !== undefined;
    showProgress(ui.bar_intimacy, ui.lab_intimacy, intimacy, next?.beauty_intimacy);
    showProgress(ui.bar_charm, ui.lab_charm, charm, next?.beauty_charm);
  }

  /**
   * The dialog closes itself after the promise of screens.open has settled. If no higher grade is
   * found, an alert asks first, and her room opens only on a positive answer; on a refusal nothing
   * happens and this dialog stays.
   */
  private async confirm(): Promise<void> {
    const { id, type } = this.params;
    if (type === 'down' || GameData.GradeProxy.highestFor(this.beauty)) {
      await screens.open('UI_BeautySetGrade', { id, type });
      this.close();
    } else if (await ports.alert('beauty_61', { cancel: true })) ports.open('UI_Beauty', { id });
  }
}

/** `needed` is undefined at the highest grade. */
function showProgress(bar: Progress, words: TextLabel, value: number, needed: number | undefined): void {
  // With 120 of 200 the bar gets 120 and 200, the label reads "120/200" and the colour is the bad
  // tone. At 200 of 200 it turns to the good one. Without a next grade the bar gets 120 and 120,
  // so it is full, and the label reads just "120".
  bar.show(value, needed ?? value);
  words.text = needed === undefined ? String(value) : `${value}/${needed}`;
  // With nothing needed the value is compared with 0, so it has the good tone from 0 up.
  words.color = value >= (needed ?? 0) ? tones.good : tones.bad;
}
