import { both, circle, ellipse, gold, gradient, line, path, pick, quality, rect } from '../../kit';
import { bust } from '../../people/figure';
import { man, robes } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw, type ObjectKind, tint } from '../../things/objects';
import { skin } from '../../things/skins/shapes';
import { cat } from '../animals';
import { at, branch, glow, mountains, rays, sun, wash } from '../nature';
import { tall } from '../outdoor';

const { width, height } = tall;
const middle = width / 2;
/** Upper edge of the cabinet. */
const top = 398;

/** The large vessel on the cabinet. */
const vessel = at(
  0,
  0,
  1,
  path('M-62 -54L-72 0H-50L-40 -54ZM62 -54L72 0H50L40 -54ZM-10 -50V0H10V-50Z', '#B07A26') +
    wash('M-92 -150H92Q96 -48 56 -40H-56Q-96 -48 -92 -150Z', '#F6D98A', '#B57C24') +
    path('M40 -150H92Q96 -48 56 -40H20Q54 -70 40 -150Z', '#8E5F1F', 'opacity=".45"') +
    rect(-100, -164, 200, 18, gold.base, 'rx="7"') +
    line('M-92 -160H60', '#FFF6D4', 4) +
    both(line('M-72 -164V-198H-44V-164', gold.base, 13) + line('M-76 -196H-48', '#FFF0BE', 3), 0) +
    line(
      'M-70 -120h22v20h-12v-10M-30 -120h22v20h-12v-10M10 -120h22v20h-12v-10M50 -120h22v20h-12v-10',
      '#8E5F1F',
      5,
    ) +
    line('M-78 -84H78', '#8E5F1F', 3) +
    line('M-76 -132Q-78 -80 -60 -60', '#FFF6D4', 6, 'opacity=".8"'),
);

const vase = (main: string, shade: string, twig: boolean) =>
  (twig ? at(-4, -88, 0.5, `<g transform="rotate(-62)">${branch(0, 0)}</g>`) : '') +
  path('M-14 -92H14L11 -76Q36 -62 28 -28Q24 0 14 0H-14Q-24 0 -28 -28Q-36 -62 -11 -76Z', main) +
  path('M6 -92H14L11 -76Q36 -62 28 -28Q24 0 14 0H4Q22 -40 6 -72Z', shade, 'opacity=".5"') +
  line('M-27 -44H27M-25 -30H26', gold.light, 3) +
  line('M-20 -62Q-26 -50 -22 -36', '#FFFFFF', 4, 'opacity=".6"');

const keeper = bust(
  man(22, {
    role: 'commoner',
    hat: 'wrap',
    age: 'old',
    beard: 'long',
    mood: 'smile',
    turn: -1,
    cloth: robes[3]!,
  }),
).svg;

const duster =
  line('M30 60L-34 -6', '#8C6242', 8) +
  path(
    'M-26 -2Q-44 -44 -84 -44Q-70 -34 -76 -24Q-92 -26 -100 -12Q-84 -8 -86 4Q-74 14 -56 8Q-40 18 -26 -2Z',
    '#F6EBD6',
  ) +
  line('M-36 -8L-78 -34M-38 -4L-88 -12M-40 2L-70 4', '#CDB78E', 3);

