import { circle, ellipse, gold, group, line, path, rect } from '../../kit';
import { gowns, man, robes, woman } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { building } from '../buildings';
import { guest } from '../crowd';
import { at, dice, farPagoda, glow, mist, mountains, pine, plant, sun, wash } from '../nature';
import { banner } from './hall';

const width = 680;
const height = 452;
const smile = { mood: 'smile' } as const;

/** Center and radius of the magnifying glass. */
const glass = { x: 428, y: 232, r: 176 };

/** A house with lit windows at night. */
const hut = (x: number, y: number, scale: number, cloth: string): string =>
  at(
    x,
    y,
    scale,
    glow(0, -18, 60, 40, '#FFC566', 0.55) +
      rect(-24, -26, 48, 26, '#2A2E4A') +
      path('M-40 -24Q-22 -34 -16 -50H16Q22 -34 40 -24Z', '#1B2038') +
      rect(-13, -20, 10, 13, '#FFD88C') +
      rect(4, -20, 10, 13, '#FFD88C') +
      line('M30 0V-66', '#1B2038', 3) +
      path('M31 -66H52L46 -57L52 -48H31Z', cloth),
  );

/** `scene/clan/village`: a village with many lights at night. */
function village(): Picture {
  const cloths = ['#C4392E', '#5B9CC9', '#EDA13C', '#A673BE', '#5FAE84'];
  const spots = [
    [44, 268, 0.62],
    [128, 250, 0.5],
    [212, 262, 0.56],
    [640, 262, 0.6],
    [610, 330, 0.84],
    [60, 336, 0.8],
    [176, 326, 0.76],
    [664, 410, 1.1],
    [30, 420, 1.1],
  ];
  return {
    width,
    height,
    svg:
      '<defs><clipPath id="village"><path d="M0 18Q0 0 18 0H662Q680 0 680 18V452H0Z"/></clipPath></defs><g clip-path="url(#village)">' +
      wash(`M0 0H${width}V${height}H0Z`, '#16224A', '#6F6A98') +
      sun(96, 112, 26, '#FFF3CC') +
      Array.from({ length: 26 }, (_, i) =>
        circle((i * 197) % width, 20 + ((i * 83) % 150), 1.8, '#FFF3CC', 'opacity=".8"'),
      ).join('') +
      mountains(width, 268, 120, '#4A4F86', 6, 0.9) +
      farPagoda(300, 236, 0.8, '#2E3366') +
      wash(`M0 250Q170 214 340 240T680 236V452H0Z`, '#43507E', '#222A4E') +
      spots.map(([x = 0, y = 0, size = 1], i) => hut(x, y, size, cloths[i % 5]!)).join('') +
      mist(100, 300, 260, 22, 0.35, '#C9CCF0') +
      mist(520, 380, 260, 26, 0.35, '#C9CCF0') +
      '</g>' +
      path('M3 452V20Q3 3 20 3H660Q677 3 677 20V452', 'none', `stroke="#4E1513" stroke-width="6"`) +
      path('M5 452V22Q5 5 22 5H658Q675 5 675 22V452', 'none', `stroke="${gold.base}" stroke-width="2.4"`),
  };
}

/** The old man who holds the glass. */
const seeker = at(
  -6,
  146,
  1.24,
  guest(
    man(88, {
      ...smile,
      role: 'commoner',
      age: 'old',
      hat: 'wrap',
      beard: 'long',
      turn: 1,
      cloth: robes[7]!,
      accent: robes[4]!,
    }),
    0.5,
  ),
);

const { x, y, r } = glass;

/** The brass rim and the handle of the glass. */
const frame =
  group(
    `translate(${x} ${y}) rotate(38)`,
    rect(-13, r + 2, 26, 150, '#3A1A10', 'rx="11"') +
      rect(-12, r + 14, 24, 136, '#A8602E', 'rx="10"') +
      rect(-8, r + 18, 7, 128, '#E0A070', 'rx="3"') +
      rect(-17, r + 2, 34, 20, gold.base, 'rx="5"'),
  ) +
  circle(x, y, r + 4, 'none', 'stroke="#3A1A10" stroke-width="26"') +
  circle(x, y, r + 4, 'none', `stroke="${gold.base}" stroke-width="19"`) +
  circle(x, y, r + 9, 'none', `stroke="${gold.light}" stroke-width="4"`) +
  circle(x, y, r - 5, 'none', `stroke="${gold.dark}" stroke-width="3"`);

