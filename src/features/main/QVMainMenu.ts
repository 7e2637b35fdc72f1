import { rowNode } from '../../engine/layout';
import { Node } from '../../engine/node';
import { Picture } from '../../engine/picture';
import { mainSceneItems } from '../../parts/entrances';
import { Sign } from '../../parts/Sign';
import { fillParent } from '../../widgets/part';

/** The menu bar below the main scene. Lessons find its buttons by these node names. */
export class QVMainMenu extends Node {
  constructor() {
    super();
    const bar = this.add(new Node('New Node')).pin(fillParent);
    bar.add(new Picture('skin/footer')).pin(fillParent);
    const buttons = bar.add(rowNode({ along: 'between', across: 'start' }));
    buttons.name = 'New Layout';
    buttons.pin({ left: 112, right: 10, top: 10 });
    for (const entrance of mainSceneItems('menu')) buttons.add(new Sign(entrance, 'menu'));
  }
}
