import { DOMAdapter } from 'pixi.js';
import { type Fit, type Fitted, fitText } from './fit';
import type { Line, Piece } from './lines';
import type { Outline, Run } from './markup';
import { arabic, type Ordered, toVisualOrder } from './order';

export type Face = 'title' | 'text';
/** `start` is where reading begins. */
export type Align = 'start' | 'center' | 'end';

export interface TextStyle {
  size: number;
  /** Line height. */
  line: number;
  color: string;
  face: Face;
  bold?: boolean;
  outline?: Outline;
  shadow?: string;
}

type Context = CanvasRenderingContext2D;

const faces: Record<Face, string> = {
  title: '"Noto Serif SC","Noto Naskh Arabic","Songti SC","Noto Serif SC Whole",serif',
  text: '"Noto Sans SC","Noto Sans Arabic","PingFang SC","Noto Sans SC Whole",sans-serif',
};

let measuring: Context | undefined;
const context = (): Context => {
  measuring ??= DOMAdapter.get().createCanvas(1, 1).getContext('2d') as Context;
  return measuring;
};

/** Some canvases ignore the font weight, so the bold file is named first. */
const font = ({ bold, face, size }: TextStyle, run: Run, scale: number): string =>
  `${bold ? 700 : 400} ${(run.size ?? size) * scale}px ${bold && face === 'text' ? '"Noto Sans SC Bold",' : ''}${faces[face]}`;

interface InlinePicture {
  width: number;
  height: number;
  draw(pen: Context, x: number, y: number, width: number, height: number): void;
}
export type ImageSource = (path: string) => InlinePicture | undefined;

export interface Layout extends Fitted {
  width: number;
  height: number;
}

const imageHeight = ({ size }: Run, style: TextStyle, scale: number): number =>
  (size ?? style.size) * scale * 1.2;

/** The largest font size in a line, at least the label's. */
const largest = (pieces: readonly Piece[], style: TextStyle): number =>
  Math.max(style.size, ...pieces.map(({ run }) => run.size ?? 0));
const heightOf = (line: Line, style: TextStyle): number =>
  largest(line.pieces, style) + style.line - style.size;

export function layOut(runs: readonly Run[], style: TextStyle, fit: Fit, images: ImageSource): Layout {
  const pen = context();
  const measureAt = (scale: number) => (run: Run, text: string) => {
    if (run.image) {
      const image = images(run.image);
      const height = imageHeight(run, style, scale);
      return image ? (height * image.width) / image.height : height;
    }
    pen.font = font(style, run, scale);
    return pen.measureText(text).width;
  };
  const heightOfAll = (lines: readonly Line[]) => lines.reduce((sum, line) => sum + heightOf(line, style), 0);
  const { lines, scale } = fitText(runs, fit, measureAt, heightOfAll);
  return {
    lines,
    scale,
    width: Math.max(0, ...lines.map((line) => line.width)),
    height: heightOfAll(lines) * scale,
  };
}

interface Painting {
  layout: Layout;
  style: TextStyle;
  align: Align;
  /** Position of the text on the canvas. */
  x: number;
  y: number;
  width: number;
  resolution: number;
  /** The label is drawn mirrored: `start` is on the right. */
  isMirrored: boolean;
  images: ImageSource;
}

/** Space for outlines and shadows around the text. */
export function marginOf(runs: readonly Run[], style: TextStyle): number {
  const outlines = [style, ...runs].map(({ outline }) => outline?.width ?? 0);
  // Arabic descenders reach far below the line.
  const tails = runs.some(({ text }) => arabic.test(text))
    ? Math.max(style.size, ...runs.map(({ size = 0 }) => size)) * 0.3
    : 0;
  return Math.ceil(Math.max(3, tails, ...outlines));
}

/** A piece with its position on the canvas. */
interface Placed extends Ordered {
  left: number;
  /** Vertical center of the line. */
  middle: number;
  baseline: number;
}

/** Paints a text. Outlines are below the fill, so that they don't thin the letters. */
export function paint(pen: Context, painting: Painting): void {
  const { layout, style, align, width, resolution, isMirrored, images } = painting;
  const { scale } = layout;
  pen.setTransform(resolution, 0, 0, resolution, painting.x * resolution, painting.y * resolution);
  pen.textBaseline = 'alphabetic';
  pen.textAlign = 'left';
  pen.lineJoin = 'round';

  const write = ({ piece, isRtl, left, baseline }: Placed, how: 'fillText' | 'strokeText') => {
    pen.font = font(style, piece.run, scale);
    pen.direction = isRtl ? 'rtl' : 'ltr';
    pen[how](piece.text, left, baseline);
  };
  const paintOutline = (placed: Placed) => {
    const { run } = placed.piece;
    const outline = run.outline ?? style.outline;
    if (!outline || run.image) return;
    pen.strokeStyle = outline.color;
    pen.lineWidth = outline.width;
    write(placed, 'strokeText');
  };
  const paintText = (placed: Placed) => {
    const { run, width } = placed.piece;
    if (style.shadow) {
      pen.fillStyle = style.shadow;
      pen.translate(0, 2);
      write(placed, 'fillText');
      pen.translate(0, -2);
    }
    pen.fillStyle = run.color ?? style.color;
    write(placed, 'fillText');
    const thickness = Math.max(1, style.size / 14);
    if (run.underline) pen.fillRect(placed.left, placed.baseline + style.size * 0.12, width, thickness);
  };
  const paintImage = ({ piece: { run, width }, left, middle }: Placed, path: string) => {
    const height = imageHeight(run, style, scale);
    images(path)?.draw(pen, left, middle - height / 2, width, height);
  };

  const side = align === 'center' ? 0.5 : (align === 'start') === isMirrored ? 1 : 0;
  const ordered = toVisualOrder(layout.lines, (piece) => {
    pen.font = font(style, piece.run, scale);
    return pen.measureText(piece.text).width;
  });
  let top = 0;
  for (const [at, line] of layout.lines.entries()) {
    const height = heightOf(line, style) * scale;
    const middle = top + height / 2;
    const letters = line.pieces.filter(({ run }) => !run.image);
    const baseline = middle + largest(letters, style) * scale * 0.36;
    let end = (width - line.width) * side;
    const placed = ordered[at]!.map((item): Placed => {
      const left = end;
      end += item.piece.width;
      return { ...item, left, middle, baseline };
    });
    const shown = placed.filter(({ piece }) => !piece.run.isHidden);
    for (const each of shown) paintOutline(each);
    for (const each of shown) {
      const { image } = each.piece.run;
      if (image) paintImage(each, image);
      else paintText(each);
    }
    top += height;
  }
}
