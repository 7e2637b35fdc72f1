import { both, ellipse, fade, gold, gradient, group, line, rect } from '../../kit';
import type { Family, Picture } from '../../picture';
import { lampPost, skyLantern } from '../bits';
import { at, blossom, cloud, copy, define, dice, glow, mountains, plant, sun, wash } from '../nature';
import { hall, hallCount } from './palace';

const width = 660;
const height = 500;
const middle = width / 2;
const ground = 404;

/** `scene/terrace/2`: the terrace in front of the second hall of the palace, in the evening. */
const terrace = (number: number): Picture => {
  const house = hall(number, true);
  const stone = gradient('#E9CDA8', '#8E748A');
  const ray = gradient({ color: '#FFE7A8', opacity: 0 }, { color: '#FFE7A8', opacity: 0.55 });
  const roll = dice(number);
  const size = 560 / house.width;
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${ground}H0Z`, '#3A3F7A', '#F0A574') +
      Array.from({ length: 26 }, () => ellipse(roll() * width, roll() * 150, 1.6, 1.6, '#FFF4D0')).join('') +
      sun(566, 84, 30, '#FBEFCB') +
      mountains(width, ground, 190, '#5A4E78', 8, 0.75) +
      cloud(110, 96, 0.9, '#F6C9A8', 0.6) +
      ray.defs +
      [-48, -24, 0, 24, 48]
        .map(
          (turn) =>
            `<path d="M${middle - 26} 330L${middle - 60} -60H${middle + 60}L${middle + 26} 330Z" fill="${ray.fill}" transform="rotate(${turn} ${middle} 330)"/>`,
        )
        .join('') +
      glow(middle, 230, 330, 230, '#FFC766', 0.7) +
      at(70, 170, 0.8, skyLantern) +
      at(132, 70, 0.5, skyLantern) +
      at(604, 190, 0.7, skyLantern) +
      at(500, 40, 0.44, skyLantern) +
      group(`translate(${middle - 280} ${ground + 8 - house.height * size}) scale(${size})`, house.svg) +
      stone.defs +
      rect(0, ground, width, height - ground, stone.fill) +
      line(`M0 ${ground}H${width}`, '#F6E3C4', 4) +
      fade(0.5, line(`M0 ${ground + 30}H${width}M0 ${ground + 66}H${width}`, '#8E748A', 2.4)) +
      glow(middle, ground + 40, 300, 60, '#FFE2A0', 0.7) +
      plant(blossom, 34, ground + 26, 2.2) +
      plant(blossom, 628, ground + 26, 2.2) +
      define('lamp', lampPost) +
      both(copy('lamp', 108, ground + 50, 1.5), middle) +
      line(`M0 2H${width}`, gold.base, 4),
  };
};

export const families: Family[] = [
  {
    name: 'terrace',
    paths: /^scene\/terrace\/(\d+)$/,
    draw: ([, number]) => terrace(Number(number)),
    samples: Array.from({ length: hallCount }, (_, i) => `scene/terrace/${i + 1}`),
  },
];
