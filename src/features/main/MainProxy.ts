import { hub, on } from '../../core/hub';
import { GameData, Service } from '../../core/services';
import { sceneQueue } from '../../ui/sceneQueue';

declare module '../../core/services' {
  interface Services {
    MainProxy: MainProxy;
  }
}

/** Tracks which half of the main scene is shown, and announces it whenever no screen covers it. */
export class MainProxy extends Service {
  isHome = true;

  protected override on = on({
    OnViewClosed: () => sceneQueue.isFree && this.announce(),
    TurnOver: () => sceneQueue.isFree && this.announce(),
  });

  override start(): void {
    for (const event of ['BackToMainHome', 'BackToMainCity'] as const) {
      hub.on(event, () => hub.send('BackToMainScene'), this.scope, { priority: -1 });
    }
  }

  /** Switches between home and city. */
  turn(): void {
    this.isHome = !this.isHome;
    GameData.SoundProxy.refreshBGM();
    this.announce();
  }

  announce(): void {
    hub.send(this.isHome ? 'BackToMainHome' : 'BackToMainCity');
  }
}
