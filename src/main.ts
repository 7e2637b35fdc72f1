import { language } from './core/language';
import { localeName, settleLocale, words } from './core/locale';
import { addPhrases } from './core/phrases';
import { bringWords, source } from './core/pieces';
import { beginAnewOr } from './core/release';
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

try {
  storage.store = localStorage;
} catch {
  // A browser that keeps nothing: the game plays all the same.
}

// All that the first scenes need is asked for at once, not one after the other.
const client = persist(() => import('./client').catch(beginAnewOr));
const prepared = client.then(({ prepare }) => prepare(document.getElementById('stage')!));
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
start();
