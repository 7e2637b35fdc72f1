import { rowNode } from '../../engine/layout';
import { Node } from '../../engine/node';
import { ActivityMenu } from '../../parts/ActivityMenu';
import { mainSceneItems } from '../../parts/entrances';
import { Sign, signCell, signHeight } from '../../parts/Sign';

const top = 190;
const signsPerRow = 6;

/** Signs and activities in one grid: full rows above the buildings, and a column beside them. */
export class SignGrid extends Node {
  private readonly menus: ActivityMenu[] = [];
  private readonly ends = this.add(rowNode()).pin({ right: 12, top: top });

  constructor(region: 'homeSigns' | 'citySigns') {
    super();
    // Not mirrored in RTL languages, like the buildings, which it must not cover.
    this.isUpright = true;
    for (const each of mainSceneItems(region)) {
      const node = 'make' in each ? this.add(each.make()) : this.ends.add(new Sign(each, 'side'));
      node.name = each.node;
      if (node instanceof ActivityMenu) this.menus.push(node.pin({ left: 12, top: top }));
    }
  }

  /**
   * Lays out full rows down to the roofs, and from there one column down to the strips above the menu. Both
   * arguments are distances from the top of the screen.
   */
  fit(roofs: number, strips: number): void {
    const linesAbove = (end: number) =>
      Math.max(1, Math.floor((end - top - signHeight) / signCell.height) + 1);
    const first = signsPerRow - this.ends.children.length;
    const lines = Array.from({ length: linesAbove(strips) }, (_, line) =>
      line === 0 ? first : line < linesAbove(roofs) ? signsPerRow : 1,
    );
    for (const menu of this.menus) menu.lines = lines;
  }
}
