/** Puts a text on the clipboard. A page that may not do so leaves it as it was. */
export async function copyToClipBoard(text: string): Promise<void> {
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
