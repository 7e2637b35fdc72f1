import type { Node } from '../engine/node';
import { Picture } from '../engine/picture';
import { designHeight, designWidth } from '../engine/stage';

/** A picture as large as the usual screen lies behind everything else, so it grows with a taller one. */
function cover(picture: Picture, screen: Node): void {
  const { width, height, y } = picture;
  if (width < designWidth || height < designHeight) return;
  picture.scale = Math.max(1, (screen.height + 2 * Math.abs(y)) / height);
}

const fills = ({ edges }: Node): boolean =>
  edges?.left === 0 && edges.right === 0 && edges.top === 0 && edges.bottom === 0;

/** The pictures behind a screen, also where a part of it that is as large holds them. */
const picturesIn = (screen: Node): Picture[] =>
  screen.children.flatMap((child) => {
    // What a part moves by itself, such as the darkness around a hole, isn't pinned.
    if (child instanceof Picture) return child.edges ? [child] : [];
    return fills(child) ? picturesIn(child) : [];
  });

/** Sees to it that the pictures behind a screen end where the screen does, and no sooner. */
export function keepCovered(screen: Node): void {
  const pictures = picturesIn(screen);
  for (const picture of pictures) picture.onResize = () => cover(picture, screen);
  screen.onResize = () => {
    for (const picture of pictures) cover(picture, screen);
  };
}
