import type { Panorama } from '../art/places/panorama';
import { Node } from '../engine/node';
import { Picture } from '../engine/picture';
import { ScrollView } from '../engine/scroll';
import { designWidth, stage } from '../engine/stage';
import { fillParent } from '../widgets/part';
import { addMoving, type Moving } from './moving';

/** Moves the scene up, since the menu covers its lower edge. */
const lift = 30;

/** A wide scene that scrolls sideways, with parallax. */
export class Scenery extends Node {
  readonly ground = new ScrollView(true, false, 'scene3');
  /** Other layers than the ground, by speed. */
  private readonly layers = new Map<number, Node>();
  private readonly movers: ((passed: number) => void)[];
  override readonly isThrottled = true;
  private elapsed = 0;

  constructor(
    private readonly place: Panorama,
    life: readonly Moving[],
  ) {
    super();
    // Maps aren't mirrored.
    this.isUpright = true;
    this.setSize(designWidth, place.height);
    this.ground.isElastic = false;
    this.ground.onScroll = (event) => {
      this.follow();
      if (event === 'ended') this.rested();
    };
    for (const { path, y, width, height, speed } of place.layers) {
      const layer = new Picture(path).setSize(width, height).setAnchor(0, 1);
      if (speed === 1) {
        this.add(this.ground).pin(fillParent);
        this.ground.content.add(layer).y = -y;
      } else {
        this.layers.set(speed, layer);
        this.add(layer).y = place.height / 2 - y;
      }
    }
    this.ground.content.setSize(place.width, place.height);
    this.ground.scrollTo({ x: place.width / 3 });
    this.movers = life.map((each) => addMoving(this.layers.get(each.layer) ?? this.ground.content, each));
  }

  override update(dt: number): void {
    this.elapsed += dt;
    for (const move of this.movers) move(this.elapsed);
  }

  protected override onEnable(): void {
    stage.onResize(() => this.cover(), this.enabledScope);
    this.cover();
  }

  /** Scales the scene to cover tall screens. */
  private cover(): void {
    const { height } = this.place;
    const scale = Math.max(1, stage.height / height);
    this.pin({ centerX: 0, centerY: Math.min(lift, Math.max(0, height - stage.height) / 2) });
    this.scale = scale;
  }

  /** Called when scrolling has ended. */
  protected rested(): void {}

  private follow(): void {
    for (const [speed, layer] of this.layers) layer.x = this.box.x - this.ground.offset.x * speed;
  }
}
