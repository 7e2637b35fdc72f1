import { fill, type Named, type Part, type Parts, type Place, place } from './part';
import { Tappable } from './tappable';

/** A button made of anything: a servant with a sign, a place of the scene. Without children, it lies over what is seen. */
export const tapArea = <P extends Parts>(where: Place, children: P = {} as P): Part<Tappable, Named<P>> => ({
  make: (found) => {
    const area = place(new Tappable(), where);
    fill(area, children, found);
    return area;
  },
});
