import { circle, ellipse, gold, group, line, path, rect } from '../../kit';
import { childBust } from '../../people/children';
import { gowns, man, type Person, robes, woman } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw, tint } from '../../things/objects';
import { guest } from '../crowd';
import { at, cloud, farPagoda, glow, mountains, wash } from '../nature';
import { bond } from './hall';

const width = 688;
const middle = width / 2;
const wallHeight = 486;
const floorHeight = 430;
const smile = { mood: 'smile' } as const;

/** The frame around the upper or the lower half of the room. It is open where the halves meet. */
const frame = (isUpper: boolean, h: number): string => {
  const d = (i: number) => {
    const [l, r, t, b, q] = [i, width - i, isUpper ? i : -40, isUpper ? h + 40 : h - i, 22 - i];
    return `M${l} ${b - q}V${t + q}Q${l} ${t} ${l + q} ${t}H${r - q}Q${r} ${t} ${r} ${t + q}V${b - q}Q${r} ${b} ${r - q} ${b}H${l + q}Q${l} ${b} ${l} ${b - q}Z`;
  };
  return (
    path(d(3), 'none', 'stroke="#2A0B0A" stroke-width="6"') +
    path(d(5), 'none', `stroke="${gold.base}" stroke-width="2.6"`)
  );
};

const inside = (name: string, isUpper: boolean, h: number, svg: string): string => {
  const [t, b] = isUpper ? [0, h + 30] : [-30, h];
  return `<defs><clipPath id="${name}"><rect y="${t}" width="${width}" height="${b - t}" rx="22"/></clipPath></defs><g clip-path="url(#${name})">${svg}</g>${frame(isUpper, h)}`;
};

const note = (x: number, y: number, turn: number, w: number, lines: number, color = '#FBF3E0'): string =>
  group(
    `translate(${x} ${y}) rotate(${turn})`,
    rect(3, 5, w, 26 + lines * 15, '#2A0F0A', 'opacity=".3"') +
      rect(0, 0, w, 26 + lines * 15, color) +
      line(
        Array.from({ length: lines }, (_, i) => `M10 ${24 + i * 15}H${w - (i % 2 ? 26 : 10)}`).join(''),
        '#8A6A4C',
        4,
      ) +
      circle(w / 2, 6, 5, '#C4392E'),
  );

const noticeBoard =
  line('M58 130V404M302 130V404', '#5C2A1A', 15) +
  wash('M34 134H326V352H34Z', '#A8683C', '#6E3C22') +
  rect(34, 134, 292, 218, 'none', `rx="6" stroke="#5C2A1A" stroke-width="12"`) +
  path('M14 134L40 98H320L346 134Z', '#2F6A56') +
  line('M14 134H346', gold.base, 5) +
  note(56, 154, -3, 112, 6) +
  note(188, 150, 4, 108, 3, '#F6DC94') +
  note(196, 236, -4, 104, 4) +
  note(64, 286, 3, 92, 1, '#F2BFA6') +
  at(126, 232, 1, circle(0, 0, 22, '#C4392E', 'opacity=".9"') + bond(0, 0, 8, '#FBF3E0'));

const caller = (x: number, foot: number, scale: number, svg: string): string =>
  at(x - 100 * scale, foot - 250 * scale, scale, svg);
const head = (person: Person) => guest(person, 0.6);

