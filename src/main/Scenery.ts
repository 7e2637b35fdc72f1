import type { Panorama } from '../art/places/panorama';
import { Node } from '../engine/node';
import { Picture } from '../engine/picture';
import { ScrollView } from '../engine/scroll';
import { designWidth, stage } from '../engine/stage';
import { type Moving, moving } from './moving';

/** A wide place whose layers pass each other while the ground is scrolled. */
export class Scenery extends Node {
  readonly ground = new ScrollView(true, false, 'scene3');
  private readonly layers: { node: Node; speed: number }[] = [];

  constructor(
    private readonly place: Panorama,
    movings: readonly Moving[],
  ) {
    super();
    // A map reads the same way in every language.
    this.isUpright = true;
    this.setSize(designWidth, place.height).pin({ centerX: 0, centerY: 0 });
    this.ground.isElastic = false;
    this.ground.onScroll = () => this.follow();
    for (const { path, y, width, height, speed } of place.layers) {
      const isGround = speed === 1;
      if (isGround) this.add(this.ground).pin({ left: 0, right: 0, top: 0, bottom: 0 });
      const layer = new Picture(path).setSize(width, height).setAnchor(0, 1);
      if (isGround) this.ground.content.add(layer).setPosition(0, -y);
      else {
        this.add(layer).y = place.height / 2 - y;
        this.layers.push({ node: layer, speed });
      }
    }
    this.ground.content.setSize(place.width, place.height);
    this.ground.scrollTo({ x: place.width / 3 });
    for (const each of movings) {
      const layer = this.layers.find(({ speed }) => speed === each.layer);
      const { y = 0 } = place.layers.find(({ speed }) => speed === each.layer) ?? {};
      (layer?.node ?? this.ground.content).add(moving(each)).setPosition(each.x, (layer ? y : 0) - each.y);
    }
  }

  protected override onEnable(): void {
    stage.onResize(() => this.cover(), this.enabledScope);
    this.cover();
  }

  /** Fills even the tallest screen. */
  private cover(): void {
    const scale = Math.max(1, stage.height / this.place.height);
    this.scaleX = this.scaleX < 0 ? -scale : scale;
    this.scaleY = scale;
  }

  private follow(): void {
    for (const { node, speed } of this.layers) node.x = this.box.x - this.ground.offset.x * speed;
  }
}
