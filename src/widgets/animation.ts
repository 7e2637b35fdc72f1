import { frameLoop } from '../engine/frameLoop';
import { Picture } from '../engine/picture';
import { type Part, type Place, part } from './part';

/** Pictures that follow each other. */
export interface Frames {
  paths: readonly string[];
  /** In a second; 4, unless told otherwise. */
  speed?: number;
  /** Plays once and stays at the last picture, instead of beginning anew. */
  isOnce?: boolean;
}

const usualSpeed = 4;

/** A picture that moves: a soldier who stands, runs, strikes and falls. */
export class Animation<K extends string = string> extends Picture {
  /** Called when an action begins: `attack`. */
  onBegin: ((action: K) => void) | undefined;
  /** Called when an action that plays once has shown all its pictures. */
  onEnd: ((action: K) => void) | undefined;
  private action: K | undefined;
  private passed = 0;

  constructor(private readonly actions: Readonly<Record<K, Frames>>) {
    super();
  }

  /** What it does just now; nothing when it has stopped. */
  get playing(): K | undefined {
    return this.action;
  }

  play(action: K): void {
    this.action = action;
    this.passed = 0;
    this.path = this.actions[action].paths[0]!;
    frameLoop.requestFrame();
    this.onBegin?.(action);
  }

  /** Stays at the picture it shows. */
  stop(): void {
    this.action = undefined;
  }

  override update(dt: number): boolean {
    const { action } = this;
    if (!action) return false;
    const { paths, speed = usualSpeed, isOnce } = this.actions[action];
    this.passed += dt;
    const frame = Math.floor(this.passed * speed);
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
