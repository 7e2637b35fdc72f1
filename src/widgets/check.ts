import { columnNode, rowNode } from '../engine/layout';
import { Node } from '../engine/node';
import { Picture } from '../engine/picture';
import { type Part, type Place, part } from './part';
import type { TextRole } from './roles';
import { Tappable } from './tappable';
import { TextLabel } from './textLabel';

interface CaptionOptions {
  role?: TextRole;
  maxWidth?: number;
  lines?: number;
}

/** A checkbox or radio button with a caption. */
export class Check extends Tappable {
  /** Called when the player has changed it, not when `isOn` is set. */
  onChange: ((isOn: boolean) => void) | undefined;
  readonly caption: TextLabel;
  private readonly tick = new Picture();
  private isTicked = false;

  constructor(
    key = '',
    private readonly look: 'check' | 'radio' = 'check',
    { role = 'body', maxWidth, lines }: CaptionOptions = {},
  ) {
    super();
    this.caption = new TextLabel(role);
    this.caption.align = 'start';
    if (maxWidth) this.caption.fit = { width: maxWidth, hugs: true, lines };
    const line = this.add(rowNode({ gap: 12, padding: 8 }));
    line.add(this.tick);
    if (key) {
      this.caption.say(key);
      line.add(this.caption);
    }
    const fitContent = () => this.setSize(line.width, line.height);
    line.onResize = fitContent;
    this.tapSound = 'toggle';
    this.onTap = () => {
      this.isOn = !this.isTicked;
      this.onChange?.(this.isTicked);
    };
    this.isOn = false;
    this.tick.setSize(44, 44);
    // A tick isn't mirrored.
    this.tick.isUpright = true;
    fitContent();
  }

  get isOn(): boolean {
    return this.isTicked;
  }
  set isOn(isOn: boolean) {
    this.isTicked = isOn;
    this.tick.path = `skin/${this.look}${isOn ? 'On' : 'Off'}`;
  }
}

export const check = (key = '', options: CaptionOptions & Place = {}): Part<Check> =>
  part(() => new Check(key, 'check', options), options);

interface ChoiceOptions extends Place {
  gap?: number;
  /** Options below each other instead of side by side. */
  isColumn?: boolean;
}

/** A group of radio buttons. */
export class Choice extends Node {
  readonly options: Check[];
  /** Called when the player selects another option, not after `select`. */
  onSelect: ((index: number) => void) | undefined;
  private chosen = 0;

  constructor(keys: readonly string[], { gap = 24, isColumn = false }: ChoiceOptions) {
    super();
    const stack = this.add(isColumn ? columnNode({ gap, across: 'start' }) : rowNode({ gap }));
    this.options = keys.map((key, index) => {
      const option = stack.add(new Check(key, 'radio'));
      option.onTap = () => {
        if (index === this.chosen) return;
        this.select(index);
        this.onSelect?.(index);
      };
      return option;
    });
    const follow = () => this.setSize(stack.width, stack.height);
    stack.onResize = follow;
    follow();
    this.select(0);
  }

  get selected(): number {
    return this.chosen;
  }

  select(index: number): void {
    this.chosen = index;
    for (const [at, option] of this.options.entries()) option.isOn = at === index;
  }
}

export const choice = (keys: readonly string[], options: ChoiceOptions = {}): Part<Choice> =>
  part(() => new Choice(keys, options), options);
