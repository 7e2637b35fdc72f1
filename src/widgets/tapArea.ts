import { fill, type Named, type Part, type Parts, type Place, place } from './part';
import { Tappable } from './tappable';

/**
 * Makes a button of any nodes: a servant with a sign, a place in the scene. Without children, it is an
 * invisible touch area.
 */
export const tapArea = <P extends Parts>(where: Place, children: P = {} as P): Part<Tappable, Named<P>> => ({
  make: (found) => {
    const area = place(new Tappable(), where);
    fill(area, children, found);
    return area;
  },
});
