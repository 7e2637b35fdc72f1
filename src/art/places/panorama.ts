import { ellipse, flower, group, line, path } from '../kit';
import type { Family, Picture } from '../picture';
import { at, dice, mist, wash } from './nature';

/**
 * A layer of a wide scene. All positions are in a scene of height 1560, enough for the tallest phone; a
 * screen of height 1280 shows y 140 to 1420. `speed` is relative to the ground.
 */
export interface Layer {
  path: string;
  y: number;
  width: number;
  height: number;
  speed: number;
}

export interface Spot {
  x: number;
  y: number;
  scale: number;
}

export interface Panorama {
  width: number;
  height: number;
  layers: Layer[];
  /** The middle of each building's base on the ground layer. */
  places: Record<string, Spot>;
}

type Drawing = (width: number) => string;

export interface Plan {
  name: string;
  width: number;
  places: Record<string, readonly [x: number, y: number, scale?: number]>;
  layers: Record<string, { top: number; bottom: number; speed: number; draw: Drawing }>;
}

const screen = 720;

export function panorama(plan: Plan): Panorama {
  return {
    width: plan.width,
    height: 1560,
    layers: Object.entries(plan.layers).map(([name, { top, bottom, speed }]) => ({
      path: `scene/${plan.name}/${name}`,
      y: top,
      width: Math.round(screen + (plan.width - screen) * speed),
      height: bottom - top,
      speed,
    })),
    places: Object.fromEntries(
      Object.entries(plan.places).map(([name, [x, y, scale = 1]]) => [name, { x, y, scale }]),
    ),
  };
}

function layerPicture(plan: Plan, name: string): Picture {
  const layer = panorama(plan).layers.find(({ path }) => path.endsWith(`/${name}`));
  if (!layer) throw new Error(`No layer ${name} in ${plan.name}`);
  const { width, height, y } = layer;
  return { width, height, svg: group(`translate(0 ${-y})`, plan.layers[name]!.draw(width)) };
}

/** Creates a picture for each layer of a plan. */
export const layers = (plan: Plan): Family => ({
  name: plan.name,
  paths: new RegExp(`^scene/${plan.name}/(${Object.keys(plan.layers).join('|')})$`),
  draw: ([, name = '']) => layerPicture(plan, name),
  samples: panorama(plan).layers.map(({ path }) => path),
});

/** Water between two shores. `upper` gets a sandy edge. */
export const river = (upper: string, lower: string): string =>
  wash(`${upper}${lower}Z`, '#9CC6BE', '#5F9A98') + line(upper, '#F4EBD2', 5);

export const ripples = (spots: readonly (readonly [x: number, y: number])[]): string =>
  line(
    spots
      .map(([x, y], i) => `M${x} ${y}q${16 + (i % 3) * 4} ${i % 2 ? 6 : -7} ${34 + (i % 3) * 6} 0`)
      .join(''),
    '#DDF0E6',
    2.6,
    'opacity=".85"',
  );

export const lotus = (spots: readonly (readonly [x: number, y: number])[]): string =>
  spots
    .map(
      ([x, y], i) =>
        ellipse(x, y, 12, 4.5, '#5E8F62') +
        ellipse(x + 15, y + 5, 9, 3.5, '#74A372') +
        (i % 2 ? '' : flower(x, y - 5, 6.5, '#F7B9AE', '#F6DC94')),
    )
    .join('');

/** An arched bridge, centered on `x`, with its ends at `y`. */
export const bridge = (x: number, y: number, scale = 1): string =>
  at(
    x,
    y,
    scale,
    path('M-78 16Q0 -84 78 16L78 32Q0 -22 -78 32Z', '#C9B68A') +
      path('M-72 4Q0 -78 72 4L72 18Q0 -56 -72 18Z', '#F8F0DC') +
      line('M-74 -4Q0 -88 74 -4', '#B5392E', 6) +
      line('M-60 -16V2M-38 -34V-16M-14 -44V-26M14 -44V-26M38 -34V-16M60 -16V2', '#B5392E', 5),
  );

export const tufts = (spots: readonly (readonly [x: number, y: number])[], color = '#7F9A5C'): string =>
  line(
    spots.map(([x, y]) => `M${x - 6} ${y}q-2 -8 -6 -10M${x} ${y}v-13M${x + 6} ${y}q2 -8 6 -10`).join(''),
    color,
    2.6,
  );

/** Blossoming bushes along the lower edge, in front of everything else. */
export function hedge(width: number, top: number, leaf: string, shade: string, petals: string): string {
  const roll = dice(width);
  let flowers = '';
  const row = (foot: number, from: number) => {
    let crowns = `M${from} ${foot}`;
    for (let x = from; x < width + 40; ) {
      const half = Math.round(50 + roll() * 50);
      const high = Math.round(half * 0.62);
      crowns += `q${Math.round(half * 0.2)} ${-high} ${half} ${-high}t${half} ${high}`;
      for (let i = 0; i < 3; i++)
        flowers += `M${Math.round(x + half * (0.5 + roll()))} ${Math.round(foot - high * (0.2 + roll() * 0.5))}h0`;
      x += half * 2;
    }
    return `${crowns}V${top + 300}H${from}Z`;
  };
  return (
    wash(row(top + 84, -90), leaf, shade) +
    wash(row(top + 118, -30), leaf, shade) +
    line(flowers, petals, 11) +
    line(flowers, '#FFF3D6', 4) +
    mist(width * 0.2, top + 170, 420, 50, 0.45) +
    mist(width * 0.7, top + 180, 420, 50, 0.45)
  );
}
