import { Graphics, Matrix, NineSliceSprite, Sprite, Texture } from 'pixi.js';
import { clipPolygon, expand, type Point } from './geometry';
import { Node } from './node';
import { type LoadedPicture, pictures } from './pictures';
import { requestRedraw } from './redraw';

/** Frames of one animation differ only in their texture. */
const isNextFrame = (before: LoadedPicture, next: LoadedPicture): boolean =>
  before.texture.source === next.texture.source &&
  before.width === next.width &&
  before.height === next.height &&
  before.bleed === next.bleed &&
  !before.slice &&
  !next.slice &&
  before.path.startsWith('image/') &&
  next.path.startsWith('image/');

/** A picture by its path. The path set last wins, even if an earlier one loads later. */
export class Picture extends Node {
  /** Sides with an explicit size. The others take the picture's own once it has loaded. */
  private hasWidth = false;
  private hasHeight = false;
  private sprite: Sprite | NineSliceSprite | Graphics | undefined;
  private shown: LoadedPicture | undefined;
  private releasePage: (() => void) | undefined;
  private requestedPath = '';
  private color = 0xffffff;
  private corners: readonly Point[] | undefined;

  constructor(path = '', name?: string) {
    super(name);
    if (path) this.path = path;
  }

  get path(): string {
    return this.requestedPath;
  }
  set path(path: string) {
    if (path === this.requestedPath) return;
    this.requestedPath = path;
    this.load();
  }

  /** Multiplied with the picture's colors. */
  get tint(): number {
    return this.color;
  }
  set tint(value: number) {
    this.color = value;
    if (this.sprite) this.sprite.tint = value;
    requestRedraw();
  }

  /** Clips the picture to a polygon. */
  set outline(corners: readonly Point[]) {
    this.corners = corners;
    if (!(this.sprite instanceof Graphics)) {
      this.sprite?.destroy();
      this.sprite = undefined;
    }
    if (this.shown) this.show(this.shown);
  }

  protected override sizeGiven(width: number | undefined, height: number | undefined): void {
    this.hasWidth ||= width !== undefined;
    this.hasHeight ||= height !== undefined;
  }

  /** Whether the last picture stays while the next one loads. It must not be taken for another item or person. */
  protected get staysWhileLoading(): boolean {
    return !this.requestedPath.startsWith('image/');
  }

  private load(): void {
    if (!this.isValid) return;
    const path = this.requestedPath;
    const ready = pictures.get(path);
    if (ready || !path) {
      this.show(ready);
      return;
    }
    if (!this.staysWhileLoading) this.show(undefined);
    void pictures.load(path).then((loaded) => {
      if (this.isValid && this.requestedPath === path) this.show(loaded);
    });
  }

  private show(picture: LoadedPicture | undefined): void {
    if (!this.isValid) return;
    const before = this.shown;
    this.shown = picture;
    requestRedraw();
    if (before && picture && this.sprite instanceof Sprite && isNextFrame(before, picture)) {
      this.sprite.texture = picture.texture;
      return;
    }
    if (!picture || picture.texture.source !== before?.texture.source) this.stopHolding();
    if (picture && this.isLive) this.releasePage ??= pictures.hold(picture);
    this.updateSprite(picture);
    if (!picture || !this.sprite) return;
    this.sprite.tint = this.color;
    const { width, height, bleed } = picture;
    this.resize(
      this.hasWidth ? this.width : width - 2 * bleed,
      this.hasHeight ? this.height : height - 2 * bleed,
    );
    this.resized();
  }

  /** Reuses the sprite for the frames of an animation: a new one costs eight times as much. */
  private updateSprite(picture: LoadedPicture | undefined): void {
    const isPlain = picture && !picture.slice;
    if (isPlain && this.sprite instanceof Sprite) this.sprite.texture = picture.texture;
    else if (!isPlain || !(this.sprite instanceof Graphics)) {
      this.sprite?.destroy();
      this.sprite = picture && this.makeSprite(picture);
      if (this.sprite) this.view.addChildAt(this.sprite, 0);
    }
  }

  private makeSprite(picture: LoadedPicture): NonNullable<typeof this.sprite> {
    const { texture, slice } = picture;
    if (!slice || (this.corners && this.isAsDrawn(picture))) {
      return this.corners ? new Graphics() : new Sprite(texture);
    }
    const [leftWidth, topHeight, rightWidth, bottomHeight] = slice;
    return new NineSliceSprite({ texture, leftWidth, topHeight, rightWidth, bottomHeight });
  }

  /** At its original size, a nine-slice picture can be cut like any other. */
  private isAsDrawn({ width, height, bleed }: LoadedPicture): boolean {
    return this.width === width - 2 * bleed && this.height === height - 2 * bleed;
  }

  protected override resized(): void {
    const { sprite, shown } = this;
    if (!sprite || !shown) return;
    const box = expand(this.box, shown.bleed);
    // Drawings of the interface are mirrored with the scene, pictures of people and things aren't.
    const isScene = !shown.slice && !shown.path.startsWith('skin/');
    const turnsBack = isScene && this.isMirrored !== this.isReversed;
    const scaleX = (box.width / shown.width) * (turnsBack ? -1 : 1);
    const scaleY = box.height / shown.height;
    const left = turnsBack ? box.x + box.width : box.x;
    const top = -box.y - box.height;
    if (sprite instanceof Graphics) {
      const corners = clipPolygon(this.corners!, box).map(({ x, y }) => ({ x, y: -y }));
      const matrix = new Matrix(scaleX, 0, 0, scaleY, left, top);
      sprite.clear();
      if (corners.length > 0)
        sprite.poly(corners).fill({ texture: shown.texture, matrix, textureSpace: 'global' });
    } else {
      if (sprite instanceof Sprite) sprite.scale.set(scaleX, scaleY);
      else sprite.setSize(box.width, box.height);
      sprite.position.set(left, top);
    }
    requestRedraw();
  }

  protected override mirroringChanged(): void {
    this.resized();
  }

  /** Loads the picture again if it has been evicted. */
  repaint(): void {
    const { shown } = this;
    if (!shown || !this.isLive) return;
    if (pictures.get(shown.path) === shown) {
      this.releasePage ??= pictures.hold(shown);
      return;
    }
    this.show(undefined);
    this.load();
  }

  protected override onEnable(): void {
    this.repaint();
  }

  protected override onDisable(): void {
    this.stopHolding();
  }

  private stopHolding(): void {
    this.releasePage?.();
    this.releasePage = undefined;
  }
}

/** A box of one color. */
export class Fill extends Node {
  private readonly sprite = new Sprite(Texture.WHITE);

  constructor(color: number, opacity = 1) {
    super();
    this.sprite.tint = color;
    this.sprite.alpha = opacity;
    this.view.addChild(this.sprite);
  }

  set color(value: number) {
    this.sprite.tint = value;
    requestRedraw();
  }

  protected override resized(): void {
    const { x, y, width, height } = this.box;
    this.sprite.setSize(width, height);
    this.sprite.position.set(x, -y - height);
  }
}
