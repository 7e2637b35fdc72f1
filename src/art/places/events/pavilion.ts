import { both, circle, ellipse, fade, gold, gradient, line, path, rect } from '../../kit';
import type { Family, Picture } from '../../picture';
import { draw, type ObjectKind, tint } from '../../things/objects';
import { lantern } from '../masonry';
import { distance, type Mood, moods } from '../moods';
import { at, bamboo, glow, maple, pine, plant, type Tree, wash } from '../nature';

const width = 720;
const height = 1176;
const middle = width / 2;
/** Far edge of the table. */
const table = 806;

const pot =
  line('M52 -34Q92 -40 84 -70', '#2C6450', 12) +
  path('M-50 -30Q-80 -50 -88 -76L-74 -80Q-60 -52 -40 -50Z', '#3E826D') +
  wash('M-54 -8Q-68 -68 0 -70Q68 -68 54 -8Q0 8 -54 -8Z', '#6FB79E', '#2C6450') +
  path('M20 -68Q68 -64 54 -8Q40 0 20 0Q44 -34 20 -68Z', '#1E463A', 'opacity=".35"') +
  ellipse(0, -70, 30, 7, '#A6DABD') +
  circle(0, -82, 8, gold.base) +
  line('M-36 -40Q-30 -56 -14 -60', '#FFFFFF', 5, 'opacity=".6"');

const steam = line('M0 0Q-16 -26 0 -50T0 -100M26 -10Q12 -34 26 -56T26 -96', '#FFFFFF', 7, 'opacity=".55"');

const rack =
  line('M-70 0V-96M70 0V-96M-84 -78H84M-84 -44H84', '#5A3A26', 10) +
  [-40, 0, 40].map((x) => at(x - 40, -124, 0.86, draw('sword'))).join('');

const chests =
  at(-96, -92, 1.1, draw('chest', tint(1))) +
  at(2, -92, 1.1, draw('chest', tint(4))) +
  at(-46, -156, 0.96, draw('letter', tint(0)));

interface Meeting {
  mood: Mood;
  tree: Tree;
  wall: [string, string];
  sign: ObjectKind;
  thing: string;
}

/** Scenes in which heroes are recruited, by event id. */
const meetings: Record<string, Meeting> = {
  61001: {
    mood: moods.day,
    tree: bamboo,
    wall: ['#2F6A5C', '#153A34'],
    sign: 'tea',
    thing: pot + at(-84, -92, 0.8, steam),
  },
  61002: { mood: moods.dusk, tree: maple, wall: ['#7A2E28', '#3A1413'], sign: 'sword', thing: rack },
  61003: { mood: moods.morning, tree: pine, wall: ['#3A5A7C', '#1B2E46'], sign: 'letter', thing: chests },
};

/** The pavilion of an event, without the table. */
function pavilion(event: string): Picture {
  const { mood, tree, wall } = meetings[event] ?? meetings[61001]!;
  const lacquer = gradient('#B5392E', '#6B1E1A', 'across');
  const view = { x: 262, y: 330, r: 286 };
  const lattice = Array.from(
    { length: 13 },
    (_, i) => `M${i * 60} 0V${table}M0 ${i * 60 + 30}H${width}`,
  ).join('');
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${table}H0Z`, ...wall) +
      fade(0.14, line(lattice, gold.light, 3)) +
      `<defs><clipPath id="view"><circle cx="${view.x}" cy="${view.y}" r="${view.r}"/></clipPath></defs>` +
      circle(view.x, view.y, view.r + 20, '#3F0F0E') +
      `<g clip-path="url(#view)">${
        `<g transform="translate(${view.x - 360} 0)">${distance(mood, width, 430, 6)}</g>` +
        wash(`M0 436H${width}V700H0Z`, ...mood.ground) +
        glow(view.x, view.y - 40, 250, 250, '#FFFBEA', 0.85) +
        plant(tree, 36, 540, 2.2) +
        plant(tree, 110, 520, 1.5) +
        plant(tree, 480, 530, 1.9) +
        plant(tree, 420, 510, 1.3)
      }</g>` +
      circle(view.x, view.y, view.r + 7, 'none', `stroke="${gold.base}" stroke-width="7"`) +
      lacquer.defs +
      rect(0, 0, 40, table, lacquer.fill) +
      rect(width - 40, 0, 40, table, lacquer.fill) +
      both(line(`M42 0V${table}`, gold.base, 4), middle) +
      rect(0, 0, width, 30, '#2F5F54') +
      line(`M6 15H${width}`, gold.base, 5, 'stroke-dasharray="4 16"') +
      both(line('M90 30V60', gold.base, 3) + lantern(90, 96, 3, true), middle),
  };
}

/** The table, drawn in front of the selected hero. */
function tablePicture(event: string): Picture {
  const { sign, thing } = meetings[event] ?? meetings[61001]!;
  return {
    width,
    height,
    svg:
      ellipse(middle, table + 26, 420, 60, '#1C0808', 'opacity=".4"') +
      wash(
        `M-20 ${table + 10}Q${middle} ${table - 46} ${width + 20} ${table + 10}V${table + 250}H-20Z`,
        '#A8603C',
        '#7A3A26',
      ) +
      line(`M-20 ${table + 10}Q${middle} ${table - 46} ${width + 20} ${table + 10}`, '#E8B07A', 6) +
      fade(
        0.3,
        line(
          `M0 ${table + 60}Q${middle} ${table + 20} ${width} ${table + 60}M0 ${table + 130}Q${middle} ${table + 96} ${width} ${table + 130}`,
          '#4A2018',
          5,
        ),
      ) +
      wash(`M0 ${table + 222}H${width}V${height}H0Z`, '#5E2E20', '#2A0B0A') +
      line(`M0 ${table + 222}H${width}`, '#D9945E', 6) +
      at(590, table + 26, 1, thing) +
      at(70, table + 18, 1, fade(0.95, at(-34, -62, 0.76, draw(sign, tint(0))))),
  };
}

/** Shown once for each hero. */
const cup: Picture = {
  width: 72,
  height: 44,
  svg:
    ellipse(36, 38, 34, 6, '#3A1712', 'opacity=".35"') +
    wash('M10 8H62Q60 36 44 38H28Q12 36 10 8Z', '#FFFDF6', '#B9CBD0') +
    ellipse(36, 9, 26, 6, '#E8B04A', 'stroke="#FFFDF6" stroke-width="4"') +
    line('M18 22Q36 30 54 22', '#35587C', 3),
};

export const families: Family[] = [
  {
    name: 'pavilion',
    paths: /^scene\/recruit\/(?:(cup)|(\d+)(\/table)?)$/,
    draw: ([, isCup, event = '', isTable]) => (isCup ? cup : isTable ? tablePicture(event) : pavilion(event)),
    samples: [
      'scene/recruit/cup',
      ...Object.keys(meetings).flatMap((event) => [`scene/recruit/${event}`, `scene/recruit/${event}/table`]),
    ],
  },
];
