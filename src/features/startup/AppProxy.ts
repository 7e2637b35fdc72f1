import { version } from '../../../package.json';
import { language } from '../../core/language';
import { addTables, loader, loadTexts } from '../../core/loader';
import { ports } from '../../core/ports';
import { createServices, GameData, provide, Service } from '../../core/services';
import { GameConfig, trustedGate } from '../../core/settings';
import { storage } from '../../core/storage';
import { waits } from '../../core/waits';
import { Scope } from '../../engine/scope';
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

/** A newer package lies on the net or in the store of the device. Nothing else that the gate names is opened. */
const isPackage = (link: string): boolean => /^(https|market|itms-apps):/i.test(link);

/** Where an update keeps the version it has brought. */
export const versionKey = 'vamdo_LocalAppVersion';

/** Seconds that an app has to answer while the player waits for the start. */
const patience = 3;

const gameWait = 'the game itself';
/** After so many seconds the player is told that it doesn't come. */
const gamePatience = 60;

/** Paints what the game begins with, unless the player waits for another picture just now. */
function paintAhead(): void {
  if (waits.isVisible) time.after(0.5, paintAhead);
  else
    for (const id of ['UI_FlyItem', 'UI_MAINSCENE'] as const) time.nextFrame(() => void screens.preload(id));
}

async function bringGame(): Promise<void> {
  if (!loader.game) return;
  const [tables, messages, { features, startNet }] = await Promise.all([
    loader.load('moreTables'),
    loader.load('messages'),
    loader.game(),
    loadTexts(language.folder),
  ]);
  // Whoever looks at the login meanwhile finds the game ready, and gets his frames in between.
  await time.wait(0);
  addTables(tables);
  startNet(messages);
  provide(...features);
  screens.provide(...features);
  await time.wait(0);
  createServices();
  paintAhead();
}

/** The client as a whole: its version, and what the gate says of it. */
export class AppProxy extends Service {
  static override readonly survivesReset = true;
  localVersion = storage.store.getItem(versionKey) ?? version;
  /** A store looks at this very version before it sells it. */
  isInReview = false;
  private game: Promise<void> | undefined;

  override start(): void {
    stage.onBack = () => {
      if (!ports.isOpen('UI_Alert')) void GameData.LoginProxy?.exitGame();
    };
  }

  /** Brings the game itself, which the login can do without. */
  bringGame(): Promise<void> {
    this.game ??= bringGame().catch((error) => {
      this.game = undefined;
      throw error;
    });
    return this.game;
  }

  /** Whoever enters needs the game, and its pictures: a screen that waits for them would take the line for dead. */
  awaitGame(): Promise<void> {
    return retryWithAlert(async () => {
      waits.add(gameWait, { seconds: 2 * gamePatience });
      const patience = new Scope();
      const late = time
        .wait(gamePatience, patience)
        .then(() => Promise.reject(new Error('the game is late')));
      try {
        await Promise.race([late, Promise.all([this.bringGame(), loader.art?.()])]);
      } finally {
        patience.end();
        waits.remove(gameWait);
      }
    });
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
