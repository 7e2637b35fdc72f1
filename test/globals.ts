/*
 * Defines the browser globals that pixi.js needs under Node, so it must run before pixi.js is
 * loaded.
 */
import { createCanvas, DOMMatrix, Image } from '@napi-rs/canvas';

// pixi.js reads these while it loads.
Object.assign(globalThis, {
  navigator: globalThis.navigator ?? { userAgent: 'node' },
  HTMLCanvasElement: createCanvas(1, 1).constructor,
  HTMLImageElement: Image,
  DOMMatrix,
  // The callback is dropped, so no frame is drawn unless a test asks for it.
  requestAnimationFrame: () => 0,
  cancelAnimationFrame: () => {},
  document: { body: { contains: () => false }, fonts: { load: async () => [] } },
});
