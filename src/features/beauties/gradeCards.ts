/*
 * Makes the two screens for a raised and a lowered grade from one factory. They share the layout
 * and differ in the strength of the light, the colour of the new bonus and the sound. The previous
 * grade comes from the params, while the new one is read from BeautyProxy, so a screen must be
 * opened after the change has reached the proxy.
 */
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { beautyBody } from '../../game/paths';
import { floating } from '../../ui/frames';
import { type ViewClass, view } from '../../ui/view';
import { column, label, picture, row, skin, space } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { tones } from '../../widgets/roles';
import { gradePicture, inPercent } from './GradeItem';
import { grades } from './tables';

/**
 * A function, because the row needs two separate pictures, one for each grade.
 */
const ribbon = () => picture('', { size: [240, 58] });

const layoutOf = (node: string, isUp: boolean) => ({
  ...floating(node, {
    img_light: halo({ size: 1200, centerX: 0, centerY: 160, opacity: isUp ? 255 : 70 }),
    img_plumes: picture('', { centerX: 0, centerY: 270, scale: 1.1 }),
    img_body: picture('', { size: [600, 964], centerX: 0, centerY: 40 }),
    node_paper: column(
      {
        img_panel: skin('panelNoClose', fillParent),
        node_name: row(
          { img_name: skin('plate', fillParent), lab_name: label('title', '', { maxWidth: 400 }) },
          { centerX: 0, top: -38, height: 76, padding: [75, 0] },
        ),
        node_room: space(8),
        node_grades: row(
          {
            img_before: ribbon(),
            img_becomes: skin('becomes', { width: 30, height: 36 }),
            img_after: ribbon(),
          },
          { gap: 20 },
        ),
        lab_training: label('body', 'beauty_64'),
        node_bonus: row(
          {
            lab_before: label('name'),
            img_becomes2: skin('becomes', { width: 24, height: 28 }),
            lab_after: label('name', '', { color: isUp ? tones.good : tones.bad }),
          },
          { gap: 20 },
        ),
      },
      { width: 640, gap: 14, padding: [32, 44], centerX: 0, centerY: -420 },
    ),
  }),
  isDialog: true,
});

/** Creates a screen that shows a change of grade. A tap anywhere closes it. */
function gradeCard(uiId: 'UI_BeautyGradeUp' | 'UI_BeautyGradeDown'): ViewClass {
  // Only the id decides the direction, so any other id would count as a lowered grade.
  const isUp = uiId === 'UI_BeautyGradeUp';
  // The node name follows from the id: UI_BeautyGradeUp becomes QVUIBeautyGradeUp.
  return class extends view(uiId, layoutOf(uiId.replace('UI_', 'QVUI'), isUp)) {
    override start(): void {
      this.closeOnAnyTap();
      GameData.SoundProxy.playSound(isUp ? audioID.lv_up : audioID.up_fail, this.scope);
      const { ui } = this;
      const { before } = this.params;
      // The beauty must be known to the client, as there is no fallback for a missing one.
      const { grade, template } = GameData.BeautyProxy.getBeauty(this.params.id)!;
      // A grade that isn't in the table counts as a bonus of 0.
      const bonus = (of: number) => inPercent(grades.get(of)?.add_son_attribute ?? 0);
      ui.img_body.path = beautyBody(template.icon);
      // The path ends in the new grade, such as scene/plumes/3, so each grade needs a picture of
      // its own.
      ui.img_plumes.path = `scene/plumes/${grade}`;
      ui.lab_name.text = template.name;
      ui.img_before.path = gradePicture(before);
      ui.img_after.path = gradePicture(grade);
      ui.lab_before.say('beauty_62', [bonus(before)]);
      ui.lab_after.say('beauty_63', [bonus(grade)]);
    }
  };
}

export const QVBeautyGradeUp = gradeCard('UI_BeautyGradeUp');
export const QVBeautyGradeDown = gradeCard('UI_BeautyGradeDown');
