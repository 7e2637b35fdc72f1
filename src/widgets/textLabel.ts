import { hub } from '../core/hub';
import { phraseRuns, type TextValues } from '../core/phrases';
import { Label } from '../engine/label';
import { Scope } from '../engine/scope';
import { stage } from '../engine/stage';
import type { Run } from '../engine/text/markup';
import { ensureContrast } from './contrast';
import { styleOf, type TextRole } from './roles';

/** A label with the style of a role. Phrases are updated when the language changes. */
export class TextLabel extends Label {
  private phrase: { key: string; values: TextValues } | undefined;
  private ownColor: string | undefined;

  constructor(private readonly role: TextRole) {
    super(styleOf(role));
  }

  /** Shows a phrase. Markup in the values isn't interpreted. */
  say(key: string, values: TextValues = []): void {
    this.phrase = { key, values };
    super.runs = this.withReadableColors(phraseRuns(key, values));
  }

  override set text(text: string) {
    this.phrase = undefined;
    super.text = text;
  }
  override get text(): string {
    return super.text;
  }

  override set runs(runs: readonly Run[]) {
    this.phrase = undefined;
    super.runs = this.withReadableColors(runs);
  }
  override get runs(): readonly Run[] {
    return super.runs;
  }

  override set color(color: string) {
    this.ownColor = color;
    super.color = color;
  }

  /** Adapts the colors of a text to the background of this label. */
  private withReadableColors(runs: readonly Run[]): readonly Run[] {
    return runs.map((run) =>
      run.color ? { ...run, color: ensureContrast(run.color, this.style.color) } : run,
    );
  }

  /** Applies the phrase and the sizes of the current language. */
  localize(): void {
    const style = styleOf(this.role);
    this.style = this.ownColor ? { ...style, color: this.ownColor } : style;
    if (this.phrase) this.say(this.phrase.key, this.phrase.values);
  }
}

hub.on(
  'LocaleChange',
  () => {
    for (const node of stage.root.tree()) if (node instanceof TextLabel) node.localize();
  },
  new Scope(),
  { rank: 'service', priority: 50 },
);
