import { clock, formatDuration } from '../core/clock';
import { time } from '../engine/time';
import { type LabelOptions, labelPart } from './build';
import type { Part } from './part';
import type { TextRole } from './roles';
import { TextLabel } from './textLabel';

interface CountdownOptions extends LabelOptions {
  /** A phrase with `{time}` or `{0}`. By default, only the time is shown. */
  phrase?: string;
  /** `HH:mm:ss` by default. */
  pattern?: string;
}

/** Shows the time left until a moment. */
export class Countdown extends TextLabel {
  /** Called once when the time is up on the server, too. */
  onEnd: (() => void) | undefined;
  private until = 0;
  private isRunning = false;

  constructor(
    role: TextRole,
    private phraseKey: string | undefined,
    private readonly pattern: string | undefined,
  ) {
    super(role);
  }

  /** Counts down to a moment in server time, in ms since 1970. `phrase` replaces the last one. */
  show(until: number, phrase = this.phraseKey): void {
    this.phraseKey = phrase;
    // If shown again after its end, but before the next tick, keep running: `onEnd` hasn't been called yet.
    this.isRunning = !clock.hasReached(until) || (this.isRunning && until === this.until);
    this.until = until;
    this.draw();
  }

  stop(): void {
    this.isRunning = false;
  }

  protected override onEnable(): void {
    super.onEnable();
    time.every(1, () => this.isRunning && this.draw(), this.enabledScope);
    if (this.isRunning) this.draw();
  }

  private draw(): void {
    const left = Math.max(0, this.until - clock.now());
    // Round up: a second that has begun still counts.
    const text = formatDuration(Math.ceil(left / 1000) * 1000, this.pattern);
    if (this.phraseKey) this.say(this.phraseKey, { 0: text, time: text });
    else this.text = text;
    if (!this.isRunning || !clock.hasReached(this.until)) return;
    this.isRunning = false;
    this.onEnd?.();
  }
}

export const countdown = (
  role: TextRole,
  { phrase, pattern, ...options }: CountdownOptions = {},
): Part<Countdown> => labelPart(() => new Countdown(role, phrase, pattern), options);
