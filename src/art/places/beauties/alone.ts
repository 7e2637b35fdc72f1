import { both, circle, cream, ellipse, gold, group, line, path, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { cat } from '../animals';
import { at } from '../nature';

const wood = '#7A4630';
const dark = '#4A281B';

/** The doorway of a parlour, which these pictures fill. */
const doorway = { left: 146, width: 368, top: 112, foot: 690 };

const leaf = (x: number) =>
  rect(x, 136, 156, 296, '#FFE2AE') +
  line(`M${x + 39} 136V432M${x + 78} 136V432M${x + 117} 136V432`, wood, 6) +
  line(`M${x} 196h156M${x} 256h156M${x} 316h156M${x} 376h156`, wood, 6) +
  rect(x, 472, 156, 190, dark) +
  path(`M${x + 78} 502l46 66l-46 66l-46 -66z`, wood);

/** A locked door. */
const lockedDoor =
  rect(doorway.left, doorway.top, doorway.width, doorway.foot - doorway.top, wood) +
  leaf(162) +
  leaf(342) +
  rect(338, 248, 164, 186, '#3A2340') +
  circle(462, 292, 15, '#FFE9B8', 'opacity=".8"') +
  rect(326, 430, 188, 16, '#A86F4A', 'rx="4"') +
  at(418, 432, 1.35, cat.sits) +
  line('M330 112V688', dark, 6) +
  rect(304, 480, 52, 40, gold.base, 'rx="6"') +
  line('M314 480Q314 456 330 456Q346 456 346 480', gold.dark, 7) +
  circle(330, 497, 5, dark) +
  line('M330 498V509', dark, 4);

const curd = (x: number, y: number) =>
  path(`M${x} ${y}l16 -14h62l-12 14z`, '#FFFFFF') +
  rect(x, y, 66, 34, cream) +
  path(`M${x + 66} ${y}l12 -14v34l-12 14z`, '#DCCDB0');

/** A table with bean curd. */
const curdTable =
  ellipse(330, 690, 190, 18, '#2A120C', 'opacity=".35"') +
  both(rect(168, 570, 18, 118, dark), 330) +
  rect(140, 548, 380, 28, wood, 'rx="6"') +
  rect(166, 530, 328, 20, '#C79058', 'rx="4"') +
  [186, 286, 386].map((x) => curd(x, 498)).join('') +
  [236, 336].map((x) => curd(x, 452)).join('') +
  line(
    'M262 416q-14 -18 0 -36t0 -34M330 404q-14 -18 0 -36t0 -34M398 416q-14 -18 0 -36t0 -34',
    '#FFFFFF',
    9,
    'opacity=".6"',
  );

/** A hat that the wind has blown away. */
const lostHat =
  line(
    'M96 330Q230 250 330 318T560 270M70 420Q190 370 250 410M420 420Q520 380 600 410',
    '#FFF8E6',
    9,
    'opacity=".75"',
  ) +
  line('M560 270Q606 250 590 220Q566 204 556 228', '#FFF8E6', 9, 'opacity=".75"') +
  group(
    'translate(330 360) rotate(-22) scale(1.5)',
    both(
      path('M50 18Q92 6 118 16Q122 26 116 32Q88 30 50 30Z', '#2A2022') + line('M54 24H112', '#57454A', 2.4),
      0,
    ) +
      path('M-52 32Q-56 -6 -34 -12Q-34 -46 0 -48Q34 -46 34 -12Q56 -6 52 32Q0 48 -52 32Z', '#2A2022') +
      line('M-34 -10Q0 2 34 -10M-50 20Q0 36 50 20', '#57454A', 4) +
      path('M0 -8L9 2L0 12L-9 2Z', gold.base),
  );

const scene = (svg: string) => (): Picture => ({ width: 660, height: 1060, svg });

/** `scene/alone/1016`: what a visit without a host shows, by role id. */
export const families: Family[] = [
  familyOf('nobody at home', 'scene/alone/', {
    1016: scene(lockedDoor),
    1017: scene(curdTable),
    1018: scene(lostHat),
  }),
];
