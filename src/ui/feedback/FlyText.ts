import type { Text, TextValues } from '../../core/phrases';
import { ports } from '../../core/ports';
import { Node } from '../../engine/node';
import { label } from '../../widgets/build';
import { floating } from '../frames';
import { view } from '../view';
import { type Flight, flyUp, openStaggered } from './flight';

interface TextFlight extends Flight {
  color?: string;
  seconds?: number;
  distance?: number;
  /** Seconds between texts. */
  interval?: number;
}

interface FlyingText extends TextFlight {
  content: string;
  values?: TextValues;
}

declare module '../../core/ports' {
  interface ScreenParams {
    UI_FlyText: FlyingText;
    /** For gains of a child. */
    UI_ChildFlyText: FlyingText;
  }
}

const layout = floating('FlyText', { lab_content: label('gain') });

type Id = 'UI_FlyText' | 'UI_ChildFlyText';

/** Returns the number that a text reports: `num`, or 0 if it has no values. Texts with others can't be added up. */
function gainOf(values: TextValues = []): number | undefined {
  const [first, ...others] = Object.entries(values);
  if (!first) return 0;
  const [name, value] = first;
  return others.length === 0 && name === 'num' && typeof value === 'number' ? value : undefined;
}

const flying = new Set<{ join: (text: FlyingText) => boolean }>();

/** Creates the screen of a gain: a text that rises and fades. */
const flyText = (id: Id) =>
  class extends view(id, layout) {
    private sum: number | undefined;
    private extendStay = () => {};

    override refresh(): void {
      const { content, values, color } = this.params;
      this.ui.lab_content.say(content, this.sum ? { num: this.sum } : values);
      if (color) this.ui.lab_content.color = color;
    }

    override start(): void {
      const { values, seconds = 1.2, distance = 80 } = this.params;
      this.sum = gainOf(values);
      const { lab_content: content } = this.ui;
      this.extendStay = flyUp(this, content, this.params, { sound: 'get1', seconds, distance });
      flying.add(this);
      this.scope.add(() => flying.delete(this));
    }

    /** Adds the same gain from the same node to this text. Returns false if it needs a text of its own. */
    join({ content, values, from }: FlyingText): boolean {
      const gain = gainOf(values);
      const isSame = from instanceof Node && from === this.params.from && content === this.params.content;
      if (!isSame || gain === undefined || this.sum === undefined) return false;
      this.sum += gain;
      this.refresh();
      this.extendStay();
      return true;
    }
  };

export const FlyText = flyText('UI_FlyText');
export const ChildFlyText = flyText('UI_ChildFlyText');

/** Shows texts one after the other. */
export const flyTexts = (
  texts: readonly Text[],
  flight: TextFlight = {},
  id: Id = 'UI_FlyText',
): Promise<void> =>
  openStaggered(
    texts,
    ([content, values = []]) => {
      const text = { ...flight, content, values };
      if (![...flying].some((other) => other.join(text))) ports.open(id, text);
    },
    flight.from instanceof Node ? flight.from.scope : undefined,
    flight.interval,
  );

ports.flyTexts = (texts, from) => void flyTexts(texts, from && { from });
