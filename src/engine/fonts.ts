import { Label } from './label';
import { stage } from './stage';

function measureAll(): void {
  for (const node of stage.root.tree()) if (node instanceof Label) node.measure();
}

/** A face that comes late, because a new letter asked for it, makes the labels paint themselves again. */
export function watchFonts(): void {
  // Each is asked, for Safari doesn't tell when the loading is done.
  for (const face of document.fonts) {
    face.loaded.then(
      () => stage.onceBeforeDraw(measureAll),
      () => {},
    );
  }
}
