import { Node } from '../engine/node';
import type { ItemInfo } from '../game/items';
import { type Part, type Place, part } from '../widgets/part';
import { Several } from '../widgets/several';
import { HeroBox } from './HeroBox';
import { ItemBox } from './itemBox';

/** An item with its amount, or the id of a hero or a beauty who joins the player. */
type GiftPart = ItemInfo | { readonly guest: number };

const boxSize = 112;

class GiftBox extends Node {
  private readonly item: ItemBox;
  private readonly guest = this.add(new HeroBox()).pin({ centerX: 0, centerY: 0 });

  constructor(size: number) {
    super();
    this.setSize(size, size);
    this.guest.scale = size / boxSize;
    this.item = this.add(new ItemBox(size));
  }

  show(gift: GiftPart, isPulsing: boolean): void {
    const isGuest = 'guest' in gift;
    this.guest.active = isGuest;
    this.item.active = !isGuest;
    if (isGuest) this.guest.setItem(gift.guest, isPulsing);
    else this.item.setItem(gift, { isPulsing, opensDetail: true });
  }
}

/** The items and persons of a gift. */
export class GiftGrid extends Node {
  private readonly boxes: Several<GiftBox>;

  constructor(columns: number, cell: number) {
    super();
    this.boxes = this.add(new Several(() => new GiftBox(cell), { columns, gap: 12 }));
    this.boxes.onResize = () => this.setSize(this.boxes.width, this.boxes.height);
  }

  show(gifts: readonly GiftPart[], isPulsing = false): void {
    this.boxes.show(gifts, (box, gift) => box.show(gift, isPulsing));
  }
}

export const giftGrid = ({
  columns = 6,
  cell = 90,
  ...where
}: Place & { columns?: number; cell?: number } = {}): Part<GiftGrid> =>
  part(() => new GiftGrid(columns, cell), where);

/** A table row with an item or a person. */
interface TableRow {
  readonly item: number;
  readonly num: number;
  readonly is_hero: boolean;
  readonly is_beauty: boolean;
}

export const toGiftPart = ({ item, num, is_hero, is_beauty }: TableRow): GiftPart =>
  is_hero || is_beauty ? { guest: item } : { id: item, amount: num };