/** The open door, with a queue outside. */
const door = (x: number): string => {
  const arch = `M${x - 132} 420V228Q${x - 132} 100 ${x} 96Q${x + 132} 100 ${x + 132} 228V420Z`;
  return (
    glow(x, 260, 220, 230, '#FFE6A8', 0.9) +
    path(arch, '#7A231D', `stroke="#7A231D" stroke-width="26"`) +
    path(arch, 'none', `stroke="${gold.base}" stroke-width="5"`) +
    `<defs><clipPath id="door"><path d="${arch}"/></clipPath></defs><g clip-path="url(#door)">` +
    wash(`M${x - 140} 90h280v340h-280Z`, '#9FD4D0', '#FFF3C8') +
    glow(x, 200, 130, 110, '#FFFFFF', 0.9) +
    cloud(x - 60, 170, 0.5, '#FFFFFF', 0.9) +
    group(`translate(${x - 150} 0)`, mountains(300, 262, 70, '#6FA79C', 4, 0.8)) +
    farPagoda(x + 74, 246, 0.7, '#5F9488') +
    wash(`M${x - 140} 250h280v180h-280Z`, '#CFDDA0', '#8FAF6C') +
    [-70, -48, -26, -6, 14, 34]
      .map(
        (dx, i) =>
          ellipse(x + dx, 262 + i * 2, 6 + i, 7 + i, ['#A9352C', '#35587C', '#2F6A56'][i % 3]!) +
          circle(x + dx, 250 + i, 4 + i * 0.6, '#2A1D18'),
      )
      .join('') +
    caller(x + 84, 366, 0.46, head(man(52, { ...smile, role: 'scholar', cloth: robes[8]! }))) +
    caller(x + 20, 376, 0.5, head(woman(8, { ...smile, cloth: gowns[4]! }))) +
    caller(x - 62, 380, 0.54, head(man(85, { ...smile, role: 'commoner', hat: 'straw', age: 'mature' }))) +
    caller(x + 74, 424, 0.66, head(woman(2, { ...smile, style: 'loops', cloth: gowns[7]! }))) +
    caller(
      x - 28,
      436,
      0.78,
      head(man(62, { ...smile, role: 'scholar', hat: 'topknot', age: 'young', cloth: robes[1]! })),
    ) +
    '</g>' +
    at(x + 2, 352, 0.92, draw('letter', tint(0)))
  );
};

/** `scene/clan/office`: the back of the room. The floor follows below. */
const wall = (): Picture => ({
  width,
  height: wallHeight,
  svg: inside(
    'office',
    true,
    wallHeight,
    wash(`M0 0H${width}V420H0Z`, '#D8B27A', '#F6E2B6') +
      line(
        Array.from({ length: 12 }, (_, i) => `M${i * 64} 60V420`).join(''),
        '#B98C54',
        3,
        'opacity=".35"',
      ) +
      wash(`M0 408H${width}V${wallHeight}H0Z`, '#A8623E', '#8A4A30') +
      line(`M0 410H${width}`, '#5C2A1A', 9) +
      line(
        [-4, -3, -2, -1, 0, 1, 2, 3, 4]
          .map((i) => `M${middle + i * 90} 414L${middle + i * 104} 490`)
          .join(''),
        '#5C2A1A',
        3,
        'opacity=".4"',
      ) +
      rect(0, 0, width, 56, '#2F6A56') +
      line(`M10 30H${width}`, gold.base, 10, 'stroke-dasharray="2 28"') +
      line(`M0 56H${width}`, gold.base, 3) +
      rect(0, 58, width, 14, '#2A1210', 'opacity=".2"'),
  ),
});

export const chair =
  ellipse(0, 2, 128, 15, '#2A0F0A', 'opacity=".4"') +
  wash(
    'M-92 -96V-236Q-92 -262 -60 -258Q-30 -284 0 -284Q30 -284 60 -258Q92 -262 92 -236V-96Z',
    '#B5332E',
    '#6B1713',
  ) +
  path('M-66 -104V-222Q-40 -252 0 -252Q40 -252 66 -222V-104Z', '#2F7A60') +
  path(
    'M-66 -104V-222Q-40 -252 0 -252Q40 -252 66 -222V-104Z',
    'none',
    `stroke="${gold.base}" stroke-width="4"`,
  ) +
  bond(0, -200, 20, gold.light) +
  line('M-108 0V-84M108 0V-84M-74 0V-60M74 0V-60', '#6B1713', 15) +
  rect(-122, -92, 244, 24, '#8C2A22', 'rx="8"') +
  path('M-92 -92Q-96 -124 -64 -122H64Q96 -124 92 -92Z', '#E3A33C') +
  path('M40 -122H64Q96 -124 92 -92H50Z', '#A8702A', 'opacity=".6"') +
  line('M-122 -150V-92M122 -150V-92', '#8C2A22', 13) +
  line('M-130 -152H-100M130 -152H100', gold.base, 13) +
  glow(0, -150, 100, 70, '#FFF3C8', 0.95) +
  at(-54, -206, 1.14, draw('seal', tint(2)));

