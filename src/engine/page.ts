import { CanvasSource, ExtensionType, extensions, type GLTextureUploader } from 'pixi.js';

/** In pixels. */
interface Area {
  x: number;
  y: number;
  width: number;
  height: number;
}

const uploader = 'page';

/** A canvas for many pictures. Uploads only the areas that have changed. */
export class PageSource extends CanvasSource {
  readonly pen: CanvasRenderingContext2D;
  private readonly painted: Area[] = [];
  /** Number of areas that are already on the GPU. */
  private uploaded = 0;

  constructor(canvas: HTMLCanvasElement, resolution: number) {
    // Looks like `clamp-to-edge`, which PixiJS changes to `repeat` in cut pictures: opposite edges would
    // bleed.
    super({ resource: canvas, addressMode: 'mirror-repeat' });
    // Not passed to `super`, where rounding errors may make the page a pixel smaller.
    this.resolution = resolution;
    this.uploadMethodId = uploader;
    this.pen = canvas.getContext('2d', { willReadFrequently: true })!;
  }

  /** Marks an area as painted. */
  add(area: Area): void {
    this.painted.push(area);
  }

  get isDirty(): boolean {
    return this.uploaded < this.painted.length;
  }

  /** The areas to upload now; after a context loss, all of them. */
  takeDirtyAreas(all: boolean): Area[] {
    const areas = this.painted.slice(all ? 0 : this.uploaded);
    this.uploaded = this.painted.length;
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
    for (const { x, y, width, height } of page.takeDirtyAreas(isEmpty)) {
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
