import { version } from '../../../package.json';
import { language } from '../../core/language';
import { addTables, loader, loadTexts } from '../../core/loader';
import { ports } from '../../core/ports';
import { createServices, GameData, provide, Service } from '../../core/services';
import { GameConfig, trustedGate } from '../../core/settings';
import { storage } from '../../core/storage';
import { waits } from '../../core/waits';
import { stage } from '../../engine/stage';
import { time } from '../../engine/time';
import { gate } from '../../net/gate';
import { screens } from '../../ui/screens';
import { retryWithAlert } from './retry';

declare module '../../core/services' {
  interface Services {
    AppProxy: AppProxy;
  }
}

/** Only opens links to websites and app stores, since the address comes from the gate. */
const isPackage = (link: string): boolean => /^(https|market|itms-apps):/i.test(link);

/** Storage key for the version that the last update has installed. */
export const versionKey = 'vamdo_LocalAppVersion';

/** In seconds. Timeout for the app's reply during startup. */
const appTimeout = 3;
/** In seconds. Timeout for replies without which the player would get another gate, or couldn't start. */
const requiredReplyTimeout = 9;

const gameWait = 'the game itself';
/** In seconds, before the player is offered a retry. */
const gameTimeout = 60;

/** Prepares the first screens of the game, unless the player is waiting for something else. */
function preloadScreens(): void {
  if (waits.isVisible) time.after(0.5, preloadScreens);
  else
    for (const id of ['UI_FlyItem', 'UI_MAINSCENE'] as const) time.nextFrame(() => void screens.preload(id));
}

async function loadGame(): Promise<void> {
  if (!loader.game) return;
  const [tables, messages, { features, startNet }] = await Promise.all([
    loader.load('moreTables'),
    loader.load('messages'),
    loader.game(),
    loadTexts(language.folder),
  ]);
  // Yields to the login screen, which may be animating.
  await time.wait(0);
  addTables(tables);
  startNet(messages);
  provide(...features);
  screens.provide(...features);
  await time.wait(0);
  createServices();
  preloadScreens();
}

/** Resolves to undefined if the gate can't be reached. */
function requestGameInfo() {
  const params = { app_id: GameConfig.gameAppID, package_type: GameData.SDKProxy.sdkType };
  return gate.call('APP_GAME_INFO', params, () => {});
}

/** The client's version, and what the gate knows about it. */
export class AppProxy extends Service {
  static override readonly survivesReset = true;
  localVersion = storage.store.getItem(versionKey) ?? version;
  /** An app store is reviewing this version. */
  isInReview = false;
  private game: Promise<void> | undefined;
  private gateReply: ReturnType<typeof requestGameInfo> | undefined;

  override start(): void {
    stage.onBack = () => void GameData.LoginProxy?.exitGame();
    // The first message shows the app that the client has started.
    void GameData.NativeBridgeProxy.send('Hello', { test: 'UXJKIQ' });
  }

  /** Loads the part of the game that isn't needed for the login. */
  loadGame(): Promise<void> {
    this.game ??= loadGame().catch((error) => {
      this.game = undefined;
      throw error;
    });
    return this.game;
  }

  /**
   * Waits for the game and its pictures: a screen that loaded them itself would run into the connection's
   * timeout.
   */
  awaitGame(): Promise<void> {
    return retryWithAlert(async () => {
      waits.add(gameWait, { seconds: 2 * gameTimeout });
      try {
        await time.limit(Promise.all([this.loadGame(), loader.art?.()]), gameTimeout);
      } finally {
        waits.remove(gameWait);
      }
    });
  }

  /** Sends the first request to the gate, unless that has been done. `requestAppGameInfo` handles the reply. */
  askGate(): void {
    this.gateReply ??= this.findGate().then(requestGameInfo);
  }

  /** Uses the gate address from the app, or that of the player's region. */
  private async findGate(): Promise<void> {
    const hasReplied = storage.store.getItem(storage.ofDevice.fullKey('AppGate')) !== null;
    const timeout = hasReplied ? appTimeout : requiredReplyTimeout;
    const params = await GameData.NativeBridgeProxy.send('getEntryParams', {}, timeout);
    if (params) storage.ofDevice.set('AppGate', params.gateHttpAddr);
    // If the app replies too late, another gate wouldn't know the player.
    const named = trustedGate(storage.ofDevice.get('AppGate', ''));
    if (!named) return GameData.LoginProxy.initServerArea();
    const regions = Object.values(GameConfig.areaGates).filter(Boolean);
    // In the settings, its address may end with a slash.
    const region = regions.find((gate) => trustedGate(gate) === named);
    // The player may have chosen another region. The region list must lead back to the app's gate.
    const chosen = region && regions.find((gate) => gate === storage.ofDevice.get('ChosenGate', ''));
    GameConfig.gateHttpAddr = chosen ?? region ?? named;
  }

  /** Retries until the gate has accepted this version. */
  async requestAppGameInfo(): Promise<void> {
    const { StatisticProxy, NativeBridgeProxy } = GameData;
    const info = await (this.gateReply ?? requestGameInfo());
    this.gateReply = undefined;
    this.isInReview = info?.ReviewVersions?.split(',').includes(this.localVersion) ?? false;
    if (this.takeReviewGate()) return this.requestAppGameInfo();
    StatisticProxy.track('3008', info ? 'succ ' : 'fail ');
    if (!info) {
      await ports.alert('error_local_4', { confirm: 'loading_retry' });
      // The app may have named its gate too late.
      this.askGate();
      return this.requestAppGameInfo();
    }
    const { VersionCode = 0, NewPackageName = '' } = info;
    if (!isPackage(NewPackageName) || this.isInReview) return;
    const device = () => NativeBridgeProxy.send('GetDeviceInfo', {}, requiredReplyTimeout);
    // Asks again each time, since a slow app may have missed the timeout.
    while (VersionCode > ((await device())?.vc ?? 0)) {
      const isAccepted = await ports.alert('download_new_package');
      if (isAccepted) void NativeBridgeProxy.send('openurl', { url: NewPackageName });
    }
  }

  /** Switches to the gate for reviewers. Returns false if there is none, or if it is already in use. */
  private takeReviewGate(): boolean {
    const found = GameConfig.reviewGates[GameData.LoginProxy.serverArea];
    if (!GameConfig.isCheck || !this.isInReview || !found || found === GameConfig.gateHttpAddr) return false;
    Object.assign(GameConfig, { areaGates: GameConfig.reviewGates, gateHttpAddr: found });
    return true;
  }
}
