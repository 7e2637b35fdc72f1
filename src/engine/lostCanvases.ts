import { Label } from './label';
import { Picture } from './picture';
import { pictures } from './pictures';
import { stage } from './stage';

function repaintTexts(): void {
  for (const node of stage.root.tree()) if (node instanceof Label) node.repaint();
}

/** Includes the texts, since some contain pictures. */
function repaintAll(): void {
  pictures.clear();
  for (const node of stage.root.tree()) if (node instanceof Picture) node.repaint();
  repaintTexts();
}

/** Calls `repaint` before the next frame if the browser has lost the contents of canvases with these settings. */
function watch(
  stageCanvas: HTMLCanvasElement,
  settings: CanvasRenderingContext2DSettings,
  repaint: () => void,
): void {
  const paintSample = () => {
    const canvas = document.createElement('canvas');
    canvas.addEventListener('contextrestored', check);
    // Missing if the browser has no memory left for canvases.
    const pen = canvas.getContext('2d', settings);
    pen?.fillRect(0, 0, 1, 1);
    return pen;
  };
  const check = () => {
    const isIntact = sample?.getImageData(0, 0, 1, 1).data[3] !== 0;
    // Browsers move a canvas that is read repeatedly from the graphics card to main memory, where it isn't lost.
    sample = paintSample();
    if (!isIntact) stage.onceBeforeDraw(repaint);
  };
  let sample = paintSample();
  // Safari has no event for 2D canvases.
  stageCanvas.addEventListener('webglcontextrestored', check);
}

/**
 * Repaints texts and pictures after the browser has lost the contents of their canvases. Phones end its graphics process
 * to save memory, often while the game is in the background. With it go all canvases on the graphics card: those of the
 * texts; in some browsers also the texture pages.
 */
export function watchCanvases(stageCanvas: HTMLCanvasElement): void {
  watch(stageCanvas, {}, repaintTexts);
  watch(stageCanvas, { willReadFrequently: true }, repaintAll);
}
