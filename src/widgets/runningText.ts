import type { Text } from '../core/phrases';
import { Clip } from '../engine/clip';
import { call, type MotionHandle, run, to, wait } from '../engine/motion';
import { type Part, type Place, part } from './part';
import type { TextRole } from './roles';
import { TextLabel } from './textLabel';

/** In stage units per second. */
const speed = 80;
const gap = 15;

/** A strip with a text that runs through it, from the end of the line to its start. */
export class RunningText extends Clip {
  /** Set its text first, then call `run`. */
  readonly caption: TextLabel;
  private readonly captions: TextLabel[] = [];
  private motion: MotionHandle | undefined;

  constructor(private readonly role: TextRole) {
    super();
    this.caption = this.addCaption();
  }

  private addCaption(): TextLabel {
    const caption = this.add(new TextLabel(this.role)).setAnchor(0, 0.5);
    caption.active = false;
    this.captions.push(caption);
    return caption;
  }

  /** Shows a text that fits at rest. Returns false if it is too long. */
  rest(): boolean {
    const { caption, width } = this;
    if (caption.width > width) return false;
    this.motion?.stop();
    caption.active = true;
    caption.x = this.box.x + (width - caption.width) / 2;
    return true;
  }

  /** Lets the text run through once. Resolves with false if it was interrupted. */
  run(seconds?: number): MotionHandle {
    this.motion?.stop();
    const { caption, width } = this;
    const { x } = this.box;
    const distance = width + caption.width + gap;
    caption.active = true;
    caption.x = x + width;
    this.motion = run(this.scope, to(caption, seconds ?? distance / speed, { x: x + width - distance }));
    return this.motion;
  }

  /** Lets a text run through behind the previous one. Resolves when the next one can follow. */
  follow(text: Text): MotionHandle {
    const { width } = this;
    const { x } = this.box;
    const caption = this.captions.find(({ active }) => !active) ?? this.addCaption();
    caption.say(...text);
    caption.active = true;
    caption.x = x + width;
    const length = caption.width + gap;
    const end = call(() => {
      caption.active = false;
    });
    run(this.scope, to(caption, (width + length) / speed, { x: x - length }), end);
    return run(this.scope, wait(length / speed));
  }
}

export const runningText = (role: TextRole, where: Place = {}): Part<RunningText> =>
  part(() => new RunningText(role), where);
