import type { Node } from '../engine/node';
import type { ItemInfo } from '../game/items';
import type { RequestName, Sendable } from '../net/protocol/messages';
import type { UIID } from '../ui/registry';
import type { TextValues } from './phrases';

/** What a screen is opened with. Each feature adds its own: `interface ScreenParams { UI_HERODETAIL: { heroID: number } }`. */
// biome-ignore lint/suspicious/noEmptyInterface: features extend it
export interface ScreenParams {}

/** What any screen may be given. */
export interface CommonParams {
  /**
   * Called when the screen is closed to go back. A handler that returns true calls `finish` itself, when what
   * comes next is there.
   */
  backHandler?: (finish: () => void) => unknown;
}

export interface AlertOptions {
  values?: TextValues;
  /** Phrases on the buttons; without `cancel` there is only one. */
  confirm?: string;
  cancel?: string | true;
  /** A second, smaller text. */
  note?: string;
  noteValues?: TextValues;
}

export type ParamsOf<K extends UIID> = K extends keyof ScreenParams
  ? object extends ScreenParams[K]
    ? [params?: ScreenParams[K] & CommonParams]
    : [params: ScreenParams[K] & CommonParams]
  : [params?: CommonParams];

/**
 * What the core and the services ask of the pieces above them. Each piece installs its own side at the start;
 * before that, the calls do nothing.
 */
export const ports = {
  /** Opens a screen by its UI id. */
  open: <K extends UIID>(_id: K, ..._params: ParamsOf<K>): void => {},
  close: (_id: UIID): void => {},
  isOpen: (_id: UIID): boolean => false,
  /** A short message that goes by itself. */
  toast: (_phrase: string, _values?: TextValues): void => {},
  /** Asks the player, or tells him something he must not miss; true when he has confirmed. */
  alert: (_phrase: string, _options?: AlertOptions): Promise<boolean> => Promise.resolve(false),
  /** Gains fly up one after the other, from a node or from the middle. */
  flyItems: (_items: readonly ItemInfo[], _from?: Node): void => {},
  flyTexts: (_texts: readonly (readonly [phrase: string, values?: TextValues])[], _from?: Node): void => {},
  /** Sends a message to the game server; false when there is no connection. */
  send: <N extends RequestName>(_name: N, _values: Sendable<N>): boolean => false,
  /** A connection is on its way, as after a lost line: nothing can be sent until then. */
  isConnecting: (): boolean => false,
  /** The server has refused with this code. */
  refused: (_code: number): void => {},
};
