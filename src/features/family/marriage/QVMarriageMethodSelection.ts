/*
 * Asks which way a child should look for a partner and opens the matching screen. It changes no
 * data itself and only hands the child's id on, so checks on the child's status are left to the
 * screens and to MarriageProxy.
 */
import { ports } from '../../../core/ports';
import { popup } from '../../../ui/frames';
import { view } from '../../../ui/view';
import { group, label, skin } from '../../../widgets/build';
import { pictureButton } from '../../../widgets/button';
import { fillParent } from '../../../widgets/part';

declare module '../../../core/ports' {
  interface ScreenParams {
    UI_MarriageMethodSelection: { child_id: number };
  }
}

/**
 * Spread into both name plates, which add the same offset of 174 as the picture they label. At a
 * width of 300 each plate ends 24 from the middle, so 48 stay free between them.
 */
const plate = { width: 300, height: 72, centerY: -360 };
/**
 * A width of 268 on a plate of 300 leaves 16 free on either side of the text.
 */
const words = { width: 268, centerX: 0, centerY: 0 };

const layout = popup('QVMarriageMethodSelection', {
  btn_world: pictureButton('scene/ways/tower', { centerX: -174, centerY: 0 }),
  btn_propose: pictureButton('scene/ways/boat', { centerX: 174, centerY: 0 }),
  node_world: group(
    { img_world: skin('namePlate', fillParent), lab_world: label('button', 'marriage_40', words) },
    { ...plate, centerX: -174 },
  ),
  node_propose: group(
    { img_propose: skin('namePlate', fillParent), lab_propose: label('button', 'marriage_41', words) },
    { ...plate, centerX: 174 },
  ),
  btn_close: pictureButton('skin/close', { right: 18, centerY: 482 }),
});

/** Two ways to marry a child: to browse the candidates, or to propose. */
export class QVMarriageMethodSelection extends view('UI_MarriageMethodSelection', layout) {
  protected override taps = this.onTaps({
    btn_world: () => ports.open('UI_MarriageProposalFromWorld', { child_id: this.params.child_id }),
    btn_propose: () => ports.open('UI_MarriageProposalFromSelf', { child_id: this.params.child_id }),
  });
}
