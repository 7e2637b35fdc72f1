/*
 * Builds the scrolling street with its strollers and the houses that can be tapped. `Street`
 * places both in the content of the ground, so they scroll together, and keeps the houses so that
 * `goTo` can find one by number. Each `House` handles its own pressed look; what a tap leads to is
 * not decided here.
 */
import { houses, streetScene } from '../../art/places/beauties/street';
import { type MotionHandle, repeat, run, sequence, tint } from '../../engine/motion';
import { Picture } from '../../engine/picture';
import { childBody, findRole } from '../../game/paths';
import { house, plateRoom } from '../../parts/Building';
import type { Moving } from '../../parts/moving';
import { Scenery } from '../../parts/Scenery';
import { label, row, skin } from '../../widgets/build';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { Tappable } from '../../widgets/tappable';

const movingObjects: Moving[] = [
  { bit: 'crane', layer: 0.4, x: 500, y: 44 },
  { bit: 'crane', layer: 0.4, x: 580, y: 84, size: 0.7 },
];

/** People in the street: picture, position of the feet, height. */
const strollers: readonly (readonly [path: string, x: number, y: number, height: number])[] = [
  [findRole(6), 130, 1280, 130],
  [findRole(17), 420, 1290, 132],
  [findRole(5), 710, 1270, 128],
  [childBody(3, 1), 772, 1284, 88],
  [findRole(12), 1000, 1290, 134],
  [findRole(33), 1124, 1278, 130],
  [findRole(8), 1418, 1250, 124],
  [findRole(11), 1482, 1264, 126],
  [childBody(2, 0), 1538, 1276, 86],
  [findRole(22), 1760, 1284, 132],
  [findRole(9), 1860, 1280, 128],
  [findRole(10), 2160, 1290, 130],
  [findRole(25), 2470, 1280, 128],
  [findRole(18), 2700, 1288, 132],
  [findRole(16), 220, 814, 68],
  [findRole(4), 726, 814, 68],
  [findRole(13), 1430, 818, 68],
  [findRole(20), 1466, 814, 66],
  [findRole(21), 1400, 756, 70],
  [findRole(2), 1076, 756, 70],
  [findRole(14), 2166, 814, 68],
  [findRole(19), 2620, 814, 68],
];

const sign = row(
  { img_plate: skin('namePlate', fillParent), lab_name: label('plate') },
  { height: 40, padding: [40, 0] },
);

/**
 * The label starts without text; `sign` is public in `House`, so the name can be set from outside.
 */
class HouseSign extends piece(sign) {}

/**
 * About half brightness, as 0x7d is 125 of 255.
 */
const grey = 0x7d7d7d;

/** A house, named by its number. All of it reacts to touches, not only the sign. */
class House extends Tappable {
  private readonly building: Picture;
  /**
   * The shading repeats without end, so the handle is needed to stop it on release.
   */
  private shading: MotionHandle | undefined;
  readonly sign = this.add(new HouseSign());

  constructor(
    readonly id: number,
    private readonly size: number,
  ) {
    super();
    this.name = String(id);
    // House numbers start at 1, so house 1 takes `houses[0]`. The sign was already added as a
    // field, and index 0 puts the building behind it.
    this.building = this.add(house(houses[id - 1]!, size), 0);
    this.sign.y = 20 - plateRoom;
    // The origin lies `plateRoom` above the lower edge of the touch area, which leaves space for
    // the sign; at 20 - `plateRoom`, the sign sits 20 above that edge.
    this.setSize(300, 320).setAnchor(0.5, plateRoom / 320);
  }

  /** Darkens and brightens while pressed. */
  protected override pressed(isDown: boolean): void {
    const { building } = this;
    // Multiplies by the size of the house, as the scale also carries its size in the street: 0.8
    // becomes 0.776 while pressed.
    building.scale = this.size * (isDown ? 0.97 : 1);
    // A release can come at any shade between grey and white, so the tint is set back before the
    // cycle stops.
    building.tint = 0xffffff;
    this.shading?.stop();
    if (isDown)
      this.shading = run(this.scope, repeat(sequence(tint(building, 1, grey), tint(building, 1, 0xffffff))));
  }
}

export class Street extends Scenery {
  readonly houses: readonly House[];

  constructor() {
    super(streetScene, movingObjects);
    const { content } = this.ground;
    for (const [path, x, y, height] of strollers) {
      // Children are drawn broader for their height: 88 high gives a width of about 63, while an
      // adult of 130 gets 81.
      const width = path.includes('child') ? height / 1.4 : height / 1.6;
      const stroller = content.add(new Picture(path)).setSize(width, height);
      // The table counts y downwards, hence the minus sign. The low anchor puts the given point at
      // the feet, slightly above the picture's lower edge.
      stroller.setAnchor(0.5, 0.06).setPosition(x, -y);
    }
    // The keys of `places` are the house numbers as strings; each needs a matching entry in
    // `houses`.
    this.houses = Object.entries(streetScene.places).map(([id, { x, y, scale }]) =>
      content.add(new House(Number(id), scale)).setPosition(x, -y),
    );
  }

  /** Scrolls a house to the center of the screen. */
  goTo(id: number, seconds: number): void {
    const goal = this.houses.find((each) => each.id === id);
    // Subtracting half the visible width centers the house: at x 900 and a width of 640, the goal
    // is 580. An unknown number leaves the street where it is.
    if (goal) this.ground.scrollTo({ x: goal.x - this.ground.width / 2 }, seconds);
  }
}
