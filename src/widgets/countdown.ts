import { clock, formatDuration } from '../core/clock';
import { time } from '../engine/time';
import { type LabelOptions, labelPart } from './build';
import type { Part } from './part';
import type { TextRole } from './roles';
import { TextLabel } from './textLabel';

interface CountdownOptions extends LabelOptions {
  /** Says how long it takes: {time}, or {0}. Without it, only the time. */
  phrase?: string;
  /** `HH:mm:ss`, unless told otherwise. */
  pattern?: string;
}

/** How long it takes until a moment. */
export class Countdown extends TextLabel {
  /** Called once when the moment has come. */
  onEnd: (() => void) | undefined;
  private until = 0;
  private isRunning = false;

  constructor(
    role: TextRole,
    private readonly words: string | undefined,
    private readonly pattern: string | undefined,
  ) {
    super(role);
  }

  /** Counts to this moment of the server's time, in milliseconds since 1970. */
  show(until: number): void {
    // Whoever shows it again in the second in which it ends still hears of the end.
    this.isRunning = until > clock.now() || (this.isRunning && until === this.until);
    this.until = until;
    this.draw();
  }

  /** Stays at what it says. */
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
    // A second that has begun still counts.
    const text = formatDuration(Math.ceil(left / 1000) * 1000, this.pattern);
    if (this.words) this.say(this.words, { 0: text, time: text });
    else this.text = text;
    if (left > 0 || !this.isRunning) return;
    this.isRunning = false;
    this.onEnd?.();
  }
}

export const countdown = (
  role: TextRole,
  { phrase, pattern, ...options }: CountdownOptions = {},
): Part<Countdown> => labelPart(() => new Countdown(role, phrase, pattern), options);
