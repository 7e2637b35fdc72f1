import { isDevice } from '../../core/device';
import { Service } from '../../core/services';
import { GameConfig } from '../../core/settings';

declare module '../../core/services' {
  interface Services {
    SDKProxy: SDKProxy;
  }
}

/** Package types, as the servers number them. */
export const SDKType = { Default: 1, Android: 2, ANDROID_CHECK: 3, IOS: 4, IOS_CHECK: 5 } as const;

export class SDKProxy extends Service {
  /** The package type of this client, for the gate and the game server. */
  get sdkType(): number {
    const isApp = isDevice('Native');
    if (isDevice('Android') && GameConfig.isCheck) return SDKType.ANDROID_CHECK;
    if (isDevice('IOS') && GameConfig.isCheck) return SDKType.IOS_CHECK;
    if (isDevice('Android') && isApp) return SDKType.Android;
    return isDevice('IOS') && isApp ? SDKType.IOS : SDKType.Default;
  }
}
