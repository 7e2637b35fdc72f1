import { Node } from '../engine/node';
import { fillParent, type Part, type Place, part } from './part';

/** Shows one page at a time. Pages are created when first shown, and keep their state. */
export class Pages extends Node {
  private shown: Node | undefined;

  /** Shows and returns the page with this name. */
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

  get current(): Node | undefined {
    return this.shown;
  }
}

export const pages = (where: Place = fillParent): Part<Pages> => part(() => new Pages(), where);
