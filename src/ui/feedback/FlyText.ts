/*
 * Lets short texts rise and fade, one after the other. flyTexts turns each text into the params of
 * a screen and opens it under the given id; the screen then says the text and hands its params on
 * to flyUp. Unlike gained items, equal texts aren't joined.
 */
import type { Text, TextValues } from '../../core/phrases';
import { ports } from '../../core/ports';
import { Node } from '../../engine/node';
import { label } from '../../widgets/build';
import { floating } from '../frames';
import { view } from '../view';
import { type Flight, flyUp, openStaggered } from './flight';

interface TextFlight extends Flight {
  /**
   * Replaces the color that the label has from its role.
   */
  color?: string;
  /**
   * Length of the flight, 1.2 if left out.
   */
  seconds?: number;
  /**
   * How far the text rises, 80 if left out.
   */
  distance?: number;
  /** Seconds between texts. */
  interval?: number;
}

declare module '../../core/ports' {
  interface ScreenParams {
    UI_FlyText: { content: string; values?: TextValues } & TextFlight;
    /** For gains of a child. */
    UI_ChildFlyText: { content: string; values?: TextValues } & TextFlight;
  }
}

const layout = floating('FlyText', { lab_content: label('gain') });

/**
 * Both ids share layout and behavior, but each needs a class of its own because view binds a class
 * to one id.
 */
type Id = 'UI_FlyText' | 'UI_ChildFlyText';

/** Creates the screen of a gain: a text that rises and fades. */
const flyText = (id: Id) =>
  class extends view(id, layout) {
    override refresh(): void {
      const { content, values, color } = this.params;
      this.ui.lab_content.say(content, values);
      if (color) this.ui.lab_content.color = color;
    }

    override start(): void {
      // Each default stands alone: with only seconds set to 2, the text still rises by 80.
      const { seconds = 1.2, distance = 80 } = this.params;
      const { lab_content: content } = this.ui;
      flyUp(this, content, this.params, { sound: 'get1', seconds, distance });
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
    ([content, values = []]) => ports.open(id, { ...flight, content, values }),
    flight.from instanceof Node ? flight.from.scope : undefined,
    flight.interval,
  );

// Passes no interval, so openStaggered gets undefined and the pace is left to it.
ports.flyTexts = (texts, from) => void flyTexts(texts, from && { from });
