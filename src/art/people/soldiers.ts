import { circle, ellipse, fade, gold, group, ink, line, mirror, path, pick, rect } from '../kit';
import type { Picture } from '../picture';

type Arm = 'spear' | 'bow' | 'sword' | 'axe' | 'rider';
interface Kit {
  arm: Arm;
  base: string;
  shade: string;
  trim: string;
  helmet: string;
  ours?: boolean;
}

const red = { base: '#B5392E', shade: '#7A211D', trim: '#F4E8CF', helmet: '#4A403E' };
const plum = { base: '#74476F', shade: '#50304E', trim: '#E6C9A0', helmet: '#57474A' };
const ochre = { base: '#B9782C', shade: '#7E4E1C', trim: '#F4E8CF', helmet: '#5B4030' };
const jade = { base: '#3E826D', shade: '#275448', trim: '#F6DC94', helmet: '#4A403E', ours: true };

/** By skin number, from 1. 8 to 10 are the player's soldiers. */
const kits: Kit[] = [
  { arm: 'spear', ...red },
  { arm: 'bow', ...red },
  { arm: 'sword', ...ochre },
  { arm: 'axe', ...ochre },
  { arm: 'spear', ...plum },
  { arm: 'rider', ...red },
  { arm: 'rider', ...plum },
  { arm: 'sword', ...jade, trim: '#F9E3A4', helmet: '#6E625E' },
  { arm: 'rider', ...jade, trim: '#F9E3A4', helmet: '#8E5F1F' },
  { arm: 'spear', ...jade },
];

export type Action = 'stand' | 'march' | 'strike' | 'struck' | 'fall' | 'victory';

interface Pose {
  /** Offset in the soldier's own units. */
  x: number;
  y: number;
  lean: number;
  /** Distance between the legs. */
  stride: number;
  /** Forward offset of the weapon, and its angle in degrees. */
  thrust: number;
  raise: number;
  dim?: number;
}

const rest: Pose = { x: 0, y: 0, lean: 0, stride: 0, thrust: 0, raise: 0 };

const poses: Record<Action, Partial<Pose>[]> = {
  stand: [{}, { y: 0.8 }, { y: 1.4 }, { y: 0.8 }],
  march: [
    { stride: 5, lean: 4 },
    { stride: 1, y: -2, lean: 4 },
    { stride: -5, lean: 4 },
    { stride: -1, y: -2, lean: 4 },
  ],
  strike: [
    { x: -2, lean: -6, thrust: -6, raise: -24 },
    { x: 4, lean: 6, thrust: 2, raise: 14, stride: 3 },
    { x: 8, lean: 10, thrust: 5, raise: 25, stride: 5 },
    { x: 2, lean: 3, thrust: 2, stride: 2 },
  ],
  struck: [{ x: -3, lean: -12, raise: -18, stride: 2 }],
  fall: [
    { x: -3, lean: -16, raise: -20 },
    { x: -2, y: -3, lean: -42, raise: -30, stride: 3 },
    { x: 6, y: -5, lean: -72, raise: -20, stride: 3 },
    { x: 12, y: -8, lean: -88, dim: 0.9 },
  ],
  victory: [
    { raise: -16 },
    { y: -4, raise: -26, thrust: -2 },
    { y: -7, raise: -30, thrust: -3 },
    { y: -3, raise: -22 },
  ],
};

const head = ({ trim, base, helmet }: Kit, action: Action) =>
  circle(24, 18, 9, '#F0CBA4') +
  path('M14 18Q13 6 24 6Q35 6 34 18Q29 13 24 13Q19 13 14 18Z', helmet) +
  path('M13 19Q24 11 35 19L35 16Q24 8 13 16Z', trim) +
  path('M24 6Q18 -3 9 1Q16 3 20 8Z', base) +
  (action === 'struck' || action === 'fall'
    ? line('M26 19L29 21M29 19L26 21M31 19L33.4 21M33.4 19L31 21', ink, 1.2)
    : action === 'victory'
      ? line('M26.4 20.4Q28 18.4 29.4 20.4M30.6 20.4Q32 18.6 33 20.4M28 23.4Q30 25.4 32 23', ink, 1.2)
      : circle(28, 20, 1.5, ink) + circle(31.5, 20, 1.2, ink)) +
  ellipse(26.5, 23, 2.2, 1.3, '#E8826F', 'opacity=".5"');

const tunic = ({ base, shade, trim }: Kit) =>
  path('M13 48Q12 29 18 26H30Q36 29 35 48Q24 52 13 48Z', base) +
  path('M13 48Q12 29 18 26H21Q17 36 18 49Z', shade) +
  line('M18 33H34M17 39H35', trim, 1.6, 'opacity=".7"') +
  rect(14, 42, 21, 3.6, shade);

const legs = (stride: number) =>
  rect(17 - stride, 43, 6, 13, '#3A2C28', 'rx="2"') + rect(26 + stride, 43, 6, 13, '#3A2C28', 'rx="2"');

