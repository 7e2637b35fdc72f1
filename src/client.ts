import { bringArt, pictureOf } from './art/early';
import { hub } from './core/hub';
import { language } from './core/language';
import { fetchGame, source } from './core/pieces';
import { ports } from './core/ports';
import { beginAnewOr } from './core/release';
import { secrets } from './core/secrets';
import { GameData, provide, wakeServices } from './core/services';
import { GameConfig } from './core/settings';
import { speaker } from './core/sound';
import { openSpeakers } from './core/soundWeb';
import { showStage } from './engine/browser';
import { watchFonts } from './engine/fonts';
import { pictures } from './engine/pictures';
import { entrance } from './entrance';
import { useApp } from './features/startup/shell';
import { makeSound } from './features/startup/sounds';
import { showErrors } from './ui/feedback/AlertLog';
import { screens } from './ui/screens';

/** What the client needs in this element before settings and phrases are there. */
export const prepare = (frame: HTMLElement) => Promise.all([showStage(frame), secrets.open()]);

/** Plays the client. */
export function start(): void {
  speaker.load = makeSound;
  openSpeakers();
  pictures.use(pictureOf);
  watchFonts();
  source.fetchGame = () => fetchGame(language.folder);
  source.art = bringArt;
  source.game = () => import('./features').catch(beginAnewOr);

  if (GameConfig.isNative) useApp((text) => GameData.NativeBridgeProxy.receive(text));
  document.addEventListener('visibilitychange', () => {
    hub.send(document.hidden ? 'EnterBackground' : 'EnterForeground');
  });
  provide(...entrance);
  screens.provide(...entrance);
  wakeServices();
  showErrors();
  ports.open('UI_LOADING');
}
