import { Sprite, Texture } from 'pixi.js';
import { Node } from './node';
import { type LoadedPicture, pictures } from './pictures';
import { requestRedraw } from './redraw';

export class Particle {
  readonly sprite = new Sprite(Texture.EMPTY);
  path = '';

  moveTo(x: number, y: number): void {
    this.sprite.position.set(x, -y);
    requestRedraw();
  }
}

/** Unused particles wait here: hiding each would cost more than drawing it. */
const offscreen = -10_000;

/** Hundreds of small moving pictures. They have no box and get no touches. */
export class ParticleLayer extends Node {
  private readonly spare: Particle[] = [];
  private readonly held = new Set<LoadedPicture>();

  constructor(private readonly size: number) {
    super();
  }

  /** Adds a particle, off-screen until it is moved. */
  take(path: string): Particle {
    const flake = this.spare.pop() ?? this.make();
    if (flake.path !== path || flake.sprite.texture !== pictures.get(path)?.texture)
      void this.setPicture(flake, path);
    return flake;
  }

  putBack(flake: Particle): void {
    flake.moveTo(0, offscreen);
    this.spare.push(flake);
  }

  private make(): Particle {
    const flake = new Particle();
    flake.sprite.anchor.set(0.5);
    flake.moveTo(0, offscreen);
    this.view.addChild(flake.sprite);
    return flake;
  }

  private async setPicture(flake: Particle, path: string): Promise<void> {
    flake.path = path;
    const picture = pictures.get(path) ?? (await pictures.load(path));
    if (!picture || !this.isValid || flake.path !== path) return;
    const { sprite } = flake;
    sprite.texture = picture.texture;
    sprite.setSize(this.size);
    // Pictures of things aren't mirrored with the scene.
    if (this.isMirrored !== this.isReversed) sprite.scale.x *= -1;
    if (!this.held.has(picture)) this.scope.add(pictures.hold(picture));
    this.held.add(picture);
  }
}
