import { both, circle, cream, ellipse, gold, gradient, group, line, path, pick, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw, tint } from '../../things/objects';
import { floorboards, lantern, paintedBeam } from '../masonry';
import { at, cloud, farPagoda, glow, grove, mist, mountains, sun, wash, willow } from '../nature';
import { tools } from './chamber';

const wood = '#7A4630';
const dark = '#4A281B';
const evening = { sky: ['#8F4780', '#FFD49A'], far: '#9A6E8C', near: '#6A4A68' } as const;

/** An object on a string that hangs from the beam. */
const string = (x: number, length: number, thing: string) =>
  line(`M${x} 150v${length}`, dark, 4) + at(x, 150 + length, 1, thing);

const sides = [70, 150, 570, 650] as const;
const hungUp = (things: readonly string[]) =>
  sides.map((x, i) => string(x, i % 3 ? 60 : 20, pick(things, i))).join('');

const flag = (color: string) =>
  rect(-30, 0, 60, 8, dark, 'rx="3"') +
  path('M-26 6H26V108L0 92L-26 108Z', color) +
  circle(0, 46, 17, gold.light) +
  path('M-9 38H9L6 58H-6Z', color);

const kite = (light: string, deep: string) =>
  path('M0 0L52 34L14 44L0 92L-14 44L-52 34Z', light) +
  path('M0 0L52 34L14 44L0 92Z', deep) +
  circle(-9, 26, 5, cream) +
  circle(9, 26, 5, cream) +
  line('M-8 88Q-26 120 -10 150M8 88Q28 118 12 156', '#F9E3A4', 4);

const knot = (color: string) =>
  path('M0 0L24 24L0 48L-24 24Z', color) +
  line('M-12 12L12 36M12 12L-12 36', gold.light, 3) +
  line('M-7 48v52M0 48v60M7 48v52', color, 5);

const harvest =
  line('M-10 0v84M10 0v84', dark, 3) +
  [8, 34, 60]
    .map(
      (y) =>
        ellipse(-13, y + 12, 12, 18, '#E9A83C') +
        ellipse(13, y + 18, 12, 18, '#D0452F') +
        line(`M-18 ${y + 6}v12M-10 ${y + 6}v12`, '#F9E3A4', 3),
    )
    .join('');

const scroll = (seed: number) =>
  rect(-34, 0, 68, 9, dark, 'rx="4"') +
  rect(-28, 8, 56, 124, '#FBF1DA') +
  path(`M-28 104Q${seed - 16} 40 -2 84Q${seed + 8} 52 28 96V112H-28Z`, '#8FA9A6') +
  path('M-28 116Q-8 86 8 112T28 112V122H-28Z', '#5C7C80') +
  circle(12, 30, 7, '#E4573F') +
  rect(-34, 130, 68, 9, dark, 'rx="4"');

const net =
  line('M-46 0Q0 150 46 0M-30 0Q0 112 30 0M-14 0Q0 70 14 0M-38 34H38M-30 62H30M-18 90H18', '#D9C292', 4) +
  at(0, 74, 0.6, group('translate(-48 -48)', draw('pearl', tint(0))));

const jar = (x: number, y: number, color: string) =>
  at(
    x,
    y,
    1,
    path('M-26 0Q-44 -34 -20 -58H20Q44 -34 26 0Z', color) +
      path('M8 -58H20Q44 -34 26 0H6Q26 -30 8 -58Z', '#2A120C', 'opacity=".22"') +
      path('M-22 -56Q0 -84 22 -56Z', '#C4392E') +
      line('M-22 -56H22', gold.base, 5) +
      path('M0 -46L13 -32L0 -18L-13 -32Z', '#C4392E'),
  );

