import { Label } from './label';
import { Picture } from './picture';
import { pictures } from './pictures';
import { stage } from './stage';

function repaintAll(): void {
  pictures.clear();
  for (const node of stage.root.tree()) if (node instanceof Label || node instanceof Picture) node.repaint();
}

/**
 * Repaints texts and pictures after the browser has lost the contents of all canvases. Phones end its graphics process
 * to save memory, often while the game is in the background.
 */
export function watchCanvases(stageCanvas: HTMLCanvasElement): void {
  const canvas = document.createElement('canvas');
  const pen = canvas.getContext('2d', { willReadFrequently: true })!;
  pen.fillRect(0, 0, 1, 1);
  const check = () => {
    const isIntact = pen.getImageData(0, 0, 1, 1).data[3] !== 0;
    if (isIntact) return;
    pen.fillRect(0, 0, 1, 1);
    stage.onceBeforeDraw(repaintAll);
  };
  canvas.addEventListener('contextrestored', check);
  // Safari has no such event for 2D canvases.
  stageCanvas.addEventListener('webglcontextrestored', check);
}
