import { circle, ellipse, fade, gradient } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { at, bamboo, branch, cloud, farPagoda, glow, mist, mountains, pine, plant } from '../nature';

/** The background of a figure on paper. The figure is at the start side, in front of the sun. */
function portraitGround(): Picture {
  const [width, height] = [660, 540];
  const sun = gradient('#FFE7A6', '#F2B978', 'out');
  const ground = gradient({ color: '#B4C29A', opacity: 0.75 }, { color: '#B4C29A', opacity: 0 });
  return {
    width,
    height,
    svg:
      glow(176, 230, 300, 280, '#FFDF98', 0.95) +
      sun.defs +
      circle(176, 214, 164, sun.fill) +
      circle(176, 214, 178, 'none', 'stroke="#D9A441" stroke-width="2" opacity=".7"') +
      at(0, 0, 1, mountains(width, 452, 250, '#8FAFA6', 9, 0.42)) +
      at(0, 0, 1, mountains(width, 470, 170, '#6D958C', 4, 0.42)) +
      fade(0.5, farPagoda(628, 404, 1, '#5C847C')) +
      mist(330, 420, 300, 40, 0.9) +
      glow(500, 400, 180, 110, '#FFF8E6', 0.85) +
      cloud(330, 356, 0.8, '#FFFDF4') +
      cloud(30, 330, 0.7, '#FFFDF4') +
      branch(-20, 96, 0.9) +
      ground.defs +
      ellipse(200, 500, 420, 70, ground.fill) +
      fade(0.9, plant(pine, 36, 470, 1.9) + plant(bamboo, 304, 470, 1.05)),
  };
}

// As a skin, it is mirrored in RTL layouts, so that the sun stays behind the figure.
export const families: Family[] = [familyOf('portrait ground', 'skin/', { portraitGround })];
