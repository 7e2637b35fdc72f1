/*
 * Prepares Node for drawing with pixi.js: canvases and images come from a canvas package instead
 * of a browser, and fonts are registered from installed packages. This must run before a test
 * draws.
 */
import { createRequire } from 'node:module';
import 'pixi.js/filters';
import { createCanvas, GlobalFonts, Image } from '@napi-rs/canvas';
import { CanvasContextSystem, DOMAdapter } from 'pixi.js';

DOMAdapter.set({
  createCanvas: (width = 1, height = 1) => createCanvas(width, height) as never,
  createImage: () => new Image() as never,
  // Pixi asks for the class, not a context, so it is taken from a throwaway canvas of one pixel.
  getCanvasRenderingContext2D: () => createCanvas(1, 1).getContext('2d').constructor as never,
  getWebGLRenderingContext: () => class {} as never,
  getNavigator: () => ({ userAgent: 'node', gpu: null }),
  getBaseUrl: () => '',
  getFontFaceSet: () => null,
  fetch: (address, options) => fetch(address, options),
  parseXML: () => {
    throw new Error('no XML here');
  },
});

// Without this, additive blending remains active after a mask.
const { setBlendMode } = CanvasContextSystem.prototype;
CanvasContextSystem.prototype.setBlendMode = function (mode) {
  // Forgets the remembered mode, so the original method can't skip a mode that it takes for
  // active.
  Object.assign(this, { _activeBlendMode: undefined });
  setBlendMode.call(this, mode);
};

const require = createRequire(import.meta.url);
/**
 * Resolves to a file such as `noto-sans-sc-latin-400-normal.woff2`; throws if the font's package
 * isn't installed.
 */
const font = (pack: string, subset: string, weight: number) =>
  require.resolve(`@fontsource/${pack}/files/${pack}-${subset}-${weight}-normal.woff2`);

// This canvas uses only one file per font family, so the Chinese characters are registered as the next family
// in the list.
GlobalFonts.registerFromPath(font('noto-sans-sc', 'latin', 400), 'Noto Sans SC');
// Bold has a family name of its own, since a second file under the same name would not be used.
GlobalFonts.registerFromPath(font('noto-sans-sc', 'latin', 700), 'Noto Sans SC Bold');
GlobalFonts.registerFromPath(font('noto-sans-sc', 'chinese-simplified', 400), 'PingFang SC');
GlobalFonts.registerFromPath(font('noto-serif-sc', 'latin', 700), 'Noto Serif SC');
GlobalFonts.registerFromPath(font('noto-serif-sc', 'chinese-simplified', 700), 'Songti SC');
GlobalFonts.registerFromPath(font('noto-sans-arabic', 'arabic', 400), 'Noto Sans Arabic');
GlobalFonts.registerFromPath(font('noto-naskh-arabic', 'arabic', 700), 'Noto Naskh Arabic');