/** The packed kettle, for dissolving the alliance. */
const packed =
  ellipse(0, 4, 150, 15, '#2A0F0A', 'opacity=".4"') +
  at(-160, -210, 0.62, childBust(7, 'girl').svg) +
  line('M-118 -62H132L156 -100', '#6B3A20', 13) +
  group(
    'translate(14 -136) rotate(-9)',
    line('M-66 -34Q-72 -118 0 -120Q72 -118 66 -34', '#4A2A20', 11) +
      path('M74 12Q116 4 106 -44L128 -54Q146 34 68 54Z', '#8A5636') +
      path('M100 -42L134 -56L130 -66L96 -52Z', gold.dark) +
      wash('M-98 4Q-98 -62 0 -62Q98 -62 98 4Q98 74 0 74Q-98 74 -98 4Z', '#D9945C', '#7A4428') +
      path('M34 -58Q98 -48 98 4Q98 74 0 74Q62 46 62 6Q62 -36 34 -58Z', '#4A2416', 'opacity=".35"') +
      path('M-56 -54Q-42 -82 0 -82Q42 -82 56 -54Q28 -46 0 -46Q-28 -46 -56 -54Z', '#B5733E') +
      circle(0, -88, 11, gold.base) +
      bond(-34, 8, 12, '#F0D9A8') +
      line('M6 -62Q-2 8 16 74M-94 26Q0 50 96 22', '#F3E4C2', 8) +
      line('M6 -62Q-2 8 16 74M-94 26Q0 50 96 22', '#B98C54', 3, 'stroke-dasharray="7 8"') +
      at(12, 38, 1, line('M0 0Q-28 -20 -22 -2T0 0Q28 -22 24 -2T0 0M0 0L-12 22M0 0L14 22', '#F3E4C2', 7)),
  ) +
  rect(-156, -72, 286, 20, '#9A6038', 'rx="5"') +
  rect(-156, -72, 286, 6, '#D9A06A', 'rx="3"') +
  [-92, 74]
    .map(
      (x) =>
        circle(x, -28, 33, '#4A2416') +
        circle(x, -28, 25, '#B87848') +
        line(
          `M${x - 24} -28H${x + 24}M${x} -52V-4M${x - 17} -45L${x + 17} -11M${x - 17} -11L${x + 17} -45`,
          '#4A2416',
          5,
        ) +
        circle(x, -28, 7, gold.base),
    )
    .join('');

/** `scene/clan/officeFloor`: the front of the room, for the chief. */
const floor = (): Picture => ({
  width,
  height: floorHeight,
  svg: inside(
    'officeFloor',
    false,
    floorHeight,
    wash(`M0 0H${width}V${floorHeight}H0Z`, '#8A4A30', '#4A2218') +
      line(
        [-4, -3, -2, -1, 0, 1, 2, 3, 4]
          .map((i) => `M${middle + i * 103} -4L${middle + i * 170} ${floorHeight}`)
          .join(''),
        '#2A0F0A',
        3,
        'opacity=".4"',
      ) +
      glow(middle, 120, 330, 170, '#FFD9A0', 0.4),
  ),
});

/** Pictures of the actions in this room. */
const corners: Record<string, { height: number; svg: string }> = {
  info: { height: wallHeight, svg: at(3, 0, 0.94, noticeBoard) },
  applications: { height: wallHeight, svg: door(172) },
  transfer: {
    height: floorHeight,
    svg:
      ellipse(172, 318, 166, 44, '#2F7A60') +
      ellipse(172, 318, 154, 37, 'none', `stroke="${gold.base}" stroke-width="3"`) +
      at(172, 316, 1, chair),
  },
  disband: { height: floorHeight, svg: at(170, 316, 1, packed) },
};

export const families: Family[] = [
  familyOf('room of the chief', 'scene/clan/', {
    ...Object.fromEntries(
      Object.entries(corners).map(([name, corner]) => [
        `office/${name}`,
        () => ({ width: middle, ...corner }),
      ]),
    ),
    office: wall,
    officeFloor: floor,
  }),
];
