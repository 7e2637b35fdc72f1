import { both, circle, ellipse, gold, gradient, group, line, path, rect, silhouette } from '../../kit';
import { bust } from '../../people/figure';
import { type Hat, man } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { cat } from '../animals';
import { standing } from '../crowd';
import { lantern, plaque, roof, tiles } from '../masonry';
import { moods } from '../moods';
import { at, bamboo, dice, farPagoda, glow, mist, mountains, plant, sun, wash } from '../nature';
import { tall } from '../outdoor';

const { width, height } = tall;
const middle = width / 2;
/** Top of the first storey's windows, distance to the next storey, and lower end of the house. */
const house = { top: 312, step: 262, foot: 1092 };
const pane = { width: 320, height: 178 };

const stars = (): string => {
  const roll = dice(5);
  return Array.from({ length: 34 }, () =>
    circle(roll() * width, 110 + roll() * 190, 1 + roll() * 1.8, '#FFF3D6', 'opacity=".8"'),
  ).join('');
};

/** A row of tiles above the windows of a storey. */
const eaves = (y: number): string => {
  const slope = gradient(tiles.blue.light, tiles.blue.dark);
  const grooves = Array.from({ length: 32 }, (_, i) => `M${20 + i * 22} ${y}L${8 + i * 22.8} ${y + 30}`);
  return (
    rect(0, y + 30, width, 22, '#120A12', 'opacity=".45"') +
    slope.defs +
    path(`M14 ${y}H706L726 ${y + 32}H-6Z`, slope.fill) +
    line(grooves.join(''), tiles.blue.dark, 2) +
    line(`M-4 ${y + 32}H724`, tiles.blue.rim, 4)
  );
};

/** Students in front of the house, visible only on tall screens. */
const late = (): Picture => ({
  width,
  height: 290,
  svg:
    glow(middle, 160, 360, 130, '#FFC566', 0.3) +
    [4, 9, 16]
      .map((id, i) => {
        const reader = man(id, { role: 'scholar', hands: 'joined' });
        return standing(reader, 208 + i * 170, 265 + (i % 2) * 14, 0.28);
      })
      .join('') +
    both(lantern(60, 80, 3, true) + line('M60 130V270', '#2A1718', 8), middle),
});

