import type { NeigePlayerData } from '../../../net/protocol/messages';
import { group, label, picture } from '../../../widgets/build';
import { piece } from '../../../widgets/piece';

const arrowBottom = 60;

const layout = group(
  {
    img_mat: picture('scene/assembly/mat', { centerX: 0, bottom: 8 }),
    img_figure: picture('', { centerX: 0, bottom: 28 }),
    lab_name: label('overPicture', '', { centerX: 0, bottom: 2, width: 164 }),
    img_arrow: picture('scene/assembly/here', { centerX: 0, bottom: arrowBottom, hidden: true }),
  },
  { width: 168, height: 200 },
);

const figures = 8;

/** A place at the sovereign's council, free or taken. */
export class Seat extends piece(layout) {
  show(position: number, player: NeigePlayerData | undefined, isOffered: boolean): void {
    const { ui } = this;
    ui.img_figure.path = player ? `scene/assembly/seated${(position % figures) + 1}` : '';
    ui.lab_name.text = player?.name ?? '';
    ui.img_arrow.active = isOffered && !player;
  }

  liftArrow(height: number): void {
    this.ui.img_arrow.pin({ centerX: 0, bottom: arrowBottom + height });
  }
}
