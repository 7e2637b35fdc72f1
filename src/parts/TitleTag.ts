import { GameData } from '../core/services';
import { label, row, skin } from '../widgets/build';
import { fillParent, type Part, type Place, part } from '../widgets/part';
import { piece } from '../widgets/piece';

const layout = row(
  { img_tag: skin('titleTag-1', fillParent), lab_title: label('smallNumberOnLacquer') },
  { padding: [14, 4] },
);

/** The title that a player wears, small enough for a list. Hidden if there is none. */
export class TitleTag extends piece(layout) {
  constructor(maxWidth = 230, lines = 1) {
    super();
    this.ui.lab_title.fit = { width: maxWidth - 28, hugs: true, lines, height: 52 };
  }

  show(titleId: number): void {
    const title = GameData.TitleProxy.getTitleInfo(titleId);
    this.active = title !== undefined;
    if (!title) return;
    this.ui.img_tag.path = `skin/titleTag-${title.quality}`;
    this.ui.lab_title.text = title.name1;
  }
}

export const titleTag = ({ maxWidth, ...where }: Place & { maxWidth?: number } = {}): Part<TitleTag> =>
  part(() => new TitleTag(maxWidth), where);
