import { isDisabled, setGrey } from '../engine/grey';
import { Node } from '../engine/node';
import { tappable } from '../engine/tap';
import { time } from '../engine/time';

export type TapSound = 'click' | 'toggle' | 'none';

/** Decides whether a tap counts, and plays its sound. Set by the screens. */
export const tapGate = {
  allows: (_node: Node): boolean => true,
  sound: (_sound: TapSound): void => {},
};

/** A node that can be tapped: a button, a card, a row. */
export class Tappable extends Node {
  tapSound: TapSound = 'click';
  /** Seconds after a tap during which further taps are ignored. */
  pause = 0;
  private lastTap = Number.NEGATIVE_INFINITY;
  private action: (() => void) | undefined;
  private ready = true;

  /**
   * False greys the node out, but it still accepts taps: the screen that opens then shows what is missing.
   */
  get isReady(): boolean {
    return this.ready;
  }
  set isReady(isReady: boolean) {
    if (isReady === this.ready) return;
    this.ready = isReady;
    this.readyChanged();
  }

  get onTap(): (() => void) | undefined {
    return this.action;
  }
  set onTap(action: (() => void) | undefined) {
    this.action = action;
    if (!action) this.onTouch = undefined;
    else if (!this.onTouch)
      tappable(
        this,
        () => this.tap(),
        (isDown) => this.pressed(isDown && !isDisabled(this)),
      );
  }

  /** Handles a tap. Call it to simulate one. */
  tap(): void {
    if (isDisabled(this) || !tapGate.allows(this)) return;
    if (this.pause > 0 && time.now - this.lastTap < this.pause) return;
    this.lastTap = time.now;
    tapGate.sound(this.tapSound);
    this.action?.();
  }

  protected pressed(_isDown: boolean): void {}

  protected readyChanged(): void {
    setGrey(this, !this.ready);
  }
}
