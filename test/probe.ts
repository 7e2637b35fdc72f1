import smallFile from '../data/protobuf/msg_sync.proto?url';
import { waits } from '../src/core/waits';
import { Label } from '../src/engine/label';
import type { Node } from '../src/engine/node';
import { pictures } from '../src/engine/pictures';
import { stage } from '../src/engine/stage';
import { findNode } from '../src/ui/nodes';
import { screens } from '../src/ui/screens';
import { lessonStep, nextTarget } from './lessons';

interface Place {
  x: number;
  y: number;
}

/** Returns where to click on a node, in pixels of the page. Undefined until it can be clicked. */
export const placeOf = (path: string): Place | undefined => centerOf(findNode(path));

function centerOf(node: Node | undefined): Place | undefined {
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

export interface Lesson {
  step: string;
  /** Where a new player would tap. */
  place: Place | undefined;
}
export const lesson = (): Lesson => ({ step: lessonStep(), place: centerOf(nextTarget()) });

const { drawElements } = WebGL2RenderingContext.prototype;

/**
 * Plays several times as fast. Until `showPixels`, nothing is filled with pixels, since that takes most of
 * the time without a graphics card.
 */
export function speedUp(): void {
  const step = stage.step.bind(stage);
  stage.step = (seconds) => step(seconds * 8);
  WebGL2RenderingContext.prototype.drawElements = () => {};
}

export function showPixels(): void {
  WebGL2RenderingContext.prototype.drawElements = drawElements;
}

/** From now on, pictures are evicted as soon as they are no longer visible. */
export function fillMemory(): void {
  pictures.pages.memoryLimit = 0;
}

/** Open screens, newest last. */
export const opened = (): string[] => screens.opened;

export const texts = (): string[] =>
  [...stage.root.tree()].flatMap((node) => (node instanceof Label && node.isLive ? [node.text] : []));

/** Loads a file as small as a short sound. */
export const loadSmallFile = async (): Promise<string> => (await fetch(smallFile)).text();
