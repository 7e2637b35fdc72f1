/*
 * Shows the current main quest as a strip in the main scene and opens the main task screen on a
 * tap. The layout stacks a plain and a lit version of the seal in the same place, and `refresh`
 * activates one of them according to `canClaim`. The box stores no quest itself: every refresh
 * reads `mainQuest` from the proxy again. Importing the module is enough to register the box,
 * because the call at the end runs on load.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { addToMainScene } from '../../parts/entrances';
import { clip, group, label, picture, skin } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { questChanges } from './DailyTaskProxy';

const layout = group(
  {
    img_paper: skin('strip', { left: 16, right: 16, top: 4, bottom: 4 }),
    node_locked: group({ img_locked: picture('task/seal', { left: 40, centerY: 0 }) }, fillParent),
    node_unlocked: group(
      {
        // Clips the light, which would cover the names of buildings above.
        node_shine: clip(
          { img_shine: halo({ size: 190, left: -42, centerY: 0 }) },
          { left: 16, right: 16, top: 6, bottom: 6 },
        ),
        img_unlocked: picture('task/sealLit', { left: 40, centerY: 0 }),
      },
      { ...fillParent, hidden: true },
    ),
    img_rodStart: picture('task/rodUp', { left: 0, width: 32, top: -3, bottom: -3 }),
    img_rodEnd: picture('task/rodUp', { right: 0, width: 32, top: -3, bottom: -3 }),
    txt_task_name: label('name', '', { left: 126, right: 48, centerY: 0, align: 'start' }),
  },
  { height: 72 },
);

/** The main quest as a scroll above the menu. Its seal lights up when the reward can be claimed. */
export class QVMainTaskBox extends piece(layout) {
  protected override changesWith = questChanges;

  constructor() {
    super();
    this.onTap = () => ports.open('UI_MainTask');
  }

  override refresh(): void {
    const { ui } = this;
    const quest = GameData.DailyTaskProxy.mainQuest;
    // Without a main quest the whole strip is hidden, and the fallbacks below leave an empty name
    // and the plain seal.
    this.visible = quest !== undefined;
    ui.txt_task_name.text = quest?.row.name ?? '';
    ui.node_unlocked.active = quest?.canClaim ?? false;
    // Derived from the other node, so exactly one seal is active.
    ui.node_locked.active = !ui.node_unlocked.active;
  }
}

addToMainScene('strips', { node: 'btn_maintask', make: () => new QVMainTaskBox() });
