import { hub, on } from '../../core/hub';
import { GameData, Service } from '../../core/services';
import { sceneQueue } from '../../ui/sceneQueue';

declare module '../../core/services' {
  interface Services {
    MainProxy: MainProxy;
  }
}

/** Which half of the main scene the player sees, and when nothing else is open above it. */
export class MainProxy extends Service {
  isHome = true;

  protected override on = on({
    OnViewClosed: () => sceneQueue.isFree && this.tell(),
    TurnOver: () => sceneQueue.isFree && this.tell(),
  });

  override start(): void {
    for (const event of ['BackToMainHome', 'BackToMainCity'] as const) {
      hub.on(event, () => hub.send('BackToMainScene'), this.scope, { priority: -1 });
    }
  }

  /** Goes from the home to the city, or back. */
  turn(): void {
    this.isHome = !this.isHome;
    GameData.SoundProxy.refreshBGM();
    this.tell();
  }

  /** Says where the player is. */
  tell(): void {
    hub.send(this.isHome ? 'BackToMainHome' : 'BackToMainCity');
  }
}