const more = {
  ...tools,
  jars:
    rect(-104, -420, 208, 420, dark, 'rx="6"') +
    [-412, -280, -148].map((y) => rect(-94, y, 188, 118, '#38190F')).join('') +
    [-294, -162, -30]
      .flatMap((y, row) =>
        [-62, 0, 62].map((x, i) => jar(x, y, pick(['#B5763F', '#7E8F62', '#A85A44', '#5E7F86'], row + i))),
      )
      .join(''),
};

interface House {
  wall: readonly [string, string];
  left: keyof typeof more;
  right: keyof typeof more;
  hung: readonly string[];
}

const warm = ['#F3CF9A', '#C98F66'] as const;
const rose = ['#F3C9B4', '#C4806E'] as const;
const green = ['#D9D8AE', '#A3A276'] as const;
const blue = ['#D5E0CE', '#93AFA4'] as const;

/** By house number, from 1. */
const houses: House[] = [
  { wall: warm, left: 'jars', right: 'cakes', hung: [flag('#B5332E'), flag('#2F6C5A')] },
  { wall: green, left: 'books', right: 'abacus', hung: [scroll(3), scroll(8)] },
  { wall: warm, left: 'parasols', right: 'scent', hung: [flag('#2F6C5A'), knot('#C4392E')] },
  { wall: blue, left: 'stove', right: 'river', hung: [net, harvest] },
  { wall: rose, left: 'mirror', right: 'peonies', hung: [knot('#D23F33'), knot('#B5332E')] },
  { wall: green, left: 'drawers', right: 'stove', hung: [harvest] },
  { wall: blue, left: 'books', right: 'mirror', hung: [scroll(5), flag('#35507C')] },
  { wall: warm, left: 'books', right: 'easel', hung: [scroll(1), scroll(6)] },
  { wall: blue, left: 'drawers', right: 'river', hung: [net] },
  { wall: rose, left: 'swords', right: 'drum', hung: [flag('#7A231D'), flag('#35507C')] },
  {
    wall: green,
    left: 'parasols',
    right: 'cakes',
    hung: [kite('#E2694E', '#B5402E'), kite('#4F86A8', '#35627F')],
  },
  { wall: rose, left: 'stars', right: 'drum', hung: [knot('#C4392E'), flag('#A8701C')] },
];

const roof = (x: number, y: number, width: number) =>
  at(
    x,
    y,
    1,
    rect(-width / 2 + 12, 0, width - 24, 70, '#4A3450') +
      line(`M${-width / 2 + 26} 30H${width / 2 - 24}`, '#FFCF7E', 20, 'stroke-dasharray="1 34"') +
      path(
        `M${-width / 2 + 20} -34H${width / 2 - 20}Q${width / 2 - 14} -8 ${width / 2 + 12} -4V6H${-width / 2 - 12}V-4Q${-width / 2 + 14} -8 ${-width / 2 + 20} -34Z`,
        '#5E4A66',
      ),
  );

const door = { left: 176, right: 544, top: 236, foot: 812 };

/** The street at dusk, through the open doors. */
const street = () => {
  const { left, right, top, foot } = door;
  return (
    `<defs><clipPath id="door"><path d="M${left} ${foot}V${top + 60}Q${left} ${top} ${left + 60} ${top}H${right - 60}Q${right} ${top} ${right} ${top + 60}V${foot}Z"/></clipPath></defs><g clip-path="url(#door)">` +
    wash(`M${left} ${top}H${right}V${foot}H${left}Z`, ...evening.sky) +
    glow(360, 520, 260, 260, '#FFE9B8', 0.9) +
    sun(430, 400, 46, '#F2694A') +
    cloud(250, 350, 0.9, '#FFD9B4', 0.7) +
    at(left, 0, 1, mountains(380, 640, 190, evening.far, 5, 0.7)) +
    farPagoda(244, 590, 1.3, evening.near) +
    roof(230, 640, 150) +
    roof(480, 630, 170) +
    roof(352, 660, 130) +
    wash(`M${left} 706H${right}V${foot}H${left}Z`, '#D9A184', '#A8705E') +
    grove([
      [willow, 226, 752, 1.9],
      [willow, 520, 748, 1.7],
    ]) +
    mist(360, 720, 220, 30, 0.6, '#FFDDB0') +
    '</g>'
  );
};

