import { both, circle, ellipse, fade, gold, group, line, path, rect } from '../../kit';
import { hero } from '../../people/cast';
import { fullLength } from '../../people/figure';
import { type Family, familyOf, type Picture } from '../../picture';
import { sign } from '../../things/emblems';
import { lantern } from '../masonry';
import { at, glow, wash } from '../nature';
import { tall } from '../outdoor';

const { width, height } = tall;
const middle = width / 2;

/** A rack of spears. */
const spears = (x: number, y: number): string =>
  [-34, -10, 14, 38]
    .map(
      (dx, i) =>
        line(`M${x + dx} ${y}L${x + dx * 0.8} ${y - 400 - i * 16}`, '#4E3423', 7) +
        path(`M${x + dx * 0.8 - 9} ${y - 396 - i * 16}l9 -44l9 44l-9 10Z`, '#D9D4C6') +
        path(`M${x + dx * 0.8} ${y - 440 - i * 16}l9 44l-9 10Z`, '#9A948A') +
        path(`M${x + dx * 0.8 - 8} ${y - 388 - i * 16}h16l6 26l-14 -8l-14 8Z`, '#C4392E'),
    )
    .join('') + line(`M${x - 60} ${y - 190}H${x + 60}`, '#6B4A33', 12);

/** The inside of the command tent. */
const tent = (): Picture => {
  const folds = [-420, -250, -110, 0, 110, 250].map(
    (dx, i) =>
      `M${middle} -420L${middle + dx * 2.2} ${height}H${middle + dx * 2.2 + (i % 2 ? 120 : 150)}L${middle} -420Z`,
  );
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${height}H0Z`, '#6E2C24', '#2E1210') +
      fade(0.3, path(folds.join(''), '#4E1B18')) +
      line(
        [-420, -250, -110, 110, 250, 420]
          .map((dx) => `M${middle} -420L${middle + dx * 2.2} ${height}`)
          .join(''),
        '#C96A48',
        3,
        'opacity=".35"',
      ) +
      glow(middle, 640, 480, 620, '#FFB866', 0.6) +
      both(spears(48, 1010), middle) +
      glow(middle, height, 700, 420, '#1E0A08', 0.9),
  };
};

/** Cloth and lanterns along the top of the tent. */
const canopy = (): Picture => {
  const bows = [0, 120, 240, 360, 480, 600];
  return {
    width,
    height: 400,
    svg:
      both(
        line('M50 40V132', '#2A0B0A', 4) +
          glow(50, 170, 220, 220, '#FFC86A', 0.9) +
          lantern(50, 166, 2.5, true),
        middle,
      ) +
      wash(bows.map((x) => `M${x} 24H${x + 120}V50Q${x + 60} 118 ${x} 50Z`).join(''), '#C8402F', '#6B1E1A') +
      bows
        .map(
          (x) =>
            line(`M${x} 50Q${x + 60} 118 ${x + 120} 50`, gold.base, 5) +
            line(`M${x + 4} 38Q${x + 60} 102 ${x + 116} 38`, gold.light, 2, 'opacity=".6"') +
            line(`M${x} 54V78`, gold.base, 5) +
            circle(x, 50, 8, gold.light),
        )
        .join('') +
      wash(`M0 0H${width}V28H0Z`, '#6B4A33', '#3A241A') +
      line(`M0 28H${width}`, gold.base, 3),
  };
};

const person = (id: number, turn: number, x: number, y: number, scale: number): string =>
  at(x, y, 1, group(`scale(${scale}) translate(-280 0)`, fullLength({ ...hero(id), turn }).svg));

/** The general and the councillor on both sides of the map. The sheet hides them from the waist down. */
const council = (): Picture => ({
  width,
  height: 470,
  svg: person(900001, 1, 76, 0, 0.92) + person(900002, -1, 652, 12, 0.92),
});

/** A silk frame for a picture. */
const mount = (): Picture => ({
  width: 96,
  height: 96,
  slice: [40, 40, 40, 40],
  svg:
    rect(0, 0, 96, 96, '#1E0A08') +
    rect(2, 0, 92, 96, '#2F5F5A') +
    line('M13 0V96M83 0V96', '#D9B45E', 2, 'opacity=".5" stroke-dasharray="4 6"') +
    rect(22, 22, 52, 52, gold.base) +
    rect(25, 25, 46, 46, '#FBF3E0'),
});

/** The drum that starts the battle, from the front. */
const drum = (): Picture => ({
  width: 176,
  height: 176,
  svg:
    ellipse(88, 98, 80, 76, '#2A0B0A', 'opacity=".35"') +
    circle(88, 86, 84, '#2A0B0A') +
    circle(88, 86, 80, gold.light) +
    wash('M12 86a76 76 0 1 0 152 0a76 76 0 1 0 -152 0Z', '#EE6A4E', '#A92D23') +
    Array.from({ length: 16 }, (_, i) => {
      const turn = (i * Math.PI) / 8;
      return circle(88 + 66 * Math.cos(turn), 86 + 66 * Math.sin(turn), 5, gold.light);
    }).join('') +
    circle(88, 86, 56, '#7A211D') +
    wash('M36 86a52 52 0 1 0 104 0a52 52 0 1 0 -104 0Z', '#FFF8E6', '#F0D9A6') +
    group('translate(45 43) scale(1.8)', sign('fight', '#B8301F')),
});

export const families: Family[] = [
  familyOf('briefing', 'scene/briefing/', { tent, canopy, council, mount, drum }),
];
