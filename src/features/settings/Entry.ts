/*
 * Provides the menu rows of the settings dialogs: a tappable strip with a tinted icon and a
 * caption, and a factory that turns it into a layout part. The caller's placement can widen a row,
 * and the caption is then fitted again.
 */
import { Picture } from '../../engine/picture';
import { fillParent, type Part, type Place, part } from '../../widgets/part';
import { Tappable } from '../../widgets/tappable';
import { TextLabel } from '../../widgets/textLabel';

const size = { width: 292, height: 84 };
const icon = { size: 44, edge: 20 };
const gap = 14;

/** A menu entry with an icon and a text. */
export class Entry extends Tappable {
  readonly sign = new Picture();
  readonly caption = new TextLabel('item');

  constructor() {
    super();
    this.add(new Picture('skin/row')).pin(fillParent);
    this.add(this.sign).setSize(icon.size, icon.size).pin({ left: icon.edge, centerY: 0 });
    this.add(this.caption).pin({ left: icon.edge + icon.size + gap, centerY: 0 });
    this.caption.align = 'start';
    this.setSize(size.width, size.height);
  }

  protected override resized(): void {
    // The caption gets what icon, gap and both edges leave: 292 - 40 - 44 - 14 = 194, or 322 in a
    // row 420 wide.
    this.caption.fit = { width: this.width - 2 * icon.edge - icon.size - gap };
  }

  protected override pressed(isDown: boolean): void {
    this.scale = isDown ? 0.97 : 1;
  }
}

const lacquer = 0x7a231d;

export const entry = (sign: string, key: string, where: Place = {}): Part<Entry> =>
  part(() => {
    const node = new Entry();
    node.sign.path = `icon/${sign}`;
    node.sign.tint = lacquer;
    node.caption.say(key);
    return node;
  }, where);