const weapons: Record<
  Arm,
  {
    behind?: (kit: Kit) => string;
    front?: (kit: Kit) => string;
    /** The point where the weapon is held. */
    pivot: [number, number];
    /** Factor for upward swings. */
    reach: number;
  }
> = {
  spear: {
    pivot: [39, 38],
    reach: 2.9,
    behind: () => line('M39 57L41 4', '#6B4A30', 2.6) + path('M41 -6L45 5L41 8L37.5 5Z', '#E9E4DA'),
  },
  bow: {
    pivot: [36, 35],
    reach: 0.25,
    front: ({ trim }) =>
      line('M36 20Q49 35 36 50', '#6B4A30', 3) +
      line('M36 20L30 35L36 50', trim, 1) +
      line('M28 35H46', ink, 1.6),
  },
  sword: {
    pivot: [36, 38],
    reach: 2.4,
    front: () =>
      path('M35 36L50 14L54 13L53 18L39 39Z', '#E4E7E4') +
      line('M33 34L41 41', gold.base, 3) +
      circle(35.5, 39, 3, '#F0CBA4'),
  },
  axe: {
    pivot: [36, 38],
    reach: 2.4,
    front: () =>
      line('M34 46L46 12', '#6B4A30', 3) +
      path('M44 14Q56 8 58 22Q50 22 41 24Z', '#C9CFCD') +
      circle(37, 38, 3, '#F0CBA4'),
  },
  rider: {
    pivot: [30, 32],
    reach: 0.5,
    front: () => line('M14 38L58 20', '#6B4A30', 2.4) + path('M66 17L57 24L56 18Z', '#E9E4DA'),
  },
};

const shield = ({ base, shade, trim }: Kit) =>
  circle(33, 38, 8.5, shade) + circle(33, 38, 6.6, base) + circle(33, 38, 2.6, trim);

const quiver = ({ trim }: Kit) =>
  path('M10 26L16 24L20 42L14 44Z', '#6B4A30') + line('M11 25L9 19M14 24L13 18', trim, 2);

function horse(stride: number, { shade, trim }: Kit): string {
  const leg = (x: number, way: number) => `M${x} 45L${x + stride * way} 56`;
  return (
    path('M4 34Q2 44 0 48Q-2 38 2 31Z', '#3E2C24') +
    line(leg(9, -1) + leg(15, 1) + leg(32, -1) + leg(38, 1), '#6E4B36', 4) +
    path(
      'M4 36Q6 29 16 31H32Q38 28 41 20L45 15L47 21L54 28L51 32L44 30Q42 44 34 47H12Q4 46 4 36Z',
      '#8C6145',
    ) +
    path('M41 20Q34 24 32 32L36 32Q40 26 44 18Z', '#3E2C24') +
    circle(47, 24, 1.2, ink) +
    path('M12 32H30V42Q21 46 12 42Z', shade) +
    line('M12 42Q21 46 30 42', trim, 2)
  );
}

function warrior(kit: Kit, action: Action, pose: Pose): string {
  const { arm } = kit;
  const { pivot, reach, behind, front } = weapons[arm];
  const swing = (inside: string) =>
    inside &&
    group(
      `translate(${pose.thrust} 0) rotate(${pose.raise > 0 ? pose.raise * reach : pose.raise} ${pivot[0]} ${pivot[1]})`,
      inside,
    );
  const upper =
    swing(behind?.(kit) ?? '') +
    (arm === 'bow' ? quiver(kit) : '') +
    (arm === 'rider' && pose.lean > -60 ? '' : legs(pose.stride)) +
    tunic(kit) +
    head(kit, action);
  const inFront = swing(front?.(kit) ?? '') + (arm === 'spear' ? shield(kit) : '');
  return arm === 'rider' && pose.lean > -60
    ? horse(pose.stride + 1, kit) + group('translate(-2 -13)', upper + inFront)
    : upper + inFront;
}

/**
 * One of the four frames of an action, 176 x 120, with the feet at 88,106. The player's soldiers face right,
 * enemies left.
 */
export function soldier(skin: number, action: Action, frame: number): Picture {
  const kit = pick(kits, skin - 1);
  const pose = { ...rest, ...pick(poses[action], frame) };
  const wide = kit.arm === 'rider' || (action === 'fall' && pose.lean < -60) ? 24 : 15;
  const inside =
    ellipse(24 + pose.x / 2, 56, wide, 4, ink, 'opacity=".22"') +
    group(
      `translate(${pose.x} ${pose.y}) rotate(${pose.lean} 24 54)`,
      fade(pose.dim ?? 1, warrior(kit, action, pose)),
    );
  const right = group('translate(56.8 33.2) scale(1.3)', inside);
  return { width: 176, height: 120, svg: kit.ours ? right : mirror(right, 88) };
}
