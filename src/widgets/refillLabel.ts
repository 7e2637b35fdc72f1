import { formatDuration } from '../core/clock';
import type { RefillingCount } from '../core/refillingCount';
import { time } from '../engine/time';
import { type LabelOptions, labelPart } from './build';
import type { Part } from './part';
import type { TextRole } from './roles';
import { TextLabel } from './textLabel';

interface Words {
  /** Says how many there are: {num} of {limit}. Without it: 2/3. */
  some?: string;
  /** Says when the next one comes: {time}. Without it only the time. */
  none?: string;
  /** How the time is written, if not as 00:15:00. */
  pattern?: string;
}

/** How much there is of a count that grows by itself or, when there is nothing left, how long the next one takes. */
export class RefillLabel extends TextLabel {
  /** Called at first, and when there is some again or nothing left. */
  onTurn: ((hasSome: boolean) => void) | undefined;
  private count: RefillingCount | undefined;
  private hadSome: boolean | undefined;

  constructor(
    role: TextRole,
    private readonly words: Words,
  ) {
    super(role);
  }

  show(count: RefillingCount): void {
    this.count = count;
    this.hadSome = undefined;
    this.draw();
  }

  protected override onEnable(): void {
    super.onEnable();
    time.every(1, () => this.draw(), this.enabledScope);
    this.draw();
  }

  private draw(): void {
    if (!this.count) return;
    const { value, cap, timeToNext } = this.count;
    const { some, none, pattern } = this.words;
    if (value > 0 || timeToNext === 0) {
      if (some) this.say(some, { 0: value, 1: cap, num: value, times: value, limit: cap });
      else this.text = `${value}/${cap}`;
    } else {
      const left = formatDuration(Math.ceil(timeToNext / 1000) * 1000, pattern);
      if (none) this.say(none, { 0: left, time: left });
      else this.text = left;
    }
    if (value > 0 === this.hadSome) return;
    this.hadSome = value > 0;
    this.onTurn?.(this.hadSome);
  }
}

export const refillLabel = (
  role: TextRole,
  { some, none, pattern, ...options }: LabelOptions & Words = {},
): Part<RefillLabel> =>
  labelPart(
    () =>
      new RefillLabel(role, { ...(some && { some }), ...(none && { none }), ...(pattern && { pattern }) }),
    options,
  );
