import type { Text } from '../core/phrases';
import { GameData } from '../core/services';
import { audioID } from '../core/soundIds';
import { dialog } from '../ui/frames';
import type { UIID } from '../ui/registry';
import { type View, type ViewClass, view } from '../ui/view';
import { clip, group, label, picture, skin } from '../widgets/build';
import { list } from '../widgets/list';
import { fillParent } from '../widgets/part';
import { piece } from '../widgets/piece';

/** A gain of one of several persons. */
export interface Gained {
  /** The full figure, of which head and shoulders are visible. */
  picture: string;
  gain: Text;
}

const cellLayout = group(
  {
    img_row: skin('row', fillParent),
    node_figure: clip(
      { img_figure: picture('', { size: [224, 360], centerX: 0, top: 2 }) },
      { left: 6, right: 6, top: 6, height: 170, shape: { radius: 10 } },
    ),
    lab_gain: label('smallNumber', '', { width: 180, centerX: 0, bottom: 12 }),
  },
  { width: 192, height: 220 },
);

class GainedCell extends piece(cellLayout) {
  show({ picture, gain }: Gained): void {
    this.ui.img_figure.path = picture;
    this.ui.lab_gain.say(...gain);
  }
}

const layoutOf = (node: string, title: string) =>
  dialog(
    node,
    { title },
    {
      lab_note: label('body', '', { width: 600, lines: 2 }),
      list_gained: list(GainedCell, { columns: 3, gap: 12, padding: 6, width: 616, maxHeight: 690 }),
    },
  );

interface Settings<P> {
  node: string;
  title: string;
  /** Describes the cause of the gains. */
  note: (params: P) => Text;
  each: (params: P) => readonly Gained[];
}

/** Creates the screen that shows the gains of several persons. A tap anywhere closes it. */
export function gainsDialog<K extends UIID>(
  uiId: K,
  { node, title, note, each }: Settings<View<object, K>['params']>,
): ViewClass {
  return class extends view(uiId, layoutOf(node, title)) {
    override start(): void {
      this.closeOnAnyTap();
      GameData.SoundProxy.playSound(audioID.get_activty_reward, this.scope);
    }

    override refresh(): void {
      this.ui.lab_note.say(...note(this.params));
      this.ui.list_gained.show(each(this.params), (cell, gained) => cell.show(gained));
    }
  };
}