/** A house with six dark windows at night. */
function campus(): Picture {
  const { sky, light, far, near, mist: haze } = moods.night;
  const { top, step, foot } = house;
  const storeys = [0, 1, 2].map((i) => {
    const y = top + i * step;
    return (
      both(
        rect(17, y, pane.width + 6, pane.height, '#2A1718') +
          line(
            `M${70} ${y}v178M${124} ${y}v178M${178} ${y}v178M${232} ${y}v178M${286} ${y}v178M16 ${y + 60}h330M16 ${y + 120}h330`,
            '#4A2622',
            4,
          ),
        middle,
      ) + (i ? eaves(y - 40) : '')
    );
  });
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${height}H0Z`, sky[0], '#4E6A80') +
      stars() +
      sun(612, 186, 40, light) +
      mountains(width, 330, 150, far, 4, 0.9) +
      farPagoda(70, 262, 1.3, near) +
      mist(200, 300, 300, 30, 0.35, haze) +
      plant(bamboo, 14, 330, 1.5) +
      plant(bamboo, 706, 330, 1.6) +
      wash(`M0 ${top - 30}H${width}V${foot}H0Z`, '#7A2A22', '#54191A') +
      storeys.join('') +
      [8, middle, width - 8]
        .map(
          (x) =>
            rect(x - 11, top - 20, 22, foot - top + 20, '#A9352C') +
            rect(x + 2, top - 20, 9, foot - top + 20, '#5E1A18'),
        )
        .join('') +
      at(middle, 172, 1, roof(0, 178, 352, 122, tiles.blue)) +
      rect(0, top - 18, width, 14, '#120A12', 'opacity=".4"') +
      at(middle, 0, 1, plaque(206, 124)) +
      at(212, 174, 0.46, silhouette(cat.sits, '#17141F') + line('M-13 -72h.1M13 -72h.1', '#F9D36C', 8)) +
      wash(`M0 ${foot}H${width}V${height}H0Z`, '#6F7486', '#2C3446') +
      path(`M0 ${foot - 6}H${width}V${foot + 12}H0Z`, '#C9C2B4') +
      line(`M0 ${foot + 14}H${width}`, '#3C4152', 4) +
      line(`M0 ${foot + 60}H${width}M0 ${foot + 130}H${width}`, '#3C4152', 3, 'opacity=".5"') +
      glow(middle, foot + 30, 380, 60, '#FFC566', 0.35),
  };
}

const shade = '#6B2E16';
const candle =
  rect(-4, -34, 8, 34, shade) +
  path('M0 -54Q8 -42 0 -34Q-8 -42 0 -54Z', '#FFF6D0') +
  ellipse(0, 0, 15, 3, shade);
const openBook = path('M0 0L-34 -4L-40 -22Q-18 -28 0 -16Q18 -28 40 -22L34 -4Z', shade);
const pile = path('M-26 0V-9H22V0ZM-22 -10V-19H27V-10ZM-28 -20V-28H18V-20Z', shade);
const pot = path(
  'M-18 0Q-26 -26 -8 -28Q0 -36 8 -28Q26 -26 18 0ZM18 -8Q30 -12 28 -24L33 -26Q34 -6 18 -2Z',
  shade,
);
type Scene = readonly [hat: Hat, x: number, tilt: number, things: string];

/** Hat, position, tilt and things of each reader. */
const scenes: Scene[] = [
  ['gauze', 160, 0, at(96, 150, 1, candle) + at(204, 152, 1, openBook)],
  ['wrap', 164, 7, at(66, 152, 1, pile) + at(110, 150, 1, candle) + at(236, 152, 1, openBook)],
  ['tall', 156, -5, at(228, 150, 1, pot) + at(80, 152, 1, openBook) + at(270, 150, 1, candle)],
  ['square', 160, 0, at(246, 152, 0.5, silhouette(cat.sleeps, shade)) + at(56, 150, 1, candle)],
  ['scarf', 168, 13, at(90, 152, 1.2, pile) + at(258, 150, 1, candle)],
  ['fur', 156, -8, at(72, 150, 1, candle) + at(232, 152, 1, pot)],
];

/** A lit paper window with the shadow of a reader. */
function litWindow(number: number): Picture {
  const [hat, x, tilt, things] = scenes[(number - 1) % scenes.length]!;
  const reader = bust(
    man(number + 20, { role: 'scholar', hat, beard: number % 2 ? 'tuft' : 'none', turn: 0 }),
  );
  const { width: w, height: h } = pane;
  return {
    width: w,
    height: h,
    svg:
      `<defs><clipPath id="pane"><path d="M8 8h${w - 16}v${h - 16}h${16 - w}Z"/></clipPath></defs>` +
      rect(0, 0, w, h, '#2A0B0A', 'rx="6"') +
      rect(3, 3, w - 6, h - 6, '#8C4A2C', 'rx="5"') +
      '<g clip-path="url(#pane)">' +
      wash(`M0 0H${w}V${h}H0Z`, '#FFE6A6', '#EFA650') +
      glow(x, 90, 180, 110, '#FFF8DC', 0.9) +
      line(
        `${[1, 2, 3, 4, 5].map((i) => `M${(w / 6) * i} 0V${h}`).join('')}M0 62H${w}`,
        '#C98240',
        3,
        'opacity=".4"',
      ) +
      group(`translate(${x - 58} 26) rotate(${tilt} 58 130) scale(.58)`, silhouette(reader.svg, shade)) +
      things +
      rect(0, 150, w, 30, shade) +
      '</g>' +
      line(`M8 8H${w - 8}`, gold.base, 2, 'opacity=".8"'),
  };
}

export const families: Family[] = [
  familyOf('campus', 'scene/', {
    campus,
    'campus/late': late,
    ...Object.fromEntries(scenes.map((_, i) => [`campus/${i + 1}`, () => litWindow(i + 1)])),
  }),
];
