import { Picture } from '../engine/picture';
import { chosenMark } from './build';
import { fillParent, type Part, type Place, part } from './part';
import { Tappable } from './tappable';
import { TextLabel } from './textLabel';

interface CellLook {
  /** Path of a picture. Without it, the cell looks empty. */
  icon?: string;
  /** 1 to 7. */
  quality?: number;
  /** Usually the amount. */
  text?: string;
}

const defaultSize = 112;

/** A square with an item. Its frame shows the quality. */
export class ItemCell extends Tappable {
  protected readonly background = this.add(new Picture('skin/cellEmpty'));
  protected readonly icon = this.add(new Picture());
  private readonly amount = this.add(new TextLabel('overPicture'));
  private marks: Picture | undefined;
  isChosen = false;

  constructor(size = defaultSize) {
    super();
    this.background.pin(fillParent);
    this.amount.align = 'end';
    this.amount.pin({ right: 4, bottom: 0 });
    this.setSize(size, size);
  }

  show({ icon = '', quality = 1, text = '' }: CellLook): void {
    this.background.path = icon ? `skin/cell-${quality}` : 'skin/cellEmpty';
    this.icon.path = icon;
    this.amount.text = text;
  }

  /** Puts a frame around the selected item, and a tick on the one in use. */
  mark(isChosen: boolean, isUsed = isChosen): void {
    this.isChosen = isChosen;
    if (!isChosen && !isUsed && !this.marks) return;
    this.marks ??= this.add(chosenMark.make(() => {}));
    this.marks.active = isChosen || isUsed;
    this.marks.path = `skin/${isChosen ? (isUsed ? 'cellSelected' : 'cellLit') : 'cellTicked'}`;
  }

  protected override resized(): void {
    this.icon.setSize(this.width * 0.74, this.height * 0.74);
    this.amount.fit = { width: this.width - 8 };
  }

  protected override pressed(isDown: boolean): void {
    this.icon.scale = isDown ? 0.94 : 1;
  }
}

export const itemCell = (size = defaultSize, where: Place = {}): Part<ItemCell> =>
  part(() => new ItemCell(size), where);
