import { language } from './core/language';
import { loader, loadTexts } from './core/loader';
import { initLocale, localeLoader, localeName } from './core/locale';
import { addPhrases } from './core/phrases';
import { reloadIfOutdated, reloadOnImportError } from './core/reload';
import { GameConfig, readEntryParams } from './core/settings';
import { storage } from './core/storage';
import { loadFonts } from './engine/text/faces';

/** Retries every second: no phrases have loaded yet, so errors can't be shown. */
async function retry<T>(load: () => Promise<T>): Promise<T> {
  for (;;) {
    try {
      return await load();
    } catch (error) {
      console.error(error);
      await new Promise((resolve) => setTimeout(resolve, 1000));
    }
  }
}

const frame = document.getElementById('stage')!;

/** Reloads the stylesheet if its first request failed. */
async function ensureStyles(): Promise<void> {
  const failed = document.querySelector('link[rel=stylesheet]');
  if (!failed || getComputedStyle(frame).position === 'fixed') return;
  const styles = failed.cloneNode() as HTMLLinkElement;
  await new Promise((resolve, reject) => {
    styles.onload = resolve;
    styles.onerror = reject;
    failed.replaceWith(styles);
  }).catch(reloadIfOutdated);
}

try {
  // Null in apps whose web views have no storage.
  const store = localStorage ?? storage.store;
  // Firefox throws only here if its storage is damaged.
  store.getItem('');
  storage.store = store;
} catch {
  // Storage is disabled or damaged: play without it.
}

// Request everything for the first scenes at once.
const client = retry(() => import('./client').catch(reloadOnImportError));
const stylesLoaded = retry(ensureStyles);
const prepared = client.then(async ({ prepare }) => {
  await stylesLoaded;
  // Chromium refuses WebGL for up to two minutes after its graphics process has crashed twice.
  return retry(() => prepare(frame));
});
loader.load('tables').catch(() => {});
Object.assign(GameConfig, await retry(() => loader.load('settings')));
readEntryParams(location.href);
initLocale();
localeLoader.load = loadTexts;
addPhrases(await retry(() => loader.load(`phrases_${language.folder}`)));
const { start } = await client;
// Fonts load after the scripts, while those initialize.
void loadFonts(`${localeName()} Aa`);
await prepared;
frame.querySelector('div')?.remove();
start();
