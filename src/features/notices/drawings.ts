/*
 * Builds the picture of a herald who beats a gong while a boy covers his ears, as strings of SVG.
 * The gong, the boy and the herald are each drawn in their own coordinates, and crier() places
 * them with at(), which moves and scales them. Strings joined later are painted over earlier ones,
 * so their order decides what covers what. The finished picture is exported through familyOf()
 * under 'notices'.
 */
import { both, circle, gold, line, path, rect } from '../../art/kit';
import { childBust } from '../../art/people/children';
import { hand } from '../../art/people/cloth';
import { headOf } from '../../art/people/figure';
import { man, robes } from '../../art/people/person';
import { dressMan } from '../../art/people/robes';
import { type Family, familyOf, type Picture } from '../../art/picture';
import { at, glow } from '../../art/places/nature';

/**
 * crier() also reads cloth and skin from this figure, so the separately drawn arm keeps matching
 * the body when the looks change here.
 */
const herald = man(8, {
  role: 'commoner',
  hat: 'wrap',
  age: 'young',
  beard: 'none',
  mood: 'smile',
  turn: -1,
  hands: 'free',
  cloth: robes[2]!,
  accent: robes[0]!,
});

/**
 * Goes to hand() in the place where crier() passes herald.skin, so these two tones color the boy's
 * hand.
 */
const ears = ['#F5D8BB', '#DFB08C'] as const;

/** A brass gong in a lacquered frame. Its center is the origin. */
const gong =
  both(
    path('M-118 190V-104Q-118 -112 -110 -112H-98Q-90 -112 -90 -104V190Z', '#7A231D') +
      rect(-118, -60, 28, 10, gold.base) +
      rect(-118, 70, 28, 10, gold.base),
    0,
  ) +
  path(
    'M-150 -98Q-154 -124 -130 -122H130Q154 -124 150 -98Q136 -106 122 -102H-122Q-136 -106 -150 -98Z',
    '#8F2A22',
  ) +
  line('M-124 -113H124', '#D9694F', 4) +
  line('M-44 -102L-34 -74M44 -102L34 -74', '#F9E3A4', 5) +
  circle(0, 0, 84, gold.dark) +
  circle(0, -3, 80, '#D9A441') +
  circle(0, -3, 62, '#E8BD62') +
  circle(0, -3, 62, 'none', `stroke="${gold.dark}" stroke-width="3"`) +
  circle(0, -3, 30, '#F3D588', `stroke="${gold.dark}" stroke-width="3"`) +
  line('M-66 -24Q-56 -56 -26 -68', '#FFF3D6', 7, 'opacity=".8"');

/** A boy who covers his ears. */
const listener = (): string => {
  const { svg } = childBust(6, 'boy');
  return (
    svg +
    both(
      path('M36 250Q10 200 34 128L62 138Q56 190 76 222Z', '#E6A08E') +
        line('M40 240Q18 196 38 138', '#C4776A', 4) +
        at(48, 118, 1.7, hand(0, 0, 10, ears)),
    )
  );
};

/** A herald who beats a gong. */
function crier(): Picture {
  // The raised arm is not part of the figure, so its sleeve is drawn here in the colors of the
  // herald's robe.
  const [base, shade, trim] = herald.cloth;
  const sleeve =
    path('M352 212Q300 224 262 218Q232 208 208 172L168 202Q190 262 238 286Q290 306 350 300Z', base) +
    path(
      'M352 270Q300 284 250 262Q214 244 186 228Q206 268 238 286Q290 306 350 300Z',
      shade,
      'opacity=".55"',
    ) +
    line('M208 172L168 202', trim, 11);
  // The order matters: the sleeve covers the chest, the stick covers the sleeve, and the hand
  // comes last to close around the stick. The gong's center lies at (150, 150), so the mallet head
  // at (148, 128) lands inside its inner ring of radius 30.
  return {
    width: 640,
    height: 330,
    svg:
      glow(320, 170, 310, 180, '#FFE3A0', 0.8) +
      at(150, 150, 1, gong) +
      at(490, 128, 0.82, listener()) +
      at(278, 10, 1.22, dressMan(herald).chest + headOf(herald)) +
      sleeve +
      line('M196 196L150 132', '#6B4A33', 11) +
      circle(148, 128, 19, '#C4392E', 'stroke="#7A211D" stroke-width="3"') +
      at(188, 182, 1.6, hand(0, 0, -35, herald.skin)),
  };
}

export const families: Family[] = [familyOf('notices', 'notice/', { crier })];
