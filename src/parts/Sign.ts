import { columnNode } from '../engine/layout';
import { Picture } from '../engine/picture';
import { Badge } from '../widgets/badge';
import type { TextRole } from '../widgets/roles';
import { Tappable } from '../widgets/tappable';
import { TextLabel } from '../widgets/textLabel';
import { type Entrance, enter } from './entrances';

/** Cell size of the icon grid beside and above the houses. */
export const signCell = { width: 116, height: 127 };
/** Height of an icon with its name. */
export const signHeight = 110;
/** Position of a badge that doesn't cover the name of the icon above. */
export const signBadge = { right: -8, top: 4 };
const nameFit = { width: 100, lines: 2, hugs: true };

/** Creates the name of an icon on a dark plate. The plate must not cut off ascenders and descenders. */
export function signName() {
  const plate = columnNode({ padding: [8, 2] });
  // Arabic descenders are longer than others.
  plate.add(new Picture('skin/signPlate')).pin({ left: 0, right: 0, top: -1, bottom: -3 });
  const caption = plate.add(new TextLabel('sign'));
  caption.fit = nameFit;
  return { plate, caption };
}

interface Look {
  background: string;
  size: number;
  tint: number;
  text: TextRole;
  isInGrid?: boolean;
}

/** For the menu bar, the side of the scene, and the switch between home and city. */
const looks = {
  menu: { background: 'menuDisc', size: 46, tint: 0xf6dc94, text: 'plate' },
  side: { background: 'sideIcon', size: 42, tint: 0x8a2a24, text: 'sign', isInGrid: true },
  turn: { background: 'menuDiscTurn', size: 46, tint: 0xfff3d6, text: 'plate' },
} satisfies Record<string, Look>;

/** An icon with its name. A tap opens its feature. */
export class Sign extends Tappable {
  readonly badge: Badge;
  private readonly background: Picture;
  private readonly sign: Picture;
  private readonly caption: TextLabel;

  constructor(entrance: Entrance, look: keyof typeof looks) {
    super();
    const { background, size, tint, text, isInGrid }: Look = looks[look];
    this.name = entrance.node;
    const column = this.add(columnNode({ gap: 2 }));
    if (isInGrid) this.setSize(signCell.width, signHeight);
    else column.onResize = () => this.setSize(Math.max(column.width, 80), column.height);
    this.background = column.add(new Picture(`skin/${background}`));
    this.sign = this.background.add(new Picture()).setSize(size, size);
    this.sign.tint = tint;
    this.badge = this.background.add(new Badge({ look: look === 'turn' ? 'dot' : 'usual' }));
    this.badge.watch(entrance.badges ?? []).pin(isInGrid ? signBadge : { right: -4, top: -4 });
    if (isInGrid) {
      const { plate, caption } = signName();
      column.add(plate);
      column.pin({ top: 0, centerX: 0 });
      this.caption = caption;
    } else this.caption = column.add(new TextLabel(text));
    this.show(entrance);
    this.onTap = () => enter(entrance);
  }

  show({ picture, phrase }: Pick<Entrance, 'picture' | 'phrase'>): void {
    this.sign.path = `icon/${picture}`;
    this.caption.say(phrase);
  }

  protected override pressed(isDown: boolean): void {
    this.background.scale = isDown ? 0.94 : 1;
  }
}
