import { Node } from '../engine/node';
import { UIOrder } from './registry';

/** Keeps every touch from a node and what is in it, until the returned function is called. */
export function blockTouches(over: Node): () => void {
  const block = new Node('block');
  block.blocksTouches = true;
  block.z = UIOrder.Block;
  over.add(block).pin({ left: 0, right: 0, top: 0, bottom: 0 });
  return () => block.destroy();
}
