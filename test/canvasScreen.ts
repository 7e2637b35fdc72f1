/*
 * Renders a stage with the canvas renderer of pixi.js into a canvas in memory, from which png
 * reads the last drawn frame. The renderer starts asynchronously, so ready must have resolved
 * before draw or png is called.
 */
import type { Canvas } from '@napi-rs/canvas';
import { CanvasRenderer, type Container } from 'pixi.js';
import type { Screen } from '../src/engine/stage';

/** Draws the stage to an image without a browser. */
export class CanvasScreen implements Screen {
  private readonly renderer = new CanvasRenderer();
  readonly ready = this.renderer.init({ width: 720, height: 1280, skipExtensionImports: true });

  draw(root: Container): void {
    this.renderer.render(root);
  }

  resize(width: number, height: number): void {
    // Waits for ready, so that a size set during start-up is not lost. Even later the new size
    // applies only after the current task.
    void this.ready.then(() => this.renderer.resize(width, height));
  }

  png(): Buffer {
    return (this.renderer.canvas as unknown as Canvas).toBuffer('image/png');
  }
}
