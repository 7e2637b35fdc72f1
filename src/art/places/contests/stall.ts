import { both, circle, ellipse, gold, line, path, rect } from '../../kit';
import { childBust } from '../../people/children';
import { bust } from '../../people/figure';
import { gowns, man, robes, woman } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { lantern } from '../masonry';
import { at, glow, wash } from '../nature';

const width = 688;
const middle = width / 2;

/** The stall in front of the yamen, where boosts are sold. */
function stall(): Picture {
  const awning = Array.from({ length: 12 }, (_, i) => {
    const [color, deep] = i % 2 ? ['#F3E2BC', '#D9C08E'] : ['#C4392E', '#8F2A22'];
    const [top, low] = [44 + i * 50, i * 57.4];
    return (
      path(`M${top} 34h50L${low + 57.4} 106v18q-28.7 26 -57.4 0v-18Z`, color!) +
      path(`M${low} 106h57.4v18q-28.7 26 -57.4 0Z`, deep!, 'opacity=".55"')
    );
  });
  return {
    width,
    height: 420,
    svg:
      wash('M26 90H662V420H26Z', '#4A1F18', '#C4783E') +
      glow(middle, 260, 330, 190, '#FFDB94', 0.95) +
      both(rect(18, 90, 22, 330, '#8C2A22') + rect(31, 90, 9, 330, '#5A1815'), middle) +
      both(lantern(232, 172, 2.5, true), middle) +
      rect(26, 120, 636, 26, '#1C0808', 'opacity=".35"') +
      awning.join('') +
      rect(38, 24, 612, 14, '#6B241C', 'rx="4"') +
      line('M42 26H646', gold.base, 3),
  };
}

const steam = line('M-62 -66q-12 -14 0 -28t0 -26M62 -66q-12 -14 0 -28t0 -26', '#FFF8E6', 7, 'opacity=".75"');
const soup =
  steam +
  path('M-54 -58Q-50 0 -18 0H18Q50 0 54 -58Z', '#E9EFEA') +
  path('M24 -58H54Q50 0 18 0H0Q22 -14 24 -58Z', '#B9CCC8') +
  line('M-48 -34Q0 -22 48 -34', '#3E7FA0', 5) +
  ellipse(0, -58, 54, 12, '#F7F9F4') +
  ellipse(0, -56, 46, 9, '#D98A3A') +
  circle(-14, -57, 6, '#C4392E') +
  circle(12, -55, 5, '#F3CB6C');
const gavel =
  line('M-62 -64l-14 -8M-60 -44h-16M62 -64l14 -8M60 -44h16', '#FFF3D6', 6) +
  path('M-52 -34L-40 -60H48L56 -34V0H-52Z', '#6B2E1E') +
  path('M-52 -34L-40 -60H48L56 -34Z', '#B5693F') +
  path('M30 -34H56V0H30Z', '#4A1E14') +
  line('M-40 -17H18', gold.base, 4);
const books =
  path('M-56 0V-22H50V0Z', '#35587C') +
  path('M-46 -22V-44H58V-22Z', '#A9352C') +
  path('M-54 -44V-64H44V-44Z', '#3E826D') +
  path('M-40 -64V-84H52V-64Z', '#C48C38') +
  line('M-44 -11H40M-34 -33H48M-42 -54H34M-28 -74H42', '#FBF3E0', 5);

/** Sellers of the boosts: attack, health, skill. */
const sellers = [
  () =>
    bust(
      man(14, {
        role: 'official',
        hat: 'gauze',
        mood: 'stern',
        age: 'mature',
        beard: 'full',
        turn: 0,
        cloth: robes[3]!,
      }),
    ).svg + at(100, 250, 0.92, gavel),
  () =>
    bust(woman(3, { style: 'high', mood: 'smile', turn: 0, hair: ['#B9B2A8', '#E4DDD0'], cloth: gowns[7]! }))
      .svg + at(100, 250, 0.92, soup),
  () => childBust(3, 'boy').svg + at(100, 250, 0.92, books),
];

export const families: Family[] = [
  familyOf('stall of the yamen', 'scene/', {
    stall,
    ...Object.fromEntries(
      sellers.map((draw, i) => [`stall/${i}`, () => ({ width: 200, height: 250, svg: draw() })]),
    ),
  }),
];
