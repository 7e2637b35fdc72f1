import { type MotionHandle, progress as passing, quadOut, run } from '../engine/motion';
import { Node } from '../engine/node';
import { Picture } from '../engine/picture';
import { fillParent, type Part, type Place, part } from './part';
import { TextLabel } from './textLabel';

type BarKind = 'progress' | 'ours' | 'foe';
const heights = { 28: '', 18: '-18', 14: '-14' };

interface ProgressOptions extends Place {
  kind?: BarKind;
  height?: keyof typeof heights;
  /** Shows a text on the bar: `30/100`, or the result of a function. */
  numbers?: boolean | ((value: number, whole: number) => string);
}

const fillSeconds = 0.4;

/** A progress bar. */
export class Progress extends Node {
  readonly caption: TextLabel | undefined;
  private readonly fill: Picture;
  private filling: MotionHandle | undefined;
  private readonly format: (value: number, whole: number) => string;
  private part = 0;
  private isNew = true;

  constructor({ kind = 'progress', height = 28, numbers = false }: ProgressOptions) {
    super();
    this.add(new Picture(`skin/barWell${heights[height]}`)).pin(fillParent);
    this.fill = this.add(new Picture(`skin/barFill-${kind}${heights[height]}`)).setAnchor(0, 0.5);
    this.format = typeof numbers === 'function' ? numbers : (value, whole) => `${value}/${whole}`;
    if (numbers) this.caption = this.add(new TextLabel('overPicture'));
    this.setSize(300, height);
  }

  /** 0 to 1. */
  get value(): number {
    return this.part;
  }

  /** Fills to this part of the whole. The first value is shown at once. */
  show(value: number, whole = 1, seconds = this.isNew ? 0 : fillSeconds): void {
    const goal = whole > 0 ? Math.max(0, Math.min(1, value / whole)) : 0;
    const from = this.part;
    this.isNew = false;
    this.filling?.stop();
    if (this.caption) this.caption.text = this.format(value, whole);
    const fillTo = (t: number) => {
      this.part = from + (goal - from) * t;
      this.resized();
    };
    if (seconds === 0 || goal === from) fillTo(1);
    else this.filling = run(this.scope, passing(seconds, fillTo, quadOut));
  }

  /** Keeps the current fill. */
  stop(): void {
    this.filling?.stop();
  }

  protected override onDisable(): void {
    this.isNew = true;
  }

  protected override resized(): void {
    const { width, height, part, fill } = this;
    fill.active = part > 0;
    // A fill that is shorter than its round ends would lose its shape.
    fill.setSize(Math.max(height, width * part), height);
    fill.x = this.box.x;
  }
}

export const progress = (options: ProgressOptions = {}): Part<Progress> =>
  part(() => new Progress(options), options);
