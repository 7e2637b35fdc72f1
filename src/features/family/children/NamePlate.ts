/*
 * Shows either a child's name with an edit icon or a button for naming it. `show` decides which of
 * the two is visible and stores the id that both taps pass on to the screens they open.
 */
import { ports } from '../../../core/ports';
import { group, label, picture, row, skin } from '../../../widgets/build';
import { button } from '../../../widgets/button';
import { fillParent } from '../../../widgets/part';
import { piece } from '../../../widgets/piece';
import { tapArea } from '../../../widgets/tapArea';
import type { ChildInfo } from './ChildInfo';

const layout = group(
  {
    node_name: row(
      {
        img_namePlate: skin('namePlate', { left: 0, right: 0, top: 3, bottom: 0 }),
        lab_name: label('plate', '', { maxWidth: 300 }),
        img_edit: picture('icon/edit'),
        btn_rename: tapArea(fillParent),
      },
      { centerX: 0, centerY: 0, padding: [20, 0] },
    ),
    btn_setname: button('child_44', { kind: 'secondary', small: true, centerX: 0, centerY: 0 }),
  },
  { width: 420, height: 60 },
);

/** The name of a child and a button to change it, or a button to name the child. */
export class NamePlate extends piece(layout) {
  /**
   * Read at the moment of a tap, so the handlers are made once and still follow the child of the
   * latest `show`.
   */
  private childId = 0;

  protected override taps = this.onTaps({
    btn_rename: () => ports.open('UI_ChildRename', { child_id: this.childId }),
    btn_setname: () => ports.open('UI_ChildSetName', { child_id: this.childId }),
  });

  show({ child_id, name }: ChildInfo): void {
    const { ui } = this;
    this.childId = child_id;
    ui.lab_name.runs = [{ text: name, underline: true, color: '#FFCD23' }];
    // The two conditions are exact opposites: the plate and the naming button are never visible
    // together, though both are centred on the same spot.
    ui.node_name.active = name !== '';
    ui.btn_setname.active = name === '';
  }
}