/** The trophy cabinet behind the list. */
function cabinet(): Picture {
  const wood = gradient('#6B3A28', '#3A1C14');
  const ray = gradient({ color: '#FFF6D0', opacity: 1 }, { color: '#FFF6D0', opacity: 0.1 }, 'out');
  const carving = Array.from({ length: 12 }, (_, i) => `M${16 + i * 58} ${top + 42}q14 -20 28 0t28 0`).join(
    '',
  );
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${top}H0Z`, '#EBD3A0', '#F9EAC6') +
      ray.defs +
      path(rays(middle, 330, 460, 26), ray.fill) +
      glow(middle, 310, 250, 200, '#FFFAE4', 1) +
      circle(142, 226, 92, '#A9352C') +
      circle(142, 226, 82, '#FBE6B4') +
      '<defs><clipPath id="pane"><circle cx="142" cy="226" r="80"/></clipPath></defs><g clip-path="url(#pane)">' +
      sun(176, 190, 18, '#E4573F') +
      mountains(260, 306, 90, '#7E9AA0', 6, 0.8) +
      '</g>' +
      line('M62 226H222M142 146V306', '#A9352C', 5) +
      at(572, top + 4, 1.06, `<g transform="translate(-100 -236)">${keeper}</g>`) +
      at(506, top - 78, 1, duster) +
      at(72, top, 0.8, cat.sleeps) +
      at(206, top, 0.94, vase('#7FA9B8', '#35587C', false)) +
      at(middle, top, 1, vessel) +
      at(668, top, 1, vase('#C4473A', '#7A1D1A', true)) +
      wood.defs +
      rect(0, top + 20, width, height - top, wood.fill) +
      rect(0, top + 26, width, 34, '#2E1512') +
      line(carving, gold.base, 3.4, 'opacity=".75"') +
      wash(`M-8 ${top - 4}H${width + 8}V${top + 24}H-8Z`, '#B9794A', '#7A4630') +
      line(`M0 ${top - 2}H${width}`, '#F0C78E', 4) +
      line(`M0 ${top + 24}H${width}`, '#2A0F0A', 4),
  };
}

/** A compartment of the cabinet. */
const shelf = (upper: string, lower: string): Picture => {
  const ground = gradient(upper, lower);
  return skin({
    size: [120, 120],
    slice: [24, 24, 24, 34],
    svg:
      rect(0, 0, 120, 120, '#4A2620') +
      ground.defs +
      rect(9, 4, 102, 102, ground.fill) +
      rect(9, 4, 102, 9, '#5A3214', 'opacity=".22"') +
      rect(9, 4, 6, 102, '#5A3214', 'opacity=".12"') +
      rect(0, 100, 120, 16, '#A86A42') +
      rect(0, 100, 120, 4, '#E8B982') +
      rect(0, 114, 120, 6, '#2E1512') +
      rect(0, 0, 4, 100, '#8A5234') +
      rect(116, 0, 4, 100, '#8A5234'),
  });
};

/** Objects on the medals, by kind of achievement from 101 on. */
const signs: ObjectKind[] = [
  'tea',
  'hat',
  'token',
  'seal',
  'hairpin',
  'lantern',
  'silk',
  'coin',
  'grain',
  'helmet',
  'scroll',
  'sword',
  'fan',
  'flower',
  'jade',
  'book',
  'letter',
  'laurel',
  'key',
  'shield',
  'gourd',
  'chest',
  'pearl',
];

function medal(kind: number): Picture {
  const { bright, deep, ground } = quality(2 + (kind % 5));
  const disc = gradient('#FFFBEA', ground, 'out');
  return {
    width: 112,
    height: 124,
    svg:
      ellipse(56, 116, 44, 7, '#3A1C14', 'opacity=".35"') +
      path('M18 96Q56 124 94 96L100 116H12Z', '#4A2620') +
      line('M20 99Q56 125 92 99', '#B9794A', 4) +
      disc.defs +
      circle(56, 56, 53, gold.dark) +
      circle(56, 54, 52, gold.base) +
      line('M12 40Q22 14 48 6', '#FFF6D4', 5) +
      circle(56, 54, 43, deep) +
      circle(56, 55, 40, bright) +
      circle(56, 56, 38, disc.fill) +
      at(22, 21, 0.71, draw(pick(signs, kind - 101), tint(kind))),
  };
}

export const families: Family[] = [
  familyOf('trophies', '', {
    'scene/trophies': cabinet,
    'skin/shelf': () => shelf('#F3E2BA', '#FBF3E0'),
    'skin/shelfLit': () => shelf('#FFE9A8', '#FFF8E0'),
  }),
  {
    name: 'medals',
    paths: /^image\/vamdo\/achievement\/achievement\.plist\/(\d+)$/,
    draw: ([, kind]) => medal(Number(kind)),
    samples: signs.map((_, i) => `image/vamdo/achievement/achievement.plist/${101 + i}`),
  },
];
