import { Node } from '../engine/node';
import { fillParent, type Part, type Place, part } from './part';

/** Pages of which one shows. Each is made when it is chosen first, and stays as the player left it. */
export class Pages extends Node {
  private shown: Node | undefined;

  /** Shows the page with this name and gives it. */
  show<T extends Node>(name: string, make: () => T): T {
    const known = this.find(name) as T | undefined;
    const page = known ?? make();
    if (this.shown && this.shown !== page) this.shown.active = false;
    this.shown = page;
    page.active = true;
    if (known) return page;
    page.name = name;
    return this.add(page).pin(fillParent);
  }

  /** The page that shows just now. */
  get current(): Node | undefined {
    return this.shown;
  }
}

export const pages = (where: Place = fillParent): Part<Pages> => part(() => new Pages(), where);
