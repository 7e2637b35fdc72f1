import type { Node } from '../engine/node';
import { Picture } from '../engine/picture';
import { designHeight, designWidth } from '../engine/stage';

/**
 * Enlarges a background picture on taller screens. Pictures smaller than the design size aren't backgrounds.
 */
function cover(picture: Picture, screen: Node): void {
  const { width, height, y } = picture;
  if (width < designWidth || height < designHeight) return;
  picture.scale = Math.max(1, (screen.height + 2 * Math.abs(y)) / height);
}

const fills = ({ edges }: Node): boolean =>
  edges?.left === 0 && edges.right === 0 && edges.top === 0 && edges.bottom === 0;

/** Collects the screen's pictures, including those in children that fill it. */
const picturesIn = (screen: Node): Picture[] =>
  screen.children.flatMap((child) => {
    // Parts position unpinned pictures themselves, such as the darkness around a hole.
    if (child instanceof Picture) return child.edges ? [child] : [];
    return fills(child) ? picturesIn(child) : [];
  });

/** Keeps the background pictures as tall as the screen. */
export function fitBackgrounds(screen: Node): void {
  const pictures = picturesIn(screen);
  for (const picture of pictures) picture.onResize = () => cover(picture, screen);
  screen.onResize = () => {
    for (const picture of pictures) cover(picture, screen);
  };
}
