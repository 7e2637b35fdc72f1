import { Graphics } from 'pixi.js';
import { Node } from './node';

export type ClipShape = 'box' | 'circle' | { radius: number };

/** Clips its children and their touches to its box. */
export class Clip extends Node {
  private readonly shape = new Graphics();

  constructor(
    name?: string,
    private readonly form: ClipShape = 'box',
  ) {
    super(name);
    this.clipsTouches = true;
    this.view.addChild(this.shape);
    this.view.mask = this.shape;
  }

  protected override resized(): void {
    const { x, y, width, height } = this.box;
    this.shape.clear();
    if (this.form === 'circle') this.shape.ellipse(x + width / 2, -y - height / 2, width / 2, height / 2);
    else if (this.form === 'box') this.shape.rect(x, -y - height, width, height);
    else this.shape.roundRect(x, -y - height, width, height, this.form.radius);
    this.shape.fill(0xffffff);
  }
}
