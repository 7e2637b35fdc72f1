import { Label } from './label';
import { stage } from './stage';

/** A face that comes late, because a new letter asked for it, makes the labels paint themselves again. */
export function watchFonts(): void {
  document.fonts.addEventListener('loadingdone', () => {
    for (const node of stage.root.tree()) if (node instanceof Label) node.measure();
  });
}
