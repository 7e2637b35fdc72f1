import { both, circle, ellipse, gold, gradient, group, line, path } from '../kit';
import type { Picture } from '../picture';
import { slim } from '../places/slim';
import { eye, eyes } from './face';
import { fullLength } from './figure';
import { behindMan, headgear } from './hats';
import { type Cloth, gowns, type Man, man, type Person, robes, woman } from './person';
import { dressMan } from './robes';

/** Colors of a painted face. */
type Paint = readonly [ground: string, eyes: string, flame: string];

interface Part {
  who: Person;
  paint?: Paint;
  /** Base and light color. Opera beards reach from ear to ear. */
  beard?: readonly [string, string];
  flags?: Cloth;
  plumes?: boolean;
  prop?: string;
}

const actor = (
  id: number,
  cloth: number,
  accent: number,
  role: 'general' | 'scholar' | 'commoner' = 'general',
) =>
  man(id, {
    role,
    age: 'mature',
    mood: 'stern',
    turn: 0,
    hat: role === 'general' ? 'helmet' : role === 'scholar' ? 'square' : 'wrap',
    beard: 'none',
    cloth: robes[cloth]!,
    accent: robes[accent]!,
    hands: role === 'scholar' ? 'free' : 'joined',
  });

const gong =
  line('M-6 -70V-36M-34 -60L0 -40L34 -60', '#6B4632', 6) +
  circle(0, 22, 62, gold.dark) +
  circle(0, 18, 62, '#E9BE62') +
  circle(0, 18, 44, 'none', `stroke="${gold.dark}" stroke-width="4"`) +
  circle(0, 18, 20, '#F9E3A4');

/** By number, from the extra to the queen. */
const troupe: Part[] = [
  { who: actor(601, 8, 6, 'commoner'), paint: ['#F4DDBE', '#FFFFFF', '#C4392E'] },
  {
    who: actor(602, 1, 4, 'commoner'),
    paint: ['#7FAECB', '#1F3A58', '#FFF3D6'],
    beard: ['#F2EBDD', '#C9BBA2'],
  },
  {
    who: actor(603, 2, 9, 'scholar'),
    paint: ['#6FB08E', '#1E4A3A', '#F6DC94'],
    beard: ['#2E2527', '#5C5052'],
  },
  {
    who: actor(604, 4, 0),
    paint: ['#F0B440', '#5A2418', '#C4392E'],
    beard: ['#C4392E', '#EE8A6A'],
    prop: gong,
  },
  {
    who: actor(605, 3, 5),
    paint: ['#B89AD0', '#3E2450', '#FFF3D6'],
    beard: ['#2E2527', '#5C5052'],
    flags: robes[3]!,
  },
  {
    who: actor(606, 0, 1),
    paint: ['#E4573F', '#2A1518', '#F9E3A4'],
    beard: ['#2E2527', '#5C5052'],
    flags: robes[1]!,
    plumes: true,
  },
  {
    who: woman(27, {
      role: 'sovereign',
      style: 'plain',
      mood: 'calm',
      turn: 0,
      cloth: gowns[5]!,
      accent: gowns[9]!,
      hands: 'joined',
    }),
    flags: gowns[9]!,
    plumes: true,
  },
];

const turned = (turn: number) => `<use href="#flag" transform="translate(100 214) rotate(${turn})"/>`;

/** Four flags on the back, the sign of a general. */
const flags = ([base, shade, trim]: Cloth) => {
  const half = turned(-58) + turned(-30);
  return `<defs><g id="flag">${
    line('M0 0V-250', gold.dark, 4.4) +
    path('M0 -242L66 -194L0 -130Z', base) +
    path('M0 -172H36L0 -130Z', shade) +
    line('M0 -242L66 -194L0 -130', trim, 4.4) +
    line('M22 -190h0', trim, 20) +
    line('M0 -250h0', gold.light, 10)
  }</g></defs>${both(half)}`;
};

const feathers =
  'M112 22C126 -52 170 -128 236 -112C276 -100 282 -58 262 -26M88 22C74 -52 30 -128 -36 -112C-76 -100 -82 -58 -62 -26';
const plume =
  line(feathers, '#6B3A22', 8) +
  line(feathers, '#EBC06A', 8, 'stroke-dasharray="4 13"') +
  line('M262 -26q-6 10 -13 14M-62 -26q6 10 13 14', '#C4392E', 5);

/** The parts of the costume that are visible in a silhouette. */
export const regalia = flags(gowns[9]!) + plume;

