import type { Node } from '../engine/node';
import { Picture } from '../engine/picture';
import { designWidth } from '../engine/stage';

/** A small moving object in a scene. Its position counts from the upper left of its layer. */
export interface Moving {
  bit: 'cloud' | 'crane' | 'lantern';
  /** Speed of the layer that contains it. */
  layer: number;
  x: number;
  y: number;
  size?: number;
}

/** Seconds to cross the width of the screen. */
const crossing = { cloud: 90, crane: 28 };
const glide = { height: 9, seconds: 6 };
const swing = { degrees: 3, seconds: 4 };

const wave = (elapsed: number, seconds: number) => Math.sin((elapsed * 2 * Math.PI) / seconds);

/** Adds the object to a layer. Returns a function that moves it to a time, in seconds since the start. */
export function addMoving(layer: Node, { bit, x, y, size = 1 }: Moving): (elapsed: number) => void {
  const node = layer.add(new Picture(`scene/bit/${bit}`));
  node.scale = size;
  if (bit === 'lantern') {
    node.setAnchor(0.5, 1).setPosition(x, -y);
    return (elapsed) => {
      node.angle = swing.degrees * wave(elapsed + x, swing.seconds);
    };
  }
  return (elapsed) => {
    const way = layer.width + node.width;
    node.x = ((x + node.width / 2 + (elapsed * designWidth) / crossing[bit]) % way) - node.width / 2;
    node.y = bit === 'crane' ? glide.height * wave(elapsed, glide.seconds) - y : -y;
  };
}
