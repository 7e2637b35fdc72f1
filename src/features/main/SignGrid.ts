import { rowNode } from '../../engine/layout';
import { Node } from '../../engine/node';
import { ActivityMenu } from '../../parts/ActivityMenu';
import { mainSceneItems } from '../../parts/entrances';
import { Sign, signCell, signHeight } from '../../parts/Sign';

const top = 190;
/** So many stand side by side. */
const inLine = 6;

/** Signs and activities in one grid: lines in the sky, and a column that the houses leave free. */
export class SignGrid extends Node {
  private readonly menus: ActivityMenu[] = [];
  private readonly ends = this.add(rowNode()).pin({ right: 12, top: top });

  constructor(region: 'homeSigns' | 'citySigns') {
    super();
    // Like the houses, which they must not cover, they never change sides.
    this.isUpright = true;
    for (const each of mainSceneItems(region)) {
      const node = 'make' in each ? this.add(each.make()) : this.ends.add(new Sign(each, 'side'));
      node.name = each.node;
      if (node instanceof ActivityMenu) this.menus.push(node.pin({ left: 12, top: top }));
    }
  }

  /** Fills the sky down to the roofs, and the side down to the strips above the menu. */
  fit(roofs: number, strips: number): void {
    const linesAbove = (end: number) =>
      Math.max(1, Math.floor((end - top - signHeight) / signCell.height) + 1);
    const first = inLine - this.ends.children.length;
    const lines = Array.from({ length: linesAbove(strips) }, (_, line) =>
      line === 0 ? first : line < linesAbove(roofs) ? inLine : 1,
    );
    for (const menu of this.menus) menu.lines = lines;
  }
}
