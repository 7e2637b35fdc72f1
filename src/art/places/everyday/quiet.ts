import { circle, line, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { boat } from '../bits';
import { at, crane, farPagoda, mist, mountains } from '../nature';

const water = 'M36 214h96M176 226h150M372 214h62M92 240h70M236 248h104';

/** Fades out a drawing towards both sides. */
const fadeSides = (inside: string): string => {
  const stops = [
    [0, 0],
    [0.2, 0.55],
    [0.8, 0.55],
    [1, 0],
  ].map(([at, light]) => `<stop offset="${at}" stop-color="#FFFFFF" stop-opacity="${light}"/>`);
  return (
    `<defs><linearGradient id="sides">${stops.join('')}</linearGradient>` +
    `<mask id="vanishing">${rect(0, 0, 480, 260, 'url(#sides)')}</mask></defs>` +
    `<g mask="url(#vanishing)">${inside}</g>`
  );
};

/** A lake in pale ink, shown in empty lists. */
const quiet = (): Picture => ({
  width: 480,
  height: 260,
  svg: fadeSides(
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

export const families: Family[] = [familyOf('empty list', '', { 'scene/quiet': quiet })];
