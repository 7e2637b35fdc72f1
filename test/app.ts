import { GameData } from '../src/core/services';

/** Sends the client a reply of the native app. */
export const replyFromApp = (key: string, data: object): void =>
  GameData.NativeBridgeProxy.receive(encodeURIComponent(JSON.stringify({ key, type: 'callback', data })));
