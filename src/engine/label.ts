import { CanvasSource, Sprite, Texture } from 'pixi.js';
import { Node } from './node';
import { updateTexture } from './page';
import { pictures } from './pictures';
import { requestRedraw } from './redraw';
import { guardedFrame } from './report';
import { stage } from './stage';
import type { Fit } from './text/fit';
import { plainText, type Run, readMarkup } from './text/markup';
import {
  type Align,
  type ImageSource,
  type Layout,
  layOut,
  marginOf,
  paint,
  type TextStyle,
} from './text/painter';

const images: ImageSource = (path) => {
  const picture = pictures.get(path);
  if (!picture) return undefined;
  const { frame, source } = picture.texture;
  const { resolution } = source;
  return {
    width: picture.width,
    height: picture.height,
    draw: (pen, x, y, width, height) =>
      pen.drawImage(
        source.resource as CanvasImageSource,
        frame.x * resolution,
        frame.y * resolution,
        frame.width * resolution,
        frame.height * resolution,
        x,
        y,
        width,
        height,
      ),
  };
};

const unpainted = new Set<Label>();

/** Canvas widths are multiples of this, so that slightly longer texts can reuse the canvas. */
const widthStep = 32;
/** In pixels; a canvas with more unused area is replaced. */
const maxSpareArea = 2 ** 16;

/** Text in one or more styles. Measured at once, painted before the next frame. */
export class Label extends Node {
  private content: readonly Run[] = [];
  private layout: Layout | undefined;
  private sprite: Sprite | undefined;
  private look: TextStyle;
  private side: Align = 'center';
  private room: Fit = {};
  /** To be painted when it is enabled. */
  private isOutdated = false;

  constructor(style: TextStyle, text = '', name?: string) {
    super(name);
    this.look = style;
    if (text) this.text = text;
  }

  /** The text without markup. */
  get text(): string {
    return plainText(this.content);
  }
  set text(text: string) {
    if (this.content.length === 1 && this.text === text && Object.keys(this.content[0]!).length === 1) return;
    this.runs = text ? [{ text }] : [];
  }

  /** Text with tags. Use `text` for what players have written. */
  set markup(text: string) {
    this.runs = readMarkup(text);
  }

  get runs(): readonly Run[] {
    return this.content;
  }
  set runs(runs: readonly Run[]) {
    this.content = runs;
    this.measure();
  }

  get style(): TextStyle {
    return this.look;
  }
  set style(style: TextStyle) {
    this.look = style;
    this.measure();
  }

  set color(color: string) {
    if (color === this.look.color) return;
    this.look = { ...this.look, color };
    this.needsPaint();
  }

  get align(): Align {
    return this.side;
  }
  set align(align: Align) {
    this.side = align;
    this.needsPaint();
  }

  set fit(fit: Fit) {
    this.room = fit;
    this.measure();
  }

  protected override sizeGiven(width: number | undefined): void {
    if (width !== undefined && width !== this.room.width) this.fit = { ...this.room, width };
  }

  /** With `fit.hugs`, the width is a maximum and the label is as wide as its text. */
  protected override resize(width: number, height: number): this {
    return super.resize(this.room.hugs && this.layout ? Math.ceil(this.layout.width) : width, height);
  }

  /** Width of the text without wrapping. */
  get textWidth(): number {
    return Math.ceil(layOut(this.content, this.look, {}, images).width);
  }

  /** Updates the layout. Call it from outside only after a font has loaded. */
  measure(): void {
    this.layout = layOut(this.content, this.look, this.room, images);
    const { width, hugs } = this.room;
    this.resize(Math.ceil(width === undefined || hugs ? this.layout.width : width), this.layout.height);
    this.needsPaint();
  }

  private needsPaint(): void {
    for (const { image } of this.content) {
      if (!image || pictures.get(image)) continue;
      void pictures.load(image).then((loaded) => loaded && this.isValid && this.measure());
    }
    if (this.isLive) unpainted.add(this);
    else this.isOutdated = true;
    requestRedraw();
  }

  protected override mirroringChanged(): void {
    this.needsPaint();
  }

  /** Replaces the canvas, which has lost its contents. */
  repaint(): void {
    this.release();
    this.needsPaint();
  }

  paint(): void {
    const { layout, look, content } = this;
    if (!layout || layout.width === 0) {
      this.release();
      return;
    }
    const margin = marginOf(content, look);
    const { resolution } = pictures;
    const width = Math.ceil(layout.width) + 2 * margin;
    const height = Math.ceil(layout.height) + 2 * margin;
    const sprite = this.canvasFor(Math.ceil(width * resolution), Math.ceil(height * resolution));
    const { source } = sprite.texture;
    const pen = (source.resource as HTMLCanvasElement).getContext('2d')!;
    pen.setTransform(1, 0, 0, 1, 0, 0);
    pen.clearRect(0, 0, source.pixelWidth, source.pixelHeight);
    paint(pen, {
      layout,
      style: look,
      align: this.side,
      x: margin,
      y: margin,
      width: layout.width,
      resolution,
      isMirrored: this.isMirrored,
      images,
    });
    updateTexture(source);
    const { x, y, height: ownHeight } = this.box;
    const free = this.width - layout.width;
    const left = this.side === 'center' ? free / 2 : this.side === 'end' ? free : 0;
    const top = -y - ownHeight + (ownHeight - layout.height) / 2;
    const round = (value: number) => Math.round(value * resolution) / resolution;
    sprite.scale.x = this.isMirrored ? -1 : 1;
    sprite.position.set(round(x + left - margin) + (this.isMirrored ? width : 0), round(top - margin));
  }

  /** Reuses the previous canvas if it fits: a new one costs ten times as much as painting the text. */
  private canvasFor(width: number, height: number): Sprite {
    if (this.sprite) {
      const { pixelWidth, pixelHeight, resolution } = this.sprite.texture.source;
      const fits = width <= pixelWidth && height <= pixelHeight && resolution === pictures.resolution;
      if (fits && pixelWidth * pixelHeight - width * height < maxSpareArea) return this.sprite;
      this.release();
    }
    const { canvas } = pictures.pages.createPen(Math.ceil(width / widthStep) * widthStep, height);
    const source = new CanvasSource({ resource: canvas });
    // Not an option above, where rounding errors may make the canvas a pixel smaller.
    source.resolution = pictures.resolution;
    this.sprite = new Sprite(new Texture({ source }));
    this.view.addChildAt(this.sprite, 0);
    return this.sprite;
  }

  protected override onEnable(): void {
    if (this.isOutdated) this.needsPaint();
    this.isOutdated = false;
  }

  protected override onDisable(): void {
    this.isOutdated = unpainted.delete(this);
  }

  protected override release(): void {
    if (!this.sprite) return;
    const { texture } = this.sprite;
    const canvas = texture.source.resource as HTMLCanvasElement;
    this.sprite.destroy();
    texture.destroy(true);
    canvas.width = 0;
    this.sprite = undefined;
  }
}

stage.onDraw(() => {
  for (const label of [...unpainted]) {
    guardedFrame(label, 'text', () => {
      label.paint();
      unpainted.delete(label);
    });
  }
});
