import { CanvasSource, ExtensionType, extensions, type GLTextureUploader } from 'pixi.js';

/** In pixels. */
interface Area {
  x: number;
  y: number;
  width: number;
  height: number;
}

const uploader = 'page';

/** A canvas on which pictures are painted one after the other. The graphics get only what they don't have yet. */
export class PageSource extends CanvasSource {
  readonly pen: CanvasRenderingContext2D;
  private readonly painted: Area[] = [];
  /** How many of those areas the graphics have. */
  private sent = 0;

  constructor(canvas: HTMLCanvasElement, resolution: number) {
    // For its edges the same as none. A cut picture would make it repeat, and then one edge shows in the other.
    super({ resource: canvas, addressMode: 'mirror-repeat' });
    // Told before, it would be divided by and multiplied with, and whole pixels may come out a little smaller.
    this.resolution = resolution;
    this.uploadMethodId = uploader;
    this.pen = canvas.getContext('2d', { willReadFrequently: true })!;
  }

  /** Tells where the pen has painted. */
  add(area: Area): void {
    this.painted.push(area);
  }

  get isNew(): boolean {
    return this.sent < this.painted.length;
  }

  /** The areas to be sent now: everything where the graphics have lost it. */
  take(all: boolean): Area[] {
    const areas = this.painted.slice(all ? 0 : this.sent);
    this.sent = this.painted.length;
    return areas;
  }
}

const upload: GLTextureUploader = {
  id: uploader,
  upload(source, texture, gl, version) {
    const page = source as PageSource;
    const { pixelWidth, pixelHeight, pen } = page;
    const { target, internalFormat, format, type } = texture;
    const isEmpty = texture.width !== pixelWidth;
    if (isEmpty) {
      gl.texImage2D(target, 0, internalFormat, pixelWidth, pixelHeight, 0, format, type, null);
      Object.assign(texture, { width: pixelWidth, height: pixelHeight });
    }
    for (const { x, y, width, height } of page.take(isEmpty)) {
      if (version === 1) {
        gl.texSubImage2D(target, 0, x, y, format, type, pen.getImageData(x, y, width, height));
        continue;
      }
      gl.pixelStorei(gl.UNPACK_SKIP_PIXELS, x);
      gl.pixelStorei(gl.UNPACK_SKIP_ROWS, y);
      gl.texSubImage2D(target, 0, x, y, width, height, format, type, pen.canvas);
    }
    if (version === 1) return;
    gl.pixelStorei(gl.UNPACK_SKIP_PIXELS, 0);
    gl.pixelStorei(gl.UNPACK_SKIP_ROWS, 0);
  },
};
extensions.add({ type: ExtensionType.TextureUploaderWebGL, name: uploader, ref: upload });
