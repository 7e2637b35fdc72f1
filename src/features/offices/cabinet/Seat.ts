/*
 * Draws one seat with its furniture, the figure and name of its player if taken, and an arrow if
 * it's free and offered; the pictures depend on the position, not on who sits there.
 */
import type { NeigePlayerData } from '../../../net/protocol/messages';
import { group, label, picture } from '../../../widgets/build';
import { piece } from '../../../widgets/piece';

/**
 * Resting place of the arrow. `liftArrow` adds to this and not to the current place, so repeated
 * lifts don't pile up.
 */
const arrowBottom = 122;

const layout = group(
  {
    img_mat: picture('', { centerX: 0, bottom: 38 }),
    img_figure: picture('', { centerX: 0, bottom: 30 }),
    img_table: picture('', { centerX: 0, bottom: 8 }),
    lab_name: label('overPicture', '', { centerX: 0, bottom: 2, width: 164 }),
    img_arrow: picture('scene/assembly/here', { centerX: 0, bottom: arrowBottom, hidden: true }),
  },
  { width: 168, height: 200 },
);

const figures = 8;
const kinds = 4;
export const columns = 4;

export class Seat extends piece(layout) {
  show(position: number, player: NeigePlayerData | undefined, isOffered: boolean): void {
    const { ui } = this;
    // Neighbors in a column get different furniture.
    const kind = ((position + Math.floor(position / columns)) % kinds) + 1;
    // Position 0 gets kind 1, and position 4 right below it gets (4 + 1) % 4 + 1 = 2.
    ui.img_mat.path = `scene/assembly/mat${kind}`;
    ui.img_table.path = `scene/assembly/table${kind}`;
    ui.img_figure.path = player ? `scene/assembly/seated${(position % figures) + 1}` : '';
    ui.lab_name.text = player?.name ?? '';
    ui.img_arrow.active = isOffered && !player;
  }

  liftArrow(height: number): void {
    this.ui.img_arrow.pin({ centerX: 0, bottom: arrowBottom + height });
  }
}
