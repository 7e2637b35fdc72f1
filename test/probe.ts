import smallFile from '../data/protobuf/msg_sync.proto?url';
import { waits } from '../src/core/waits';
import { Label } from '../src/engine/label';
import { stage } from '../src/engine/stage';
import { findNode } from '../src/ui/nodes';
import { screens } from '../src/ui/screens';

/** Returns where to click on a node, in pixels of the page. Undefined until it can be clicked. */
export function placeOf(path: string): { x: number; y: number } | undefined {
  const node = findNode(path);
  const canvas = document.querySelector('canvas');
  const isCalm = waits.isEmpty && screens.opened.every((id) => screens.get(id)?.isOpened);
  if (!node || !canvas || !isCalm) return undefined;
  const { x, y, width, height } = node.worldBox;
  const frame = canvas.getBoundingClientRect();
  const scale = frame.width / stage.width;
  return {
    x: frame.left + (x + width / 2) * scale,
    y: frame.top + (stage.height - y - height / 2) * scale,
  };
}

/** Open screens, newest last. */
export const opened = (): string[] => screens.opened;

export const texts = (): string[] =>
  [...stage.root.tree()].flatMap((node) => (node instanceof Label && node.isLive ? [node.text] : []));

/** Loads a file as small as a short sound. */
export const loadSmallFile = async (): Promise<string> => (await fetch(smallFile)).text();