/** A crown of gold wire, mirrors and pompons. */
const crown = (color: string) =>
  path('M60 70Q54 34 76 18Q88 4 100 -8Q112 4 124 18Q146 34 140 70Q100 46 60 70Z', '#2F5F86') +
  path('M100 -8Q112 4 124 18Q146 34 140 70Q122 58 104 57Z', '#1F4264') +
  line('M60 70Q54 34 76 18Q88 4 100 -8Q112 4 124 18Q146 34 140 70', gold.base, 4) +
  path('M58 76Q56 64 66 60Q100 40 134 60Q144 64 142 76Q100 52 58 76Z', gold.base) +
  line('M58 76Q50 110 56 150M142 76Q150 110 144 150', '#F6DC94', 3) +
  line('M56 150V172M144 150V172', color, 8) +
  line('M61 50h0M78 18h0M139 50h0M122 18h0M100 2h0', color, 16) +
  line('M66 33h0M134 33h0', '#FFF3D6', 15) +
  line('M58 47h0M63 30h0M75 15h0M97 -1h0M119 15h0M131 30h0M136 47h0', '#FFFFFF', 5, 'opacity=".65"') +
  line('M82 41h0M118 41h0', '#8CC7AE', 10) +
  circle(100, 34, 11, gold.light) +
  circle(100, 34, 7, '#C4392E') +
  line('M74 64h0M88 59h0M100 57h0M112 59h0M126 64h0', '#FFF3D6', 6.4);

const keen = (size: number) =>
  eyes(100, 93.5, 15, size, 0, (look) =>
    group('rotate(-7)', eye('keen', '#2A1D18', look, 3) + line('M9 -3.5L15 -8', '#1E1214', 3)),
  );

const painted = ([ground, around, flame]: Paint, beard: Part['beard'], isClown: boolean) =>
  path(
    'M68 82C68 101 76 113 78 118C85 128 92 137 100 137C108 137 115 128 122 118C124 113 132 101 132 82C126 66 114 63 100 63C86 63 74 66 68 82Z',
    ground,
  ) +
  (isClown
    ? path('M100 80Q122 76 124 94Q120 112 100 112Q80 112 76 94Q78 76 100 80Z', around) +
      both(line('M76 78Q84 70 94 78', '#2A1D18', 4) + circle(80, 113, 7, '#E4573F', 'opacity=".8"')) +
      line('M88 123Q100 131 112 123', '#A92D23', 4)
    : both(
        path('M99 99Q94 84 84 80Q74 70 70 76Q64 92 76 104Q88 110 99 99Z', around) +
          line('M78 112Q88 112 86 124', around, 4),
      ) + path('M92 102H108L112 112Q100 118 88 112Z', '#FFF8EC')) +
  path('M100 62Q108 72 104 86Q100 92 96 86Q92 72 100 62Z', flame) +
  keen(1.12) +
  (beard
    ? path('M70 106Q84 121 100 119Q116 121 130 106Q140 170 122 226Q100 240 78 226Q60 170 70 106Z', beard[0]) +
      line(
        'M80 122Q78 180 86 224M92 124V230M108 124V230M120 122Q122 180 114 224',
        beard[1],
        2.4,
        'opacity=".8"',
      ) +
      path('M88 117Q100 113 112 117Q108 126 100 126Q92 126 88 117Z', '#8A1F1A')
    : '');

const shade = gradient({ color: '#D63A2E', opacity: 0.85 }, { color: '#E2553F', opacity: 0 }, 'out');
/** A painted face without a head, centered on 100, 98. */
export const mask = painted(['#E4573F', '#2A1518', '#F9E3A4'], undefined, false);

const rouge =
  shade.defs +
  both(ellipse(82, 87, 14, 9, shade.fill) + ellipse(79, 106, 13, 13, shade.fill)) +
  line('M77 94L67 87M123 94L133 87', '#1E1214', 3.4) +
  line('M92 82Q80 72 69 73M108 82Q120 72 131 73', '#1E1214', 4.4) +
  path('M92 119Q97 115 100 117.5Q103 115 108 119Q100 128 92 119Z', '#B5221E');

const onHead = (inside: string, y = -1) => group(`translate(-9 ${y}) scale(1.09)`, inside);
const measure = (inside: string) => group('translate(155 8) scale(1.25)', inside);

const looseHair = path('M58 80C42 120 46 160 42 196H158C154 160 158 120 142 80Z', '#2A2022');

/** Omits the face, which the paint covers. */
const faceless = (who: Man) => {
  const { behind = '', lower, chest, arms } = dressMan(who);
  return measure(
    behind +
      onHead(behindMan(who)) +
      path('M86 120L84 160C88 186 112 186 116 160L114 120Z', who.skin[1]) +
      lower +
      chest +
      arms +
      (who.role === 'general' ? '' : onHead(headgear(who))),
  );
};

/** A performer of the Midnight Opera in costume. */
export function performer(number: number): Picture {
  const part = troupe[Math.min(troupe.length, Math.max(1, number)) - 1]!;
  const { who, paint, beard, prop } = part;
  const isQueen = who.sex === 'woman';
  const face = paint ? painted(paint, beard, number === 1) : rouge;
  const jewel = paint?.[2] ?? '#E4573F';
  return slim({
    width: 560,
    height: 900,
    svg: group(
      'translate(42 134) scale(.85)',
      measure(
        (part.flags ? flags(part.flags) : '') +
          (part.plumes ? onHead(plume) : '') +
          (isQueen ? looseHair : ''),
      ) +
        (isQueen ? fullLength(who).svg : faceless(who)) +
        measure(
          onHead(face + (isQueen || who.role === 'general' ? crown(jewel) : ''), isQueen ? 4 : -1) +
            (prop ? group('translate(100 330)', prop) : ''),
        ),
    ),
  });
}
