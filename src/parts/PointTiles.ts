import type { Text } from '../core/phrases';
import type { ItemId } from '../game/items';
import { itemAndResourceIcon } from '../game/paths';
import { label, picture, row, skin } from '../widgets/build';
import { fillParent } from '../widgets/part';
import { piece, use } from '../widgets/piece';

const tile = row(
  {
    img_ground: skin('inset', fillParent),
    img_sign: picture('', { size: [40, 40] }),
    lab_gain: label('item', '', { maxWidth: 206, lines: 2 }),
  },
  { width: 270, height: 76, gap: 8, along: 'center' },
);

class Tile extends piece(tile) {
  show(gain: Text, sign: string): void {
    this.ui.lab_gain.say(...gain);
    this.ui.img_sign.path = sign;
  }
}

const layout = row({ node_score: use(Tile), node_points: use(Tile) }, { gap: 12 });

/** The points that an action has earned for the ranking of a contest, and for its shop. */
export class PointTiles extends piece(layout) {
  /** `currency` is the item id of the points. */
  show(score: Text, points: Text, currency: ItemId): void {
    this.ui.node_score.show(score, 'image/vamdo/ranking/ranking.plist/1m');
    this.ui.node_points.show(points, itemAndResourceIcon(currency));
  }
}