const hand =
  path('M150 452Q190 408 248 396L276 432L270 452Z', '#8C5A3C') +
  path('M214 452Q240 438 272 426L262 410Q214 424 184 452Z', '#653E28') +
  line('M246 396L278 434', '#F0D9A8', 9) +
  ellipse(286, 409, 28, 23, '#EDC6A1', 'transform="rotate(-42 286 409)"') +
  line('M272 388L294 412M284 380L306 402M297 376L315 393', '#CF9C76', 4.5);

/** The view through the glass: mist, or the house of an alliance. */
const view = (isFound: boolean): string =>
  isFound
    ? wash(`M${x - r} ${y - r}h${2 * r}v${2 * r}h${-2 * r}Z`, '#F0A46E', '#FFE9B4') +
      glow(x, y + 20, r * 1.1, r, '#FFF3C8', 0.95) +
      mountains(width, y + 60, 110, '#B5766A', 9, 0.55) +
      plant(pine, x - 152, y + 92, 1.3) +
      plant(pine, x + 156, y + 92, 1.2) +
      building('clan', x, y + 92, 1.42) +
      wash(`M${x - r} ${y + 88}h${2 * r}v${r}h${-2 * r}Z`, '#E8C694', '#B5834E') +
      banner(x - 116, y - 70, 0.62) +
      banner(x + 116, y - 70, 0.62) +
      [
        [-98, 0.4, man(13, { ...smile, role: 'scholar', age: 'old', beard: 'long', cloth: robes[4]! })],
        [-50, 0.44, woman(3, { ...smile, cloth: gowns[0]! })],
        [50, 0.44, man(31, { ...smile, role: 'official', cloth: robes[1]! })],
        [98, 0.4, woman(14, { ...smile, cloth: gowns[3]! })],
        [
          0,
          0.52,
          woman(3, {
            ...smile,
            age: 'old',
            style: 'plain',
            role: 'commoner',
            cloth: ['#2F7A60', '#1F5443', '#F6DC94'],
          }),
        ],
      ]
        .map(([dx, size, person]) => {
          const s = size as number;
          return at(x + (dx as number) - 100 * s, y + 172 - 250 * s, s, guest(person as never, 0.5));
        })
        .join('')
    : wash(`M${x - r} ${y - r}h${2 * r}v${2 * r}h${-2 * r}Z`, '#8A90C4', '#4E5690') +
      mist(x - 60, y + 30, r, 40, 0.6, '#E4E6FA') +
      mist(x - 20, y - 50, r, 34, 0.4, '#E4E6FA');

/** `scene/clan/lens`: the glass above the village. `scene/clan/lensFound`: an alliance has been found. */
const lensPicture = (isFound: boolean): Picture => {
  const roll = dice(4);
  return {
    width,
    height,
    svg:
      (isFound ? glow(x, y, r * 1.75, r * 1.6, '#FFD890', 0.8) : '') +
      seeker +
      `<defs><clipPath id="glass"><circle cx="${x}" cy="${y}" r="${r}"/></clipPath></defs><g clip-path="url(#glass)">${view(isFound)}</g>` +
      frame +
      line(
        `M${x - 128} ${y - 70}Q${x - 104} ${y - 118} ${x - 56} ${y - 138}`,
        '#FFFFFF',
        11,
        'opacity=".75"',
      ) +
      line(`M${x - 140} ${y - 32}l3 -12`, '#FFFFFF', 11, 'opacity=".75"') +
      hand +
      (isFound
        ? Array.from({ length: 18 }, () => {
            const [turn, far] = [roll() * 6.3, r + 24 + roll() * 50];
            return circle(x + Math.cos(turn) * far, y + Math.sin(turn) * far, 2 + roll() * 2.4, '#FFE9A8');
          }).join('')
        : ''),
  };
};

export const families: Family[] = [
  familyOf('search for an alliance', 'scene/clan/', {
    village,
    lens: () => lensPicture(false),
    lensFound: () => lensPicture(true),
  }),
];
