import { columnNode } from '../engine/layout';
import { Picture } from '../engine/picture';
import { Badge } from '../widgets/badge';
import type { TextRole } from '../widgets/roles';
import { Tappable } from '../widgets/tappable';
import { TextLabel } from '../widgets/textLabel';
import { type Entrance, enter } from './entrances';

/** Signs beside and above the houses stand in a grid of such cells. */
export const signCell = { width: 116, height: 121 };
/** So much of a cell is the sign with its name. */
export const signHeight = 110;
/** Where the name of the sign above may end, a badge keeps clear of it. */
export const signBadge = { right: -8, top: 4 };
/** Their names take two lines where they must. */
const nameFit = { width: 100, lines: 2, hugs: true };

/** The name of a sign on a dark plate, which leaves the small letters of every language their loops and dots. */
export function signName() {
  const plate = columnNode({ padding: [8, 2] });
  // Arabic letters reach lower than others.
  plate.add(new Picture('skin/signPlate')).pin({ left: 0, right: 0, top: 0, bottom: -3 });
  const caption = plate.add(new TextLabel('sign'));
  caption.fit = nameFit;
  return { plate, caption };
}

interface Look {
  ground: string;
  size: number;
  tint: number;
  text: TextRole;
  isInGrid?: boolean;
}

/** On the bar below, at the side of the scene, and the one that turns from home to city. */
const looks = {
  menu: { ground: 'menuDisc', size: 46, tint: 0xf6dc94, text: 'plate' },
  side: { ground: 'sideIcon', size: 42, tint: 0x8a2a24, text: 'sign', isInGrid: true },
  turn: { ground: 'menuDiscTurn', size: 46, tint: 0xfff3d6, text: 'plate' },
} satisfies Record<string, Look>;

/** A sign with its name below, into which a tap leads. */
export class Sign extends Tappable {
  readonly badge: Badge;
  private readonly ground: Picture;
  private readonly sign: Picture;
  private readonly caption: TextLabel;

  constructor(entrance: Entrance, look: keyof typeof looks) {
    super();
    const { ground, size, tint, text, isInGrid }: Look = looks[look];
    this.name = entrance.node;
    const column = this.add(columnNode({ gap: isInGrid ? 0 : 2 }));
    if (isInGrid) this.setSize(signCell.width, signHeight);
    else column.onResize = () => this.setSize(Math.max(column.width, 80), column.height);
    this.ground = column.add(new Picture(`skin/${ground}`));
    this.sign = this.ground.add(new Picture()).setSize(size, size);
    this.sign.tint = tint;
    this.badge = this.ground.add(new Badge({ look: look === 'turn' ? 'dot' : 'usual' }));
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
    this.ground.scale = isDown ? 0.94 : 1;
  }
}
