import { CanvasSource, ExtensionType, extensions, type GLTextureUploader, type TextureSource } from 'pixi.js';

/** In pixels. */
interface Area {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** Uploads changes. If that fails, the next frame uploads the whole texture. */
export function updateTexture(source: TextureSource): void {
  try {
    source.update();
  } catch {
    source.unload();
  }
}

const uploader = 'page';

/** A canvas for many pictures. Uploads only the areas that have changed. */
export class PageSource extends CanvasSource {
  private readonly painted: Area[] = [];
  /** Number of areas that are already on the GPU. */
  private uploaded = 0;

  constructor(
    readonly pen: CanvasRenderingContext2D,
    resolution: number,
  ) {
    // Looks like `clamp-to-edge`, which PixiJS changes to `repeat` in cut pictures: opposite edges would
    // bleed.
    super({ resource: pen.canvas, addressMode: 'mirror-repeat' });
    // Not passed to `super`, where rounding errors may make the page a pixel smaller.
    this.resolution = resolution;
    this.uploadMethodId = uploader;
  }

  /** Marks an area as painted. */
  add(area: Area): void {
    this.painted.push(area);
  }

  get isDirty(): boolean {
    return this.uploaded < this.painted.length;
  }

  /** Calls `upload` for the areas that aren't on the GPU yet; after a context loss, for all of them. */
  uploadAreas(all: boolean, upload: (area: Area) => void): void {
    for (const area of this.painted.slice(all ? 0 : this.uploaded)) upload(area);
    this.uploaded = this.painted.length;
  }

  /**
   * Frees the memory. Never `destroy` a page: PixiJS still binds it in batches in which another picture has replaced
   * the last one on this page.
   */
  free(): void {
    this.unload();
    this.autoGarbageCollect = true;
    this.painted.length = 0;
    Object.assign(this.pen.canvas, { width: 1, height: 1 });
  }
}

const upload: GLTextureUploader = {
  id: uploader,
  upload(source, texture, gl, version) {
    const page = source as PageSource;
    const { pen } = page;
    const { canvas } = pen;
    const { target, internalFormat, format, type } = texture;
    const isEmpty = texture.width !== canvas.width;
    if (isEmpty) {
      gl.texImage2D(target, 0, internalFormat, canvas.width, canvas.height, 0, format, type, null);
      Object.assign(texture, { width: canvas.width, height: canvas.height });
    }
    try {
      page.uploadAreas(isEmpty, ({ x, y, width, height }) => {
        if (version === 1) {
          gl.texSubImage2D(target, 0, x, y, format, type, pen.getImageData(x, y, width, height));
          return;
        }
        gl.pixelStorei(gl.UNPACK_SKIP_PIXELS, x);
        gl.pixelStorei(gl.UNPACK_SKIP_ROWS, y);
        gl.texSubImage2D(target, 0, x, y, width, height, format, type, canvas);
      });
    } finally {
      if (version === 2) {
        gl.pixelStorei(gl.UNPACK_SKIP_PIXELS, 0);
        gl.pixelStorei(gl.UNPACK_SKIP_ROWS, 0);
      }
    }
  },
};
extensions.add({ type: ExtensionType.TextureUploaderWebGL, name: uploader, ref: upload });
