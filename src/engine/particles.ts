import { Sprite, Texture } from 'pixi.js';
import { Node } from './node';
import { pictures } from './pictures';
import { requestRedraw } from './redraw';

/** One of many. */
export class Particle {
  readonly sprite = new Sprite(Texture.EMPTY);
  path = '';

  moveTo(x: number, y: number): void {
    this.sprite.position.set(x, -y);
    requestRedraw();
  }
}

/** Where those wait that nobody should see: to hide each of them would cost more than to draw it. */
const outside = -10_000;

/** Hundreds of small pictures that fly. Each costs what is drawn of it: it has no box, and no touch reaches it. */
export class ParticleLayer extends Node {
  private readonly spare: Particle[] = [];
  private readonly held = new Set<string>();

  constructor(private readonly size: number) {
    super();
  }

  /** One more, which waits outside until it is moved. */
  take(path: string): Particle {
    const flake = this.spare.pop() ?? this.make();
    if (flake.path !== path) void this.dress(flake, path);
    return flake;
  }

  putBack(flake: Particle): void {
    flake.moveTo(0, outside);
    this.spare.push(flake);
  }

  private make(): Particle {
    const flake = new Particle();
    flake.sprite.anchor.set(0.5);
    flake.moveTo(0, outside);
    this.view.addChild(flake.sprite);
    return flake;
  }

  private async dress(flake: Particle, path: string): Promise<void> {
    flake.path = path;
    const picture = pictures.get(path) ?? (await pictures.load(path));
    if (!picture || !this.isValid || flake.path !== path) return;
    const { sprite } = flake;
    sprite.texture = picture.texture;
    sprite.setSize(this.size);
    // Things look the same where the scene is seen in a mirror.
    if (this.isMirrored !== this.isReversed) sprite.scale.x *= -1;
    if (!this.held.has(path)) this.scope.add(pictures.hold(picture));
    this.held.add(path);
  }
}
