import { version } from '../../package.json';
import { ports } from '../core/ports';
import { GameData, Service } from '../core/services';
import { GameConfig, trustedGate } from '../core/settings';
import { stage } from '../engine/stage';
import { gate } from '../net/gate';

declare module '../core/services' {
  interface Services {
    AppProxy: AppProxy;
  }
}

/** The client as a whole: its version, and what the gate says of it. */
export class AppProxy extends Service {
  static override readonly survivesReset = true;
  readonly localVersion = version;
  /** A store looks at this very version before it sells it. */
  isInReview = false;

  override start(): void {
    stage.onBack = () => {
      if (!ports.isOpen('UI_Alert')) void GameData.LoginProxy?.exitGame();
    };
  }

  /** Takes the gate that the app names, or that of the player's part of the world. */
  async findGate(): Promise<void> {
    const params = await GameData.NativeBridgeProxy.send('getEntryParams', {});
    const named = trustedGate(params?.gateHttpAddr ?? '');
    if (named) GameConfig.gateHttpAddr = named;
    else await GameData.LoginProxy.initServerArea();
  }

  /** Asks the gate about this version, as often as it takes. Ends when the client may go on. */
  async requestAppGameInfo(): Promise<void> {
    const { StatisticProxy, NativeBridgeProxy, SDKProxy, LoginProxy } = GameData;
    const params = { app_id: GameConfig.gameAppID, package_type: SDKProxy.sdkType };
    const info = await gate.call('APP_GAME_INFO', params, () => {});
    StatisticProxy.track('3008', info ? 'succ ' : 'fail ');
    if (!info) {
      await ports.alert('error_local_4', { confirm: 'loading_retry' });
      return this.requestAppGameInfo();
    }
    const { ReviewVersions = '', VersionCode = 0, NewPackageName = '' } = info;
    this.isInReview = ReviewVersions.split(',').includes(this.localVersion);
    const isOld = VersionCode > (LoginProxy.versionCode ?? 0);
    while (NewPackageName && isOld && !this.isInReview) {
      await ports.alert('download_new_package');
      void NativeBridgeProxy.send('openurl', { url: NewPackageName });
    }
  }
}
