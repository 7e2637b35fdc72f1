import { loadArt, pictureOf } from './art/early';
import { hub } from './core/hub';
import { language } from './core/language';
import { loader, prefetchGame } from './core/loader';
import { phrase } from './core/phrases';
import { ports } from './core/ports';
import { reloadOnImportError } from './core/reload';
import { secrets } from './core/secrets';
import { createServices, GameData, provide } from './core/services';
import { GameConfig } from './core/settings';
import { speaker } from './core/sound';
import { openSpeakers } from './core/soundWeb';
import { showStage } from './engine/browser';
import { watchFonts } from './engine/fonts';
import { pictures } from './engine/pictures';
import { Scope } from './engine/scope';
import { useApp } from './features/startup/shell';
import { makeSound } from './features/startup/sounds';
import { loginModules } from './loginModules';
import { gate } from './net/gate';
import { showErrors } from './ui/feedback/AlertLog';
import { screens } from './ui/screens';

/** Runs before settings and phrases have loaded. */
export const prepare = (frame: HTMLElement) => Promise.all([showStage(frame), secrets.open()]);

/** Sets the title and language of the page, so that browsers don't offer to translate it. */
function updatePage(): void {
  document.documentElement.lang = language.folder;
  document.title = phrase('login_game').replace('\u3000', '');
}

export function start(fontsLoaded: Promise<void>): void {
  speaker.load = makeSound;
  openSpeakers();
  pictures.setSource(pictureOf);
  watchFonts();
  loader.art = loadArt;
  loader.game = () => import('./features').catch(reloadOnImportError);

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
  // The login needs nothing else from the network.
  void Promise.all([gate.responded, fontsLoaded]).then(() => prefetchGame(language.folder));
  GameData.AppProxy.askGate();
  // The request is sent after this task: drawing the first screen would delay it.
  setTimeout(() => ports.open('UI_LOADING'));
}
