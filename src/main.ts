import { language } from './core/language';
import { localeName, settleLocale, words } from './core/locale';
import { addPhrases } from './core/phrases';
import { bringWords, source } from './core/pieces';
import { beginAnewOr, renewOr } from './core/release';
import { GameConfig, readEntry } from './core/settings';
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
  }).catch(renewOr);
}

try {
  storage.store = localStorage;
} catch {
  // A browser that keeps nothing: the game plays all the same.
}

// All that the first scenes need is asked for at once, not one after the other.
const client = persist(() => import('./client').catch(beginAnewOr));
const dressed = persist(dress);
const prepared = client.then(async ({ prepare }) => {
  await dressed;
  return prepare(frame);
});
source.load('tables').catch(() => {});
Object.assign(GameConfig, await persist(() => source.load('settings')));
readEntry(location.href);
settleLocale();
words.bring = bringWords;
addPhrases(await persist(() => source.load(`phrases_${language.folder}`)));
const { start } = await client;
// The scripts had the line first. The letters come while they begin their work.
void loadFonts(`${localeName()} Aa`);
await prepared;
frame.querySelector('div')?.remove();
start();
