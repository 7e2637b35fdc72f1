import { isDevice } from '../core/device';
import { GameData } from '../core/services';

/** Copies a text, through the app if the page runs in one. Fails silently without permission. */
export async function copyToClipBoard(text: string): Promise<void> {
  if (isDevice('Native')) {
    void GameData.NativeBridgeProxy.send('copyToClipboard', { content: text });
    return;
  }
  try {
    await navigator.clipboard.writeText(text);
  } catch {
    copySelection(text);
  }
}

/** Works on pages without TLS, where `navigator.clipboard` is undefined. */
function copySelection(text: string): void {
  const area = document.createElement('textarea');
  area.value = text;
  document.body.append(area);
  area.select();
  document.execCommand('copy');
  area.remove();
}
