import { Label } from './label';
import { stage } from './stage';

function measureAll(): void {
  for (const node of stage.root.tree()) if (node instanceof Label) node.measure();
}

/** Lays labels out again when a font file arrives: they load late, for the characters in use. */
export function watchFonts(): void {
  // Safari doesn't fire `loadingdone`, so wait for each face.
  for (const face of document.fonts) {
    face.loaded.then(
      () => stage.onceBeforeDraw(measureAll),
      () => {},
    );
  }
}
