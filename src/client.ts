import { loadArt, pictureOf } from './art/early';
import { hub } from './core/hub';
import { language } from './core/language';
import { loader, prefetchGame } from './core/loader';
import { phrase } from './core/phrases';
import { ports } from './core/ports';
import { importPart } from './core/reload';
import { secrets } from './core/secrets';
import { createServices, GameData, provide } from './core/services';
import { GameConfig } from './core/settings';
import { speaker } from './core/sound';
import { openSpeakers } from './core/soundWeb';
import { storage } from './core/storage';
import { openStage } from './engine/browser';
import { watchFonts } from './engine/fonts';
import { pictures } from './engine/pictures';
import { Scope } from './engine/scope';
import { useApp } from './features/startup/shell';
import { makeSound } from './features/startup/sounds';
import { loginModules } from './loginModules';
import { showErrors } from './ui/feedback/AlertLog';
import { screens } from './ui/screens';

/** Runs before settings and phrases have loaded. */
export async function prepare(frame: HTMLElement): Promise<void> {
  const [showCanvas] = await Promise.all([openStage(frame), secrets.open()]);
  const untilFirstScreen = new Scope();
  const show = () => {
    untilFirstScreen.end();
    showCanvas();
  };
  hub.on('OnViewOpened', show, untilFirstScreen);
}

/** Sets the title and language of the page, so that browsers don't offer to translate it. */
function updatePage(): void {
  document.documentElement.lang = language.folder;
  document.title = phrase('login_game').replace('\u3000', '');
}

/**
 * Prefetches the game once per release. From the browser's cache, it loads fast enough after the login: unpacking it
 * earlier would delay that.
 */
async function prefetchOnce(): Promise<void> {
  // The name of this script contains a hash, which covers the names of the game's scripts.
  const release = import.meta.url;
  if (storage.ofDevice.get('PrefetchedRelease', '') === release) return;
  if (await prefetchGame(language.folder)) storage.ofDevice.set('PrefetchedRelease', release);
}

export function start(): void {
  speaker.load = makeSound;
  openSpeakers();
  pictures.setSource(pictureOf);
  watchFonts();
  loader.art = loadArt;
  loader.game = () => importPart(() => import('./features'));

  if (GameConfig.isNative) useApp((text) => GameData.NativeBridgeProxy.receive(text));
  document.addEventListener('visibilitychange', () => {
    hub.send(document.hidden ? 'EnterBackground' : 'EnterForeground');
  });
  updatePage();
  hub.on('LocaleChange', updatePage, new Scope());
  provide(...loginModules);
  screens.provide(...loginModules);
  createServices();
  showErrors();
  void prefetchOnce();
  GameData.AppProxy.askGate();
  // The request is sent after this task: drawing the first screen would delay it.
  setTimeout(() => ports.open('UI_LOADING'));
}
