import { both, circle, gold, line } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';

const silk = (d: string) =>
  line(d, '#5C1512', 12) + line(d, '#B5332E', 9) + line(d, '#E2694E', 3, 'stroke-dasharray="5 9"');

/** `scene/cord`: a red cord with a seal, around a locked skill. */
function cord(): Picture {
  const [width, height] = [144, 112];
  const x = width / 2;
  return {
    width,
    height,
    svg:
      both(silk(`M${x - 60} 4L${x + 60} ${height - 4}`), x) +
      both(silk(`M${x} 40Q${x - 44} -6 ${x - 58} 28Q${x - 50} 60 ${x} 40`), x) +
      circle(x, 44, 31, '#4E1513') +
      circle(x, 42, 30, '#A92D23') +
      circle(x, 42, 24, 'none', `stroke="${gold.base}" stroke-width="2.4"`) +
      line(`M${x - 9} 42V34Q${x - 9} 25 ${x} 25T${x + 9} 34V42`, gold.light, 4.5) +
      line(`M${x - 8} 48H${x + 8}`, gold.light, 12),
  };
}

export const families: Family[] = [familyOf('cord', 'scene/', { cord })];
