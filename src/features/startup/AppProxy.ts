import { version } from '../../../package.json';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { GameConfig, trustedGate } from '../../core/settings';
import { stage } from '../../engine/stage';
import { gate } from '../../net/gate';

declare module '../../core/services' {
  interface Services {
    AppProxy: AppProxy;
  }
}

/** A newer package lies on the net or in the store of the device. Nothing else that the gate names is opened. */
const isPackage = (link: string): boolean => /^(https|market|itms-apps):/i.test(link);

/** Seconds that an app has to answer while the player waits for the start. */
const patience = 3;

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
    const params = await GameData.NativeBridgeProxy.send('getEntryParams', {}, patience);
    const named = trustedGate(params?.gateHttpAddr ?? '');
    if (named) GameConfig.gateHttpAddr = named;
    else await GameData.LoginProxy.initServerArea();
  }

  /** Asks the gate about this version, as often as it takes. Ends when the client may go on. */
  async requestAppGameInfo(): Promise<void> {
    const { StatisticProxy, NativeBridgeProxy, SDKProxy, LoginProxy } = GameData;
    const params = { app_id: GameConfig.gameAppID, package_type: SDKProxy.sdkType };
    const info = await gate.call('APP_GAME_INFO', params, () => {});
    this.isInReview = info?.ReviewVersions?.split(',').includes(this.localVersion) ?? false;
    if (this.takeReviewGate()) return this.requestAppGameInfo();
    StatisticProxy.track('3008', info ? 'succ ' : 'fail ');
    if (!info) {
      await ports.alert('error_local_4', { confirm: 'loading_retry' });
      return this.requestAppGameInfo();
    }
    const { VersionCode = 0, NewPackageName = '' } = info;
    const isOld = VersionCode > (LoginProxy.versionCode ?? 0);
    while (isPackage(NewPackageName) && isOld && !this.isInReview) {
      const isAccepted = await ports.alert('download_new_package');
      if (isAccepted) void NativeBridgeProxy.send('openurl', { url: NewPackageName });
    }
  }

  /** Turns to the gate that is meant for reviewers; false when there is none, or it has been asked. */
  private takeReviewGate(): boolean {
    const found = GameConfig.reviewGates[GameData.LoginProxy.serverArea];
    if (!GameConfig.isCheck || !this.isInReview || !found || found === GameConfig.gateHttpAddr) return false;
    Object.assign(GameConfig, { areaGates: GameConfig.reviewGates, gateHttpAddr: found });
    return true;
  }
}
