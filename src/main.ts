import { pictureOf } from './art';
import { settleLocale } from './core/locale';
import { setPhrases } from './core/phrases';
import { ports } from './core/ports';
import { secrets } from './core/secrets';
import { provide } from './core/services';
import { GameConfig, readEntry } from './core/settings';
import { speaker } from './core/sound';
import { audibleClip, muteHiddenPage } from './core/soundHowler';
import { storage } from './core/storage';
import { showStage } from './engine/browser';
import { loadFonts, watchFonts } from './engine/fonts';
import { pictures } from './engine/pictures';
import { showErrors } from './ui/feedback/AlertLog';
import { screens } from './ui/screens';

const load = async (name: string) => (await fetch(`data/${name}.json`)).json();

/** Screens, services and whatever else a feature brings are found by their folders. */
const features = import.meta.glob<Record<string, unknown>>(
  ['./*/*.ts', './ui/feedback/*.ts', '!./engine/*', '!./**/*.test.ts'],
  { eager: true },
);

Object.assign(GameConfig, await load('settings'));
readEntry(location.href);
try {
  storage.store = localStorage;
} catch {
  // A browser that keeps nothing: the game plays all the same.
}
await secrets.open();
setPhrases(await load('phrases'));
settleLocale();

speaker.prepare = audibleClip;
muteHiddenPage();
pictures.use(pictureOf);
await loadFonts('登录 Login');
watchFonts();

const modules = Object.values(features);
provide(...modules);
screens.provide(...modules);
await showStage(document.getElementById('stage')!);
showErrors();
ports.open('UI_LOADING');
