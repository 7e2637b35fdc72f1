import { formatResourceNum } from '../core/numbers';
import { type MotionHandle, progress, quadOut, run } from '../engine/motion';
import { type LabelOptions, labelPart } from './build';
import type { Part } from './part';
import type { TextRole } from './roles';
import { TextLabel } from './textLabel';

interface CounterOptions extends LabelOptions {
  /** Formats the number; abbreviated by default. */
  format?: (value: number) => string;
}

const defaultSeconds = 0.5;

/** A number that counts to its new value. */
export class Counter extends TextLabel {
  private shown: number | undefined;
  private counting: MotionHandle | undefined;

  constructor(
    role: TextRole,
    public format: (value: number) => string,
  ) {
    super(role);
  }

  /** Counts to the value within `seconds`. Shows the first value at once. */
  show(value: number, { from = this.shown, seconds = defaultSeconds } = {}): void {
    this.counting?.stop();
    if (from === undefined || seconds === 0 || from === value) {
      this.write(value);
      return;
    }
    const isWhole = Number.isInteger(value) && Number.isInteger(from);
    const step = (t: number) => {
      const now = from + (value - from) * t;
      this.write(isWhole && t < 1 ? Math.round(now) : t < 1 ? now : value);
    };
    step(0);
    this.counting = run(this.scope, progress(seconds, step, quadOut));
  }

  /** Keeps the current number. */
  stop(): void {
    this.counting?.stop();
  }

  protected override onDisable(): void {
    super.onDisable();
    this.counting?.stop();
    this.shown = undefined;
  }

  private write(value: number): void {
    this.shown = value;
    this.text = this.format(value);
  }
}

export const counter = (role: TextRole, { format, ...options }: CounterOptions = {}): Part<Counter> =>
  labelPart(() => new Counter(role, format ?? formatResourceNum), options);
