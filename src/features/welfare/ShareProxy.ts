/*
 * Shares a link to the game through the social network's SDK in browsers on Windows, and through
 * the native app on devices. `start` loads the SDK, and `share` gets its link from `linkFor`
 * before it picks the way. For the app, a timer runs beside the request and offers an update
 * unless a complete answer stops it.
 */
import { ask } from '../../core/ask';
import { pickRandom } from '../../core/chance';
import { isDevice, isWindowsBrowser } from '../../core/device';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { time } from '../../engine/time';
import { shareTexts } from './tables';

declare module '../../core/services' {
  interface Services {
    ShareProxy: ShareProxy;
  }
}

/** The SDK of the social network, for browsers. */
interface SocialSdk {
  init(options: {
    appId: string;
    status: boolean;
    autoLogAppEvents: boolean;
    xfbml: boolean;
    version: string;
  }): void;
  ui(options: { method: 'feed'; link: string }): void;
}

declare global {
  /** Defined when the SDK has loaded. It then calls `fbAsyncInit`. */
  var FB: SocialSdk | undefined;
  var fbAsyncInit: (() => void) | undefined;
}

const sdkId = 'facebook-jssdk';

function loadSdk(): void {
  const { banShare, socialAppId: appId, socialSdkUrl } = GameConfig;
  // The check for `sdkId` keeps a second call from adding the script twice.
  if (banShare || !appId || !isWindowsBrowser() || document.getElementById(sdkId)) return;
  // Set before the script is inserted, because the SDK looks for this callback once it has loaded.
  globalThis.fbAsyncInit = () =>
    globalThis.FB?.init({ appId, status: true, autoLogAppEvents: true, xfbml: true, version: 'v3.3' });
  const script = document.createElement('script');
  script.id = sdkId;
  script.src = socialSdkUrl;
  document.querySelector('script')?.before(script);
}

/** In seconds. Apps that need longer are too old to share. */
const shareTimeout = 1;

/** Shares links to the game that contain the player's code. */
export class ShareProxy extends Service {
  override start(): void {
    loadSdk();
  }

  /** Shares a random text for the occasion. `next` runs after the app's reply. */
  async share(occasion: number, next: () => void = () => {}): Promise<void> {
    const url = this.linkFor(occasion);
    // Does nothing while the SDK is absent, for example if `loadSdk` returned early.
    if (isWindowsBrowser()) globalThis.FB?.ui({ method: 'feed', link: url });
    // Browsers and desktops have no app that could answer, so they leave here without running
    // `next`.
    if (isDevice('Browser') || isDevice('Desktop')) return;
    // Started before the request, so that the time spent waiting for the app counts.
    const stopWaiting = time.after(shareTimeout, () => void this.offerUpdate(), this.scope);
    const answer = await GameData.NativeBridgeProxy.send('ShareContent', {
      type: 'link',
      data: { url, quote: '' },
    });
    // An answer without a `version` or a positive `result` leaves the timer running. `next` then
    // still runs, and the offer to update follows when the second is over.
    if (answer?.result && answer.version) {
      stopWaiting();
      if (await ask('C2S_SNS_SHARE', {})) ports.toast('share_34');
    }
    next();
  }

  linkFor(occasion: number): string {
    const texts = shareTexts.with('type', occasion);
    // If the occasion has no texts, the link is still built, with an empty title and description.
    const { title = '', description = '' } = pickRandom(texts) ?? {};
    const values = {
      sharekey: GameData.InviteProxy.myCode,
      service_name: GameData.LoginProxy.serverText,
      name: GameData.UserProxy.userInfo.name,
      title,
      description,
    };
    // Encoding keeps a value from breaking the query: `Ann & Bo` becomes `Ann%20%26%20Bo`, so its
    // `&` doesn't start a new parameter.
    const query = Object.entries(values).map(([key, value]) => `${key}=${encodeURIComponent(value)}`);
    // `||` also passes over empty strings, which `??` would accept as the base.
    const base =
      GameConfig.sharePageUrl || GameData.LoginProxy.home.gate || globalThis.location?.origin || '';
    return `${base}/share?${query.join('&')}`;
  }

  private async offerUpdate(): Promise<void> {
    if (await ports.alert('share_alert1', { cancel: true })) {
      void GameData.NativeBridgeProxy.send('launchAppDetail', {});
    }
  }
}
