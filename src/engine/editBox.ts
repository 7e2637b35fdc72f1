import { Label } from './label';
import { Node } from './node';
import { tappable } from './tap';
import type { TextStyle } from './text/painter';

export interface EditRules {
  maxLength?: number;
  isPassword?: boolean;
  lines?: number;
  /** Type of the on-screen keyboard. */
  keyboard?: 'text' | 'number' | 'email';
  /** [horizontal, vertical] */
  padding?: readonly [number, number];
}

/** The platform's text input: an input element in browsers, a stub in tests. */
export interface Editor {
  begin(box: EditBox): void;
}

let editor: Editor = { begin: () => {} };
export function setEditor(next: Editor): void {
  editor = next;
}

const passwordChar = '●';

/** A text field. The editor covers it while the player types. */
export class EditBox extends Node {
  onChange: ((text: string) => void) | undefined;
  /** Called whenever editing ends, also without a change. */
  onDone: ((text: string) => void) | undefined;
  readonly label: Label;
  private value = '';
  private editing = false;

  constructor(
    style: TextStyle,
    /** Shown while the text is empty. */
    readonly placeholder: Label,
    readonly rules: EditRules = {},
  ) {
    super();
    this.label = this.add(new Label(style));
    this.add(placeholder);
    for (const label of [this.label, placeholder]) {
      label.align = 'start';
      if (this.isTall) label.setAnchor(0.5, 1);
    }
    tappable(this, () => editor.begin(this));
  }

  get text(): string {
    return this.value;
  }
  set text(text: string) {
    const letters = [...text];
    this.value = letters.slice(0, this.rules.maxLength ?? letters.length).join('');
    this.label.text = this.rules.isPassword ? passwordChar.repeat([...this.value].length) : this.value;
    this.placeholder.active = this.value === '' && !this.editing;
  }

  private get isTall(): boolean {
    return (this.rules.lines ?? 1) > 1;
  }

  get isEditing(): boolean {
    return this.editing;
  }
  /** Set by the editor, whose field then shows the text instead. */
  set isEditing(value: boolean) {
    if (value === this.editing) return;
    this.editing = value;
    this.label.active = !value;
    this.placeholder.active = !value && this.value === '';
    if (!value) this.onDone?.(this.value);
  }

  /** Called by the editor after each input. */
  type(text: string): void {
    this.text = text;
    this.onChange?.(this.value);
  }

  protected override resized(): void {
    const { lines = 1, padding: [sideways, above] = [0, 0] } = this.rules;
    const { x, y, width, height } = this.box;
    for (const label of [this.label, this.placeholder]) {
      label.fit = { width: width - 2 * sideways, lines, mayBeCut: true };
      label.setPosition(x + width / 2, this.isTall ? y + height - above : y + height / 2);
    }
  }
}
