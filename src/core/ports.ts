import type { Node } from '../engine/node';
import type { ItemInfo } from '../game/items';
import type { RequestName, Sendable } from '../net/protocol/messages';
import type { UIID } from '../ui/registry';
import type { TextValues } from './phrases';

/**
 * Parameters of the screens. Each feature adds its own: `interface ScreenParams { UI_HERODETAIL: { heroID:
 * number } }`.
 */
// biome-ignore lint/suspicious/noEmptyInterface: features extend it
export interface ScreenParams {}

/** Parameters of all screens. */
export interface CommonParams {
  /**
   * Runs when the screen closes to go back. If it returns true, it calls `finish` itself once the next screen
   * is ready.
   */
  backHandler?: (finish: () => void) => unknown;
  /** Shows the screen only after this promise, but prepares it at once. */
  after?: Promise<void>;
}

export interface AlertOptions {
  values?: TextValues;
  /** Button labels. Without `cancel`, there is only one button. */
  confirm?: string;
  cancel?: string | true;
  /** Additional smaller text. */
  note?: string;
}

export type ParamsOf<K extends UIID> = K extends keyof ScreenParams
  ? object extends ScreenParams[K]
    ? [params?: ScreenParams[K] & CommonParams]
    : [params: ScreenParams[K] & CommonParams]
  : [params?: CommonParams];

/**
 * What core and services need from the layers above them. Those install their functions at startup; until
 * then, the calls do nothing.
 */
export const ports = {
  open: <K extends UIID>(_id: K, ..._params: ParamsOf<K>): void => {},
  close: (_id: UIID): void => {},
  isOpen: (_id: UIID): boolean => false,
  /** Shows a short message that disappears by itself. */
  toast: (_phrase: string, _values?: TextValues): void => {},
  /** Shows a dialog. Resolves to true if the player confirms. */
  alert: (_phrase: string, _options?: AlertOptions): Promise<boolean> => Promise.resolve(false),
  /** Animates rewards one after the other, from a node or from the center. */
  flyItems: (_items: readonly ItemInfo[], _from?: Node): void => {},
  flyTexts: (_texts: readonly (readonly [phrase: string, values?: TextValues])[], _from?: Node): void => {},
  /** Sends a message to the game server. Returns false if disconnected. */
  send: <N extends RequestName>(_name: N, _values: Sendable<N>): boolean => false,
  /** Connecting or reconnecting: nothing can be sent yet. */
  isConnecting: (): boolean => false,
  /** Handles an error code from the server. */
  handleRefusal: (_code: number): void => {},
};
