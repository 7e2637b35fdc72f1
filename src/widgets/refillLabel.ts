import { formatDuration } from '../core/clock';
import type { RefillingCount } from '../core/refillingCount';
import { time } from '../engine/time';
import { type LabelOptions, labelPart } from './build';
import type { Part } from './part';
import type { TextRole } from './roles';
import { TextLabel } from './textLabel';

interface Words {
  /** Phrase for the count, with `{num}` and `{limit}`. By default: 2/3. */
  some?: string;
  /** Phrase for the time until the next one, with `{time}`. By default, only the time is shown. */
  none?: string;
  /** `HH:mm:ss` by default. */
  pattern?: string;
}

/** Shows a count that refills over time or, when it is 0, the time until the next one. */
export class RefillLabel extends TextLabel {
  /** Called first with the initial state, then when the count drops to 0 or rises from 0. */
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
): Part<RefillLabel> => labelPart(() => new RefillLabel(role, { some, none, pattern }), options);
