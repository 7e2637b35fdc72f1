import { rowNode } from '../engine/layout';
import { Picture } from '../engine/picture';
import { badge } from '../widgets/badge';
import { label, skin } from '../widgets/build';
import { fill, fillParent } from '../widgets/part';
import { Tappable } from '../widgets/tappable';
import { type Entrance, enter } from './entrances';

/** Height for the name, below the base line of the house. */
export const plateRoom = 52;
/** Height of the shadow below the base line in the picture of a house. */
const shadow = 10;
/** Height of the rooftop that ignores taps: it can cover the name of the house behind. */
const ridge = 32;

/** Creates the picture of a house, positioned by the middle of its base line. */
export function house(name: string, size: number): Picture {
  const house = new Picture(`building/${name}`);
  const updateAnchor = () => {
    if (house.height > 0) house.setAnchor(0.5, shadow / house.height);
  };
  house.onResize = updateAnchor;
  updateAnchor();
  house.scale = size;
  return house;
}

/** A house with its name. A tap opens its feature. */
export class Building extends Tappable {
  private readonly house: Picture;
  private readonly plate = rowNode({ gap: 8, padding: [18, 0] });

  constructor(
    readonly entrance: Entrance,
    private readonly size: number,
  ) {
    super();
    const { picture: name, phrase, badges } = entrance;
    this.setAnchor(0.5, 0);
    this.house = this.add(house(name, size));
    this.house.y = plateRoom;
    this.add(this.plate).height = 40;
    this.plate.y = 20;
    fill(
      this.plate,
      {
        img_plate: skin('namePlate', fillParent),
        name: label('plate', phrase),
        reminder: badge(badges, undefined, { right: -24, top: -14, every: 1 }),
      },
      () => {},
    );
    this.onTap = () => enter(entrance);
    this.fit();
  }

  protected override childChanged(): void {
    this.fit();
  }

  private fit(): void {
    if (!this.house) return;
    const { width, height } = this.house;
    this.setSize(width * this.size, plateRoom + (height - shadow) * this.size - ridge);
  }

  protected override pressed(isDown: boolean): void {
    this.house.scale = this.size * (isDown ? 0.97 : 1);
  }
}
