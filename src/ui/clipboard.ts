import { isDevice } from '../core/device';
import { GameData } from '../core/services';

/** Puts a text on the clipboard. A page that may not do so leaves it as it was; an app does it for its page. */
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

/** For pages that aren't served over TLS. */
function copySelection(text: string): void {
  const area = document.createElement('textarea');
  area.value = text;
  document.body.append(area);
  area.select();
  document.execCommand('copy');
  area.remove();
}
