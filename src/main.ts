import { pictureOf } from './art';
import { hub } from './core/hub';
import { settleLocale } from './core/locale';
import { setPhrases } from './core/phrases';
import { ports } from './core/ports';
import { secrets } from './core/secrets';
import { GameData, provide, wakeServices } from './core/services';
import { GameConfig, readEntry } from './core/settings';
import { speaker } from './core/sound';
import { audibleClip, muteHiddenPage } from './core/soundHowler';
import { storage } from './core/storage';
import { showStage } from './engine/browser';
import { watchFonts } from './engine/fonts';
import { pictures } from './engine/pictures';
import { time } from './engine/time';
import { source } from './features/startup/bundles';
import { useApp } from './features/startup/shell';
import { makeSound } from './features/startup/sounds';
import { showErrors } from './ui/feedback/AlertLog';
import { screens } from './ui/screens';

/** What is needed before anything can be said to the player. */
const load: typeof source.load = async (name) => {
  for (;;) {
    try {
      return await source.load(name);
    } catch {
      await time.wait(1);
    }
  }
};

try {
  storage.store = localStorage;
} catch {
  // A browser that keeps nothing: the game plays all the same.
}
speaker.load = makeSound;
speaker.prepare = audibleClip;
muteHiddenPage();
pictures.use(pictureOf);
watchFonts();
source.features = async () => (await import('./features')).features;

const [settings, phrases] = await Promise.all([
  load('settings'),
  load('phrases'),
  showStage(document.getElementById('stage')!),
  secrets.open(),
]);
Object.assign(GameConfig, settings);
readEntry(location.href);
setPhrases(phrases);
settleLocale();

if (GameConfig.isNative) useApp((text) => GameData.NativeBridgeProxy.receive(text));
document.addEventListener('visibilitychange', () => {
  hub.send(document.hidden ? 'EnterBackground' : 'EnterForeground');
});

/** As much as the first scenes need. The rest comes while they show. */
const modules = Object.values(
  import.meta.glob<Record<string, unknown>>(
    ['./features/startup/*.ts', './ui/feedback/*.ts', '!./**/*.test.ts'],
    {
      eager: true,
    },
  ),
);
provide(...modules);
screens.provide(...modules);
wakeServices();
showErrors();
ports.open('UI_LOADING');
