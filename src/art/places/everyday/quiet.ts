import { circle, fade, line } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { boat } from '../bits';
import { at, crane, farPagoda, mist, mountains } from '../nature';

const water = 'M36 214h96M176 226h150M372 214h62M92 240h70M236 248h104';

/** A lake on which nothing happens yet, in pale ink: it stands where a list has no rows. */
const quiet = (): Picture => ({
  width: 480,
  height: 260,
  svg: fade(
    0.55,
    circle(352, 76, 30, '#DDA98A') +
      mountains(480, 196, 120, '#A89476', 11, 0.55) +
      mountains(480, 204, 62, '#8C8468', 4, 0.5) +
      farPagoda(120, 176, 0.9, '#8F8468') +
      mist(240, 196, 200, 18, 0.7) +
      line(water, '#B59C70', 3) +
      at(262, 222, 0.72, boat) +
      crane(196, 58, 0.5),
  ),
});

export const families: Family[] = [familyOf('quiet', '', { 'scene/quiet': quiet })];
