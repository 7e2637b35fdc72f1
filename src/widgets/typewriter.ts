import { language } from '../core/language';
import { plainText, type Run } from '../engine/text/markup';
import { time } from '../engine/time';
import { type LabelOptions, labelPart } from './build';
import type { Part } from './part';
import type { TextRole } from './roles';
import { TextLabel } from './textLabel';

/** The shape of joined letters depends on their neighbors, so such a text appears word by word. */
const unit = () => (language.isRtl ? /\s*\S+\s*/g : /./gsu);

/** Hides everything after this number of characters. */
function hideAfter(runs: readonly Run[], letters: number): Run[] {
  let left = letters;
  return runs.flatMap((run) => {
    const seen = Math.max(0, Math.min(left, run.text.length));
    const isHidden = left <= 0;
    left -= run.text.length;
    if (run.image) return [{ ...run, isHidden }];
    const parts = [
      { ...run, text: run.text.slice(0, seen) },
      { ...run, text: run.text.slice(seen), isHidden: true },
    ];
    return parts.filter(({ text }) => text);
  });
}

/** A text that appears letter by letter. */
export class Typewriter extends TextLabel {
  /** Called when the whole text is visible. */
  onTyped: (() => void) | undefined;
  private fullRuns: readonly Run[] | undefined;
  private typedRuns: readonly Run[] | undefined;
  private stop = () => {};

  constructor(
    role: TextRole,
    private readonly interval: number,
  ) {
    super(role);
  }

  /** False once the whole text is visible, or another one has been set. */
  get isTyping(): boolean {
    return this.fullRuns !== undefined && this.runs === this.typedRuns;
  }

  /** Types the current text from the start. */
  type(): void {
    const whole = this.isTyping && this.fullRuns ? this.fullRuns : this.runs;
    const ends = [...plainText(whole).matchAll(unit())].map((match) => match.index + match[0].length);
    let shown = 0;
    const write = (letters: number) => {
      this.runs = hideAfter(whole, letters);
      this.typedRuns = this.runs;
    };
    this.stop();
    this.fullRuns = whole;
    write(0);
    this.stop = time.every(
      this.interval,
      () => {
        const end = ends[shown++];
        if (!this.isTyping) this.stop();
        else if (end === undefined) this.finish();
        else write(end);
      },
      this.scope,
    );
  }

  /** Shows the whole text at once. */
  finish(): void {
    if (!this.isTyping || !this.fullRuns) return;
    this.stop();
    this.runs = this.fullRuns;
    this.fullRuns = undefined;
    this.onTyped?.();
  }
}

interface TypedOptions extends LabelOptions {
  /** Seconds per letter or word. */
  interval?: number;
}

export const typewriter = (
  role: TextRole,
  { interval = 0.1, ...options }: TypedOptions = {},
): Part<Typewriter> => labelPart(() => new Typewriter(role, interval), options);