/** Half of the folding doors, opened against the wall. */
const wing =
  path('M176 232L112 250V824L176 812Z', wood) +
  path('M168 262L120 274V560L168 556Z', '#FFE2AE') +
  line('M152 264V558M136 268V560M168 330L120 338M168 410L120 416M168 490L120 494', wood, 5) +
  path('M168 584L120 588V796L168 788Z', dark) +
  path('M144 640L160 690L144 740L128 690Z', gold.dark);

/**
 * `find/scene/1`: inside one of the twelve houses, as wide as the screen, with room for a figure in the
 * middle.
 */
function parlour(number: number): Picture {
  const [width, height] = [720, 1180];
  const { wall, left, right, hung } = pick(houses, number - 1);
  const { left: from, right: to, top, foot } = door;
  const boards = gradient('#A86F4A', '#4A2A1E');
  const frame = `M${from} ${foot}V${top + 60}Q${from} ${top} ${from + 60} ${top}H${to - 60}Q${to} ${top} ${to} ${top + 60}V${foot}`;
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${foot}H0Z`, ...wall) +
      glow(360, 470, 420, 420, '#FFF0C4', 0.75) +
      street() +
      line(frame, dark, 26) +
      line(frame, wood, 16) +
      line(frame, gold.base, 2.4) +
      both(wing, 360) +
      boards.defs +
      rect(0, foot, width, height - foot, boards.fill) +
      line(floorboards(360, foot, height, 84, 230), dark, 3, 'opacity=".5"') +
      path(
        `M${from + 10} ${foot}H${to - 10}L${to + 130} ${height}H${from - 130}Z`,
        '#FFE3A8',
        'opacity=".3"',
      ) +
      rect(0, foot - 8, 112, 12, dark) +
      rect(608, foot - 8, 112, 12, dark) +
      rect(from, foot - 6, to - from, 16, dark, 'rx="4"') +
      hungUp(hung) +
      rect(0, 0, width, 96, '#5C1915') +
      line('M0 44H720M90 0V96M270 0V96M450 0V96M630 0V96', '#3F0F0E', 9) +
      paintedBeam(96, 50) +
      rect(0, 148, width, 14, '#2A1210', 'opacity=".22"') +
      ellipse(76, foot + 74, 130, 18, '#2A120C', 'opacity=".35"') +
      ellipse(650, foot + 74, 130, 18, '#2A120C', 'opacity=".35"') +
      at(78, foot + 72, 1.12, more[left]) +
      at(648, foot + 72, 1.12, more[right]) +
      lantern(230, 250, 2.7, true) +
      lantern(490, 250, 2.7, true),
  };
}

/** `scene/gain`: the ribbon behind the result of a visit, as wide as the screen. */
function gain(): Picture {
  const silk = gradient('#C9402F', '#7E1D18');
  const tail =
    path('M84 34H6L34 76L6 118H84Z', '#7E1D18') +
    path('M84 104V118L58 104Z', '#3A0B0A') +
    line('M16 40H78M16 112H78', gold.base, 3);
  return {
    width: 720,
    height: 124,
    svg:
      both(tail, 360) +
      silk.defs +
      path('M58 12Q360 -8 662 12V104Q360 84 58 104Z', silk.fill) +
      line('M62 20Q360 0 658 20M62 96Q360 76 658 96', gold.light, 3),
  };
}

export const families: Family[] = [
  {
    name: 'parlour',
    paths: /^image\/vamdo\/find\/scene\/(\d+)$/,
    draw: ([, number]) => parlour(Number(number)),
    samples: houses.map((_, i) => `image/vamdo/find/scene/${i + 1}`),
  },
  familyOf('gain', 'scene/', { gain }),
];
