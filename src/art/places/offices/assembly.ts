import { both, circle, ellipse, fade, gold, gradient, group, line, path, pick, rect } from '../../kit';
import { bust } from '../../people/figure';
import { type Cloth, gowns, man, type Person, robes, woman } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { at, glow, wash } from '../nature';
import { tall } from '../outdoor';

const { width, height } = tall;
const middle = width / 2;
/** Lower edge of the wall. */
const floor = 462;

const cloudBand = (y: number, color: string) =>
  line(
    Array.from({ length: 9 }, (_, i) => `M${i * 90 - 30} ${y}q4 -26 30 -22q22 -14 34 8q18 0 16 14`).join(''),
    color,
    4,
  );

/** `scene/assembly`: the throne hall, with room for thirty people. */
function assembly(): Picture {
  const carpet = gradient('#9C3A34', '#5A1A22');
  const shine = gradient({ color: '#FFE7A8', opacity: 0.55 }, { color: '#FFE7A8', opacity: 0 });
  const rays = [-60, -40, -20, 0, 20, 40, 60]
    .map((turn) => path('M348 364L312 84H408L372 364Z', shine.fill, `transform="rotate(${turn} 360 364)"`))
    .join('');
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${floor}H0Z`, '#26506A', '#3E7C7A') +
      fade(0.22, [200, 262, 324, 386].map((y) => cloudBand(y, gold.light)).join('')) +
      circle(middle, 344, 190, '#F0C465') +
      circle(middle, 344, 172, '#C4473A') +
      shine.defs +
      `<defs><clipPath id="disc"><circle cx="360" cy="344" r="172"/></clipPath></defs><g clip-path="url(#disc)">${rays}</g>` +
      circle(middle, 344, 158, 'none', `stroke="${gold.light}" stroke-width="3" stroke-dasharray="4 14"`) +
      both(
        rect(20, 100, 40, floor - 80, '#A9352C') +
          rect(27, 100, 7, floor - 80, '#FFFFFF', 'opacity=".2"') +
          rect(48, 100, 12, floor - 80, '#2A0B0A', 'opacity=".28"'),
        middle,
      ) +
      carpet.defs +
      rect(0, floor, width, height - floor, carpet.fill) +
      fade(0.12, Array.from({ length: 9 }, (_, i) => cloudBand(floor + 110 + i * 130, gold.light)).join('')) +
      both(
        line(`M7 ${floor}V${height}`, gold.base, 5) + line(`M15 ${floor}V${height}`, gold.dark, 3),
        middle,
      ) +
      glow(middle, floor + 160, 420, 260, '#FFC98A', 0.35),
  };
}

/** `scene/assembly/desk`: the sovereign's desk. */
const desk = (): Picture => {
  const wood = gradient('#8A2A24', '#4A1310');
  return {
    width: 460,
    height: 84,
    svg:
      wood.defs +
      path('M26 22H434L444 84H16Z', wood.fill) +
      rect(0, 4, 460, 20, gold.base, 'rx="8"') +
      rect(0, 4, 460, 7, gold.light, 'rx="3.5"') +
      both(
        line('M54 70q-6 -26 18 -30q22 0 18 18q-8 12 -18 4M104 66q6 -22 28 -18q18 6 8 18', gold.base, 5) +
          circle(182, 56, 9, gold.base),
        230,
      ) +
      circle(230, 54, 20, gold.base) +
      circle(230, 54, 11, '#C4473A'),
  };
};

const brocades = [
  ['#4F9A82', '#2B6350'],
  ['#D9A04A', '#9A6420'],
  ['#5B8FB4', '#2F5C80'],
  ['#A878AE', '#6B4676'],
] as const;

/** `scene/assembly/mat1`: the cushion of a free seat. */
const mat = (number: number): Picture => {
  const [cloth, shade] = pick(brocades, number - 1);
  const petal = 'M66 28Q54 18 66 8Q78 18 66 28Z';
  return {
    width: 132,
    height: 78,
    svg:
      ellipse(66, 68, 64, 9, '#1E0A10', 'opacity=".4"') +
      path('M6 30Q2 8 66 6Q130 8 126 30L131 48Q132 70 66 70Q0 70 1 48Z', shade) +
      path('M6 28Q6 5 66 5Q126 5 126 28Q124 46 66 46Q8 46 6 28Z', cloth) +
      ellipse(66, 25.5, 49, 14, 'none', `stroke="${gold.light}" stroke-width="2" opacity=".7"`) +
      fade(
        0.8,
        [-58, 0, 58].map((turn) => path(petal, gold.light, `transform="rotate(${turn} 66 32)"`)).join(''),
      ) +
      line('M2 52Q6 66 66 66Q126 66 130 52', gold.base, 2.6) +
      line('M7 31Q10 46 66 46Q122 46 125 31', gold.light, 1.6, 'opacity=".6"'),
  };
};

const cup = (x: number) =>
  line(`M${x - 5} 6q-5 -6 0 -12M${x + 5} 6q-5 -6 0 -12`, '#FFF3D6', 2.4, 'opacity=".55"') +
  path(`M${x - 13} 10h26l-4 14h-18z`, '#F4EFDF') +
  path(`M${x + 3} 10h10l-4 14h-8z`, '#CBD3CB') +
  line(`M${x - 12} 14h24`, '#35587C', 2);
const scroll = (x: number) =>
  rect(x - 20, 13, 40, 11, '#F3E4C2', 'rx="5"') +
  rect(x - 5, 12, 8, 13, '#A9352C') +
  circle(x + 20, 18.5, 5.5, '#B99A5C');
const oranges = (x: number) =>
  circle(x - 9, 15, 8, '#E0862E') +
  circle(x + 9, 15, 8, '#E0862E') +
  circle(x, 6, 8, '#EE9C42') +
  line(`M${x} -1l4 -4`, '#3E826D', 3);
const books = (x: number) =>
  rect(x - 18, 16, 38, 8, '#35587C', 'rx="1.5"') +
  rect(x - 15, 8, 34, 8, '#3E826D', 'rx="1.5"') +
  rect(x - 18, 18, 38, 2, '#FFF3D6', 'opacity=".5"');

const refreshments = [
  cup(46) + scroll(98),
  oranges(44) + cup(104),
  books(44) + cup(104),
  scroll(50) + cup(104),
];

/** `scene/assembly/table1`: the low table of a seat, with refreshments. */
const table = (number: number): Picture => {
  const wood = gradient('#7A231D', '#3F0F0E');
  return {
    width: 152,
    height: 76,
    svg: group(
      'translate(0 12)',
      wood.defs +
        ellipse(76, 60, 74, 5, '#1E0A10', 'opacity=".4"') +
        line('M16 34V58M136 34V58', '#2A0B0A', 10) +
        path('M12 32H140V52H12Z', wood.fill) +
        rect(2, 22, 148, 11, '#A8483A', 'rx="4"') +
        rect(2, 22, 148, 3.5, gold.base, 'rx="1.75"') +
        rect(17, 36, 118, 12, 'none', `rx="3" stroke="${gold.base}" stroke-width="1.4" opacity=".55"`) +
        at(0, -5, 1.25, pick(refreshments, number - 1)),
    ),
  };
};

const official = (id: number, robe: number, more: object = {}) =>
  man(id, { role: 'official', hat: 'gauze', cloth: robes[robe]!, turn: 0, ...more });

const people: Person[] = [
  official(35, 3, { age: 'young', mood: 'smile' }),
  official(22, 1, { age: 'mature', mood: 'calm' }),
  woman(207, { style: 'side', mood: 'smile', cloth: gowns[3]!, turn: 0 }),
  official(47, 2, { age: 'old', mood: 'smile' }),
  man(14, { role: 'scholar', hat: 'square', age: 'mature', mood: 'stern', cloth: robes[8]!, turn: 0 }),
  official(58, 6, { age: 'young', mood: 'calm', hat: 'tall' }),
  woman(212, { style: 'high', mood: 'calm', cloth: gowns[9]!, turn: 0 }),
  man(62, { role: 'scholar', hat: 'scarf', age: 'old', mood: 'calm', cloth: robes[5]!, turn: 0 }),
];

/** The knees of a seated person. */
const lap = ([base, shade, trim]: Cloth) =>
  path(
    'M100 214Q30 206 -4 244Q-26 272 -6 284Q30 296 100 296Q170 296 206 284Q226 272 204 244Q170 206 100 214Z',
    base,
  ) +
  path('M150 211Q184 216 204 244Q226 272 206 284Q184 292 150 294Q196 262 150 211Z', shade) +
  line('M-10 281Q30 293 100 293Q170 293 210 281', trim, 5) +
  line('M100 216Q92 250 100 292M72 232Q30 236 14 268M128 232Q170 236 186 268', shade, 4);

/** `scene/assembly/seated1`: a person on a taken seat. */
const seated = (number: number): Picture => {
  const person = pick(people, number - 1);
  return {
    width: 160,
    height: 176,
    svg: group('translate(80 14) scale(.54) translate(-100 0)', bust(person).svg + lap(person.cloth)),
  };
};

/** `scene/assembly/here`: marks the seat to choose. */
const here = (): Picture => {
  const fill = gradient('#FFF3C8', '#EDA13C');
  const d = 'M18 6H34V24H45L26 44L7 24H18Z';
  return {
    width: 52,
    height: 52,
    svg:
      fill.defs +
      path(d, '#3F0F0E', 'stroke="#3F0F0E" stroke-width="8" stroke-linejoin="round"') +
      path(d, fill.fill, 'stroke="#FFF9E6" stroke-width="2" stroke-linejoin="round"'),
  };
};

const numberedFamily = (
  name: string,
  what: string,
  count: number,
  draw: (number: number) => Picture,
): Family => ({
  name,
  paths: new RegExp(`^scene/assembly/${what}(\\d+)$`),
  draw: ([, number]) => draw(Number(number)),
  samples: Array.from({ length: count }, (_, i) => `scene/assembly/${what}${i + 1}`),
});

export const families: Family[] = [
  familyOf('assembly', 'scene/', { assembly, 'assembly/desk': desk, 'assembly/here': here }),
  numberedFamily('cushions of the council', 'mat', brocades.length, mat),
  numberedFamily('tables of the council', 'table', refreshments.length, table),
  numberedFamily('people of the council', 'seated', people.length, seated),
];
