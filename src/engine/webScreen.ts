import 'pixi.js/filters';
import 'pixi.js/unsafe-eval';
import { type Container, type NineSliceSprite, type Sprite, Ticker, WebGLRenderer } from 'pixi.js';
import { pictures } from './pictures';
import { requestRedraw } from './redraw';
import { reportOnce } from './report';
import { onSkeletons } from './skeleton';
import { type Screen, stage } from './stage';
import { time } from './time';

// Run PixiJS's housekeeping after each drawn frame instead of in its own ticker.
Ticker.system.autoStart = false;
Ticker.system.stop();

/** Minimum interval between two new renderers, in ms: every frame may fail. */
const renewalInterval = 1000;

/** In seconds. If the browser hasn't restored a lost context by then, the page reloads. */
const restoreTimeout = 6;

/**
 * PixiJS expects that the renderer has drawn each sprite before it changes. Those that are hidden since an earlier
 * renderer was replaced haven't been drawn.
 */
function acceptHiddenSprites({ uid, renderPipes }: WebGLRenderer): void {
  for (const pipe of [renderPipes.sprite, renderPipes.nineSliceSprite]) {
    const needsRebuild = pipe.validateRenderable.bind(pipe) as (view: Sprite | NineSliceSprite) => boolean;
    pipe.validateRenderable = (view: Sprite | NineSliceSprite) => !view._gpuData[uid] || needsRebuild(view);
  }
}

/**
 * Draws the stage with WebGL. A failed frame or a lost context leaves the renderer's masks, batches and buffers in an
 * unknown state, so a new renderer replaces it.
 */
export class WebScreen implements Screen {
  readonly canvas = document.createElement('canvas');
  private renderer: WebGLRenderer | undefined;
  /** The context, which all renderers share. */
  private gl: WebGLRenderingContext | undefined;
  private renewedAt = Number.NEGATIVE_INFINITY;
  private cancelReload = () => {};

  constructor() {
    this.canvas.addEventListener('webglcontextlost', (event) => {
      // Otherwise, the browser doesn't restore the context.
      event.preventDefault();
      this.close();
      // After two losses within two minutes, Chromium never restores it, and for a while refuses new ones.
      this.cancelReload = time.every(restoreTimeout, () => {
        if (document.createElement('canvas').getContext('webgl')) location.reload();
      });
    });
    this.canvas.addEventListener('webglcontextrestored', () => {
      this.cancelReload();
      this.renew();
    });
    // PixiJS installs only the pipes that are registered before the renderer.
    onSkeletons(({ SpinePipe }) => {
      const { renderer } = this;
      if (renderer) Object.assign(renderer.renderPipes, { spine: new SpinePipe(renderer) });
    });
  }

  async open(): Promise<void> {
    const renderer = new WebGLRenderer();
    await renderer.init({
      canvas: this.canvas,
      width: stage.width,
      height: stage.height,
      resolution: pictures.resolution,
      backgroundAlpha: 0,
      skipExtensionImports: true,
    });
    acceptHiddenSprites(renderer);
    this.renderer = renderer;
    this.gl = renderer.gl;
    pictures.maxSide = this.gl.getParameter(this.gl.MAX_TEXTURE_SIZE) ?? pictures.maxSide;
    requestRedraw();
  }

  draw(root: Container): void {
    const { renderer } = this;
    if (!renderer || renderer.context.isLost) return;
    // PixiJS has cached the scene for the previous renderer.
    if (!renderer.lastObjectRendered) root.disableRenderGroup();
    try {
      renderer.render(root);
      Ticker.system.update();
    } catch (error) {
      if (renderer.context.isLost) return;
      this.renew();
      throw error;
    }
  }

  resize(width: number, height: number): void {
    this.renderer?.resize(width, height, pictures.resolution);
  }

  private renew(): void {
    const now = performance.now();
    this.renewedAt = Math.max(now, this.renewedAt + renewalInterval);
    setTimeout(() => {
      if (this.renderer || this.gl?.isContextLost()) return;
      this.open().catch((error: unknown) => {
        reportOnce(this, 'renderer', error);
        this.renew();
      });
    }, this.renewedAt - now);
    this.close();
  }

  private close(): void {
    const { renderer } = this;
    if (!renderer) return;
    this.renderer = undefined;
    const { gl, context } = renderer;
    // The next renderer uses the same context, and expects no mask.
    context.extensions.loseContext = undefined;
    gl.disable(gl.STENCIL_TEST);
    gl.colorMask(true, true, true, true);
    renderer.destroy();
  }
}
