import { circle, gold, group, line, path } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { glow } from '../nature';

const [width, height] = [760, 470];
const root = { x: 380, y: 400 };
const count = 11;

const vane = 'M0 0Q-16 -150 -44 -258Q-52 -340 0 -372Q52 -340 44 -258Q16 -150 0 0Z';
const barbs = Array.from({ length: 9 }, (_, i) => {
  const y = -110 - i * 26;
  const reach = 10 + i * 3.4;
  return `M0 ${y}L${-reach} ${y - 18}M0 ${y}L${reach} ${y - 18}`;
}).join('');

const lit =
  path(vane, '#2F7F72') +
  path('M0 0Q16 -150 44 -258Q52 -340 0 -372Z', '#1F5E5C') +
  line(barbs, '#8CC7AE', 3, 'opacity=".7"') +
  path('M0 -360Q-40 -338 -36 -296Q-32 -250 0 -242Q32 -250 36 -296Q40 -338 0 -360Z', '#E3B65A') +
  path('M0 -350Q-30 -330 -28 -296Q-24 -260 0 -254Q24 -260 28 -296Q30 -330 0 -350Z', '#3E9C8C') +
  path('M0 -338Q-20 -322 -18 -298Q-14 -272 0 -268Q14 -272 18 -298Q20 -322 0 -338Z', '#2B4F8C') +
  circle(-5, -312, 6, '#F9E3A4') +
  line('M0 0V-240', gold.base, 4);

const dark =
  path(vane, '#5E433A') +
  path('M0 0Q16 -150 44 -258Q52 -340 0 -372Z', '#47302A') +
  path('M0 -350Q-30 -330 -28 -296Q-24 -260 0 -254Q24 -260 28 -296Q30 -330 0 -350Z', '#7A5A48') +
  line('M0 0V-240', '#8A6A50', 3);

/**
 * `scene/plumes/7`: a fan of eleven peacock feathers. The grade is the number of lit feathers, from the
 * middle outwards.
 */
function plumes(grade: number): Picture {
  /** The middle feather comes first, then alternately one on the left and one on the right. */
  const feathers = Array.from({ length: count }, (_, i) => {
    const turn = Math.ceil(i / 2) * (i % 2 ? -1 : 1);
    return group(`translate(${root.x} ${root.y}) rotate(${turn * 16.4})`, i < grade ? lit : dark);
  });
  return {
    width,
    height,
    svg: glow(root.x, root.y - 120, 380, 340, '#FFD98A', 0.55) + feathers.reverse().join(''),
  };
}

/** `scene/plumes/ring`: the frame of a round window. */
const ring = (): Picture => {
  const edge = (r: number, color: string, thick: number) =>
    circle(180, 180, r, 'none', `stroke="${color}" stroke-width="${thick}"`);
  const studs = Array.from({ length: 24 }, (_, i) => {
    const turn = (i * Math.PI) / 12;
    return `M${Math.round(180 + 163 * Math.cos(turn))} ${Math.round(180 + 163 * Math.sin(turn))}h.1`;
  });
  return {
    width: 360,
    height: 360,
    svg:
      edge(163, '#2A0B0A', 34) +
      edge(163, '#7A231D', 28) +
      edge(176, gold.base, 4) +
      edge(149, gold.base, 4) +
      line(studs.join(''), gold.light, 9),
  };
};

export const families: Family[] = [
  {
    name: 'plumes',
    paths: /^scene\/plumes\/(\d+)$/,
    draw: ([, grade]) => plumes(Number(grade)),
    samples: [1, 6, 11].map((n) => `scene/plumes/${n}`),
  },
  familyOf('round window', 'scene/plumes/', { ring }),
];
