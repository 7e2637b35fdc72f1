import { frameLoop } from '../engine/frameLoop';
import { Picture } from '../engine/picture';
import { type Part, type Place, part } from './part';

/** A sequence of pictures. */
export interface Frames {
  paths: readonly string[];
  /** Pictures per second, 4 by default. */
  speed?: number;
  /** Plays once and ends at the last picture, instead of looping. */
  isOnce?: boolean;
}

const defaultSpeed = 4;

/** A picture with animated actions, such as a soldier who stands, runs, strikes and falls. */
export class Animation<K extends string = string> extends Picture {
  /** Called when an action starts. */
  onBegin: ((action: K) => void) | undefined;
  /** Called when an action with `isOnce` has shown all its pictures. */
  onEnd: ((action: K) => void) | undefined;
  private action: K | undefined;
  private elapsed = 0;

  constructor(private readonly actions: Readonly<Record<K, Frames>>) {
    super();
  }

  /** The current action; undefined when stopped. */
  get playing(): K | undefined {
    return this.action;
  }

  protected override get staysWhileLoading(): boolean {
    return true;
  }

  play(action: K): void {
    this.action = action;
    this.elapsed = 0;
    this.path = this.actions[action].paths[0]!;
    frameLoop.requestFrame();
    this.onBegin?.(action);
  }

  /** Keeps the current picture. */
  stop(): void {
    this.action = undefined;
  }

  override update(dt: number): boolean {
    const { action } = this;
    if (!action) return false;
    const { paths, speed = defaultSpeed, isOnce } = this.actions[action];
    this.elapsed += dt;
    const frame = Math.floor(this.elapsed * speed);
    if (!isOnce || frame < paths.length) {
      this.path = paths[frame % paths.length]!;
      return true;
    }
    this.stop();
    this.onEnd?.(action);
    return true;
  }
}

export const animation = <K extends string>(
  actions: Readonly<Record<K, Frames>>,
  where: Place = {},
): Part<Animation<K>> => part(() => new Animation(actions), where);
