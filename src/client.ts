import { pictureOf } from './art/early';
import { hub } from './core/hub';
import { source } from './core/pieces';
import { ports } from './core/ports';
import { beginAnewOr } from './core/release';
import { secrets } from './core/secrets';
import { GameData, provide, wakeServices } from './core/services';
import { GameConfig } from './core/settings';
import { speaker } from './core/sound';
import { audibleClip, muteHiddenPage } from './core/soundHowler';
import { showStage } from './engine/browser';
import { watchFonts } from './engine/fonts';
import { pictures } from './engine/pictures';
import { entrance } from './entrance';
import { useApp } from './features/startup/shell';
import { makeSound } from './features/startup/sounds';
import { showErrors } from './ui/feedback/AlertLog';
import { screens } from './ui/screens';

/** Plays the client in this element. Settings and phrases are there. */
export async function start(frame: HTMLElement): Promise<void> {
  speaker.load = makeSound;
  speaker.prepare = audibleClip;
  muteHiddenPage();
  pictures.use(pictureOf);
  watchFonts();
  source.game = async () => (await import('./features').catch(beginAnewOr)).features;
  await Promise.all([showStage(frame), secrets.open()]);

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
