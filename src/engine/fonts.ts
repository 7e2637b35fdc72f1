import { Label } from './label';
import { redraw } from './redraw';
import { stage } from './stage';

const faces = ['700 24px "Noto Serif SC"', '400 24px "Noto Sans SC"', '700 24px "Noto Sans SC"'];
const arabicFaces = ['700 24px "Noto Naskh Arabic"', '400 24px "Noto Sans Arabic"'];

/**
 * Brings the faces that this text needs, before it is painted. A face that comes later, because a new letter
 * asked for it, makes the labels paint themselves again.
 */
export async function loadFonts(sample: string): Promise<void> {
  const wanted = /[\u0600-\u06ff]/.test(sample) ? [...arabicFaces, ...faces] : faces;
  await Promise.all(wanted.map((face) => document.fonts.load(face, sample).catch(() => [])));
}

export function watchFonts(): void {
  document.fonts.addEventListener('loadingdone', () => {
    for (const node of stage.root.tree()) if (node instanceof Label) node.remeasure();
    redraw();
  });
}
