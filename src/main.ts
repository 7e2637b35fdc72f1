import { language } from './core/language';
import { loader, loadTexts } from './core/loader';
import { initLocale, localeLoader, localeName } from './core/locale';
import { addPhrases } from './core/phrases';
import { reloadIfOutdated, reloadOnImportError } from './core/reload';
import { GameConfig, readEntryParams } from './core/settings';
import { storage } from './core/storage';
import { loadFonts } from './engine/text/faces';

/** Before anything can be said to the player, what fails is asked for again. */
async function persist<T>(bring: () => Promise<T>): Promise<T> {
  for (;;) {
    try {
      return await bring();
    } catch {
      await new Promise((resolve) => setTimeout(resolve, 1000));
    }
  }
}

const frame = document.getElementById('stage')!;

/** The page has its shape from its styles, and the game its letters. */
async function dress(): Promise<void> {
  const lost = document.querySelector('link[rel=stylesheet]');
  if (!lost || getComputedStyle(frame).position === 'fixed') return;
  const styles = lost.cloneNode() as HTMLLinkElement;
  await new Promise((resolve, reject) => {
    styles.onload = resolve;
    styles.onerror = reject;
    lost.replaceWith(styles);
  }).catch(reloadIfOutdated);
}

try {
  storage.store = localStorage;
} catch {
  // A browser that keeps nothing: the game plays all the same.
}

// All that the first scenes need is asked for at once, not one after the other.
const client = persist(() => import('./client').catch(reloadOnImportError));
const dressed = persist(dress);
const prepared = client.then(async ({ prepare }) => {
  await dressed;
  return prepare(frame);
});
loader.load('tables').catch(() => {});
Object.assign(GameConfig, await persist(() => loader.load('settings')));
readEntryParams(location.href);
initLocale();
localeLoader.load = loadTexts;
addPhrases(await persist(() => loader.load(`phrases_${language.folder}`)));
const { start } = await client;
// The scripts had the line first. The letters come while they begin their work.
void loadFonts(`${localeName()} Aa`);
await prepared;
frame.querySelector('div')?.remove();
start();
