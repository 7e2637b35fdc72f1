import { call, type MotionHandle, run, sequence, to } from '../engine/motion';
import { Node } from '../engine/node';
import { Picture } from '../engine/picture';
import { fill, fillParent, type Named, type Part, type Parts, type Place, place } from './part';

interface FlipOptions extends Place {
  /** The picture of its back. */
  back: string;
  isOpen?: boolean;
}

const halfTurn = 0.5;

/** A card that can lie face down. */
export class FlipCard extends Node {
  private readonly cover: Picture;
  private motion: MotionHandle | undefined;

  constructor(back: string) {
    super();
    this.cover = this.add(new Picture(back)).pin(fillParent);
    this.cover.z = 1;
  }

  get isOpen(): boolean {
    return !this.cover.active;
  }
  /** Turns it without a motion. */
  set isOpen(isOpen: boolean) {
    this.motion?.stop();
    this.scaleX = 1;
    this.cover.active = !isOpen;
  }

  /** Turns it. Resolves with false if another turn has interrupted the motion. */
  turn(isOpen: boolean): MotionHandle {
    this.motion?.stop();
    const edge = sequence(
      to(this, halfTurn, { scaleX: 0 }),
      call(() => {
        this.cover.active = !isOpen;
      }),
    );
    this.motion = run(this.scope, edge, to(this, halfTurn, { scaleX: 1 }));
    return this.motion;
  }
}

export const flipCard = <P extends Parts>(
  children: P,
  { back, isOpen = false, ...where }: FlipOptions,
): Part<FlipCard, Named<P>> => ({
  make: (found) => {
    const card = new FlipCard(back);
    card.isOpen = isOpen;
    fill(card, children, found);
    return place(card, where);
  },
});
