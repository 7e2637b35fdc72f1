import { Node } from '../engine/node';
import { fillParent } from '../widgets/part';
import { UIOrder } from './registry';

/** Blocks touches on a node and its descendants until the returned function is called. */
export function blockTouches(over: Node): () => void {
  const block = new Node('block');
  block.blocksTouches = true;
  block.z = UIOrder.Block;
  over.add(block).pin(fillParent);
  return () => block.destroy();
}
